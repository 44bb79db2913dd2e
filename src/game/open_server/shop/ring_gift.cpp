// Packs for rings, sold to nobles.
#include "core/bit.h"
#include "core/diamond_price.h"
#include "feature.h"
#include "game/nobility/api.h"
#include "game/open_server/api.h"
#include "game/open_server/shop/commands.h"
#include "game/open_server/shop/types.h"
#include "ui/cost/cost.h"
#include "ui/handlers.h"
#include "ui/reward/event_pages.h"

using enum REWARD_STATE;

class OSRingGiftCC : public BaseProtocol {
  SINGLETON(OSRingGiftCC)
  void Init() override {
    BaseProtocol::Init();
    // The bought mark is tested before the rank, so a bought pack stays GOT whatever the rank is.
    // NOT means that it can be bought now; LATER means that the rank is too low, and then
    // `refusal` names the title that is needed.
    packs_ = New<Offer>(Offer::Config{
        .rows = [] { return Cfg("SportsActivityCfg")["RingGiftBagCfg"]; },
        .state = [this](int pack) { return HasBit(gotMark_, pack + 1) ? GOT
                                           : IsNoble(pack)            ? NOT
                                                                      : LATER; },
        .claim = [this](int pack) { SendProto(OpenServerShopCmd::kBuyRing, pack); },
        .cost = [](int pack) { return InDiamonds(GetPack(pack)["consume"]); },
        .awards = [](int pack) { return GetRingAwards(GetPack(pack)); },
        .title = [](int pack) { return L("OpenServer.RingPack", {Language("Ring")["Name"][pack]}); },
        .button = [this](int pack) { return packs_->State(pack) == LATER ? L("Common.CanPurchase") : ""; },
        .refusal = [](int pack) { return L("OpenServer.Tip21", {GetTitle(pack)}); },
        .dot = ON(HasRemind),
        .desc = [] { return L("OpenServer.RingGift"); },
        .in_order = true,
        .views = {"OpenServer#RingGift"},
        .remind = "OpenServerRingGift",
        .done = "OpenServer_RingGift"});
    // Both levels change what the rows show without a kRings message: the nobility level decides
    // the state, the VIP level the red dot.
    OnRoleAttr({OBJ_ATTR::ACTOR_NOBILITY_LEVEL, OBJ_ATTR::ACTOR_VIP_GRADE}, [this] { packs_->OnChange(); });
  }
  bool BuyAllGift() const { return packs_->IsDone(); }
  bool CanPay(int pack) const {  // also if the role lacks the rank
    // HasBit counts bits from 1 while the marks count from 0, hence the + 1: pack 1 is bit 1,
    // value 2, and is asked for as 2.
    return !HasBit(gotMark_, pack + 1) && Cost(InDiamonds(GetPack(pack)["consume"])).IsEnough();
  }
  // needVipLv is used as a nobility level here, as in IsNoble, and gives the name of that rank.
  static std::string GetTitle(int pack) {
    return Nobility::GetCfg(int(GetPack(pack)["needVipLv"].Int()))["TitleName"].Str();
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(OpenServerShopCmd::kRings, packs_, [this](int64_t had) { gotMark_ = uint32_t(had); });
  }

  static Value GetPack(int pack) { return Cfg("SportsActivityCfg")["RingGiftBagCfg"][pack]; }
  static bool IsNoble(int pack) { return Nobility::GetLevel() >= GetPack(pack)["needVipLv"].Int(); }
  // The dot compares needVipLv with the VIP level, while a purchase compares it with the nobility
  // level. A role with VIP 3 and nobility 2 therefore gets the dot for a pack that needs 3, as
  // long as it can pay.
  bool HasRemind(int pack) const {
    return CanPay(pack) && RoleData::Instance->GetVipLevel() >= GetPack(pack)["needVipLv"].Int();
  }

  uint32_t gotMark_ = 0;  // pack i is bit i
  Own<Offer> packs_;
};
static const HandlerOf<class OpenServerCtrl, OSRingGiftCC> ring_gift_handler;
PROVIDE(OpenServer::BuyAllRingGift, OSRingGiftCC::BuyAllGift);

class OSRingGiftPage : public CardPage {
  struct Cell : RewardRow {
    void OnFlush() override {
      RewardRow::OnFlush();
      const std::string rank = OSRingGiftCC::GetTitle(GetRow());
      // A rank without a title clears the label instead of showing the sentence with a gap.
      N("labDiscount").SetText(rank.empty() ? "" : L("OpenServer.Tip20", {rank}));
      // Follows CanPay alone, so the button can be marked while the row has no dot. It runs at
      // each flush with true or false, which keeps the mark in step with the money.
      N("btnDo").AddRemindEffect(OSRingGiftCC::Instance->CanPay(GetRow()));
    }
  };
  std::string FormatTime(const std::string&) const override { return ""; }
  RenderClass GetRender() const override { return ClassOf<Cell>(); }
};
VIEW("OpenServer#RingGift", OSRingGiftPage);
