// Loading of a view: its layouts and root node, its sheets of pictures, then the nodes of the current index.
#include <algorithm>

#include "core/config_manager.h"
#include "core/debug.h"
#include "core/node_cleaner.h"
#include "engine/base/guard.h"
#include "engine/engine.h"
#include "engine/render/pictures.h"
#include "engine/render/resource_mgr.h"
#include "engine/widgets/image.h"
#include "ui/base_view.h"
#include "ui/layout.h"
#include "ui/render_unit.h"
#include "ui/view_events.h"
#include "ui/xui.h"

namespace {

constexpr const char* kCloseButton = "btn_close_window";

// Declared ahead because it and IsLoading call each other: together they walk down child_group, so
// a window counts as loading while an open page at any depth still is. A closed page ends the
// walk, as nothing of it will appear.
bool IsUnseen(const std::unique_ptr<ViewDef>& page);
bool IsLoading(const ViewDef& def) {
  return def.open &&
         ((def.view_obj && def.view_obj->IsLoading()) || std::ranges::any_of(def.child_group, &IsUnseen));
}
// A page that is still loading, or transparent until its pictures are painted.
bool IsUnseen(const std::unique_ptr<ViewDef>& page) {
  return IsLoading(*page) || (page->open && page->view_obj &&
                              std::ranges::any_of(page->view_obj->GetLayouts(), [](const Node& layout) {
                                return layout.As() && !layout.As()->getOpacity();
                              }));
}

// Keeps a new window transparent until its icons, figures and first page are ready, so that all appear together. Waits 0.8 s at most.
struct Reveal : XAction {
  // A window whose opacity is already 0 is left alone, so several calls for one window start one
  // action. The action holds def by reference, so def must outlive it.
  static void Of(XNode& window, const Ref<XNode>& content, const ViewDef& def) {
    if (!Engine::Instance->GetOptions().gpu || window.getOpacity() == 0) return;
    window.setOpacity(0);
    window.runAction(Make<Reveal>(content, def));
  }
  Reveal(Ref<XNode> content, const ViewDef& def) : content(std::move(content)), def(def) {}
  float Step(XNode& window, float elapsed) override {
    constexpr float kMost = 0.8f, kFigures = 0.15f;
    bool is_ready = XUI::IsPainted(*content) && !IsLoading(def);
    // Uses &= rather than &&, so that each child is prepared in every step even if another isn't
    // ready. The loop runs over a copy, which stays valid if Prepare changes the children.
    for (const auto& part : std::vector(content->getChildren())) is_ready &= XUI::Prepare(*part, true);
    waited += elapsed;
    if (waited < kMost && !is_ready) return -1;
    // Even a ready window waits up to 0.15 s while pictures are being painted. One that is ready
    // after 0.05 s thus appears when the painting ends, or at 0.15 s. After 0.8 s neither
    // condition holds it back.
    if (waited < kFigures && Engine::Get<Pictures>().IsPainting()) return -1;
    window.setOpacity(255);
    return 0;
  }
  const Ref<XNode> content;
  const ViewDef& def;
  float waited = 0;
};

}  // namespace

bool BaseView::Skin::IsFor(int index) const {
  // An entry of 0 makes the layout belong to every index; a layout with no indexes belongs to
  // none.
  return std::any_of(indexes.begin(), indexes.end(), [&](int i) { return i == 0 || i == index; });
}

bool BaseView::IsLoadedIndex(int index) const {
  auto found = loadstate_list_.find(index);
  return found != loadstate_list_.end() && found->second == XuiLoadState::Loaded;
}

// Places count from 1. A layout without its own z gets its place, so the third one gets 3 and lies
// above the first two.
int BaseView::GetConfigUiZOrder(int place) const { return config_tab[size_t(place) - 1].z.value_or(place); }

void BaseView::BaseLoad() {
  LoadUiConfig();
  CreateRootNode();
}

void BaseView::LoadUiConfig() {
  // The flag is set before the work, so a failed load isn't repeated. Layouts left without a
  // config are skipped when the nodes are created.
  if (std::exchange(is_loaded_config_, true)) return;
  for (Skin& skin : config_tab) {
    Value layouts = ConfigManager::Instance->GetUiConfig(skin.layout);
    skin.config = layouts[skin.number];
    if (!skin.config)
      return ErrorLog((layouts ? "LoadUiConfig fail 2:" : "LoadUiConfig fail 1:") + skin.layout, skin.number);
  }
}

