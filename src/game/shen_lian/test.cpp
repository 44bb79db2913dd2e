/*
 * Plays refining against a local realm: a press or a direct call sends a request, and Advance
 * gives the answer time to arrive before the handler is checked. The fixture builds the role anew
 * for each test, so the counts start from the same found attributes. Some tests go through the
 * windows to cover buttons, notices and dialogs, others call the handler to control the timing.
 * The later ones cover the full list, the shop, mounts and what another client sees.
 */
#include "game/bag/bag_data.h"
#include "game/shen_lian/shen_lian_cc.h"
#include "realm/bag.h"
#include "tests/second_client.h"
#include "ui/equip/upgrade_line.h"

using enum OBJ_ATTR::Key;

namespace {

// A new role wears supreme boots of the second grade.
struct ShenLianTest : testing::Test {
  static constexpr int kBoots = 10, kMaterial = 10911, kFirst = 2;  // attributes that a new role has found
  Game g{{"BagCtrl", "EquipCtrl", "ShopCtrl", "SupremeCtrl", "MountCtrl", "ShenLianCtrl"}};
  Player& player = g.UseRealm();
  ShenLianCC& cc = *ShenLianCC::Instance;
  // Lets the realm's first messages arrive, so that the tests begin with the role's data in place.
  ShenLianTest() { g.Advance(1); }
  int Found(int pos = 1) { return int(cc.GetPosVo(kBoots, pos).found.size()); }
};

TEST_F(ShenLianTest, FindsAttributesThatMakeTheRoleStronger) {
  g.Open("ShenLian#ShenLian");
  EXPECT_EQ(cc.GetShowList(), std::vector{kBoots});
  // Opens the window; the next presses on the same name reach the window's own button and each
  // refine once.
  g.Press("btnDo");
  const int64_t had = g.Count(kMaterial);
  for (int i = 0; i < 3; ++i) g.Press("btnDo");
  EXPECT_EQ(Found(), kFirst + 3);
  EXPECT_LT(g.Count(kMaterial), had);
  EXPECT_GE(cc.GetPosVo(kBoots, 1).lv, 2) << "three steps are enough for the next level";

  const double power = player.attrs[ACTOR_BATTLE_POWER];
  g.Press(g.Row("phFound", 2)["btnReplace"]);
  // The chosen candidate leaves the list: 2 + 3 found, less the one now in use, gives 4.
  EXPECT_EQ(Found(), kFirst + 2);
  EXPECT_TRUE(cc.GetPosVo(kBoots, 1).attr);
  EXPECT_NE(player.attrs[ACTOR_BATTLE_POWER], power);
}

// Attributes are known by their index: a second press before the answer would delete the next one.
TEST_F(ShenLianTest, ADoublePressDeletesOneAttribute) {
  cc.SendShenLian(kBoots, 1);
  g.Advance(0.5);
  const auto before = cc.GetPosVo(kBoots, 1).found;
  cc.SendDel(kBoots, 1, 1);
  // Sent with no time in between, so no answer has come yet. Of three attributes two must remain,
  // and the former second one must now be first.
  cc.SendDel(kBoots, 1, 1);
  g.Advance(0.5);
  ASSERT_EQ(Found(), 2);
  EXPECT_EQ(cc.GetPosVo(kBoots, 1).found[0].index, before[1].index);

  g.Open("ShenLian#ShenLian");
  g.Press("btnDo");
  g.Press(g.Row("phFound", 1)["btnDel"]);
  EXPECT_EQ(Found(), 1);
}

// The cards move up after the first press, while the finger is on its way to the second one.
TEST_F(ShenLianTest, QuickPressesDeleteTheAttributesThatWereThere) {
  cc.SendShenLian(kBoots, 1);
  g.Open("ShenLian#ShenLian");
  g.Press("btnDo");
  // Both buttons are taken before anything is deleted, as the finger aims at what it saw then.
  const Node first = g.Row("phFound", 1)["btnDel"], second = g.Row("phFound", 2)["btnDel"];
  g.Advance(1);
  // Compared by id, since the index of the third card changes with each deletion.
  const int third = cc.GetPosVo(kBoots, 1).found.at(2).id;
  g.Tap(first);
  g.Advance(0.3);
  g.Tap(second);
  g.Advance(0.5);
  ASSERT_EQ(Found(), 1);
  EXPECT_EQ(cc.GetPosVo(kBoots, 1).found[0].id, third);
}

TEST_F(ShenLianTest, TappingOnKeepsTheAttributeThatWasChosen) {
  for (int i = 0; i < 3; ++i) cc.SendShenLian(kBoots, 1), g.Advance(0.5);
  g.Open("ShenLian#ShenLian");
  g.Press("btnDo");
  g.Advance(2);
  const Node replace = g.Row("phFound", 1)["btnReplace"];
  const int found = Found();
  // Only the first of the four taps may replace. The others land on cards that have moved up, so
  // exactly one candidate is gone.
  for (int i = 0; i < 4; ++i) g.Tap(replace), g.Advance(0.4);
  EXPECT_EQ(Found(), found - 1);
}

TEST_F(ShenLianTest, PositionsOpenWithTheGrade) {
  const int grade = cc.GetSlotLv(kBoots);
  // A piece opens as many positions as its grade: at grade 2 position 2 is open and 3 is closed.
  EXPECT_TRUE(cc.IsOpen(kBoots, grade));
  EXPECT_FALSE(cc.IsOpen(kBoots, grade + 1));
  // Goes past the page, which would offer no button, to show that a closed position finds nothing
  // even when asked directly.
  cc.SendShenLian(kBoots, grade + 1);
  g.Advance(4);
  EXPECT_EQ(Found(grade + 1), 0);
  g.Open("ShenLian#ShenLian");
  g.Press(g.N({"phPos", grade + 1}));
  EXPECT_FALSE(g.Visible("btnDo"));
  EXPECT_EQ(g.Notices(), "该神炼位尚未开启");
  UpgradeLine* mixes = UpgradeLine::OfView("Supreme#Mix");
  const Upgrade next = mixes->GetNext(kBoots).back();
  Give(player, next.price);
  g.Advance(0.5);
  mixes->Do(next, false);
  g.Advance(0.5);
  // The page was open all the while, so this also checks that it redraws after a change of
  // equipment.
  EXPECT_TRUE(g.Visible("btnDo")) << "the piece is better now";
}

TEST_F(ShenLianTest, StopsWhenTheListIsFull) {
  // Ten slots, nine of them empty; the boots, slot 10, get one position with ten candidates. Only
  // the client is told, which makes its list full without refining.
  g.Recv(ProtocolIDConst::Ancient, 32, UChar(10),
         Body(UChar(0), UChar(0), UChar(0), UChar(0), UChar(0), UChar(0), UChar(0), UChar(0), UChar(0)),
         UChar(1), Char(1), Short(0), Char(0), Char(0), Char(10),
         Body(Char(1), Char(1), Char(1), Char(1), Char(1), Char(1), Char(1), Char(1), Char(1), Char(1)),
         Body(Char(1), Char(1), Char(1), Char(1), Char(1), Char(1), Char(1), Char(1), Char(1), Char(1)));
  g.Open("ShenLian#ShenLian");
  g.Press("btnDo");
  // Counted before the second press, to prove that the client refuses by itself and sends nothing.
  const int asked = g.SentCount(ProtocolIDConst::Ancient, 35);
  g.Press("btnDo");
  EXPECT_EQ(g.SentCount(ProtocolIDConst::Ancient, 35), asked);
  EXPECT_EQ(g.Notices(), "候选属性已满，请先替换或清空");
  g.Press("btnClear");
  g.Dialog().Ok();
  g.Advance(0.5);
  EXPECT_EQ(Found(), 0);
}

TEST_F(ShenLianTest, SellsTheMaterialUpToADailyLimit) {
  player.SetAttr(ACTOR_DIAMOND, 100);
  player.SetAttr(ACTOR_BIND_DIAMOND, 100);  // together they pay for one
  g.Open("ShenLianBuyWin");
  const Node goods = g.Row("phList", 1);
  EXPECT_EQ(g.Text(goods["richLimit"]), "今日剩余 20/20");
  const int64_t had = g.Count(kMaterial);
  g.Press(goods["btnBuy"]);
  // One purchase brings ten pieces of material but takes just one from the daily limit.
  EXPECT_EQ(g.Count(kMaterial), had + 10);
  EXPECT_EQ(g.Text(goods["richLimit"]), "今日剩余 19/20");
  g.Press(goods["btnBuy"]);
  EXPECT_TRUE(g.HasDialog()) << "to recharge";
}

// Mounts cost an attribute of the role instead of items.
TEST_F(ShenLianTest, RefinesMounts) {
  const MountShenLianCC& mounts = *MountShenLianCC::Instance;
  const double had = player.attrs[ACTOR_MOUNT_EXP];
  g.Open("Mount#ShenLian");
  g.Press("btnDo");
  // The first press opened the window, so these two are the only steps: 2 + 2 = 4.
  for (int i = 0; i < 2; ++i) g.Press("btnDo");
  EXPECT_EQ(mounts.GetPosVo(1, 1).found.size(), kFirst + 2u);
  EXPECT_LT(player.attrs[ACTOR_MOUNT_EXP], had);
  player.SetAttr(ACTOR_MOUNT_EXP, 0);
  g.Advance(0.5);
  g.Press("btnDo");
  // With the experience gone the count stays at 4, and a notice takes the place of the shop.
  EXPECT_EQ(mounts.GetPosVo(1, 1).found.size(), kFirst + 2u);
  EXPECT_EQ(g.Notices(), "坐骑经验不足，击杀怪物可以获得");
}

TEST_F(ShenLianTest, BrowsingShowsTheSetAttributes) {
  SecondClient other(player.server, "风清扬");
  other.Send(ProtocolIDConst::Mount, 28, UInt(player.role_id), Short(0));
  ASSERT_EQ(other.Count(ProtocolIDConst::Mount, 40), 1);
  const std::string answer = other.got.back().second;
  other.got.clear();
  MountShenLianCC::Instance->SendReplace(1, 1, 2);
  g.Advance(0.5);
  other.Send(ProtocolIDConst::Mount, 28, UInt(player.role_id), Short(0));
  // The answers are compared as raw bytes: replacing an attribute must change what the other
  // client receives.
  EXPECT_NE(other.got.back().second, answer);
}

}  // namespace
