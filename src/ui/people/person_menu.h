// What the player can do with another one, beside their name or head. Who opens it says which of the entries of
// ROLE_ENUM_TYPE stand there and in which order:
//
//   PersonMenu::OpenBeside(N("imgHead"), {ROLE_ENUM_TYPE::Equip, ROLE_ENUM_TYPE::InviteTeam}, person);
//
// What an entry does stands with the feature that does it, and one that no feature has isn't shown:
//
//   static const MenuEntry invite{ROLE_ENUM_TYPE::InviteTeam, [](const PersonVo& who) { TeamCC::Instance->SendInvite(who.name); }};
#pragma once
#include <functional>
#include <map>
#include <vector>

#include "ui/people/person.h"
#include "ui/types.h"
#include "ui/xui_base_view.h"

class MenuEntry {
 public:
  using Shows = bool (*)(const PersonVo& who);
  // An act that answers false has only told why it can't be done: the menu stays open.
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
    Shows shows = nullptr;  // in menus that fit themselves to the player; none: always
  };
  static std::map<int, Record>& All();
};

class PersonMenu : public XuiBaseView {
 public:
  enum Kind {
    List,
    Four,
    Six
  };  // a plain list of everything; who it is, and so many entries that make sense
  explicit PersonMenu(Kind kind) : kind_(kind) {}

  struct Item {
    Item(int number) : entry(number) {}
    int entry;
    std::string text = {};            // else the usual one
    std::function<void()> done = {};  // after the entry's own act
  };
  // The middle of its upper edge stands at the point of the screen, as far as there is room.
  static void Open(Kind kind, const std::vector<Item>& items, const PersonVo& who, Point at,
                   Fn<void()> done = {});
  static void OpenBeside(const Node& node, const std::vector<int>& entries, const PersonVo& who,
                         Kind kind = Six);
  static std::vector<int> Usual();  // for a name that somebody has mentioned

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
  Fn<void()> done_;
  int opened_ = 0;  // how often: what was asked for an earlier one comes too late
};
