/*
 * Plays through wearing, making and exchanging the equipment of gods, with the client's windows
 * and the local server in one process. Most tests use the fixture, which connects the two and
 * gives access to both the server's player and the client's AncientCC. Steps go through buttons or
 * requests, and time has to be advanced before the client sees what the server was told to give.
 * Expected item numbers and counts come from the game's tables, so changed tables can break a test
 * while the code is right.
 */
#include "game/ancient/ancient_cc.h"
#include "game/bag/bag_data.h"
#include "realm/bag.h"
#include "realm/skills.h"
#include "tests/game.h"
#include "ui/equip/tip_section.h"
#include "ui/equip/upgrade_line.h"

using enum OBJ_ATTR::Key;

namespace {

// Members are set up in this order: the game with its modules, then the server's player, then the
// client's data. The second that passes in the constructor lets the first messages arrive.
struct AncientTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "DefaultCC", "AncientUpCtrl", "SamsaraCtrl"}};
  Player& player = g.UseRealm();
  AncientCC& cc = *AncientCC::Instance;
  AncientTest() { g.Advance(1); }
};

TEST_F(AncientTest, TheGroupButtonLeadsToItsPage) {
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  g.Open("Role");
  EXPECT_EQ(g.Text("btnGroup"), "神装");
  EXPECT_TRUE(g.RedDot("btnGroup"));
  g.Press("btnGroup");
  // An empty place opens the choice of pieces for its slot, and the first row of the grid is put
  // on.
  g.Press("phPos1");
  g.Press(g.Row("phGrid", 1));
  EXPECT_EQ(g.Item("phPos1"), 183);
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
  // Once a piece is worn, the button offers the next group.
  EXPECT_EQ(g.Text("btnGroup"), "总览");
  g.Press("btnGroup");
  EXPECT_TRUE(Feature::IsOpenByDef("Role#RoleInfoList#Intro"));
  EXPECT_EQ(g.Item("phPos17"), 183) << "it shows there, too";
}

TEST_F(AncientTest, FillsBothHandsBeforeItReplacesTheWeakerPiece) {
  player.SetAttr(CREATURE_LEVEL, 120);
  // One bracelet is given but two are worn, so the test counts on another in the bag from the
  // start.
  Give(player, {{"id", 191}, {"count", 1}});
  g.Advance(0.5);
  g.Wear(191);
  g.Wear(191);
  EXPECT_TRUE(cc.GetSlotData(AncientCC::BraceletLeft) && cc.GetSlotData(AncientCC::BraceletRight));
  Give(player, {{"id", 192}, {"count", 1}});
  g.Advance(0.5);
  g.Wear(192);
  // Both hands held equal pieces, so the left one is replaced. Its piece goes back to the bag and
  // is the single 191 counted next.
  EXPECT_EQ(cc.GetSlotData(AncientCC::BraceletLeft)->item_id, 192);
  EXPECT_EQ(g.Count(191), 1);
}

// The slot keeps what was refined, so a refined piece of the same grade is no better.
TEST_F(AncientTest, OnlyAHigherGradeIsBetter) {
  Give(player, {{"id", 183}, {"count", 2}});
  g.Advance(0.5);
  g.Wear(183);
  const ItemPtr other = BagData::Instance->GetItem(183);
  // Changed directly in the client's bag, so that the refinement is the sole difference from the
  // worn piece.
  other->fuseLv = 3;
  const EquipLine* line = EquipLine::OfView("Role#RoleInfoList#ChuanShi");
  EXPECT_FALSE(line->Better(other));
  EXPECT_TRUE(line->Better(ItemData::ToItem(184)));
}

TEST_F(AncientTest, BetterPiecesHaveTheSkillOfTheirSlot) {
  constexpr int kPlain = 183, kBetter = 184;
  // Looks for the skill's name in the text of the whole tip, wherever its section stands.
  auto tells = [](int item_id) {
    return TipSection::Get({ItemData::ToItem(item_id), EquipTip::FROM_BAG}).GetText().find("破军") !=
           std::string::npos;
  };
  EXPECT_FALSE(tells(kPlain));
  EXPECT_TRUE(tells(kBetter));
  const auto& skills = player.Get<Passives>().of_line["Ancient"];
  Give(player, {{"id", kBetter}, {"count", 1}});
  g.Advance(0.5);
  // Counted beforehand because other worn pieces may already have skills.
  const size_t before = skills.size();
  g.Wear(kBetter);
  ASSERT_EQ(skills.size(), before + 1);
  // TellGains adds the skills of slots before those of suits, and the weapon is the first slot.
  EXPECT_EQ(skills.front().rate, 4);
}

