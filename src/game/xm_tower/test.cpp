/*
 * Plays the tower through its client pages and the local server together, from the request to
 * enter to the scene where the role ends up. The fixture opens the needed controllers and gives
 * both sides the same level of demons. Some tests press buttons and compare the floor, the passes
 * and the time left. Others feed the client a message of the server by hand, so that its own count
 * or its choice of request is tested apart from the server's state.
 */
#include "game/xin_mo/api.h"
#include "game/xm_tower/xm_tower_cc.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/forge.h"
#include "realm/world.h"
#include "tests/game.h"

namespace {

constexpr int kSys = ProtocolIDConst::Misc2, kPass = 13959;

struct DemonTowerTest : testing::Test {
  Game g{{"GameMapHelper", "MapLoading", "GuajiCtrl", "FightCtrl", "SkillCtrl", "Scene", "BossCtrl",
          "BagCtrl", "NPCCC", "FubenMutilCtrl", "TrainingRoomCtrl", "XMTowerCtrl"}};
  Player& player = g.UseRealm();
  XMTowerCC& cc = *XMTowerCC::Instance;
  int level = 0;  // of all demons
  DemonTowerTest() {
    // The client asks this function for the level while the server reads AllLevels, so SetLevel
    // changes both. Otherwise a page could allow a floor that the server refuses.
    g.Stub(XinMo::GetTotalLv, [this] { return level; });
    SetLevel(5);
    g.Advance(2);
  }
  void SetLevel(int now) { player.Get<AllLevels>().of_line["XinMo"][{}] = level = now; }
  // Floor 1 is scene 1671. Elsewhere the result is no floor, as in the town.
  int Floor() { return player.Get<Spot>().scene_id - 1670; }
  void Talk() {
    for (const Creature& who : player.Get<World>().creatures)
      if (who.type == EntityType::Npc) {
        // A copy stays valid if the talk changes the list of creatures; the loop also ends right
        // after it.
        const Creature npc = who;
        WorldEvents::TellTalked(player, npc, "");
        return g.Advance(1);
      }
  }
};

TEST_F(DemonTowerTest, GuardsLeadUpForAPassAndDownForFree) {
  Give(player, {{"type", 0}, {"id", kPass}, {"count", 2}});
  const int64_t passes = g.Count(kPass);
  g.Open("TrainingRoom#XMTower");
  g.Press("phPos7");
  g.Pass(1);
  ASSERT_EQ(Floor(), 1);
  EXPECT_EQ(g.Text("labTitle"), "喜魔殿一层");
  Talk();
  EXPECT_FALSE(g.Visible("btnPre"));
  g.Press("btnOneNext");
  g.Pass(1);
  EXPECT_EQ(Floor(), 2);
  EXPECT_EQ(cc.maxLayer, 2);
  // The way up to floor 2 costs both passes.
  EXPECT_EQ(g.Count(kPass), passes - 2);
  Talk();
  // Level 5 was enough for floor 2 but isn't for floor 3, so OnUp stops before it asks the server.
  g.Press("btnEnter");
  EXPECT_EQ(Floor(), 2) << "the demons are too weak";
  g.Press("btnPre");
  g.Pass(1);
  EXPECT_EQ(Floor(), 1);
  Talk();
  g.Press("btnOneNext");
  g.Pass(1);
  EXPECT_EQ(Floor(), 2);
  EXPECT_EQ(g.Count(kPass), passes - 2) << "the role has been there";
}

// At a login the server first sends the time left, and then the day.
TEST_F(DemonTowerTest, ALoginDoesNotResetTheTimeOfTheDay) {
  cc.SendEnter(1);
  // 100 of the 7200 seconds of a day are spent on the floor, which leaves about 7100.
  g.Advance(100);
  const double left = cc.GetRemindTime();
  EXPECT_NEAR(left, 7100, 5);
  player.Leave();
  player.Enter();
  g.Advance(1);
  EXPECT_NEAR(cc.GetRemindTime(), left, 5);
  // Puts the calendar one day of 86400 seconds ahead, so that BeginDay finds a new day and refills
  // the time.
  player.Get<ServerCalendar>().ahead += 86400;
  player.BeginDay();
  g.Advance(1);
  EXPECT_NEAR(cc.GetRemindTime(), 7200, 5);
}

TEST_F(DemonTowerTest, ADeadRoleDoesNotPayForTheNextFloor) {
  Give(player, {{"type", 0}, {"id", kPass}, {"count", 2}});
  cc.SendEnter(1);
  g.Pass(1);
  const int64_t passes = g.Count(kPass);
  // Without health the role may not enter, and that has to be found out before the price is taken.
  player.attrs[OBJ_ATTR::CREATURE_HP_L] = 0;
  for (const Creature& who : player.Get<World>().creatures)
    if (who.type == EntityType::Npc) {
      const Creature npc = who;
      WorldEvents::TellTalked(player, npc, "up");
      break;
    }
  EXPECT_EQ(Floor(), 1);
  EXPECT_EQ(g.Count(kPass), passes);
}

TEST_F(DemonTowerTest, TheRoleHasToLeaveWhenItsTimeIsOver) {
  cc.SendEnter(1);
  g.Pass(1);
  // Leaves the client 2 seconds while the server still has nearly the whole day. The panel counts
  // them down and asks for the exit itself.
  g.Recv(kSys, 221, UChar(1), UInt(2));
  Feature::OpenViewByDef("XMTowerOpt");
  g.Pass(4);
  EXPECT_EQ(player.Get<Spot>().scene_id, 1);
  g.Recv(kSys, 221, UChar(1), UInt(0));
  cc.SendEnter(1);
  EXPECT_NE(g.Notices().find("停留时间已用完"), std::string::npos);
}

TEST_F(DemonTowerTest, ThePageKnowsThatTheTimeIsOver) {
  cc.SendEnter(1);
  g.Pass(1);
  // Uses up the server's time in one step, which the client doesn't count. The page can learn of
  // it only from the message after the exit.
  player.Update(7200);
  g.Pass(1);
  EXPECT_EQ(player.Get<Spot>().scene_id, 1);
  EXPECT_EQ(cc.GetRemindTime(), 0);
}

TEST_F(DemonTowerTest, TheQuestionWhetherToLeaveEndsWithTheVisit) {
  // Scene 1688 is floor 18. No floor follows it, so the panel shows the button to leave.
  Transfer(player, GetEntry(1688));
  g.Pass(1);
  g.Press("btnClose2");
  ASSERT_TRUE(g.HasDialog());
  Transfer(player, kTown);
  g.Pass(1);
  EXPECT_FALSE(g.HasDialog());
}

TEST_F(DemonTowerTest, AFloorAboveTheHighestOneLeadsToThat) {
  SetLevel(30);
  g.Recv(kSys, 221, UChar(4), UInt(100));
  g.Open("TrainingRoom#XMTower");
  EXPECT_EQ(g.Row("phList", 1)["labName"].GetText(), "怒魔殿一层");
  // The third row lies above floor 4, so the page asks first and then sends 0 for the highest
  // floor reached.
  g.Press(g.Row("phList", 3));
  g.Press("btnDo");
  g.Dialog().Ok();
  EXPECT_EQ(g.Sent(kSys, 178), Body(Char(0)));
}

}  // namespace
