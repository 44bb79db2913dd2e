// A trade between two players, which the server runs: what each side has put on the table, whether it is locked, and requests for further
// trades.
#pragma once
#include "feature.h"
#include "net/messages/system_13.h"
#include "ui/people/requests.h"

class ExchangeCtrl : public BaseController {
  SINGLETON(ExchangeCtrl)
  static inline const Event<> EXCHANGE_REQUEST{"ExchangeCtrl.EXCHANGE_REQUEST"};  // the requests have changed
  static inline const Event<> EXCHANGE_CHANGE{"ExchangeCtrl.EXCHANGE_CHANGE"};  // the open trade has changed

  struct Side {
    std::vector<ItemPtr> items;
    std::map<int, int64_t> money;  // by MoneyType: Gold, Diamond, Coin
    int changes = 0;               // of items and money
    bool locked = false;
    bool agreed = false;  // always false for the partner: the server doesn't tell
  };

  void Init() override;

  static void ApplyExchange(const std::string& name);
  void InputItemReq(const ItemPtr& item);
  static void ChangeExchangeMoneyReq(int64_t amount, int money_type);
  static void ExchangeLockReq();
  void ConfirmExchangeReq();
  void CancelExchangReq();

  bool IsTrading() const { return !trader_name_.empty(); }
  const std::string& GetTraderName() const { return trader_name_; }
  const Side& Mine() const { return mine_; }
  const Side& Theirs() const { return theirs_; }
  bool IsOffered(const Series& series) const;
  std::vector<ItemPtr> GetCanExchangeItemsData() const;  // of the bag, the best first
  Requests& GetApplies() { return *applies_; }

 private:
  void OnExchangereq(SCSendExchangereq& msg);
  void OnBeginExchange(SCBeginExchange& msg);
  void OnSelfInputItemResult(SCSelfInputItemResult& msg);
  void OnOppositeInputItem(SCOppositeInputItem& msg);
  void OnMyChangeExchangeMoneyResult(SCMyChangeExchangeMoneyResult& msg);
  void OnOppositeChangeExchangeMoneyResult(SCOppositeChangeExchangeMoneyResult& msg);
  void OnExchanLockStateChangeResult(SCExchanLockStateChangeResult& msg);
  void OnCancleExchange(SCCancleExchange& msg);
  void OnExchangeComplete(SCExchangeComplete& msg);

  std::string trader_name_;  // "": there is no trade
  Side mine_, theirs_;
  bool cancels_ = false;  // the client has sent a cancel: the end of the trade shows no notice
  Own<Requests> applies_;
};