// Their slots only show some days later.
TEST(Ancient, CrownsAndDrumsCanBeWornOnTheFirstDayButDrumsAreOfferedAfterAMerger) {
  // Uses a game of its own without the local server, so role and days are set by hand.
  Game g{{"BagCtrl", "EquipCtrl", "DefaultCC", "AncientUpCtrl", "SamsaraCtrl"}};
  const EquipLine& line = *EquipLine::OfView("Role#RoleInfoList#ChuanShi");
  const int crown = 851, drum = 853;
  g.Role(CREATURE_LEVEL, 100);
  g.Day(3);
  EXPECT_EQ(line.GetLack(AncientCC::huangGuan, *ItemData::GetItemConfig(crown)), "");
  EXPECT_EQ(line.GetLack(AncientCC::drum, *ItemData::GetItemConfig(drum)), "");
  // Nothing forbids wearing the drum, but it isn't suggested while its slot is hidden.
  EXPECT_FALSE(line.Better(ItemData::ToItem(drum)));
  g.Day(60, 1, 1);
  EXPECT_TRUE(line.Better(ItemData::ToItem(drum)));
}

TEST(Ancient, ItsPageCanBeReachedBeforeServersMerge) {
  Game g{{"BagCtrl", "EquipCtrl", "DefaultCC", "AncientUpCtrl", "SamsaraCtrl"}};
  g.Role(CREATURE_LEVEL, 100);
  g.Day(3);
  g.Open("Role");
  EXPECT_EQ(g.Text("btnGroup"), "神装");
  g.Press("btnGroup");
  EXPECT_TRUE(Feature::IsOpenByDef("Role#RoleInfoList#ChuanShi"));
  g.Press("btnGroup");
  EXPECT_TRUE(Feature::IsOpenByDef("Role#RoleInfoList#Intro")) << "the last group isn't there yet";
}

// Recipes put their piece on. If it needed a higher level, it couldn't be worn again once it was taken off.
TEST_F(AncientTest, RecipesMakeOnlyPiecesThatTheRoleCanWear) {
  // An item without a level limit counts as level 0 and passes.
  const auto level_of = [](const Value& id) {
    return ItemData::GetItemConfig(int(id.Int()))->GetLimit(ItemKinds::ucLevel).value_or(0);
  };
  // A first piece has no predecessor to compare with, so its limit is the level from this
  // condition.
  const int opens = int(Cfg("GameCond")["CondId12"]["RoleLevel"].Int());
  for (const auto mix : {AncientCC::Base, AncientCC::Seal, AncientCC::Rare, AncientCC::Dragon})
    for (const Value& part : AncientCC::GetParts(mix, 1))
      for (const Value& recipe : part["allLev"]) {
        // A raised piece may ask for no more than the one it replaces: if that needs level 80, the
        // new one may need 80 but not 81.
        const Value worn = recipe["needTakeOnItem"];
        EXPECT_LE(level_of(recipe["nItemId"]), worn.Int() ? level_of(worn) : opens) << part["name"].Str();
      }
}

TEST_F(AncientTest, WornPiecesBecomeBetterOnes) {
  g.Open("AncientUp#Mix");
  // The fourth slot is empty, so its button leads to the exchange. The shards have to stay the
  // same, as that press buys nothing yet.
  g.Press("phUp4");
  EXPECT_EQ(g.Text("btnDo"), "兑 换");
  const int64_t shards = g.Count(874);
  g.Press("btnDo");
  EXPECT_TRUE(Feature::IsOpenByDef("AncientUp#Exchange"));
  EXPECT_EQ(g.Count(874), shards);
  g.Open("AncientUp#Mix");
  g.Press("phUp1");
  g.Wear(183);
  double power = player.attrs[ACTOR_BATTLE_POWER];
  for (int made : {184, 801}) {
    g.Press("btnDo");
    EXPECT_EQ(cc.GetSlotData(AncientCC::Weapon)->item_id, made);
    // The exchange hands back the former power and stores the new one, so each round compares with
    // the round before.
    EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], std::exchange(power, player.attrs[ACTOR_BATTLE_POWER]));
  }
  EXPECT_FALSE(g.Enabled("btnDo")) << "the crystals don't suffice";
  EXPECT_EQ(g.Count(871), 25);
}

// Only later seals require a rank among the gods.
TEST_F(AncientTest, SealsAreMadeOfStones) {
  Give(player, {{"id", 872}, {"count", 100}});
  g.Advance(0.5);
  g.Open("AncientUp#Seal");
  // The third press changes nothing: the next seal needs a rank that the role doesn't have, so 202
  // stays.
  for (int made : {201, 202, 202}) {
    g.Press("btnDo");
    ASSERT_TRUE(cc.GetSlotData(AncientCC::seal1));
    EXPECT_EQ(cc.GetSlotData(AncientCC::seal1)->item_id, made);
  }
  // The new rank reaches the client with the next step of time and unlocks the recipe.
  player.SetAttr(ACTOR_FENGSHEN_LEVEL, 1);
  g.Advance(1);
  g.Press("btnDo");
  EXPECT_EQ(cc.GetSlotData(AncientCC::seal1)->item_id, 831);
}

