// Dragon casting: a page of the window of forging, which has one for each line of equipment.
#include "game/zhu_long/zhu_long_cc.h"
#include "ui/api.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"

class ZhuLongCtrl : public HandlersCtrl<ZhuLongCtrl, ZhuLongCC> {
  SINGLETON(ZhuLongCtrl)
};
MODULE(ZhuLongCtrl);

class ZhuLongPage : public SubTabView {
  void InitTabbarData() override {
    InitPagesDef();
    // A page's index is the type of its line, so a line whose feature isn't loaded, for which
    // GetLine gives null, gets no tab.
    std::erase_if(tabbar_group, [](ViewDef* page) { return !ZhuLongCC::GetLine(page->index); });
  }
};
VIEW("Equipment#ZhuLong", ZhuLongPage);

class ZhuLongBasePage : public CompoundSubPage {
  void InitSkin() override { config_tab = {{"zhu_long_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    CompoundSubPage::LoadCallBack(index, loaded_times);
    Click("btnHelp", [] { RuleDescTipApi::Show(Cfg("CastDragonCfg")["desc"]); });
    Bind(ZhuLongCC::EventResult, [this](int type) {
      const Placeholder& at = Ph("phTarget");
      // The event carries a type, so a page of another type, or one that isn't open, must stay
      // quiet.
      if (IsOpen() && type == view_def->index) PlayEffectOnceNew(33, Point{at.x, at.y}, at.parent.As());
    });
  }
  void OnChoose(const Upgrade& up) override {
    // `up.level` is the level to reach, one above the current: at level 3 it is 4, the row of 4
    // gives the grade needed, and the label shows 3.
    const int need = int(ZhuLongCC::GetLvCfg(view_def->index, up.row, up.level)["needLev"].Int());
    const bool enough = EquipLine::GetStage(up.from) >= need;
    N("richRequire")
        .ParseRichText(
            up.IsTop() ? ""
                       : L("ZhuLong.Tip3", {GlobalFunc::GetColorStr(enough), GlobalFunc::GetChinese(need)}),
            20);
    N("labLevel").SetText(L("ZhuLong.Level", {up.level - 1}));
    // Only an empty place below the top goes on, to show a grey example where the worn piece would
    // be.
    if (up.from || up.IsTop()) return;
    ups->GetPiece().SetData(ZhuLongCC::GetExample({view_def->index, up.row}));  // as the menu names it
    ups->GetPiece().MakeGray(true);
  }
};
VIEW("Equipment#ZhuLong#*", ZhuLongBasePage);
