/*
 * Turns the callbacks of an offer's Config into states, red dots, button texts, sorted lists and
 * the action of a press. Nearly all of it rests on State. A press claims, buys for a cost, pays a
 * price or leads elsewhere, and the answer comes back through OnChange, which clears stored
 * payments, refreshes and checks the `done` condition. Two things outlive a press: `claimed`, one
 * record shared by all offers, and the payment times on the device. OnSeen must run before a page
 * asks for GetSorted, or the page gets the old order.
 */
#include "ui/reward/offer.h"

#include <numeric>

#include "core/bit.h"
#include "core/format.h"
#include "core/global_func.h"
#include "core/language.h"
#include "core/status.h"
#include "core/time_util.h"
#include "engine/engine.h"
#include "engine/io/user_defaults.h"
#include "engine/scene/presses.h"
#include "game/bag/api.h"
#include "game/chongzhi/api.h"
#include "game/role/api.h"
#include "game/scene/api.h"
#include "ui/common/links.h"
#include "ui/cost/cost.h"
#include "ui/price.h"
#include "ui/runtime/game_cond_mgr.h"

using enum REWARD_STATE;

// Pack 1 is looked up as number 2 in both masks. Claimed is tested first, so a pack with both
// marks is GOT.
REWARD_STATE RewardMarks::GetState(int pack) const {
  return HasBit(uint32_t(claimed), pack + 1) ? GOT : HasBit(uint32_t(paid), pack + 1) ? ABLE : NOT;
}

void Offer::Init() {
  Listed::Init();
  // Red dots of rows with a cost depend on what the player owns, so they must follow its changes.
  if (config_.cost) FollowMoney();
  if (config_.done)
    GameCondMgr::Instance->ResgisterCheckFunc(
        config_.done, Tie([this](const Value& wanted) { return IsDone() == bool(wanted); }));
}

// --- its rows ---

REWARD_STATE Offer::State(int row) const {
  if (config_.state) return config_.state(row);
  // Without `state` and `left`, a row stays NOT forever.
  return config_.left && config_.left(row).count <= 0 ? GOT : NOT;
}

bool Offer::HasDot(int row) const {
  if (config_.dot) return config_.dot(row);
  const REWARD_STATE state = State(row);
  // Muting only silences rows for sale; a row to claim keeps its dot. A row with a price but no
  // cost gets none until it is ABLE.
  return state == ABLE || (state == NOT && config_.cost && !(config_.muted && config_.muted(row)) &&
                           Cost(config_.cost(row)).IsEnough());
}

bool Offer::HasAward() const {
  for (int row = 1, count = GetCount(); row <= count; ++row)
    if (HasDot(row)) return true;
  return false;
}

// LATER rows count as open, so an offer isn't done while a row waits for another day.
int Offer::GetFirstOpen() const {
  for (int row = 1, count = GetCount(); row <= count; ++row)
    if (State(row) != GOT) return row;
  return 0;
}

bool Offer::IsDone() const { return !GetFirstOpen(); }

Value Offer::GetAwards(int row) const {
  return ItemApi::GetMyAwards(config_.awards ? config_.awards(row) : Rows()[row]["awards"]);
}

Value Offer::GetBySex(const Value& two) {
  // An `id` at the top level means a single item rather than a pair.
  if (two["id"]) return two;
  const Value own = two[RoleApi::GetRoleSex() + 1];
  return own ? own : two[1];
}

std::string Offer::GetTitle(int row) const {
  if (const std::string title = config_.title ? config_.title(row) : ""; !title.empty()) return title;
  const Value first = GetAwards(row)[1];
  const int type = int(first["type"].Int());
  return ItemApi::GetItemConfig(type ? ItemApi::GetVirtualItemId(type) : int(first["id"].Int()))->name;
}

