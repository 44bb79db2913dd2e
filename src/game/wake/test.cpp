/*
 * Plays the awakening lines through the local server and reads the result from the windows and
 * from WakeLine. Deeds are reported with WorldEvents, and the realm only marks them as news, so a
 * test has to advance the game before the client can see them. The last test does without the
 * realm and feeds raw messages to the client. Two records at the top hold what a player must do
 * before a claim in the blood line is granted.
 */
#include "boot/modules.h"
#include "game/quest/api.h"
#include "game/scene/api.h"
#include "game/wake/commands.h"
#include "game/wake/wake_cc.h"
#include "realm/dungeon.h"
#include "tests/earned.h"
#include "tests/game.h"
#include "ui/view_manager.h"

namespace {

// The quest total comes first because Claim drops a request while the chapter is closed.
const Earned task{[](Player& player) { WorldEvents::TellDid(player, "quests", 0, 10); },
                  WakeCmd::kBlood.claim, 1};
// Claim 0 is refused until each task of the chapter was claimed, so task 2 gets its deed and its
// own claim here, on top of task 1.
const Earned chapter{[](SecondClient& role) {
                       After(task)(role);
                       WorldEvents::TellDid(role.player, "slots", 0, 3);
                       role.Send(WakeCmd::kBlood.claim, 2);
                     },
                     WakeCmd::kBlood.claim, 0};

struct WakeTest : testing::Test {
  Game g{{"QuestCtrl", "GuajiCtrl", "PrayWakeCtrl", "EpicWakeCtrl", "GodWeaponWakeCtrl"}};
  // Dereferences what Find returns, so the controller of the line must be among the modules of
  // `g`.
  WakeLine& Line(const char* view) { return *WakeLine::Find(ViewKey(view)); }
};

// The first chapter of god weapons, as a player goes through it.
TEST_F(WakeTest, AChapterCountsTheDeedsOfThePlayer) {
  Player& player = g.UseRealm();
  g.Advance(1);
  WakeLine& line = Line("GodWeaponWake");
  g.Open("GodWeaponWake");
  g.Press("imgDisplay");
  EXPECT_TRUE(Feature::IsOpenByDef("ItemTip") || Feature::IsOpenByDef("EquipTip"));
  EXPECT_EQ(g.Text(g.Row("phTabList", 1)), "第一章|任务0/3后开启");
  EXPECT_FALSE(g.Enabled("btnDo"));
  // The notice is due although the chapter is closed: it runs from noticeStart until the first
  // chapter opens, and shows the quests in the meantime.
  EXPECT_TRUE(line.CheckWakeOpen());
  EXPECT_EQ(line.GetProgress().all, 3);
  EXPECT_TRUE(Feature::IsOpenByDef("WakeNotice"));
  ViewManager::Instance->CloseAllView();  // as before a way is followed
  EXPECT_TRUE(Feature::IsOpenByDef("WakeNotice"));
  g.Open("GodWeaponWake");

  // Client and realm count quests separately. This message opens the chapter in the window, the
  // deed below opens it for claims.
  g.Recv(ProtocolIDConst::Quest, 26, UShort(3));
  WorldEvents::TellDid(player, "quests", 0, 3);
  WorldEvents::TellDid(player, "wear", 0, 1);
  g.Advance(1);
  EXPECT_EQ(g.Text(g.Row("phList", 1)["richDesc"]), "穿戴1级装备2件 (1/2)");
  // Entering reported a login, which finishes one task, while the one for wearing stands at 1 of
  // 2.
  EXPECT_EQ(g.Remind("GodWeaponWake"), 1);  // for the login
  WorldEvents::TellDid(player, "wear", 0, 2);
  g.Advance(1);
  for (int task : {1, 2}) g.Press(g.Row("phList", task)["btnDo"]);
  // Longer than the 0.6 seconds for which the window delays its update while the rows slide away.
  g.Advance(1);
  EXPECT_TRUE(g.Visible("grpFinish"));
  g.Press("btnDo");
  EXPECT_EQ(line.GetChapter(), 2);
}

// Its bosses are fought one after another, also if the player leaves in between.
TEST_F(WakeTest, AFormationFallsBossByBoss) {
  Player& player = g.UseRealm();
  g.Advance(1);
  WakeLine& line = Line("GodWeaponWake");
  // Enough for the first two chapters: the formation is a task of the second, and Challenge
  // ignores a closed one.
  WorldEvents::TellDid(player, "quests", 0, 13);
  WorldEvents::TellDid(player, "wear", 0, 2);
  // The chapter's award comes last, as it needs both tasks claimed.
  for (int award : {1, 2, 0}) line.SendGetAward(award);
  g.Advance(1);
  // One boss for each visit: leaving the dungeon must not lose the kill.
  for (int beaten = 0; beaten < 2; ++beaten) {
    g.Open("Formation");
    EXPECT_EQ(g.Text(g.Row("phTabList", 2)), "三才阵|先击破两仪阵");
    EXPECT_EQ(line.GetCurrFormation().done, beaten);
    const XNode* window = ViewKey("Formation")->view_obj->GetRealRootNode();
    EXPECT_NE(g.Text(window).find(L("Wake.Next")), std::string::npos) << "its bosses stand there again";
    g.Press("btnDo");
    EXPECT_EQ(player.Get<Spot>().fuben_id, 51);
    Kill boss;
    WorldEvents::TellKilled(player, boss);
    const auto& others = player.Get<World>().creatures;
    // In the first round this is the boss that OnKill adds, in the second the one the dungeon
    // starts with.
    EXPECT_EQ(std::ranges::count_if(others, [](const Creature& who) { return who.kind == 9; }), 1);
    LeaveDungeon(player);
    g.Advance(1);
    Feature::CloseViewByDef("Formation");
    g.Advance(60);  // the window is released, not only closed
  }
  EXPECT_TRUE(line.GetTasks()[2].IsEnough());
  g.Open("Formation");
  EXPECT_EQ(g.Text(g.Row("phTabList", 1)), "两仪阵|已击破");
  // No boss is left, so Challenge gives a notice and the player stays outside.
  g.Press("btnDo");
  EXPECT_EQ(player.Get<Spot>().fuben_id, 0);
}

// After the last boss no dialog asks whether to leave.
TEST(Formation, LeavesTimeToDigBetweenItsBosses) {
  Game g{AllModules().game};
  Player& player = g.UseRealm();
  g.Until([] { return SceneApi::GetSceneId() == kTown.scene_id; });
  WorldEvents::TellDid(player, "quests", 0, 13);
  WorldEvents::TellDid(player, "wear", 0, 2);
  g.Advance(1);
  for (int award : {1, 2, 0}) WakeLine::Find(ViewKey("GodWeaponWake"))->SendGetAward(award);
  g.Advance(1);
  WakeLine::Find(ViewKey("GodWeaponWake"))->SendChallenge();
  // Searches anew at each call, since bosses come and go between the steps.
  const auto find = [&](int kind) {
    auto& all = player.Get<World>().creatures;
    const auto found =
        std::ranges::find_if(all, [=](const Creature& who) { return who.is_boss && who.kind == kind; });
    return found == all.end() ? nullptr : &*found;
  };
  g.Pass(5, [&] { return find(1); });
  ASSERT_TRUE(find(1));
  // Leaves the boss one hit from death, to keep the fight short.
  find(1)->hp = 1;
  g.Pass(30, [&] { return find(9); });
  ASSERT_TRUE(find(9));
  // The next boss stands nine tiles behind the corpse, so auto-battle has not reached it by now.
  g.Pass(9);
  EXPECT_FALSE(find(9)->is_fighting);
  g.Pass(15, [&] { return find(9)->is_fighting; });
  EXPECT_TRUE(find(9)->is_fighting) << "the role fights on if the player doesn't dig";
  find(9)->hp = 1;
  const auto is_told = [&] { return g.Notices().find("两仪阵已破") != std::string::npos; };
  g.Pass(10, is_told);
  EXPECT_TRUE(is_told());
  g.Pass(60);
  EXPECT_FALSE(g.HasDialog());
  EXPECT_TRUE(g.N("btnExit").As()->Field<Node>("click_guide1").IsVisible());
}

TEST_F(WakeTest, ReadsTheTasksOfEachLine) {
  // In the mask of this line the second bit belongs to the first task, so 2 means that task 1 is
  // claimed and task 2 is not. 70000 needs the four bytes of this format.
  g.Recv(ProtocolIDConst::Misc2, 162, UChar(0), UInt(2), UChar(2), UInt(70000), UInt(1));
  // Here each task carries its own flag after a count of two bytes: 300 and claimed, then 2 and
  // not claimed.
  g.Recv(ProtocolIDConst::Misc2, 230, UChar(1), UChar(2), UShort(300), UChar(1), UShort(2), UChar(0));
  auto tasks = Line("PrayWake").GetTasks();
  EXPECT_TRUE(tasks[0].got && tasks[0].done == 70000 && !tasks[1].got);
  tasks = Line("EpicWake").GetTasks();
  EXPECT_TRUE(tasks[0].got && tasks[0].done == 300 && tasks[1].done == 2);
  EXPECT_FALSE(Line("EpicWake").IsChapterDone());
  EXPECT_TRUE(Line("EpicWake").GetDesc(tasks[1]).starts_with("强化6件装备"));
}

}  // namespace
