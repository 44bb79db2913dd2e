/*
 * Plays the celebration's pages through a Game joined to the local realm: a test gives items or
 * pays, opens a page, presses named rows and buttons, and then checks the bag, the client's
 * counters, notices, red dots or open views. The EventPage constants pair a page with an award
 * and, where one is needed, the press that earns it. Order matters inside a test, since later
 * expectations build on what earlier presses have used up.
 */
#include "game/celebration/celebration_cc.h"
#include "game/celebration/offerings.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/claims.h"
#include "tests/event_pages.h"

namespace {

constexpr int kFlag = 2901;
const Value merits{{"type", tagAwardType::qatHonorVaule}, {"count", 5}};

const EventPage offers{
    "Celebration#Sacrifice",
    {{"type", tagAwardType::qatHonorVaule}, {"count", 15}}};  // for the flags of a new role
// The row has to be pressed before btnGet, which stands outside the list and carries no tier of
// its own.
void ClaimFirstTier(Game& g) {
  g.Press(g.Row("phList", 1));
  g.Press("btnGet");
}
const EventPage tier{"Celebration#Main", Item(276, 20), nullptr, &ClaimFirstTier};  // for these flags, too

const auto hand_in = [](Game& g) { g.Press(g.Row("phList", 4)["btnDo"]); };
const EventPage wing{"CelebrationWing#Sacrifice", merits, nullptr, hand_in, 12};
const EventPage wing_tier{"CelebrationWing#Main", Item(276, 20), nullptr, &ClaimFirstTier, 12};
const EventPage wheel{"CelebrationWing2#Sacrifice", merits, nullptr, hand_in, 26};
const EventPage wheel_tier{"CelebrationWing2#Main", Item(276, 20), nullptr, &ClaimFirstTier, 26};
const EventPage mount{"CelebrationMount2#Sacrifice", merits, nullptr, hand_in, 19};
const EventPage mount_tier{"CelebrationMount2#Main", Item(276, 20), nullptr, &ClaimFirstTier, 19};

struct CelebrationTest : testing::Test {
  Game g{{"BagCtrl", "SysActivityCC", "ChargeRewardCtrl", "ChongzhiCtrl", "DressCtrl", "GuildCtrl", "TipCtrl",
          "CelebrationCtrl"}};
  Player& player = g.UseRealm();
  // The game advances by 1 after the gift, so counts that a test reads next are taken after that
  // step.
  void Have(int item, int count) {
    Give(player, Item(item, count));
    g.Advance(1);
  }
};

TEST_F(CelebrationTest, TakesOnlyItemsThatCanStillBeOffered) {
  Have(kFlag, 30);
  // The count is read instead of assuming 30, because the role may own flags already. Each flag is
  // worth 10 points, so the 20 accepted today give 200, and a total of 30 would give 300 after
  // both days.
  const int64_t had = g.Count(kFlag);
  g.Open("Celebration#Sacrifice");
  g.Press(g.Row("phList", 1)["btnDo"]);
  EXPECT_EQ(g.Count(kFlag), had - 20);
  EXPECT_EQ(CelebrationCC::Instance->mySacrificeToday, 200);
  g.Press(g.Row("phList", 1)["btnDo"]);
  EXPECT_EQ(g.Count(kFlag), had - 20) << "nothing more today";
  // The clock moves on by 86400 seconds and the day is begun before the next press, which renews
  // the limit of 20. The expected rest of 0 holds as long as the role had at most 40 flags.
  player.Get<ServerCalendar>().ahead += 86400;
  player.BeginDay();
  g.Advance(1);
  g.Press(g.Row("phList", 1)["btnDo"]);
  EXPECT_EQ(g.Count(kFlag), 0);
  EXPECT_EQ(CelebrationCC::Instance->mySacrificeTotal, 10 * had);
}

TEST_F(CelebrationTest, PiecesCanBeTickedUpToTheOffersLeft) {
  Have(399, 1), Have(399, 1), Have(399, 1);
  g.Open("Celebration#Sacrifice");
  g.Advance(1);
  // Leaves two offers for type 6, one fewer than the pieces given, so that the third tick can be
  // refused.
  g.Recv(ProtocolIDConst::Misc2, 178, UChar(6), UChar(2));
  g.Press(g.Row("phList", 6)["btnDo"]);
  // Nothing is ticked yet, so this press must only bring the notice to choose an offering first.
  g.Press("btnDo");
  EXPECT_NE(g.Notices().find("请先选择祭品"), std::string::npos);
  g.Advance(5);
  for (int piece = 1; piece <= 3; ++piece) g.Press(g.Row("phGrid", piece));
  EXPECT_NE(g.Notices().find("剩余次数不足"), std::string::npos);
  const auto count = [] { return CelebrationCC::GetOfferings(CelebrationCC::GetQuest(6)).size(); };
  const size_t had = count();
  // Two pieces are ticked, as the third was refused, so two leave the list and the window for
  // choosing closes.
  g.Press("btnDo");
  EXPECT_EQ(count(), had - 2);
  EXPECT_FALSE(Feature::IsOpenByDef("CelebrationChooseView"));
}

TEST_F(CelebrationTest, APressOnThePrizeShowsItsTip) {
  g.Open("CelebrationWing#Main");
  g.Press("layerClick");
  EXPECT_TRUE(Feature::IsOpenByDef("ItemTip"));
}

TEST_F(CelebrationTest, AGiftThatIsntReachedStaysOpen) {
  g.Open("Celebration#Main");
  g.Press(g.Row("phList", 5));
  g.Press("btnGet");
  EXPECT_TRUE(Feature::IsOpenByDef("CelebrationGiftView"));
  EXPECT_FALSE(g.RedDot("btnGet"));
}

TEST_F(CelebrationTest, GuildMembersShareTheirPoints) {
  constexpr int kOfTownsfolk = 1;
  Have(kFlag, 20);
  g.Open("Celebration#Sacrifice");
  g.Press("btnRank");
  EXPECT_NE(g.Notices(), "") << "it has no guild";
  // The guild is set directly on the player, after the press without one has been answered by a
  // notice.
  player.SetAttr(OBJ_ATTR::ACTOR_GUILD_ID, kOfTownsfolk);
  g.Press(g.Row("phList", 1)["btnDo"]);
  // Read after the offering, so the 3 added are from the claim alone.
  const int64_t had = g.Count(364);
  g.Press(g.Row("phDays", 2));
  g.Press("btnGet");
  EXPECT_EQ(g.Count(364), had + 3);
  g.Press("btnRank");
  EXPECT_EQ(g.Row("phList", 1)["labName"].GetText(), "青衫客");
}

TEST_F(CelebrationTest, RechargingGivesAnItemToOffer) {
  SetOpenDay(g, player, 12);
  g.Open("CelebrationWing#Sacrifice");
  EXPECT_FALSE(g.RedDot(g.Row("phList", 1)["btnDo"]));
  player.Pay(6, 0);
  g.Advance(1);
  EXPECT_TRUE(g.RedDot(g.Row("phList", 1)["btnDo"]));
  // Neither of these two presses uses up the item: one 2911 is still in the bag after them. The
  // press after the recharge view is closed hands it in for 50 points.
  g.Press(g.Row("phList", 1)["btnDo"]);
  g.Press(g.Row("phList", 1)["btnDo"]);
  EXPECT_EQ(g.Count(2911), 1);
  Feature::CloseViewByDef("CelebrationWingRechargeView");
  g.Advance(1);
  g.Press(g.Row("phList", 1)["btnDo"]);
  EXPECT_EQ(g.Count(2911), 0);
  EXPECT_EQ(CelebrationWingCC::Instance->mySacrificeToday, 50);
}

TEST_F(CelebrationTest, OnePressHandsInAllItems) {
  SetOpenDay(g, player, 12);
  Have(2912, 30);
  const int64_t had = g.Count(2912);
  g.Open("CelebrationWing#Sacrifice");
  g.Press(g.Row("phList", 4)["btnDo"]);
  EXPECT_EQ(g.Count(2912), had - 20) << "the limit of a day";
  EXPECT_EQ(CelebrationWingCC::Instance->mySacrificeToday, 200);
}

TEST_F(CelebrationTest, TypesMissingInAMessageKeepTheirCounts) {
  const CelebrationCC& cc = *CelebrationCC::Instance;
  const auto left = [&](int type) { return cc.GetSacrificeCount(CelebrationCC::GetQuest(type)); };
  const int64_t pieces = left(Offerings::TigerPieces);
  // With 0 pieces left, the check below would also pass if missing types were set to 0.
  ASSERT_GT(pieces, 0);
  g.Recv(CelebrationCmd::kAllLeft, List<int>{1, 0});
  EXPECT_EQ(left(Offerings::Flags), 1);
  EXPECT_EQ(left(Offerings::TigerPieces), pieces);

  const auto& wing = *CelebrationWingCC::Instance;
  List<CelebrationCmd::Done> all(6, {.done = UChar(1)});
  // Gives all six types a count of 1 first, so that the later message with a single entry has
  // something to lose at type 6.
  g.Recv(CelebrationCmd::kWing.all_done, all);
  const std::string last = wing.GetCountText(6);
  g.Recv(CelebrationCmd::kWing.all_done, List<CelebrationCmd::Done>{{}});
  EXPECT_EQ(wing.GetCountText(6), last);
}

}  // namespace
