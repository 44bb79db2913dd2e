/*
 * Drives the team pages as a player would, by opening views and pressing nodes, then checks texts,
 * attributes and messages sent. Where the server's rules matter, UseRealm supplies a realm to
 * answer the client, and a SecondClient plays the other person. Other tests feed a single message
 * with Recv and look at the reply. Rows count from 1, and the leader's comes first in the member
 * list.
 */
#include "engine/scene/on_screen.h"
#include "game/login/commands.h"
#include "game/scene/api.h"
#include "game/setting/api.h"
#include "game/team/api.h"
#include "game/team/commands.h"
#include "net/entity.h"
#include "realm/calendar.h"
#include "tests/ask.h"
#include "tests/game.h"
#include "tests/second_client.h"
#include "ui/common/common_ctrl.h"
#include "ui/view_manager.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kSys = ProtocolIDConst::Team;

struct TeamTest : testing::Test {
  Game g{{"AvatarManager", "TeamCtrl"}};
  // Encodes one person field by field. The order and widths must match what the client reads for
  // an invitation; only the id and the name differ between calls.
  static Body Brief(int role_id, const char* name) {
    return Body(Int(role_id), Str(name), Short(100), UChar(1), Short(0), UChar(0), Str(), UChar(1), UInt(1),
                UInt(3));
  }
};

TEST_F(TeamTest, TheLeaderExpelsAndDismisses) {
  Player& player = g.UseRealm();
  SecondClient other(player.server, "故人");
  g.Open("Team#MyTeam");
  g.Press(g.Row("phList", 2));  // an empty place founds a team
  EXPECT_TRUE(Team::HasTeam());
  other.Send(kSys, 3, Str("剑客"));
  g.Open("Team#Apply");
  g.Press(g.Row("phList", 1)["btnYes"]);
  EXPECT_EQ(other.player.attrs[ACTOR_TEAM_ID], player.attrs[ACTOR_TEAM_ID]);

  g.Open("Team#MyTeam");
  const Node mate = g.Row("phList", 2);
  EXPECT_EQ(mate["labName"].GetText(), "故人");
  g.Press(mate["btnKick"]);
  g.Advance(1);
  EXPECT_EQ(other.player.attrs[ACTOR_TEAM_ID], 0);

  g.Press(g.Row("phList", 1)["btn"]);
  g.Advance(1);
  EXPECT_FALSE(Team::HasTeam());
}

TEST_F(TeamTest, ShowsTheTeamThatThePlayerHasJoined) {
  Player& player = g.UseRealm();
  SecondClient other(player.server, "故人");
  other.Send(kSys, 1, Str(player.name));
  g.Open("Team#Invite");
  g.Press(g.Row("phList", 1)["btnYes"]);
  // No button is pressed for this: answering the last invitation and gaining a team makes the
  // invitation page switch by itself.
  EXPECT_TRUE(ViewManager::IsOpen("Team#MyTeam"));
  EXPECT_EQ(g.Row("phList", 1)["labName"].GetText(), "故人");
}

TEST_F(TeamTest, TheNextMemberLeadsOnceTheLeaderHasDeletedHisRole) {
  Player& player = g.UseRealm();
  SecondClient other(player.server, "故人");
  const int64_t role_id = other.player.role_id;
  other.Send(kSys, 1, Str(player.name));
  g.Open("Team#Invite");
  g.Press(g.Row("phList", 1)["btnYes"]);
  other.player.Leave();
  // The leader first leaves the game, then logs in again and deletes the role by the id copied at
  // the start.
  other.Send(LoginCmd::kLogIn, "故人", 1);
  other.Send(LoginCmd::kDeleteRole, role_id);
  g.Advance(1);
  EXPECT_EQ(g.Row("phList", 1)["labName"].GetText(), L("Common.Me"));
  EXPECT_TRUE(g.Row("phList", 1)["labLeader"].IsVisible());
}

TEST_F(TeamTest, ACallIsAskedAboutAtOnce) {
  g.Open("Team");
  g.Recv(TeamCmd::kCall, 7, 1, 2, "故人");
  // Half a second is all the dialog gets to appear, and accepting it must send exactly one answer.
  g.Advance(0.5);
  g.Dialog().Ok();
  EXPECT_EQ(g.SentCount(TeamCmd::kFollowCall), 1);
}

TEST_F(TeamTest, AnswersInvitationsAsThePlayerHasSet) {
  SETTING_TYPE on{};
  // One setting at a time reads as true, so the cases can't mix.
  g.Stub(SettingApi::GetOneSysSetting, [&](SETTING_TYPE type) { return type == on; });
  auto answer = [&](SETTING_TYPE set) {
    on = set;
    g.Recv(kSys, 10, Brief(5, "甲"));
    // An empty body stands for no answer sent.
    return g.SentCount(kSys, 11) ? g.Sent(kSys, 11) : Body();
  };
  EXPECT_EQ(answer(SETTING_TYPE::DROP_LIGHT), Body());  // the player decides
  // The fields are the name, the answer, and whether it was given without asking the player: 1 and
  // 1 accept at once, 0 and 1 refuse at once.
  EXPECT_EQ(answer(SETTING_TYPE::AUTO_JOIN_TEAM), Body(Str("甲"), UChar(1), UChar(1)));
  EXPECT_EQ(answer(SETTING_TYPE::REFUSE_JOIN_TEAM), Body(Str("甲"), UChar(0), UChar(1)));
}

