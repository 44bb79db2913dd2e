/*
 * Turns a price into parts that hold the needed and the owned amount, and derives checks, texts
 * and a guarded request from them. The amounts are read once, in the constructor, so a Cost must
 * be built anew after the bag changes.
 */
#include "ui/equip/cost.h"

#include "core/global_func.h"
#include "core/language.h"
#include "core/status.h"
#include "game/bag/api.h"
#include "ui/equip/answer_due.h"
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
  // A price with a count of its own is a single item; otherwise it is walked as a list of items.
  if (price["count"])
    add(price);
  else
    for (const Value& item : price) add(item);
}

bool Cost::IsEnough() const {
  // An empty price counts as not enough, so Send refuses it.
  return !parts.empty() && std::all_of(parts.begin(), parts.end(), std::mem_fn(&Part::IsEnough));
}

std::string Cost::GetMissing() const {
  for (const Part& part : parts)
    if (!part.IsEnough()) return part.GetName();
  return "";
}

// No value if a missing part isn't sold, and 0 if nothing is missing. With 5 needed, 3 owned and
// 10 for each, it is (5 - 3) * 10 = 20.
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

void Cost::Send(const std::function<void()>& send) const {
  // Once it is paid the role has less, so the same price with the same purse is the press before.
  static std::string last;
  static double sent_at = -AnswerDue::kMost;
  if (!IsEnough()) return SysMsgCtrl::Instance->ErrorRemind(L("Equip.Lack", {GetMissing()}));
  const std::string now = GetText();
  // The first comparison of times lets the press through if the clock has gone back behind
  // sent_at.
  if (now == last && Status::NowTime >= sent_at && Status::NowTime < sent_at + AnswerDue::kMost) return;
  last = now;
  sent_at = Status::NowTime;
  send();
}
