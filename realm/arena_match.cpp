/*
 * Carries one match from the seating of its fighters to everyone's way home. Start fills
 * `fighters`, and Advance counts `left` down through Ready, Fight and End, deciding early once
 * fewer than two camps have someone left. Decide fixes the result and calls the kind's callbacks,
 * and Dissolve clears the match and sets is_over. Whoever leaves before the decision keeps his
 * entry in `fighters` with has_left set, so his points still count in the queries at the end.
 */
#include "realm/arena_match.h"

#include "core/common_const.h"
#include "realm/dungeon.h"
#include "realm/fight_mode.h"
#include "realm/fights.h"

using enum OBJ_ATTR::Key;

static constexpr const char* kPlace = "arena";

// --- participants ---

const Arena::Fighter* Arena::Match::Find(int64_t id) const {
  // From the end: a fighter who has left may come back to watch.
  const auto found =
      std::find_if(fighters.rbegin(), fighters.rend(), [id](const Fighter& one) { return one.id == id; });
  // The pointer holds only until the next push_back to `fighters`, which may move the entries.
  return found == fighters.rend() ? nullptr : &*found;
}
Arena::Fighter* Arena::Running::Find(int64_t role) { return const_cast<Fighter*>(Match::Find(role)); }

std::vector<Player*> Arena::Running::GetClients(Server& server) const {
  std::vector<Player*> clients;
  for (const Fighter& fighter : fighters) {
    // One who left and came back to watch has two entries; the older one is skipped here, so he is
    // listed once.
    const Person* who = fighter.is_made_up || fighter.has_left ? nullptr : People::Find(server, fighter.id);
    if (who && who->player && who->player->Get<Spot>().match == id) clients.push_back(who->player);
  }
  return clients;
}

std::vector<Player*> Arena::Running::GetFighters(Server& server) {
  std::vector<Player*> all = GetClients(server);
  std::erase_if(all, [](Player* player) { return player->Get<Spot>().is_hidden; });
  for (MadeUpFighter& fighter : made_up_) all.push_back(&fighter.Get());
  return all;
}

// `who` must be the entry inside `fighters`, not a copy, as the loop counts the mates before it by
// walking up to its address.
Spot Arena::Running::GetPlace(const Fighter& who) const {
  const Config& config = kind->config;
  const Tile first = config.camps.front(), last = config.camps.back(),
             middle{(first.x + last.x) / 2, (first.y + last.y) / 2};  // where spectators see most
  const int camp = who.camp;
  Spot spot{config.scene_id, camp < 0 ? middle : config.camps[size_t(camp)], config.fuben_id, id, camp < 0};
  if (camp >= 0) {  // mates stand in a column, so that none hides another
    // The third of a camp has two mates before him and gets row -3; the sixth gets row 0 again,
    // and FindFree settles his tile. Mates who left are counted too, so a fighter's row stays the
    // same during the match.
    constexpr int kRows[] = {0, 3, -3, 6, -6};
    size_t mates = 0;
    for (const Fighter* mate = fighters.data(); mate != &who; ++mate) mates += mate->camp == camp;
    spot.at.y += kRows[mates % std::size(kRows)];
  }
  spot.at = FindFree(spot);
  return spot;
}

void Arena::Running::SetMode(Player& player) const {
  const bool fights = state == Fight && !player.Get<Spot>().is_hidden;
  FightMode::Set(player, kPlace, fights ? GameEnum::ATTACK_MODE_CAMP : GameEnum::ATTACK_MODE_PEACE);
}

void Arena::Running::TakeSeat(Player& player) const {
  ArenaSeat& seat = player.Get<ArenaSeat>();
  // Only the first seat notes the camp: one who left the fight and returns to watch may still wear
  // the match's camp, which mustn't replace his own.
  if (!seat.match) seat.camp = player.attrs[ACTOR_CAMP];
  seat.match = id;
}

void Arena::Running::GiveBackSeat(Player& player) {
  FightMode::Reset(player, kPlace);
  player.SetAttr(ACTOR_CAMP, std::exchange(player.Get<ArenaSeat>(), {}).camp);
}

void Arena::Running::Leave(int64_t role) {
  // After the decision, leaving no longer changes who won.
  if (Fighter* fighter = Find(role); fighter && state != End) fighter->has_left = true;
}

// --- the start ---

// One of the arena's rivals that isn't in the match yet, or a nameless one.
Arena::Rival Arena::Running::PickRival(Player& like) const {
  auto& random = like.server->GetRandom();
  const int prof = 1 + int(random() % 3);
  std::vector<Rival> rivals;
  if (kind->config.rivals) rivals = kind->config.rivals(like);
  std::erase_if(rivals, [&](const Rival& rival) {
    return std::ranges::find(fighters, rival.name, &Fighter::name) != fighters.end();
  });
  if (rivals.empty()) return {"无名侠客", prof};
  const Rival& rival = rivals[random() % rivals.size()];
  return {rival.name, rival.prof ? rival.prof : prof};
}

