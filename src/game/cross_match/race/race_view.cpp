// The point race: the page, the ranking, and the windows of the fight shown by the client.
#include "game/cross_match/race/auto_pk_manager.h"
#include "game/cross_match/team/teams_cc.h"
#include "ui/api.h"
#include "ui/cost/cost.h"
#include "ui/item/item_cell_holders.h"
#include "ui/media/avatar_manager.h"
#include "ui/people/rank_place.h"
#include "ui/rich_text/rich_text_util.h"
#include "ui/widget/role_display.h"
#include "ui/window/result_view.h"

static Value RaceCfg() { return Cfg("Cross3V3BattleCfg"); }

class CrossMatch3V3View : public ActWindow4 {
  void InitRes() override { texture_path_list = {"res/xui/cross_match_3v3.png"}; }
  // The knock-out while it runs.
  int GetDefaultSelect() override {
    const auto knock_out =
        std::ranges::find(tabbar_group, "Match3V3", [](const ViewDef* page) { return page->def_str; });
    // Without a running stage, or when the knock-out has no tab here, the usual choice of the base
    // class applies.
    if (!GetCurStageAndRound().stage || knock_out == tabbar_group.end())
      return ActWindow4::GetDefaultSelect();
    // Tabs count from 1: the second entry has offset 1 and gives 2.
    return int(knock_out - tabbar_group.begin()) + 1;
  }
};
VIEW("CrossMatch3V3", CrossMatch3V3View);

// Shows the teams around the own one in five cells and sends challenges and purchases. FlushPanel
// copies rankList into the cells and then settles the selection. The player's choice is kept as a
// name, not as an index, because each reply of the server rebuilds the list and may move the
// teams.
class CrossMatchPRPage : public SubView {
  struct DisplayCell : BaseRender {
    void CreateChildCallBack() override {
      role = New<RoleDisplay>(this, "phDisplay", RoleDisplay::Parts{RoleDisplay::Body, RoleDisplay::Weapon});
      constexpr int kHalo = 114;
      RenderUnit::CreateEffectNew(kHalo, N("grpHalo"), 1);
      N("grpHalo").SetVisible(false);
    }
    void OnFlush() override {
      // Cells beyond the end of the list get an empty value, which gives a null team here and
      // shows the label for an empty place.
      const auto team = data.As<PointRaceTeam>();
      N("grpInfo").SetVisible(bool(team));
      N("labEmpty").SetVisible(!team);
      role->GetView().SetVisible(bool(team));
      if (!team) return;
      role->Show({.body = team->body, .weapon = team->weapon});
      // The name is chosen by players, so its marks are removed before it goes into rich text,
      // where they would be read as formatting.
      N("richDesc")
          .ParseRichText(L("CrossMatch3V3.Tip1", {RichTextUtil::WithoutMarks(team->name), team->point}));
      N("labRank").SetText(team->rank ? std::to_string(team->rank) : "");
      N("labMy").SetVisible(team->isMy);
    }
    void OnSelectChange(bool selected) override { N("grpHalo").SetVisible(selected); }
    Own<RoleDisplay> role;
  };

