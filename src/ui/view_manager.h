// Opens, closes and refreshes windows by their records in the tree (view_def.h), which are given as such or
// by their keys: "Role#RoleInfoList". Features reach most of it through the methods of Feature.
#pragma once
#include <deque>

#include "core/object.h"
#include "ui/base_view.h"
#include "ui/view_def.h"

class ViewManager : public Object {
  SINGLETON(ViewManager)
  void Init() override;
  void Delete() override;

  // --- windows and their records; "require" means to create a window by its class ---
  // Gives a record its class, by the path from VIEW. The window is created when it first opens.
  void AddRequire(const std::string& path, ViewKey def);
  // Called by BaseView. A view may have several records.
  void RegisterView(BaseView* view, ViewDef* def) { def->view_obj = view; }
  static BaseView* GetView(ViewKey def) { return def ? def->view_obj.get() : nullptr; }

  // --- opening and closing ---
  // True when it is open now. When its condition fails the player is told why, unless `no_tip` is set.
  bool OpenViewByDef(ViewKey def, bool no_tip = false);
  void CloseViewByDef(ViewKey def);
  void CloseAllView();  // but for those that can't be closed, such as the main interface
  void AddOpenWhenCloseAllView(ViewKey def);  // opens it right after the next CloseAllView
  // Opens the panels of the current scene. Closes all other windows first, unless one of the panels is open already.
  void OpenPanels(const std::vector<ViewKey>& panels);
  static bool CanOpen(ViewKey def);  // only its own condition, not those of its parents
  static bool IsOpen(ViewKey def) { return def && def->open; }
  static void SetRecursiveOpenState(ViewDef* def, bool open);
  static void SetDefaultOpen(ViewDef* def);

  // --- refreshing; see BaseView::Flush for what follows the record ---
  void FlushViewByDef(ViewKey def, const Value& index = 0, Name key = "all", const Value& values = {});
  void OpenFlushByDef(ViewKey def, const Value& index = 0, Name key = "all", const Value& values = {});
  void FlushOpenByDef(ViewKey def, const Value& index = 0, Name key = "all", const Value& values = {});

  // --- what is open ---
  static int BigWinOpenCount();
  static std::vector<ViewDef*> GetCannotbecloseView();
  void UpdateStatusBarWin();  // when the device's status bar has changed

  Node GetUiNode(ViewKey def, const std::string& node);  // for guides

  // --- windows come and go ---
  BaseView* GetViewOnRequireList(ViewDef* def);  // creates the window; null: it has no class
  void CheckAllRequireList();                    // recreates all closed windows: for developers
  // Queues a view for release, one per frame. It is skipped if it is open by then.
  void AddReleaseObj(BaseView* view) { release_obj_list_.push_back(view); }

  void Update(double now, double elapsed);

 private:
  void UpdateViewVis(ViewDef* def);
  void UpdateViewRootPos(ViewDef* def, bool with_partners);
  void UpdateRelationViewVis(ViewDef* def);

  std::deque<Weak<BaseView>> release_obj_list_;
  std::vector<Own<BaseView>> requireViewList_;  // all that were created
  std::vector<ViewDef*> waitOpenList_;
};
