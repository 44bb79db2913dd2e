// Lists as pages have them, driven by touches.
#include "ui/list/list_view.h"

#include "core/table_reader.h"
#include "core/util.h"
#include "tests/game.h"
#include "ui/layout.h"
#include "ui/render_unit.h"
#include "ui/xui.h"

namespace {

// Read while the program starts, before any Game exists. phList covers y from 100 to 300, so its
// 200 show four rows of phCell's 50; the expected numbers below build on this.
const Value kLayout = ReadTables(R"({t = "layout", n = "layTop", x = 0, y = 0, w = 400, h = 400,
  {t = "ph", n = "phList", x = 200, y = 200, w = 300, h = 200},
  {t = "ph", n = "phCell", w = 300, h = 50,
    {t = "text", n = "labName", x = 10, y = 40, w = 100, h = 20},
    {t = "img", n = "imgOn", x = 200, y = 25, p = "res/xui/common1/ty_gou1.png"},
    {t = "btn", n = "btnBuy", x = 270, y = 25, pn = "res/xui/common_btn/btn_80x30.png"}}})",
                                 "layout");

struct Page : Panel {
  // A row as pages write them: it finds its nodes once when it is created and fills them in
  // OnFlush whenever it gets data.
  struct Cell : BaseRender {
    void CreateChildCallBack() override {
      // The list shows this node on the chosen row and hides it on the others.
      select_effect = N("imgOn");
      Click("btnBuy", ON(OnClick));
    }
    void OnFlush() override {
      ++flushes;
      N("labName").SetText(data["name"]);
    }
    // Counts the filled rows of all cells together. It outlives a test, so the fixture sets it
    // back to 0.
    static inline int flushes = 0;
  };
  Own<ListView> list;
  std::string told;

  void Init() override {
    Panel::Init();
    XUI::GeneratorUI(kLayout, RenderUnit::Instance->GetUiNode(), 0, this);
  }
  void MakeList(ScrollDir direction = ScrollDir::Vertical) {
    // Assigning replaces an earlier list, so a test may call this again or set a list of its own.
    list = CreateListView("phList", "phCell", ClassOf<Cell>(), ON(OnClickCell), direction);
  }
  void OnClickCell(int index, const Value& row) { told += std::to_string(index) + row["name"].Str() + " "; }
  void ShowNames(const std::string& names) {
    Value rows = Value::NewTable();
    for (char name : names) rows.Push({{"name", std::string(1, name)}});
    list->SetDataList(rows);
  }
  // Gives index and text in turn, "1a2b3c", read from the widgets and not from the data, so it
  // shows what was really drawn.
  std::string GetNames() const {
    std::string names;
    for (auto& item : list->GetAllItems())
      names += std::to_string(item->GetIndex()) + item->N("labName").GetText();
    return names;
  }
};

struct ListViewTest : testing::Test {
  Game g;
  Own<Page> page = New<Page>();
  Own<ListView>& list = page->list;
  ListViewTest() { Page::Cell::flushes = 0; }
  Node Row(int index) { return g.Row(page->N("phList"), index); }
};

TEST_F(ListViewTest, ShowsItsRowsAndTellsWhichOneIsChosen) {
  page->MakeList();
  page->ShowNames("abc");
  // Choosing by code marks the row but isn't told: the record below starts with the click on row
  // 3.
  list->ChangeToIndex(2);
  g.Advance(0.1);
  EXPECT_EQ(page->GetNames(), "1a2b3c");
  EXPECT_FALSE(Row(1)["imgOn"].IsVisible());
  EXPECT_TRUE(Row(2)["imgOn"].IsVisible());

  g.Click(Row(3));
  g.Click(Row(1)["btnBuy"]);  // doesn't select its row
  EXPECT_EQ(page->told, "3c ");
  EXPECT_FALSE(Row(2)["imgOn"].IsVisible());
  EXPECT_EQ(list->GetSelectData()["name"].Str(), "c");

  // Refuses row 1. Row 3 is chosen already, yet a click on it is told again.
  list->SetSelectCheckCallBack([](int index, const Value&) { return index != 1; });
  g.Click(Row(1));
  g.Click(Row(3));
  EXPECT_EQ(page->told, "3c 3c ");

  page->ShowNames("xy");  // the chosen row is gone
  g.Advance(0.1);
  EXPECT_EQ(page->GetNames(), "1x2y");
  EXPECT_EQ(list->GetSelectIndex(), 0);
  // A default Value leaves the rows alone, while an empty list removes them.
  list->SetDataList(Value());
  EXPECT_EQ(list->GetCount(), 2);
  list->SetDataList({});
  EXPECT_EQ(list->GetCount(), 0);
}

