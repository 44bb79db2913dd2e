// The goods of the stores and their limits today, and the offers of the mystical shop.
#pragma once
#include "feature.h"
#include "game/shop/api.h"
#include "game/shop/commands.h"

class ShopCC : public BaseProtocol {
  SINGLETON(ShopCC)
  // --- goods ---
  Value GetShopCfgByType(int shop_type);   // {items = all goods}
  Value GetShowListByType(int shop_type);  // on sale today
  Value GetNowOrderByClass(int line);      // the line's next goods; nil: all were bought
  Value GetGoodsById(int64_t goods);  // not of the honour and royal city stores, which have their own ids
  Value GetGoodsByItem(int item_id, int award_type);
  std::optional<int64_t> GetLimitCount(int64_t goods);  // left today; none: no limit
  int64_t GetHonourBuyNum(int goods) const { return CountOf(honourItemList_, goods); }
  int64_t GetHonourDayBuyNum(int goods) const { return CountOf(honourItemDayList_, goods); }
  int64_t GetKingCityBuyNum(int goods) const { return CountOf(kingCityItemList_, goods); }

  void SendBuyNormal(int64_t goods, int64_t count, bool uses) {
    SendProto(ShopCmd::kBuy, goods, count, uses);
  }
  void SendBuyHonour(int64_t goods, int64_t count) { SendProto(ShopCmd::kBuyForHonour, goods, count); }
  void SendBuyKingCity(int64_t goods, int64_t count);

  // --- the mystical shop: a few goods, replaced regularly ---
  struct MysticalGoods {
    int index = 0, id = 0, count = 0;
    bool bind = false;
    int awardType = 0;
    int64_t price = 0, oriPrice = 0;
    bool isBuy = false;
  };
  struct MysticalRecord {
    std::string name;  // buyer
    int awardType = 0;
    int64_t price = 0, id = 0, count = 0;
  };
  static inline const Event<void()> EventMysticalBack{"ShopCC.EventMysticalBack"};
  static inline const Event<void()> EventMysticalRecord{"ShopCC.EventMysticalRecord"};

  const std::vector<MysticalGoods>& GetMysticalList() const { return mysticalList_; }
  const std::deque<MysticalRecord>& GetMysticalRecord() const { return mysticalRecord_; }  // the newest first
  int GetMysticalCount() const { return mysticalCount_; }  // manual refreshes left today
  double GetMysticalTime() const;                          // seconds to the next automatic refresh
  static Value GetMysticalCfg();
  void SetMysticalRed(bool on);
  bool ShowMysticalRemind() const { return showMysticalRed_; }

  void SendBuyMystical(int index);
  void SendRefreshMystical() { SendProto(ShopCmd::kRefresh); }
  void SendGetMysticalRecord() { SendProto(ShopCmd::kAskRecords); }

 private:
  void RegisterAllProtocols() override;
  using Counts = ShopCmd::Counts;
  static int64_t CountOf(const Counts& counts, int64_t goods);
  template <class F>
  Value FindGoods(F matches);

  void OnMystical(int64_t left, int refreshes, const List<ShopCmd::Mystical>& goods);
  void AddRecord(const ShopCmd::Record& told);
  // Merges each message into `counts`, then calls `then`.
  void TakeCounts(const auto& cmd, Counts& counts, auto then) {
    RegisterProtocol(cmd, [&counts, then](const Counts& told) {
      for (const auto& [id, count] : told) counts[id] = count;
      then();
    });
  }

  std::unordered_map<int, Value> cfgList_;       // by SHOP_TYPE
  std::unordered_map<int, Value> orderCfgList_;  // goods sold one after another, by their line
  Counts limitList_, orderList_, honourItemList_, honourItemDayList_, kingCityItemList_;

  std::vector<MysticalGoods> mysticalList_;
  std::deque<MysticalRecord> mysticalRecord_;
  double mysticalTime_ = 0, mysticalGetTime_ = 0;
  int mysticalCount_ = 0;
  bool hasMystical_ = false, showMysticalRed_ = false;
};
