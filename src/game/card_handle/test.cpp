/*
 * Runs the client's book of cards against the local realm, and checks both sides. Some tests press
 * buttons and let game time pass, so that a request reaches the realm and its answer comes back
 * before the result is read. Others feed server messages straight to the client with Recv, to set
 * up levels and pools without paying for them. The table of cards itself is checked through the
 * client's copy of the book.
 */
#include "game/bag/bag_data.h"
#include "game/card_handle/api.h"
#include "game/card_handle/card_handlebook_cc.h"
#include "realm/bag.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;
using Card = CardBook::Card;

namespace {

constexpr int kSys = ProtocolIDConst::CardHandle;

// The order of members matters: g is built first, because player is taken from it and the
// controller's Instance is dereferenced right after. The two seconds in the constructor let the
// first messages arrive.
struct CardTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "RecycleCtrl", "CardHandlebookCtrl"}};
  Player& player = g.UseRealm();
  CardHandlebookCC& cc = *CardHandlebookCC::Instance;
  const CardBook& book = cc.GetBook();
  CardTest() { g.Advance(2); }
  void Open(const char* view) {
    g.Open(view);
    g.Advance(0.5);
  }
  // Searches depth first, from two levels above phTotal, for a tab button with exactly this text.
  // An empty Node means that there is no such tab, which tests use to show that a suit is hidden.
  Node FindTab(const char* name) {
    const std::function<Node(const XNode*)> find = [&](const XNode* in) {
      for (const auto& child : in->getChildren()) {
        if (dynamic_cast<TabbarBtn*>(child.get()) && Game::Text(Node(child)) == name) return Node(child);
        if (const Node found = find(child.get())) return found;
      }
      return Node();
    };
    return find(g.N("phTotal").GetParent().GetParent().As());
  }
  // Gives the first attribute of this type, or 0 if there is none.
  static int64_t Of(const Value& attrs, int type) {
    for (const Value& attr : attrs)
      if (attr["type"].Int() == type) return attr["value"].Int();
    return 0;
  }
};

TEST_F(CardTest, TheTableHoldsAllCards) {
  struct Row {
    int cls, suit, index, item, icon;
    bool shows = true;
  };
  for (const Row& row : std::vector<Row>{{1, 1, 1, 1376, 1},
                                         {1, 1, 48, 1423, 48},
                                         {1, 1, 49, 8476, 90},
                                         {1, 1, 52, 8479, 93},
                                         {1, 2, 12, 8463, 60},
                                         {1, 2, 13, 8462, 61},
                                         {1, 2, 23, 8461, 71},
                                         {1, 2, 25, 8474, 87},
                                         {1, 2, 26, 8475, 89},
                                         {1, 3, 6, 996, 76, false},
                                         {1, 3, 24, 8488, 129},
                                         {1, 4, 22, 1048, 128},
                                         {2, 1, 6, 4675, 158, false},
                                         {2, 5, 24, 4789, 272, false},
                                         {3, 1, 24, 4813, 296},
                                         {4, 1, 14, 6449, 310},
                                         {4, 2, 10, 6459, 320}}) {
    const Card* card = book.Find(row.cls, row.suit, row.index);
    ASSERT_TRUE(card) << row.item;
    EXPECT_EQ(std::tuple(card->needItem, card->icon, card->isShow),
              std::tuple(row.item, row.icon, row.shows));
    // Compares pointers: both ways of looking up must lead to the same card object, not just to
    // equal data.
    EXPECT_EQ(book.FindByItem(row.item), card);
  }
  std::set<std::string> names;
  int shown = 0;
  for (const Card* card : book.GetAll()) {
    // The insertion fails for a name that is already there, so this also proves that no two cards
    // share a name.
    EXPECT_TRUE(names.insert(card->name).second) << card->name;
    shown += card->isShow;
  }
  EXPECT_EQ(names.size(), 302u);
  EXPECT_EQ(shown, 302 - 49);
  EXPECT_EQ(book.Find(1, 1, 4)->name, "『灵』白骨兵统");
  EXPECT_EQ(book.Find(2, 3, 9)->name, "≮白虎≯②金甲天王②");
}

