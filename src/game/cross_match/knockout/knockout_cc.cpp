/*
 * Runs the client's side of the knock-out of teams: the bracket, the own match, watching others
 * and praise for teams. Messages from the server are turned into tables for the windows or handed
 * to the shared ArenaFight, which is set up here with the windows and the scene of this arena. The
 * stage told by kNow ties the parts together: it decides which duels can be watched and makes the
 * open windows ask for fresh data. Requests go out from Watch() and SendZan(), which first check
 * on the client what can be refused without asking.
 */
#include "game/cross_match/knockout/knockout_cc.h"

#include "game/activity/api.h"
#include "game/cross_match/race/race_cc.h"
#include "game/scene/api.h"
#include "ui/common/main_btn.h"
#include "ui/cost/cost.h"
#include "ui/handlers.h"

static const HandlerOf<class CrossMatchCtrl, CrossMatchKnockoutCC> knockout;

static Value RaceCfg() { return Cfg("Cross3V3BattleCfg"); }

void CrossMatchKnockoutCC::Init() {
  // Made before anything else, since the message handlers below use it.
  fight_ = New<ArenaFight>(ArenaFight::Config{.scene_id = [] { return int(RaceCfg()["nSceneId"].Int()); },
                                              .strip = "Cross3V3RaceOpt2",
                                              .side = "Cross3V3RaceOpt1",
                                              .result = "Cross3V3Result",
                                              .rules = &RaceCfg,
                                              .ask_details = Tie(ON(SendQueryCurRace))});
  BaseProtocol::Init();
  Bind(SceneEventType::SCENE_LOADING_STATE_ENTER, [this](int scene_id, SceneType, int) {
    // Loading any other scene ends the watching that kWatches began. The flag keeps ordinary
    // changes of scene from resetting it needlessly.
    if (scene_id != RaceCfg()["nSceneId"].Int() && is_watching_) SetWatching(false);
  });
}

static Value ListTeam(const List<KnockoutCmd::Head>& team) {
  Value side = Value::NewTable();
  for (const auto& who : team) side.Push({{"job", who.prof}, {"sex", who.sex}, {"name", who.name}});
  return side;
}

// Serves both the list during the fight and the final one. The row gets honor only in the final
// one, because the message sent during the fight doesn't carry it.
template <bool kHasEnded>
static Value ListFighters(const List<KnockoutCmd::Fighter<kHasEnded>>& fighters) {
  Value rows = Value::NewTable();
  for (const auto& who : fighters) {
    Value row{{"isOur", who.is_own},
              {"name", who.name},
              {"job", who.prof},
              {"killCount", who.kills},
              {"collectCount", who.gathered},
              {"point", who.points},
              {"isDeserter", !who.stays},
              {"isKill", who.kills_most},
              {"isCollect", who.gathers_most}};
    if (kHasEnded) row.Set("honor", who.honor);
    rows.Push(row);
  }
  return rows;
}

void CrossMatchKnockoutCC::RegisterAllProtocols() {
  using namespace KnockoutCmd;
  RegisterProtocol(kCalled, [](int seconds, const List<Head>& mine, const List<Head>& other) {
    // The window stays for at least two seconds, even if the call comes with 0 or 1 left.
    constexpr int kLeast = 2;
    OpenFlushByDef("Cross3V3RaceStartView", 0, "info",
                   {{"my", ListTeam(mine)}, {"other", ListTeam(other)}, {"time", std::max(seconds, kLeast)}});
  });
  RegisterProtocol(kReady, [this](int seconds) {
    CrossMatch3V3CC::Instance->StopPointRace();  // it uses the same scene
    fight_->Ready(seconds);
  });
  RegisterProtocol(kFight, [this](int seconds) {
    // Done here as well, so that it also holds if no kReady came before.
    CrossMatch3V3CC::Instance->StopPointRace();
    fight_->Fight(seconds);
  });
  RegisterProtocol(kScore, [this](int mine, int other) { fight_->SetScore(mine, other); });
  RegisterProtocol(kFighters, [this](int mine, int other, const List<Fighter<false>>& all) {
    fight_->SetScore(mine, other);
    fight_->ShowDetails(ListFighters(all));
  });
  RegisterProtocol(kEnd, [this](int result, int mine, int other, const List<Fighter<true>>& all) {
    // The score goes first, so the fight already has the final one when it ends.
    fight_->SetScore(mine, other);
    fight_->End(result, ListFighters(all));
  });
  RegisterProtocol(kStage, ON(OnRaceStageInfo));
  // The new stage is stored before the windows are refreshed, as they and Watch() go by it. Only
  // open windows ask the server again.
  RegisterProtocol(kNow, [this](int stage, int round) {
    race_cur = {.stage = stage, .round = round};
    DoRemindDelayTime("Match3V3");  // no challenges during the knock-out
    FlushOpenByDef("CrossMatch3V3#PointRace");
    if (IsOpenByDef("CrossMatch3V3#Match3V3")) SendQueryRace(Top1);  // a new one has no champion yet
    if (IsOpenByDef("Cross3V3RankZan")) SendQueryZanRank();          // and other teams
  });
  RegisterProtocol(kWatches, [this] { SetWatching(true); });
  RegisterProtocol(kCamp, [](int camp) { SceneApi::SetMainRoleAttr(OBJ_ATTR::ACTOR_CAMP, camp); });
  // The server tells the seconds that remain; they are kept as a point in time, so the value stays
  // right without being counted down. With 90 told at 1000 it is 1090.
  RegisterProtocol(kPraise, [this](int left, int today, int total, int next) {
    zan_count_ = left;
    zan_today_count = today;
    zan_total_count = total;
    zan_next_ = Status::NowTime + next;
    FlushOpenByDef("Cross3V3RankZan");
  });
  // Ranks come from the order of the message: the count is read before the row is added, so the
  // first team gets 1. The praise of the own team is told, too, but not kept.
  RegisterProtocol(kPraised, [this](int my_rank, int64_t, const List<Praised>& teams) {
    zan_my_rank = my_rank;
    zan_rank_list = Value::NewTable();
    for (const Praised& team : teams)
      zan_rank_list.Push({{"rank", zan_rank_list.Count() + 1},
                          {"id", team.team},
                          {"name", team.name},
                          {"count", team.times}});
    FlushOpenByDef("Cross3V3RankZan");
  });
  RegisterProtocol(kPraiseGiven, [this] {
    if (IsOpenByDef("Cross3V3RankZan")) SendQueryZanRank();
  });
  RegisterProtocol(kFinalists, [this](const List<Finalist>& teams) {
    // Adds or overwrites single teams. Those not in the message keep the number told earlier.
    for (const Finalist& finalist : teams) praised_[finalist.team] = finalist.times;
    FlushOpenByDef("CrossMatch3V3#Match3V3");
  });
}

