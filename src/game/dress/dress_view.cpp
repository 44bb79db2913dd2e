// The wardrobe: a page for each kind of looks, one for footprints, and one to choose the shown looks.
#include "core/growth.h"
#include "game/dress/dress_cc.h"
#include "game/dress/dress_footprint_cc.h"
#include "game/dress/types.h"
#include "game/role/api.h"
#include "ui/api.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"
#include "ui/widget/role_display.h"

using enum OBJ_ATTR::Key;

class DressCtrl : public HandlersCtrl<DressCtrl, DressCC, DressFootprintCC> {
  SINGLETON(DressCtrl)
};
MODULE(DressCtrl);

VIEW("Dress", BigWindow);
VIEW("Dress#Ext", SubTabView);

namespace {

// An entry of the lists: name and level of a look.
struct LookCell : BaseRender {
  void CreateChildCallBack() override { cell = CreateItemPicture("phItem"); }
  void OnFlush() override {
    const int level = int(data["level"].Int()), item_id = int(data["item"].Int());
    cell->SetData(item_id);
    cell->MakeGray(!level);
    N("labName").SetText(ItemData::GetItemConfig(item_id)->name).SetColor(ItemData::GetItemColor(item_id));
    N("richState")
        .ParseRichText(!level              ? L("Dress.NotYet")
                       : data["has_stars"] ? L("Dress.Stage", {level - 1})
                                           : L("Dress.Active"));
    Node(view).SetRemindFlag(bool(data["calls"]));
  }
  Own<ItemCell> cell;
};

}  // namespace

class DressBasePage : public CompoundSubPage {
  // A part of a look; the selected one is raised.
  struct PartCell : BaseRender {
    void CreateChildCallBack() override { cell = CreateItemPicture("phItem"); }
    void OnFlush() override {
      const int level = int(data["level"].Int());
      cell->SetData(int(data["item"].Int()));
      cell->MakeGray(!level);
      cell->SetRightBottomText(L("Dress.Lv", {level}));
      Node(view).SetRemindFlag(bool(data["calls"]));
    }
    Own<ItemCell> cell;
  };

