/*
 * Fills the boss page from config_: loading sets the monster's picture, name and level once, while
 * the awards are fetched at each flush and the timer is set each time the page is shown. The shown
 * callback is optional.
 */
#include "game/cross_server/shared_boss_page.h"

#include "game/bag/api.h"
#include "game/boss/api.h"

void SharedBossPage::LoadCallBack(int, int) {
  const Value monster = Boss::GetMosterCfg(int(config_.boss));
  awards_ = CreateItemRow("phAward");
  model_ = CreateModel("phModel", ResPath::GetMonsterBigAnimPath);
  model_->Show(int(monster["modelid"].Int()));
  N("labName").SetText(monster["name"]);
  N("labLv").SetText(monster["level"].Str() + L("Common.Ji"));
  N("richDesc").ParseRichText(config_.desc);
  Click("btnEnter", config_.enter);
}

void SharedBossPage::FlushPanel() { awards_->SetData(ItemApi::GetMyAwards(config_.awards())); }

void SharedBossPage::ShowIndexCallBack(int) {
  FlushPanel();
  TimerTxt("richTime", config_.time);
  if (config_.shown) config_.shown();
}
