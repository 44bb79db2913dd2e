// Bosses: what all kinds of them share. The kinds are in the folders below.
#include "game/boss/api.h"
#include "game/boss/boss_cc.h"
#include "game/boss/remind_view.h"
#include "ui/handlers.h"

class BossCtrl : public BaseController {
  SINGLETON(BossCtrl)
  void Init() override {
    BaseController::Init();
    cc = New<BossCC>();
    handlers = HandlersOf<BossCtrl>::MakeAll(*this);
  }

  void ShowRemindView(const Boss::Comes& boss) { UiInstanceMgr::Instance->Get<BossRemindView>().Show(boss); }

 private:
  Own<BossCC> cc;
  std::vector<Own<Object>> handlers;
};
PROVIDE(Boss::ShowRemindView, BossCtrl::ShowRemindView);
