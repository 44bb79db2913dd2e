#include "realm/arena.h"

#include <cmath>

#include "core/common_const.h"
#include "core/game_math.h"
#include "net/messages/system_1.h"
#include "net/messages/system_5.h"
#include "net/role_body.h"
#include "realm/bag.h"
#include "realm/dungeon.h"
#include "realm/fight_mode.h"
#include "realm/fights.h"

using enum OBJ_ATTR::Key;

struct Arena::Kind {
  int sys_id;
  Config config;
  std::function<void(Player&, bool)> queued;
  std::function<void(Player&, const Match&)> phase, scored;
  std::function<void(Person&, const Match&)> ended;

  template <class F, class... A>
  void Tell(Player& anyone, const F& call, A&&... values) const {
    if (call) anyone.As(sys_id, [&] { call(std::forward<A>(values)...); });
  }
};

// A fighter without a link, which sends itself steps and blows.
struct MadeUpFighter {
  std::unique_ptr<Player> player;
  bool is_named = false;  // for this match: nobody knows it after that
  double rests = 0;       // seconds until its next step
};

struct Arena::Running : Match {
  std::shared_ptr<Kind> kind;
  int id = 0;
  std::list<MadeUpFighter> made_up;
  std::map<int64_t, double> fallen;  // for so many seconds
  bool is_over = false;
};

namespace {
struct Won {  // and hasn't had yet
  Value awards;
};
struct Seat {  // of a role
  int match = 0;
  double camp = 0;  // that it had before
};
constexpr const char* kPlace = "arena";
}  // namespace

struct Arena::All {
  struct Party {
    std::vector<int64_t> roles;
    double waits = 0;
  };
  std::map<int, Running> matches;
  std::map<std::shared_ptr<Kind>, std::list<Party>> queues;
  int last = 0;

  ~All() {
    for (auto& [id, match] : matches)
      for (MadeUpFighter& fighter : match.made_up) fighter.player->role_id = 0;  // the world ends before them
  }

  static All& Get(Player& player) { return player.server->Get<All>(); }
  static Player* FindClient(Player& anyone, int64_t id) {
    const Person* who = People::Find(anyone, id);
    return who ? who->player : nullptr;
  }

  // --- who fights ---

  Running* Of(int id) {
    const auto found = matches.find(id);
    return found == matches.end() ? nullptr : &found->second;
  }
  static Fighter* Find(Running& match, int64_t id) {
    const auto found = std::ranges::find(match.fighters, id, &Fighter::id);
    return found == match.fighters.end() ? nullptr : &*found;
  }
  static std::vector<Player*> GetClients(Player& anyone, const Running& match) {
    std::vector<Player*> clients;
    for (const Fighter& fighter : match.fighters) {
      Player* player = fighter.is_made_up || fighter.has_left ? nullptr : FindClient(anyone, fighter.id);
      if (player && player->Get<Spot>().match == match.id) clients.push_back(player);
    }
    return clients;
  }
  static std::vector<Player*> GetFighters(Player& anyone, Running& match) {
    std::vector<Player*> all = GetClients(anyone, match);
    std::erase_if(all, [](Player* player) { return player->Get<Spot>().is_hidden; });
    for (MadeUpFighter& fighter : match.made_up) all.push_back(fighter.player.get());
    return all;
  }

  // From one that is over it may go on to the next.
  bool IsBusy(Person& who) {
    const Running* match = Of(who.Get<Seat>().match);
    return match && match->state != Match::End;
  }
  bool CanCome(Person& who) { return who.player && !IsBusy(who) && CanEnterDungeon(*who.player, false); }
  static void TakeSeat(Player& player, int match) {
    Seat& seat = player.Get<Seat>();
    if (!seat.match) seat.camp = player.attrs[ACTOR_CAMP];
    seat.match = match;
  }

  // --- how it goes ---

