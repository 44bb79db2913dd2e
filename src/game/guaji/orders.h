// The orders of the player's role, a stack: a goal, and above it errands such as a blow on the way or a dig. An errand is removed when its
// `lasts` returns false, and the order below resumes. A new goal replaces the whole stack. If the player chose the goal over his main
// quest, `until` tells when it is over. Only such a goal resumes after a dungeon or an activity (GuajiCtrl::OnLeave).
//
// Automatic orders come from the main quest (QuestCtrl, which logs why it waits), the boss list in the wilds (MainuiWildTarget), dungeon
// rules (GuaJiOnceSceneLogic), digging (DigCtrl), striking back (SkillCtrl), carts (EscortCC), places to hang up (boss/hang_up) and
// changes of the server (CrossServerCC). AutoState turns a long walk into a teleport.
//
//   orders.Begin({.quest = 7, .way = Errand::Way{.scene_id = 2, .to = {98, 24}}, .fights = GuajiType::Auto});
//   orders.First({.lasts = [] { return Dig::IsInProgress(); }});  // stands still, then walks on
#pragma once
#include <cmath>
#include <functional>
#include <optional>
#include <vector>

#include "engine/map/path_finder.h"
#include "game/guaji/api.h"

inline constexpr double kForGood = HUGE_VAL;  // until the next order

struct Errand {
  struct Way {  // walks, through the doors between scenes
    int scene_id = 0;
    Tile to;
    int reach = 0;           // near enough, in tiles
    bool flies = false;      // the server was asked to teleport it, maybe within the scene
    Tile ground;             // end of the path found, maybe only near `to`
    double waits_since = 0;  // start of the wait for a door or a teleport
  };

  int quest = 0;                          // quest id; 0: none
  std::function<bool()> lasts = nullptr;  // only of errands
  bool strikes_back = false;              // in self-defence, not ordered by the player
  std::optional<Way> way = std::nullopt;  // walks there before anything else

  int npc_id = 0;                        // talks to this NPC once he is in view
  std::function<void()> then = nullptr;  // called once on arrival
  GuajiType fights = GuajiType::None;
  int monster_id = 0;    // fights only this kind, until none has been seen for a while
  bool is_last = false;  // ends after the current fight and its loot
  bool picks = false;    // collects loot outside auto-battle, too

  // --- only of goals ---
  // The player has just steered the role or turned auto-battle off: automatic orders wait until it has been idle for so many seconds.
  double auto_pause = 0;
  // The player chose this goal over his main quest: once `until` returns true `next` runs, or the main quest continues.
  std::function<bool()> until = nullptr;
  std::function<void()> next = nullptr;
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
