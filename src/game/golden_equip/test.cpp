/*
 * Plays golden equipment through the client's windows against the local server, and checks both
 * what is shown and what the role gains. The fixture starts the controllers and brings the role to
 * a level of reincarnation that lets pieces be worn. Some tests press buttons and let the server
 * answer; others feed a message to the client by hand, to reach states such as two bracelets or a
 * late answer.
 */
#include "game/bag/bag_data.h"
#include "game/browse/api.h"
#include "game/golden_equip/golden_equip_cc.h"
#include "game/golden_equip/strength_cc.h"
#include "game/quest/api.h"
#include "game/samsara/api.h"
#include "realm/bag.h"
#include "tests/game.h"
#include "ui/api.h"
#include "ui/equip/tip_section.h"

using enum OBJ_ATTR::Key;

namespace {

// Each is the first id of its line, and stage n is the id plus n - 1: the bracelet of stage 4 is
// 6544.
constexpr int kSword = 6501, kArmour = 6511, kBracelet = 6541, kEssence = 6621, kSoul = 6601;

struct GoldenEquipTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "EquipmentCtrl", "QianghuaCtrl", "StoneCtrl", "SamsaraCtrl",
          "GoldenEquipStrengthCtrl", "GoldenEquipCtrl"}};
  Player& player = g.UseRealm();
  GoldenEquipCC& cc = *GoldenEquipCC::Instance;
  GoldenEquipTest() {
    // The level is set at the server, and the message below tells the client's side of
    // reincarnation the same.
    player.SetAttr(ACTOR_CIRCLE, 1);
    g.Advance(2);
    g.Recv(ProtocolIDConst::Samsara, 1, UShort(1), UInt(0));  // pieces ask for a level of reincarnation
  }
  double Power() { return player.attrs[ACTOR_BATTLE_POWER]; }
};

TEST_F(GoldenEquipTest, PiecesAreRaisedWithMaterialFromMeltedOnes) {
  double power = Power();
  g.Wear(kArmour);
  EXPECT_GT(Power(), power);
  g.Open("Samsara#GoldenMix");  // the role has had a sword from the start
  // The three presses turn 6501 into 6502, 6503 and 6504, and each must add power.
  for (int stage = 2; stage <= 4; ++stage) {
    power = Power();
    g.Press("btnDo");
    EXPECT_EQ(cc.GetVo(1)->item_id, kSword + stage - 1);
    EXPECT_GT(Power(), power);
  }
  g.Press("btnDo");  // the fifth stage asks for a higher level of reincarnation
  EXPECT_EQ(g.Notices(), "轮回达到2道才能升阶");

  Give(player, {{"id", kSword + 1}, {"count", 1}});
  g.Advance(0.5);
  const int essence = g.Count(kEssence);
  const auto& gains = EquipLine::OfView("GoldenEquipResolve")->GetConfig().gains;
  // The client's own forecast of the gains is checked here, and the server's real payment below;
  // both must be 40.
  EXPECT_EQ(gains(*ItemData::GetItemConfig(kSword + 1))[1]["count"].Int(), 40);
  g.Press("btnResolve");
  g.Press(g.Row("phGrid", 1));
  g.Press("btnDo");
  EXPECT_EQ(g.Count(kSword + 1), 0);
  EXPECT_EQ(g.Count(kEssence), essence + 40);
}

TEST_F(GoldenEquipTest, AnEmptySlotLeadsToWhereItsFirstPieceComesFrom) {
  bool shown = false;
  // Both calls are replaced, so the test needs no real source of the piece and only sees that the
  // tip was asked for.
  g.Stub(Quest::GetLvWay, Value::List({"Boss"}));
  g.Stub(UiInstanceMgrApi::ShowGetWayTip, [&](const auto&...) { shown = true; });
  g.Open("Samsara#GoldenMix");
  g.Press("phUp3");
  EXPECT_EQ(g.N("btnDo").GetText(), "获 取");
  g.Press("btnDo");
  EXPECT_TRUE(shown);
}

// The server tells only the item of a worn piece, not its series.
TEST_F(GoldenEquipTest, APieceThatThePlayerTakesOffIsNotOfferedAgain) {
  EquipLine* line = EquipLine::OfView("Role#RoleInfoList#GoldenEquip");
  const ItemPtr back = ItemData::ToItem(kSword);
  EXPECT_FALSE(line->IsUnwanted(back));
  // Taking off marks the item as unwanted, so a sword equal to it is refused once.
  line->Do(EquipLine::Act::Off, line->GetWorn(1), 1);
  // The two checks are alike, yet their order matters: the first uses up the mark, and the second
  // finds it gone.
  EXPECT_TRUE(line->IsUnwanted(back));
  EXPECT_FALSE(line->IsUnwanted(back)) << "another one is offered";
}

TEST_F(GoldenEquipTest, TheTipOfABrowsedPieceUsesItsWearersProfession) {
  // Only the profession is answered for the browsed role; every other attribute is 0.
  g.Stub(BrowseApi::GetAttr, [](int key) -> int64_t { return key == ACTOR_PROF ? 3 : 0; });
  EXPECT_EQ(TipItem(cc.GetVo(1), EquipTip::FROM_BROWSE_ROLE).GetJob(), 3);
}

