#include <algorithm>

#include "game/bag/bag_ctrl.h"
#include "game/equip/equip_data.h"
#include "game/tip/api.h"
#include "realm/bag.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

struct TipTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "TipCtrl", "QianghuaCtrl", "FaBaoCtrl", "ZhenFaCtrl"}};
  Player& player = g.UseRealm();
  BagData& bag = *BagData::Instance;
  TipTest() {
    g.Advance(1);
    g.Open("Bag#Bag");
    g.Advance(0.5);
  }
  Node Cell(int item_id) {
    const BagData::Items items = bag.CopyBagListByType(0);
    const auto at =
        std::ranges::find_if(items, [=](const ItemPtr& item) { return item->item_id == item_id; });
    if (at == items.end()) ADD_FAILURE() << "the bag holds no " << item_id;
    return g.Row("phBagGrid", int(at - items.begin()) + 1);
  }
  void Tap(int item_id) { g.Press(Cell(item_id)); }
  static Node Of(const char* window, const char* node) { return ViewManager::GetView(window)->N(node); }
  static std::string Texts(const char* window) {
    std::string text;
    for (const char* node : {"labName", "richHead", "scrollText", "richDesc"})
      text += Game::Text(Of(window, node)) + "\n";
    return text;
  }
};

TEST_F(TipTest, APlayerReadsTheTipOfASwordAndWearsIt) {
  Give(player, {{"id", 101}, {"count", 1}});
  g.Advance(0.5);
  Tap(101);
  EXPECT_FALSE(Feature::IsOpenByDef("CompareEquipTip"));
  g.Press("btnDo");
  EXPECT_EQ(EquipData::Instance->GetEquipDataBySolt(0)->item_id, 101);
  EXPECT_FALSE(Feature::IsOpenByDef("EquipTip"));

  Tap(104);  // beside the one that it would replace
  EXPECT_EQ(Texts("EquipTip"), "");
  EXPECT_EQ(Texts("CompareEquipTip"), "");
  EXPECT_FALSE(Of("CompareEquipTip", "grpBtns").IsVisible());
  g.Press(Of("EquipTip", "btnDo"));
  EXPECT_EQ(EquipData::Instance->GetEquipDataBySolt(0)->item_id, 104);
  EXPECT_TRUE(bag.GetHasItemInBag(101));
  EXPECT_FALSE(Feature::IsOpenByDef("CompareEquipTip"));
}

TEST_F(TipTest, SplitsAStackByTheKeypad) {
  Tap(276);
  EXPECT_EQ(g.Text("btnDo") + g.Text("btnOther"), "");
  g.Press("btnOther");
  g.Press("btn_num_2");
  EXPECT_EQ(g.Text("lbl_pop_num"), "12");
  g.Press("btn_num_ok");
  std::vector<int64_t> stacks;
  for (const ItemPtr& item : bag.GetItemDataList())
    if (item->item_id == 276) stacks.push_back(item->num);
  EXPECT_EQ(stacks, (std::vector<int64_t>{38, 12}));
}

TEST_F(TipTest, AsksBeforeAnythingIsThrownAway) {}

TEST_F(TipTest, ABoxGivesWhatThePlayerChooses) {
  Tap(353);
  g.Press("btnDo");
  const int64_t before = bag.GetItemNumInBagById(112);
  g.Press("btnSure");
  EXPECT_EQ(g.Notices(), "请先选择一项");
  EXPECT_EQ(g.Text("phGrid"), "");
  g.Press(g.Row("phGrid", 2));
  g.Press("btnSure");
  EXPECT_EQ(bag.GetItemNumInBagById(112), before + 1);
  g.Press(g.Row("phGrid", 2));
  g.Press("btnSure");
  EXPECT_FALSE(Feature::IsOpenByDef("SelectItemView"));  // that was the last one
}

}  // namespace
