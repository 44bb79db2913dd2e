#include "game/ancient/ancient_cc.h"
#include "game/bag/bag_data.h"
#include "realm/bag.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

struct AncientTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "DefaultCC"}};
  Player& player = g.UseRealm();
  AncientCC& cc = *AncientCC::Instance;
  AncientTest() { g.Advance(1); }
  void Wear(int item_id) {
    const ItemPtr item = BagData::Instance->GetItem(item_id);
    ASSERT_TRUE(item) << item_id;
    EquipLine::Of(item)->Do(EquipLine::Act::Wear, item, {});
    g.Advance(0.5);
  }
};

TEST_F(AncientTest, ItsPageIsBehindThatOfTheUsualEquipment) {
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  g.Open("Role");
  EXPECT_EQ(g.Text("btnGroup"), "神装");
  EXPECT_TRUE(g.RedDot("btnGroup"));
  g.Press("btnGroup");
  g.Press("phPos1");
  g.Press(g.Row("phGrid", 1));
  EXPECT_EQ(g.Item("phPos1"), 183);
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
  EXPECT_EQ(g.Text("btnGroup"), "总览");
  g.Press("btnGroup");
  EXPECT_TRUE(Feature::IsOpenByDef("Role#RoleInfoList#Intro"));
}

TEST_F(AncientTest, BothHandsAreFilledBeforeTheWeakerPieceGoes) {
  player.SetAttr(CREATURE_LEVEL, 120);
  Give(player, {{"id", 191}, {"count", 1}});
  g.Advance(0.5);
  Wear(191);
  Wear(191);
  EXPECT_TRUE(cc.GetSlotData(AncientCC::BraceletLeft) && cc.GetSlotData(AncientCC::BraceletRight));
  Give(player, {{"id", 192}, {"count", 1}});
  g.Advance(0.5);
  Wear(192);
  EXPECT_EQ(cc.GetSlotData(AncientCC::BraceletLeft)->item_id, 192);
  EXPECT_EQ(BagData::Instance->GetItemNumInBagById(191), 1);
}

TEST_F(AncientTest, SealsStandBesideTheRole) {
  g.Open("Role");
  EquipLine::OfView("Role#RoleInfoList")->Fly(BagData::Instance->GetItem(201));
  g.Advance(2);
  EXPECT_EQ(g.Item("phPos11"), 201);
}

}  // namespace
