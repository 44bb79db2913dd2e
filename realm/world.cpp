/*
 * Keeps the creatures around each player, tells clients about them, and passes game events to the
 * features that registered for them. Every player has a World of his own, whose creatures are sent
 * to him alone, except servants (those with serves.power), which players nearby see too. Messages
 * therefore go through Show, which picks the receivers by the Spot of each player. Creatures are
 * built by the Make functions, get their id and are announced in World::Add, and leave through
 * World::Remove. Event handlers are shared by all players and are called in the order of their
 * registration.
 */
#include "realm/world.h"

#include <cmath>

#include "core/game_math.h"
#include "core/monster_table.h"
#include "core/require.h"
#include "net/messages/system_0.h"
#include "realm/boss_owner.h"
#include "realm/claims.h"
#include "realm/cross.h"
#include "realm/people.h"
#include "realm/strength.h"

using enum OBJ_ATTR::Key;

// --- events ---

namespace {
template <class F>
using CallsOf = std::vector<std::function<F>>;
struct Handlers {
  CallsOf<void(Player&, Kill&)> killed;
  CallsOf<void(Player&)> entered;
  CallsOf<void(Player&, const std::string&)> died;
  CallsOf<std::optional<Spot>(Player&)> homes;
  CallsOf<void(Player&, const Creature&)> gathered;
  CallsOf<bool(Player&, const Creature&, const std::string&)> talked;
  CallsOf<void(Player&, const std::string&, int, int)> did;
  CallsOf<void(Player&, const NewName&)> renamed;
  CallsOf<void(Player&, Person&)> deleted;
};
// Features register from static objects in other files, whose order of initialisation isn't fixed.
// A local static exists from the first call on, whichever file comes first.
Handlers& GetHandlers() {
  static Handlers handlers;
  return handlers;
}
// Values are passed by reference, so a handler of a Kill sees what earlier handlers have changed
// in it.
template <class F, class... A>
void Tell(Player& player, const CallsOf<F>& calls, A&... values) {
  for (const auto& call : calls) call(player, values...);
}
}  // namespace

WorldEvents& WorldEvents::Killed(std::function<void(Player&, Kill&)> call) {
  GetHandlers().killed.push_back(std::move(call));
  return *this;
}
WorldEvents& WorldEvents::Entered(std::function<void(Player&)> call) {
  GetHandlers().entered.push_back(std::move(call));
  return *this;
}
WorldEvents& WorldEvents::Died(std::function<void(Player&, const std::string&)> call) {
  GetHandlers().died.push_back(std::move(call));
  return *this;
}
WorldEvents& WorldEvents::Home(std::function<std::optional<Spot>(Player&)> call) {
  GetHandlers().homes.push_back(std::move(call));
  return *this;
}
WorldEvents& WorldEvents::Gathered(std::function<void(Player&, const Creature&)> call) {
  GetHandlers().gathered.push_back(std::move(call));
  return *this;
}
WorldEvents& WorldEvents::Talked(std::function<bool(Player&, const Creature&, const std::string&)> call) {
  GetHandlers().talked.push_back(std::move(call));
  return *this;
}
WorldEvents& WorldEvents::Did(Deed call) {
  GetHandlers().did.push_back(std::move(call));
  return *this;
}
WorldEvents& WorldEvents::Renamed(std::function<void(Player&, const NewName&)> call) {
  GetHandlers().renamed.push_back(std::move(call));
  return *this;
}
WorldEvents& WorldEvents::Deleted(std::function<void(Player&, Person&)> call) {
  GetHandlers().deleted.push_back(std::move(call));
  return *this;
}

void WorldEvents::TellKilled(Player& player, Kill& kill) { Tell(player, GetHandlers().killed, kill); }
void WorldEvents::TellEntered(Player& player) { Tell(player, GetHandlers().entered); }
void WorldEvents::TellDied(Player& player, const std::string& killer) {
  Tell(player, GetHandlers().died, killer);
}
void WorldEvents::TellGathered(Player& player, const Creature& thing) {
  Tell(player, GetHandlers().gathered, thing);
}
// The first handler that returns a spot decides, and later ones aren't asked. The town is used if
// none does.
Spot WorldEvents::AskHome(Player& player) {
  for (const auto& call : GetHandlers().homes)
    if (const auto home = call(player)) return *home;
  return GetTown(player);
}
// Stops at the first handler that returns true, so a handler must return false for NPCs that
// aren't its own, or it would hide them from the features after it. The result is false if nobody
// answered.
bool WorldEvents::TellTalked(Player& player, const Creature& npc, const std::string& function) {
  return std::ranges::any_of(GetHandlers().talked,
                             [&](const auto& call) { return call(player, npc, function); });
}
void WorldEvents::TellDid(Player& player, const std::string& deed, int of, int total) {
  // Counted before the handlers run, so they find a total that includes this deed.
  player.Get<Deeds>().count[deed]++;
  Tell(player, GetHandlers().did, deed, of, total);
}
void WorldEvents::TellRenamed(Player& player, const NewName& name) {
  Tell(player, GetHandlers().renamed, name);
}
void WorldEvents::TellDeleted(Player& player, Person& who) { Tell(player, GetHandlers().deleted, who); }

