// Tabs on two levels: a column of groups, and for a group that has some a row of tabs. One index names both:
// 23 is the third tab of group 2, and 20 the group itself. Below 10 it is a tab of group 1, for windows that
// show no groups.
//
//   tabs = New<TabbarTwo>();
//   tabs->Init({"装备", "宝石", "时装"}, {{2, {"攻击", "防御"}}});
//   tabs->SetSelectCallback(ON(OnChangeTab));          // void OnChangeTab(int index)
//   tabs->SelectIndex(21, N("layTop"));
#pragma once
#include <map>

#include "ui/list/tabbar.h"

namespace TabbarPosDef {
constexpr float GroupX = -21, GroupY = 640, SubX = 145, SubY = 587;
}

class TabbarTwo : public Object {
 public:
  using Names = Tabbar::Names;
  using Object::Init;
  void Init(Names groups, std::map<int, Names> subs,
            bool is_text = true);  // else groups have pictures, by paths
  void Delete() override;
  void SetSelectCallback(std::function<void(int index)> call) { select_callback = Tie(std::move(call)); }

  void SelectIndex(int index, Node parent);    // the strips are made on the parent when they are first needed
  bool ChangeToIndex(int index, Node parent);  // tells nobody; answers whether it changed
  int GetCurSelectIndex() const;

  // --- one of them, whether the strips are there or not ---
  void SetToggleVisible(int index, bool visible);  // a group goes with the last of its tabs
  bool IsGroupTabIndexVisible(int group) const;
  void SetRemindByIndex(int index, bool show, std::optional<Point> at = {});
  void SetRemindNumByIndex(int index, int number);
  void SetBtnModalEnabled(int index, bool enabled, std::function<void()> call = nullptr);
  struct Found {
    Node tab;  // of a tab whose row doesn't show, that of its group
    bool is_group = false;
  };
  Found GetToggleByIndex(int index) const;

  void SetGroupPosition(float x, float y);
  void SetSubPosition(float x, float y);
  void SetInterval(float gap);
  void Release();  // the strips; they are made again when they are needed

 private:
  void ChangeGroupIndex(int group);
  void ChangeSubIndex(int group, int sub = 0);
  void OnSelectGroupCallback(int group);
  void OnSelectSubCallback();
  Tabbar* GetRow(int group) const;
  TabbarBtn* GetTab(int index) const;

  Names group_cfg_list;
  std::map<int, Names> sub_cfg_list;
  bool group_is_text = true;
  Own<Tabbar> tabbar_group;
  std::map<int, Own<Tabbar>> tabbar_list;
  std::map<int, bool> visible_list;
  Fn<void(int)> select_callback;
  Node parent;
  int cur_index = 0;
  float space_interval = 24;
  Point group_pos{TabbarPosDef::GroupX, TabbarPosDef::GroupY},
      sub_pos{TabbarPosDef::SubX, TabbarPosDef::SubY};
};
