/*
 * Checks the window of offline earnings in two ways. OfflineTest replaces the tower's functions
 * with stubs and fires the events by hand, to test the threshold and that a login shows the window
 * once. AwayTest plays against the realm: it wins a layer, loses the connection, moves the
 * calendar on and claims what the tower earned.
 */
#include "game/training_room/api.h"
#include "game/welfare/api.h"
#include "realm/fights.h"
#include "realm/world.h"
#include "tests/boot/played_client.h"

namespace {

struct OfflineTest : testing::Test {
  Game g{{"BagCtrl", "ShopCtrl", "OfflineCtrl"}};
  int asked = 0;
  OfflineTest() {
    g.Stub(TrainingRoom::SendQueryProfit, [this] { ++asked; });
    g.Stub(TrainingRoom::curLayer, 12);
    g.Stub(Explore::offlineTime, int64_t(3700));
  }
  static bool IsOpen() { return Feature::IsOpenByDef("ExpAward"); }
  static void Earn(int64_t count) {
    // The entry has to be of ExpMore's type, or CheckShow would pass over it whatever its count.
    Object::Fire(TrainingRoom::EventOfflineProfit,
                 Value::List({{{"type", 1}, {"id", 0}, {"count", count}, {"privilegeCount", 0}}}));
  }
};

TEST_F(OfflineTest, ShowsTheEarningsOncePerLoginIfTheyAreEnough) {
  const int64_t least = Cfg("TrainingRoomCfg")["ExpMore"]["count"].Int();
  // One below the least must keep the window closed even after all three messages. Exactly the
  // least must open it.
  for (int64_t count : {least - 1, least}) {
    Object::Fire(LoginEventType::RECV_MAIN_ROLE_INFO);
    Object::Fire(Explore::EXPLORE_DATA);
    Earn(count);
    g.Advance(0.5);
    // The second round opens without EventUpdate, as the controller still holds the layer from the
    // first round.
    if (count == least) break;
    Object::Fire(TrainingRoom::EventUpdate);
    g.Advance(0.5);
    EXPECT_FALSE(IsOpen());
  }
  EXPECT_EQ(asked, 2);
  ASSERT_TRUE(IsOpen());
  EXPECT_NE(g.Text("richGain").find(std::to_string(least)), std::string::npos) << g.Text("richGain");
  bool claimed = false;
  g.Stub(TrainingRoom::SendGetProfit, [&] { claimed = true; });
  g.Press("btnDo");
  EXPECT_TRUE(claimed);
  EXPECT_FALSE(IsOpen());
  // The earnings of the second login have already been taken in, so this event finds no raised
  // flag.
  Earn(least);
  g.Advance(0.5);
  EXPECT_FALSE(IsOpen()) << "until the role comes back again";
  // This login waits for earnings again. None are fired, so the old ones must not reopen the
  // window.
  Object::Fire(LoginEventType::RECV_MAIN_ROLE_INFO);  // back from a cross server
  Object::Fire(Explore::EXPLORE_DATA);
  Object::Fire(TrainingRoom::EventUpdate);
  g.Advance(0.5);
  EXPECT_FALSE(IsOpen()) << "that has been claimed";
}

// With the tower's real earnings and the time measured by the server.
struct AwayTest : PlayedClient {
  static Creature* FindGuard(Player& player) {
    // Gives null until the player is inside a fuben with a boss, which lets Until poll it.
    for (Creature& who : player.Get<World>().creatures)
      if (player.Get<Spot>().fuben_id && who.is_boss) return &who;
    return nullptr;
  }
  void WinALayer() {
    StartOnNet();
    ASSERT_TRUE(IsInScene()) << logged;
    Server().Recv(MsgType(ProtocolIDConst::Misc2, 51), "");
    ASSERT_TRUE(Until([&] { return FindGuard(Server()); }));
    // The blow is meant to fell the guard at once, so that the layer counts as won.
    Strike(Server(), *FindGuard(Server()), 1e9);
    Wait(1);
  }
};

TEST_F(AwayTest, EarningsOfTheTowerAreClaimedAfterTheReturn) {
  WinALayer();
  if (HasFatalFailure()) return;
  realm.game.DropAll();
  ASSERT_TRUE(Reads("自动连接中"));
  // Three hours pass while the client is disconnected, and the window must name them.
  Calendar().ahead += 3 * 3600;
  ASSERT_TRUE(IsOpen("ExpAward")) << logged;
  EXPECT_NE(Find("ExpAward", "richTime").GetText().find("3小时"), std::string::npos)
      << Find("ExpAward", "richTime").GetText();
  const auto grown = [&] {
    // Pairs compare the level first, so a rise in level counts as growth even if the experience
    // starts again lower: (11, 50) is above (10, 900).
    return std::pair(Server().attrs[OBJ_ATTR::CREATURE_LEVEL], Server().attrs[OBJ_ATTR::ACTOR_EXP_L]);
  };
  const auto before = grown();
  Press("ExpAward", "btnDo");
  EXPECT_TRUE(Until([&] { return grown() > before; }));
}

}  // namespace
