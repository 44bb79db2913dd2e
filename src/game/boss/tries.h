// How many bosses the role may still win today: as their owner, and as a helper. Two kinds of bosses use this.
#pragma once
#include "feature.h"
#include "game/nobility/api.h"

struct BossTries {
  std::function<Value()> cfg;  // {awardTimes, partTimes}
  int right = 0;               // the right of nobility that adds some
  int used = 0, help_used = 0;

  void Set(int wins, int helps) {
    used = wins;
    help_used = helps;
  }
  int GetMax() const { return int(cfg()["awardTimes"].Int()) + Nobility::GetCurrRight(right); }
  int GetOwn() const { return std::max(GetMax() - used, 0); }
  int GetHelp() const { return std::max(int(cfg()["partTimes"].Int()) - help_used, 0); }
  bool HasAny() const { return GetOwn() > 0 || GetHelp() > 0; }
  std::string GetRules() const { return L("Boss.Tip91") + "\n" + L("Boss.Tip97") + "\n" + GetText(); }
  std::string GetText() const {
    return L("Boss.Tip100", {GlobalFunc::GetColorStr(GetOwn() > 0), GetOwn(), GetMax()}) + "\n" +
           L("Boss.Tip101", {GlobalFunc::GetColorStr(GetHelp() > 0), GetHelp(), cfg()["partTimes"]});
  }
};
