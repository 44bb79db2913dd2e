#include "game/boss/remind_view.h"

#include "ui/fresh.h"

void BossRemindView::InitSkin() {
  config_tab = {{"boss_skin", 1}};
  can_penetrate = true;
  SetRootNodeOffPos({330, 0});
}

void BossRemindView::Show(const Boss::Comes& boss) {
  param_ = boss;
  if (IsOpen()) TakeNoPress(*this);
  IsOpen() ? Flush() : Open();
  if (!timer_)
    timer_ = AddDelayTimer(
        [this] {
          timer_ = 0;
          Close();
        },
        15);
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
