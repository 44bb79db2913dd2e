/*
 * Plays trades between two players against the local server and checks that goods move completely
 * or not at all. The first two tests use message clients alone; the later ones build on Trading,
 * where the player presses buttons on the pages and the partner sends messages. A trade runs in a
 * fixed order: request, answer, items and money, a lock from both sides, then a confirmation from
 * both. A changed offer takes a lock back, so locking has to be repeated after it. The tests call
 * g.Advance where the page has to catch up with the server.
 */
#include "boot/modules.h"
#include "game/bag/api.h"
#include "game/bag/bag_data.h"
#include "game/chat/api.h"
#include "game/exchange/exchange_ctrl.h"
#include "game/friend/api.h"
#include "game/recycle/recycle_set_cc.h"
#include "game/scene/api.h"
#include "game/scene/map/map_loading.h"
#include "game/scene/scene.h"
#include "game/tip/api.h"
#include "net/item_type.h"
#include "net/messages/system_13.h"
#include "net/messages/system_9.h"
#include "realm/bag.h"
#include "realm/claims.h"
#include "tests/game.h"
#include "tests/second_client.h"
#include "ui/busy.h"
#include "ui/types.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kPotion = 270;

// Potions and gold of both players.
struct Wealth {
  // Index 0 is the first player given to Look, index 1 the other one.
  int64_t potions[2], gold[2];
  // EXPECT_EQ compares whole states by this, so a single check notices goods that are lost,
  // doubled or moved on one side only.
  bool operator==(const Wealth&) const = default;
  friend void PrintTo(const Wealth& it, std::ostream* out) {
    *out << it.potions[0] << " " << it.potions[1] << " potions, " << it.gold[0] << " " << it.gold[1]
         << " gold";
  }
};
Wealth Look(Player& one, Player& other) {
  auto potions = [](Player& who) { return Count(who, {{"type", 0}, {"id", kPotion}}); };
  return {{potions(one), potions(other)}, {int64_t(one.attrs[ACTOR_GOLD]), int64_t(other.attrs[ACTOR_GOLD])}};
}

// The number is the whole sum on the table, not an addition, so a later offer of 0 withdraws an
// earlier 100.
void Offer(SecondClient& who, int gold) {
  CSChangeExchangeMoneyNumberReq money;
  money.money_number = gold;
  money.money_type = int(MoneyType::Gold);
  who.Send(money);
}

// A trade of a potion for 30 gold. After each of its messages one player leaves.
TEST(ExchangeRealmTest, ChangesAllOrNothingWhereverItIsCutOff) {
  Game g;
  // Must match the number of entries in steps. The cut runs from 0, where no message has been
  // sent, to 9, where the trade is complete.
  const int kSteps = 9;
  for (int cut = 0; cut <= kSteps; ++cut)
    for (bool first_leaves : {true, false}) {
      // Each run gets its own server, so a trade left half done can't influence the next cut.
      auto server = std::make_shared<Server>();
      SecondClient one(server, "甲"), other(server, "乙");
      // With empty bags the potion counts can only be 0 or 1, and back() below is sure to be the
      // potion.
      for (SecondClient* who : {&one, &other}) who->player.Get<Bag>().items.clear();
      PutIn(one.player, MakeItem(one.player, kPotion));
      other.player.SetAttr(ACTOR_GOLD, 100);
      const Series potion = one.player.Get<Bag>().items.back()->series;
      const int64_t one_id = one.player.role_id;

      CSExchangeReq ask;
      ask.role_name = "乙";
      CSRespondExchangeReq yes;
      yes.role_id = one_id;
      yes.bool_accept = 1;
      CSAddExchangeItemReq item;
      item.serial = potion;
      // The lambdas hold references to the messages above, so those must stay in scope until the
      // steps have run. The offer in the fifth step undoes the lock of the fourth, which is why
      // the same player locks again in the sixth.
      const std::pair<SecondClient*, std::function<void(SecondClient&)>> steps[kSteps] = {
          {&one, [&](auto& who) { who.Send(ask); }},
          {&other, [&](auto& who) { who.Send(yes); }},
          {&one, [&](auto& who) { who.Send(item); }},
          {&one, [&](auto& who) { who.Send(CSLockingExchangeReq()); }},
          {&other, [&](auto& who) { Offer(who, 30); }},  // takes the lock back
          {&one, [&](auto& who) { who.Send(CSLockingExchangeReq()); }},
          {&other, [&](auto& who) { who.Send(CSLockingExchangeReq()); }},
          {&one, [&](auto& who) { who.Send(CSSureExchangeReq()); }},
          {&other, [&](auto& who) { who.Send(CSSureExchangeReq()); }}};
      // Runs only the first `cut` steps: with a cut of 2 the request is sent and accepted, and
      // then one player leaves.
      for (int step = 0; step < cut; ++step) steps[step].second(*steps[step].first);
      (first_leaves ? one : other).player.Leave();

      const bool done = cut == kSteps;
      // Up to a cut of 8, where one side has already confirmed, both keep what they had. After the
      // ninth step the potion has changed sides and the gold is 0 + 30 and 100 - 30.
      EXPECT_EQ(Look(one.player, other.player),
                done ? (Wealth{{0, 1}, {30, 70}}) : (Wealth{{1, 0}, {0, 100}}))
          << "cut after " << cut;
      const SecondClient& stays = first_leaves ? other : one;
      // The count is compared with a bool, so it must be exactly 1 or 0. Below a cut of 2 the
      // request hasn't been accepted, so there is no trade whose end could be told.
      EXPECT_EQ(stays.Count(13, 9), cut >= 2 && !done) << "the other player is told, after " << cut;
      EXPECT_EQ(stays.Count(13, 11), done);
    }
}

