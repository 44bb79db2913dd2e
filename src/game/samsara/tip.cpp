// What a piece of reincarnation equipment has beside its own attributes: its stars, and what its slot was enchanted with.
#include "game/samsara/qianghua_cc.h"
#include "game/samsara/samsara_cc.h"
#include "ui/equip/tip_section.h"

namespace {

const TipSection enchanted{
    15, ItemKinds::GetIsSamsara, [](TipText& tip) {
      const auto slot = tip.GetSlot();
      if (!slot) return;
      const SamsaraQiangHuaCC& cc = *SamsaraQiangHuaCC::Instance;
      const int level = tip.IsOther() ? cc.GetOtherLevelBySlot(*slot) : cc.GetLevelBySlot(*slot);
      const Value row = SamsaraQiangHuaCC::GetAttrByLevel(*slot, level), cfg = Cfg("ReinEnchantCfg");
      if (!row) return;
      const auto [stage, star] = GlobalFunc::GetStageStar(level, false, SamsaraQiangHuaCC::StarCount);
      tip.Title(L("Samsara.Enchanted"),
                WordColor(cfg["StageColor"][stage].View(), SamsaraQiangHuaCC::FormatLevStr(level)))
          .Line(Stars(star, SamsaraQiangHuaCC::StarCount))
          .Attrs(row["props"]);
      if (const int64_t rate = row["addRate"].Int())
        tip.Line(Format(cfg["AttrAddRateDesc"][*slot].Str(), {rate}));
    }};

const TipSection stars{16, ItemKinds::GetIsSamsara, [](TipText& tip) {
                         const int star = int(tip.item->fuseLv);
                         const Value row = SamsaraCC::GetEquipUpLvCfg(tip.cfg->suitId, tip.cfg->stype, star);
                         if (!row) return;
                         tip.Title(L("Samsara.Stars")).Line(Stars(star)).Attrs(row["attr"]);
                       }};

}  // namespace
