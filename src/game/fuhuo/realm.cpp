// A dead role can pay to revive on the spot, or revive in town for free. After a while that happens automatically.
#include "core/require.h"
#include "game/fuhuo/death_notice.h"
#include "game/misc/api.h"
#include "net/misc_commands.h"
#include "realm/bag.h"
#include "realm/world.h"

namespace {

constexpr double kFree = 30, kLock = 3;
struct Death {
  double age = 0;
};

bool IsDead(Player& player) {
  return player.attrs[OBJ_ATTR::CREATURE_HP_L] <= 0 && player.attrs[OBJ_ATTR::CREATURE_HP_H] <= 0;
}

void Tell(Player& player, const std::string& killer) {
  player.Get<Death>().age = 0;
  SCDeathNotice notice;
  notice.killer = killer;
  const bool stands_up = player.Get<Spot>().match;  // automatically, see arena.h
  notice.free_time = stands_up ? kLock : kFree;
  notice.lock_time = kLock;
  player.Send(notice);
}

bool PayForLife(Player& player) {
  const Value config = Cfg("ReliveConfig"), stone = config["item"];
  return Pay(player, {{"type", 0}, {"id", stone["id"]}, {"count", 1}}) ||
         Pay(player, {{"type", tagAwardType::qatBindZS}, {"count", config["yuanbao"]}});
}

void OnRevive(Player& player, int kind) {
  if (!IsDead(player) || player.Get<Spot>().match) return;
  if (REALIVE_TYPE(kind) == REALIVE_TYPE::BACK_HOME)
    Revive(player);
  else if (player.Get<Death>().age >= kLock && PayForLife(player))
    Revive(player, player.Get<Spot>());
}

void Wait(Player& player, double elapsed) {
  if (IsDead(player) && !player.Get<Spot>().match && (player.Get<Death>().age += elapsed) >= kFree)
    Revive(player);
}

const Answers answers = Answers().On(MiscCmd::kRevive, &OnRevive).Update(&Wait);
// After a login with a dead role.
void TellAgain(Player& player) {
  if (IsDead(player)) Tell(player, "");
}
const WorldEvents news = WorldEvents().Died(&Tell).Entered(&TellAgain);

}  // namespace