void BaseView::CreateRootNode() {
  if (real_root_node) return;
  OpenScope();
  // The root reaches to the furthest right and bottom edges of the layouts: x 0 with w 400 and x
  // 350 with w 200 give a width of 550. This needs the configs, hence LoadUiConfig comes first.
  Size size;
  for (const Skin& skin : config_tab) {
    auto end = [&](const char* from, const char* length) {
      return float(skin.config[from].Num() + skin.config[length].Num());
    };
    size = {std::max(size.width, end("x", "w")), std::max(size.height, end("y", "h"))};
  }
  auto root = XUI::CreateLayout(0, 0, size.width, size.height);
  root->setTouchEnabled(!can_penetrate);
  root_node = real_root_node = root;
  FlushRootPos();
  // From here on the two roots differ: root_node stays the parent of the layouts, while
  // real_root_node is the outermost node, whose opacity, order and removal count for the whole
  // window.
  if (is_modal || is_any_click_close) {
    const float w = GlobalData::screen_w, h = GlobalData::screen_h;
    auto screen = XUI::CreateLayout(w / 2, h / 2, w, h);
    screen->setTouchEnabled(true);
    screen->addChild(root);
    screen->Field<bool>("harmless") = is_any_click_close;
    if (is_any_click_close)
      Node(screen).AddClickEventListener(Tie([this] {
        if (!loaded_times || !real_root_node->getOpacity()) return;  // not visible yet
        OnCloseHandler();
      }));
    real_root_node = screen;
    Darken();
  }
  real_root_node->setOpacity(0);  // until it has loaded
  HandleRenderUnit->AddUi(real_root_node, zorder, zorder);
  Bind(RenderUnit::EventResize, ON(OnResize));
}

void BaseView::CleanRootNode() {
  NodeCleaner::Instance->AddNode(real_root_node);
  root_node = real_root_node = nullptr;
}

void BaseView::Load(int index) {
  // An index that is still loading is in the list, too, so a repeated call starts nothing twice.
  if (loadstate_list_.contains(index)) return;
  if (is_async_load)
    AsyncLoadPlist(index);
  else
    CreateUI(index);
}

// --- over several frames ---

void BaseView::AsyncLoadPlist(int index) {
  if (loading_index_) return;  // asyncLoadComplete loads this one next, if it is still shown
  loading_index_ = index;
  if (view_def) Fire(ViewEventType::LOAD, view_def->GetKeys());
  // The sheets serve all indexes, so a later index goes straight to its nodes.
  if (texture_is_loaded_ || texture_path_list.empty()) return AsyncCreateUI(index);
  // Set to the full number before the first request, so that the count reaches 0 only with the
  // last answer.
  async_task_count_ = int(texture_path_list.size());
  for (const std::string& sheet : texture_path_list) {
    int request = Engine::Get<ResourceMgr>().asyncLoadPlist(
        sheet, Tie([=, this](const std::string& path, bool ok) { OnSheet(path, ok); }));
    loading_texture_list_.emplace_back(sheet, request);
  }
}

// Without a sheet the window loads all the same: its pictures are painted.
void BaseView::OnSheet(const std::string& path, bool ok) {
  auto request = std::find_if(loading_texture_list_.begin(), loading_texture_list_.end(),
                              [&](auto& loading) { return loading.first == path; });
  // Leaves only open requests in the list, since ReleaseSheets aborts whatever is still in it.
  if (request != loading_texture_list_.end()) loading_texture_list_.erase(request);
  if (ok)
    loaded_path_list_.push_back(path);
  else
    ErrorLog("BaseView:AsyncLoadPlist fail:" + path);
  if (--async_task_count_ == 0) AsyncCreateUI(*loading_index_);
}

