/*
 * Plays the beauty pages against the local realm. The fixture starts a game with its controllers
 * and a realm player; clicks or calls of the client send commands, and advancing the clock gives
 * the answers time to arrive. Checks then read the client's copy through cc and bag, or the
 * realm's through player. Messages put in with Recv change the client alone, so a test that needs
 * the realm to agree has to set its state too.
 */
#include "game/bag/bag_data.h"
#include "game/beauty/api.h"
#include "game/beauty/beauty_cc.h"
#include "game/beauty/levels.h"
#include "game/beauty/types.h"
#include "realm/bag.h"
#include "tests/game.h"
#include "ui/cost/cost.h"
#include "ui/equip/tip_section.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kHero = ProtocolIDConst::Hero;

// Members are initialised in the order of their declaration. The game has to come first, because
// the player and both instances are taken from it.
struct BeautyTest : testing::Test {
  Game g{{"BagCtrl", "ChatCtrl", "EquipCtrl", "TipCtrl", "PetCtrl", "BeautyCtrl"}};
  Player& player = g.UseRealm();
  BeautyCC& cc = *BeautyCC::Instance;
  BagData& bag = *BagData::Instance;
  BeautyTest() {
    // Plenty of coins, so that the price of raising her never stops a test.
    player.SetAttr(ACTOR_COIN_L, 1e9);
    g.Advance(1);
  }
  // Works because a new role starts with the keepsake 9109 in the bag. A test that spends it first
  // can't win her this way.
  void Win() {
    cc.SendUpgrade(1);
    g.Advance(1);
  }
  // The item is given in the realm and returned from the client's bag, so time has to pass in
  // between.
  ItemPtr Add(int item_id, int count = 1) {
    Give(player, {{"type", 0}, {"id", item_id}, {"count", count}});
    g.Advance(0.5);
    return bag.GetItem(item_id);
  }
  static int Place(int slot, int beauty = 1) { return BeautyCC::PlaceOf(beauty, slot); }
};

TEST_F(BeautyTest, AKeepsakeWinsHerAndCoinsRaiseHer) {
  EXPECT_EQ(g.Remind("BeautyUpgrade"), 1);
  g.Open("Pet#Beauty");
  g.Click(g.Row("phFaces", 2));
  EXPECT_EQ(g.Notices(), L("Beauty.BeautyOpenStr", {"婉儿", 10})) << "the first one has to grow before";
  EXPECT_FALSE(g.Visible("btnUse"));
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  g.Press("btnDo");
  EXPECT_EQ(cc.GetBeautyVo(1).lv, 1);
  EXPECT_FALSE(bag.GetHasItemInBag(9109));
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
  EXPECT_FALSE(Beauty::GetBaseProp().Empty()) << "the battle pet gains too";
  g.Press("btnUse");
  EXPECT_EQ(cc.GetUse(), 1);
  EXPECT_NE(g.Notices().find("请先让战宠出战"), std::string::npos) << "she comes with the battle pet";
  // The same button sends her away again when she is in use.
  g.Press("btnUse");
  EXPECT_EQ(cc.GetUse(), 0);

  while (cc.GetBeautyVo(1).lv < 10) g.Press("btnDo");
  // The first beauty is at level 10 now, which is what the notice above asked for.
  g.Press(g.Row("phFaces", 2));
  player.SetAttr(ACTOR_DIAMOND, 1000);
  g.Advance(0.5);
  g.Press("btnDo");
  EXPECT_EQ(cc.GetBeautyVo(2).lv, 0) << "the player hasn't agreed to pay diamonds";
  g.Press("checkDiamond");
  g.Press("btnDo");
  // 1000 diamonds less the price of 600 leave 400.
  EXPECT_EQ(std::tuple(cc.GetBeautyVo(2).lv, player.attrs[ACTOR_DIAMOND]), std::tuple(1, 400));
}

// On that day recharging gives a keepsake, and diamonds don't win her.
TEST_F(BeautyTest, HasAnOfferOnItsFirstDay) {
  player.SetAttr(ACTOR_DIAMOND, 1000);
  // Takes the keepsake away, so that the diamonds are the only other way to win her.
  Pay(player, {{"type", 0}, {"id", 9109}, {"count", 1}});
  g.Day(3);
  g.Advance(3);
  g.Open("Pet#Beauty");
  EXPECT_TRUE(g.Visible("btnSupport") && !g.Visible("checkDiamond"));
  // The 1000 diamonds raise no red dot on this day, but do on the next.
  EXPECT_FALSE(cc.GetBeautyRemind(1));
  EXPECT_EQ(g.Remind("BeautyUpgrade"), 0);
  g.Day(4);
  g.Advance(1);
  g.Open("Pet#Beauty");
  EXPECT_TRUE(!g.Visible("btnSupport") && g.Visible("checkDiamond"));
  EXPECT_TRUE(cc.GetBeautyRemind(1));
}

