/*
 * Looks up recipe tables, turns their rows into equipment slots and describes the sets that worn
 * pieces form. The recipe lookups are static and hold no state, so client and server get the same
 * rows and slots for the same arguments. The sets get the wearer's grades through a callback, and
 * a set's rows and texts are read when asked for.
 */
#include "game/ancient/ancient_parts.h"

#include "core/global_func.h"
#include "core/language.h"
#include "core/require.h"
#include "ui/res_path.h"

// Seals have a script for each profession: profession 2 reads GodSealJob2 and takes its element 1.
// The other kinds share one table among professions, and Dragon is what remains for the last name.
Value AncientParts::GetParts(Mix mix, int profession) {
  if (mix == Seal)
    return Require("scripts/config/server/config/SubSystem/GodEquip/GodSealJob" +
                   std::to_string(profession))[1];
  return Cfg(mix == Base ? "GodEquipCombin" : mix == Rare ? "CombinCrownCfg" : "CombinGrandonItemCfg");
}

// Rows count from 1, slots from 0. Seals go by nPos instead of the row, so nPos 6 gives 11 + 6 - 1
// = 16, seal6.
int AncientParts::GetSlot(Mix mix, int row, const Value& part) {
  constexpr int kRare[] = {huangGuan, jinZan, drum, cloak, hat, shield, dragonHeart, dragonSoul};
  switch (mix) {
    case Seal: return seal1 + int(part["nPos"].Int()) - 1;
    // Rows above 8 are held at the last entry, dragonSoul. Rare slots aren't consecutive: row 4 is
    // cloak, 21, and row 5 is hat, 32.
    case Rare: return kRare[std::min(row, int(std::size(kRare))) - 1];
    case Dragon: return tuLongWeapon + row - 1;
    default: return row - 1;
  }
}

// The callbacks keep the title as a bare pointer, so it has to outlive the suit, as a string
// literal does.
static Suit MakeSuit(const AncientParts::GradeOf& grade, const char* title, std::vector<int> slots,
                     Name table) {
  return {.rows =
              [table] {
                const Value cfg = Cfg(table);
                // Some tables wrap their rows in suitList, others are the list of rows themselves.
                return cfg["suitList"] ? cfg["suitList"] : cfg;
              },
          .slots = std::move(slots),
          .level = grade,
          .name = [](int slot, int) { return Language("Ancient")["SlotName"][slot + 1].Str(); },
          .title =
              [title](int stage) {
                return L("Ancient.Suit", {title, stage});
              }};
}

std::vector<Suit> AncientParts::MakeSuits(const GradeOf& grade) {
  auto slots_of = [](const char* half) {
    std::vector<int> slots;
    for (const Value& slot : Cfg("GodEquipSuit")[half]) slots.push_back(int(slot.Int()));
    return slots;
  };
  Suit all = MakeSuit(grade, "神装", {0, 1, 2, 3, 4, 5, 6, 7, 8, 9}, "GodEquipSuit");
  all.attrs = [](const Value&) { return Value(); };  // the sets of its halves have them
  all.skill = [](const Value&, int stage) {
    return SuitRow::Skill{"天威", Cfg("GodEquipSuit")["damageDesc"][stage].Str(),
                          ResPath::GetCommon1("ancient_skill"), stage};
  };
  Suit defence = MakeSuit(grade, "神装防御", slots_of("defenPos"), "GodEquipSuit");
  defence.attrs = [](const Value& row) { return row["defenProps"]; };
  Suit crown = MakeSuit(grade, "冠簪", {huangGuan, jinZan}, "CrownGoldSuit"),
       drums = MakeSuit(grade, "鼓氅", {drum, cloak}, "GodDrumCapeSuit");
  crown.skill = [](const Value& row, int stage) {
    const Value skill = row["skill"];
    return SuitRow::Skill{"震慑", L("Ancient.CrownSkill", {skill["nRate"], skill["nTime"]}),
                          ResPath::GetCommon1("crown_skill"), stage};
  };
  drums.skill = [](const Value& row, int stage) {
    // Rate and buff value are stored in hundredths: 2500 is shown as 25.
    const Value skill = row["skill"], buff = GlobalFunc::GetBuffCfg(int(skill["nBuffId"].Int()));
    return SuitRow::Skill{"战鼓",
                          L("Ancient.DrumSkill", {skill["nRate"].Num() / 100, skill["nRadio"],
                                                  buff["value"].Num() / 100, skill["nTime"]}),
                          ResPath::GetCommon1("drum_cloak_skill"), stage};
  };
  crown.counted_in_tips = drums.counted_in_tips = Suit::AndItself;
  // The order matters to those who pick a suit by its position: the whole set, attack, defence,
  // crown, drums.
  return {std::move(all), MakeSuit(grade, "神装攻击", slots_of("attackPos"), "GodEquipSuit"),
          std::move(defence), std::move(crown), std::move(drums)};
}

Suit AncientParts::MakeSealSuit(const GradeOf& grade) {
  Suit seals = MakeSuit(grade, "魂印", {seal1, 12, 13, 14, 15, seal6}, "GodSealSuit");
  seals.counted_in_tips = Suit::AndItself;
  return seals;
}
