// A running match of an arena. Only included by the arena's own files.
#pragma once
#include "realm/arena.h"
#include "realm/arena_fighter.h"

struct Arena::Kind {
  Config config;
  std::function<void(Player&, bool)> queued = {};
  std::function<void(Player&, const Match&)> phase = {}, scored = {};
  std::function<void(Server&, const Match&)> decided = {};
  std::function<void(Person&, const Match&)> ended = {};

  template <class F, class... A>
  void CallIfSet(const F& call, A&&... values) const {
    if (call) call(std::forward<A>(values)...);
  }
};

struct ArenaSeat {  // the match of a role
  int match = 0;
  double camp = 0;  // to be restored afterwards
};

struct Arena::Running : Match {
  Running(int match_id, std::shared_ptr<Kind> of) : id(match_id), kind(std::move(of)) {}
  const int id;
  const std::shared_ptr<Kind> kind;
  bool is_over = false;

  // Starts with those of `roles` for whom `can_come` is true. Made-up fighters take the free places.
  void Start(Server& server, std::vector<std::vector<int64_t>> roles,
             const std::function<bool(Person&)>& can_come);
  void Watch(Player& player);
  void Advance(Server& server, double elapsed);
  void Leave(int64_t role);  // it leaves the scene
  void TellPhase(Player& player) const;
  void Score(Player& player, int Fighter::*count, int points);  // adds one to `count`, only during the fight
  static void GiveBackSeat(Player& player);                     // restores PK mode and camp

 private:
  Fighter* Find(int64_t role);
  std::vector<Player*> GetClients(Server& server) const;
  std::vector<Player*> GetFighters(Server& server);
  Spot GetPlace(const Fighter& who) const;  // where it arrives and revives
  void SetMode(Player& player) const;
  void TakeSeat(Player& player) const;
  Rival PickRival(Player& like) const;
  // Adds a fighter as strong as the player `like`. Without a `townsman` it is one of the arena's rivals.
  void MakeUp(Player& like, int camp, Person* townsman);
  void Begin(Server& server, State next, double seconds);
  void StandUp(Server& server, double elapsed);
  void Decide(Server& server);
  void Dissolve(Server& server);

  std::list<MadeUpFighter> made_up_;
  std::map<int64_t, double> fallen_;  // seconds since their death
};
