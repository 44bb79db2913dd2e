/*
 * Lets several lines share one red dot. Each call adds the line's question to a list for the
 * reminder and registers one check function that goes through this list. The window can supply
 * groups and a condition, and a change of the condition queues the dot for another check.
 */
#include "ui/runtime/line_reminds.h"

#include "core/global_events.h"
#include "ui/runtime/game_cond_mgr.h"
#include "ui/runtime/remind_manager.h"

// Checks the dot again whenever the condition changes.
static void FollowCond(Name remind, Name cond) {
  static Weak<RemindManager> manager;
  static std::unordered_map<Name, std::unordered_set<Name>> by_cond;
  // A new manager needs its own binding, and the dots noted for the previous one are dropped.
  if (!manager) {
    manager = RemindManager::Instance.get();
    by_cond.clear();
    manager->Bind(OtherEventType::GAME_COND_CHANGE, [](Name changed) {
      if (auto found = by_cond.find(changed); found != by_cond.end())
        for (Name dot : found->second) manager->DoRemindDelayTime(dot);
    });
  }
  by_cond[cond].insert(remind);
}

void LineReminds::Add(Feature* line, Name remind, Name cond, std::function<bool()> asks,
                      const std::string& view) {
  if (!remind) return;
  if (const ViewDef* def = GetDefByStr(view)) {
    if (const std::string own = def->GetCond(); !cond && !own.empty()) cond = own;
    static std::unordered_set<Name> in_groups_of_views;  // shared reminders get the groups of all windows
    // Groups set elsewhere are left alone. If the first window gave the groups, later windows add
    // theirs, although HasGroups is true by then.
    if (in_groups_of_views.contains(remind) || !RemindManager::Instance->HasGroups(remind)) {
      in_groups_of_views.insert(remind);
      RemindManager::Instance->RegistRemind(remind, def->GetRemindGroups());
    }
  }
  if (cond) FollowCond(remind, cond);
  static std::unordered_map<Name, std::vector<Fn<bool()>>> lines;
  auto& of_remind = lines[remind];
  std::erase_if(of_remind, [](const Fn<bool()>& ended) { return !ended; });
  // The condition is tested first, so the line isn't asked while it fails.
  of_remind.push_back(line->Tie(
      [cond, asks = std::move(asks)] { return (!cond || GameCondMgr::Instance->GetValue(cond)) && asks(); }));
  // Tied to the manager and not to a line, so the check doesn't end with the line that registered
  // it last. It gives 1 even if three lines ask.
  RemindManager::Instance->RegisterCheckRemind(RemindManager::Instance->Tie([](Name id) {
    const auto& all = lines[id];
    return int(std::any_of(all.begin(), all.end(), [](const Fn<bool()>& asks) { return asks(); }));
  }),
                                               remind);
}
