/*
 * Drives the epic windows against the local server and compares item counts, attributes and what
 * the pages show. The tests start from what Tell gives a new player: 500 points, and worn pieces
 * in places 9 and 10. Waits between presses are part of what is tested, since a second press may
 * count, or must do nothing, depending on the window and on when it comes.
 */
#include "engine/widgets/check_box.h"
#include "game/bag/bag_data.h"
#include "game/epic/epic_cc.h"
#include "realm/bag.h"
#include "realm/world.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kBlade = 4351, kStone = 4461;  // the blade of stage 5, the next ones follow it

struct EpicTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "EpicCtrl", "ActiveCtrl"}};
  Player& player = g.UseRealm();
  EpicCC& cc = *EpicCC::Instance;
  EpicTest() {
    g.Advance(2);
    g.Cond("CondId174", true);
  }
  int Worn(int pos) const { return cc.GetVo(pos) ? int(cc.GetVo(pos)->item_id) : 0; }
};

// The first piece of a place must be of stage 5, and comes from the bag. A worn one can be replaced by any other.
TEST_F(EpicTest, AnEmptyPlaceTakesOnlyTheFirstStage) {
  // This one is of stage 6, so the empty place refuses it and no reminder is shown for it.
  Give(player, {{"id", kBlade + 1}, {"count", 1}});
  g.Advance(1);
  g.Wear(kBlade + 1);
  EXPECT_EQ(Worn(1), 0);
  EXPECT_EQ(g.Remind("EpicDress"), 0);
  g.Open("Active#Epic#Equip");
  g.Press("phPos1");
  EXPECT_NE(g.Notices().find(L("Epic.Tip4")), std::string::npos);
  EXPECT_FALSE(Feature::IsOpenByDef("EpicSelect"));
  g.Wear(kBlade);
  EXPECT_EQ(Worn(1), kBlade);
  g.Advance(1);
  EXPECT_EQ(g.Remind("EpicDress"), 1);
  g.Wear(kBlade + 1);
  EXPECT_EQ(Worn(1), kBlade + 1);
  // The replaced blade went back to the bag.
  EXPECT_EQ(g.Count(kBlade), 1);
}

TEST_F(EpicTest, APieceIsRaisedWithMaterialFromOthers) {
  // Ids of neighbouring places are 11 apart, so place 9 starts at 4351 + 88 = 4439, the piece that
  // Tell puts on.
  const int token = kBlade + 8 * 11;  // worn from the start, and the bag has another one
  EXPECT_EQ(g.Remind("EpicResolve"), 1);
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  const int stones = g.Count(kStone);
  g.Open("EpicEquipUp");
  g.Advance(0.5);
  g.Click("btnDo"), g.Advance(0.4), g.Tap(g.N("btnDo")), g.Advance(0.5);
  EXPECT_EQ(Worn(9), token + 2) << "presses count in a rhythm";
  EXPECT_EQ(g.Count(kStone), stones - 8);
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);

  g.Press("richWay");
  ASSERT_TRUE(Feature::IsOpenByDef("EpicResolve"));
  g.Press(g.Row("phList", 1)["btnDo"]);
  EXPECT_EQ(g.Count(token), 0);
  EXPECT_EQ(g.Count(kStone), stones - 8 + 2);
}

// The next piece comes to the place of the melted one, and is drawn a frame later.
TEST_F(EpicTest, ASecondPressMeltsNothingUnseen) {
  constexpr int kToken = kBlade + 8 * 11, kPendant = kToken + 11;
  Give(player, {{"id", kPendant}, {"count", 1}});
  g.Advance(1);
  g.Wear(kPendant);
  g.Open("EpicResolve");
  // The second press comes 15 to 18 frames after the first, which is 0.5 to 0.6 seconds. Both
  // pieces are put back before each try, and one of them must be left.
  for (int frames = 15; frames < 19; ++frames) {
    for (int item_id : {kToken, kPendant}) {
      while (const ItemPtr piece = BagData::Instance->GetItem(item_id))
        TakeOut(player, piece->series), g.Advance(0.1);
      Give(player, {{"id", item_id}, {"count", 1}});
    }
    g.Advance(2);
    const Node button = g.Row("phList", 1)["btnDo"];
    g.Tap(button);
    g.Advance(frames / 30.);
    g.Tap(button);
    g.Advance(1);
    EXPECT_EQ(g.Count(kToken) + g.Count(kPendant), 1) << frames;
  }
  Give(player, {{"id", kToken}, {"count", 3}});
  g.Advance(2);
  const int64_t had = g.Count(kToken) + g.Count(kPendant);
  const Node button = g.Row("phList", 1)["btnDo"];
  // A gap of 0.4 seconds let two presses raise a piece above, but here five of them may melt just
  // one.
  for (int i = 0; i < 5; ++i) g.Tap(button), g.Advance(0.4);
  EXPECT_EQ(g.Count(kToken) + g.Count(kPendant), had - 1);
}

