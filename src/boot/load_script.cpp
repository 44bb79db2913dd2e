#include "boot/load_script.h"

#include <filesystem>

#include "boot/main_loader.h"
#include "boot/play_task.h"
#include "core/debug.h"
#include "core/require.h"
#include "engine/base/clock.h"
#include "engine/engine.h"
#include "engine/io/files.h"

namespace {

namespace fs = std::filesystem;

// The data modules of a folder, those of installed updates among them.
void FindModules(const std::string& folder, std::set<std::string>& found) {
  std::error_code error;
  for (const std::string& root : Engine::Get<FileUtils>().getSearchPaths())
    for (auto& file : fs::recursive_directory_iterator(root + folder, error))
      if (file.path().extension() == ".tbl")
        found.insert(file.path().lexically_relative(root).replace_extension().string());
}

}  // namespace

void LoadScript::Start() {
  Log("load_script:Start");
  MainLoader::Instance->LoadAgentAdapter();
  std::set<std::string> found;
  FindModules("scripts/config/global", found);
  FindModules("scripts/language", found);
  script_list_.assign(found.begin(), found.end());
  load_total = int(script_list_.size());
  task_status = load_total ? TASK_STATUS_FINE : TASK_STATUS_EXIT;
}

TaskStatus LoadScript::Update(double) {
  if (task_status != TASK_STATUS_FINE) return task_status;
  if (load_done == load_total) {
    MainLoader::Instance->PushTask(::New<PlayTask>());
    return task_status = TASK_STATUS_DONE;
  }
  const double begin = XCommon::getHighPrecisionTime();
  do Require(script_list_[load_done++]);  // a broken one is reported, and the next frame goes on behind it
  while (load_done < load_total && XCommon::getHighPrecisionTime() - begin < 0.012);
  return task_status;
}

void LoadScript::Stop() { Log("load_script:Stop"); }
