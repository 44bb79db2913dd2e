/*
 * Takes a window from its registration to its release. ViewClass objects record the classes, Make
 * creates a window by its path, and Init registers it and asks for its settings. Open and
 * ShowIndex load and show nodes, while Flush gathers data in flush_param_t until the index is
 * loaded and OnFlush can take them. Closing hides the nodes; with CloseDestroy a timer releases
 * them later, unless the window opens again first. is_popup tells all these steps whether the
 * window is open, as a callback may close it under its caller.
 */
#include "ui/base_view.h"

#include "core/agent_adapter.h"
#include "core/color_def.h"
#include "core/debug.h"
#include "core/global_events.h"
#include "core/process.h"
#include "core/util.h"
#include "engine/base/guard.h"
#include "engine/scene/on_screen.h"
#include "game/dig/api.h"
#include "ui/busy.h"
#include "ui/layout.h"
#include "ui/list/list_view.h"
#include "ui/render_unit.h"
#include "ui/view_events.h"
#include "ui/view_manager.h"
#include "ui/xui.h"
#include "ui/xui_base_view.h"

namespace {

constexpr double kRetry = 0.1;  // seconds between attempts while the index loads
constexpr int kTitleTag = 9527, kTitleZ = 2000;
constexpr Point kSyncTitlePos{313, 705};

// A static inside a function exists from its first use. A plain global might not be ready yet when
// a ViewClass of another source file registers itself.
std::unordered_map<std::string, ViewClass::Maker>& Classes() {
  static std::unordered_map<std::string, ViewClass::Maker> classes;
  return classes;
}
// Class paths by record, by feature folder.
std::map<std::string, std::map<std::string, std::string>>& ByRecord() {
  static std::map<std::string, std::map<std::string, std::string>> by_record;
  return by_record;
}
// The folder from the last "game/" on: "src/game/dig/api.h" gives "game/dig". A file outside such
// a folder gives "".
std::string FeatureOf(std::string_view file) {
  constexpr std::string_view kGame = "game/";
  const size_t at = file.rfind(kGame);
  return at == file.npos ? "" : std::string(file.substr(at, file.find('/', at + kGame.size()) - at));
}
ViewDef* next_def = nullptr;  // record of the view that Make creates
// Raw pointers without ownership: the constructor adds a window and the destructor removes it.
std::vector<BaseView*> views;

}  // namespace

ViewClass::ViewClass(const char* name, Maker make, const char* file) {
  std::string path = name;
  if (path.find('/') == path.npos) {
    const std::string feature = FeatureOf(file);
    path = "scripts/" + feature + "/" + name;
    // With several names the path keeps them all, blanks included, and each record leads to that
    // one path.
    for (const std::string& record : Split(name, " ")) ByRecord()[feature][record] = path;
  }
  if (Classes().emplace(path, make).second) return;
  std::fprintf(stderr, "two window classes have the name %s\n", name);  // before main, so without a log
  std::abort();
}

// The records are sorted, so "ZhenFa#Common#*" comes before its pages, whose own classes replace it.
void ViewClass::PutOnRecords(const char* file) {
  for (const auto& [name, path] : ByRecord()[FeatureOf(file)])
    if (name.ends_with("#*")) {
      // Cuts off "#*": "ZhenFa#Common#*" gives its class to the pages of "ZhenFa#Common".
      if (ViewDef* parent = ViewKey(name.substr(0, name.size() - 2)))
        for (auto& page : parent->child_group) page->mod_path = path;
    } else if (ViewDef* def = ViewKey(name)) {
      def->mod_path = path;
    }
}

bool ViewClass::Has(const std::string& path) { return Classes().contains(path); }

Own<BaseView> ViewClass::Make(const std::string& path, ViewDef* def) {
  auto found = Classes().find(path);
  if (found == Classes().end()) {
    ErrorLog("there is no window class", path);
    return nullptr;
  }
  // The constructor picks this up, so it must be set just before the maker runs.
  next_def = def;
  return found->second();
}

