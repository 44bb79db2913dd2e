// Tips of the items that awaken god weapons: the skill, and a button to the weapon's page.
#include "game/active/god_weapon_cc.h"
#include "ui/equip/tip_section.h"

// For these items suitId is the number of the weapon. The text is that of the skill's first level,
// whatever the role has learnt; the last argument tells whether it has learnt it at all. The check
// of cfg must stay ahead of GetVo, which doesn't check its index.
static const TipSection skill{36, ItemKinds::GetIsMagical, [](TipText& tip) {
                                const int weapon = tip.cfg->suitId;
                                const Value cfg = GodWeaponCC::GetCfg(weapon);
                                if (!cfg) return;
                                tip.Skill({cfg["skillName"].Str(), cfg["skills"][1]["desc"].Str(),
                                           ResPath::GetCommon2("sb_skill_" + std::to_string(weapon))},
                                          GodWeaponCC::Instance->GetVo(weapon).skillLv > 0);
                              }};

static void OpenPage(int weapon) {
  Feature::OpenFlushByDef("Active#GodWeapon", 0, "param", Value::List({weapon}));
}
static const TipUse use{ItemKinds::GetIsMagical, [](const ItemPtr& item) {
                          OpenPage(ItemData::GetItemConfig(item->item_id)->suitId);
                        }};
// Offered only while the weapon sleeps. It uses up nothing itself but opens the weapon's page.
static const TipAct awaken{
    {.place = 10,
     .name = "Active.BtnAwaken",
     .kinds = ItemKinds::GetIsMagical,
     .shows = [](const TipItem& tip) { return !GodWeaponCC::Instance->GetActive(tip.cfg->suitId); },
     .run = [](const TipItem& tip) { OpenPage(tip.cfg->suitId); }}};
