// The supreme mainland: bosses in layers that the supreme vein opens. Each killed boss costs an item.
#include "game/activity/api.h"
#include "game/supreme/api.h"
#include "game/zz_land/commands.h"
#include "ui/boss/boss_field_page.h"
#include "ui/boss/boss_field_panel.h"
#include "ui/handlers.h"

// Owns the mainland's BossField and tells it, through its Config, where layers come from, which
// are shown, and how to enter one.
class ZZLandCC : public BaseProtocol {
  SINGLETON(ZZLandCC)
  void Init() override {
    BaseProtocol::Init();
    field_ =
        New<BossField>(BossField::Config{.list = ZZLandCmd::kBosses,
                                         .update = ZZLandCmd::kBoss,
                                         .layers = [] { return GetCfg()["allGrade"]; },
                                         .shown = &GetShowList,
                                         .missing = BossField::Missing::AliveInLayer,
                                         .ask = ZZLandCmd::kAskBosses,
                                         .level = [] { return SupremeApi::GetVeinLevel(); },
                                         .range = [](const Value& layer) { return layer["needLevel"]; },
                                         .only_alive = false,
                                         .lack = [](int, int) { return L("Boss.Tip105"); },
                                         .enter = [this](int layer, int) { SendEnter(layer); },
                                         .cond = ON(GetCond),
                                         .item_cost = [](int, int) -> Value {
                                           // The realm states the same item and count for itself
                                           // in realm.cpp, so the two must change together.
                                           return {{"type", 0}, {"id", GetCfg()["needItem"]}, {"count", 1}};
                                         },
                                         .page = "Supreme#ZZLand",
                                         .panel = "ZZLandOpt",
                                         .scenes = [] { return GetCfg()["showFbScene"]; },
                                         .about = [](int, int) { return L("ZZLand.Tip4"); },
                                         .shows_time = false});
  }

  void SendEnter(int layer) {
    // The command goes out within the callback, so nothing is sent and no window closes unless
    // GoElsewhere calls it. The layer is captured by value, as SendEnter may have returned by
    // then.
    Activity::GoElsewhere([layer] {
      SendProto(ZZLandCmd::kEnter, layer);
      ViewManager::Instance->CloseAllView();
    });
  }

 private:
  static Value GetCfg() { return Cfg("SupremeMainlandConfig"); }

  // A layer is shown while the vein level lies within its showLevel, both ends included: with {10,
  // 30} it appears at 10 and is gone at 31. Ranges may overlap, so several layers can be shown at
  // once, and beyond all ranges the list is empty.
  static BossField::Layers GetShowList(const BossField& field) {
    BossField::Layers layers;
    const int64_t level = SupremeApi::GetVeinLevel();
    for (int layer = 1; layer <= field.GetCount(); ++layer) {
      const Value range = field.GetLayer(layer)["showLevel"];
      if (range[1].Int() <= level && level <= range[2].Int()) layers.push_back(layer);
    }
    return layers;
  }

  std::string GetCond(int layer, int) const {
    const int need = int(field_->GetNeededLevel(layer));
    // As in CanEnter of realm.cpp, 0 means that nCircleLv is asked instead of a vein level.
    if (!need) return L("ZZLand.Tip5", {GetCfg()["nCircleLv"]});
    const auto [grade, star] = GlobalFunc::GetStageStar(need);
    // The color follows CanEnter, so the text also tells whether the role meets the condition.
    return L("ZZLand.Tip3", {GlobalFunc::GetColorStr(field_->CanEnter(layer)), grade, star});
  }

  // Made in Init; GetCond reads the needed level through it, so it can't be called earlier.
  Own<BossField> field_;
};

class ZZLandCtrl : public HandlersCtrl<ZZLandCtrl, ZZLandCC> {
  SINGLETON(ZZLandCtrl)
};
MODULE(ZZLandCtrl);

class ZZLandPage : public BossMapPage {
  void InitSkin() override { config_tab = {{"zz_land_skin", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    BossMapPage::LoadCallBack(index, loaded_times);
    N("richDesc").ParseRichText(L("ZZLand.Tip1"));
    // An item gained or paid while the page is open changes the bag, and the count has to follow.
    OnBagChange(ON(FlushPanel));
  }
  void FlushPanel() override {
    BossMapPage::FlushPanel();
    // The mainland's item_cost ignores both arguments, so layer 1 and boss 1 stand for any.
    BossField::ShowHeld(N("labCount"), field->GetConfig().item_cost(1, 1));
  }
};
VIEW("Supreme#ZZLand", ZZLandPage);
VIEW("ZZLandOpt", BossFieldPanel);
