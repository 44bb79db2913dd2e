/*
 * Plays the window of mounts against the local server and checks the role's look, which the server
 * changes when it accepts a ride. Presses and `Mount::SendRide` only ask, so several checks first
 * advance the clock. The tests cover level mounts, the bought mount and the cases in which the
 * role has to stay as it is.
 */
#include "feature.h"
#include "game/mount/api.h"
#include "game/mount/commands.h"
#include "realm/bag.h"
#include "realm/world.h"
#include "tests/earned.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

const Earned mount{Owns(Item(482, 2)), MountCmd::kBuy, 6};
const Earned ride{After(mount), MountCmd::kRide, 6};

struct MountTest : testing::Test {
  // Comes first, as `player` and `look` refer to what it sets up.
  Game g{{"BagCtrl", "ChatCtrl", "MountCtrl"}};
  Player& player = g.UseRealm(60);
  double& look = player.attrs[ACTOR_MOUNT_APPEARANCE];
};

TEST_F(MountTest, MountsOfTheRolesLevelCanBeRidden) {
  g.Open("Mount#Mount");
  g.Press(g.Row("phList", 3));
  EXPECT_FALSE(g.Enabled("btnDo")) << "of level 70";
  g.Press(g.Row("phList", 1));
  g.Press("btnDo");
  EXPECT_EQ(look, 1);
  g.Press("btnDo");
  EXPECT_EQ(look, 0);

  // On its way the role takes the mount that the player chose last, not the best one.
  ASSERT_TRUE(Mount::HasAnyActive());
  // Getting off sent mount 0, which leaves the last ridden mount at 1.
  Mount::SendRide();
  g.Advance(0.5);
  EXPECT_EQ(Mount::GetRideId(), 1);
  // Entering the scene is enough to take the mount away, without a request.
  Transfer(player, GetEntry(1151));
  EXPECT_EQ(look, 0) << "mounts are forbidden in the mine";
  Mount::SendRide();
  g.Advance(0.5);
  EXPECT_EQ(look, 0);
  EXPECT_NE(g.Notices(), "") << "a notice tells why";
}

TEST_F(MountTest, StaysOnFootWithoutAMount) {
  player.SetAttr(CREATURE_LEVEL, 29);
  g.Advance(0.5);
  EXPECT_FALSE(Mount::HasAnyActive());
  EXPECT_EQ(Mount::GetLv(1), 0);
  g.Recv(MountCmd::kAll, 0, 213);
  EXPECT_FALSE(Mount::HasAnyActive()) << "there is no such mount";
}

TEST_F(MountTest, AnItemUnlocksTheMountOfACelebration) {
  Feature::OpenFlushByDef("Mount#Mount", 0, "select", {{"id", 482}});  // as the item's tip does
  g.Advance(1);
  g.Press("btnDo");
  EXPECT_EQ(look, 0) << "there is no such item";
  Give(player, {{"type", 0}, {"id", 482}, {"count", 2}});
  g.Advance(3.5);
  // The first press pays one of the two items for the mount, and the next one rides it.
  g.Press("btnDo");
  EXPECT_EQ(g.Count(482), 1);
  g.Press("btnDo");
  EXPECT_EQ(look, 6);
}

TEST_F(MountTest, CannotMountOnAFlyingSword) {
  // No mount has this number, so the server's `Ride` returns without a word and the notice must
  // come from the client.
  player.SetAttr(ACTOR_MOUNT_APPEARANCE, 1901);
  g.Open("Mount#Mount");
  g.Press("btnDo");
  EXPECT_NE(g.Notices(), "");
  EXPECT_EQ(look, 1901);
  EXPECT_GT(Mount::GetRideId(), 0) << "so it doesn't mount by itself";
}

}  // namespace
