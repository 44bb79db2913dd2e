// Packs that can be bought several times, each time at the next price.
#include "feature.h"
#include "game/open_server/api.h"
#include "game/open_server/shop/commands.h"
#include "ui/handlers.h"
#include "ui/reward/event_pages.h"
#include "ui/reward/event_time.h"

// Sells packs whose price depends on how often the role has bought them. The server sends the
// purchases by pack, which OnInfo stores in list_; GetStep turns that number into the step of the
// pack's spending list that gives price and discount, and the same number yields the purchases
// left. The state of being done is passed on to other modules through IsDiscountDone.
class OSDiscountCC : public BaseProtocol {
  SINGLETON(OSDiscountCC)
  void Init() override {
    BaseProtocol::Init();
    packs_ = New<Offer>(Offer::Config{
        .rows = [] { return Cfg("DiscountGiftBagCfg")["commodityList"]; },
        .claim = [this](int pack) { SendProto(OpenServerShopCmd::kBuyPack, pack); },
        .cost = [this](int pack) { return GetPrice(GetStep(pack)["diamond"]); },
        .was = [](int pack) { return GetPrice(GetPack(pack)["originalPrice"]); },
        .discount = [this](int pack) { return L("Common.Discount", {GetStep(pack)["Discount"].Str()}); },
        .left =
            [this](int pack) {
              // Each step is one purchase: with five steps and two purchases, three of five are
              // left.
              const auto steps = int64_t(GetPack(pack)["spending"].Count());
              return Offer::Left{steps - list_[pack], steps};
            },
        .awards = [](int pack) { return GetPack(pack)["reward"]; },
        .desc = [] { return L("OpenServer.Tip33"); },
        .ends = [] { return EventTime::OpenDays("CondId112"); },
        .in_order = true,
        .views = {"OpenServer#Discount"},
        .remind = "OpenServerDiscount",
        .done = "OpenServer_Discount",
        .once = true});
  }
  bool IsDone() const { return packs_->IsDone(); }

 private:
  void RegisterAllProtocols() override { RegisterProtocol(OpenServerShopCmd::kPacks, ON(OnInfo)); }

  static Value GetPack(int pack) { return Cfg("DiscountGiftBagCfg")["commodityList"][pack]; }
  // The configuration gives a bare number; the offer needs it as an award with a type, both for
  // the price and for the original one.
  static Value GetPrice(const Value& diamonds) {
    return {{"type", tagAwardType::qatBindZS}, {"count", diamonds}};
  }
  // The next purchase, or the last one once all are used up.
  Value GetStep(int pack) const {
    const Value steps = GetPack(pack)["spending"];
    // Steps count from 1. With three steps, no purchase gives step 1 and two give step 3; after
    // the third the index would be 4, so it is held at 3.
    return steps[std::min<int64_t>(list_[pack] + 1, int64_t(steps.Count()))];
  }

  void OnInfo(const List<OpenServerShopCmd::Pack>& all, int result) {
    // The message is taken as the whole list: what it leaves out is forgotten, and entries for
    // pack 0 are skipped.
    list_.Clear();
    for (const auto& [pack, times] : all)
      if (pack) list_.Set(pack, times);
    constexpr int kBought = 0, kCheers = 118;  // the effect
    // The same message also comes without a purchase, so the result is checked; the effect plays
    // only while the page is open.
    if (result == kBought && IsOpenByDef("OpenServer#Discount")) PlayEffectOnceNew(kCheers);
    // Follows the filling of list_, since the offer's callbacks read price and purchases left from
    // it.
    packs_->OnChange();
  }

  List<int> list_;  // purchases by pack
  Own<Offer> packs_;
};
static const HandlerOf<class OpenServerCtrl, OSDiscountCC> discount_handler;
PROVIDE(OpenServer::IsDiscountDone, OSDiscountCC::IsDone);

class OSDiscountPage : public CardPage {
  RenderClass GetRender() const override { return ClassOf<ItemCard>(); }
};
VIEW("OpenServer#Discount", OSDiscountPage);
