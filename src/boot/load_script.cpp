#include "boot/load_script.h"

#include "boot/main_loader.h"
#include "boot/play_task.h"
#include "core/debug.h"
#include "core/require.h"
#include "core/update_version_delete.h"
#include "engine/base/clock.h"
#include "engine/base/guard.h"

void LoadScript::Start() {
  Log("load_script:Start");
  MainLoader::Instance->LoadAgentAdapter();
  Guard([] { GlobalTable("Lang"); });  // before the tables that take names from it
  script_list_ = ModulesIn("scripts/config/global");
  for (std::string& path : ModulesIn("scripts/language")) script_list_.push_back(std::move(path));
  load_total = int(script_list_.size());
  task_status = load_total ? TASK_STATUS_FINE : TASK_STATUS_EXIT;
}

TaskStatus LoadScript::Update(double) {
  if (task_status != TASK_STATUS_FINE) return task_status;
  if (load_done == load_total) {
    UpdateVersionDelete::FilterDelete();
    MainLoader::Instance->PushTask(::New<PlayTask>());
    return task_status = TASK_STATUS_DONE;
  }
  const double begin = XCommon::getHighPrecisionTime();
  do Require(script_list_[load_done++]);  // a broken one is reported, and the next frame skips it
  while (load_done < load_total && XCommon::getHighPrecisionTime() - begin < 0.012);
  return task_status;
}

void LoadScript::Stop() { Log("load_script:Stop"); }
