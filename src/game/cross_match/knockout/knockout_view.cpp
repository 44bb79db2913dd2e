// The knock-out: the page with the bracket, the announcement of a match, the panels of the fight, and praise.
#include "core/global_events.h"
#include "game/activity/api.h"
#include "game/cross_match/fight/arena_panels.h"
#include "game/cross_match/knockout/knockout_cc.h"
#include "game/cross_match/team/teams_cc.h"
#include "ui/media/avatar_manager.h"
#include "ui/people/rank_place.h"

using KnockoutCC = CrossMatchKnockoutCC;
constexpr int kShine = 168;  // effect of the buttons to watch

// Shows both teams of a match, the winner and the buttons for praise.
static void ShowTeams(const Panel& panel, const Value& match) {
  // A team is known by the id of its leader, so the own leader's id is enough to find the own team
  // in a match.
  const int64_t own = CrossMatchTeamCC::Instance->GetMyLeaderId(), result = match["result"].Int();
  for (int side : {1, 2}) {
    const int64_t id = match[side == 1 ? "leftId" : "rightId"].Int();
    // A side that isn't known yet has id 0. The check of id keeps it from turning blue when there
    // is no own leader either.
    panel.N({"labN", side})
        .SetText(match[side == 1 ? "left" : "right"].Str())
        .SetColor(id && id == own ? COLOR3B::BLUE5 : COLOR3B::GOLD);
    // With result 2, side 1 gets kfzb_bq_shb and side 2 gets kfzb_bq_shl. With result 0 both
    // images stay hidden, so the image set then doesn't matter.
    panel.N({"imgR", side})
        .SetVisible(result > 0)
        .SetImage(ResPath::GetCrossMatch(result == side ? "kfzb_bq_shl" : "kfzb_bq_shb"));
    panel.N({"btnZan", side}).SetVisible(id > 0);
  }
}

// The id is read from the match at the time of the click. ShowTeams hides the button while the id
// is 0, so a side without a team can't be chosen.
static void PraiseSide(const Panel& panel, const Value& match, int side) {
  KnockoutCC::Instance->SendZan(match[side == 1 ? "leftId" : "rightId"].Int(), panel.N({"btnZan", side}));
}

// ShowStage picks a stage, asks the server for it and draws at once what KnockoutCC already holds.
// FlushPanel only draws from KnockoutCC, so it can run again whenever newer data is there. The
// final is drawn along with each stage, as its winner is the champion.
class CrossMatch3V3Page : public SubView {
  // Stages count down from 6 to 1 while tabs count up, so tab and stage are always kStages + 1
  // minus the other: stage 6 is tab 1, and stage 1 is tab 6.
  static constexpr int kStages = KnockoutCC::Top64;

  struct Cell : BaseRender {  // a match
    void CreateChildCallBack() override {
      for (int side : {1, 2}) Click({"btnZan", side}, [this, side] { PraiseSide(*this, data, side); });
      // The index is that of the match in its stage. It can depend on the list alone because the
      // button only shows in Top4, whose two matches are one on the left and one on the right.
      Click("btnCheck", [this] { KnockoutCC::Instance->Watch(data, is_right ? 2 : 1); });
      RenderUnit::CreateEffectNew(kShine, N("btnCheck"), -1);
    }
    void OnFlush() override {
      ShowTeams(*this, data);
      N("btnCheck").SetVisible(data["stage"] == int(KnockoutCC::Top4));
    }
    Node CreateSelectEffect() override { return {}; }
    bool is_right = false;
  };
  // The list gets only a class to create its cells from, so the side has to come from the class
  // and not from an argument.
  struct RightCell : Cell {
    RightCell() { is_right = true; }
  };

