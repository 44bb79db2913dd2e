/*
 * Shows the battles of five: the page with the team's rank and the match button, the panels in the
 * fight, its result and the award windows. The views keep little state of their own and draw from
 * Cross5V5CC and Cross5V5TeamCC when flushed. A level is split by FiveLevel into stage, rank and
 * stars, which choose images and effects. The fight's views find their ArenaFight, and the award
 * lists their Offer, by the name under which the view is registered, so these names have to agree
 * with those in Cross5V5CC.
 */
#include "game/cross_match/fight/arena_panels.h"
#include "game/cross_match/five/five_cc.h"
#include "game/cross_match/team/teams_cc.h"
#include "game/cross_server/api.h"
#include "ui/item/item_cell_holders.h"
#include "ui/reward/reward_row.h"
#include "ui/rich_text/rich_text_util.h"
#include "ui/widget/stage_place.h"
#include "ui/widget/star_view.h"
#include "ui/window/result_view.h"

static constexpr const char* kSkin = "cross_match_5v5_skin";
static constexpr int kStars = 3;  // of a rank

// The number is appended as it is: "ry_dw_txt_" and 3 ask for "ry_dw_txt_3".
static std::string GetImage(const char* name, int number) {
  return ResPath::GetCrossMatch5V5(name + std::to_string(number));
}

class Cross5V5View : public ActWindow4 {};
VIEW("Cross5V5", Cross5V5View);

class Cross5V5Page : public SubView {
  void InitSkin() override {
    texture_path_list = {"res/xui/cross_match_5v5.png"};
    config_tab = {{kSkin, 2}};
  }
  void LoadCallBack(int, int) override {
    constexpr double kUpdateInterval = 10;  // of the text, in seconds
    const Value cfg = Cfg("Cross5V5BattleCfg");
    attrs_ = CreateAttrView1("phAttr");
    stars_ = New<StarView>(Ph("grpStar"), kStars);
    stage_ = RenderUnit::CreateEffectNew(0);
    PutAt("phStage", stage_.get());
    StagePlace(stage_).Light({-90, -90, 180, 180});
    // The text is read again at this interval, so a change of hours may show up to 10 seconds
    // late.
    TimerTxt("labTime", &Cross5V5CC::GetCurStageDesc, kUpdateInterval);
    N("labRace").SetText(cfg["openDesc"].Str());
    std::string rules;
    // The break goes before each line but the first, which leaves no empty line at the end.
    for (const Value& line : cfg["rule"]) rules += (rules.empty() ? "" : "\n") + line.Str();
    N("richDesc").ParseRichText(rules, 20);
    Click("btnDo", ON(OnDo));
    Click("btnAwardStage", [] { OpenViewByDef("Cross5V5AwardStage"); });
    Click("btnAwardDay", [] { OpenViewByDef("Cross5V5AwardDay"); });
    Click("btnAwardCommon", [] { OpenViewByDef("Cross5V5AwardCommon"); });
  }
  void ShowIndexCallBack(int) override {
    // The panel is drawn from the data already held and doesn't wait for the answer to this
    // request.
    team_->SendGetMyTeam();
    FlushPanel();
  }

  void FlushPanel() override {
    constexpr int kWaits = 196;
    const FiveLevel at = FiveLevel::Of(team_->level);
    N("richRate").ParseRichText(L("CrossMatch5V5.Tip2", {team_->winRate}));
    RenderUnit::UpdateAnimate(stage_.get(), ResPath::GetCross5v5Anim(at.stage));
    N("imgStageTxt").SetImage(GetImage("ry_dw_txt_", at.stage));
    N("imgDuan").SetImage(ResPath::GetCrossMatch5V5(Cross5V5TeamCC::GetDuanRes(at.stage, at.rank)));
    stars_->SetStarCount(at.stars);
    attrs_->SetData(Cross5V5TeamCC::GetStageAttr(team_->level));
    // The text is looked up by the number of BattleCmd::State, so Tip10 must follow the order of
    // that enum, from Closed = 0 to CanEnter = 3.
    SetBtn("btnDo", Language("GuildWar")["Tip10"][cc_->GetMatchState()]);
    N("btnDo").AddRemindEffect(cc_->IsMatching(), {.id = kWaits});
    N("btnAwardStage").SetRemindFlag(cc_->CanGetStageAward());
    N("btnAwardDay").SetRemindFlag(cc_->CanGetDayAward());
  }

