/*
 * Plays the cabinet through a simulated client and realm: a test opens a tier's page or feeds in a
 * server message, lets time pass, and reads tokens, attributes and reminders. The fixture keeps
 * the realm's player beside the client, so a test can also send a request past the page's own
 * guards. Time has to advance between a gift or message and the check that depends on it.
 */
#include "game/quest/api.h"
#include "game/treasure_cabinet/commands.h"
#include "game/treasure_cabinet/treasure_cabinet_cc.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/world.h"
#include "tests/earned.h"
#include "tests/event_pages.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kToken = 12911;

// The server offers a single item.
void PutOut(Game& g, int tier, int item, int cost) {
  g.Recv(ProtocolIDConst::Misc2, 92, Int(3725), UChar(tier), UChar(1), Short(item), UChar(5), UShort(cost),
         UChar(0));
  g.Advance(3);
}

EventPage Tier(const char* page, int token) {
  // The token is captured by value because the stored function outlives this call.
  return {page, {}, [token](Player& player) { Give(player, Item(token, 100)); }};
}
const EventPage tiers[] = {Tier("TreasureCabinet#Hundred", kToken), Tier("TreasureCabinet#Thousand", 12912),
                           Tier("TreasureCabinet#TenThousand", 12913),
                           Tier("TreasureCabinet#Ancient", 12914)};

const Earned goods{Owns(Item(kToken, 100)), CabinetCmd::kBuy, 1, 1};
const Earned others{Owns({{"type", tagAwardType::qatZS}, {"count", 20}}), CabinetCmd::kRefresh, 1};
const Earned quest{[](Player& player) {
                     Kill boss{.is_boss = true};
                     for (int i = 0; i < 2; ++i) WorldEvents::TellKilled(player, boss);
                   },
                   CabinetCmd::kEndQuest, 1};

struct TreasureCabinetTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "HolyEquipCtrl", "TreasureCabinetCtrl"}};
  Player& player = g.UseRealm();
  const QuestOffer& GetQuest() {
    for (const QuestOffer* offer : QuestOffer::All())
      if (offer->type == QuestType::Cabinet) return *offer;
    throw ScriptError("the cabinet has no quest");
  }
  void KillBoss(int monster) {
    Kill kill{.monster_id = monster, .is_boss = true};
    WorldEvents::TellKilled(player, kill);
    g.Advance(1);
  }
};

TEST_F(TreasureCabinetTest, EachTierSellsItsGoodsOnceForItsTokens) {
  int tier = 0;
  for (const char* page : {"Hundred", "Thousand", "TenThousand", "Ancient"}) {
    SCOPED_TRACE(page);
    // The increment comes after the use, so Hundred takes token 12911 and tier then holds 1, the
    // number that the requests below send.
    const int token = 12911 + tier++;
    Give(player, Item(token, 100));
    g.Open(std::string("TreasureCabinet#") + page);
    const int64_t had = g.Count(token);
    const int item = g.Item(g.Row("phList", 1)["phItem"]);
    const int64_t items = g.Count(item);
    g.Press(g.Row("phList", 1)["btnDo"]);
    const int64_t left = g.Count(token);
    EXPECT_LT(left, had);
    EXPECT_GT(g.Count(item), items);
    EXPECT_TRUE(g.Row("phList", 1)["imgDone"].IsVisible());
    // Sent straight from the player, past the client: the row just bought, a row that does not
    // exist and a tier that does not exist. None may cost a token.
    for (auto [which, row] : {std::pair(tier, 1), std::pair(tier, 99), std::pair(9, 1)})
      player.Recv(MsgType(ProtocolIDConst::Misc2, 87), Body(UChar(which), UChar(row)).Bytes());
    g.Advance(1);
    EXPECT_EQ(g.Count(token), left);
  }
}

