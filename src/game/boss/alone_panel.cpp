#include "game/boss/alone_panel.h"

#include "game/boss/api.h"
#include "game/scene/scene.h"

int BossAlonePanel::GetMonster() const {
  for (const Monster* monster : Scene::Instance->GetMonsterList())
    if (monster->IsRealMonster() && !monster->IsRealDead()) return monster->GetMonsterId();
  return 0;
}

void BossAlonePanel::ShowIndexCallBack(int index) {
  N("labMonster").SetText("");
  has_met_ = has_fallen_ = false;
  SceneOptBaseView::ShowIndexCallBack(index);
}

// The name stays after the boss's death.
void BossAlonePanel::UpdateTime() {
  const int monster = GetMonster();
  if (monster) N("labMonster").SetText(Boss::GetMosterCfg(monster)["name"]);
  const bool is_there = GlobalFunc::HasMonsterNow();
  has_met_ |= is_there;
  const bool had_fallen = std::exchange(has_fallen_, has_met_ && !is_there);
  if (had_fallen != has_fallen_) FlushPanel();
}

std::string BossAlonePanel::GetTimeStr() {
  return L("SceneOpt.RemainTime", {TimeUtil::FormatSecond2HMS(std::max(Fuben::GetLeftTime(), 0.))});
}
