/*
 * Presses rows of an Offer whose callbacks read local variables, so that changing a variable plays
 * the part of the server. An Offer notices such a change when OnChange is called, and the tests
 * then look at payments, row order or notices. What they check is mostly order in time: a press,
 * the answer to it, a new day, the page opening again.
 */
#include "ui/reward/offer.h"

#include "core/global_events.h"
#include "game/chongzhi/api.h"
#include "tests/game.h"

namespace {

using enum REWARD_STATE;

// Phones end the client while the pay page is open, and the server may need longer than the next start.
TEST(Offer, IsNotPaidTwiceUnaskedAfterANewStart) {
  Game g;
  g.Time(1.6e9);
  int paid = 0;
  // The stub counts the payment and reports no result, so the payment stays open.
  g.Stub(Chongzhi::Recharge, [&](int, int, auto) { ++paid; });
  REWARD_STATE state = NOT;
  // Builds a fresh Offer on the same state, as a new start of the client does.
  auto start = [&] {
    return New<Offer>(Offer::Config{.rows = [] { return Value::List({Value::NewTable()}); },
                                    .state = [&](int) { return state; },
                                    .claim = [](int) {},
                                    .price =
                                        [](int) {
                                          return Offer::Price{600, 21};
                                        }});
  };
  start()->Press(1);
  Own<Offer> offer = start();
  // The state is still NOT, so this change does not end the wait: the next press brings a notice
  // and no second payment.
  offer->OnChange();
  offer->Press(1);
  EXPECT_EQ(std::tuple(paid, g.Notices()), std::tuple(1, L("Common.PayWaits")));
  // After 31 seconds a press asks in a dialog instead of refusing, and Cancel leaves the count at
  // 1.
  g.Advance(31);
  offer->Press(1);
  g.Dialog().Cancel();
  EXPECT_EQ(paid, 1);

  // Once the offer has seen GOT the payment counts as answered, so the next sale pays without a
  // question.
  state = GOT;
  offer->OnChange();
  state = NOT;  // it is for sale again
  offer->Press(1);
  EXPECT_EQ(paid, 2);
  g.Time(1.6e9 + 86400);
  offer->Press(1);
  EXPECT_EQ(paid, 3) << "another day's pack";
}

// Otherwise a late press could pay for the row that has moved there.
TEST(Offer, RowsWithAPriceKeepTheirPlaceUntilThePageOpensAgain) {
  Game g;
  for (const bool costs : {false, true}) {
    std::vector<REWARD_STATE> states{ABLE, NOT, NOT};
    Offer::Config config{.rows =
                             [] {
                               return Value::List({1, 2, 3});
                             },
                         .state = [&](int row) { return states[size_t(row) - 1]; },
                         .claim = [](int) {}};
    if (costs) config.price = [](int row) { return Offer::Price{600 * row, 21}; };
    const auto offer = New<Offer>(std::move(config));
    const auto shown = [&] {
      std::string rows;
      for (const Value& row : offer->GetSorted()) rows += row["row"].Str();
      return rows;
    };
    // Claims row 1 and reports the change. Free rows are sorted at once and the claimed row sinks
    // to the end, 231; rows with a price stay at 123.
    const auto claim_first = [&] {
      offer->Press(1);
      states[0] = GOT;
      offer->OnChange();
      EXPECT_EQ(shown(), costs ? "123" : "231");
    };
    EXPECT_EQ(shown(), "123");
    claim_first();
    // Stands for the page opening again, when rows with a price may move too.
    offer->OnSeen();
    EXPECT_EQ(shown(), "231");

    // The new day by itself moves nothing, since row 1 still reads GOT.
    Object::Fire(OtherEventType::PASS_DAY);
    EXPECT_EQ(shown(), "231");
    states[0] = ABLE;  // the server resets it some time later
    // Here rows with a price are sorted as well, although OnSeen was not called again.
    offer->OnChange();
    EXPECT_EQ(shown(), "123");
    claim_first();
  }
}

// Its page closes then. Rows of the next day may be missing without that.
TEST(Offer, NamesTheAwardThatCompletesItButNoEarlierOne) {
  Game g;
  std::vector<REWARD_STATE> states{ABLE, NOT};
  bool is_full = false;  // the server refuses the award
  const auto offer =
      New<Offer>(Offer::Config{.rows = [&] { return Value::ListOf(std::vector<int>(states.size(), 1)); },
                               .state = [&](int row) { return states[size_t(row) - 1]; },
                               .claim =
                                   [&](int row) {
                                     if (!is_full) states[size_t(row) - 1] = GOT;
                                   },
                               .awards =
                                   [](int) {
                                     return Value::List({{{"type", 0}, {"id", 276}, {"count", 2}}});
                                   },
                               .done = "DoneInTheTest"});
  const auto claim = [&](int row) {
    offer->Press(row);
    offer->OnChange();
    return g.Notices();
  };
  EXPECT_EQ(claim(1), "");
  // Row 2 was still open when row 1 was claimed, so the vanishing rows must not be credited to row
  // 1.
  states.clear();
  offer->OnChange();
  EXPECT_EQ(g.Notices(), "");
  states = {GOT, ABLE};
  EXPECT_TRUE(claim(2).starts_with("获得")) << g.Notices();

  g.Advance(10);  // the notice goes
  states = {GOT, ABLE};
  is_full = true;
  // The refused press leaves row 2 at ABLE and brings no notice. When the rows vanish 60 seconds
  // later, that old press must not be named as the cause.
  EXPECT_EQ(claim(2), "");
  g.Advance(60);
  states.clear();
  offer->OnChange();
  EXPECT_EQ(g.Notices(), "");
}

}  // namespace
