/*
 * Creates the game's modules in slices limited by the clock, then drives the Runner in each frame.
 * Update leads from STATE_START through STATE_INIT, which can last many frames, to STATE_UPDATE.
 * An exception during creation ends in STATE_INIT_FAILD, where Update does nothing more. Since
 * Update returns TASK_STATUS_FINE even then, the loader keeps this task until it is stopped from
 * outside.
 */
#include "boot/play_task.h"

#include "boot/main_loader.h"
#include "core/debug.h"
#include "core/event_system.h"
#include "core/global_events.h"
#include "core/process.h"
#include "core/runner.h"
#include "engine/base/clock.h"
#include "engine/engine.h"
#include "engine/render/resource_mgr.h"
#include "engine/scene/game_scene.h"
#include "net/game_net.h"
#include "ui/api.h"

void PlayTask::Start() {
  Log("player:Start!");
  InitSearchPath();
  state = STATE_START;
}

TaskStatus PlayTask::Update(double elapsed) {
  switch (state) {
    case STATE_START: StartGame(); break;
    case STATE_INIT: StepInit(); break;
    case STATE_UPDATE:
      XuiApi::Update();
      Runner::Instance->Update(NOW_TIME, elapsed);
      break;
    case STATE_INIT_FAILD: break;
  }
  return TASK_STATUS_FINE;
}

void PlayTask::Stop() {
  Log("player:Stop!");
  StopGame();
}

void PlayTask::StartGame() {
  state = STATE_INIT;
  load_total = int(lists_.core.size() + lists_.sheets.size() + lists_.game.size());
  load_done = 0;
}

void PlayTask::StepInit() try {
  // Completes one call later than the last creation or sheet, so the loader screen gets an Update
  // with the full count before it closes.
  if (finished_) return Complete();
  finished_ = CreateSome();
} catch (const std::exception& error) {
  state = STATE_INIT_FAILD;
  ErrorLog("[player] init faild:" + std::string(error.what()));
}

bool PlayTask::CreateSome() {
  const size_t core = lists_.core.size(), all = core + lists_.game.size();
  while (created_.size() < all) {
    // Index into both lists laid end to end, so the loop resumes where the last frame stopped.
    // With 12 core names, 12 means game[0], and the sheets are requested just before it.
    size_t next = created_.size();
    if (next == core) LoadSheets();
    Create(next < core ? lists_.core[next] : lists_.game[next - core]);
    ++load_done;
    // Asked after the creation, so each call makes at least one module even when the frame's time
    // is already used up.
    if (XCommon::getHighPrecisionTime() - HIGH_TIME_NOW >= 0.012) return false;
  }
  return load_res_count_ == 0;
}

void PlayTask::Create(const std::string& name) {
  Module::Maker make = Module::Find(name);
  // The null entry keeps created_.size() moving; without it CreateSome would try the same name
  // forever.
  created_.push_back(make ? make() : nullptr);
}

void PlayTask::LoadSheets() {
  load_res_count_ = int(lists_.sheets.size());
  for (const std::string& sheet : lists_.sheets)
    Engine::Get<ResourceMgr>().asyncLoadPlist(sheet + ".png", Tie([this](const std::string&, bool) {
                                                --load_res_count_;
                                                ++load_done;
                                              }));
}

void PlayTask::Complete() {
  state = STATE_UPDATE;
  MainLoader::Instance->CloseView();
  // The overlay sits in GRQ_UI_UP as well, so it is closed before that group is emptied and opened
  // anew afterwards, if the quick reconnect still goes on.
  MainLoader::Instance->CloseReconnectView();
  Engine::Get<GameScene>().getRenderGroup(GRQ_UI_UP)->removeAllChildren();
  MainLoader::Instance->OpenReconnectView();
  Fire(AppEventType::GAME_START_COMPLETE);
}

// Pops from the end because vector::clear promises no order, and later modules must go before
// earlier ones.
void PlayTask::StopGame() {
  Log("player:StopGame");
  while (!created_.empty()) created_.pop_back();
}

void PlayTask::EnterBackground() {
  // EventSystem is itself a core module, so it may not exist yet when the platform reports a
  // change.
  if (EventSystem::Instance) Fire(AppEventType::ENTER_BACKGROUND);
}
void PlayTask::EnterForeground() {
  if (EventSystem::Instance) Fire(AppEventType::ENTER_FOREGROUND);
}
void PlayTask::NetStateChanged(int net_state) {
  if (EventSystem::Instance && net_state == 0)
    Fire(LoginEventType::GAME_SERVER_DISCONNECTED, GameNet::DISCONNECT_REASON_NORMAL, false);
}