// The client restarts then, and has lost its list.
TEST(ExchangeRealmTest, SendsOpenRequestsAgainAfterALostLink) {
  Game g;
  auto server = std::make_shared<Server>();
  SecondClient one(server, "甲"), other(server, "乙");
  CSExchangeReq ask;
  ask.role_name = "乙";
  one.Send(ask);
  other.player.Enter();
  // One message for the request itself, and one more because the player entered again while it was
  // still open.
  EXPECT_EQ(other.Count(13, 1), 2);
}

// The player trades by presses, the other one by messages.
struct Trading : testing::Test {
  explicit Trading(const std::vector<std::string>& modules) : g(modules) {}
  // The order of these members matters: player comes from g, and other needs the server of player.
  Game g;
  Player& player = g.UseRealm();
  SecondClient other{player.server, "故人"};

  // The partner asks and the player accepts from the first row of the list, so the tests start
  // with an open trade and nothing locked.
  void Ask() {
    CSExchangeReq ask;
    ask.role_name = player.name;
    other.Send(ask);
    g.Open("ExchangeListView");
    g.Press(g.Row("ph_list", 1)["btnSure"]);
  }
  // Expects an open trade with the offers made. The pause after the locks is needed because the
  // page ignores a confirmation that follows too closely on news from the partner.
  void Agree() {
    g.Press("btn_lock");
    other.Send(CSLockingExchangeReq());
    g.Advance(1);
    g.Press("btn_exchange");
    other.Send(CSSureExchangeReq());
    g.Advance(1);
  }
};

struct ExchangeTest : Trading {
  ExchangeTest() : Trading({"BagCtrl", "EquipCtrl", "TipCtrl", "RecycleCtrl", "ExchangeCtrl"}) {}
};