  void InitSkin() override { config_tab = {{"point_race_skin", 1}}; }
  void LoadCallBack(int, int) override {
    constexpr int kTeams = 5;
    cellList_ = CreateCellGroup<DisplayCell>(kTeams, "phCell", ON(OnClickCell));
    N("labRace").SetText(L("CrossMatch3V3.Tip4"));
    Click("btnDo", ON(OnClickDo));
    Click("btnAdd", ON(OnClickAdd));
    Click("btnRank", ON(OnClickRank));
    Click("btnHelp", [] { RuleDescTipApi::Show(RaceCfg()["rule"]); });
    Click("btnAward", [] { OpenViewByDef("CrossMatch3V3Award"); });
    Click("btnShop", [] { OpenViewByDef("Shop#Honour"); });
  }
  void ShowIndexCallBack(int) override {
    // The reply flushes the page again. Until then, FlushPanel below shows the data of the last
    // one.
    cc_->SendQueryChallenge();
    chosen_.clear();
    FlushPanel();
  }
  void FlushPanel() override {
    N("richState")
        .ParseRichText(L(GetCurStageAndRound().stage ? "CrossMatch3V3.Tip6" : "CrossMatch3V3.Tip5"));
    const int left = cc_->challengeCount;
    N("richCount")
        .ParseRichText(
            L("CrossMatch3V3.Count", {GlobalFunc::GetColorStr(left > 0), left, RaceCfg()["maxTimes"]}));
    N("richRank")
        .ParseRichText(L("CrossMatch3V3.Tip2", {cc_->myRank ? std::to_string(cc_->myRank) : L("Rank.Tip1")}));
    N("richPoint").ParseRichText(L("CrossMatch3V3.Tip3", {cc_->myPoint}));
    // Goes over all cells, not over the list, so that a shorter list also clears the cells left
    // from a longer one.
    for (size_t i = 0; i < cellList_.size(); ++i)
      cellList_[i]->SetData(i < cc_->rankList.size() ? Value(cc_->rankList[i]) : Value());
    // A chosen team that moved from cell 2 to cell 4 is selected in cell 4. If it has left the
    // list, FindTeam gives 0 and the usual team is taken.
    const int index = chosen_.empty() ? lastSelectIndex_ : FindTeam(chosen_);
    Select(CanChallenge(index) ? index : GetUsualIndex());
  }

  // --- choice of a team ---
  // As the page shows it. The list may have changed since.
  std::shared_ptr<PointRaceTeam> GetShown(int index) const {
    return index >= 1 && size_t(index) <= cellList_.size()
               ? cellList_[size_t(index) - 1]->GetData().As<PointRaceTeam>()
               : nullptr;
  }
  // Looks in the newest list, but only as far as there are cells. The pointer is good only until
  // the next reply rebuilds rankList, so fetch it again instead of keeping it.
  const PointRaceTeam* GetTeam(int index) const {
    return index >= 1 && size_t(index) <= std::min(cc_->rankList.size(), cellList_.size())
               ? cc_->rankList[size_t(index) - 1].get()
               : nullptr;
  }
  int FindTeam(const std::string& name) const {  // 0: none; teams of other servers may have the same name
    // The selected place is tried first because of equal names: with A, B, A and the third
    // selected, a plain search would give 1.
    const PointRaceTeam* selected = GetTeam(lastSelectIndex_);
    if (selected && selected->name == name) return lastSelectIndex_;
    const auto found = std::ranges::find(cc_->rankList, name, [](const auto& team) { return team->name; });
    return found == cc_->rankList.end() ? 0 : int(found - cc_->rankList.begin()) + 1;
  }
  // False also for index 0 and for an empty cell, so callers need no test of their own.
  bool CanChallenge(int index) const {
    const auto team = GetShown(index);
    return team && !team->isMy;
  }
  int GetUsualIndex() const {  // the team just below the own one
    const auto own = std::ranges::find_if(cc_->rankList, [](const auto& team) { return team->isMy; });
    // An offset from 0 becomes the index after it from 1: the own team in the third cell has
    // offset 2, which gives 4. Without the own team in the list, the first cell is tried.
    const int next = own == cc_->rankList.end() ? 1 : int(own - cc_->rankList.begin()) + 2;
    // When the own team is the last one, the choice falls back to 1. If that can't be challenged
    // either, Select turns it into 0.
    return CanChallenge(next) ? next : 1;
  }
  void Select(int index) {
    lastSelectIndex_ = CanChallenge(index) ? index : 0;
    for (const auto& cell : cellList_) cell->SetSelect(cell->GetIndex() == lastSelectIndex_);
    const auto team = GetShown(lastSelectIndex_);
    // Follows the name of the team and not the cell, so it also changes when another team moves
    // into the selected place.
    N("btnDo").SetMeaning(team ? int64_t(std::hash<std::string>()(team->name)) : 0);
  }
  void OnClickCell(int index) {
    if (!CanChallenge(index)) return;
    // CanChallenge has already ruled out a cell without a team, so the pointer isn't null here.
    chosen_ = GetShown(index)->name;
    Select(index);
  }

