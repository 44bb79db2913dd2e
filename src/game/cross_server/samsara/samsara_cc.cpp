// Bosses of reincarnation, in layers by the role's level of it. An NPC in the city leads there.
#include "game/boss/api.h"
#include "game/cross_server/api.h"
#include "game/cross_server/samsara/commands.h"
#include "game/samsara/api.h"
#include "ui/boss/boss_field_page.h"
#include "ui/boss/boss_field_panel.h"
#include "ui/handlers.h"
#include "ui/window/layer_npc_view.h"

// The role's reincarnation stage decides which layers are shown and is the level that BossField
// works with, while the combined days decide whether the feature is open at all. The two change
// separately, so they are followed by separate paths.
class CrossServerBossLHCC : public BaseProtocol {
  SINGLETON(CrossServerBossLHCC)
  void Init() override {
    BaseProtocol::Init();
    field_ =
        New<BossField>(BossField::Config{.list = SamsaraBossCmd::kBosses,
                                         .update = SamsaraBossCmd::kBoss,
                                         .layers = [] { return Cfg("ReinBossCfg")["allGrade"]; },
                                         .shown = &GetShowList,
                                         .level = &GetLunhuiJie,
                                         .range = [](const Value& layer) { return layer["needCircle"][1]; },
                                         .enter = [](int, int) { CrossServer::SendEnter(CrossServer::LH); },
                                         .cond = ON(GetCond),
                                         .points = OBJ_ATTR::ACTOR_TAO_FA_POINT,
                                         .kind = Boss::Samsara,
                                         .flags_at_login = true,
                                         .page = "CrossServer#Boss#LunHui",
                                         .panel = "CrossServerLHOpt",
                                         .scenes = [] { return Cfg("ReinBossCfg")["showFbScene"]; },
                                         .npc = "CrossServerLHNpc",
                                         .remind = "BossSamsara",
                                         .shows_time = false,
                                         .leave = [] { CrossServer::SendEnter(0); }});
    // Asked for here because the Config above gives BossField no ask message.
    Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [] { SendProto(SamsaraBossCmd::kAskBosses); });
    // The wanted value is compared with the state, so a condition can also ask for the opposite: a
    // wanted false holds while the bosses are still closed.
    GameCondMgr::Instance->ResgisterCheckFunc(
        "CrossSamsara", Tie([](const Value& wanted) { return IsOpen() == bool(wanted); }));
    // IsOpen depends on the day count, so a change of it must trigger a new check, or whatever
    // hangs on the condition would keep its old state.
    Bind(OtherEventType::COMBINED_DAY_CHANGE, [this] { CheckCondType("CrossSamsara"); });
  }

  // Turns the player's reminders off for bosses of hidden layers.
  void UpdateLunHuiLevel() {
    // GetBoss gives a null value past the last boss, which ends the inner loop; for a shown layer
    // the loop ends before its first pass. SetFlag is called just for flags that are set.
    for (int layer = 1; layer <= field_->GetCount(); ++layer)
      for (int boss = 1; !field_->IsShown(layer) && field_->GetBoss(layer, boss); ++boss)
        if (field_->GetFlag(layer, boss)) field_->SetFlag(layer, boss, false);
  }

 private:
  static bool IsOpen() { return GetCombineDays() >= Cfg("ReinBossCfg")["combinDay"].Int(); }
  static int64_t GetLunhuiJie() { return GlobalFunc::GetStageStar(SamsaraApi::GetLv(), true).stage; }

  static BossField::Layers GetShowList(const BossField& field) {
    BossField::Layers layers;
    const int64_t stage = GetLunhuiJie();
    for (int layer = 1; layer <= field.GetCount(); ++layer) {
      const Value range = field.GetLayer(layer)["showCircle"];
      // Both ends count, so ranges may overlap: with 1 to 3 and 3 to 5, stage 3 shows both layers.
      if (range[1].Int() <= stage && stage <= range[2].Int()) layers.push_back(layer);
    }
    // A stage outside all ranges would leave nothing to show, so layer 1 stands in.
    return layers.empty() ? BossField::Layers{1} : layers;
  }

  // A layer whose needed level is 0 reads as open instead of naming a level.
  std::string GetCond(int layer, int) const {
    return field_->GetNeededLevel(layer) ? field_->GetLevelText("CrossServer.lh1", layer)
                                         : L("CrossServer.Open");
  }

  Own<BossField> field_;
};
static const HandlerOf<class CrossServerCtrl, CrossServerBossLHCC> samsara;
PROVIDE(CrossServerBossLH::UpdateLunHuiLevel, CrossServerBossLHCC::UpdateLunHuiLevel);

class CrossServerBossLHPage : public BossFieldPage {
  // Also below the layer's level of reincarnation.
  bool HasDot(const Value& boss) const override { return field->ShouldNotify(LayerOf(boss), BossOf(boss)); }
};
VIEW("CrossServer#Boss#LunHui", CrossServerBossLHPage);
VIEW("CrossServerLHOpt", BossFieldPanel);
VIEW("CrossServerLHNpc", LayerNpcOf<NPC_DIALOG_TYPE::LUN_HUI>);
