// Grids in a page, used by touches.
#include "core/table_reader.h"
#include "core/util.h"
#include "engine/scene/presses.h"
#include "engine/widgets/page_view.h"
#include "game/bag/api.h"
#include "game/tip/api.h"
#include "tests/game.h"
#include "ui/api.h"
#include "ui/grid/base_grid.h"
#include "ui/grid/grid_scroll.h"
#include "ui/item/item_cell_holders.h"
#include "ui/layout.h"
#include "ui/render_unit.h"

namespace {

// The grid's place is 300 by 300, from which the positions expected below follow; phCell is the
// pattern for a single cell.
const Value kLayout = ReadTables(R"({t = "layout", n = "layTop", x = 0, y = 0, w = 900, h = 600,
  {t = "ph", n = "phGrid", x = 300, y = 300, w = 300, h = 300},
  {t = "ph", n = "phCell", w = 80, h = 80, {t = "text", n = "labName", x = 10, y = 40, w = 60, h = 20}}})",
                                 "layout");

struct GridTest : testing::Test {
  Game g;
  struct Cell : BaseRender {
    void OnFlush() override {
      ++flushes;
      N("labName").SetText(data);
    }
    // Shared by all cells, so a test that counts has to reset it first.
    static inline int flushes = 0;
  };
  // The window that owns the grids. It writes each chosen cell into told as index and value, such
  // as "5:5 ".
  struct Page : Panel {
    std::string told;
    void Init() override {
      Panel::Init();
      XUI::GeneratorUI(kLayout, RenderUnit::Instance->GetUiNode(), 0, this);
    }
    void OnClickCell(int index, const Value& row) {
      // Plain grids hold numbers, those of items hold tables, so both are brought to one form.
      told += std::to_string(index) + ":" + (row.IsTable() ? row["item_id"] : row).Str() + " ";
    }
    Own<GridScroll> MakeScroll(int in_line, ScrollDir direction = ScrollDir::Vertical) {
      return CreateGridScroll("phGrid", "phCell", ClassOf<Cell>(), in_line, 90, ON(OnClickCell), direction);
    }
    Own<BaseGrid> MakeGrid(GridConfig config) {
      auto grid = CreateBaseGrid("phGrid", std::move(config));
      grid->SetSelectCallBack(ON(OnClickCell));
      return grid;
    }
  };
  // Declared after the game, so it is destroyed first, while the engine still exists.
  Own<Page> page = New<Page>();

  static Value Numbers(int first, int last) {
    Value rows = Value::NewTable();
    for (int i = first; i <= last; ++i) rows.Set(i, i);
    return rows;
  }
  static Point At(BaseRender* cell) { return cell->GetView()->getPosition(); }
  std::string Told() { return std::exchange(page->told, ""); }
};

TEST_F(GridTest, ScrolledOnesFillLineAfterLine) {
  auto grid = page->MakeScroll(3);
  grid->SetDataList(Numbers(1, 40));
  g.Advance(0.1);
  // 40 cells in threes make 14 lines of 90, so the content is 1260 high. y grows upwards: the
  // first line has its middle 45 below the top, the second 135.
  EXPECT_EQ(At(grid->GetItemAd(1)), (Point{50, 1260 - 45}));
  EXPECT_EQ(At(grid->GetItemAd(6)), (Point{250, 1260 - 135}));
  g.Click(g.Row(page->N("phGrid"), 5));
  // There is no cell 41, so nothing is chosen and nothing told.
  grid->SelectItemByIndex(41);
  EXPECT_EQ(Told(), "5:5 ");
  grid->JumpToVerticalIndex(8);
  // Cell 8 is in the third line. 300 - 1260 shows the top, and 180 more skips two lines.
  EXPECT_EQ(grid->GetView()->getInnerPosition().y, 300 - 1260 + 180);
  grid->SetDataList(Numbers(1, 10));  // the visible part is beyond the end now
  // Four lines are 360 high, so at most 60 can be scrolled; the old offset of 180 is cut to that.
  EXPECT_EQ(grid->GetView()->getInnerPosition().y, 300 - 360 + 60);

  auto row = page->MakeScroll(2, ScrollDir::Horizontal);
  row->SetDataList(Numbers(1, 3));
  g.Advance(0.1);
  // Sideways, a line is a column 90 wide with two cells of 150: cell 2 is the lower one of the
  // first column, cell 3 the upper one of the second.
  EXPECT_EQ(At(row->GetItemAd(2)), (Point{45, 75}));
  EXPECT_EQ(At(row->GetItemAd(3)), (Point{135, 225}));
}

TEST_F(GridTest, ScrolledOnesOfItemsAreChosenByTheirCells) {
  auto grid = page->CreateGridScroll("phGrid", {}, ClassOf<ItemCell>(), 3, 90,
                                     MethodOf(page.get(), &Page::OnClickCell));
  g.Stub(TipApi::OpenItem, [this](const ItemPtr&, EquipTip::FromView) { page->told += "tip "; });
  // Fills up with empty cells to 30, though there are only two items.
  grid->SetMinCount(30);
  grid->SetDataList({11, 12});
  g.Advance(0.1);
  EXPECT_EQ(grid->GetCount(), 30);
  g.Click(g.Row(page->N("phGrid"), 2));
  // The cell opens its tip and the choice is still reported.
  EXPECT_EQ(Told(), "tip 2:12 ");
  EXPECT_EQ(grid->GetSelectIndex(), 2);
}

