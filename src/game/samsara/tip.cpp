// Tips of reincarnation equipment: its stars, the enchantment of its slot, and the awards for melting it.
#include <map>

#include "game/bag/api.h"
#include "game/samsara/qianghua_cc.h"
#include "game/samsara/samsara_cc.h"
#include "ui/equip/tip_section.h"

namespace {

// The level of reincarnation that later equipment needs.
const TipSection need{
    -7, {{0, 447}}, [](TipText& tip) {
      // Equipment without this limit counts as needing level 0 and gets no line.
      const int level = tip.cfg->GetLimit(ItemKinds::ucSamsaraLevel).value_or(0);
      if (level <= 0) return;
      const std::string stage = GlobalFunc::GetChinese(GlobalFunc::GetStageStar(level).stage);
      // The text names only the stage, but the colour compares the exact level.
      tip.Line(WordColor(SamsaraCC::Instance->GetLv() >= level ? COLORSTR::GREEN : COLORSTR::RED,
                         L("Samsara.Need", {stage})));
    }};

// Awards for melting, with the refund for stars.
const TipDesc gains{
    ItemKinds::GetIsSamsara, [](const TipItem& tip) {
      // Both sources can award the same item, and the player should see one sum. A piece worth 20
      // shards with a star refund of 35 is listed as 55.
      std::map<std::pair<int64_t, int64_t>, int64_t> sums;  // by currency and item
      auto add = [&](const Value& awards) {
        for (const Value& award : awards)
          sums[{award["type"].Int(), award["id"].Int()}] += award["count"].Int();
      };
      add(Cfg("BaseEquipMeltingConfig")["awardsList"][tip.cfg->RecyId]["awards"]);
      // For these pieces suitId serves as the slot and stype as the stage. The refund is read from
      // the row of the stars the piece has now.
      add(SamsaraCC::GetEquipUpLvCfg(tip.cfg->suitId, tip.cfg->stype, tip.item->fuseLv)["award"]);
      std::string list;
      for (const auto& [what, count] : sums)
        list += (list.empty() ? "" : "、") + std::to_string(count) +
                BagApi::GetConsumeName({{"type", what.first}, {"id", what.second}});
      // Without any award the text stays empty, so no bare heading is returned.
      return list.empty() ? list : L("Samsara.Gains", {list});
    }};

const TipSection enchanted{
    15, ItemKinds::GetIsSamsara, [](TipText& tip) {
      const auto slot = tip.GetSlot();
      if (!slot) return;
      const SamsaraQiangHuaCC& cc = *SamsaraQiangHuaCC::Instance;
      // On a tip about another player's equipment the level has to come from that player's slots,
      // not from one's own.
      const int level = tip.IsOther() ? cc.GetOtherLevelBySlot(*slot) : cc.GetLevelBySlot(*slot);
      const Value row = SamsaraQiangHuaCC::GetAttrByLevel(*slot, level), cfg = Cfg("ReinEnchantCfg");
      // A level without a row of attributes has no enchantment to show, so the whole section is
      // left out.
      if (!row) return;
      const auto [stage, star] = GlobalFunc::GetStageStar(level, false, SamsaraQiangHuaCC::StarCount);
      tip.Title(L("Samsara.Enchanted"),
                WordColor(cfg["StageColor"][stage].View(), SamsaraQiangHuaCC::FormatLevStr(level, false)))
          .Line(Stars(star, SamsaraQiangHuaCC::StarCount, stage))
          .Attrs(row["props"]);
      // A rate of 0 would be a line that promises nothing, so it is skipped.
      if (const int64_t rate = row["addRate"].Int())
        tip.Line(Format(cfg["AttrAddRateDesc"][*slot].Str(), {rate}));
    }};

const TipSection stars{16, ItemKinds::GetIsSamsara, [](TipText& tip) {
                         const int star = int(tip.item->fuseLv);
                         const Value row = SamsaraCC::GetEquipUpLvCfg(tip.cfg->suitId, tip.cfg->stype, star);
                         // Without a row for this slot, stage and star count there are no
                         // attributes to list, and the section is omitted.
                         if (!row) return;
                         tip.Title(L("Samsara.Stars")).Line(Stars(star)).Attrs(row["attr"]);
                       }};

}  // namespace
