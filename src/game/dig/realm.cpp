// What lies buried under a boss: its corpse stays for a while, and each dig brings something, for a price.
#include <random>

#include "core/require.h"
#include "net/entity.h"
#include "net/messages/system_0.h"
#include "net/misc_commands.h"
#include "realm/bag.h"
#include "realm/world.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kKind = 1, kLies = 45, kMostDigs = 6;  // of the dig table; seconds
constexpr int64_t kFirstId = int64_t(EntityType::Monster) << 32 | 1 << 20;
constexpr int kDigs = 1 << int(EntityState::StateDig);

struct Corpse {
  Spot at;
  double age = 0;
  int digs = 0;
};
struct Graves {
  std::map<int64_t, Corpse> all;
  int64_t last_id = kFirstId;
  Tile stands;  // the role, while it digs
  std::mt19937 random{1};
};

void SetDigging(Player& player, bool digs) {
  const int state = int(player.attrs[CREATURE_STATE]);
  player.SetAttr(CREATURE_STATE, digs ? state | kDigs : state & ~kDigs);
}

// A quest goes on as soon as its boss has fallen, and leads out of that dungeon.
bool IsOfQuest(int fuben_id) {
  for (const Value& row : Cfg("QuestFubenCfg"))
    if (fuben_id && row["nFbId"].Int() == fuben_id) return true;
  return false;
}

void Bury(Player& player, Kill& kill) {
  if (!kill.is_boss || IsOfQuest(kill.at.fuben_id)) return;
  kill.lies = 1;  // then this one lies there
  Graves& graves = player.Get<Graves>();
  const int64_t id = ++graves.last_id;
  graves.all[id] = {kill.at};
  const Value row = Cfg("StdMonster")[kill.monster_id];
  SCVisibleObjEnter corpse;
  corpse.entity_type = EntityType::Monster;
  corpse.obj_id = id;
  corpse.monster_id = kill.monster_id;
  corpse.monster_type = MONSTER_TYPE::BOSS;
  corpse.all_name = row["name"].Str();
  corpse.disAppearTime = kLies;
  for (auto [key, value] : {std::pair(ENTITY_X, kill.at.at.x),
                            {ENTITY_Y, kill.at.at.y},
                            {ENTITY_DIR, 4},
                            {ENTITY_MODEL_ID, int(row["modelid"].Int())},
                            {CREATURE_MAX_HP_L, 1},
                            {ACTOR_EQUIP_WEIGHT, kKind}})
    corpse.attr.Set(key, value);
  player.Send(corpse);
}

void Vanish(Player& player, int64_t id) {
  player.Get<Graves>().all.erase(id);
  TellGone(player, id);
}

void Dig(Player& player, int64_t id) {
  Graves& graves = player.Get<Graves>();
  const auto found = graves.all.find(id);
  const Tile role = player.Get<Spot>().at;
  const Value config = Cfg("DigDeadMonsterCfg"), cfg = config["digLists"][kKind];
  const int64_t price = config["nZuanShi"].Int();
  auto is_near = [&](Tile at) { return std::max(std::abs(role.x - at.x), std::abs(role.y - at.y)) <= 2; };
  const bool pays =
      found != graves.all.end() && is_near(found->second.at.at) &&
      Pay(player, {{"type", 0}, {"id", config["nItemId"]}, {"count", cfg["needZs"].Int() / price}}, price);
  if (!pays) {
    SetDigging(player, false);
    return player.Send(MiscCmd::kDug, 0);
  }
  graves.stands = role;
  SetDigging(player, true);
  const Value finds = cfg["showDrop"];
  Give(player, finds[int(graves.random() % finds.Count()) + 1]);
  const bool is_over = ++found->second.digs >= kMostDigs;
  if (is_over) SetDigging(player, false);
  player.Send(MiscCmd::kDug, is_over ? 0 : 2);
  if (is_over) Vanish(player, id);
}

// Who walks away digs no more.
void Live(Player& player, double elapsed) {
  Graves& graves = player.Get<Graves>();
  if (int(player.attrs[CREATURE_STATE]) & kDigs && !(player.Get<Spot>().at == graves.stands))
    SetDigging(player, false);
  std::vector<int64_t> old;
  for (auto& [id, corpse] : graves.all)
    if ((corpse.age += elapsed) > kLies) old.push_back(id);
  for (int64_t id : old) Vanish(player, id);
}

const Answers answers = Answers()
                            .On(MiscCmd::kDig, &Dig)
                            .On(MiscCmd::kTurn, [](Player&, int) {})  // others see it
                            .Live(&Live);
const WorldNews news =
    WorldNews().Killed(&Bury).Entered([](Player& player) { player.Get<Graves>().all.clear(); });

}  // namespace