TEST_F(ListViewTest, APressIsForTheRowThatWasThere) {
  auto show = [this](const std::string& names) {
    Value rows = Value::NewTable();
    // The id lets the list recognise a row that has moved to another index.
    for (char name : names)
      rows.Push({{"bind", 1}, {"id", std::string(1, name)}, {"name", std::string(1, name)}});
    rows.MarkLoaded();
    list->SetDataList(rows);
  };
  page->MakeList();
  list->SetFollowsRows(true);
  show("abc");
  const Node second = Row(2);
  g.Advance(1);
  // Now b is row 1, and the node that showed it shows c. The tap comes 0.2 seconds later and still
  // counts for b, with b's new index.
  show("bc");
  g.Advance(0.2);
  g.Tap(second);
  EXPECT_EQ(page->told, "1b ");
}

TEST_F(ListViewTest, DrawsOnlyRowsNearTheView) {
  page->MakeList();
  page->ShowNames(std::string(1000, 'a'));
  g.Advance(1);
  // Four rows are in view, so far fewer than 1000 may be filled.
  EXPECT_LT(Page::Cell::flushes, 20);
  // This row is far outside the view, yet it has its text when it is asked for.
  EXPECT_EQ(Row(700)["labName"].GetText(), "a");
  page->ShowNames(std::string(1000, 'b'));
  g.Advance(1);
  // The count goes on from the first data, so the limit covers both rounds and the rows asked for
  // in between.
  EXPECT_LT(Page::Cell::flushes, 60);
  EXPECT_EQ(Row(1)["labName"].GetText(), "b");
  EXPECT_EQ(Row(700)["labName"].GetText(), "b");
}

TEST_F(ListViewTest, MakesVeryLongListsInBatches) {
  page->MakeList();
  list->SetDelayCreateCount(3);
  std::string counts;
  auto count = [&](double seconds) {
    g.Advance(seconds);
    counts += std::to_string(list->GetCount()) + " ";
  };
  page->ShowNames("abcdefgh");
  count(0);
  page->ShowNames("xyzxyzx");  // while more are to come
  count(0.11);
  count(0.11);
  page->ShowNames("a");
  count(0);
  count(0.11);
  // Three rows are made at once and up to three more at each later step. Removing goes by the same
  // measure: from 7 to 4 to 1.
  EXPECT_EQ(counts, "3 6 7 4 1 ");
}

TEST_F(ListViewTest, KeepsItsScrollPosition) {
  page->MakeList();
  // The inner position is 200 minus the inner height at the top of the list and 0 at its end, so
  // this gives 0 at the top and the height less 200 at the end.
  auto top = [&] {  // of the visible part, from the top of the list
    g.Advance(0.1);
    return list->GetView()->getInnerSize().height - 200 + list->GetView()->getInnerPosition().y;
  };
  list->SetMargin(5);
  list->SetItemsInterval(10);
  page->ShowNames(std::string(20, 'a'));
  list->SetSelectItemToTop(1);
  EXPECT_EQ(top(), 0);
  list->SetSelectItemToTop(3);
  // Row 3 begins after the margin and two steps of 50 + 10. Half an interval stays free above it,
  // hence the 5 taken off.
  EXPECT_EQ(top(), 5 + 2 * 60 - 5);
  // The wider interval moves row 3 from 125 to 145, and the list follows, so the row stays at the
  // top.
  list->SetItemsInterval(20);
  EXPECT_EQ(top(), 5 + 2 * 70 - 10);
  list->MoveToPos(33);
  page->ShowNames(std::string(21, 'a'));
  // This is a lasting rule and not a single jump: with 30 rows below, the list is at its end
  // again. The height is two margins, the rows and the gaps between them.
  list->SetJumpDirection(ListView::Bottom);
  EXPECT_EQ(top(), 10 + 21 * 50 + 20 * 20 - 200);
  page->ShowNames(std::string(30, 'a'));
  EXPECT_EQ(top(), 10 + 30 * 50 + 29 * 20 - 200);
}

