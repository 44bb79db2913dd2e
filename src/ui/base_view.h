// Base of every window, and of every page in a window (sub_view.h). A window class has a few settings, and
// overrides callbacks:
//
//   class NobilityView : public BaseView {
//     void InitSkin() override { config_tab = {{"nobility_ui_cfg", 1}}; }
//     void LoadCallBack(int, int) override { Click("btnDo", ON(OnClickDo)); }
//     void FlushPanel() override { N("labLv").SetText(NobilityCC::Instance->GetLevel()); }
//     void OnClickDo() { CloseHelper(); }
//   };
//   VIEW("Nobility", NobilityView);
//
// "Nobility" is its record in the tree of windows (view_def.h). Once a controller of the same folder exists, OpenViewByDef("Nobility")
// opens the window, and FlushOpenByDef("Nobility") updates it while it is open. Both are methods of Feature.
//
// The callbacks, in their order:
//   InitRes, InitSkin   once, when the window is created: its sheets, its layouts and other settings
//   OpenCallBack        each time it opens; it may have no nodes yet
//   LoadCallBack        the nodes of an index are new: binds clicks, creates lists; again after a release
//   ShowIndexCallBack   each time it shows, also when it is opened while it is open
//   OnFlush             data from Flush; calls within a short time arrive together
//   FlushPanel          called by ShowIndexCallBack and OnFlush unless they are overridden: updates the nodes
//   CloseCallBack       it closes; its nodes stay for a while, in case it opens again
//   ReleaseCallBack     its nodes are about to be released
// Clicks, timers, listeners and objects that were created since the first OpenCallBack end with the release.
// An error ends only the callback in which it happens, and is logged.
//
// An index selects one of several sets of layouts: {"shop_ui_cfg", 2, {1, 3}} shows at indexes 1 and 3. Most
// windows only have index 0.
#pragma once
#include <map>
#include <optional>

#include "ui/panel.h"
#include "ui/view_def.h"

enum class CloseMode { CloseVisible = 1, CloseDestroy = 2 };  // CloseDestroy later releases the nodes
enum class XuiLoadState { Loading = 1, Loaded = 2 };
namespace ViewCacheTime {  // seconds
constexpr double DEV = 5, NORMAL = 15, MOST = 3000;
}

class BaseView : public Panel {
 public:
  BaseView();
  ~BaseView() override;
  void Init() override;
  void Delete() override;

  // --- public methods; ViewManager opens and closes the windows that have a record ---
  virtual void Open(std::optional<int> index = {});
  virtual void ShowIndex(int index, bool force = false);
  void ChangeToIndex(int index);  // only while it is open
  // Passes data to OnFlush, by a key of the feature's choice: t["slot"]["pos"]. It arrives 0.2 s later, or
  // after the seconds in "flushTime", or when the window opens. Two calls with the same key before that arrive as one table, in which the
  // later call replaces values of the same name. If none may be lost, make the names differ: Flush(0, "result", {{slot, level}}) arrives as
  // t["result"][slot]. `index` may be a list of indexes; data for 0 arrives at any index. Without values t[key] is
  // {"all"}; an empty table as `values` leaves t[key] nil.
  void Flush(const Value& index = 0, Name key = "all", const Value& values = {});
  virtual void Close();        // for ViewManager, and for windows without a record; features call CloseHelper
  virtual void CloseHelper();  // with its pages, as the close button does
  static Node FindClose();     // close button of the topmost modal window

  virtual void Redraw();  // calls FlushPanel if it is open
  bool IsOpen() const { return is_popup; }
  bool IsModal() const { return is_modal; }
  bool IsMenu() const { return is_menu; }
  bool IsLoaded() const { return root_node && async_task_count_ == 0; }
  bool IsLoading() const { return loading_index_.has_value(); }
  bool IsLoadedIndex(int index) const;
  int GetShowIndex() const { return show_index; }
  ViewDef* GetViewDef() const { return view_def; }
  XNode* GetRootNode() const { return root_node; }
  std::vector<Node> GetLayouts() const;  // the visible ones
  XNode* GetRealRootNode() const { return real_root_node; }
  std::string GetPanelName() const override;

  // `offset` from the point `from` of the screen: {0.5, 0.5} is its middle, {0, 1} the upper left corner.
  void SetRootNodeOffPos(Point offset, bool now = false, Point from = {0.5f, 0.5f});
  void FlushRootPos(float extra_x = 0);
  void OpenForNodeOffPos();          // makes room for the device's status bar
  virtual void UpdateLocalZOrder();  // raises it above the others of its zorder

  BaseView* AddPage(ViewKey def);  // creates the page of a child record; null if that has no class
  void AddPages();                 // the pages of all child records

  virtual bool CanRelease() const { return !is_popup && IsLoaded(); }
  virtual void ReleaseHelper();  // queues its pages and itself for release
  void Release();

 protected:
  // --- callbacks ---
  virtual void InitRes() {}
  virtual void InitSkin() {}
  virtual void OpenCallBack() {}
  virtual void LoadCallBack(int index, int loaded_times) {}  // `loaded_times`: 1 for the first index
  virtual void ShowIndexCallBack(int index) { FlushPanel(); }
  virtual void OnFlush(const Value& t, int index) { FlushPanel(); }
  virtual void FlushPanel() {}
  virtual void CloseCallBack() {}
  virtual void ReleaseCallBack() {}

  // Like those of Feature, but a closed window isn't called: it redraws when it shows again.
  void OnRoleAttr(std::initializer_list<OBJ_ATTR::Key> keys, const AttrCall& call);
  void OnBagChange(const BagCall& call);

