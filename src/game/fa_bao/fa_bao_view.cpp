// The window of magic treasures, a page for each.
#include "game/fa_bao/fa_bao_cc.h"
#include "ui/equip/choose_equip_view.h"
#include "ui/equip/equip_view.h"
#include "ui/equip/suit_view.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"

class FaBaoCtrl : public HandlersCtrl<FaBaoCtrl, FaBaoCC> {
  SINGLETON(FaBaoCtrl)
};
MODULE(FaBaoCtrl);

VIEW("FaBao", BigWindow);

// Shows one treasure: its model, its upgrade panel and the skill of its suit. The type of its view
// definition picks the treasure, so the one class serves all pages that match the pattern.
class FaBaoBasePage : public LinePage {
  void InitSkin() override { config_tab = {{"fa_bao_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    LinePage::LoadCallBack(index, loaded_times);
    treasure_ = CreateModel("phDisplay", ResPath::GetFaBaoAnimPath);
    const Value offset = FaBaoCC::GetCfgByType(view_def->type)["offset"];
    // The offset adds to the node's present position, so it belongs here and not in FlushPanel,
    // where every refresh would push the model further.
    const Point at = treasure_->GetAnimNode()->getPosition();
    treasure_->GetAnimNode()->setPosition(at.x + float(offset["x"].Num()), at.y + float(offset["y"].Num()));
    Click("imgSkill", ON(OnClickSkill));
    ups_ = New<UpgradePanel>(this, UpgradeLine::OfView(view_def->GetKeys()), [this](const Upgrade& up) {
      const auto [stage, star] = GlobalFunc::GetStageStar(up.level - 1);
      N("labLevel").SetText(GlobalFunc::GetStageStarStr(stage, star, true));
      N("richStar").ParseRichText(Stars(star));
    });
  }
  void FlushPanel() override {
    LinePage::FlushPanel();
    ups_->Flush();
    const int type = view_def->type;
    N("labTitle").SetText(view_def->name);
    treasure_->Show(type);
    FlushSkill(type, FaBaoCC::Instance->GetSuitStage(type));
    const Value cfg = Cfg("MagicEquipCfg");
    // One of the two conditions is enough. The combine count must exceed nCombinTimes, while the
    // days need only reach posOpenDay of this type.
    const bool open =
        GetCombindCount() > cfg["nCombinTimes"].Int() || cfg["posOpenDay"][type].Int() <= GetCombineDays();
    N("grpPos").SetVisible(open);
  }
  void FlushSkill(int type, int stage) {
    const Value cfg = FaBaoCC::GetCfgByType(type), desc = cfg["skillDesc"];
    const bool active = stage >= FaBaoCC::SkillMinLevel;
    Value row;
    // Takes the first row at or above the stage, and never one below SkillMinLevel. At stage 0 it
    // is the first row from stage 5 on, so the page previews a skill that isn't active yet. This
    // relies on rows in ascending order.
    for (const Value& each : cfg["skillLists"])
      if (!row && each["needLev"].Int() >= std::max(stage, FaBaoCC::SkillMinLevel)) row = each;
    N("imgSkill").SetImage(ResPath::GetCommon2("suit_skill_" + desc["icon"].Str())).SetGrey(!active);
    N("labSkill")
        .SetText(desc["name"].Str() + " Lv." + std::to_string(FaBaoCC::GetShowSkilllevel(stage)))
        .SetColor(active ? COLOR3B::ORANGE1 : COLOR3B::GRAY);
    // The tip about the needed stage follows only while the skill is inactive.
    N("richSkill")
        .ParseRichText(Format(desc["descTemp"].Str(), {row["showRate"]}) +
                           (active ? "" : L("FaBao.Tip1", {row["needLev"]})),
                       18);
  }
  // Opens the window with the next suit.
  void OnClickSkill() {
    const int type = view_def->type, stage = FaBaoCC::Instance->GetSuitStage(type);
    if (stage < FaBaoCC::SkillMinLevel)
      return FloatingTopRightText(L("FaBao.NoSkill", {FaBaoCC::SkillMinLevel}));
    const Value suits = FaBaoCC::GetCfgByType(type)["skillLists"];
    // Rows count from 1, so suits.Count() is the index of the last. At its stage there is no next
    // suit, and the click does nothing.
    if (stage < suits[suits.Count()]["needLev"].Int())
      OpenFlushByDef("FaBaoSuit", 0, "param", {{"page", view_def->GetKeys()}});
  }

  Own<ModelAnimate> treasure_;
  Own<UpgradePanel> ups_;
};
VIEW("FaBao#*", FaBaoBasePage);

VIEW("FaBaoChoose", ChooseEquipView);
VIEW("FaBaoSuit", FullSuitView);
