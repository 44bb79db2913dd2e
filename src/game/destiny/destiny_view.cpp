// The window of destiny: a page for each beast with its level and its pieces, and two where pieces are made. Also the pages about another
// player's beasts.
#include "game/destiny/api.h"
#include "game/destiny/destiny_cc.h"
#include "game/role/api.h"
#include "ui/api.h"
#include "ui/equip/browse_page.h"
#include "ui/equip/choose_equip_view.h"
#include "ui/equip/suit_view.h"
#include "ui/equip/twin_line_page.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"
#include "ui/widget/fight_power_view.h"
#include "ui/widget/star_chart.h"

class DestinyCtrl : public HandlersCtrl<DestinyCtrl, DestinyCC> {
  SINGLETON(DestinyCtrl)
};
MODULE(DestinyCtrl);

VIEW("Destiny", BigWindow);

// A beast with its stars, and one of its two lines of pieces.
class BeastPage : public TwinLinePage {
 protected:
  BeastPage() : TwinLinePage(DestinyCC::kPlaces) {}
  void LoadCallBack(int index, int loaded_times) override {
    TwinLinePage::LoadCallBack(index, loaded_times);
    beast_ = CreateModel("phDisplay", ResPath::GetDestinyAnim);
    stars_ = New<StarChart>(this, "phStar", "phStarCell");
  }
  void FlushPanel() override {
    TwinLinePage::FlushPanel();
    // The index of the page doubles as the number of the beast, from 1 for the Dragon to 4 for the
    // Turtle, and picks its name, data and model.
    const int slot = view_def->index;
    const auto [stage, star] = GlobalFunc::GetStageStar(GetData().lv);
    N("labTitle")
        .SetText(L("Destiny.ViewName",
                   {DestinyCC::GetName(slot), GlobalFunc::GetStageStarStr(stage, star, true)}));
    stars_->SetStars(star);
    // Model numbers are ten apart: 1, 11, 21 and 31.
    beast_->Show((slot - 1) * 10 + 1);
  }
  // The title and stars get the level through this, so a page for another player's beast only has
  // to override it.
  virtual const DestinyCC::SlotData& GetData() const {
    return DestinyCC::Instance->GetSlotData(view_def->index);
  }

 private:
  Own<ModelAnimate> beast_;
  Own<StarChart> stars_;
};