std::string Offer::GetButton(int row) const {
  const REWARD_STATE state = State(row);
  const std::string text = config_.button ? config_.button(row) : "";
  // The default price text appears only while the row is NOT, but a custom text with %d is filled
  // in whatever the state.
  if (config_.price && (text.empty() ? state == NOT : text.find("%d") != text.npos))
    return XUI::GetRechargeTest(GlobalFunc::GetRmbValue(config_.price(row).diamonds),
                                text.empty() ? "¥ %d" : text);
  if (!text.empty()) return text;
  // ABLE and LATER rows fall through to the general texts below.
  if (config_.cost && (state == NOT || state == GOT))
    return L(state == NOT ? "Common.CanPurchase" : "Common.SoldOut");
  return L(state == ABLE  ? "Common.LingQu"
           : state == GOT ? "Common.YiLingQu"
           : state == NOT ? "Common.Recharge"
                          : "Common.NotReached");
}

Value Offer::GetData(int row) { return {{"offer", Box(this)}, {"row", row}, {"cfg", Rows()[row]}}; }

Value Offer::GetInOrder() {
  Value list = Value::NewTable();
  for (int row = 1, count = GetCount(); row <= count; ++row) list.Push(GetData(row));
  return list;
}

Value Offer::GetSorted() {
  if (config_.in_order) return GetInOrder();
  const size_t count = size_t(GetCount());
  // Offers with a price or cost keep their order until the count changes, OnSeen clears it or a
  // new day begins; others are sorted on each call. States GOT, NOT, ABLE for rows 1 to 3 give the
  // order 3, 2, 1, and equal ranks stay in row order.
  if (order_.size() != count || is_new_day_ || !(config_.price || config_.cost)) {
    order_.resize(count);
    std::iota(order_.begin(), order_.end(), 1);
    std::ranges::stable_sort(order_, {}, [this](int row) {
      const REWARD_STATE state = State(row);
      return state == ABLE ? 0 : state == GOT ? 2 : 1;
    });
  }
  Value list = Value::NewTable();
  for (int row : order_) list.Push(GetData(row));
  return list;
}

// --- actions of the player ---

// The last award of an offer may close its page, so a notice names it.
static struct {
  Weak<Offer> of;
  int row = 0;
  Value awards;
  double time = 0;  // of the press
  int change = -1;  // something else has come to its place, see Presses
} claimed;

static std::string TakeClaimed() {
  std::string names;
  // The exchange empties the record, so a further OnChange can't announce the same awards again.
  for (const Value& award : std::exchange(claimed.awards, {}))
    names += (names.empty() ? "" : "、") + BagApi::GetConsumeName(award) + "x" + award["count"].Str("1");
  return names;
}

void Offer::Press(int row, const Node& button) {
  is_new_day_ = false;
  const REWARD_STATE state = State(row);
  if (state == ABLE) {
    // The awards are read before claiming, since afterwards the row may hold something else.
    claimed = {this, row, GetAwards(row), Status::NowTime};
    return config_.claim(row);
  }
  if (state == LATER && config_.refusal) return ErrorRemind(config_.refusal(row));
  if (state != NOT) return;
  if (config_.cost) return Buy(row, button);
  // Until now there may have been a free award.
  const auto& presses = Engine::Get<Presses>();
  // The window must have been noticed and, if an award was claimed earlier, also the change that
  // followed it.
  const bool is_noticed = presses.HasNoticedWindow() && (!claimed.of || presses.HasNoticed(claimed.change));
  // Repeated taps stop here for every kind of row, but an unnoticed window only stops those that
  // lead to a payment.
  if (presses.IsTappingOn(Presses::kNoticed) || (config_.price && !is_noticed)) return;
  if (config_.price) return Pay(row);
  if (!LeadOn(row, button)) Chongzhi::GoToRechargeView(false, "", !config_.is_first);
}

bool Offer::LeadOn(int row, const Node& button) const {
  if (config_.link)
    GlobalFunc::HandleLink(config_.link(row), button);
  else if (config_.go)
    config_.go(row);
  return config_.link || config_.go;
}

