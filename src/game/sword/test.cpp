/*
 * Plays the sword windows against a simulated realm: tests press buttons or send requests, let
 * time pass, and compare the state of the handlers with what the pages show. Where an exact server
 * message matters, it is fed in with Recv instead. Fill is the short way to a sword with pieces,
 * for tests that aren't about getting there.
 */
#include "game/bag/bag_data.h"
#include "game/sword/sword_cc.h"
#include "game/sword/sword_quench_cc.h"
#include "game/sword/sword_zhen_cc.h"
#include "realm/bag.h"
#include "tests/event_pages.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

struct SwordTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "SwordCtrl"}};
  Player& player = g.UseRealm();
  SwordCC& cc = *SwordCC::Instance;
  SwordTest() { g.Advance(2); }
  // Raises all six pieces of a sword to this stage.
  void Fill(int sword, int stage) {
    cc.SendActive(sword);
    // The order matters: a sword must be active to be raised, its places unlock at certain levels,
    // and a piece needs an open place. Piece levels are then requested upwards from 1.
    for (int lv = 0; lv < 20; ++lv) cc.SendUp(sword, false);
    for (int pos = 1; pos <= 6; ++pos) {
      cc.SendUnlock(sword, pos);
      for (int level = 1; level <= stage; ++level) cc.SendCompound(sword, pos, level);
    }
    g.Advance(0.5);
  }
};

TEST_F(SwordTest, ASwordIsActivatedRaisedAndFilled) {
  EXPECT_EQ(g.Remind("SwordMWActive"), 1);
  g.Open("Sword#Common#MW");
  EXPECT_FALSE(cc.GetIsActive(1));  // opening its page doesn't activate it
  g.Press(GetTab("Sword#Mix"));
  g.Press("btnDo");
  // Two notices: the tab is refused by its condition, so the page of the sword stays open, and its
  // own button then says that the sword isn't active.
  EXPECT_EQ(g.Notices(), GameCondMgr::Instance->GetTip("CondSwordMix") + "|" + L("Sword.NotActive"));
  // The page is already open, yet its tab can be pressed, because the tab of an inactive sword
  // isn't selected.
  g.Press(GetTab("Sword#Common#MW"));
  EXPECT_TRUE(cc.GetIsActive(1));
  EXPECT_TRUE(Feature::IsOpenByDef("SwordActive"));
  Feature::CloseViewByDef("SwordActive");
  g.Advance(0.5);

  const int sent = g.SentCount(ProtocolIDConst::Mount, 19);
  g.Press("phPos1");  // the level is too low yet
  // The press is stopped on the client: no request goes out.
  EXPECT_EQ(g.SentCount(ProtocolIDConst::Mount, 19), sent);
  g.ExpectStronger([this] { g.Press("btnDo"); });
  EXPECT_EQ(g.Text("labLevel"), L("Sword.Level", {1}));
  EXPECT_TRUE(g.RedDot("phPos1"));
  g.Press("phPos1");
  EXPECT_TRUE(cc.IsOpen(1, 1));
  // The first press unlocked the place. Now that it is open, the same press offers pieces to put
  // in.
  g.Press("phPos1");
  g.ExpectStronger([this] { g.Press(g.Row("phGrid", 1)); });
  EXPECT_EQ(cc.GetLevel(1, 1), 1);

  g.Open("Sword#Mix#MW");
  g.Press(g.Row(g.Row("phAccordion", 1), 2));
  g.Press("btnDo");
  // The piece in the place is raised from the other page, without being taken out.
  EXPECT_EQ(cc.GetLevel(1, 1), 2);
}

TEST_F(SwordTest, APressOnItsTabActivatesASword) {
  g.Open("Sword#Common#MW");
  g.Press(GetTab("Sword#Common#QG"));
  EXPECT_TRUE(cc.GetIsActive(3));
  // Only the pressed sword is activated, not the one whose page was opened first.
  EXPECT_FALSE(cc.GetIsActive(1));
}

// Swords can't be activated there.
TEST_F(SwordTest, TheTabOfAnInactiveSwordStaysShutOnOtherServers) {
  g.Open("Sword#Common#MW");
  IS_ON_CROSSSERVER = true;
  g.Press(GetTab("Sword#Common#QG"));
  EXPECT_EQ(g.Notices(), L("Common.OnCrossServerTip"));
  EXPECT_TRUE(Feature::IsOpenByDef("Sword#Common#MW"));
  EXPECT_FALSE(cc.GetIsActive(3));
  // The flag is global and would otherwise leak into the tests that follow.
  IS_ON_CROSSSERVER = false;
}

