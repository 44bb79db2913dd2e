/*
 * Asks the server for the trips to the city and the temple hall, and finishes them on arrival.
 * SendEnter and SendEnterZZ store a plan before they send the request. When a scene has loaded,
 * CheckNeedMove drops a stale plan or starts a short timer, and LaterToMove then uses the plan up.
 * The server's messages set the state and the camp that other modules read.
 */
#include "game/cross_server/cross_server_cc.h"

#include "game/activity/api.h"
#include "game/ad/api.h"
#include "game/guaji/api.h"
#include "game/scene/api.h"

constexpr double kPlanTimeout = 30;  // seconds in which the next scene must load, or the plan is dropped

void CrossServerCC::RegisterAllProtocols() {
  RegisterProtocol(CrossCmd::kThere, ON(DoCrossState));
  RegisterProtocol(CrossResultCmd::kOwner, ON(DoMJResult));
  RegisterProtocol(CrossResultCmd::kSiege, [](int seconds) {
    Ad::Show(Ad::CrossSiege, {{"seconds", seconds}});
  });
  RegisterProtocol(CrossCmd::kOpen, [this](bool open, int camp) {
    is_open_cross_ = open;
    my_camp_ = camp;
    CheckCondType("OpenCrossserver");
  });
}

// Closes all windows but scene panels: their requests would go to the wrong server. An escort continues there, other activities end.
void CrossServerCC::DoCrossState(bool is_there) {
  // Set before the event, so that its listeners already read the new state.
  is_cross_state_ = is_there;
  ViewManager::Instance->CloseAllView();
  if (!IsOpenByDef("EscortOpt")) Activity::DoQuit();
  Fire(CrossServer::EventUpdateState);
  CommonCtrl::Instance->OnChangeSceneInCross();
  Ad::CloseAdByType(Ad::CrossSiege);
}

void CrossServerCC::DoMJResult(int type, const std::string& name, int job, int sex,
                               const List<SentAward>& awards) {
  using namespace CrossServer;
  const Value news{{"type", type},
                   {"name", name},
                   {"job", job},
                   {"sex", sex},
                   {"awards", Value::ListOf(awards)},
                   {"notAutoOut", type == StaysResult || type == StaysResult2}};
  // The territory window gets nothing but the awards; the others get the whole record.
  if (type == TerritoryResult)
    OpenFlushByDef("GuildWarTerrVictory", 0, "update", {{"awards", news["awards"]}});
  else
    OpenFlushByDef(type == SecretResult ? "CrossServerMJResult1" : "CrossServerMJResult2", 0, "update", news);
}

// --- entering ---

void CrossServerCC::SendEnter(int move_type) {
  Activity::GoElsewhere([=, this] {
    // Made inside the callback, so the 30 seconds count from the moment it runs. A move type of 0
    // gives no plan, and the assignment then also clears an older one.
    plan_ = CreateMoveInfoByType(move_type, "main_left_info", GetCityId());
    SendProto(CrossCmd::kGoToCity);
    CloseViewByDef("CrossServer");
  });
}

void CrossServerCC::SendEnterZZ(int move_type) {
  Activity::GoElsewhere([=, this] {
    plan_ = CreateMoveInfoByType(move_type, "zz_left_info", GetTempleHallId());
    SendProto(CrossCmd::kGoToHall);
    CloseViewByDef("CrossServer");
  });
}

std::optional<CrossServerCC::Plan> CrossServerCC::CreateMoveInfoByType(int move_type, const char* list,
                                                                       int scene_id) const {
  // The first row with this move type wins. An unknown type gives no plan, so the role just
  // arrives.
  if (move_type > 0)
    for (const Value& row : Cfg("CLIENT_CROSS_SERVER_CFG")[list])
      if (row["moveType"] == move_type)
        return Plan{int(row["opt"].Int()),         int(row["x"].Int()),   int(row["y"].Int()),
                    int(row["data"].Int()),        row["viewLink"].Str(), scene_id,
                    Status::NowTime + kPlanTimeout};
  return {};
}

// --- on arrival ---

void CrossServerCC::SetEnterSceneOpt(int x, int y, int opt, int data) {
  // The scene id stays 0, so CheckNeedMove accepts whichever scene loads next.
  plan_ = Plan{.opt = opt, .x = x, .y = y, .data = data, .ends = Status::NowTime + kPlanTimeout};
}

// Drops the plan if the server has refused the teleport, or sent the role elsewhere.
void CrossServerCC::CheckNeedMove() {
  // A plan made at 100 ends at 130: a scene that loads at 131 drops it, one at 130 still keeps it.
  if (plan_ &&
      (Status::NowTime > plan_->ends || (plan_->scene_id && plan_->scene_id != SceneApi::GetSceneId())))
    plan_.reset();
  // A second scene load during the delay starts no second timer; the running one takes whatever
  // plan is there when it fires.
  if (plan_ && !move_timer_) move_timer_ = AddDelayTimer(ON(LaterToMove), 1);
}

void CrossServerCC::LaterToMove() {
  move_timer_ = 0;
  // Taken out first, so that it is carried out once even if the move loads another scene. It may
  // be gone by now, if CheckNeedMove has dropped it during the delay.
  const std::optional<Plan> plan = std::exchange(plan_, {});
  if (!plan) return;
  SceneApi::StopAll();
  switch (plan->opt) {
    case CrossServer::NPC: return Guaji::MoveToSceneNPC(0, plan->x, plan->y, plan->data);
    case CrossServer::Monster: return Guaji::MoveToSceneMonster(0, plan->x, plan->y, plan->data);
    case CrossServer::Win: return void(OpenViewByDef(plan->viewLink));
    case CrossServer::AutoFight: return Guaji::SetGuajiType(GuajiType::Auto);
  }
}

PROVIDE(CrossServer::isCrossState, CrossServerCC::isCrossState);
PROVIDE(CrossServer::isOpenCross, CrossServerCC::isOpenCross);
PROVIDE(CrossServer::myCamp, CrossServerCC::myCamp);
PROVIDE(CrossServer::SendEnter, CrossServerCC::SendEnter);
PROVIDE(CrossServer::SendEnterZZ, CrossServerCC::SendEnterZZ);
PROVIDE(CrossServer::SendOut, CrossServerCC::SendOut);
PROVIDE(CrossServer::SetEnterSceneOpt, CrossServerCC::SetEnterSceneOpt);
PROVIDE(CrossServer::CheckNeedMove, CrossServerCC::CheckNeedMove);
