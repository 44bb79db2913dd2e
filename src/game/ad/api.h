// Promotion bubbles: they point at a button of the main interface and say what is going on there. Each kind is a row of the
// table AdCfg, and shows once at a time.
//
//   Ad::Show(Ad::CrossKing, {{"name", boss["name"]}, {"move", move_type}});  // its text and its click follow from the row
#pragma once
#include "core/port.h"

class Node;

namespace Ad {
// Type5 points at the button that buys nobility, while a trial can be had. Type38 leads to the nobility window. Type39 has no row.
// clang-format off
enum Type {
  PetGift = 1, FirstCharge = 2, MysticalShop = 3, Treasure = 4, Type5 = 5, BagNearlyFull = 6, BagFull = 7,
  CrossBeast = 10, CrossKing = 11, CrossSecret = 12, CrossSiege = 13, CombineBoss = 14, DominionCross = 15,
  NewYearBoss = 16, CrossTower = 17, WeekendGod = 18, LabourBoss = 19, GuildWar = 20, ChildrenBoss = 21,
  DragonBoatBoss = 22, Cross5V5 = 23, ShengShiBoss = 24, AllWelfareBoss = 25, MidAutumnBoss = 26, StarActBoss = 27,
  NationalBoss = 28, AnniversaryBoss = 29, YuanDanBoss = 32, OffYearBoss = 33, WingActBoss = 36, Type38 = 38,
  Type39 = 39
};
// clang-format on

inline Port<void()> ShowAdChargeFirst{"AdCtrl.ShowAdChargeFirst"};
inline Port<void()> ShowAdPet{"AdCtrl.ShowAdPet"};
inline Port<void()> ShowAdNobility{"AdCtrl.ShowAdNobility"};
inline Port<void()> ShowAdBagFull{"AdCtrl.ShowAdBagFull"};
inline Port<void(Type type)> CloseAdByType{"AdCtrl.CloseAdByType"};
// `with` may hold: name, of the boss that has appeared; move, the place on the cross server to which a click leads; seconds, instead of
// those of the row.
inline Port<void(Type type, const Value& with)> Show{"AdCtrl.ShowAdByType"};
// Shows a bubble at the node, with the text of its type, or removes it. It disappears with the node.
inline Port<void(Type type, const Node& target, bool show)> PointAt{"AdDescCom.Show"};
}  // namespace Ad
