// Recipes of epic equipment, for the client and the local server.
#pragma once
#include "core/require.h"

// {needTakeOnItem, nItemId, needLev, consumes} of a worn piece, from any of the lists; nil: it is of the top stage.
inline Value FindEpicUpgrade(int64_t worn) {
  Value found;
  for (const Value& list : Cfg("UpBloodEquipCfg")["upLists"])
    for (const Value& row : list["itemList"])
      if (row["needTakeOnItem"].Int() == worn) found = row;
  return found;
}
