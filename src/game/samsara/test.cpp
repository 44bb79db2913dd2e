/*
 * Plays reincarnation through its windows, with a local player behind them whose attributes and
 * items change as a result. The fixture gives each of its tests a role of level 600, and the tests
 * press buttons, let time pass and compare texts, counts and power. States that are slow to reach,
 * such as the top level, are set by handing the client a message directly. Time has to advance
 * after a change of attributes before the client's view of it is checked.
 */
#include "game/bag/bag_data.h"
#include "game/browse/api.h"
#include "game/recycle/api.h"
#include "game/samsara/api.h"
#include "game/samsara/qianghua_cc.h"
#include "game/samsara/samsara_cc.h"
#include "realm/bag.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

struct SamsaraTest : testing::Test {
  Game g{
      {"BagCtrl", "EquipCtrl", "SamsaraCtrl", "GoldenEquipStrengthCtrl", "GoldenEquipCtrl", "RecycleCtrl"}};
  Player& player = g.UseRealm(600);
  SamsaraCC& cc = *SamsaraCC::Instance;
  SamsaraTest() {
    // Level 600 is above 520, the last level without exchanges, so tests can exchange at once and
    // must lower the level to see a refusal.
    player.SetAttr(ACTOR_CIRCLE, 1);
    player.SetAttr(CREATURE_LEVEL, 600);
    g.Advance(4);
  }
  // Read from the player's attributes at each call, so a value kept earlier can be compared with a
  // later one.
  double Power() { return player.attrs[ACTOR_BATTLE_POWER]; }
};

TEST_F(SamsaraTest, LevelsOfTheRoleAreExchangedForExperience) {
  const double power = Power();
  g.Open("Samsara#Common");
  EXPECT_EQ(g.Text("labBar"), "6000/990");
  // The three levels take 5940 of the 6000 experience together, which leaves the 60 checked below.
  // The fourth needs 3960, so the red dot goes out.
  for (int i = 0; i < 3; ++i) g.Press("btnDo");
  EXPECT_EQ(cc.GetLv(), 3);
  EXPECT_EQ(SamsaraApi::GetStage(), 1);
  EXPECT_GT(Power(), power);
  EXPECT_EQ(g.Text("labBar"), "60/3960");
  EXPECT_FALSE(g.RedDot("btnDo"));

  Give(player, {{"type", tagAwardType::qatBindCoin}, {"count", 1000000}});
  g.Advance(1);
  EXPECT_EQ(g.Text("labLateLv"), "599");
  // Three taps, 0.4 seconds apart, must give up only one level. The role goes from 600 to 599, and
  // the experience from 60 to 3310, which is a single gain of 3250.
  for (int i = 0; i < 3; ++i) g.Tap(g.N("btnExchange")), g.Advance(0.4);
  EXPECT_EQ(player.attrs[CREATURE_LEVEL], 599);
  EXPECT_EQ(g.Text("labBar"), "3310/3960");
  EXPECT_EQ(cc.GetTimes(), 19);
}

TEST_F(SamsaraTest, OnlyHighLevelsAreExchanged) {
  // The lower limit is exclusive: 520 has no row, which reads as 0, and 521 has the first one. A
  // row starts at its own level, so 550 still gives 3000 and 551 gives 3250.
  for (auto [level, exp] : {std::pair{520, 0}, {521, 3000}, {550, 3000}, {551, 3250}, {1200, 5500}}) {
    player.SetAttr(CREATURE_LEVEL, level);
    g.Advance(0.1);
    EXPECT_EQ(SamsaraCC::GetExchangeCfg()["getKarma"].Int(), exp) << level;
  }
  player.SetAttr(CREATURE_LEVEL, 520);
  g.Open("Samsara#Common");
  g.Press("btnExchange");
  EXPECT_EQ(g.Notices(), "等级超过520级才能兑换");
  EXPECT_EQ(g.SentCount(SamsaraCmd::kExchange), 0);
}

// The server would still take levels of the role, for useless experience.
TEST_F(SamsaraTest, NothingIsExchangedAtTheTop) {
  // The level is set to the number of rows in the table, so there is no row for the next one.
  g.Recv(ProtocolIDConst::Samsara, 1, UShort(int(Cfg("ReinUpLvCfg").Count())), UInt(50));
  g.Open("Samsara#Common");
  EXPECT_TRUE(cc.IsMax());
  EXPECT_TRUE(g.Visible("panelMax"));
  EXPECT_FALSE(g.Visible("btnDo"));
  EXPECT_FALSE(g.Visible("btnExchange"));
}

TEST_F(SamsaraTest, ARedDotShowsWhileLevelsCanBeExchanged) {
  const int top = int(Cfg("ReinUpLvCfg").Count());
  const struct {
    int level, coins, reincarnation;
    bool dot;
  } cases[] = {{600, 0, 0, false},
               {600, 500000, 0, true},
               {520, 500000, 0, false},
               {600, 500000, 0, true},
               {600, 500000, top, false}};
  // The cases share one game, and state carries over from one to the next. A reincarnation of 0
  // sends no message and keeps the level, so the case at the top has to come last.
  for (const auto& [level, coins, reincarnation, dot] : cases) {
    player.SetAttr(CREATURE_LEVEL, level);
    player.SetAttr(ACTOR_BIND_COIN_L, coins);
    if (reincarnation) g.Recv(ProtocolIDConst::Samsara, 1, UShort(reincarnation), UInt(0));
    g.Advance(2);
    EXPECT_EQ(g.Remind("SamsaraExchange"), dot) << level << " " << coins << " " << reincarnation;
  }
}

