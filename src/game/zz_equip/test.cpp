/*
 * Plays supreme pieces and inscriptions through their pages, with the local server answering, and
 * checks levels, attributes, reminders and costs. Some tests feed in messages by hand instead, to
 * set up a state or to check how a list is read. Time is advanced after a request, so that the
 * answer and what follows from it have arrived before the checks.
 */
#include "game/bag/bag_data.h"
#include "game/zz_equip/zz_dragon_cc.h"
#include "game/zz_equip/zz_inscriptions_cc.h"
#include "realm/bag.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

struct ZZEquipTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "BrowseCtrl", "ZZEquipCtrl"}};
  Player& player = g.UseRealm();
  ZZDragonCC& cc = *ZZDragonCC::Instance;
  ZZInscriptionsCC& inscriptions = *ZZInscriptionsCC::Instance;
  ZZEquipTest() { g.Advance(2); }
};

TEST_F(ZZEquipTest, APieceIsWornAndRaised) {
  EXPECT_EQ(g.Remind("ZZDragonDress"), 1);
  g.Open("ZZEquip#Common#Dragon");
  g.Press("phPos1");
  g.ExpectStronger([this] { g.Press(g.Row("phGrid", 1)); });
  EXPECT_EQ(g.Item("phPos1"), 14461);
  g.Open("ZZEquip#Mix#Dragon");
  g.Press(g.Row(g.Row("phAccordion", 1), 2));
  g.ExpectStronger([this] { g.Press("btnDo"); });
  EXPECT_EQ(cc.GetLevel(1, 1), 2);

  g.Press(g.Row("phAccordion", 2));
  g.Press("btnDo");
  EXPECT_EQ(cc.GetLevel(1, 2), 1);
  g.Press("btnDo");  // another one, if the player says so
  g.Dialog().Ok();
  g.Advance(0.5);
  // The second piece doesn't raise the worn one.
  EXPECT_EQ(cc.GetLevel(1, 2), 1);
}

// A message has all pieces of its lines. Other lines keep theirs.
TEST_F(ZZEquipTest, AListReplacesItsLine) {
  g.Recv(ProtocolIDConst::Destiny, 35, UChar(1), UChar(2), UChar(4));
  g.Recv(ProtocolIDConst::Destiny, 35, UChar(2), UChar(3), UChar(5));
  // One line, number 1, with two pieces: place 8 at level 3 and place 1 at level 0. Place 2 is
  // absent and so loses its level 4, and level 0 means no piece.
  g.Recv(ProtocolIDConst::Destiny, 36, UChar(1), UChar(1), UChar(2), UChar(8), UChar(3), UChar(1), UChar(0));
  EXPECT_EQ(cc.GetLevel(1, 8), 3);
  EXPECT_EQ(cc.GetLevel(1, 2), 0);
  EXPECT_FALSE(cc.GetVo(1, 1));
  EXPECT_EQ(cc.GetLevel(2, 3), 5);
  g.Recv(ProtocolIDConst::Destiny, 36, UChar(1), UChar(2), UChar(0));  // no pieces
  EXPECT_EQ(cc.GetLevel(2, 3), 0);
  g.Recv(ProtocolIDConst::Destiny, 35, UChar(4), UChar(1), UChar(1));
  EXPECT_EQ(cc.GetEquipCountByslot(4), 1) << "the tortoise has no page, but its temple asks for its pieces";
}

TEST_F(ZZEquipTest, ShowsThePiecesOfAnotherPlayer) {
  cc.BrowsePlayer(77, 3);
  EXPECT_EQ(g.Sent(ProtocolIDConst::Destiny, 34), Body(UInt(77), Short(3)));
  EquipLine* seen = EquipLine::OfView("Browse#Equip#ZZTiger");
  // Role 77 with one line, number 2, and one piece in it: place 5 at level 6.
  g.Recv(ProtocolIDConst::Destiny, 38, UInt(77), UChar(1), UChar(2), UChar(1), UChar(5), UChar(6));
  ASSERT_TRUE(seen->GetWorn(5));
  EXPECT_EQ(seen->GetWorn(5)->fuseLv, 6);
  // The player's own pieces are kept apart from those seen.
  EXPECT_FALSE(cc.GetVo(2, 5));
  cc.BrowsePlayer(78, 3);  // no pieces show until the answer comes
  EXPECT_FALSE(seen->GetWorn(5));
}

TEST_F(ZZEquipTest, AnInscriptionIsNotHigherThanItsPiece) {
  EquipLine* line = EquipLine::OfView("ZZEquip#Inscriptions#Dragon");
  EXPECT_FALSE(line->HasBetter());  // no piece bears it yet
  cc.SendDress(1, 1, BagData::Instance->GetItem(14461)->series);
  g.Advance(2);
  EXPECT_EQ(g.Remind("ZZInscriptionsDragon"), 1);
  g.Open("ZZEquip#Inscriptions#Dragon");
  line->Fly(BagData::Instance->GetItem(14491));
  g.ExpectStronger([this] { g.Advance(2); });
  EXPECT_EQ(g.Item("phPos1"), 14491);

  g.Press("btnUp");
  // The inscription is at stage 1 and its piece at level 1. Stage 2 needs the piece at level 2,
  // which SendCompound brings about below, so this press only gives a notice.
  g.Press("btnDo");
  EXPECT_EQ(g.Notices(), "需要青龙剑·二阶");
  cc.SendCompound(1, 1, 2);
  g.Advance(0.5);
  const int before = g.Count(14491);
  g.ExpectStronger([this] { g.Press("btnDo"); });
  // The next stage is another item, and reaching it used up two of the former.
  EXPECT_EQ(inscriptions.GetVo(1, 1)->item_id, 14492);
  EXPECT_EQ(g.Count(14491), before - 2);
}

TEST_F(ZZEquipTest, InscriptionsAreMeltedByLine) {
  Give(player, {{"id", 14493}, {"count", 2}});
  Give(player, {{"id", 14532}, {"count", 1}});
  g.Advance(3);
  EXPECT_EQ(g.Remind("ZZInscriptionsTigerResolve"), 1);
  EXPECT_EQ(g.Remind("ZZInscriptionsRosefinchResolve"), 0);
  g.Recv(ProtocolIDConst::Destiny, 43, UChar(2), UChar(1), UInt(14534));  // a better one is worn
  g.Open("ZZEquip#Inscriptions#Tiger");
  g.Press("btnResolve");
  const int yield = g.Count(14531);
  g.Press(g.Row("phGrid", 1));
  g.Press("btnDo");
  EXPECT_EQ(g.Count(14531), yield + 2);
  EXPECT_EQ(g.Count(14493), 2) << "of another line";
}

TEST_F(ZZEquipTest, AWornInscriptionShowsItsSuit) {
  // Places 1 and 2 get items 14491 and 14496, both of stage 1, which is enough for the suit named
  // in the last check.
  for (int pos : {1, 2})
    g.Recv(ZZInscriptionsCmd::kOne, 1, ZZInscriptionsCmd::Inscription{UChar(pos), UInt(14486 + 5 * pos)});
  g.Open("ZZEquip#Inscriptions#Dragon");
  EXPECT_EQ(g.Text("labPiece"), "青龙剑纹一阶");
  g.Press("phPos2");
  EXPECT_EQ(g.Text("labPiece"), "青龙甲纹一阶");
  EXPECT_TRUE(g.Row("phAttr", 1)["richTotal"].GetText().starts_with("1阶防御铭文"));
}

}  // namespace
