// Two secret realms that all servers share. In each four common bosses have scenes of their own, and in the fifth place stands the high
// boss, or while he is away the middle one. The realms differ in what it takes to go there, and in what the server tells.
#pragma once
#include <map>
#include <set>

#include "game/ancient_secret/commands.h"
#include "ui/boss/boss_field.h"

class SecretRealmCC : public BaseProtocol {
 public:
  struct Config {
    const char *texts, *page, *panel;
    const char* call;  // beside the screen, when a boss is back
    Name table, remind, cond;
    FromClient<UChar, UChar> enter;  // type, place
  };
  explicit SecretRealmCC(Config realm) : config_(std::move(realm)) {}
  void Init() override;
  static SecretRealmCC* OfView(const std::string& keys);

  // Seconds until the boss in that place is back; 0 or less: he is there; without an end: nobody has said when.
  virtual double GetBossTime(int place) const = 0;
  bool GetBigAlive() const { return IsUp(SecretRealm::Big) || IsUp(SecretRealm::HighBig); }
  int GetFristClickCell() const;
  Value GetBossByIndex(int place) const;
  int64_t GetCost(int place) const;
  virtual int64_t GetPurse() const = 0;  // what the cost is paid with
  void Enter(int place);                 // or says why not
  void SendEnter(int type, int place) { SendProto(config_.enter, type, place); }

  Value GetCfg() const { return Cfg(config_.table); }
  std::string GetText(const char* name, const Args& values = {}) const {
    return L(std::string(config_.texts) + "." + name, values);
  }

 protected:
  virtual int64_t GetCost(const Value& boss) const = 0;
  virtual void RefuseAway(const std::string& text) = 0;  // the boss isn't there
  virtual void RefusePoor() = 0;

  void OnList();
  void OnUpdate(int place);  // the player hears of one who is back
  bool IsUp(int place) const { return GetBossTime(place) <= 0; }

 private:
  int GetShown(int place) const;  // who of the big ones stands there

  const Config config_;
  Value bosses_;  // by place
  Own<BossField> field_;
};

// 远古秘境: the server only tells who is there. Common bosses come at fixed hours.
class AncientSecretCC : public SecretRealmCC {
  SINGLETON(AncientSecretCC)
  AncientSecretCC();
  double GetBossTime(int place) const override;
  int64_t GetPurse() const override;

 private:
  void RegisterAllProtocols() override;
  int64_t GetCost(const Value& boss) const override { return boss["consume"][1]["count"].Int(); }
  void RefuseAway(const std::string& text) override { FloatingTopRightText(text); }
  void RefusePoor() override { ShowCharge(alert_); }
  void Set(int place, bool alive);

  std::set<int> alive_;
  Own<Alert> alert_;
};

// 剑阵秘境: the server tells when each is back, and of the high boss only whether he is there.
class AncientSwordCC : public SecretRealmCC {
  SINGLETON(AncientSwordCC)
  AncientSwordCC();
  double GetBossTime(int place) const override;
  int64_t GetPurse() const override;

 private:
  void RegisterAllProtocols() override;
  int64_t GetCost(const Value& boss) const override { return boss["needPower"].Int(); }
  void RefuseAway(const std::string& text) override { ErrorRemind(text); }
  void RefusePoor() override { ErrorRemind(L("AncientSword.Poor")); }
  void Set(int place, int value);

  std::map<int, double> back_;  // by the game's clock
};