// The worn piece is one of the two that a better one takes.
TEST_F(AncientTest, PiecesOfDragonSlayersAreMadeOfTwoEqualOnes) {
  Give(player, {{"id", 425}, {"count", 1}});
  Give(player, {{"id", 425}, {"count", 1}});
  g.Advance(0.5);
  // Sent as a request with the item's series, without going through a page.
  cc.SendDressReq(AncientCC::tuLongWeapon, BagData::Instance->GetItem(425)->series);
  g.Advance(0.5);
  // Counted after one piece was put on. The recipe then takes a single piece from the bag, since
  // the worn one is the second.
  const int64_t left = g.Count(425);
  g.Open("AncientUp#Ext#Dragon");
  g.Press("btnDo");
  EXPECT_EQ(cc.GetSlotData(AncientCC::tuLongWeapon)->item_id, 426);
  EXPECT_EQ(g.Count(425), left - 1);
}

TEST_F(AncientTest, RarePartsOpenWithTheDaysAndMergersOfTheServer) {
  const UpgradeLine* rare = UpgradeLine::OfView("AncientUp#Ext#Rare");
  // The arguments are days since opening, mergers and days since the last merger, the three values
  // that IsOpen compares.
  g.Day(6, 0, 0);
  EXPECT_TRUE(rare->GetNext(1).empty());
  g.Day(7, 0, 0);
  EXPECT_EQ(rare->GetNext(1).size(), 1u);
  EXPECT_TRUE(rare->GetNext(4).empty());
  g.Day(99, 1, 7);
  // Eight is the number of rare slots that GetSlot knows.
  for (int part = 1; part <= 8; ++part) EXPECT_FALSE(rare->GetNext(part).empty()) << part;
}

TEST_F(AncientTest, ASetHasTheGradeOfItsLowestPiece) {
  const auto& suits = EquipLine::OfView("AncientSuit")->GetConfig().suits;
  Body all{Char(10)};
  // The piece in slot 1 has a lower grade than the others. It pulls the whole set and the defence
  // half down to 1, while the attack half doesn't contain it and stays at 2.
  for (int slot = 0; slot < 10; ++slot)
    all.Add(Body(Char(slot), Int(slot == 1 ? 185 : 184), Char(0), UChar(0), UChar(0)));
  // Hands the client a message as the server would send it: the number of pieces, then slot, item
  // and refinement of each.
  g.Recv(ProtocolIDConst::Ancient, 5, all);
  EXPECT_EQ(suits[0].GetStage(), 1);
  EXPECT_EQ(suits[1].GetStage(), 2);
  EXPECT_EQ(suits[2].GetStage(), 1);
  EXPECT_EQ(suits[0].GetShown()[1].members[1].name, "月华神甲");
  EXPECT_EQ(EquipLine::OfView("Role#RoleInfoList")->GetConfig().suits[0].GetShown()[0].members[5].name,
            "翻天印");
}

TEST_F(AncientTest, SealsStandBesideTheRole) {
  g.Open("Role");
  EquipLine::OfView("Role#RoleInfoList")->Fly(BagData::Instance->GetItem(201));
  // Leaves time for the seal to arrive at its place before it is looked up.
  g.Advance(2);
  EXPECT_EQ(g.Item("phPos13"), 201);
}

TEST_F(AncientTest, RarePiecesAreMadeFromTheSeventhDayOn) {
  for (int day : {6, 7}) {
    g.Day(day);
    g.Advance(1);
    // Opening reports whether it worked: false on day 6, true on day 7.
    EXPECT_EQ(Feature::OpenViewByDef("AncientUp#Ext"), day == 7);
  }
}

// The slot keeps what its piece was refined to, so a refined one of the same grade is no better.
TEST_F(AncientTest, RefinementStaysWithTheSlot) {
  constexpr int kBlade = 183;
  g.Wear(kBlade);
  PutIn(player, MakeRefined(player, kBlade));
  g.Advance(1);
  const ItemPtr refined = BagData::Instance->GetItem(kBlade);
  // Makes sure that the spare piece really is refined; otherwise the checks below would prove
  // nothing.
  ASSERT_EQ(refined->fuseLv, 2);
  EXPECT_FALSE(EquipLine::Of(refined)->Better(refined));
  // The first change puts the refined piece on, the second the plain one. Both times the slot
  // shows 2 and the piece back in the bag 0.
  for (int change = 0; change < 2; ++change) {  // both can be worn by hand, and the slot stays refined
    g.Wear(kBlade);
    EXPECT_EQ(cc.GetSlotData(AncientCC::Weapon)->fuseLv, 2);
    EXPECT_EQ(BagData::Instance->GetItem(kBlade)->fuseLv, 0);
  }
}

}  // namespace
