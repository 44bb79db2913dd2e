// Bosses of the underworld, whose layers open with those of the heavenly demons.
#include "game/ghost_battle/api.h"
#include "game/ghost_battle/commands.h"
#include "game/login/api.h"
#include "game/tian_mo/api.h"
#include "ui/boss/boss_field_page.h"
#include "ui/boss/boss_field_panel.h"
#include "ui/handlers.h"

// Leaves the list, the entry and the notices to a BossField set up for this battle. The class
// itself adds the request for the bosses and the refresh when the demons' layer changes.
class GhostBattleCC : public BaseProtocol {
  SINGLETON(GhostBattleCC)
  void Init() override {
    BaseProtocol::Init();
    // The callbacks that read field_ capture this, not the pointer, because field_ is still empty
    // while the config is built. They must not run before New has returned.
    field_ = New<BossField>(BossField::Config{
        .list = GhostBattleCmd::kBosses,
        .update = GhostBattleCmd::kBoss,
        .layers = [] { return Cfg("GhostBattleCfg")["allGrade"]; },
        .shown = BossField::Around,
        .level = [] { return TianMo::GetLayer(); },
        .range = [](const Value& layer) { return layer["needLayer"]; },
        .lack = [this](int layer, int) { return L("GhostBattle.Lack", {field_->GetNeededLevel(layer)}); },
        .enter = GhostBattleCmd::kEnter,
        .cond = [this](int layer, int) { return field_->GetLevelText("GhostBattle.Cond", layer); },
        .points = OBJ_ATTR::ACTOR_TAO_FA_POINT,
        .notice = [this](int layer, int boss) { return field_->GetNotice(layer, boss); },
        .page = "AncientBattle#Ghost",
        .panel = "GhostBattleFB",
        .remind = "GhostBattle",
        .dot_once = true});
    // The list is requested when the main role's info arrives, not in Init.
    Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [this] { SendProto(GhostBattleCmd::kAskBosses); });
  }
  // The layer isn't stored here but read through TianMo::GetLayer, so the field has to be told to
  // look again.
  void UpdateTianMoLevel() { field_->OnChange(); }

 private:
  Own<BossField> field_;
};
PROVIDE(GhostBattle::UpdateTianMoLevel, GhostBattleCC::UpdateTianMoLevel);

class GhostBattleCtrl : public HandlersCtrl<GhostBattleCtrl, GhostBattleCC> {
  SINGLETON(GhostBattleCtrl)
};
MODULE(GhostBattleCtrl);

VIEW("AncientBattle#Ghost", BossFieldPage);
VIEW("GhostBattleFB", BossFieldPanel);
