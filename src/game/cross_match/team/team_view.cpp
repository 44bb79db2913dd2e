// Team pages in the windows of both arenas, and the window with requests to join.
#include "game/chat/api.h"
#include "game/cross_match/team/teams_cc.h"
#include "ui/cost/cost.h"
#include "ui/people/person_row.h"
#include "ui/rich_text/rich_text_util.h"
#include "ui/widget/role_display.h"

// Frame around the list of all teams and the page of the own team. CC is the team class of an
// arena, so each arena gets its own set of pages from the same code.
template <class CC>
class TeamPageOf : public SubTabView {
  enum { kAll = 1, kMine };

  void OpenCallBack() override { CC::Instance->SendGetAllTeam(); }
  // Players with a team start on its page, others on the list where they can find one.
  int GetDefaultSelect() override { return CC::Instance->HasTeam() ? kMine : kAll; }
  float GetTabbarX() const override { return 92; }  // where its pages begin in an ActWindow4
  void FlushPanel() override {
    const bool has_team = CC::Instance->HasTeam();
    const std::string page = CC::Instance->GetConfig().page;
    tabbar->SetToggleVisible(kMine, has_team);
    // Hiding the tab does not close its page, so a player who loses the team while looking at it
    // is moved to the list.
    if (!has_team && IsOpenByDef(page + "#MyTeam")) OpenViewByDef(page + "#AllTeam");
  }
};
VIEW("CrossMatch3V3#Team", TeamPageOf<CrossMatchTeamCC>);
VIEW("Cross5V5#Team", TeamPageOf<Cross5V5TeamCC>);

// --- all teams ---

template <class CC>
class AllTeamsPageOf : public SubView {
  struct Cell : PersonRow {
    void CreateChildCallBack() override {
      Click("btnDo", [this] {
        // The cast holds because FlushPanel fills this list from GetOtherTeams, which has only
        // ArenaTeamVo.
        const auto& team = static_cast<const ArenaTeamVo&>(*person);
        // Reasons that need no server come first, and each refusal shows its own notice. SendJoin
        // may still refuse with a notice of its own, so the confirmation depends on its result.
        // The arena of five has no text for it and stays silent.
        if (const std::string why = CC::Instance->WhyNotJoin(); !why.empty()) return ErrorRemind(why);
        if (team.people >= CC::Instance->GetMost()) return ErrorRemind(L("CrossMatchTeam.Tip19"));
        const std::string& has_asked = CC::Instance->GetConfig().has_asked;
        if (CC::Instance->SendJoin(team.role_id) && !has_asked.empty())
          ErrorRemind(L(has_asked, {RichTextUtil::WithoutMarks(team.name)}));
      });
    }
    void OnFlush() override {
      if (!person) return;
      const auto& team = static_cast<const ArenaTeamVo&>(*person);
      PersonRow::OnFlush();
      N("labCount").SetText(Format("%d/%d", {team.people, CC::Instance->GetMost()}));
      N("labScore").SetText(CC::Instance->GetScoreText(team));
      // The layouts of the arenas differ, so the label is looked for before it is used.
      if (Has("labRate")) N("labRate").SetText(std::to_string(team.rate) + "%");
    }
  };

  void InitSkin() override { config_tab = {{"cross_match_team_skin", CC::kAllLayout}}; }
  void LoadCallBack(int, int) override {
    list_ = CreateListView("phList", "phCell", ClassOf<Cell>());
    if constexpr (std::is_same_v<CC, Cross5V5TeamCC>) list_->SetJumpDirection(ListView::Top);
    Click("btnRefresh", ON(OnRefresh));
    Click("btnCreate", ON(OnCreate));
  }
  void ShowIndexCallBack(int) override {
    // Called at once, so that the button is right before the timer first fires. The check of
    // timer_ keeps repeated calls from starting a second one.
    Count();
    if (!timer_) timer_ = AddRunQuest(ON(Count), 1);
    FlushPanel();
  }
  void CloseCallBack() override { CancelQuest(timer_); }
  void FlushPanel() override {
    const auto teams = cc_->GetOtherTeams();
    N("labNone").SetVisible(teams.empty());
    list_->SetDataList(teams);
  }

