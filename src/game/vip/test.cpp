/*
 * Drives the VIP window and its quests through a test client, in two ways. Some tests let a
 * simulated realm answer: payments, kills and deeds go in through the player, and after time has
 * advanced the window, red dots and item counts are checked. Others feed server messages in
 * directly, to set a state without playing up to it. Time must advance between a deed and its
 * check, or the messages have not arrived.
 */
#include "boot/modules.h"
#include "game/bag/bag_data.h"
#include "game/boss/api.h"
#include "game/chongzhi/api.h"
#include "game/misc/api.h"
#include "game/privilege/api.h"
#include "game/quest/api.h"
#include "game/vip/api.h"
#include "game/vip/commands.h"
#include "game/vip/vip_cc.h"
#include "realm/world.h"
#include "tests/earned.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

// Ten kills are what the first stage asks for. The update lets the player act on them before the
// command is tried.
void EndStage(Player& player) {
  Kill kill;
  for (int i = 0; i < 10; ++i) WorldEvents::TellKilled(player, kill);
  player.Update(0.1);
  IsRich(player);
}
const Earned today{Pays(10), VipCmd::kTake, 1, VipCC::Daily};
// The window sells a level's gift only for stages already done, so a finished stage comes first
// here, where the daily gift above needs just a payment.
const Earned exclusive{&EndStage, VipCmd::kTake, 1, VipCC::Exclusive};
const Earned stage{&EndStage, VipCmd::kClaimStage};

struct Vip : testing::Test {
  Game g{{"BagCtrl", "VipCtrl", "PrivilegeCtrl", "EquipCtrl", "QianghuaCtrl", "QuestCtrl", "GuajiCtrl",
          "Misc2CC", "Scene", "GuajiCtrl", "GameMapHelper", "MapLoading"}};
  // Sends the stage message itself, with no stage completed and no quest flagged, so only the kill
  // count differs from a fresh start.
  void Kill(int count) {  // monsters, in the first stage
    g.Recv(ProtocolIDConst::Misc3, 3, UChar(0), UInt(0), UShort(count), UChar(0), UChar(0), UChar(0),
           UChar(0), UChar(0), UChar(0), UChar(0), UChar(0), UChar(0));
    g.Advance(1);
  }
};

TEST_F(Vip, GrowsWithPayments) {
  Player& player = g.UseRealm();
  const int cells = BagData::Instance->GetBagGridNum();
  g.Open("Vip#Vip");
  // At VIP level 0 the window starts on level 1, which can't be claimed yet: the button is shown
  // but disabled.
  EXPECT_FALSE(g.Enabled("btnGet"));
  player.Pay(98, 0);
  g.Advance(1);
  EXPECT_EQ(RoleData::Instance->GetVipLevel(), 2);
  EXPECT_EQ(BagData::Instance->GetBagGridNum(), cells + 10);
  EXPECT_EQ(g.Remind("VipFreeGift"), 1);
  g.Click(g.Row("phTabList", 1));
  const int64_t before = g.Count(270);
  // The answer moves the window to the lowest level still to claim, so the same button takes 5 for
  // level 1 and then 10 for level 2.
  g.Press("btnGet");
  EXPECT_EQ(g.Count(270), before + 5);
  EXPECT_TRUE(g.RedDot("btnGet"));  // goes on with the second level
  g.Press("btnGet");
  EXPECT_EQ(g.Count(270), before + 15);
  // Zero needs more than both daily gifts: the tabs of levels 1 and 2 must have been opened too,
  // as their gifts for sale have dots until then.
  EXPECT_EQ(g.Remind("VipFreeGift"), 0);
}

