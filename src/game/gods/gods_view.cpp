// The window of gods: the rank with its quests, and the talents. Two further windows show the title of a new rank.
#include "game/gods/fengshen_cc.h"
#include "game/gods/talent_cc.h"
#include "game/mainui/api.h"
#include "game/role/api.h"
#include "game/scene/api.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"

class GodsCtrl : public HandlersCtrl<GodsCtrl, TalentCC, FengShenCC> {
  SINGLETON(GodsCtrl)
};
MODULE(GodsCtrl);

VIEW("Gods", BigWindow);

// --- the rank ---

class FengShenPage : public CompoundSubPage {
  // The target comes from the config in `data`, the progress from FengShenCC by the row's index,
  // so the rows have to keep the order in which the server numbers the quests.
  struct QuestRow : BaseRender {
    void CreateChildCallBack() override {
      Click("btnGo", [this] { OpenViewByDef(FengShenCC::GetQuestCfg(int(data["id"].Int()))["link"].Str()); });
    }
    void OnFlush() override {
      const Value type = FengShenCC::GetQuestCfg(int(data["id"].Int()));
      const int64_t progress = FengShenCC::Instance->GetQuestInfo(index).progress,
                    value = data["value"].Int();
      // Finished means here that the progress has reached the value: 3 of 5 leaves btnGo visible,
      // 5 of 5 swaps it for the mark.
      const bool finished = progress >= value;
      N("imgIcon").SetImage(ResPath::GetMainBtn(type["icon"]));
      N("labTitle").SetText(type["title"]);
      N("richDesc")
          .ParseRichText(FengShenCC::GetQuestTarget(data) +
                             L("FengShen.Progress", {GlobalFunc::GetColorStr(finished), progress, value}),
                         18);
      N("imgFinish").SetVisible(finished);
      N("btnGo").SetVisible(!finished);
    }
    bool CanSelect() const override { return false; }
  };

