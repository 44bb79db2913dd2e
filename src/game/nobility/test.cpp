/*
 * Tests the nobility window from both ends. The first test plays against the realm, so a click
 * travels to the server code and back; most others feed messages by hand through Info or Recv and
 * look at texts, red dots and sent requests. Stubs stand in for other features, such as the
 * recharge view and the privilege quest.
 */
#include "game/ad/api.h"
#include "game/chongzhi/api.h"
#include "game/nobility/api.h"
#include "game/nobility/commands.h"
#include "game/privilege/api.h"
#include "game/scene/api.h"
#include "realm/bag.h"
#include "tests/earned.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

const Earned tier{&IsRich, NobilityCmd::kGetOrBuy, NobilityCmd::Buy, 2};
// Claiming comes after buying, because the realm gives awards only up to the level the player
// owns.
const Earned award{After(tier), NobilityCmd::kGetOrBuy, NobilityCmd::Claim, 2};

struct NobilityTest : testing::Test {
  Game g{{"NobilityCtrl"}};
  // The length of the list carries the level: Info(3, 2) sends the flags 1, 1, 0, which is level 3
  // with the third award open.
  void Info(int level, int claimed) {  // the first `claimed` awards are taken
    List<int> flags;
    for (int tier = 1; tier <= level; ++tier) flags.Push(tier <= claimed);
    g.Recv(NobilityCmd::kInfo, flags);
    g.Advance(1);
  }
  Node Tier(int tier) { return g.Row("ph_chenghao_item_list", tier); }
};

TEST_F(NobilityTest, SellsTiersAndGivesTheirAwards) {
  Player& player = g.UseRealm();
  // Enough for one tier only: 3500 less the price of 3000 leaves 500, which the bar then shows
  // against the next price of 8000.
  player.SetAttr(ACTOR_DIAMOND, 3500);
  g.Open("Nobility#Baron");
  g.Advance(1);
  EXPECT_EQ(g.Text("labBar"), "3500/3000");
  g.Click("btnCharge");
  g.Advance(0.5);
  g.Dialog().Ok();
  g.Advance(1);
  EXPECT_EQ(Nobility::GetLevel(), 2);
  EXPECT_EQ(g.Text("labBar"), "500/8000");

  g.Click(Tier(2));
  EXPECT_EQ(g.Text("btnDo"), "领 取");
  EXPECT_TRUE(Tier(2).HasRemindFlag());
  const Value gem{{"type", 0}, {"id", 4461}};
  // The count before the claim is kept, so that the check measures the award alone and not what
  // the bag held already.
  const int64_t had = Count(player, gem);
  g.Click("btnDo");
  g.Advance(1);
  EXPECT_EQ(Count(player, gem), had + 5);
  EXPECT_EQ(g.Text("btnDo"), "已领取");
  EXPECT_FALSE(g.Enabled("btnDo") || Tier(2).HasRemindFlag());

  // With 500 of 8000 diamonds the next tier is out of reach, so the same button must now ask about
  // charging and lead to the recharge view.
  bool charges = false;
  ChongzhiUseToken = true;
  g.Stub(Chongzhi::GoToRechargeView, [&](bool, const std::string&, bool) { charges = true; });
  g.Click("btnCharge");
  g.Advance(0.5);
  EXPECT_EQ(g.Dialog().Text(), L("Common.ChargeAlert"));
  g.Dialog().Ok();
  EXPECT_TRUE(charges);
}

TEST_F(NobilityTest, SaysThatBoundDiamondsDoNotCount) {
  // The dialog must name the sum and the bound part: 430 + 2828 = 3258.
  g.Role(ACTOR_DIAMOND, 430);
  g.Role(ACTOR_BIND_DIAMOND, 2828);
  g.Open("Nobility#Baron");
  g.Press("btnCharge");
  const std::string text = g.Dialog().Text();
  EXPECT_NE(text.find("3258钻石中有2828是绑定的"), std::string::npos) << text;
}

TEST_F(NobilityTest, ShowsThePrivilegesOfTheChosenTierOnly) {
  Info(1, 1);
  g.Open("Nobility#Baron");
  // Tier 2 is the one on sale at level 1, so its text offers a gift pack; going back to tier 1
  // must clear that line again.
  g.Click(Tier(2));
  EXPECT_EQ(g.Text("richDesc8"), "可购买子爵礼包");
  g.Click(Tier(1));
  EXPECT_EQ(g.Text("richDesc8"), "");
}

