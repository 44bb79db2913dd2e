// What the role has recharged during the event.
#include "core/bit.h"
#include "game/wing_act/wing_act.h"
#include "ui/handlers.h"
#include "ui/reward/reward_row.h"

using enum REWARD_STATE;

class WingActChargeCC : public BaseProtocol {
  SINGLETON(WingActChargeCC)
  void Init() override {
    BaseProtocol::Init();
    tiers = New<Offer>(Offer::Config{
        .rows = ON(GetShowList),
        .state =
            [this](int row) {
              const Value tier = GetShowList()[row];
              return HasBit(flags, int(tier["index"].Int())) ? GOT
                     : charge >= tier["nNeedZs"].Int()       ? ABLE
                                                             : NOT;
            },
        .claim = [this](int row) { SendProto(167, Char(int(GetShowList()[row]["index"].Int()))); },
        .title = [this](int row) { return L("Charge.Tip5", {GetProgress(row).need}); },
        .progress = ON(GetProgress),
        .desc = [] { return L("WingAct.Tip2"); },
        .ends = &WingAct::GetLeftTime,
        .views = {"WingAct#Charge"},
        .remind = "WingActChargeRemind"});
  }

 protected:
  void RegisterAllProtocols() override {
    sys_id = ProtocolIDConst::Activity2;
    RegisterProtocol(236, [this](MsgReader& in) {
      charge = in.UInt();
      flags = uint32_t(in.UInt());
      tiers->OnChange();
    });
  }

 private:
  // The richest tier is a surprise for those who have claimed the fourth.
  Value GetShowList() const {
    constexpr int kFourth = 4, kRichest = 988800;
    Value shown = Value::NewTable();
    for (const Value& tier : CombineRow(Cfg("ShenYiActRechargeCfg"))["recharge"])
      if (tier["nNeedZs"].Int() != kRichest || HasBit(flags, kFourth)) shown.Push(tier);
    return shown;
  }
  Offer::Progress GetProgress(int row) const {
    return {GlobalFunc::GetRmbValue(charge), GlobalFunc::GetRmbValue(GetShowList()[row]["nNeedZs"].Int())};
  }

  int64_t charge = 0;
  uint32_t flags = 0;  // tiers that were claimed
  Own<Offer> tiers;
};
static const HandlerOf<class WingActCtrl, WingActChargeCC> charge_handler;
VIEW("WingAct#Charge", RewardPage);
