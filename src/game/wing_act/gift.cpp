// Packs for diamonds: each purchase leads to the next step of a pack, until there is none left.
#include "core/diamond_price.h"
#include "core/set_first.h"
#include "game/wing_act/commands.h"
#include "game/wing_act/types.h"
#include "game/wing_act/wing_act.h"
#include "ui/handlers.h"
#include "ui/reward/event_pages.h"
#include "ui/runtime/line_reminds.h"

// Stores how often each pack was bought and derives the rest: the count picks the current step,
// which gives price, discount, title and awards. A message with new counts therefore moves a pack
// on without further state.
class WingActGiftCC : public BaseProtocol {
  SINGLETON(WingActGiftCC)
  void Init() override {
    BaseProtocol::Init();
    packs_ = New<Offer>(Offer::Config{
        .rows = &GetCfg,
        .claim = [](int pack) { SendProto(WingActCmd::kBuyPack, pack); },
        .cost = [this](int pack) { return InDiamonds(GetStep(pack)["consume"]); },
        .was =
            [this](int pack) {
              // The original price is a bare number, so it is wrapped as a cost that InDiamonds
              // can read.
              return InDiamonds({{"count", GetStep(pack)["originalPrice"]}});
            },
        .discount = [this](int pack) { return L("Common.Discount", {GetStep(pack)["Discount"].Str()}); },
        .left =
            [this](int pack) {
              const auto steps = int64_t(GetCfg()[pack]["spending"].Count());
              // Each step can be bought once: with three steps and one purchase, two of three are
              // left.
              return Offer::Left{steps - times_[pack], steps};
            },
        .awards = [this](int pack) { return GetStep(pack)["reward"]; },
        .title = [this](int pack) { return GetStep(pack)["name"].Str(); },
        .desc = [] { return L("WingAct.Gift"); },
        .ends = &WingAct::GetLeftTime,
        .in_order = true,
        .views = {"WingAct#Gift"},
        .remind = "WingActGiftRemind",
        .once = true});
    // Reminds as long as some pack can still be bought.
    LineReminds::Add(
        this, "WingActGiftRemind", {}, [this] { return !packs_->IsDone(); },
        "WingAct#Gift");  // until it was seen
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(WingActCmd::kPacks, packs_,
                     [this](const List<int>& bought) { SetFirst(times_, bought); });
  }

  // The packs depend on merges, the server's day and the event's day, so they are looked up each
  // time and not kept.
  static Value GetCfg() {
    return GetWingPacks(GetCombindCount(), WingAct::GetServerDay(), WingAct::GetDay());
  }
  Value GetStep(int pack) const {
    const Value steps = GetCfg()[pack]["spending"];
    // No purchase yet gives step 1, two give step 3. With all three steps bought the minimum stays
    // at 3, so a pack that is sold out still has a title and a price to show.
    return steps[std::min<int64_t>(times_[pack] + 1, int64_t(steps.Count()))];
  }

  List<int> times_;  // purchases by pack
  Own<Offer> packs_;
};
static const HandlerOf<class WingActCtrl, WingActGiftCC> gift_handler;
VIEW("WingAct#Gift", CardPage);
