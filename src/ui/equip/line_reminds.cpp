/*
 * Collects the questions of all lines under the name of their red dot, and answers the dot's check
 * with 1 as soon as one of them says yes, else 0.
 */
#include "ui/equip/line_reminds.h"

#include "ui/runtime/game_cond_mgr.h"
#include "ui/runtime/remind_manager.h"

void LineReminds::Add(Feature* line, Name remind, Name cond, std::function<bool()> asks) {
  if (!remind) return;
  static std::unordered_map<Name, std::vector<Fn<bool()>>> lines;
  auto& of_remind = lines[remind];
  std::erase_if(of_remind, [](const Fn<bool()>& ended) { return !ended; });
  of_remind.push_back(line->Tie(
      [cond, asks = std::move(asks)] { return (!cond || GameCondMgr::Instance->GetValue(cond)) && asks(); }));
  // The list is looked up when the check runs, so lines added later count too.
  RemindManager::Instance->RegisterCheckRemind(RemindManager::Instance->Tie([](Name id) {
    const auto& all = lines[id];
    return int(std::any_of(all.begin(), all.end(), [](const Fn<bool()>& asks) { return asks(); }));
  }),
                                               remind);
}
