/*
 * Plays treasure boxes through the client's window against the local server and compares what the
 * role owns before and after. OpenBox serves the shared page and lottery checks by sending the
 * open message itself, while the fixture's Use clicks the item in the client's bag as a player
 * would. The tests cover a single draw per box, the level limit, a full bag and a box closed
 * without a draw.
 */
#include "engine/scene/on_screen.h"
#include "game/bag/bag_data.h"
#include "game/tip/api.h"
#include "realm/bag.h"
#include "tests/event_pages.h"
#include "tests/lotteries.h"

namespace {

void OpenBox(Player& player) {
  constexpr int kBox = 407;
  for (const ItemPtr& item : player.Get<Bag>().items)
    if (item->item_id == kBox)
      return player.Recv(MsgType(ProtocolIDConst::Misc, 226), Body(item->series).Bytes());
}
const EventPage box{"TreasureBox", {}, &OpenBox, [](Game& g) {
                      g.Press("btnDraw");
                      g.Advance(8);
                    }};

const PlayedLottery drawn{"TreasureBox", [](Player& player) {
                            Give(player, Item(407, 1));
                            OpenBox(player);
                          }};

struct TreasureBoxTest : testing::Test {
  Game g{{"BagCtrl", "ChatCtrl", "TipCtrl", "TreasureBoxCtrl"}};
  Player& player = g.UseRealm();
  int64_t CountAll() {  // that a box can give
    int64_t sum = CountMoney(player, tagAwardType::qatBindZS) + CountMoney(player, tagAwardType::qatGold);
    // Boxes are left out, so using one up doesn't lower the sum and a difference shows awards
    // alone.
    for (const ItemPtr& item : player.Get<Bag>().items)
      if (item->type != ItemKinds::itTreasureBox) sum += item->num;
    return sum;
  }
  void Use(int box) {
    for (const ItemPtr& item : BagData::Instance->GetItemDataList())
      if (item->item_id == box) return TipApi::ClickUse(item, false), g.Advance(1);
  }
};

TEST_F(TreasureBoxTest, ABoxIsDrawnOnce) {
  Use(407);
  EXPECT_EQ(g.Count(407), 2);
  int64_t had = CountAll();
  g.Press("btnDraw");
  Feature::CloseViewByDef("TreasureBox");
  g.Advance(1);
  EXPECT_GT(CountAll(), had) << "closing the window must not lose the award";
  had = CountAll();
  Use(407);
  EXPECT_TRUE(g.Enabled("btnDraw"));
  g.Press("btnDraw");
  // The server notes the award as owed at the draw, but pays it when the client reports that the
  // light has stopped.
  EXPECT_EQ(CountAll(), had) << "the light still runs";
  g.Advance(8);
  EXPECT_GT(CountAll(), had);
  EXPECT_FALSE(g.Enabled("btnDraw"));
  had = CountAll();
  // Repeats the draw and the take by hand: the rewards were cleared by the first draw and the debt
  // is paid, so neither may give more.
  for (int cmd : {227, 225}) player.Recv(MsgType(ProtocolIDConst::Misc, cmd), "");
  EXPECT_EQ(CountAll(), had);
}

TEST_F(TreasureBoxTest, ABoxIsKeptBelowTheLevelForItsWindow) {
  g.Role(OBJ_ATTR::CREATURE_LEVEL, 29);
  g.Advance(0.5);
  Use(407);
  // Three is the starting number, as the first test finds two after one use; the box was not
  // consumed.
  EXPECT_EQ(g.Count(407), 3);
  EXPECT_NE(g.Notices().find("30级开启"), std::string::npos) << g.Notices();
}

TEST_F(TreasureBoxTest, AFullBagIsReported) {
  const int64_t had = g.Count(407);
  // As many cells as items leaves no free one, so the server would refuse to open a box.
  player.Get<Bag>().cells = int(player.Get<Bag>().items.size());
  Use(407);
  EXPECT_EQ(g.Notices(), "背包空间不足");
  EXPECT_EQ(g.Count(407), had);
  g.Advance(5);
  player.Recv(MsgType(ProtocolIDConst::Misc, 227), "");  // drawing needs no room
  g.Advance(1);
  EXPECT_EQ(g.Notices(), "");
}

TEST_F(TreasureBoxTest, ClosingABoxAsksFirstAndDrawsItBeforeTheNextOne) {
  Use(407);
  const int64_t had = CountAll();
  g.Press("btn_close_window");
  g.Dialog().Ok();
  g.Advance(1);
  EXPECT_FALSE(Feature::IsOpenByDef("TreasureBox"));
  EXPECT_EQ(CountAll(), had);
  Use(408);
  // Opening the second box first draws the first one and pays its award, which closing the window
  // had not done.
  EXPECT_GT(CountAll(), had);
}

}  // namespace
