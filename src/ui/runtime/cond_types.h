// The types of terms in game conditions (game_cond_mgr.h). Features register more.
#pragma once
#include "core/port.h"

inline bool IsWithin(int64_t value, const Value& range) {  // {1, 7}: both included
  return range[1].Int() <= value && value <= range[2].Int();
}

struct CondType {
  Name key;
  std::function<bool(const Value& argument)> holds;

  CondType(Name k, std::function<bool(const Value&)> h) : key(k), holds(std::move(h)) {}
  // The answer must equal the term's flag: {DirectPurchaseDone = false}. False while the port has no
  // provider.
  CondType(Name k, Port<bool()>& is);
  CondType(Name k, const bool* flag);
  // The least amount: {VipLevel = 3}.
  CondType(Name k, Port<int()>& amount);
  // The port gets the term's argument: {SysActivityOpen = 12}.
  CondType(Name k, Port<bool(int)>& holds_for);
};

const std::vector<CondType>& CondTypes();
