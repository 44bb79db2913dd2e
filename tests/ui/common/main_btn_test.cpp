/*
 * Tests the flight of a closing window to its button in the main interface, and the status bar
 * call that goes to that interface. The main interface is stubbed, so each test decides when it
 * exists and which icons it shows. WinFlyToBtn reports whether a flight began, and its callback
 * runs only when the flight has ended.
 */
#include "ui/common/main_btn.h"

#include "engine/widgets/layout.h"
#include "game/mainui/api.h"
#include "tests/game.h"
#include "ui/api.h"
#include "ui/render_unit.h"

using namespace GlobalFunc;

namespace {

struct BookView : BaseView {};
VIEW("scripts/game/test/book_view", BookView);

TEST(MainBtn, WindowsFlyToTheirButtons) {
  Game g;
  Feature::AddRequire("scripts/game/test/book_view", "RoleSuit");
  g.Open("RoleSuit");
  ViewDef* suit = ViewKey("RoleSuit");
  BaseView* view = suit->view_obj.get();
  bool done = false;
  auto fly = [&] { return WinFlyToBtn(view, view->Tie([&done] { done = true; })); };
  EXPECT_FALSE(fly());  // no main interface yet
  g.Stub(Mainui::HasView, true);
  // The main interface exists now but shows no icon for this window, so there is still no target.
  EXPECT_FALSE(fly());

  auto icon = XLayout::create(80, 80);
  // With the anchor in the corner, the middle of the 80 by 80 icon is at 340, 140, where the
  // window has to end.
  icon->setAnchorPoint(0, 0);
  icon->setPosition(300, 100);
  g.Stub(Mainui::GetVisibleIcon,
         [&](const std::string& key) { return key == "RoleSuit" ? icon.get() : nullptr; });
  EXPECT_TRUE(fly());
  g.Advance(0.2);
  EXPECT_FALSE(done);
  g.Advance(0.2);
  EXPECT_TRUE(done);
  EXPECT_EQ(view->GetRootNode()->getPosition(), (Point{340, 140}));

  const float width = GlobalData::screen_w, height = GlobalData::screen_h;
  // Without a visible icon, Skill still has a fixed place, while Shop has none and gets no
  // position.
  EXPECT_EQ(GetMainBtnPos(ViewKey("Skill")), (Point{width - 50, 355}));
  EXPECT_EQ(GetMainBtnPos(ViewKey("Shop")), std::nullopt);
  // close_fly_to goes before the window's own icon, which is still visible at this point.
  suit->row.Set("close_fly_to", "vip");
  EXPECT_EQ(GetMainBtnPos(suit), (Point{50, height - 110}));
  // The field was set in the definition itself, so it is taken back here.
  suit->row.Set("close_fly_to", {});
}

TEST(MainBtn, MakesRoomForTheStatusBar) {
  Game g;
  // -1 stands for "not called", as the call passes 1.
  int side = -1;
  g.Stub(Mainui::AdapterStatusBar, [&](int to) { side = to; });
  GlobalFuncApi::AdapterStatusBar(1);
  EXPECT_EQ(side, -1);
  g.Stub(Mainui::HasView, true);
  GlobalFuncApi::AdapterStatusBar(1);
  EXPECT_EQ(side, 1);
}

}  // namespace
