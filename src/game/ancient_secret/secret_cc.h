// Two secret realms that all servers share. Each has four common bosses, a middle and a high one, in a scene each. On the page the last
// two share a cell, which shows the high boss while it is alive. The realms differ in the price of entry, and in what the server sends.
#pragma once
#include <map>
#include <set>

#include "game/ancient_secret/commands.h"
#include "ui/boss/boss_field.h"

class SecretRealmCC : public BaseProtocol {
 public:
  struct Config {
    const char *texts, *page, *panel;
    const char* call;  // notice that a boss is back
    Name table, remind, cond;
    FromClient<UChar, UChar> enter;  // type, place
  };
  explicit SecretRealmCC(Config realm) : config_(std::move(realm)) {}
  void Init() override;
  static SecretRealmCC* OfView(const std::string& keys);

  // Seconds until the boss in that place respawns; 0 or less: alive; infinite: dead, respawn time unknown.
  virtual double GetBossTime(int place) const = 0;
  bool GetBigAlive() const { return IsAlive(SecretRealm::Big) || IsAlive(SecretRealm::HighBig); }
  int GetFristClickCell() const;
  Value GetBossByIndex(int place) const;  // for Big: the boss that the shared cell shows
  int64_t GetCost(int place) const;
  virtual int64_t GetPurse() const = 0;  // how much the player has of that currency
  void Enter(int place);                 // or says why not
  void SendEnter(int type, int place) { SendProto(config_.enter, type, place); }

  Value GetCfg() const { return Cfg(config_.table); }
  std::string GetText(const char* name, const Args& values = {}) const {
    return L(std::string(config_.texts) + "." + name, values);
  }

 protected:
  virtual int64_t GetCost(const Value& boss) const = 0;
  virtual void RefuseAway(const std::string& text) = 0;  // the boss is dead
  virtual void RefusePoor() = 0;

  void OnList();
  void OnUpdate(int place);  // announces the boss if it is back
  bool IsAlive(int place) const { return GetBossTime(place) <= 0; }

 private:
  int GetShown(int place) const;  // chooses between the two big bosses

  const Config config_;
  Value bosses_;  // by place
  Own<BossField> field_;
};

// 远古秘境: common bosses respawn at fixed hours. A boss that no message has named counts as dead.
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

// 剑阵秘境: a boss that no message has named counts as alive.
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

  std::map<int, double> back_;  // respawn times, by the game's clock
};
