/*
 * Draws the page of duels, its award list and the three panels of the fight, which reuse the
 * common arena classes. The page holds no data of its own but the time of the last request: it
 * asks CrossMatchCC for the ranking when shown, and redraws itself from there whenever the
 * controller flushes it. Clicks go back through the controller as messages.
 */
#include "game/activity/api.h"
#include "game/cross_match/fight/arena_panels.h"
#include "game/cross_match/one/one_cc.h"
#include "game/role/api.h"
#include "ui/api.h"
#include "ui/people/rank_place.h"
#include "ui/widget/role_display.h"

// The window needs nothing of its own; its page is registered under the name CrossMatch#Match1V1
// at the end.
class CrossMatchView : public ActWindow4 {};
VIEW("CrossMatch", CrossMatchView);
VIEW("CrossMatch1V1Opt1", ArenaSidePanel);
VIEW("CrossMatch1V1Opt2", ArenaStrip);
VIEW("CrossMatch1V1Result", ArenaResultView);

// The text names the month of the next payment, which skips a first month that was too short.
class CrossMatch1V1AwardView : public ArenaAwardView {
  Value GetRows() override { return Cfg("Cross1V1BattleCfg")["rankList"]; }
  std::string GetDesc() override {
    return L("CrossMatch.Tip3", {CrossMatchCC::Instance->Get1V1AwardYearMonth().month});
  }
};
VIEW("CrossMatch1V1Award", CrossMatch1V1AwardView);

class CrossMatch1V1Page : public SubView {
  // One of the first three, with the role's model.
  struct Cell : BaseRender {
    void CreateChildCallBack() override {
      role = New<RoleDisplay>(this, "phDisplay", RoleDisplay::Parts{RoleDisplay::Body, RoleDisplay::Weapon});
      N("imgPlace").SetImage(ResPath::GetCrossMatch("kfzb_bq_" + std::to_string(index)));
    }
    // Without data, or with one of the rows that only fill up the list, the place counts as
    // vacant. The model is then hidden, so that no earlier one stays visible.
    void OnFlush() override {
      const bool is_there = data && !data["isEmpty"];
      N("labName").SetText(is_there ? data["name"].Str() : L("CityHegemony.NoPost"));
      role->GetView().SetVisible(is_there);
      if (is_there) role->Show({.body = int(data["body"].Int()), .weapon = int(data["weapon"].Int())});
    }
    Own<RoleDisplay> role;
  };

  struct CrossMatch1V1RankCell : BaseRender {
    void OnFlush() override {
      // Rows that fill up the list have only a rank and isEmpty, so the name and points come out
      // blank.
      const int rank = int(data["rank"].Int());
      const bool is_empty = bool(data["isEmpty"]);
      // The player's own row is recognised by the role's name.
      ShowRankPlace(*this, rank, data["name"].Str() == RoleApi::GetRoleName());
      N("labEmpty").SetVisible(is_empty);
      // Only the first three ranks take a colour from the table, so the comparison also keeps the
      // index in range.
      const Color3B color = rank <= 3 ? RANK_COLOR3B[rank] : COLOR3B::TU1;
      N("labName").SetText(data["name"].Str()).SetColor(color);
      // A blank row has no job, so it must not be looked up as one.
      N("labJob")
          .SetText(is_empty ? "" : RoleData::GetProfNameByType(int(data["job"].Int())))
          .SetColor(color);
      N("labPoint").SetText(data["point"].Str());
    }
    // An empty node: a selected row gets no highlight.
    Node CreateSelectEffect() override { return {}; }
  };

  void InitSkin() override {
    texture_path_list = {"res/xui/cross_match.png"};
    config_tab = {{"cross_match_ui_cfg", 2}};
  }
  void LoadCallBack(int, int) override {
    list_ = CreateListView("phList", "phCell", ClassOf<CrossMatch1V1RankCell>());
    first_ = CreateCellGroup<Cell>(3, "phModel");
    Click("btnMatch", ON(OnClickMatch));
    glow_ = RenderUnit::CreateEffectNew(0, N("btnMatch"), 1);
    Click("btnHelp", [] { RuleDescTipApi::Show(Cfg("Cross1V1BattleCfg")["rule_desc"]); });
    Click("btnAward", [] { OpenViewByDef("CrossMatch1V1Award"); });
    Bind(Activity::EventOpenOrClose, ON(FlushPanel));
  }
  // Draws what is known already and doesn't wait. The answer to the request flushes the page
  // again.
  void ShowIndexCallBack(int) override {
    cc_->SendQuery1v1Info();
    FlushPanel();
  }
  void FlushPanel() override {
    UpdateOpen();
    UpdateInfo();
    constexpr int kCanMatch = 120, kMatching = 121;
    // The same button joins and cancels; its text and its glow show which of the two a click will
    // do.
    SetBtn("btnMatch", L(cc_->match_1v1_ing ? "CrossMatch.Cancel" : "CrossMatch.Match"));
    RenderUnit::UpdateAnimate(glow_.get(),
                              ResPath::GetEffectUiNew(cc_->match_1v1_ing ? kMatching : kCanMatch));
  }