// --- other players ---

static std::vector<Player*> WhoIsNear(Player& player) {
  std::vector<Player*> others = People::Others(player);
  const auto& made_up = player.server->Get<MadeUpPlayers>().all;
  others.insert(others.end(), made_up.begin(), made_up.end());
  std::erase_if(others, [&player, here = player.Get<Spot>()](Player* other) {
    const Spot& there = other->Get<Spot>();
    // Outside of a match, a role in a fuben neither sees others nor is seen, even if the scene is
    // the same. With equal, non-zero values of `match` the fuben doesn't matter, so two roles in
    // match 3 and the same scene see each other.
    const bool is_alone = !here.match && (there.fuben_id || here.fuben_id);
    return other == &player || there.scene_id != here.scene_id || there.match != here.match || is_alone;
  });
  return others;
}

// Hiding works in one direction: a hidden player has no witnesses, but Appear still shows him the
// others, as it uses WhoIsNear.
std::vector<Player*> Witnesses(Player& player) {
  return player.Get<Spot>().is_hidden ? std::vector<Player*>() : WhoIsNear(player);
}

void Show(Player& player, const BaseProtocolStruct& msg) {
  player.Send(msg);
  for (Player* other : Witnesses(player)) other->Send(msg);
}

// Creatures that aren't servants exist only in the world of this player, and other clients would
// not know their id.
void Show(Player& player, const Creature& who, const BaseProtocolStruct& msg) {
  who.serves.power ? Show(player, msg) : player.Send(msg);
}

static SCVisibleObjEnterRole Describe(Player& player) {
  SCVisibleObjEnterRole role;
  role.obj_id = player.role_id;
  role.all_name = GetNames(player, People::Me(player));
  role.name_color = 0xffffffff;
  for (auto [key, value] : player.attrs) role.attr.Set(key, value);
  role.attr.Set(ENTITY_X, player.Get<Spot>().at.x);
  role.attr.Set(ENTITY_Y, player.Get<Spot>().at.y);
  role.attr.Set(ENTITY_DIR, 4);
  return role;
}

static std::map<int, double> Attrs(const Creature& who) {
  std::map<int, double> attrs = {{ENTITY_X, who.at.x},        {ENTITY_Y, who.at.y},
                                 {ENTITY_DIR, who.dir},       {ENTITY_MODEL_ID, who.kind},
                                 {CREATURE_HP_L, who.hp},     {CREATURE_MAX_HP_L, who.max_hp},
                                 {CREATURE_LEVEL, who.level}, {CREATURE_MOVE_SPEED, who.step},
                                 {CREATURE_ATTACK_SPEED, 800}};
  // The creature's own attributes come last and replace the defaults above, such as the model id
  // that Make reads from the table in place of the kind.
  for (auto [key, value] : who.attrs) attrs[key] = value;
  return attrs;
}

static SCVisibleObjEnter Describe(Player& player, const Creature& who) {
  SCVisibleObjEnter creature;
  creature.entity_type = int(who.type);
  creature.obj_id = who.id;
  creature.all_name = who.name;
  creature.name_color = who.is_boss ? 0xffffb74d : 0xffff8a80;
  creature.monster_id = creature.npc_id = who.kind;
  creature.monster_type = int(who.is_boss ? MONSTER_TYPE::BOSS : MONSTER_TYPE::COMMON);
  creature.belongGuildID = who.guild;
  // The assignment is intended: any id other than zero marks a tomb, and its type replaces the one
  // set from is_boss.
  if ((creature.boss_id = who.tomb_of)) creature.monster_type = int(MONSTER_TYPE::Tomb);
  const BossOwner owner = GetOwner(player, who.id);
  creature.ascription = owner.name;
  creature.ascriptionID = owner.id;
  if (who.serves.power) creature.owner_obj_id = player.role_id;
  if (who.type == EntityType::Hero) creature.monster_race = int(EntityType::Humanoid);
  for (auto [key, value] : Attrs(who)) creature.attr.Set(key, value);
  return creature;
}

