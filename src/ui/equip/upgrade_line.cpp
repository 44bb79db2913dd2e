/*
 * Finds out which upgrades of a line can be done, keeps its reminder up to date, and sends the
 * player's choice. GetNext supplies the upgrades of a slot; the reminder asks them slot by slot,
 * and records what it reads from the bag so that only changes to that start a new check. Do tests
 * conditions, price and hasty presses before Send, which keeps the request in due_ and its slot in
 * due_slots_.
 */
#include "ui/equip/upgrade_line.h"

#include "core/global_events.h"
#include "core/language.h"
#include "core/process.h"
#include "engine/engine.h"
#include "engine/scene/presses.h"
#include "game/bag/api.h"
#include "game/role/api.h"
#include "ui/common/links.h"
#include "ui/cost/cost.h"
#include "ui/runtime/line_reminds.h"
#include "ui/step_pool.h"
#include "ui/view_events.h"

Upgrade Upgrade::OfLevel(const Value& cfg, int level) {
  const Value levels = cfg["allLev"], next = levels[level + 1];
  Upgrade up{.slot = 1, .level = level + 1};
  // Level 0 has no attributes, so those of level 1 are multiplied by 0: the page can show the same
  // rows, starting from zero.
  up.attrs = level > 0 ? levels[level]["props"] : CommonDataManagerApi::MulAtt(levels[1]["props"], 0);
  up.next_attrs = next["props"];
  up.price = next["consume"];
  // Tables without `consume` name one item for all levels and a count for each. At the top level
  // there is no next row, and the price stays nil.
  if (next && !up.price)
    up.price = Value::List({{{"type", 0}, {"id", cfg["nItemId"]}, {"count", next["needCount"]}}});
  up.diamonds = int(cfg["needZs"].Int());
  return up;
}

bool Upgrade::CanDo() const { return lack.empty() && Cost(price).IsEnough(); }

bool Upgrade::MakesMaterial() const { return to && ItemApi::GetItemConfig(to->item_id)->dup > 1; }

// The scarcest part decides: 25 of 10 and 9 of 3 allow 2 and 3 times, so 2. Without any part to
// pay, the result is the largest int.
int Upgrade::GetMost() const {
  int64_t most = std::numeric_limits<int>::max();
  for (const Cost::Part& part : Cost(price).parts)
    if (part.need > 0) most = std::min(most, part.have / part.need);
  return int(most);
}

Upgrade Upgrade::Times(int number) const {
  Upgrade all = *this;
  all.count = number;
  // The copy is needed because raise writes into the table it gets, which would change the price
  // of this upgrade too.
  all.price = price.Copy();
  auto raise = [number](Value part) { part.Set("count", part["count"].Int() * number); };
  if (all.price["count"])
    raise(all.price);
  else
    for (const Value& part : all.price) raise(part);
  return all;
}

void Upgrade::ShowWays(Node anchor) const {
  const Value link = way.IsTable() ? Value{{"wayList", {{"lvIndex", way}}}} : Value{{"way", way}};
  GlobalFunc::HandleLink(link, anchor, {}, 100, 25, merges ? Value{{"cCount", merges}} : Value());
}

UpgradeLine::UpgradeLine(Config config) : config_(std::move(config)) {}

void UpgradeLine::Init() {
  Listed::Init();
  LineReminds::Add(
      this, config_.remind, config_.cond,
      [this] {
        const BagApi::BagReads::Watch watch(reads_);
        return CanDo();
      },
      config_.views);
  OnBagChange([this](const std::shared_ptr<BagApi::BagChangeNotice>& notice) {
    if (reads_.IsTouched(*notice)) DoRemindDelayTime(config_.remind);
  });
  const auto check = [this] { DoRemindDelayTime(config_.remind); };  // conditions of some upgrades
  OnRoleAttr({OBJ_ATTR::CREATURE_LEVEL, OBJ_ATTR::ACTOR_CIRCLE}, check);
  Bind({OtherEventType::OPEN_DAY_CHANGE, OtherEventType::COMBINED_DAY_CHANGE}, check);
  Bind(ViewEventType::LOAD, [this](const std::string& view) {
    if (!slots_read_ && IsIn(view)) StepPool::Instance->AddStep(this);
  });
}