  static Spot GetPlace(const Running& match, int camp) {
    const Config& config = match.kind->config;
    const Tile first = config.camps.front(), last = config.camps.back(),
               middle{(first.x + last.x) / 2, (first.y + last.y) / 2};  // from where one sees most
    Spot spot{config.scene_id, camp < 0 ? middle : config.camps[size_t(camp)], config.fuben_id, match.id,
              camp < 0};
    spot.at = FindFree(spot);
    return spot;
  }
  static void SetMode(Player& player, const Running& match) {
    const bool fights = match.state == Match::Fight && !player.Get<Spot>().is_hidden;
    FightMode::Set(player, kPlace, fights ? GameEnum::ATTACK_MODE_CAMP : GameEnum::ATTACK_MODE_PEACE);
  }
  static void TellPhase(Player& player, const Running& match) {
    SetMode(player, match);
    SetDungeonTime(player, match.left + (match.state == Match::Ready ? match.kind->config.fight : 0));
    match.kind->Tell(player, match.kind->phase, player, match);
    if (match.state != Match::Ready) match.kind->Tell(player, match.kind->scored, player, match);
  }
  static void Begin(Player& anyone, Running& match, Match::State state, double seconds) {
    match.state = state;
    match.left = seconds;
    for (MadeUpFighter& fighter : match.made_up) SetMode(*fighter.player, match);
    for (Player* player : GetClients(anyone, match)) TellPhase(*player, match);
  }
  static void TellScore(Player& anyone, Running& match) {
    for (Player* player : GetClients(anyone, match))
      match.kind->Tell(*player, match.kind->scored, *player, match);
  }

  void Start(Player& anyone, const std::shared_ptr<Kind>& kind, std::vector<std::vector<int64_t>> camps);
  static void MakeUp(Player& anyone, Running& match, int camp, Person* townsman);
  static void LetFight(Player& anyone, Running& match, MadeUpFighter& fighter, double elapsed);
  static void StandUp(Player& anyone, Running& match, double elapsed);
  static void End(Player& anyone, Running& match);
  void Advance(Player& anyone, Running& match, double elapsed);
  void Dissolve(Player& anyone, Running& match);
  void CallUp(Player& anyone, double elapsed);
  static void TellQueued(Player& player, bool waits, const Kind& kind) {
    kind.Tell(player, kind.queued, player, waits);
  }
  void Forget(Player& anyone, int64_t id);
  void ForgetBusy(Player& anyone);
  static void Leave(Player& player, Running* match);

  static void Live(Player& player, double elapsed) {
    if (const Value awards = std::exchange(player.Get<Won>().awards, {})) Give(player, awards);
    if (!People::IsFirst(player)) return;
    All& all = Get(player);
    all.ForgetBusy(player);
    all.CallUp(player, elapsed);
    for (auto& [id, match] : all.matches) all.Advance(player, match, elapsed);
    std::erase_if(all.matches, [](const auto& entry) { return entry.second.is_over; });
  }
  static void OnScene(Player& player) {
    const int id = player.Get<Seat>().match;
    if (!id) return;
    Running* match = Get(player).Of(id);
    match&& player.Get<Spot>().match == id ? TellPhase(player, *match) : Leave(player, match);
  }
  static void OnDeed(Player& player, const std::string& deed, int, int) {
    Running* match = deed == "beat" ? Get(player).Of(player.Get<Spot>().match) : nullptr;
    Fighter* fighter = match && match->state == Match::Fight ? Find(*match, player.role_id) : nullptr;
    if (!fighter) return;
    ++fighter->kills;
    fighter->points += match->kind->config.kill_points;
    TellScore(player, *match);
  }
};

// --- made-up fighters ---

// One of the arena's own who doesn't fight in it yet, or just somebody.
static Arena::Rival PickRival(Player& anyone, const Arena::Match& match, const Arena::Config& config) {
  auto& random = anyone.Get<Fights>().random;
  const int prof = 1 + int(random() % 3);
  std::vector<Arena::Rival> rivals;
  if (config.rivals) rivals = config.rivals(anyone);
  std::erase_if(rivals, [&](const Arena::Rival& rival) {
    return std::ranges::find(match.fighters, rival.name, &Arena::Fighter::name) != match.fighters.end();
  });
  if (rivals.empty()) return {"无名侠客", prof};
  const Arena::Rival& rival = rivals[random() % rivals.size()];
  return {rival.name, rival.prof ? rival.prof : prof};
}

