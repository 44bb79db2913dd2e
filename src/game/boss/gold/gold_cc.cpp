// Bosses of the gold temple, whose layers open with the sum of stages of the holy bird's pieces.
#include "game/boss/api.h"
#include "game/boss/gold/commands.h"
#include "game/holy_equip/api.h"
#include "ui/boss/boss_field_page.h"
#include "ui/boss/boss_field_panel.h"
#include "ui/handlers.h"

// The config holds hundredths: a fireRate of 250 gives 2.5. The fallback is divided too, so 200
// gives 2.
static double GetRate(const Value& monster, int usual) { return monster["fireRate"].Num(usual) / 100; }

// Describes the gold temple to the shared BossField. Here the level is the stage of the holy bird
// and not the number of rebirths, and the same range from the config decides which layers are
// reached and what the texts ask for.
class GoldTempleCC : public Feature {
  SINGLETON(GoldTempleCC)
  void Init() override {
    Feature::Init();
    field_ = New<BossField>(BossField::Config{
        .list = GoldTempleCmd::kBosses,
        .update = GoldTempleCmd::kBoss,
        .layers = [] { return Cfg("GoldTempleCfg")["allGrade"]; },
        .shown = BossField::Reached,
        .missing = BossField::Missing::Alive,
        .level = [] { return HolyEquip::GetBirdStage(); },
        .range = [](const Value& layer) { return layer["needHolyTotalStage"]; },
        .only_alive = false,
        .lack = [this](int layer, int) { return L("Boss.Tip82", {field_->GetNeededLevel(layer)}); },
        .enter = GoldTempleCmd::kEnter,
        .cond = ON(GetCond),
        .points = OBJ_ATTR::ACTOR_TAO_FA_POINT,
        .dots = [this](int layer, int) { return field_->IsShown(layer); },
        .page = "Boss#WildBoss#Gold",
        .panel = "GoldTempleFB",
        .remind = "GoldTemple",
        .dot_once = true});
  }

 private:
  // The rate belongs to the monster and the needed stage to the layer. A layer that needs no stage
  // shows the rate alone, otherwise the stage stands on the line above.
  std::string GetCond(int layer, int boss) const {
    const Value monster = Boss::GetMosterCfg(BossLayers::GetMonster(field_->GetBoss(layer, boss)));
    const std::string rate = L("Boss.Tip85", {GetRate(monster, 1)});
    return field_->GetNeededLevel(layer) <= 0 ? rate
                                              : field_->GetLevelText("Boss.Tip78", layer) + "\n" + rate;
  }

  Own<BossField> field_;
};
static const HandlerOf<class BossCtrl, GoldTempleCC> gold;

class GoldTemplePage : public BossFieldPage {
  // The last living boss for which the role can enter.
  Value GetTreeChild() const override {
    // Each match replaces the one before, so the highest open layer with a living boss wins: with
    // living bosses in layers 1 and 3, both open, it is the last one of layer 3. Without a match
    // the result is empty.
    Value last;
    for (const Value& layer : field->GetLayers())
      for (const Value& boss : layer["child"])
        if (field->CanEnter(LayerOf(layer)) && field->IsAlive(LayerOf(layer), BossOf(boss)))
          last = {{"trueIndex", layer["trueIndex"]}, {"index", boss["index"]}};
    return last;
  }
};
VIEW("Boss#WildBoss#Gold", GoldTemplePage);

// Changes only the text for a living boss, which tells the rate of that monster.
class GoldTemplePanel : public BossFieldPanel {
  std::string GetAliveText(int monster) const override {
    return L("Boss.Tip84", {GetRate(Boss::GetMosterCfg(monster), 200)});
  }
};
VIEW("GoldTempleFB", GoldTemplePanel);
