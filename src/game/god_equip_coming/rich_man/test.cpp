/*
 * Plays the dice board through the client's page, with the realm answering in the same process.
 * One test plays a whole board against the realm and goes on into the next week; others feed the
 * client single server messages to check its count of cells, or send the realm a client's message.
 */
#include <random>

#include "boot/modules.h"
#include "game/god_equip_coming/rich_man/rich_man_cc.h"
#include "game/scene/api.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "tests/game.h"
#include "tests/second_client.h"

namespace {

struct DiceBoard : testing::Test {
  // Must stay the first member, as player is taken from it.
  Game g{AllModules().game};
  Player& player = g.UseRealm();
  RichManCC& cc = *RichManCC::Instance;
  DiceBoard() {
    g.Until([] { return SceneApi::GetSceneId() == 1; });
    g.Advance(1);
  }
  // Sets the board in the client only; the realm keeps its own place and points for the player.
  void SetBoard(int layer, int grid, int points = 30) {
    g.Recv(ProtocolIDConst::Misc, 23, UChar(1), UInt(86400), UChar(layer), UChar(grid), UInt(points));
    g.Advance(0.5);
  }
  std::string GetLayer() { return g.Text("labLayer"); }
};

// Whatever happens to the page, all prizes are in the bag, and the figure ends where the role is.
TEST_F(DiceBoard, IsPlayedToItsEndWhileItsPageOpensAndCloses) {
  Give(player, {{"type", 0}, {"id", 276}, {"count", 1}});
  const int64_t stones = g.Count(276), potions = g.Count(10561);
  // Brings 1000 / 10 = 100 points on top of the day's 30.
  player.Pay(1000, 0);
  g.Advance(1);
  EXPECT_EQ(cc.GetScore(), 130);
  g.Open("RichMan#RichMan");
  std::mt19937 random{7};
  int throws = 0;
  // Three layers of 36 cells make 108, and a throw moves at least one cell, so 110 throws are
  // enough, and so are 130 points.
  for (; !cc.IsAtEnd() && throws < 110; ++throws) {
    // Grows across layers too: the last cell of layer 1 gives 72, the first of layer 2 gives 73.
    const int before = cc.GetLayer() * 36 + cc.GetGrid();
    g.Press("btnDice");
    ASSERT_GT(cc.GetLayer() * 36 + cc.GetGrid(), before) << g.Notices();
    switch (random() % 3) {
      case 0:  // to the last step
        g.Advance(5);
        break;
      case 1:
        // Between 0 and 2.9 s, to close the page at different moments of the roll and the walk.
        g.Advance(double(random() % 30) / 10);
        Feature::CloseViewByDef("RichMan");
        g.Advance(throws % 5 ? 1 : 40);  // after 40 s the closed window's nodes are gone
        g.Open("RichMan#RichMan");
        break;
      default:
        g.Advance(5);
        Feature::CloseViewByDef("RichMan");
        g.Open("RichMan#RichMan");
    }
    ASSERT_EQ(GetLayer(), GlobalFunc::GetChinese(cc.GetLayer()) + "层") << "after throw " << throws;
  }
  EXPECT_TRUE(cc.IsAtEnd());
  EXPECT_EQ(cc.GetScore(), 130 - throws);
  EXPECT_EQ(g.Count(276) - stones, 2 * 2 * 6) << "two layers of six";
  EXPECT_EQ(g.Count(10561) - potions, 2 * 6 + 5 * 4 + 10);
  EXPECT_FALSE(g.Visible("btnDice"));
  // The reminder is updated with a delay. It must be 0 although points are left, as the board is
  // at its end.
  g.Advance(1);
  EXPECT_EQ(g.Remind("GodEquipComing"), 0);

  EXPECT_LE(cc.GetRichManLeftTime(), 86400) << "the last day of a week";
  // The next day begins a new week: the place returns to the start, six full days follow today,
  // and the points left raise the reminder again.
  player.Get<ServerCalendar>().ahead += 86400;
  player.BeginDay();
  g.Advance(5);
  EXPECT_GT(cc.GetRichManLeftTime(), 6 * 86400);
  EXPECT_EQ(std::pair(cc.GetLayer(), cc.GetGrid()), std::pair(1, 0));
  EXPECT_GT(g.Remind("GodEquipComing"), 0);
}

TEST_F(DiceBoard, LeadsOnToTheNextLayerBehindItsLastCell) {
  struct Case {
    int layer, grid, dice, to_layer, to_grid;
  };
  // In turn: landing right on the last cell stays there, the next throw leaves it, 33 + 6 = 39
  // goes on to cell 3, and the last layer stops at 36.
  for (const Case& one : {Case{1, 34, 2, 1, 36}, {1, 36, 4, 2, 4}, {1, 33, 6, 2, 3}, {3, 33, 5, 3, 36}}) {
    SetBoard(one.layer, one.grid);
    g.Recv(ProtocolIDConst::Misc, 24, UChar(one.dice), UInt(29));
    EXPECT_EQ(std::pair(cc.GetLayer(), cc.GetGrid()), std::pair(one.to_layer, one.to_grid)) << one.grid;
  }
}

// The server's board may have more cells than the page.
TEST_F(DiceBoard, ShowsItsStartForACellThatItLacks) {
  SetBoard(2, 200);
  g.Open("RichMan#RichMan");
  EXPECT_EQ(GetLayer(), "二层");
}

TEST_F(DiceBoard, OtherPlayersHearOfSomeCells) {
  SecondClient other(player.server, "故人");
  Ask(player, RichManCmd::kReached, 1, 36);
  EXPECT_EQ(other.Count(ProtocolIDConst::Chat, 2), 1);
}

TEST_F(DiceBoard, TellsWhyTheDieCannotBeThrown) {
  g.Open("RichMan#RichMan");
  // The first press throws and takes a point, 30 to 29. The second comes while the figure is under
  // way and is refused.
  g.Press("btnDice");
  g.Press("btnDice");
  EXPECT_EQ(g.Notices(), L("GodEquipComing.Tip18"));
  EXPECT_EQ(cc.GetScore(), 29);
  g.Advance(10);
  // After the walk has ended, as a press during it would be refused before the points are looked
  // at.
  SetBoard(1, 5, 0);
  g.Press("btnDice");
  EXPECT_EQ(g.Dialog().Text(), L("GodEquipComing.Tip17"));
}

}  // namespace
