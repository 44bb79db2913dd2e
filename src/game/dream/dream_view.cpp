// The window of the treasure hunt. Its wheels have windows of their own (wheel/wheel_view.cpp).
#include "game/bag/api.h"
#include "game/dream/dream_cc.h"
#include "game/dream/wheel/wheel_cc.h"
#include "game/tip/api.h"
#include "ui/api.h"
#include "ui/cost/cost.h"
#include "ui/equip/piece_rows.h"
#include "ui/hunt/hunt_gain_view.h"
#include "ui/reward/reward_row.h"
#include "ui/widget/horse_lamp.h"
#include "ui/widget/item_mark.h"

// Creates the data of the hunt and of its wheels and ties the red dots to it. The dots are
// conditions that are worked out again when a related item, attribute or event changes, so a new
// condition needs its trigger, too. The pages copy DreamCC::Instance when they are built, so Init
// has to come first.
class DreamCtrl : public BaseController {
  SINGLETON(DreamCtrl)
  void InitRemindItem() override {
    // The item of kind 1 covers the larger draws as well, since the realm takes that same item for
    // each kind and only the amount differs.
    AddRelatedId({int(DreamCC::GetPrice(1)["id"].Int())}, "DreamMain");
    for (Name tab : {"DreamExchangeWeapon", "DreamExchangeClothes", "DreamExchangeMaterial"})
      AddRelatedAttr({OBJ_ATTR::ACTOR_XUNBAO_POINT}, tab);
  }
  void Init() override {
    BaseController::Init();
    cc_ = New<DreamCC>();
    wheel_ = New<DreamWheelCC>();
    RegistRemind("DreamMain", "Dream#Main", [] {
      const int kinds = int(DreamCC::GetKinds().Count());
      for (int kind = 1; kind <= kinds; ++kind)
        if (Cost(DreamCC::GetPrice(kind)).IsEnough()) return true;
      return false;
    });
    RegistRemind("DreamZB", "Dream#ZB", [this] { return cc_->GetZBCount() > 0; });
    RegistRemind("DreamWheel", {"DreamTurntable", "DreamTurntable2"});
    RegistRemind("DreamWheel", "Dream#Main", [this] { return wheel_->CanSpin(); });  // for btnWheel
    // A wheel can close because a day has passed, without a message about spins. The dot would
    // then stay lit for spins that can't be used.
    Bind(OtherEventType::OPEN_DAY_CHANGE, [this] { DoRemindDelayTime("DreamWheel"); });
    for (const char* page : {"Weapon", "Clothes", "Material"}) {
      const std::string view = std::string("Dream#Exchange#") + page;
      const int tab = ViewKey(view)->index;
      RegistRemind(GetRemind(tab), view.c_str(),
                   [this, tab] { return !exchangeCheck_[tab] && cc_->GetExchange().CanDo(tab); });
    }
  }

 public:
  // Turns the red dot off, as the player has seen the goods.
  void SetExchangeFlag(int tab) {
    // The flag comes first, because the condition registered in Init reads it when the delayed
    // update runs. From then on the dot stays off even if goods can be bought, as nothing here
    // clears the flag.
    exchangeCheck_.Set(tab, true);
    if (const Name remind = GetRemind(tab)) DoRemindDelayTime(remind);
  }

 private:
  static Name GetRemind(int tab) {
    // The place in the list is the index of the view. The third is empty for the Sex page, which
    // has no dot; SetExchangeFlag tests for that.
    static const List<Name> reminds{
        "DreamExchangeWeapon", "DreamExchangeClothes", {}, "DreamExchangeMaterial"};
    return reminds[tab];
  }

  Own<DreamCC> cc_;
  Own<DreamWheelCC> wheel_;
  List<bool> exchangeCheck_;  // by tab: the player has seen it
};
MODULE(DreamCtrl);

VIEW("Dream", BigWindow);

// --- drawing ---

class DreamMainPage : public SubView {
  static constexpr int kAround = 12, kCells = 16;  // the best four lie in the middle

