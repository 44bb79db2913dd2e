// Two pages that only show awards: those of the treasure hunt after this merge, and those of the siege of the royal city.
#include "feature.h"
#include "game/city/api.h"
#include "ui/reward/event_pages.h"
#include "ui/reward/event_time.h"
#include "ui/widget/role_display.h"

// Draws two pages of awards from the config, without a claim or purchase of their own. The hunt
// page has three forms: four gods after the fourth or fifth merge, a reduced skin when its row has
// no showAwards, and otherwise the skin of the base page. InitSkin and LoadCallBack both ask
// GetGods, so that the skin and what is put on it match. The city page shows a fixed text, the
// next siege and a row of awards.
class CSHuntPage : public ShowcasePage {
  void InitSkin() override {
    if (GetGods())
      config_tab = {{"combine_server_ui_cfg", 7}};
    else if (!GetCfg()["showAwards"])
      config_tab = {{"combine_server_ui_cfg", 8}};
    else
      ShowcasePage::InitSkin();
  }
  Value GetCfg() const override { return CombineRow(Cfg("DmkjConfig")["CombineEffectId"]); }
  std::string GetDesc() const override {
    const std::string own = GetCfg()["desc"].Str();
    // The row's own text comes first. Of the two common texts, the first is for exactly 3 merges,
    // not for 3 and more.
    return !own.empty() ? own : L(GetCombindCount() == 3 ? "CombineServer.Tip106" : "CombineServer.Tip20");
  }
  // Takes its end from the config of the recharge rebate, so a change of that period moves this
  // page as well.
  double GetLastTime() const override { return EventTime::Persists("CombineServerRechargeRebateCfg"); }
  void LoadCallBack(int index, int loaded_times) override {
    // This form skips the loading of the base page, which is why ShowGods sets the description and
    // the button itself.
    if (GetGods()) return ShowGods();
    ShowcasePage::LoadCallBack(index, loaded_times);
    if (const Value model = GetModel()) ShowLook(model);
  }

  // Four awards after the fourth and the fifth merge.
  static Value GetGods() {
    const int merges = GetCombindCount();
    // The void result also tells InitSkin and LoadCallBack to use the ordinary page, so a gods
    // table in the config counts only at 4 or 5 merges.
    if (merges != 4 && merges != 5) return {};
    if (const Value own = CombineRow(Cfg("DmkjConfig")["CombineEffectId"])["gods"]) return own;
    const auto list = [](std::initializer_list<std::pair<int, int>> all) {
      Value gods = Value::NewTable();
      for (const auto& [id, effect] : all) gods.Push({{"id", id}, {"effect", effect}});
      return gods;
    };
    return merges == 4 ? list({{7060, 180}, {7057, 181}, {7058, 182}, {7059, 183}})
                       : list({{7163, 197}, {7169, 198}, {7166, 199}, {7172, 200}});
  }
  void ShowGods() {
    SetDesc(GetDesc());
    Click("btnDo", ON(OnClickDo));
    // Clearing also restarts the numbering below, where each place is the number of cells so far
    // plus one: 1 to 4 for the built-in lists.
    gods_.clear();
    for (const Value& god : GetGods()) {
      const NodeName place{"phGod", int(gods_.size()) + 1};
      PlayEffect(int(god["effect"].Int()), Ph(place));
      gods_.push_back(CreateItemCell(place));
      gods_.back()->SetData({{"type", 0}, {"id", god["id"]}, {"count", 1}});
    }
  }

  // The first look for either sex, or for that of the role. Rows without one leave it to the next.
  static Value GetModel() {
    // Rows for fewer merges than the present number are passed over. At 2 merges, row 2 is
    // searched first and then row 3, provided that the config lists them in rising order.
    for (const Value& row : Cfg("DmkjConfig")["CombineEffectId"])
      if (row["combineTimes"].Int() >= GetCombindCount())
        for (const Value& model : row["model"])
          if (!model["sex"] || model["sex"].Int() == RoleData::Instance->GetRoleSex()) return model;
    return {};
  }
  void ShowLook(const Value& model) {
    // A model without a weapon is a single effect, drawn by its id. Otherwise body and weapon
    // dress a role display, which role_ keeps alive with the page.
    if (!model["weapon"]) return PlayEffect(int(model["id"].Int()), Ph("phModel"));
    role_ = New<RoleDisplay>(this, "phModel");
    role_->Show({.body = int(model["body"].Int()), .weapon = int(model["weapon"].Int())});
  }
  static void PlayEffect(int effect, const Placeholder& at) {
    if (effect)
      RenderUnit::CreateEffect(effect, at.parent, 40, FrameTime::Effect, RenderUnit::kEndless,
                               Point{at.x, at.y});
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
    // The page ends by the siege's configured first day, counted from the merge, so moving the
    // siege moves the page too.
    return EventTime::MergedDay(int(Cfg("GuildSiegeConfig")["firstDay"].Int()));
  }
  Own<ItemListView> awards_;
};
VIEW("CombineServer#City", CSCityPage);
