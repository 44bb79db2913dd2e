// A made-up fighter of a match: a player without a link, who sends move and attack requests to himself.
#pragma once
#include "realm/people.h"
#include "realm/world.h"

class MadeUpFighter {
 public:
  // `share`: strength compared with the player `like`. In a duel the fighter is a Rival, too (strength.h).
  MadeUpFighter(Player& like, Person& who, double share, int camp, bool is_duel);
  ~MadeUpFighter();
  MadeUpFighter(const MadeUpFighter&) = delete;
  // Creates a person who is removed after the match. `prof`: 1 to 3.
  static Person& Invent(Server& server, const std::string& name, int prof);

  Player& Get() { return player_; }
  void Enter(const Spot& at);  // becomes visible to all others there
  void Revive(const Spot& at);
  void Update(const std::vector<Player*>& fighters, double elapsed);
  void Remove(Server& server);  // after the match

 private:
  Player player_;
  const bool is_invented_;
  double rests_ = 0;  // seconds until the next step
  double deals_ = 0;  // limit for its attacks in a duel, in percent
};