void BaseView::AsyncCreateUI(int index) {
  texture_is_loaded_ = true;
  for (size_t i = 0; i < config_tab.size(); ++i) {
    const Skin& skin = config_tab[i];
    // A layout that an earlier index has created is shared, not built again.
    if (skin.node || !skin.config || !skin.IsFor(index)) continue;
    ++async_task_count_;
    XUI::AsyncGeneratorUI(skin.config, root_node, GetConfigUiZOrder(int(i) + 1), this,
                          Tie([=, this](Node node) { OnAsyncLoadFinish(i, node); }), skin.visible);
  }
  // Unlike the assignment below, emplace doesn't overwrite: if an earlier index has finished, 0
  // stays Loaded.
  loadstate_list_.emplace(0, XuiLoadState::Loading);
  loadstate_list_[index] = XuiLoadState::Loading;
  // With nothing to create, no callback would come to finish the load.
  if (async_task_count_ == 0) asyncLoadComplete();
}

void BaseView::OnAsyncLoadFinish(size_t place, Node node) {
  // Stays hidden until Complete, so that the layouts don't appear one by one.
  config_tab[place].node = node.SetVisible(false);
  if (--async_task_count_ == 0) asyncLoadComplete();
}

void BaseView::asyncLoadComplete() {
  // Cleared first, because ShowIndex below may start the next load, which AsyncLoadPlist refuses
  // while an index is set.
  const int index = *std::exchange(loading_index_, {});
  Complete(index);
  // Has to follow Complete, which raises the opacity from 0, as Reveal skips a transparent window.
  // A page inside another window hides each of its own layouts; a window with its own root hides
  // as a whole.
  if (view_def && is_popup && root_node)
    for (const Node& layout : GetLayouts()) {
      const Ref<XNode> content = view_def->parent_def ? layout.As() : root_node.get();
      Reveal::Of(view_def->parent_def ? *content : *real_root_node, content, *view_def);
    }
  if (show_index == index) OnShown(index, true);
  // If the player went from index 1 to 2 while 1 was loading, Load(2) was dropped. OnShown is then
  // skipped for 1, and 2 is started here.
  if (show_index >= 0 && !loadstate_list_.contains(show_index)) ShowIndex(show_index, true);
}

// Shows the layouts of the current index, once all of them have loaded.
void BaseView::ShowSkins(bool visible) {
  for (Skin& skin : config_tab)
    skin.node.SetVisible(visible && skin.is_ready && skin.visible && skin.IsFor(show_index));
}

// --- at once ---

void BaseView::CreateUI(int index) {
  for (const std::string& sheet : texture_path_list) {
    // Each successful load adds an entry, so ReleaseSheets releases a sheet as often as it was
    // loaded.
    if (Engine::Get<ResourceMgr>().loadPlist(sheet))
      loaded_path_list_.push_back(sheet);
    else
      ErrorLog("BaseView:CreateUI fail 1:" + sheet);
  }
  for (size_t i = 0; i < config_tab.size(); ++i) {
    Skin& skin = config_tab[i];
    if (skin.node || !skin.config || !skin.IsFor(index)) continue;
    skin.node = XUI::GeneratorUI(skin.config, root_node, GetConfigUiZOrder(int(i) + 1), this);
  }
  Complete(index);
}

void BaseView::Complete(int index) {
  // Both ways of loading end here. Index 0 counts as loaded with any other, as its layouts belong
  // to every index.
  loadstate_list_[0] = loadstate_list_[index] = XuiLoadState::Loaded;
  for (Skin& skin : config_tab) skin.is_ready = bool(skin.node);
  ShowSkins(is_popup);
  // A page inside a parent leaves the opacity of the outer node alone.
  const bool has_own_root = !view_def || !view_def->parent_def;
  if (!loaded_times && has_own_root) real_root_node->setOpacity(255);
  ++loaded_times;
  RegisterDefClose();
  if (loaded_times == 1 && is_async_load) CreateDefTitle();
  OnLoaded(index);
}

// Only once per button, as the feature may have replaced the listener since.
void BaseView::RegisterDefClose() {
  Node button = Has(kCloseButton) ? N(kCloseButton) : Node();
  if (!button || button == close_button_) return;
  close_button_ = button;
  button.As()->Field<bool>("harmless") = true;
  Click(kCloseButton, ON(OnCloseHandler), {}, 0);
}

void BaseView::ReleaseSheets() {
  auto& resources = Engine::Get<ResourceMgr>();
  // The lists are emptied before the loops, so a second call finds nothing to abort or release
  // again.
  for (auto& [path, request] : std::exchange(loading_texture_list_, {}))
    resources.abortAsyncLoad(path, request);
  for (const std::string& path : std::exchange(loaded_path_list_, {})) resources.releasePlist(path);
}