  void InitSkin() override { config_tab = {{"cross_match_3v3_skin", 1}}; }
  void LoadCallBack(int, int) override {
    const Value names = Language("CrossMatchTeam")["Stage"];
    std::vector<std::string> tabs;
    // Counts down so that the earliest stage, with the most teams, gets the first tab.
    for (int stage = kStages; stage > 0; --stage) tabs.push_back(names[stage].Str());
    tabbar_ = New<Tabbar>();
    tabbar_->SetTabbtnInterH(4);
    tabbar_->CreateAt(
        Ph("phTabs"), [this](int index) { ShowStage(kStages + 1 - index); }, tabs,
        ResPath::GetCommonBtn("ty_nav2"), 18);
    // Later stages are refused here, before the tab changes, so ShowStage needs no check of its
    // own.
    tabbar_->SetClickItemValidFunc([](int index) { return CanShow(kStages + 1 - index); });
    left_ = CreateListView("phLeft", "phCell", ClassOf<Cell>());
    right_ = CreateListView("phRight", "phCell", ClassOf<RightCell>());
    // GetTimeStr also asks the server once the wait is over, so this text drives a request as
    // well.
    TimerTxt("richZan", ON(GetTimeStr));
    for (int side : {1, 2})
      Click({"btnZan", side}, [this, side] { PraiseSide(*this, cc_->GetFinal(), side); });
    // The final is the only match of its stage, hence index 1. It is fetched at the click, as it
    // may not be known when the page loads.
    Click("btnCheck", [this] { cc_->Watch(cc_->GetFinal(), 1); });
    RenderUnit::CreateEffectNew(kShine, N("btnCheck"), -1);
    Click("btnDo", [this] { cc_->SendEnterRace(); });
    Click("btnRankZan", [] { OpenViewByDef("Cross3V3RankZan"); });
  }
  // Also asks for the final, which has the champion, whatever stage shows.
  void ShowIndexCallBack(int) override {
    // Without a knock-out the stage is 0, and the page falls back to the first stage, which
    // CanShow allows at any time.
    const int now = GetCurStageAndRound().stage, stage = now ? now : kStages;
    tabbar_->ChangeToIndex(kStages + 1 - stage);
    ShowStage(stage);
    cc_->SendQueryRace(KnockoutCC::Top1);
    cc_->SendZanTop();
    has_asked_ = false;
    cc_->SendQueryZan();
  }

  // --- a stage ---
  // Later stages have no teams yet.
  static bool CanShow(int stage) {
    const int now = GetCurStageAndRound().stage;
    // The stage number falls as the knock-out goes on, so stages already reached are those not
    // below the current one. With now = 4, stages 6, 5 and 4 can be shown, and 3 to 1 give the
    // notice. With now = 0 only stage 6 can.
    const bool can = stage == kStages || (now && stage >= now);
    if (!can) FloatingTopRightText(L("CrossMatch3V3.Tip23"));
    return can;
  }
  // The stage must be set before FlushPanel, which reads it. The answer to the request comes
  // later, so the first drawing uses what is known from before.
  void ShowStage(int stage) {
    curStage_ = stage;
    cc_->SendQueryRace(stage);
    if (stage == KnockoutCC::Top1) cc_->SendZanTop();
    FlushPanel();
    // Both lists go back to the top, as a place scrolled to in one stage means nothing in another.
    left_->JumpToTop();
    right_->JumpToTop();
  }
  void FlushPanel() override {
    // No stage has been chosen before the first ShowStage, and there is nothing to draw.
    if (!curStage_) return;
    // Within one knock-out the current stage never rises above a stage that could be chosen. If
    // stage 2 shows and the current one is 6, the bracket is another. ShowStage calls back into
    // this method, but then both stages are equal, so it goes no deeper.
    if (const int now = GetCurStageAndRound().stage; now > curStage_) {  // a new knock-out has begun
      tabbar_->ChangeToIndex(kStages + 1 - now);
      return ShowStage(now);
    }
    const bool is_final = curStage_ == KnockoutCC::Top1;
    const Value final = cc_->GetFinal(), matches = cc_->GetRaceInfoByStage(curStage_);
    N("grpBracket").SetVisible(!is_final);
    N("grpFinal").SetVisible(is_final);
    if (!is_final) {
      // A stage that the server hasn't told yet is shown as an empty list, so that the matches of
      // the stage shown before don't stay.
      left_->SetDataList(matches["left"] ? matches["left"] : Value::NewTable());
      right_->SetDataList(matches["right"] ? matches["right"] : Value::NewTable());
    }
    ShowTeams(*this, final);
    for (int side : {1, 2}) {
      const int64_t id = final[side == 1 ? "leftId" : "rightId"].Int();
      N({"labZan", side}).SetVisible(id > 0).SetText(L("CrossMatch3V3.Praised", {cc_->GetZanByTeam(id)}));
    }
    const int64_t result = final["result"].Int();
    // The champion is the winner of the final: result 1 takes the left name, result 2 the right
    // one. Until then a placeholder shows in grey.
    N("labTop")
        .SetText(result ? final[result == 1 ? "left" : "right"].Str() : L("CrossMatch3V3.NoChampion"))
        .SetColor(result ? COLOR3B::GOLD : COLOR3B::GRAY);
    SetStageDesc();
  }
  // Finished rounds are grey, the current one is golden.
  void SetStageDesc() {
    const RaceStage now = GetCurStageAndRound();
    std::string desc;
    int round = 0;
    for (const Value& line : Cfg("Cross3V3BattleCfg")["stageDesc"][curStage_]) {
      ++round;
      const bool is_now = now.stage == curStage_;
      // The check of now.stage matters outside a knock-out: stage 0 is below each stage and would
      // turn all lines grey.
      const bool is_over = now.stage && (now.stage < curStage_ || (is_now && round < now.round));
      const std::string_view color = is_over                        ? COLORSTR::GRAY
                                     : is_now && round == now.round ? COLORSTR::GOLD
                                                                    : COLORSTR::TU2;
      desc += "{color;" + std::string(color) + ";" + line.Str() + "}\n";
    }
    if (!desc.empty()) N("richDesc").ParseRichText(desc, 20);
  }

