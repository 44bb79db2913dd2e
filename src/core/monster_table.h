// Rows of the table StdMonster, for the client and the local server.
#pragma once
#include "core/value.h"

Value FindMonster(int monster_id);  // nil: unknown
