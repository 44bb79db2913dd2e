/*
 * Works out for each table row whether its terms hold, and keeps the result until something
 * reports a change. Init turns rows into conditions and links those that depend on each other.
 * Checks run at once or wait in a list that Update works off. A changed result is stored,
 * announced in the next frame and passed on by queueing the followers. Update runs only after the
 * main role's data has arrived, so delayed checks collect until then.
 */
#include "ui/runtime/game_cond_mgr.h"

#include "core/debug.h"
#include "core/game_math.h"
#include "core/global_events.h"
#include "core/language.h"
#include "core/process.h"
#include "core/require.h"
#include "core/runner.h"
#include "game/role/api.h"
#include "net/obj_attr.h"
#include "ui/runtime/cond_types.h"

MODULE(GameCondMgr);

namespace {

// Condition types that depend on attributes of the main role.
const struct {
  OBJ_ATTR::Key attr;
  const char* type;
  // True checks the conditions right in the attribute's event, false after the random delay.
  bool now;
} kRoleTypes[] = {
    {OBJ_ATTR::CREATURE_LEVEL, "RoleLevel", true},  {OBJ_ATTR::CREATURE_LEVEL, "RoleLevelRange", false},
    {OBJ_ATTR::ACTOR_CIRCLE, "RoleCircle", false},  {OBJ_ATTR::ACTOR_CIRCLE, "RoleCircleRange", false},
    {OBJ_ATTR::ACTOR_GUILD_ID, "HaveGuild", false}, {OBJ_ATTR::ACTOR_VIP_GRADE, "VipLevel", false},
};

// Each box of an object is a new one, so objects are compared.
bool IsSame(const Value& a, const Value& b) {
  // Anything that isn't a boxed object gives null here and is compared by value.
  Object* object = detail::UnboxObject(a);
  return object ? object == detail::UnboxObject(b) : a == b;
}

}  // namespace

void GameCondMgr::Init() {
  Object::Init();
  for (const CondType& type : CondTypes()) ResgisterCheckFunc(type.key, Tie(type.holds));
  for (const auto& [id, row] : Cfg("GameCond").Pairs()) {
    // Pointers to the elements are kept in by_id_, types_ and followers. A deque doesn't move its
    // elements on push_back, as a vector would.
    conds_.push_back({.id = id.Str(), .row = row});
    by_id_[id.Str()] = &conds_.back();
  }
  // A second pass, because a row may name one that comes later in the table.
  for (Cond& cond : conds_) {
    for (const auto& [key, argument] : cond.row.Pairs())
      if (Name type = key.Str(); type != "Tip" && type != "DoneTip" && type != "group_cond")
        SetTerm(cond, type, argument);
    for (const Value& id : cond.row["Include"])
      if (Cond* included = Find(id.Str())) included->followers.push_back(&cond);
    // The opposite direction to Include: here the named group is checked again after this row
    // changes.
    if (Cond* group = Find(cond.row["group_cond"].Str())) cond.followers.push_back(group);
  }

  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, ON(OnRecvMainRoleInfo));
  for (const auto& [attr, type, now] : kRoleTypes)
    Bind(RoleApi::AttrEvent(attr), [this, type = Name(type), now] { CheckCondType(type, now); });
}

void GameCondMgr::OnRecvMainRoleInfo() {
  Runner::Instance->AddRunObj(this, 16, "GameCondMgr");
  for (const auto& role_type : kRoleTypes) CheckCondType(role_type.type);
}

GameCondMgr::Cond* GameCondMgr::Find(Name id) {
  auto found = by_id_.find(id);
  return found == by_id_.end() ? nullptr : found->second;
}

void GameCondMgr::SetTerm(Cond& cond, Name type, const Value& argument) {
  // A type occurs once per condition. Replacing only the argument also keeps the condition from
  // being listed twice under its type.
  auto term = std::find_if(cond.terms.begin(), cond.terms.end(), [&](Term& old) { return old.type == type; });
  if (term != cond.terms.end()) {
    term->argument = argument;
    return;
  }
  cond.terms.push_back({type, argument});
  types_[type].conds.push_back(&cond);
}

// --- answers ---

bool GameCondMgr::GetValue(Name id) {
  Cond* cond = Find(id);
  if (!cond && unknown_.insert(id).second) ErrorLog("there is no condition", id.Str());
  if (IgnoreCond) return true;
  // The first question triggers the first check. If a condition asks for itself while it is being
  // checked, there may still be no value, and the answer is false.
  if (cond && !cond->value) Check(*cond);
  return cond && cond->value.value_or(false);
}

