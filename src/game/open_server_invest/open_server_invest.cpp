// Investments of a new server: each is bought once and pays for the equipment that the role comes to wear in its line. They are sold
// until the first merge, and kept until all is claimed.
#include "feature.h"
#include "game/open_server_invest/commands.h"
#include "game/shen_wei/api.h"
#include "ui/equip/equip_line.h"
#include "ui/handlers.h"
#include "ui/reward/reward_row.h"
#include "ui/rich_text/rich_text_util.h"

// Each tier has two offers: a plan, which is bought, and its grades, which are claimed. The
// messages only fill list_ and record_; whether a tier is bought, shown or claimable is worked out
// from list_, the config and the worn pieces. After each change of list_, the conditions, the
// offers and the red dot have to be brought up to date.
class OpenServerInvestCC : public BaseProtocol, public CondObject {
  SINGLETON(OpenServerInvestCC)

  void Init() override {
    BaseProtocol::Init();
    // Tiers count from 1 and are pushed in order, so tier t lies at index t - 1 in both vectors.
    // GetPlan() relies on this.
    for (int tier = 1; tier <= GetCount(); ++tier) {
      plans_.push_back(New<Offer>(DescribePlan(tier)));
      grades_.push_back(New<Offer>(DescribeGrades(tier)));
    }
    GameCondMgr::Instance->ResgisterCheckFunc(
        "OpenServerInvest", Tie([this](const Value& tier) { return IsShown(int(tier.Int())); }));
    // This object answers the condition itself, through CheckAwardToGet().
    GameCondMgr::Instance->AddCondType("CondAward1", "HasAwardToGet", Box(this));
    // The open days and the merges decide in IsShown() whether a plan is sold, and they change
    // without a message of this module.
    Bind({OtherEventType::OPEN_DAY_CHANGE, OtherEventType::COMBINED_COUNT_CHANGE}, ON(CheckTabs));
    Bind(EquipLine::WORN_CHANGE, ON(OnEquipUpdate));
    // A red dot until the player has seen the window.
    RegistRemind("OpenServerInvestRemind", "OpenServerInvest", [] { return 1; });
  }

  static Value GetCfg(int tier) { return Cfg("OpenInvestConfig")["InvestLists"][tier]; }
  static int GetCount() { return int(Cfg("OpenInvestConfig")["InvestLists"].Count()); }
  static std::string GetName(int tier) { return Cfg("OpenInvestConfig")["nameList"][tier].Str(); }
  // Returns 0 if the view belongs to no tier.
  static int FindTier(const std::string& view) {
    for (int tier = 1; tier <= GetCount(); ++tier)
      if (view == GetView(tier)) return tier;
    return 0;
  }
  // The quests of the lines follow each other from WingPieces on: tier 1 asks for WingPieces, tier
  // 3 for WingPieces + 2. The order of the tiers in the config must match.
  static int64_t GetValue(int tier, int64_t level) {  // worn pieces of at least that stage
    return ShenWeiQuest::Get(ShenWeiQuest::WingPieces + tier - 1, level);
  }

  // The tier must lie between 1 and GetCount(), as the index is not checked.
  Offer* GetPlan(int tier) const { return plans_[size_t(tier) - 1].get(); }
  // Before the first answer of the server this creates an empty list, so the reference is valid at
  // once.
  const std::vector<std::string>& GetRecord(int tier) { return record_[tier]; }
  bool HasAnyAward() const {
    return std::ranges::any_of(grades_, [](const auto& offer) { return offer->HasAward(); });
  }
  // True while any plan is shown, even if no award can be claimed at the moment.
  bool CheckAwardToGet() override {
    for (int tier = 1; tier <= GetCount(); ++tier)
      if (IsShown(tier)) return true;
    return false;
  }
  // The answer comes later as kBuyers and refreshes the page.
  void SendGetRecord(int tier) { SendProto(InvestCmd::kAskBuyers, tier); }

 private:
  // Both conditions rest on IsShown(), so they are checked together.
  void CheckTabs() {
    CheckCondType("OpenServerInvest");
    CheckCondType("HasAwardToGet");
  }
  void RegisterAllProtocols() override {
    RegisterProtocol(InvestCmd::kAll, [this](const List<InvestCmd::Bought>& all) {
      list_.clear();
      // The entry is created even if nothing was claimed. Its mere presence means that the tier
      // was bought.
      for (const auto& [tier, claimed] : all) list_[tier].insert(claimed.begin(), claimed.end());
      CheckTabs();
      OnChange();
    });
    RegisterProtocol(InvestCmd::kClaimed, [this](int tier, int grade) {
      list_[tier].insert(grade);
      // Claiming the last grade ends the plan, but the condition of its tab is not checked here.
      // That happens when the window is opened next, or in CheckTabs().
      CheckCondType("HasAwardToGet");
      OnDone();
    });
    RegisterProtocol(InvestCmd::kBuyers, [this](int tier, const List<std::string>& names) {
      record_[tier] = std::vector(names.begin(), names.end());
      // A tier without config has no page to refresh.
      if (GetCfg(tier)) FlushOpenByDef(GetView(tier));
    });
    RegisterProtocol(InvestCmd::kBought, [this](int tier) {
      // Creates the entry, which marks the tier as bought with no grade claimed.
      list_[tier].clear();
      CheckTabs();  // a payment may arrive after the merge
      OnDone();
    });
  }

