/*
 * Plays the stores as a player would: a test sets the money or stage, opens a page, presses its
 * buttons and compares the texts, the bag and the requests sent. Where UseRealm is called, a
 * simulated realm answers the purchases; elsewhere the test feeds the client messages with Recv or
 * attributes with Role. Time passes only through the helpers of Game, so the pauses between taps
 * and answers are chosen exactly. The tests at the end that don't use the fixture need other
 * controllers, another day or a second client.
 */
#include "engine/scene/touch.h"
#include "game/bag/bag_ctrl.h"
#include "game/bag/bag_data.h"
#include "game/bag/item_data.h"
#include "game/chongzhi/api.h"
#include "game/dream/api.h"
#include "game/shop/api.h"
#include "game/shop/commands.h"
#include "game/shop/shop_cc.h"
#include "game/tip/api.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "tests/earned.h"
#include "tests/game.h"
#include "tests/second_client.h"
#include "ui/api.h"
#include "ui/common/links.h"
#include "ui/cost/cost.h"

using enum OBJ_ATTR::Key;

namespace {

const Earned honour{Owns({{"type", tagAwardType::qatHonor}, {"count", 6000}}), ShopCmd::kBuyForHonour, 1, 1};
const Earned mystical{&IsRich, ShopCmd::kBuyMystical, 1};

// Asks the client's own list, the one the pages are filled from, so the choice of goods can be
// checked without opening a window.
bool Sells(int shop_type, int64_t id) {
  for (const Value& goods : ShopApi::GetShowListByType(shop_type))
    if (goods["id"] == id) return true;
  return false;
}

// A fixture is built anew for each test, so money, limits and open windows don't carry over.
struct Shop : testing::Test {
  Game g{{"BagCtrl", "PkCtrl", "ShopCtrl", "TipCtrl"}};
};

TEST_F(Shop, SellsTheChosenNumberOfGoods) {
  Player& player = g.UseRealm();
  player.SetAttr(ACTOR_DIAMOND, 70);
  player.SetAttr(ACTOR_BIND_DIAMOND, 130);
  g.Open("Shop#ZS");
  g.Click(g.Row("ph_list", 2));  // ten stones for 90
  // The window adds both kinds of diamonds: 70 and 130 make 200.
  EXPECT_NE(g.Text("richCost").find("拥有钻石：200"), std::string::npos) << g.Text("richCost");
  g.Click("btn_plus");
  g.Click("btn_max");
  // Two lots cost 180 of the 200, and a third would need 270. The number was already 2 after
  // btn_plus, so btn_max must not go past it.
  EXPECT_EQ(g.Text("lbl_num"), "2");  // there is no money for more
  const int64_t before = g.Count(276);
  g.Press("btn_OK");
  EXPECT_EQ(g.Count(276), before + 20);
  // 200 less 180 leaves 20 over both kinds together. The 70 or the 130 alone could not have paid
  // the 180.
  EXPECT_EQ(player.attrs[ACTOR_DIAMOND] + player.attrs[ACTOR_BIND_DIAMOND],
            20);  // unbound ones pay, too
  EXPECT_EQ(g.Text("lbl_num"), "1");
  // The number is back at 1, but a lot costs 90 and 20 are left, so this press brings only the
  // notice.
  g.Press("btn_OK");
  EXPECT_EQ(g.Count(276), before + 20);
  EXPECT_EQ(g.Notices(), L("Shop.Tip6", {L("Common.BindDiamond")}));

  player.SetAttr(ACTOR_DIAMOND, 1e6);
  // 10000 lots at 90 cost 900000 of the million, and ten stones in each make the 100000 expected
  // below.
  ShopApi::BuyItemFromStore(30002, 10000);  // the keypad takes as many as there is money for
  g.Advance(1);
  EXPECT_EQ(g.Count(276), before + 20 + 100000);
}

// Another message isn't the answer to the purchase.
TEST_F(Shop, ASecondPressWaitsForTheAnswerEvenIfLootComes) {
  g.Role(ACTOR_BIND_GOLD, 1000000);
  g.Open("Shop#YB");
  g.is_slow = true;
  g.Press("btn_OK");
  // The change of money comes while the answer is still held back. If the page took it for the
  // answer, the next press would send a second request.
  g.Role(ACTOR_BIND_GOLD, 1000001);
  g.Press("btn_OK");
  EXPECT_EQ(g.SentCount(ProtocolIDConst::Shop, 1), 1);
  g.is_slow = false;
  g.Advance(0.1);
  // The answer has had time to arrive, so this press counts again and brings the requests to 2.
  g.Press("btn_OK");
  EXPECT_EQ(g.SentCount(ProtocolIDConst::Shop, 1), 2);
}

TEST_F(Shop, SellsALineOneAfterAnother) {
  Player& player = g.UseRealm();
  player.SetAttr(ACTOR_BIND_GOLD, 1000000);
  ShopApi::BuyItemFromStore(40002, 1);  // refused, as it is the second
  g.Advance(0.5);
  // The client gets its state again after the refusal. Had the refused purchase counted, the first
  // row below would not start at 1793.
  player.BeginDay();
  g.Advance(0.5);
  g.Open("Shop#YB");
  // The second goods take the place of the first in the same row once those are bought. The
  // highest number stays 1 in spite of the money, as each is sold once.
  for (int64_t item : {1793, 1794}) {
    EXPECT_EQ(g.Item(g.Row("ph_list", 1)), item);
    g.Click("btn_max");
    EXPECT_EQ(g.Text("lbl_num"), "1");
    g.Press("btn_OK");
    EXPECT_EQ(g.Count(int(item)), 1);
  }
  g.Recv(ProtocolIDConst::Shop, 9, UChar(1), UChar(1), Int(40026));
  EXPECT_FALSE(Sells(SHOP_TYPE::YB, 40026));  // that was the last
}

// The number is 1 again, so the first tap meets another price.
TEST_F(Shop, OneMoreAfterSeveralTakesTwoTaps) {
  g.UseRealm().SetAttr(ACTOR_DIAMOND, 10000);
  g.Open("Shop#ZS");
  g.Click("btn_plus");
  g.Click("btn_OK");
  // The first tap leaves the count at 1, from the purchase of two. The second, 0.4 later, is sent
  // and makes it 2.
  for (int sent : {1, 2}) {
    g.Advance(0.4);
    g.Tap(g.N("btn_OK"));
    EXPECT_EQ(g.SentCount(ProtocolIDConst::Shop, 1), sent);
  }
}

// They are selected once the first ones are sold out, and cost far more.
TEST_F(Shop, ADoubleTapDoesNotBuyTheNextGoods) {
  // Enough money for the next goods as well, so a lack of it can't be what stops the taps.
  g.UseRealm().SetAttr(ACTOR_BIND_GOLD, 1e8);
  g.Open("Shop#YB");
  // The first number is how long the answer is held back, the second the time between taps. With
  // 0.7 and 0.4 the taps come at 1.1, 1.5, 1.9, 2.3 and 2.7 after the purchase, and none of them
  // may buy.
  for (auto [answered_after, beat] : {std::pair(0.1, 0.4), {0.7, 0.4}, {0.1, 0.8}, {1.1, 0.4}}) {
    const int sent = g.SentCount(ProtocolIDConst::Shop, 1);
    g.is_slow = true;
    g.Click("btn_OK");
    g.Advance(answered_after);
    g.is_slow = false;
    for (int i = 0; i < 5; ++i) g.Advance(beat), g.Tap(g.N("btn_OK"));
    // Gives a wrongly accepted tap time to be sent before the count is taken.
    g.Advance(0.5);
    EXPECT_EQ(g.SentCount(ProtocolIDConst::Shop, 1), sent + 1) << answered_after << " " << beat;
  }
}

TEST_F(Shop, ChosenGoodsAreBoughtThoughAnIgnoredPressIsRepeated) {
  g.UseRealm().SetAttr(ACTOR_DIAMOND, 10000);
  g.Open("Shop#ZS");
  g.Press("btn_OK");
  // Other goods are chosen by hand after a purchase, so buying them is intended and the pause has
  // to end at some point.
  g.Click(g.Row("ph_list", 3));
  g.Click("ph_cell");
  for (int i = 0; i < 6; ++i) g.Advance(0.4), g.Tap(g.N("btn_OK"));  // the first one closes the tip
  // One request is from the first press, so a second must come from the taps. If each ignored tap
  // started the pause anew, steady tapping every 0.4 could hold it up for good.
  EXPECT_GT(g.SentCount(ProtocolIDConst::Shop, 1), 1);
}

TEST_F(Shop, LimitsPurchasesPerDay) {
  // A limit of 99 comes from the tables, as no message has been received yet. Goods without a
  // daily limit give nullopt, which is not the same as 0 left.
  EXPECT_EQ(ShopApi::GetLimitCount(40017), 99);
  EXPECT_EQ(ShopApi::GetLimitCount(30002), std::nullopt);
  EXPECT_EQ(ShopApi::GetLimitCount(50001), std::nullopt);
  g.Role(ACTOR_GOLD, 1000000);
  // Two entries of goods and the number left: none of 40017 and seven of 40018.
  g.Recv(ProtocolIDConst::Shop, 8, UShort(2), Int(40017), UShort(0), Int(40018), UShort(7));
  g.Open("Shop#YB");
  constexpr int kKeys = 4151;  // without a limit
  // Walks down to the one item without a limit, the only row whose text has to be empty. The bound
  // of 30 rows ends the loop if that item never turns up.
  for (int row = 1, item = 0; item != kKeys && row < 30; ++row) {
    const Node goods = g.Row("ph_list", row);
    item = g.Item(goods);
    EXPECT_EQ(g.Text(goods["richLimit"]).empty(), item == kKeys) << item;
  }
  // Row 4 holds the goods with seven left, so the limit and not the million sets the highest
  // number.
  g.Click(g.Row("ph_list", 4));
  g.Click("btn_max");
  EXPECT_EQ(g.Text("lbl_num"), "7");
  // Row 3 holds the goods with none left. The client refuses them itself, and no request may go
  // out.
  g.Click(g.Row("ph_list", 3));
  g.Press("btn_OK");
  EXPECT_EQ(g.Notices(), L("Shop.Tip5"));
  EXPECT_EQ(g.SentCount(ProtocolIDConst::Shop, 1), 0);
}

TEST_F(Shop, DailyLimitsAreResetEachDay) {
  Player& player = g.UseRealm();
  auto next_day = [&] {
    // The calendar has to move on by the 86400 seconds of a day before BeginDay, or the realm
    // would begin the same day again and keep the limits.
    player.Get<ServerCalendar>().ahead += 86400;
    player.BeginDay();
    g.Advance(0.5);
  };
  player.SetAttr(ACTOR_BIND_GOLD, 2000000);
  player.SetAttr(ACTOR_JUNGONG, 1000);
  for (int day = 1; day <= 2; ++day) {
    constexpr int kDaily = 6, kOnce = 2;                              // goods of the royal city
    // The first request takes both pieces of the day and the second is refused. Ten items in each
    // piece make 20 a day, so 40 on the second day.
    for (int i = 0; i < 2; ++i) ShopApi::BuyItemFromStore(40021, 2);  // the daily limit
    for (int goods : {kDaily, kOnce}) ShopApi::BuyItemFromKingCityStore(goods, 1);
    g.Advance(0.5);
    EXPECT_EQ(g.Count(2095), day * 20);
    EXPECT_EQ(ShopApi::GetLimitCount(40021), 0);
    EXPECT_EQ(ShopApi::GetKingCityBuyNum(kDaily), 1);
    next_day();
    EXPECT_EQ(ShopApi::GetLimitCount(40021), 2);
    EXPECT_EQ(ShopApi::GetKingCityBuyNum(kDaily), 0);
    // Goods sold once stay bought after the change of day, while the daily ones are back at 0. On
    // the second day the request for them is therefore refused.
    EXPECT_EQ(ShopApi::GetKingCityBuyNum(kOnce), 1);
  }
}

// A restarted client knows only the tables.
TEST_F(Shop, SendsTheLimitsToARestartedClient) {
  Player& player = g.UseRealm();
  player.SetAttr(ACTOR_BIND_GOLD, 1000000);
  for (int64_t goods : {40001, 40021}) ShopApi::BuyItemFromStore(goods, 1);
  g.Advance(0.5);
  // These two messages put the client back to what a restart would leave: both pieces of 40021
  // unsold and nothing bought in the line. The realm still knows of one purchase in each.
  g.Recv(ProtocolIDConst::Shop, 8, UShort(1), Int(40021), UShort(2));
  g.Recv(ProtocolIDConst::Shop, 9, UChar(1), UChar(1), Int(0));
  player.BeginDay();  // a login on the same day
  g.Advance(0.5);
  // One of the two pieces was bought before, so the realm's own state has replaced the 2. Goods
  // 40002 are on sale because 40001 were bought.
  EXPECT_EQ(ShopApi::GetLimitCount(40021), 1);
  EXPECT_TRUE(Sells(SHOP_TYPE::YB, 40002));
}

TEST_F(Shop, AllGoodsForDiamondsArrive) {
  Player& player = g.UseRealm();
  player.SetAttr(ACTOR_DIAMOND, 1e6);
  for (const Value& goods : ShopCC::Instance->GetShopCfgByType(SHOP_TYPE::ZS)["items"]) {
    const int item = int(goods["item"].Int());
    // Counted anew for each goods, since several of them may hold the same item.
    const int64_t had = g.Count(item);
    ShopApi::BuyItemFromStore(goods["id"].Int(), 1);
    g.Advance(0.1);
    EXPECT_EQ(g.Count(item), had + goods["count"].Int()) << item;
  }
}

TEST(ShopGoods, ChangeAsTheServerGrowsOlder) {
  struct Case {
    // The age of the server in days, the days since its last merger and the number of mergers.
    int open, merged, merges, shop_type;
    std::vector<int64_t> shown, hidden;
  };
  using namespace SHOP_TYPE;
  // The rows with 29 and 30 days after the fourth merger stand on both sides of a limit: 30016
  // gives way to 30021 on day 30. After a fifth merger 30021 is there from the first day, and the
  // royal city sells from the third merger on.
  const Case cases[] = {
      {6, 0, 0, YB, {40001, 40016, 40020, 40021}, {40002, 40022, 40025, 40026, 40027, 40028}},
      {12, 0, 0, ZS, {30001, 30017}, {30016, 30018, 30019, 30021}},
      {99, 29, 4, ZS, {30016}, {30021}},
      {99, 30, 4, ZS, {30021}, {}},
      {99, 1, 5, ZS, {30021}, {}},
      {99, 0, 0, GX, {60001, 60010}, {60000, 60015, 60029}},
      {99, 1, 1, GX, {60015}, {60001, 60009}},
      {99, 1, 2, KingCity, {}, {1, 10}},
      {99, 1, 3, KingCity, {1, 10}, {}},
  };
  for (const Case& at : cases) {
    // Each case gets its own Game, so that no list from an earlier day can be left over.
    Game g{{"ShopCtrl"}};
    g.Day(at.open, at.merged, at.merges);
    for (int64_t id : at.shown) EXPECT_TRUE(Sells(at.shop_type, id)) << id << " on day " << at.open;
    for (int64_t id : at.hidden) EXPECT_FALSE(Sells(at.shop_type, id)) << id << " on day " << at.open;
  }
}

TEST_F(Shop, SellsForHonourByStage) {
  Player& player = g.UseRealm();
  player.SetAttr(ACTOR_1V1_STAGE, 1);
  // Pays for the first goods, but what is left after them is too little for item 581.
  player.SetAttr(ACTOR_CROSS_HONOR, 7000);
  g.Open("Shop#Honour");
  EXPECT_EQ(g.Item(g.Row("ph_list", 1)), 580);
  g.Press("btn_OK");
  EXPECT_EQ(g.Count(580), 1);
  EXPECT_EQ(g.Item(g.Row("ph_list", 1)), 581);  // the first can be bought only once
  g.Press("btn_OK");
  EXPECT_EQ(g.Notices(), L("Shop.Tip18", {ItemData::GetItemName(581)}));
  g.Click(g.Row("ph_list", 2));
  g.Press("btn_OK");
  EXPECT_EQ(g.Count(582), 0);
  // Of the three presses only the first reached the server. The client stopped the other two
  // itself.
  EXPECT_EQ(g.SentCount(ProtocolIDConst::Shop, 5), 1);

  constexpr int kMedicine = 577;  // for 50
  player.SetAttr(ACTOR_1V1_STAGE, 3);
  // Pays for exactly two at 50, so both presses below can succeed.
  player.SetAttr(ACTOR_CROSS_HONOR, 100);
  int row = 1;
  while (g.Item(g.Row("ph_list", row)) != kMedicine) ++row;
  const int64_t had = g.Count(kMedicine);
  g.Advance(3);  // the last press has had no answer
  g.Press(g.Row("ph_list", row));
  g.Press("btn_OK");
  g.Press("btn_OK");
  // Had the choice jumped back to the top of the list after the first purchase, the second press
  // would not have bought this medicine.
  EXPECT_EQ(g.Count(kMedicine) - had, 2) << "it stays chosen";
}

TEST_F(Shop, APressIsForTheGoodsThatStoodThere) {
  Player& player = g.UseRealm();
  player.SetAttr(ACTOR_1V1_STAGE, 1);
  player.SetAttr(ACTOR_CROSS_HONOR, 7000);
  g.Open("Shop#Honour");
  g.Advance(1);
  const Node third = g.Row("ph_list", 3);
  const int wanted = g.Item(third);
  g.Tap(g.N("btn_OK"));  // the first is sold once
  g.Advance(0.4);
  // The sold goods have left the list and the rows have moved up. Without that move the tap below
  // would prove nothing, so the test stops here.
  ASSERT_NE(g.Item(third), wanted);
  g.Tap(third);
  // The tap comes too soon after the move to be meant for the new goods in the row. The page
  // chooses those the player was aiming at.
  EXPECT_EQ(g.Item("ph_cell"), wanted);
}

TEST_F(Shop, SellsMedicineInTheBag) {
  // Enough for one purchase of 50 potions but not for two.
  g.UseRealm().SetAttr(ACTOR_BIND_COIN_L, 150000);
  g.Open("Bag#Shop");
  const int64_t before = g.Count(681);
  g.Press(g.Row("phList", 1)["btnBuy"]);
  g.Press(g.Row("phList", 1)["btnBuy"]);  // there is money for one
  EXPECT_EQ(g.Count(681), before + 50);
  EXPECT_TRUE(g.Notices().ends_with("金币不足")) << g.Notices();
}

TEST_F(Shop, TheMysticalShopReplacesItsGoods) {
  Player& player = g.UseRealm();
  // The goods and the kind of money they cost can differ from run to run, so the player is given
  // plenty of each kind.
  for (int money : {ACTOR_DIAMOND, ACTOR_BIND_DIAMOND, ACTOR_BIND_GOLD, ACTOR_BIND_COIN_L})
    player.SetAttr(money, 1000000);
  g.Advance(0.5);
  g.Open("Shop#Mystical");
  const Node first = g.Row("phList", 1);
  const int item = g.Item(first);
  const int64_t before = g.Count(item);
  g.Press(first["btnDo"]);
  EXPECT_GT(g.Count(item), before);
  EXPECT_TRUE(first["imgDone"].IsVisible());
  EXPECT_NE(g.Text("phRecord").find(player.name), std::string::npos);
  // Read after the purchase, which may itself have been paid in this money. The difference below
  // is then the price of the refreshment alone.
  const double diamonds = player.attrs[ACTOR_BIND_DIAMOND];
  g.Press("btnRefresh");
  EXPECT_EQ(player.attrs[ACTOR_BIND_DIAMOND], diamonds - 50);
  EXPECT_FALSE(g.Row("phList", 1)["imgDone"].IsVisible());
  EXPECT_NE(g.Text("richTimes").find("19"), std::string::npos);
  // Both buttons are pressed together. The purchase was aimed at the old goods and must not fall
  // on the new ones.
  g.PressBoth("btnRefresh", g.Row("phList", 1)["btnDo"]);
  EXPECT_FALSE(g.Row("phList", 1)["imgDone"].IsVisible()) << "what has come instead";
}

TEST_F(Shop, IgnoresPressesRightAfterItsGoodsHaveChanged) {
  Player& player = g.UseRealm();
  for (int money : {ACTOR_BIND_DIAMOND, ACTOR_BIND_GOLD, ACTOR_BIND_COIN_L}) player.SetAttr(money, 10000000);
  g.Open("Shop#Mystical");
  g.Advance(1);
  // Sends a real touch through the router, at a point inside the button, and then lets 0.25 pass.
  // Two taps in a row are thus a fast double tap.
  const auto tap = [&](const Node& button) {
    const Point at = button.As()->convertToWorldSpace({20, 20});
    for (auto kind : {XuiTouchEventType::Began, XuiTouchEventType::Ended})
      Engine::Get<TouchRouter>().Handle(kind, 0, at);
    g.Advance(0.25);
  };
  const double before = player.attrs[ACTOR_BIND_DIAMOND];
  tap(g.N("btnRefresh")), tap(g.N("btnRefresh"));
  EXPECT_EQ(player.attrs[ACTOR_BIND_DIAMOND], before - 50) << "one refreshment";
  // The rows take turns, 1 to 4 and then 1 again, so that in 16 rounds each is tried four times.
  for (int refresh = 0; refresh < 16; ++refresh) {
    const Node goods = g.Row("phList", refresh % 4 + 1);
    // The item alone might come again at another price, so both together tell whether the goods
    // have changed.
    const auto get_shown = [&] { return std::pair(g.Item(goods), g.Text(goods["richNow"])); };
    const auto seen = get_shown();
    g.Advance(1);
    tap(g.N("btnRefresh")), tap(goods["btnDo"]);
    // Buying is allowed if the row still shows the same goods. If others have come, the tap must
    // not have bought them.
    EXPECT_TRUE(get_shown() == seen || !goods["imgDone"].IsVisible()) << "what has just come";
    g.Advance(1);
    tap(goods["btnDo"]);
    // The same tap buys after a pause of 1, so the protection does end.
    EXPECT_TRUE(goods["imgDone"].IsVisible());
  }
}

// A purchase would arrive after the change.
TEST_F(Shop, SellsNothingWhileItsGoodsChangeByThemselves) {
  g.Role(ACTOR_BIND_DIAMOND, 1000);
  const ShopCmd::Mystical goods{
      .index = UShort(1), .item_id = Short(276), .money = Char(tagAwardType::qatBindZS), .price = Int(10)};
  // The list has 1 left until it changes by itself, and no realm is there to send another.
  g.Recv(ShopCmd::kMystical, 1, 0, std::vector{goods});
  g.Open("Shop#Mystical");
  g.Press(g.Row("phList", 1)["btnDo"]);
  EXPECT_EQ(g.SentCount(ShopCmd::kBuyMystical), 0);
  // The time has run out and no new list has come, so the old goods can be bought again.
  g.Advance(4);
  g.Press(g.Row("phList", 1)["btnDo"]);
  EXPECT_EQ(g.SentCount(ShopCmd::kBuyMystical), 1) << "the server has kept them";
}

TEST_F(Shop, TheMysticalShopHasARedDotForEachListWithoutPurchases) {
  const auto tell = [&](bool is_bought) {
    const ShopCmd::Mystical goods{.item_id = Short(276), .is_bought = is_bought};
    // A list with plenty of time left, so that its age has no part in the red dot.
    g.Recv(ShopCmd::kMystical, 600, 0, std::vector{goods});
    return g.Remind("ShopMystical");
  };
  EXPECT_EQ(tell(false), 1);
  g.Open("Shop#Mystical");
  Feature::CloseViewByDef("Shop");
  // Looking at the list is enough to clear the dot, even without a purchase. A new list without
  // purchases brings it back below.
  EXPECT_EQ(g.Remind("ShopMystical"), 0);
  EXPECT_EQ(tell(true), 0);
  EXPECT_EQ(tell(false), 1);
}

TEST_F(Shop, ShowsDiscounts) {
  // The cases fit rounding to the nearest half: 8.8 becomes 9 and 7.2 becomes 7, while 7.5 stays
  // as it is.
  const std::pair<int, const char*> cases[] = {{80, "8折"}, {75, "7.5折"}, {88, "9折"}, {72, "7折"}};
  Body goods;
  for (auto [price, text] : cases)
    goods.Add(
        Body(UShort(1), Short(276), Short(1), Char(0), Char(0), Char(15), Int(price), Int(100), Char(0)));
  g.Recv(ProtocolIDConst::Shop, 7, UInt(60), Short(0), UChar(4), goods);
  g.Open("Shop#Mystical");
  for (int row = 1; row <= 4; ++row)
    EXPECT_EQ(g.Text(g.Row("phList", row)["richDiscount"]), cases[row - 1].second);
  EXPECT_FALSE(g.Enabled("btnRefresh"));
}

// --- where the player lacks something ---

TEST_F(Shop, TheQuickPurchaseSellsAMissingItem) {
  Player& player = g.UseRealm();
  player.SetAttr(ACTOR_DIAMOND, 0);
  player.SetAttr(ACTOR_BIND_DIAMOND, 450);
  g.Advance(0.5);
  const int64_t before = g.Count(276);
  TipApi::OpenQuickBuyItem({{"item", 276}});
  EXPECT_EQ(g.Text("lbl_num"), "1");
  g.Click("btn_max");
  // At 10 each the 450 would pay for 45, yet btn_max goes from 1 to 11 only. The cost in the label
  // follows the number.
  EXPECT_EQ(g.Text("lbl_num") + "/" + g.Text("label_cost"), "11/110");
  g.Press("btn_OK");
  EXPECT_EQ(g.Count(276), before + 11);
  EXPECT_FALSE(Feature::IsOpenByDef("QuickBuy"));

  // After the purchase 340 are left, too little for these goods, so the press has to lead to
  // recharging.
  TipApi::OpenQuickBuyItem({{"goods", 10027}});  // dearer
  bool charges = false;
  g.Stub(Chongzhi::GoToRechargeView, [&](bool, const std::string&, bool) { charges = true; });
  IS_AUDIT_VERSION = true;  // reviewers of the build aren't asked to pay
  g.Press("btn_OK");
  EXPECT_FALSE(g.HasDialog());
  // The flag is global and would outlast the test, so it is put back before the same goods are
  // tried as an ordinary player.
  IS_AUDIT_VERSION = false;
  TipApi::OpenQuickBuyItem({{"goods", 10027}});
  g.Press("btn_OK");
  g.Dialog().Ok();
  EXPECT_TRUE(charges);
  // The one request is the purchase of the eleven. Neither press without enough money has sent
  // anything.
  EXPECT_EQ(g.SentCount(ProtocolIDConst::Shop, 1), 1);

  TipApi::OpenQuickBuyItem(
      {{"item", 101}});  // not for sale: opens no dialog, not even for the previous goods
  EXPECT_FALSE(Feature::IsOpenByDef("QuickBuy"));
}

TEST_F(Shop, SellsOnlyAsManyPotionsAsHelpAndUsesThem) {
  Player& player = g.UseRealm();
  player.SetAttr(ACTOR_BIND_DIAMOND, 5000);
  player.SetAttr(ACTOR_PK_VALUE, 250);
  const Value ways = Value::List({{{"label", "购买"}, {"QuickBuyType", 6}}});
  UiInstanceMgrApi::ShowGetWayTip(ways, Cfg("PkConfig")["redItem"], 300, 400);
  g.Press(g.Row("phList", 1));
  // Three potions are needed to bring 250 down to 0, and btn_plus can't go beyond them although
  // there is money.
  EXPECT_EQ(g.Text("lbl_num") + g.Text("btn_OK"), "3购买并使用");
  g.Click("btn_plus");
  EXPECT_EQ(g.Text("lbl_num"), "3");
  g.Press("btn_OK");
  // The value is 0 and no potion is in the bag, so they were used and not just bought.
  EXPECT_EQ(std::pair(player.attrs[ACTOR_PK_VALUE], g.Count(600)), std::pair(0., int64_t(0)));
  TipApi::OpenQuickBuyItem({{"item", 600}});
  // With nothing left to take away no potion would help, so the number is 0 and the button is off.
  EXPECT_EQ(g.Text("lbl_num"), "0");
  EXPECT_FALSE(g.Enabled("btn_OK"));
}

TEST_F(Shop, GoodsOfTheRoyalCityCanBeUsed) {
  Player& player = g.UseRealm();
  for (const Value& goods : Cfg("KingCityShopCfg")[1]["itemLists"]) {
    const int id = int(goods["nItemId"].Int());
    const int64_t before = g.Count(id);
    Give(player, {{"id", id}, {"count", 1}});
    g.Advance(0.1);
    BagCtrl::UseItem(id);
    g.Advance(0.1);
    // The count is back where it was before the gift, which shows that the item was used up.
    EXPECT_EQ(g.Count(id), before) << ItemData::GetItemName(id);
  }
}

TEST_F(Shop, ExchangesAsManyAsThereIsMaterialFor) {
  g.UseRealm();
  g.Advance(0.5);
  const int64_t stones = g.Count(276);
  int64_t wanted = 0;
  // Packs both arguments into one number, so 7002 means index 7 taken two times. A 0 would mean
  // that nothing was sent.
  g.Stub(Dream::SendExchange, [&](int index, int64_t count) { wanted = index * 1000 + count; });
  TipApi::OpenQuickBuyItem(
      {{"exchange",
        {{"index", 7},
         {"nItemId", 272},
         {"consume", Value::List({{{"type", 0}, {"id", 276}, {"count", stones / 2}}})}}}});
  g.Click("btn_max");
  EXPECT_EQ(g.Text("lbl_num"), "2");
  g.Press("btn_OK");
  EXPECT_EQ(wanted, 7002);
}

TEST_F(Shop, LeadsToTheMissingPartOfAPrice) {
  g.Stub(Chongzhi::GoToRechargeView, [](bool, const std::string&, bool) {});
  // Offers a way to get the price and tells what came up: a dialog, a window or just a notice. The
  // window is closed again, so that the next call doesn't find it still open.
  auto get = [&](const Value& price) {
    Cost(price).OfferMissing();
    g.Advance(0.5);
    std::string led = g.HasDialog() ? "charge" : g.Notices();
    for (const char* view : {"QuickBuy", "ItemWayTip"})
      if (Feature::IsOpenByDef(view)) {
        led = view;
        Feature::CloseViewByDef(view);
      }
    return led;
  };
  // The offers go from the best to the least: goods on sale open the purchase, an item with other
  // ways opens their list, and one with neither gives a notice.
  EXPECT_EQ(get({{"type", 0}, {"id", 276}, {"count", 3}}), "QuickBuy");
  EXPECT_EQ(get({{"type", 0}, {"id", 2093}, {"count", 1}}), "ItemWayTip");
  EXPECT_EQ(get({{"type", 0}, {"id", 111}, {"count", 1}}), L("Equip.Lack", {ItemData::GetItemName(111)}));
  // Has to be the last, as get doesn't close the dialog and would find it again in later calls.
  EXPECT_EQ(get({{"type", 15}, {"count", 1}}), "charge");
}

TEST_F(Shop, SellsInPagesOpenedByLinks) {
  Player& player = g.UseRealm();
  player.SetAttr(ACTOR_BIND_GOLD, 20001);
  player.SetAttr(ACTOR_BIND_COIN_L, 400000);
  g.Advance(0.5);
  const int64_t before = g.Count(276);
  GlobalFunc::HandleLink({{"viewLink", "Shop#Bind_yuan"}});
  EXPECT_NE(g.Text("richMoney").find("20001"), std::string::npos);
  g.Press(g.Row("phList", 3)["btnBuy"]);  // ten stones
  g.Click("btn_plus");
  g.Press("btn_OK");
  EXPECT_EQ(g.Count(276), before + 20);
  EXPECT_FALSE(Feature::IsOpenByDef("QuickBuy"));
  // Two lots took 4000 of the 20001, and the page shows the new amount without being opened again.
  EXPECT_NE(g.Text("richMoney").find("16001"), std::string::npos);

  GlobalFunc::HandleLink({{"viewLink", "GetItem"}, {"flush", {{"key", "param"}, {"v", {1172}}}}});
  g.Advance(0.5);
  g.Click("btn_plus");
  EXPECT_EQ(g.Item("ph_cell"), 1172);
  EXPECT_NE(g.Text("ph_cell").find("100"), std::string::npos);  // two times fifty
}

TEST_F(Shop, TellsWhereAnItemCanBeHad) {
  TipApi::OpenWayTipById(276);
  g.Press(g.Row("ph_way", 1)["btnGo"]);
  EXPECT_EQ(g.Text("lbl_item_name"), "强化石");
  EXPECT_TRUE(Feature::IsOpenByDef("QuickBuy"));
  // This item has no way at all, so no empty window may open.
  TipApi::OpenWayTipById(111);
  EXPECT_FALSE(Feature::IsOpenByDef("ItemWayTip"));

  // The button in the tip stands in for links: it appears for an item that the shop sells but that
  // has no other way listed.
  TipApi::OpenItem(ItemData::ToItem({{"id", 1172}}), EquipTip::FROM_NORMAL);  // as a price shows it
  g.Press("btnDo");
  EXPECT_TRUE(Feature::IsOpenByDef("ItemWayTip"));
}

TEST(ShopOfEquipment, NamesTheConditionsOfAPiece) {
  Game g{{"BagCtrl", "EquipCtrl", "AvatarManager", "PkCtrl", "ShopCtrl", "TipCtrl", "YuanShenCtrl"}};
  g.UseRealm();
  g.Advance(1);
  constexpr int kSpiritRobe = 516;
  // Changes the table that the page reads, so the goods in the window become a robe with
  // conditions to name.
  ShopCC::Instance->GetShopCfgByType(SHOP_TYPE::ZS)["items"][1].Set("item", kSpiritRobe);
  // At level 86 the level is what is lacking. At 87 with the condition met, the text has to go on
  // to the next requirement.
  for (const auto& [is_open, lack] : {std::pair(false, "87级开启"), {true, "需要乾位达到凡灵1级"}}) {
    g.Role(CREATURE_LEVEL, is_open ? 87 : 86);
    g.Cond("CondId328", is_open);
    g.Open("Shop#ZS");
    EXPECT_NE(g.Text("richDesc").find(lack), std::string::npos) << g.Text("richDesc");
    Feature::CloseViewByDef("Shop");
  }
}

TEST(ShopRealm, HonourThatWasSpentDoesNotComeBack) {
  Game g;
  const auto server = std::make_shared<Server>();
  SecondClient client(server, "故人");
  CSLoginRoleReq enter;
  enter.role_id = client.player.role_id;
  // A distinct amount, stored as the player leaves, that can be recognised after the next login.
  client.player.SetAttr(ACTOR_CROSS_HONOR, 5);
  client.player.Leave();
  // A second player object on the same server, so what it knows can only come from what the server
  // has kept.
  Player again([](int, const Body&) {}, server);
  again.Recv(MsgType(ProtocolIDConst::Login, 1), Body(Str("故人"), Int(1)).Bytes());
  again.Recv(enter.msg_type, enter.Encode().Bytes());
  // If the role had not been entered, the amount below would tell nothing.
  ASSERT_TRUE(again.role_id);
  EXPECT_EQ(again.attrs[ACTOR_CROSS_HONOR], 5);
}

}  // namespace
