// The next grade of a secret book, and its skill.
#include "game/bag/item_data.h"
#include "game/esoterica/esoterica_cc.h"
#include "ui/equip/tip_section.h"

static const TipDesc description{ItemKinds::GetIsEsoterica,
                                 [](const TipItem&) { return ""; }};  // shown with the skill

// The two parts are independent: a book of the highest grade has no recipe and shows only its
// skill.
static const TipSection next{
    50, ItemKinds::GetIsEsoterica, [](TipText& tip) {
      if (const Value recipe = EsotericaCC::GetNextCfg(*tip.cfg))
        tip.Title(L("Esoterica.Tip1"))
            .Attrs(ItemData::GetItemConfig(int(recipe["nItemId"].Int()))->staitcAttrs);
      // The name and icon come from the skill table, but the text is the description of the book
      // itself.
      if (const Value skill = EsotericaCC::GetSkillCfg(tip.cfg->id))
        tip.Title(L("Esoterica.Tip2", {Language("Esoterica")["Name2"][tip.cfg->suitId]}))
            .Skill({skill["name"].Str(), tip.cfg->desc, ResPath::GetItem(int(skill["icon"].Int()))});
    }};

static const TipAct get{
    {.place = 11, .name = "Shop.BtnWay", .kinds = ItemKinds::GetIsEsoterica, .run = [](const TipItem&) {
       Feature::OpenViewByDef("Guild#Activity#Shop");
     }}};
// The line of worn books offers no acts for a book without a place, so this act leads from such a
// tip to the page where books are put on.
static const TipAct inlay{
    {.place = 10, .name = "Stone.BtnInlay", .kinds = ItemKinds::GetIsEsoterica, .run = [](const TipItem&) {
       Feature::OpenViewByDef("Skill#Esoterica");
     }}};
