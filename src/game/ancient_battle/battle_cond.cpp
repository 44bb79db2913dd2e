/*
 * Compares a condition {kind, value} from the tables with what the role has reached, and returns
 * the verdict with its texts. Without a condition the result is a default BattleCond.
 */
#include "game/ancient_battle/battle_cond.h"

#include "feature.h"
#include "game/ancient_holy/api.h"
#include "game/holy_equip/api.h"
#include "game/samsara/api.h"

// The numbers come from the tables and also end the language keys, as in ReinBattle.Cond1, so the
// order must stay.
enum Kind { Circle = 1, Samsara, WarGod, QiTian, Turtle, AoBing, Demon, Angel };

static int64_t GetReached(int64_t kind) {
  switch (kind) {
    case Circle: return RoleData::Instance->GetRoleCircle();
    case Samsara: return SamsaraApi::GetStage();
    case WarGod: return AncientHoly::GetSuitLv();
    case QiTian: return AncientHoly::GetLineSuitLv("QiTian");
    case Turtle: return HolyEquip::GetTurtleLv();
    case AoBing: return AncientHoly::GetLineSuitLv("AoBing");
    case Demon: return AncientHoly::GetLineSuitLv("Demon");
    case Angel: return AncientHoly::GetLineSuitLv("Angel");
    // Below every requirement from 0 up, so an unknown kind isn't met.
    default: return -1;
  }
}

BattleCond CheckBattleCond(const Value& cond) {
  if (!cond) return {};
  const int64_t kind = cond[1].Int(), value = cond[2].Int(), reached = GetReached(kind);
  const std::string number = std::to_string(kind);
  const bool met = reached >= value;
  return {met, L("ReinBattle.Cond" + number, {GlobalFunc::GetColorStr(met), value, reached, value}),
          L("ReinBattle.CondTip" + number, {value})};
}
