#include "game/boss/remind_view.h"

#include "engine/scene/on_screen.h"
#include "game/dig/api.h"
#include "ui/busy.h"
#include "ui/common/scene_func.h"

void BossRemindView::InitSkin() {
  config_tab = {{"boss_skin", 1}};
  can_penetrate = true;
  SetRootNodeOffPos({170, 75});  // beside the offers of new items
}

void BossRemindView::Show(const Boss::Notice& boss) {
  param_ = boss;
  IsOpen() ? Flush() : Open();
  left_ = 15;
  if (!timer_) timer_ = AddRunQuest(ON(OnSecond), 1);
  OnSecond();
}

// Hidden during fights, while a window is open, and where it would cover the board of a corpse.
void BossRemindView::OnSecond() {
  if (param_.has_fallen()) return Close();
  const auto covers = [](const Node& layout) { return Dig::HasBoardIn(OnScreen(*layout.As())); };
  const bool waits = IsBusy() || GlobalFunc::IsFighting(true) || std::ranges::any_of(GetLayouts(), covers);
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
