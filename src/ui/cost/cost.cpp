#include "ui/cost/cost.h"

#include "core/common_const.h"
#include "core/global_func.h"
#include "core/json.h"
#include "core/language.h"
#include "core/process.h"
#include "engine/engine.h"
#include "engine/scene/presses.h"
#include "game/bag/api.h"
#include "game/chongzhi/api.h"
#include "game/shop/api.h"
#include "game/tip/api.h"
#include "ui/api.h"
#include "ui/common/common_ctrl.h"
#include "ui/common/links.h"
#include "ui/cost/answer_due.h"
#include "ui/notice/sys_msg_ctrl.h"

bool Cost::Part::IsMaterial() const { return !item["name"] && !item["type"].Int(); }

std::string Cost::Part::GetName() const {
  return item["name"] ? item["name"].Str() : BagApi::GetConsumeName(item);
}

Cost::Cost(const Value& price) {
  auto add = [this](const Value& item) {
    parts.push_back(
        {item, item["count"].Int(), item["have"] ? item["have"].Int() : BagApi::GetMyOwnCount(item)});
  };
  if (price["count"])
    add(price);
  else
    for (const Value& item : price) add(item);
}

bool Cost::IsEnough() const {
  return !parts.empty() && std::all_of(parts.begin(), parts.end(), std::mem_fn(&Part::IsEnough));
}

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
  const int64_t type = missing && !missing->item["name"] ? missing->item["type"].Int() : 0;
  return type == tagAwardType::qatZS || type == tagAwardType::qatBindZS;
}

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

void Cost::Get() const {
  const Part* missing = FindMissing();
  if (!missing) return;
  const int type = int(missing->item["type"].Int());
  if (LacksDiamonds()) {
    if (IS_AUDIT_VERSION) return;
    return AlertApi::ShowCommon(
        L(ChongzhiUseToken ? "Common.ChargeAlert2" : "Common.ChargeAlert"),
        CommonCtrl::Instance->Tie([] { Chongzhi::GoToRechargeView(true, "", true); }));
  }
  const int item_id =
      missing->IsMaterial() ? int(missing->item["id"].Int()) : ItemApi::GetVirtualItemId(type);
  const Value goods = missing->IsMaterial() ? ShopApi::GetGoodsByItem(item_id, 0) : Value();
  if (goods && ShopApi::GetLimitCount(goods["id"].Int()).value_or(1) > 0)
    return TipApi::OpenQuickBuyItem({{"item", item_id},
                                     {"count", missing->need - missing->have},
                                     {"currency", missing->item["currency"]}});
  if (item_id && !GlobalFunc::GetItemWayByID(item_id).Empty()) return TipApi::OpenWayTipById(item_id);
  SysMsgCtrl::Instance->ErrorRemind(L("Equip.Lack", {missing->GetName()}));
}

// {name, need, have} of each part.
static Value Describe(const Cost& price) {
  Value parts = Value::NewTable();
  for (const Cost::Part& part : price.parts) parts.Push(Value::List({part.GetName(), part.need, part.have}));
  return parts;
}
// Loot may have come since the press before, but nothing of the same price has gone.
static bool IsSamePress(const Value& before, const Value& now) {
  bool same = before.Count() == now.Count();
  for (auto [place, part] : now.Pairs())
    same &=
        part[1] == before[place][1] && part[2] == before[place][2] && part[3].Int() >= before[place][3].Int();
  return same;
}

// Of diamonds: nobody reads between two taps that the next one is dearer.
static bool IsOtherPrice(const Value& before, const Value& now, const Cost& price) {
  for (size_t i = 0; i < price.parts.size(); ++i) {
    const int64_t type = price.parts[i].item["type"].Int();
    const Value part = now[i + 1], was = before[i + 1];
    if ((type == tagAwardType::qatZS || type == tagAwardType::qatBindZS) && !(part[2] == was[2])) return true;
  }
  return false;
}

void Cost::Send(const std::function<void()>& send) const {
  if (LacksDiamonds()) return Get();
  if (!IsEnough()) return SysMsgCtrl::Instance->ErrorRemind(L("Equip.Lack", {GetMissing()}));
  auto& last = CommonCtrl::Instance->last_price;
  const Value now = Describe(*this);
  const Value before = ReadJson(std::exchange(last.text, WriteJson(now)));
  if (Engine::Get<Presses>().IsDoubleTap() && IsOtherPrice(before, now, *this)) return;
  if (last.due && IsSamePress(before, now)) return;
  last.due.Start();
  send();
}