  // The order is that of the tiers. The names of views and reminders are built from these keys, so
  // they must agree with the VIEW at the end. A tier out of range gives an empty key.
  static std::string GetKey(int tier) {
    constexpr const char* kKeys[] = {"Wing", "Dragon", "Tiger", "Bird", "Turtle"};
    return tier >= 1 && size_t(tier) <= std::size(kKeys) ? kKeys[tier - 1] : "";
  }
  static std::string GetView(int tier) { return "OpenServerInvest#" + GetKey(tier); }

  Offer::Config DescribePlan(int tier) {
    // The plan itself is the only row, so callers always use row 1.
    return {.rows = [tier] { return Value::List({GetCfg(tier)}); },
            .state = [this, tier](int) { return IsBought(tier) ? REWARD_STATE::GOT : REWARD_STATE::NOT; },
            .claim = [](int) {},
            .price =
                [tier](int) {
                  // Plans may cost the same, so the type is needed besides the price to tell which
                  // one is paid.
                  return Offer::Price{GetCfg(tier)["needZs"].Int(), int(GetCfg(tier)["drawType"].Int())};
                },
            .button = [](int) { return "投资%dRMB"; }};
  }
  Offer::Config DescribeGrades(int tier) {
    return {
        .rows = [tier] { return GetCfg(tier)["allGrade"]; },
        .state = [this, tier](int grade) { return GetState(tier, grade); },
        .claim = [this, tier](int grade) { SendProto(InvestCmd::kClaim, tier, GetNumber(tier, grade)); },
        .title =
            [tier](int grade) {
              const Value row = GetCfg(tier)["allGrade"][grade];
              return Format(Cfg("OpenInvestConfig")["requireStr"].Str(), {row["needCount"], row["needLev"]});
            },
        .go = [](int) { ErrorRemind("领取条件不足"); },
        .button = [](int) { return L("Common.LingQu"); },
        .views = {GetView(tier)},
        .remind = "OpenServerInvest" + GetKey(tier)};
  }

  // The number is the index of the row if the config gives one, else its position: row 2 without
  // an index is grade 2. list_ holds these numbers, not positions.
  static int GetNumber(int tier, int grade) {  // in messages
    return int(GetCfg(tier)["allGrade"][grade]["index"].Int(grade));
  }
  bool IsBought(int tier) const { return list_.contains(tier); }
  REWARD_STATE GetState(int tier, int grade) const {
    if (!IsBought(tier)) return REWARD_STATE::LATER;
    // Tested before the pieces, so a claimed grade stays GOT when they are taken off.
    if (list_.at(tier).contains(GetNumber(tier, grade))) return REWARD_STATE::GOT;
    const Value row = GetCfg(tier)["allGrade"][grade];
    // With needCount 2 and needLev 3, worn pieces of stages 2, 3 and 4 give 2 that count, so the
    // grade is ABLE.
    return GetValue(tier, row["needLev"].Int()) >= row["needCount"].Int() ? REWARD_STATE::ABLE
                                                                          : REWARD_STATE::NOT;
  }
  bool IsShown(int tier) const {
    if (!GetCfg(tier)) return false;
    // A bought plan no longer depends on day or merge. With 5 grades it is shown up to 4 claims
    // and goes with the fifth.
    if (IsBought(tier)) return list_.at(tier).size() < size_t(GetCfg(tier)["allGrade"].Count());
    return GetCombindCount() < 1 && GetCfg(tier)["openDay"].Int() <= GetOpenServerDays();
  }
  // The red dot for new investments goes out once the window was seen, and returns for awards.
  void OnEquipUpdate() {
    // The offers must be refreshed first, as HasAnyAward() asks them.
    for (auto& offer : grades_) offer->OnChange();
    const bool has_now = HasAnyAward();
    // The dot is touched only if the answer changed: it returns with the first award and goes out
    // after the last. Otherwise a dot that nobody has seen yet stays as it is.
    if (std::exchange(has_award_, has_now) != has_now) SetHasReminded("OpenServerInvestRemind", !has_now);
  }
  void OnChange() {
    for (auto& plan : plans_) plan->OnChange();
    OnEquipUpdate();
  }
  void OnDone() {  // something was bought or claimed
    OnChange();
    // Set even if has_award_ did not change, so buying a plan without an award puts the dot out.
    // OnChange() must run before, as it updates has_award_.
    SetHasReminded("OpenServerInvestRemind", !has_award_);
  }

