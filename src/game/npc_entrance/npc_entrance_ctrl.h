// NPCs who let the player into one of several scenes, for a price or from a level on.
#pragma once
#include "feature.h"

// Conditions of an entrance. Their texts have the same numbers in the lists NpcEntrance.Desc and .Tip.
enum class NpcEntranceCond {
  MinLv = 1,
  MaxLv = 2,
  Noble = 3,
  MinCircle = 4,
  MaxCircle = 5,
  Official = 6,
  WingLv = 7,
  Consume = 8,
  Charge = 9
};

class NpcEntranceCtrl : public BaseController {
  SINGLETON(NpcEntranceCtrl)

  static Value GetCfg(int index) { return Cfg("EnterSceneNpcCfg")[index]; }
  static std::string GetCondStr(const Value& conds);  // rich text
  // True if all conditions hold; otherwise the player is told the first one that doesn't.
  static bool GetCondDone(const Value& conds);
};