TEST_F(NobilityTest, SendsNoSecondRequestBeforeTheServerAnswers) {
  Info(1, 1);
  g.Role(ACTOR_DIAMOND, 50000);
  g.Open("Nobility#Baron");
  std::string sent;
  // Notes the number of requests sent so far right after confirming, before the second in which an
  // answer can arrive.
  auto press = [&] {
    g.N("btnCharge").Click();
    g.Advance(0.1);
    g.Dialog().Ok();
    sent += std::to_string(g.SentCount(NobilityCmd::kGetOrBuy)) + " ";
    g.Advance(1);
  };
  g.is_slow = true;
  // While the server is slow, the second press must add nothing, so the count stays at 1. Once the
  // answer is in, the third press raises it to 2.
  press(), press();
  g.is_slow = false;
  g.Advance(0.1);
  press();
  EXPECT_EQ(sent, "1 1 2 ");
}

TEST_F(NobilityTest, RemindsOfAwardsAndAffordableTiers) {
  auto reminds = [&] { return g.Remind("NobilityRemind"); };
  Info(3, 2);
  EXPECT_EQ(reminds(), 1);  // the third award
  Info(3, 3);
  EXPECT_EQ(reminds(), 0);
  g.Open("Nobility#Baron");
  g.Role(ACTOR_DIAMOND, 20000);
  g.Advance(1);
  EXPECT_EQ(reminds(), 1);
  EXPECT_TRUE(g.RedDot("btnCharge") && Tier(4).HasRemindFlag());
  // Level 5 with all awards taken leaves nothing to claim or buy, so the reminder goes out
  // although the role still has 20000 diamonds.
  Info(5, 5);
  EXPECT_EQ(reminds(), 0);
  EXPECT_EQ(g.Text("labBar") + g.Text("btnCharge"), "满级已完成");
  EXPECT_FALSE(g.Enabled("btnCharge") || g.Visible("imgDesc"));
}

TEST_F(NobilityTest, ATrialChangesOnlyTheTemporaryLevelAndTheBadge) {
  double badge = -1;
  g.Stub(SceneApi::SetMainRoleAttr,
         [&](int key, double value) { return badge = value, key == ACTOR_NOBILITY_LEVEL; });
  g.Recv(NobilityCmd::kTrial, 600);
  // At level 0 a trial lifts the temporary level and the badge to 1, while the real level stays 0.
  EXPECT_EQ(std::tuple(Nobility::GetLevelCheckTemp(), Nobility::GetLevel(), badge), std::tuple(1, 0, 1));
  g.Recv(NobilityCmd::kTrial, 0);
  EXPECT_EQ(std::tuple(Nobility::GetLevelCheckTemp(), badge), std::tuple(0, 0));
  Info(2, 2);
  g.Recv(NobilityCmd::kTrial, 600);
  // A real level of 2 outranks the trial's 1, and the badge still reads 0 from the end of the
  // first trial.
  EXPECT_EQ(std::tuple(Nobility::GetLevelCheckTemp(), badge), std::tuple(2, 0));
}

TEST_F(NobilityTest, EndsTheQuestLineWithTheTrial) {
  int step = 0;
  g.Stub(PrivilegeQuest::CanGetPrivilege, true);
  g.Stub(PrivilegeQuest::SendPrivilegeQuest, [&](PrivilegeQuest::Step sent) { step = sent; });
  g.Role(ACTOR_DIAMOND, 50000);
  g.Open("Nobility#Baron");
  EXPECT_EQ(g.Text("btnCharge"), "免费体验");
  g.Click("btnCharge");
  // The free trial finishes the quest step and closes the window without sending a purchase, even
  // though 50000 diamonds are at hand.
  EXPECT_EQ(std::tuple(step, g.SentCount(NobilityCmd::kGetOrBuy)), std::tuple(PrivilegeQuest::Finish, 0));
  EXPECT_FALSE(Feature::IsOpenByDef("Nobility"));
  // The quest stub still offers the trial here, yet at the highest level the button must be
  // disabled.
  Info(Nobility::GetMaxLevel(), 0);
  g.Open("Nobility#Baron");
  EXPECT_FALSE(g.Enabled("btnCharge"));
}

TEST_F(NobilityTest, IgnoresResultsWithoutATier) {
  Info(1, 1);
  // The message carries a single value and ends before the tier; the level must not change through
  // it.
  g.Recv(NobilityCmd::kResult, 3);
  EXPECT_EQ(Nobility::GetLevel(), 1);
}

}  // namespace