  void OnDo() {
    constexpr double kPause = 2;
    // A click at second 10 blocks the button until second 12. The pause also follows clicks that
    // only bring up a hint.
    if (Status::NowTime < click_match_time_) return;
    click_match_time_ = Status::NowTime + kPause;
    // A team comes first, since the server matches teams and not single players. Without one, the
    // player is offered the list of teams.
    if (!team_->HasTeam()) {
      ShowCommon(alert_, L("CrossMatch5V5.Tip11"), [] { OpenViewByDef("Cross5V5#Team#AllTeam"); });
      return;
    }
    if (cc_->IsMatching()) return FloatingTopRightText(L("CrossMatch5V5.Tip10"));
    if (cc_->CanMatch()) return cc_->SendMatch();
    // Matching and CanMatch are dealt with above, so this catches Closed, and the circle matters
    // only for a team that has been called.
    if (!cc_->CanEnter()) return FloatingTopRightText(L("GuildWar.Tip20"));
    const int least = Cross5V5CC::GetNeedCircle();
    if (RoleData::Instance->GetRoleCircle() < least) return FloatingTopRightText(L("GuildWar.Tip4", {least}));
    cc_->SendEnter();
  }

  Cross5V5CC* const cc_ = Cross5V5CC::Instance;
  Cross5V5TeamCC* const team_ = Cross5V5TeamCC::Instance;
  double click_match_time_ = 0;  // until then the button does nothing
  Own<AttrView> attrs_;
  Own<StarView> stars_;
  Ref<AnimateSprite> stage_;
  Own<Alert> alert_;
};
VIEW("Cross5V5#Match5V5", Cross5V5Page);

// --- in the fight ---

VIEW("Cross5V5Opt2", ArenaStrip);

class Cross5V5Opt1View : public ArenaSidePanel {
  void InitSkin() override { config_tab = {{kSkin, 9}}; }
  void LoadCallBack(int, int) override {
    // Names the count of the first entry in killTopAwards, so further entries wouldn't be
    // mentioned here.
    N("rich1").ParseRichText(
        L("CrossMatch5V5.Tip14", {Cfg("Cross5V5BattleCfg")["killTopAwards"][1]["count"]}));
    N("rich2").ParseRichText(L("CrossMatch.Tip14"));
  }
  // Cross5V5CC flushes this panel by name with each score, after storing the name and the count.
  void FlushPanel() override {
    N("labName").SetText(Cross5V5CC::Instance->fight_first_name);
    N("labCount").SetText(std::to_string(Cross5V5CC::Instance->fight_first_count));
  }
};
VIEW("Cross5V5Opt1", Cross5V5Opt1View);

// The result of the fight. The role is sent home afterwards.
template <bool kHasWon>
class Cross5V5EndView : public VictoryView {
  void InitSkin() override {
    texture_path_list = {"res/xui/cross_match_5v5.png", "res/xui/cross_match_3v3.png"};
    config_tab = {{kSkin, kHasWon ? 4 : 5}};
  }
  void LoadCallBack(int, int) override {
    awardList = CreateItemListView("phList", ClassOf<ItemCellName>());
    awardList->SetCenter(true, 20);
    stars_ = New<StarView>(Ph("grpStar"), kStars);
    // Rounded up, so 0.4 seconds left still read as 1 and 0 appears when the time is over.
    TimerTxt("labTime", [this] { return L("CrossMatchTeam.Tip2", {int(std::ceil(GetLeft()))}); });
    // The rest is for a defeat. A victory fills richDesc in FlushPanel instead, with the best
    // fighter.
    if (kHasWon) return;
    N("imgBg").SetGrey();
    N("richDesc").ParseRichText(L("CrossMatch5V5.Tip1"));
    N("richStage").ParseRichText(L("CrossMatch5V5.Tip16"));
  }
  void FlushPanel() override {
    const int level = Cross5V5TeamCC::Instance->level;
    const FiveLevel at = FiveLevel::Of(level);
    awardList->SetData(Cfg("Cross5V5BattleCfg")[kHasWon ? "winAwards" : "lostAwards"]);
    N("labStage").SetText(Cross5V5TeamCC::FormatStageDesc(level));
    // The name becomes part of a rich text, where marks in it would be read as formatting.
    const std::string first = RichTextUtil::WithoutMarks(Cross5V5CC::Instance->fight_first_name);
    N(kHasWon ? "richDesc" : "richFirst").ParseRichText(L("CrossMatch5V5.Tip15", {first}));
    // The effects further down begin at star 1 at the lowest. A victory with 3 stars plays them on
    // 2 and 3, one with 1 star on 1, and a defeat with 0 stars on none.
    stars_->SetStarCount(at.stars);
    if (kHasWon) N("imgStage").SetImage(GetImage("ry5v5_icon_", at.stage));
    // A victory highlights the last two stars, a defeat only the last one.
    for (int star = std::max(kHasWon ? at.stars - 1 : at.stars, 1); star <= at.stars; ++star)
      stars_->PlayEffectOnStar(star);
    // Each flush starts the timer anew from the time left, so the previous one has to go first.
    // With no time left none is started, and the window stays until something else closes it.
    CancelQuest(timer_);
    if (GetLeft()) timer_ = AddDelayTimer(ON(CloseHelper), GetLeft());
  }
  // A timer left running would call CloseHelper after the window is gone.
  void CloseCallBack() override { CancelQuest(timer_); }
  std::vector<ResultBtn> GetBtnListData() override {
    return {{L("Dungeon.Out"), Tie([] { CrossServer::SendOut(); })}};
  }

