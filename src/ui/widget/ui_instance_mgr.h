// Owns what all windows share, and has the small things that many of them do. What they make for themselves
// are methods of Panel.
#pragma once
#include <map>
#include <typeindex>

#include "ui/notice/rule_desc_tip.h"
#include "ui/people/person_menu.h"
#include "ui/widget/money_bar.h"

class UiInstanceMgr : public Object {
  SINGLETON(UiInstanceMgr)
  static constexpr SecondInstance kSecondInstance = SecondInstance::Refused;

  MoneyBar& GetMoneyBar();  // made when it is first needed
  void ShowMoneyBar(bool show) { GetMoneyBar().SetVisible(show); }

  // A window without a record that all share: Get<CommonWinView1>().
  template <class T>
  T& Get() {
    Own<Object>& window = windows_[typeid(T)];
    if (!window) window = New<T>();
    return static_cast<T&>(*window);
  }

  void ShowRules(const RuleDescTipApi::Rules& rules);
  PersonMenu& GetPersonMenu(PersonMenu::Kind kind);  // for PersonMenu::Open

  // A node that is used as a box to tick; its tick stands in its middle, or at the point.
  static void SetCheckBoxState(const Node& box, bool on, std::optional<Point> tick = {});

  // Attributes as lines of a rich text: a list of them, or a text. Nothing: there is no higher level.
  static void FlushAttr(const Node& rich, const Value& attrs);

 private:
  Own<MoneyBar> money_bar_;
  Own<RuleDescTip> rules_;
  std::map<std::type_index, Own<Object>> windows_;
  Own<PersonMenu> person_menus_[3];
};