TEST_F(GoldenEquipTest, OfTwoHandsTheWeakerOneGetsTheNewPiece) {
  auto worn = [this](int slot, int stage) {
    // Tells the client of a worn bracelet directly, without going through the bag or the server.
    g.Recv(ProtocolIDConst::Samsara, 8, UChar(slot), UInt(kBracelet + stage - 1));
  };
  EquipLine* line = EquipLine::OfView("Role#RoleInfoList#GoldenEquip");
  auto piece = [](int stage) {
    return ItemData::CreateItemBaseVo(ItemData::GetItemConfig(kBracelet + stage - 1));
  };
  worn(8, 4);
  EXPECT_EQ(line->Better(piece(1)), 3);  // the left one is empty
  worn(3, 2);
  // Slot 3 now has stage 2 and slot 8 stage 4. Stage 3 beats only the weaker hand, so slot 3 is
  // named; another stage 2 beats neither and is spare.
  EXPECT_EQ(line->Better(piece(3)), 3);
  EXPECT_FALSE(line->Better(piece(2)));
  EXPECT_TRUE(line->IsSpare(piece(2)));
  EXPECT_FALSE(line->IsSpare(piece(3)));
}

TEST_F(GoldenEquipTest, SoulStonesGoIntoTheHolesThatAPieceOpens) {
  // The role starts with stones in the bag and a sword with an open, empty hole, so the reminder
  // is on at once.
  EXPECT_EQ(g.Remind("GoldenEquipInlay"), 1);
  const double power = Power();
  g.Open("Samsara#GoldenInlay");
  g.Press("phPos2");  // the second hole needs a higher piece
  EXPECT_EQ(g.SentCount(SoulStoneCmd::kInlay), 0);
  g.Press("phPos1");
  g.Press(g.Row("phGrid", 1));
  EXPECT_EQ(g.Item("phPos1"), kSoul + 1);  // the highest stands first
  EXPECT_GT(Power(), power);
  // One of the two stones has left the bag.
  EXPECT_EQ(g.Count(kSoul + 1), 1);

  // An empty series asks for the stone back, so the count returns to 2.
  cc.SendInlay(GoldenEquipCC::OfGolden, 1, 1, Series());
  g.Advance(0.5);
  EXPECT_EQ(g.Item("phPos1"), 0);
  EXPECT_EQ(g.Count(kSoul + 1), 2);

  g.Press("btnMix");
  g.Press(g.Row("phList", 1)["btnDo"]);
  EXPECT_EQ(g.Count(kSoul), 6);
  // The recipe takes lower stones and adds one higher one: 2 becomes 3.
  EXPECT_EQ(g.Count(kSoul + 1), 3);
}

TEST_F(GoldenEquipTest, SlotsAreStrengthenedOnceSomethingIsWorn) {
  g.Open("Equipment#Strength#Golden");
  const UpgradeLine& ups = *GoldenEquipStrengthCC::Instance->ups;
  // Only the first slot has a piece at the start, so slot 2 cannot be strengthened.
  EXPECT_TRUE(ups.CanDo(1));
  EXPECT_FALSE(ups.CanDo(2));
  const int stones = g.Count(276);
  g.Press("btnDo");
  EXPECT_EQ(GoldenEquipStrengthCC::Instance->GetLevel(1), 1);
  EXPECT_EQ(g.Count(276), stones - 2);
  EXPECT_EQ(g.Text("labLevel"), "+1");
}

TEST_F(GoldenEquipTest, SoulStonesCountWhileTheirPieceIsWorn) {
  cc.SendInlay(GoldenEquipCC::OfGolden, 1, 1, BagData::Instance->GetItem(kSoul)->series);
  EquipLine::OfView("Role#RoleInfoList#GoldenEquip")->GetConfig().off(1);
  g.Advance(0.5);
  // Measured after the piece is off, when its stone should already count for nothing. Taking the
  // stone out must then leave the power exactly the same.
  const double power = Power();
  const int stones = g.Count(kSoul);
  cc.SendInlay(GoldenEquipCC::OfGolden, 1, 1, Series());
  g.Advance(0.5);
  EXPECT_EQ(g.Count(kSoul), stones + 1);
  EXPECT_EQ(Power(), power);
}

// A late answer about another player is ignored.
TEST_F(GoldenEquipTest, SoulStonesAreThoseOfTheBrowsedPlayer) {
  const GoldenEquipCC::Piece piece{GoldenEquipCC::OfGolden, 1, cc.GetVo(1)};
  auto tell = [&](int role, int stone) {
    // One piece of kind 2 with one stone. For a stone of 0 the message names slot 2 instead, so
    // slot 1 gets no entry at all and must read as empty.
    g.Recv(ProtocolIDConst::Samsara, 15, UInt(role), UChar(1), UChar(2), UChar(stone ? 1 : 2), UChar(1),
           UInt(stone));
  };
  auto seen = [&] { return cc.GetSouls(piece, true)[0].item_id; };
  cc.BrowsePlayerSoul(7, 0);
  tell(7, kSoul);
  EXPECT_EQ(seen(), kSoul);
  cc.BrowsePlayerSoul(8, 0);
  // Player 8 has been asked about by now, so this second answer about 7 must not bring the stone
  // back.
  tell(7, kSoul);
  EXPECT_EQ(seen(), 0);
  tell(8, 0);
  EXPECT_EQ(seen(), 0);
}

}  // namespace
