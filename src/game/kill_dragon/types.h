/*
 * One table object, shared by all who include it, for reading KillDragonCfg by slot and level.
 */
#pragma once
#include "core/slot_table.h"

inline const SlotTable kSlainTable{{.name = "KillDragonCfg", .slots = "SlotList"}};
