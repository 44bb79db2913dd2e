// Reminders: the red dots. Each has a value, the number of things to do, that its check function answers; a
// group sums those that count in it, for the dot of a tab, an icon or a button:
//
//   RegistRemind("PetRemind", {"PetView", "PetTabbar"}, "CondId122");   stays 0 while the condition fails
//   RegisterCheckRemind(ON(CheckPetRemind), "PetRemind");
//   DoRemindDelayTime("PetRemind");                                   its answer may have changed
//
// Features have these as methods of their own (see Feature). Groups and condition can also be in the table
// Remind:
//
//   PetUpgrade = {groups = {"PetView", "PetTabbar"}, cond = "CondId122", delay = 1}
//
// Changes fire REMIND_CAHANGE and REMINDGROUP_CAHANGE.
#pragma once
#include <optional>
#include <unordered_map>
#include <vector>

#include "core/object.h"

class RemindManager : public Object {
  SINGLETON(RemindManager)
  using CheckFunc = Fn<int(Name remind)>;

  void Init() override;

  // `delay` of the check after a change of the condition.
  void RegistRemind(Name remind, const std::vector<Name>& groups, Name cond = {}, double delay = 0);
  // With `is_auto` it is also checked every `period` + 1 seconds.
  void RegisterCheckRemind(CheckFunc func, Name remind, bool is_auto = false, int period = 5);

  int GetRemind(Name remind) const;
  int GetRemindGroup(Name group) const;
  bool HasGroups(Name remind) const;  // it counts in any group
  // True if any reminder is in the group.
  bool HasRemindGroup(Name group) const { return remindgroup_list_.contains(group); }

  void DoRemind(Name remind);  // at once
  void CheckAll();
  // By default after 0.2 to 0.7 seconds; `extra` adds up to one more, if many are checked at the same time.
  void DoRemindDelayTime(Name remind, std::optional<double> delay = {}, bool extra = false);
  // The player has seen the reason for the dot: it stays hidden until the mark is removed.
  void SetHasReminded(Name remind, bool mark = true, double delay = 1);

  void Update(double now, double elapsed);

 private:
  struct Remind {
    Name id;
    CheckFunc func;
    int period = 0, left = 0;  // seconds, of automatic checks
    std::optional<int> value;
    std::optional<bool> is_seen;
    Name cond;
    std::optional<bool> is_open;  // result of `cond` at the last check
    double cond_delay = 0;
    std::vector<Name> groups;
    double delay = 0;
    bool is_waiting = false;
  };
  Remind& Get(Name remind);
  void OnGameCondChange(Name cond, bool is_open);
  void DoRemind(Remind& remind);
  void DoAutoRemind(double now);

  std::unordered_map<Name, Remind> remind_list_;
  std::unordered_map<Name, int> remindgroup_list_;
  std::unordered_map<Name, std::vector<Remind*>> by_cond_;
  std::vector<Remind*> next_time_remind_t_, auto_;
  std::optional<double> auo_remind_time_;
};
