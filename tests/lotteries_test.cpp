/*
 * Plays each registered lottery in each of several ways and compares what the player owns before
 * and after with the prizes on the wheel. Lotteries register themselves when their static objects
 * are built. For each pair the test lets the player earn draws, builds a Round, and Play runs the
 * way and checks the gain. Then Play repeats the client's requests, except draws, and checks the
 * gain against the same beginning. All rounds share one game and one player, so the events must
 * begin anew between them.
 */
#include "tests/lotteries.h"

#include "realm/bag.h"
#include "realm/calendar.h"
#include "tests/event_pages.h"
#include "ui/reward/offer.h"
#include "ui/wheel/lottery.h"

// The list is built at the first call, because static objects of different files register in no
// fixed order.
std::vector<const PlayedLottery*>& PlayedLottery::All() {
  static std::vector<const PlayedLottery*> all;
  return all;
}

PlayedLottery::PlayedLottery(const char* view, std::function<void(Player&)> earns, std::vector<Value> prices,
                             Points points)
    : view(view), earns(std::move(earns)), prices(std::move(prices)), points(std::move(points)) {
  // The list keeps the address, so a lottery must live as long as the tests run.
  All().push_back(this);
}

namespace {

// A type becomes a negative key, so it can't meet an item's id: type 3 gives -3, while type 0 with
// id 3 gives 3.
int64_t KeyOf(const Value& award) {  // key in Owned
  return award["type"].Int() ? -award["type"].Int() : award["id"].Int();
}

// The order of the members matters: the lottery is found by the view of played, and the pool is
// read from the lottery.
struct Round {
  Game& g;
  Player& player;
  const PlayedLottery& played;
  Lottery& lottery = *Lottery::OfView(played.view);
  std::vector<Value> pool = GetPool();  // midnight may change it

  const Lottery::Config& Config() const { return lottery.GetConfig(); }
  void Open() const { g.Open(played.view); }
  void Close() const { Feature::CloseViewByDef(ViewKey(played.view)->GetRoot()); }
  std::vector<Value> GetPool() const {
    std::vector<Value> all;
    for (int cell = 1; cell <= lottery.GetCells(); ++cell) all.push_back(lottery.GetPrize(cell));
    return all;
  }
  // Takes at least two steps, as the lottery may not run yet while the result is on its way, and
  // at most 60, which is 30 on the clock. One more step follows after the end.
  void Finish() const {
    constexpr double kStep = 0.5;
    for (int i = 0; i < 60 && (i < 2 || lottery.IsRunning()); ++i) g.Advance(kStep);
    EXPECT_FALSE(lottery.IsRunning());
    g.Advance(kStep);
  }

