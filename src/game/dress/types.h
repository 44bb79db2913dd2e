// Attributes of footprint stars, for the client and the local server.
#pragma once
#include "core/value.h"

// `row`: of starProps. Level 1 has no star yet.
inline bool HasFootprintStar(const Value& row, int level) { return row["needStar"].Int() < level; }
