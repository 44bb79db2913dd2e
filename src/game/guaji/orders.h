// What the role is told to do: one goal, and what comes first for a moment, such as a blow on the way, a dig, or news. That lasts as long
// as it says itself; then whatever lies below goes on. Whoever gives it another goal ends all of it.
//
//   orders.Begin({.fights = GuajiType::Auto});
//   orders.First({.lasts = [] { return Feature::IsOpenByDef("SysOpen"); }});  // it stands still, and then fights on
#pragma once
#include <optional>

#include "engine/map/path_finder.h"
#include "game/guaji/api.h"

using Guaji::MoveEndType;

struct Errand {
  int quest = 0;                          // that it is for
  std::function<bool()> lasts = nullptr;  // only of what comes first

  bool walks = false;  // it is on its way
  MoveEndType end_type = MoveEndType::None;
  int scene_id = 0;
  Tile to;
  int reach = 0;                         // it need not come nearer than so many tiles
  std::function<void()> then = nullptr;  // what it does there
  int doors = 0;                         // on the way, into other scenes
  bool wants_any = false;                // it comes to fight, whomever
  bool flies = false;                    // it has asked the server to take it there, maybe within its scene
  Tile way;                              // where the ground leads to; that may be as near as it gets
  std::optional<Tile> door;              // that it walks to
  double stands_since = 0;               // before that

  GuajiType fights = GuajiType::None;
  int monster_id = 0;    // the kind that it hunts
  bool is_last = false;  // it takes what lies there, strikes back, and then rests
  bool picks = false;    // the player has begun to pick up what lies there
};

class Orders {
 public:
  Errand& Now() { return all_.back(); }
  const Errand& Now() const { return all_.back(); }
  Errand& Goal() { return all_.front(); }
  const Errand& Goal() const { return all_.front(); }
  void Begin(Errand goal) { all_.assign(1, std::move(goal)); }
  void First(Errand errand) { all_.push_back(std::move(errand)); }
  void Update() {
    while (all_.size() > 1 && !all_.back().lasts()) all_.pop_back();
  }

 private:
  std::vector<Errand> all_ = std::vector<Errand>(1);
};
