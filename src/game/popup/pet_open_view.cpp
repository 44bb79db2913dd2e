// The battle pet appears: first a bar that fills, then the pet itself, which goes to its place beside the role.
#include "feature.h"
#include "game/pet/api.h"
#include "game/popup/api.h"
#include "game/quest/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "ui/widget/role_display.h"

namespace {

constexpr int kStage = 1;

// Shows the bar for about three seconds, then OnFull() hands over to PetOpenView. Closing it
// earlier cancels the timer, so neither is the upgrade requested nor the second popup opened.
class PetOpenView2 : public BaseView {
  void InitSkin() override {
    config_tab = {{"popup_ui_cfg", 6}};
    zorder = COMMON_CONSTS::ZORDER_BETTER_EQUIP;
  }
  void LoadCallBack(int, int) override {
    bar_ = CreateProgressBar("bar", kSeconds);
    bar_->SetTailEffect(49);
  }
  void ShowIndexCallBack(int) override {
    // Goes back to empty without animation, so that the bar fills from the start at each showing.
    bar_->SetPercent(0, false);
    bar_->SetPercent(100);
    // The bar takes 3 seconds and the timer 3.2, so the full bar can be seen for a moment. The
    // check keeps a repeated showing from starting a second timer.
    if (!timer_) timer_ = AddDelayTimer(ON(OnFull), kSeconds + 0.2);
  }
  void CloseCallBack() override { CancelQuest(timer_); }
  void OnFull() {
    CloseHelper();
    // The next popup opens without waiting for the server's answer, so the pet may not be in the
    // scene yet. PetOpenView::Hide() allows for that.
    Pet::SendUpgradeReq();
    OpenViewByDef("PetOpen");
  }

  static constexpr double kSeconds = 3;
  Own<ProgressBar> bar_;
  int timer_ = 0;
};
VIEW("PetOpen2", PetOpenView2);

class PetOpenView : public BaseView {
  void InitSkin() override {
    config_tab = {{"popup_ui_cfg", 7}};
    zorder = COMMON_CONSTS::ZORDER_BETTER_EQUIP;
    is_modal = true;
  }
  void LoadCallBack(int, int) override {
    using enum RoleDisplay::Part;
    const Placeholder& at = Ph("phPet");
    RenderUnit::CreateEffect(50, at.parent, 40, FrameTime::Effect, RenderUnit::kEndless, Point{at.x, at.y});
    pet_ = New<RoleDisplay>(this, "phPet", RoleDisplay::Parts{Wings, Body, Weapon});
    Click("btnSure", ON(CloseHelper));
  }
  void ShowIndexCallBack(int) override {
    pet_->Show(GetLook());
    // Started before the first Hide(), which cancels it if the pet is already there. Otherwise
    // Hide() is tried again each second until it finds the pet.
    hiding_ = AddRunQuest(ON(Hide), 1);
    Hide();
  }
  static RoleLook GetLook() {
    const Value look = Pet::GetLookByStage(kStage);
    return {.wings = int(look["wings"].Int()),
            .body = int(look["body"].Int()),
            .weapon = int(look["weapon"].Int())};
  }

  // The pet may enter the scene at any time, but stays hidden until this popup closes.
  void Hide() {
    Monster* hero = Scene::Instance ? Scene::Instance->GetMainHero() : nullptr;
    if (!hero) return;
    hero->SetDirNumber(GameMath::DirDownRight);
    hero->RefreshAnimation();
    SceneApi::SetRoleVisibleForce(hero, false);
    CancelQuest(hiding_);
  }

  // A smaller and smaller copy of the pet flies from the role to the real one, which stays hidden
  // until Arrive(). If the pet hasn't appeared yet, there is no target and the flight is left out.
  void CloseCallBack() override {
    CancelQuest(hiding_);
    Monster* hero = Scene::Instance ? Scene::Instance->GetMainHero() : nullptr;
    if (!hero || !Scene::Instance->GetMainRole()) return;
    constexpr float kSeconds = 0.8f, kSmall = 0.6f;
    const RenderUnit& stage = *RenderUnit::Instance;
    const Point from = stage.WorldToScreen(Scene::Instance->GetMainRole()->GetRealPos()) + Point{0, 50},
                to = stage.WorldToScreen(hero->GetRealPos()) + Point{0, 40};
    const RoleLook look = GetLook();
    const Ref<XNode> flying = Make<XNode>();
    for (const ResPath::Anim& part :
         {ResPath::GetChibangBigAnimPath(look.wings), ResPath::GetRoleBigAnimPath(look.body),
          ResPath::GetWuqiBigAnimPath(look.weapon, "held")})
      flying->addChild(RenderUnit::CreateAnimSprite(part));
    flying->runAction(ScaleTo(kSeconds, kSmall));
    // The callback is tied to the scene rather than to this view, which is closing while the copy
    // still flies.
    RenderUnit::flyToTarget({{.x = from.x, .y = from.y, .time = kSeconds, .item = flying}},
                            RenderUnit::Fly_Target_Custome, Scene::Instance->Tie(&Arrive), to);
  }
  static void Arrive() {
    if (Monster* hero = Scene::Instance->GetMainHero()) {
      SceneApi::SetRoleVisibleForce(hero, true);
      hero->AddEffect(111, EffectType::Explode);
    }
    // Quests go on even if the pet has left the scene during the flight.
    Scene::Instance->AddDelayTimer([] { Quest::CheckAutoQuest(); }, 1.2);
  }

  Own<RoleDisplay> pet_;
  int hiding_ = 0;
};
VIEW("PetOpen", PetOpenView);

}  // namespace
