/*
 * Describes rebirth and the offers of its material as Upgrade values for two UpgradeLine objects,
 * ups_ and offers_. Their next callbacks build the values from config, role attributes and limits,
 * and their send callbacks turn a chosen one into a request. Results return by other ways: as role
 * attributes, as the numbers in kLeft, or as the shop's limit event. Each of these has to reach
 * the line it concerns, or its views and dots would show old offers.
 */
#include "game/circle/zhuan_sheng_cc.h"

#include "core/config_manager.h"
#include "core/global_events.h"
#include "game/role/api.h"
#include "game/shop/api.h"

void ZhuanShengCC::Init() {
  BaseProtocol::Init();
  ups_ =
      New<UpgradeLine>(UpgradeLine::Config{.next = [](int) { return std::vector{GetNext()}; },
                                           .send = [](const Upgrade&, bool) { SendProto(CircleCmd::kRise); },
                                           .views = {"Role#ZhuanSheng"},
                                           .remind = "CanZhuansheng",
                                           .cond = "CondId17"});
  OnRoleAttr({OBJ_ATTR::ACTOR_CIRCLE, OBJ_ATTR::CREATURE_LEVEL}, [this] { ups_->OnChange(); });

  offers_ = New<UpgradeLine>(UpgradeLine::Config{
      .count = Goods,
      .next = [this](int group) { return group == Exchanges ? GetExchanges() : GetBuyConsumeValData(); },
      .send =
          [this](const Upgrade& up, bool) {
            // The slot tells how to read the row: a kind of exchange, or the id of goods in a
            // store.
            if (up.slot == Exchanges) return ExchangeDanReq(up.row);
            ShopApi::BuyItemFromStore(up.row, 1);
          },
      .views = {"CircleExchange"}});
  Bind(ShopApi::EventLimitChange, [this] { offers_->OnChange(); });
  // The circle decides whether goods may have a red dot, so the offers change with it although
  // their prices do not.
  OnRoleAttr({OBJ_ATTR::ACTOR_CIRCLE}, [this] { offers_->OnChange(); });
  Bind(OtherEventType::PASS_DAY, [this] {
    if (Feature::IsOpenByDef("CircleExchange")) ExchangeInfoReq();
  });
}

void ZhuanShengCC::RegisterAllProtocols() {
  RegisterProtocol(CircleCmd::kLeft, offers_, [this](int first, int second) {
    left_times_ = {first, second};
  });
}

Value ZhuanShengCC::GetRoleZhuanshengCfg(int circle) {
  const int prof = RoleData::Instance->GetRoleBaseProf();
  return ConfigManager::Instance->GetServerConfig("vocation/circleAddProp/prop" +
                                                  std::to_string(prof))[circle];
}

// For a role in circle 3, this compares the attributes of rows 3 and 4 and asks the price of row
// 4. Where the present circle has no row, the next attributes multiplied by 0 stand in, so that
// the same names are shown with zeros.
Upgrade ZhuanShengCC::GetNext() {
  const int circle = RoleData::Instance->GetRoleCircle() + 1;
  const Value cfg = GetZhuanshengConsumeCfg(circle);
  Upgrade up{
      .slot = 1, .level = circle, .next_attrs = GetRoleZhuanshengCfg(circle), .price = cfg["consumes"]};
  up.attrs = GetRoleZhuanshengCfg(circle - 1);
  if (!up.attrs) up.attrs = CommonDataManagerApi::MulAtt(up.next_attrs, 0);
  if (RoleData::Instance->GetRoleLevel() < cfg["reqLevel"].Int())
    up.lack = L("Circle.TooLow", {cfg["reqLevel"]});
  return up;
}

// --- offers of the material ---

std::optional<int> ZhuanShengCC::GetLeftTime(int kind) const {
  // The list is empty until the first kLeft arrives, so each kind gives none till then. With {5,
  // 3}, kind 1 gives 5 and kind 3 gives none.
  if (kind < 1 || kind > int(left_times_.size())) return {};
  return left_times_[size_t(kind) - 1];
}

static Upgrade MakeOffer(int item_id, int64_t count, int64_t left) {
  Upgrade up{.name = L("Circle.Left", {GlobalFunc::GetColorStr(left > 0), left})};
  up.to = ItemData::ToItem(item_id);
  up.to->num = count;
  if (left <= 0) up.lack = L("Circle.NoneLeft");
  return up;
}

std::vector<Upgrade> ZhuanShengCC::GetExchanges() const {
  std::vector<Upgrade> list;
  for (const Value& row : Cfg("Circle")["Exchange"]) {
    // The kind is the place in the config counted from 1, and the server looks up the same number.
    // No row may be skipped in this loop, or later kinds would shift.
    const int kind = int(list.size()) + 1;
    const Value award = row["award"];
    Upgrade up = MakeOffer(int(award["id"].Int()), award["count"].Int(), GetLeftTime(kind).value_or(0));
    up.slot = Exchanges;
    up.row = kind;
    up.price = row["consume"];
    up.no_dot = true;
    list.push_back(std::move(up));
  }
  return list;
}

// Goods of the stores. They have a red dot only if they cost gold, and only in the first circles.
std::vector<Upgrade> ZhuanShengCC::GetBuyConsumeValData() {
  const Value cfg = Cfg("Circle");
  const int circle = RoleData::Instance->GetRoleCircle();
  // With a StyleLv of 3, circles 0 to 2 may call for a purchase, provided that there is a next
  // circle to pay for.
  const bool calls = circle < cfg["StyleLv"].Int() && GetZhuanshengConsumeCfg(circle + 1);
  std::vector<Upgrade> list;
  for (const Value& row : cfg["ChangeXw"]) {
    const Value goods = ShopApi::GetGoodsById(row["good_id"].Int());
    if (!goods) continue;
    const int64_t id = goods["id"].Int(), kind = goods["price"][1]["type"].Int();
    Upgrade up =
        MakeOffer(int(goods["item"].Int()), goods["count"].Int(1), ShopApi::GetLimitCount(id).value_or(0));
    up.slot = Goods;
    up.row = int(id);
    up.price = Value::List({goods["price"][1]});
    up.no_dot = !calls || (kind != tagAwardType::qatBindGold && kind != tagAwardType::qatGold);
    list.push_back(std::move(up));
  }
  return list;
}
