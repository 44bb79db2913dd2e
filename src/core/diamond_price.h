// For tables that give prices in diamonds, whatever `type` they name: bound and unbound ones pay together.
#pragma once
#include "core/common_const.h"
#include "core/value.h"

// Of the first entry, or of a single record. Nil: there is none.
inline Value InDiamonds(const Value& price) {
  const Value first = price["count"] ? price : price[1];
  if (!first) return {};
  return {{"type", tagAwardType::qatBindZS}, {"count", first["count"]}};
}