// The exchange also clears next_def. Otherwise a dialog created without Make would take over the
// record of the window before it.
BaseView::BaseView() : view_def(std::exchange(next_def, nullptr)) {
  bool is_dev = AgentAdapter::Instance && AgentAdapter::Instance->IsWin();
  view_cache_time = is_dev ? ViewCacheTime::DEV : ViewCacheTime::NORMAL;
  views.push_back(this);
}
BaseView::~BaseView() { std::erase(views, this); }

std::vector<Node> BaseView::GetLayouts() const {
  std::vector<Node> layouts;
  for (const Skin& skin : config_tab)
    if (skin.node.IsVisible()) layouts.push_back(skin.node);
  if (config_tab.empty()) layouts.push_back(root_node);  // the window creates its nodes itself
  return layouts;
}

void BaseView::Init() {
  Panel::Init();
  if (view_def) ViewManager::Instance->RegisterView(this, view_def);
  InitRes();
  InitSkin();
  // Many windows depend on the server's day, which may change while they are open, and on conditions, which follow it within 0.7 s.
  Bind({OtherEventType::OPEN_DAY_CHANGE, OtherEventType::COMBINED_DAY_CHANGE}, [this] {
    if (!is_popup) return;
    Redraw();
    // Comes just after those 0.7 s, so the second pass sees the conditions' new state.
    AddDelayTimer(ON(Redraw), 0.8);
  });
}

void BaseView::Redraw() {
  // Before the index has loaded, FlushPanel would look for nodes that don't exist yet.
  if (is_popup && IsLoadedIndex(show_index)) FlushPanel();
}

void BaseView::Delete() {
  Guard([this] { Release(); });  // its pages end also after an error
  pages_.clear();
  Panel::Delete();
}

BaseView* BaseView::AddPage(ViewKey def) {
  if (!def || !ViewClass::Has(def->mod_path)) return nullptr;
  if (auto page = ViewClass::Make(def->mod_path, def)) pages_.push_back(std::move(page));
  return ViewManager::GetView(def);
}

void BaseView::AddPages() {
  for (auto& page : view_def->child_group) AddPage(page.get());
}

std::string BaseView::GetPanelName() const { return view_def ? view_def->GetKeys() : Panel::GetPanelName(); }

// --- opening ---

void BaseView::Open(std::optional<int> index) {
  // Opening again within view_cache_time keeps the nodes that are still there.
  CancelReleaseTimer();
  BaseLoad();
  // Only the change from closed to open comes in here; opening an open window just shows the index
  // again. SetVisible goes first, so that OpenCallBack already finds the window open.
  if (!is_popup && real_root_node) {
    SetVisible(true);
    Guard([this] { OpenCallBack(); });
    OpenForNodeOffPos();
    ForChildren([](Object& child) {
      if (auto* list = dynamic_cast<ListView*>(&child)) list->Rewind();
    });
  }
  ShowIndex(index.value_or(def_index));
  UpdateLocalZOrder();
  if (needs_data) AddDelayTimer(ON(CloseWithoutData), 0);  // the caller's Flush follows
}

bool BaseView::HasData() const { return has_data_ || view_def->view_data; }

void BaseView::CloseWithoutData() {
  if (!is_popup || HasData()) return;
  Log(view_def->GetKeys() + " was opened without anything to show");
  CloseHelper();
}

void BaseView::ShowIndex(int index, bool) {
  if (root_node) Load(index);
  if (!root_node) return;  // released while it was loading
  // Set even if the index is still loading, so that later steps know which one is wanted.
  show_index = index;
  ShowSkins();
  if (!IsLoadedIndex(index)) return;
  // Only while no second index has loaded; after that the title stays as it is.
  if (loaded_times <= 1) CreateDefTitle();
  OnShown(index, false);
}

void BaseView::ChangeToIndex(int index) {
  if (is_popup) ShowIndex(index);
}

void BaseView::OnLoaded(int index) {
  Guard([&] { LoadCallBack(index, loaded_times); });
}

void BaseView::OnShown(int index, bool) {
  Fire(ViewEventType::SHOW, this);
  Guard([&] { ShowIndexCallBack(index); });
  // A waiting Flush delivers the data itself, unless the window needs it at once.
  if (!is_popup || (delay_flush_timer && !needs_data)) return;
  FlushIndex(0);  // data from before it opened
  // At index 0 this second call finds nothing, since FlushIndex removes what it delivers.
  FlushIndex(index);
}

