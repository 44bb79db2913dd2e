/*
 * Follows one player from the unopened offer through payment and claim to the end of its
 * condition. Recharging is stubbed to pay straight at the local server, so the same button first
 * pays and then claims.
 */
#include "game/bag/bag_data.h"
#include "game/chongzhi/api.h"
#include "game/sponsor_act/commands.h"
#include "tests/earned.h"
#include "ui/runtime/game_cond_mgr.h"

namespace {

const Earned award{[](Player& player) { player.Pay(68, 9011); }, SponsorActCmd::kClaim};

TEST(SponsorAct, GivesItsAwardOnceAndGoes) {
  Game g({"BagCtrl", "SponsorActCtrl"});
  Player& player = g.UseRealm();
  g.Stub(Chongzhi::Recharge, [&](int money, int type, auto) { player.Pay(money, type); });
  EXPECT_EQ(g.Remind("SponsorActRemind"), 1);  // not opened yet
  g.Open("SponsorAct");
  g.Advance(1);
  EXPECT_EQ(g.Remind("SponsorActRemind"), 0);
  EXPECT_NE(g.Text("labTime"), "");
  g.Press("btnDo");
  g.Advance(1);
  // The reminder returns although the page has been seen, because the payment made the award
  // claimable.
  EXPECT_EQ(g.Remind("SponsorActRemind"), 1);
  EXPECT_EQ(g.Text("labTime"), "");
  const int64_t before = g.Count(277);
  g.Press("btnDo");
  g.Advance(1);
  EXPECT_EQ(g.Count(277), before + 50);
  EXPECT_TRUE(g.Visible("imgDone"));
  EXPECT_FALSE(GameCondMgr::Instance->GetValue("CondAward2"));
}

}  // namespace