  Owned GetOwned() const {
    // The colons reach the free function, which this method's name hides.
    Owned owned = ::GetOwned(player);
    if (played.points) owned.insert(played.points());
    return owned;
  }
  // Takes one prize out of the gain and asks whether the rest is the sum of one prize less; if
  // not, it tries the next. A gain of 5 with prizes of 2 and 3: after 2 and 2 there is 1 left,
  // which fails, after 2 and 3 nothing, which fits. A prize may come twice.
  bool IsSumOf(const Owned& gain, int prizes) const {
    const bool is_empty = std::ranges::all_of(gain, [](const auto& one) { return one.second == 0; });
    // With no prizes left each count must be 0, so an item that was lost fails too.
    if (!prizes || is_empty) return !prizes && is_empty;
    for (const Value& prize : pool) {
      Owned rest = gain;
      if (prize && (rest[KeyOf(prize)] -= prize["count"].Int()) >= 0 && IsSumOf(rest, prizes - 1))
        return true;
    }
    return false;
  }
};

// An event between a draw and its end.
struct Way {
  const char* name;
  // A plain function pointer, so the ways capture nothing and get their round as an argument.
  void (*plays)(Round& round);
  bool is_overnight = false;  // a new day brings new draws
};
const Way kWays[] = {
    {"the pointer runs to its end",
     [](Round& round) {
       round.Open();
       round.lottery.Draw();
       round.Finish();
     }},
    {"it is skipped",
     [](Round& round) {
       round.lottery.skips = true;
       round.Open();
       round.lottery.Draw();
       round.Finish();
       // The lottery outlives the round, and would skip in the following ways too.
       round.lottery.skips = false;
     }},
    {"the page closes while it runs",
     [](Round& round) {
       round.Open();
       round.lottery.Draw();
       round.g.Advance(0.3);
       round.Close();
     }},
    {"the page has closed before the result",
     [](Round& round) {
       round.Open();
       round.lottery.Draw();
       round.Close();
     }},
    {"two results at once",
     [](Round& round) {
       round.Open();
       // Calls the config's draw directly, so that both requests go out before the clock moves.
       round.Config().draw();
       round.Config().draw();
       round.Finish();
     }},
    {"the link is lost before the claim",
     [](Round& round) {
       auto& sent = round.g.net.sent;
       const size_t before = sent.size();
       round.Config().draw();
       // A copy, since the next line removes the message from the list. The server then gets it by
       // hand, and the second cut drops what the client sent in answer.
       const auto [type, body] = sent.back();
       sent.resize(before);
       round.player.Recv(type, body);
       sent.resize(before);
       round.player.Leave();
       round.player.Enter();
     }},
    {"midnight comes while the pointer runs",
     [](Round& round) {
       round.Open();
       round.lottery.Draw();
       round.g.Advance(0.3);
       BeginNextDay(round.g, round.player);
       round.Finish();
     },
     true},
};

// A month later all events begin anew.
void BeginAnew(Game& g, Player& player) {
  constexpr int kDay = 36;  // always the same, or the nights in the tests would shift the months
  auto& calendar = player.Get<ServerCalendar>();
  // With the day that BeginNextDay adds this makes 30 days.
  calendar.ahead += 29 * 86400;
  calendar.SetOpenDays(kDay);
  calendar.SetMergedDays(2);
  BeginNextDay(g, player);
}

void Play(const Way& way, Round round) {
  const auto& [g, player, played, lottery, pool] = round;
  // Draws that cost something aren't counted here; their prices tell how many there were.
  const auto count_draws = [&] { return played.prices.empty() ? round.Config().draws() : 0; };
  const int draws = count_draws();
  Owned before = round.GetOwned();
  const size_t first = g.net.sent.size();
  way.plays(round);
  round.Close();
  g.Advance(1);

  // Both calls compare with the same beginning, so a prize that is paid again by the repeated
  // requests shows in the second.
  const auto expect = [&](const char* when) {
    Owned gain = round.GetOwned();
    for (const auto& [item, count] : before) gain[item] -= count;
    std::string had;
    for (const auto& [item, count] : gain)
      if (count) had += std::to_string(item) + " x " + std::to_string(count) + ", ";
    // Two draws before and none after give 2. Overnight the count is filled again and says
    // nothing, so one draw is expected.
    int taken = !played.prices.empty() ? 0 : way.is_overnight ? 1 : draws - count_draws();
    bool is_right = taken > 0 && round.IsSumOf(gain, taken);
    // Gives the prices back one by one: after the first the gain must be one prize, or after the
    // second two. Once it fits, taken stays as it is.
    for (const Value& price : played.prices) {
      gain[KeyOf(price)] += price["count"].Int();
      is_right = is_right || round.IsSumOf(gain, ++taken);
    }
    EXPECT_TRUE(is_right) << when << ": " << taken << " draws at the most brought " << had;
  };
  expect("then");
  // Draws only to learn the type of the request, and takes it back before the clock moves.
  round.Config().draw();
  const int draw = g.net.sent.back().first;
  g.net.sent.pop_back();
  // A copy, because the list can grow while the server answers.
  const std::vector requests(g.net.sent.begin() + std::ptrdiff_t(first), g.net.sent.end());
  for (const auto& [type, body] : requests)
    if (type != draw) player.Recv(type, body);
  g.Advance(0.5);
  expect("claimed again");
}

TEST(EventPages, LotteriesPayEachDrawOnceAndTakeItsPriceOnce) {
  if (PlayedLottery::All().empty()) return;
  Game g{GetEventModules()};
  Player& player = g.UseRealm();
  player.Get<Bag>().cells = 2000;
  g.Advance(2);
  for (const Way& way : kWays)
    for (const PlayedLottery* played : PlayedLottery::All()) {
      SCOPED_TRACE(std::string(played->view) + ", " + way.name);
      // An overnight way moves the calendar itself, so there each lottery needs a new beginning;
      // otherwise one for each way is enough.
      if (way.is_overnight || played == PlayedLottery::All().front()) BeginAnew(g, player);
      played->earns(player);
      for (int tier = 1; tier <= 6; ++tier)  // claims the day's recharge awards, or midnight would bring them
        player.Recv(MsgType(ProtocolIDConst::Misc, 88), Body(UChar(tier)).Bytes());
      g.Advance(1);
      Play(way, {g, player, *played});
    }
}

}  // namespace
