// Every notice and the dialogs over a scene, for the eye: out/notices.png, out/dialog.png... Run with
// --gtest_also_run_disabled_tests.
#include "core/global_events.h"
#include "core/main_prober.h"
#include "game/mainui/api.h"
#include "tests/game.h"
#include "ui/api.h"
#include "ui/notice/alert.h"
#include "ui/notice/sys_msg_ctrl.h"
#include "ui/render_unit.h"
#include "ui/widget/cell_group.h"
#include "ui/widget/money_bar.h"
#include "ui/xui.h"

namespace {

struct Asker : Feature {
  Own<Alert> alert;
  using Feature::ShowCharge, Feature::ShowCommon, Feature::ShowJustSure;
};

TEST(NoticeSheet, DISABLED_Draw) {
  Game g({"SysMsgCtrl"}, true);
  Node ui = RenderUnit::Instance->GetUiNode();
  ui.Add(XUI::CreateImageView(691, 384, "res/xui/painting/scene.jpg"), -100).SetContentWH(1382, 768);
  g.Stub(Mainui::GetChatHeight, 110);
  SystemHint& hint = *SystemHint::Instance;
  Feature::Fire(SceneEventType::SCENE_LOADING_STATE_QUIT);

  auto& notices = *SysMsgCtrl::Instance;
  notices.ErrorRemind("等级不足50级，无法进入");
  notices.FloatingTopRightText("获得{color;ff8a00;龙吟剑}×1");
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
  Node lamp = ui.Add(XUI::CreateButton(1100, 300, 0, 0, "res/xui/common_btn/btn_blue.png"));
  lamp.SetText("按钮");
  hint.FloatingLabelByNode(lamp, "战力 +100");
  hint.FloatingLabelByNode(lamp, "经验 +500");
  notices.FloatingText(lamp, "未达标", 80, 0);
  g.Advance(0.2);
  g.Shot("notices_begin");
  g.Advance(1.6);
  g.Shot("notices");
  g.Advance(1.5);
  g.Shot("notices_later");
  notices.textEffect("bossOpen");
  notices.FloatingCoustom(-25, "r_label", "fight", "common1");
  g.Advance(1.5);
  g.Shot("notices_title");
  g.Advance(10);

  auto asker = New<Asker>();
  asker->ShowCommon(
      asker->alert, "重置需要花费{color;ffcb3a;500}钻石，是否继续？", [] {}, Alert::Escort);
  g.Advance(0.5);
  g.Shot("dialog");
  asker->alert->SetLableString(
      "这是一段很长的说明文字：重置之后，所有已经激活的天赋都会回到初始状态，消耗的天赋点会全部返还，"
      "但是已经消耗的丹药和钻石不会返还，请少侠谨慎操作，是否继续？");
  asker->alert->SetAddition({});
  g.Advance(0.5);
  g.Shot("dialog_long");
  asker->alert->SetLableString("是否继续？");
  asker->alert->SetAddition({{"材料不足"}, {"还差3个"}});
  g.Shot("dialog_lines");
  asker->alert->Close();
  asker->ShowJustSure(asker->alert, "活动已经结束");
  g.Advance(0.5);
  g.Shot("dialog_sure");
  asker->alert->Close();
  MainProber::ShowErrorAlert();
  g.Shot("dialog_error");
  SystemHintApi::ShowNetUnstableTips();
  SystemHintApi::ShowNetUnstableTips();
  g.Shot("net_unstable");
}

}  // namespace
