// The villa: one boss, behind an NPC in the city that all servers share. The player can dig at corpses there.
#include "game/cross_server/api.h"
#include "game/wo_long/commands.h"
#include "ui/boss/boss_field_panel.h"
#include "ui/handlers.h"
#include "ui/window/scene_npc_view.h"

// Supplies messages, texts and calls to the shared BossField, which it owns.
class WoLongCC : public Feature {
  SINGLETON(WoLongCC)
  void Init() override {
    Feature::Init();
    // The config table is wrapped in a list because the field expects layers, and the villa has
    // just one. A notice needs both boss 1 and CondId263. Leaving is sent as entering 0. With
    // Missing::Alive, a boss of whom the server has told nothing counts as alive.
    field_ = New<BossField>(BossField::Config{
        .list = WoLongCmd::kBosses,
        .update = WoLongCmd::kBoss,
        .layers = [] { return Value::List({Cfg("WoLongShanZhuangCfg")}); },
        .missing = BossField::Missing::Alive,
        .enter = [](int, int) { CrossServer::SendEnter(CrossServer::WoLong); },
        .notice = [](int, int) { return L("WoLong.Comes"); },
        .notifies = [](int, int boss) { return boss == 1 && GameCondMgr::Instance->GetValue("CondId263"); },
        .panel = "WoLongFB",
        .npc = "WoLongNpc",
        .about = [](int, int) { return L("WoLong.Dig"); },
        .leave = [] { CrossServer::SendEnter(0); }});
  }

 private:
  Own<BossField> field_;
};

class WoLongCtrl : public HandlersCtrl<WoLongCtrl, WoLongCC> {
  SINGLETON(WoLongCtrl)
};
MODULE(WoLongCtrl);

VIEW("WoLongNpc", ActivityNpcView<NPC_DIALOG_TYPE::WO_LONG>);

class WoLongPanel : public BossFieldPanel {
  // Since an untold boss counts as alive, the row would claim that he is there before the server
  // has said so. The empty text leaves just his name until the field knows.
  std::string GetAliveText(int) const override { return field->IsKnown() ? L("SceneOpt.Alive") : ""; }
};
VIEW("WoLongFB", WoLongPanel);
