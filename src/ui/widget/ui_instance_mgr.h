// Owns the widgets that all windows share, and has small functions for them. Widgets of a single window are
// created by methods of Panel.
#pragma once
#include <map>
#include <typeindex>

#include "ui/notice/rule_desc_tip.h"
#include "ui/people/person_menu.h"
#include "ui/widget/money_bar.h"

class UiInstanceMgr : public Object {
  SINGLETON(UiInstanceMgr)
  static constexpr SecondInstance kSecondInstance = SecondInstance::Refused;

  MoneyBar& GetMoneyBar();  // created at the first call
  void ShowMoneyBar(bool show) { GetMoneyBar().SetVisible(show); }

  // A shared window without a record in the tree of windows: Get<CommonWinView1>().
  template <class T>
  T& Get() {
    Own<Object>& window = windows_[typeid(T)];
    if (!window) window = New<T>();
    return static_cast<T&>(*window);
  }

  void ShowRules(const RuleDescTipApi::Rules& rules);
  PersonMenu& GetPersonMenu(PersonMenu::Kind kind);  // for PersonMenu::Open

  // Uses a node as a check box, with its tick in the middle or at `tick`.
  static void SetCheckBoxState(const Node& box, bool on, std::optional<Point> tick = {});

  // Attributes as lines of a rich text: a list of them, or a text. Nil: there is no higher level.
  static void FlushAttr(const Node& rich, const Value& attrs);

 private:
  Own<MoneyBar> money_bar_;
  Own<RuleDescTip> rules_;
  std::map<std::type_index, Own<Object>> windows_;
  Own<PersonMenu> person_menus_[3];
};
