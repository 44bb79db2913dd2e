/*
 * Turns a price into parts, each with the amount needed and the amount the role had when the Cost
 * was built, so a press should build a new one. FindMissing picks the first part that falls short,
 * and the messages and offers of help speak of that one. Send is the gate for paying: it turns
 * down a price that can't be paid, ignores presses that repeat an open request or come too soon,
 * and then passes the request on. LastPurchase, which all Costs share, keeps what these checks
 * need.
 */
#include "ui/cost/cost.h"

#include <map>

#include "core/common_const.h"
#include "core/global_func.h"
#include "core/language.h"
#include "core/process.h"
#include "engine/engine.h"
#include "engine/scene/presses.h"
#include "game/bag/api.h"
#include "game/chongzhi/api.h"
#include "game/role/api.h"
#include "game/shop/api.h"
#include "game/tip/api.h"
#include "net/game_net.h"
#include "ui/api.h"
#include "ui/common/common_ctrl.h"
#include "ui/common/links.h"
#include "ui/notice/sys_msg_ctrl.h"

bool Cost::Part::IsMaterial() const { return !item["name"] && !item["type"].Int(); }

bool Cost::Part::IsDiamonds() const {
  const int64_t type = item["name"] ? 0 : item["type"].Int();
  return type == tagAwardType::qatZS || type == tagAwardType::qatBindZS;
}

std::string Cost::Part::GetName() const {
  return item["name"] ? item["name"].Str() : BagApi::GetConsumeName(item);
}

Cost Cost::OfDiamonds(const Value& count) {
  return Cost({{"type", tagAwardType::qatBindZS}, {"count", count}});
}

// Lists count from 1, so a single item has no [1] and comes back as it is.
Value Cost::FirstOf(const Value& price) { return price[1] ? Value::List({price[1]}) : price; }

Cost::Cost(const Value& price) {
  auto add = [this](const Value& item) {
    parts.push_back(
        {item, item["count"].Int(), item["have"] ? item["have"].Int() : BagApi::GetMyOwnCount(item)});
  };
  // A `count` at the top marks a single item; otherwise the price is read as a list.
  if (price["count"])
    add(price);
  else
    for (const Value& item : price) add(item);
}

bool Cost::IsEnough() const {
  // all_of is true for an empty list, so without the first test an empty price would count as
  // payable.
  return !parts.empty() && std::all_of(parts.begin(), parts.end(), std::mem_fn(&Part::IsEnough));
}

// The pointer leads into `parts` and is valid only as long as these stay unchanged.
const Cost::Part* Cost::FindMissing() const {
  const auto missing = std::find_if_not(parts.begin(), parts.end(), std::mem_fn(&Part::IsEnough));
  return missing == parts.end() ? nullptr : &*missing;
}

std::string Cost::GetMissing() const {
  const Part* missing = FindMissing();
  return missing ? missing->GetName() : "";
}

bool Cost::LacksDiamonds() const {
  const Part* missing = FindMissing();
  return missing && missing->IsDiamonds();
}

// One rate serves for all parts: with 4 of 10 and 5 of 5 there, and `each` 20, 6 are missing and
// the result is 120. If nothing is missing it is 0, which differs from none.
std::optional<int64_t> Cost::GetDiamonds(int64_t each) const {
  int64_t missing = 0;
  for (const Part& part : parts) {
    if (part.IsEnough()) continue;
    if (!part.IsSold()) return {};
    missing += part.need - part.have;
  }
  return missing * each;
}

std::string Cost::GetText() const {
  std::string text;
  for (const Part& part : parts)
    text += (text.empty() ? "" : "  ") + part.GetName() + " " +
            GlobalFunc::GetCountColorStr(part.have, part.need);
  return text;
}

static std::string GetIcon(const Cost::Part& part) {
  if (part.item["name"]) return part.item["icon"].Str();
  return part.IsMaterial() ? ResPath::GetItem(ItemApi::GetItemConfig(int(part.item["id"].Int()))->icon)
                           : ShopApi::GetAwardTypeIcon(int(part.item["type"].Int()), false);
}

// Send takes the uncoloured text as the key of a price, so that text must not depend on what the
// role has.
std::string Cost::GetPrice(bool colored) const {
  std::string text;
  for (const Part& part : parts) {
    const std::string icon = GetIcon(part), sum = std::to_string(part.need);
    text +=
        (text.empty() ? "" : "  ") +
        (icon.empty() ? part.GetName() + " "
                      : "{image;" + icon + (part.IsMaterial() ? ";26,26;0.36} " : ";26,26} ")) +
        (colored && !part.IsEnough() ? "{wordcolor;" + std::string(COLORSTR::RED) + ";" + sum + "}" : sum);
  }
  return text;
}

