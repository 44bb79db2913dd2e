/*
 * Plays the totem pages of the client against the local server and compares what both hold
 * afterwards. The fixture starts a game with the bag, equipment and totem controllers. Its helpers
 * prepare a state quickly: one fills a place on both sides without spending an item, the other
 * gives items and waits until the client's bag shows them. Most steps are followed by some game
 * time, since answers of the server arrive only as the game advances.
 */
#include "game/bag/bag_data.h"
#include "game/totem/totem_cc.h"
#include "game/totem/types.h"
#include "realm/bag.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kZodiac = ProtocolIDConst::Zodiac;
// Ids run in blocks of eight for each grade: place 1 of grade 1 is 12752 + 8 + 1 = 12761, the
// totem that TotemState starts with.
constexpr int ItemOf(int pos, int grade) { return 12752 + 8 * grade + pos; }

struct TotemTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "TotemCtrl"}};
  Player& player = g.UseRealm();
  TotemCC& cc = *TotemCC::Instance;
  BagData& bag = *BagData::Instance;
  TotemTest() { g.Advance(1); }

  // Writes the server's state and then feeds the client the matching message by hand. The handlers
  // of the realm don't run, so the player's attributes stay as they were.
  void Put(int pos, int grade) {
    player.Get<TotemState>().worn.Set(pos, ItemOf(pos, grade));
    g.Recv(kZodiac, 17, Char(pos), UShort(ItemOf(pos, grade)));
  }
  ItemPtr Add(int item_id, int count = 1) {
    Give(player, {{"type", 0}, {"id", item_id}, {"count", count}});
    g.Advance(0.5);
    return bag.GetItem(item_id);
  }
};

TEST_F(TotemTest, IsUpgradedWithTotemsOfTheSameBeast) {
  g.Open("Totem#Totem");
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  g.Press("phUp2");
  EXPECT_EQ(g.Text("btnDo"), "前往获取") << "totems are worn from the bag";
  cc.SendDress(bag.GetItem(ItemOf(2, 1))->series, 2);
  g.Advance(0.5);
  EXPECT_EQ(cc.GetLevelByPos(2, false), 1);
  const int left = g.Count(ItemOf(2, 1));
  EXPECT_GT(left, 0) << "one of the stack";
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
  g.Press("btnDo");
  EXPECT_EQ(cc.GetLevelByPos(2, false), 2);
  // The step from grade 1 to 2 costs two more totems of the first grade.
  EXPECT_EQ(g.Count(ItemOf(2, 1)), left - 2);

  Put(2, 8);
  g.Advance(0.5);
  EXPECT_FALSE(g.Visible("btnDo")) << "nothing comes after that";
}

TEST_F(TotemTest, MaterialForAnEmptyPlaceHasNoRedDot) {
  Pay(player,
      {{"type", 0}, {"id", ItemOf(1, 1)}, {"count", g.Count(ItemOf(1, 1))}});  // the only filled place
  g.Advance(3);
  EXPECT_GT(g.Count(ItemOf(2, 1)), 0);
  EXPECT_EQ(g.Remind("TotemRemind"), 0);
}

TEST_F(TotemTest, ABetterOneFliesToItsPlace) {
  EquipLine* line = EquipLine::OfView("Totem#Totem");
  Put(6, 2);
  // An equal grade isn't better.
  EXPECT_FALSE(line->Better(Add(ItemOf(6, 2))));
  const ItemPtr better = Add(ItemOf(6, 3));
  g.Cond("CondId397", false);
  EXPECT_FALSE(line->Better(better));
  g.Cond("CondId397", true);
  g.Open("Totem#Totem");
  line->Fly(better);
  g.Advance(2);
  EXPECT_EQ(cc.GetLevelByPos(6, false), 3);
  // One is the spare added above, the other was worn until the better one took its place.
  EXPECT_EQ(g.Count(ItemOf(6, 2)), 2) << "the other one is back";
}

TEST_F(TotemTest, ASuitHasTheGradeOfItsLowestTotem) {
  const Suit suit = EquipLine::OfView("Totem#Totem")->GetConfig().suits[0];
  // Grades 5, 6 and 7. The fourth place is empty and counts as 0, so there is no stage until it
  // gets grade 6 and the lowest is 5.
  for (int pos : {1, 2, 3}) Put(pos, 4 + pos);
  EXPECT_EQ(suit.GetStage(), 0);
  Put(4, 6);
  EXPECT_EQ(suit.GetStage(), 5);
}

TEST_F(TotemTest, MeltsOnlySpareTotemsAboveTheFirstGrade) {
  Add(ItemOf(2, 3), 2);
  g.Open("TotemResolve");
  g.Advance(0.5);
  EXPECT_TRUE(g.Visible("labNone")) << "the place waits for it";
  Put(2, 3);
  g.Open("TotemResolve");
  g.Advance(0.5);
  const int64_t had = g.Count(ItemOf(2, 1));
  g.Press(g.Row("phGrid", 1));
  g.Press("btnDo");
  EXPECT_EQ(g.Count(ItemOf(2, 1)), had + 12) << "two of the third grade";
  EXPECT_EQ(TotemCC::GetResolveCfg(*ItemData::GetItemConfig(ItemOf(2, 1))), Value());
}

TEST_F(TotemTest, ItsLastAttributesAreSupreme) {
  const ItemCfgPtr& cfg = ItemData::GetItemConfig(ItemOf(5, 2));
  const Value supreme = TotemCC::GetSupremeAttrCfg(cfg), plain = TotemCC::GetEquipAttrCfg1(cfg);
  EXPECT_EQ(std::tuple(supreme.Count(), plain.Count()), std::tuple(3u, cfg->staitcAttrs.Count() - 3));
  EXPECT_EQ(supreme[3]["type"].Int(), 45);
}

TEST_F(TotemTest, PlacesMissingInAListStayUnchanged) {
  Put(6, 2);
  // Char(1) is the length of the list, so this message speaks of place 1 only.
  g.Recv(kZodiac, 16, Char(1), UShort(ItemOf(1, 3)));
  EXPECT_EQ(cc.GetLevelByPos(1, false), 3);
  EXPECT_EQ(cc.GetLevelByPos(6, false), 2);
}

}  // namespace
