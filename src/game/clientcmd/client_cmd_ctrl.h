// Handles the back key and the exit, and limits the memory of textures. On the dev channel it also runs the console.
#pragma once
#include "feature.h"
#include "game/clientcmd/memory_info.h"
#include "game/clientcmd/reload_script_manager.h"

class ClientCmdCtrl : public BaseController {
  SINGLETON(ClientCmdCtrl)
  static constexpr SecondInstance kSecondInstance = SecondInstance::Refused;
  void Init() override;

  bool Cmd(const std::string& line);
  void ClearMemory();

  const bool is_dev = SPID == "dev";  // SPID may change later
  const double mem_clear_value = GetMostTextures();
  Own<MemoryInfo> memory_info;  // null: hidden

  // Starts or stops a repeated call, such as a report.
  void Repeat(const std::string& what, bool on, std::function<void()> call, double interval);

 private:
  static double GetMostTextures();
  void GoBack();
  static void Leave();
  Own<Alert> end_game_alert_;
  Own<ReloadScriptManager> reload_script_manager_;
  std::map<std::string, int> repeated_;  // timers
};