  std::map<int, std::set<int>> list_;               // the claimed grades of each tier that was bought
  std::map<int, std::vector<std::string>> record_;  // names of the buyers
  std::vector<Own<Offer>> plans_, grades_;
  bool has_award_ = false;
};

class OpenServerInvestCtrl : public HandlersCtrl<OpenServerInvestCtrl, OpenServerInvestCC> {
  SINGLETON(OpenServerInvestCtrl)
};
MODULE(OpenServerInvestCtrl);

class OpenServerInvestView : public ActWindow {
  int GetDefaultSelect() override { return GetFirstToDo(); }
  std::string GetTabbarRes(int tier) const override { return OpenServerInvestCC::GetCfg(tier)["name"].Str(); }
  void OpenCallBack() override {
    CheckCondType("OpenServerInvest", true);  // a finished plan must not be the first page
    CheckCondType("HasAwardToGet");
    // Opening the window counts as seen only if no award is waiting; otherwise the dot stays.
    if (!OpenServerInvestCC::Instance->HasAnyAward()) SetHasReminded("OpenServerInvestRemind");
  }
};
VIEW("OpenServerInvest", OpenServerInvestView);

class OpenServerInvestPage : public RewardPage {
  struct Cell : RewardRow {
    void OnFlush() override {
      RewardRow::OnFlush();
      // The row knows only its offer. The view given in DescribeGrades() leads back to the tier.
      const int tier = OpenServerInvestCC::FindTier(GetOffer()->GetConfig().views[0]);
      const int64_t need = GetCfg()["needCount"].Int(),
                    have = OpenServerInvestCC::GetValue(tier, GetCfg()["needLev"].Int());
      N("richCount")
          .ParseRichText(
              Format(Cfg("OpenInvestConfig")["requireStr2"].Str(),
                     {OpenServerInvestCC::GetName(tier), GlobalFunc::GetColorStr(have >= need), have, need}));
    }
  };
  struct RecordCell : BaseRender {
    // As high as its text, as long names need a second line.
    void OnFlush() override {
      const Node line = N("richLine");
      line.ParseRichText(
          L("OpenServerInvest.Tip8", {COLORSTR::BLUE3, RichTextUtil::WithoutMarks(data["name"].Str()),
                                      OpenServerInvestCC::GetName(int(data["type"].Int()))}),
          18, COLOR3B::WHITE_1);
      auto& text = *line.As<XRichText>();
      // The height is known only after the layout, and the cell needs it right away.
      text.layoutNow();
      const float height = text.getLayoutSize().height;
      SetContentSize(view->getContentSize().width, height);
      // The line hangs from the top edge of the cell, so it moves up with the height.
      line.SetPosition(0, height);
    }
    bool CanSelect() const override { return false; }
  };

  void InitSkin() override { config_tab = {{"open_server_invest_ui_cfg", 1}}; }
  RenderClass GetRender() const override { return ClassOf<Cell>(); }
  void LoadCallBack(int index, int loaded_times) override {
    // One class serves all five views, and the key of the view tells the tier. It must be set
    // before GetPlan() is used, which does not accept 0.
    tier_ = OpenServerInvestCC::FindTier(view_def->GetKeys());
    RewardPage::LoadCallBack(index, loaded_times);
    buyers_ = CreateListView("phRecord", "phRecordCell", ClassOf<RecordCell>());
    buyers_->SetItemsInterval(2);
    Click("btnDo", [this] { OpenServerInvestCC::Instance->GetPlan(tier_)->Press(1); });
  }
  void ShowIndexCallBack(int index) override {
    // Asked each time the page is shown. Until the answer comes, the page shows the names it
    // already has.
    OpenServerInvestCC::Instance->SendGetRecord(tier_);
    RewardPage::ShowIndexCallBack(index);
  }
  void FlushPanel() override {
    RewardPage::FlushPanel();
    Offer* plan = OpenServerInvestCC::Instance->GetPlan(tier_);
    // After the purchase the button keeps its text but is disabled.
    SetBtn("btnDo", plan->GetButton(1), plan->State(1) == REWARD_STATE::NOT);
    Value names = Value::NewTable();
    for (const std::string& name : OpenServerInvestCC::Instance->GetRecord(tier_))
      names.Push({{"name", name}, {"type", tier_}});
    buyers_->SetDataList(names);
  }

  int tier_ = 0;
  Own<ListView> buyers_;
};
VIEW(
    "OpenServerInvest#Wing OpenServerInvest#Dragon OpenServerInvest#Tiger OpenServerInvest#Bird "
    "OpenServerInvest#Turtle",
    OpenServerInvestPage);
