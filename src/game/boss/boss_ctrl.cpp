// Shared by all kinds of bosses, each of which has its own folder.
#include "game/boss/api.h"
#include "game/boss/boss_cc.h"
#include "game/boss/remind_view.h"
#include "ui/handlers.h"

class BossCtrl : public HandlersCtrl<BossCtrl, BossCC> {
  SINGLETON(BossCtrl)
  void ShowRemindView(const Boss::Notice& boss) { UiInstanceMgr::Instance->Get<BossRemindView>().Show(boss); }
};
MODULE(BossCtrl);
PROVIDE(Boss::ShowRemindView, BossCtrl::ShowRemindView);