// What the other one has, but for a share. All three kinds of blows are as hard as the one of its profession.
static void MakeAsStrong(Player& player, Player& as, double share) {
  for (int key : {ACTOR_CIRCLE, CREATURE_LEVEL}) player.attrs[key] = as.attrs[key];
  for (int key : {ACTOR_BATTLE_POWER, CREATURE_MAX_HP_L, CREATURE_PHYSICAL_DEFENCE_MAX})
    player.attrs[key] = std::floor(as.attrs[key] * share);
  player.attrs[CREATURE_HP_L] = player.attrs[CREATURE_MAX_HP_L];
  constexpr int kLeast[] = {CREATURE_PHYSICAL_ATTACK_MIN, CREATURE_MAGIC_ATTACK_MIN,
                            CREATURE_WIZARD_ATTACK_MIN},
                kMost[] = {CREATURE_PHYSICAL_ATTACK_MAX, CREATURE_MAGIC_ATTACK_MAX,
                           CREATURE_WIZARD_ATTACK_MAX};
  const size_t own = size_t(std::clamp(int(as.attrs[ACTOR_PROF]) % 10, 1, 3) - 1);
  for (size_t i = 0; i < std::size(kLeast); ++i) {
    player.attrs[kLeast[i]] = std::floor(as.attrs[kLeast[own]] * share);
    player.attrs[kMost[i]] = std::floor(as.attrs[kMost[own]] * share);
  }
}

// Somebody whom nobody knows after the match.
static Person& Invent(Player& anyone, const Arena::Rival& rival) {
  constexpr int kServer = 4000;  // nobody else is from there
  const int sex = int(anyone.Get<Fights>().random() % 2);
  Person& who = People::Add(anyone, kServer, rival.name);
  who.is_made_up = true;
  who.attrs = {{ENTITY_MODEL_ID, GetRoleBody(rival.prof, sex)},
               {ACTOR_WEAPON_APPEARANCE, rival.prof},
               {ACTOR_PROF, rival.prof},
               {ACTOR_SEX, sex}};
  return who;
}

void Arena::All::MakeUp(Player& anyone, Running& match, int camp, Person* townsman) {
  const Config& config = match.kind->config;
  Person& who = townsman ? *townsman : Invent(anyone, PickRival(anyone, match, config));
  // The server's memory holds it, so it doesn't hold that.
  auto server = std::shared_ptr<Memory>(std::shared_ptr<void>(), anyone.server.get());
  auto player = std::make_unique<Player>([](int, const Body&) {}, std::move(server));
  player->role_id = who.id;
  player->name = who.name;
  player->attrs = {
      {ENTITY_ID, who.id}, {ACTOR_CAMP, camp + 1}, {CREATURE_ATTACK_SPEED, 1000}, {CREATURE_MOVE_SPEED, 350}};
  for (int key : {ENTITY_MODEL_ID, ACTOR_WEAPON_APPEARANCE, ACTOR_PROF, ACTOR_SEX})
    player->attrs[key] = who.Attr(key);
  MakeAsStrong(*player, anyone, config.strength);
  if (!townsman) who.attrs = player->attrs;
  match.fighters.push_back(
      {.id = who.id, .name = who.name, .prof = int(who.Attr(ACTOR_PROF)), .camp = camp, .is_made_up = true});
  player->Get<Spot>() = GetPlace(match, camp);
  SetMode(*player, match);
  anyone.server->Get<MadeUpPlayers>().all.push_back(player.get());
  Appear(*player);
  match.made_up.push_back({std::move(player), !townsman});
}

// At whoever is nearest, from beside it: who stands before or behind somebody hides one of the two.
void Arena::All::LetFight(Player& anyone, Running& match, MadeUpFighter& fighter, double elapsed) {
  Player& player = *fighter.player;
  const Tile at = player.Get<Spot>().at;
  Player* foe = nullptr;
  auto far = [&](Player* other) { return Distance(other->Get<Spot>().at, at); };
  for (Player* other : GetFighters(anyone, match))
    if (other->attrs[ACTOR_CAMP] != player.attrs[ACTOR_CAMP] && IsAlive(*other) &&
        (!foe || far(other) < far(foe)))
      foe = other;
  player.Get<Fights>().ready -= elapsed;
  fighter.rests -= elapsed;
  if (!foe || !IsAlive(player)) return;
  const Tile target = foe->Get<Spot>().at,
             goal{target.x + (at.x < target.x ? -1 : 1), target.y + int(player.role_id % 3) - 1};
  if (fighter.rests <= 0 && !(at == goal)) {
    fighter.rests = player.attrs[CREATURE_MOVE_SPEED] / 1000;
    const int dir = DirTo(at, goal);
    for (int turn : {0, 1, -1, 2, -2}) {
      const auto [x, y] = GameMath::GetPosByDirAndStep(at.x, at.y, dir + turn, 1);
      if (!IsFree({player.Get<Spot>().scene_id, {x, y}})) continue;
      CSMoveReq step;
      step.pos_x = at.x;
      step.pos_y = at.y;
      step.dir = GameMath::GetRightDirection(dir + turn);
      return player.Recv(step.msg_type, step.Encode().Bytes());
    }
  }
  if (far(foe) > 1 || player.Get<Fights>().ready > 0) return;
  CSNearAttackReq blow;
  blow.obj_id = foe->role_id;
  player.Recv(blow.msg_type, blow.Encode().Bytes());
}

