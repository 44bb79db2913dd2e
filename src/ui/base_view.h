// The base of every window, and of every page in a window (sub_view.h). A window is a class with a few
// settings, and with what it does at the moments that matter:
//
//   class NobilityView : public BaseView {
//     void InitSkin() override { config_tab = {{"nobility_ui_cfg", 1}}; }
//     void LoadCallBack(int, int) override { Click("btnDo", ON(OnClickDo)); }
//     void FlushPanel() override { N("labLv").SetText(NobilityCC::Instance->GetLevel()); }
//     void OnClickDo() { CloseHelper(); }
//   };
//   VIEW("Nobility", NobilityView);
//
// "Nobility" is its record in the tree of windows (view_def.h). As soon as there is a controller of its folder
// OpenViewByDef("Nobility") opens it, and FlushOpenByDef("Nobility") has it draw its news while it is open. Both
// are methods of Feature.
//
// The moments, in their order:
//   InitRes, InitSkin   once, when the window is made: its sheets, its layouts and other settings
//   OpenCallBack        each time it opens; the first time no node is there yet
//   LoadCallBack        its nodes are there: time to bind clicks and events, and to make lists
//   ShowIndexCallBack   each time it shows, also when it is opened while it is open
//   OnFlush             news: what was flushed within a moment arrives together
//   FlushPanel          both, unless the window does something else there: time to write all that it shows
//   CloseCallBack       it closes; its nodes stay for a while, in case it opens again
//   ReleaseCallBack     its nodes are about to go
// Clicks, timers, listeners and objects that were made since the window got its root end by themselves with
// the release, so only what is older needs care. An error ends that one moment and is logged.
//
// Indexes are for windows that show one of several sets of layouts: {"shop_ui_cfg", 2, {1, 3}} belongs to 1
// and 3. Most windows have one, 0.
#pragma once
#include <map>
#include <optional>

#include "ui/panel.h"
#include "ui/view_def.h"

