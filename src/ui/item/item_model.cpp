/*
 * Chooses the animation that a cell shows for an item, from the item's type and the numbers in its
 * config. Rare types are settled first, with the look from the tip; the others go through a table
 * in which the first row that accepts the type decides. An empty model means that the icon stays.
 */
#include "ui/item/item_model.h"

#include "game/bag/api.h"
#include "game/golden_equip/api.h"
#include "game/samsara/api.h"
#include "game/supreme/api.h"
#include "game/tian_mo/api.h"
#include "game/tu_long_equip/api.h"
#include "game/xin_mo/api.h"
#include "game/yuanshen/api.h"
#include "net/item_type.h"
#include "ui/equip/tip_section.h"

namespace {

using Kinds = ItemKinds;
using Cfg = const ItemCfgPtr&;

// The rows are aggregates, so the order of the fields matters. A row that ends early gets z 2 and
// scale 1; one that sets only a scale must still write the z before it.
struct Rule {
  Kinds::Set types;
  ResPath::EffectKind path;
  Point at;
  // Gives the number for `path`; 0 means no animation. The row with (stype - 1) * 100 + suitId,
  // for example, makes 103 of stype 2 and suitId 3.
  int (*id)(Cfg cfg);
  int z = 2;
  float scale = 1;
};

// clang-format off
const Rule kRules[] = {
    {Kinds::GetIsSamsara, ResPath::GetSamsaraAnimPath, {33, 30},
     [](Cfg c) { return SamsaraApi::GetAnim(c->suitId, c->stype); }, 21},
    {Kinds::GetIsFriendship, ResPath::GetFriendshipEquipAnimPath, {39, 39}, [](Cfg c) { return c->suitId; }},
    {Kinds::GetIsFriendshipRing, ResPath::GetFriendshipEquipAnimPath, {40, 38}, [](Cfg) { return 10; }, 2, 0.5f},
    {Kinds::GetIsAncientRareDragonBanType, ResPath::GetGodDragonAnim, {40, 42},
     [](Cfg c) { return TuLongEquip::GetItemMovie(c->type, c->stype); }},
    {Kinds::GetIsGoldenEquip, ResPath::GetGoldenEquipAnimPath, {40, 42},
     [](Cfg c) { return GoldenEquip::GetModelId(c->type, c->stype); }},
    {Kinds::GetIsYuanShen, ResPath::GetYuanShenAnimPath, {40, 40},
     [](Cfg c) { return YuanShen::GetModelInfo(c->type, c->stype).id; }},
    {Kinds::GetIsXinMo, ResPath::GetXinMoAnim, {40, 40},
     [](Cfg c) { return XinMo::GetItemModel(XinMo::GetSlotByItemType(c->type), c->suitId); }},
    {Kinds::GetIsTianMo, ResPath::GetTianMoAnim, {40, 40},
     [](Cfg c) { return TianMo::GetItemModel(c->stype, c->suitId); }},
    {Kinds::GetIsZZDragon, {"zzdragon"}, {40, 40}, [](Cfg c) { return (c->stype - 1) * 100 + c->suitId; }},
    {Kinds::GetIsSupreme, ResPath::GetSupremeIconAnim, {40, 40}, [](Cfg c) { return SupremeApi::GetIconAnim(c); }},
};
// clang-format on

}  // namespace

ItemModel GetItemModel(const ItemCfgPtr& cfg, bool in_slot) {
  constexpr float kSmall = 0.46f;  // scale of the large animation from the item's tip
  const bool is_rare = Kinds::GetIsAncientRareType(cfg->type);
  // Outside a slot these two groups keep their icons, so the table's GetIsZZDragon row only
  // matters for slots.
  if (!in_slot && (is_rare || Kinds::GetIsZZDragon(cfg->type))) return {};
  if (is_rare) return {TipLook::Get({ItemApi::ToItem(cfg->id), EquipTip::FROM_NORMAL}), {40, 40}, 2, kSmall};
  for (const Rule& rule : kRules) {
    if (!rule.types(cfg->type)) continue;
    const int id = rule.id(cfg);
    // Ends the search: later rows aren't tried, even if they accept the type too.
    if (!id) return {};
    ItemModel model{rule.path(id), rule.at, rule.z, rule.scale};
    if (Kinds::GetIsYuanShen(cfg->type)) {
      const YuanShen::Model info = YuanShen::GetModelInfo(cfg->type, cfg->stype);
      // The model's own offset is added to the row's point: {40, 40} with x 5 and y -3 gives {45,
      // 37}.
      model.at = model.at + Point{float(info.x), float(info.y)};
    }
    return model;
  }
  return {};
}