void Arena::Running::MakeUp(Player& like, int camp, Person* townsman) {
  if (!townsman) {
    const Rival rival = PickRival(like);
    townsman = &MadeUpFighter::Invent(like, rival.name, rival.prof);
  }
  // The entry comes first, because GetPlace below needs it in `fighters`.
  fighters.push_back({.id = townsman->id,
                      .name = townsman->name,
                      .prof = int(townsman->Attr(ACTOR_PROF)),
                      .camp = camp,
                      .is_made_up = true});
  MadeUpFighter& fighter =
      made_up_.emplace_back(like, *townsman, kind->config.strength, camp, kind->config.size == 1);
  SetMode(fighter.Get());
  fighter.Enter(GetPlace(fighters.back()));
}

void Arena::Running::Start(Server& server, std::vector<std::vector<int64_t>> roles,
                           const std::function<bool(Person&)>& can_come) {
  left = kind->config.ready;
  const int camps = int(kind->config.camps.size());
  roles.resize(size_t(camps));
  std::vector<Player*> clients;
  for (int camp = 0; camp < camps; ++camp)
    for (int64_t role : roles[size_t(camp)]) {
      Person* who = People::Find(server, role);
      if (!who || who->is_townsman) continue;
      const bool comes = can_come(*who);
      // One who can't come still holds his place: with size 3, one who comes and one who doesn't
      // leave room for a single made-up fighter.
      fighters.push_back({.id = role,
                          .name = who->name,
                          .prof = int(who->Attr(ACTOR_PROF)),
                          .camp = camp,
                          .has_left = !comes});
      // can_come may only accept roles who are online, since the player is dereferenced below.
      if (comes) clients.push_back(who->player);
    }
  // If nobody comes, the first player in the game sets the strength, so at least one must be
  // there.
  Player& like = clients.empty() ? *People::InGame(server).front() : *clients.front();
  for (int camp = 0; camp < camps; ++camp) {
    for (int64_t role : roles[size_t(camp)])
      if (Person* who = People::Find(server, role); who && who->is_townsman) MakeUp(like, camp, who);
    while (std::ranges::count(fighters, camp, &Fighter::camp) < kind->config.size)
      MakeUp(like, camp, nullptr);
  }
  for (Player* player : clients) {
    const int camp = Find(player->role_id)->camp;
    // Must come before the camp is overwritten, as it notes the old one.
    TakeSeat(*player);
    player->SetAttr(ACTOR_CAMP, camp + 1);
    player->SetAttr(CREATURE_HP_L, player->attrs[CREATURE_MAX_HP_L]);
    GoToDungeon(*player, GetPlace(*Find(player->role_id)), left);
  }
}

void Arena::Running::Watch(Player& player) {
  fighters.push_back(
      {.id = player.role_id, .name = player.name, .prof = int(player.attrs[ACTOR_PROF]), .camp = -1});
  TakeSeat(player);
  GoToDungeon(player, GetPlace(fighters.back()), left);  // he may have left the fight before
}

// --- the course of a match ---

void Arena::Running::TellPhase(Player& player) const {
  SetMode(player);
  // While the match is getting ready the time covers the fight, too: with 4 seconds left and a
  // fight of 180 it is 184.
  SetDungeonTime(player, left + (state == Ready ? kind->config.fight : 0));
  kind->CallIfSet(kind->phase, player, *this);
  if (state != Ready) kind->CallIfSet(kind->scored, player, *this);
}

void Arena::Running::Begin(Server& server, State next, double seconds) {
  // Set before the calls below, which read it.
  state = next;
  left = seconds;
  for (MadeUpFighter& fighter : made_up_) SetMode(fighter.Get());
  for (Player* player : GetClients(server)) TellPhase(*player);
}

void Arena::Running::Score(Player& player, int Fighter::*count, int points) {
  Fighter* fighter = state == Fight && !player.Get<Spot>().is_hidden ? Find(player.role_id) : nullptr;
  if (!fighter) return;
  ++(fighter->*count);
  fighter->points += points;
  for (Player* one : GetClients(player)) kind->CallIfSet(kind->scored, *one, *this);
}

void Arena::Running::StandUp(Server& server, double elapsed) {
  constexpr double kLies = 3;
  for (Player* player : GetFighters(server)) {
    if (IsAlive(*player)) continue;
    double& lies = fallen_[player->role_id];
    if ((lies += elapsed) < kLies) continue;
    lies = 0;
    const Spot at = GetPlace(*Find(player->role_id));
    const auto fighter =
        std::ranges::find(made_up_, player, [](MadeUpFighter& made_up) { return &made_up.Get(); });
    fighter == made_up_.end() ? Revive(*player, at) : fighter->Revive(at);
  }
}

