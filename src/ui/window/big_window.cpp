#include "ui/window/big_window.h"

#include <ranges>

#include "core/global_events.h"
#include "core/status.h"
#include "game/quest/api.h"
#include "ui/api.h"
#include "ui/common/main_btn.h"
#include "ui/media/audio_manager.h"
#include "ui/view_manager.h"
#include "ui/widget/ui_instance_mgr.h"

BigWindow::BigWindow(Point place)
    : PageTabs(this, this), off_pos_with_tabs_(place), off_pos_without_tabs_(place) {
  root_node_off_pos = place;
}

void BigWindow::Init() {
  BaseView::Init();
  if (view_def) view_def->isBigWin = true;
  InitTabbarData();
}

void BigWindow::InitSkin() {
  config_tab = {{"common_win2_cfg", 1}, {"common_win2_cfg", 2}, {"common_win2_cfg", 3, {0}, true, 999}};
}

void BigWindow::HideMidSkin() {
  if (config_tab.size() > 1) config_tab.erase(config_tab.begin() + 1);
}

void BigWindow::InsertSkinTo(const Skin& skin, std::optional<int> place) {
  const int last = int(config_tab.size());
  config_tab.insert(config_tab.begin() + std::clamp(place.value_or(last) - 1, 0, last), skin);
}

// --- loading, showing, closing ---

void BigWindow::OnLoaded(int index) {
  if (loaded_times <= 1) {
    InitTabbar();
    // It closes when its own condition fails, but not if it has tabs and none of them has a condition: see InitTabbar.
    if (!tabbar) Bind(OtherEventType::GAME_COND_CHANGE, ON(OnGameCondChange));
  }
  BaseView::OnLoaded(index);
}

void BigWindow::OnShown(int index, bool has_just_loaded) {
  if (IsOpen()) {
    FollowPages();
    ShowTitle();
    PlaceFrame();
    ShowMoneyBar(showMoneyBar && HasPh("phTitle"));  // other frames have no room for it
  }
  BaseView::OnShown(index, has_just_loaded);
}

void BigWindow::SetVisible(bool visible) {
  const bool was_open = is_popup;
  BaseView::SetVisible(visible);
  if (is_popup == was_open) return;
  AudioManager::Instance->PlayOpenCloseUiEffect();
  if (!is_popup) {
    ShowMoneyBar(false);
    return Quest::GoonQuest();
  }
  ComeBack();
  OnTabbarComplete();
}

// Puts the window back while it flies to its button, or after it has flown there.
void BigWindow::ComeBack() {
  flyingToBtnTimeOut_ = 0;
  root_node->stopAllActions();
  root_node->setScale(1);
  Node(real_root_node).SetEnabled(true);
  FlushRootPos();
  Darken();
}

void BigWindow::Open(std::optional<int> index) {
  if (is_popup && flyingToBtnTimeOut_ > Status::NowTime) ComeBack();
  BaseView::Open(index);
}

// The usual place leaves room for tabs beside the frame. Without visible tabs the frame is centred.
void BigWindow::PlaceFrame() {
  const bool has_own_place =
      root_node_off_pos != off_pos_with_tabs_ && root_node_off_pos != off_pos_without_tabs_;
  if (has_own_place || !Has("imgFrame")) return;
  const bool has_tabs = tabbar && tabbar->GetView()->isVisible() && !tabbar->IsAllInvisible();
  off_pos_without_tabs_.x = root_node->getContentSize().width / 2 - N("imgFrame").GetPosition().x;
  root_node_off_pos = has_tabs ? off_pos_with_tabs_ : off_pos_without_tabs_;
  // On narrow screens the frame moves left to make room for the tabs.
  const float tabs_end = off_pos_with_tabs_.x + GetTabbarX() - root_node->getContentSize().width / 2 +
                         (has_tabs ? tabbar->GetToggle(1).GetContentSize().width : 0);
  FlushRootPos(has_tabs ? std::min(GlobalData::screen_w / 2 - tabs_end, 0.f) : 0);
  OpenForNodeOffPos();
}

void BigWindow::CleanRootNode() {
  ShowMoneyBar(false);
  BaseView::CleanRootNode();
}

void BigWindow::OnGameCondChange(Name cond) {
  if (view_def && view_def->v_open_cond == cond.View() && !ViewManager::CanOpen(view_def))
    return CloseHelper();
  if (tabbar) PageTabs::OnGameCondChange(cond);
}

