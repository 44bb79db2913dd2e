// What the role has recharged since the merge.
#include "feature.h"
#include "game/combine_server/api.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"
#include "ui/reward/reward_row.h"

using enum REWARD_STATE;

class CSFullCC : public BaseProtocol {
  SINGLETON(CSFullCC)
  void Init() override {
    BaseProtocol::Init();
    tiers = New<Offer>(
        Offer::Config{.rows = ON(GetTiers),
                      .state = [this](int row) { return GetState(GetTier(row)); },
                      .claim = [this](int row) { SendProto(233, UChar(GetTier(row))); },
                      .awards = [this](int row) { return GetTiers()[row]["reward"]; },
                      .title = [this](int row) { return L("Charge.Tip5", {GetProgress(row).need}); },
                      .progress = ON(GetProgress),
                      .desc = [] { return L("CombineServer.Tip11"); },
                      .ends = [] { return EventTime::OpenDays("CondCSFull"); },
                      .views = {"CombineServer#Full"},
                      .remind = "CombineServerFull"});
  }
  bool isOpenFull() const { return !tiers->IsDone(); }

 protected:
  void RegisterAllProtocols() override {
    sys_id = ProtocolIDConst::Misc;
    RegisterProtocol(233, [this](MsgReader& in) {
      fullState = uint32_t(in.UInt());
      fullMoney = in.UInt();
      CheckCondType("CombineServer_Full");
      tiers->OnChange();
    });
  }

 private:
  static Value GetRechargeCfg() {
    return CombineRow(Cfg("CombineServerRecharge")["rechargeReward"])["grade"];
  }
  // The richest tier is a surprise for those who have claimed the fourth.
  Value GetTiers() const {
    constexpr int kFourth = 4, kRichest = 988800;
    Value shown = Value::NewTable();
    int number = 0;
    for (const Value& tier : GetRechargeCfg()) {
      ++number;
      if (tier["recharge"].Int() == kRichest && GetState(kFourth) != GOT) continue;
      Value row = tier.Copy();
      row.Set("tier", number);
      shown.Push(row);
    }
    return shown;
  }
  int GetTier(int row) const { return int(GetTiers()[row]["tier"].Int()); }
  REWARD_STATE GetState(int tier) const {
    const Value cfg = GetRechargeCfg()[tier];
    return fullState >> tier & 1 ? GOT : cfg && fullMoney >= cfg["recharge"].Int() ? ABLE : NOT;
  }
  Offer::Progress GetProgress(int row) const {
    return {GlobalFunc::GetRmbValue(fullMoney), GlobalFunc::GetRmbValue(GetTiers()[row]["recharge"].Int())};
  }

  uint32_t fullState = 0;  // tiers that were claimed; tier i is bit i
  int64_t fullMoney = 0;
  Own<Offer> tiers;
};
static const HandlerOf<class CombineServerCtrl, CSFullCC> full_handler;
PROVIDE(CombineServer::isOpenFull, CSFullCC::isOpenFull);

VIEW("CombineServer#Full", RewardPage);
