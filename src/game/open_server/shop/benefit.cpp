// Gift packs, of which the first is free. Until it is taken three are shown, then all others. Merged servers have their own packs.
#include "core/diamond_price.h"
#include "feature.h"
#include "game/nobility/api.h"
#include "game/open_server/shop/commands.h"
#include "game/open_server/shop/types.h"
#include "ui/handlers.h"
#include "ui/reward/event_pages.h"

using enum REWARD_STATE;

class OSBenefitCC : public BaseProtocol {
  SINGLETON(OSBenefitCC)
  void Init() override {
    BaseProtocol::Init();
    packs_ = New<Offer>(Describe("OpenServer#Benefit", "OpenServerBenefit"));
    merged_packs_ = New<Offer>(Describe("CombineServer#Benefit", "CombineServerBenefit"));
    OnRoleAttr({OBJ_ATTR::ACTOR_NOBILITY_LEVEL}, ON(OnChange));
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(OpenServerShopCmd::kBenefits, [this](int64_t had) {
      benefitState_ = uint32_t(had);
      OnChange();
    });
  }

  void OnChange() {
    packs_->OnChange();
    merged_packs_->OnChange();
  }

  Offer::Config Describe(const char* page, Name remind) {
    return {
        .rows = ON(GetBenefitConfig),
        .state = ON(GetState),
        .claim = [this](int row) { SendProto(OpenServerShopCmd::kBuyBenefit, GetId(row)); },
        .cost = [this](int row) { return InDiamonds(GetBenefitConfig()[row]["consume"]); },
        .was =
            [this](int row) {
              return InDiamonds({{"count", GetBenefitConfig()[row]["origPrice"]}});
            },
        .title = [this](int row) { return GetBenefitConfig()[row]["name"].Str(); },
        .button = [this](int row) { return GetState(row) == LATER ? L("Common.CanPurchase") : ""; },
        .refusal =
            [this](int row) { return L("OpenServer.Tip52", {Nobility::GetCfg(GetNeed(row))["TitleName"]}); },
        .desc = [] { return L("OpenServer.Benefit"); },
        .in_order = true,
        .views = {page},
        .remind = remind};
  }

  static Value GetBenefitGiftBag() {
    const Value cfg = Cfg("BenefitPeopleGiftBagCfg"),
                merged = GetCombindCount() ? CombineRow(cfg["combineGifts"]) : Value();
    return merged ? merged["grade"] : cfg["giftBags"];
  }
  bool HasGot(int pack) const { return benefitState_ >> pack & 1; }

  // The pack of a row. At first the first three packs are shown, later all but the first.
  int GetId(int row) const { return HasGot(1) ? row + 1 : row; }
  Value GetBenefitConfig() const {
    constexpr int64_t kAtFirst = 3;
    const Value all = GetBenefitGiftBag();
    const int64_t count = int64_t(all.Count());
    const int64_t rows = HasGot(1) ? count - 1 : std::min(count, kAtFirst);
    Value shown = Value::NewTable();
    for (int row = 1; row <= rows; ++row) shown.Push(all[GetId(row)]);
    return shown;
  }

  int GetNeed(int row) const { return GetBenefitRank(GetBenefitConfig()[row]); }
  REWARD_STATE GetState(int row) const {
    if (HasGot(GetId(row))) return GOT;
    if (GetNeed(row) > Nobility::GetLevel()) return LATER;
    return GetBenefitConfig()[row]["consume"][1] ? NOT : ABLE;
  }

  uint32_t benefitState_ = 0;        // pack i is bit i
  Own<Offer> packs_, merged_packs_;  // the same, on the pages of two windows
};
static const HandlerOf<class OpenServerCtrl, OSBenefitCC> benefit_handler;

// When more packs appear than fit, the list scrolls a little, so that the player notices them.
class BenefitPage : public CardPage {
  static constexpr int kFit = 3;
  // A card that had moved, but still showed its last pack, would be taken for that pack by the next press.
  Own<ListView> CreateList() override {
    Own<ListView> cards = CardPage::CreateList();
    cards->SetIsUseStepCalc(false);
    return cards;
  }
  // The pages of both windows show the same packs, so both red dots go out.
  void ShowIndexCallBack(int index) override {
    for (Name seen : {"OpenServerBenefit", "CombineServerBenefit"}) SetHasReminded(seen);
    shown_ = kFit;
    CardPage::ShowIndexCallBack(index);
  }
  void FlushPanel() override {
    constexpr float kOutOfView = -145;
    CardPage::FlushPanel();
    const int before = std::exchange(shown_, offer->GetCount());
    if (before == kFit && shown_ > kFit) list->MoveToPos(kOutOfView);
  }
  int shown_ = 0;
};
VIEW("OpenServer#Benefit CombineServer#Benefit", BenefitPage);