  // --- settings, for InitRes and InitSkin ---
  struct Skin {
    std::string layout;  // file of layouts, and the number of one in it
    int number;
    std::vector<int> indexes = {0};  // 0: all
    bool visible = true;             // false: hidden until the code shows it
    std::optional<int> z;            // default: its place in the list
    Value config;                    // layout and node, set when the window loads
    Node node;
    bool is_ready = false;  // all layouts of its index have loaded
    bool IsFor(int index) const;
  };
  std::vector<Skin> config_tab;
  std::vector<std::string> texture_path_list;  // sheets of pictures: "res/xui/nobility.png"
  int zorder = 0;                              // among all windows
  bool can_penetrate = false;                  // touches pass through where it has no widget
  bool is_modal = false;                       // everything behind it is dark and can't be touched
  int background_opacity = 180;                // of the darkness behind a modal window, 0 to 255
  bool is_any_click_close = false;             // a touch beside it closes it
  bool is_menu = false;                        // automatic orders wait while it is open, see IsInMenu
  bool needs_data = false;                     // closes at once if it was opened without data for OnFlush
  bool is_async_load = true;                   // false: loads at once, not over several frames
  int def_index = 0;
  CloseMode close_mode = CloseMode::CloseDestroy;
  double view_cache_time;  // seconds between the closing and the release

  // Shows the picture at `path` as the title. The title in the record appears by itself.
  Node CreateTopTitle(const std::string& path, std::optional<Point> at = {}, Node parent = {});
  virtual Point GetTitlePos() const { return {255, 700}; }

  // --- for other base classes ---
  virtual bool HasData() const;  // see needs_data
  void OnCloseHandler() { CloseHelper(); }
  void BaseLoad();
  virtual void CreateRootNode();
  virtual void CleanRootNode();
  virtual int GetConfigUiZOrder(int place) const;
  virtual void SetVisible(bool visible);
  virtual void OnResize();  // after a change of the screen size
  virtual void OnLoaded(int index);
  virtual void OnShown(int index, bool has_just_loaded);
  virtual double GetFlushDelay() const { return 0.2; }
  void CloseDestroy();
  void CloseVisible();  // also its dialogs
  void FlushIndex(int index);
  void Darken();  // what is behind a modal window; again after the window has flown
  void OnDelayFlush(int index);
  void CancelReleaseTimer() { CancelQuest(release_timer); }
  void CancelDelayFlushTimer() { CancelQuest(delay_flush_timer); }

  ViewDef* view_def = nullptr;  // already set in constructors: int kind = view_def->index;
  Ref<XNode> root_node;         // holds the layouts
  Ref<XNode> real_root_node;    // the same, or the full-screen node around it for touches beside it
  Point root_node_off_pos, root_node_from{0.5f, 0.5f};
  int show_index = -1, loaded_times = 0;
  bool is_popup = false;  // it is open, whatever its class
  Node view_top_title;
  std::map<int, Value> flush_param_t;  // data for OnFlush, by index
  int delay_flush_timer = 0, release_timer = 0;

 private:
  void LoadUiConfig();
  void Load(int index);
  void AsyncLoadPlist(int index);
  void OnSheet(const std::string& path, bool ok);
  void AsyncCreateUI(int index);
  void OnAsyncLoadFinish(size_t place, Node node);
  void asyncLoadComplete();
  void ShowSkins(bool visible = true);
  void CreateUI(int index);
  void Complete(int index);
  void RegisterDefClose();
  void DeliverLater(int index, double delay);
  void ReleaseSheets();
  void CreateDefTitle();
  AnyCall WhileOpen(AnyCall call);
  void CloseWithoutData();

  bool has_data_ = false;  // Flush has brought data since it was closed
  bool is_loaded_config_ = false, texture_is_loaded_ = false;
  int async_task_count_ = 0;
  std::optional<int> loading_index_;
  std::map<int, XuiLoadState> loadstate_list_;
  std::vector<std::pair<std::string, int>> loading_texture_list_;  // path, request
  std::vector<std::string> loaded_path_list_;
  Node close_button_;
  std::vector<Own<BaseView>> pages_;
};

// A modal window: everything behind it is dark, and a touch beside it closes it.
class PopupView : public BaseView {
 protected:
  PopupView() { is_modal = is_any_click_close = true; }
};

// A popup about one thing, such as an item, which the caller passes by Flush or in the record's view_data.
class DetailView : public PopupView {
 protected:
  DetailView() { needs_data = true; }
};

// Registers the class of a window or page, by its record: "Nobility#Baron", or "ZhenFa#Common#*" for all pages of a record that have no
// class of their own. Several are separated by blanks. A name with a slash has no record until AddRequire gives it one, as tests do.
struct ViewClass {
  using Maker = Own<BaseView> (*)();
  ViewClass(const char* name, Maker make, const char* file = __builtin_FILE());
  static void PutOnRecords(const char* file);  // gives their class to the records of that file's feature
  static bool Has(const std::string& path);
  // Null, with an error in the log, if no class has that path.
  static Own<BaseView> Make(const std::string& path, ViewDef* def);
};

#define VIEW(name, Class) VIEW_AT(name, Class, __COUNTER__)
#define VIEW_AT(name, Class, line) VIEW_NAMED(name, Class, line)
#define VIEW_NAMED(name, Class, line)                    \
  static const ViewClass view_class_##line {             \
    name, []() -> Own<BaseView> { return New<Class>(); } \
  }