TEST_F(CardTest, CardsGrowByTheirClass) {
  // An attribute without a job, or with job 0, counts for all jobs. If nothing fits, the gain is
  // 0, as for type 11 of item 4790 with job 2.
  auto gain = [this](int item, int level, int job, int type) {
    for (const Value& attr : book.FindByItem(item)->levels[level]["props"])
      if (attr["type"].Int() == type && (!attr["job"].Int() || attr["job"].Int() == job))
        return attr["value"].Int();
    return int64_t();
  };
  EXPECT_EQ(gain(1376, 6, 1, 5), 4725);
  EXPECT_EQ(gain(1376, 6, 1, 191), 60);
  EXPECT_EQ(gain(4790, 4, 2, 15), 1000);
  EXPECT_EQ(gain(4790, 4, 2, 11), 0);
  EXPECT_EQ(gain(6436, 11, 3, 5), 247500);
  EXPECT_EQ(gain(6440, 1, 1, 129), 300);
  EXPECT_EQ(gain(6450, 1, 1, 21), 188);
  EXPECT_EQ(gain(6450, 2, 1, 21), 413);
}

TEST_F(CardTest, AnItemActivatesACardAndPointsRaiseIt) {
  EXPECT_EQ(g.Remind("CardHandlebookWorld"), 1);
  EXPECT_FALSE(CardHandle::CheckIsActiveByItem(1376));
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  Open("CardHandlebook#World");
  EXPECT_EQ(g.Text("btnDo"), "激 活");
  g.Press("btnDo");
  EXPECT_TRUE(CardHandle::CheckIsActiveByItem(1376));
  EXPECT_EQ(g.Count(1376), 0);
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
  EXPECT_EQ(g.Text("btnDo"), "升 星");
  g.Press("btnDo");
  g.Press("btnDo");
  EXPECT_EQ(cc.GetLevel(*book.FindByItem(1376)), 3);
  // Activation cost only the item. The two stars after it took 250 of the 300 starting points,
  // which is too little for the next one.
  EXPECT_EQ(player.attrs[ACTOR_CARD_BOSS_POINT], 50);
  EXPECT_FALSE(g.RedDot("btnDo"));
  const int sent = g.SentCount(kSys, 3);
  g.Press("btnDo");
  // The count of sent messages stays the same, so the client itself refuses the press and does not
  // leave it to the realm.
  EXPECT_EQ(g.SentCount(kSys, 3), sent);
  EXPECT_EQ(Of(cc.GetCardProp(*book.FindByItem(1376), 3), 5), 1350);
}

TEST_F(CardTest, ADoubleTapActivatesACardAndPaysForNoStar) {
  Give(player, {{"id", 1376}, {"count", 1}});
  Open("CardHandlebook#World");
  g.Advance(1);
  const Node activate = g.N("btnDo");
  // The first tap goes out while the game is slow, and the second follows 0.3 seconds later. The
  // starting points would pay for a star, so a level of 1 shows that the second tap bought
  // nothing.
  g.is_slow = true;
  g.Tap(activate), g.Advance(0.2);
  g.is_slow = false;
  g.Advance(0.1), g.Tap(activate), g.Advance(0.5);
  EXPECT_EQ(cc.GetLevel(*book.FindByItem(1376)), 1);
}

TEST_F(CardTest, ClosedSuitsStayClosed) {
  // The calendar can open and close suits: from this day to the next one set below, suit 3 of
  // class 1 opens while suit 1 of class 4 closes.
  g.Day(1, 2, 1);
  EXPECT_FALSE(cc.CheckSuitOpen(1, 3));
  EXPECT_TRUE(cc.CheckSuitOpen(4, 1));
  EXPECT_FALSE(cc.CheckSuitOpen(4, 2));
  EXPECT_TRUE(cc.GetLine(1).GetNext(3).empty());
  g.Day(9, 3, 0);
  EXPECT_FALSE(cc.CheckSuitOpen(4, 1));
  EXPECT_TRUE(cc.CheckSuitOpen(1, 3));
  g.Day(90, 1, 2);
  EXPECT_TRUE(cc.CheckSuitOpen(4, 2)) << "it stays open after the next merge";
}

