/*
 * Sets up the client's side of the VIP bosses. Init hands a BossField the messages and callbacks
 * it needs, and those callbacks come back to BossVipCC for opening days, prices and texts, which
 * in turn ask field_ for the rows of the layers. A second handler receives the tries and puts them
 * into BossVipCC.
 */
#include "game/boss/vip/vip_cc.h"

#include "game/boss/api.h"
#include "game/boss/vip/commands.h"
#include "ui/cost/cost.h"
#include "ui/handlers.h"

void BossVipCC::Init() {
  Feature::Init();
  // field_ is still unset while this Config is built, so the callbacks capture this and read
  // field_ when they run.
  field_ = New<BossField>(BossField::Config{
      .list = VipBossCmd::kBosses,
      .update = VipBossCmd::kBoss,
      .layers = [] { return GetCfg()["allLevel"]; },
      .name = [](int layer) { return L("Boss.Tip10", {GlobalFunc::GetChinese(layer)}); },
      .shown =
          [](const BossField& of) {
            // Both ends of showVipLv count: {4, 6} shows its layer at levels 4, 5 and 6. If no
            // range holds the level, the list is empty, which callers must expect.
            BossField::Layers layers;
            const int64_t level = RoleData::Instance->GetVipLevel();
            for (int layer = 1; layer <= of.GetCount(); ++layer)
              if (const Value range = of.GetLayer(layer)["showVipLv"];
                  range[1].Int() <= level && level <= range[2].Int())
                layers.push_back(layer);
            return layers;
          },
      .level = [] { return RoleData::Instance->GetVipLevel(); },
      .range = [](const Value& layer) { return layer["needVip"]; },
      .can_enter =
          [this](int layer, int) {
            return RoleData::Instance->GetVipLevel() >= field_->GetNeededLevel(layer) && HasOpened(layer);
          },
      .lack = [this](int layer, int) { return HasOpened(layer) ? L("Boss.Tip12") : SayOpens(layer); },
      .price = ON(GetPrice),
      .enter = VipBossCmd::kEnter,
      .cond = ON(GetCond),
      .has_daily_limit = true,
      .kind = Boss::Vip,
      .pop_up =
          [](int, int) {
            constexpr int kLevel = 150;
            return RoleData::Instance->GetRoleLevel() >= kLevel ? L("Boss.Tip43") : "";
          },
      .dots =
          [this](int layer, int boss) {
            return tries.HasAny() && field_->IsShown(layer) && Cost(GetPrice(layer, boss)).IsEnough();
          },
      .page = "Boss#VIPBoss",
      .panel = "BossVIPFB",
      .scenes = [] { return GetCfg()["showFbScene"]; },
      .remind = "BossVIP",
      .about = [this](int, int) { return tries.GetRules(); },
      .rules = [] { return Join(GetCfg()["desc"], "\n"); }});
}

// Layers below 2 return before field_ is asked, so their openDay has no effect.
bool BossVipCC::HasOpened(int layer) const {
  return layer <= 1 || GetOpenServerDays() >= field_->GetLayer(layer)["openDay"].Int();
}
std::string BossVipCC::SayOpens(int layer) const {
  return L("Boss.Tip13", {GlobalFunc::GetChinese(layer), field_->GetLayer(layer)["openDay"]});
}

Value BossVipCC::GetPrice(int layer, int) const {
  return {{"type", tagAwardType::qatEquipment},
          {"id", GetCfg()["needItemId"]},
          {"count", field_->GetLayer(layer)["needCount"]},
          {"currency", tagAwardType::qatBindZS}};
}

std::string BossVipCC::GetCond(int layer, int boss) const {
  const std::string price = BossField::GetPriceText(GetPrice(layer, boss));
  const int64_t level = field_->GetNeededLevel(layer);
  // A needed level of 0 means no condition to show, so the price stands alone; otherwise the level
  // goes on a line above it.
  if (!level) return price;
  const bool is_reached = RoleData::Instance->GetVipLevel() >= level;
  return L("Boss.Tip11", {GlobalFunc::GetColorStr(is_reached), level}) + "\n" + price;
}

void BossVip2CC::RegisterAllProtocols() {
  // Stores the numbers before OnChange, so that whatever it refreshes reads the new ones.
  RegisterProtocol(VipBossCmd::kTries, [](int wins, int helps) {
    BossVipCC::Instance->tries.Set(wins, helps);
    BossField::OfView("Boss#VIPBoss")->OnChange();
  });
}

static const HandlerOf<class BossCtrl, BossVipCC> vip;
static const HandlerOf<class BossCtrl, BossVip2CC> vip2;
