/*
 * Holds what the client knows of the camps' escort and turns the server's messages into windows
 * and walks. The player's state, his cart and the camps' counts are stored first, and then the
 * panel EscortCampOpt1 is opened or refreshed to draw them. The place of a cart that was asked for
 * becomes a walk to it. Loading a scene outside the escort resets state, cart and automatic
 * leading, and the ports at the end give other modules access.
 */
#include "game/escort_camp/escort_camp_cc.h"

#include "game/cross_server/api.h"
#include "game/escort/api.h"
#include "game/escort_camp/api.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/npc/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "ui/busy.h"
#include "ui/handlers.h"

void EscortCampCC::Init() {
  BaseProtocol::Init();
  Bind(SceneEventType::SCENE_LOADING_STATE_ENTER, [this](int scene_id, SceneType, int) {
    // The escort has two scenes, and the cart has to survive the way from one to the other.
    if (IsOwnScene(scene_id)) return;
    state = None;
    carHandler = 0;
    isAuto = false;
    if (alert_) alert_->CloseHelper();
  });
  for (const char* scene : {"nSceneId", "destSceneId"})
    CommonCtrl::Instance->RegistViewDefByScene(int(GetCfg()[scene].Int()), "EscortCampOpt1");
}

void EscortCampCC::RegisterAllProtocols() {
  using namespace EscortCampCmd;
  RegisterProtocol(kTime, [this](int ready, int64_t left) {
    readTime = ready;
    // Kept as a point in time, so the panel can count down without further messages: 500 seconds
    // received at 100 give 600, and at 130 GetLastTime returns 470.
    ends_ = Status::NowTime + double(left);
    if (readTime > 0) OpenFlushByDef("EscortCampOpt2", 0, "time", {{"seconds", readTime}});
  });
  RegisterProtocol(kState, ON(OnState));
  RegisterProtocol(kCart, [this](int64_t cart) {
    carHandler = cart;
    ShowPanel();
  });
  RegisterProtocol(kBrought, [this](int first, int second, int third) {
    balls = {first, second, third};
    ShowPanel();
  });
  RegisterProtocol(kCartAt, [this](int scene_id, int x, int y) {
    // Zero means that there is no cart; the role then stays where it is.
    if (x) MoveToCar(scene_id, x, y);
  });
}

void EscortCampCC::ShowPanel() {
  IsOpenByDef("EscortCampOpt1") ? FlushOpenByDef("EscortCampOpt1") : void(OpenViewByDef("EscortCampOpt1"));
}

void EscortCampCC::OnState(int now, int first_camp) {
  state = now;
  if (state != Accepted) carHandler = 0;
  if (state == Delivered || state == TooLate) {
    const std::string camp =
        first_camp ? Language("CrossServer")["ThreeName"][first_camp].Str() : L("Common.No");
    // The dialog may come later than the message, so the values are captured by copy. Leaving sets
    // the state to None, and the comparison then drops the dialog.
    WhenFree(*this, [=, this] {
      if (state != now) return;  // the role has left in the meantime
      ShowJustSure(alert_, L("EscortCamp.Tip6", {camp}), [] { CrossServer::SendOut(); })
          ->SetAdditionStr(L(now == Delivered ? "EscortCamp.Tip5" : "EscortCamp.Tip7"),
                           AlertAdditionPos::Bottom, COLOR3B::GREEN);
    });
  }
  ShowPanel();
}

// --- the cart ---

void EscortCampCC::CheckIsMyCampCar(int64_t obj_id) {
  const auto* cart = Scene::Instance->GetObj<Monster>(obj_id);
  const auto camp = OBJ_ATTR::ACTOR_CAMP;
  if (cart && cart->GetAttr<int>(camp) == RoleData::Instance->GetAttr(camp)) Escort::ShowRing(obj_id, true);
}

void EscortCampCC::HandCar() {
  // The answer is sent only if the cart is in the client's scene; with none there, nothing
  // happens.
  if (Scene::Instance->GetObjectByObjId(carHandler)) NpcTalk::Answer(NPC_DIALOG_TYPE::ESCORT_CAMP_END, 0);
}

void EscortCampCC::MoveToCar(int scene_id, int x, int y) {
  // Switched on before the walk, so that the scene's logic can lead on once the cart is reached.
  SetAutoEscorting(true);
  GuajiCtrl::Instance->MoveTo(scene_id, {x, y}, 1, nullptr);
}

class EscortCampCtrl : public HandlersCtrl<EscortCampCtrl, EscortCampCC> {
  SINGLETON(EscortCampCtrl)
};
MODULE(EscortCampCtrl);

PROVIDE(EscortCamp::CheckIsMyCampCar, EscortCampCC::CheckIsMyCampCar);
PROVIDE(EscortCamp::SendEnter, EscortCampCC::SendEnter);
PROVIDE(EscortCamp::IsAccept, EscortCampCC::IsAccept);
PROVIDE(EscortCamp::carHandler, EscortCampCC::carHandler);
PROVIDE(EscortCamp::isAutoEscorting, EscortCampCC::isAutoEscorting);
PROVIDE(EscortCamp::SetAutoEscorting, EscortCampCC::SetAutoEscorting);
PROVIDE(EscortCamp::HandCar, EscortCampCC::HandCar);
