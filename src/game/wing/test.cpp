/*
 * Plays the wings' windows against a realm that the fixture sets up afresh for each test. The
 * tests press buttons, set attributes of the role or feed raw messages to the client, let game
 * time pass with Advance so that answers can arrive, and then compare texts, item counts,
 * attributes and what WingCC holds. Grades of pieces are reached by adding to the id of a place's
 * first piece, so the tests depend on the ids of the config.
 */
#include "game/bag/bag_data.h"
#include "game/wing/api.h"
#include "game/wing/wing_cc.h"
#include "realm/bag.h"
#include "tests/game.h"
#include "tests/second_client.h"

using enum OBJ_ATTR::Key;

namespace {

struct WingTest : testing::Test {
  Game g{
      {"BagCtrl", "EquipCtrl", "AvatarManager", "BrowseCtrl", "DestinyCtrl", "WingCtrl", "WingPromoteCtrl"}};
  Player& player = g.UseRealm();
  // Members are initialised in the order of their declaration, so the game has to stand first: the
  // role and this instance are taken once it exists.
  WingCC& cc = *WingCC::Instance;
  // Recipes count from 1, and the first makes the piece of grade 1. The tests expect the next id
  // to be grade 2.
  int First(int line, int pos) {
    return int(WingCC::GetCompoundCfg(line)["allPos"][pos][1]["nItemId"].Int());
  }
  // The role's wings as another player sees them; 0: none.
  static double SeenBy(const SecondClient& other) {
    // Later messages overwrite earlier ones, so the result is the last appearance that was sent.
    double wings = 0;
    for (const auto& [type, bytes] : other.got) {
      SCEntityAttrChange change;
      if (type != change.msg_type) continue;
      MsgReader in(bytes, type);
      change.Decode(in);
      for (const ObjAttr& attr : change.attr_list)
        if (attr.index == ACTOR_WING_APPEARANCE) wings = attr.value;
    }
    return wings;
  }
  WingTest() { g.Advance(1); }
};

TEST_F(WingTest, FeathersRaiseThemAndOtherPlayersSeeTheirStage) {
  // The other client has to be there before the wings change, as SeenBy reads what it received.
  SecondClient other(player.server, "风清扬");
  EXPECT_EQ(g.Remind("WingUpgrade"), 1);
  EXPECT_EQ(g.Remind("WingEquip"), 0) << "a piece of the first stage needs wings";
  g.Open("Wing#Nature");
  const int feathers = g.Count(13433);
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  g.Press("btnDo");
  EXPECT_EQ(WingCC::GetLevel(), 1);
  EXPECT_TRUE(g.Visible("btnRight"));
  EXPECT_LT(g.Count(13433), feathers);
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
  EXPECT_EQ(SeenBy(other), 1);
  while (WingCC::GetLevel() < 11) g.Press("btnDo");
  // Ten stars make a stage, so level 11 is the first star of stage 2.
  EXPECT_EQ(SeenBy(other), 2);
  // From stage 2 one click leads to stage 3, which is the last one GetLast allows.
  g.Click("btnRight");
  EXPECT_FALSE(g.Visible("btnRight")) << "one stage ahead, and no more";
}

TEST_F(WingTest, PiecesAreMadeWornAndTakenOff) {
  // Level 11 means stage 2, enough to wear pieces of the first two grades.
  player.SetAttr(ACTOR_SWING_LEVEL, 11);
  g.Advance(1);
  const int first = First(WingCC::God, 1);
  // A first piece that the role already has would spoil the exact counts below.
  if (const ItemPtr spare = BagData::Instance->GetItem(first)) TakeOut(player, spare->series);
  g.Advance(0.5);
  g.Open("Wing#Compound#GodCompound");
  g.Advance(0.5);
  g.Press("btnDo");
  EXPECT_EQ(g.Count(first), 1);
  EXPECT_EQ(g.Text("labEquip"), L("Equip.InBag"));
  EquipLine* line = EquipLine::OfView("Wing#Nature");
  const ItemPtr piece = BagData::Instance->GetItem(first);
  // Place 7 is the first place of the line of gods: (2 - 1) * 6 + 1.
  ASSERT_EQ(line->Better(piece), 7);
  line->Wear(7, piece->series);
  g.Advance(1);
  EXPECT_EQ(cc.GetEquipId(WingCC::God, 1), first);

  g.Press("btnDo");
  EXPECT_EQ(g.Dialog().Text(), L("Equip.AskSpare")) << "another first one would be useless";
  g.Open("Wing#Nature");
  EXPECT_FALSE(g.HasDialog()) << "the question belongs to the page";
  g.Open("Wing#Compound#GodCompound");
  g.Advance(0.5);
  g.Press(g.Row(g.Row("phAccordion", 1), 2));  // the better piece
  g.Press("btnDo");
  // Nothing was put on by hand here: a better piece made from the worn one takes its place at
  // once.
  EXPECT_EQ(cc.GetEquipId(WingCC::God, 1), first + 1);
  EXPECT_EQ(cc.GetCountByLevel(2, WingCC::God), 1);
  cc.SendOffWingEquipReq(WingCC::God, 1);
  g.Advance(1);
  EXPECT_EQ(cc.GetEquipId(WingCC::God, 1), 0);
  EXPECT_EQ(g.Count(first + 1), 1);
}

TEST_F(WingTest, ASecondTapMakesNoSecondPiece) {
  player.SetAttr(ACTOR_SWING_LEVEL, 11);
  const int first = First(WingCC::God, 1);
  // Plenty of material, so that a lack of it can't be what prevents the second piece.
  Give(player,
       {{"id", WingCC::GetCompoundCfg(WingCC::God)["allPos"][1][1]["consume"][1]["id"]}, {"count", 50}});
  g.Advance(1);
  g.Open("Wing#Compound#GodCompound");
  for (const double pause : {0.3, 0.6, 0.9}) {
    // Keeps the taps of one round apart from those of the round before.
    g.Advance(2);
    const int64_t had = g.Count(first);
    g.Tap(g.N("btnDo"));
    g.Advance(pause);
    g.Tap(g.N("btnDo"));
    g.Advance(0.5);
    EXPECT_EQ(g.Count(first), had + 1) << pause;
  }
}

TEST_F(WingTest, TheWindowOfAnotherPlayerShowsThePiecesOfHisWings) {
  g.Browse("Browse#Advance#Wing");
  EXPECT_EQ(g.Item("phPos1"), First(WingCC::Vice, 1));
  // The role's own place stays empty, which shows that the two lists of pieces are kept apart.
  EXPECT_EQ(cc.GetEquipId(WingCC::Vice, 1), 0);
  EXPECT_EQ(g.Text("labTitle"), WingCC::GetName(70));
}

TEST_F(WingTest, ASuitHasTheGradeOfItsWorstPiece) {
  Body pieces;
  for (int pos = 1; pos <= 6; ++pos) {
    pieces.Add(Char(pos));
    // Place 4 gets grade 2, the others a higher one, so the suit has stage 2 while five pieces
    // reach grade 3.
    pieces.Add(Int(First(WingCC::God, pos) + (pos == 4 ? 1 : 3)));
    pieces.Add(Char(2));
  }
  g.Recv(ProtocolIDConst::Wing, 1, Char(6), pieces);
  // Init adds the lesser suit first, so index 1 is the suit of gods.
  const Suit& suit = EquipLine::OfView("Wing#Nature")->GetConfig().suits[1];
  EXPECT_EQ(std::tuple(suit.GetStage(), cc.GetCountByLevel(3, WingCC::God)), std::tuple(2, 5));
  EXPECT_EQ(suit.GetOfLevel(2)->skill.desc, "受到攻击时有5%几率闪避");
  // Item 0 empties place 4. The suit falls to 0, but the count stays 5, because the lost piece was
  // below grade 3.
  g.Recv(ProtocolIDConst::Wing, 2, Int(0), Char(4), Char(2));
  EXPECT_EQ(std::tuple(suit.GetStage(), cc.GetCountByLevel(3, WingCC::God)), std::tuple(0, 5));
  g.Recv(ProtocolIDConst::Wing, 2, Int(13361), Char(9), Char(2));  // no such place
}

TEST_F(WingTest, BreaksFollowTheLevelAndAllowPromotes) {
  g.Open("WingBreak");
  g.Advance(0.5);
  // Without wings the limit of breaks is the level, 0, so the click brings a notice and no break.
  g.Click("btnDo");
  EXPECT_EQ(WingApi::GetCurrBreakTimes(), 0);
  EXPECT_EQ(g.Notices(), Language("WingPromote")["Limit"][1].Str());
  player.SetAttr(ACTOR_SWING_LEVEL, 2);
  g.Advance(1);
  g.Press("btnDo");
  EXPECT_EQ(WingApi::GetCurrBreakTimes(), 1);
  g.Open("WingPromote");
  g.Advance(0.5);
  // Five promotes are there from the start, and the one break adds five more.
  EXPECT_EQ(g.Text("richTimes"), "已使用次数：0/10");
  g.Press("btnDo");
  EXPECT_EQ(g.Text("richTimes"), "已使用次数：1/10");

  // Every tenth break adds a percentage to the wings' own attributes.
  Give(player, {{"id", Cfg("SwingLevelConfig")["breakItemId"]}, {"count", 200}});
  player.SetAttr(ACTOR_SWING_LEVEL, 20);
  g.Open("WingBreak");
  double before = 0, usual = 0, last = 0;
  while (WingApi::GetCurrBreakTimes() < 10) {
    before = player.attrs[ACTOR_BATTLE_POWER];
    g.Press("btnDo");
    // Moves the previous gain to `usual` and keeps the newest in `last`. After the loop these are
    // the gains of the ninth and the tenth break.
    usual = std::exchange(last, player.attrs[ACTOR_BATTLE_POWER] - before);
    // Also ends the loop when a break has no effect, which would otherwise repeat forever.
    ASSERT_GT(last, 0);
  }
  EXPECT_GT(last, usual);
}

}  // namespace
