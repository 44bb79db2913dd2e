// Bosses of the beauties: those of their temple, which all players share, and personal ones with a daily limit.
#pragma once
#include "game/boss/beauty/commands.h"
#include "game/boss/tries.h"
#include "ui/boss/boss_field.h"

class BossBeautyCC : public BaseProtocol {
  SINGLETON(BossBeautyCC)
  void Init() override;
  static Value GetCfg() { return Cfg("BeautyTempleBoss"); }
  static Value GetPersonalCfg() { return Cfg("BeautyBossCfg"); }

  // --- the temple ---
  BossTries tries{.cfg = &BossBeautyCC::GetCfg, .right = 2};

  // --- personal bosses: a layer for each range of rebirths ---
  int GetPersonalLayer() const;  // 0: too few rebirths
  int GetChallengeCount(int boss) const { return GetLeft(boss).fights; }
  int GetBuyCount(int boss) const { return GetLeft(boss).buys; }
  bool IsCanAttack(int layer, int boss) const;
  void SendChallenge(int layer, int boss);
  void SendChallengeNum(int boss) { SendProto(BeautyBossCmd::kBuy, boss); }  // buys one more

  static Value GetTicket(const Value& layer);
  static std::string GetCond(const Value& layer);

 private:
  void RegisterAllProtocols() override;
  BeautyBossCmd::Left GetLeft(int boss) const;
  void OnWon(const List<SentAward>& awards);

  List<BeautyBossCmd::Left> left_;
  Own<BossField> field_;
};

// Wins in the temple have their own message system.
class BossBeauty2CC : public BaseProtocol {
  SINGLETON(BossBeauty2CC)

 protected:
  void RegisterAllProtocols() override;
};
