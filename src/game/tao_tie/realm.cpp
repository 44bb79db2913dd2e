// The glutton at the local server.
#include "core/require.h"
#include "game/tao_tie/commands.h"
#include "game/tao_tie/types.h"
#include "realm/calendar.h"
#include "realm/forge.h"

using namespace TaoTieCmd;

namespace {

// A new player's lists are empty until Tell sizes skills and BeginDay fills eats and resets. Kinds
// and skills count from 1.
struct Glutton {
  int level = 0;
  int64_t power = 0;
  List<bool> skills;
  double day = 0;
  List<int> eats, resets;  // that are left today, by kind
};

Value Limit(const char* name) { return Cfg("TaoTieSystemCfg")["devourCountLimit"][name]; }

void TellGains(Player& player) {
  const Glutton& mine = player.Get<Glutton>();
  // The total is rebuilt from nothing, from the level's row and the active skills, so no earlier
  // sum has to be kept.
  Value attrs = Value::NewTable();
  AddAttrs(attrs, Cfg("TaoTieSystemCfg")["lvCfg"][mine.level]["attrs"]);
  for (int skill = 1; skill <= int(mine.skills.Count()); ++skill)
    if (mine.skills[skill]) AddAttrs(attrs, Cfg("TaoTieSystemCfg")["skillListCfg"][skill]["props"]);
  SetLineAttrs(player, "TaoTie", attrs);
}

void TellLevel(Player& player) {
  const Glutton& mine = player.Get<Glutton>();
  player.Send(kLevel, mine.level, mine.power);
  TellGains(player);
}

void Tell(Player& player) {
  Glutton& mine = player.Get<Glutton>();
  if (!mine.skills.Count()) mine.skills = List<bool>(Cfg("TaoTieSystemCfg")["skillListCfg"].Count());
  TellLevel(player);
  player.Send(kSkills, mine.skills);
}

void BeginDay(Player& player) {
  Glutton& mine = player.Get<Glutton>();
  if (player.Get<ServerCalendar>().IsNewDay(mine.day)) {
    const size_t kinds = Cfg("TaoTieSystemCfg")["devourItemCfg"].Count();
    // A new day replaces what was left, so unused meals and resets don't carry over. The counts
    // are sent below on every call, new day or not.
    mine.eats = List<int>(kinds, int(Limit("everyDayDevourCount").Int()));
    mine.resets = List<int>(kinds, int(Limit("everyDayResetCount").Int()));
  }
  player.Send(kMeals, mine.eats);
  player.Send(kResets, mine.resets);
}

void LevelUp(Player& player) {
  Glutton& mine = player.Get<Glutton>();
  const Value next = Cfg("TaoTieSystemCfg")["lvCfg"][mine.level + 1];
  if (!next || mine.power < next["needExp"].Int()) return;
  // Surplus power stays: 130 with needExp 100 leaves 30. One message raises one level, even if the
  // rest would pay for another.
  mine.power -= next["needExp"].Int();
  ++mine.level;
  TellLevel(player);
}

void LearnSkill(Player& player, int skill) {
  Glutton& mine = player.Get<Glutton>();
  const Value row = Cfg("TaoTieSystemCfg")["skillListCfg"][skill];
  if (!row || mine.level < row["needTaoTieLv"].Int()) return;
  mine.skills.Set(skill, true);
  player.Send(kSkills, mine.skills);
  TellGains(player);
}

// Takes only unrefined items.
bool TakePlain(Player& player, int64_t item_id, int64_t count) {
  std::vector<ItemPtr> plain;
  int64_t have = 0;
  for (const ItemPtr& item : player.Get<Bag>().items)
    if (item->item_id == item_id && !item->fuseLv) plain.push_back(item), have += item->num;
  // Nothing is taken until the whole count is known to be there. For 5 out of stacks of 3 and 4,
  // the loop takes 3, then 2, and leaves 2; later stacks give 0 and are skipped.
  if (have < count) return false;
  for (const ItemPtr& item : plain) {
    const int64_t taken = std::min<int64_t>(count, item->num);
    if (taken) ChangeCount(player, item, item->num - taken);
    count -= taken;
  }
  return true;
}

void Eat(Player& player, int type, const List<int>& places) {
  Glutton& mine = player.Get<Glutton>();
  int kind = 0, number = 0;
  // The client sends a type, while eats and the config go by position from 1. An unknown type
  // leaves kind at 0, which has no row, so Eat returns below.
  for (const Value& row : Cfg("TaoTieSystemCfg")["devourItemCfg"])
    if (++number; row["type"].Int() == type) kind = number;
  const Value cfg = Cfg("TaoTieSystemCfg")["devourItemCfg"][kind];
  if (!cfg || mine.level < cfg["needTaoTieLv"].Int()) return;
  int64_t power = 0;
  for (int place : places) {
    const Value entry = cfg["itemList"][place];
    const bool is_offered = entry["combineCount"].Int() <= player.Get<ServerCalendar>().merges;
    // A place that fails is skipped and the others still count. One entry costs one meal, whatever
    // its item count.
    if (!entry || !is_offered || mine.eats[kind] <= 0) continue;
    if (!TakePlain(player, entry["id"].Int(), entry["count"].Int())) continue;
    --mine.eats.At(kind);
    power += entry["addExp"].Int();
  }
  if (!power) return;
  // The bonus is worked out on the sum of the accepted entries, not on each alone.
  mine.power += power + GetBonusPower(power, mine.skills[1]);
  TellLevel(player);
  player.Send(kMeals, mine.eats);
}

void Reset(Player& player, int kind) {
  Glutton& mine = player.Get<Glutton>();
  // Pay stands last because it takes the price: a kind with meals left, or without resets, returns
  // before it.
  if (mine.eats[kind] > 0 || mine.resets[kind] <= 0 || !Pay(player, Limit("resetConsume"))) return;
  --mine.resets.At(kind);
  mine.eats.Set(kind, int(Limit("everyDayDevourCount").Int()));
  player.Send(kMeals, mine.eats);
  player.Send(kResets, mine.resets);
}

const Answers answers = Answers()
                            .Enter(&Tell)
                            .Day(&BeginDay)
                            .On(kRaise, &LevelUp)
                            .On(kLearn, &LearnSkill)
                            .On(kEat, &Eat)
                            .On(kReset, &Reset)
                            .Sample("TaoTieSkill", "skill", {{"index", 1}});

}  // namespace
