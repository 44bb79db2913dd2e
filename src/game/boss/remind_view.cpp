#include "game/boss/remind_view.h"

#include "engine/scene/on_screen.h"
#include "game/activity/api.h"
#include "game/dig/api.h"
#include "game/scene/api.h"
#include "net/entity.h"
#include "ui/busy.h"
#include "ui/common/scene_func.h"

void BossRemindView::InitSkin() {
  config_tab = {{"boss_skin", 1}};
  can_penetrate = true;
  SetRootNodeOffPos({220, 75});  // between the role's foe and the invitations to activities
}

void BossRemindView::Show(const Boss::Notice& boss) {
  if (boss.is_over()) return;
  param_ = boss;
  IsOpen() ? Flush() : Open();
  left_ = 15;
  if (!timer_) timer_ = AddRunQuest(ON(OnSecond), 1);
  OnSecond();
}

// A duel has a scene for activities, though the role takes part in none.
static bool IsInActivity() { return Activity::curAct() || SceneApi::GetSceneType() == SceneType::Activity; }

// Hidden during fights and activities, while a window is open, and where it would cover the board of a corpse.
void BossRemindView::OnSecond() {
  if (param_.is_over()) return Close();
  const auto covers = [](const Node& layout) { return Dig::HasBoardIn(OnScreen(*layout.As())); };
  const bool waits =
      IsBusy() || GlobalFunc::IsFighting(true) || IsInActivity() || std::ranges::any_of(GetLayouts(), covers);
  if (GetRealRootNode()) GetRealRootNode()->setVisible(!waits);
  if (!waits && --left_ < 0) Close();
}

void BossRemindView::LoadCallBack(int, int) {
  Click("btnGo", [this] {
    Close();
    param_.go();
  });
}

void BossRemindView::FlushPanel() {
  const Value monster = Boss::GetMosterCfg(param_.monster);
  N("imgHead").SetImage(ResPath::GetBossIcon(int(monster["modelid"].Int())));
  N("labName").SetText(monster["name"]);
  N("labDesc").SetText(param_.desc);
}
