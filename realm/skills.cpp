/*
 * Checks and pays for the casting of a skill, and turns table rows into passive effects. Cast
 * finds the row for the learnt level through RowOf, and changes the Skills and attributes of the
 * player only after the first checks have passed. The caller gets the row that holds the power.
 * For a combo this is a copy with a higher power.
 */
#include "realm/skills.h"

#include "game/skill/api.h"
#include "game/skill/types.h"
#include "net/messages/system_5.h"

using enum OBJ_ATTR::Key;

Value RowOf(const Skills& skills, int skill) {
  const auto found = skills.all.find(skill);
  return found == skills.all.end() ? Value() : SkillApi::GetSkillLvCfg(skill, found->second.level);
}

namespace {

// A skill that is part of a combo, and never cast alone.
bool IsStrike(int skill) {
  constexpr int kSuper = 8;
  return SkillApi::GetSkillCfg(skill)["skillClass"].Int() == kSuper && !SkillApi::isConnectSkillSub(skill);
}

void Practise(Player& player, int id) {
  SCSkillExpChange practice;
  practice.skill_id = id;
  practice.skill_exp = uint32_t(++player.Get<Skills>().all[id].exp);
  player.Send(practice);
}

}  // namespace

Value Cast(Player& player, int id) {
  constexpr double kEarly = 0.15;  // seconds: a request may travel faster than the last one
  Skills& skills = player.Get<Skills>();
  const Value row = RowOf(skills, id), cfg = SkillApi::GetSkillCfg(id);
  // The test for a nil row must come first: skills.all[id] would add a skill that isn't learnt, at
  // level 1.
  if (!row || row["adds"] || IsStrike(id) || skills.cooldown > kEarly || skills.all[id].cooldown > kEarly)
    return {};
  for (const Value& cond : row["spellConds"]) {
    if (cond["cond"].Int() != SkillCond::Mp) continue;
    const double left = player.attrs[CREATURE_MP] - cond["value"].Num();
    if (left < 0) return {};
    player.SetAttr(CREATURE_MP, left);
  }
  Skills::Skill& skill = skills.all[id];
  skill.cooldown = row["cooldownTime"].Num() / 1000;
  skills.cooldown = cfg["commonCd"].Num() / 1000;
  Practise(player, id);
  // Skills whose rows have "adds" can't be cast, so they gain their experience here, one point for
  // each cast of another skill.
  for (const auto& [other, learnt] : skills.all)
    if (RowOf(skills, other)["adds"]) Practise(player, other);
  if (!SkillApi::isConnectSkillSub(id)) return row;

  // A combo is as strong as all of its strikes.
  Value combo = row.Copy();
  // With a power of 100 for the combo and learnt strikes of 50 and 70, the result is 220.
  int64_t power = row["power"].Int();
  for (const auto& [strike, learnt] : skills.all) {
    if (!IsStrike(strike)) continue;
    power += RowOf(skills, strike)["power"].Int();
    Practise(player, strike);
  }
  combo.Set("power", power);
  return combo;
}

// With by = "percent", rate = 5 and a value of 20, the effect has a rate of 5 and 20 percent.
// Without `by` no field matches, and the value is ignored.
Passive Passive::Of(const Value& does, double value) {
  const std::string by = does["by"].Str();
  auto read = [&](const char* field, double usual = 0) {
    return by == field ? value : does[field].Num(usual);
  };
  return {.on = does["struck"] ? Struck : Strikes,
          .rate = read("rate", 100),
          .percent = read("percent"),
          .points = read("points"),
          .pierces = read("pierces"),
          .heals = read("heals"),
          .stuns = read("stuns"),
          .lasts = read("lasts"),
          .pause = read("pause"),
          .only_bosses = bool(does["only_bosses"])};
}