  // --- a challenge ---
  void OnClickDo() {
    constexpr int kFull = 3;
    // Takes the team that the player sees, even if rankList has changed since. From here on only
    // its name is passed along.
    const auto team = GetShown(lastSelectIndex_);
    if (!team) return FloatingTopRightText(L("CrossMatch3V3.Tip9"));
    // A full team is sent without a question; a smaller one must be confirmed first.
    if (CrossMatchTeamCC::Instance->GetMyTeamCount() >= kFull) return Challenge(team->name);
    ShowCommon(
        size_alert_, L("CrossMatch3V3.FewMembers"), [this, name = team->name] { Challenge(name); },
        Alert::CMPointRace);
  }
  // The server knows a team by its rank, which may change while a question is open.
  void Challenge(const std::string& name) {
    // Looks the team up again at the moment of sending. If it rose from rank 12 to 10 while the
    // question was open, 10 is sent; if it is gone, a text says so.
    const auto send = [this, name] {
      const PointRaceTeam* team = GetTeam(FindTeam(name));
      team ? cc_->SendChallenge(team->rank) : FloatingTopRightText(L("CrossMatch3V3.Tip9"));
    };
    const PointRaceTeam* team = GetTeam(FindTeam(name));
    // A smaller number is a better rank: with the own rank 8, a team at 12 raises the question and
    // one at 5 doesn't. A missing team goes straight to `send`, which reports it.
    if (!team || !cc_->myRank || team->rank <= cc_->myRank) return send();
    ShowCommon(lower_alert_, L("CrossMatch3V3.Tip10"), send, Alert::CMPointLower);
  }
  void OnClickAdd() {
    const Value price = RaceCfg()["needZs"];
    const int64_t most = RaceCfg()["maxBuyTimes"].Int();
    // The purchase is requested only in the callback of the payment. The price is copied into the
    // lambda because the answer comes after this method has returned.
    Alert* alert = ShowCommon(buy_alert_, L("CrossMatch3V3.Tip14", {price}), [this, price] {
      Cost::OfDiamonds(price).Send([this] { cc_->SendBuyChallenge(); });
    });
    // ShowCommon may return no alert, and then there is nothing to add the line to.
    if (alert)
      alert->SetAdditionStr(L("CrossMatch3V3.Tip15", {cc_->challengeBuyCount, most}),
                            AlertAdditionPos::Bottom, COLOR3B::GREEN);
  }
  void OnClickRank() {
    constexpr int kThursday = 4;  // the last day before the knock-out
    // Only asks for the list. The window is opened by OnChallengeRank when the reply arrives.
    if (TimeUtil::GetCalendar(GetServerTime()).wday <= kThursday) return cc_->SendQueryRank();
    FloatingTopRightText(L("CrossMatch3V3.InFinals"));
  }

  CrossMatch3V3CC* const cc_ = CrossMatch3V3CC::Instance;
  std::vector<Own<DisplayCell>> cellList_;
  int lastSelectIndex_ = 0;  // 0: none
  std::string chosen_;       // name of the team that the player has selected since the page opened
  Own<Alert> size_alert_, lower_alert_, buy_alert_;
};
VIEW("CrossMatch3V3#PointRace", CrossMatchPRPage);

// --- the ranking ---

class Cross3V3PRRankView : public PopupView {
  struct Cell : BaseRender {
    void OnFlush() override {
      auto write = [&](const char* label, const Value& number) {
        // Rows of places without a team carry neither number, and stay blank instead of showing 0.
        N(label).SetText(number.Int() > 0 ? number.Str() : "");
      };
      ShowRankPlace(*this, int(data["rank"].Int()));
      N("labName").SetText(data["name"].Str());
      write("labCount", data["count"]);
      write("labPoint", data["point"]);
    }
    Node CreateSelectEffect() override { return {}; }
  };

  void InitSkin() override { config_tab = {{"point_race_skin", 2}}; }
  void LoadCallBack(int, int) override {
    list_ = CreateListView("phList", "phCell", ClassOf<Cell>());
    list_->SetJumpDirection(ListView::Top);
    N("labDesc").SetText(L("CrossMatch3V3.Tip20"));
  }
  void FlushPanel() override {
    CrossMatch3V3CC& cc = *CrossMatch3V3CC::Instance;
    // Shows the list of the last reply, if there is one. Otherwise it is requested, and
    // OnChallengeRank opens this window again with the data.
    cc.challengeRank ? list_->SetDataList(cc.challengeRank) : cc.SendQueryRank();
    N("labMyRank").SetText(L("CrossMatch3V3.Tip21", {cc.myTeamInfo.point}));
    N("labMyPoint")
        .SetText(L("CrossMatch3V3.Tip22",
                   {cc.myTeamInfo.rank ? std::to_string(cc.myTeamInfo.rank) : L("Rank.Tip1")}));
  }
  Own<ListView> list_;
};
VIEW("Cross3V3PRRankView", Cross3V3PRRankView);