// --- how it goes ---

void Arena::All::Start(Player& anyone, const std::shared_ptr<Kind>& kind,
                       std::vector<std::vector<int64_t>> camps) {
  Running& match = matches[++last];
  match.id = last;
  match.kind = kind;
  match.left = kind->config.ready;
  camps.resize(kind->config.camps.size());
  std::vector<Player*> clients;
  Player* strong = nullptr;  // as whom the made-up ones are
  for (int camp = 0; camp < int(camps.size()); ++camp)
    for (int64_t id : camps[size_t(camp)]) {
      Person* who = People::Find(anyone, id);
      if (!who || who->is_townsman) continue;
      const bool comes = CanCome(*who);
      match.fighters.push_back({.id = id,
                                .name = who->name,
                                .prof = int(who->Attr(ACTOR_PROF)),
                                .camp = camp,
                                .has_left = !comes});
      if (comes) clients.push_back(who->player);
      if (comes && !strong) strong = who->player;
    }
  Player& like = strong ? *strong : anyone;
  for (int camp = 0; camp < int(camps.size()); ++camp) {
    for (int64_t id : camps[size_t(camp)])
      if (Person* who = People::Find(anyone, id); who && who->is_townsman) MakeUp(like, match, camp, who);
    while (std::ranges::count(match.fighters, camp, &Fighter::camp) < kind->config.size)
      MakeUp(like, match, camp, nullptr);
  }
  for (Player* player : clients) {
    const int camp = match.Find(player->role_id)->camp;
    TakeSeat(*player, match.id);
    player->SetAttr(ACTOR_CAMP, camp + 1);
    player->SetAttr(CREATURE_HP_L, player->attrs[CREATURE_MAX_HP_L]);
    GoToDungeon(*player, GetPlace(match, camp), match.left);
  }
}

void Arena::All::StandUp(Player& anyone, Running& match, double elapsed) {
  constexpr double kLies = 3;
  for (Player* player : GetFighters(anyone, match)) {
    if (IsAlive(*player)) continue;
    double& lies = match.fallen[player->role_id];
    if ((lies += elapsed) < kLies) continue;
    lies = 0;
    const Fighter& fighter = *match.Find(player->role_id);
    if (!fighter.is_made_up) {
      Revive(*player, GetPlace(match, fighter.camp));
      continue;
    }
    Vanish(*player);
    player->Get<Spot>() = GetPlace(match, fighter.camp);
    player->attrs[CREATURE_HP_L] = player->attrs[CREATURE_MAX_HP_L];
    Appear(*player);
  }
}

void Arena::All::End(Player& anyone, Running& match) {
  constexpr double kAtOnce = 100;
  StandUp(anyone, match, kAtOnce);
  match.state = Match::End;
  for (const Fighter& fighter : std::vector(match.fighters))
    if (Person* who = People::Find(anyone, fighter.id); who && !fighter.is_made_up && fighter.camp >= 0)
      match.kind->Tell(anyone, match.kind->ended, *who, match);
  Begin(anyone, match, Match::End, match.kind->config.end);
}

void Arena::All::Advance(Player& anyone, Running& match, double elapsed) {
  const std::vector<Player*> clients = GetClients(anyone, match);
  const bool has_left = std::ranges::none_of(match.fighters, [&](const Fighter& fighter) {
    Person* who = fighter.is_made_up ? nullptr : People::Find(anyone, fighter.id);
    return who && who->Get<Seat>().match == match.id;
  });
  if (clients.empty() && !has_left) return;  // it stands still
  for (Player* player : clients) {
    auto& world = player->Get<World>();
    for (const Creature& who : std::list(world.creatures))
      if (who.serves.power) world.Remove(*player, who.id);
  }
  if (has_left) {
    if (match.state != Match::End) End(anyone, match);
    return Dissolve(anyone, match);
  }
  StandUp(anyone, match, elapsed);
  if (match.state == Match::Fight)
    for (MadeUpFighter& fighter : match.made_up) LetFight(anyone, match, fighter, elapsed);
  match.left -= elapsed;
  std::set<int> camps;
  for (const Fighter& fighter : match.fighters)
    if (!fighter.has_left && fighter.camp >= 0) camps.insert(fighter.camp);
  const bool is_decided = match.state != Match::End && camps.size() < 2;
  if (match.left > 0 && !is_decided) return;
  if (match.state == Match::End) return Dissolve(anyone, match);
  match.state == Match::Ready && !is_decided ? Begin(anyone, match, Match::Fight, match.kind->config.fight)
                                             : End(anyone, match);
}

