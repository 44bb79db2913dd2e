// Bosses of the saint area, in layers by the role's circle. An NPC in the city leads there.
#include "game/boss/api.h"
#include "game/cross_server/api.h"
#include "game/cross_server/saint/commands.h"
#include "ui/boss/boss_field_page.h"
#include "ui/boss/boss_field_panel.h"
#include "ui/handlers.h"
#include "ui/window/layer_npc_view.h"

class CrossServerSYCC : public Feature {
  SINGLETON(CrossServerSYCC)
  void Init() override {
    Feature::Init();
    // cond and notifies read field_, which is set only after New returns, so they must not be
    // called while the field is being built. SendEnter names the area but carries no layer;
    // SendEnter(0) leaves it.
    field_ = New<BossField>(BossField::Config{
        .list = SaintCmd::kBosses,
        .update = SaintCmd::kBoss,
        .layers = [] { return Cfg("SaintAreaCfg")["allGrade"]; },
        .shown = &GetShowLayer,
        .respawn_time = [](int, int) { return 3600; },
        .missing = BossField::Missing::AliveInLayer,
        .ask = SaintCmd::kAskBosses,
        .level = [] { return RoleData::Instance->GetRoleCircle(); },
        .range = [](const Value& layer) { return layer["needCircle"]; },
        .enter = [](int, int) { CrossServer::SendEnter(CrossServer::SY); },
        .cond = [this](int layer, int) { return field_->GetLevelText("CrossServer.Sy2", layer); },
        .points = OBJ_ATTR::ACTOR_TAO_FA_POINT,
        .kind = Boss::ShengYu,
        .one_flag = true,
        .needs_list = true,
        .notifies = [this](int layer, int) { return field_->CanEnter(layer); },
        .page = "CrossServer#Boss#ShengYu",
        .panel = "CrossServerSYOpt",
        .npc = "CrossServerSYNpc",
        .rules = [] { return L("CrossServer.SyRules"); },
        .shows_time = false,
        .leave = [] { CrossServer::SendEnter(0); }});
  }

 private:
  // Three layers, among them the highest that the role can enter.
  static BossField::Layers GetShowLayer(const BossField& field) {
    // Goes down from the top layer to the first that admits the role and stops at 1, so a role
    // that may enter none still gets layer 1.
    int reached = field.GetCount();
    while (reached > 1 && !field.CanEnter(reached)) --reached;
    // Puts the reached layer in the middle where the list allows it. Of 6 layers, reached 4 shows
    // 3, 4, 5; reached 6 is held at 4, 5, 6 and reached 1 at 1, 2, 3.
    const int first = std::clamp(reached - 1, 1, std::max(field.GetCount() - 2, 1));
    return {first, first + 1, first + 2};
  }

  Own<BossField> field_;
};
static const HandlerOf<class CrossServerCtrl, CrossServerSYCC> saint;

// The flags follow the role's circles.
class CrossServerBossSYPage : public BossFieldPage {
  // The first boss, alive or dead.
  Value GetTreeChild() const override { return {{"trueIndex", field->GetFirst().first}, {"index", 1}}; }
  bool CanRemind(const Value&) const override { return false; }
};
VIEW("CrossServer#Boss#ShengYu", CrossServerBossSYPage);
VIEW("CrossServerSYOpt", BossFieldPanel);

class CrossSYNpcView : public LayerNpcOf<NPC_DIALOG_TYPE::SHENG_YU> {
  BossField::Layers GetShown(const BossField& field) override {
    BossField::Layers layers = BossField::InRange(field);
    // The next layer is added once the role is within the last one: of 5 layers, a list ending
    // with 3 gets 4, while one ending with 5 stays as it is.
    if (field.IsInRange(layers.back()) && layers.back() < field.GetCount())
      layers.push_back(layers.back() + 1);
    return layers;
  }
};
VIEW("CrossServerSYNpc", CrossSYNpcView);
