// Configuration of monsters.
#include "feature.h"
#include "game/boss/api.h"

// For an unknown monster the first row, so that there is always a picture and a name.
static Value GetMosterCfg(int monster_id) {
  const Value all = Cfg("StdMonster");
  if (const Value row = all[monster_id]) return row;
  for (const Value& first : all) return first;
  return {};
}
static double GetMosterModelScale(int monster_id) {
  return Cfg("StdMonster")[monster_id]["modelScale"].Num(1);
}
static Value GetMosterDigCfg(int dig_id) {
  return dig_id > 0 ? Cfg("DigDeadMonsterCfg")["digLists"][dig_id] : Value();
}

PROVIDE(Boss::GetMosterCfg, GetMosterCfg);
PROVIDE(Boss::GetMosterModelScale, GetMosterModelScale);
PROVIDE(Boss::GetMosterDigCfg, GetMosterDigCfg);
