// Bosses of circles: a layer for each range of rebirths.
#include "game/boss/api.h"
#include "game/boss/circle/commands.h"
#include "ui/boss/boss_field_page.h"
#include "ui/boss/boss_field_panel.h"
#include "ui/cost/cost.h"
#include "ui/handlers.h"

static Value GetCfg() { return Cfg("CircleBossCfg"); }

// Describes the circles to the shared BossField: its messages, layers, texts and price. The level
// compared with a layer's range is the number of rebirths.
class BossCircleCC : public BaseProtocol {
  SINGLETON(BossCircleCC)
  void Init() override {
    BaseProtocol::Init();
    // Several callbacks use field_, which is set only when New() has returned, so they must not
    // run while the field is being built.
    field_ = New<BossField>(BossField::Config{
        .list = CircleBossCmd::kBosses,
        .update = CircleBossCmd::kBoss,
        .layers = [] { return GetCfg()["allBoss"]; },
        .name = [](int layer) { return L("Boss.Tip36", {GlobalFunc::GetChinese(layer)}); },
        .shown = BossField::Around,
        .level = [] { return RoleData::Instance->GetRoleCircle(); },
        .range = [](const Value& layer) { return layer["needCicle"]; },
        .lack = [](int, int) { return L("Boss.Tip8"); },
        .price = ON(GetPrice),
        .enter = CircleBossCmd::kEnter,
        .cond = ON(GetCond),
        .points = OBJ_ATTR::ACTOR_TAO_FA_POINT,
        .kind = Boss::Circle,
        .notice =
            [this](int layer, int boss) {
              // The scene depends on layer and boss, the link on the layer alone.
              return L("Boss.Tip33", {field_->GetSceneName(layer, boss), field_->GetLink(layer)});
            },
        .page = "Boss#CircleBoss",
        .panel = "BossCircleFB",
        .remind = "BossCircle"});
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(CircleBossCmd::kFull, [this] { ShowJustSure(full_alert_, L("Boss.Tip39")); });
  }

  // The item is the same for all layers and only its count differs. Both the field and GetCond()
  // take the price from here, so the text shown can't differ from it.
  Value GetPrice(int layer, int) const {
    return {{"type", tagAwardType::qatEquipment},
            {"id", GetCfg()["needItemId"]},
            {"count", field_->GetLayer(layer)["needCount"]},
            {"currency", tagAwardType::qatBindZS}};
  }
  // A layer that needs no rebirths shows only the price; otherwise the needed level stands on a
  // line above it.
  std::string GetCond(int layer, int boss) const {
    const std::string price = BossField::GetPriceText(GetPrice(layer, boss));
    return field_->GetNeededLevel(layer) ? field_->GetLevelText("Boss.Tip6", layer) + "\n" + price : price;
  }

  // The field's callbacks point back to this object, so the field must not outlive it.
  Own<BossField> field_;
  Own<Alert> full_alert_;
};
// The word `class` declares BossCtrl on the spot, as its definition is in boss_ctrl.cpp and can't
// be included.
static const HandlerOf<class BossCtrl, BossCircleCC> circle;

class BossCirclePage : public BossFieldPage {
  // The first boss, alive or dead.
  Value GetTreeChild() const override { return {{"trueIndex", field->GetFirst().first}, {"index", 1}}; }
  // Also without enough rebirths.
  bool HasDot(const Value& boss) const override { return field->ShouldNotify(LayerOf(boss), BossOf(boss)); }
};
VIEW("Boss#CircleBoss", BossCirclePage);
VIEW("BossCircleFB", BossFieldPanel);