  // Limits how often the list is requested. refresh_after_ starts at 0, so the first press needs
  // no wait.
  void OnRefresh() {
    constexpr double kPause = 5;
    if (Status::NowTime < refresh_after_) return;
    refresh_after_ = Status::NowTime + kPause;
    cc_->SendGetAllTeam();
    Count();
  }
  void Count() {
    // Rounded up, so that 3.2 seconds left show as 4, and the button is enabled only when
    // OnRefresh would accept a press.
    const int left = int(std::ceil(refresh_after_ - Status::NowTime));
    SetBtn("btnRefresh", L("CrossMatchTeam.Tip1") + (left > 0 ? L("CrossMatchTeam.Tip2", {left}) : ""),
           left <= 0);
  }
  void OnCreate() {
    if (cc_->HasTeam()) return ErrorRemind(L("CrossMatchTeam.Tip3"));
    // Read once and captured by value, so that the player pays the price named in the question.
    const int price = cc_->GetPrice();
    Alert* ask = ShowCommon(alert_, L("CrossMatchTeam.Tip4", {price}),
                            [this, price] { Cost::OfDiamonds(price).Send([this] { cc_->SendCreate(); }); });
    // A closed stage does not prevent founding a team, it only adds a remark to the question.
    // ShowCommon can return null, hence the check.
    if (ask && !cc_->WhyNotJoin().empty()) ask->SetAdditionStr(L("CrossMatchTeam.TooLate"));
  }

  CC* const cc_ = CC::Instance;
  Own<ListView> list_;
  Own<Alert> alert_;
  double refresh_after_ = 0;
  int timer_ = 0;
};
VIEW("CrossMatch3V3#Team#AllTeam", AllTeamsPageOf<CrossMatchTeamCC>);
VIEW("Cross5V5#Team#AllTeam", AllTeamsPageOf<Cross5V5TeamCC>);

// --- the own team ---

template <class CC>
class MyTeamPageOf : public SubView {
  // A member, or a free place.
  struct Cell : PersonRow {
    void CreateChildCallBack() override {
      role_ = New<RoleDisplay>(this, "phRole", RoleDisplay::Parts{RoleDisplay::Body, RoleDisplay::Weapon});
      AddClickEventListener(ON(OnPress));
    }
    void OnFlush() override {
      // Cells without a person are free places. They return early, since everything after that
      // reads the member.
      const bool is_free = !person;
      role_->GetView().SetVisible(!is_free);
      N("grpInfo").SetVisible(!is_free);
      N("grpFree").SetVisible(is_free);
      if (is_free) return;
      const auto& member = static_cast<const ArenaMember&>(*person);
      PersonRow::OnFlush();
      role_->Show({.body = member.body, .weapon = member.weapon});
      N("labLeader").SetVisible(member.isLeader);
      if (Has("richScore")) N("richScore").ParseRichText(L("CrossMatchTeam.Tip10", {member.point}));
      if (Has("labOnline"))
        N("labOnline")
            .SetText(L(member.is_online ? "Common.OnLine" : "Common.OutLine"))
            .SetColor(member.is_online ? COLOR3B::GREEN : COLOR3B::GRAY);
    }
    // Anyone in the team can open the menu of a member, with entries that depend on whether they
    // lead. A free place reacts only to the leader, who can recruit for it.
    void OnPress() {
      const auto& config = CC::Instance->GetConfig();
      const bool leads = CC::Instance->IsLeader();
      if (person) return OpenMenu(leads ? config.member_menu : config.mate_menu, {}, PersonMenu::List);
      if (leads) PersonMenu::OpenBeside(Node(GetView()), config.free_menu, {}, PersonMenu::List);
    }
    Own<RoleDisplay> role_;
  };

