// A made-up fighter in a match of an arena: a player without a link, who sends itself steps and blows.
#pragma once
#include "realm/people.h"
#include "realm/world.h"

class MadeUpFighter {
 public:
  // As strong as that player, but for a share.
  MadeUpFighter(Player& like, Person& who, double share, int camp);
  ~MadeUpFighter();
  MadeUpFighter(const MadeUpFighter&) = delete;
  // Somebody whom nobody knows after the match. `prof`: 1 to 3.
  static Person& Invent(Player& anyone, const std::string& name, int prof);

  Player& Get() { return player_; }
  void Come(const Spot& at);     // all others there see it
  void StandUp(const Spot& at);  // after a fall
  void Live(const std::vector<Player*>& fighters, double elapsed);
  void Go(Player& anyone);  // the match is over

 private:
  Player player_;
  const bool is_invented_;
  double rests_ = 0;  // seconds until its next step
};
