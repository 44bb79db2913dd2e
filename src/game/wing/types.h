// Tables of wings, and the rules of their breaks and promotes, for client and local server. The windows and messages of breaks and promotes
// are in game/wing_promote.
#pragma once
#include "core/list.h"
#include "core/require.h"

// By profession, 1 to 3; nil for any other.
struct WingTables {
  static Value GetLevels(int prof) { return Read("JobLevelCfg/SwingJob", prof, "LevelCfg"); }
  static Value GetLevel(int prof, int level) { return GetLevels(prof)[level]; }  // {name, featherCount, attr}
  static Value GetPrice(int prof, int level) {                                   // nil above the top
    const Value row = GetLevel(prof, level);
    if (!row) return {};
    return {{"type", 0}, {"id", Cfg("SwingLevelConfig")["featherItemId"]}, {"count", row["featherCount"]}};
  }
  static Value GetRecipes(int prof, int line) {
    return Read("JobSwingCombin/Job", prof)[line];
  }  // {allName, allPos}

 private:
  static Value Read(const std::string& name, int prof, const char* end = "") {
    const std::string path = "scripts/config/server/config/swing/" + name + std::to_string(prof) + end;
    return HasModule(path) ? Require(path)[1] : Value();
  }
};

class Player;
struct WingUses {
  enum Kind { Break = 1, Promote };
  List<int> times;  // of a player, by kind

  static Value GetCfg() { return Cfg("SwingLevelConfig"); }
  // Each level of the wings allows a break. Some promotes are always allowed, each break allows more.
  static int GetLimit(int kind, int level, int breaks) {
    constexpr int kFirst = 5;
    return kind == Break ? level : breaks * int(GetCfg()["perUseTimes"].Int()) + kFirst;
  }
  static int GetPill(int kind) { return int(GetCfg()[kind == Break ? "breakItemId" : "certItemId"].Int()); }
  static Value GetPrice(int kind, int use) {  // nil: there is no such use
    for (const Value& row : GetCfg()[kind == Break ? "useBreakDan" : "useCertDan"])
      if (row["useTimes"][1].Int() <= use && use <= row["useTimes"][2].Int())
        return {{"type", 0}, {"id", GetPill(kind)}, {"count", row["needCount"]}};
    return {};
  }
  // Percent that ten uses add to the attributes of wings.
  static double GetRate(int kind, int prof) {
    if (kind == Promote) return GetCfg()["certAddProps"].Num();
    const Value row = GetCfg()["breakAddProps"][prof];
    return row ? row["value"].Num() * 100 : 1;
  }
  static double GetBonus(int kind, int uses, int prof) { return uses / 10 * GetRate(kind, prof); }
};
void TellWingGains(Player& player);  // at the local server, after a break or promote
