// The wardrobe: a page for each kind of looks, one for footprints, and one to choose the shown looks.
#include "game/dress/dress_cc.h"
#include "game/dress/dress_footprint_cc.h"
#include "game/dress/types.h"
#include "game/role/api.h"
#include "ui/api.h"
#include "ui/equip/equip_line.h"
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

// Level 1 is activated without stars, so the numeral is one below the level: level 4 gives the one
// for 3.
std::string GetStars(int level) { return L("Dress.Stage", {GlobalFunc::GetChinese(level - 1)}); }

// An entry of the lists: name and level of a look.
struct LookCell : BaseRender {
  void CreateChildCallBack() override { cell = CreateItemPicture("phItem"); }
  void OnFlush() override {
    const int level = int(data["level"].Int()), item_id = int(data["item"].Int());
    cell->SetData(item_id);
    cell->MakeGray(!level);
    N("labName").SetText(ItemData::GetItemConfig(item_id)->name).SetColor(ItemData::GetItemColor(item_id));
    // With stars, level 0 reads as not yet activated, 1 as active and 4 as three stars. Without
    // them, each level above 0 reads as active.
    N("richState")
        .ParseRichText(!level                           ? L("Dress.NotYet")
                       : data["has_stars"] && level > 1 ? GetStars(level)
                                                        : L("Dress.Active"));
    Node(view).SetRemindFlag(bool(data["calls"]));
  }
  Own<ItemCell> cell;
};

}  // namespace