TEST_F(ExchangeTest, IsOnlyConfirmedOnceBothSidesHaveLocked) {
  other.player.SetAttr(ACTOR_GOLD, 100);
  Ask();
  EXPECT_EQ(g.Text("txt_opposide_info"), "正在与故人交易");
  // Without a lock of one's own the press is stopped in the client: a notice shows and no
  // confirmation is sent.
  g.Press("btn_exchange");
  EXPECT_EQ(g.SentCount(13, 7), 0);
  EXPECT_EQ(g.Notices(), L("Exchange.Tip1"));
  g.Press("btn_lock");
  // The player's own lock is enough for the client to send; the server is the one that checks the
  // partner's lock.
  g.Press("btn_exchange");
  EXPECT_EQ(g.SentCount(13, 7), 1);
  EXPECT_TRUE(g.Enabled("btn_exchange")) << "the server has refused, as the partner hasn't locked";
  Offer(other, 30);
  g.Advance(1);
  EXPECT_EQ(g.Text("labOtherYB"), "30");
  SCOppositeChangeExchangeMoneyResult unknown;  // all but diamonds and coins shows as gold
  // This goes to the client alone, so the page shows 40 while the server still holds 30. The 30
  // gold at the end prove that the server's number counts.
  unknown.money_number = 40;
  unknown.money_type = MoneyType::StorePoint;
  g.Recv(unknown);
  EXPECT_EQ(g.Text("labOtherYB"), "40");
  EXPECT_TRUE(g.Enabled("btn_lock")) << "something has changed";
  Agree();
  EXPECT_EQ(player.attrs[ACTOR_GOLD], 30);
  EXPECT_FALSE(Feature::IsOpenByDef("Exchange"));
}

// On a slow link the partner's last change and both locks arrive at once, while the player taps to agree.
TEST_F(ExchangeTest, APressIsForTheOfferThatThePlayerHasSeen) {
  other.player.SetAttr(ACTOR_GOLD, 100);
  Ask();
  Offer(other, 100);
  g.Advance(1);
  // From here on the news is held up: the player still sees 100 gold while the partner lowers it
  // to 0 and locks.
  g.is_slow = true;
  g.Click("btn_lock");
  g.Advance(1);
  Offer(other, 0);
  other.Send(CSLockingExchangeReq());
  g.is_slow = false;
  // Now the new offer and the locks reach the page together, a tenth of a second before the tap.
  g.Advance(0.1);
  g.Tap(g.N("btn_exchange"));
  // Sending here would accept 0 gold on behalf of a player who has just been looking at 100.
  EXPECT_EQ(g.SentCount(13, 7), 0);
  // A second later the player has had time to see the change, and the same tap counts.
  g.Advance(1);
  g.Tap(g.N("btn_exchange"));
  EXPECT_EQ(g.SentCount(13, 7), 1);
}

// The close button only opens a question; the trade ends, and the partner is told once, after it
// is answered with OK.
TEST_F(ExchangeTest, AsksBeforeItIsBrokenOff) {
  Ask();
  g.Press("btn_close_window");
  g.Dialog().Ok();
  g.Advance(1);
  EXPECT_EQ(other.Count(13, 9), 1);
  EXPECT_FALSE(Feature::IsOpenByDef("Exchange"));
}

TEST_F(ExchangeTest, ClosesItsKeypadAndItsQuestion) {
  // One button opens the keypad, the other the question about leaving. Both lie over the trade and
  // must go with it when the partner cancels. The second turn asks for a new trade, so it also
  // needs the first one to be fully closed.
  for (const char* button : {"edit_yb", "btn_close_window"}) {
    Ask();
    g.Press(button);
    EXPECT_TRUE(IsInWindow(ViewManager::GetView("Exchange"))) << button;
    other.Send(CSCancleExchangeReq());
    g.Advance(1);
    EXPECT_FALSE(IsInWindow()) << button;
  }
}

TEST_F(ExchangeTest, OffersNoMoreCoinsThanAMessageCanHold) {
  player.SetAttr(ACTOR_COIN_H, 1);  // 4294967296 coins
  Ask();
  g.Press("edit_jb");
  // Types 9999999999, which is more than the player owns. Cutting it to the 4294967296 coins in
  // hand wouldn't do, as that wraps to 0 in 32 bits; the amount has to stop at 4294967295.
  for (int digit = 0; digit < 10; ++digit) g.Press("btn_num_9");
  g.Press("btn_num_ok");
  g.Advance(0.5);
  EXPECT_EQ(g.Sent(13, 4), Body(UInt(0xffffffff), UChar(MoneyType::Coin)));
}

