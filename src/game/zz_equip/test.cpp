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
  g.ExpectStronger([this] { g.Press("btnDo"); });
  EXPECT_EQ(cc.GetLevel(1, 1), 2);

  g.Press(g.Row("phAccordion", 2));
  for (int level = 1; level <= 3; ++level) g.Press("btnDo");  // the first piece, and on without choosing anew
  EXPECT_EQ(cc.GetLevel(1, 2), 3);
}

// A message has all pieces of its lines. Other lines keep theirs.
TEST_F(ZZEquipTest, AListReplacesItsLine) {
  g.Recv(ProtocolIDConst::Destiny, 35, UChar(1), UChar(2), UChar(4));
  g.Recv(ProtocolIDConst::Destiny, 35, UChar(2), UChar(3), UChar(5));
  g.Recv(ProtocolIDConst::Destiny, 36, UChar(1), UChar(1), UChar(2), UChar(8), UChar(3), UChar(1), UChar(0));
  EXPECT_EQ(cc.GetLevel(1, 8), 3);
  EXPECT_EQ(cc.GetLevel(1, 2), 0);
  EXPECT_FALSE(cc.GetVo(1, 1));
  EXPECT_EQ(cc.GetLevel(2, 3), 5);
  g.Recv(ProtocolIDConst::Destiny, 36, UChar(1), UChar(2), UChar(0));  // no pieces
  EXPECT_EQ(cc.GetLevel(2, 3), 0);
}

TEST_F(ZZEquipTest, ShowsThePiecesOfAnotherPlayer) {
  cc.BrowsePlayer(77, 3);
  EXPECT_EQ(g.Sent(ProtocolIDConst::Destiny, 34), Body(UInt(77), Short(3)));
  EquipLine* seen = EquipLine::OfView("Browse#Equip#ZZTiger");
  g.Recv(ProtocolIDConst::Destiny, 38, UInt(77), UChar(1), UChar(2), UChar(1), UChar(5), UChar(6));
  ASSERT_TRUE(seen->GetWorn(5));
  EXPECT_EQ(seen->GetWorn(5)->fuseLv, 6);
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
  g.Press("btnDo");
  EXPECT_EQ(g.Notices(), "需要青龙剑·一阶达到二阶");
  cc.SendCompound(1, 1, 2);
  g.Advance(0.5);
  const int before = g.Count(14491);
  g.ExpectStronger([this] { g.Press("btnDo"); });
  EXPECT_EQ(inscriptions.GetVo(1, 1)->item_id, 14492);
  EXPECT_EQ(g.Count(14491), before - 2);
}

// They share a window, but each line has a request of its own.
TEST_F(ZZEquipTest, InscriptionsOfTwoLinesAreMeltedTogether) {
  Give(player, {{"id", 14493}, {"count", 2}});
  Give(player, {{"id", 14532}, {"count", 1}});
  for (int line : {1, 2})  // better ones are worn
    g.Recv(ProtocolIDConst::Destiny, 43, UChar(line), UChar(1), UInt(line == 1 ? 14494 : 14534));
  g.Advance(0.5);
  g.Open("ZZInscriptionsResolve");
  const int first = g.Count(14491), second = g.Count(14531);
  g.Press(g.Row("phGrid", 2));
  g.Press(g.Row("phGrid", 3));
  g.Press("btnDo");
  EXPECT_EQ(g.Count(14491), first + 6);
  EXPECT_EQ(g.Count(14531), second + 2);
}

}  // namespace
