// What items give their wearers, for the client and the local server.
#pragma once
#include "core/value.h"

// {type, value, job}, by the item's row: its `staitcAttrs`, with `basePlus` percent more of life, attack and defence. With a `SpePropId` it
// has those of that row of SpeItemAttr instead.
Value GetItemAttrs(const Value& row);
