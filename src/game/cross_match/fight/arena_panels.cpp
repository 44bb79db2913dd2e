/*
 * Shows a fight and its awards. The strip at the top follows the phase and counts down, and the
 * side panel explains the points and asks for details. One window serves for the result and for
 * the details of a running fight, told apart by the key of its data. Scores and phase are read
 * from the shared ArenaFight at each flush, so its setters must have run before.
 */
#include "game/cross_match/fight/arena_panels.h"

#include "core/growth.h"
#include "game/cross_server/api.h"
#include "game/dungeon/api.h"
#include "game/mainui/api.h"
#include "ui/people/rank_place.h"

namespace {

// Starts at 0, so the bar shows a number before the first flush. The caller must keep the returned
// bar.
Own<NumberBar> ShowScore(Panel& panel, const char* place, const std::string& digits, NumberBarGravity side,
                         float space) {
  auto bar = panel.CreateNumText(place, digits, space);
  bar->SetGravity(side);
  bar->SetNumber(0);
  return bar;
}

}  // namespace

// --- at the top ---

void ArenaStrip::Init() {
  BaseView::Init();
  can_penetrate = true;
  if (view_def) view_def->cannotbeclose = true;  // else it closes with all others after the scene has loaded
  // The strip hangs by the middle of its upper edge, hence the negative offset downwards.
  constexpr float kBelowEdge = 53;
  SetRootNodeOffPos({0, -kBelowEdge}, false, {0.5f, 1});
}

void ArenaStrip::InitSkin() {
  texture_path_list = {"res/xui/cross_match.png"};
  config_tab = {{"cross_match_ui_cfg", 4}};
}

void ArenaStrip::LoadCallBack(int, int) {
  const std::string& own = fight->GetConfig().digits;
  time_ = ShowScore(*this, "phTime", own.empty() ? ResPath::GetCrossMatch("kfzb_wz_kqtsh2_") : own,
                    NumberBarGravity::Center, 0);
  mine_ = ShowScore(*this, "phMy", ResPath::GetCrossMatch("kfzb_shz_wf_"), NumberBarGravity::Right, -5);
  other_ = ShowScore(*this, "phOther", ResPath::GetCrossMatch("kfzb_shz_df_"), NumberBarGravity::Left, -5);
}

// Takes the top of the main interface under the view's own keys; CloseCallBack must give it back
// with the same ones.
void ArenaStrip::OpenCallBack() { Mainui::UseTop(view_def->GetKeys(), true); }
void ArenaStrip::CloseCallBack() {
  // The timer calls OnSecond, which writes to nodes of this view, so it must not outlive the
  // closing.
  CancelQuest(timer_);
  Mainui::UseTop(view_def->GetKeys(), false);
}

void ArenaStrip::FlushPanel() {
  const Match1V1State state = fight->GetState();
  // The fight itself shows no countdown, and the time after it only if the arena wants that.
  const bool counts =
      state == Match1V1State::Ready || (state == Match1V1State::End && fight->GetConfig().counts_end);
  // The number of the phase is part of the image's name, so Fight, which is 2, needs the one
  // ending in state2. Changing the enum's values would break this.
  N("imgState1").SetImage(ResPath::GetCrossMatch("kfzb_wz_state" + std::to_string(int(state))));
  N("imgState2")
      .SetImage(
          ResPath::GetCrossMatch(state == Match1V1State::End ? "kfzb_wz_kqtsh1_2" : "kfzb_wz_kqtsh1_1"));
  N("layout_second").SetVisible(counts);
  mine_->SetNumber(fight->GetMine());
  other_->SetNumber(fight->GetOther());
  if (!counts) return CancelQuest(timer_);
  // A flush for a new score keeps the running timer. When one is started, OnSecond is also called
  // directly, else the old number would stay for a second.
  if (!timer_) timer_ = AddRunQuest(ON(OnSecond), 1), OnSecond();
}

void ArenaStrip::OnSecond() {
  constexpr int kStarts = 3;  // seconds before the fight, when the main interface also counts down
  // Rounded up, so 2.3 seconds show as 3. The display stays at 0 until a full second after the end
  // and is hidden when -1 is reached.
  const int left = int(std::ceil(fight->GetLeft()));
  if (left < 0) {
    CancelQuest(timer_);
    return N("layout_second").SetVisible(false), void();
  }
  time_->SetNumber(left);
  // The countdown after a fight also passes 3 but must not announce a start.
  if (left == kStarts && fight->GetState() == Match1V1State::Ready)
    Fire(OtherEventType::MAINUI_SHOW_COUNTDOWN, kStarts);
}

// --- on the left ---

void ArenaSidePanel::InitSkin() { config_tab = {{"cross_match_ui_cfg", 3}}; }

void ArenaSidePanel::LoadCallBack(int, int) {
  // Config has no default for rules, so an arena that uses this panel must provide them.
  const Value rules = fight->GetConfig().rules();
  N("rich1").ParseRichText(L("CrossMatch.Tip13"));
  N("rich2").ParseRichText(L("CrossMatch.Tip14"));
  N("lab1").SetText(L("CrossMatch.Tip15", {rules["killAddPoint"]}));
  N("lab2").SetText(L("CrossMatch.Tip16", {rules["GrathPoint"]}));
  Click("btnDetail", ON(OnDetail));
}

