// The window of ascension: the level, the ten pieces, and their exchange. The role wears them on a page of its own window.
#include "game/fly_up/fly_up_cc.h"
#include "game/role/api.h"
#include "game/scene/api.h"
#include "ui/api.h"
#include "ui/equip/browse_page.h"
#include "ui/equip/mix_page.h"
#include "ui/equip/suit_view.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"
#include "ui/widget/star_chart.h"
#include "ui/window/habits.h"

class FlyUpCtrl : public HandlersCtrl<FlyUpCtrl, FlyUpCC> {
  SINGLETON(FlyUpCtrl)
};
MODULE(FlyUpCtrl);

class FlyUpView : public ClosesWithScene<BigWindow> {
  void InitTabbarData() override {
    InitPagesDef();
    condType = 2;
  }
};
VIEW("FlyUp", FlyUpView);

class FlyUpCommonPage : public CompoundSubPage {
  // A special attribute, with the stage that brings it.
  struct SpecialCell : BaseRender {
    void OnFlush() override {
      const int needs = int(data["needLev"].Int());
      const bool reached = needs <= FlyUpCC::Instance->GetLv();
      const Value attr = RoleApi::FormatRoleAttrStr(data["attr"], true)[1];
      N("labName").SetText(attr["type_str"]).SetColor(reached ? COLOR3B::TU1 : COLOR3B::GRAY);
      N("labAttr")
          .SetText("+" + attr["value_str"].Str())
          .SetColor(reached ? COLOR3B::WHITE_1 : COLOR3B::GRAY);
      N("labState")
          .SetText(FlyUpCC::GetName(GlobalFunc::GetStageStar(needs).stage))
          .SetColor(reached ? COLOR3B::GREEN : COLOR3B::GRAY);
    }
    bool CanSelect() const override { return false; }
  };

  void InitSkin() override { config_tab = {{"fly_up_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    constexpr int kSky = 258;
    RenderUnit::CreateEffectNew(kSky, N("grpSky"), 1);
    // The chart and the list are made before the base's LoadCallBack, so that OnChoose, which uses
    // both without a check, finds them as soon as the base begins to call it.
    stars_ = New<StarChart>(this);
    stars_->SetNames(Language("FlyUp")["StarName"]);
    special_ = CreateListView("phSpecial", "phSpecialCell", ClassOf<SpecialCell>());
    CompoundSubPage::LoadCallBack(index, loaded_times);
  }
  void OnChoose(const Upgrade& up) override {
    // The upgrade describes the step to the next level, so the level already reached is one less.
    const auto [stage, star] = GlobalFunc::GetStageStar(up.level - 1);
    N("labTitle").SetText(FlyUpCC::GetName(stage));
    N("labLv").SetText(up.name);
    stars_->SetStars(star);
    // The list is set again with each call, because its cells take their colours from the level at
    // that moment.
    special_->SetDataList(Cfg("FeiShengCfg")["specialAttr"]);
  }

  Own<StarChart> stars_;
  Own<ListView> special_;
};
VIEW("FlyUp#Common", FlyUpCommonPage);

class FlyUpEquipPage : public CompoundSubPage {
  void InitSkin() override { config_tab = {{"fly_up_ui_cfg", 2}}; }
  void LoadCallBack(int index, int loaded_times) override {
    // The role and the single piece share the frame phRole; OnChoose leaves only one of them in
    // sight.
    role_ = New<RoleDisplay>(this, "phRole");
    piece_ = CreateModel("phRole", FlyUpCC::GetAnim);
    constexpr float kMoon = 255;  // its middle, above where the role stands
    AnimateSprite* shown = piece_->GetAnimNode();
    shown->setPosition(shown->getPosition() + Point{0, kMoon});
    suits_ = CreateListView("phSuits", "phSuitCell", ClassOf<SuitCell>());
    CompoundSubPage::LoadCallBack(index, loaded_times);
    Click("btnHelp", [] { RuleDescTipApi::Show(L("FlyUp.Rules")); });
    // The suit is read at the click, so the window opens for the place chosen last. With type 0 it
    // would list both suits.
    Click("btnSuit", [this] { OpenFlushByDef("FlyUpSkill", 0, "param", {{"type", suit_}}); });
  }
  // The role tries on the sword or the robe. Other pieces are shown alone.
  void OnChoose(const Upgrade& up) override {
    // An empty place shows its piece at stage 1, as a preview.
    const int stage = std::max(up.from ? up.from->stage.value_or(1) : 1, 1), sex = RoleApi::GetRoleSex(),
              model = FlyUpCC::GetModel(up.slot, sex, stage);
    RoleLook look = RoleLook::Mine();
    // Model 0 means that the place does not change the role's look: the role is hidden and the
    // piece is shown. Otherwise the piece gets 0, and the role appears as it is now with only the
    // weapon or the body replaced.
    if (model) (up.slot == FlyUpCC::kSword ? look.weapon : look.body) = model;
    role_->GetView().SetVisible(model != 0);
    role_->Show(look);
    piece_->Show(model ? 0 : FlyUpPiece::GetIcon(FlyUpCC::GetPosEquip(up.slot, sex), stage));
    // Places 1 to 5 form the suit for attack, 6 to 10 the one for defence.
    suit_ = up.slot <= FlyUpCC::kOfSuit ? 1 : 2;
    std::vector<Value> rows;
    // The rows come from the role's own line, since only that one has FlyUpSkill as its suit. Its
    // suits are in the order in which MakeLines adds them, hence the index one below the number.
    for (SuitRow& row : EquipLine::OfView("FlyUpSkill")->GetConfig().suits[size_t(suit_) - 1].GetShown()) {
      row.JoinAttrs();
      rows.push_back(SuitCell::Row(std::move(row)));
    }
    suits_->SetDataList(rows);
  }

  int suit_ = 1;
  Own<ListView> suits_;
  Own<RoleDisplay> role_;
  Own<ModelAnimate> piece_;
};
VIEW("FlyUp#Equip", FlyUpEquipPage);

// The offers come from exchange_ in FlyUpCC, which has this page among its views.
VIEW("FlyUp#Exchange", OffersPage);

// For one suit its current and its next stage; for both only the current ones.
class FlyUpSkillView : public CommonSuitView {
  std::vector<SuitRow> GetList(const Value& param) const override {
    std::vector<SuitRow> rows;
    if (param["type"].Int()) {
      rows = CommonSuitView::GetList(param);
    } else {
      // A suit that has no row for its present stage is left out, so the list may be empty.
      for (const Suit& suit : EquipLine::OfView("FlyUpSkill")->GetConfig().suits)
        if (auto row = suit.GetOfLevel(suit.GetStage())) rows.push_back(std::move(*row));
    }
    for (SuitRow& row : rows) row.JoinAttrs();
    return rows;
  }
};
VIEW("FlyUpSkill", FlyUpSkillView);

// --- worn pieces ---

VIEW("Role#RoleInfoList#FlyUp", RolePage);
// This name and that of the role's page above have to match the pages that MakeLines gives to its
// two lines.
VIEW("Browse#Equip#FlyUp", BrowsePageOf<FlyUpCC>);
