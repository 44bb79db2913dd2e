// Bosses of merged servers, by the number of merges.
#include "game/boss/api.h"
#include "game/boss/combine/commands.h"
#include "ui/boss/boss_field_page.h"
#include "ui/boss/boss_field_panel.h"
#include "ui/handlers.h"

// Describes the bosses of merged servers to the shared BossField. Being shown is not enough for a
// reminder or a dot: both ask IsInRange(), as GetShown() may add layers far below the role.
class BossCombineCC : public Feature {
  SINGLETON(BossCombineCC)
  void Init() override {
    Feature::Init();
    field_ = New<BossField>(BossField::Config{
        .list = CombineBossCmd::kBosses,
        .update = CombineBossCmd::kBoss,
        .layers = [] { return GetCfg()["allGrade"]; },
        .shown = &GetShown,
        .level = [] { return RoleData::Instance->GetRoleCircle(); },
        .range = [](const Value& layer) { return layer["nCircleList"]; },
        .enter = CombineBossCmd::kEnter,
        .cond = [this](int layer, int) { return field_->GetLevelText("Boss.Tip46", layer); },
        .points = OBJ_ATTR::ACTOR_TAO_FA_POINT,
        .kind = Boss::Combine,
        .pop_up = [](int, int) { return GameCondMgr::Instance->GetValue("CondId66") ? L("Boss.Tip47") : ""; },
        .notifies = [this](int layer, int) { return field_->IsInRange(layer); },
        .dots = [this](int layer, int) { return field_->IsInRange(layer); },
        .page = "Boss#CombineBoss",
        .panel = "BossCombineFB",
        .remind = "BossCombine"});
  }

 private:
  // Without a merge there is no row to choose, so the result is empty and the field gets no layers
  // from it.
  static Value GetCfg() {
    return GetCombindCount() ? CombineRow(Cfg("CombinBossList")["comLists"]) : Value();
  }

  // `showAll`: also all lower layers.
  static BossField::Layers GetShown(const BossField& of) {
    // Fills the gap below the first layer down to 1 and keeps the order: if Around() gives 4 and
    // 5, the result is 1, 2, 3, 4, 5.
    BossField::Layers layers = BossField::Around(of);
    if (GetCfg()["showAll"])
      while (layers.front() > 1) layers.insert(layers.begin(), layers.front() - 1);
    return layers;
  }

  Own<BossField> field_;
};
static const HandlerOf<class BossCtrl, BossCombineCC> combine;

// All visible bosses in one list, also those for which the role has too few rebirths. It opens at the top.
class BossCombinePage : public BossFieldListPage {
  // The list also holds bosses that the role can't fight yet, so a living boss counts as available
  // only if it can be pressed too.
  bool IsAvailable(const Value& boss) const override {
    return CanPress(boss) && BossFieldListPage::IsAvailable(boss);
  }
  Value GetTreeChild() const override { return {}; }
  // Concerns the entries of this list only; the field keeps its own rule for dots from Init().
  bool HasDot(const Value&) const override { return false; }
};
VIEW("Boss#CombineBoss", BossCombinePage);
VIEW("BossCombineFB", BossFieldPanel);
