// Corpses of bosses at the local server: they stay for a while, and each dig costs something and brings an
// item.
#include "core/monster_table.h"
#include "core/require.h"
#include "game/dig/types.h"
#include "game/dungeon/api.h"
#include "net/entity.h"
#include "net/messages/system_0.h"
#include "net/messages/system_9.h"
#include "net/misc_commands.h"
#include "realm/bag.h"
#include "realm/dungeon.h"
#include "realm/fights.h"
#include "realm/people.h"
#include "realm/world.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kCorpseTime = 45;  // seconds until it disappears
constexpr double kMoment = 3;    // seconds that it stays at least after each dig, for the next one
constexpr int kDiggingBit = 1 << int(EntityState::StateDig);

struct Corpse {
  Spot at;
  int monster_id = 0;
  int kind = 0;  // row of digLists
  int visit = 0;
  double age = 0;
  int digs = 0;
};
struct Graves {
  std::map<int64_t, Corpse> all;
  Tile stands;  // the role, while it digs
};

bool IsDigging(Player& player) { return int(player.attrs[CREATURE_STATE]) & kDiggingBit; }

void SetDigging(Player& player, bool digs) {
  const int state = int(player.attrs[CREATURE_STATE]);
  player.SetAttr(CREATURE_STATE, digs ? state | kDiggingBit : state & ~kDiggingBit);
}

// In these towers the role moves on to the next boss at once, so there are no corpses.
bool LeadsOn(int fuben_id) {
  return fuben_id == FubenID::TrainingRoom1 || fuben_id == FubenID::GOD_GRAIN_PALACE;
}

int GetKind(int level) {
  int kind = 0, reached = 0;
  for (const Value& row : Cfg("DigDeadMonsterCfg")["digLists"])
    if (++kind; level >= row["needLev"].Int()) reached = kind;
  return reached;
}

void Show(Player& player, int64_t id, const Corpse& lies) {
  const Value row = FindMonster(lies.monster_id);
  SCVisibleObjEnter corpse;
  corpse.entity_type = EntityType::Monster;
  corpse.obj_id = id;
  corpse.monster_id = lies.monster_id;
  corpse.monster_type = MONSTER_TYPE::BOSS;
  corpse.all_name = row["name"].Str();
  corpse.disAppearTime = kCorpseTime - int(lies.age);
  for (auto [key, value] : {std::pair(ENTITY_X, lies.at.at.x),
                            {ENTITY_Y, lies.at.at.y},
                            {ENTITY_DIR, 4},
                            {ENTITY_MODEL_ID, int(row["modelid"].Int())},
                            {CREATURE_MAX_HP_L, 1},
                            {ACTOR_EQUIP_WEIGHT, lies.kind}})
    corpse.attr.Set(key, value);
  player.Send(corpse);
}

void Bury(Player& player, Kill& kill) {
  if (!kill.is_boss || LeadsOn(kill.at.fuben_id)) return;
  kill.body_time = 1;  // seconds until the corpse to dig at replaces it
  const int64_t id = NewId(player, EntityType::Monster);
  Show(player, id,
       player.Get<Graves>().all[id] = {kill.at, kill.monster_id, GetKind(kill.level), GetVisit(player)});
}

// The corpses are still there after a lost link or a revival on the spot. A change of the scene removes them, and so does
// the next layer of a tower, whose scene is the same.
void ShowAgain(Player& player) {
  auto& corpses = player.Get<Graves>().all;
  std::erase_if(corpses, [&](const auto& corpse) {
    return corpse.second.at.scene_id != player.Get<Spot>().scene_id ||
           corpse.second.visit != GetVisit(player);
  });
  for (const auto& [id, corpse] : corpses) Show(player, id, corpse);
  if (IsDigging(player)) SetDigging(player, false);
}

// In the lower left corner, behind windows. Finds other than items are diamonds.
void TellFind(Player& player, const Value& find) {
  constexpr int kDiamonds = 19;
  const Value item = ItemRow(find["type"].Int() ? kDiamonds : int(find["id"].Int()));
  SCSystemMsg news;
  news.tips_type = tagTipmsgType::ttTipmsgWindow;
  news.content = "挖到" + item["name"].Str() + "×" + std::to_string(find["count"].Int());
  player.Send(news);
}

void Vanish(Player& player, int64_t id) {
  player.Get<Graves>().all.erase(id);
  TellGone(player, id);
}

void Dig(Player& player, int64_t id) {
  Graves& graves = player.Get<Graves>();
  const auto found = graves.all.find(id);
  const Tile role = player.Get<Spot>().at;
  const Value config = Cfg("DigDeadMonsterCfg"),
              cfg = found == graves.all.end() ? Value() : config["digLists"][found->second.kind];
  const Value spade{{"type", 0}, {"id", config["nItemId"]}};
  const DigPrice price = GetDigPrice(cfg, 1, Count(player, spade));
  auto is_near = [&](Tile at) { return std::max(std::abs(role.x - at.x), std::abs(role.y - at.y)) <= 2; };
  const bool pays = IsAlive(player) && found != graves.all.end() && is_near(found->second.at.at) &&
                    player.Spend(price.diamonds) &&
                    Pay(player, {{"type", 0}, {"id", config["nItemId"]}, {"count", price.items}});
  if (!pays) {
    SetDigging(player, false);
    return player.Send(MiscCmd::kDug, 0);
  }
  found->second.age = std::min(found->second.age, kCorpseTime - kMoment);
  graves.stands = role;
  SetDigging(player, true);
  const Value finds = cfg["showDrop"], find = finds[++found->second.digs];
  Give(player, find);
  TellFind(player, find);
  player.Send(MiscCmd::kDug, 2);
  if (found->second.digs < int(finds.Count())) return;
  SetDigging(player, false);
  Vanish(player, id);
}

// A role that walks away stops digging.
void Update(Player& player, double elapsed) {
  Graves& graves = player.Get<Graves>();
  if (IsDigging(player) && !(player.Get<Spot>().at == graves.stands)) SetDigging(player, false);
  std::vector<int64_t> old;
  for (auto& [id, corpse] : graves.all)
    if ((corpse.age += elapsed) > kCorpseTime) old.push_back(id);
  for (int64_t id : old) Vanish(player, id);
}

const Answers answers = Answers()
                            .On(MiscCmd::kDig, &Dig)
                            .On(MiscCmd::kTurn, [](Player&, int) {})  // only other players would see it
                            .Update(&Update);
const WorldEvents news = WorldEvents().Killed(&Bury).Entered(&ShowAgain);

}  // namespace
