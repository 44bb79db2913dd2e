// Reminders: the red dots. Each has a value, the number of things to do, that its check function answers; a
// group sums those that count in it, for the dot of a tab, an icon or a button:
//
//   RegistRemind("PetRemind", {"PetView", "PetTabbar"}, "CondId122");   stays 0 while the condition fails
//   RegisterCheckRemind(ON(CheckPetRemind), "PetRemind");
//   DoRemindDelayTime("PetRemind");                                   its answer may have changed
//
// Features call these as their own (see Feature). Groups and condition may as well stand in the table Remind:
//
//   PetUpgrade = {groups = {"PetView", "PetTabbar"}, cond = "CondId122", delay = 1}
//
// Changes are told with REMIND_CAHANGE and REMINDGROUP_CAHANGE.
#pragma once
#include <optional>
#include <unordered_map>
#include <vector>

#include "core/object.h"

class RemindManager : public Object {
  SINGLETON(RemindManager)
  using CheckFunc = Fn<int(Name remind)>;

  void Init() override;

  // The delay is that of the check which follows when the condition changes.
  void RegistRemind(Name remind, const std::vector<Name>& groups, Name cond = {}, double delay = 0);
  // With `is_auto` it is also checked every `period` + 1 seconds.
  void RegisterCheckRemind(CheckFunc func, Name remind, bool is_auto = false, int period = 5);

  int GetRemind(Name remind) const;
  int GetRemindGroup(Name group) const;
  bool HasGroups(Name remind) const;  // it lights any dot
  bool HasRemindGroup(Name group) const {
    return remindgroup_list_.contains(group);
  }  // any reminder is in it

  void DoRemind(Name remind);  // now
  void CheckAll();             // whether anybody asked for it or not
  // Without a delay after 0.2 to 0.7 seconds; `extra` adds up to one more, for what many ask for at once.
  void DoRemindDelayTime(Name remind, std::optional<double> delay = {}, bool extra = false);
  // The player has seen what the dot is for: it stays away until the mark is taken back.
  void SetHasReminded(Name remind, bool mark = true, double delay = 1);

  void Update(double now, double elapsed);

 private:
  struct Remind {
    Name id;
    CheckFunc func;
    int period = 0, left = 0;  // passes
    std::optional<int> value;
    std::optional<bool> is_seen;
    Name cond;
    std::optional<bool> is_open;  // what the condition was at the last check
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
