// Real-ancient and athletics equipment at the local server.
#include "core/global_func.h"
#include "game/real_ancient/real_line.h"
#include "realm/calendar.h"
#include "realm/forge.h"
#include "realm/people.h"
#include "realm/skills.h"

namespace {

// Levels of the player by the name of the line, then by slot. The same name is the key for the
// line's attributes and passives, so the two lines don't overwrite each other.
struct RealLevels {
  std::map<std::string, List<int>> of_line;
};

// The skill of all ten slots.
Passive MakeSkill(const RealLine& line, int stage) {
  const Value row = line.GetSkillCfg(stage), buff = row["nBuffId"];
  // Here the percentage is what goes beyond 100: an nValue of 12000 gives 120 - 100 = 20, while
  // the text from GetSkill shows 120. A buff value of 0.2 gives 20 in both places.
  const double percent =
      buff ? GlobalFunc::GetBuffCfg(int(buff.Int()))["value"].Num() * 100 : row["nValue"].Num() / 100 - 100;
  return {.rate = row["nRate"].Num() / 100, .percent = percent};
}

// Works out the attributes and the skill from the full list of levels rather than from the last
// change, so it serves both on entering and after each raise.
void TellGains(Player& player, const RealLine& line) {
  const List<int>& levels = player.Get<RealLevels>().of_line[line.name];
  const auto level = [&](int slot) { return levels[slot]; };
  SetLineAttrs(player, line.name, line.GetSum(level));
  player.Get<Passives>().of_line[line.name] = {MakeSkill(line, line.GetSkill(level).GetStage())};
}

void Raise(Player& player, const RealLine& line, int slot) {
  List<int>& levels = player.Get<RealLevels>().of_line[line.name];
  // An empty slot has level 0, so the same request first fills a slot and later raises it.
  const int level = levels[slot] + 1;
  if (!RealLine::IsOpen(slot, player.Get<ServerCalendar>().merges)) return;
  const Value next = line.GetLevelCfg(slot, level);
  // Paying is the last check, so that a closed slot or a missing next level costs nothing.
  if (!next || !Pay(player, next["consume"][1])) return;
  levels.Set(slot, level);
  player.Send(line.cmds.one, slot, level);
  TellGains(player, line);
}

void Melt(Player& player, const RealLine& line, const Series& series) {
  const ItemPtr item = FindItem(player, series);
  // A copy, as the counts are changed below and the config table must keep its own. A stack is
  // melted as a whole: 3 pieces at 20 each give 60.
  Value gains = item ? line.GetGains(item->item_id).Copy() : Value();
  if (!gains) return;
  for (Value part : gains) part.Set("count", part["count"].Int() * item->num);
  TakeOut(player, series);
  Give(player, gains);
}

void TellAbout(Player& player, const RealLine& line, Person& who) {
  List<int>& levels = who.Get<RealLevels>().of_line[line.name];
  // Townsmen without levels get fixed ones at the first look. As `levels` is a reference, they
  // keep them for later looks.
  if (who.is_townsman && !levels.Count()) levels = {9, 7, 4, 8, 2, 9, 7, 5, 1, 3};
  player.Send(line.cmds.browsed, who.id, levels);
}

Answers MakeAnswers() {
  Answers answers;
  // The handlers keep a reference to their line, which outlives them in the static vector of
  // GetAll.
  for (const RealLine& line : RealLine::GetAll())
    answers
        .Enter([&line](Player& player) {
          player.Send(line.cmds.all, player.Get<RealLevels>().of_line[line.name]);
          TellGains(player, line);
        })
        .On(line.cmds.raise, [&line](Player& player, int slot) { Raise(player, line, slot); })
        .On(line.cmds.exchange,
            [&line](Player& player, int item_id) {
              const auto& calendar = player.Get<ServerCalendar>();
              Exchange(player, line.GetExchangeCfg(calendar.merges, calendar.GetMergedDays()), item_id);
            })
        .On(line.cmds.melt, [&line](Player& player, const Series& item) { Melt(player, line, item); })
        .On(line.cmds.browse, [&line](Player& player, Person& who) { TellAbout(player, line, who); });
  return answers;
}
const Answers answers = MakeAnswers();

}  // namespace
