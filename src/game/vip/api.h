#pragma once
#include <map>

#include "core/port.h"

// The role's progress in a kind of quest of the VIP stages. Define it in the folder of the feature that knows it:
//
//   static const VipQuest slots{VipQuest::QiangHua, [](const Value& target) { return CountSlots(target[1].Int()); }};
struct VipQuest {
  // clang-format off
  enum Kind {
    Level = 1, Equip = 2, Kill = 3, Wing = 4, Seal = 5, GodEquip = 6, Guild = 7, MaterialFB = 8, VipBoss = 9,
    InnerQuest = 10, QiangHua = 11, Mining = 12, Destiny = 13, Ring = 14, DragonEquip = 15, ChuanShiEquip = 16,
    Pig = 17, TrainingRoom = 18, Ring2 = 19, DominionBoss = 20, PrivilegeBoss = 21, CircleBoss = 22
  };
  // clang-format on
  static constexpr Kind kCounted[] = {MaterialFB, VipBoss,      InnerQuest,    Mining,
                                      Pig,        DominionBoss, PrivilegeBoss, CircleBoss};  // by the server
  using Progress = std::function<int64_t(const Value& target)>;
  VipQuest(Kind kind, Progress progress) { All()[kind] = std::move(progress); }
  static std::map<int, Progress>& All() {
    static std::map<int, Progress> all;
    return all;
  }
};

class Player;
bool HasOpenVipQuest(Player& player, int kind);  // local server: the current stage has such a quest to do

namespace VipApi {
inline Port<int()> GetAddBagGrid{"VipCC.GetAddBagGrid"};  // cells of the bag beside the usual ones
// In the current stage. Both are false if that has no such quest.
inline Port<bool(int kind)> HasFinishedQuest{"Vip2CC.HasFinishedQuest"}, HasOpenQuest{"Vip2CC.HasOpenQuest"};
// The VIP level allows to use up such items automatically when the bag fills.
inline Port<bool()> CanAutoUseExpItem{"Vip2CC.CanAutoUseExpItem"},
    CanAutoUseExpAndYB{"Vip2CC.CanAutoUseExpAndYB"};
}  // namespace VipApi