TEST_F(TreasureCabinetTest, DiamondsBringOtherGoodsAFewTimesADay) {
  player.SetAttr(ACTOR_BIND_DIAMOND, 100), player.SetAttr(ACTOR_DIAMOND, 1000);
  g.Open("TreasureCabinet#Thousand");
  Give(player, Item(12912, 100));
  g.Advance(1);
  const int64_t tokens = g.Count(12912);
  // Both buttons go at once. The refresh costs 40 diamonds, and the purchase must not take tokens
  // for goods that the player did not choose.
  g.PressBoth("btnRefresh", g.Row("phList", 1)["btnDo"]);
  EXPECT_EQ(g.Count(12912), tokens) << "what has come instead";
  g.Click("btnRefresh"), g.Advance(0.3);
  g.Tap(g.N("btnRefresh"));  // a double tap
  g.Advance(1);
  // Two payments of 40: one for the joint press, one for the click with its double tap. Bound
  // diamonds go first, which leaves 20.
  EXPECT_EQ(player.attrs[ACTOR_BIND_DIAMOND], 100 - 2 * 40);
  for (int i = 0; i < 7; ++i) g.Press("btnRefresh");
  // Only three of the seven presses pay, for five refreshes that day. They cost 200 in all: 100
  // bound diamonds and 100 others, so 900 are left.
  EXPECT_EQ(player.attrs[ACTOR_DIAMOND], 1100 - 5 * 40);
  BeginNextDay(g, player);
  g.Press("btnRefresh");
  EXPECT_EQ(player.attrs[ACTOR_DIAMOND], 1100 - 6 * 40);
}

TEST_F(TreasureCabinetTest, ADotMarksGoodsThatAreBetterThanTheWornPiece) {
  constexpr int kSword1 = 6951, kSword2 = 6959, kOfOtherLine = 6975;
  PutOut(g, 1, kSword1, 5);
  EXPECT_EQ(g.Remind("TreasureCabinet100"), 1);
  PutOut(g, 1, kSword1, 50);
  EXPECT_EQ(g.Remind("TreasureCabinet100"), 0) << "too few tokens";
  PutOut(g, 1, kSword1, 5);
  g.Wear(kSword1);
  g.Advance(3);
  EXPECT_EQ(g.Remind("TreasureCabinet100"), 0);
  PutOut(g, 1, kOfOtherLine, 5);
  EXPECT_EQ(g.Remind("TreasureCabinet100"), 1) << "that has places of its own";
  Give(player, Item(kOfOtherLine, 1));
  g.Advance(1);
  g.Wear(kOfOtherLine);
  g.Advance(3);
  EXPECT_EQ(g.Remind("TreasureCabinet100"), 0);
  // This is compared with the first sword, which is still worn beside the piece of the other line.
  PutOut(g, 1, kSword2, 5);
  EXPECT_EQ(g.Remind("TreasureCabinet100"), 1);
  g.Open("TreasureCabinet#Hundred");
  // 3725 seconds are 1:02:05, and PutOut has let 3 of them pass. The last digit is left out, as it
  // moves with the clock.
  EXPECT_EQ(g.Text("labTime").substr(0, 4), "02:0") << "without hours";
}

TEST_F(TreasureCabinetTest, BossesDropTokensUpToTheDailyLimit) {
  const int64_t had = g.Count(kToken);
  // Forty kills bring 30 tokens, so the last kills pay nothing. The ancient tokens below still
  // arrive after this limit is reached.
  for (int i = 0; i < 40; ++i) KillBoss(132);
  EXPECT_EQ(g.Count(kToken), had + 30);
  KillBoss(21311);
  EXPECT_EQ(g.Count(12914), 2);
  BeginNextDay(g, player);
  KillBoss(132);
  EXPECT_GT(g.Count(kToken), had + 30) << "that of the last day";
}

TEST_F(TreasureCabinetTest, KillsFulfilAQuestWhichPaysOnce) {
  player.SetAttr(CREATURE_LEVEL, 49);
  EXPECT_FALSE(GetQuest().can_show());
  player.SetAttr(CREATURE_LEVEL, 50);
  g.Advance(0.1);
  EXPECT_TRUE(GetQuest().can_show());
  KillBoss(7);
  KillBoss(7);
  KillBoss(7);
  // Counted after the kills, so that tokens they drop are not taken for the reward of 2.
  const int64_t had = g.Count(kToken);
  GetQuest().go();
  g.Advance(0.5);
  EXPECT_EQ(g.Count(kToken), had + 2);
  EXPECT_EQ(TreasureCabinetCC::Instance->GetQuestValue(), 0) << "the next one";
}

}  // namespace