// A part higher than its line would cover the line above.
TEST_F(TeamTest, AThrowOfTheDiceTakesOneLineOfTheChat) {
  g.UseRealm();
  g.Open("Team#MyTeam");
  g.Press(g.Row("phList", 2));
  g.Open("Team#Chat");
  g.Press("btnDice");
  const Node line = g.Row("phChatList", 1);
  // A hidden part multiplies its height by 0 and so passes.
  for (const auto& part : line.As()->getChildren())
    EXPECT_LE(part->isVisible() * OnScreen(*part).height, OnScreen(*line.As()).height);
}

TEST_F(TeamTest, GrowsByPrayers) {
  Player& player = g.UseRealm();
  g.Open("Team#Sworn");
  g.Advance(1);
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  EXPECT_EQ(g.Text("labPro"), "0/50");
  g.Press(g.N("phPos2")["btnDo"]);
  // One prayer adds 50, exactly the first need, and that already allows the upgrade.
  EXPECT_EQ(g.Text("labPro"), "50/50");
  g.Press("btnDo");
  // The upgrade doesn't use up the total: 50 stays, and only the need moves on to 150.
  EXPECT_EQ(g.Text("labPro"), "50/150");
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
  auto can_pray = [&] { return g.N("phPos2")["btnDo"].IsEnabled(); };
  // With the earlier prayer these make three, the day's limit for this kind.
  for (int i = 0; i < 2; ++i) g.Press(g.N("phPos2")["btnDo"]);
  EXPECT_FALSE(can_pray());
  player.Get<ServerCalendar>().ahead += 86400;
  g.Pass(10);
  EXPECT_TRUE(can_pray()) << "each day anew";
}

TEST_F(TeamTest, PrayersBeyondTheTopLevelAreNotSold) {
  Player& player = g.UseRealm();
  int64_t spent = 0;
  // Forty days of three make 120 tries, yet the total paid is 20000, the price of 100 prayers at
  // 200; the last 20 cost nothing.
  for (int day = 0; day < 40; ++day) {
    player.Get<ServerCalendar>().ahead += 86400;
    player.BeginDay();
    for (int i = 0; i < 3; ++i) {
      // Both kinds of diamonds are added up, so it doesn't matter which one pays.
      const double had = player.attrs[ACTOR_DIAMOND] + player.attrs[ACTOR_BIND_DIAMOND];
      Ask(player, TeamCmd::kPray, 2);
      spent += int64_t(had - player.attrs[ACTOR_DIAMOND] - player.attrs[ACTOR_BIND_DIAMOND]);
    }
  }
  EXPECT_EQ(spent, 100 * 200);
  g.Open("Team#Sworn");
  g.Advance(1);
  EXPECT_FALSE(g.N("phPos2")["btnDo"].IsEnabled());
}

TEST_F(TeamTest, ThePanelInTheGodDomainCanSlideAway) {
  // One level below the 100 that teams need, so the first press is refused and the tasks stay in
  // view.
  g.UseRealm(99);
  g.Open("TaskFbCom");
  g.Press("btnTeam");
  EXPECT_EQ(g.Notices(), "组队需要达到100级");
  EXPECT_TRUE(g.Visible("grpTask"));
  g.Role(CREATURE_LEVEL, 100);
  g.Press("btnTeam");
  EXPECT_TRUE(g.Visible("labNone"));
  g.Press("btnTask");
  EXPECT_FALSE(g.Visible("grpTeam"));

  const float x = g.N("layer_root").GetPosition().x;
  g.Press("btnHide");
  EXPECT_EQ(g.N("layer_root").GetPosition().x, x - 270);
  g.Press("btnShow");
  EXPECT_EQ(g.N("layer_root").GetPosition().x, x);
  // Showing the panel in the middle of its slide must bring it back to x itself, not to a place
  // counted from where it was caught.
  g.Click("btnHide");
  g.Advance(0.1);
  g.Press("btnShow");  // while it still moves
  EXPECT_EQ(g.N("layer_root").GetPosition().x, x);

  // The scene events are fired by hand, without a real change of scene: the view opens for
  // GodDomain and closes for Common.
  auto enter = [](SceneType type) { Object::Fire(SceneEventType::SCENE_LOADING_STATE_ENTER, 7, type, 0); };
  enter(SceneType::GodDomain);
  EXPECT_TRUE(ViewManager::IsOpen("TaskFbCom"));
  enter(SceneType::Common);
  EXPECT_FALSE(ViewManager::IsOpen("TaskFbCom"));
}

TEST_F(TeamTest, AChatMessageStaysInTheInputWithoutATeam) {
  g.Open("Team#Chat");
  g.N("inputText").SetText("集合");
  g.Click("btnSend");
  // No realm runs here, so the refusal comes from the client itself.
  EXPECT_EQ(g.Notices(), L("Chat.NoTeam"));
  EXPECT_EQ(g.N("inputText").GetText(), "集合");
}

}  // namespace
