#include "boot/modules.h"
#include "game/chongzhi/api.h"
#include "game/shen_wei/api.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "tests/game.h"

namespace {

struct OpenServerInvest : testing::Test {
  Game g{AllModules().game};
  Player& player = g.UseRealm();
  OpenServerInvest() {
    g.Stub(Chongzhi::Recharge, [this](int money, int type) { player.Pay(money, type); });
    player.Get<ServerCalendar>().merges = 0;
    player.Get<ServerCalendar>().SetOpenDays(1);
    g.Day(1);
    g.Advance(3);
  }
};

TEST_F(OpenServerInvest, APlanPaysForWornPieces) {
  g.Open("OpenServerInvest#Wing");
  EXPECT_FALSE(g.Row("phList", 1)["btnDo"].IsEnabled());
  g.Press("btnDo");
  g.Advance(1);
  EXPECT_FALSE(g.Enabled("btnDo"));
  EXPECT_NE(g.Text("phRecord").find(player.name), std::string::npos);
}

TEST_F(OpenServerInvest, WhatWasBoughtStaysAfterAMerge) {
  EXPECT_TRUE(GameCondMgr::Instance->GetValue("CondInvestWing"));
  EXPECT_FALSE(GameCondMgr::Instance->GetValue("CondInvestDragon")) << "from the second day on";
  g.Open("OpenServerInvest#Wing");
  g.Press("btnDo");
  g.Day(5, 1, 1);
  g.Advance(1);
  EXPECT_TRUE(GameCondMgr::Instance->GetValue("CondInvestWing"));
  EXPECT_FALSE(GameCondMgr::Instance->GetValue("CondInvestDragon"));
  EXPECT_TRUE(GameCondMgr::Instance->GetValue("CondAward1"));
}

}  // namespace
