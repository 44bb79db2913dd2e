// The tree of windows: every window has a record, every page in it has one below that. Keys name them, "Role"
// the window, "Role#RoleInfoList#Intro" a page in a page. A window's records stand in a data file of its own,
// "scripts/game/common/view_def/Nobility.tbl", which its feature keeps with its other data:
//
//   return {
//     name = "爵位", v_open_cond = "CondId602",
//     Baron = {name = "男爵"},
//   }
//
// Each table with a name is a record. Children keep the order of the file.
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "core/name.h"
#include "core/value.h"
#include "engine/base/handle.h"

class BaseView;

struct ViewDef {
  // --- from the file ---
  std::string name;               // on its tab, and in lists of windows
  std::string v_open_cond;        // the game condition that opens it
  std::string remind_group_name;  // group of reminders for its tab's red dot; default: its keys
  std::string title;              // the picture on top of the window, by its name
  std::string top_title;          // the same, while this page's tab is selected
  std::string default_child;      // the page that opens by default
  std::string replaced_by;        // keys of the window that opens instead, once its condition holds
  bool cannotbeclose = false;     // stays when all windows are closed
  bool checkStatusBar = false;    // makes room for the device's status bar
  bool notShowPkMode = false;     // the same as checkStatusBar
  int statusBarDir = 0;           // the side of the status bar that it makes room for
  int index = 0, type = 0;        // for pages that share a class
  bool inShop = false;            // the page is shown in the window of the shop
  int condType = 0;               // 1: its tab is hidden while its condition fails, in any window
  Value row;                      // the whole table, for fields that only one feature reads

  // --- its place in the tree ---
  std::string def_str;                  // its own key
  std::vector<std::string> view_key_t;  // all keys from the top
  ViewDef* parent_def = nullptr;
  std::vector<std::unique_ptr<ViewDef>> child_group;

  // --- state of the window ---
  bool open = false, isBigWin = false;
  Weak<BaseView> view_obj;
  std::string mod_path;  // path of its class
  Value view_data;       // data that a feature leaves before it opens the window

  ViewDef* GetChild(std::string_view key) const;
  ViewDef* GetRoot();
  std::string GetKeys() const;  // "Role#RoleInfoList"
  // The reminder groups whose red dots lead to it: its own and those of its parents.
  std::vector<Name> GetRemindGroups() const;
  std::string GetCond() const;  // its own, or else that of its parent
};

// Names a window in calls: OpenViewByDef("Role#Inner"). An unknown name is logged once.
class ViewKey {
 public:
  ViewKey(ViewDef* def) : def_(def) {}
  ViewKey(const char* keys) : ViewKey(std::string_view(keys)) {}
  ViewKey(const std::string& keys) : ViewKey(std::string_view(keys)) {}
  ViewKey(std::string_view keys);
  operator ViewDef*() const { return def_; }
  ViewDef* operator->() const { return def_; }

 private:
  ViewDef* def_;
};

// Null if the tree has no such record.
ViewDef* GetDefByStr(std::string_view keys);
// The windows whose records have been read so far: only these can be open.
const std::vector<ViewDef*>& GetUsedRoots();
// Reads the files of all windows: for tools, and for the list of all windows.
std::vector<ViewDef*> GetAllRoots();
