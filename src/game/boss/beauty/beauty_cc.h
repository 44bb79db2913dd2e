// Bosses of the beauties: those of their temple, which all share, and others that the player fights alone, so many times.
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

  // --- those that one fights alone, of a layer for so many circles ---
  int GetPersonalLayer() const;  // 0: the role is too low for all of them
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
  void OnWon(const List<ToldAward>& awards);

  List<BeautyBossCmd::Left> left_;
  Own<BossField> field_;
};

// The temple counts its wins in a system of its own.
class BossBeauty2CC : public BaseProtocol {
  SINGLETON(BossBeauty2CC)

 protected:
  void RegisterAllProtocols() override;
};
