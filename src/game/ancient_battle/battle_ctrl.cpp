#include "game/ancient_battle/battle_cc.h"

class ReinBattleCtrl : public BaseController {
  SINGLETON(ReinBattleCtrl)
  void Init() override {
    BaseController::Init();
    cc = New<ReinBattleCC>();
  }

 private:
  Own<ReinBattleCC> cc;
};

class AncientBattleCtrl : public BaseController {
  SINGLETON(AncientBattleCtrl)
  void Init() override {
    BaseController::Init();
    cc = New<AncientBattleCC>();
  }

 private:
  Own<AncientBattleCC> cc;
};
