/*
 * Chooses the tag and the stars of an item from its type, its grade and its own data. Tags go from
 * the special to the general: a switch over types with rules of their own, then ItemTagCfg, a few
 * single checks, the kGraded table and at last JieBottom. The first match returns, so the order of
 * the steps is part of the result.
 */
#include "ui/item/item_badge.h"

#include "core/global_func.h"
#include "core/require.h"
#include "game/method/api.h"
#include "net/item_type.h"

using enum ItemKinds::ItemType;
using Types = ItemKinds::Set;

// Tags of types whose tag shows the grade. All others have JieBottom.
// clang-format off
static const struct {
  // Rows are tried from the top and the first that holds the type decides. A row with None gives
  // an empty tag instead of falling through to JieBottom.
  Types types;
  ItemTag::Kind kind;
} kGraded[] = {
    {{{itTuLongEquipWeapon, itTuLongEquipShoes}, itHolySoul, itSamsara, itEsoterica, {itGodGrain1, itGodGrain3},
      itDemon, itGreek, {itGoldenEquipWeapon, itGoldenEquipShoes}}, ItemTag::None},
    {{itItemDiamond}, ItemTag::Level},
    {{itWingVice, {itFateItem1, itFateItem4}, {itGossip, itFantian}}, ItemTag::Jie},
    {{itDragonHeart, itDragonSoul, {itAvoidRing, itMedal}, {itGodHuangGuan, itGodDrum},
      {itFateGodItem1, itFateGodItem4}, itWingGod, itPalsyRing, itReviveRing, itFlameRing, itCutRing,
      itDefendRing, itFriendshipRing}, ItemTag::God},
    {{{itHolyBirdWeapon, itHolyBirdShoes}}, ItemTag::Bird},
    {{itMountEquip}, ItemTag::Mount},
    {{itAncientRock}, ItemTag::AncientRock},
    {{{itYuanShenWeapon, itYuanShenShoes}}, ItemTag::YuanShen},
    {{{itXinMo1, itXinMo3}, {itXinMo4, itXinMo6}}, ItemTag::XinMo},
    {{itTianMo}, ItemTag::TianMo},
    {{itSupreme}, ItemTag::Supreme},
};
// clang-format on

ItemTag GetItemTag(const ItemDataWrapper& item, const ItemCfgPtr& cfg, bool own_level) {
  // A fuse level of 0 counts as 1 for tags.
  const int type = cfg->type, grade = cfg->stype, fused = item.fuseLv ? item.fuseLv : 1;
  // The grade only stands in for a missing stage; a stage that is set to 0 stays 0.
  const int stage = item.stage.value_or(grade);
  switch (type) {
    case itRealAncient:
      // Stage 3 gives God 7 with a suitId of 11, but RealAncient 3 with a suitId of 10.
      return cfg->suitId > 10 ? ItemTag{ItemTag::God, stage + 4} : ItemTag{ItemTag::RealAncient, stage};
    case itAthleticsEquip: return {ItemTag::Athletics, stage};
    // A link has stage 1 for a piece without one, whatever its grade.
    case itHolyTurtle: return {ItemTag::Jie, std::max(item.stage.value_or(1), grade)};
    // These types share a rule: a stage of 0 means no tag.
    case itAncientHoly:
    case itQiTian:
    case itAoBing: return stage ? ItemTag{ItemTag::JieBottom, stage} : ItemTag{};
    case itDragonMaterial: return {ItemTag::DragonMat};
    case itMethod:
    case itMethodMount:
      if (!Method::GetIsZZ(cfg)) return {};
      // The level belongs to the player's place for this item, not to the item, so it is only
      // looked up if the caller asks for it; otherwise 1 is shown.
      return {ItemTag::Level, own_level ? Method::GetMyLevelByPos(type, cfg->suitId) : 1};
    case itZZDragon: return {ItemTag::ZZEquip, fused, grade ? grade : 1};
    case itRingWraith: return {ItemTag::God, GlobalFunc::GetStageStar(fused).stage};
    case itZhenFa1:
    case itSword: return {ItemTag::Jie, fused};
    // Both a missing stage and a stage of 0 become 1.
    case itFlyUp: return {ItemTag::FlyUp, item.stage.value_or(0) ? *item.stage : 1};
    case itDressPart:
      if (grade == 1) return {ItemTag::DressPart1, 1};
      return grade == 2 ? ItemTag{ItemTag::DressPart2, 2} : ItemTag{};
    case itMountIllusion: return {ItemTag::IllusionPart1, 1};
    case itWingIllusion: return {ItemTag::IllusionPart2, 1};
  }
  // Comes before the check of the grade, so that a listed item gets its tag even with grade 0.
  if (Cfg("ItemTagCfg")[cfg->id]) return {ItemTag::Common, 1, cfg->id};
  if (grade <= 0) return {};
  if (type == itTotem) return {ItemTag::Totem, cfg->suitId};
  if (type == itGloveEquip) return {ItemTag::Glove, item.stage.value_or(1)};
  // The last value counts from itFaBao1, which itself gives 1.
  if (ItemKinds::GetIsFaBaoEquip(type)) return {ItemTag::Fabao, grade, type - itFaBao1 + 1};
  // Epic items of grade 1 to 5 have no tag; from 6 on they go on to the table.
  if (type == itEpic && grade <= 5) return {};
  for (auto [types, kind] : kGraded)
    if (types(type)) return kind ? ItemTag{kind, grade} : ItemTag{};
  return {ItemTag::JieBottom, grade};
}

// The first source that applies gives the number: the attributes of an itHolyTiger, then the
// item's own star, then its fuse level. The type decides the place only for the last of these.
ItemStars GetItemStars(const ItemDataWrapper& item, const ItemCfgPtr& cfg) {
  // clang-format off
  static constexpr Types left{itSamsara, {itHolyBirdWeapon, itHolyBirdShoes}, itTianMo, itSupreme};
  // Asked after item.star, so these types still show stars that the item itself carries; they only
  // ignore the fuse level.
  static constexpr Types none{{itGodGrain1, itGodGrain3}, itAncientHoly, itQiTian, itAoBing, itDemon,
                              itZZDragon, itRingWraith, itZhenFa1, itSword, {itXinMo1, itXinMo3}, {itXinMo4, itXinMo6},
                              itIllusionItem};
  // clang-format on
  const int type = cfg->type, fused = item.fuseLv;
  // With three attributes it shows three stars. Without any, it goes on like other types.
  if (type == itHolyTiger && !item.holyTigerAttr.empty())
    return {int(item.holyTigerAttr.size()), ItemStars::Bottom};
  if (item.star) return {*item.star, ItemStars::Bottom};
  if (none(type)) return {};
  // Here the fuse level is taken as it is, so 0 stays 0, unlike in GetItemTag.
  if (left(type) || ItemKinds::GetIsAncientType(type)) return {fused, ItemStars::BottomLeft};
  return {fused, type == itHolyTurtle ? ItemStars::BottomLeft1 : ItemStars::Top};
}