void Offer::Buy(int row, const Node& button) {
  const Cost cost(config_.cost(row));
  // Missing items lead to where the player gets them, if the offer names a way; missing diamonds
  // are left to Cost.
  if (!cost.IsEnough() && !cost.LacksDiamonds() && LeadOn(row, button)) return;
  const size_t goods = std::hash<std::string>()(
      GetTitle(row) + std::to_string(row));  // the next pack takes the row of the sold one
  cost.Send([&] { config_.claim(row); }, int64_t(goods));
}

void Offer::Mute(int row, bool on) {
  config_.mute(row, on);
  Flush();
}

void Offer::OnSeen() {
  // An empty order no longer matches the row count, so the next GetSorted sorts anew.
  order_.clear();
  is_new_day_ = false;
  if (config_.once) SetHasReminded(config_.remind);
}

// The device stores the time of a payment until the server has confirmed it, as phones may end the client while the payment page is open.
static std::string PaidKey(const Offer::Price& price, int row) {
  // The role is part of the key because several roles may play on one device.
  return Format("paid_%d_%d_%d_%d", {GameVoApi::GetMainRoleVo()["role_id"], price.type, price.diamonds, row});
}
static double GetPaid(const std::string& key) {
  const double paid = std::atof(Engine::Get<UserDefaults>().getText(key).c_str());
  // A payment at 23:50 no longer counts at 00:05.
  return paid < TimeUtil::NowDayTimeStart(GetServerTime()) ? 0 : paid;  // the rows may have changed
}

// The confirmation may take long. Until it has arrived, paying again would buy the row twice.
void Offer::Pay(int row) {
  constexpr double kPaymentTimeout = 30;
  const double paid = GetPaid(PaidKey(config_.price(row), row));
  if (!paid) return SendPay(row);
  // After a payment at second 1000, a press at 1020 is refused, and one at 1030 asks the player
  // first.
  if (GetServerTime() < paid + kPaymentTimeout) return ErrorRemind(L("Common.PayWaits"));
  ShowCommon(alert_, L("Common.PayAgain"), [this, row] {
    // The confirmation may arrive while the question is open, so the state is tested again.
    if (State(row) == NOT) SendPay(row);
  });
}

void Offer::SendPay(int row) {
  const Price price = config_.price(row);
  UserDefaults& device = Engine::Get<UserDefaults>();
  // The callback restores the earlier text instead of clearing it, so a previous payment that is
  // still unconfirmed keeps its time.
  const std::string key = PaidKey(price, row), before = device.getText(key);
  device.setText(key, std::to_string(int64_t(GetServerTime())));
  Chongzhi::Recharge(GlobalFunc::GetRmbValue(price.diamonds), price.type,
                     Tie([key, before] { Engine::Get<UserDefaults>().setText(key, before); }));
}

void Offer::OnNewDay() {
  // Set before OnChange, so that pages refreshed by it already sort anew.
  is_new_day_ = true;
  OnChange();
}

void Offer::OnChange() {
  // A row that is no longer NOT needs no protection against a second payment, so its stored time
  // is cleared.
  for (int row = 1, count = config_.price ? GetCount() : 0; row <= count; ++row)
    if (State(row) != NOT) Engine::Get<UserDefaults>().setText(PaidKey(config_.price(row), row), "");
  Flush();
  constexpr double kAnswer = 10;  // seconds: a refused award must not be announced when its row ends
  // The count is tested first, so State isn't asked about a row that is gone: after claiming row 3
  // of 3, a count of 2 is enough.
  const bool has_come = claimed.of.get() == this && (claimed.row > GetCount() || State(claimed.row) != ABLE),
             is_answer = Status::NowTime < claimed.time + kAnswer;
  const std::string names = has_come ? TakeClaimed() : "";
  if (!names.empty()) claimed.change = Engine::Get<Presses>().TellChange();
  if (!config_.done) return;
  // Only the award that completes the offer is announced. If the answer takes 12 seconds, its
  // names are dropped without a notice.
  if (!names.empty() && is_answer && IsDone()) FloatingTopRightText(Format("获得%s", {names}));
  CheckCondType(config_.done);
}