// Rounded up like the strip, so the last part of a second still reads 1; once time is up the text
// is empty.
std::string ArenaSidePanel::GetTimeStr() {
  const double left = Fuben::GetLeftTime();
  return left > 0 ? L("CrossMatch.Tip17", {int(std::ceil(left))}) : "";
}

std::string ArenaSidePanel::GetExitDesc() { return L("CrossMatch.Tip2"); }
void ArenaSidePanel::SureExit() { CrossServer::SendOut(); }

void ArenaSidePanel::OnDetail() {
  constexpr double kPause = 2;
  // After the end the rows are already here, so no request is needed.
  if (fight->GetRows()) return fight->ShowResult();
  // Limits requests to one in two seconds: after a press at 10, the next one counts from 12. The
  // answer comes back through ShowDetails.
  if (Status::NowTime < ask_after_) return;
  ask_after_ = Status::NowTime + kPause;
  // Like the rules, this has to be set by an arena with this panel.
  fight->GetConfig().ask_details();
}

// --- results ---

void ArenaResultView::Init() {
  BaseView::Init();
  // The window can't be filled without rows, so it waits for the data it is opened with.
  is_modal = is_any_click_close = needs_data = true;
}

void ArenaResultView::InitSkin() {
  texture_path_list = {"res/xui/cross_match.png"};
  config_tab = {{"cross_match_ui_cfg", 6}};
}

void ArenaResultView::LoadCallBack(int, int) {
  list_ = CreateListView("phList", "phCell", ClassOf<CrossMatchRankResultRender>());
  mine_ = ShowScore(*this, "phMy", ResPath::GetCrossMatch("kfzb_shz_wf_"), NumberBarGravity::Right, 0);
  other_ = ShowScore(*this, "phOther", ResPath::GetCrossMatch("kfzb_shz_df_"), NumberBarGravity::Left, 0);
}

void ArenaResultView::OnFlush(const Value& t, int) {
  mine_->SetNumber(fight->GetMine());
  other_->SetNumber(fight->GetOther());
  // Present for a finished fight only. Details of a running one come under "info" and show scores
  // and rows, but no outcome.
  const Value result = t["result"];
  N("imgMy").SetVisible(bool(result));
  N("imgOther").SetVisible(bool(result));
  // Without rows the list keeps what it had.
  if (const Value rows = (result ? result : t["info"])["rows"]) list_->SetDataList(rows);
  if (!result) return;
  constexpr const char *kDraw = "kfzb_bq_pj", *kWon = "kfzb_bq_shl", *kLost = "kfzb_bq_shb";
  const int won = fight->GetResult();
  // The result is told from the player's side: 1 puts the victory on the left and the defeat on
  // the other side, 2 the reverse, and 0 a draw on both.
  N("imgMy").SetImage(ResPath::GetCrossMatch(won == 0 ? kDraw : won == 1 ? kWon : kLost));
  N("imgOther").SetImage(ResPath::GetCrossMatch(won == 0 ? kDraw : won == 1 ? kLost : kWon));
}

void CrossMatchRankResultRender::OnFlush() {
  const Color3B color = data["isOur"] ? COLOR3B::BLUE : COLOR3B::RED;
  // Cells may lack some of the labels, so a missing one is passed over, and one render fits
  // several layouts.
  auto write = [&](const char* label, const std::string& text) {
    if (Has(label)) N(label).SetText(text).SetColor(color);
  };
  write("labName", data["name"].Str());
  write("labJob", RoleData::GetProfNameByType(int(data["job"].Int())));
  write("labKill", data["killCount"].Str());
  write("labCollect", data["collectCount"].Str());
  write("labPoint", data["point"].Str());
  write("labHonor", data["honor"].Str("0"));
  const Value change = data["addIntegral"];  // included in the points
  // A gain of 5 reads "1005+5". A loss brings its own minus sign, so only values from 0 up get the
  // plus.
  write("labIntegral", data["integral"].Str() + (change && change.Int() >= 0 ? "+" : "") + change.Str());
  for (auto [image, flag] :
       {std::pair("imgKill", "isKill"), {"imgCollect", "isCollect"}, {"imgDeserter", "isDeserter"}})
    N(image).SetVisible(bool(data[flag]));
}

// --- awards for ranks ---

void CrossMatchRankAwardRender::CreateChildCallBack() {
  awards_ = CreateItemListView("phAward");
  awards_->SetItemsInterval(3);
}

void CrossMatchRankAwardRender::OnFlush() {
  // A range such as 4 to 10 is shown by its first rank.
  ShowRankPlace(*this, RankRange::Of(data).first);
  // The name stands in where a row has no description.
  N("labRank").SetText(data["rankDesc"].Str(data["rankName"].Str()));
  awards_->SetData(data["awards"]);
}

void ArenaAwardView::Init() {
  BaseView::Init();
  is_modal = is_any_click_close = true;
}

void ArenaAwardView::InitSkin() { config_tab = {{"cross_match_ui_cfg", 5}}; }

void ArenaAwardView::LoadCallBack(int, int) {
  list_ = CreateListView("phList", "phCell", ClassOf<CrossMatchRankAwardRender>());
  // Rows and description are asked for once, when the window loads, so later changes don't reach
  // an open window.
  list_->SetDataList(GetRows());
  N("labDesc").SetText(GetDesc());
}