TEST_F(ExchangeTest, EachRequestOfTheSamePlayerCanBeAnswered) {
  CSExchangeReq ask;
  ask.role_name = player.name;
  for (int times = 0; times < 2; ++times) other.Send(ask);
  g.Open("ExchangeListView");
  // Refusing the first request must remove that row alone. The second one moves up to row 1, where
  // the next press accepts it.
  g.Press(g.Row("ph_list", 1)["btnCancel"]);
  g.Press(g.Row("ph_list", 1)["btnSure"]);
  g.Advance(0.5);
  EXPECT_TRUE(Feature::IsOpenByDef("Exchange"));
}

// The partner has seen the item, so it must not change in the bag.
TEST_F(ExchangeTest, ItemsOnTheTableCantBeUsed) {
  constexpr int kStaff = 102;  // a weapon that a warrior melts
  const BagData& bag = *BagData::Instance;
  Give(player, {{"id", kStaff}, {"count", 1}});
  g.Advance(1);
  // Builds the list anew at each call, so the same check works before, during and after the trade.
  auto melts = [] {
    return std::ranges::any_of(RecycleSetCC::Instance->GetRecyclableList(),
                               [](const ItemPtr& item) { return item->item_id == kStaff; });
  };
  auto potions = [&] { return bag.GetItemNumInBagById(kPotion); };
  const int64_t before = potions();
  Ask();
  // Checked first so that the later absence is known to come from the table and not from the staff
  // being unfit.
  EXPECT_TRUE(melts());
  for (int item_id : {kStaff, kPotion}) ExchangeCtrl::Instance->InputItemReq(bag.GetItem(item_id));
  g.Advance(0.5);
  EXPECT_FALSE(melts());
  BagApi::UseItem(kPotion);
  TipApi::OpenItem(bag.GetItem(kPotion), EquipTip::FROM_BAG);
  g.Advance(0.5);
  // The count still includes the potion on the table: it stays in the bag during the trade and is
  // merely barred from use.
  EXPECT_EQ(potions(), before);
  EXPECT_FALSE(ViewManager::GetView("ItemTip")->N("grpBtns").IsVisible());

  // Cancelling must lift the bar again: the staff can be melted and one potion can be drunk.
  ExchangeCtrl::Instance->CancelExchangReq();
  g.Advance(0.5);
  EXPECT_TRUE(melts());
  BagApi::UseItem(kPotion);
  g.Advance(0.5);
  EXPECT_EQ(potions(), before - 1);
}

TEST_F(ExchangeTest, OnlyThreeKindsOfMoneyChangeHands) {
  other.player.SetAttr(ACTOR_GOLD, 100);
  Ask();
  // Tries the type numbers 0 to 11, most of which aren't money that can be traded. They must
  // neither spoil the gold offer nor move anything else.
  for (int type = 0; type < 12; ++type) {
    CSChangeExchangeMoneyNumberReq money;
    money.money_number = 100;
    money.money_type = type;
    other.Send(money);
  }
  Agree();
  EXPECT_EQ(std::tuple(player.attrs[ACTOR_GOLD], other.player.attrs[ACTOR_GOLD]), std::tuple(100, 0));
  // Gold given away in a trade must not count as spent, or passing it back and forth would earn
  // the awards.
  EXPECT_EQ(GetSpentToday(other.player), 0) << "awards for spending diamonds";
}

// The piece changes after both sides have locked.
TEST_F(ExchangeTest, AChangedItemEndsTheTrade) {
  constexpr int kBlade = 183;  // can be refined
  const ItemPtr blade = MakeRefined(other.player, kBlade);
  PutIn(other.player, blade);
  Ask();
  CSAddExchangeItemReq item;
  item.serial = blade->series;
  other.Send(item);
  g.Press("btn_lock");
  other.Send(CSLockingExchangeReq());
  // Changes the piece at the server without a message from the partner, so the locks stay and only
  // the check at the end can notice it.
  blade->fuseLv = 0;
  g.Advance(1);
  g.Press("btn_exchange");
  // The first confirmation merely waits for the partner; the button is disabled so that it isn't
  // sent twice.
  EXPECT_TRUE(g.Text("btn_exchange") == L("Exchange.Waits") && !g.Enabled("btn_exchange"));
  other.Send(CSSureExchangeReq());
  // Both roles start with the same number of blades and the partner got one extra, so a difference
  // of one means that none has moved.
  EXPECT_EQ(Count(player, {{"type", 0}, {"id", kBlade}}),
            Count(other.player, {{"type", 0}, {"id", kBlade}}) - 1);
  EXPECT_EQ(other.Count(13, 9), 1) << "the trade is off";
}

