// What every client needs beside the game: the way back and out, and an eye on the memory of pictures. On the developers'
// channel it also runs the console.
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

  const bool is_dev = SPID == "dev";  // whatever channel it claims to be later
  const double mem_clear_value = GetMostTextures();
  Own<MemoryInfo> memory_info;  // none: it doesn't show

  // Again and again until it is told to stop, such as a report; none runs twice.
  void Repeat(const std::string& what, bool on, std::function<void()> call, double interval);

 private:
  static double GetMostTextures();
  void GoBack();
  static void Leave();
  Own<Alert> end_game_alert_;
  Own<ReloadScriptManager> reload_script_manager_;
  std::map<std::string, int> repeated_;  // timers
};