// Rows that get their height only when they are drawn must not make the list jump under the finger.
TEST_F(ListViewTest, FollowsTheFingerAfterAJump) {
  struct Growing : Page::Cell {
    // Heights run from 40 to 120, while the list starts from the template's 50 and learns the real
    // one only here.
    void OnFlush() override { SetContentSize(300, 40 + float(index % 5) * 20); }
  };
  list = page->CreateListView("phList", "phCell", ClassOf<Growing>());
  page->ShowNames(std::string(100, 'a'));
  list->SetSelectItemToTop(50);
  g.Advance(1);
  auto top = [&](int row) {
    XNode* node = list->GetItemAt(row)->GetView();
    return node->convertToWorldSpace({0, node->getContentSize().height}).y;
  };
  const float before = top(50);
  // The jump puts row 50 at the upper edge of the view, 200 + 200 / 2.
  EXPECT_EQ(before, 300);
  auto& router = Engine::Get<TouchRouter>();
  router.Handle(XuiTouchEventType::Began, 0, {200, 120});
  for (int way = 10; way <= 150; way += 10) {
    router.Handle(XuiTouchEventType::Moved, 0, {200, 120 + float(way)});
    g.Advance(0.05);
    // The first 15 points only start the drag. After 20 the row has moved by 5, after 150 by 135,
    // whatever heights the newly drawn rows turn out to have.
    EXPECT_NEAR(top(50), before + std::max(float(way) - 15, 0.f), 1) << way;
  }
  router.Handle(XuiTouchEventType::Canceled, 0, {200, 270});
  g.Advance(1);
  // After the touch ends the list must stay about where the finger left it and not go back to the
  // row it had jumped to.
  EXPECT_GT(top(50), before + 100);
  page->ShowNames(std::string(100, 'b'));
  list->SetJumpDirection(ListView::Bottom);
  g.Advance(1);
  EXPECT_EQ(list->GetView()->getInnerPosition().y, 0);
}

TEST_F(ListViewTest, CentresARow) {
  page->MakeList(ScrollDir::Horizontal);
  // Returns the margin and the interval that centring sets for a view 300 wide.
  auto stands = [&](const std::string& names, float width, float gap) {
    page->ShowNames(names);
    list->SetCenter(true, width, gap);
    return std::pair(list->GetView()->getMargin(), list->GetView()->getItemsInterval());
  };
  EXPECT_EQ(stands("a", 80, 10), std::pair(110.0f, 0.0f));
  // Three rows and two gaps take 260, which leaves 20 on either side.
  EXPECT_EQ(stands("abc", 80, 10), std::pair(20.0f, 10.0f));
  // A gap of 0 asks for an even spread: (300 - 240) / 2 = 30 and no margin. Five rows are too
  // wide, so (300 - 400) / 4 = -25 makes them overlap.
  EXPECT_EQ(stands("abc", 80, 0), std::pair(0.0f, 30.0f));
  EXPECT_EQ(stands("abcde", 80, 0), std::pair(0.0f, -25.0f));
  list->SetCenter(false);
  EXPECT_EQ(list->GetView()->getItemsInterval(), 0);
}

TEST_F(ListViewTest, FillsTheRestWithEmptyRows) {
  page->MakeList();
  list->SetAutoSupply(true);
  page->ShowNames("a");
  EXPECT_EQ(list->GetCount(), 4);
  // Row 3 is one of the three added to fill the view. It can be chosen, but its name is empty.
  list->SelectIndex(3);
  EXPECT_EQ(page->told, "3 ");
}

TEST_F(ListViewTest, ButtonsScrollIt) {
  Node first = RenderUnit::Instance->AddUi(XButton::create()),
       second = RenderUnit::Instance->AddUi(XButton::create());
  page->MakeList(ScrollDir::Horizontal);
  list->ListMove(first, second, 500);
  page->ShowNames("abc");
  std::string shown;
  auto press = [&](Node button) {
    button.Click();
    g.Advance(0.4);
    shown += first.IsVisible() ? "<" : "";
    shown += second.IsVisible() ? "> " : " ";
  };
  // The empty node only lets time pass, to show the start. Three rows of 300 in a view of 300 can
  // move by 600: the presses lead to 500, to the end at 600 and back to 100. A button hides when
  // there is nothing more on its side.
  for (Node button : {Node(), second, second, first}) press(button);
  EXPECT_EQ(shown, "> <> < <> ");
}

}  // namespace
