/*
 * Fills the panel shown during an activity, the window with its result and the bar that runs until
 * the next award. The static Show methods pack their arguments into a table under a key such as
 * "result" or "award", and OnFlush of the opened window unpacks the same key, so both sides have
 * to agree on the names. The panel is driven by events instead, and the result window by a timer
 * that ticks once a second.
 */
#include "ui/window/activity_panel.h"

#include "core/global_events.h"
#include "core/global_func.h"
#include "core/language.h"
#include "core/time_util.h"
#include "game/activity/api.h"
#include "game/cross_server/api.h"
#include "game/dig/api.h"
#include "game/role/api.h"
#include "game/scene/api.h"
#include "ui/people/rank_place.h"
#include "ui/rich_text/rich_text_util.h"

// --- the panel ---

void ActivityPanel::Init() {
  SceneOptBaseView::Init();
  // The message can arrive while the panel is closed or its layout is not loaded yet, when there
  // are no labels to fill.
  Bind(Activity::EventUpdateInfo, [this] {
    if (IsOpen() && IsLoaded()) FlushPanel();
  });
  Bind(SceneEventType::SCENE_LOADING_STATE_QUIT, [this] {
    if (IsOpen() && IsLoaded()) SetDesc("labTitle", SceneApi::GetSceneName());
  });
}

// When the time is over, the last text stays until the activity has ended.
std::string ActivityPanel::GetTimeStr() {
  // time_ is replaced only while time is left. A panel that has never seen any returns an empty
  // text.
  if (const double left = GetLastTime(); left > 0)
    time_ = L("Common.ActivityTime2", {TimeUtil::FormatSecond2HMS(left)});
  return time_;
}

std::string ActivityPanel::GetExitDesc() { return L("Common.ActivityQuit"); }
void ActivityPanel::SureExit() { Activity::SendQuit(); }

void ActivityPanel::RankCell::OnFlush() {
  ShowRankPlace(*this, int(data["rank"].Int()), data["name"].Str() == RoleApi::GetRoleName());
  N("labName").SetText(data["name"]);
  N("labPoint").SetText(GlobalFunc::ConverMoney(data["point"].Int(), 1));
}

// --- the result ---

void ActivityBaseResultView::Result::AddPlaces(std::span<const std::string, 3> names, const char* text) {
  int place = 0;
  for (const std::string& name : names) {
    // Counted before the name is tested, so an empty name still uses up its place: {"A", "", "C"}
    // gives a line for place 1, a blank one and a line for place 3.
    ++place;
    lines.push_back(
        name.empty() ? ""
                     : L(text, {RichTextUtil::WithoutMarks(name), Language("Common")["ChineseNum"][place]}));
  }
}
// Lines are appended, but mine and awards are overwritten. The three places leave one of the
// window's four lines for the caller, before or after them.
void ActivityBaseResultView::Result::Add(const ActivityCmd::Result& told, const char* text, const char* own) {
  AddPlaces(told.first, text);
  mine = L(own, {told.rank});
  awards = Value::ListOf(told.awards);
}

void ActivityBaseResultView::Show(ViewKey window, const Result& result) {
  Feature::OpenFlushByDef(window, 0, "result",
                          {{"lines", Value::ListOf(result.lines)},
                           {"mine", result.mine},
                           {"awards", result.awards ? result.awards : Value::NewTable()},
                           {"stays", result.stays}});
}

void ActivityBaseResultView::Init() {
  is_modal = needs_data = true;
  BaseView::Init();
  // Only a window that has no layout by now gets the common one, so a derived class can bring its
  // own.
  if (config_tab.empty()) config_tab = {{"result_ui_cfg", 3}};
}

void ActivityBaseResultView::LoadCallBack(int, int) {
  list_ = CreateItemRow("phList");
  Click("btnSure", [this] { CloseHelper(); });
}

void ActivityBaseResultView::OnFlush(const Value& t, int) {
  constexpr int kLines = 4, kSeconds = 10;
  const Value result = t["result"];
  // A flush without a result leaves the texts and the countdown as they are.
  if (!result) return;
  for (int i = 1; i <= kLines; ++i) N({"richRank", i}).ParseRichText(result["lines"][i].Str(), 20);
  N("richMyRank").ParseRichText(result["mine"], 20);
  list_->SetData(result["awards"]);
  // A second result may come while the first still counts down. With two timers the seconds would
  // run twice as fast.
  CancelQuest(timer_);
  N("labTime").SetText("");
  // One more than shown, because the direct call of OnSecond below takes the first at once: 11
  // becomes "(10S)" immediately, and the window closes ten ticks later.
  left_ = result["stays"] ? 0 : kSeconds + 1;  // 0: until the player closes it
  timer_ = AddRunQuest(ON(OnSecond), 1);
  OnSecond();
}

// Hidden while a corpse can be dug up, or the window of a dead role would cover it.
void ActivityBaseResultView::OnSecond() {
  if (!IsOpen()) return CancelQuest(timer_);
  const bool waits = Dig::GetOffered() || IsOpenByDef("Fuhuo");
  GetRealRootNode()->setVisible(!waits);
  // While the window is hidden the countdown rests, so the player still gets the full time
  // afterwards. The test for 0 has to come before the decrement, or a window that stays would
  // close at its first tick.
  if (waits || !left_) return;
  if (--left_ <= 0) return CloseHelper();
  N("labTime").SetText("(" + std::to_string(left_) + "S)");
}

// --- awards at intervals ---

void ActivityBaseTimeAwardView::Show(ViewKey bar, int seconds, const std::string& desc,
                                     const std::string& award) {
  if (seconds <= 0) return Feature::CloseViewByDef(bar);
  Feature::OpenFlushByDef(bar, 0, "award", {{"seconds", seconds}, {"desc", desc}, {"award", award}});
}

void ActivityBaseTimeAwardView::SetAward(ViewKey bar, const std::string& award) {
  Feature::FlushOpenByDef(bar, 0, "text", {{"award", award}});
}

void ActivityBaseTimeAwardView::Init() {
  constexpr float kUp = 217;  // between the notices above the chat and the potions
  can_penetrate = needs_data = true;
  zorder = -1;  // below other windows
  BaseView::Init();
  if (config_tab.empty()) config_tab = {{"scene_opt_ui_cfg", 8}};
  if (view_def) view_def->cannotbeclose = true;  // by CloseAllView
  SetRootNodeOffPos({0, kUp}, false, {0.5f, 0});
  Bind(CrossServer::EventUpdateState, [this] { CloseHelper(); });  // which ends the activity
}

void ActivityBaseTimeAwardView::LoadCallBack(int, int) { progress_ = CreateProgressBar("bar"); }

void ActivityBaseTimeAwardView::OnFlush(const Value& t, int) {
  constexpr double kMore = 0.5;  // until the next award arrives
  const Value award = t["award"];
  // Handled before the award, whose own text wins if both come in one flush.
  if (const Value text = t["text"]) N("rich").ParseRichText(text["award"], 20);
  if (!award) return;
  N("labBar").SetText(award["desc"]);
  N("rich").ParseRichText(award["award"], 20);
  // Jumps back to empty without animation, then fills over the new time, which must be set before
  // the fill starts. With 30 seconds the bar takes 30.5, so it is not quite full when the award is
  // due.
  progress_->SetPercent(0, false);
  progress_->SetTotalTime(award["seconds"].Num() + kMore);
  progress_->SetPercent(100);
}