TEST_F(GridTest, ItemsInFramesAreChosenToo) {
  g.Stub(TipApi::OpenItem, [](const ItemPtr&, EquipTip::FromView) {});
  auto pages = page->MakeGrid({.col = 3, .row = 3, .cell_count = 9, .itemRender = ClassOf<ItemCellWrap>()});
  pages->SetDataList(std::vector<int>{11, 12});
  g.Advance(0.1);
  // The click hits the inner cell, not the frame, and must reach the grid all the same. Cells of
  // paged grids count from 0, so 1 is the second item; those of scrolled ones count from 1.
  g.Click(static_cast<ItemCellWrap*>(pages->GetCell(1))->cell->GetView());
  EXPECT_EQ(Told(), "1:12 ");
  auto grid = page->CreateGridScroll("phGrid", {}, ClassOf<ItemCellWrap>(), 3, 90,
                                     MethodOf(page.get(), &Page::OnClickCell));
  grid->SetDataList({11, 12});
  g.Advance(0.1);
  g.Click(static_cast<ItemCellWrap*>(grid->GetItemAd(2))->cell->GetView());
  EXPECT_EQ(grid->GetSelectIndex(), 2);
}

// At once, or a double click could still hit a cell that has gone.
TEST_F(GridTest, ScrolledOnesDropSurplusCellsAtOnce) {
  auto grid = page->MakeScroll(3);
  grid->SetDelayCreateCount(10);
  grid->SetDataList(Numbers(1, 40));
  g.Advance(0.15);
  // Cells are made in batches of ten, and two batches have come so far.
  EXPECT_EQ(grid->GetCount(), 20);
  grid->SetDataList(Numbers(1, 5));
  EXPECT_EQ(grid->GetCount(), 5);
  // The batches still waiting for the old list must not add cells afterwards.
  g.Advance(1);
  EXPECT_EQ(grid->GetCount(), 5);
}

TEST_F(GridTest, PagesHoldTheirCells) {
  auto grid = page->MakeGrid({.col = 3, .row = 3, .cell_count = 20});
  EXPECT_EQ(At(grid->GetCell(0)), (Point{50, 250}));
  EXPECT_EQ(At(grid->GetCell(8)), (Point{250, 50}));
  // Cells 18 and 19 are alone on the third page; positions are counted within the page, so 19 is
  // second in its top line.
  EXPECT_EQ(At(grid->GetCell(19)), (Point{150, 250}));
  EXPECT_FALSE(grid->GetCell(20));
  EXPECT_EQ(grid->GetPageCount(), 3);

  grid->SetDataList(std::vector<int>{11, 12});
  g.Click(grid->GetCell(1)->GetView());
  EXPECT_EQ(Told(), "1:12 ");
}

TEST_F(GridTest, MakesAndDrawsCellsWhenTheirPageComesNear) {
  Cell::flushes = 0;
  auto grid = page->MakeGrid({.col = 1, .row = 2, .cell_count = 20, .itemRender = ClassOf<Cell>()});
  grid->SetDataList(Numbers(0, 19));
  g.Advance(0.1);
  // Two cells fit on a page, and the first page and its neighbour are drawn.
  EXPECT_EQ(Cell::flushes, 4);
  // Asking for a distant cell makes it but doesn't draw it.
  grid->GetCell(19);
  g.Advance(0.1);
  EXPECT_EQ(Cell::flushes, 4);
  grid->ChangeToPage(2);
  g.Advance(1);
  // Page 3 has become the neighbour and adds its two cells; the first four aren't drawn again.
  EXPECT_EQ(Cell::flushes, 6);
}

TEST_F(GridTest, MarksStayOnCellsThatAreOutOfSight) {
  auto grid = page->CreateGridScroll("phGrid", {}, ClassOf<ItemCell>(), 1, 90);
  Value items = Value::NewTable();
  for (int i = 0; i < 100; ++i) items.Push(11);
  grid->SetDataList(items);
  auto* last = static_cast<ItemCell*>(grid->GetItemAd(100));
  // The cell exists but has hardly any content, as it is far out of sight.
  EXPECT_LT(last->GetView()->getChildren().size(), 2u);
  last->SetIsLock(true);
  // Brings the row into sight, which draws the cell; the lock set before must survive that.
  g.Row(page->N("phGrid"), 100);
  EXPECT_TRUE(last->GetIsLock());
  EXPECT_GT(last->GetView()->getChildren().size(), 2u);
}

TEST_F(GridTest, PagesAreTurnedBySwipes) {
  auto grid = page->MakeGrid({.col = 2, .row = 2, .cell_count = 12});
  std::string turned;
  grid->SetPageChangeCallBack(
      [&](int page, int old) { turned += std::to_string(old) + std::to_string(page) + " "; });
  auto& router = Engine::Get<TouchRouter>();
  // Starts near the right edge, so that there is room for 200 to the left.
  const Point from = grid->GetView()->convertToWorldSpace({250, 75});
  Engine::Get<Presses>().Wait();
  router.Handle(XuiTouchEventType::Began, 0, from);
  // Small steps with time between them look like a finger; the whole way is two thirds of a page.
  for (int x = 0; x <= 200; x += 20) {
    router.Handle(XuiTouchEventType::Moved, 0, from - Point{float(x), 0});
    g.Advance(0.02);
  }
  router.Handle(XuiTouchEventType::Ended, 0, from - Point{200, 0});
  g.Advance(0.5);
  EXPECT_EQ(turned, "12 ");
  EXPECT_EQ(Told(), "");  // a swipe is no click

  // Turning by code is reported like a swipe, as old and new page.
  grid->ChangeToPage(3);
  g.Advance(0.5);
  EXPECT_EQ(turned, "12 23 ");
  EXPECT_EQ(grid->GetCurPageIndex(), 3);
}

}  // namespace