void Arena::All::Dissolve(Player& anyone, Running& match) {
  for (Player* player : GetClients(anyone, match)) LeaveDungeon(*player);
  for (const Fighter& fighter : match.fighters) {  // who is away finds itself at home
    Person* who = fighter.is_made_up ? nullptr : People::Find(anyone, fighter.id);
    if (!who || who->player || who->Get<Seat>().match != match.id) continue;
    who->Get<Spot>() = GetWayOut(*who->memory);
    FightMode::Reset(*who, kPlace);
    who->attrs[ACTOR_CAMP] = std::exchange(who->Get<Seat>(), {}).camp;
    who->attrs[CREATURE_HP_L] = who->attrs[CREATURE_MAX_HP_L];
  }
  auto& all = anyone.server->Get<MadeUpPlayers>().all;
  for (MadeUpFighter& fighter : match.made_up) {
    std::erase(all, fighter.player.get());
    if (fighter.is_named) People::Remove(anyone, fighter.player->role_id);
    fighter.player->role_id = 0;
  }
  match.is_over = true;
}

void Arena::All::Leave(Player& player, Running* match) {
  FightMode::Reset(player, kPlace);
  player.SetAttr(ACTOR_CAMP, std::exchange(player.Get<Seat>(), {}).camp);
  Fighter* fighter = match ? Find(*match, player.role_id) : nullptr;
  if (fighter && match->state != Match::End) fighter->has_left = true;
}

// --- who waits ---

// Others who wait come first, then made-up ones.
void Arena::All::CallUp(Player& anyone, double elapsed) {
  for (auto& [kind, queue] : queues) {
    for (Party& party : queue) party.waits += elapsed;
    while (!queue.empty() &&
           (queue.size() >= kind->config.camps.size() || queue.front().waits >= kind->config.waits)) {
      std::vector<std::vector<int64_t>> camps;
      for (; !queue.empty() && camps.size() < kind->config.camps.size(); queue.pop_front())
        camps.push_back(queue.front().roles);
      for (const auto& camp : camps)
        for (int64_t id : camp)
          if (Player* player = FindClient(anyone, id)) TellQueued(*player, false, *kind);
      Start(anyone, kind, std::move(camps));
    }
  }
}

void Arena::All::Forget(Player& anyone, int64_t id) {
  for (auto& [kind, queue] : queues)
    for (auto party = queue.begin(); party != queue.end();) {
      if (std::ranges::find(party->roles, id) == party->roles.end()) {
        ++party;
        continue;
      }
      for (int64_t member : party->roles)
        if (Player* player = FindClient(anyone, member)) TellQueued(*player, false, *kind);
      party = queue.erase(party);
    }
}

// Whoever fights elsewhere by now would be a deserter here.
void Arena::All::ForgetBusy(Player& anyone) {
  std::vector<int64_t> busy;
  for (const auto& [kind, queue] : queues)
    for (const Party& party : queue)
      for (int64_t id : party.roles)
        if (Person* who = People::Find(anyone, id); who && !who->is_townsman && !CanCome(*who))
          busy.push_back(id);
  for (int64_t id : busy) Forget(anyone, id);
}

// --- for features ---

const Arena::Fighter* Arena::Match::Find(int64_t id) const {
  const auto found = std::ranges::find(fighters, id, &Fighter::id);
  return found == fighters.end() ? nullptr : &*found;
}

int Arena::Match::Score(int camp) const {
  int sum = 0;
  for (const Fighter& fighter : fighters)
    if (fighter.camp == camp) sum += fighter.points;
  return sum;
}

int Arena::Match::Winner() const {
  std::map<int, bool> stays;  // whether somebody of the camp does
  for (const Fighter& fighter : fighters)
    if (fighter.camp >= 0) stays[fighter.camp] |= !fighter.has_left;
  std::erase_if(stays, [](const auto& entry) { return !entry.second; });
  int winner = -1, most = -1;
  for (const auto& [camp, there] : stays) {
    const int score = Score(camp);
    if (score >= most) winner = score == most ? -1 : camp;
    most = std::max(most, score);
  }
  return winner;
}

