// What other features ask of the VIP levels, and what they tell its quests.
#pragma once
#include <map>

#include "core/port.h"

// What a quest of the VIP stages asks for, and how far the role is with it. A feature that knows says it in its own folder:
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
bool HasOpenVipQuest(Player& player, int kind);  // at the local server: its stage has one that isn't done

namespace VipApi {
inline Port<int()> GetAddBagGrid{"VipCC.GetAddBagGrid"};  // cells of the bag beside the usual ones
// Of the stage that the role is at; neither holds when that has no such quest.
inline Port<bool(int kind)> HasFinishedQuest{"Vip2CC.HasFinishedQuest"}, HasOpenQuest{"Vip2CC.HasOpenQuest"};
// It may use up such items by itself, when the bag fills.
inline Port<bool()> CanAutoUseExpItem{"Vip2CC.CanAutoUseExpItem"},
    CanAutoUseExpAndYB{"Vip2CC.CanAutoUseExpAndYB"};
}  // namespace VipApi
