// Mounts at the local server. Other players see them.
#include "game/mount/commands.h"
#include "game/mount/types.h"
#include "realm/bag.h"
#include "realm/people.h"
#include "realm/world.h"

using enum OBJ_ATTR::Key;

namespace {

struct Mounts {
  uint32_t opened = 0;  // bought mounts, a bit each
  int last = 0;         // the one ridden last
};

bool Has(Player& player, int mount) {
  return GetMountLevel(mount, int(player.attrs[CREATURE_LEVEL])) > 0 ||
         (mount < 32 && player.Get<Mounts>().opened >> mount & 1);
}

void Tell(Player& player) {
  const Mounts& mounts = player.Get<Mounts>();
  player.Send(MountCmd::kAll, mounts.opened, mounts.last);
}

bool MayRide(Player& player) {
  for (const Value& scene : Cfg("CLIENT_GAME_GLOBAL_CFG")["banMountScene"])
    if (scene.Int() == player.Get<Spot>().scene_id) return false;
  return true;
}

// Not while the role is on a flying sword, which has to be put away first.
void Ride(Player& player, int mount) {
  const int look = int(player.attrs[ACTOR_MOUNT_APPEARANCE]);
  if ((look && !IsMountLook(look)) || (mount && !Has(player, mount))) return;
  const bool may = !mount || MayRide(player);
  if (may)
    player.SetAttr(ACTOR_MOUNT_APPEARANCE, mount);
  else
    Notice(player, "此处无法骑乘，请离开后再试");
  if (!mount) return;
  player.Get<Mounts>().last = mount;
  Tell(player);
}

void Buy(Player& player, int mount) {
  const Value row = Cfg("MountCfg")[mount];
  if (!row || row["needLev"] || Has(player, mount) || !Pay(player, {{"id", row["item"]}, {"count", 1}}))
    return;
  player.Get<Mounts>().opened |= uint32_t(1) << mount;
  Tell(player);
}

const Answers answers = Answers().Enter(&Tell).On(MountCmd::kRide, &Ride).On(MountCmd::kBuy, &Buy);

const WorldEvents news = WorldEvents().Entered([](Player& player) {
  if (IsMountLook(int(player.attrs[ACTOR_MOUNT_APPEARANCE])) && !MayRide(player))
    player.SetAttr(ACTOR_MOUNT_APPEARANCE, 0);
});

}  // namespace