// With all features.
struct TwoPlayers : Trading {
  TwoPlayers() : Trading(AllModules().game) {}
};

TEST_F(TwoPlayers, ThePlayerReadsWhyNoTradeBegins) {
  ExchangeCtrl::ApplyExchange(other.player.name);
  g.Advance(0.5);
  EXPECT_EQ(g.Notices(), "已向故人发出交易请求");
  g.Advance(5);  // the notice has gone
  // bool_accept is left at its default, which makes the answer a refusal.
  CSRespondExchangeReq no;
  no.role_id = player.role_id;
  other.Send(no);
  g.Advance(0.5);
  EXPECT_EQ(g.Notices(), "故人拒绝了你的交易请求");
  g.Advance(5);
  CSExchangeReq ask;
  ask.role_name = player.name;
  other.Send(ask);
  // The request stays in the player's list although its sender has gone, so accepting it has to
  // end in a notice.
  other.player.Leave();
  g.Open("ExchangeListView");
  g.Press(g.Row("ph_list", 1)["btnSure"]);
  g.Advance(0.5);
  EXPECT_EQ(g.Notices(), "故人不在线");
}

TEST_F(TwoPlayers, MeetTalkTeamUpAndTrade) {
  ASSERT_TRUE(g.Until([] { return Scene::Instance->GetSceneId() && !MapLoading::Instance->IsOpen(); }));
  other.player.SetAttr(ACTOR_GOLD, 100);
  g.Pass(3);
  const auto near = Scene::Instance->GetRoleList();
  EXPECT_TRUE(std::ranges::any_of(near, [](const class Role* role) { return role->GetVo().name == "故人"; }));

  CSChatMsg hello;
  hello.channel_type = CHANNEL_TYPE::WORLD;
  hello.content = "少侠，别来无恙";
  other.Send(hello);
  g.Open("Chat");
  g.Advance(1);
  EXPECT_NE(g.Text("phList").find("少侠，别来无恙"), std::string::npos) << g.Text("phList");
  g.N("inputText").SetText("久违了");
  // Counted beforehand, as earlier chat messages may already have reached the partner.
  const int heard = other.Count(ProtocolIDConst::Chat, 1);
  g.Press("btnSend");
  EXPECT_GT(other.Count(ProtocolIDConst::Chat, 1), heard);
  Feature::CloseViewByDef("Chat");

  g.Open("FriendAdd");
  g.N("inputText").SetText("故人");
  g.Press("btnDo");
  other.Send(ProtocolIDConst::Friend, 2, UChar(1), UChar(0), Int(player.role_id));
  g.Advance(1);
  EXPECT_TRUE(FriendApi::IsFriend("故人"));
  Feature::CloseViewByDef("FriendAdd");

  other.Send(ProtocolIDConst::Team, 1, Str(player.name));
  g.Open("Team#Invite");
  g.Press(g.Row("phList", 1)["btnYes"]);
  // Needed besides the comparison below, since two players without a team would also have equal
  // ids.
  EXPECT_GT(player.attrs[ACTOR_TEAM_ID], 0);
  EXPECT_EQ(player.attrs[ACTOR_TEAM_ID], other.player.attrs[ACTOR_TEAM_ID]);
  Feature::CloseViewByDef("Team");

  Wealth has = Look(player, other.player);
  Ask();
  const ItemPtr potion = BagData::Instance->GetItem(kPotion);
  ExchangeCtrl::Instance->InputItemReq(potion);
  Offer(other, 30);
  g.Advance(1);
  Agree();
  // The whole stack goes on the table, so its full number changes sides, against 30 gold.
  has = {{has.potions[0] - potion->num, has.potions[1] + potion->num}, {has.gold[0] + 30, has.gold[1] - 30}};
  EXPECT_EQ(Look(player, other.player), has);
  EXPECT_EQ(BagData::Instance->GetItemNumInBagById(kPotion), has.potions[0]) << "the client knows it";
}

}  // namespace
