/*
 * Holds what the client knows about the server's events and about the puzzle of merged servers. A
 * message about an event replaces its entry and has the conditions that depend on it checked
 * again; the getters then answer from the entries, though a few events open by other rules.
 * Messages about the puzzle change its progress and claims and then notify both Offers, which ask
 * back for the state through their callbacks. A press on an Offer just sends a request: an award
 * counts as claimed once the server has said so.
 */
#include "game/activity/events/sys_activity_cc.h"

#include "core/global_events.h"
#include "game/activity/api.h"
#include "game/chongzhi/api.h"
#include "game/clientcmd/api.h"
#include "game/combine_server/api.h"
#include "game/god_equip_coming/api.h"
#include "game/guaji/api.h"
#include "net/activity_commands.h"
#include "net/sys_activity_type.h"
#include "ui/runtime/game_cond_mgr.h"

MODULE(SysActivityCC);

using enum REWARD_STATE;

static constexpr const char* kPuzzle = "CombineServer#Puzzle";

// The number is the task's position in questList, so reordering that config also changes where the
// tasks lead.
static void GoToTask(int task) {
  const int merges = OtherData::Instance->GetCombindCount();
  const bool is_reborn =
      RoleData::Instance->GetRoleCircle() >= Cfg("GameCond")["CondId102"]["RoleCircle"].Int();
  const char* view = nullptr;
  switch (task) {
    case 1:
      // With 6 merges the first view opens, with 7 the second and from 8 on the third.
      view = merges < 7 ? "CrossServer#Boss#LunHui" : merges == 7 ? "Supreme#ZZLand" : "EternalField#Fly#Fly";
      break;
    case 2: view = is_reborn ? "CrossServer#Boss#ShengYu" : "Boss#CircleBoss"; break;
    case 3: view = "GodEquipComing#Dominion"; break;
    // This place is reached by flying and not by opening a view, hence the early return.
    case 4: return Guaji::FlyByIndex(int(Cfg("CLIENT_GAME_GLOBAL_CFG")["cityKingIndex"].Int()));
    case 5: view = "Dream#Main"; break;
    case 6: return Chongzhi::GoToRechargeView(false, "", true);
  }
  // A task without a destination does nothing.
  if (view) Feature::OpenViewByDef(view);
}

static Value GetPuzzleCfg() { return CombineRow(GlobalTable("HappyPuzzleCfg")["combineTimesCfg"]); }

void SysActivityCC::Init() {
  BaseProtocol::Init();
  // The Offer keeps no copy of the puzzle. It calls these functions when it needs rows, state or
  // progress, so OnPuzzle has to follow each change.
  tasks_ = New<Offer>(Offer::Config{
      .rows = ON(GetTasks),
      .state = ON(GetPuzzleTaskState),
      .claim = [this](int task) { SendProto(PuzzleCmd::kClaim, task); },
      .title = [this](int task) { return GetTasks()[task]["desc"].Str(); },
      .progress =
          [this](int task) {
            const int64_t need = GetTasks()[task]["nValue"].Int();
            // Progress is capped for display: 9 of 5 appears as 5 of 5. Before the first message
            // it is 0.
            return Offer::Progress{std::min<int64_t>(puzzle_ ? (*puzzle_)[task].progress : 0, need), need};
          },
      .go = &GoToTask,
      .button = [this](int task) { return GetPuzzleTaskState(task) == NOT ? L("Common.Go") : ""; },
      .in_order = true,
      .views = {kPuzzle},
      .remind = "CombineServerPuzzle"});
  // The great award is a list with a single row. Its callbacks ignore the row number, and the
  // claim sends 0, which means the award for all.
  all_ = New<Offer>(Offer::Config{.rows =
                                      [] {
                                        return Value::List({{{"awards", GetPuzzleCfg()["finishAwards"]}}});
                                      },
                                  .state = [this](int) { return GetPuzzleBigRewardState(); },
                                  .claim = [this](int) { SendProto(PuzzleCmd::kClaim, 0); },
                                  .views = {kPuzzle},
                                  .remind = "CombineServerPuzzle"});
}