// New pieces are only offered for the first beauty; for others the slot has a red dot.
TEST_F(BeautyTest, WearsBetterPiecesOnBothHands) {
  EquipLine* line = EquipLine::OfView("Pet#Beauty");
  const ItemPtr bangle = Add(9075);
  EXPECT_FALSE(line->Better(bangle)) << "she isn't won yet";
  Win();
  // No place is given, so the line has to find one: first slot 4, then slot 5 for the other hand.
  line->Do(EquipLine::Act::Wear, bag.GetItem(9075), {});
  g.Advance(0.5);
  EXPECT_TRUE(line->GetWorn(Place(4)) && !line->GetWorn(Place(5)));
  line->Do(EquipLine::Act::Wear, bag.GetItem(9075), {});
  g.Advance(0.5);
  EXPECT_TRUE(line->GetWorn(Place(5))) << "the other hand";
  // Both hands wear the same bangle already, and an equal piece isn't better.
  EXPECT_FALSE(line->Better(Add(9075)));

  // Tells only the client that the second beauty is won. In the realm she is still at level 0, so
  // Dress would refuse a piece for her.
  g.Recv(kHero, 30, Char(2), Char(1));
  EXPECT_FALSE(line->Better(bag.GetItem(9075)));
  EXPECT_TRUE(line->HasBetter(Place(4, 2)) && cc.GetBeautyRemind(2));
  const ItemPtr better = Add(9083);
  // The result is a place and not just a yes: the hand where the new piece would go.
  EXPECT_EQ(line->Better(better), Place(4));
  const auto buttons = TipAct::Get(TipItem(line->GetWorn(Place(4)), EquipTip::FROM_BAG_EQUIP));
  EXPECT_TRUE(!buttons.at(0).reminds && buttons.at(1).reminds) << "to take it off, and to change it";
  g.Open("Pet#Beauty");
  g.Press(g.Row("phFaces", 2));
  // The page shows the second beauty, but the piece was offered for the first and has to reach
  // her.
  line->Fly(better);
  g.Advance(2);
  EXPECT_EQ(line->GetWorn(Place(4))->item_id, 9083) << "the page has turned to her";
  line->Do(EquipLine::Act::Off, line->GetWorn(Place(4)), Place(4));
  g.Advance(0.5);
  EXPECT_FALSE(line->GetWorn(Place(4)));
  EXPECT_TRUE(bag.GetHasItemInBag(9083));
}

// The number of pairs is the smaller count of the two pieces: two bangles and one ring give min(2,
// 1) = 1, and two of each give 2.
TEST_F(BeautyTest, APieceCountsInOnePairOnly) {
  const int bangle = 9075, ring = 9076;
  auto count = [](const std::vector<int>& worn) {
    int64_t life = 0;
    for (const Value& attr : BeautyLevels::GetSuitAttr(worn))
      if (attr["type"].Int() == 5) life += attr["value"].Int();
    // One pair gives 400 life, so the sum divided by 400 is the number of pairs.
    return life / 400;
  };
  EXPECT_EQ(count({bangle, bangle}), 0);
  EXPECT_EQ(count({bangle, ring, bangle}), 1);
  EXPECT_EQ(count({bangle, ring, ring, bangle}), 2);
  EXPECT_EQ(count({bangle, ring + 8}), 0) << "of another grade";
}

TEST_F(BeautyTest, LearnsWhatHerLevelAllows) {
  Win();
  EXPECT_EQ(cc.GetCanLearn(1), 0);
  g.Recv(kHero, 30, Char(1), Char(20));
  // The client decides by its own level whether to offer the art, and the realm checks its own
  // again in Learn, so both need level 20.
  player.Get<BeautyState>().levels = {20};
  EXPECT_EQ(cc.GetCanLearn(1), 1);
  g.Open("Pet#Beauty");
  g.Press("btnLearn");
  g.Advance(0.5);
  // Three lessons bring the first art to its top. The power is read anew each time, so every
  // single lesson has to add something.
  for (int time = 1; time <= 3; ++time) {
    const double power = player.attrs[ACTOR_BATTLE_POWER];
    g.Press(g.Row("phList", 2)["btnLearn"]);  // the first card is empty
    g.Advance(3);
    EXPECT_EQ(cc.GetBeautyVo(1).learn[1], time);
    EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
  }
  EXPECT_TRUE(cc.GetLearning(1, 1).IsTop());
  // With the first art at its top, the next one to learn is the second.
  EXPECT_EQ(cc.GetCanLearn(1), 2);
  EXPECT_FALSE(cc.GetLearning(1, 3).lack.empty());
}

