// Boss fields with a number of kills a day. The player can buy more, and revive bosses from their tombs. One field is for all roles, the
// other for ascended ones: each has a Line.
#pragma once
#include "game/eternal_field/commands.h"
#include "ui/boss/boss_field.h"

class EternalFieldCC : public BaseProtocol {
 public:
  struct Line {
    const char* table;
    EternalFieldCmd::Field cmds;
    const char *page, *panel;
    int64_t (*level)();           // of the role, by which layers open
    const char *needs, *refuses;  // texts
    BossField::Layers (*shown)(const BossField&);
    Name remind, cond;
    int kind = 0;            // of the player's flags
    bool shows_time = true;  // the panel counts down to a boss's respawn; false: offers to revive him
    bool falls = false;      // the server tells when the loot of a king falls
  };
  explicit EternalFieldCC(const Line& line) : line_(line) {}
  void Init() override;

  void SendQuery() { SendProto(line_.cmds.ask); }
  void SendReviveBoss(int monster) { SendProto(line_.cmds.call_back, monster); }
  void SendBuy() { SendProto(line_.cmds.buy); }

  bool HasKings() const { return line_.falls; }  // see kKing
  Value GetRootCfg() const { return Cfg(line_.table); }
  int GetChallengeTimes() const { return challengeTimes_; }  // kills that are left
  int GetReviveTimes() const { return GetLeft("reliveTimes", reviveTimes_); }
  int GetBuyTimes() const { return GetLeft("buyTimes", boughtTimes_); }
  const BossField* GetField() const { return field_.get(); }

 private:
  void RegisterAllProtocols() override;
  int GetLeft(Name most, int used) const { return std::max(int(GetRootCfg()[most].Int()) - used, 0); }
  std::string GetCond(int layer, int) const;
  void OnDropTime(int kind, int layer, int64_t left);

  const Line line_;
  int challengeTimes_ = 0, reviveTimes_ = 0, boughtTimes_ = 0;  // the last two: used
  Own<BossField> field_;
};

class EternalFieldCtrl : public BaseController {
  SINGLETON(EternalFieldCtrl)
  void Init() override;
  EternalFieldCC* Find(const BossField* field) const;  // the one with that field

 private:
  std::vector<Own<EternalFieldCC>> fields_;
};