TEST_F(CardTest, ANewDayGivesARedDotForTheSuitThatItOpens) {
  constexpr int kOfSecondSuit = 4694;
  g.Day(1);
  // Takes away the cards that would light the red dot by themselves. The card of the second suit
  // is then in the bag at both checks, and only the day differs.
  Pay(player, {{"id", 4670}, {"count", 1}});
  Pay(player, {{"id", 4671}, {"count", 2}});
  Give(player, {{"id", kOfSecondSuit}, {"count", 1}});
  g.Advance(2);
  EXPECT_EQ(g.Remind("CardHandlebookGod"), 0);
  g.Day(3);
  g.Advance(2);
  EXPECT_EQ(g.Remind("CardHandlebookGod"), 1);
}

TEST_F(CardTest, ASuitThatOpensWhileItsPageIsOpenGetsATab) {
  g.Day(60, 2, 1);
  Open("CardHandlebook#Super");
  EXPECT_FALSE(FindTab("传世"));
  g.Day(61, 3, 1);
  g.Advance(1);
  g.Press(FindTab("传世"));
  // Each of the two characters takes three bytes in UTF-8, so six bytes hold the name of the suit.
  EXPECT_EQ(g.Text("labSuit").substr(0, 6), "传世");
}

// Of the cards of equipment, the first four share a pool of their own.
TEST_F(CardTest, EquipmentCardsHaveTheirPools) {
  g.Recv(kSys, 3, UChar(4), UChar(1), UChar(4), UChar(1));
  g.Recv(kSys, 3, UChar(4), UChar(1), UChar(5), UChar(1));
  // The message holds a count of 2 and then the points of pools 1 and 2. Item 6440 can use the 100
  // of pool 1, but item 6439 has to wait until pool 5 is filled below.
  g.Recv(kSys, 6, UChar(2), Int(100), Int(0));
  EXPECT_FALSE(cc.GetUpgrade(*book.FindByItem(6439)).CanDo());
  EXPECT_TRUE(cc.GetUpgrade(*book.FindByItem(6440)).CanDo());
  g.Recv(kSys, 7, UChar(5), Int(100));
  EXPECT_TRUE(cc.GetUpgrade(*book.FindByItem(6439)).CanDo());
}

TEST_F(CardTest, CompleteSuitsGiveMoreAttributes) {
  // Nine cards get level 5 and the fourth gets 3, so the suit stands at 3. Level 1 is the
  // activation without a star, so level 3 completes the tier of 2 stars, and 9 of 10 cards reach 3
  // stars.
  for (int index = 1; index <= 10; ++index)
    g.Recv(kSys, 3, UChar(4), UChar(2), UChar(index), UChar(index == 4 ? 3 : 5));
  EXPECT_EQ(cc.GetCardSuitLv(2), 3);
  EXPECT_EQ(cc.GetLevelCardNumBigger(2, 4), 9);
  Open("CardHandlebook#Super");
  g.Press(FindTab("传世"));
  EXPECT_EQ(g.Text("richTier1"), "全部2星 10/10");
  EXPECT_EQ(g.Text("richTier2"), "全部3星 9/10");
  // One card back at level 0 is enough to bring the whole suit down to 0.
  g.Recv(kSys, 3, UChar(4), UChar(2), UChar(7), UChar(0));
  EXPECT_EQ(cc.GetCardSuitLv(2), 0);
  g.Press(FindTab("神装"));
  g.Press(g.Row("phGrid", 1));
  EXPECT_TRUE(Feature::IsOpenByDef("CardHandleDetail"));
  g.Press("btnDo");
  EXPECT_TRUE(CardHandle::CheckIsActiveByItem(6436));
}

TEST_F(CardTest, SpareCardsBecomePoints) {
  ItemPtr spare;
  for (const ItemPtr& item : player.Get<Bag>().items)
    if (item->item_id == 1377) spare = item;
  ASSERT_TRUE(spare);
  // Melts one entry of the bag, named by its series. It is a stack of three, and each card in it
  // is worth 50 points.
  player.Recv(MsgType(ProtocolIDConst::Equip, 41), Body(UChar(0), UChar(1), spare->series).Bytes());
  EXPECT_EQ(player.attrs[ACTOR_CARD_BOSS_POINT], 300 + 3 * 50);
}

}  // namespace
