/*
 * Plays the ascension pages against the local server and checks both the client's view and the
 * player's attributes there. Some tests press buttons, others send requests through FlyUpCC or
 * feed in a server message directly. Requests are followed by some game time before the result is
 * read, because the answer has to come back first.
 */
#include "game/bag/bag_data.h"
#include "game/fly_up/fly_up_cc.h"
#include "realm/bag.h"
#include "realm/forge.h"
#include "realm/skills.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kSystem = ProtocolIDConst::Zodiac, kSword = 5051, kRing = 5052, kRobe = 5056, kDress = 5061;

struct FlyUpTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "AvatarManager", "BrowseCtrl", "FlyUpCtrl"}};
  Player& player = g.UseRealm();
  FlyUpCC& cc = *FlyUpCC::Instance;
  FlyUpTest() { g.Advance(1); }
  int Stage(int pos) { return cc.GetVo(pos) ? *cc.GetVo(pos)->stage : 0; }
  // Feeds the client a message with the number of stages and then one byte for each, which changes
  // the client's view but not the server's Ascended.
  void SetStages(std::initializer_list<int> stages) {
    Body body{Char(int(stages.size()))};
    for (int stage : stages) body.Add(UChar(stage));
    g.Recv(kSystem, 21, body);
  }
};

TEST_F(FlyUpTest, TheLevelAllowsPiecesWhichGrowInTheirPlaces) {
  g.Open("FlyUp#Equip");
  g.Press("btnDo");
  EXPECT_EQ(g.Notices(), "需要飞升等级达到1");
  g.Open("FlyUp#Common");
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  g.Press("btnDo");
  EXPECT_EQ(cc.GetLv(), 1);
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);

  // The sword is put on from the bag, the other piece on the page.
  g.Wear(kSword);
  EXPECT_EQ(Stage(1), 1);
  EXPECT_EQ(g.Count(kSword), 0);
  g.Open("FlyUp#Equip");
  EXPECT_EQ(g.Text("labTarget"), "飞升仙戒·一阶");
  g.Press("btnDo");
  EXPECT_EQ(Stage(2), 1);
}

TEST_F(FlyUpTest, PiecesAreExchangedForJadeBySex) {
  g.Open("FlyUp#Exchange");
  g.Press(g.Row("phList", 6));
  const int robes = g.Count(kRobe);
  g.Press("btnDo");
  EXPECT_EQ(g.Count(kRobe), robes + 1);
  // The page would not offer this piece, so the request goes out directly and must buy nothing.
  cc.SendExchange(kDress);  // for women
  g.Advance(0.5);
  EXPECT_EQ(g.Count(kDress), 0);
  // Stages out of range go to the nearest end: 99 gives the tenth name and 0 the first.
  EXPECT_EQ(FlyUpCC::GetStageName(6, 99, GameEnum::FEMALE), "飞升仙裙·十阶");
  EXPECT_EQ(FlyUpCC::GetStageName(6, 0, GameEnum::MALE), "飞升仙衣·一阶");
}

TEST_F(FlyUpTest, ASuitIsAsGoodAsItsWorstPiece) {
  // The first five have 2 as their lowest, and three of them (3, 4, 5) reach stage 3. The last
  // place holds 0, which keeps the second suit at 0. Seven of the ten are at 3 or above.
  SetStages({3, 2, 4, 2, 5, 5, 5, 5, 5, 0});
  const auto& suits = EquipLine::OfView("FlyUpSkill")->GetConfig().suits;
  EXPECT_EQ(suits[0].GetStage(), 2);
  EXPECT_EQ(suits[0].GetOfLevel(3)->CountReached(), 3);
  EXPECT_EQ(suits[1].GetStage(), 0);
  EXPECT_EQ(cc.GetEquipCount(3), 7);
}

TEST_F(FlyUpTest, AWholeSuitWorksInFights) {
  cc.SendUp();
  g.Advance(0.5);
  for (int pos = 1; pos <= FlyUpCC::kOfSuit; ++pos) {
    // Checked before each piece: with up to four of five the lowest stage is still 0, so there is
    // no skill until the last one.
    EXPECT_TRUE(player.Get<Passives>().of_line["FlyUp"].empty());
    Give(player, {{"type", 0}, {"id", 5050 + pos}, {"count", 1}});
    cc.SendEquipUp(pos);
    g.Advance(0.5);
  }
  EXPECT_EQ(player.Get<Passives>().of_line["FlyUp"].size(), 1u);
}

// A chosen look changes with the stage.
TEST_F(FlyUpTest, TheSwordHasAnotherLookAtEachStage) {
  constexpr int kSecond = 11;  // the level that allows its second stage
  for (int level = 1; level <= kSecond; ++level) {
    Give(player, FlyUpCC::GetUpCfg(level)["consume"]);
    cc.SendUp();
    g.Advance(0.3);
  }
  Give(player, {{"type", 0}, {"id", kSword}, {"count", 2}});
  cc.SendEquipUp(1);
  g.Advance(0.5);
  // The look of the first stage must be the one shown, or the next raise would leave the look
  // alone.
  ChooseLook(player, ACTOR_WEAPON_APPEARANCE, FlyUpCC::GetModel(1, 0, 1));
  cc.SendEquipUp(1);
  g.Advance(0.5);
  EXPECT_EQ(player.attrs[ACTOR_WEAPON_APPEARANCE], FlyUpCC::GetModel(1, 0, 2));
}

TEST_F(FlyUpTest, OtherPlayersPiecesAreShown) {
  g.Browse("Browse#Equip#FlyUp");
  EXPECT_EQ(g.Item("phPos1"), kSword);
  EXPECT_EQ(g.Item("phPos6"), kDress) << "she is a woman";
  EXPECT_EQ(Stage(1), 0);
  // Its empty list belongs to role 77 and must not clear the page of the role being browsed.
  g.Recv(kSystem, 24, UInt(77), Char(0));  // a late answer about another player
  g.Advance(0.5);
  EXPECT_EQ(g.Item("phPos1"), kSword);
}

}  // namespace