  // Not below zero, as both the countdown and the closing timer take this value.
  double GetLeft() const { return std::max(fight_->GetLeft(), 0.0); }

  ArenaFight* const fight_ = ArenaFight::OfView(view_def->GetKeys());
  Own<StarView> stars_;
  int timer_ = 0;
};
// These two names are the result and lost views in the ArenaFight::Config of Cross5V5CC.
VIEW("Cross5V5WinView", Cross5V5EndView<true>);
VIEW("Cross5V5FailView", Cross5V5EndView<false>);

// --- awards ---

template <class Cell, int kLayout>
class Cross5V5AwardView : public PopupView {
  void InitSkin() override {
    texture_path_list = {"res/xui/cross_match_5v5.png"};
    config_tab = {{kSkin, kLayout}};
  }
  void LoadCallBack(int, int) override { list_ = CreateListView("phList", "phCell", ClassOf<Cell>()); }
  // The offer is found by the name of the view, so a window using this class must be listed in the
  // views of an Offer. GetSorted gives the order of the rows.
  void FlushPanel() override { list_->SetDataList(Offer::OfView(view_def->GetKeys())->GetSorted()); }
  Own<ListView> list_;
};

struct Cross5V5StageCell : RewardRow {
  void OnFlush() override {
    RewardRow::OnFlush();
    // The row number is the stage, which also picks both images below.
    const int count = Cross5V5CC::Instance->GetStageStock(GetRow());
    N("imgIcon").SetImage(GetImage("ry5v5_icon_", GetRow()));
    N("imgStage").SetImage(GetImage("ry5v5_wz1_dw", GetRow()));
    N("labCount").SetText(L("CrossMatch5V5.Tip3", {count})).SetColor(GlobalFunc::GetColor3B(count > 0));
  }
};
using Cross5V5AwardStageView = Cross5V5AwardView<Cross5V5StageCell, 6>;
VIEW("Cross5V5AwardStage", Cross5V5AwardStageView);
using Cross5V5AwardDayView = Cross5V5AwardView<RewardRow, 7>;
VIEW("Cross5V5AwardDay", Cross5V5AwardDayView);

// Awards for each fight.
class Cross5V5AwardCommonView : public PopupView {
  void InitSkin() override { config_tab = {{kSkin, 8}}; }
  void LoadCallBack(int, int) override {
    const Value cfg = Cfg("Cross5V5BattleCfg");
    for (auto [place, awards] : {std::pair("phCell1", "winAwards"), {"phCell2", "lostAwards"}}) {
      // The reference holds only until the next emplace_back, which may move the elements of the
      // vector, so the list is set up completely within this pass.
      auto& list = lists_.emplace_back(CreateItemListView(place));
      list->SetCenter(true, 10);
      list->SetData(cfg[awards]);
    }
  }
  std::vector<Own<ItemListView>> lists_;
};
VIEW("Cross5V5AwardCommon", Cross5V5AwardCommonView);