void BaseView::SetVisible(bool visible) {
  // Without a root node nothing changes, so is_popup can't become true before there is something
  // to show.
  if (visible == is_popup || !real_root_node) return;
  is_popup = visible;
  real_root_node->setVisible(visible);
}

void BaseView::Darken() {
  auto* screen = is_modal ? dynamic_cast<XLayout*>(real_root_node.get()) : nullptr;
  if (!screen) return;
  screen->setBackGroundColor(COLOR3B::BLACK);
  screen->setBackGroundColorOpacity(background_opacity);
}

// --- closing ---

void BaseView::Close() {
  // Runs before the window is hidden, so the callback still finds it open.
  if (is_popup) Guard([this] { CloseCallBack(); });
  // Each opening needs its own data: what was left from the last one mustn't satisfy HasData.
  has_data_ = false;
  if (needs_data) view_def->view_data = {};
  if (close_mode == CloseMode::CloseDestroy)
    CloseDestroy();
  else
    CloseVisible();
}

void BaseView::CloseVisible() {
  SetVisible(false);
  ForChildren([](Object& child) {
    auto* dialog = dynamic_cast<BaseView*>(&child);
    if (dialog && !dialog->view_def && dialog->IsOpen()) dialog->CloseHelper();  // a question, a keypad
  });
}

Node BaseView::FindClose() {
  const auto& shown = HandleRenderUnit->GetUiNode()->getChildren();
  // Goes from the last child, which is on top, to the first. The topmost visible modal window
  // decides, even if it has no close button; then the result is empty.
  for (auto root = shown.rbegin(); root != shown.rend(); ++root)
    for (const BaseView* view : views)
      if (view->real_root_node == *root && (*root)->isVisible() && view->is_modal) return view->close_button_;
  return {};
}

void BaseView::CloseHelper() {
  if (view_def)
    ViewManager::Instance->CloseViewByDef(view_def);
  else
    Close();
}

// `but` is left out, so that a window can ask about the others; null leaves none out.
bool IsInWindow(const BaseView* but) {
  return std::ranges::any_of(views, [but](const BaseView* view) {
    return view != but && view->IsOpen() && view->IsModal() && view->GetRealRootNode()->isShown();
  });
}

bool IsInMenu() {
  return std::ranges::any_of(views, [](const BaseView* view) { return view->IsOpen() && view->IsMenu(); });
}

bool IsBusy(const BaseView* but) { return IsInWindow(but) || IsInMenu() || Dig::GetOffered(); }

// If nothing is in the way, `call` runs before WhenFree returns. Otherwise a timer of `owner` asks
// again every 0.5 s.
void WhenFree(Object& owner, std::function<void()> call) {
  constexpr double kAgain = 0.5;
  if (!IsBusy()) return call();
  owner.AddDelayTimer([&owner, call] { WhenFree(owner, call); }, kAgain);
}

bool IsCovered(const XNode& node, const Rect& area) {
  // Climbs to the ancestor directly below the UI node, whose siblings are the roots of windows.
  const XNode* own = &node;
  while (own->getParent() && own->getParent() != HandleRenderUnit->GetUiNode()) own = own->getParent();
  const auto& shown = HandleRenderUnit->GetUiNode()->getChildren();
  const auto covers = [&](const BaseView* view, const Ref<XNode>& root) {
    // Compares the layouts instead of the root, which may be a full-screen node and would seem to
    // cover everything.
    return view->GetRealRootNode() == root && view->IsOpen() && root->isVisible() &&
           std::ranges::any_of(view->GetLayouts(),
                               [&](const Node& part) { return OnScreen(*part.As()).Overlaps(area); });
  };
  // Stops at the node's own root: what comes before it in the list is drawn behind it.
  for (auto root = shown.rbegin(); root != shown.rend() && *root != own; ++root)
    if (std::ranges::any_of(views, [&](const BaseView* view) { return covers(view, *root); })) return true;
  return false;
}

