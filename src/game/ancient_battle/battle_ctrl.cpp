/*
 * Two singleton controllers join the handlers of each battlefield class to the module system under
 * their own names.
 */
#include "game/ancient_battle/battle_cc.h"
#include "ui/handlers.h"

class ReinBattleCtrl : public HandlersCtrl<ReinBattleCtrl, ReinBattleCC> {
  SINGLETON(ReinBattleCtrl)
};
MODULE(ReinBattleCtrl);

class AncientBattleCtrl : public HandlersCtrl<AncientBattleCtrl, AncientBattleCC> {
  SINGLETON(AncientBattleCtrl)
};
MODULE(AncientBattleCtrl);
