// What the terms of game conditions ask. Types whose state lies in this layer are registered by its owner.
#pragma once
#include "core/port.h"

inline bool IsWithin(int64_t value, const Value& range) {  // {1, 7}: both included
  return range[1].Int() <= value && value <= range[2].Int();
}

struct CondType {
  Name key;
  std::function<bool(const Value& argument)> holds;

  CondType(Name k, std::function<bool(const Value&)> h) : key(k), holds(std::move(h)) {}
  // A question: is it as the term says, {DirectPurchaseDone = false}? Neither while nobody can answer.
  CondType(Name k, Port<bool()>& is);
  CondType(Name k, const bool* flag);
  // An amount: is it at least what the term says, {VipLevel = 3}?
  CondType(Name k, Port<int()>& amount);
  // Does it hold for what the term names, {SysActivityOpen = 12}?
  CondType(Name k, Port<bool(int)>& holds_for);
};

const std::vector<CondType>& CondTypes();
