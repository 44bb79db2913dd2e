/*
 * Follows the quest from the first boss to the end of the trial with client and local server
 * together, then checks single rules of the client by feeding it messages directly. Kills are
 * reported through WorldEvents without a fight, and progress is read through the ports of
 * PrivilegeQuest, as other features do.
 */
#include "game/bag/bag_data.h"
#include "game/nobility/api.h"
#include "game/privilege/api.h"
#include "game/privilege/commands.h"
#include "realm/world.h"
#include "tests/earned.h"

namespace {

// The server refuses the first step while no boss is dead, so one is reported killed beforehand.
const Earned step{[](Player& player) {
                    Kill boss{.is_boss = true};
                    WorldEvents::TellKilled(player, boss);
                  },
                  PrivilegeCmd::kStep, PrivilegeQuest::Boss1};

struct Privilege : testing::Test {
  Game g{{"BagCtrl", "PrivilegeCtrl", "NobilityCtrl", "QuestCtrl", "GuajiCtrl"}};
};

TEST_F(Privilege, FourBossesLeadToATrialOfNobility) {
  Player& player = g.UseRealm();
  g.Advance(0.5);
  const int64_t before = g.Count(276);
  auto kill = [&] {
    struct Kill boss;
    boss.is_boss = true;
    WorldEvents::TellKilled(player, boss);
    g.Advance(1);
  };
  for (int boss = 1; boss <= PrivilegeQuest::Boss4; ++boss) {
    kill();
    kill();  // doesn't count before the award was claimed, and some time has passed
    g.Open("PrivilegeQuestView");
    EXPECT_EQ(g.Remind("PrivilegeQuest"), 1);
    g.Press(g.Row("phLearnList", boss)["btnGet"]);
    g.Advance(1);
    EXPECT_EQ(PrivilegeQuest::privilegeQuestGetIndex(), boss);
    // The answer to each of the first three awards closes the window, which is why the loop opens
    // it again. After the fourth it stays for the button below.
    EXPECT_EQ(Feature::IsOpenByDef("PrivilegeQuestView"), boss == PrivilegeQuest::Boss4);
    // Falls into the wait of 30 seconds that began with the claim, so it must not count. The 31
    // seconds that follow end the wait for the next round.
    kill();
    g.Pass(31);
  }
  EXPECT_EQ(g.Count(276), before + 30);
  g.Press("btnGetAll");
  g.Advance(1);
  EXPECT_TRUE(PrivilegeQuest::CanGetPrivilege());
  g.Open("Nobility#Baron");
  g.Press("btnCharge");
  g.Advance(1);
  EXPECT_TRUE(Feature::IsOpenByDef("PrivilegeGetView"));
  EXPECT_EQ(PrivilegeQuest::privilegeQuestGetIndex(), PrivilegeQuest::Finish);

  // The client is told that no trial time is left. As the server's trial is still running,
  // entering again must bring it back, even though the next message sets the plain level to 0.
  g.Recv(ProtocolIDConst::VIP, 11, UInt(0));
  player.Enter();  // a client that has started again knows of no trial
  g.Recv(ProtocolIDConst::VIP, 6, UChar(0));
  EXPECT_EQ(Nobility::GetLevelCheckTemp(), 1);
  player.SetAttr(OBJ_ATTR::ACTOR_NOBILITY_LEVEL, 0);
  EXPECT_EQ(GetNobility(player), 1) << "at the server, too";
  // One second more than the 600 of the trial.
  player.Update(601);
  EXPECT_EQ(GetNobility(player), 0);
}

TEST_F(Privilege, ShowsTheTimeUntilTheNextBossCounts) {
  auto state = [&](int killed, int taken, int next) {
    g.Recv(PrivilegeCmd::kQuest, killed, taken, next);
    g.Advance(0.1);
  };
  state(2, 2, 30);
  g.Open("PrivilegeQuestView");
  g.Advance(12);
  // Two bosses are killed and claimed, so the time belongs to the third. Of 30 seconds a little
  // under 18 are left, which are rounded up.
  EXPECT_EQ(g.Row("phLearnList", 3)["labTime"].GetText(), L("Privilege.Tip3", {18}));
  EXPECT_TRUE(g.Visible("btnGetAll"));
  g.Press("btnGetAll");
  EXPECT_EQ(g.Notices(), L("Privilege.Tip2"));
  IS_ON_CROSSSERVER = true;
  // Sent on a cross server, so the client must keep the earlier step 2.
  state(4, 4, 0);
  EXPECT_EQ(PrivilegeQuest::privilegeQuestGetIndex(), 2);
}

TEST_F(Privilege, TheHighestTierHasNoTrial) {
  g.Recv(PrivilegeCmd::kQuest, PrivilegeQuest::Boss4, PrivilegeQuest::ClickFree, 0);
  EXPECT_TRUE(PrivilegeQuest::CanGetPrivilege());
  // The step stays the same and just the tier changes, so the tier alone must withdraw the offer.
  g.Stub(Nobility::GetLevel, Nobility::GetMaxLevel());
  EXPECT_FALSE(PrivilegeQuest::CanGetPrivilege());
}

TEST_F(Privilege, TellsWhenTheTrialIsOver) {
  g.Recv(ProtocolIDConst::VIP, 11, UInt(600));
  // The end of a running trial opens the window whose button leads to "Nobility".
  g.Recv(ProtocolIDConst::VIP, 11, UInt(0));
  g.Advance(1);
  g.Press("btn");
  EXPECT_TRUE(Feature::IsOpenByDef("Nobility"));
}

}  // namespace
