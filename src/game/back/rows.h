// Rows of the event by how often the server was merged, for the client and for the local server.
#pragma once
#include "core/growth.h"
#include "core/require.h"

// Beyond the last row of such a list the first one holds.
inline Value GetBackRow(const char* list, int merges) {
  const Value rows = Cfg("OldPlayerBackCfg")[list], row = CombineRow(rows, merges);
  return row ? row : rows[1];
}
