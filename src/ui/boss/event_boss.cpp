/*
 * Keeps whether an event's boss is there and when it is expected, and shows this on a page and on
 * a panel in the boss's scene. SetOpen and Announce take the news, store it, then refresh the
 * views and the condition for the icon. Page and panel look up their EventBoss by the key of their
 * view, so one pair of classes can serve several events.
 */
#include "ui/boss/event_boss.h"

#include "core/language.h"
#include "core/status.h"
#include "core/time_util.h"
#include "game/bag/api.h"
#include "game/boss/api.h"
#include "ui/common/common_ctrl.h"

static constexpr double kLate = 20, kNever = -900;  // seconds; kNever: any value below -kLate

void EventBoss::Init() {
  Listed::Init();
  if (config_.icon) GameCondMgr::Instance->AddCondType(config_.icon, "ActBossIsOpen", Box(this));
  if (!config_.panel.empty())
    CommonCtrl::Instance->RegistViewDefByScene(config_.scene, std::string_view(config_.panel));
}

void EventBoss::SetOpen(bool open) {
  // WantsDot and IsShowBossIcon read this, so it must be set before the refresh and the checks
  // below.
  is_open_ = open;
  Flush();
  CheckCondType("ActBossIsOpen", true);
  DoRemind(config_.remind);  // without delay, like the button
  if (open && config_.ad) Ad::Show(*config_.ad, {});
}

void EventBoss::Announce(double seconds) {
  // Kept as a moment, not a duration, so GetNoticeTime counts down without a timer.
  comes_at_ = Status::NowTime + seconds;
  Flush();
  CheckCondType("ActBossIsOpen");
  // Time alone ends the icon, so the condition needs one more check. After Announce(60) the notice
  // time is -10 at 70 seconds, still above -kLate; at 80 it is -20, and the icon goes unless the
  // boss is there.
  AddDelayTimer([this] { CheckCondType("ActBossIsOpen"); }, seconds + kLate);
}

double EventBoss::GetNoticeTime() const {
  if (is_open_) return 0;
  return comes_at_ ? *comes_at_ - Status::NowTime : kNever;
}

bool EventBoss::IsShowBossIcon() { return is_open_ || GetNoticeTime() > -kLate; }

void EventBoss::Enter() { is_open_ ? config_.enter() : FloatingTopRightText(L("EventBoss.NotThere")); }

// --- its page ---

void EventBossPage::InitSkin() { config_tab = {{"event_boss_ui_cfg", 1}}; }

void EventBossPage::LoadCallBack(int, int) {
  boss = EventBoss::OfView(view_def->GetKeys());
  model = CreateModel("phModel", ResPath::GetMonsterBigAnimPath);
  drops = CreateItemRow("phDrop");
  Click("btnDo", [this] { boss->Enter(); });
}

void EventBossPage::FlushPanel() {
  const Value monster = Boss::GetMosterCfg(boss->GetConfig().boss);
  model->Show(int(monster["modelid"].Int()));
  N("labName").SetText(monster["name"]);
  drops->SetData(ItemApi::GetMyAwards(boss->GetConfig().drops()));
  N("btnDo").SetText(boss->IsOpen() ? "前 往" : "未刷新").SetRemindFlag(boss->IsOpen());
}

// --- in its scene ---

void EventBossPanel::InitSkin() {
  config_tab = {{"event_boss_ui_cfg", 2}};
  view_pos = {135, 390};
}

Value EventBossPanel::GetBossList() {
  const EventBoss& boss = *EventBoss::OfView(view_def->GetKeys());
  const auto& config = boss.GetConfig();
  Value row{{"nBossId", config.boss}};
  if (config.at.x > 0) row.Set("freshPos", Value::List({config.at.x, config.at.y}));
  if (!boss.IsOpen()) {
    // Turns the seconds left into a moment on the server's clock.
    row.Set("endTime", GetServerTime() + boss.GetNoticeTime());
    row.Set("alive", "未刷新");  // the boss is late
  }
  return Value::List({row});
}

bool EventBossPanel::NeedHide(int scene_id, SceneType, int) {
  return scene_id != EventBoss::OfView(view_def->GetKeys())->GetConfig().scene;
}
