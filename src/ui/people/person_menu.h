// The menu beside another player's name or head. The caller lists the entries, by ROLE_ENUM_TYPE:
//
//   PersonMenu::OpenBeside(N("imgHead"), {ROLE_ENUM_TYPE::Equip, ROLE_ENUM_TYPE::InviteTeam}, person);
//
// The feature behind an entry defines its action. Entries without one are hidden:
//
//   static const MenuEntry invite{ROLE_ENUM_TYPE::InviteTeam, [](const PersonVo& who) { TeamCC::Instance->SendInvite(who.name); }};
#pragma once
#include <functional>
#include <map>
#include <optional>
#include <vector>

#include "ui/people/person.h"
#include "ui/types.h"
#include "ui/xui_base_view.h"

class MenuEntry {
 public:
  using Shows = bool (*)(const PersonVo& who);
  // If `act` returns false, it couldn't be done, and the menu stays open.
  template <class F>
  MenuEntry(int entry, F act, Shows shows = nullptr) {
    All()[entry] = {[act](const PersonVo& who) {
                      if constexpr (std::is_same_v<decltype(act(who)), bool>)
                        return act(who);
                      else
                        return act(who), true;
                    },
                    shows};
  }

 private:
  friend class PersonMenu;
  struct Record {
    std::function<bool(const PersonVo& who)> act;
    Shows shows = nullptr;  // condition for the entry, except in a List; null: always
  };
  static std::map<int, Record>& All();
};

class PersonMenu : public XuiBaseView {
 public:
  enum Kind { List, Four, Six };  // a plain list; or the player's data with so many buttons
  explicit PersonMenu(Kind kind) : kind_(kind) {}

  struct Item {
    Item(int number) : entry(number) {}
    int entry;
    std::string text = {};            // default: the usual one
    std::function<void()> done = {};  // after the entry's own act
  };
  // The middle of its upper edge is at that point of the screen, or as near as there is room.
  static void Open(Kind kind, const std::vector<Item>& items, const PersonVo& who, Point at,
                   Fn<void()> done = {});
  // Closes with the `row` of a list, if there is one: its page may close at any time.
  static void OpenBeside(const Node& node, const std::vector<int>& entries, const PersonVo& who,
                         Kind kind = Six, std::optional<Node> row = {});
  static std::vector<int> Usual();  // for any player

 protected:
  void InitSkin() override;
  void LoadCallBack(int index, int loaded_times) override;
  void FlushPanel() override;
  void OpenCallBack() override;
  void CloseCallBack() override;

 private:
  void Ask();
  void Press(size_t place);
  void PlaceList();
  void Place(Size size);
  size_t Places() const { return kind_ == Four ? 4 : 6; }

  const Kind kind_;
  std::vector<Item> items_;
  PersonVo who_;
  Point at_;
  std::optional<Node> row_;
  Fn<void()> done_;
  int opened_ = 0;  // number of openings, to ignore late answers for another player
};
