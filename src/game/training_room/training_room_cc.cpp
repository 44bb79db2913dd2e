/*
 * Keeps the client's state of the training tower and turns server messages into events, reminders
 * and result windows. Answers store the highest layer, the claimed milestone, the ranking and the
 * earnings; pages then read these fields when an event arrives. A layer message and a fight result
 * both pass through OnLayer, which starts the repeated query for earnings once a layer is cleared.
 * A won fight can lead straight into the next one through GoOn. The controller at the end owns the
 * object that quests and reminders read.
 */
#include "game/training_room/training_room_cc.h"

#include "game/dungeon/api.h"
#include "game/nobility/api.h"
#include "game/quest/api.h"
#include "game/scene/api.h"
#include "game/shen_wei/api.h"
#include "game/vip/api.h"
#include "ui/window/result_view.h"

void TrainingRoomCC::Init() {
  BaseProtocol::Init();
  // The dialog's action leaves the current dungeon, so it is dropped as soon as another scene
  // starts to load.
  Bind(SceneEventType::SCENE_LOADING_STATE_ENTER, [this] { questAlert_ = nullptr; });
}

void TrainingRoomCC::RegisterAllProtocols() {
  using namespace TrainingCmd;
  RegisterProtocol(kEarned, ON(OnProfit));
  RegisterProtocol(kClaimed, [this](int layer) {
    // Stores the new value in either case, but a repeated number ends here: the event makes the
    // page sink its lowest floor, which must happen once per claim.
    if (std::exchange(curGetLayer5, layer) == layer) return;
    DispatchEvent(EventUpdateLayer);
    DoRemindDelayTime("TrainingRoom");
  });
  RegisterProtocol(kRanks, ON(OnRank));
  RegisterProtocol(kLayers, [this](int cleared, int claimed) {
    curLayer = cleared;
    curGetLayer5 = claimed;
    OnLayer();
    Fire(TrainingRoom::EventUpdate);
  });
  RegisterProtocol(kResult, ON(OnResult));
}

void TrainingRoomCC::OnProfit(const List<TrainingCmd::Earned>& earned) {
  // Read before the list is replaced: a nil list means that no answer has come yet, so this one
  // reports the offline earnings.
  const bool is_first = !curProfitList_;
  curProfitList_ = Value::NewTable();
  for (const auto& sum : earned)
    curProfitList_.Push(
        {{"type", sum.type}, {"id", sum.id}, {"count", sum.count}, {"privilegeCount", sum.by_privilege}});
  DispatchEvent(EventUpdateProfit);
  if (is_first) Fire(TrainingRoom::EventOfflineProfit, curProfitList_);
  DoRemindDelayTime("TrainingRoomExp");
}

void TrainingRoomCC::OnRank(int mine, const List<TrainingCmd::Ranked>& first) {
  myRank = mine;
  rankList = Value::NewTable();
  for (const auto& who : first) rankList.Push({{"name", who.name}, {"layer", who.layer}});
  DispatchEvent(EventRank);
}

void TrainingRoomCC::OnLayer() {
  constexpr double kInterval = 120;
  DoRemindDelayTime("TrainingRoom");
  Fire(ShenWei::EventQuest);
  // The handle check keeps later layer messages and results from adding a second timer. At layer 0
  // there is nothing to ask for, so none starts.
  if (curLayer > 0 && !profitTimer_) profitTimer_ = AddRunQuest(ON(SendQueryProfit), kInterval);
}

// --- layers and earnings ---

bool TrainingRoomCC::IsTrainingRoomFB(int fuben_id) { return GetLayerCfg(1)["nFbId"].Int() == fuben_id; }

// Rounds up to the next milestone, strictly above the layer: 3 gives 5, 5 gives 10, 12 gives 15.
// Before the first clear the goal is layer 1.
int TrainingRoomCC::GetNext5Start(int layer) { return layer <= 0 ? 1 : (layer / LayerRang + 1) * LayerRang; }

bool TrainingRoomCC::HasWingsFor(const Value& layer) {
  return RoleData::Instance->GetAttr(OBJ_ATTR::ACTOR_SWING_LEVEL) >= layer["needWingLev"].Int();
}

// Several kinds may stand for copper: the last one counts.
TrainingRoomCC::Profit TrainingRoomCC::GetCurProfitCount() const {
  Profit sum;
  for (const Value& part : curProfitList_) {
    using namespace tagAwardType;
    const int64_t type = part["type"].Int();
    if (type == qatCoin || type == qatBindCoin) sum.copper = part["count"].Int();
    if (type == qatExp) sum.exp = part["count"].Int();
  }
  return sum;
}