void UpgradeLine::Step() {
  // One slot is read in each step. With 3 slots the fourth step only sets the counter back to 0,
  // so a later load can start again.
  if (slots_read_ == config_.count) return void(slots_read_ = 0);
  GetNext(++slots_read_);
  StepPool::Instance->AddStep(this);
}

bool UpgradeLine::IsIn(const std::string& view) const {
  return std::ranges::find(config_.views, view) != config_.views.end();
}

bool UpgradeLine::CanDo(int slot) const {
  const std::vector<Upgrade> next = GetNext(slot);
  return std::ranges::any_of(next, &Upgrade::Reminds);
}

bool UpgradeLine::CanDo() const {
  for (int slot = 1; slot <= config_.count; ++slot)
    if (CanDo(slot)) return true;
  return false;
}

void UpgradeLine::Do(const Upgrade& up, bool diamonds) {
  if (due_.IsOpen() || up.IsTop()) return;
  if (!up.lack.empty()) return ErrorRemind(up.lack);
  const Cost price(up.price);
  if (!price.IsEnough() && up.sends_anyway) {
    ErrorRemind(L("Equip.Lack", {price.GetMissing()}));
  } else if (!price.IsEnough()) {
    const auto lacks = price.GetDiamonds(up.diamonds);
    // Diamonds can fill the gap only if the upgrade has a price in them and the missing parts can
    // be bought; the player must also have agreed.
    const bool sells = up.diamonds && lacks;
    if (!diamonds || !sells)
      return ErrorRemind(L(sells ? "Equip.LackUnlessBought" : "Equip.Lack", {price.GetMissing()}));
    if (*lacks > RoleApi::GetAllDiamond()) return ErrorRemind(L("Equip.Lack", {"钻石"}));
  }
  // The page may still show the last level. If its price can be paid, the player hasn't agreed to diamonds for the next one.
  const bool buys = diamonds && !price.IsEnough();
  // IsRepeated notes the upgrade as made, so it must come last, when nothing else can stop the
  // request.
  if (IsRead(up, buys) && !IsRepeated(up)) Send(up, buys);
}

void UpgradeLine::PutOn(const Upgrade& up) {
  // Unlike Do, this may send while other slots still wait for their answers; only the same slot is
  // held back.
  const bool is_asked = due_.IsOpen() && due_slots_.contains(up.slot);
  if (!up.from && !is_asked) Send(up, false);
}

void UpgradeLine::Send(const Upgrade& up, bool buys) {
  // Slots gather while requests are open, and are forgotten at the first request after that.
  if (!due_.IsOpen()) due_slots_.clear();
  due_slots_.insert(up.slot);
  due_.Watch([&] { config_.send(up, buys); });
}

bool UpgradeLine::IsRead(const Upgrade& up, bool buys) {
  // After an activation the same button may pay for the first star.
  const bool is_same_kind = (config_.raises ? up.level > 2 : up.MakesMaterial()) && (bought_ || !buys);
  const bool is_for_good =
      !config_.raises && !up.MakesMaterial();  // it takes a piece, or replaces attributes
  const auto& presses = Engine::Get<Presses>();
  if (!is_same_kind && (is_for_good ? presses.IsTappingOn() : presses.IsTappingOn(Presses::kNoticed)))
    return false;
  bought_ = buys;
  return true;
}

bool UpgradeLine::IsRepeated(const Upgrade& up) {
  if (config_.raises || !up.to || up.MakesMaterial()) return false;
  const std::array<int, 4> made{up.slot, up.row, up.level, int(up.to->item_id)};
  // A dropped repeat doesn't renew the time, so the same upgrade gets through once the span since
  // the first has passed, unless it is a double tap.
  if (made == made_ && (Engine::Get<Presses>().IsDoubleTap() || NOW_TIME < made_at_ + Presses::kNoticed))
    return true;
  made_ = made;
  made_at_ = NOW_TIME;
  return false;
}

void UpgradeLine::OnChange() {
  if (config_.remind) DoRemindDelayTime(config_.remind);
  for (const std::string& view : config_.views) FlushOpenByDef(view, 0, "result");
}
