// What deifying has added to a piece of holy equipment.
#include "game/ancient_holy/ancient_holy_cc.h"
#include "ui/equip/tip_section.h"

static const TipSection deified{
    20,
    {ItemKinds::itAncientHoly, ItemKinds::itQiTian, ItemKinds::itAoBing, ItemKinds::itDemon},
    [](TipText& tip) {
      const AncientHolyBaseCC* cc = AncientHolyCtrl::Instance->GetCCOf(*tip.cfg);
      const int level = int(tip.item->fuseLv);
      if (const Value row = cc->cfg.GetGodCfg(tip.cfg->suitId, level))
        tip.Title(L("AncientHoly.GodAttr", {level})).Attrs(row["attr"]);
    }};