TEST_F(EpicTest, SuitsCountByTheirWeakestPiece) {
  // Sent straight to the client, past the checks of the local server. Place 2 gets + 4, which is
  // stage 9, and the others + 5, stage 10. So the side with place 2 stays at 5, and nine pieces
  // reach 10.
  for (int pos = 1; pos <= EpicCC::MaxCount; ++pos)
    g.Recv(ProtocolIDConst::GodWeapon, 5, UChar(pos), UShort(kBlade + (pos - 1) * 11 + (pos == 2 ? 4 : 5)));
  EXPECT_EQ(cc.GetSuit(EpicCC::Attack).GetShown()[0].stage, 10);
  EXPECT_EQ(cc.GetSuit(EpicCC::Defense).GetShown()[0].stage, 5);
  const SuitRow whole = cc.GetSuit(EpicCC::Whole).GetShown()[1];
  EXPECT_EQ(whole.CountReached(), 9);
  EXPECT_EQ(whole.skill.level, 2);
}

TEST_F(EpicTest, PointsOrDiamondsRaiseTheSoul) {
  g.Open("Active#Epic#Soul");
  g.Advance(0.5);
  EXPECT_EQ(g.Text("labBar"), "500/30");
  g.Click("btnDo");
  g.Advance(0.5);
  EXPECT_EQ(EpicCC::GetSoulLevel(), 1);
  EXPECT_EQ(g.Text("labBar"), "470/40");

  // The next level costs 40, so nothing happens until the box is ticked. Then the missing 30
  // points cost 60 of the 100 diamonds.
  player.SetAttr(ACTOR_MAGIC_BLOOD_VALUE, 10);
  player.SetAttr(ACTOR_BIND_DIAMOND, 0);
  player.SetAttr(ACTOR_DIAMOND, 100);
  g.Advance(0.5);
  g.Click("btnDo");
  g.Advance(0.5);
  EXPECT_EQ(EpicCC::GetSoulLevel(), 1);
  g.Press("checkDiamond");
  g.Click("btnDo");
  g.Advance(0.5);
  EXPECT_EQ(EpicCC::GetSoulLevel(), 2);
  EXPECT_EQ(player.attrs[ACTOR_DIAMOND], 40);
  Feature::CloseViewByDef("Active");
  g.Open("Active#Epic#Soul");
  EXPECT_FALSE(g.N("checkDiamond").As<XCheckBox>()->isSelected())
      << "only who says so each time pays with them";

  // The second press comes with the answer, while the page still shows enough points.
  player.SetAttr(ACTOR_MAGIC_BLOOD_VALUE, 55);
  // The 55 points pay for level 3 but not for another one after it. Diamonds still at 1000 show
  // that the second press bought nothing.
  player.SetAttr(ACTOR_DIAMOND, 1000);
  g.Advance(1);
  g.Press("checkDiamond");
  g.Advance(1);
  g.is_slow = true;
  g.Tap(g.N("btnDo")), g.Advance(0.3), g.Tap(g.N("btnDo"));
  g.is_slow = false;
  g.Advance(0.5);
  EXPECT_EQ(EpicCC::GetSoulLevel(), 3);
  EXPECT_EQ(player.attrs[ACTOR_DIAMOND], 1000);

  player.SetAttr(ACTOR_MAGIC_BLOOD_VALUE, 0);
  // Reports the kill without a fight. A boss brings 50 points, other foes 5.
  Kill kill{.is_boss = true};
  WorldEvents::TellKilled(player, kill);
  EXPECT_EQ(player.attrs[ACTOR_MAGIC_BLOOD_VALUE], 50);
}

}  // namespace
