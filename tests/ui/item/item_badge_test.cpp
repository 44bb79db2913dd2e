/*
 * Checks which tag and which stars an item gets from its type and its other numbers. Each row of
 * the table becomes a config and an item, goes through GetItemTag() and GetItemStars(), and is
 * compared with the row's own tag and stars. Fields left out keep their defaults, so a row without
 * a tag or stars expects none.
 */
#include "ui/item/item_badge.h"

#include "game/bag/api.h"
#include "game/method/api.h"
#include "net/item_type.h"
#include "tests/game.h"

namespace {

using enum ItemKinds::ItemType;
using enum ItemTag::Kind;
using enum ItemStars::Kind;

struct Case {
  int type, stype = 0, suitId = 0;
  int fuseLv = 0;
  // Unset differs from 0: a weapon with fuseLv 7 and no star shows 7 stars, while one with fuseLv
  // 4 and star 0 shows none.
  std::optional<int> stage = {}, star = {};
  // How many entries holyTigerAttr gets. They make the stars of itHolyTiger: three entries give 3
  // stars although fuseLv is 2.
  int tigers = 0;
  ItemTag tag = {};
  ItemStars stars = {};
};

TEST(ItemBadge, HangsOnTheKindOfItem) {
  Game g;
  // The stubs give fixed answers, so the rows for itMethod don't depend on a player: stype 9 gets
  // a tag and stype 1 gets none.
  g.Stub(Method::GetIsZZ, [](const ItemCfgPtr& cfg) { return cfg->stype == 9; });
  g.Stub(Method::GetMyLevelByPos, [](int, int pos) { return pos * 10; });
  for (const Case& c : std::initializer_list<Case>{
           {.type = itWeapon, .stype = 3, .fuseLv = 7, .tag = {JieBottom, 3}, .stars = {7, Top}},
           {.type = itWeapon, .fuseLv = 4, .star = 0},
           {.type = itItemDiamond, .stype = 4, .tag = {Level, 4}},
           {.type = itRealAncient, .stype = 1, .suitId = 12, .stage = 2, .tag = {God, 6}},
           {.type = itRealAncient, .stype = 1, .suitId = 5, .tag = {RealAncient, 1}},
           {.type = itEpic, .stype = 5},
           {.type = itEpic, .stype = 6, .tag = {JieBottom, 6}},
           {.type = itRingWraith, .fuseLv = 25, .tag = {God, 3}},
           {.type = itRingWraith, .tag = {God, 1}},
           {.type = itDragonMaterial, .tag = {DragonMat}},
           {.type = itDressPart, .stype = 2, .tag = {DressPart2, 2}},
           {.type = itDressPart, .stype = 3},
           {.type = itMethod, .stype = 1},
           {.type = itMethod, .stype = 9, .suitId = 2, .tag = {Level, 1}},
           {.type = itHolyTiger,
           .stype = 1,
           .fuseLv = 2,
           .tigers = 3,
           .tag = {JieBottom, 1},
           .stars = {3, Bottom}},
           {.type = itHolyTurtle, .stype = 5, .fuseLv = 12, .tag = {Jie, 5}, .stars = {12, BottomLeft1}},
           {.type = itZZDragon, .fuseLv = 4, .tag = {ZZEquip, 4, 1}},
           {.type = itFaBao6, .stype = 2, .tag = {Fabao, 2, 6}},
           {.type = itTotem, .stype = 8, .suitId = 3, .tag = {Totem, 3}},
           {.type = itFlyUp, .stage = 0, .tag = {FlyUp, 1}},
           {.type = itGodDrum, .stype = 2, .fuseLv = 1, .tag = {God, 2}, .stars = {1, BottomLeft}},
           {.type = itTuLongEquipRing, .stype = 2, .fuseLv = 1, .stars = {1, BottomLeft}},
       }) {
    auto cfg = std::make_shared<ItemCfg>();
    cfg->type = c.type;
    cfg->stype = c.stype;
    cfg->suitId = c.suitId;
    ItemDataWrapper item;
    item.fuseLv = c.fuseLv;
    item.stage = c.stage;
    item.star = c.star;
    item.holyTigerAttr.resize(size_t(c.tigers));
    ItemTag tag = GetItemTag(item, cfg);
    EXPECT_TRUE(tag == c.tag) << c.type << " " << c.stype << ": " << tag.kind << " " << tag.number << " "
                              << tag.variant;
    ItemStars stars = GetItemStars(item, cfg);
    // With no stars on both sides, their kind doesn't matter.
    EXPECT_TRUE(stars == c.stars || stars.count + c.stars.count == 0) << c.type << ": " << stars.count;
  }
  ItemCfg method;
  method.type = itMethod;
  method.stype = 9;
  method.suitId = 2;
  // The same item has number 1 in the table. The last argument asks for the player's own level
  // instead, which the stub makes 2 * 10 = 20 from suitId.
  EXPECT_EQ(GetItemTag({}, std::make_shared<ItemCfg>(method), true).number, 20);
  // Here the tag hangs on a single item and not on its type: the variant is the item's id.
  EXPECT_TRUE((GetItemTag({}, ItemApi::GetItemConfig(7660)) == ItemTag{Common, 1, 7660}));
}

}  // namespace