TEST_F(Vip, SellsGiftsInTheOrderOfTheirLevels) {
  Player& player = g.UseRealm();
  // With three stages completed the current one is 4, so tabs 1 to 3 show the gift for sale
  // instead of quests.
  g.Recv(ProtocolIDConst::Misc3, 3, UChar(3), UInt(0), UShort(0), UChar(3), UChar(0), UChar(0), UChar(0),
         UChar(0), UChar(0), UChar(0), UChar(0), UChar(0));
  player.SetAttr(ACTOR_DIAMOND, 50);
  player.SetAttr(ACTOR_BIND_DIAMOND, 0);
  g.Open("Vip#Vip");
  g.Click(g.Row("phTabList", 2));
  g.Press("btnBuy");
  // Gift 2 is refused because gift 1 is not bought yet.
  EXPECT_EQ(g.Notices(), L("Vip.Tip1"));
  g.Click(g.Row("phTabList", 1));
  bool charges = false;
  g.Stub(Chongzhi::GoToRechargeView, [&](bool, const std::string&, bool) { charges = true; });
  g.Press("btnBuy");
  g.Dialog().Ok();
  EXPECT_TRUE(charges);
  // Neither the refused gift nor the one too dear for 50 diamonds may reach the server.
  EXPECT_EQ(g.SentCount(ProtocolIDConst::VIP, 2), 0);
}

TEST_F(Vip, LeadsThroughItsQuests) {
  Kill(4);
  g.Role(CREATURE_LEVEL, 79);
  g.Open("Vip#Vip");
  EXPECT_NE(g.Text(g.Row("phQuests", 2)).find("(4/10)"), std::string::npos);
  EXPECT_TRUE(VipApi::HasOpenQuest(VipQuest::Kill));
  // Mining is no quest of this stage, so it counts as neither open nor finished.
  EXPECT_FALSE(VipApi::HasFinishedQuest(VipQuest::Kill) || VipApi::HasOpenQuest(VipQuest::Mining));
}

TEST(VipQuests, LeadToWhereTheyAreDone) {
  Game g{AllModules().game};
  g.UseRealm();
  g.Advance(1);
  int scene = 0, way = 0;
  g.Stub(Boss::WildBossSelect, [&](int number) { scene = number; });
  // The comma stores the number and then returns nil, as the stubbed function has to return a
  // value.
  g.Stub(Quest::GetLvWay, [&](int number, const Value&, const Value&) { return way = number, Value(); });
  const auto go = [&](int kind, const Value& target) {
    ViewManager::Instance->CloseAllView();
    Vip2CC::GoToQuestByType({{"nType", kind}, {"target", target}}, {});
    g.Advance(0.5);
  };
  GameCondMgr::Instance->IgnoreCond = true;
  // A zero as first number means the quest asks for circles, not levels.
  go(VipQuest::Level, Value::List({0, 4}));
  EXPECT_TRUE(Feature::IsOpenByDef("Role#ZhuanSheng"));
  go(VipQuest::Level, Value::List({80, 0}));
  EXPECT_EQ(way, 83);
  // The third number, 71, replaces the usual way for equipment.
  go(VipQuest::Equip, Value::List({1, 6, 71}));
  EXPECT_EQ(way, 71);
  // Ring 3 is the third entry of the ring windows.
  go(VipQuest::Ring2, Value::List({3, 10}));
  EXPECT_TRUE(Feature::IsOpenByDef("Ring#Flame"));
  go(VipQuest::Kill, Value::List({0, 1, "焚天狼王", 2, 1}));  // a certain boss stands in a scene of the wilds
  EXPECT_TRUE(Feature::IsOpenByDef("Boss#WildBoss#Wild"));
  EXPECT_EQ(scene, 4);
  for (int kind : {VipQuest::MaterialFB, VipQuest::InnerQuest, VipQuest::Pig}) {
    go(kind, Value::List({1}));
    EXPECT_TRUE(g.HasDialog()) << kind;
    // Closes the question, so that the next kind has to raise its own.
    g.Dialog().Cancel();
  }
}