  // --- praise left ---
  std::string GetTimeStr() {
    const int count = cc_->GetZanCount();
    const std::string text = L("CrossMatch3V3.Tip27", {GlobalFunc::GetColorStr(count > 0), count});
    // While time is left, the flag is cleared again and again, which arms the single request for
    // the moment when the wait ends.
    const double left = cc_->GetZanTime();
    if (left > 0) {
      has_asked_ = false;
      return text + L("CrossMatch3V3.Tip28", {TimeUtil::FormatSecond2Str(left)});
    }
    // Asks once and then stays quiet until a new wait begins. At the daily limit the server sends
    // a wait of 0, and without the flag each update of the text would send another request.
    if (!std::exchange(has_asked_, true)) cc_->SendQueryZan();
    return text;
  }

  KnockoutCC* const cc_ = KnockoutCC::Instance;
  Own<Tabbar> tabbar_;
  Own<ListView> left_, right_;
  int curStage_ = 0;
  bool has_asked_ = false;  // since one more has become due
};
VIEW("CrossMatch3V3#Match3V3", CrossMatch3V3Page);

class CrossMatch3V3AwardView : public ArenaAwardView {
  Value GetRows() override { return Cfg("Cross3V3BattleCfg")["rankAwards"]; }
  std::string GetDesc() override { return L("CrossMatch3V3.Tip7"); }
};
VIEW("CrossMatch3V3Award", CrossMatch3V3AwardView);

// --- a match ---

// Announces a match, and closes when it begins.
class Cross3V3RaceStartView : public BaseView {
  static constexpr int kHeads = 3;  // of each side

  // A team may have fewer than three members. Its spare cells get no data, hide the picture and
  // show an empty name.
  struct Head : BaseRender {
    void OnFlush() override {
      N("imgHead").SetVisible(bool(data));
      N("labName").SetText(data["name"].Str());
      if (data)
        N("imgHead").SetImage(
            AvatarManager::GetDefAvatar(int(data["job"].Int()), false, int(data["sex"].Int())));
    }
  };

  void InitSkin() override {
    config_tab = {{"cross_match_3v3_skin", 2}};
    is_modal = needs_data = true;
  }
  void LoadCallBack(int, int) override {
    round_ = CreateNumText("phRound", ResPath::GetCommonNum2("ry_lv_"));
    round_->SetGravity(NumberBarGravity::Center);
    heads_ = CreateCellGroup<Head>(2 * kHeads, "phCell");
    Click("btnGo", [] {
      // Entering and closing both happen in the callback, so the button leaves the announcement
      // open if GoElsewhere doesn't run it.
      Activity::GoElsewhere([] {
        KnockoutCC::Instance->SendEnterRace();
        CloseViewByDef("Cross3V3RaceStartView");
      });
    });
  }
  void OnFlush(const Value& t, int) override {
    const Value info = t["info"];
    if (!info) return;
    const RaceStage race = KnockoutCC::Instance->race_cur;
    // Index 0 only fills the place of stage 0, which the checks below keep out. Stage 4, for
    // example, gives kfzb_txt_3.
    constexpr int kImages[] = {0, 7, 5, 4, 3, 2, 1};  // by stage
    N("imgRace").SetVisible(race.stage > 0);
    if (race.stage > 0 && race.stage < int(std::size(kImages)))
      N("imgRace").SetImage(ResPath::GetCrossMatch3V3("kfzb_txt_" + std::to_string(kImages[race.stage])));
    round_->SetNumber(race.round);
    // The first three cells are the own team, the next three the other one, and the lists count
    // from 1: cell 4 shows member 4 % 3 + 1 = 2 of the other team.
    for (int i = 0; i < 2 * kHeads; ++i)
      heads_[size_t(i)]->SetData(info[i < kHeads ? "my" : "other"][i % kHeads + 1]);
    // The view can get new data while it is open. The old timer must go first, or it would close
    // the view too early for the new match.
    CancelQuest(timer_);
    if (const double seconds = info["time"].Num()) timer_ = AddDelayTimer([this] { CloseHelper(); }, seconds);
  }
  void CloseCallBack() override { CancelQuest(timer_); }

  Own<NumberBar> round_;
  std::vector<Own<Head>> heads_;
  int timer_ = 0;
};
VIEW("Cross3V3RaceStartView", Cross3V3RaceStartView);

