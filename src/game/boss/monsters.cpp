// Configuration of monsters.
#include "core/monster_table.h"
#include "feature.h"
#include "game/boss/api.h"

// For an unknown monster the first row, so that there is always a picture and a name.
static Value GetMosterCfg(int monster_id) {
  if (const Value row = FindMonster(monster_id)) return row;
  for (const Value& first : Cfg("StdMonster")) return first;
  return {};
}
static double GetMosterModelScale(int monster_id) { return FindMonster(monster_id)["modelScale"].Num(1); }
static Value GetMosterDigCfg(int dig_id) {
  return dig_id > 0 ? Cfg("DigDeadMonsterCfg")["digLists"][dig_id] : Value();
}

PROVIDE(Boss::GetMosterCfg, GetMosterCfg);
PROVIDE(Boss::GetMosterModelScale, GetMosterModelScale);
PROVIDE(Boss::GetMosterDigCfg, GetMosterDigCfg);