void BaseView::CloseDestroy() {
  CloseVisible();
  // Closing again while the timer runs neither adds a second one nor prolongs the wait.
  if (!release_timer)
    release_timer = AddDelayTimer(
        [this] {
          // The timer has fired, so its number is forgotten before Release would cancel it.
          release_timer = 0;
          ReleaseHelper();
        },
        view_cache_time);
}

void BaseView::ReleaseHelper() {
  if (view_def)
    for (auto& child : view_def->child_group)
      if (BaseView* page = ViewManager::GetView(child.get()); page && page != this && page->IsLoaded())
        page->ReleaseHelper();
  ViewManager::Instance->AddReleaseObj(this);
}

void BaseView::Release() {
  // Without nodes there is nothing to release, so a second call does no harm.
  if (!real_root_node) return;
  // Comes first because the callback may still use the nodes.
  Guard([this] { ReleaseCallBack(); });
  view_top_title = {};
  CancelReleaseTimer();
  CancelDelayFlushTimer();
  // Requests still under way would otherwise report to a window whose nodes are gone.
  XUI::cancelAsyncByKey(this);
  CleanRootNode();
  ReleaseSheets();
  // The layout names and indexes stay, so the next Open can load the same skins again.
  for (Skin& skin : config_tab) skin.config = {}, skin.node = {}, skin.is_ready = false;
  is_loaded_config_ = texture_is_loaded_ = is_popup = false;
  async_task_count_ = loaded_times = 0;
  node_t_list.clear();
  ph_list.clear();
  loadstate_list_.clear();
  loading_index_ = {};
  show_index = -1;
  // Data that no OnFlush has received by now are lost.
  flush_param_t.clear();
  CloseScope();
}

// --- data for OnFlush ---

void BaseView::Flush(const Value& index, Name key, const Value& values) {
  // Must be read before the next line sets has_data_, or the first data would never count as
  // awaited.
  const bool is_awaited = needs_data && !has_data_;  // without delay, as its buttons need the data
  has_data_ |= bool(values);
  for (const Value& one : index.IsTable() ? index : Value::List({index})) {
    Value& data = flush_param_t[int(one.Int())];
    if (!data) data = Value::NewTable();
    Value of_key = data[key];
    // Flush(0, "slot", {{"pos", 3}}) is stored as flush_param_t[0]["slot"]["pos"] = 3. An empty
    // table adds no key, but OnFlush is still called.
    if (!of_key && !(values.IsTable() && values.Empty())) data.Set(key, of_key = Value::NewTable());
    // A single value becomes the first entry of the key's table: Flush(0, "level", 7) arrives as
    // t["level"][1] = 7.
    if (!values.IsTable()) of_key.Set(1, values ? values : "all");
    for (const auto& [name, value] : values.Pairs()) of_key.Set(name, value);
  }
  // A running timer keeps its time, so a later "flushTime" doesn't change it. For a closed window
  // the data wait until it shows.
  if (!delay_flush_timer && is_popup)
    DeliverLater(show_index, values["flushTime"].Num(is_awaited ? 0 : GetFlushDelay()));
}

void BaseView::DeliverLater(int index, double delay) {
  delay_flush_timer = AddDelayTimer([=, this] { OnDelayFlush(index); }, delay);
}

// `index` is -1 if Flush came before the first ShowIndex.
void BaseView::OnDelayFlush(int index) {
  // Cleared first, so that a Flush from within OnFlush can start a new timer.
  delay_flush_timer = 0;
  if (!is_popup) return;
  if (index < 0) index = show_index;
  // Tries again every 0.1 s for as long as the window is open and the index isn't loaded.
  if (!IsLoadedIndex(index)) return DeliverLater(index, kRetry);
  FlushIndex(0);
  FlushIndex(index);
  if (index != show_index) FlushIndex(show_index);  // the index has changed during the delay
}

void BaseView::FlushIndex(int index) {
  auto found = flush_param_t.find(index);
  if (found == flush_param_t.end() || !IsLoadedIndex(index)) return;
  // Taken out of the map before the callback: a Flush from within OnFlush then starts a new table,
  // which isn't erased with this one.
  Value data = std::move(found->second);
  flush_param_t.erase(found);
  Guard([&] { OnFlush(data, index); });
}