// The title of the innermost open page that has one, or else the window's own title, or else its name if the frame has a place for it.
void BigWindow::ShowTitle() {
  std::string word = ph_list.contains("phTitle") ? view_def->name : "";
  for (ViewDef* def = view_def; def;) {
    if (!def->title.empty()) word = def->title;
    if (!def->top_title.empty()) word = def->top_title;
    auto& pages = def->child_group;
    auto open = std::find_if(pages.begin(), pages.end(), [](auto& page) { return page->open; });
    def = open == pages.end() ? nullptr : open->get();
  }
  if (word.empty()) return;
  Point at = GetTitlePos();
  if (ph_list.contains("phTitle")) {
    const Placeholder& place = Ph("phTitle");
    at = root_node->convertToNodeSpace(place.parent.As()->convertToWorldSpace({place.x, place.y}));
  }
  CreateTopTitle(ResPath::GetTitleWord(word)).SetPosition(at);
}

void BigWindow::CloseHelper() {
  if (!IsOpen() || flyingToBtnTimeOut_ > Status::NowTime) return;
  const bool flies = needFlyToBtn && ViewManager::BigWinOpenCount() <= 1 &&
                     GlobalFunc::WinFlyToBtn(this, Tie([this] { BaseView::CloseHelper(); }));
  if (!flies) return BaseView::CloseHelper();
  flyingToBtnTimeOut_ = Status::NowTime + 0.5;
  ShowMoneyBar(false);
}

void BigWindow::ShowMoneyBar(bool show) {
  if (std::exchange(has_money_bar_, show) != show)
    UiInstanceMgrApi::ShowMoneyBar(show);  // by port, as UiInstanceMgr may be gone at exit
  PlaceMoneyBar();
}

void BigWindow::OnResize() {
  BaseView::OnResize();
  if (IsOpen() && loaded_times) PlaceFrame();
  PlaceMoneyBar();
}

// The money bar is between the title and the close button of the topmost window that shows it. It belongs to that window, so that windows
// opened later cover both. Only the topmost window has visible tabs: those of others, beside its frame, would look like its own.
void BigWindow::PlaceMoneyBar() {
  if (!HandleRenderUnit) return;
  BigWindow* owner = nullptr;
  bool is_covered = false;
  const auto& shown = HandleRenderUnit->GetUiNode()->getChildren();
  for (const Ref<XNode>& root : std::views::reverse(shown))
    for (const ViewDef* def : GetUsedRoots()) {
      auto* window = def->open ? dynamic_cast<BigWindow*>(def->view_obj.get()) : nullptr;
      if (!window || window->real_root_node != root) continue;
      if (window->tabbar) Node(window->tabbar->GetView()).SetOpacity(is_covered ? 0 : 255);
      is_covered |= window->HasPh("phTitle");
      if (!owner && window->has_money_bar_) owner = window;
    }
  if (!owner) return;
  if (owner != this) return owner->PlaceMoneyBar();

  constexpr Point kBeside{-8, 69};  // upper right corner of the bar, from the close button
  constexpr float kLeast = 102;     // half the least width of the plate behind the title
  constexpr float kEdge = 42;       // from the title to the end of its plate
  constexpr float kGap = 20;        // from the plate to the bar
  if (!UiInstanceMgr::Instance || !Has("btn_close_window")) return;
  MoneyBar& bar = UiInstanceMgr::Instance->GetMoneyBar();
  const Point corner = N("btn_close_window").As()->convertToWorldSpace(kBeside);
  const float words = view_top_title ? view_top_title.GetContentSize().width / 2 : 0;
  const float middle = view_top_title ? view_top_title.As()->convertToWorldSpace({words, 0}).x : 0;
  if (bar.GetView()->getParent() != real_root_node) real_root_node->addChild(bar.GetView());
  bar.SetCorner(corner, corner.x - middle - std::max(words + kEdge, kLeast) - kGap);
}

void BigWindow::UpdateLocalZOrder() {
  BaseView::UpdateLocalZOrder();
  PlaceMoneyBar();
}

Node BigWindow::OnGetUiNode(const std::string& name) {
  Node tab = FindTab(name);
  return tab ? tab : BaseView::OnGetUiNode(name);
}