// Works in one direction: shows `other` and his servants to `player`. Appear calls it twice for
// each pair, once each way.
static void Meet(Player& player, Player& other) {
  if (other.Get<Spot>().is_hidden) return;
  player.Send(Describe(other));
  if (player.Get<Spot>().match) return;  // pets stay outside
  for (const Creature& who : other.Get<World>().creatures)
    if (who.serves.power) player.Send(Describe(other, who));
}

void Appear(Player& player) {
  for (Player* other : WhoIsNear(player)) Meet(*other, player), Meet(player, *other);
}

// Renames in two ways. A person with a player is announced to him and his witnesses, followed by
// his servants, whose names contain his. Anyone else may stand as a copy in the world of each
// player, so the copies are changed and announced one by one.
void ShowNames(Player& player, const Person& who) {
  SCChangeName change;
  change.obj_id = who.id;
  change.name = GetNames(player, who);
  if (who.player) {
    Show(*who.player, change);
    for (Creature& servant : who.player->Get<World>().creatures) {  // named "战宠\\剑客"
      // Without a backslash, find gives npos, and adding 1 makes it 0, which skips the servant. In
      // "Pet\Ann" the backslash is at 3, so owner is 4: "Pet\" stays and the new name follows.
      const size_t owner = servant.name.find('\\') + 1;
      if (!servant.serves.power || !owner) continue;
      change.obj_id = servant.id;
      change.name = servant.name = servant.name.substr(0, owner) + who.name;
      Show(*who.player, change);
    }
    return;
  }
  for (const Person* other : People::All(player)) {  // each player sees his own copy of the townsfolk
    Creature* seen = other->player ? other->player->Get<World>().Find(who.id) : nullptr;
    if (!seen) continue;
    // The stored copy changes too, as TellAll describes creatures from it later.
    seen->name = change.name;
    seen->attrs[ACTOR_GUILD_ID] = who.Attr(ACTOR_GUILD_ID);
    other->Send(change);
    Change(*other->player, *seen, ACTOR_GUILD_ID, who.Attr(ACTOR_GUILD_ID));
  }
}

// Call this while Spot still holds the place that the player leaves, because Witnesses finds the
// receivers by it. Servants must be named one by one, as each has its own id in the other clients.
void Vanish(Player& player) {
  for (Player* other : Witnesses(player)) {
    TellGone(*other, player.role_id);
    for (const Creature& who : player.Get<World>().creatures)
      if (who.serves.power) TellGone(*other, who.id);
  }
}

// --- creatures ---

static void Tell(Player& player, const Creature& who) {
  if (who.serves.power && player.Get<Spot>().match) return;  // pets stay outside
  // Townsfolk are creatures here, but are sent with the message for roles, like real players.
  if (who.type == EntityType::Role) {
    SCVisibleObjEnterRole role;
    role.obj_id = who.id;
    role.all_name = who.name;
    role.name_color = 0xffffffff;
    for (auto [key, value] : Attrs(who)) role.attr.Set(key, value);
    return player.Send(role);
  }
  Show(player, who, Describe(player, who));
}

// `worth` replaces the level only in the calculation of strength; the level that is shown stays
// that of the table. A row in RealmMonsters replaces single values, and the formulas fill in the
// rest. At level 1 this gives a common monster 700 HP and a boss 12.5 times as many, 8750.
static Creature Make(int kind, Tile at, bool is_boss, int worth = 0) {
  const Value known = FindMonster(kind), fights = Cfg("RealmMonsters")[kind];
  const int level = int(known["level"].Int(1));
  const Strength usual = (is_boss ? GetBossStrength : GetMonsterStrength)(worth ? worth : level);
  const double hp = fights["hp"].Num(usual.hp);
  return {.type = EntityType::Monster,
          .kind = kind,
          .name = known["name"].Str(),
          .home = at,
          .at = at,
          .level = level,
          .hp = hp,
          .max_hp = hp,
          .attack = fights["attack"].Num(usual.attack),
          .defence = fights["defence"].Num(usual.defence),
          .exp = fights["exp"].Int(int64_t(usual.exp)),
          .rage = is_boss ? kRage.stronger : 0,
          .is_boss = is_boss,
          .attrs = {{ENTITY_MODEL_ID, double(known["modelid"].Int(kind))}}};
}

Creature MakeMonster(int kind, Tile at) { return Make(kind, at, bool(Cfg("RealmMonsters")[kind]["isBoss"])); }
Creature MakeBoss(int kind, Tile at) { return Make(kind, at, true); }
Creature MakeGuard(Player& player, int kind, Tile at, int level) {
  // World::Add would otherwise lower the HP of the guard to what a boss of the same kind had left.
  player.Get<Wounds>().left.erase(kind);
  Creature guard = Make(kind, at, true, level);
  // Zero makes ScheduleRespawn ignore it, so a guard that is defeated stays away.
  guard.respawn_time = 0;
  guard.rage = 0;  // its level makes it strong enough
  return guard;
}

