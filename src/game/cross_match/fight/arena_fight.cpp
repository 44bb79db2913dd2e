/*
 * Takes a fight through its phases as messages arrive, and opens or closes its panels with the
 * scene. Each phase goes through Begin, which restarts the clock and tries to open the panels. The
 * message and the role's arrival can come in either order, so both try, and nothing opens until
 * the role is there. Leaving the arena stops the fight and closes its windows.
 */
#include "game/cross_match/fight/arena_fight.h"

#include "game/cross_match/api.h"
#include "game/cross_server/api.h"
#include "game/scene/api.h"

void ArenaFight::Init() {
  Listed::Init();
  Bind(SceneEventType::SCENE_LOADING_STATE_ENTER,
       [this](int scene_id, SceneType, int) { OnScene(scene_id); });
  Bind(SceneEventType::SCENE_LOADING_STATE_QUIT, ON(OpenPanels));
}

bool ArenaFight::IsIn(const std::string& view) const {
  return config_.strip == view || config_.side == view || config_.result == view || config_.lost == view;
}

bool ArenaFight::IsThere() const { return SceneApi::GetSceneId() == config_.scene_id(); }

// A phase of 30 seconds begun at 100 has 18 left at 112 and -5 at 135.
double ArenaFight::GetLeft() const { return seconds_ - (Status::NowTime - began_); }

// --- messages from the server ---

void ArenaFight::Begin(Match1V1State state, double seconds) {
  state_ = state;
  seconds_ = seconds;
  began_ = Status::NowTime;
  runs_ = true;
  // A timer left from the last fight would send the role home in the middle of this one.
  CancelQuest(home_timer_);
  OpenPanels();
  if (!config_.strip.empty()) FlushOpenByDef(config_.strip);
}

void ArenaFight::Ready(double seconds) {
  rows_ = {};
  mine_ = other_ = 0;
  has_shown_ = false;
  Begin(Match1V1State::Ready, seconds);
}

void ArenaFight::Fight(double seconds) { Begin(Match1V1State::Fight, seconds); }

void ArenaFight::SetScore(int64_t mine, int64_t other) {
  mine_ = mine;
  other_ = other;
  if (!config_.strip.empty()) FlushOpenByDef(config_.strip);
}

// The result is stored before Begin, which may show it at once. The timer is set after Begin,
// which would cancel it.
void ArenaFight::End(int result, const Value& rows, double seconds) {
  result_ = result;
  rows_ = rows;
  has_shown_ = false;
  Begin(Match1V1State::End, seconds);
  home_timer_ = AddDelayTimer(
      [this] {
        // The timer has run out, so its number must not be cancelled later.
        home_timer_ = 0;
        if (IsThere()) CrossServer::SendOut();
      },
      seconds);
}

void ArenaFight::ShowDetails(const Value& rows) {
  // The key "info" tells the window that the fight still runs; ShowResult passes "result".
  if (IsThere()) OpenFlushByDef(config_.result, 0, "info", {{"rows", rows}});
}

// --- panels ---

void ArenaFight::OpenPanels() {
  if (!(runs_ || config_.waits_there) || !IsThere()) return;
  was_there_ = true;
  for (const std::string& panel : {config_.strip, config_.side})
    if (!panel.empty() && !IsOpenByDef(panel)) OpenViewByDef(panel);
  // A result that arrived while the role was elsewhere may be of an earlier fight.
  if (state_ == Match1V1State::End && GetLeft() > 0 && !std::exchange(has_shown_, true)) ShowResult();
}

void ArenaFight::ShowResult() {
  constexpr int kWon = 1;
  const std::string& view = result_ == kWon || config_.lost.empty() ? config_.result : config_.lost;
  if (!view.empty()) OpenFlushByDef(view, 0, "result", {{"rows", rows_}});
}

// Resets the fight after the role has left, but not before its arrival, as the server may announce a fight
// early.
void ArenaFight::OnScene(int scene_id) {
  // The flag is cleared only by a scene other than the arena. If a fight is announced while the
  // role is in town, the flag is still false and the fight is kept.
  if (scene_id == config_.scene_id() || !std::exchange(was_there_, false)) return;
  runs_ = false;
  state_ = Match1V1State::Ready;
  seconds_ = 0;
  rows_ = {};
  CancelQuest(home_timer_);
  for (const std::string& view : {config_.strip, config_.side, config_.result, config_.lost})
    if (!view.empty()) CloseViewByDef(view);
}
