/*
 * Checks rings from windows and messages down to the state in RingCC. RingTest plays against a
 * local realm: presses in the window change the player there, and the tests read back worn rings,
 * levels, diamonds and texts. Where only the client's reaction matters, a message is fed in with
 * Recv instead. FlameRingTest needs a scene with objects, and counts the nodes that a throw adds
 * to it.
 */
#include "game/bag/bag_data.h"
#include "game/browse/api.h"
#include "game/ring/api.h"
#include "game/ring/ring_cc.h"
#include "game/ring/types.h"
#include "realm/bag.h"
#include "tests/scene_game.h"
#include "ui/equip/tip_section.h"

using enum OBJ_ATTR::Key;

namespace {

// The order of members matters: g loads the modules first, and only then can Instance be
// dereferenced for cc.
struct RingTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "AvatarManager", "DefaultCC", "BrowseCtrl", "CombineServerCtrl", "RingCtrl"}};
  Player& player = g.UseRealm();
  RingCC& cc = *RingCC::Instance;
  RingTest() { g.Advance(1); }
};

TEST_F(RingTest, ANormalRingIsMadeAndRaised) {
  g.Open("Ring#Palsy");
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  const size_t worn = Ring::GetChatShowEquip().size();
  g.Press("btnDo");
  EXPECT_EQ(cc.GetSlotEquip(RingCC::PalsyPos)->item_id, 341);
  EXPECT_EQ(Ring::GetChatShowEquip().size(), worn + 1);
  // The second stage takes 20 of these 25 pieces, which leaves 5 of the 40 for the third.
  EXPECT_EQ(g.Count(10261), 25);
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
  g.Press("btnDo");
  EXPECT_EQ(cc.GetSlotEquip(RingCC::PalsyPos)->item_id, 342);
  EXPECT_EQ(cc.GetMaxLevel(), 2);
  EXPECT_EQ(g.Text(g.Row("phList", 1)["labState"]), "已拥有二阶") << "its picture is the third";

  // The next ring needs 40 pieces. Diamonds pay for the 35 that are missing.
  player.SetAttr(ACTOR_DIAMOND, 35 * 20 + 5);
  g.Advance(0.5);
  g.Press("btnDo");
  // Enough diamonds alone buy nothing: until checkDiamond is ticked, the press leaves the ring at
  // its second stage.
  EXPECT_EQ(cc.GetMaxLevel(), 2);
  g.Press("checkDiamond");
  g.Press("btnDo");
  EXPECT_EQ(cc.GetSlotEquip(RingCC::PalsyPos)->item_id, 10271);
  EXPECT_EQ(RoleData::Instance->GetDiamond(), 5);

  player.SetAttr(ACTOR_DIAMOND, 10'000);
  // No pieces are left, so one purchase costs 80 * 20 = 1,600 diamonds, and 8,400 must remain
  // after both taps.
  g.Click("btnDo"), g.Advance(0.3), g.Tap(g.N("btnDo")), g.Advance(0.5);
  EXPECT_EQ(RoleData::Instance->GetDiamond(), 10'000 - 80 * 20) << "a double tap pays no price unseen";
}

TEST_F(RingTest, AFoundRingIsWornInItsOwnSlot) {
  Give(player, {{"id", 343}, {"count", 1}});
  g.Advance(0.5);
  const ItemPtr ring = BagData::Instance->GetItem(343);
  EquipLine* line = EquipLine::Of(ring);
  // Better gives the slot where the ring would be an improvement, here the empty one for its type.
  EXPECT_EQ(line->Better(ring), RingCC::RevivePos);
  line->Fly(ring);
  g.Advance(2);
  EXPECT_EQ(cc.GetSlotEquip(RingCC::RevivePos)->item_id, 343);
  EXPECT_EQ(g.Item("phPos20"), 343);
}

TEST_F(RingTest, SpecialRingsHaveLevelsAndSomeNeedMerges) {
  g.Open("Ring#Cut");
  EXPECT_EQ(g.Text("btnDo"), "激 活");
  // The first press activates the ring at level 1, the other two raise it to 3, still within the
  // first stage.
  for (int level = 1; level <= 3; ++level) g.Press("btnDo");
  EXPECT_EQ(cc.GetSpecialLv(RingCC::CutPos), 3);
  EXPECT_EQ(g.Text("btnDo"), "提 升");
  EXPECT_EQ(cc.GetSpecialEquip(RingCC::CutPos)->item_id, 411);
  g.Open("Ring#Dominate");
  g.Press("btnDo");
  EXPECT_EQ(g.Notices(), "需要合服3次");
  EXPECT_EQ(cc.GetSpecialLv(RingCC::DominatePos), 0);

  // Ten levels are a stage, and a pair has the stage of its lower ring.
  g.Recv(ProtocolIDConst::GodFurnace, 12, UShort(30), UShort(11), UShort(0), UShort(0), UShort(0));
  // Level 30 is the last of stage 3 and level 11 the first of stage 2, so both ends of a stage are
  // covered.
  EXPECT_EQ(cc.GetMaxLevel(), 3);
  EXPECT_EQ(cc.GetSuit(RingCC::CutDefend).GetStage(), 2);
}

TEST_F(RingTest, AnOpenPageFollowsTheSaleOfAMergedServer) {
  g.Open("Ring#Cut");
  g.Day(40, 7, 1);
  g.Advance(1);
  EXPECT_TRUE(g.Visible("richWay"));
  // The page stays open from here on, so the end of the sale has to reach it without a new
  // OpenPage.
  g.Day(41, 8, 1);
  g.Advance(1);
  EXPECT_FALSE(g.Visible("richWay"));
}

// Its level comes with the role, without an event of the single attribute.
TEST_F(RingTest, TheFlameRingIsWornFromTheLoginOn) {
  SCCreateMainRole role;
  role.all_name = "剑客\\\\0";
  role.attr.Set(ACTOR_FLAME_RING_LEVEL, 3);
  g.Recv(role);
  // Must stop the test on failure, as the next line dereferences the ring.
  ASSERT_TRUE(cc.GetSpecialEquip(RingCC::Flame));
  EXPECT_EQ(cc.GetSpecialEquip(RingCC::Flame)->strengthen_level, 3);
  EXPECT_NE(RingCC::GetSpecialSkill(RingCC::Flame, 1), "");
}

// Levels are written straight into the realm, then a raise of the flame ring makes it work out the
// power again. That flame level is part of all four results and so drops out of both differences.
// What remains is the gain from 20 levels of the cut ring, with and without domination.
TEST_F(RingTest, TheRingOfDominationRaisesTheOthers) {
  auto power_of = [&](std::array<int, Rings::kLevelled> levels) {
    player.Get<Rings>().levels = levels;
    player.SetAttr(ACTOR_FLAME_RING_LEVEL, 0);
    player.Recv(MsgType(ProtocolIDConst::GodFurnace, 10), "");  // a level of the flame ring more
    return player.attrs[ACTOR_BATTLE_POWER];
  };
  const double none = power_of({}), cut = power_of({0, 20}), rules = power_of({0, 0, 0, 0, 0, 20});
  EXPECT_GT(power_of({0, 20, 0, 0, 0, 20}) - rules, cut - none);
}

TEST_F(RingTest, TheRingsOfABrowsedPlayerAreShown) {
  BrowseApi::Show("紫烟", 0, 0);
  g.Advance(1);
  EXPECT_TRUE(Feature::IsOpenByDef("Browse"));
  EXPECT_EQ(g.Item("phPos15"), 341);
  EXPECT_EQ(g.Item("phPos14"), 412);
  // The player has no rings here, so a full pair can only come from the browsed ones.
  const std::string tip =
      TipSection::Get(TipItem(ItemData::ToItem(412), EquipTip::FROM_BROWSE_ROLE)).GetText();
  EXPECT_NE(tip.find("（2/2）"), std::string::npos) << "her rings count, not those of the player: " << tip;
}

// In a list of awards.
TEST_F(RingTest, ARingWithoutALevelIsShownWithThatOfTheRole) {
  // Level 25 is in stage 3, which the tip must show although item 411 itself brings no level.
  g.Recv(ProtocolIDConst::GodFurnace, 12, UShort(25), UShort(0), UShort(0), UShort(0), UShort(0));
  const auto tell = [] {
    return TipSection::Get(TipItem(ItemData::ToItem(411), EquipTip::FROM_NORMAL)).GetText();
  };
  EXPECT_NE(tell().find("Lv.3"), std::string::npos) << tell();
}

struct FlameRingTest : SceneGame {
  ::Own<Object> rings = Module::Find("RingCtrl")();
  // Bursts are put in the same group as balls, so 0 means that the effects have gone too.
  static size_t CountFlying() {
    return Engine::Get<GameScene>().getRenderGroup(GRQ_SCENE_OBJ_FIGHT_TEXT)->getChildren().size();
  }
};

TEST_F(FlameRingTest, ATargetMayDisappearWhileTheBallFlies) {
  RingCC& cc = *RingCC::Instance;
  AddMonster(5, {103, 80});
  SceneObj* monster = scene.GetObjectByObjId(5);
  cc.PlayAtk(&Own(), monster);  // without such a ring
  EXPECT_EQ(CountFlying(), 0u);
  Own().SetAttr(ACTOR_FLAME_RING_LEVEL, 11);
  // The message throws the first ball. The direct call after it must take another object, as the
  // first is still busy.
  g.Recv(ProtocolIDConst::GodFurnace, 11, LL(Own().GetObjId()), LL(5));
  cc.PlayAtk(&Own(), monster);  // a second ball
  EXPECT_EQ(CountFlying(), 2u);
  scene.DeleteObj(5);
  g.Advance(6);
  EXPECT_EQ(CountFlying(), 0u);
}

}  // namespace
