// How often the role may still win a boss today: by itself, and as somebody's helper. Two kinds of bosses count so.
#pragma once
#include "feature.h"
#include "game/nobility/api.h"

struct BossTries {
  std::function<Value()> cfg;  // {awardTimes, partTimes}
  int right = 0;               // of the nobility, by which there are more
  int used = 0, help_used = 0;

  void Set(int wins, int helps) {
    used = wins;
    help_used = helps;
  }
  int GetMax() const { return int(cfg()["awardTimes"].Int()) + Nobility::GetCurrRight(right); }
  int GetOwn() const { return std::max(GetMax() - used, 0); }
  int GetHelp() const { return std::max(int(cfg()["partTimes"].Int()) - help_used, 0); }
  bool HasAny() const { return GetOwn() > 0 || GetHelp() > 0; }
  std::string GetText() const {
    return L("Boss.Tip100", {GlobalFunc::GetColorStr(GetOwn() > 0), GetOwn(), GetMax()}) + "\n" +
           L("Boss.Tip101", {GlobalFunc::GetColorStr(GetHelp() > 0), GetHelp(), cfg()["partTimes"]});
  }
};
