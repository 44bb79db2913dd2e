// Every notice over the game, and the dialogs, for the eye: out/notices_1382.png, out/dialog_1382.png... Run
// with --gtest_also_run_disabled_tests.
#include "core/global_events.h"
#include "core/main_prober.h"
#include "engine/base/clock.h"
#include "game/scene/map/map_loading.h"
#include "net/entity.h"
#include "net/messages/system_0.h"
#include "tests/game.h"
#include "tests/scene_people.h"
#include "ui/api.h"
#include "ui/notice/alert.h"
#include "ui/notice/sys_msg_ctrl.h"
#include "ui/render_unit.h"
#include "ui/xui.h"

namespace {

// Owns one dialog, which takes on one form after another, and makes the functions that show it
// public.
struct Asker : Feature {
  Own<Alert> alert;
  using Feature::ShowCharge, Feature::ShowCommon, Feature::ShowJustSure;
};

// The parameter is the size of the screen; a test runs once for each size listed at the end.
struct NoticeSheet : testing::TestWithParam<Size> {
  Game g{{"MainuiCtrl", "AvatarManager", "GameMapHelper", "MapLoading", "GuajiCtrl", "Scene", "NobilityCtrl"},
         true,
         GetParam()};
  SysMsgCtrl& notices = *SysMsgCtrl::Instance;

