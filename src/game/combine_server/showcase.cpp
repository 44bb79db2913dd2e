// Two pages that only show awards: those of the treasure hunt after this merge, and those of the siege of the royal city.
#include "feature.h"
#include "game/city/api.h"
#include "ui/reward/event_pages.h"
#include "ui/reward/event_time.h"
#include "ui/widget/role_display.h"

class CSHuntPage : public ShowcasePage {
  void InitSkin() override {
    if (GetCfg()["gods"])
      config_tab = {{"combine_server_ui_cfg", 7}};
    else
      ShowcasePage::InitSkin();
  }
  Value GetCfg() const override { return CombineRow(Cfg("DmkjConfig")["CombineEffectId"]); }
  std::string GetDesc() const override { return GetCfg()["desc"].Str(); }
  double GetLastTime() const override { return EventTime::OpenDays("CondCSRebate"); }
  void LoadCallBack(int index, int loaded_times) override {
    if (GetCfg()["gods"]) return ShowGods();
    ShowcasePage::LoadCallBack(index, loaded_times);
    if (const Value model = GetModel()) ShowRole(model);
  }

  void ShowGods() {
    SetDesc(GetDesc());
    Click("btnDo", ON(OnClickDo));
    gods_.clear();
    for (const Value& god : GetCfg()["gods"]) {
      const NodeName place{"phGod", int(gods_.size()) + 1};
      const Placeholder& at = Ph(place);
      RenderUnit::CreateEffect(int(god["effect"].Int()), at.parent, 40, FrameTime::Effect,
                               RenderUnit::kEndless, Point{at.x, at.y});
      gods_.push_back(CreateItemCell(place));
      gods_.back()->SetData({{"type", 0}, {"id", god["id"]}, {"count", 1}});
    }
  }

  static Value GetModel() {  // for either sex, or for that of the role
    for (const Value& model : CombineRow(Cfg("DmkjConfig")["CombineEffectId"])["model"])
      if (!model["sex"] || model["sex"].Int() == RoleData::Instance->GetRoleSex()) return model;
    return {};
  }
  // Each class has its own version of a look.
  void ShowRole(const Value& model) {
    constexpr int kClasses = 24;
    RoleLook look = RoleLook::Mine();
    look.body = int(model["body"].Int()) + look.body % kClasses;
    look.weapon = int(model["weapon"].Int()) + look.weapon % kClasses;
    role_ = New<RoleDisplay>(this, "phModel");
    role_->Show(look);
  }

  std::vector<Own<ItemCell>> gods_;
  Own<RoleDisplay> role_;
};
VIEW("CombineServer#Hunt", CSHuntPage);

class CSCityPage : public SubActView {
  void InitSkin() override { config_tab = {{"combine_server_ui_cfg", 6}}; }
  void LoadCallBack(int, int) override {
    SetDesc(L("CombineServer.Tip23"));
    N("richNext").ParseRichText(CityHegemony::GetNextText(false), 20);
    awards_ = CreateItemRow("phAward");
    awards_->SetData(CombineRow(Cfg("GuildSiegeConfig")["CombineShowAwards"])["awards"]);
  }
  double GetLastTime() const override {
    return EventTime::MergedDay(int(Cfg("GuildSiegeConfig")["firstDay"].Int()));
  }
  Own<ItemListView> awards_;
};
VIEW("CombineServer#City", CSCityPage);