Arena::Match::Side Arena::Match::GetSide(int64_t id) const {
  const int camp = std::max(Find(id)->camp, 0), winner = Winner();
  return {camp, Score(camp), Score(1 - camp), winner < 0 ? 0 : winner == camp ? 1 : 2};
}

bool Arena::Match::IsBest(const Fighter& fighter, int Fighter::*count) const {
  return fighter.*count > 0 &&
         std::ranges::none_of(fighters, [&](const Fighter& other) { return other.*count > fighter.*count; });
}

const Answers Arena::answers_ =
    Answers(ProtocolIDConst::CrossServer).Live(&All::Live).Leave([](Player& player) {
      All::Get(player).Forget(player, player.role_id);
    });
const WorldNews Arena::news_ = WorldNews(ProtocolIDConst::CrossServer)
                                   .Entered(&All::OnScene)
                                   .Did(&All::OnDeed)
                                   .Gathered([](Player& player, const Creature&) {
                                     if (const Running* match = All::Get(player).Of(player.Get<Spot>().match))
                                       AddPoints(player, match->kind->config.gather_points);
                                   });

Arena::Arena(int sys_id, Config config) : kind_(std::make_shared<Kind>(sys_id, std::move(config))) {}

Arena& Arena::Queued(std::function<void(Player&, bool)> call) {
  kind_->queued = std::move(call);
  return *this;
}
Arena& Arena::Phase(std::function<void(Player&, const Match&)> call) {
  kind_->phase = std::move(call);
  return *this;
}
Arena& Arena::Scored(std::function<void(Player&, const Match&)> call) {
  kind_->scored = std::move(call);
  return *this;
}
Arena& Arena::Ended(std::function<void(Person&, const Match&)> call) {
  kind_->ended = std::move(call);
  return *this;
}

void Arena::Queue(Player& player, const std::vector<int64_t>& party) const {
  All& all = All::Get(player);
  for (int64_t id : party) {
    Person* who = People::Find(player, id);
    if (!who || who->is_townsman) continue;
    if (!all.CanCome(*who)) return Notice(player, who->name + "现在无法参加");
  }
  for (int64_t id : party) all.Forget(player, id);
  all.queues[kind_].push_back({party});
  for (int64_t id : party)
    if (Player* member = All::FindClient(player, id)) All::TellQueued(*member, true, *kind_);
}

void Arena::Cancel(Player& player) const { All::Get(player).Forget(player, player.role_id); }

bool Arena::IsQueued(Player& player) const {
  const auto& queue = All::Get(player).queues[kind_];
  return std::ranges::any_of(queue, [&](const All::Party& party) {
    return std::ranges::find(party.roles, player.role_id) != party.roles.end();
  });
}

void Arena::Begin(Player& player, const std::vector<std::vector<int64_t>>& camps) const {
  for (const auto& camp : camps)
    for (int64_t id : camp) All::Get(player).Forget(player, id);
  All::Get(player).Start(player, kind_, camps);
}

bool Arena::Watch(Player& player, int64_t fighter) const {
  if (All::Get(player).IsBusy(People::Me(player)) || !CanEnterDungeon(player)) return false;
  for (auto& [id, match] : All::Get(player).matches) {
    if (match.kind != kind_ || match.state == Match::End || !match.Find(fighter)) continue;
    All::Get(player).Forget(player, player.role_id);
    match.fighters.push_back(
        {.id = player.role_id, .name = player.name, .prof = int(player.attrs[ACTOR_PROF]), .camp = -1});
    All::TakeSeat(player, id);
    GoToDungeon(player, All::GetPlace(match, -1), match.left);
    return true;
  }
  return false;
}

const Arena::Match* Arena::Of(Player& player) { return All::Get(player).Of(player.Get<Spot>().match); }

void Arena::AddPoints(Player& player, int points) {
  Running* match = All::Get(player).Of(player.Get<Spot>().match);
  Fighter* fighter = match && match->state == Match::Fight ? All::Find(*match, player.role_id) : nullptr;
  if (!fighter) return;
  ++fighter->gathered;
  fighter->points += points;
  All::TellScore(player, *match);
}

void Arena::Award(Person& who, const Value& awards) {
  Value& won = who.Get<Won>().awards;
  if (!won) won = Value::NewTable();
  for (const Value& award : awards["type"] ? Value::List({awards}) : awards) won.Push(award);
}
