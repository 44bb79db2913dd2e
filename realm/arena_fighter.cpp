/*
 * Lets a Player that no client controls fight in a match, with the looks of a Person and a share
 * of another player's strength. Enter puts it on the server's list and into view; from then on
 * Update looks for a foe and hands at most one encoded request per call to the player's own Recv,
 * as if a client had sent it. The server's list holds the address of the Player inside, so the
 * object must stay where it is, and Remove must run before it is destroyed.
 */
#include "realm/arena_fighter.h"

#include <cmath>

#include "core/game_math.h"
#include "net/messages/system_1.h"
#include "net/messages/system_5.h"
#include "net/role_body.h"
#include "realm/fights.h"
#include "realm/strength.h"

using enum OBJ_ATTR::Key;

// Copies the strength of `as`, times `share`. All three kinds of attack are as strong as that of its
// profession.
static void MakeAsStrong(Player& player, Player& as, double share) {
  for (int key : {ACTOR_CIRCLE, CREATURE_LEVEL}) player.attrs[key] = as.attrs[key];
  // Rounded down: a share of 0.8 turns 1234 into 987. Level and circle above are copied whole.
  for (int key :
       {ACTOR_BATTLE_POWER, CREATURE_MAX_HP_L, CREATURE_PHYSICAL_DEFENCE_MAX, CREATURE_MAGIC_DEFENCE_MAX})
    player.attrs[key] = std::floor(as.attrs[key] * share);
  player.attrs[CREATURE_HP_L] = player.attrs[CREATURE_MAX_HP_L];
  constexpr int kLeast[] = {CREATURE_PHYSICAL_ATTACK_MIN, CREATURE_MAGIC_ATTACK_MIN,
                            CREATURE_WIZARD_ATTACK_MIN},
                kMost[] = {CREATURE_PHYSICAL_ATTACK_MAX, CREATURE_MAGIC_ATTACK_MAX,
                           CREATURE_WIZARD_ATTACK_MAX};
  // The last digit of the profession chooses the attack to copy: 12 gives 2 and so index 1, the
  // magic one. A digit of 0 counts as 1, and digits above 3 count as 3.
  const size_t own = size_t(std::clamp(int(as.attrs[ACTOR_PROF]) % 10, 1, 3) - 1);
  for (size_t i = 0; i < std::size(kLeast); ++i) {
    player.attrs[kLeast[i]] = std::floor(as.attrs[kLeast[own]] * share);
    player.attrs[kMost[i]] = std::floor(as.attrs[kMost[own]] * share);
  }
}

Person& MadeUpFighter::Invent(Server& server, const std::string& name, int prof) {
  constexpr int kServer = 4000;  // no real player is from there
  const int sex = int(server.GetRandom()() % 2);
  Person& who = People::Add(server, kServer, name);
  who.is_made_up = true;
  who.attrs = {{ENTITY_MODEL_ID, GetRoleBody(prof, sex)},
               {ACTOR_WEAPON_APPEARANCE, prof},
               {ACTOR_PROF, prof},
               {ACTOR_SEX, sex}};
  return who;
}

// It doesn't own the server's memory, as that owns it.
MadeUpFighter::MadeUpFighter(Player& like, Person& who, double share, int camp, bool is_duel)
    : player_([](int, const Body&) {}, std::shared_ptr<Server>(std::shared_ptr<void>(), like.server.get())),
      is_invented_(!who.is_townsman) {
  player_.role_id = who.id;
  player_.name = who.name;
  player_.attrs = {
      {ENTITY_ID, who.id}, {ACTOR_CAMP, camp + 1}, {CREATURE_ATTACK_SPEED, 1000}, {CREATURE_MOVE_SPEED, 350}};
  for (int key : {ENTITY_MODEL_ID, ACTOR_WEAPON_APPEARANCE, ACTOR_PROF, ACTOR_SEX})
    player_.attrs[key] = who.Attr(key);
  // Has to follow the assignment of attrs above, which replaces the whole map.
  MakeAsStrong(player_, like, share);
  if (is_duel) {
    Fights& fights = player_.Get<Fights>();
    // Stays 0 outside a duel, and Update then leaves fights.deals alone.
    deals_ = fights.Between(kRival.least, kRival.most);
    fights.takes_least = kRival.takes_least;
    fights.takes = kRival.takes;
    player_.Get<Passives>().of_line["Duel"] = {{.percent = kRival.more}};
  }
  if (is_invented_) who.attrs = player_.attrs;
}