void CrossMatchKnockoutCC::SetWatching(bool watching) {
  is_watching_ = watching;
  SceneApi::SetIsWatching(watching);
}

// --- the bracket ---

Value CrossMatchKnockoutCC::GetRaceInfoByStage(int stage) const {
  // A stage not told yet gives an empty table, without "left" and "right".
  const auto found = stages_.find(stage);
  return found == stages_.end() ? Value::NewTable() : found->second;
}

// Splits the duels of a stage into the two halves of the bracket. Stage 3 has 4 duels: 1 and 2 go
// left, 3 and 4 right. Stage 1 has a single one, and the lower limit of 1 for the half puts it on
// the left, leaving the right side empty.
void CrossMatchKnockoutCC::OnRaceStageInfo(int stage, const List<KnockoutCmd::Duel>& duels) {
  // Has to come before the shift, which takes its width from the stage.
  if (stage < Top1 || stage > Top64) return;
  const int matches = 1 << (stage - 1), half = std::max(matches / 2, 1);
  Value left = Value::NewTable(), right = Value::NewTable();
  for (int i = 1; i <= matches; ++i) {  // with empty ones if fewer were told
    const KnockoutCmd::Duel& duel = duels[i];
    (i <= half ? left : right)
        .Push({{"stage", stage},
               {"left", duel.left},
               {"right", duel.right},
               {"result", duel.result},
               {"leftId", duel.left_id},
               {"rightId", duel.right_id}});
  }
  stages_[stage] = {{"left", left}, {"right", right}};
  FlushOpenByDef("CrossMatch3V3#Match3V3");
}

void CrossMatchKnockoutCC::Watch(const Value& match, int index) {
  const auto is_now = [match] {  // the request has no stage
    return match["stage"] == GetCurStageAndRound().stage;
  };
  const auto refuse = [] { FloatingTopRightText("本场不可观战"); };
  // A duel with an empty name on either side has no pair to watch.
  if (!is_now() || match["left"].Str().empty() || match["right"].Str().empty()) return refuse();
  // Read once and passed on, so the cost charged is the one named in the question.
  const Value price = RaceCfg()["watchNeedZs"];
  ShowCommon(watch_alert_, "进入战场需花费" + price.Str() + "钻石，是否前往？", [=] {
    // Checked on confirmation, not before the question, because the diamonds may change while the
    // dialog is open.
    const Cost cost = Cost::OfDiamonds(price);
    if (!cost.IsEnough()) return cost.OfferMissing();
    Activity::GoElsewhere([=] {
      if (!is_now()) return refuse();  // the next stage has begun during the question
      cost.Send([index] { SendProto(KnockoutCmd::kWatch, index); });
    });
  });
}

// --- praise ---

int64_t CrossMatchKnockoutCC::GetZanByTeam(int64_t team_id) const {
  // Teams whose praise hasn't been told count as 0.
  const auto found = praised_.find(team_id);
  return found == praised_.end() ? 0 : found->second;
}

// The label appears at once, without waiting for the server. The number left isn't lowered here;
// it changes when kPraise arrives.
void CrossMatchKnockoutCC::SendZan(int64_t team_id, const Node& button) {
  if (team_id <= 0) return;
  if (zan_count_ <= 0) return FloatingTopRightText(L("CrossMatch3V3.Tip32"));
  if (zan_after_ > Status::NowTime) return;
  // Allows one praise a second: after a press at 100, others are dropped silently until 101.
  zan_after_ = Status::NowTime + 1;
  GlobalFunc::FloatingLabelByNode(button, L("CrossMatch3V3.Tip31"));
  SendProto(KnockoutCmd::kGivePraise, team_id);
}