TEST_F(Vip, TheServerCountsAndRewardsTheQuests) {
  Player& player = g.UseRealm();
  for (int i = 0; i < 10; ++i) {
    // The fixture's method Kill hides the type of that name, hence the word struct.
    struct Kill kill;
    WorldEvents::TellKilled(player, kill);
  }
  g.Pass(1);
  EXPECT_TRUE(VipApi::HasOpenQuest(VipQuest::QiangHua));  // of the second stage
  const int64_t before = g.Count(276);
  const QuestOffer& offer = **std::ranges::find(QuestOffer::All(), QuestType::Vip, &QuestOffer::type);
  EXPECT_EQ(offer.target(), L("Vip.QuestAward"));
  // While an award waits, going claims it; the next call, with nothing to claim, opens the window
  // at the current stage.
  offer.go();
  g.Advance(0.5);
  EXPECT_EQ(g.Count(276), before + 20);
  EXPECT_TRUE(offer.target().starts_with("击败30只怪物")) << offer.target();
  offer.go();
  g.Advance(1);
  EXPECT_NE(g.Text(g.Row("phQuests", 1)).find("击败30只怪物"), std::string::npos);
}

TEST_F(Vip, ManyDeedsDoNotBreakTheMessage) {
  Player& player = g.UseRealm();
  // A byte ends at 255. The kill count read below shows that the rest of the message still arrives
  // intact.
  for (int i = 0; i < 300; ++i) WorldEvents::TellDid(player, "dungeon");  // the message has a byte for them
  struct Kill kill;
  WorldEvents::TellKilled(player, kill);
  g.Pass(1);
  g.Open("Vip#Vip");
  EXPECT_NE(g.Text(g.Row("phQuests", 2)).find("(1/10)"), std::string::npos);
}

// --- diamonds for money ---

TEST_F(Vip, OffersMoreTheFirstTime) {
  Player& player = g.UseRealm();
  g.Open("Vip#Charge");
  struct Case {
    int tier, money;
    const char *before, *after;
  };
  const Case cases[] = {{1, 10, "额外送1000", ""},
                        {8, 328, "额外送32800", "额外送1640"},
                        {9, 500, "额外送25000", "额外送2500"},
                        {12, 5000, "额外送150000", "额外送50000"}};
  // Tiers are paid one after another, so each "before" also proves that purchases of other tiers
  // leave this first-time offer alone.
  for (const Case& at : cases) {
    auto more = [&] {
      const Node cell = g.Row("phList", at.tier);
      return cell["grpMore"].IsVisible() ? cell["labMore"].GetText() : "";
    };
    EXPECT_EQ(more(), at.before);
    player.Pay(at.money, 0);
    g.Advance(1);
    EXPECT_EQ(more(), at.after);
  }
  CHARGE_SHOW_TYPE = 2;  // other amounts, with first purchases of their own
  Misc2::SendRechargeType();
  g.Advance(0.5);
  const double had = player.attrs[ACTOR_DIAMOND];
  player.Pay(6, 0);
  g.Advance(1);
  EXPECT_EQ(player.attrs[ACTOR_DIAMOND], had + 1200);
  EXPECT_TRUE(PCharge::HasCharge(1) && !PCharge::HasCharge(2));
  // The checks below read the first set of amounts again: seven rows, of which the first is number
  // 2 in the whole table.
  CHARGE_SHOW_TYPE = 1;
  EXPECT_EQ(PCharge::GetCfg().Count(), 7u);
  EXPECT_EQ(PCharge::GetCfg()[1]["index"], 2);  // indexes in the whole table
}

TEST_F(Vip, LevelsMissingInAListKeepTheirState) {
  g.Recv(ProtocolIDConst::VIP, 1, Char(2), Char(0), Char(0), Char(1), Char(1), Char(0));
  // This list has only level 1. Level 2 must keep the exclusive gift that the first list marked as
  // taken.
  g.Recv(ProtocolIDConst::VIP, 1, Char(1), Char(0), Char(1), Char(0));
  EXPECT_TRUE(VipCC::Instance->GetGiftAwardState(1, VipCC::Daily));
  EXPECT_TRUE(VipCC::Instance->GetGiftAwardState(2, VipCC::Exclusive));
}

}  // namespace