// The check happens at the time of the event, so one registration serves through closing and
// opening.
AnyCall BaseView::WhileOpen(AnyCall call) {
  call.call = [this, run = std::move(call.call)](const Args& arguments) {
    if (is_popup) run(arguments);
  };
  return call;
}

void BaseView::OnRoleAttr(std::initializer_list<OBJ_ATTR::Key> keys, const AttrCall& call) {
  Panel::OnRoleAttr(keys, WhileOpen(call));
}
void BaseView::OnBagChange(const BagCall& call) { Panel::OnBagChange(WhileOpen(call)); }

// --- where it stands ---

void BaseView::SetRootNodeOffPos(Point offset, bool now, Point from) {
  root_node_off_pos = offset;
  root_node_from = from;
  if (now) FlushRootPos();
}

// What stands at the side of the device's status bar moves with the main interface. {0, 0} is for menus at a pressed point.
void BaseView::FlushRootPos(float extra_x) {
  // `from` is a share of the screen: {0.5, 0.5} on 1280 x 720 gives the point (640, 360).
  const Point from{GlobalData::screen_w * root_node_from.x, GlobalData::screen_h * root_node_from.y};
  // from.x is 0 at the left edge and 1 at the right, like STATUS_BAR_DIR. If they agree, the bar's
  // height replaces the argument and moves the window inwards.
  if (root_node_from.x == float(STATUS_BAR_DIR) && root_node_from != Point())
    extra_x = float(STATUS_BAR_DIR ? -STATUS_BAR_HEIGHT : STATUS_BAR_HEIGHT);
  if (root_node) root_node->setPosition(from + root_node_off_pos + Point{extra_x, 0});
}

void BaseView::OnResize() {
  const float w = GlobalData::screen_w, h = GlobalData::screen_h;
  // Only a separate outer node is stretched over the screen; a window's own root keeps its size.
  if (real_root_node != root_node) Node(real_root_node).SetContentWH(w, h).SetPosition(w / 2, h / 2);
  FlushRootPos();
  OpenForNodeOffPos();
}

void BaseView::OpenForNodeOffPos() {
  if (!view_def || !(view_def->notShowPkMode || view_def->checkStatusBar)) return;
  bool left = STATUS_BAR_DIR == 0;
  // With the bar on the other side, this call without an offset also takes back an earlier shift.
  if (left != (view_def->statusBarDir == 0)) return FlushRootPos();
  FlushRootPos(float(left ? STATUS_BAR_HEIGHT : -STATUS_BAR_HEIGHT));
}

void BaseView::UpdateLocalZOrder() {
  if (!real_root_node) return;
  real_root_node->resetLocalZOrder(real_root_node->getLocalZOrder());
}

Node BaseView::CreateTopTitle(const std::string& path, std::optional<Point> at, Node parent) {
  if (!root_node) {
    ErrorLog("CreateTopTitle失败,请在loadcallback后创建");
    return {};
  }
  if (!parent) parent = root_node;
  // The tag finds a title that is already there: it gets the new picture but keeps its place,
  // whatever `at` says.
  if (XNode* old = parent.As()->getChildByTag(kTitleTag)) return view_top_title = Node(old).SetImage(path);
  Size size = root_node->getContentSize();
  // By default centred, 50 below the upper edge: a root of 600 x 800 gives (300, 750).
  Point place = at.value_or(Point{size.width / 2, size.height - 50});
  return view_top_title = parent.Add(XUI::CreateImageView(place.x, place.y, path), kTitleZ, kTitleTag);
}

void BaseView::CreateDefTitle() {
  if (!view_def) return;
  if (HasPh("phHead")) {  // layouts that several windows share have a place for the title
    const Placeholder& head = Ph("phHead");
    CreateTopTitle(ResPath::GetTitleWord(view_def->name), Point{head.x, head.y}, head.parent);
    return;
  }
  // A page shares the title with its window, so it mustn't set it after it was closed.
  if (!is_popup || view_def->title.empty()) return;
  CreateTopTitle(ResPath::GetTitleWord(view_def->title), is_async_load ? GetTitlePos() : kSyncTitlePos);
}
