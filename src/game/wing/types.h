// Rules of breaks and promotes of wings, for client and local server. Their windows and messages are in game/wing_promote.
#pragma once
#include "core/list.h"
#include "core/require.h"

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
