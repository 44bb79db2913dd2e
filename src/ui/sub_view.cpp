#include "ui/sub_view.h"

#include "core/node_cleaner.h"
#include "engine/base/guard.h"
#include "ui/view_manager.h"

void SubView::Init() {
  if (!view_def) throw ScriptError("[SubView]: view_def can not be nil");
  view_depth = int(view_def->view_key_t.size());
  root_def = view_def->GetRoot();
  BaseView::Init();
}

XNode* SubView::GetWindowRoot() const {
  BaseView* window = ViewManager::GetView(root_def);
  return window ? window->GetRootNode() : nullptr;
}

void SubView::Open(std::optional<int> index) {
  if (real_root_node != GetWindowRoot()) Release();  // the window has been built anew
  BaseView::Open(index);
}

void SubView::CreateRootNode() {
  if (real_root_node || !GetWindowRoot()) return;
  OpenScope();
  root_node = real_root_node = GetWindowRoot();
}

void SubView::CleanRootNode() {
  root_node = real_root_node = nullptr;
  for (Skin& skin : config_tab)
    if (skin.node) NodeCleaner::Instance->AddNode(skin.node.As());
}

int SubView::GetConfigUiZOrder(int place) const {
  return config_tab[size_t(place) - 1].z.value_or(place + 100 * view_depth);
}

void SubView::Close() {
  Guard([this] { CloseCallBack(); });
  CloseVisible();
}

// Opening hides all layouts, as the index decides which of them show. Closing hides them even if the page is
// closed, as ShowIndex may have shown some.
void SubView::SetVisible(bool visible) {
  if (!real_root_node || (visible && is_popup)) return;
  is_popup = visible;
  for (Skin& skin : config_tab) {
    skin.node.SetVisible(false);
    // StagePlace ignores pages that the player has left, but not those that are still being opened.
    if (skin.node) skin.node.As()->Field<bool>("left") = !visible;
  }
}
