// Promotion bubbles: they point at a button of the main interface and say what is going on there. Each kind is a row of the
// table AdCfg, and shows once at a time.
//
//   Ad::Show(Ad::CrossKing, {{"name", boss["name"]}, {"move", move_type}});  // its text and its click follow from the row
#pragma once
#include "core/port.h"

class Node;

namespace Ad {
// Type5 points at the button that buys a title, while a trial can be had; Type38 and Type39 lead to the window of nobility.
// clang-format off
enum Type {
  PetGift = 1, FirstCharge, MysticalShop, Treasure, Type5, BagNearlyFull, BagFull,
  CrossBeast = 10, CrossKing, CrossSecret, CrossSiege, CombineBoss, DominionCross, NewYearBoss, CrossTower, WeekendGod,
  LabourBoss, GuildWar, ChildrenBoss, DragonBoatBoss, Cross5V5, ShengShiBoss, AllWelfareBoss, MidAutumnBoss, StarActBoss,
  NationalBoss, AnniversaryBoss, YuanDanBoss = 32, OffYearBoss, WingActBoss = 36, Type38 = 38, Type39
};
// clang-format on

inline Port<void()> ShowAdChargeFirst{"AdCtrl.ShowAdChargeFirst"};
inline Port<void()> ShowAdPet{"AdCtrl.ShowAdPet"};
inline Port<void()> ShowAdNobility{"AdCtrl.ShowAdNobility"};
inline Port<void()> ShowAdBagFull{"AdCtrl.ShowAdBagFull"};
inline Port<void(Type type)> CloseAdByType{"AdCtrl.CloseAdByType"};
// `with`, where the row asks for it: name, of who has appeared; move, to where on the cross server a click leads; seconds,
// in place of those of the row.
inline Port<void(Type type, const Value& with)> Show{"AdCtrl.ShowAdByType"};
// A bubble that points at the node, with the text of its type; it goes with the node.
inline Port<void(Type type, const Node& target, bool show)> PointAt{"AdDescCom.Show"};
}  // namespace Ad