  void InitSkin() override { config_tab = {{"gods_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    medal_ = CreateModel("phDisplay", ResPath::GetFengShenAnimPath);
    quests_ = CreateListView("phQuests", "phQuestCell", ClassOf<QuestRow>());
    // OnChoose draws on the medal and the list, so both exist before the base class takes over.
    CompoundSubPage::LoadCallBack(index, loaded_times);
    Click("btnMedal", [] { FengShenCC::Instance->SendGetMedal(); });
    Click("btnExchange", [this] {
      N("btnMedal").AddClickGuide(false);
      OpenViewByDef("Shop#YB");
    });
  }
  void OnFlush(const Value& t, int index) override {
    CompoundSubPage::OnFlush(t, index);
    // FengShenWearView opens the page with this key to lead the player to the medal. Opening the
    // shop or closing the page takes the mark away.
    if (t["guide"]) N("btnMedal").AddClickGuide(true);
  }
  void CloseCallBack() override { N("btnMedal").AddClickGuide(false); }
  void OnChoose(const Upgrade& up) override {
    // `up` is the step to the next rank, so the present one is one below it. At 0 there is no row
    // for the present rank and its texts fall back; at the top `next` is nil, which empties the
    // list, keeps the medal of the present rank and disables btnDo.
    const int level = up.level - 1;
    const Value now = FengShenCC::GetLevelCfg(level), next = FengShenCC::GetLevelCfg(level + 1);
    N("labLevel").SetText(L("FengShen.Tip3", {level}));
    N("labCur").SetText(now ? FengShenCC::GetName(level) : L("FengShen.None"));
    N("labCurTF").SetText(now ? L("FengShen.Tip5", {now["addTalent"]}) : "");
    N("labNext").SetText(FengShenCC::GetName(level + 1));
    N("labNextTF").SetText(next ? L("FengShen.Tip5", {next["addTalent"]}) : "");
    medal_->Show(next ? level + 1 : level);
    quests_->SetDataList(next ? next["questList"] : Value::NewTable());
    N("btnDo").SetEnabled(next && FengShenCC::Instance->CanLevelUp());
    N("btnMedal").SetEnabled(level > 0);
  }

  Own<ModelAnimate> medal_;
  Own<ListView> quests_;
};
VIEW("Gods#FengShen", FengShenPage);

// The gains of the new rank.
class FengShenNewTitleView : public BaseView {
  void Init() override {
    is_modal = true;
    BaseView::Init();
  }
  void InitSkin() override { config_tab = {{"gods_ui_cfg", 3}}; }
  void LoadCallBack(int, int) override {
    attr_ = CreateAttrView("phAttr");
    Click("btnDo", [] {
      ViewManager::Instance->CloseAllView();
      OpenViewByDef("FengShenWearView");
    });
  }
  void FlushPanel() override {
    // Rank 0 has no row and no title, so the window shows rank 1 if the attribute hasn't been
    // raised yet.
    const int level = std::max(FengShenCC::GetAttrLevel(), 1);
    const Value row = FengShenCC::GetLevelCfg(level);
    N("imgTitle").SetImage(ResPath::GetScene(FengShenCC::GetTitleRes(level, 0)));
    N("labName").SetText(FengShenCC::GetName(level));
    N("labTF").SetText(L("FengShen.Tip5", {row["addTalent"]}));
    attr_->SetData(row["props"]);
  }

  Own<AttrAlignView> attr_;
};
VIEW("FengShenNewTitleView", FengShenNewTitleView);

// The title flies to the role between two curtains, while all other characters are hidden. They are shown again however the window closes.
class FengShenWearView : public BaseView {
  void Init() override {
    is_any_click_close = true;
    BaseView::Init();
  }
  void InitSkin() override {
    config_tab = {{"gods_ui_cfg", 2}};
    SetRootNodeOffPos({0, -145});  // between the role and the buttons
  }
  void ShowIndexCallBack(int) override {
    N("labName").SetText(FengShenCC::GetName(std::max(FengShenCC::GetAttrLevel(), 1)));
    Stage(true);
    const float x = GlobalData::screen_w / 2, y = GlobalData::screen_h - 100;
    PlayEffectOnceNew(12, Point{x, y});
    RenderUnit::flyToTarget(
        {{.x = x,
          .y = y,
          .time = 0.5f,
          .delay = 0.8f,
          .res = ResPath::GetScene(FengShenCC::GetTitleRes(FengShenCC::GetAttrLevel(), 0)),
          .offtx = -60,
          .offty = 23,
          .endDelay = 0.8f}},
        RenderUnit::Fly_Target_Center, Tie([this] { OnLanded(); }));
  }
  void OnLanded() {
    // Any click may close the window during the flight. CloseCallBack has then restored the scene
    // already, and neither the effect nor another closing is wanted.
    if (!IsOpen()) return;
    Stage(false);
    PlayEffectOnceNew(12, Point{GlobalData::screen_w / 2 - 60, GlobalData::screen_h / 2 + 40}, nullptr,
                      [this] { CloseHelper(); });
  }
  void CloseHelper() override {
    // Leads back to the rank page with the mark on btnMedal. The test for an open window keeps a
    // second call from opening that page again.
    if (IsOpen()) OpenFlushByDef("Gods#FengShen", 0, "guide", {{"on", true}});
    BaseView::CloseHelper();
  }
  void CloseCallBack() override { Stage(false); }
  // Covers a window that is deleted without being closed; after CloseCallBack this second call
  // changes nothing.
  void Delete() override {
    Stage(false);
    BaseView::Delete();
  }

  void Stage(bool on) {
    // Returns if the state is unchanged, so Stage(false) may be called repeatedly, and the event
    // isn't fired twice for one change.
    if (std::exchange(is_staged_, on) == on) return;
    Fire(OtherEventType::CHANGE_TOP_ICON_STATE, !on);
    SceneApi::SetAllCharVisible(!on);
    SceneApi::SetMainRoleMarksVisible(!on);
    // The exchange empties the member first, so no removed node stays in it.
    for (const Node& curtain : std::exchange(curtains_, {})) curtain.Remove();
    if (!on) return;
    constexpr float kOpening = 434;
    // The curtains share what the opening leaves: with a screen 1134 wide each is 350, centred at
    // 175 and 959, and 350 to 784 stays free, which is 434.
    const float width = (GlobalData::screen_w - kOpening) / 2, height = GlobalData::screen_h;
    for (float x : {width / 2, GlobalData::screen_w - width / 2})
      curtains_.push_back(
          RenderUnit::Instance->AddUi(XUI::CreateImageViewScale9(x, height / 2, width, height,
                                                                 ResPath::GetWuHun("side_bg"), {5, 5, 5, 5}),
                                      -1));
  }

  bool is_staged_ = false;
  std::vector<Node> curtains_;
};
VIEW("FengShenWearView", FengShenWearView);

// --- talents ---

class TalentPage : public SubView {
  struct Cell : BaseRender {
    void OnFlush() override {
      const int level = TalentCC::Instance->GetSlotData(index);
      // Slots count from 1, kAttrs from 0: slot 1 shows ACTOR_WARRIOR_SUPPRESS. This is the value
      // of the role's attribute, separate from the level of the talent above.
      const auto added = RoleData::Instance->GetAttr<int>(TalentCmd::kAttrs[index - 1]);
      N("imgIcon").SetImage(ResPath::GetTalent("tf_btn_" + std::to_string(index))).SetGrey(!level);
      N("labName").SetText(Language("Talent")["NameList"][index]);
      N("labLv").SetText("Lv." + std::to_string(level));
      N("labAttrAdd")
          .SetText(L("Talent.AttrAdd", {added}))
          .SetColor(added > 0 ? COLOR3B::GREEN : COLOR3B::GRAY3);
      Node(view).SetRemindFlag(TalentCC::Instance->ups->CanDo(index));
    }
    bool CanSelect() const override { return false; }
  };

  void InitSkin() override { config_tab = {{"gods_ui_cfg", 4}}; }
  void LoadCallBack(int, int) override {
    cells_ = CreateCellGroup<Cell>(TalentCC::kSlots, "phCell", ON(OnClickCell));
    N("richDesc").ParseRichText(Cfg("TalentConfig")["desc"].Str(), 18);
    Click("btnReset", ON(OnClickReset));
    using enum OBJ_ATTR::Key;
    // The same six attributes as in TalentCmd::kAttrs; one that is added there has to be listed
    // here as well, or its change won't redraw the page.
    OnRoleAttr({ACTOR_WARRIOR_SUPPRESS, ACTOR_MAGICIAN_SUPPRESS, ACTOR_WIZARD_SUPPRESS, ACTOR_WARRIOR_RESIST,
                ACTOR_MAGICIAN_RESIST, ACTOR_WIZARD_RESIST},
               ON(FlushPanel));
  }
  void ShowIndexCallBack(int) override {
    // The answer comes later, so the page first shows what is known already.
    cc_->SendGetEx();
    FlushPanel();
  }
  void FlushPanel() override {
    N("labPoint").SetText(cc_->GetPoints());
    // The index serves as data only to have the cell redrawn; OnFlush reads the values from
    // TalentCC and the role.
    for (auto& cell : cells_) cell->SetData(cell->GetIndex());
  }
  void OnClickCell(int slot) { cc_->ups->Do(cc_->ups->GetNext(slot)[0], false); }
  void OnClickReset() {
    if (!cc_->GetActivated()) return FloatingTopRightText(L("Talent.CantReset"));
    const int64_t price = Cfg("TalentConfig")["needZx"].Int();
    // The price is copied into the callback as it was shown. Diamonds and activated talents are
    // checked there, at the time of the answer, since both may change while the question is open.
    ShowCommon(alert_, L("Talent.Tip1", {price}), [this, price] {
      if (RoleApi::GetAllDiamond() < price) return FloatingTopRightText(L("Talent.NoDiamonds"));
      if (cc_->GetActivated()) cc_->SendReset();
    });
  }

  TalentCC* cc_ = TalentCC::Instance;
  std::vector<Own<Cell>> cells_;
  Own<Alert> alert_;
};
VIEW("Gods#Talent", TalentPage);