  // Enters a scene and waits until its loading picture has closed. The event is fired as well
  // because some notices are held back until loading is over.
  void SetUp() override {
    g.Recv(ScenePeople::ChangeScene(1, 100, 92));
    g.Until([] { return !MapLoading::Instance->IsOpen(); });
    Feature::Fire(SceneEventType::SCENE_LOADING_STATE_QUIT);
    g.Advance(1);
  }
  // Adds the width to the name, so that the pictures of the two sizes do not overwrite each other.
  void Save(const std::string& name) { g.Shot(name + "_" + std::to_string(int(GetParam().width))); }
};

// Nothing is checked here. The pictures are taken 0.2, 1.8 and 3.3 seconds after the notices were
// sent, and a last one shows the titles.
TEST_P(NoticeSheet, DISABLED_Draw) {
  notices.ErrorRemind("等级不足50级，无法进入");
  notices.FloatingTopRightText("获得{color;ff8a00;龙吟剑}×1");
  // Long enough to show how a tip deals with more text than fits, next to a short one above.
  notices.ErrorRemind("背包已满，请先整理背包再来领取奖励，以免奖励通过邮件发送时被遗漏在邮箱之中");
  notices.RollingEffect("{color;ff8a00;听雨阁主}在落霞山谷击败了赤焰狼王，获得龙吟剑！", 1);
  notices.AboveChatWindowRollingEffect("帮会大战将于十分钟后开始，请各位少侠做好准备", 1);
  notices.ExploreAllServerBroadcast("恭喜{color;53a8ff;青衫客}在寻宝中获得{color;f000ff;传世之冠}！");
  notices.CenterNoticeEffect("世界首领{color;ff1e00;烛龙}已经降临，勇士们速去讨伐！");
  for (const char* text : {"首领刷新了", "快来组队打首领，来两位高手", "恭喜恭喜", "一路顺风", "天降红包"})
    notices.ShowBarrage(text);
  notices.FloatingLabel("获得经验 12,000");
  notices.FloatingLabel("获得{color;ff8a00;龙吟剑}×1，这一行比较长，所以需要换行才能放得下");
  notices.FloatingLabel("获得金币 500");
  Node ui = RenderUnit::Instance->GetUiNode();
  Node lamp = ui.Add(XUI::CreateButton(1100, 300, 0, 0, "res/xui/common_btn/btn_blue.png"));
  lamp.SetText("按钮");
  SystemHint& hint = *SystemHint::Instance;
  // Two labels at the same node and moment, to see how they share the place above it.
  hint.FloatingLabelByNode(lamp, "战力 +100");
  hint.FloatingLabelByNode(lamp, "经验 +500");
  notices.FloatingText(lamp, "未达标", 40, 50);
  g.Advance(0.2);
  Save("notices_begin");
  g.Advance(1.6);
  Save("notices");
  // The button goes while notices that were attached to it may still be on their way.
  lamp.Remove();
  g.Advance(1.5);
  Save("notices_later");
  notices.textEffect("bossOpen");
  notices.FloatingCoustom(-25, "r_label", "fight", "common1");
  g.Advance(1.5);
  Save("notices_title");
}

// A load test: fifty rounds send a text of a thousand characters to six kinds of notice, 300 in
// about a second of game time. It prints times and checks no limit.
TEST_P(NoticeSheet, DISABLED_Many) {
  std::string text;
  for (int i = 0; i < 100; ++i) text += "世界首领即将降临落霞";
  const double begin = XCommon::getHighPrecisionTime();
  double worst = 0;
  for (int i = 0; i < 50; ++i) {
    // Times the six calls alone. The frame that follows is left out of `worst`, but it is part of
    // the total, as is the picture taken halfway.
    const double start = XCommon::getHighPrecisionTime();
    notices.ErrorRemind(text);
    notices.FloatingLabel(text);
    notices.CenterNoticeEffect(text);
    notices.RollingEffect(text, 1);
    notices.ExploreAllServerBroadcast(text);
    notices.ShowBarrage(text);
    worst = std::max(worst, XCommon::getHighPrecisionTime() - start);
    g.Advance(1 / 50.);
    if (i == 25) Save("many_begin");
  }
  printf("%.1f ms at most, %.1f in all\n", worst * 1000, (XCommon::getHighPrecisionTime() - begin) * 1000);
  Save("many");
  g.Advance(1);
  Save("many_later");
}

// The same kinds of notice over an open window, to see whether they cover its contents. One label
// stands at a button of the window itself.
TEST_P(NoticeSheet, DISABLED_Window) {
  g.Open("Nobility#Baron");
  g.Advance(1);
  notices.ErrorRemind("等级不足50级，无法进入");
  notices.FloatingTopRightText("获得{color;ff8a00;龙吟剑}×1");
  notices.CenterNoticeEffect("世界首领{color;ff1e00;烛龙}已经降临，勇士们速去讨伐！");
  notices.ErrorRemind("背包已满，请先整理背包再来领取奖励，以免奖励通过邮件发送时被遗漏在邮箱之中");
  notices.FloatingLabel("获得经验 12,000");
  SystemHint::Instance->FloatingLabelByNode(g.N("btnCharge"), "经验 +500");
  g.Advance(1);
  Save("window");
}

TEST_P(NoticeSheet, DISABLED_Dialogs) {
  auto asker = New<Asker>();
  // One dialog is reused throughout: with a box to tick, with a long text, with extra lines, and
  // with a single button.
  asker->ShowCommon(
      asker->alert, "重置需要花费{color;ffcb3a;500}钻石，是否继续？", [] {}, Alert::Escort);
  g.Advance(0.5);
  Save("dialog");
  asker->alert->SetLableString(
      "这是一段很长的说明文字：重置之后，所有已经激活的天赋都会回到初始状态，消耗的天赋点会全部返还，"
      "但是已经消耗的丹药和钻石不会返还，请少侠谨慎操作，是否继续？");
  g.Advance(0.5);
  Save("dialog_long");
  asker->alert->SetLableString("是否继续？");
  asker->alert->SetAddition({{"材料不足"}, {"还差3个"}});
  Save("dialog_lines");
  // Closed first, so that the next form is opened anew and not changed while it is on the screen.
  asker->alert->Close();
  asker->ShowJustSure(asker->alert, "活动已经结束");
  g.Advance(0.5);
  Save("dialog_sure");
  asker->alert->Close();
  MainProber::ShowErrorAlert();
  Save("dialog_error");
  SystemHintApi::ShowNetUnstableTips();
  SystemHintApi::ShowNetUnstableTips();
  Save("net_unstable");
}

// A wide screen and one of 4:3. The empty first argument leaves the test names without a prefix.
INSTANTIATE_TEST_SUITE_P(, NoticeSheet, testing::Values(Size{1382, 768}, Size{2048, 1536}));

}  // namespace