// --- the fight ---

// Everything else is hidden during the fight. The parts of this window are at the edges of the screen.
class CrossMatch3V3PROptView : public BaseView {
  static constexpr int kHeads = 3;  // of each side

  void InitSkin() override {
    config_tab = {{"point_race_skin", 3}};
    // Modal, but with a clear background, so that the fight stays visible behind it.
    is_modal = true;
    background_opacity = 0;
  }
  void LoadCallBack(int, int) override {
    time_ = CreateNumText("phTime", ResPath::GetCrossMatch3V3("kf_num_"));
    time_->SetGravity(NumberBarGravity::Center);
    Click("btnPass", ON(OnOut));
    Bind(RenderUnit::EventResize, ON(Stretch));
    Stretch();
  }
  void ShowIndexCallBack(int) override {
    countDownSecond_ = 3;
    time_->SetNumber(countDownSecond_);
    Node(time_->GetView()).SetVisible(true);
    // The window may be shown again while it still counts. Without this, two timers would count
    // down at double speed.
    CancelQuest(timer_);
    timer_ = AddRunQuest(ON(UpdateTime), 1);
    // Repeated, because pets and heroes may still enter the scene during the fight, and hiding
    // them once would miss those.
    if (!hide_timer_) hide_timer_ = AddRunQuest([] { CrossMatch3V3CC::ShowCompanions(false); }, 0.1);
    FlushPanel();
  }
  void CloseCallBack() override {
    CancelQuest(timer_);
    CancelQuest(hide_timer_);
  }
  void FlushPanel() override {
    const auto& result = CrossMatch3V3CC::Instance->challengeResult;
    ShowTeam(1, result.myTeam, "richLeft", "CrossMatch3V3.Tip16");
    ShowTeam(2, result.otherTeam, "richRight", "CrossMatch3V3.Tip17");
  }
  void ShowTeam(int side, const std::vector<PointRaceFighter>& team, const char* title, const char* text) {
    // Tells the full size of the team, while heads are shown for the first three only.
    N(title).ParseRichText(L(text, {team.size()}), 18, COLOR3B::TU2);
    for (int i = 1; i <= kHeads; ++i) {
      const std::string place = std::to_string(side) + "_" + std::to_string(i);
      const bool is_there = size_t(i) <= team.size();
      N("grp" + place).SetVisible(is_there);
      if (!is_there) continue;
      const PointRaceFighter& fighter = team[size_t(i) - 1];
      N("labName" + place).SetText(fighter.name);
      // The last digit of the job picks the picture: 23 gives 3. A last digit of 0 gives 1.
      N("imgHead" + place)
          .SetImage(
              ResPath::GetRoleHead(Format("small_%d_%d", {std::max(fighter.job % 10, 1), fighter.sex})));
    }
  }
  void Stretch() {
    const Size all = N("grpAll").GetContentSize();
    // Half of what the screen has beyond the layout: 1400 against 1200 moves the right group by
    // 100 and the left one by -100. A smaller screen gives negative values, which move the groups
    // inwards.
    const float right = (GlobalData::screen_w - all.width) / 2, up = (GlobalData::screen_h - all.height) / 2;
    for (auto [group, x, y] : {std::tuple("grpLeft", -right, up),
                               {"grpRight", right, up},
                               {"grpCenter", 0.f, up},
                               {"grpBottom", right, -up}}) {
      Node node = N(group);
      // Kept from the first run only. Later runs start from the layout again; otherwise each
      // resize would add its shift to the one before.
      if (!places_.contains(group)) places_[group] = node.GetPosition();
      node.SetPosition(places_[group].x + x, places_[group].y + y);
    }
  }
  void UpdateTime() {
    // Shows 3, 2 and 1 for a second each. The third tick reaches 0, hides the number and starts
    // the fight.
    if (--countDownSecond_ > 0) return time_->SetNumber(countDownSecond_);
    CancelQuest(timer_);
    Node(time_->GetView()).SetVisible(false);
    AutoPKManager::Instance->Start();
  }
  void OnOut() {
    // Removes the fighters first, so that the fight can't reach its own end and call EndPointRace
    // as well. It closes this window too.
    CrossMatch3V3CC::Instance->ClosePointRace();
    CrossMatch3V3CC::Instance->EndPointRace();
  }

