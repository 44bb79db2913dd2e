/*
 * Runs the queues and matches of all arenas of a server from one shared object in the server's
 * memory. A party waits in the queue of its arena until an update finds enough camps, starts a
 * match with them and then advances it until it is over. Scene changes, kills and gathered things
 * reach the match through WorldEvents. Awards wait with the role until its own next update pays
 * them.
 */
#include "realm/arena.h"

#include "realm/arena_match.h"
#include "realm/arena_queue.h"
#include "realm/bag.h"
#include "realm/dungeon.h"

namespace {
struct UnpaidAwards {  // awards that the role hasn't got yet
  Value awards;
};
}  // namespace

struct Arena::All {
  std::map<int, Running> matches;
  // The key is the shared Kind, so copies of an arena use one queue.
  std::map<std::shared_ptr<Kind>, ArenaQueue> queues;
  // Ids start from 1, because 0 in a seat means no match, and they aren't reused, so an old seat
  // can't point to a newer match.
  int last = 0;

  static All& Get(Server& server) { return server.Get<All>(); }

  // --- matches ---

  Running* Of(int id) {
    const auto found = matches.find(id);
    return found == matches.end() ? nullptr : &found->second;
  }
  // This goes by the scene where the player is now, while IsBusy goes by the seat that the role
  // holds.
  static Running* Around(Player& player) { return Get(player).Of(player.Get<Spot>().match); }

  // A match that is over doesn't keep a role from the next one.
  bool IsBusy(Person& who) {
    const Running* match = Of(who.Get<ArenaSeat>().match);
    return match && match->state != Match::End;
  }
  // An offline role can't come; that is tested first because the last test needs its player.
  bool CanCome(Person& who) { return who.player && !IsBusy(who) && CanEnterDungeon(*who.player, false); }

  void Start(Server& server, const std::shared_ptr<Kind>& kind,
             const std::vector<std::vector<int64_t>>& camps) {
    const int id = ++last;
    // The first id is the key, the second goes to the match itself. The match is in the map before
    // its Start, so Of(id) can already find it while Start runs.
    Running& match = matches.try_emplace(id, id, kind).first->second;
    match.Start(server, camps, [this](Person& who) { return CanCome(who); });
  }

  // --- queues ---

  static void TellQueued(Server& server, const std::vector<int64_t>& roles, bool wait, const Kind& kind) {
    for (int64_t id : roles)
      if (const Person* who = People::Find(server, id); who && who->player)
        kind.CallIfSet(kind.queued, *who->player, wait);
  }
  // Starts the matches. Their places go to other waiting players first, then to made-up fighters.
  void CallUp(Server& server, double elapsed) {
    for (auto& [kind, queue] : queues) {
      queue.Update(elapsed);
      // One update can start several matches of the same arena: the queue is asked again until it
      // returns no camps.
      for (auto camps = queue.TakeParties(kind->config.camps.size(), kind->config.waits); !camps.empty();
           camps = queue.TakeParties(kind->config.camps.size(), kind->config.waits)) {
        // The roles hear that the wait is over before Start runs, so this can't arrive after
        // messages of the match.
        for (const auto& camp : camps) TellQueued(server, camp, false, *kind);
        Start(server, kind, camps);
      }
    }
  }
  void Forget(Server& server, int64_t id) {
    // Searches the queues of all arenas. Each id that a queue returns is told that it no longer
    // waits.
    for (auto& [kind, queue] : queues) TellQueued(server, queue.Forget(id), false, *kind);
  }
  // Removes roles that can't come any more: in the match they would count as deserters.
  void ForgetBusy(Server& server) {
    // CanCome also fails for a role that has gone offline. Townsfolk are exempt here, as they are
    // in Queue.
    for (const auto& [kind, queue] : queues)
      for (int64_t id : queue.GetAll())
        if (Person* who = People::Find(server, id); who && !who->is_townsman && !CanCome(*who))
          Forget(server, id);
  }

  // --- events ---

