// The treasure hunt: keys draw treasures into a store, and each draw also brings points to exchange, luck, today's rebate and now
// and then a chance of a greater treasure. Its wheels stand in dream/wheel.
#pragma once
#include "feature.h"
#include "game/dream/commands.h"
#include "game/dream/types.h"
#include "ui/equip/upgrade_line.h"
#include "ui/hunt/hunt_store.h"
#include "ui/reward/draw_log.h"
#include "ui/reward/offer.h"

class DreamCC : public BaseProtocol {
  SINGLETON(DreamCC)
  void Init() override;

  // --- drawing; `kind`: row of GetKinds ---
  static Value GetKinds() { return Cfg("DmkjConfig")["Treasure"]; }
  static Value GetPrice(int kind);
  void Draw(int kind);                                                   // a window shows the result
  Value GetShowCfg() const;                                              // the treasures on the main page
  double GetDreamActTime() const { return act_end_ - Status::NowTime; }  // seconds that the hunt still lasts
  int64_t GetLuck() const { return luck_; }
  static int64_t GetNeedLuck() { return std::max<int64_t>(Cfg("DmkjConfig")["needLuckPoint"].Int(), 1); }
  const DrawLog& GetLog(bool mine) const { return mine ? logListMy_ : logList_; }
  const Value& GetDrawn() const { return drawn_; }  // by the last draw: {id, count} of each

  HuntStore& GetStore() const { return *store_; }
  void SendQueryStore() { SendProto(DreamCmd::kAskStore); }
  void SendBackEquip(int low, int high) { SendProto(DreamCmd::kMelt, low, high); }
  int CountEquip(int low, int high) const;  // of these grades in the store

  // --- exchange; `tab`: ViewDef::index of its page, `row`: of DmStoreConfig ---
  UpgradeLine& GetExchange() const { return *exchange_; }
  void SendExchange(int row, int64_t count) { SendProto(DreamCmd::kExchange, row, count); }

  // --- rebate of the day ---
  int64_t GetRebateCount() const { return dreamRebateCount_; }
  static DreamTables GetTables();
  static Value GetRebateCfg();
  static int64_t GetRebateMaxCfg();
  const std::deque<std::pair<std::string, int>>& GetRebateRecord() const { return rebateRecord_; }
  void SendRebateRecord();  // at most every 3 s

  // --- the ten greater treasures ---
  Value GetShowZBCfg() const;
  bool GetZBState(int place) const { return zbList_[place]; }  // drawn already
  int GetZBCount() const { return zbCount_; }                  // chances left
  int64_t GetZBDreamCount() const { return zbDreamCount_; }
  void SendZB() { SendProto(DreamCmd::kDrawTreasure); }

  // --- state of the window, kept until the role leaves ---
  int64_t shown_luck = 0;
  int back_grade = 1;        // the grades to melt, by their place in the list of the store's page
  bool skips_light = false;  // no running light for greater treasures

 private:
  void RegisterAllProtocols() override;
  void OnStore(const List<DreamCmd::Stored>& stored);
  void OnLog(bool mine, int mode, const List<DreamCmd::Found>& found);
  void OnRebateRecord(int mode, const List<DreamCmd::Rebate>& rebates);
  void OnZBInfo(int row, int draws, int64_t hunts, const List<bool>& won);
  std::vector<Upgrade> GetGoods(int tab);
  bool HasAsGood(const ItemPtr& piece) const;  // worn, in the bag or in the store

  int dreamShowId_ = 1;
  double act_end_ = 0;
  int64_t luck_ = 0;
  Own<HuntStore> store_;
  Value drawn_ = Value::NewTable();
  int drawing_ = 0;  // the kind whose treasures haven't come yet
  DrawLog logList_{30}, logListMy_{30, DrawLog::NewestLast};
  Own<UpgradeLine> exchange_;

  uint32_t rebateMark_ = 0;
  int64_t dreamRebateCount_ = 0;
  std::deque<std::pair<std::string, int>> rebateRecord_;  // player and number of draws, newest first
  double records_asked_ = -3;
  Own<Offer> rebate_;

  int zbIndex_ = 0, zbCount_ = 0;
  int64_t zbDreamCount_ = 0;
  List<bool> zbList_;
};
