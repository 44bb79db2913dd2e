/*
 * Books payments and tracks what they buy. Player::Pay first offers a typed payment to the
 * registered Sale calls, then adds its diamonds to Charge, and only after that tells the client
 * and the listeners, who can read the new totals. Packs and Investment keep the state of bought
 * awards for features, which call BeginDay or Renew when the day may have changed. Diamonds spent
 * are counted per day through Claims.
 */
#include "realm/charge.h"

#include "core/common_const.h"
#include "core/require.h"
#include "engine/base/guard.h"
#include "net/messages/total_charge.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/claims.h"
#include "realm/people.h"
#include "realm/sale.h"
#include "realm/world.h"

int64_t Charge::Today(Player& player) const {
  const auto found = days.find(player.Get<ServerCalendar>().Today());
  return found == days.end() ? 0 : found->second;
}

int Charge::CountDays(int64_t least, double first) const {
  // A day needs at least 1 diamond, even if `least` is 0. The day `first` itself is included.
  return int(std::count_if(days.lower_bound(first), days.end(),
                           [least](const auto& day) { return day.second >= std::max<int64_t>(least, 1); }));
}

void Packs::BeginDay(Player& player, const char* awards) {
  if (!player.Get<ServerCalendar>().IsNewDay(day)) return;
  states.Clear();
  // The map is emptied before the first award is given, so that none is paid out twice.
  for (const auto& [pack, row] : std::exchange(unclaimed, {})) GiveReward(player, row[awards]);
}

bool Packs::Buy(const Value& rows, const char* price, int money) {
  int pack = 0;
  // Packs are numbered by their place in `rows`, from 1. One that isn't Free is skipped, so with
  // two packs of the same price the second payment buys the second.
  for (const Value& row : rows)
    if (++pack; !states[pack] && row[price].Int() == int64_t(money) * COMMON_CONSTS::RMB_DIAMOND) {
      states.Set(pack, Paid);
      unclaimed[pack] = row;
      return true;
    }
  return false;
}

bool Packs::Claim(int pack) {
  if (states[pack] != Paid) return false;
  states.Set(pack, Claimed);
  unclaimed.erase(pack);
  return true;
}

uint32_t Packs::GetBits(State state) const {
  uint32_t bits = 0;
  // Packs 1 and 3 in that state give 2 + 8 = 10.
  for (int pack = 1; pack <= int(states.Count()); ++pack) bits |= uint32_t(states[pack] == state) << pack;
  return bits;
}

void Investment::Renew(Player& player, int64_t days) {
  // The day moves on only if its award was claimed on another date: day 3 claimed on Monday
  // becomes day 4 on Tuesday, or whenever this is next called. After the last day `claimed` stays
  // set, so Claim keeps returning false.
  if (!claimed || day >= days || claimed == player.Get<ServerCalendar>().Today()) return;
  ++day;
  claimed = 0;
}

bool Investment::Claim(Player& player) {
  if (!day || claimed) return false;
  claimed = player.Get<ServerCalendar>().Today();
  return true;
}

void GiveReward(Player& player, const Value& awards) {
  const auto sex = int64_t(player.attrs[OBJ_ATTR::ACTOR_SEX]),
             job = int64_t(player.attrs[OBJ_ATTR::ACTOR_PROF]) % 10;
  for (const Value& award : awards) {
    const int64_t only = award["job"].Int();  // 0: all professions
    if (award["sex"].Int(sex) == sex && (!only || only == job)) Give(player, award);
  }
}

static void TellTotal(Player& player) {
  SCTotalCharge total;
  total.diamonds = player.Get<Charge>().total;
  player.Send(total);
}

static std::vector<Sale::Call>& SaleCalls() {
  static std::vector<Sale::Call> calls;
  return calls;
}
Sale::Sale(Call call) { SaleCalls().push_back(call); }
bool Sale::Run(Player& player, int money, int type) {
  bool is_sold = false;
  // Once a call has sold something, the remaining ones are skipped, so a payment buys one offer.
  for (Call call : SaleCalls()) Guard([&] { is_sold = is_sold || call(player, money, type); });
  return is_sold;
}

void Player::Pay(int money, int type) {
  if (money <= 0) return;
  if (type && !Sale::Run(*this, money, type)) {  // an offer may end while it is being paid for
    Notice(*this, "所购商品已下架，已为你折算成钻石");
    type = 0;
  }
  if (type && type == GlobalTable("TokenCfg")["draw_type"].Int()) return;  // tokens count when they are spent
  const int64_t diamonds = int64_t(money) * COMMON_CONSTS::RMB_DIAMOND;
  Charge& charge = Get<Charge>();
  charge.total += diamonds;
  charge.days[Get<ServerCalendar>().Today()] += diamonds;
  // A sold offer counts towards the totals but adds no diamonds to the role.
  if (!type) SetAttr(OBJ_ATTR::ACTOR_DIAMOND, attrs[OBJ_ATTR::ACTOR_DIAMOND] + double(diamonds));
  TellTotal(*this);
  CountDeeds(*this, Deed::Pay, diamonds);
  TellPaid(money, type);
}

static const Answers payments = Answers().Enter(&TellTotal);

// --- spending ---

struct SpendingOfDay : Claims {};

int64_t GetSpentToday(Player& player) {
  auto& spending = player.Get<SpendingOfDay>();
  spending.BeginDay(player);
  return spending.Count(player, Deed::Spend);
}

static void TellSpent(Player& player) {
  SCSpentToday spent;
  spent.diamonds = GetSpentToday(player);
  player.Send(spent);
}

static const Answers spending = Answers().Day(&TellSpent);
static const WorldEvents purchases = WorldEvents().Did([](Player& player, const std::string& deed, int, int) {
  if (deed == Deed::Spend) TellSpent(player);
});