  static void PayAwards(Player& player, double) {
    // The exchange empties the store before Give runs, so nothing is paid twice, and an award
    // added meanwhile waits for the next update.
    if (const Value awards = std::exchange(player.Get<UnpaidAwards>().awards, {})) Give(player, awards);
  }
  static void Update(Server& server, double elapsed) {
    All& all = Get(server);
    // Busy roles go first, so that CallUp doesn't draw them. A new match is advanced in the same
    // update that starts it. Finished ones are erased after the loop, as erasing inside it would
    // invalidate its iterator.
    all.ForgetBusy(server);
    all.CallUp(server, elapsed);
    for (auto& [id, match] : all.matches) match.Advance(server, elapsed);
    std::erase_if(all.matches, [](const auto& entry) { return entry.second.is_over; });
  }
  static void OnScene(Player& player) {
    const int id = player.Get<ArenaSeat>().match;
    if (!id) return;
    Running* match = Get(player).Of(id);
    // In the scene of its match, the role just hears the phase again. Anywhere else it gives up
    // the seat, even if the match has been erased already; a match that still exists is told that
    // the role left.
    if (match && player.Get<Spot>().match == id) return match->TellPhase(player);
    Running::GiveBackSeat(player);
    if (match) match->Leave(player.role_id);
  }
  static void OnDeed(Player& player, const std::string& deed, int, int) {
    if (Running* match = deed == "beat" ? Around(player) : nullptr)
      match->Score(player, &Fighter::kills, match->kind->config.kill_points);
  }
};

const Answers Arena::answers_ =
    Answers().UpdateAll(&All::Update).Update(&All::PayAwards).Leave([](Player& player) {
      // A role that leaves the game gives up its place in all queues.
      All::Get(player).Forget(player, player.role_id);
    });
const WorldEvents Arena::news_ =
    WorldEvents().Entered(&All::OnScene).Did(&All::OnDeed).Gathered([](Player& player, const Creature&) {
      if (const Running* match = All::Around(player)) AddPoints(player, match->kind->config.gather_points);
    });

// The setters return a reference, so an arena defined by a chain of them is copied from a
// temporary. The copy shares the Kind and thus keeps the callbacks.
Arena::Arena(Config config) : kind_(std::make_shared<Kind>(std::move(config))) {}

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
Arena& Arena::Decided(std::function<void(Server&, const Match&)> call) {
  kind_->decided = std::move(call);
  return *this;
}
Arena& Arena::Ended(std::function<void(Person&, const Match&)> call) {
  kind_->ended = std::move(call);
  return *this;
}

void Arena::Queue(Player& player, const std::vector<int64_t>& party) const {
  All& all = All::Get(player);
  // The whole party is checked before anything changes: if one role can't come, all keep their
  // places in other queues.
  for (int64_t id : party) {
    Person* who = People::Find(player, id);
    if (!who || who->is_townsman) continue;
    if (!all.CanCome(*who)) return Notice(player, who->name + "现在无法参加");
  }
  // Without this, a role could stand in two queues, or twice in this one.
  for (int64_t id : party) all.Forget(player, id);
  all.queues[kind_].Add(party);
  All::TellQueued(player, party, true, *kind_);
}

void Arena::Cancel(Player& player) const { All::Get(player).Forget(player, player.role_id); }

void Arena::Begin(Server& server, const std::vector<std::vector<int64_t>>& camps) const {
  for (const auto& camp : camps)
    for (int64_t id : camp) All::Get(server).Forget(server, id);
  All::Get(server).Start(server, kind_, camps);
}

bool Arena::Watch(Player& player, int64_t fighter) const {
  All& all = All::Get(player);
  if (all.IsBusy(People::Me(player)) || !CanEnterDungeon(player)) return false;
  for (auto& [id, match] : all.matches) {
    if (match.kind != kind_ || match.state == Match::End || !match.Match::Find(fighter)) continue;
    // The role leaves its queues only once a match is found, so a failed Watch doesn't cost it its
    // place.
    all.Forget(player, player.role_id);
    match.Watch(player);
    return true;
  }
  return false;
}

const Arena::Match* Arena::Of(Player& player) { return All::Around(player); }

void Arena::AddPoints(Player& player, int points) {
  if (Running* match = All::Around(player)) match->Score(player, &Fighter::gathered, points);
}

void Arena::Award(Person& who, const Value& awards) {
  Value& won = who.Get<UnpaidAwards>().awards;
  // The store is nil at first and again after each payment. Until then, the awards of several
  // calls add up.
  if (!won) won = Value::NewTable();
  // A single award has a "type" and is wrapped into a list of one; a list has no such key and is
  // taken as it is.
  for (const Value& award : awards["type"] ? Value::List({awards}) : awards) won.Push(award);
}
