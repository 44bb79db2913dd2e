// The rules that scenes share: dungeons that the role clears by itself, and the wilds.
#include "game/dig/api.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/scene/api.h"
#include "game/scene/logic/base_scene_logic.h"
#include "game/scene/obj/special_obj.h"
#include "game/scene/scene.h"
#include "game/scene/scene_drops.h"
#include "ui/busy.h"
#include "ui/common/scene_func.h"
#include "ui/view_manager.h"

// If loot can fly, only what lies near is fetched and the role doesn't walk. Otherwise each call
// picks one item and sends the role there, unless it is already under way, so that repeated calls
// don't keep redirecting it.
void BaseFbLogic::PickUpAll() {
  constexpr int kNear = 9, kFar = 50;  // tiles
  SceneDrops& drops = *SceneDrops::Instance;
  if (GlobalFunc::CheckCanFlyFall()) return drops.PickAllItemByFly(kNear);
  const FallItem* item = drops.SelectMinRemindFallItem(kFar, true);
  if (item && !GuajiCtrl::Instance->IsOnWay() && !GuajiCtrl::Instance->IsSent())
    GuajiCtrl::Instance->OnSelectObj(*item);
}

void GuaJiOnceSceneLogic::Enter(SceneType old_type, SceneType new_type) {
  BaseFbLogic::Enter(old_type, new_type);
  if (close_windows_) ViewManager::Instance->CloseAllView();
  // Until now the step was Loading, at which BeginsToFight refuses.
  step_ = Step::Ready;
}

// Only once: auto-battle that the player has ended stays off, but for the loot.
bool GuaJiOnceSceneLogic::BeginsToFight() const {
  GuajiCtrl& guaji = *GuajiCtrl::Instance;
  // Besides answering, this switches auto-battle on, so the caller must move step_ on from Ready.
  // While the player steers, the step stays Ready and a later update tries again.
  const bool begins = step_ == Step::Ready && CheckHasMonster() && !guaji.IsPlayerOpting();
  if (begins) guaji.SetGuajiType(GuajiType::Auto);
  return begins;
}

// A dig on the player's order ends auto-battle: the loot waits for it, and so does the last step.
void GuaJiOnceSceneLogic::OnUpdate() {
  const bool has_monster = CheckHasMonster(), has_item = SceneApi::CanPickFallItem();
  if (BeginsToFight()) step_ = Step::GuaJi;
  if (step_ == Step::GuaJi) {
    // Loot is left but auto-battle is off: switch it on again to collect.
    if (has_item && !GuajiCtrl::Instance->IsInAuto() && !Dig::IsInProgress()) {
      Scene::Instance->GetMainRole()->StopMove();
      GuajiCtrl::Instance->SetGuajiType(GuajiType::Auto);
      step_ = Step::Pickup;
    } else if (!has_item && !has_monster && ++quiet_ >= 3) {
      step_ = Step::Pickup;
    }
  }
  const bool is_at_it = GuajiCtrl::Instance->IsInAuto() || Dig::GetOffered();
  // Can follow in the same update as the change to Pickup. No step leads out of Stop.
  if (step_ == Step::Pickup && is_at_it && !has_item && !has_monster) step_ = Step::Stop;
}

// Busy calls aren't counted: with `calls` 3 and the second call busy, the fourth one is true. The
// counter then runs past the number, so it doesn't come true again.
bool GuaJiOnceSceneLogic::IsTimeToAsk(int calls) { return !IsBusy() && ++waited_ == calls; }

// Replaces the steps of the base class: Pickup and Stop aren't reached here, and loot is fetched
// at each update, even during the fight.
void AutoPickupSceneLogic::OnUpdate() {
  if (BeginsToFight()) step_ = Step::GuaJi;
  SceneApi::PickAllItemByFly();
}

namespace {

// In the wilds auto-battle must not lead the role through a door.
class GuaJiBanTransferSceneLogic : public BaseSceneLogic {
  // Set anew at each update, so doors open again soon after auto-battle ends.
  void OnUpdate() override {
    for (SceneObj* obj : Scene::Instance->GetObjList())
      if (auto* door = dynamic_cast<SpecialObj*>(obj);
          door && door->GetVo().entity_type == EntityType::Transfer)
        door->SetBanPos(GuajiCtrl::Instance->IsInAuto());
  }
};

}  // namespace

// A local static is made at first use. SceneRules objects register from other files during static
// initialisation, whose order across files isn't fixed, so a plain global might not exist yet.
std::map<int, SceneLogic::Make>& SceneLogic::OfDungeons() {
  static std::map<int, Make> all;
  return all;
}
std::map<SceneType, SceneLogic::Make>& SceneLogic::OfTypes() {
  static std::map<SceneType, Make> all;
  return all;
}

// The most specific rules win: those of the dungeon, then the default for dungeons. The scene type
// counts only if fuben_id is 0, and registered types go before the list below.
Own<BaseSceneLogic> SceneLogic::Create(SceneType type, int fuben_id) {
  if (const auto own = OfDungeons().find(fuben_id); own != OfDungeons().end()) return own->second(fuben_id);
  if (fuben_id) return ::New<GuaJiOnceSceneLogic>(fuben_id);
  if (const auto own = OfTypes().find(type); own != OfTypes().end()) return own->second(0);
  switch (type) {
    case SceneType::GuaJi:
    case SceneType::GuaJiOnce:
    case SceneType::InnerQuest:
    case SceneType::CrossMiJing:
    case SceneType::CSBoss: return ::New<GuaJiOnceSceneLogic>(0);
    case SceneType::WildBoss: return ::New<GuaJiBanTransferSceneLogic>();
    default: return ::New<BaseSceneLogic>();
  }
}