MadeUpFighter::~MadeUpFighter() { player_.role_id = 0; }  // skips Player::Leave: it never entered

void MadeUpFighter::Enter(const Spot& at) {
  player_.Get<Spot>() = at;
  player_.server->Get<MadeUpPlayers>().all.push_back(&player_);
  Appear(player_);
}

void MadeUpFighter::Revive(const Spot& at) {
  Vanish(player_);
  player_.Get<Spot>() = at;
  player_.attrs[CREATURE_HP_L] = player_.attrs[CREATURE_MAX_HP_L];
  Appear(player_);
}

// Strikes the nearest enemy from beside it: in front of it or behind it one fighter would hide the other.
void MadeUpFighter::Update(const std::vector<Player*>& fighters, double elapsed) {
  const Tile at = player_.Get<Spot>().at;
  Player* foe = nullptr;
  auto far = [&](Player* other) { return Distance(other->Get<Spot>().at, at); };
  for (Player* other : fighters)
    if (other->attrs[ACTOR_CAMP] != player_.attrs[ACTOR_CAMP] && IsAlive(*other) &&
        (!foe || far(other) < far(foe)))
      foe = other;
  Fights& fights = player_.Get<Fights>();
  fights.next_attack -= elapsed;
  rests_ -= elapsed;
  if (!foe || !IsAlive(player_)) return;
  // The goal is on the side it comes from, in a row that depends on its id: from x 10 towards a
  // foe at (14, 20), id 7 gives the row offset 7 % 3 - 1 = 0 and so the goal (13, 20).
  const Tile target = foe->Get<Spot>().at,
             goal{target.x + (at.x < target.x ? -1 : 1), target.y + int(player_.role_id % 3) - 1};
  // Two fighters who both want to stand below the other would otherwise walk on for ever.
  const bool is_beside = far(foe) <= 1 && at.x != target.x;
  if (rests_ <= 0 && !is_beside) {
    // A speed of 350 allows one step every 0.35 seconds.
    rests_ = player_.attrs[CREATURE_MOVE_SPEED] / 1000;
    const int dir = DirTo(at, goal);
    // Tries the straight way first, then turns of one and two directions to both sides. If all
    // five tiles are taken it goes on to the blow, and the next try waits for rests_.
    for (int turn : {0, 1, -1, 2, -2}) {
      const auto [x, y] = GameMath::GetPosByDirAndStep(at.x, at.y, dir + turn, 1);
      if (!IsFree({player_.Get<Spot>().scene_id, {x, y}})) continue;
      CSMoveReq step;
      step.pos_x = at.x;
      step.pos_y = at.y;
      step.dir = GameMath::GetRightDirection(dir + turn);
      // A step ends the call, so it doesn't move and strike in the same one.
      return player_.Recv(step.msg_type, step.Encode().Bytes());
    }
  }
  if (far(foe) > 1 || fights.next_attack > 0) return;
  if (deals_) fights.deals = deals_ * fights.Between(0.9, 1.1);
  CSNearAttackReq blow;
  blow.obj_id = foe->role_id;
  player_.Recv(blow.msg_type, blow.Encode().Bytes());
}

void MadeUpFighter::Remove(Server& server) {
  std::erase(server.Get<MadeUpPlayers>().all, &player_);
  // A townsman stays among the people after the match.
  if (is_invented_) People::Remove(server, player_.role_id);
}
