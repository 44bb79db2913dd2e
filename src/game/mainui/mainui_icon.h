// The round buttons that open windows. Each is a row of the table MainuiIcons, which its feature keeps with
// its other data, "scripts/config/global/MainuiIcons/nobility.tbl":
//
//   return {Nobility = {area = "top_right", row = 5, char = "爵"}}
//
//   the key     its window. The icon shows if that has a class, and while its condition holds
//   area        top_right      the top bar
//               bottom_right   the function menu
//               bottom         always visible, beside the skills; also: map, head, skill
//   row         order within the area. Default: last, so that a newly opened icon moves no other
//   icon        number of its picture, if there is one
//   char, name  the character on the icon and the label below it; default: the window's name
//   cond        one more condition
//   unless      a condition that hides it
#pragma once
#include "feature.h"

// The reminders of a window and its pages, which make one red dot.
class WindowReminds {
 public:
  void Add(const ViewDef& def);
  bool Has(Name group) const { return std::find(groups_.begin(), groups_.end(), group) != groups_.end(); }
  bool IsOn() const;

 private:
  std::vector<Name> groups_;
};

class MainuiIcon : public BaseRender {
 public:
  static constexpr float SIZE = 80;  // of the view, with the button in its middle

  MainuiIcon(ViewDef* def, const Value& row);
  void CreateChildCallBack() override;

  const std::string& GetWindow() const { return window_; }
  int GetRow() const { return int(data["row"].Int(99)); }
  bool IsWanted() const;
  bool DependsOn(Name cond) const;
  void SetIconPath(const std::string& path) { button_.SetImage(path_ = path); }
  void SetLab(const std::string& text) { label_.SetText(text_ = text); }
  void LookAs(const MainuiIcon& other) {  // an icon of the same window
    SetIconPath(other.path_);
    SetLab(other.text_);
  }
  void SetAlert(bool on);  // shows the red dot even without a reminder
  bool HasRemind() const { return has_alert_ || reminds_.IsOn(); }
  void OnRemindGroup(Name group);

 private:
  void FlushRemind();

  ViewDef* def_;
  const std::string window_;  // its keys
  std::string path_, text_;
  WindowReminds reminds_;
  bool has_alert_ = false;
  Node button_, label_;
};

// The icons of one area.
class MainuiIcons : public Object {
 public:
  // Places the visible icons.
  using Arrange = std::function<void(const std::vector<MainuiIcon*>& shown)>;
  void Create(Node parent, std::string_view area, Arrange arrange);
  MainuiIcon* GetIcon(const std::string& window) const;  // null while hidden
  MainuiIcon* Find(const std::string& window) const;     // also while hidden
  void Refresh();

 private:
  void RefreshSoon();

  std::vector<Own<MainuiIcon>> icons_;
  Arrange arrange_;
  int refresh_timer_ = 0;
};
