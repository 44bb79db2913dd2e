// Attributes from rebirth, in the tip of a worn piece.
#include "game/dragon_equip/dragon_equip_cc.h"
#include "ui/equip/tip_section.h"

// Nothing is added while there is no DragonEquipCC to ask for the levels.
static const TipSection reborn{5, ItemKinds::IsBaseEquipType, [](TipText& tip) {
                                 if (DragonEquipCC::Instance)
                                   DragonEquipCC::Instance->line->AddToTip(tip, L("DragonEquip.Attr"));
                               }};

// Dragon materials get a button to the window that melts them, shown only while CondId345 holds;
// the item itself isn't passed on.
static const TipAct resolve{
    {.place = 40,
     .name = "Tip.BtnResolve",
     .kinds = ItemKinds::GetIsDragonMaterial,
     .shows = [](const TipItem&) { return GameCondMgr::Instance->GetValue("CondId345"); },
     .run = [](const TipItem&) { Feature::OpenViewByDef("DragonRebornResolve"); }}};