Creature* World::Find(int64_t id) {
  for (Creature& creature : creatures)
    if (creature.id == id) return &creature;
  return nullptr;
}

namespace {
struct Ids {  // unique in all players' worlds, as other players see servants
  int64_t last = 0;
};
}  // namespace

// The type fills the upper 32 bits and a counter shared by all types the lower ones: type 2 and
// count 5 give 8589934597.
int64_t NewId(Player& player, EntityType type) {
  return int64_t(type) << 32 | ++player.server->Get<Ids>().last;
}

Creature& World::Add(Player& player, Creature creature) {
  // An NPC has the same id each time the player enters the scene.
  if (creature.type == EntityType::Npc)
    creature.id = int64_t(creature.type) << 32 | creature.kind;
  else if (!creature.id)
    creature.id = NewId(player, creature.type);
  // A boss that has defeated the role returns with the HP it had left, while max_hp stays: with
  // 3000 of 8750 left it starts at 3000. Wounds are stored by kind, so a new id doesn't heal it.
  const auto& wounds = player.Get<Wounds>().left;
  if (const auto wound = wounds.find(creature.kind); creature.is_boss && wound != wounds.end())
    creature.hp = std::min(creature.hp, wound->second);
  creature.comes_with_scene = is_entering;
  // Announced last, since the message is built from the id and HP that are settled above.
  Tell(player, creatures.emplace_back(std::move(creature)));
  return creatures.back();
}

void World::TellAll(Player& player) const {
  for (const Creature& who : creatures) Tell(player, who);
}

void World::Open(Player& player, Door door) {
  doors.push_back(std::move(door));
  SCSpecialEntity special;
  // The lower half of the id is the place of the door in the list, counted from 1, so the first
  // door has index 0 and number 1.
  special.obj_id = int64_t(EntityType::Transfer) << 32 | int64_t(doors.size());
  special.model_id = 1;
  special.pos_x = doors.back().at.x;
  special.pos_y = doors.back().at.y;
  special.name = doors.back().name;
  player.Send(special);
}

void World::Remove(Player& player, int64_t id) {
  const auto who = std::ranges::find(creatures, id, &Creature::id);
  if (who == creatures.end()) return;
  SCVisibleObjLeave leave;
  leave.obj_id = id;
  // The message must go out before the erase, because Show reads the creature to choose the
  // receivers.
  Show(player, *who, leave);
  creatures.erase(who);
}

// Takes a copy, so the original can be removed from the world. Nothing returns in a fuben, or with
// a respawn time of zero or less.
void World::ScheduleRespawn(Player& player, Creature who) {
  if (who.respawn_time <= 0 || player.Get<Spot>().fuben_id) return;
  if (IsFree({player.Get<Spot>().scene_id, who.home})) who.at = who.home;  // else where it was last
  if (who.type != EntityType::Role) who.id = 0;                            // townsfolk keep their ids
  // This is the full HP, but World::Add may lower it again for a boss with wounds.
  who.hp = who.max_hp;
  respawns.emplace_back(who.respawn_time, std::move(who));
}

void TellGone(Player& player, int64_t obj_id) {
  SCVisibleObjLeave leave;
  leave.obj_id = obj_id;
  player.Send(leave);
}

// Only tells the clients: the caller has to store the value in the creature himself, as ShowNames
// does, or the next description would bring back the old one.
void Change(Player& player, const Creature& who, int key, double value) {
  SCEntityAttrChange change;
  change.obj_id = who.id;
  change.attr_list = {{UChar(key), value}};
  Show(player, who, change);
}

// Moves by one tile. If that tile isn't free, it returns false, changes nothing and sends nothing.
bool Step(Player& player, Creature& who, int dir) {
  const auto [x, y] = GameMath::GetPosByDirAndStep(who.at.x, who.at.y, dir, 1);
  if (!IsFree(Spot{player.Get<Spot>().scene_id, {x, y}})) return false;
  who.at = {x, y};
  who.dir = GameMath::GetRightDirection(dir);
  // `step` is in milliseconds and `next_step` in seconds: 800 becomes 0.8.
  who.next_step = who.step / 1000.0;
  SCObjMove move;
  move.obj_id = who.id;
  move.pos_x = x;
  move.pos_y = y;
  Show(player, who, move);
  return true;
}

// Unlike Step, this doesn't check whether the tile is free and doesn't delay the next step, so the
// caller must choose a suitable tile.
void Place(Player& player, Creature& who, Tile at) {
  who.at = at;
  SCMomentMove place;
  place.obj_id = who.id;
  place.pos_x = at.x;
  place.pos_y = at.y;
  place.dir = who.dir;
  Show(player, who, place);
}
