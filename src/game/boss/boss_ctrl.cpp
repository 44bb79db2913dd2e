// Bosses: what all kinds of them share. The kinds are in the folders below.
#include "game/boss/api.h"
#include "game/boss/boss_cc.h"
#include "game/boss/handlers.h"
#include "game/boss/remind_view.h"

class BossCtrl : public BaseController {
  SINGLETON(BossCtrl)
  void Init() override {
    BaseController::Init();
    cc = New<BossCC>();
    for (auto make : BossHandlers::All()) handlers.push_back(make(*this));
  }

  void ShowRemindView(const Boss::Comes& boss) { UiInstanceMgr::Instance->Get<BossRemindView>().Show(boss); }

 private:
  Own<BossCC> cc;
  std::vector<Own<Object>> handlers;
};
PROVIDE(Boss::ShowRemindView, BossCtrl::ShowRemindView);
