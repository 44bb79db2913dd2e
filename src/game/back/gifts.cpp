// Packs that are sold once a day, gifts for earlier recharges, and gifts for today's.
#include "core/common_const.h"
#include "game/back/back.h"
#include "game/chongzhi/api.h"
#include "ui/handlers.h"
#include "ui/reward/recharge_tiers.h"

using enum REWARD_STATE;

// Offers three kinds of gifts, each by a controller that describes its rows to an Offer and keeps
// the flags that the server sent. Flags and requests go by the `index` field of a row, not by its
// place on the page. A press only sends a request; the server answers with a full list of flags,
// which replaces the old one and so changes the state of the rows.
class BackGiftCC : public BaseProtocol {
  SINGLETON(BackGiftCC)
  void Init() override {
    BaseProtocol::Init();
    // Makes both prices of a pack, the one to pay from needZs and the earlier one from oriZs, in
    // the same currency. It is copied into the callbacks, which outlive Init.
    const auto get_price = [](int pack, const char* field) {
      return Value{{"type", tagAwardType::qatBindZS}, {"count", GetCfg()[pack][field]}};
    };
    packs_ = New<Offer>(Offer::Config{
        .rows = &GetCfg,
        .state = [this](int pack) { return flags_[GetCfg()[pack]["index"].Int()] ? GOT : NOT; },
        .claim = [this](int pack) { SendProto(BackCmd::kBuyPack, GetCfg()[pack]["index"].Int()); },
        .cost = [get_price](int pack) { return get_price(pack, "needZs"); },
        .was = [get_price](int pack) { return get_price(pack, "oriZs"); },
        .title = [](int pack) { return Language("Back")["PackNames"][pack].Str(); },
        .desc = [] { return L("Back.Gift"); },
        .views = {"Back#Gift"},
        .remind = "BackGift",
        .once = true});
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(BackCmd::kPacks, packs_, [this](const List<int>& bought) { flags_ = bought; });
  }

  static Value GetCfg() { return Back::GetRow("SuperShop")["allShop"]; }
  List<int> flags_;  // by index; 1: bought
  Own<Offer> packs_;
};
static const HandlerOf<class BackCtrl, BackGiftCC> gift_handler;
VIEW("Back#Gift", CardPage);

class BackBigGiftCC : public BaseProtocol {
  SINGLETON(BackBigGiftCC)
  void Init() override {
    BaseProtocol::Init();
    // GetCfg already leaves out the brackets that were not reached, so a listed row is either
    // claimed or ready, and LATER is not needed.
    brackets_ = New<Offer>(Offer::Config{
        .rows = ON(GetCfg),
        .state = [this](int row) { return flags_[GetCfg()[row]["index"].Int()] ? GOT : ABLE; },
        .claim = [this](int row) { SendProto(BackCmd::kClaimBigGift, GetCfg()[row]["index"].Int()); },
        .title = [this](int row) { return GetTitle(GetCfg()[row]); },
        .desc = [] { return L("Back.BigGift"); },
        .ends = &Back::GetLeftTime,
        .views = {"Back#BigGift"},
        .remind = "BackBigGift"});
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(BackCmd::kBigGifts, brackets_, [this](int64_t charged, const List<int>& claimed) {
      historyCharge_ = charged;
      flags_ = claimed;
    });
  }

  static Value GetAll() { return CombineRow(Cfg("OldPlayerBackCfg")["allGrade"])["GradeList"]; }
  // Each bracket whose lower bound was reached is listed, not just the highest. With lower bounds
  // of 1, 1000 and 6000, a role that recharged 5000 gets the first two. The list is built anew at
  // each call, since historyCharge_ arrives with a message.
  Value GetCfg() const {  // tiers that were reached
    Value reached = Value::NewTable();
    for (const Value& bracket : GetAll())
      if (bracket["drawZs"][1].Int() <= historyCharge_) reached.Push(bracket);
    return reached;
  }
  static std::string GetTitle(const Value& bracket) {
    // `end` is 1 for the lower bound and 2 for the upper one. A bound below RMB_DIAMOND is raised
    // to it before it is turned into money, so a bracket that starts at 0 or 1 diamonds still
    // shows a full amount.
    const auto get_money = [&bracket](int end) {
      return GlobalFunc::GetRmbValue(
          std::max<int64_t>(bracket["drawZs"][end].Int(), COMMON_CONSTS::RMB_DIAMOND));
    };
    // The last bracket shows its lower bound only. This needs the indices to run from 1 without
    // gaps: of four brackets, the one with index 4 is the last.
    const bool is_last = bracket["index"].Int() == int64_t(GetAll().Count());
    return is_last ? L("Back.Tip11", {get_money(1)}) : L("Back.Tip4", {get_money(1), get_money(2)});
  }

  int64_t historyCharge_ = 0;  // before the role came back, in diamonds
  List<int> flags_;            // by index; 1: claimed
  Own<Offer> brackets_;
};
static const HandlerOf<class BackCtrl, BackBigGiftCC> big_gift_handler;
VIEW("Back#BigGift", RewardPage);

class BackRebateCC : public BaseProtocol {
  SINGLETON(BackRebateCC)
  void Init() override {
    BaseProtocol::Init();
    // Describe fills in the parts that depend on the recharge; the text, view and remind key are
    // added before the config is moved into the offer.
    Offer::Config config =
        RechargeTiers{.rows = &GetCfg,
                      .need = "nDrawZs",
                      .paid = [] { return Chongzhi::GetTodayCharge(); },
                      .has = [this](int tier) { return bool(flags_[GetIndex(tier)]); },
                      .get = [this](int tier) { SendProto(BackCmd::kClaimRebate, GetIndex(tier)); }}
            .Describe();
    config.desc = [] { return L("Back.Rebate"); };
    config.views = {"Back#Rebate"};
    config.remind = "BackRebate";
    tiers_ = New<Offer>(std::move(config));
    // Today's recharge is not part of kRebates, so a change of it must refresh the tiers
    // separately, or a tier just reached would go on looking locked.
    Bind(OtherEventType::TODAY_CHARGE_GOLD_CHANGE, [this] { tiers_->OnChange(); });
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(BackCmd::kRebates, tiers_, [this](const List<int>& claimed) { flags_ = claimed; });
  }

  static Value GetCfg() { return Back::GetRow("perDayDraw")["allGrade"]; }
  // Turns the place of a tier in the list into the number by which the flags and the request go.
  static int GetIndex(int tier) { return int(GetCfg()[tier]["index"].Int()); }
  List<int> flags_{1};  // by index; 1: claimed, as the first is until the server's list arrives
  Own<Offer> tiers_;
};
static const HandlerOf<class BackCtrl, BackRebateCC> rebate_handler;
VIEW("Back#Rebate", RewardPage);
