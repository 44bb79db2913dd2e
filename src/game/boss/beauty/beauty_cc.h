// Bosses of the beauties: those of their temple, which all share, and others that the player fights alone, so many times.
#pragma once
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
  int GetChallengeCount(int boss) const { return GetCounts(boss).first; }
  int GetBuyCount(int boss) const { return GetCounts(boss).second; }
  bool IsCanAttack(int layer, int boss) const;
  void SendChallenge(int layer, int boss);
  void SendChallengeNum(int boss) { SendProto(132, UChar(boss)); }  // buys one more

  static Value GetTicket(const Value& layer);
  static std::string GetCond(const Value& layer);

 private:
  void RegisterAllProtocols() override;
  std::pair<int, int> GetCounts(int boss) const {
    const auto found = numData.find(boss);
    return found == numData.end() ? std::pair(0, 0) : found->second;
  }
  void OnCounts(MsgReader& in);
  void OnResult(MsgReader& in);

  std::map<int, std::pair<int, int>> numData;  // by boss: how often it can be fought, and fights be bought
  Own<BossField> field;
};

// The temple counts its wins in a system of its own.
class BossBeauty2CC : public BaseProtocol {
  SINGLETON(BossBeauty2CC)
  void SendEnter(int layer) { SendProto(1, UChar(layer)); }

 protected:
  void RegisterAllProtocols() override;
};
