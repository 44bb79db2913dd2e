/*
 * Plays the windows of grains, the hunt and the palace against a local realm: the tests press
 * nodes or feed raw messages through g.Recv, let time pass, then check the bag, the player's
 * attributes or the number of sent messages. The fixture builds a new game for each test; Get puts
 * a grain into the bag and returns the client's item, and Wear puts it on the role. Several
 * expected counts include what the player owns at the start, so they depend on the bag that the
 * realm hands out.
 */
#include "core/attribute_type.h"
#include "game/bag/api.h"
#include "game/bag/bag_data.h"
#include "game/god_grain/god_grain_cc.h"
#include "game/god_grain/hunt/hunt_cc.h"
#include "game/god_grain/palace/palace_cc.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/forge.h"
#include "realm/world.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kSys = ProtocolIDConst::GodGrain;

struct GodGrainTest : testing::Test {
  // Static, as it runs while g is still being built. A derived fixture's modules come first, the
  // ones for grains after them.
  static std::vector<std::string> With(std::vector<std::string> modules) {
    modules.insert(modules.end(), {"BagCtrl", "EquipCtrl", "RecycleCtrl", "TipCtrl", "GodGrainCtrl",
                                   "TrainingRoomCtrl", "FubenCtrl", "FubenMutilCtrl"});
    return modules;
  }
  // Members are built in the order of declaration: player needs g, and cc binds to an instance
  // that has to exist by then, so g stays first.
  Game g;
  Player& player = g.UseRealm();
  GodGrainCC& cc = *GodGrainCC::Instance;
  explicit GodGrainTest(const std::vector<std::string>& modules = {}) : g(With(modules)) { g.Advance(2); }
  void Open(const char* view) {
    g.Open(view);
    g.Advance(0.5);
  }
  // Searches depth first and compares the text of tab buttons only. The result is an empty Node if
  // no tab has this name.
  static Node FindTab(const XNode* in, const char* name) {
    for (const auto& child : in->getChildren()) {
      if (dynamic_cast<TabbarBtn*>(child.get()) && Game::Text(Node(child)) == name) return child;
      if (const Node found = FindTab(child.get(), name)) return found;
    }
    return {};
  }
  // A grain in the bag, with these attributes: {index, star}.
  ItemPtr Get(int item_id, std::vector<std::pair<int, int>> stars = {}) {
    const ItemPtr made = MakeItem(player, item_id);
    for (auto [index, star] : stars) made->attr.push_back({.layer = 1, .index = index, .star = star});
    PutIn(player, made);
    g.Advance(0.3);
    // The grain is looked up by series, since the bag may hold others with the same id. The result
    // is nullptr if it hasn't reached the client within the 0.3 seconds.
    for (const ItemPtr& item : BagData::Instance->GetItemDataList())
      if (item->series == made->series) return item;
    return nullptr;
  }
  void Wear(const ItemPtr& grain) {
    cc.GetLine().Do(EquipLine::Act::Wear, grain, {});
    g.Advance(0.5);
  }
};

TEST_F(GodGrainTest, AGrainRisesUpToTheLevelOfItsGrade) {
  EXPECT_EQ(g.Remind("GodGrainDress"), 1);
  Open("GodGrain#Common");
  EXPECT_EQ(g.Text("btnWear"), "镶 嵌");
  g.Press("btnWear");
  g.Press(g.Row("phList", 2)["btnDo"]);  // the second best
  EXPECT_EQ(g.Item("phUp1"), 6301);
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  for (int level = 1; level <= 6; ++level) {
    g.Press("btnDo");
    EXPECT_EQ(cc.GetVo(1)->fuseLv, level);
  }
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
  EXPECT_FALSE(g.Enabled("btnDo"));
  EXPECT_TRUE(g.Visible("panelMax"));
}

