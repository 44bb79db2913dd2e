// Base classes of panels in dungeons and boss fields, and of result windows.
#include "core/time_util.h"
#include "game/boss/api.h"
#include "game/chat/api.h"
#include "game/dig/api.h"
#include "game/dungeon/api.h"
#include "game/guaji/api.h"
#include "game/guild/api.h"
#include "game/scene/api.h"
#include "net/entity.h"
#include "tests/game.h"
#include "ui/view_manager.h"
#include "ui/window/result_view.h"
#include "ui/window/scene_npc_view.h"
#include "ui/window/scene_opt_view.h"

namespace {

// A list of two bosses with fixed places: one is already there, as its endTime of 0 has passed,
// and the other comes in 65 seconds.
struct FieldPanel : FBBossListView {
  void InitSkin() override { listenPower = true; }
  // The dungeon is known only once the panel opens, so a scene event has to be fired after that to
  // be compared with 5.
  void OpenCallBack() override { fbId = 5; }
  static Value Boss(int id, double end_time, int x, int y) {
    return {{"nBossId", id}, {"endTime", end_time}, {"freshPos", Value::List({x, y})}};
  }
  Value GetBossList() override {
    // The 65 seconds count from the moment the list is asked for. A panel that asked again each
    // second would never get below 00:01:05.
    return Value::List({Boss(1, 0, 3, 4), Boss(2, GetServerTime() + 65, 7, 8)});
  }
  std::string GetHelpOpenView() override { return "Boss#VIPBoss"; }
  std::string GetHelpData() override { return "2;1"; }
};
VIEW("tests/field_panel", FieldPanel);

struct FightPanel : FBFightView {
  // Static, because the panel is made by the view system and the tests have no object to set it
  // on. It keeps its value from one test to the next, so a test that changes it must put it back.
  static inline bool fights = true;
  bool GetExitNeedAlert() override { return fights; }
  Boss GetBossXY() override { return {30, 40, 9}; }
};
VIEW("tests/fight_panel", FightPanel);

struct GuardView : SceneNpcBaseView {
  GuardView() : SceneNpcBaseView(NPC_DIALOG_TYPE::WILD_BOSS) {}
  // Lists of Value count from 1, so data[3] is the third entry that GetDataByType gives, the 3 in
  // the test below.
  std::string GetTitleStr() override { return "守门人" + data[3].Str(); }
  std::string GetSub1Str() override { return std::to_string(GetOpenServerDays()); }
};
VIEW("tests/guard_view", GuardView);

struct PanelTest : testing::Test {
  Game g;
  std::string walks;
  // Puts the small panels in the place of the game's own ones, and writes down each walk to a
  // monster as "x,y:id " instead of walking.
  PanelTest() {
    Feature::AddRequire("tests/field_panel", "BossVIPFB");
    Feature::AddRequire("tests/fight_panel", "AncientBattle");
    Feature::AddRequire("tests/guard_view", "BossWildNpc");
    g.Stub(Boss::GetMosterCfg, [](int id) { return Value{{"name", "狼王" + std::to_string(id)}}; });
    g.Stub(Guaji::MoveToSceneMonster, [this](int, int x, int y, int id) {
      walks += std::to_string(x) + "," + std::to_string(y) + ":" + std::to_string(id) + " ";
    });
  }
  // Tells the panels that the role has entered a scene; 0 stands for a scene outside any dungeon.
  static void Enter(int fuben_id) {
    Object::Fire(SceneEventType::SCENE_LOADING_STATE_ENTER, 7, SceneType::Common, fuben_id);
  }
};

TEST_F(PanelTest, ShowsBossesAndTheWayToThem) {
  double left = 90;
  int fuben_id = 0;
  g.Stub(Fuben::GetLeftTime, [&] { return left; });
  g.Stub(SceneApi::GetFubenId, [&] { return fuben_id; });
  g.Open("BossVIPFB");
  EXPECT_EQ(g.Text(g.Row("phList", 1)), "狼王1|已刷新");
  g.Advance(5);
  // The 90 seconds are already there, but with dungeon 0 they must not be shown.
  EXPECT_EQ(g.Text("labTime"), "") << "of the last dungeon";
  fuben_id = 3;
  left = 30;
  g.Advance(1);
  EXPECT_EQ(g.Text("labTime"), "剩余时间：00:00:30");
  // About six seconds have gone by, so 59 or a little less is left. Only the tens are compared,
  // which leaves room for the time that opening takes.
  EXPECT_EQ(g.Text(g.Row("phList", 2)["labTime"]).substr(0, 7), "00:00:5");
  g.Role(OBJ_ATTR::ACTOR_DOMINION_POWER, 12);
  EXPECT_EQ(g.Text("labPower"), "神域体力：12");
  g.Click(g.Row("phList", 2));
  // The place and the id both come from the second boss of the list.
  EXPECT_EQ(walks, "7,8:2 ");
}

TEST_F(PanelTest, StaysInItsDungeonAndLeadsOut) {
  int left = -1;
  g.Stub(FubenMulti::SendExitReq, [&](int fuben_id) { left = fuben_id; });
  g.Open("BossVIPFB");
  // Entering the panel's own dungeon must not close it, while another one does further down. The
  // exit button sends the same number 5.
  Enter(5);
  EXPECT_TRUE(ViewManager::IsOpen("BossVIPFB"));
  g.Click("btnExit");
  g.Dialog().Ok();
  EXPECT_EQ(left, 5);
  Enter(6);
  EXPECT_FALSE(ViewManager::IsOpen("BossVIPFB"));
  g.Open("AncientBattle");  // belongs to no dungeon
  Enter(0);
  EXPECT_FALSE(ViewManager::IsOpen("AncientBattle"));
}

TEST_F(PanelTest, TheQuestionWhetherToLeaveClosesWithItsReason) {
  g.Open("AncientBattle");
  g.Click("btnExit");
  // The reason still holds, so the question has to outlast the repeated checks.
  g.Advance(2);
  EXPECT_TRUE(g.HasDialog());
  FightPanel::fights = false;
  // The reason is looked at again about once a second, so 1.5 seconds cover at least one look.
  g.Advance(1.5);
  EXPECT_FALSE(g.HasDialog());

  bool digs = true;
  g.Stub(Dig::IsInProgress, [&] { return digs; });
  g.Click("btnExit");
  // This question was asked because of the digging. A fight that begins later neither closes it
  // nor keeps it open once the digging ends. The line also restores the shared flag for the other
  // tests.
  FightPanel::fights = true;  // the next boss
  g.Advance(2);
  EXPECT_TRUE(g.HasDialog());
  digs = false;
  g.Advance(1.5);
  EXPECT_FALSE(g.HasDialog());
}

TEST_F(PanelTest, CallsTheGuildNowAndThen) {
  std::vector<std::string> calls;
  g.Stub(Guild::HaveGuild, true);
  g.Stub(Chat::SendChatMsg, [&](int, const std::string& text, const ChatSending& how) {
    EXPECT_TRUE(how.allow_repeat) << "the second call says the same";
    calls.push_back(text);
    return true;
  });
  g.Open("BossVIPFB");
  g.Click("btnHelp");
  ASSERT_EQ(calls.size(), 1u);
  EXPECT_NE(calls[0].find("{bossListViewHelp;Boss#VIPBoss;前往支援;2;1}"), std::string::npos) << calls[0];
  g.Advance(1);
  g.Click("btnHelp");
  // One second of the wait has passed and seven are left, so it is eight in all. The eight seconds
  // advanced below therefore reach past its end.
  EXPECT_EQ(g.Notices(), "7秒后才能再次求助");
  g.Advance(8);
  g.Click("btnHelp");
  EXPECT_EQ(calls.size(), 2u);
}

TEST_F(PanelTest, ShowsTheOwnerOfTheBoss) {
  SceneApi::BossOwner owner;
  int fights = 0;
  g.Stub(SceneApi::GetBossOwner, [&] { return owner; });
  g.Stub(SceneApi::AttackBossOwner, [&] { ++fights; });
  // Set before the click on the owner, who is another player, so that the role's mode allows the
  // attack.
  g.Role(OBJ_ATTR::ACTOR_PK_MODE, GameEnum::ATTACK_MODE_ALL);
  g.Open("AncientBattle");
  EXPECT_FALSE(g.Visible("grpOwner"));
  owner = {.name = "青衫客", .prof = 1, .hp = 50};
  // The panel asks for the owner again by itself; nothing tells it of the change.
  g.Advance(1);
  EXPECT_EQ(g.Text("labOwner"), "青衫客");
  EXPECT_EQ(g.N("barHp").GetPercent(), 50);
  g.Click("grpOwner");
  EXPECT_EQ(fights, 1);
  g.Click("btnBoss");
  // With no monster near to attack, the button walks to the place that GetBossXY gives.
  EXPECT_EQ(walks, "30,40:9 ") << "none is near";
}

TEST_F(PanelTest, NpcsSendTheRoleIn) {
  std::string answered;
  g.Stub(NpcTalk::GetDataByType, [](NPC_DIALOG_TYPE) {
    return Value::List({77, Value::List({"enter"}), 3});
  });
  g.Stub(NpcTalk::Answer, [&](NPC_DIALOG_TYPE kind, int choice) { answered = std::to_string(int(kind)); });
  g.Open("BossWildNpc");
  EXPECT_EQ(g.Text("labTitle"), "守门人3");
  // The view is still open and has to renew its text by itself when the day changes.
  g.Day(12);
  EXPECT_EQ(g.Text("labSub1"), "12") << "left open over midnight";
  g.Click("btnDo");
  // The answer carries the kind that the view gave to its base class when it was built.
  EXPECT_EQ(answered, std::to_string(int(NPC_DIALOG_TYPE::WILD_BOSS)));
  EXPECT_FALSE(ViewManager::IsOpen("BossWildNpc"));
}

TEST_F(PanelTest, VictoriesGoOnByThemselves) {
  int left = 0, next = 0;
  g.Stub(FubenMulti::SendExitReq, [&](int) { ++left; });
  CommonWinView1::Show({.awards = Value::List({{{"type", 0}, {"id", 276}, {"count", 5}}}),
                        .btn2 = {"下一层", ViewManager::Instance->Tie([&] { ++next; })},
                        .timeDown = 3});
  g.Advance(0.5);
  // Half a second in, the full 3 is still shown. The button is pressed by itself once the count is
  // over, at 3.5 seconds at the latest.
  EXPECT_EQ(g.Text("btn2"), "下一层（3）");
  g.Advance(3);
  EXPECT_EQ(next, 1);
  const ResultBtn go_on{"下一层", ViewManager::Instance->Tie([&] { ++next; })};
  // A timeDown of 0 goes on without the player, while leaving timeDown out, as below, waits for a
  // press.
  CommonWinView1::Show({.btn2 = go_on, .timeDown = 0});
  g.Advance(0.5);
  EXPECT_EQ(next, 2) << "at once";
  CommonWinView1::Show({.btn2 = go_on, .timeDown = 3});
  // If the count of the replaced window ran on, next would be 3 after these five seconds.
  CommonWinView1::Show({.btn2 = go_on});  // replaces the first one, and waits for the player
  g.Advance(5);
  EXPECT_EQ(g.Text("btn2"), "下一层");
  CommonWinView1::Show({});
  g.Advance(0.5);
  EXPECT_FALSE(g.Visible("grpBtn2"));
  // The first button leaves the dungeon and must not run what the second one would do.
  g.Click("btn1");
  EXPECT_EQ(left, 1);
  EXPECT_EQ(next, 2);

  CommonFailView1::Show({.ways = Value::List({1, 99})});
  g.Advance(0.5);
  EXPECT_EQ(g.Text(g.Row("phWays", 1)["labWay"]), "元宝商店");
  g.Click("btn1");
  EXPECT_EQ(left, 2);
}

}  // namespace
