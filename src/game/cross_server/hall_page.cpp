/*
 * Fills the page from the Hall that the derived page hands over: fixed parts once at loading,
 * awards and time whenever the page is shown.
 */
#include "game/cross_server/hall_page.h"

#include "game/bag/api.h"
#include "game/boss/api.h"

void CrossHallPage::LoadCallBack(int, int) {
  const Value monster = Boss::GetMosterCfg(int(hall_.boss));
  awards_ = CreateItemRow("phAward");
  model_ = CreateModel("phModel", ResPath::GetMonsterBigAnimPath);
  model_->Show(int(monster["modelid"].Int()));
  N("labName").SetText(monster["name"]);
  N("labLv").SetText(monster["level"].Str() + L("Common.Ji"));
  N("richDesc").ParseRichText(hall_.desc);
  Click("btnEnter", hall_.enter);
}

// The awards are fetched again here, since they may have changed since loading.
void CrossHallPage::ShowIndexCallBack(int) {
  awards_->SetData(ItemApi::GetMyAwards(hall_.awards()));
  TimerTxt("richTime", hall_.time);
  if (hall_.shown) hall_.shown();
}
