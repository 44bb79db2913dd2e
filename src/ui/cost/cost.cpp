#include "ui/cost/cost.h"

#include "core/common_const.h"
#include "core/global_func.h"
#include "core/language.h"
#include "core/process.h"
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

std::string Cost::GetMissing() const {
  for (const Part& part : parts)
    if (!part.IsEnough()) return part.GetName();
  return "";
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

void Cost::Get() const {
  using namespace tagAwardType;
  const auto missing = std::find_if_not(parts.begin(), parts.end(), std::mem_fn(&Part::IsEnough));
  if (missing == parts.end()) return;
  const int type = int(missing->item["type"].Int());
  if (!missing->item["name"] && (type == qatZS || type == qatBindZS)) {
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

void Cost::Send(const std::function<void()>& send) const {
  if (!IsEnough()) return SysMsgCtrl::Instance->ErrorRemind(L("Equip.Lack", {GetMissing()}));
  // Once it is paid the role has less, so the same price with the same purse is the press before.
  auto& last = CommonCtrl::Instance->last_price;
  const std::string now = GetText();
  if (now == last.text && last.due) return;
  last.text = now;
  last.due.Start();
  send();
}