class Cross3V3RaceOpt1View : public ArenaSidePanel {
  std::string GetExitDesc() override {
    return KnockoutCC::Instance->IsWatching() ? L("CrossMatch.Tip22") : ArenaSidePanel::GetExitDesc();
  }
};
VIEW("Cross3V3RaceOpt1", Cross3V3RaceOpt1View);
VIEW("Cross3V3RaceOpt2", ArenaStrip);

class Cross3V3RaceResultView : public ArenaResultView {
  void InitSkin() override {
    texture_path_list = {"res/xui/cross_match.png"};
    config_tab = {{"cross_match_3v3_skin", 3}};
  }
};
VIEW("Cross3V3Result", Cross3V3RaceResultView);

// --- praise ---

class Cross3V3ZanView : public PopupView {
  struct List1Cell : BaseRender {  // a team
    void CreateChildCallBack() override {
      Click("btnZan", [this] { KnockoutCC::Instance->SendZan(data["id"].Int(), N("btnZan")); });
    }
    void OnFlush() override {
      // Rows carry the id of the leader, so the own team is recognised even if the player is only
      // a member.
      ShowRankPlace(*this, int(data["rank"].Int()),
                    data["id"].Int() == CrossMatchTeamCC::Instance->GetMyLeaderId());
      N("labName").SetText(data["name"]);
      N("labCount").SetText(data["count"]);
    }
    Node CreateSelectEffect() override { return {}; }
  };

  void InitSkin() override { config_tab = {{"cross_match_3v3_skin", 4}}; }
  void LoadCallBack(int, int) override {
    tabbar_ = New<Tabbar>();
    tabbar_->SetTabbtnInterH(4);
    tabbar_->CreateAt(Ph("phTabs"), ON(OnTabChange), Tabbar::NamesOf(Language("CrossMatch3V3")["Tip25"]),
                      ResPath::GetCommonBtn("ty_nav2"), 18);
    ranking_ = CreateListView("phRank", "phCell", ClassOf<List1Cell>());
    rank_awards_ = CreateListView("phList", "phAwardCell", ClassOf<CrossMatchRankAwardRender>());
    each_ = CreateItemListView("phEach");
    mail_ = CreateItemListView("phMail");
    N("labDesc").SetText(L("CrossMatch3V3.Tip26"));
    ShowAwards();
    // The awards depend on the merge of servers, which these events can change, so they are chosen
    // again and not only on loading.
    Bind({OtherEventType::PASS_DAY, OtherEventType::COMBINED_DAY_CHANGE}, ON(OnNewDay));
  }
  void ShowIndexCallBack(int) override {
    // The answer takes a while, so FlushPanel below shows the last known ranking in the meantime.
    cc_->SendQueryZanRank();
    tabbar_->ChangeToIndex(1);
    OnTabChange(1);
    FlushPanel();
  }
  void OnTabChange(int index) {
    for (int i : {1, 2, 3}) N({"layout", i}).SetVisible(i == index);
  }
  void ShowAwards() {
    // Falls back to the first row if none fits. The server chooses its row in the same way, and
    // both must agree so that the awards shown are those given.
    const Value rows = cfg_["awardLists"], fits = CombineRow(rows), awards = fits ? fits : rows[1];
    rank_awards_->SetDataList(awards["rankAwards"]);
    each_->SetData(awards["praiseAwards"]);
    mail_->SetData(awards["mailAwards"]);
  }
  void OnNewDay() {
    ShowAwards();
    // The awards are renewed even while the view is closed, but requests are sent only if somebody
    // is looking.
    if (!IsOpen()) return;
    cc_->SendQueryZan();
    cc_->SendQueryZanRank();
  }
  void FlushPanel() override {
    const int today = cc_->zan_today_count, total = cc_->zan_total_count;
    const int64_t most = cfg_["maxTimes"].Int(), needed = cfg_["awardTimes"].Int();
    ranking_->SetDataList(cc_->zan_rank_list);
    N("labMyRank")
        .SetText(cc_->zan_my_rank > 0 ? std::to_string(cc_->zan_my_rank) : L("Rank.Tip1"))
        .SetColor(cc_->zan_my_rank > 0 ? COLOR3B::YELLOW : COLOR3B::RED);
    // The flag is true while more praise can be given today. For the total below it is the other
    // way round: true once the number needed for the award is reached.
    N("richToday")
        .ParseRichText(L("CrossMatch3V3.Tip29", {GlobalFunc::GetColorStr(today < most), today, most}));
    N("richTotal")
        .ParseRichText(L("CrossMatch3V3.Tip30", {GlobalFunc::GetColorStr(total >= needed), total, needed}));
  }

  KnockoutCC* const cc_ = KnockoutCC::Instance;
  const Value cfg_ = Cfg("Praise3V3BattleCfg");
  Own<Tabbar> tabbar_;
  Own<ListView> ranking_, rank_awards_;
  Own<ItemListView> each_, mail_;
};
VIEW("Cross3V3RankZan", Cross3V3ZanView);
