/*
 * Plays strengthening from the button in the window to the local server and back. The fixture
 * wears an item and opens the page; a test then presses btnDo, lets time pass for the answer, and
 * reads the level from the label or from the player's Worn. Slot 1 is the one being raised
 * throughout. Several tests differ only in the timing of the presses, since waiting for an answer
 * must neither swallow a press nor pay twice.
 */
#include "engine/scene/presses.h"
#include "game/bag/bag_data.h"
#include "game/equipment/qianghua_data.h"
#include "realm/bag.h"
#include "tests/game.h"
#include "ui/equip/equip_line.h"

using enum OBJ_ATTR::Key;

namespace {

// Twelve levels make a stage, and its last level still belongs to it: 12 is +12, 13 is 12 + 1 and
// so +1S, 25 is 2 * 12 + 1 and so +1SS.
TEST(QianghuaCtrl, WritesLevelsInStages) {
  for (auto [level, text] :
       {std::pair{0, "+0"}, {5, "+5"}, {12, "+12"}, {13, "+1S"}, {24, "+12S"}, {25, "+1SS"}})
    EXPECT_EQ(QianghuaCtrl::FormatLevStr(level), text);
}

struct StrengthTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "EquipmentCtrl", "QianghuaCtrl", "StoneCtrl"}};
  Player& player = g.UseRealm();
  int Stones() { return g.Count(276); }
  StrengthTest() {
    // Time passes between the steps because each builds on the one before: the item must be in the
    // bag to be worn, and worn before the page opens.
    g.Advance(1);
    EquipLine* line = EquipLine::Of(BagData::Instance->GetItem(104));
    line->Do(EquipLine::Act::Wear, BagData::Instance->GetItem(104), {});
    g.Advance(1);
    g.Open("Equipment#Strength#Base");
    g.Advance(0.5);
  }
};

TEST_F(StrengthTest, RaisesWornPiecesForStones) {
  const int stones = Stones();
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  EXPECT_EQ(g.Text("labLevel"), "+0");
  // Kept in a variable so that both calls below ask for the very same step, from +0 to +1.
  const Upgrade up = QianghuaCtrl::Instance->ups->GetNext(1)[0];
  QianghuaCtrl::Instance->ups->Do(up, false);
  QianghuaCtrl::Instance->ups->Do(up, false);  // before the answer: must not be paid twice
  g.Advance(0.5);
  EXPECT_EQ(g.Text("labLevel"), "+1");
  EXPECT_EQ(Stones(), stones - 1);
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
  EXPECT_TRUE(g.RedDot("btnDo"));
}

TEST_F(StrengthTest, GoesOnWhileTheButtonIsHeld) {
  const Size size = g.N("btnDo").GetContentSize();
  const Point at = g.N("btnDo").As()->convertToWorldSpace({size.width / 2, size.height / 2});
  auto& router = Engine::Get<TouchRouter>();
  Engine::Get<Presses>().Wait();
  router.Handle(XuiTouchEventType::Began, 0, at);
  g.Advance(2.6);
  // Read before the finger is lifted: a level gained after the release would show in the last
  // check.
  const int level = player.Get<Worn>().strengths[1];
  EXPECT_GE(level, 4);
  router.Handle(XuiTouchEventType::Ended, 0, at);
  g.Advance(1);
  EXPECT_EQ(player.Get<Worn>().strengths[1], level);
}

// Awards arrive between the presses, and the gain of power is announced.
TEST_F(StrengthTest, APressRightAfterAnAwardCounts) {
  const Node strengthen = g.N("btnDo");
  Engine::Get<Presses>().Wait();
  for (int i = 0; i < 4; ++i) {
    g.Tap(strengthen);
    // The award comes 1.2 seconds after a press and only 0.25 seconds before the next one, so its
    // effects on the window are still fresh when the button is tapped.
    g.Advance(1.2);
    Give(player, {{"id", 276}, {"count", 20}});
    g.Advance(0.25);
  }
  EXPECT_EQ(player.Get<Worn>().strengths[1], 4);
}

// Each answer changes the level in the selected row.
TEST_F(StrengthTest, EachPressInARhythmCounts) {
  const Node strengthen = g.N("btnDo");
  Engine::Get<Presses>().Wait();
  for (int i = 0; i < 5; ++i) {
    g.Tap(strengthen);
    g.Advance(0.9);
  }
  EXPECT_EQ(player.Get<Worn>().strengths[1], 5);
}

TEST_F(StrengthTest, ASuitGivesMore) {
  auto& levels = player.Get<Worn>().strengths;
  // Set at the server directly. Slot 1 is now the lowest with 4, so each level it gains also
  // raises the lowest level, which decides the suit.
  for (int slot = 2; slot <= 10; ++slot) levels.Set(slot, 6);
  levels.Set(1, 4);
  auto raise = [&](int level) {
    // A try may fail, so the button is pressed until the level is reached, at most 20 times.
    for (int tries = 0; tries < 20 && levels[1] < level; ++tries) g.Press("btnDo");
    return player.attrs[CREATURE_MAX_HP_L];
  };
  const double life = raise(5);
  // With slot 1 at 6 all ten slots have 6. The gain holds both the slot's own attributes and those
  // of the suit.
  EXPECT_GE(raise(6), life + 1500);
}

TEST_F(StrengthTest, BuysMissingStonesWhenThePlayerWantsIt) {
  Pay(player, {{"id", 276}, {"count", Stones()}});
  // Enough for one stone but not for two: the first takes 20 and leaves 5.
  player.SetAttr(ACTOR_DIAMOND, 25);
  g.Advance(0.5);
  EXPECT_FALSE(g.RedDot("btnDo"));
  g.Click("btnDo");
  EXPECT_EQ(g.Notices(), "强化石不足，可勾选消耗钻石补足");
  g.Click("checkDiamond");
  g.Advance(0.3);
  g.Click("btnDo");
  g.Advance(0.5);
  EXPECT_EQ(g.Text("labLevel"), "+1");
  EXPECT_EQ(RoleData::Instance->GetDiamond(), 5);
  g.Click("btnDo");  // the server refuses
  g.Advance(0.5);
  // Three clicks, two requests: the first click only showed the notice, the third was sent and
  // refused.
  EXPECT_EQ(g.SentCount(ProtocolIDConst::Equip, 12), 2);
  EXPECT_EQ(g.Text("labLevel"), "+1");
}

// The first press takes the last stone.
TEST_F(StrengthTest, ADoubleTapDoesNotGoOnWithDiamonds) {
  // Leaves exactly one stone.
  Pay(player, {{"id", 276}, {"count", Stones() - 1}});
  player.SetAttr(ACTOR_DIAMOND, 1000);
  g.Click("checkDiamond");
  g.Advance(0.5);
  const Node strengthen = g.N("btnDo");
  Engine::Get<Presses>().Wait();
  g.Tap(strengthen);
  // These taps find no stones left. Although the box for diamonds is ticked, they must neither
  // raise the level nor spend any.
  for (int i = 0; i < 3; ++i) g.Advance(0.4), g.Tap(strengthen);
  g.Advance(0.5);
  EXPECT_EQ(g.Text("labLevel"), "+1");
  EXPECT_EQ(RoleData::Instance->GetDiamond(), 1000);
}

}  // namespace