void SysActivityCC::RegisterAllProtocols() {
  using namespace PuzzleCmd;
  RegisterProtocol(kOpen, [this](bool is_open) {
    // Set before the check, so that conditions evaluated by it already find the new value.
    puzzle_open_ = is_open;
    GameCondMgr::Instance->CheckCondTypeValue("SysActivityOpen", SysActivityType::HappPuzzle);
    OnPuzzle();
  });
  RegisterProtocol(kProgress, [this](int task, int progress) {
    // Progress can arrive before the full list. At extends the list up to this task, and tasks
    // before it begin with no progress and no claim.
    if (!puzzle_) puzzle_.emplace();
    puzzle_->At(task).progress = progress;
    OnPuzzle();
  });
  RegisterProtocol(kClaimed, ON(OnPuzzleReward));
  RegisterProtocol(kAll, [this](bool has_all, const List<Task>& tasks) {
    has_puzzle_award_ = has_all;
    // The full list replaces whatever single messages have gathered so far.
    puzzle_ = tasks;
    OnPuzzle();
  });
  RegisterProtocol(ActivityCmd::kEvent, ON(OnSysActivityOpen));
}

// --- events ---

void SysActivityCC::OnSysActivityOpen(int id, bool is_open, int left, int day) {
  // The remaining time is stored with the moment it arrived, so it can be counted down without
  // further messages. An ended event keeps an entry too, with `open` false.
  sysActivityOpen_[id] = {.open = is_open, .last_time = double(left), .got_at = Status::NowTime, .day = day};
  GameCondMgr::Instance->CheckCondTypeValue("SysActivityOpen", id);
  CheckCondType("SysActivityOpenMult");
  CheckCondType("SysActivityOpenDay");
  if (id == SysActivityType::HappPuzzle) OnPuzzle();
}

// The pointer leads into the map and is valid until ResetSysActivity clears it.
const SysActivityCC::Event* SysActivityCC::Find(int id) const {
  const auto found = sysActivityOpen_.find(id);
  return found != sysActivityOpen_.end() && found->second.open ? &found->second : nullptr;
}

// Some events also open on fixed days after a merge, without a message of the server.
bool SysActivityCC::GetSysActivityIsOpen(int id) const {
  constexpr int kAlwaysOpen = 1000;
  // An open entry from the server decides at once; the rules by day below apply without one.
  if (id >= kAlwaysOpen || Find(id)) return true;
  const int day = GetCombineDays();
  // Both days are included. If the config has no first day, the event stays closed.
  const auto within = [day](const Value& first, int64_t last) {
    return first && first.Int() <= day && day <= last;
  };
  switch (id) {
    case SysActivityType::HappPuzzle: return puzzle_open_;
    case SysActivityType::RichMan: return GodEquipComing::IsRichManOpen();
    case SysActivityType::LuckCard: {
      const Value cfg = GlobalTable("LuckCardCfg");
      // endDay itself is excluded here: with openDay 2 and endDay 5 the event runs on days 2 to 4.
      // The one below includes its last day.
      return within(cfg["openDay"], cfg["endDay"].Int() - 1) && CSOther::CanOpenLuckCard();
    }
    case SysActivityType::Shake: {
      const Value cfg = GlobalTable("YaoYiYaoCfg");
      return within(cfg["openCombineDay"], cfg["endCombineDay"].Int());
    }
    default: return false;
  }
}

double SysActivityCC::GetSysActivityLastTime(int id) const {
  const Event* event = Find(id);
  // With 5 seconds left on arrival, the result 10 seconds later is -5. An event that isn't open
  // gives 0.
  return event ? event->last_time - (Status::NowTime - event->got_at) : 0;
}

