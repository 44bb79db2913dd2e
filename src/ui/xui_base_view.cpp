/*
 * Opens, switches and hides a window. Open loads and shows a page before it makes the window
 * visible, and hiding forgets the page, so that the next Open shows it anew.
 */
#include "ui/xui_base_view.h"

#include "core/agent_adapter.h"
#include "engine/base/guard.h"

XuiBaseView::XuiBaseView(std::string name) : view_name_(std::move(name)) {
  view_cache_time = AgentAdapter::Instance && AgentAdapter::Instance->IsWin() ? 2 : 60;
}

void XuiBaseView::Open(std::optional<int> index) {
  if (is_popup && open_mode == OpenMode::OpenToggle) return Close();
  CancelReleaseTimer();
  ShowIndex(index.value_or(def_index));
  UpdateLocalZOrder();
  if (is_popup || !real_root_node) return;
  SetVisible(true);
  Guard([this] { OpenCallBack(); });
}

void XuiBaseView::ShowIndex(int index, bool force) {
  if (index == show_index && !force) return;
  BaseLoad();
  BaseView::ShowIndex(index);
}

void XuiBaseView::OnShown(int index, bool has_just_loaded) {
  BaseView::OnShown(index, has_just_loaded);
  if (has_just_loaded) FlushIndex(0);
  FlushIndex(index);
}

void XuiBaseView::SetVisible(bool visible) {
  BaseView::SetVisible(visible);
  if (visible) return;
  // With -1 here, the next ShowIndex doesn't take its index for one already shown and return
  // early.
  show_index = -1;
  CancelDelayFlushTimer();
}