  void InitSkin() override { config_tab = {{"dream_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    cells_.clear();
    for (int i = 1; i <= kCells; ++i) cells_.push_back(CreateItemCell({"phItem", i}));
    mine_ = CreateListView("phMine", "phMineCell", ClassOf<DrawLogRow>());
    all_ = CreateListView("phAll", "phAllCell", ClassOf<DrawLogRow>());
    for (const Own<ListView>* log : {&mine_, &all_}) (*log)->SetJumpDirection(ListView::Top);
    bar_ = CreateProgressBar("barLuck");
    const int kinds = int(DreamCC::GetKinds().Count());
    for (int kind = 1; kind <= kinds; ++kind) Click({"btnDraw", kind}, [this, kind] { cc_->Draw(kind); });
    Click("btnRules", [] {
      std::string rules;
      for (const Value& text : Language("Dream")["RateDesc"]) rules += text.Str();
      RuleDescTipApi::Show({rules, L("Dream.Tip11")});
    });
    Click("btnLuck", [] { OpenViewByDef("DreamLuck"); });
    // Read at the click and not on loading, because a message may switch to the other wheel while
    // the page is open.
    Click("btnWheel",
          [] { OpenViewByDef(DreamWheelCC::Instance->wheel2ShowID ? "DreamTurntable2" : "DreamTurntable"); });
    TimerTxt("richTime", [this] {
      const double left = cc_->GetDreamActTime();
      return left > 0 ? L("Dream.Tip7", {TimeUtil::FormatSecond2Str(left)}) : "";
    });
    OnBagChange(ON(ShowPrices));
  }
  void ShowIndexCallBack(int) override {
    FlushPanel();
    // Each of the four is made flat at once, stays so for 0.2 seconds and widens within 0.5. The
    // old actions are stopped first, since the page may be shown again during the turn and two
    // sequences would pull at the same scale.
    for (int i = kAround; i < kCells; ++i)  // the best ones turn over
      Node(cells_[size_t(i)]->GetView())
          .StopAllActions()
          .RunAction(Sequence({ScaleTo(0, 0, 1), Wait(0.2f), ScaleTo(0.5f, 1, 1)}));
  }

  void FlushPanel() override {
    const Value cfg = cc_->GetShowCfg();
    // Cells 1 to 12 take items 1 to 12, and cell 13 takes midItems 13 - 12 = 1. A place without an
    // entry in the config keeps what its cell showed before.
    for (int i = 1; i <= kCells; ++i)
      if (const Value item = i <= kAround ? cfg["items"][i] : cfg["midItems"][i - kAround])
        cells_[size_t(i) - 1]->SetData(item);
    mine_->SetDataList(cc_->GetLog(true).GetTexts(L("Dream.LogTxtMy")));
    all_->SetDataList(cc_->GetLog(false).GetTexts(L("Dream.LogTxt"), COLORSTR::BLUE));
    ShowPrices();
    ShowLuck();
    N("btnWheel").SetRemindFlag(DreamWheelCC::Instance->CanSpin());
  }

  // Runs at each flush and each change of the bag. Too few keys only put out the dot of a button;
  // a click still goes through and brings the notice that tells why.
  void ShowPrices() {
    const int kinds = int(DreamCC::GetKinds().Count());
    for (int kind = 1; kind <= kinds; ++kind) {
      const Cost price(DreamCC::GetPrice(kind));
      N({"richKeys", kind}).ParseRichText(price.GetText(), 18);
      SetBtn({"btnDraw", kind}, L("Dream.Tip3", {DreamCC::GetKinds()[kind]["count"]}), true,
             price.IsEnough());
    }
  }

  // shown_luck lives in DreamCC and not in the page, so a change that came while the page was
  // closed is announced at the next flush. While it holds 0 nothing is announced, which keeps the
  // first value quiet.
  void ShowLuck() {
    int64_t& shown = cc_->shown_luck;
    const int64_t luck = cc_->GetLuck(), need = DreamCC::GetNeedLuck();
    // Luck above the need fills the bar and no more, while the label gives the true number. With a
    // need of 500, a luck of 95 gives 9500 / 500 = 19 percent. The need must not be 0.
    bar_->SetPercent(float(std::min(luck, need) * 100) / float(need));
    N("labLuck").SetText(Format("%d/%d", {luck, need}));
    if (shown && luck != shown) FloatingTopRightText(L("Dream.MoreLuck", {luck}));
    shown = luck;
  }

  DreamCC* cc_ = DreamCC::Instance;
  std::vector<Own<ItemCell>> cells_;
  Own<ListView> mine_, all_;
  Own<ProgressBar> bar_;
};
VIEW("Dream#Main", DreamMainPage);

class DreamPreviewView : public HuntGainView {
  void InitSkin() override { config_tab = {{"dream_ui_cfg", 2}}; }
  Value GetGains() const override { return DreamCC::Instance->GetDrawn(); }
  Value GetPrice(int kind) const override { return DreamCC::GetPrice(kind); }
  std::string GetAgain(int kind) const override {
    return L("Dream.Again", {DreamCC::GetKinds()[kind]["count"]});
  }
  void Draw(int kind) override {
    const Cost price(GetPrice(kind));
    // Too few keys lead to an offer of what is lacking. The buttons of the main page call Draw
    // without this check.
    price.IsEnough() ? DreamCC::Instance->Draw(kind) : price.OfferMissing();
  }
};
VIEW("DreamPreviewView", DreamPreviewView);

// A ball that fills with luck.
class DreamLuckView : public PopupView {
  void InitSkin() override { config_tab = {{"dream_ui_cfg", 3}}; }
  void LoadCallBack(int, int) override {
    // Clipping cuts the picture to the size of the layer, so the height set in FlushPanel shows as
    // the level in the ball.
    N("layLuck").As<XLayout>()->setClippingEnabled(true);
    N("imgEmpty").SetGrey(true).SetOpacity(90);
    // Place and size are kept before the first flush changes them. Measured later, each flush
    // would shrink an already lowered layer.
    at_ = N("layLuck").GetPosition();
    full_ = N("layLuck").GetContentSize();
    TimerTxt("richTime", [this] {
      return L("Dream.Tip29", {TimeUtil::FormatSecond2Str(std::max(cc_->GetDreamActTime(), 0.0), false)});
    });
  }
  void FlushPanel() override {
    const int64_t luck = cc_->GetLuck();
    const float part = std::min(float(luck) / float(DreamCC::GetNeedLuck()), 1.f);
    // The position is that of the middle, so half of the lost height is taken off. With a full
    // height of 100 and a part of 0.25 the layer is 25 high and moves down by 75 / 2 = 37.5; its
    // lower end is then 37.5 + 12.5 = 50 below the old middle, just as when full.
    N("layLuck")
        .SetContentWH(full_.width, full_.height * part)
        .SetPosition(at_.x, at_.y - full_.height * (1 - part) / 2);  // keeps its lower end in place
    N("richLuck").ParseRichText(L("Dream.Tip27", {luck}), 22, COLOR3B::YELLOW1);
    N("richDesc").ParseRichText(L("Dream.Tip28") + GetLastAward(), 18);
  }
  // The line about the best awards, by the merges of the server or else by its age.
  static std::string GetLastAward() {
    // Merges come before age: 1 to 4 give Tip30 and 5 or more give Tip36, whatever the day.
    // Without merges the line is empty before day 7, and day 11, for example, gives Last2.
    const int merges = GetCombindCount(), day = GetOpenServerDays();
    if (merges) return L(merges >= 5 ? "Dream.Tip36" : "Dream.Tip30");
    return day >= 13 ? L("Dream.Last3") : day >= 10 ? L("Dream.Last2") : day >= 7 ? L("Dream.Last1") : "";
  }

  DreamCC* cc_ = DreamCC::Instance;
  Size full_;
  Point at_;
};
VIEW("DreamLuck", DreamLuckView);

// --- the store ---

class DreamStorePage : public SubView {
  struct Grades {
    const char* label;
    int low, high;
  };
  // Both ends of a range count. The box offers the ranges in this order and back_grade points into
  // it, so a range put in the middle shifts the later ones.
  static constexpr Grades kGrades[] = {{"40阶以下", 0, 40}, {"35阶以下", 0, 35}, {"30阶以下", 0, 30},
                                       {"25阶以下", 0, 25}, {"20阶以下", 0, 20}, {"15阶以下", 0, 15},
                                       {"10阶以下", 0, 10}, {"5阶以下", 0, 5},   {"1阶", 0, 1}};

  void InitSkin() override { config_tab = {{"dream_ui_cfg", 4}}; }
  void LoadCallBack(int, int) override {
    grid_ = New<HuntStoreView>(this, &cc_->GetStore(), 12, 5);
    grades_ = New<ComboBox>();
    Click("btnGrades", ON(OnClickGrades));
    Click("btnBack", ON(OnClickBack));
  }
  void ShowIndexCallBack(int) override {
    cc_->SendQueryStore();
    FlushPanel();
  }
  void FlushPanel() override {
    grid_->Flush();
    N("btnGrades").SetText(GetChoice().label);
  }

  static const Grades& GetChoice() { return kGrades[DreamCC::Instance->back_grade - 1]; }
  void OnClickGrades() {
    Value choices = Value::NewTable();
    for (const Grades& grades : kGrades) choices.Push({{"label", grades.label}});
    grades_->SetDataAndOpen(
        choices,
        [this](int index, const Value&) {
          cc_->back_grade = index;
          FlushPanel();
        },
        {}, cc_->back_grade, 160);
  }
  void OnClickBack() {
    // The range is copied before the question opens, so the answer sends just what the question
    // named, even if the choice changes in between.
    const auto [label, low, high] = GetChoice();
    if (cc_->GetStore().GetItems().empty()) return ErrorRemind(L("Dream.BackNone"));
    const int count = cc_->CountEquip(low, high);  // the server may take other items, too
    // A count of 0 still asks, in other words, and nothing is sent until the player agrees.
    ShowCommon(alert_, count ? L("Dream.AskBack", {label, count}) : L("Dream.AskBackAny", {label}),
               [this, low, high] { cc_->SendBackEquip(low, high); });
  }

  DreamCC* cc_ = DreamCC::Instance;
  Own<HuntStoreView> grid_;
  Own<ComboBox> grades_;
  Own<Alert> alert_;
};
VIEW("Dream#Store", DreamStorePage);

// --- exchange ---

VIEW("Dream#Exchange", SubTabView);

// One class serves four tabs: view_def tells which goods are listed. The upgrade line in DreamCC
// gives the rows and also does the exchange.
class DreamExchangeSubPage : public SubView {
  void InitSkin() override { config_tab = {{"dream_ui_cfg", 5}}; }
  void LoadCallBack(int, int) override {
    DreamCtrl::Instance->SetExchangeFlag(view_def->index);
    goods_ = New<PieceRows>(this);
    OnBagChange(ON(FlushPanel));
    OnRoleAttr({OBJ_ATTR::ACTOR_XUNBAO_POINT, OBJ_ATTR::ACTOR_CIRCLE}, ON(FlushPanel));
  }
  void FlushPanel() override {
    N("labPoints").SetText(RoleData::Instance->GetAttr(OBJ_ATTR::ACTOR_XUNBAO_POINT));
    std::vector<PieceRow> rows;
    // Each button keeps its own copy of the upgrade, because it is pressed long after the loop has
    // ended.
    for (const Upgrade& up : line_->GetNext(view_def->index))
      rows.push_back({.item = up.to,
                      .desc = Cost(up.price).GetText(),
                      .act = [this, up] { Exchange(up); },
                      .reminds = up.CanDo()});
    goods_->SetRows(std::move(rows));
  }
  // For materials the player chooses the amount.
  void Exchange(const Upgrade& up) {
    // Goods that can't be had also go to Do, which tells the reason. So the window for the amount
    // opens only for materials that can be exchanged right now.
    if (view_def->def_str != "Material" || !up.CanDo()) return line_->Do(up, false);
    TipApi::OpenQuickBuyItem({{"exchange",
                               {{"index", up.row},
                                {"nItemId", up.to->item_id},
                                {"count", up.to->num},
                                {"bind", up.to->is_bind},
                                {"consume", up.price}}}});
  }

  UpgradeLine* line_ = &DreamCC::Instance->GetExchange();
  Own<PieceRows> goods_;
};
VIEW("Dream#Exchange#Weapon", DreamExchangeSubPage);
VIEW("Dream#Exchange#Clothes", DreamExchangeSubPage);
VIEW("Dream#Exchange#Sex", DreamExchangeSubPage);
VIEW("Dream#Exchange#Material", DreamExchangeSubPage);

// --- rebate of the day ---

class DreamRebatePage : public RewardPage {
  void InitSkin() override { config_tab = {{"dream_ui_cfg", 6}}; }
  void LoadCallBack(int index, int loaded_times) override {
    RewardPage::LoadCallBack(index, loaded_times);
    records_ = CreateListView("phLog", "phLogCell", ClassOf<DrawLogRow>());
    records_->SetJumpDirection(ListView::Top);
  }
  void ShowIndexCallBack(int) override {
    // The local realm tells a new claim to the claimant alone, so the claims of others get here
    // only by asking.
    cc_->SendRebateRecord();
    FlushPanel();
  }
  void FlushPanel() override {
    RewardPage::FlushPanel();
    std::vector<std::string> texts;
    for (const auto& [name, times] : cc_->GetRebateRecord())
      texts.push_back(L("Dream.Tip24", {COLORSTR::BLUE3, name, times}));
    records_->SetDataList(texts);
    N("richCount")
        .ParseRichText(L("Dream.Tip26", {std::min(cc_->GetRebateCount(), DreamCC::GetRebateMaxCfg())}), 18);
  }

  DreamCC* cc_ = DreamCC::Instance;
  Own<ListView> records_;
};
VIEW("Dream#Rebate", DreamRebatePage);

// --- the ten greater treasures ---

class DreamZBPage : public SubView {
  static constexpr int kCells = DreamCmd::kChests, kSteps = 12;
  struct Cell : BaseRender {
    void CreateChildCallBack() override { cell = CreateItemCell("phItem"); }
    void OnFlush() override {
      cell->SetData(data);
      ShowMark(N("imgDone"), DreamCC::Instance->GetZBState(index));
    }
    bool CanSelect() const override { return false; }
    Own<ItemCell> cell;
  };

  void InitSkin() override { config_tab = {{"dream_ui_cfg", 7}}; }
  void LoadCallBack(int, int) override {
    cells_ = CreateCellGroup<Cell>(kCells, "phCell");
    std::vector<Node> places;
    for (const auto& cell : cells_) places.emplace_back(cell->GetView());
    lamp_ = New<HorseLamp>(places[0].GetParent(), places, ON(OnStopped), HorseLamp::Random, kSteps);
    Click("btnDo", ON(OnClickDo));
    Click("checkSkip", [this] { cc_->skips_light = N("checkSkip").As<XCheckBox>()->isSelected(); });
    TimerTxt("richTime", [this] {
      const double left = cc_->GetDreamActTime();
      return left > 0 ? L("Dream.Tip7", {TimeUtil::FormatSecond2Str(left)}) : "";
    });
  }
  void ShowIndexCallBack(int) override {
    N("checkSkip").As<XCheckBox>()->setSelected(cc_->skips_light);
    FlushPanel();
  }
  void OnFlush(const Value& t, int) override {
    if (t["result"]) {
      // The place becomes an index into cells_ when the light stops, so it is forced into the
      // range from 1 to their number. It is set before the start, so that OnStopped can clear it
      // even if the run ends at once.
      targetIndex_ = std::clamp(int(t["result"]["target"].Int()), 1, int(cells_.size()));
      lamp_->StartRun(targetIndex_, cc_->skips_light);
    }
    FlushPanel();
  }
  void FlushPanel() override {
    if (!targetIndex_) {  // hides the result until the light has stopped
      const Value awards = cc_->GetShowZBCfg()["awardLibs"];
      for (int i = 1; i <= kCells; ++i) cells_[size_t(i) - 1]->SetData(awards[i]);
    }
    const int count = cc_->GetZBCount();
    N("richDraws").ParseRichText(L("Dream.Tip34", {cc_->GetZBDreamCount()}), 18, COLOR3B::WHITE_1);
    N("richCount")
        .ParseRichText(L("Dream.Tip35", {GlobalFunc::GetColorStr(count > 0), count}), 18, COLOR3B::WHITE_1);
    N("btnDo").SetRemindFlag(count > 0);
  }
  // lamp_ is empty if the page closes before it has loaded. If the light still runs, its end is
  // played now. The realm gave the prize when it drew the place, so just the display is finished
  // here.
  void CloseCallBack() override {
    if (!lamp_) return;
    if (targetIndex_) OnStopped(targetIndex_);
    lamp_->Stop();
  }

  void OnClickDo() {
    if (targetIndex_) return;
    if (!cc_->GetZBCount()) return ErrorRemind(L("Dream.Tip33"));
    cc_->SendZB();
  }
  void OnStopped(int place) {
    // Cleared before the flush, which leaves the cells alone as long as a target is set.
    targetIndex_ = 0;
    FlushPanel();
    RenderUnit::flyIconToBag(cells_[size_t(place) - 1].get(), cc_->GetShowZBCfg()["awardLibs"][place]);
  }

  DreamCC* cc_ = DreamCC::Instance;
  std::vector<Own<Cell>> cells_;
  Own<HorseLamp> lamp_;
  int targetIndex_ = 0;  // where the light runs to
};
VIEW("Dream#ZB", DreamZBPage);