  void InitSkin() override { config_tab = {{"dress_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    type_ = view_def->index;
    list_ = CreateListView("phLooks", "phCell", ClassOf<LookCell>(),
                           [this](int, const Value& row) { ups->Choose(int(row["slot"].Int())); });
    total_ = CreateAttrView1("phTotal");
    if (HasPh("phPartCell"))
      parts_ = CreateCellGroup<PartCell>(kParts, "phPartCell",
                                         [this](int part) { ups->Choose(ups->GetChosen()->slot, part); });
    using Parts = RoleDisplay::Parts;
    role_ = New<RoleDisplay>(this, "phRole",
                             type_ == DressCC::Hoop ? Parts{RoleDisplay::Hoop}
                                                    : Parts{RoleDisplay::Body, RoleDisplay::Weapon,
                                                            RoleDisplay::Wings, RoleDisplay::Hoop});
    CompoundSubPage::LoadCallBack(index, loaded_times);
    Click("btnHelp", [] { RuleDescTipApi::Show(L("Dress.Tip3")); });
    TimerTxt("richTime", ON(GetTimeStr));
  }

  void OnFlush(const Value& t, int) override {
    FlushPanel();
    if (const int item = int(t["select"]["id"].Int()))  // the item that the player wants to use
      if (const auto [place, part] = DressCC::FindByItem(type_, item); place) ups->Choose(place, part);
  }

  void FlushPanel() override {
    std::vector<Value> rows;
    for (int place : cc_->GetPlaces(type_)) {
      const Value look = DressCC::GetDressCfg(type_, place);
      rows.push_back({{"slot", place},
                      {"item", look["showItem"]},
                      {"level", cc_->GetLevel(type_, int(look["nId"].Int()))},
                      {"has_stars", look["levels"].Int() > 1 && !look["parts"]},
                      {"calls", line->CanDo(place)}});
    }
    list_->SetDataList(rows);
    CompoundSubPage::FlushPanel();
  }

  void OnChoose(const Upgrade& up) override {
    look_ = DressCC::GetDressCfg(type_, up.slot);
    const std::vector<int> places = cc_->GetPlaces(type_);
    const int row = int(std::ranges::find(places, up.slot) - places.begin()) + 1;
    if (list_->GetSelectIndex() != row) {
      list_->ChangeToIndex(row);
      list_->SetSelectItemToTop(row);
    }
    RoleLook shown = RoleLook::Mine();
    (type_ == DressCC::Weapon    ? shown.weapon
     : type_ == DressCC::Fashion ? shown.body
     : type_ == DressCC::Wing    ? shown.wings
                                 : shown.hoop) = DressCC::GetDressModle(type_, look_);
    role_->Show(shown);
    const int level = up.level - 1, stars = look_["parts"] ? 0 : int(look_["levels"].Int()) - 1;
    if (!up.lack.empty()) N("panelMax").SetVisible(false);
    N("labTitle").SetText(up.name).SetColor(ItemData::GetItemColor(int(look_["showItem"].Int())));
    if (Has("richStar")) N("richStar").ParseRichText(level && stars ? Stars(level - 1, stars) : "");
    N("btnDo").SetText(L(!level ? "Dress.Activate" : up.row ? "Dress.Up" : "Dress.UpStar"));
    if (Has("richPart")) ShowPartPrice(up);
    ShowParts(up);
    N("richTime").ParseRichText(GetTimeStr());
  }

  // In words below the cell, instead of beside it.
  void ShowPartPrice(const Upgrade& up) {
    N("richPart").ParseRichText("");
    if (!up.row || up.IsTop()) return;
    N("labLack").SetText("");
    N("richCost").ParseRichText("");
    const Cost::Part part = Cost(up.price).parts[0];
    N("richPart")
        .ParseRichText(
            L("Dress.PartCost", {COLORSTR::GREEN, part.GetName(), part.need,
                                 GlobalFunc::GetColorStr(part.IsEnough()), part.GetName(), part.have}),
            18);
  }

  void ShowParts(const Upgrade& chosen) {
    const int id = int(look_["nId"].Int());
    const std::vector<Upgrade> ups_of = line->GetNext(chosen.slot);
    for (auto& part : parts_) {
      const int pos = part->GetIndex();
      part->SetVisible(bool(chosen.row));
      if (!chosen.row) continue;
      part->SetData({{"item", look_["parts"][pos]["consume"][1]["id"]},
                     {"level", cc_->GetPartLevel(type_, id, pos)},
                     {"calls", ups_of[size_t(pos) - 1].CanDo()}});
      part->SetSelect(pos == chosen.row);  // after SetData, as empty cells can't be selected
    }
    N("labTotal").SetText(L(chosen.row ? "Dress.Suit" : "Dress.Total"));
    const int level = cc_->GetLevel(type_, id);
    chosen.row ? total_->SetData(GrownLevel(look_, std::max(level, 1))["props"])
               : total_->SetData(cc_->GetTotalAttrByType(type_));
  }

  std::string GetTimeStr() const {
    if (look_["parts"]) {
      const int level = cc_->GetLevel(type_, int(look_["nId"].Int()));
      return level ? L("Dress.SuitLv", {level}) : L("Dress.Whole");
    }
    const int left = cc_->GetDressRemindTime(type_, int(look_["nId"].Int()));
    return left > 0 ? L("Dress.Tip4", {TimeUtil::FormatSecond2Str(left)}) : "";
  }

  static constexpr int kParts = 4;
  DressCC* cc_ = DressCC::Instance;
  int type_ = 0;
  Value look_;
  Own<ListView> list_;
  std::vector<Own<PartCell>> parts_;
  Own<AttrView> total_;
  Own<RoleDisplay> role_;
};
VIEW("Dress#Weapon", DressBasePage);
VIEW("Dress#Fashion", DressBasePage);
VIEW("Dress#Wing", DressBasePage);

class DressHoopPage : public DressBasePage {
  void InitSkin() override { config_tab = {{"dress_ui_cfg", 4}}; }
};
VIEW("Dress#Ext#Hoop", DressHoopPage);

// --- footprints ---

class DressFootprintPage : public CompoundSubPage {
  struct AttrCell : BaseRender {
    void OnFlush() override {
      const bool reached = bool(data["isA"]);
      const Value attr = RoleApi::FormatRoleAttrStr(data["props"], false)[1];
      N("labName").SetText(attr["type_str"]).SetColor(reached ? COLOR3B::TU1 : COLOR3B::GRAY);
      N("labAttr").SetText(attr["value_str"]).SetColor(reached ? COLOR3B::WHITE_1 : COLOR3B::GRAY);
      N("labState")
          .SetText(L("Dress.NeedStar", {data["needStar"]}))
          .SetColor(reached ? COLOR3B::GREEN : COLOR3B::GRAY);
    }
    bool CanSelect() const override { return false; }
  };

  void InitSkin() override { config_tab = {{"dress_ui_cfg", 2}}; }
  void LoadCallBack(int index, int loaded_times) override {
    list_ =
        CreateListView("phLooks", "phCell", ClassOf<LookCell>(), [this](int place) { ups->Choose(place); });
    bonus_ = CreateListView("phBonus", "phBonusCell", ClassOf<AttrCell>());
    CompoundSubPage::LoadCallBack(index, loaded_times);
    Click("checkWear", [this] { cc_->SendWear(chosen_, !cc_->IsWear(chosen_)); });
    runner_ = CreateModel("phRunner", [](int id, std::string_view action, int) {
      return ResPath::GetRoleAnimPath(id, action, GameMath::DirRight);
    });
    runner_->SetAnimStatus("run");
    AddRunQuest(ON(LeaveFootprint), kGap);
  }
  void ShowIndexCallBack(int index) override {
    CompoundSubPage::ShowIndexCallBack(index);
    runner_->Show(int(RoleApi::GetAttr(ENTITY_MODEL_ID)));
    Run();
  }

  // Runs across the stage as long as the page is open, starting in its middle.
  void Run() {
    const Placeholder& at = Ph("phRunner");
    const float half = (at.w - kRunnerWidth) / 2;
    const Node node(runner_->GetAnimNode());
    node.StopAllActions().SetPosition(at.x, at.y).SetScale(kScale);
    node.RunAction(RepeatForever(
        Sequence({MoveBy(kRun, {half, 0}), MoveBy(0, {-2 * half, 0}), MoveBy(kRun, {half, 0})})));
  }
  void LeaveFootprint() {
    if (!IsOpen() || !chosen_) return;
    const Point at = Node(runner_->GetAnimNode()).GetPosition();
    const Node print = Ph("phRunner")
                           .parent.Add(RenderUnit::CreateAnimSprite(ResPath::GetFootprintAnimPath(chosen_),
                                                                    FrameTime::Effect, 1),
                                       98);
    print.SetPosition(at.x - 20, at.y);
    RenderUnit::SetAnimateCallback(print.As<AnimateSprite>(), Tie([print] { print.Remove(); }));
  }

  void FlushPanel() override {
    std::vector<Value> rows;
    for (int index = 1; index <= line->GetConfig().count; ++index)
      rows.push_back({{"item", DressFootprintCC::GetCfg(index)["item"]},
                      {"level", cc_->GetLevel(index)},
                      {"has_stars", true},
                      {"calls", line->CanDo(index)}});
    list_->SetDataList(rows);
    CompoundSubPage::FlushPanel();
  }

  void OnChoose(const Upgrade& up) override {
    chosen_ = up.slot;
    const int level = up.level - 1;
    if (list_->GetSelectIndex() != chosen_) list_->ChangeToIndex(chosen_);
    N("labTitle").SetText(up.name);
    N("labStage").SetText(level ? L("Dress.Stage", {level - 1}) : L("Dress.NotYetPlain"));
    N("richStar").ParseRichText(level ? Stars(DressFootprintCC::GetShowStar(level), 5, (level + 3) / 5) : "");
    std::vector<Value> gains;
    for (const Value& row : DressFootprintCC::GetCfg(chosen_)["starProps"])
      gains.push_back(
          {{"props", row["props"]}, {"needStar", row["needStar"]}, {"isA", HasFootprintStar(row, level)}});
    bonus_->SetDataList(gains);
    N("btnDo").SetText(L(level ? "Dress.UpStar" : "Dress.Activate"));
    if (!up.IsTop()) {
      const Cost::Part part = Cost(up.price).parts[0];
      const std::string_view color = GlobalFunc::GetColorStr(part.IsEnough());
      N("richCost")
          .ParseRichText(L("Dress.StarCost", {part.item["id"], color, color, part.need, color, part.have}),
                         18);
    }
    N("checkWear").SetVisible(level > 0).As<XCheckBox>()->setSelected(cc_->IsWear(chosen_));
    N("labWear").SetVisible(level > 0);
  }

  static constexpr float kRunnerWidth = 100, kScale = 1.3f, kRun = 1.3f, kGap = 0.4f;  // points and seconds
  DressFootprintCC* cc_ = DressFootprintCC::Instance;
  int chosen_ = 0;
  Own<ListView> list_, bonus_;
  Own<ModelAnimate> runner_;
};
VIEW("Dress#Ext#Footprint", DressFootprintPage);

// --- the choice of looks ---

class DressSettingPage : public SubView {
  struct Render : BaseRender {
    void CreateChildCallBack() override { cell = CreateItemPicture("phItem"); }
    void OnFlush() override {
      const ItemPtr item = data["item"].As<ItemDataWrapper>();
      cell->SetData(item);
      ItemData::SetItemColorNameByData(N("labName"), item);
      N("imgShown")
          .SetLocalZOrder(100)
          .SetVisible(DressCC::Instance->GetShowing(int(data["type"].Int())) == data["id"].Int());
    }
    bool CanSelect() const override { return false; }
    Own<ItemCell> cell;
  };
  // The looks of a kind that the role has. `data`: the kind.
  struct Looks : AccordionItemRender {
    void CreateChildCallBack() override {
      grid = CreateGridScroll("phGrid", "phCell", ClassOf<Render>(), 4, 118, [this](int, const Value& entry) {
        DressCC::Instance->SetSetting(int(data.Int()), int(entry["id"].Int()));
        grid->RefreshCurItems();
      });
    }
    void OnFlush() override {
      const Value owned = DressCC::Instance->GetSettingCfg(int(data.Int()));
      grid->SetDataList(owned);
      N("labNone").SetVisible(owned.Empty());
    }
    bool CanSelect() const override { return false; }
    Own<GridScroll> grid;
  };

  void InitSkin() override { config_tab = {{"dress_ui_cfg", 3}}; }
  void LoadCallBack(int, int) override {
    const Placeholder at = Ph("phKinds");
    kinds_ = New<Accordion>();
    PutAt("phKinds", kinds_->CreateView({.width = at.w,
                                         .height = at.h,
                                         .itemRender = ClassOf<AccordionTxtRender>(),
                                         .child_render = ClassOf<Looks>(),
                                         .child_skin = Ph("phLooks").part}));
    kinds_->SetExpandCallBack([this] { kinds_->FlushExpandItems(); });
    role_ = New<RoleDisplay>(this, "phRole",
                             RoleDisplay::Parts{RoleDisplay::Circle, RoleDisplay::Wings, RoleDisplay::Body,
                                                RoleDisplay::Weapon, RoleDisplay::Hoop});
    Click("checkWing", [this] {
      cc_->settingBanWing = N("checkWing").As<XCheckBox>()->isSelected();
      ShowRole();
    });
    OnRoleAttr({ACTOR_WEAPON_APPEARANCE, ENTITY_MODEL_ID, ACTOR_WING_APPEARANCE, ACTOR_ZHENFA_APPEARANCE,
                ACTOR_HOOP_APPEARANCE},
               ON(ShowRole));
  }
  void ShowIndexCallBack(int) override {
    std::vector<Value> kinds;
    int type = 0;
    for (const Value& kind : Cfg("CLIENT_DRESS_CFG")["dressSetting"])
      if (++type; !kind["cond"] || GameCondMgr::Instance->GetValue(kind["cond"].Str()))
        kinds.push_back({{"name", kind["name"]}, {"child", Value::List({type})}});
    kinds_->SetData(Value::ListOf(kinds));
    ShowRole();
  }
  void OnFlush(const Value&, int) override { kinds_->FlushExpandItems(); }

  void ShowRole() {
    N("checkWing").As<XCheckBox>()->setSelected(cc_->settingBanWing);
    RoleLook look = RoleLook::Mine();
    if (cc_->settingBanWing) look.wings = 0;
    role_->Show(look);
  }

  DressCC* cc_ = DressCC::Instance;
  Own<Accordion> kinds_;
  Own<RoleDisplay> role_;
};
VIEW("Dress#Setting", DressSettingPage);
