// The supreme gift holds more once the server was merged twice.
#include "core/format.h"
#include "game/feature.h"
#include "ui/equip/tip_section.h"

static const TipDesc gift{
    ItemKinds::GetIsFunction, [](const TipItem& tip) {
      const std::string desc = tip.cfg->descType ? "" : ItemData::GetItemDesc(tip.cfg->id);
      if (tip.cfg->id != Cfg("CLIENT_GAME_GLOBAL_CFG")["zhi_zun_li_he"].Int()) return desc;
      return Format(desc, {OtherData::Instance->GetCombindCount() >= 2 ? "免伤碎片*25\n" : ""});
    }};
