/*
 * Tests a view that shows a number on digit wheels and a view of scrolling text, by looking at the
 * nodes they build. Row reads digits back from the positions of the cells, so wheels can be
 * checked while they still roll. ScrollNumTest holds the Game in which its views live, and Advance
 * moves time on.
 */
#include "tests/game.h"
#include "ui/render_unit.h"
#include "ui/rich_text/scroll_num_view.h"
#include "ui/rich_text/scroll_text.h"

namespace {

// The digits in a row of the view, counted from the bottom; "?" for an unknown one.
std::string Row(const ScrollNumView& view, float height, int row = 0) {
  std::string digits;
  for (auto& window : view.GetView()->getChildren()) {
    XNode* wheel = window->getChildren().front();
    for (auto& cell : wheel->getChildren()) {
      const float middle = wheel->getPosition().y + cell->getPosition().y;
      // The middle of a row lies at (row + 0.5) * height: for height 60 that is 30 in row 0 and 90
      // in row 1.
      if (std::fabs(middle - (float(row) + 0.5f) * height) > 1) continue;
      const std::string& path = dynamic_cast<XImage&>(*cell).getPath();
      digits += path == "num_guess.png" ? '?' : path.at(4);
    }
  }
  return digits;
}

struct ScrollNumTest : testing::Test {
  Game g;
  int done = 0;
  Own<ScrollNumView> Make(int count, int rows = 1) {
    auto view = New<ScrollNumView>(0, 0, 50, 60, count, "num_.png", rows);
    RenderUnit::Instance->AddUi(view->GetView());
    return view;
  }
};

TEST_F(ScrollNumTest, ShowsTheLastDigits) {
  auto view = Make(3);
  // Digits that do not fit are cut from the front, fractions are dropped, and -1 wraps round to
  // 999.
  for (auto [number, shown] : std::initializer_list<std::pair<Value, const char*>>{
           {7, "007"}, {1234, "234"}, {56.9, "056"}, {-1, "999"}, {{}, "???"}}) {
    view->SetNum(number);
    EXPECT_EQ(Row(*view, 60), shown);
  }
  auto tall = Make(2, 3);
  tall->SetNum(50);
  // The number itself stands in the middle row, with 49 below it and 51 above.
  EXPECT_EQ(Row(*tall, 60, 0) + Row(*tall, 60, 1) + Row(*tall, 60, 2), "495061");
}

TEST_F(ScrollNumTest, RollsToItsNumber) {
  auto view = Make(3), tall = Make(2, 3);
  tall->SetNum(50, true);
  // SetNum(25) replaces this number while it rolls, so its callback must not run.
  view->SetNum(999, true, [] { ADD_FAILURE() << "another number came"; });
  g.Advance(1);
  view->SetNum(25, true, [this] { ++done; });
  g.Advance(0.6);
  EXPECT_EQ(Row(*view, 60).back(), '5');  // the first digit stops last
  g.Advance(0.6);
  EXPECT_EQ(done, 0);
  g.Advance(0.1);
  EXPECT_EQ(done, 1);
  EXPECT_EQ(Row(*view, 60), "025");
  EXPECT_EQ(Row(*tall, 60, 1), "50");

  view->SetNum(1, true, [] { ADD_FAILURE() << "it is gone"; });
  // This reference keeps the node alive after its view, so time passes with a roll unfinished and
  // nobody left to call back.
  Ref<XNode> node = view->GetView();
  view = nullptr;
  g.Advance(2);
}

TEST(ScrollText, ScrollsTextsThatAreTooHigh) {
  Game g;
  ScrollText text(0, 0, 200, 150);
  text.SetData("短");
  EXPECT_EQ(text.GetView()->getInnerSize(), (Size{200, 150}));
  std::string lines;
  for (int i = 0; i < 20; ++i) lines += "{color;ff0000;一}行\n";
  text.SetData(lines);
  const float height = text.GetView()->getInnerSize().height;
  EXPECT_GT(height, 400);
  EXPECT_EQ(text.GetView()->getInnerPosition().y, 150 - height);  // its top
}

}  // namespace