TEST_F(GodGrainTest, StarsOpenTheNextLayer) {
  Open("GodGrain#Common");
  g.Press(FindTab(ViewManager::GetView("GodGrain")->GetRootNode(), "转换"));
  EXPECT_FALSE(Feature::IsOpenByDef("GodGrain#Exchange"));  // this page needs stars, too
  const ItemPtr second = Get(6331);
  EXPECT_FALSE(cc.GetLine().Better(second));
  Wear(second);
  EXPECT_FALSE(cc.GetVo(7));
  // 9 stars leave the layer closed; the single star of 6302 makes 10, and Better then names place
  // 7.
  Wear(Get(6301, {{1, 9}}));
  EXPECT_FALSE(cc.GetLine().Better(second));
  Wear(Get(6302, {{1, 1}}));
  EXPECT_EQ(cc.GetLine().Better(second), 7);
  Open("GodGrain#Common");
  cc.GetLine().Fly(second);  // the page turns to its layer
  g.Advance(2);
  EXPECT_EQ(g.Item("phUp7"), 6331);
  EXPECT_FALSE(cc.GetLine().Better(Get(6331)));
  EXPECT_EQ(cc.GetLine().Better(Get(6331, {{2, 1}})), 7);  // of the same grade, with a star
}

TEST_F(GodGrainTest, AnAttributeIsTakenFromAGrainInTheBag) {
  Wear(Get(6313, {{8, 2}, {2, 5}}));  // of the third grade
  const ItemPtr donor = Get(6302, {{2, 7}, {9, 6}, {3, 1}});
  EXPECT_TRUE(GodGrainCC::CompareTwo(donor, cc.GetVo(1)));
  Open("GodGrain#Exchange");
  g.Press(g.Row("phGrid", 1));
  EXPECT_EQ(g.Item("phMine"), 6313);
  g.Press(FindTab(g.N("phGrid").GetParent().As(), "背包"));
  g.Press(g.Row("phGrid", 1));
  EXPECT_EQ(g.Item("phOther"), 6302);
  // The worn grain has the first attribute already, and its place doesn't allow the second one.
  g.Press(g.Row("phOtherRows", 1));
  g.Press("btnDo");
  EXPECT_EQ(g.SentCount(GodGrainCmd::kExchange), 0);
  // The third row offers attribute 3 with 1 star. It replaces attribute 8 with 2 stars, so the
  // grain falls from 7 stars to 6, which brings up the warning. Attribute 2 with its 5 stars
  // stays.
  g.Press(g.Row("phOtherRows", 3));
  g.Press("btnDo");
  g.Dialog().Ok();  // the warning that the new grain has fewer stars
  g.Advance(0.5);
  EXPECT_EQ(g.SentCount(GodGrainCmd::kExchange), 1);
  EXPECT_EQ(cc.GetVo(1)->attr[0].index, 3);
  EXPECT_EQ(cc.GetVo(1)->attr[1].star, 5);
  ASSERT_EQ(g.Count(6302), 2) << "the grain stays in the bag";
  const auto& bag = BagData::Instance->GetItemDataList();
  const auto left = std::ranges::find(bag, donor->series, [](const ItemPtr& item) { return item->series; });
  ASSERT_NE(left, bag.end());
  EXPECT_EQ((*left)->attr.size(), 2u) << "without the attribute";
}

TEST_F(GodGrainTest, GrainsAreMadeAsManyAsThereIsMaterialFor) {
  Open("GodGrain#Mix");
  const int64_t stones = g.Count(6397);
  g.Press("btnAdd");
  g.Press("btnAdd");
  EXPECT_EQ(g.Text("labCount"), "3");
  g.Press("checkLuck");
  const size_t before = player.Get<Bag>().items.size();
  g.Press("btnDo");
  g.Advance(0.5);
  EXPECT_EQ(player.Get<Bag>().items.size(), before + 3);
  // 3 grains have cost 30 stones, 10 each. Afterwards the count falls back to 1, while the choice
  // of luck remains.
  EXPECT_EQ(g.Count(6397), stones - 30);
  EXPECT_EQ(g.Text("labCount"), "1");
  EXPECT_TRUE(cc.use_luck);
  EXPECT_EQ(g.Count(6396), 2);
  g.Press(g.Row("phList", 2));
  EXPECT_NE(g.Notices().find("鸿蒙"), std::string::npos);
  EXPECT_EQ(g.Text("labMade"), "太虚神纹") << "a closed layer can't be chosen";
  g.Stub(BagApi::GetEmptyNum, 0);
  const int sent = g.SentCount(GodGrainCmd::kMix);
  g.Press("btnDo");
  EXPECT_EQ(g.SentCount(GodGrainCmd::kMix), sent);
}