TEST_F(BeautyTest, ABlueprintAndACommonPieceMakeOneForHer) {
  Win();
  const ItemPtr paper = Add(9103);
  const ItemPtr helmet = Add(111);
  EXPECT_TRUE(cc.GetPaperRemind(paper));
  // Counted before mixing, since the bag may hold such items already.
  const int had = bag.GetItemNumInBagById(9073), papers = bag.GetItemNumInBagById(9103);
  Feature::OpenFlushByDef("BeautyMix", 0, "list", Value::List({1}));
  g.Advance(1);
  g.Press(g.Row("phList", 3));
  // Without a chosen piece the button only gives a notice.
  g.Press("btnDo");
  EXPECT_EQ(g.Notices(), L("Beauty.ChoosePiece"));
  g.Press("phNeed");
  g.Advance(0.5);
  EXPECT_EQ(g.Item(g.Row("phGrid", 1)), 111);
  g.Press(g.Row("phGrid", 1));
  g.Advance(0.5);
  g.Press("btnDo");
  EXPECT_EQ(bag.GetItemNumInBagById(9073), had + 1);
  EXPECT_EQ(bag.GetItemNumInBagById(9103), papers - 1);
  EXPECT_EQ(g.Text("labNeedCount"), "") << "that piece is gone";
}

TEST_F(BeautyTest, SmeltingGivesMaterialsForExchanges) {
  g.Open("BeautySmelt");
  const int chips = bag.GetItemNumInBagById(9105), pieces = int(BeautyCC::GetSmeltList().size());
  g.Press(g.Row("phGrid", 1));
  // The comma keeps both calls under the condition: confirm the dialog if there is one, then wait.
  if (g.HasDialog()) g.Dialog().Ok(), g.Advance(0.5);
  g.Press("btnDo");
  EXPECT_EQ(int(BeautyCC::GetSmeltList().size()), pieces - 1);
  EXPECT_GT(bag.GetItemNumInBagById(9105) + bag.GetItemNumInBagById(9106), chips);

  // Enough chips that the price can't stop the exchange.
  Add(9105, 500);
  g.Press("btnExchange");
  g.Advance(1);
  const UpgradeLine* offers = UpgradeLine::OfView("BeautyExchange");
  EXPECT_EQ(offers->GetNext(1).size(), 8u);
  const int had = bag.GetItemNumInBagById(9078);
  // Row 8 is the last one on show. Having it moves the highest row exchanged to 8, so CountOffers
  // gives 8 + 1 = 9.
  g.Press(g.Row("phList", 8)["btnDo"]);
  EXPECT_EQ(bag.GetItemNumInBagById(9078), had + 1);
  EXPECT_EQ(offers->GetNext(1).size(), 9u) << "what comes next shows once the last one was had";
}

TEST_F(BeautyTest, IgnoresALateAnswerAboutAnotherPlayer) {
  cc.BrowsePlayer(7, 0);
  g.Recv(kHero, 36, UInt(7), UShort(1), UChar(1), Char(2), Char(9), Char(0));
  EXPECT_EQ(cc.GetOtherBeauty(2).lv, 9);
  cc.BrowsePlayer(8, 0);
  g.Recv(kHero, 36, UInt(7), UShort(1), UChar(1), Char(2), Char(9), Char(0));
  // Player 8 is awaited now, so the answer about 7 must not count, and the level 9 from before
  // must not remain either.
  EXPECT_EQ(cc.GetOtherBeauty(2).lv, 0);
}

TEST_F(BeautyTest, BoundDiamondsWinHerToo) {
  const Value price = BeautyLevels::GetPrice(BeautyLevels::GetCount(), 1);
  // 2000 diamonds alone don't meet the price; with 1000 bound ones as well it is met.
  for (int bound : {0, 1000}) {
    player.SetAttr(ACTOR_DIAMOND, 2000);
    player.SetAttr(ACTOR_BIND_DIAMOND, bound);
    g.Advance(0.5);
    EXPECT_EQ(Cost(price).IsEnough(), bound > 0);
  }
}

}  // namespace