  void InitSkin() override { config_tab = {{"cross_match_team_skin", CC::kMineLayout}}; }
  void LoadCallBack(int, int) override {
    // The number of cells is fixed per arena and does not follow the size of the team, so free
    // places are visible as well.
    cells_ = CreateCellGroup<Cell>(CC::kPlaces, "phCell");
    Click("btnDismiss",
          [this] { ShowCommon(alert_, L(cc_->GetConfig().ask_dismiss), [this] { cc_->SendDismiss(); }); });
    Click("btnExit",
          [this] { ShowCommon(alert_, L(cc_->GetConfig().ask_exit), [this] { cc_->SendExit(); }); });
    Click("btnApply", [this] { OpenViewByDef(cc_->GetConfig().apply_view); });
    Click("btnInvite", [this] {
      cc_->DoInvite(CHANNEL_TYPE::GUILD);
      // Shows the pause right after the press instead of at the next tick.
      Count();
    });
  }
  void ShowIndexCallBack(int) override {
    // The page is drawn below with what is already known, and again when the answers arrive and
    // flush it.
    cc_->SendGetMyTeam();
    cc_->OnShowMine();
    if (!timer_) timer_ = AddRunQuest(ON(Count), 1);
    FlushPanel();
  }
  void CloseCallBack() override { CancelQuest(timer_); }
  void FlushPanel() override {
    const auto& members = cc_->GetMyTeam();
    // Cells past the last member get an empty Value: with two members in a team of three, the
    // third cell becomes a free place.
    for (size_t i = 0; i < cells_.size(); ++i)
      cells_[i]->SetData(i < members.size() ? Value(members[i]) : Value());
    // The leader dismisses the team and the others leave it, so btnDismiss and btnExit are never
    // visible together. Without a team, neither is.
    const bool leads = cc_->IsLeader();
    for (const char* button : {"btnDismiss", "btnInvite", "btnApply"}) N(button).SetVisible(leads);
    N("btnExit").SetVisible(cc_->HasTeam() && !leads);
    cc_->ShowStanding(*this);
    Count();
  }
  void Count() {
    // 0 means that the pause is over; the button then loses its countdown and is enabled.
    const int left = cc_->GetInviteLeft();
    SetBtn("btnInvite", L("CrossMatchTeam.Tip14") + (left ? L("CrossMatchTeam.Tip2", {left}) : ""), !left);
  }

  CC* const cc_ = CC::Instance;
  std::vector<Own<Cell>> cells_;
  Own<Alert> alert_;
  int timer_ = 0;
};
VIEW("CrossMatch3V3#Team#MyTeam", MyTeamPageOf<CrossMatchTeamCC>);
VIEW("Cross5V5#Team#MyTeam", MyTeamPageOf<Cross5V5TeamCC>);

// --- requests to join ---

template <class CC>
class TeamApplyViewOf : public PopupView {
  struct Cell : PersonRow {
    void CreateChildCallBack() override {
      // `person` is read at the time of the press, not when the button is set up, as a cell can be
      // given another applicant later.
      Click("btnYes", [this] { CC::Instance->Answer(person->role_id, true); });
      Click("btnNo", [this] { CC::Instance->Answer(person->role_id, false); });
    }
    void OnFlush() override {
      if (!person) return;
      PersonRow::OnFlush();
      N("richDesc")
          .ParseRichText(L(CC::Instance->GetConfig().applicant,
                           {RichTextUtil::WithoutMarks(person->name), person->ProfText(),
                            static_cast<const ArenaApplicant&>(*person).score}));
    }
  };

  void InitSkin() override { config_tab = {{"cross_match_team_skin", 4}}; }
  void LoadCallBack(int, int) override {
    list_ = CreateListView("phList", "phCell", ClassOf<Cell>());
    list_->SetJumpDirection(ListView::Top);
    Click("opt", [this] {
      // Sends the opposite of the known state. FlushPanel then sets the box from GetAutoState, so
      // the box never holds a state of its own.
      cc_->SendSetAuto(!cc_->GetAutoState());
      FlushPanel();
    });
  }
  void ShowIndexCallBack(int) override {
    // Asks for the full list each time the window is shown, while the requests known so far are
    // drawn at once.
    cc_->SendGetApply();
    FlushPanel();
  }
  void FlushPanel() override {
    const auto& applies = cc_->GetApplies();
    UiInstanceMgr::SetCheckBoxState(N("opt"), cc_->GetAutoState());
    N("labNone").SetVisible(applies.empty());
    list_->SetDataList(applies);
  }

  CC* const cc_ = CC::Instance;
  Own<ListView> list_;
};
VIEW("CrossMatchTeamApply", TeamApplyViewOf<CrossMatchTeamCC>);
VIEW("Cross5V5TeamApply", TeamApplyViewOf<Cross5V5TeamCC>);