  // Before the duels open, the text compares the players so far with the number needed. Afterwards
  // it names the month of the next payment.
  void UpdateOpen() {
    const TimeUtil::Calendar award = cc_->Get1V1AwardYearMonth();
    const Value need = Cfg("Cross1V1BattleCfg")["needPlayer"];
    N("richDesc")
        .ParseRichText(cc_->GetIsOpen1V1() ? L("CrossMatch.Tip4", {award.year, award.month})
                                           : L("CrossMatch.Tip5", {need, cc_->match_1v1_number}),
                       18, COLOR3B::GREEN);
    std::string hours;
    bool is_open = false;
    // Several records may belong to this activity. The hours come from the first one, while a
    // single open record is enough to show the matches left.
    for (const Value& record : Activity::AllActivitiesOpenTimeCfg()) {
      if (record["type"].Int() != int(DAILY_ACTIVITY_TYPE::CROSS_1V1)) continue;
      if (hours.empty()) hours = record["time_str"].Str();
      is_open |= record["is_open"].Int() == 1;
    }
    N("richOpen").ParseRichText(L("CrossMatch.Tip10", {hours}), 18, COLOR3B::GREEN);
    N("layout_count").SetVisible(is_open);
    N("richCount")
        .ParseRichText(
            L("CrossMatch.Tip9", {GlobalFunc::GetColorStr(cc_->remindCount > 0), cc_->remindCount}));
  }

  // Until the first answer info is nil: the list is left alone, the three places are drawn as
  // vacant, and the rank reads as unranked.
  void UpdateInfo() {
    const Value& info = cc_->match_1v1_info;
    if (info) list_->SetDataList(info["rankList"]);
    // Value lists count from 1, so first_[0] shows entry 1.
    for (size_t i = 0; i < first_.size(); ++i) first_[i]->SetData(info["rankList"][i + 1]);
    // Rank 0 means that the player isn't among the ranked rows.
    const std::string rank = info["myRank"].Int() ? info["myRank"].Str() : L("Rank.Tip1");
    N("richInfo")
        .ParseRichText(
            L("CrossMatch.Tip6", {rank, info["myPoint"].Int(), cc_->GetStageName(), info["myRate"].Int()}));
  }

  // Cancelling comes first, so a waiting player can always leave the queue, even when the
  // conditions below no longer hold. The server drops an unfit request without a word, so the
  // reasons have to be told here.
  void OnClickMatch() {
    constexpr double kPause = 2;
    const Value cfg = Cfg("Cross1V1BattleCfg");
    const int64_t least = cfg["needBattle"].Int();
    if (cc_->match_1v1_ing) return cc_->SendCancelMatch1v1();
    if (!cc_->GetIsOpen1V1()) return FloatingTopRightText(L("CrossMatch.Tip8", {cfg["needPlayer"]}));
    if (RoleData::Instance->GetAttr(OBJ_ATTR::ACTOR_BATTLE_POWER) < least)
      return FloatingTopRightText(L("CrossMatch.Tip1", {GlobalFunc::ConverMoney(least)}));
    if (!cc_->remindCount) return FloatingTopRightText(L("CrossMatch.Tip11"));
    // After a request at time 100, clicks are ignored until 102. This bridges the time until the
    // server's answer sets match_1v1_ing.
    if (Status::NowTime < click_match_time_) return;
    click_match_time_ = Status::NowTime + kPause;
    cc_->SendMatch1v1();
  }

  CrossMatchCC* const cc_ = CrossMatchCC::Instance;
  double click_match_time_ = 0;  // until then it sends no further request
  Ref<AnimateSprite> glow_;
  Own<ListView> list_;
  std::vector<Own<Cell>> first_;
};
VIEW("CrossMatch#Match1V1", CrossMatch1V1Page);
