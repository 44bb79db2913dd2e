// Further tools for developers: commands that can be typed anywhere, and a command line.
#pragma once
#include "feature.h"
#include "game/clientcmd/command_line.h"
#include "game/clientcmd/layout_design.h"

class ReloadScriptManager : public Feature {
  SINGLETON(ReloadScriptManager)
  void Init() override;
  void Delete() override;

  bool CheckIsClientGM(const std::string& line);  // false: unknown
  bool IsTyping() const { return command_line->IsShown(); }
  bool IsHodeOnKey(int key) const { return std::ranges::count(cache_key_list_, key) > 0; }
  void DoReloadScript();
  void EnterDebug();

  // --- reports and the like: dev_files.cpp ---
  void ParseBossByBossNameFile();
  void ParseItemByitemIdFile();
  void SetClientEnvironment(const std::string& channel);
  void UndoClientEnvironment();

  // Starts or stops auto-battle. `kind`: the button that has started it.
  void AutoKillBoss(bool on, int kind = 0);
  bool auto_kill_boss = false;
  int kill_boss_type = 0;

  Own<CommandLine> command_line;
  Own<LayoutDesign> design;

 private:
  void OnKeypad(int key, KeyEventType kind);
  bool OnKey();
  void WirteItemsInfo(const std::vector<int>& ids);

  std::vector<int> cache_key_list_;  // held keys
  std::vector<int> typed_;           // since the last pause or command
  double typed_at_ = 0;
  bool ts_ = false;  // debug mode
  int spid_restart_timer_ = 0;
};

// Codes of keys without a letter, as in the window's events.
namespace DevKey {
constexpr int Backspace = 8, Enter = 13, Minus = '-', Grave = '`', Delete = 127;
constexpr int Right = 256 + 79, Left = 256 + 80, Down = 256 + 81, Up = 256 + 82, PadMinus = 256 + 86,
              PadEnter = 256 + 88, Ctrl = 256 + 224, Alt = 256 + 226, RightCtrl = 256 + 228,
              RightAlt = 256 + 230;
}  // namespace DevKey
