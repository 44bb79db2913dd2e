// Personal bosses: each is fought alone in a dungeon, so many times a day, for tickets.
#pragma once
#include "feature.h"

class BossPersonalCC : public BaseProtocol {
  SINGLETON(BossPersonalCC)
  void Init() override;
  static Value GetCfg() { return Cfg("GameFubenCfg"); }

  static Value GetShowList();  // rows of the table with their place there, trueIndex; the highest first
  static bool CanEnter(const Value& row);  // the role is high enough
  int GetEnterCount(int row) const { return GetCounts(row).enter; }
  int GetBuyCount(int row) const { return GetCounts(row).buy; }
  bool HasChallenged(int row) const;  // and needn't fight it again

  void SendQuery() { SendProto(140); }
  void SendEnter(int row) { SendProto(141, UChar(row)); }  // or has what it leaves at once
  void SendBuy(int row) { SendProto(143, UChar(row)); }

 private:
  void RegisterAllProtocols() override;
  struct Counts {
    int enter = 0, buy = 0;
  };
  Counts GetCounts(int row) const {
    const auto found = bossList.find(row);
    return found == bossList.end() ? Counts() : found->second;
  }
  void ReadCounts(int row, MsgReader& in);
  void OnChange();
  std::map<int, Counts> bossList;
  int64_t killBit = 0;
};
