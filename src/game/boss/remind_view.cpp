#include "game/boss/remind_view.h"

#include "engine/scene/on_screen.h"
#include "game/dig/api.h"
#include "ui/busy.h"

void BossRemindView::InitSkin() {
  config_tab = {{"boss_skin", 1}};
  SetRootNodeOffPos({220, 65});  // between the role's foe and the invitations to activities
}

void BossRemindView::Show(const Boss::Notice& boss) {
  if (boss.is_over()) return;
  param_ = boss;
  IsOpen() ? Flush() : Open();
  if (timer_) return;  // a second notice takes the place and the time of the first one
  left_ = 15;
  timer_ = AddRunQuest(ON(OnSecond), 1);
  OnSecond();
}

// Hidden while a window is open or a corpse can be dug up.
void BossRemindView::OnSecond() {
  if (param_.is_over()) return Close();
  const auto covers = [](const Node& layout) { return Dig::HasBoardIn(OnScreen(*layout.As())); };
  const bool waits = IsBusy() || std::ranges::any_of(GetLayouts(), covers);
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