// A row without a tip gets one for its level.
std::string GameCondMgr::GetTip(Name id) {
  Cond* cond = Find(id);
  const Value row = cond ? cond->row : Value();
  if (const std::string tip = row[row["DoneTip"] && IsDone(*cond) ? "DoneTip" : "Tip"].Str(); !tip.empty())
    return tip;
  // With RoleLevel = 30 and a role of level 20 the tip names level 30; from level 30 on it is the
  // general one.
  const int64_t level = row["RoleLevel"].Int();
  return level > RoleApi::GetRoleLevel() ? L("Common.LevelOpenTip", {level}) : L("Common.FunOpenTip");
}
std::string GameCondMgr::GetDoneTip(Name id) {
  Cond* cond = Find(id);
  return cond ? cond->row["DoneTip"].Str() : "";
}

// A term requires that something isn't done, but it is.
bool GameCondMgr::IsDone(const Cond& cond) {
  return std::ranges::any_of(cond.terms, [this](const Term& term) {
    const CheckFunc& func = types_[term.type].func;
    // A term like {ArtifactDone = false} holds while the answer is false. Asking the same function
    // with true turns the question around, so true means done.
    return term.argument == Value(false) && func && func(true);
  });
}

// By index and with a copy, as a check may add terms.
bool GameCondMgr::HoldsAll(const Cond& cond) {
  for (size_t i = 0; i < cond.terms.size(); ++i) {
    const Term term = cond.terms[i];
    const CheckFunc& func = types_[term.type].func;
    // A term whose type has no check function doesn't count against the condition.
    if (func && !func(term.argument)) return false;
  }
  return true;
}

// --- checks ---

void GameCondMgr::Check(Cond& cond) {
  if (cond.is_checking) return ErrorLog("the condition " + cond.id.Str() + " includes itself");
  if (IS_BAN_UI_SYSTEM) {
    cond.value = false;
    return;
  }
  cond.is_checking = true;
  const bool value = cond.force_value ? *cond.force_value : HoldsAll(cond);
  cond.is_checking = false;
  // An empty value equals neither true nor false, so the first check also fires the event.
  if (cond.value == value) return;
  cond.value = value;
  FireNextFrame(OtherEventType::GAME_COND_CHANGE, cond.id, value);
  // Followers are queued instead of checked here, so a chain of them doesn't recurse.
  for (Cond* follower : cond.followers) DelayCheck(*follower);
}

void GameCondMgr::DelayCheck(Cond& cond, std::optional<double> delay) {
  // A condition that already waits keeps its earlier delay, even if the new one is shorter.
  if (std::exchange(cond.is_waiting, true)) return;
  cond.delay = delay.value_or(GameMath::Rand(100, 700) / 1000.);
  delay_check_list_.push_back(&cond);
}

void GameCondMgr::Update(double, double elapsed) {
  // Due conditions are collected first, as a check can append followers to the list, which must
  // not happen during erase_if.
  std::vector<Cond*> due;
  std::erase_if(delay_check_list_, [&](Cond* cond) {
    const bool is_due = cond->delay <= 0;
    if (is_due) due.push_back(cond);
    cond->delay -= elapsed;
    return is_due;
  });
  for (Cond* cond : due) {
    // Cleared before the check, so that the condition can be queued again from within it.
    cond->is_waiting = false;
    Check(*cond);
  }
}

void GameCondMgr::Check(Name id) {
  if (Cond* cond = Find(id)) Check(*cond);
}
void GameCondMgr::DelayCheck(Name id, std::optional<double> delay) {
  if (Cond* cond = Find(id)) DelayCheck(*cond, delay);
}
void GameCondMgr::CheckCondType(Name type, bool now) { CheckCondTypeValue(type, {}, now); }

void GameCondMgr::CheckCondTypeValue(Name type, const Value& argument, bool now) {
  const auto& conds = types_[type].conds;
  // By index, as a check may add terms and so lengthen this list.
  for (size_t i = 0; i < conds.size(); ++i) {
    Cond& cond = *conds[i];
    if (!argument.IsNil() && !IsSame(argument, cond.row[type])) continue;
    now ? Check(cond) : DelayCheck(cond);
  }
}

void GameCondMgr::CheckAllCond() {
  for (Cond& cond : conds_) Check(cond);
  FireNextFrame(OtherEventType::GAME_COND_REFRESH);
}

void GameCondMgr::AddCondType(Name id, Name type, const Value& argument) {
  Cond* cond = Find(id);
  if (!cond) return;
  // The row must match the term, because CheckCondTypeValue compares its argument with the row.
  cond->row.Set(type, argument);
  SetTerm(*cond, type, argument);
  DelayCheck(*cond);
}

void GameCondMgr::SetForceValue(Name id, std::optional<bool> value) {
  Cond* cond = Find(id);
  if (!cond) return;
  // Without a value the terms decide again.
  cond->force_value = value;
  Check(*cond);
}