TEST_F(SwordTest, SwordsMissingInAListKeepTheirState) {
  // No sword displayed, one entry: sword 2, active, level 9, two places. The first is open with a
  // piece of level 3, the second is shut and empty.
  g.Recv(ProtocolIDConst::Mount, 18, UChar(0), UChar(1), UChar(2), UChar(1), UChar(9), UChar(2), UChar(1),
         UChar(3), UChar(0), UChar(0));
  // This list names only sword 4, with no places, so sword 2 must keep all it had.
  g.Recv(ProtocolIDConst::Mount, 18, UChar(0), UChar(1), UChar(4), UChar(1), UChar(5), UChar(0));
  EXPECT_EQ(cc.GetLv(2), 9);
  EXPECT_EQ(cc.GetLevel(2, 1), 3);
  EXPECT_TRUE(cc.IsOpen(2, 1) && !cc.IsOpen(2, 2) && cc.GetIsActive(4));

  const SwordQuenchCC& quench = *SwordQuenchCC::Instance;
  g.Recv(SwordQuenchCmd::kQuenched, 3, 7);
  // The list that follows has one entry, which is for sword 1, so the level of sword 3 must
  // survive it.
  g.Recv(SwordQuenchCmd::kAll, List<SwordQuenchCmd::Sword>{{.level = Int(2)}});
  EXPECT_EQ(quench.GetLv(1), 2);
  EXPECT_EQ(quench.GetLv(3), 7);
}

TEST_F(SwordTest, OnlyASwordWithItsSkillIsShown) {
  Give(player, {{"id", 12110}, {"count", 900}});
  Give(player, {{"id", 12103}, {"count", 900}});
  Fill(1, 1);
  g.Open("Sword#Common#MW");
  g.Press("checkShow");
  EXPECT_EQ(cc.GetAppear(), 0);
  // Pieces of stage 1 give no skill yet, and the notice names the stage that does.
  EXPECT_EQ(g.Notices(), L("Equip.ShowFrom", {2}));
  Fill(1, 2);
  EXPECT_EQ(cc.GetSuitStage(1), 2);
  EXPECT_EQ(cc.GetAppear(), 0);  // the player chooses
  g.Press("checkShow");
  EXPECT_EQ(cc.GetAppear(), 1);
  EXPECT_GT(player.attrs[ACTOR_MOUNT_APPEARANCE], 0) << "its master stands on it, for all to see";
  g.Press("checkShow");
  EXPECT_EQ(cc.GetAppear(), 0);
  EXPECT_EQ(player.attrs[ACTOR_MOUNT_APPEARANCE], 0);
}

TEST_F(SwordTest, TheFormationOfAllSwordsHasASkill) {
  SwordZhenCC& zhen = *SwordZhenCC::Instance;
  g.Open("Sword#Zhen");
  EXPECT_EQ(g.Text("labRequire"), L("SwordZhen.Tip1", {1}));
  g.ExpectStronger([this] { g.Press("btnDo"); });
  EXPECT_EQ(zhen.GetLv(), 1);
  // Levels 10 and 11 lie on both sides of the step from the first skill level to the second.
  g.Recv(ProtocolIDConst::Mount, 30, UShort(10));
  EXPECT_EQ(zhen.GetSkillLv(), 1);
  g.Recv(ProtocolIDConst::Mount, 30, UShort(11));
  EXPECT_EQ(zhen.GetSkillLv(), 2);
  // The page is redrawn with a delay, so its text is read only after some time.
  g.Advance(0.5);
  EXPECT_EQ(g.Text("labSkill"), "万剑归宗Lv.2");
}

// A skill needs both: the level of quenching, and the stage of the sword's pieces.
TEST_F(SwordTest, QuenchingHasSkills) {
  SwordQuenchCC& quench = *SwordQuenchCC::Instance;
  g.Open("Sword#Quench");
  for (int i = 0; i < 3; ++i) g.ExpectStronger([this] { g.Press("btnDo"); });
  EXPECT_EQ(quench.GetLv(1), 3);
  g.Press(g.Row("phSkills", 1));
  g.Advance(0.5);
  g.Press("btnDo");
  // Level 3 is enough for the first skill, but the sword has no pieces yet, so only the stage is
  // missing.
  EXPECT_FALSE(quench.IsDone(1, 1));
  EXPECT_EQ(g.Notices(), L("SwordQuench.Tip4"));

  Give(player, {{"id", 12110}, {"count", 900}});
  Fill(1, 1);
  g.Advance(2);
  EXPECT_EQ(g.Remind("SwordQuenchActivateRemind"), 1);
  // Fill activated the sword, which opened this window. It is closed so that the next press goes
  // to the button of the skill window, open since before.
  Feature::CloseViewByDef("SwordActive");
  g.Advance(0.5);
  g.ExpectStronger([this] { g.Press("btnDo"); });
  EXPECT_TRUE(quench.IsDone(1, 1));
}

}  // namespace
