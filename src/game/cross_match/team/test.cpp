/*
 * Runs teams of three and of five through their pages and messages, mostly as a player would press
 * the buttons. Some tests start a local realm that answers requests, others hand the client its
 * messages with Recv and look at what it sent or shows. Both arenas share the steps of ArenaTeam,
 * so the first test repeats one scenario for each of them. Requests and their answers need game
 * time, which is why checks follow a g.Advance or g.Pass.
 */
#include "game/chat/api.h"
#include "game/cross_match/team/teams_cc.h"
#include "realm/people.h"
#include "tests/event_pages.h"
#include "tests/game.h"
#include "tests/second_client.h"

namespace {

constexpr int kSys = ProtocolIDConst::CrossServer;

struct ArenaTeams : testing::Test {
  // Has to stay the first member: members are initialised in order, and the references below
  // dereference singletons once the game has been set up.
  Game g{{"AvatarManager", "CrossMatchCtrl"}};
  CrossMatchTeamCC& three = *CrossMatchTeamCC::Instance;
  Cross5V5TeamCC& five = *Cross5V5TeamCC::Instance;

  // One entry of the team list in message 32, where the number of entries goes in front as a
  // Short.
  static Body Team(int id, const char* name, int people) {
    return Body(UInt(id), Str(name), UChar(people), UInt(0));
  }
  void Applies(int id, const char* name = "甲") {
    g.Recv(kSys, 33, UInt(id), Str(name), UChar(1), UChar(0), UInt(5));
  }
  // Joins the names without a separator, so one comparison checks both who is listed and in which
  // order.
  static std::string Names(const std::vector<PersonPtr>& people) {
    std::string names;
    for (const PersonPtr& who : people) names += who->name;
    return names;
  }
};

// Both arenas go through the same steps, with their own messages.
TEST_F(ArenaTeams, AreFoundedJoinedAndLeft) {
  Player& player = g.UseRealm();
  SecondClient other(player.server, "故人");
  const struct {
    ArenaTeam& team;
    std::function<int()> count_news;  // messages about members that the other client got
  } arenas[] = {{three, [&] { return other.Count(ArenaTeamCmd::kMembersOfThree); }},
                {five, [&] { return other.Count(ArenaTeamCmd::kMembersOfFive); }}};
  for (const auto& [team, count_news] : arenas) {
    SCOPED_TRACE(team.GetConfig().page);
    // Both kinds of diamonds are added up, as the price may come out of either.
    const double diamonds =
        player.attrs[OBJ_ATTR::ACTOR_BIND_DIAMOND] + player.attrs[OBJ_ATTR::ACTOR_DIAMOND];
    team.SendCreate();
    // The second request goes out before the first is answered, and the price must still be paid
    // once.
    team.SendCreate();
    g.Advance(0.5);
    EXPECT_EQ(player.attrs[OBJ_ATTR::ACTOR_BIND_DIAMOND] + player.attrs[OBJ_ATTR::ACTOR_DIAMOND],
              diamonds - team.GetPrice());
    ASSERT_TRUE(team.IsLeader());

    other.Send(team.GetConfig().numbers.join, player.role_id);
    g.Open(team.GetConfig().apply_view);
    // Two Chinese characters take three bytes each in UTF-8, so the first 6 bytes are the whole
    // name.
    EXPECT_EQ(g.Text(g.Row("phList", 1)["richDesc"]).substr(0, 6), "故人");
    g.Press(g.Row("phList", 1)["btnYes"]);
    EXPECT_EQ(Names(team.GetMyTeam()), "剑客故人");
    EXPECT_EQ(count_news(), 1);
    g.Open(team.GetConfig().page + "#MyTeam");
    g.Press("phPos2");
    const auto& menu = UiInstanceMgr::Instance->GetPersonMenu(PersonMenu::List);
    // The last item of the menu asks to expel the mate. Nothing may change until the dialog is
    // confirmed, hence a count of 2 before Ok and 1 after it.
    g.Press(menu.GetRootNode()->getChildren().back().get());
    EXPECT_EQ(team.GetMyTeamCount(), 2) << "a second tap on the mate would expel him";
    g.Dialog().Ok();
    g.Advance(0.5);
    EXPECT_EQ(team.GetMyTeamCount(), 1);

    // Pass may also end because its time is up, so the condition is asserted again afterwards.
    g.Pass(60, [&] { return !team.GetApplies().empty(); });
    ASSERT_FALSE(team.GetApplies().empty()) << "townsfolk look for a team";
    team.SendDismiss();
    g.Advance(0.5);
    EXPECT_FALSE(team.HasTeam());
    EXPECT_TRUE(team.GetApplies().empty()) << "nobody could answer them";

    team.SendGetAllTeam();
    g.Advance(0.5);
    // Has to be an ASSERT, since the next step takes element 0 of this list.
    ASSERT_EQ(Names(team.GetOtherTeams()), "青衫客");
    EXPECT_TRUE(team.SendJoin(team.GetOtherTeams()[0]->role_id));
    g.Advance(0.5);
    EXPECT_EQ(team.GetMyTeamCount(), 3);
    EXPECT_FALSE(team.IsLeader());
    EXPECT_EQ(Names(team.GetOtherTeams()), "") << "the own one";
    team.SendExit();
    g.Advance(0.5);
    EXPECT_FALSE(team.HasTeam());
  }
}

TEST_F(ArenaTeams, PagesFollowTheTeam) {
  Player& player = g.UseRealm();
  g.Recv(kSys, 46, Char(1));
  g.Open("CrossMatch3V3#Team");
  const auto tab = [] { return GetTab("CrossMatch3V3#Team#MyTeam"); };
  EXPECT_FALSE(tab().IsVisible());
  g.Press("btnCreate");
  g.Dialog().Ok();
  g.Advance(1);
  // The player has a team by now, so founding another and joining one must both be refused with a
  // notice.
  g.Press("btnCreate");
  g.Press(g.Row("phList", 1)["btnDo"]);
  for (const char* refusal : {"CrossMatchTeam.Tip3", "CrossMatchTeam.Tip5"})
    EXPECT_NE(g.Notices().find(L(refusal)), std::string::npos) << refusal;
  g.Press(tab());
  EXPECT_TRUE(g.Visible("btnDismiss"));
  EXPECT_FALSE(g.Visible("btnExit"));
  std::vector<int> said;
  // The comma operator records the channel and then reports success to the caller.
  g.Stub(Chat::SendChatMsg,
         [&](int channel, const std::string&, const ChatSending&) { return said.push_back(channel), true; });
  g.Press("phPos2");  // a free place
  const auto& menu = UiInstanceMgr::Instance->GetPersonMenu(PersonMenu::List);
  ASSERT_TRUE(menu.IsOpen());
  g.Press(menu.GetRootNode()->getChildren().back().get());
  EXPECT_EQ(said, std::vector{int(CHANNEL_TYPE::WORLD)});
  g.Advance(1);
  EXPECT_FALSE(g.Enabled("btnInvite"));

  // Another leader takes over while the page is open.
  ASSERT_TRUE(three.IsLeader());
  // Two members follow. The record of 甲 comes first and starts with 1, the player's starts with 0,
  // and the open page then has to swap btnDismiss for btnExit.
  g.Recv(kSys, 31, UChar(2), UChar(1), UInt(7), Str("甲"), UInt(1), UInt(1), UChar(1), UChar(0), Int(0),
         UChar(0), UInt(player.role_id), Str("剑客"), UInt(1), UInt(1), UChar(1), UChar(0), Int(0));
  g.Advance(0.5);
  EXPECT_FALSE(g.Visible("btnDismiss"));
  EXPECT_TRUE(g.Visible("btnExit"));
  g.Recv(kSys, 35);
  g.Advance(0.5);
  EXPECT_TRUE(Feature::IsOpenByDef("CrossMatch3V3#Team#AllTeam"));
  EXPECT_FALSE(Feature::IsOpenByDef("CrossMatch3V3#Team#MyTeam"));
}

TEST_F(ArenaTeams, WarnBeforeATeamIsFoundedTooLate) {
  g.Open("CrossMatch3V3#Team#AllTeam");
  for (const bool fights : {false, true}) {
    constexpr int kMonday = 10, kFriday = 14;
    // The loop takes noon of a Monday, without a warning, and then of a Friday, with one. Cancel
    // at its end keeps the player without a team for the next round.
    g.Time(TimeUtil::GetTime({.year = 2026, .month = 8, .day = fights ? kFriday : kMonday, .hour = 12}));
    g.Press("btnCreate");
    const Node root = g.Dialog().root;
    EXPECT_EQ(Game::Text(root).find(L("CrossMatchTeam.TooLate")) != std::string::npos, fights);
    g.Dialog().Cancel();
    g.Advance(1);
  }
}

TEST_F(ArenaTeams, AsksOnlyTeamsWithRoom) {
  g.Recv(kSys, 46, Char(1));
  g.Open("CrossMatch3V3#Team");
  g.Recv(kSys, 32, Short(4), Team(1, "三", 3), Team(2, "一", 1), Team(3, "二", 2), Team(4, "壹", 1));
  g.Advance(0.5);
  // Teams with fewer members come first and equal ones keep the order of the message: 1, 1, 2, 3.
  // Row 4 is therefore the full team, which must not be asked, and row 3 is the team with id 3.
  EXPECT_EQ(Names(three.GetOtherTeams()), "一壹二三");
  g.Press(g.Row("phList", 4)["btnDo"]);
  EXPECT_EQ(g.SentCount(ArenaTeamCmd::kThree.join), 0);
  g.Press(g.Row("phList", 3)["btnDo"]);
  EXPECT_EQ(g.Sent(kSys, 19), Body(UInt(3)));

  const int before = g.SentCount(ArenaTeamCmd::kThree.ask_teams);
  g.Press("btnRefresh");
  EXPECT_FALSE(g.Enabled("btnRefresh"));
  g.Advance(5.5);
  EXPECT_TRUE(g.Enabled("btnRefresh"));
  EXPECT_EQ(g.SentCount(ArenaTeamCmd::kThree.ask_teams), before + 1);
}

TEST_F(ArenaTeams, KeepTheLastFiftyRequests) {
  // With 51 different requests the oldest is dropped, so id 2 is in front. Asking again as 51
  // under another name neither adds an entry nor renames the old one.
  for (int id = 1; id <= 51; ++id) Applies(id);
  Applies(51, "乙");
  ASSERT_EQ(three.GetApplies().size(), 50u);
  EXPECT_EQ(three.GetApplies().front()->role_id, 2);
  EXPECT_EQ(three.GetApplies().back()->name, "甲");
}

TEST_F(ArenaTeams, RecruitWithPauses) {
  int said = 0;
  // The stub reports failure, yet the second call after 29 seconds must stay silent: the pause
  // runs from the attempt. At 30.5 seconds the next one goes out.
  g.Stub(Chat::SendChatMsg, [&](int, const std::string&, const ChatSending&) { return ++said, false; });
  three.DoInvite(CHANNEL_TYPE::GUILD);
  g.Advance(29);
  three.DoInvite(CHANNEL_TYPE::WORLD);
  EXPECT_EQ(said, 1);
  five.DoInvite(CHANNEL_TYPE::GUILD);
  EXPECT_EQ(said, 2) << "each arena counts for itself";
  g.Advance(1.5);
  three.DoInvite(CHANNEL_TYPE::GUILD);
  EXPECT_EQ(said, 3);
}

TEST_F(ArenaTeams, OfFiveRiseThroughStagesRanksAndStars) {
  // Expected stage, rank and stars. Level 9 has 8 stars before its own: 8 / 9 + 1 = 1, 8 / 3 % 3 +
  // 1 = 3 and 8 % 3 + 1 = 3. Level 10 opens the next stage, and 200 is cut to 45.
  const struct {
    int level;
    std::vector<int> at;
  } cases[] = {{0, {1, 1, 0}},  {1, {1, 1, 1}},  {3, {1, 1, 3}},  {4, {1, 2, 1}},  {9, {1, 3, 3}},
               {10, {2, 1, 1}}, {44, {5, 3, 2}}, {45, {5, 3, 3}}, {200, {5, 3, 3}}};
  for (const auto& [level, at] : cases) {
    const FiveLevel now = FiveLevel::Of(level);
    EXPECT_EQ(std::vector({now.stage, now.rank, now.stars}), at) << level;
  }
  EXPECT_EQ(Cross5V5TeamCC::FormatStageDesc(10, true), "白银1段1星");
  EXPECT_EQ(Cross5V5TeamCC::GetDuanRes(3, 2), "ry_dw_hj2");
  EXPECT_EQ(Cross5V5TeamCC::GetStageAttr(0)[1]["value"].Int(), 0);
  EXPECT_GT(Cross5V5TeamCC::GetStageAttr(45)[1]["value"].Int(),
            Cross5V5TeamCC::GetStageAttr(9)[1]["value"].Int());
}

}  // namespace
