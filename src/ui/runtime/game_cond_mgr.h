// Game conditions: whether a window may open, an icon shows, a feature offers something. Each is a row of the
// table GameCond and holds when all of its terms do; a row without terms always holds:
//
//   CondId602 = {OpenServerDay = 8, RoleCircle = 3, Tip = "开服第8天开启"}
//   CondId171 = {ArtifactDone = false, DoneTip = "活动目标已全部完成"}  // the tip once all is done
//
// The types of terms are in cond_types.cpp, or registered by features (ResgisterCheckFunc). Results are
// cached: the owner of a type's state calls CheckCondType of Feature after each change.
#pragma once
#include <deque>
#include <optional>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "core/object.h"

// A feature can be an argument itself: AddCondType("CondAward1", "HasAwardToGet", Box(this)).
struct CondObject {
  virtual ~CondObject() = default;
  virtual bool IsShowBossIcon() { return false; }   // for ActBossIsOpen
  virtual bool HasPacket() { return false; }        // for ActRedPacket
  virtual bool CheckAwardToGet() { return false; }  // for HasAwardToGet
};

class GameCondMgr : public Object {
  SINGLETON(GameCondMgr)
  using CheckFunc = Fn<bool(const Value& argument)>;

  bool IgnoreCond = false;  // for developers: every condition holds

  void Init() override;

  bool GetValue(Name id);  // false when there is no such condition
  bool Holds(const Value& id) { return !id || GetValue(Name(id.View())); }  // for rows that may have none
  std::string GetTip(Name id);      // the reason for the player, if it doesn't hold
  std::string GetDoneTip(Name id);  // its DoneTip, which GetTip also returns once all is done

  // A changed result fires GAME_COND_CHANGE. By default the delay is 0.1 to 0.7 seconds, so that conditions
  // aren't all checked in one frame.
  void Check(Name id);
  void DelayCheck(Name id, std::optional<double> delay = {});
  void CheckCondType(Name type, bool now = false);  // every condition with a term of the type
  void CheckCondTypeValue(Name type, const Value& argument, bool now = false);
  void CheckAllCond();

  void ResgisterCheckFunc(Name type, CheckFunc func) { types_[type].func = std::move(func); }
  const CheckFunc& GetGameCondHandler(Name type) { return types_[type].func; }
  void AddCondType(Name id, Name type, const Value& argument);  // one more term
  void SetForceValue(Name id, std::optional<bool> value);       // overrides its terms

  void Update(double now, double elapsed);

 private:
  struct Cond;
  struct Type {
    CheckFunc func;
    std::vector<Cond*> conds;
  };
  struct Term {
    Name type;
    Value argument;
  };
  struct Cond {
    Name id;
    Value row;
    std::vector<Term> terms;
    std::vector<Cond*> followers;  // to be checked when this one changes
    std::optional<bool> value, force_value;
    double delay = 0;
    bool is_waiting = false, is_checking = false;
  };
  Cond* Find(Name id);
  void SetTerm(Cond& cond, Name type, const Value& argument);
  void Check(Cond& cond);
  void DelayCheck(Cond& cond, std::optional<double> delay = {});
  bool HoldsAll(const Cond& cond);
  bool IsDone(const Cond& cond);
  void OnRecvMainRoleInfo();

  std::deque<Cond> conds_;  // in the order of the table
  std::unordered_map<Name, Cond*> by_id_;
  std::unordered_map<Name, Type> types_;
  std::vector<Cond*> delay_check_list_;
  std::unordered_set<Name> unknown_;  // that were asked for and logged
};