int SysActivityCC::GetSysActivityCurDay(int id) const {
  const Event* event = Find(id);
  // A day of 0 from the server, or an event that isn't open, also counts as day 1.
  return event ? std::max(event->day, 1) : 1;
}

int SysActivityCC::GetSurplusActivityDay(int id) const {
  const double now = GetServerTime(), end = now + GetSysActivityLastTime(id);
  // Measures from the start of today and rounds to whole days. At noon with 36 hours left the end
  // is 48 hours after midnight, so 2 days. An end half a minute before midnight still counts as
  // that midnight.
  return int(std::floor((end - TimeUtil::NowDayTimeStart(now)) / 86400 + 0.5));
}

PROVIDE(Activity::GetSysActivityIsOpen, SysActivityCC::GetSysActivityIsOpen);
PROVIDE(Activity::GetSysActivityLastTime, SysActivityCC::GetSysActivityLastTime);
PROVIDE(Activity::GetSysActivityCurDay, SysActivityCC::GetSysActivityCurDay);
PROVIDE(Activity::GetSurplusActivityDay, SysActivityCC::GetSurplusActivityDay);

// --- the puzzle ---

void SysActivityCC::OnPuzzle() {
  // Both are told each time, because the state of the great award depends on the tasks.
  tasks_->OnChange();
  all_->OnChange();
}

void SysActivityCC::OnPuzzleReward(int task) {
  if (!task) {
    has_puzzle_award_ = true;
  } else {
    if (!puzzle_) puzzle_.emplace();
    // Marked here, as this message doesn't bring the full list along.
    puzzle_->At(task).claimed = true;
  }
  // Comes after the change above, so the page already finds the award claimed.
  FlushOpenByDef(kPuzzle, 0, "del", {{"param", task}});
  OnPuzzle();
}

Value SysActivityCC::GetTasks() const {
  const Value tasks = GetPuzzleCfg()["questList"];
  // An empty table lets callers count and index even if no puzzle is configured.
  return tasks ? tasks : Value::NewTable();
}

REWARD_STATE SysActivityCC::GetPuzzleTaskState(int task) const {
  // A task beyond the received list counts as not reached.
  if (!puzzle_ || task > int(puzzle_->Count())) return NOT;
  const PuzzleCmd::Task& now = (*puzzle_)[task];
  // Checked before progress, which stays at its goal after the claim and would make the task
  // claimable again.
  if (now.claimed) return GOT;
  return GetTasks()[task] && now.progress >= GetTasks()[task]["nValue"].Int() ? ABLE : NOT;
}

// Stays false until the list, or progress or a claim of a task, has arrived.
bool SysActivityCC::GetPuzzleState() const { return puzzle_ && tasks_->IsDone(); }

REWARD_STATE SysActivityCC::GetPuzzleBigRewardState() const {
  return !GetPuzzleState() ? LATER : has_puzzle_award_ ? GOT : ABLE;
}

int SysActivityCC::GetPuzzleRedIndex() const {
  // Searches all tasks for a claimable one before it looks for an open one. If task 1 is open and
  // task 2 claimable, the result is 2.
  for (const REWARD_STATE state : {ABLE, NOT})
    for (int task = 1; task <= tasks_->GetCount(); ++task)
      if (GetPuzzleTaskState(task) == state) return task;
  return 0;
}

void SysActivityCC::OpenForTest(int id, double seconds) {
  // Looks like a message of the server, and the next real one for this event replaces it.
  sysActivityOpen_[id] = {.open = true, .last_time = seconds, .got_at = NOW_TIME, .day = 1};
  for (Name type : {"SysActivityOpen", "SysActivityOpenMult"}) CheckCondType(type);
}

static const DevWords words{DevWords::At,
                            {{"@act", "EVENT [SECONDS] has begun", [](const DevWords::Arguments& a) {
                                // Without a number as first argument nothing happens.
                                if (a.HasNum(1))
                                  SysActivityCC::Instance->OpenForTest(int(a.Num(1)), a.Num(2, 1000, 1e9));
                              }}}};