  Own<NumberBar> time_;
  std::map<std::string, Point> places_;  // positions of the parts in the layout
  int countDownSecond_ = 0, timer_ = 0, hide_timer_ = 0;
};
VIEW("CrossMatch3V3PROpt", CrossMatch3V3PROptView);

// --- the result ---

class PointRaceResultView : public VictoryView {
 protected:
  // The layout picks the skin: 4 for a victory, 5 for a defeat.
  explicit PointRaceResultView(int layout) : layout_(layout) {}
  void InitSkin() override { config_tab = {{"point_race_skin", layout_}}; }
  void LoadCallBack(int, int) override {
    awardList = CreateItemListView("phList", ClassOf<ItemCellName>());
    awardList->SetCenter(true, 20);
  }
  std::vector<ResultBtn> GetBtnListData() override {
    return {{.text = L("Dungeon.Out"), .call = Tie([this] { cc->LeavePointRace(); })},
            {.text = L("CrossMatch3V3.Again"), .call = Tie(ON(ComeBack))}};
  }
  void ShowIndexCallBack(int) override {
    constexpr int kStays = 9, kAgain = 2;
    // kAgain matches the place of the second button in GetBtnListData, so keep the two in step.
    SetAutoClose(kStays, kAgain);
    FlushPanel();
  }
  // After one of the buttons this call finds has_ended_ cleared and does nothing, so the exit
  // isn't requested twice.
  void CloseCallBack() override { cc->LeavePointRace(); }  // the only way out of the arena

  CrossMatch3V3CC* const cc = CrossMatch3V3CC::Instance;

 private:
  void ComeBack() {
    cc->LeavePointRace();
    // The page isn't opened at once but registered for the time when all windows are closed.
    ViewManager::Instance->AddOpenWhenCloseAllView("CrossMatch3V3#PointRace");
  }
  const int layout_;
};

class Cross3V3PRWinView : public PointRaceResultView {
 public:
  Cross3V3PRWinView() : PointRaceResultView(4) {}

 private:
  void LoadCallBack(int index, int loaded_times) override {
    // Creates awardList, which FlushPanel fills, so it can't be left out.
    PointRaceResultView::LoadCallBack(index, loaded_times);
    change_ = CreateNumText("phChange", ResPath::GetCommonNum2("zjm_boss_num_"));
    change_->SetGravity(NumberBarGravity::Center);
  }
  void FlushPanel() override {
    // The ranks come from the kStanding message and not from challengeResult, so this shows what
    // has arrived by now.
    change_->SetNumber(std::max(cc->myRankChange, 0));
    N("richDesc")
        .ParseRichText(L("CrossMatch3V3.Tip18",
                         {RichTextUtil::WithoutMarks(cc->myTeamInfo.name), cc->myRank, cc->myTopRank}),
                       20);
    awardList->SetData(RaceCfg()["winAwards"]);
  }
  Own<NumberBar> change_;
};
VIEW("Cross3V3PRWinView", Cross3V3PRWinView);

class Cross3V3PRFailView : public PointRaceResultView {
 public:
  Cross3V3PRFailView() : PointRaceResultView(5) {}

 private:
  void FlushPanel() override {
    N("imgBg").SetGrey();
    // A plain label doesn't read marks, so the name can be set as it is.
    N("labName").SetText(cc->myTeamInfo.name);
    N("richDesc").ParseRichText(L("CrossMatch3V3.Tip19", {cc->myRank}), 20);
    awardList->SetData(RaceCfg()["lostAwards"]);
  }
};
VIEW("Cross3V3PRFailView", Cross3V3PRFailView);