// A part of a look.
struct DressPartCell : BaseRender {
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

// Fills the cells from the part line's next steps for the look at `place`. Cells and configured
// parts count from 1 but `ups` from 0, so cell 2 takes ups[1] and parts[2]. Cells beyond the steps
// are hidden. The line is asked even if `cells` is empty, so the kind needs a part line.
static void ShowParts(const std::vector<Own<DressPartCell>>& cells, int type, int place) {
  const Value parts = DressCC::GetDressCfg(type, place)["allPos"];
  const std::vector<Upgrade> ups = DressCC::Instance->GetPartLine(type)->GetNext(place);
  for (const auto& cell : cells) {
    const size_t i = size_t(cell->GetIndex()) - 1;
    cell->SetVisible(i < ups.size());
    // The icon is the first item that the part's first level consumes, whatever its level is now.
    // An Upgrade carries the level it leads to, hence the minus 1.
    if (i < ups.size())
      cell->SetData({{"item", parts[int(i) + 1]["allLev"][1]["consume"][1]["id"]},
                     {"level", ups[i].level - 1},
                     {"calls", ups[i].CanDo()}});
  }
}

// Shared by weapons, clothes, wings and hoops, which differ in `type_` and skin. FlushPanel fills
// the list, a click on a row chooses through `ups`, and OnChoose draws the chosen look, so a
// choice by list, by opening or by item ends in the same drawing.
class DressBasePage : public CompoundSubPage {
  void InitSkin() override { config_tab = {{"dress_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    // Comes first, as the figure made below and the places listed later depend on the kind.
    type_ = view_def->index;
    list_ = CreateListView("phLooks", "phCell", ClassOf<LookCell>(),
                           [this](int, const Value& row) { ups->Choose(int(row["slot"].Int())); });
    // A skin may lack the totals or the parts. `total_` then stays null, which OnChoose tests, and
    // `parts_` stays empty, which ShowParts loops over without effect.
    if (HasPh("phTotal")) total_ = CreateAttrView1("phTotal");
    if (HasPh("phPartCell"))
      parts_ = CreateCellGroup<DressPartCell>(kMostDressParts, "phPartCell", [this](int part) {
        // Nothing may be chosen yet, and then the click does nothing.
        if (const Upgrade* look = ups->GetChosen())
          OpenFlushByDef("DressPartLevelup", 0, "param",
                         {{"type", type_}, {"place", look->slot}, {"part", part}});
      });
    using Parts = RoleDisplay::Parts;
    role_ = New<RoleDisplay>(this, "phRole",
                             type_ == DressCC::Hoop ? Parts{RoleDisplay::Hoop}
                                                    : Parts{RoleDisplay::Body, RoleDisplay::Weapon,
                                                            RoleDisplay::Wings, RoleDisplay::Hoop});
    // The list, the cells and the figure are made before the base class loads, because FlushPanel
    // and OnChoose use them without a test.
    CompoundSubPage::LoadCallBack(index, loaded_times);
    Click("btnHelp", [] { RuleDescTipApi::Show(L("Dress.Tip3")); });
    TimerTxt("richTime", ON(GetTimeStr));
  }

  void ShowIndexCallBack(int index) override {
    CompoundSubPage::ShowIndexCallBack(index);
    const std::vector<int> places = cc_->GetPlaces(type_);
    // Only weapons and clothes go back to the first listed look on each opening; wings and hoops
    // are left as they are. The list can be empty, so it is tested before places[0].
    if (type_ <= DressCC::Fashion && !places.empty()) ups->Choose(places[0]);
  }
  // The list is filled before an item's look is chosen, so that its row exists. An item that
  // belongs to a part leads to the whole look, since only `place` is used; an unknown item gives
  // place 0 and leaves the choice alone.
  void OnFlush(const Value& t, int) override {
    FlushPanel();
    if (const int item = int(t["select"]["id"].Int()))  // the item that the player wants to use
      if (const int place = cc_->FindByItem(type_, item).place) ups->Choose(place);
  }

  void FlushPanel() override {
    std::vector<Value> rows;
    for (int place : cc_->GetPlaces(type_)) {
      const Value look = DressCC::GetDressCfg(type_, place);
      // `slot` carries the place because a row's position in the list need not equal it. Hoops,
      // looks marked isSpec and looks made of parts have no stars of their own.
      rows.push_back({{"slot", place},
                      {"item", look["showItem"]},
                      {"level", cc_->GetLevel(type_, int(look["nId"].Int()))},
                      {"has_stars", type_ != DressCC::Hoop && !look["isSpec"] && !DressCC::HasParts(look)},
                      {"calls", line->CanDo(place)}});
    }
    list_->SetDataList(rows);
    CompoundSubPage::FlushPanel();
  }

  void OnChoose(const Upgrade& up) override {
    look_ = DressCC::GetDressCfg(type_, up.slot);
    const std::vector<int> places = cc_->GetPlaces(type_);
    // Rows count from 1 in the order of GetPlaces: with places 3, 7, 4 the slot 7 is row 2.
    const int row = int(std::ranges::find(places, up.slot) - places.begin()) + 1;
    // A refresh of the row already selected must not scroll the list under the player's finger.
    if (list_->GetSelectIndex() != row) {
      list_->ChangeToIndex(row);
      list_->SetSelectItemToTop(row);
    }
    // Starts from what the role wears now and replaces one piece, so the look is previewed
    // together with the rest. Each kind that isn't a weapon, clothes or wings goes to the hoop.
    RoleLook shown = RoleLook::Mine();
    (type_ == DressCC::Weapon    ? shown.weapon
     : type_ == DressCC::Fashion ? shown.body
     : type_ == DressCC::Wing    ? shown.wings
                                 : shown.hoop) = DressCC::GetDressModle(type_, look_);
    role_->Show(shown);
    const int level = up.level - 1;
    const bool has_parts = DressCC::HasParts(look_);
    // The panels are only hidden here, never shown again. A look with parts is raised part by part
    // in DressPartLevelup, so it needs no button of its own.
    if (has_parts) N("panelOpt").SetVisible(false);
    if (has_parts || look_["isSpec"]) N("panelMax").SetVisible(false);
    N("labTitle").SetText(up.name).SetColor(ItemData::GetItemColor(int(look_["showItem"].Int())));
    // Level 4 shows 3 of 5 stars and the top level 6 all five. The empty text removes the stars
    // left by the look chosen before.
    if (Has("richStar"))
      N("richStar").ParseRichText(level && !has_parts && !look_["isSpec"] ? Stars(level - 1, 5) : "");
    N("btnDo").SetText(L(level ? "Dress.UpStar" : "Dress.Activate"));
    if (Has("richDesc")) {
      const Value cfg = GetDressAttrCfg(type_, int(look_["nId"].Int()));
      N("richDesc")
          .ParseRichText(has_parts ? L("Dress.Tip9", {cfg["UseLimitLev"].Int(1)}) : L("Dress.Tip10"), 18);
    }
    if (total_) total_->SetData(cc_->GetTotalAttrByType(type_));
    ShowParts(parts_, type_, up.slot);
    // Written here as well as by the timer, so the text changes together with the choice.
    N("richTime").ParseRichText(GetTimeStr());
  }

  // Time left comes before anything else. A look held for good shows its suit level if it is made
  // of parts, which is that of its lowest part, and otherwise nothing.
  std::string GetTimeStr() const {
    const int id = int(look_["nId"].Int()), left = cc_->GetDressRemindTime(type_, id);
    return left > 0                   ? L("Dress.Tip4", {TimeUtil::FormatSecond2Str(left)})
           : DressCC::HasParts(look_) ? L("Dress.SuitLv", {cc_->GetLevel(type_, id)})
                                      : "";
  }

  DressCC* cc_ = DressCC::Instance;
  int type_ = 0;
  // Set by OnChoose and kept, since GetTimeStr also runs from the timer, without an Upgrade at
  // hand.
  Value look_;
  Own<ListView> list_;
  std::vector<Own<DressPartCell>> parts_;
  Own<AttrView> total_;
  Own<RoleDisplay> role_;
};
VIEW("Dress#Weapon", DressBasePage);
VIEW("Dress#Fashion", DressBasePage);

class DressWingPage : public DressBasePage {
  void InitSkin() override { config_tab = {{"dress_ui_cfg", 5}}; }
};
VIEW("Dress#Wing", DressWingPage);

class DressHoopPage : public DressBasePage {
  void InitSkin() override { config_tab = {{"dress_ui_cfg", 4}}; }
};
VIEW("Dress#Ext#Hoop", DressHoopPage);

// One part of a look, opened with {type, place, part}.
class DressPartLevelupView : public CommonUpView {
  void InitSkin() override { config_tab = {{"dress_ui_cfg", 6}}; }
  void LoadCallBack(int index, int loaded_times) override {
    // These cells get no click handler, unlike those of the page: they only show the parts and
    // mark the one being raised.
    parts_ = CreateCellGroup<DressPartCell>(kMostDressParts, "phPartCell");
    CommonUpView::LoadCallBack(index, loaded_times);
  }
  void OnFlush(const Value& t, int) override {
    const Value param = t["param"];
    // A flush without `param` is a plain refresh and keeps the line, look and part chosen before.
    if (!param) return FlushPanel();
    type_ = int(param["type"].Int());
    // The line has to be set before choosing, because place and part are looked up in it. `type_`
    // is set before both, as OnChoose passes it to ShowParts.
    ups->SetLine(line = DressCC::Instance->GetPartLine(type_));
    ups->Choose(int(param["place"].Int()), int(param["part"].Int()));
  }
  void OnChoose(const Upgrade& up) override {
    const int level = up.level - 1;
    ShowParts(parts_, type_, up.slot);
    // The row of a step in a part line is the number of the part, which matches the cell's index
    // from 1.
    for (const auto& cell : parts_) cell->SetSelect(cell->GetIndex() == up.row);
    N("labName").SetText(L("Dress.PartLv", {up.name, level}));
    N("btnDo").SetText(L(level ? "Dress.Up" : "Dress.Activate"));
    const Cost price(up.price);
    // Without a price there is no parts[0] to read, so the old cost is cleared and the method ends
    // here.
    if (price.parts.empty()) return N("richCost").ParseRichText(""), void();
    const Cost::Part& part = price.parts[0];
    N("richCost")
        .ParseRichText(
            L("Dress.PartCost", {COLORSTR::GREEN, part.GetName(), part.need,
                                 GlobalFunc::GetColorStr(part.IsEnough()), part.GetName(), part.have}));
  }

  int type_ = DressCC::Weapon;
  std::vector<Own<DressPartCell>> parts_;
};
VIEW("DressPartLevelup", DressPartLevelupView);

// --- footprints ---

class DressFootprintPage : public CompoundSubPage {
  struct AttrCell : BaseRender {
    void OnFlush() override {
      const bool reached = bool(data["isA"]);
      // Only the first attribute of the row is shown, under its configured name if there is one
      // and else under the attribute's own.
      const Value attr = RoleApi::FormatRoleAttrStr(data["props"], false)[1], name = data["propsDesc"];
      N("labName").SetText(name ? name : attr["type_str"]).SetColor(reached ? COLOR3B::TU1 : COLOR3B::GRAY);
      N("labAttr").SetText(attr["value_str"]).SetColor(reached ? COLOR3B::WHITE_1 : COLOR3B::GRAY);
      N("labState")
          .SetText(L("Dress.NeedStar", {GlobalFunc::GetChinese(int(data["needStar"].Int()))}))
          .SetColor(reached ? COLOR3B::GREEN : COLOR3B::GRAY);
    }
    bool CanSelect() const override { return false; }
  };

  void InitSkin() override { config_tab = {{"dress_ui_cfg", 2}}; }
  void LoadCallBack(int index, int loaded_times) override {
    // The list position can be used as the footprint's index, because FlushPanel adds the rows
    // from 1 to count without gaps.
    list_ =
        CreateListView("phLooks", "phCell", ClassOf<LookCell>(), [this](int place) { ups->Choose(place); });
    bonus_ = CreateListView("phBonus", "phBonusCell", ClassOf<AttrCell>());
    CompoundSubPage::LoadCallBack(index, loaded_times);
    // Asks for the opposite of the state held by DressFootprintCC, not of the box. The server's
    // answer changes that state and flushes this page.
    Click("checkWear", [this] { cc_->SendWear(chosen_, !cc_->IsWear(chosen_)); });
    runner_ = CreateModel("phRunner", [](int id, std::string_view action, int) {
      return ResPath::GetRoleAnimPath(id, action, GameMath::DirRight);
    });
    runner_->SetAnimStatus("run");
    // Called ten times a second, but LeaveFootprint keeps its own pace by `next_print_`.
    AddRunQuest(ON(LeaveFootprint), 0.1);
  }
  void ShowIndexCallBack(int index) override {
    CompoundSubPage::ShowIndexCallBack(index);
    list_->SetSelectItemToTop(chosen_);
    runner_->Show(kRunner);
    Run();
    next_print_ = Status::NowTime + kFirst;
  }

  // Runs across the stage as long as the page is open, starting in its middle.
  void Run() {
    // With a stage 500 wide, `half` is 200: the runner goes 200 to the right, jumps 400 back to
    // the left edge and runs 200 to the middle. The moves add up to 0, so repeating them doesn't
    // drift. Old actions are stopped first, or each opening would add another loop to the same
    // node.
    const Placeholder& at = Ph("phRunner");
    const float half = (at.w - kRunnerWidth) / 2;
    const Node node(runner_->GetAnimNode());
    node.StopAllActions().SetPosition(at.x, at.y).SetScale(kScale);
    node.RunAction(RepeatForever(
        Sequence({MoveBy(kRun, {half, 0}), MoveBy(0, {-2 * half, 0}), MoveBy(kRun, {half, 0})})));
  }
  void LeaveFootprint() {
    // Nothing is left while the page is closed, before a footprint is chosen, or until the gap has
    // passed.
    if (!IsOpen() || !chosen_ || Status::NowTime < next_print_) return;
    next_print_ = Status::NowTime + kGap;
    // The print is added to the stage and not to the runner, so it stays in place while the runner
    // moves on. It lies 20 points to the left, which is behind, as the run goes right.
    const Point at = Node(runner_->GetAnimNode()).GetPosition();
    const Node print = Ph("phRunner")
                           .parent.Add(RenderUnit::CreateAnimSprite(ResPath::GetFootprintAnimPath(chosen_),
                                                                    FrameTime::Effect, 1),
                                       98);
    print.SetPosition(at.x - 20, at.y);
    // Each print removes itself by its animation's callback; otherwise one more would pile up
    // every 0.8 seconds.
    RenderUnit::SetAnimateCallback(print.As<AnimateSprite>(), Tie([print] { print.Remove(); }));
  }

  void FlushPanel() override {
    std::vector<Value> rows;
    // The order and the lack of gaps matter: both the list's click and OnChoose treat the row
    // number as the index.
    for (int index = 1; index <= line->GetConfig().count; ++index)
      rows.push_back({{"item", DressFootprintCC::GetItem(index)},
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
    N("labStage").SetText(level ? GetStars(level) : L("Dress.NotYetPlain"));
    // The last argument counts the rounds of five: level 1 gives no stars and round 0, level 6
    // five stars in round 1, level 7 one star in round 2, and level 21 five stars in round 4.
    N("richStar").ParseRichText(level ? Stars(DressFootprintCC::GetShowStar(level), 5, (level + 3) / 5) : "");
    std::vector<Value> gains;
    for (const Value& row : GetFootprintCfg(chosen_)["starProps"])
      gains.push_back({{"props", row["props"]},
                       {"propsDesc", row["propsDesc"]},
                       {"needStar", row["needStar"]},
                       {"isA", HasFootprintStar(row, level)}});
    bonus_->SetDataList(gains);
    N("btnDo").SetText(L(level ? "Dress.UpStar" : "Dress.Activate"));
    // The top level has no price, so parts[0] must not be read there.
    if (!up.IsTop()) {
      const Cost::Part part = Cost(up.price).parts[0];
      const std::string_view color = GlobalFunc::GetColorStr(part.IsEnough());
      N("richCost")
          .ParseRichText(L("Dress.StarCost", {part.item["id"], color, color, part.need, color, part.have}),
                         18);
    }
    // Only an activated footprint can be worn. The box is set from the held state on each drawing,
    // which also corrects a tap that the server didn't follow.
    N("checkWear").SetVisible(level > 0).As<XCheckBox>()->setSelected(cc_->IsWear(chosen_));
    N("labWear").SetVisible(level > 0);
  }

  static constexpr int kRunner = 1010;                                    // a model of roles
  static constexpr float kRunnerWidth = 100, kScale = 1.3f, kRun = 1.3f;  // points and seconds
  static constexpr double kFirst = 0.4, kGap = 0.8;
  DressFootprintCC* cc_ = DressFootprintCC::Instance;
  int chosen_ = 0;
  double next_print_ = 0;  // by Status::NowTime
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
      // The high order keeps the mark above the item's picture. An entry is marked if its id is
      // the one shown for its own kind.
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
        // Redraws the cells in view, since a choice moves the mark from one cell to another or,
        // for the look already shown, removes it.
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
    // The grid of a kind is filled when its heading is opened, so the choices are fetched anew
    // each time.
    kinds_->SetExpandCallBack([this] { kinds_->FlushExpandItems(); });
    role_ = New<RoleDisplay>(this, "phRole",
                             RoleDisplay::Parts{RoleDisplay::Circle, RoleDisplay::Wings, RoleDisplay::Body,
                                                RoleDisplay::Weapon, RoleDisplay::Hoop});
    // The flag is kept in DressCC and so outlives the page.
    Click("checkWing", [this] {
      cc_->settingBanWing = N("checkWing").As<XCheckBox>()->isSelected();
      ShowRole();
    });
    // Covers changes of appearance from elsewhere while the page is loaded, not only choices made
    // in its grids.
    OnRoleAttr({ACTOR_WEAPON_APPEARANCE, ENTITY_MODEL_ID, ACTOR_WING_APPEARANCE, ACTOR_ZHENFA_APPEARANCE,
                ACTOR_HOOP_APPEARANCE},
               ON(ShowRole));
    Bind(EquipLine::WORN_CHANGE, [this] { kinds_->FlushExpandItems(); });  // also of the shown formation
  }
  void ShowIndexCallBack(int) override {
    // Built on each opening, as a kind's condition may have come to hold since the last one.
    std::vector<Value> kinds;
    for (const Value& kind : Cfg("CLIENT_DRESS_CFG")["dressSetting"])
      if (GameCondMgr::Instance->Holds(kind["cond"]))
        kinds.push_back({{"name", kind["name"]}, {"child", Value::List({kind["type"]})}});
    kinds_->SetData(Value::ListOf(kinds));
    ShowRole();
  }
  void OnFlush(const Value&, int) override { kinds_->FlushExpandItems(); }

  void ShowRole() {
    // The box follows the kept flag, because a newly loaded one knows nothing of an earlier
    // choice. Wings are cleared in a local look only, so what the role wears is untouched.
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