void Arena::Running::Decide(Server& server) {
  constexpr double kAtOnce = 100;
  // More than kLies, so all the fallen stand up now, whenever they fell.
  StandUp(server, kAtOnce);
  // From here on Leave and Score change nothing, so the callbacks see the same result.
  state = End;
  kind->CallIfSet(kind->decided, server, *this);
  // Runs over a copy, so that a callback may change `fighters`. Fighters who are offline or have
  // left are reported as well.
  for (const Fighter& fighter : std::vector(fighters))
    if (Person* who = People::Find(server, fighter.id);
        who && !fighter.is_made_up && Find(fighter.id)->camp >= 0)  // not for one who has left and watches
      kind->CallIfSet(kind->ended, *who, *this);
  Begin(server, End, kind->config.end);
}

void Arena::Running::Advance(Server& server, double elapsed) {
  const std::vector<Player*> clients = GetClients(server);
  // An offline fighter keeps his seat, so the match is deserted only when no real person holds
  // one, online or not.
  const bool is_deserted = std::ranges::none_of(fighters, [&](const Fighter& fighter) {
    Person* who = fighter.is_made_up ? nullptr : People::Find(server, fighter.id);
    return who && who->Get<ArenaSeat>().match == id;
  });
  if (clients.empty() && !is_deserted) return;  // paused until a player is back
  for (Player* player : clients) {              // pets stay outside
    auto& world = player->Get<World>();
    for (const Creature& who : std::list(world.creatures))
      if (who.serves.power) world.Remove(*player, who.id);
  }
  if (is_deserted) {
    if (state != End) Decide(server);
    return Dissolve(server);
  }
  StandUp(server, elapsed);
  if (state == Fight)
    for (MadeUpFighter& fighter : made_up_) fighter.Update(GetFighters(server), elapsed);
  left -= elapsed;
  std::set<int> camps;
  for (const Fighter& fighter : fighters)
    if (!fighter.has_left && fighter.camp >= 0) camps.insert(fighter.camp);
  const bool is_decided = state != End && camps.size() < 2;
  if (state == End)
    for (Player* player : clients) TellExit(*player, left, elapsed);
  if (left > 0 && !is_decided) return;
  if (state == End) return Dissolve(server);
  // A phase starts with its full time: with 0.2 seconds left, a tick of 0.5 begins the fight at
  // its whole length. Ready goes straight to the decision if fewer than two camps have someone
  // left.
  state == Ready && !is_decided ? Begin(server, Fight, kind->config.fight) : Decide(server);
}

void Arena::Running::Dissolve(Server& server) {
  for (Player* player : GetClients(server)) LeaveDungeon(*player);
  for (const Fighter& fighter : fighters) {  // offline players will enter at home
    Person* who = fighter.is_made_up ? nullptr : People::Find(server, fighter.id);
    // Only offline roles are handled here, so their attributes are written directly. A second
    // entry of the same role fails this check, as the first one has emptied the seat.
    if (!who || who->player || who->Get<ArenaSeat>().match != id) continue;
    who->Get<Spot>() = GetWayOut(*who->memory);
    FightMode::Reset(*who, kPlace);
    who->attrs[ACTOR_CAMP] = std::exchange(who->Get<ArenaSeat>(), {}).camp;
    who->attrs[CREATURE_HP_L] = who->attrs[CREATURE_MAX_HP_L];
  }
  for (MadeUpFighter& fighter : made_up_) fighter.Remove(server);
  is_over = true;
}

// --- queries of features ---

int Arena::Match::Score(int camp) const {
  int sum = 0;
  for (const Fighter& fighter : fighters)
    if (fighter.camp == camp) sum += fighter.points;
  return sum;
}

int Arena::Match::Winner() const {
  std::map<int, bool> stays;  // by camp: whether one of its fighters does
  for (const Fighter& fighter : fighters)
    if (fighter.camp >= 0) stays[fighter.camp] |= !fighter.has_left;
  // A camp that everyone has left can't win, whatever its points.
  std::erase_if(stays, [](const auto& entry) { return !entry.second; });
  int winner = -1, most = -1;
  for (const auto& [camp, there] : stays) {
    const int score = Score(camp);
    // `most` starts at -1 so that a camp with 0 points can win. Scores of 5 and 5 give camp 0
    // first and then -1, a draw; a later camp with 7 would win again.
    if (score >= most) winner = score == most ? -1 : camp;
    most = std::max(most, score);
  }
  return winner;
}

Arena::Match::Side Arena::Match::GetSide(int64_t id) const {
  // `id` must belong to the match, and there must be two camps, as the other is 1 - camp. A
  // spectator sees the side of camp 0. The last number is 0 for a draw, 1 for a win and 2 for a
  // defeat: 30 to 20 points for camp 1, with nobody gone, give {1, 30, 20, 1}.
  const int camp = std::max(Find(id)->camp, 0), winner = Winner();
  return {camp, Score(camp), Score(1 - camp), winner < 0 ? 0 : winner == camp ? 1 : 2};
}

bool Arena::Match::IsBest(const Fighter& fighter, int Fighter::*count) const {
  return fighter.*count > 0 &&
         std::ranges::none_of(fighters, [&](const Fighter& other) { return other.*count > fighter.*count; });
}
