/*
 * Checks the preview list by day and condition, the opening and closing of the notices, and the
 * guide against fraud up to its award. Conditions and days are set by hand; the guide's test alone
 * uses the local server, since the award has to come from there.
 */
#include "core/require.h"
#include "game/func_preview/func_preview_ctrl.h"
#include "game/misc/api.h"
#include "game/scene/api.h"
#include "net/misc_commands.h"
#include "tests/earned.h"
#include "ui/view_manager.h"

namespace {

const Earned guide{nullptr, MiscCmd::kClaimCheatGuide};

struct FuncPreviewTest : testing::Test {
  Game g{{"MiscCC", "FuncPreviewCtrl"}};
};

TEST_F(FuncPreviewTest, ShowsTheNextFour) {
  // Refers to the shared table and is no copy, so the rows pushed here show up in GetShowList.
  Value rows = Cfg("FuncPreviewCfg");
  for (int day : {20, 21, 22}) rows.Push({{"title", std::to_string(day)}, {"openDay", day}});
  rows[1].Set("cond", Value::List({"CondId170"}));  // shown by condition, on any day
  auto shown = [&](int day, bool cond) {
    g.Cond("CondId170", cond);
    g.Day(day);
    std::string days;
    for (const Value& row : FuncPreviewCtrl::Instance->GetShowList()) days += row["openDay"].Str() + " ";
    return days;
  };
  // The results name the opening days. On day 10 the row of day 7 is gone and 21 moves up, while
  // the first row stays for as long as its condition holds.
  EXPECT_EQ(shown(1, true), "3 7 18 20 ");
  EXPECT_EQ(shown(10, true), "3 18 20 21 ");
  EXPECT_EQ(shown(10, false), "18 20 21 22 ");
  // A row leaves the list on its very day, so nothing is left on day 22.
  EXPECT_EQ(shown(22, false), "");
}

TEST_F(FuncPreviewTest, NoticesCloseOnceTheyWereFollowed) {
  g.Day(1);
  g.Cond("CondId170", true);
  g.Cond("CondId528", true);
  FuncPreviewCtrl& ctrl = *FuncPreviewCtrl::Instance;
  EXPECT_TRUE(ctrl.CheckNoticeView());
  const auto are_open = [] {
    return Feature::IsOpenByDef("PreviewNotice") && Feature::IsOpenByDef("CrossActNotice");
  };
  EXPECT_TRUE(are_open());
  ViewManager::Instance->CloseAllView();  // as after the first quest
  EXPECT_TRUE(are_open());
  Object::Fire(SceneEventType::SCENE_LOADING_STATE_QUIT);
  EXPECT_TRUE(are_open());
  ctrl.CheckNoticeView(true);
  EXPECT_FALSE(Feature::IsOpenByDef("PreviewNotice")) << "another notice stands there";
  // The window marks itself as seen. With the second mark set too, no notice is due although both
  // conditions still hold.
  g.Open("FuncPreview");
  ctrl.SetCrossOpen();
  EXPECT_FALSE(ctrl.CheckNoticeView());
}

TEST_F(FuncPreviewTest, NoticesAreHiddenOnCrossServers) {
  g.Day(1);
  g.Cond("CondId170", true);
  EXPECT_TRUE(FuncPreviewCtrl::Instance->CheckNoticeView());
  IS_ON_CROSSSERVER = true;
  // The flag alone starts no check; the changed condition does.
  GameCondMgr::Instance->CheckCondType("IsOnCrossserver", true);
  g.Advance(0.1);
  EXPECT_FALSE(Feature::IsOpenByDef("PreviewNotice"));
  // The flag is global and would otherwise reach the tests that follow.
  IS_ON_CROSSSERVER = false;
}

TEST_F(FuncPreviewTest, EveryPageIsReadBeforeTheAward) {
  g.UseRealm();
  g.Advance(1);
  g.Open("AvoidCheat");
  EXPECT_EQ(g.Text("btnDo"), "开始查看(3s)");
  EXPECT_FALSE(g.Enabled("btnDo"));
  for (int page = 1; page <= 3; ++page) {
    // Slightly more than three seconds, so that all three ticks have come. The press turns pages 1
    // and 2, and claims on page 3.
    g.Advance(3.1);
    g.Press("btnDo");
  }
  EXPECT_FALSE(Misc::CanRecAvoidCheatReward());
  EXPECT_EQ(g.Text("btnDo"), "已领取");
  EXPECT_FALSE(g.Enabled("btnDo"));
  // Page 2 has its usual title again, without seconds, as the claimed title belongs to the last
  // page.
  g.Press("btnLeft");
  EXPECT_EQ(g.Text("btnDo"), "继续查看");
}

}  // namespace
