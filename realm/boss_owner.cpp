#include "realm/boss_owner.h"

#include "net/messages/system_0.h"

namespace {

struct Owners {
  std::map<int64_t, BossOwner> of_boss;
};

void SetOwner(Player& player, int64_t boss, BossOwner owner) {
  auto& owners = player.Get<Owners>().of_boss;
  std::erase_if(owners, [&](const auto& known) { return !player.Get<World>().Find(known.first); });
  SCBossAscriptionChange change;
  change.obj_id = boss;
  change.ascription = owner.name;
  change.ascriptionID = owner.id;
  player.Send(change);
  owners[boss] = std::move(owner);
}

}  // namespace

BossOwner GetOwner(Player& player, int64_t boss) {
  const auto& owners = player.Get<Owners>().of_boss;
  const auto owner = owners.find(boss);
  return owner == owners.end() ? BossOwner() : owner->second;
}

void GiveBoss(Player& player, int64_t boss, const Creature& rival) {
  SetOwner(player, boss, {rival.id, rival.name.substr(0, rival.name.find('\\'))});
}

void ClaimBoss(Player& player, int64_t boss) {
  const int64_t owner = GetOwner(player, boss).id;
  const Creature* rival = player.Get<World>().Find(owner);
  if (owner != player.role_id && !(rival && rival->hp > 0))
    SetOwner(player, boss, {player.role_id, player.name});
}

bool OwnsBoss(Player& player, int64_t boss) {
  const int64_t owner = GetOwner(player, boss).id;
  return !owner || owner == player.role_id;
}
