// Tips of rings: attributes, skills and pairs.
#include "game/ring/ring_cc.h"
#include "game/ring/types.h"
#include "game/role/api.h"
#include "ui/equip/tip_section.h"

namespace {

constexpr ItemKinds::Set kLevelled{ItemKinds::itFlameRing, ItemKinds::itCutRing,   ItemKinds::itDefendRing,
                                   ItemKinds::itAvoidRing, ItemKinds::itPowerRing, ItemKinds::itDominateRing};

// A ring in the bag or in a list of awards has no level, and is shown with that of the role's own.
int GetLevel(const TipItem& tip) {
  // Another player's ring keeps its 0, since the role's level would be wrong for it.
  const int level = tip.item->strengthen_level;
  if (level || tip.IsOther() || !RingCC::Instance) return level;
  return RingCC::Instance->GetSpecialLv(RingCC::GetSpecialSlot(tip.cfg->type));
}

const TipBase base{kLevelled, [](const TipItem& tip) {
                     const int ring = RingCC::GetSpecialSlot(tip.cfg->type);
                     // Level 0 has no attributes of its own to show, so a ring not yet owned is
                     // described by its first level.
                     return Rings::GetCfg(ring)["allLev"][std::max(GetLevel(tip), 1)]["props"];
                   }};

const TipSection skill{
    9, kLevelled, [](TipText& tip) {
      // The stage is at least 1, so that there is a skill to describe, while the level stays as it
      // is and tells below whether the skill is active. Level 25 gives stage 3, level 0 gives
      // stage 1 and an inactive skill.
      const int ring = RingCC::GetSpecialSlot(tip.cfg->type), level = GetLevel(tip),
                stage = std::max(RingCC::GetStage(level), 1);
      const std::string desc = RingCC::GetSpecialSkill(ring, stage);
      tip.Title(L("Ring.Skill"))
          .Skill({.name = tip.cfg->name,
                  .desc = ring == RingCC::DominatePos ? L("Ring.Below", {desc}) : desc,
                  .icon = ResPath::GetCommon2("ring_special_skill_" + std::to_string(ring)),
                  .level = stage},
                 level > 0);
      // The flame ring and the ring of domination belong to no pair, so their tips end here.
      if (!RingCC::Instance || ring < RingCC::CutPos || ring > RingCC::PowerPos) return;
      const auto type = ring <= RingCC::DefendPos ? RingCC::CutDefend : RingCC::AvoidPower;
      // The row is chosen by the stage of this ring, but the suit it comes from counts the rings
      // of whoever the tip is about.
      if (const auto row = RingCC::Instance->GetSuit(type, tip.IsOther()).GetOfLevel(stage)) tip.Draw(*row);
    }};

// The chance grows with the stage in stype: at stage 4 it is 3 * 4 = 12 percent, for 2 seconds.
const TipSection stun{2, {ItemKinds::itPalsyRing}, [](TipText& tip) {
                        tip.Line(WordColor(COLORSTR::RED, L("Ring.Stun", {Rings::kStunRate * tip.cfg->stype,
                                                                          Rings::kStunTime})));
                      }};

// The cooldown of the worn ring, green once it is over.
const TipSection revive{-5, {ItemKinds::itReviveRing}, [](TipText& tip) {
                          if (!tip.GetSlot() || tip.IsOther()) return;
                          // The attribute is the server time at which the ring is ready. With 1000
                          // there and 940 now, 60 seconds are left; a time already past counts as
                          // 0.
                          const double left = std::max(
                              double(RoleApi::GetAttr(OBJ_ATTR::ACTOR_DIERRFRESHCD)) - GetServerTime(), 0.);
                          tip.Line(L("Ring.ReviveTime", {GlobalFunc::GetColorStr(left <= 0),
                                                         TimeUtil::FormatSecond2Str(left)}));
                        }};

// The ring of domination lists all rings.
const TipSection all{10, {ItemKinds::itDominateRing}, [](TipText& tip) {
                       if (!RingCC::Instance) return;
                       tip.Title(L("Ring.All"));
                       // Places run through the normal rings first: 1 and 2 are those, 3 is the
                       // flame ring and 8 domination. Missing rings are listed too, in grey, as
                       // GetState names an item for them as well.
                       for (int place = 1; place <= RingCC::kRings; ++place) {
                         const RingCC::State state = RingCC::Instance->GetState(place, tip.IsOther());
                         tip.Line(WordColor(state.active ? COLORSTR::GREEN : COLORSTR::GRAY,
                                            ItemData::GetItemName(state.item_id)));
                       }
                     }};

}  // namespace