class DestinyBasePage : public BeastPage {
  void InitSkin() override { config_tab = {{"destiny_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    BeastPage::LoadCallBack(index, loaded_times);
    const Placeholder& at = Ph("phPower");
    power_ = New<FightPowerView>(at.x, at.y, at.parent, 10, true);
    // Finds the upgrade line by the keys of this page, so the names in VIEW below must agree with
    // the page name that MakeBeast puts in its views.
    ups_ = New<UpgradePanel>(this, UpgradeLine::OfView(view_def->GetKeys()));
    Click("btnHelp", [] { RuleDescTipApi::Show(Cfg("FateCfg")["desc"]); });
    Click("btnFate", [] { OpenViewByDef("RoleDestiny"); });
    Click("btnLong", [this] { OpenViewByDef(GetCasting()); });
  }
  void FlushPanel() override {
    BeastPage::FlushPanel();
    ups_->Flush();
    // The role has no destiny type while this is 0, and the button stays hidden.
    N("btnFate").SetVisible(Destiny::destiny_type() > 0);
    const int slot = view_def->index, level = GetData().lv;
    // The row after the present level. If its addRate isn't higher than the present one, the text
    // for the top rate is shown; with 20 now and 25 next, both numbers appear.
    const Value levels = DestinyCC::GetSlotCfg(slot)["allLev"], next = levels[level + 1];
    const std::string name = DestinyCC::GetName(slot);
    const int now = DestinyCC::Instance->GetSlotAddRate(slot);
    N("richRate")
        .ParseRichText(next["addRate"].Int() > now ? L("Destiny.Rate", {name, now, next["addRate"]})
                                                   : L("Destiny.RateTop", {name, now}),
                       18);
    // At level 0 the sum starts from an empty table, so the power then comes from the pieces
    // alone.
    power_->SetNumber(GetPower(level ? levels[level]["props"] : Value::NewTable()));
    // The conditions follow the beasts in order, from CondId44 for the Dragon to CondId47 for the
    // Turtle.
    N("btnLong").SetVisible(GameCondMgr::Instance->GetValue("CondId" + std::to_string(43 + slot)));
  }
  // Of the level and all pieces.
  int64_t GetPower(Value attrs) const {
    // Adds up the attributes first and scores the total once. The walk over equip includes the
    // unused element 0, which is null and is skipped like an empty place.
    const int job = RoleApi::GetRoleJob();
    for (const ItemPtr& worn : GetData().equip)
      if (worn)
        attrs =
            CommonDataManagerApi::AddAttr(attrs, ItemData::GetItemConfig(worn->item_id)->staitcAttrs, job);
    return CommonDataManagerApi::GetAttrSetScore(attrs, job);
  }
  // The last part of the page's name is carried over, so Destiny#Tiger leads to
  // Equipment#ZhuLong#Tiger.
  std::string GetCasting() const { return "Equipment#ZhuLong#" + view_def->def_str; }

  Own<UpgradePanel> ups_;
  Own<FightPowerView> power_;
};
VIEW("Destiny#Dragon Destiny#Tiger Destiny#Bird Destiny#Turtle", DestinyBasePage);

// --- making pieces ---

VIEW("Destiny#ViceCompound Destiny#GodCompound", SubTabsAtRedDot);

class DestinyCompoundPage : public CompoundSubPage {
  void InitSkin() override { config_tab = {{"destiny_ui_cfg", 2}}; }
  void OnChoose(const Upgrade& up) override {
    // The pages for both lines share this class, and the line is told from the parent: below
    // ViceCompound it is 1, below GodCompound 2.
    const int slot = view_def->index, line = view_def->parent_def->def_str == "ViceCompound" ? 1 : 2;
    // Here up.slot is the position within the line, 1 to 6, and not a beast or a place, because
    // GetCompound sets it from pos. The row then picks the recipe.
    const int level = int(DestinyCC::GetCompoundCfg(slot, line)["allPos"][up.slot][up.row]["needLev"].Int());
    // This only colours the text. The recipe itself is held back by the lack callback in
    // GetCompound, which compares the same needLev with the beast's level.
    const bool reached = DestinyCC::Instance->GetSlotLv(slot) >= level;
    N("richRequire")
        .ParseRichText(
            up.IsTop() ? ""
                       : L("Destiny.Require1", {DestinyCC::GetName(slot), GlobalFunc::GetColorStr(reached),
                                                DestinyCC::GetStage(level)}),
            18);
  }
};
VIEW("Destiny#ViceCompound#* Destiny#GodCompound#*", DestinyCompoundPage);

// --- the small windows ---

class DestinyEquipView : public EquipListView {
  void OnFlush(const Value& t, int index) override {
    EquipListView::OnFlush(t, index);
    const int slot = GetDefByStr(param["page"].Str())->index, place = int(param["slot"].Int());
    SetTitle(DestinyCC::GetName(slot) +
             Language("Destiny")["Line"][place > DestinyCC::kPlaces ? 2 : 1].Str());
  }
  std::vector<ItemPtr> GetList(const Value& param) const override { return GetUsableFirst(param); }
};
VIEW("DestinyEquip", DestinyEquipView);

// For the beast's page: the sets that the role wears. Other callers only name the beast, and get its first god set.
class DestinySuitView : public FullSuitView {
  std::vector<SuitRow> GetList(const Value& param) const override {
    if (param["page"]) return FullSuitView::GetList(param);
    // Keeps the number within the beasts: 0 becomes the Dragon and 9 the Turtle, so GetKey stays
    // inside its table.
    const int slot = std::clamp(int(param["type"].Int()), 1, 4);
    const EquipLine* beast = EquipLine::OfView("Destiny#" + std::string(DestinyCC::GetKey(slot)));
    std::vector<SuitRow> rows;
    if (auto first = beast->GetConfig().suits[1].GetOfLevel(1)) rows.push_back(std::move(*first));
    for (SuitRow& row : rows) row.JoinAttrs();
    return rows;
  }
};
VIEW("DestinySuit", DestinySuitView);

// --- another player's ---

class BrowseAdvanceBeastPage : public Browsing<BeastPage> {
  void InitSkin() override { config_tab = {{"destiny_ui_cfg", 3}}; }
  // The answer arrives later in OnBrowse, which stores it and tells the seen lines of the beasts.
  void Ask(int64_t role_id, int server_id) override { DestinyCC::Instance->BrowsePlayer(role_id, server_id); }
  // Replaces the role's own data, so the title and stars of BeastPage show the other player's
  // beast.
  const DestinyCC::SlotData& GetData() const override {
    return DestinyCC::Instance->GetOtherDestiny(view_def->index);
  }
};
// These names must agree with the page that MakeBeast gives to the seen line, "Browse#Advance#"
// and the key of the beast.
VIEW("Browse#Advance#Dragon Browse#Advance#Tiger Browse#Advance#Bird Browse#Advance#Turtle",
     BrowseAdvanceBeastPage);
