// The round buttons that open windows. Each is a row of the table MainuiIcons, which its feature keeps with
// its other data, "scripts/config/global/MainuiIcons/nobility.tbl":
//
//   return {Nobility = {area = "top_right", row = 5, char = "爵"}}
//
//   the key     its window. The button shows once that has a class and while its condition holds
//   area        top_right      the bar on top
//               bottom_right   the function menu
//               bottom         always there, beside the skills; as well: map, head, skill
//   row         its place among the others, for those that can't stand last. What opens later comes behind, so that each keeps
//               its place
//   icon        the number of its picture, where there is one
//   char, name  what is written on it and below it, unless that is the window's name
//   cond        one more condition
//   unless      a condition that hides it
#pragma once
#include "feature.h"

// The reminders that a button stands for: those of its window, and of its pages.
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
  static constexpr float SIZE = 80;  // its middle is the button's

  MainuiIcon(ViewDef* def, const Value& row);
  void CreateChildCallBack() override;

  ViewDef* GetDef() const { return def_; }
  int GetRow() const { return int(data["row"].Int(99)); }
  bool IsWanted() const;
  bool DependsOn(Name cond) const;
  void SetIconPath(const std::string& path) { button_.SetImage(path_ = path); }
  void SetLab(const std::string& text) { label_.SetText(text_ = text); }
  void LookAs(const MainuiIcon& other) {  // another button of the same window
    SetIconPath(other.path_);
    SetLab(other.text_);
  }
  void SetAlert(bool on);  // a red dot for another reason
  bool HasRemind() const { return has_alert_ || reminds_.IsOn(); }
  void OnRemindGroup(Name group);

 private:
  void FlushRemind();

  ViewDef* def_;
  std::string path_, text_;
  WindowReminds reminds_;
  bool has_alert_ = false;
  Node button_, label_;
};

// Those of one area.
class MainuiIcons : public Object {
 public:
  // Places those that show now.
  using Arrange = std::function<void(const std::vector<MainuiIcon*>& shown)>;
  void Create(Node parent, std::string_view area, Arrange arrange);
  MainuiIcon* GetIcon(const std::string& window) const;  // none: it doesn't show
  MainuiIcon* Find(const std::string& window) const;     // whether it shows or not

 private:
  void RefreshSoon();
  void Refresh();

  std::vector<Own<MainuiIcon>> icons_;
  Arrange arrange_;
  int refresh_timer_ = 0;
};