std::string Cost::GetBoundNote() const {
  const Part* missing = FindMissing();
  if (!missing || missing->item["type"].Int() != tagAwardType::qatZS) return "";
  // What isn't unbound must be bound: of 500 in all with 120 unbound, 380 are bound.
  const int64_t all = RoleApi::GetAllDiamond(), bound = all - missing->have;
  return bound > 0 ? L("Common.BoundDiamonds", {all, bound}) : "";
}

void Cost::OfferMissing() const {
  const Part* missing = FindMissing();
  if (!missing) return;
  const int type = int(missing->item["type"].Int());
  if (LacksDiamonds()) {
    if (IS_AUDIT_VERSION) return;
    return AlertApi::ShowCommon(
        GetBoundNote() + L(ChongzhiUseToken ? "Common.ChargeAlert2" : "Common.ChargeAlert"),
        CommonCtrl::Instance->Tie([] { Chongzhi::GoToRechargeView(true, "", true); }));
  }
  const int item_id =
      missing->IsMaterial() ? int(missing->item["id"].Int()) : ItemApi::GetVirtualItemId(type);
  const Value currency = missing->item["currency"];
  const Value goods = missing->IsMaterial() ? ShopApi::GetGoodsByItem(item_id, int(currency.Int())) : Value();
  // Goods without a limit pass because of value_or(1). Once a limit is used up, the other ways to
  // get the item are tried.
  if (goods && ShopApi::GetLimitCount(goods["id"].Int()).value_or(1) > 0)
    return TipApi::OpenQuickBuyItem({{"item", item_id}, {"currency", currency}});
  if (item_id && !GlobalFunc::GetItemWayByID(item_id).Empty()) return TipApi::OpenWayTipById(item_id);
  SysMsgCtrl::Instance->ErrorRemind(L("Equip.Lack", {missing->GetName()}));
}

namespace {
struct LastPurchase {
  std::string price;                                                     // of the last press
  int64_t goods = 0;                                                     // last paid for
  std::map<std::pair<std::string, int64_t>, GameNet::Request> requests;  // by price and goods
  GameNet::Request refresh;
};
}  // namespace

void Cost::Send(const std::function<void()>& send, int64_t goods) const {
  if (LacksDiamonds()) return OfferMissing();
  if (!IsEnough()) return SysMsgCtrl::Instance->ErrorRemind(L("Equip.Lack", {GetMissing()}));
  auto& last = Engine::Get<LastPurchase>();
  // The price is noted even if the press is ignored further down, so the next press at this price
  // no longer counts as one on a changed price.
  const std::string price = GetPrice(false), before = std::exchange(last.price, price);
  // Only open requests may block a press, and without this the map would grow with each new price.
  std::erase_if(last.requests, [](const auto& one) { return !one.second.IsOpen(); });
  const bool is_due = std::ranges::any_of(last.requests, [&](const auto& one) {
    const auto& [paid, other] = one.first;
    // Goods 0 means that the caller named none, so it matches any at this price. While a request
    // for goods 7 is open, presses for 7 or 0 are ignored, but one for 8 at the same price goes
    // on.
    return paid == price && (other == goods || !other || !goods);
  });
  if (last.refresh.IsOpen() || is_due) return;
  // The player can't have read another price under a double tap, nor what has just appeared or come to the place of other goods.
  Presses& presses = Engine::Get<Presses>();
  // Prices of bag items alone skip the test for unread prices below.
  const bool takes_money = !std::ranges::all_of(parts, &Part::IsMaterial),
             is_more = goods && goods == last.goods,
             is_unread = presses.IsDoubtful(is_more ? 0 : Presses::kNoticed) ||
                         (price != before && presses.IsDoubleTap());
  if (takes_money && is_unread) return;
  const bool is_free = std::ranges::all_of(parts, [](const Part& part) { return !part.need; });
  // After something free no goods are remembered, so the next press on them, which may cost money,
  // isn't taken for buying more of the same.
  last.goods = is_free ? 0 : goods;
  presses.Pay();
  last.requests[{price, goods}].Watch(send);
}

void Cost::SendRefresh(const std::function<void()>& refresh) {
  Engine::Get<LastPurchase>().refresh.Watch(refresh);
}
