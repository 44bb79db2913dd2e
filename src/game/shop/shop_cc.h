// What the stores sell today, how much of it is left, and what the mystical shop offers.
#pragma once
#include "feature.h"
#include "game/shop/api.h"

class ShopCC : public BaseProtocol {
  SINGLETON(ShopCC)
  // --- goods ---
  Value GetShopCfgByType(int shop_type);   // {items = all goods}
  Value GetShowListByType(int shop_type);  // today's
  Value GetNowOrderByClass(int line);      // the one that is for sale now; nothing: all are bought
  Value GetGoodsById(int64_t goods);  // not those for honour and of the royal city, whose ids are their own
  Value GetGoodsByItem(int item_id, int award_type);
  std::optional<int64_t> GetLimitCount(int64_t goods);  // none: as many as one likes
  int64_t GetHonourBuyNum(int goods) const { return CountOf(honourItemList, goods); }
  int64_t GetHonourDayBuyNum(int goods) const { return CountOf(honourItemDayList, goods); }
  int64_t GetKingCityBuyNum(int goods) const { return CountOf(kingCityItemList, goods); }

  void SendBuyNormal(int64_t goods, int64_t count, bool uses) {
    SendProto(1, Int(goods), Int(count), UChar(uses));
  }
  void SendBuyHonour(int64_t goods, int64_t count) { SendProto(5, UChar(goods), UInt(count)); }
  void SendBuyKingCity(int64_t goods, int64_t count);

  // --- the mystical shop: few things, others after a while ---
  struct MysticalGoods {
    int index = 0, id = 0, count = 0;
    bool bind = false;
    int awardType = 0;
    int64_t price = 0, oriPrice = 0;
    bool isBuy = false;
  };
  struct MysticalRecord {
    std::string name;  // of who bought it
    int awardType = 0;
    int64_t price = 0, id = 0, count = 0;
  };
  static inline const Event<void()> EventMysticalBack{"ShopCC.EventMysticalBack"};
  static inline const Event<void()> EventMysticalRecord{"ShopCC.EventMysticalRecord"};

  const std::vector<MysticalGoods>& GetMysticalList() const { return mysticalList; }
  const std::deque<MysticalRecord>& GetMysticalRecord() const { return mysticalRecord; }  // the newest first
  int GetMysticalCount() const { return mysticalCount; }  // so often the player may ask for others
  double GetMysticalTime() const;                         // seconds until there are others anyway
  static Value GetMysticalCfg();
  void SetMysticalRed(bool on);
  bool ShowMysticalRemind() const { return showMysticalRed; }

  void SendBuyMystical(int index) { SendProto(2, UChar(index)); }
  void SendRefreshMystical() { SendBaseProto(3); }
  void SendGetMysticalRecord() { SendBaseProto(4); }

 private:
  void RegisterAllProtocols() override;
  using Counts = std::unordered_map<int64_t, int64_t>;  // by goods
  static int64_t CountOf(const Counts& counts, int64_t goods);
  template <class F>
  Value FindGoods(F matches);

  void OnMystical(MsgReader& in);
  void OnLimits(MsgReader& in);
  void OnOrders(MsgReader& in);
  void OnRecords(MsgReader& in);
  void OnRefreshCount(MsgReader& in);
  void OnHonourTotals(MsgReader& in);
  void OnHonourToday(MsgReader& in);
  void OnKingCity(MsgReader& in);
  void AddRecord(MsgReader& in);

  std::unordered_map<int, Value> cfgList;       // by SHOP_TYPE
  std::unordered_map<int, Value> orderCfgList;  // what is sold one after another, by its line
  Counts limitList, orderList, honourItemList, honourItemDayList, kingCityItemList;

  std::vector<MysticalGoods> mysticalList;
  std::deque<MysticalRecord> mysticalRecord;
  double mysticalTime = 0, mysticalGetTime = 0;
  int mysticalCount = 0;
  bool hasMystical = false, showMysticalRed = false;
};
