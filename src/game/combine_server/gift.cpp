// Packs at a reduced price. Bought ones disappear from the row.
#include "core/diamond_price.h"
#include "feature.h"
#include "game/combine_server/api.h"
#include "game/combine_server/commands.h"
#include "ui/handlers.h"
#include "ui/reward/event_pages.h"
#include "ui/reward/event_time.h"

// Every callback looks its pack up in the current list by row, since a purchase shortens the list
// and moves later packs up.
class CSGiftCC : public BaseProtocol {
  SINGLETON(CSGiftCC)
  void Init() override {
    BaseProtocol::Init();
    packs_ = New<Offer>(Offer::Config{
        .rows = ON(GetGiftList),
        .claim =
            [this](int row) { SendProto(CombineServerCmd::kBuyGift, GetGiftList()[row]["index"].Int()); },
        .cost = [this](int row) { return InDiamonds(GetGiftList()[row]["consume"]); },
        .was =
            [this](int row) {
              // The former price is stored beside the real cost in the first entry of `consume`,
              // and is shown as an amount of bound diamonds.
              return Value{{"type", tagAwardType::qatBindZS},
                           {"count", GetGiftList()[row]["consume"][1]["price"]}};
            },
        .title =
            [this](int row) {
              // Names also go by the index; by row they would shift after a purchase.
              return Language("CombineServer")["GiftNames"][GetGiftList()[row]["index"]].Str();
            },
        .desc = [] { return L("CombineServer.Gift"); },
        .ends = [] { return EventTime::Persists("CombineRestrictedPurchaseCfg"); },
        .in_order = true,
        .views = {"CombineServer#Gift"},
        .remind = "CombineServerGift",
        .done = "CombineServer_Gift",
        .once = true});
  }
  bool IsGiftDone() const { return packs_->IsDone(); }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(CombineServerCmd::kGifts, packs_, [this](int64_t had) { gift_ = uint32_t(had); });
  }

  Value GetGiftList() const {  // packs that weren't bought yet
    // Fills a new table and leaves the one from the config untouched. With `gift_` at 0b100 the
    // pack with index 2 is left out, and the one after it takes its row.
    Value left = Value::NewTable();
    for (const Value& pack : CombineRow(Cfg("CombineRestrictedPurchaseCfg")["giftsCfg"])["gifts"])
      if (!(gift_ >> pack["index"].Int() & 1)) left.Push(pack);
    return left;
  }

  uint32_t gift_ = 0;  // the pack whose `index` is i is bit i
  Own<Offer> packs_;
};
static const HandlerOf<class CombineServerCtrl, CSGiftCC> gift_handler;
PROVIDE(CombineServer::IsGiftDone, CSGiftCC::IsGiftDone);

class CSGiftPage : public PickPage {
  void ShowIndexCallBack(int index) override {  // starts with the first pack that the player can pay for
    PickPage::ShowIndexCallBack(index);
    // The selection goes in as an ordinary flush, after the base class has handled the page being
    // shown; then the list scrolls to that same pack.
    OnFlush({{"select", Value::List({GetFirst()})}}, index);
    list->SetSelectItemToLeft(GetFirst());
  }
};
VIEW("CombineServer#Gift", CSGiftPage);