TEST_F(SamsaraTest, MoreExchangesAreBoughtUpToTheLimitOfTheDay) {
  // Message 13 tells how many were bought today. After 3 the most is 7, and after 10 the window
  // offers 0 and the button sends nothing more.
  g.Recv(ProtocolIDConst::Samsara, 13, UChar(3));
  player.SetAttr(ACTOR_DIAMOND, 1386);
  g.Open("SamsaraBuy");
  g.Press("btn_max");
  EXPECT_EQ(g.Text("lbl_num"), "7");
  g.Press("btn_OK");
  EXPECT_EQ(g.Sent(ProtocolIDConst::Samsara, 12), Body(Char(7)));
  g.Recv(ProtocolIDConst::Samsara, 13, UChar(10));
  g.Open("SamsaraBuy");
  EXPECT_EQ(g.Text("lbl_num"), "0");
  g.Press("btn_OK");
  EXPECT_EQ(g.SentCount(SamsaraCmd::kBuy), 1);
}

TEST_F(SamsaraTest, PiecesGainStarsAndTheirSlotsAreEnchanted) {
  EXPECT_EQ(g.Remind("SamsaraDress"), 1);
  g.Wear(5440);
  const double power = Power();
  g.Open("Samsara#Equip");
  int shards = g.Count(1063);
  g.Press("btnDo");
  EXPECT_EQ(cc.GetVo(1)->fuseLv, 1);
  EXPECT_EQ(g.Count(1063), shards - 35);
  EXPECT_GT(Power(), power);
  // The award for melting a piece with one star equals the 35 shards that the star has cost.
  EXPECT_EQ(SamsaraApi::GetSmeltAward(1, 1, 1)[1]["count"], Value(35));

  g.Open("Samsara#QiangHua");
  // Counted anew, because the star above has already taken 35 shards.
  shards = g.Count(1063);
  g.Press("btnDo");
  EXPECT_EQ(SamsaraQiangHuaCC::Instance->GetLevelBySlot(1), 1);
  EXPECT_EQ(g.Count(1063), shards - 5000);
  EXPECT_EQ(g.Text("labLevel"), "+1");
}

TEST_F(SamsaraTest, MeltingRefundsTheCostOfStars) {
  g.Wear(5440);
  const int shards = g.Count(1063);
  g.Open("Samsara#Equip");
  g.Press("btnDo");
  // The piece is taken off first, so that it lies in the bag, where its series can be looked up
  // for melting.
  EquipLine::OfView("Samsara#Common")->Do(EquipLine::Act::Off, cc.GetVo(1), 1);
  g.Advance(0.5);
  RecycleApi::SendRecycleReq({BagData::Instance->GetItem(5440)->series});
  g.Advance(0.5);
  EXPECT_EQ(g.Count(5440), 0);
  // The star took 35 and melting returns 55: those 35 and another 20. Against the count before the
  // star, 20 remain as gain.
  EXPECT_EQ(g.Count(1063), shards + 20);  // of the piece itself
}

TEST_F(SamsaraTest, AHigherStageIsBetterThanStars) {
  // Puts piece 5441 with 10 stars into slot 1, without any reincarnation level for the role.
  g.Recv(ProtocolIDConst::Samsara, 4, UInt(5441), UChar(0), UChar(10), UChar(1), UShort(0));
  EquipLine* line = EquipLine::OfView("Samsara#Common");
  auto piece = [](int item_id, int stars) {
    auto item = ItemData::CreateItemBaseVo(ItemData::GetItemConfig(item_id));
    item->fuseLv = stars;
    return item;
  };
  // IsBetter compares the pieces alone: 5442 without stars beats ten stars of 5441, while nine
  // stars of the same piece do not. Better also asks whether the role can wear it.
  EXPECT_TRUE(line->IsBetter(piece(5442, 0), 1));
  EXPECT_FALSE(line->IsBetter(piece(5441, 9), 1));
  EXPECT_FALSE(line->Better(piece(5442, 0)));  // the role's level of reincarnation is too low for it
}

TEST(SamsaraQiangHuaCC, WritesLevelsInStages) {
  Game g({"SamsaraCtrl", "GoldenEquipStrengthCtrl", "GoldenEquipCtrl"});
  // A stage has 12 levels, and the number starts again in each. Level 61 is 5 * 12 + 1, so it has
  // five U; from 73 on K is counted instead. Beyond 132 the plain number is written.
  for (auto [level, text] : {std::pair{0, "+0"},
                             {12, "+12"},
                             {13, "+1U"},
                             {24, "+12U"},
                             {61, "+1UUUUU"},
                             {73, "+1K"},
                             {132, "+12KKKKK"},
                             {133, "+133"}})
    EXPECT_EQ(SamsaraQiangHuaCC::FormatLevStr(level), text);
}

TEST_F(SamsaraTest, KeepsOnlyThePiecesOfTheLastBrowsedPlayer) {
  cc.BrowsePlayer(7, 0);
  g.Recv(ProtocolIDConst::Samsara, 5, UInt(7), UShort(20), UChar(1), UChar(2), UInt(5455), UChar(0),
         UChar(4));
  EXPECT_EQ(cc.GetOther().lv, 20);
  EXPECT_EQ(cc.GetOther().equip[2]->fuseLv, 4);
  // Asking for another player must drop the old pieces at once, before any answer, or they would
  // pass for those of the new one.
  cc.BrowsePlayer(8, 0);
  EXPECT_FALSE(cc.GetOther().equip[2]);
}

}  // namespace
