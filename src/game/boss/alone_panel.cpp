/*
 * Finds the living boss among the scene's monsters whenever the time is updated, and shows its
 * name and the time left.
 */
#include "game/boss/alone_panel.h"

#include "game/boss/api.h"
#include "game/scene/scene.h"

int BossAlonePanel::GetMonster() const {
  for (const Monster* monster : Scene::Instance->GetMonsterList())
    if (monster->IsRealMonster() && !monster->IsRealDead()) return monster->GetMonsterId();
  return 0;
}

// Clears the name of an earlier fight, since UpdateTime leaves the label alone while no monster
// lives.
void BossAlonePanel::ShowIndexCallBack(int index) {
  N("labMonster").SetText("");
  SceneOptBaseView::ShowIndexCallBack(index);
}

// The name stays after the boss's death.
void BossAlonePanel::UpdateTime() {
  if (const int monster = GetMonster()) N("labMonster").SetText(Boss::GetMosterCfg(monster)["name"]);
}

// The time stops at zero instead of turning negative.
std::string BossAlonePanel::GetTimeStr() {
  return L("SceneOpt.RemainTime", {TimeUtil::FormatSecond2HMS(std::max(Fuben::GetLeftTime(), 0.))});
}
