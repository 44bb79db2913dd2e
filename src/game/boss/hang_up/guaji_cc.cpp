/*
 * Keeps the client's view of hanging up: whether the role hangs up, its fatigue and the last
 * report, as the server sends them. The handlers store a message and then refresh the reminder or
 * an open window. A start passes through Start, which may ask the player first, and SendStart. The
 * role counts as hanging up only once the server's answer reaches OnState, which opens or closes
 * the windows and sets auto-battle going.
 */
#include "game/boss/hang_up/guaji_cc.h"

#include "game/activity/api.h"
#include "game/boss/api.h"
#include "game/guaji/api.h"
#include "game/mainui/api.h"
#include "game/nobility/api.h"
#include "game/scene/api.h"
#include "net/entity.h"
#include "ui/common/common_ctrl.h"
#include "ui/handlers.h"

void BossGuaJiCC::RegisterAllProtocols() {
  using namespace HangUpCmd;
  RegisterProtocol(kState, ON(OnState));
  RegisterProtocol(kReport, [this](int claimed, int64_t kills, int64_t seconds, int64_t fatigue,
                                   const List<SentAward>& killed, const List<SentAward>& recycled) {
    // The message says whether the gains were claimed, the report whether they still wait, so the
    // flag is turned round.
    report_ = {.hasProfit = !claimed,
               .killCount = kills,
               .usePi = fatigue,
               .time = double(seconds),
               .killProfit = Value::ListOf(killed),
               .backProfit = Value::ListOf(recycled)};
    DoRemindDelayTime("BossGuaJi");
  });
  RegisterProtocol(kFatigue, [this](int64_t fatigue) {
    currentPi_ = fatigue;
    FlushOpenByDef("BossGuaJiDesc", 0, "pi");
  });
  RegisterProtocol(kShut, [this](int shut) {
    isOpen_ = !shut;
    CheckCondType("BossGuaJiOpen");
    DoRemindDelayTime("BossGuaJi");
  });
  RegisterProtocol(kClaimed, [this](bool claimed) {
    // A refused claim, for example with a full bag, arrives as false and leaves the gains waiting
    // for another try.
    if (claimed) report_.hasProfit = false;
    DoRemindDelayTime("BossGuaJi");
    FlushOpenByDef("Boss#WildBoss#GuaJi", 0, "update");
  });
}

void BossGuaJiCC::Init() {
  BaseProtocol::Init();
  RegistRemind("BossGuaJi", "Boss#WildBoss#GuaJi", ON(HasRemind));
  // Keeps quests and others from leading the role away, also once the field has loaded.
  CommonCtrl::Instance->RegistCheckSceneFunc(
      Tie([this](int, SceneType type) { return is_hanging_ && type == SceneType::WildBoss; }));
  Bind(SceneEventType::SCENE_CHANGE_COMPLETE, ON(Fight));
  Bind(ObjectEventType::MAIN_ROLE_REALIVE, ON(Fight));
  Bind(OtherEventType::GUAJI_TYPE_CHANGE, ON(Fight));
}

// Restarts auto-battle whenever it has ended, for example by a death.
void BossGuaJiCC::Fight() {
  // Setting Auto only from None leaves another running mode alone, and keeps this handler of
  // GUAJI_TYPE_CHANGE from answering its own change.
  const bool is_there = is_hanging_ && SceneApi::GetSceneType() == SceneType::WildBoss;
  if (is_there && Guaji::GetGuajiType() == GuajiType::None) Guaji::SetGuajiType(GuajiType::Auto);
}

void BossGuaJiCC::OnState(bool hangs, int how) {
  constexpr int kLeaves = 2;  // works offline, so the client returns to the selection of roles
  is_hanging_ = hangs;
  CommonCtrl::Instance->inSpec = is_hanging_;
  Fight();
  if (is_hanging_) {
    CloseViewByDef("MainuiWildTarget");
    OpenViewByDef("BossVIPGuaJi");
    if (how == kLeaves) OpenViewByDef("BossGuaJiCountDown");
    // The exchange shows the dialog once for a start by the player. If the same state comes again
    // after a reconnect, just the countdown opens.
    if (how == kLeaves && std::exchange(starts_, false)) TellThatItLeaves();
  } else {
    CloseViewByDef("BossVIPGuaJi");
    if (Mainui::IsWildScene(SceneApi::GetSceneId())) Mainui::ShowWildTarget();
  }
  Fire(MainUIEventType::UPDATE_LEFT_STATE);
}

// --- places ---

Value BossGuaJiCC::GetShowList() {
  // Hides places that the role has outgrown: with a highest level of 80, a role of 80 still sees
  // the place and one of 81 doesn't. Places that are still too hard stay in the list.
  Value places = Value::NewTable();
  for (const Value& row : GetCfg()["hangLists"])
    if (const Value highest = row["needLev"][3];
        !highest || RoleData::Instance->GetRoleLevel() <= highest.Int())
      places.Push(row);
  return places;
}

bool BossGuaJiCC::GetCondDone(const Value& needLev) {
  const RoleData& role = *RoleData::Instance;
  return !needLev || HasHangUpLevel(needLev, role.GetRoleLevel(), role.GetRoleCircle());
}

void BossGuaJiCC::SendStart(int scene_id) {
  // Stopping sends 0 at once, while a start is handed on as a callback. The lambda copies
  // scene_id, as it may run after this method has returned.
  auto send = [=] {
    SendProto(HangUpCmd::kStart, scene_id);
    CloseViewByDef("BossGuaJiDesc");
  };
  scene_id ? Activity::GoElsewhere(send) : send();
}

static Alert::Addition LineAt(AlertAdditionPos at, const char* text) { return {text, at, COLOR3B::TU1, 20}; }

void BossGuaJiCC::TellThatItLeaves() {
  if (Alert* dialog = ShowJustSure(alert_, "您已开启离线挂机模式"))
    dialog->SetAddition({LineAt(AlertAdditionPos::Follow, "30秒后将自动帮您退出游戏，"),
                         LineAt(AlertAdditionPos::Follow, "您也可以直接退出游戏")});
}

void BossGuaJiCC::Start(int scene_id) {
  // With automatic recycling the request goes out now and OnState explains later. Without it
  // nothing is sent until the player confirms the dialog.
  starts_ = Nobility::CanActivAutoRecycle();
  if (starts_) return SendStart(scene_id);
  if (Alert* dialog = ShowJustSure(alert_, " ", [this, scene_id] { SendStart(scene_id); }))
    dialog->SetAddition({LineAt(AlertAdditionPos::Follow, "\n您没开通自动回收装备功能，背包满后无法"),
                         LineAt(AlertAdditionPos::Bottom, "获得收益，不能使用离线挂机功能，只能在线挂机")});
}

static const HandlerOf<class BossCtrl, BossGuaJiCC> hang_up;
PROVIDE(BossGuaJi::isOpen, BossGuaJiCC::IsOpen);
