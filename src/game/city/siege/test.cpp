/*
 * Plays whole sieges against the local server and checks both what the server stores and what the
 * windows show. SiegeTest replaces the client's scene by direct transfers and strikes, while
 * SiegeWay runs a real scene to test walking and selecting. Both start at 20.1, which is 20:06,
 * while a siege is on. Passing time drives the updates, so each action is followed by a wait
 * before its effect is checked.
 */
#include "game/city/siege/siege.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "realm/fights.h"
#include "tests/activity_game.h"

namespace {

constexpr int kPalace = 1452;

struct SiegeTest : ActivityGame {
  SiegeTest() : ActivityGame({"MiscCC", "CityHegemonyCtrl", "ActivitySBKCC", "ChatCtrl"}) { TurnTo(20.1); }
  // Needs a player with a guild, since others don't get the panel. The assertion leaves only this
  // helper; the calling test would go on.
  void GoThere() {
    g.Open("CityHegemony");
    g.Press("btnGo");
    g.Pass(1);
    ASSERT_TRUE(IsOpen("ActSBKOpt"));
  }
  // Strikes the first living creature of the kind with more damage than it can bear. The loop
  // stops there, as the strike may change the list. The 3 seconds let the server act on the death
  // and tell the client.
  void StrikeDown(int kind) {
    for (Creature& who : player.Get<World>().creatures)
      if (who.kind == kind && who.hp > 0) {
        Strike(player, who, 1e6);
        break;
      }
    g.Pass(3);
  }
};

TEST_F(SiegeTest, IsWonByTheGuildWithTheFlagBeforeTheThrone) {
  JoinGuild();
  GoThere();
  EXPECT_NE(g.Text("richOccupy").find(L("Common.No")), std::string::npos) << g.Text("richOccupy");
  // The one door is that of the city itself; the way into the palace is added behind it later.
  EXPECT_TRUE(player.Get<World>().doors.size() == 1 && g.Visible("btnGo")) << "the gate is shut";
  // One tile before the gate, within the 2 tiles at which the notice comes.
  player.Get<Spot>().at = {30, 46};
  g.Pass(1);
  EXPECT_EQ(g.Notices(), "击破城门才能进入皇宫") << "once";
  const std::string before = g.Text("phGuilds");
  WorldEvents::TellDid(player, "beat");
  g.Pass(3);
  EXPECT_NE(g.Text("phGuilds"), before);
  StrikeDown(14510);
  ASSERT_EQ(player.Get<World>().doors.size(), 2u);
  // The door to the palace was opened last, so it has index 1.
  Transfer(player, player.Get<World>().doors[1].to);
  g.Pass(1);
  ASSERT_EQ(player.Get<Spot>().scene_id, kPalace);
  EXPECT_TRUE(IsOpen("ActSBKOpt")) << "the palace belongs to it";
  // The client's scene doesn't follow the transfer here, so its id is set by hand and the event
  // makes the panel read it.
  g.Stub(SceneApi::GetSceneId, kPalace);
  Object::Fire(SceneEventType::SCENE_LOADING_STATE_QUIT);
  EXPECT_FALSE(g.Visible("btnGo"));
  StrikeDown(443);
  EXPECT_NE(g.Text("richOccupy").find(People::Me(player).guild), std::string::npos) << g.Text("richOccupy");

  g.Press("btnRank");
  EXPECT_NE(g.Text("phList").find(player.name), std::string::npos);
  Feature::CloseViewByDef("ActRankPoint");

  // Clears the default owner, so that a name found after the siege must come from its result.
  player.server->Get<CityOwner>().guild = "";
  // Waits longer than the 600 seconds of a siege, but stops as soon as the result is shown.
  g.Pass(650, [] { return IsOpen("ActSBKResult"); });
  g.Advance(1);
  const std::string owner = player.server->Get<CityOwner>().guild;
  EXPECT_FALSE(owner.empty());
  EXPECT_NE(g.Text("richRank1").find(owner), std::string::npos) << g.Text("richRank1");
  g.Pass(20);
  ExpectGone({"ActSBKOpt", "ActSBKAward", "ActSBKResult"});
  EXPECT_EQ(player.Get<Spot>().scene_id, kTown.scene_id);
}

TEST_F(SiegeTest, ShowsTheCityToRolesWithoutAGuild) {
  g.Open("CityHegemony");
  g.Press("btnGo");
  g.Pass(1);
  // The role is let into the city, but takes no part.
  EXPECT_EQ(player.Get<Spot>().scene_id, 1451);
  EXPECT_EQ(g.Notices(), "加入行会后才能参加");
  ExpectGone({"ActSBKOpt"});
}

// The first siege of a server gives twice as much as the others.
TEST_F(SiegeTest, PaysTheLeaderOfTheWinnersMost) {
  constexpr int kSword = 904;
  JoinGuild();
  // The mask has one bit for each post, so the post is the number of the shift.
  player.SetAttr(OBJ_ATTR::ACTOR_SOCIAL_MASK, 1 << int(SOCIAL_MASK_DEF::GUILD_LEADER));
  // On this day of the server the first siege takes place, which has awards of its own.
  player.Get<ServerCalendar>().SetOpenDays(4);
  GoThere();
  Transfer(player, GetEntry(kPalace));
  // Taking the flag this late leaves under half a minute until the result, in which the guild must
  // keep it.
  g.Pass(570);  // nearly to its end
  StrikeDown(443);
  // Counted just before the end, so that only the awards of the result make the difference.
  const int64_t before = g.Count(kSword);
  g.Pass(60, [] { return IsOpen("ActSBKResult"); });
  g.Advance(1);
  ASSERT_EQ(player.server->Get<CityOwner>().guild, People::Me(player).guild);
  EXPECT_EQ(g.Count(kSword), before + 4);

  constexpr int kTitle = 14;
  // The server looks for the leader's title every 10 seconds, so by now it has been given and can
  // be put on.
  g.Pass(10);
  player.Recv(MsgType(ProtocolIDConst::Title, 2), Body(UChar(1), UChar(kTitle)).Bytes());  // puts it on
  EXPECT_EQ(player.attrs[OBJ_ATTR::ACTOR_CURRENT_HEAD_TITLE], kTitle);
}

TEST_F(SiegeTest, EndsForRolesThatGoElsewhere) {
  Transfer(player, GetEntry(1451));
  g.Advance(0.5);
  EXPECT_EQ(g.Notices(), "加入行会后才能参加");
  ExpectGone({"ActSBKOpt"});
  Transfer(player, kTown);
  JoinGuild();
  GoThere();
  Transfer(player, kTown);
  ExpectGone({"ActSBKOpt", "ActSBKAward"});
  GoThere();
  // A role that loses its place in the guild drops out just like one that leaves the scene.
  Ask(player, GuildCmd::kSetPosition, player.role_id, 0);
  ExpectGone({"ActSBKOpt", "ActSBKAward"});
  // 21:30, when the siege is over: entering the city no longer opens anything.
  TurnTo(21.5);
  Transfer(player, GetEntry(1451));
  ExpectGone({"ActSBKOpt", "ActSBKAward"});
}

struct SiegeWay : ActivityGame {
  SiegeWay() : ActivityGame(InScene({"CityHegemonyCtrl", "ActivitySBKCC", "ChatCtrl"})) { TurnTo(20.1); }
};

TEST_F(SiegeWay, LeadsThroughTheGateOnceItIsBroken) {
  constexpr int kGate = 47;
  JoinGuild();
  Transfer(player, GetEntry(1451));
  g.Pass(2);
  // Waits for the palace for at most 25 seconds. While the gate stands, the whole time passes and
  // the role stays before it.
  auto go = [&] {
    g.Press("btnGo");
    g.Pass(25, [&] { return player.Get<Spot>().scene_id == kPalace; });
  };
  go();
  const Tile before = player.Get<Spot>().at;
  // The role must have come close to the gate, to a row from 43 to 47, but not past it.
  EXPECT_TRUE(before.y > kGate - 5 && before.y <= kGate) << before.x << "," << before.y;
  EXPECT_EQ(Scene::Instance->GetMainRole()->GetLogicPos(), before) << "the server has put the role back";
  // The gate is known by is_passive, which the server sets when it places it.
  Creature& gate = *std::ranges::find(player.Get<World>().creatures, true, &Creature::is_passive);
  Object::Fire(ObjectEventType::BE_SELECT, Scene::Instance->GetObjectByObjId(gate.id), "scene");
  g.Pass(3);
  EXPECT_LT(gate.hp, gate.max_hp) << "it can be reached";
  Strike(player, gate, 1e6);
  // Time for the server to open the door before the second walk.
  g.Pass(1);
  go();
  EXPECT_EQ(player.Get<Spot>().scene_id, kPalace);
}

}  // namespace