enum class CloseMode { CloseVisible = 1, CloseDestroy = 2 };  // only hides; releases the nodes after a while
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

  // --- for everybody; windows in the tree are opened and closed through ViewManager, which keeps track ---
  virtual void Open(std::optional<int> index = {});
  virtual void ShowIndex(int index, bool force = false);
  void ChangeToIndex(int index);  // when it is open
  // News for OnFlush, by a key of the feature's choice: t["slot"]["pos"]. They come 0.2 s later, or after as
  // many seconds as the value "flushTime" says, or when the window opens. `index` may be a list of indexes;
  // news for 0 come whatever shows.
  // Until then news under one key merge, and a later value takes the place of one of the same name. What must
  // not be lost goes by a name of its own: Flush(0, "result", {{slot, level}}).
  void Flush(const Value& index = 0, Name key = "all", const Value& values = {});
  virtual void Close();
  virtual void CloseHelper();  // with its pages, as the close button does
  static Node FindClose();     // the button of the window in front
  static bool CloseTop();      // the topmost one that the player may close; false: there is none

  void Redraw();  // all that it shows, when it is open
  bool IsOpen() const { return is_popup; }
  bool IsLoaded() const { return root_node && async_task_count_ == 0; }
  bool IsLoading() const { return loading_index_.has_value(); }
  bool IsLoadedIndex(int index) const;
  int GetShowIndex() const { return show_index; }
  ViewDef* GetViewDef() const { return view_def; }
  XNode* GetRootNode() const { return root_node; }
  std::vector<Node> GetLayouts() const;  // that show now
  XNode* GetRealRootNode() const { return real_root_node; }
  std::string GetPanelName() const override;

  // From the middle of the screen, or from another place of it: {0, 1} is the upper left corner.
  void SetRootNodeOffPos(Point offset, bool now = false, Point from = {0.5f, 0.5f});
  void FlushRootPos(float extra_x = 0);
  void OpenForNodeOffPos();          // makes room for the device's status bar
  virtual void UpdateLocalZOrder();  // above the others of its z-order

  BaseView* AddPage(ViewKey def);  // a view of its own on a record below this one; none: nobody has built it
  void AddPages();                 // all that its record has

  virtual bool CanRelease() const { return !is_popup && IsLoaded(); }
  virtual void ReleaseHelper();  // asks for the release of its pages, and of itself
  void Release();

 protected:
  // --- the moments ---
  virtual void InitRes() {}
  virtual void InitSkin() {}
  virtual void OpenCallBack() {}
  virtual void LoadCallBack(int index, int loaded_times) {}  // `loaded_times`: 1 for the first index
  virtual void ShowIndexCallBack(int index) { FlushPanel(); }
  virtual void OnFlush(const Value& t, int index) { FlushPanel(); }
  virtual void FlushPanel() {}
  virtual void CloseCallBack() {}
  virtual void ReleaseCallBack() {}

  // As those of Feature, but a window that is closed hears nothing: it draws all when it shows again.
  void OnRoleAttr(std::initializer_list<OBJ_ATTR::Key> keys, const AttrCall& call);
  void OnBagChange(const BagCall& call);

  // --- settings, for InitRes and InitSkin ---
  struct Skin {
    std::string layout;  // a file of layouts, and the number of one in it
    int number;
    std::vector<int> indexes = {0};  // 0: all
    bool visible = true;             // false: the code shows it
    std::optional<int> z;            // else its place in the list
    Value config;                    // both found and made when they are needed
    Node node;
    bool is_ready = false;  // all that came with it is there too
    bool IsFor(int index) const;
  };
  std::vector<Skin> config_tab;
  std::vector<std::string> texture_path_list;  // sheets of pictures: "res/xui/nobility.png"
  int zorder = 0;                              // among all windows
  bool can_penetrate = false;                  // touches go through where no widget is
  bool is_modal = false;                       // everything behind it is dark and can't be touched
  int background_opacity = 180;                // how dark
  bool is_any_click_close = false;             // a touch beside it closes it
  bool is_menu = false;                        // and a button there takes it, too
  bool needs_news = false;    // shows what it is told: a link that opens it bare opens nothing
  bool is_async_load = true;  // false: all of it is there at once, however long that takes
  int def_index = 0;
  CloseMode close_mode = CloseMode::CloseDestroy;
  double view_cache_time;  // seconds between the closing and the release

  // The title on top, by the picture's path. The one that the record names appears by itself.
  Node CreateTopTitle(const std::string& path, std::optional<Point> at = {}, Node parent = {});
  virtual Point GetTitlePos() const { return {255, 700}; }

  // --- for other bases ---
  virtual bool HasNews() const;  // for what `needs_news`
  void OnCloseHandler() { CloseHelper(); }
  virtual void OnBack() {}  // the back key, where only an answer closes the window
  void BaseLoad();
  virtual void CreateRootNode();
  virtual void CleanRootNode();
  virtual int GetConfigUiZOrder(int place) const;
  virtual void SetVisible(bool visible);
  virtual void OnResize();  // the screen has another size
  virtual void OnLoaded(int index);
  virtual void OnShown(int index, bool has_just_loaded);
  virtual double GetFlushDelay() const { return 0.2; }
  void CloseDestroy();
  void CloseVisible() { SetVisible(false); }
  void FlushIndex(int index);
  void Darken();  // what lies behind it, if it is modal and there to be seen
  void OnDelayFlush(int index);
  void CancelReleaseTimer() { CancelQuest(release_timer); }
  void CancelDelayFlushTimer() { CancelQuest(delay_flush_timer); }

  ViewDef* view_def = nullptr;  // already there in constructors: int kind = view_def->index;
  Ref<XNode> root_node, real_root_node;
  Point root_node_off_pos, root_node_from{0.5f, 0.5f};
  int show_index = -1, last_index = -1, loaded_times = 0;
  bool is_popup = false;
  Node view_top_title;
  std::map<int, Value> flush_param_t;  // by index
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
  void CloseUntold();

  bool is_told_ = false;  // since it was closed
  bool is_loaded_config_ = false, texture_is_loaded_ = false;
  int async_task_count_ = 0;
  std::optional<int> loading_index_;
  std::map<int, XuiLoadState> loadstate_list_;
  std::vector<std::pair<std::string, int>> loading_texture_list_;  // path, request
  std::vector<std::string> loaded_path_list_;
  Node close_button_;
  std::vector<Own<BaseView>> pages_;
};

// A window of its own above the others: everything behind it is dark, and a touch beside it closes it.
class PopupView : public BaseView {
 protected:
  PopupView() { is_modal = is_any_click_close = true; }
};

// One about something that whoever opens it flushes with it, or leaves in its record's view_data.
class DetailView : public PopupView {
 protected:
  DetailView() { needs_news = true; }
};

// The class of a window or page, by its record: "Nobility#Baron", or "ZhenFa#Common#*" for all pages of one that have no other
// class; several with blanks between them. A name with a slash stands for no record until AddRequire says for which: tests do so.
struct ViewClass {
  using Maker = Own<BaseView> (*)();
  ViewClass(const char* name, Maker make, const char* file = __builtin_FILE());
  static void PutOnRecords(const char* file);  // those of that feature
  static bool Has(const std::string& path);    // somebody has built it
  // None, and a line in the log, when nobody has that path.
  static Own<BaseView> Make(const std::string& path, ViewDef* def);
};

#define VIEW(name, Class) VIEW_AT(name, Class, __COUNTER__)
#define VIEW_AT(name, Class, line) VIEW_NAMED(name, Class, line)
#define VIEW_NAMED(name, Class, line)                    \
  static const ViewClass view_class_##line {             \
    name, []() -> Own<BaseView> { return New<Class>(); } \
  }
