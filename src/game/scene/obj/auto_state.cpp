/*
 * Shows an animation near the lower edge of the screen while the role acts by itself, and can turn
 * a long way to a quest into a teleport. SetAutoType() is the entry: it clears the button and the
 * bubble, then shows again what the new type needs. The nodes are created at first use and then
 * reused, one hanging under the other: sign, button, bubble. The countdown lives in the engine's
 * QuestFlight, so a new AutoState that walks for the same quest carries on where the last one
 * stopped.
 */
#include "game/scene/obj/auto_state.h"

#include "core/language.h"
#include "core/require.h"
#include "core/util.h"
#include "engine/engine.h"
#include "engine/scene/presses.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/mount/api.h"
#include "game/scene/api.h"
#include "ui/busy.h"
#include "ui/notice/announce_view.h"
#include "ui/render_unit.h"
#include "ui/xui.h"

static constexpr float kFrameInterval = 0.12f;

// The countdown until the role teleports instead of walking to its quest. It isn't a member of the role, which each scene creates anew.
struct QuestFlight {
  // Also means "not begun". UpdateFlyShoeGuide() lowers the count before it shows it, so the
  // player reads 5, 4, 3, 2, 1, and at 0 the role flies.
  static constexpr int kFlyAfter = 6;
  int quest = 0, left = kFlyAfter;
  bool IsPromised() const { return left < kFlyAfter; }
};

void AutoState::Delete() {
  auto_state_part_.Remove();
  Object::Delete();
}

void AutoState::SetAutoType(AutoType type) {
  const int quest = type == AutoType::FindPath ? GuajiCtrl::Instance->GetMoveTask() : 0;
  // A repeated call must end here: going on would run PlayAutoFindPathEffect() again, which lowers
  // the countdown at once. A new object that is told None also leaves here, and so keeps the
  // countdown of the scene before.
  if (type == auto_type_ && quest == quest_) return;
  auto_type_ = type;
  quest_ = quest;
  HideFlyShoeGuide();
  fly_shoe_.SetVisible(false);
  // Another quest, or quest 0 of the other types, starts again from 6.
  if (auto& flight = Engine::Get<QuestFlight>(); flight.quest != quest) flight = {.quest = quest};
  if (type == AutoType::FindPath) return PlayAutoFindPathEffect();
  if (type == AutoType::Guaji) return PlayAutoEffect(ResPath::AutoGuaji);
  auto_state_part_.SetVisible(false);
}

void AutoState::PlayAutoEffect(int id) {
  constexpr float kUp = 275;  // above the panels in the middle of the lower edge
  if (!auto_state_part_) {
    auto_state_part_ = RenderUnit::Instance->AddUi(XUI::CreateLayout(0, 0, 0, 0), -3);
    effect_ = auto_state_part_.Add(AnimateSprite::create());
  }
  const auto anim = ResPath::GetEffectUiNew(id);
  effect_.As<AnimateSprite>()->setAnimate(anim.path, anim.name, AnimateSprite::kEndless, kFrameInterval);
  auto_state_part_.SetVisible(true).SetPosition(RenderUnit::Instance->GetWidth() / 2, kUp);
}

void AutoState::PlayAutoFindPathEffect() {
  PlayAutoEffect(ResPath::AutoFindPath);
  const bool is_banned = IsInTable(SceneApi::GetSceneId(), Cfg("CLIENT_GAME_GLOBAL_CFG")["banMountScene"]);
  if (!is_banned && Mount::GetRideId.HasAnswer() && Mount::GetRideId() <= 0 && Mount::HasAnyActive())
    Mount::SendRide();

  if (quest_ <= 0) return;
  if (!fly_shoe_) CreateFlyShoe();
  fly_shoe_.SetVisible(true);
  constexpr int kFirstQuests = 2;  // new players don't know the button yet
  // A countdown once begun goes on even where no door lies ahead any more, as in the last scene of
  // the way.
  if (GuajiCtrl::Instance->LeadsThroughDoors() || Engine::Get<QuestFlight>().IsPromised()) {
    // The timer is stored before the direct call, because that call may reach 0 and then has to
    // cancel it.
    guide_timer_ = AddRunQuest(ON(UpdateFlyShoeGuide), 1);
    UpdateFlyShoeGuide();
  } else if (quest_ <= kFirstQuests) {
    ShowFlyShoeGuide(L("Common.FreeFly1"));
  }
}

void AutoState::CreateFlyShoe() {
  constexpr int kShoe = 53;  // on the left: potions stand on the right of the words
  fly_shoe_ = auto_state_part_.Add(XUI::CreateLayout(-135, 15, 60, 60), 10);
  fly_shoe_.AddClickEventListener(Tie(ON(SendTaskTransmitReq)));
  RenderUnit::CreateEffectNew(kShoe, fly_shoe_, 1, kFrameInterval);
}

// --- the bubble that points at the button ---

void AutoState::ShowFlyShoeGuide(const std::string& text) {
  constexpr int kHighlight = 73;
  if (!fly_shoe_guide_) {
    fly_shoe_guide_ =
        fly_shoe_.Add(XUI::CreateImageViewScale9(30, 100, 220, 50, ResPath::GetCommonPanel2("zjm_talk_zc2")));
    guide_text_ = fly_shoe_guide_.Add(XUI::CreateText(110, 25, 210, 24, HA_CENTER, text, 18, {}, VA_CENTER));
  }
  guide_text_.SetText(text);
  fly_shoe_guide_.SetVisible(true);
  fly_shoe_.AddRemindEffect(true, {.id = kHighlight});
}

void AutoState::HideFlyShoeGuide() {
  CancelQuest(guide_timer_);
  fly_shoe_guide_.SetVisible(false);
  fly_shoe_.AddRemindEffect(false);
}

void AutoState::UpdateFlyShoeGuide() {
  // Waits while the player reads or presses something.
  if (IsBusy(AnnounceView::GetShown()) || !Engine::Get<Presses>().IsIdle()) return;
  const int left = --Engine::Get<QuestFlight>().left;
  if (left > 0) return ShowFlyShoeGuide(L("Common.FreeFly2", {left}));
  SendTaskTransmitReq();
  HideFlyShoeGuide();
}

void AutoState::SendTaskTransmitReq() {
  GuajiCtrl::Instance->FlyForTask(quest_);
  Engine::Get<QuestFlight>() = {};
}
