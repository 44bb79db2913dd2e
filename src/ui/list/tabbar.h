// A row or a column of tabs, of which one is pressed.
//
//   tabbar = New<Tabbar>();
//   tabbar->CreateWithNameList(N("layTop"), 20, 586, ON(OnChangeTab), {"强化", "镶嵌"});
//   tabbar->SetRemindByIndex(2, true);
//   void OnChangeTab(int index) { ... }
//
// Indexes count from 1; calls for a tab that doesn't exist do nothing.
#pragma once
#include "ui/list/base_render.h"
#include "ui/list/radio_button.h"
#include "ui/list/tabbar_btn.h"

class Tabbar : public BaseRender {
 public:
  using Names = std::vector<std::string>;
  using Select = std::function<void(int index)>;
  static constexpr int kStripZ = 999;

  // --- settings, for the tabs that are made afterwards ---
  void SetRender(TabClass tab) { item_render_ = tab; }
  void SetDefaultIndex(int index) { default_select_index_ = index; }  // pressed at first; 0: none
  void SetTabbtnInterV(float gap) { space_interval_V = gap; }         // of a column
  void SetTabbtnInterH(float gap) { space_interval_H = gap; }         // of a row
  void SetSelectAppear(int mode) { selected_appear_ = mode; }
  void SetTabbtnTxtOffset(float x, float y) { tabbtn_txt_offset_ = {x, y}; }

  // --- tabs with names, with a picture each, or with pictures for names; a column hangs down ---
  void CreateWithNameList(Node parent, float x, float y, Select call, const Names& names,
                          bool vertical = false, const std::string& image = "", float size = 0,
                          int z = kStripZ);
  // A row of names that begins at the left of a place: tabs->CreateAt(Ph("phTabs"), ON(ChooseTab), {"强化", "镶嵌"}).
  void CreateAt(const Placeholder& place, Select call, const Names& names, const std::string& image = "",
                float size = 0);
  static Names NamesOf(const Value& list);  // from a table of texts
  void CreateWithPathList(Node parent, float x, float y, Select call, const Names& paths,
                          bool vertical = false);
  void CreateWithImgPathList(Node parent, float x, float y, Select call, const Names& titles,
                             bool vertical = false, const std::string& image = "");
  // Replaces the tabs; SetNameList reuses the old ones.
  void SetNameList(const Names& names, bool vertical = false, const std::string& image = "");
  void SetPathList(const Names& paths, bool vertical = false);
  void SetImgPathList(const Names& titles, bool vertical = false, const std::string& image = "");

  // Connects each tab with a record of the tree of windows: the tab is visible while the record's condition
  // holds, and has a red dot for its reminders. `stays`: only tabs of records with condType 1 are hidden.
  void BindRecords(std::vector<ViewDef*> records, bool stays = false, std::optional<Point> dot = {});

  // --- the pressed one ---
  int GetCurSelectIndex() const { return radio_button->GetSelectIndex(); }      // 0: none
  void SelectIndex(int index) { radio_button->SelectIndex(index); }             // calls back if it changes
  bool ChangeToIndex(int index) { return radio_button->ChangeToIndex(index); }  // without the callback
  void ClearSelect() { radio_button->ClearSelect(); }
  void SetClickItemCallBack(Select call) { radio_button->SetSelectCallback(std::move(call)); }
  void SetClickItemValidFunc(std::function<bool(int index)> may_press) {
    radio_button->SetSelectValidFunc(std::move(may_press));
  }

  // --- one of them ---
  int GetCount() const { return radio_button->GetCount(); }
  Node GetToggle(int index) const { return radio_button->GetToggle(index); }
  TabbarBtn* GetToggleButton(int index) const { return GetToggle(index).As<TabbarBtn>(); }
  void SetNameByIndex(int index, const std::string& name, std::optional<Color3B> color = {});
  void SetRemindByIndex(int index, bool show, std::optional<Point> at = {});
  void SetToggleVisible(int index, bool visible);
  bool GetToggleVisible(int index) const { return GetToggle(index).IsVisible(); }
  bool IsAllInvisible() const;

  // --- how they stand ---
  void SetSpaceInterval(float gap);
  void FitInto(const Placeholder& place);  // scales a row down that is longer
  virtual void UpdatePosition();

 protected:
  virtual void Attach(Node parent, float x, float y, int z);
  virtual std::string GetDefPath() const { return ResPath::GetCommonBtn("ty_btn_yq3"); }
  // The normal and the pressed picture of a tab, from the picture that the tabbar was created with.
  virtual std::pair<std::string, std::string> GetPath(std::string image) const;

  float GetLength() const;  // of the visible tabs

  Own<RadioButton> radio_button = New<RadioButton>();
  bool is_vertical = false, end_select = false;
  float space_interval = 0, space_interval_H = 30, space_interval_V = 8;

 private:
  void SetDirection(bool vertical);
  void AddTab(const std::string& image, int count, const std::function<void(TabbarBtn&)>& style = nullptr);
  void Style(TabbarBtn& tab) const;
  void RemoveTabs();
  void Complete();
  void OnGameCondChange(Name cond);
  void OnRemindGroupChange(Name group);

  TabClass item_render_ = ClassOf<TabbarBtn>();
  int default_select_index_ = 1, selected_appear_ = 0;
  float font_size_ = 22;
  Point tabbtn_txt_offset_;
  std::vector<ViewDef*> tabbar_group_;  // the records of the tabs
  bool stays_ = false;
  std::optional<Point> dot_;
};