std::string TrainingRoomCC::FormatProfitStr(int layer) {
  if (layer <= 0) return L("Common.No");
  const Value awards = TrainingRoom::GetEarnings(layer);
  // Turns ten-thousandths per second into a whole amount per hour, rounded up: 26 * 3600 / 10000 =
  // 9.36 gives 10.
  auto hourly = [&](int part) { return int64_t(std::ceil(awards[part]["count"].Num() * 3600 / 10000)); };
  return L("TrainingRoom.Tip4", {hourly(1), hourly(2)});
}

std::string TrainingRoomCC::FormatPrivilegeStr() {
  const int tier = Nobility::GetLevelCheckTemp(), top = Nobility::GetMaxLevel();
  auto line = [](int of, bool held) {
    const Value row = Nobility::GetCfg(of);
    return L("TrainingRoom.Tip6",
             {held ? COLORSTR::GREEN : COLORSTR::GRAY, row["TitleName"], row["TrainingAwardAddRate"]});
  };
  const std::string now = tier > 0 ? line(std::min(tier, top), true) : "";
  // Below the top, a grey line for the next tier follows the green one. With tier 0 the green part
  // is empty and the grey line shows tier 1; at the top the green line stands alone.
  return tier >= top ? now : now + "\n" + line(std::max(tier, 0) + 1, false);
}

// --- a fight has ended ---

void TrainingRoomCC::OnResult(bool has_won, int layer) {
  // Stored for a loss as well as a win, and before the windows below, which read curLayer.
  curLayer = layer;
  OnLayer();
  if (!has_won) return CommonFailView1::Show({.ways = Cfg("CLIENT_GAME_GLOBAL_CFG")["fail_view_ways"][1]});
  constexpr int kSeconds = 5;
  // Nil above the top layer, which leaves out both the button to go on and the hint about wings.
  const Value next = GetLayerCfg(curLayer + 1);
  CommonWinView1::Show(
      {.awards = GetLayerCfg(curLayer)["awards"],
       .btn2 = next ? ResultBtn{L("TrainingRoom.Tip11"), Tie([this] { GoOn(); })} : ResultBtn(),
       .timeDown = kSeconds,
       .richDesc2 = next && !HasWingsFor(next) ? L("TrainingRoom.Tip13") : ""});
}

void TrainingRoomCC::GoOn() {
  auto leave = [] { FubenMulti::SendExitReq(SceneApi::GetFubenId()); };
  // A finished main quest tied to the tower comes before the next fight: leaving is handed to the
  // dialog, and no challenge is sent.
  if (Quest::GetFirstMainQuestIsComplete() && Quest::GetCurQuestExt()["isTrainingRoom"])
    return void(ShowJustSure(questAlert_, L("TrainingRoom.QuestDone"), leave));
  if (HasWingsFor(GetLayerCfg(curLayer + 1))) return SendChallenge();
  FloatingTopRightText(L("TrainingRoom.Tip10"));
  leave();
}

PROVIDE(TrainingRoom::curLayer, TrainingRoomCC::curLayer);
PROVIDE(TrainingRoom::SendQueryProfit, TrainingRoomCC::SendQueryProfit);
PROVIDE(TrainingRoom::SendGetProfit, TrainingRoomCC::SendGetProfit);

// These are static objects, so the lambdas look up Instance when a quest asks and not while they
// are built, when the controller has not yet made it.
static const ShenWeiQuest climbed{ShenWeiQuest::Tower,
                                  [](int64_t) { return TrainingRoomCC::Instance->curLayer; }};
static const VipQuest height{VipQuest::TrainingRoom,
                             [](const Value&) { return TrainingRoomCC::Instance->curLayer; }};

class TrainingRoomCtrl : public BaseController {
  SINGLETON(TrainingRoomCtrl)
  void Init() override {
    BaseController::Init();
    cc_ = New<TrainingRoomCC>();
    // The first names must match those given to DoRemindDelayTime, or a change of layer or
    // earnings would not refresh the hint. Both hints belong to the same page.
    RegistRemind("TrainingRoom", "TrainingRoom#Room", [this] { return cc_->CheckCanGet5Award(); });
    RegistRemind("TrainingRoomExp", "TrainingRoom#Room", [this] { return cc_->CheckExpRemind(); });
  }

 private:
  Own<TrainingRoomCC> cc_;
};
MODULE(TrainingRoomCtrl);