TEST_F(GodGrainTest, MeltingTakesAllListedGrainsButUntickedOnes) {
  Open("GodGrain#Resolve");
  // All listed grains are ticked at first, so this press unticks the first row, 6301, which is
  // then kept.
  g.Press(g.Row("phGrid", 1));
  g.Press("btnDo");
  g.Advance(0.5);
  EXPECT_EQ(g.Count(6301), 1);
  EXPECT_EQ(g.Count(6302), 0);
  EXPECT_EQ(g.Count(6307), 1) << "its grade isn't listed";
  EXPECT_EQ(player.attrs[ACTOR_GOD_GRAIN_VALUE], 3000 + 5 * 20);
  g.Press("btnDo");
  EXPECT_NE(g.Notices().find("请选择要回收的物品"), std::string::npos);
}

TEST_F(GodGrainTest, HuntedGrainsGoIntoTheStore) {
  auto& hunt = *GodGrainHuntCC::Instance;
  Open("GodGrain#Treasure");
  g.Click(g.Row("phKinds", 2)["btnHunt"]);
  EXPECT_FALSE(hunt.Explore(2));  // until the first one is there
  g.Advance(1);
  EXPECT_EQ(hunt.GetStore().GetItems().size(), 10u);
  EXPECT_EQ(g.Count(6394), 70);
  // Rows count from 1 and the result from 0, so row 10 shows entry 9.
  EXPECT_EQ(g.Item(g.Row("phGrid", 10)), hunt.GetResult()[9]->item_id);
  g.Press("btnOk");
  g.Advance(1.5);
  EXPECT_EQ(g.Remind("GodGrainAward"), 1);
  g.Press(g.Row("phAwards", 1)["btnDo"]);
  EXPECT_EQ(g.Count(6397), 109);

  Open("GodGrainStore");
  const size_t before = player.Get<Bag>().items.size();
  g.Press(g.Row("phGrid", 1));  // its tip
  g.Press("btnDo");
  // The tip's button takes 1 grain, and btnTake below the other 9, which makes 10.
  EXPECT_EQ(player.Get<Bag>().items.size(), before + 1);
  g.Press("btnTake");
  g.Advance(0.5);
  EXPECT_EQ(player.Get<Bag>().items.size(), before + 10);
  EXPECT_TRUE(hunt.GetStore().GetItems().empty());
  player.Get<ServerCalendar>().ahead += 7 * 86400;  // its awards are those of a week
  // After the jump of 604800 seconds a heartbeat is handed to the realm, and the count of hunts
  // has to be back at 0.
  player.Recv(CSHeartBeatReq().msg_type, "");
  g.Advance(1);
  EXPECT_EQ(hunt.GetExploreTimes(), 0);
}

TEST_F(GodGrainTest, NoKeyIsSpentWithoutRoom) {
  auto& hunt = *GodGrainHuntCC::Instance;
  // 191 stored grains and the 10 of this hunt would make 201, which is refused; 190 and 10 make
  // 200, which fits.
  Body store{UShort(191)};
  for (int i = 1; i <= 191; ++i) store.Add(Body(Series(1, uint32_t(i)), UShort(6301), UShort(1), UChar(0)));
  g.Recv(kSys, 15, store);
  const int sent = g.SentCount(GodGrainHuntCmd::kDraw);
  EXPECT_FALSE(hunt.Explore(2));
  EXPECT_EQ(g.SentCount(GodGrainHuntCmd::kDraw), sent);
  // Takes out two series of which only the first is in the store, so 191 falls to 190 and the
  // unknown one is ignored.
  g.Recv(kSys, 18, UShort(2), Series(1, 5), Series(9, 9));
  EXPECT_EQ(hunt.GetStore().GetItems().size(), 190u);
  EXPECT_TRUE(hunt.Explore(2));
}

