/*
 * Runs the role's stay in the dungeon of personal bosses on top of the common logic for such
 * scenes. Entering may start a poll for the combo guide, leaving hides the guide, and the update
 * asks whether to leave once nothing is left to do.
 */
#include "feature.h"
#include "game/dig/api.h"
#include "game/dungeon/api.h"
#include "game/mainui/api.h"
#include "game/quest/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "game/skill/api.h"

// The dungeon of personal bosses. During a certain quest it shows the guide for combos.
class QuestBossPersonalFBLogic : public GuaJiOnceSceneLogic {
 public:
  using GuaJiOnceSceneLogic::GuaJiOnceSceneLogic;

  void Enter(SceneType old_type, SceneType new_type) override {
    GuaJiOnceSceneLogic::Enter(old_type, new_type);
    if (!Quest::GetCurQuestExt()["showConnectGuide"]) return;
    // After 3 seconds ShowGuide is tried once a second, until the combo can be used; then it
    // cancels this timer itself.
    AddDelayTimer([this] { guide_timer_ = AddRunQuest([this] { ShowGuide(); }, 1); }, 3);
  }
  void Out(SceneType, SceneType) override { Fire(OtherEventType::SHOW_CONNECT_SKILL_GUIDE, false); }

 private:
  void ShowGuide() {
    if (!SkillApi::CanUseConnectSkill().can) return;
    Fire(OtherEventType::SHOW_CONNECT_SKILL_GUIDE, true);
    CancelQuest(guide_timer_);
  }
  void OnUpdate() override {
    GuaJiOnceSceneLogic::OnUpdate();
    // Monsters, loot within reach and corpses on the screen that can be dug up all hold the
    // question back. IsTimeToAsk is reached only when none is left.
    const bool is_over = step_ == Step::Stop && !CheckHasMonster() && !SceneApi::CanPickFallItem() &&
                         !Dig::HasBoardIn({0, 0, GlobalData::screen_w, GlobalData::screen_h});
    if (!is_over || !IsTimeToAsk(3)) return;
    ShowCommon(
        alert_, L("Dungeon.Leave"), [this] { FubenMulti::SendExitReq(GetFubenId()); }, {}, L("Dungeon.Out"),
        L("Dungeon.Stay"));
  }
  int guide_timer_ = 0;
};
static const SceneRules<QuestBossPersonalFBLogic> rules{{FubenID::PERSONAL_BOSS}};
