// Who leads the player's role: it has one goal. An errand may come first, such as a blow on the way, a dig or news, and says itself how
// long it lasts; then whatever lies below goes on. So nobody says "go on", and nobody remembers what the role was at. Whoever has
// another idea, as the player or his quest, gives it another goal, which ends all of that. A goal that the player has chosen beside his
// quest says itself when it is over, and what follows. Only such a goal resumes after a dungeon or an activity (GuajiCtrl::OnLeave).
//
// While the player looks on it is led by his main quest (QuestCtrl), in the wilds by the list of their bosses (MainuiWildTarget), in
// dungeons by their rules (GuaJiOnceSceneLogic), and to a corpse by DigCtrl. Why the quest doesn't, the log tells on the developers'
// channel. Besides, it strikes back (SkillCtrl), follows a cart (EscortCC), fights whom it has entered a field for (BossField), or for whom
// it hangs up (boss/hang_up), goes on as planned behind a change of server (CrossServerCC), and a long way becomes a flight (AutoState).
//
//   orders.Begin({.quest = 7, .way = Errand::Way{.scene_id = 2, .to = {98, 24}}, .fights = GuajiType::Auto});
//   orders.First({.lasts = [] { return Feature::IsOpenByDef("SysOpen"); }});  // it stands still, and then walks on
#pragma once
#include <cmath>
#include <functional>
#include <optional>
#include <vector>

#include "engine/map/path_finder.h"
#include "game/guaji/api.h"

inline constexpr double kForGood = HUGE_VAL;  // until another order

struct Errand {
  struct Way {  // on foot, through the doors between scenes
    int scene_id = 0;
    Tile to;
    int reach = 0;           // it need not come nearer than so many tiles
    bool flies = false;      // the server was asked to take it there, maybe within its scene
    Tile ground;             // where it leads to, which may be as near as it gets
    double waits_since = 0;  // for a door to open
  };

  int quest = 0;                          // that it is for
  std::function<bool()> lasts = nullptr;  // only of what comes first
  bool strikes_back = false;              // it was struck, and strikes back: the player hasn't led it
  std::optional<Way> way = std::nullopt;  // it goes there, and only then does the rest

  int npc_id = 0;                        // it talks to this one, as soon as he is in view
  std::function<void()> then = nullptr;  // or does this, once
  GuajiType fights = GuajiType::None;
  int monster_id = 0;    // only this kind, until none has been seen for a while
  bool is_last = false;  // it takes what lies there, strikes back, and then ends
  bool picks = false;    // the player wants what lies there

  // --- only of a goal ---
  // Nobody else begins anything until it has stood there for so many seconds: the player leads it, or has ended auto-battle.
  double let_be = 0;
  // The player has chosen it beside his main quest, which waits until this is so, and then goes on; or `next` is done in its place.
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