// With real fights, in auto-battle.
struct PalaceTest : GodGrainTest {
  PalaceTest()
      : GodGrainTest(
            {"GameMapHelper", "MapLoading", "GuajiCtrl", "Scene", "FightCtrl", "SkillCtrl", "BossCtrl"}) {
    using namespace GAME_ATTRIBUTE_TYPE;  // like equipment of its level
    SetLineAttrs(player, "Test",
                 Value::List({{{"type", MAX_HP_ADD}, {"value", 20000}},
                              {{"type", PHYSICAL_ATTACK_MAX_ADD}, {"value", 1500}}}));
  }
};

TEST_F(PalaceTest, IsClimbedBossByBoss) {
  auto& palace = *GodGrainPalaceCC::Instance;
  Wear(Get(6301, {{1, 2}}));
  Open("TrainingRoom#GodGrainPalace");
  g.Press("btnDo");
  for (const char* boss : {"首领：天纹石卫", "首领：地纹藤灵"}) {
    g.Pass(2);
    EXPECT_EQ(player.Get<Spot>().fuben_id, 35);
    EXPECT_EQ(g.Text("labBoss"), boss);
    // Read while the boss is alive, so that the wait of up to 60 ends with this victory and not
    // with an earlier one.
    const int beaten = palace.GetBeaten();
    g.Pass(60, [&] { return palace.GetBeaten() > beaten; });
    g.Pass(4);
    EXPECT_TRUE(Feature::IsOpenByDef("GodGrainVictory"));
    EXPECT_TRUE(std::ranges::none_of(player.Get<World>().creatures, [](auto& who) { return who.hp > 0; }));
    g.Pass(3);  // the next fight starts automatically
  }
  EXPECT_EQ(palace.GetSpins(), 2);
  EXPECT_FALSE(palace.CanChallenge());  // the third one wants more stars
  g.Pass(2);
  EXPECT_EQ(player.Get<Spot>().fuben_id, 0);  // so the role has left
}

// A prize is claimed once, whenever the window closes.
TEST_F(GodGrainTest, TheWheelPaysOnce) {
  auto& palace = *GodGrainPalaceCC::Instance;
  // With the window closed there is no spin to wait for, so the prize is claimed at once.
  g.Recv(kSys, 6, UChar(3));
  EXPECT_EQ(g.SentCount(GodGrainPalaceCmd::kClaim), 1);
  // 8 is 1 << 3: the bit of prize 3 is set and that of prize 2 isn't.
  g.Recv(kSys, 5, UChar(2), UInt(8), UChar(1));
  EXPECT_TRUE(palace.HasGetTurn(3));
  EXPECT_FALSE(palace.HasGetTurn(2));
  Open("GodGrainTurn");
  // In the open window the claim waits for the wheel. After 1 second it is still due, and closing
  // sends it; the 5 seconds that follow mustn't send it twice.
  g.Recv(kSys, 6, UChar(6));
  g.Advance(1);
  EXPECT_EQ(g.SentCount(GodGrainPalaceCmd::kClaim), 1);
  Feature::CloseViewByDef("GodGrainTurn");
  EXPECT_EQ(g.SentCount(GodGrainPalaceCmd::kClaim), 2);
  g.Advance(5);
  EXPECT_EQ(g.SentCount(GodGrainPalaceCmd::kClaim), 2);
  Open("GodGrainTurn");
  // This time the wheel runs to its end and claims by itself, so closing adds nothing. The arrow
  // stands at 180 degrees for prize 6.
  g.Recv(kSys, 6, UChar(6));
  g.Advance(5);
  EXPECT_EQ(g.SentCount(GodGrainPalaceCmd::kClaim), 3);
  EXPECT_NEAR(g.N("grpArrow").As()->getRotation(), 180, 0.1);
  Feature::CloseViewByDef("GodGrainTurn");
  EXPECT_EQ(g.SentCount(GodGrainPalaceCmd::kClaim), 3);
}

}  // namespace
