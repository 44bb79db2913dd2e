/*
 * Runs the four quest dungeons. Enter takes the boss's words from the row of the first main quest
 * and spells them out by timer; the same row decides which guide and ads follow a second after the
 * last letter. OnUpdate keeps auto-battle on while there are monsters or items, and hands over to
 * Quest::CheckAutoQuest once the scene is empty and the role stands still.
 */
#include "feature.h"
#include "game/ad/api.h"
#include "game/dungeon/api.h"
#include "game/mainui/api.h"
#include "game/quest/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "game/skill/api.h"

// Quest dungeons: the boss speaks first, auto-battle fights, and then auto-quest continues.
class QuestBossFBLogic : public GuaJiOnceSceneLogic {
 public:
  using GuaJiOnceSceneLogic::GuaJiOnceSceneLogic;

  void Enter(SceneType old_type, SceneType new_type) override {
    GuaJiOnceSceneLogic::Enter(old_type, new_type);
    const Value row = Quest::GetBossFuBenCfg(Quest::GetFirstMainQuest());
    say_ = row["bossSay"].Str();
    if (XNode* place = Mainui::GetBottomCenter()) {
      label_ = Node(place).Add(XUI::CreateText(0, 310, 900, 50, HA_CENTER, "", 36));
      label_.EnableOutline();
    }
    constexpr double kLetter = 0.05;  // seconds per byte
    // Counts bytes, not letters: a letter of three bytes takes three ticks, and FirstLetters holds
    // it back until it is whole.
    AddTimesTimer([this] { label_.SetText(FirstLetters(++said_)); }, kLetter, int(say_.size()));
    const double said = kLetter * double(say_.size());
    AddDelayTimer(
        [row] {
          if (row["showSkillGuide"]) Fire(OtherEventType::SHOW_CONNECT_SKILL_GUIDE, true);
          if (row["showPetAd"]) Ad::ShowAdPet();
          if (row["showChargeAd"]) Ad::ShowAdChargeFirst();
        },
        said + 1);
    AddDelayTimer(
        [this] {  // say_ too, as letters may still follow on a slow machine
          say_.clear();
          label_.SetText("");
        },
        said + 3);
  }
  void Out(SceneType, SceneType) override {
    label_.Remove();
    Fire(OtherEventType::SHOW_CONNECT_SKILL_GUIDE, false);
  }

 private:
  // Steps back from a cut inside a UTF-8 character, whose later bytes all look like 10xxxxxx. With
  // a three-byte letter first, 2 gives nothing and 3 gives the letter.
  std::string FirstLetters(size_t bytes) const {
    while (bytes < say_.size() && (say_[bytes] & 0xC0) == 0x80) --bytes;
    return say_.substr(0, bytes);
  }

  void OnUpdate() override {
    GuaJiOnceSceneLogic::OnUpdate();
    const MainRole* role = Scene::Instance->GetMainRole();
    // Any monster or item resets the count, so auto-quest is only asked after two empty updates in
    // a row.
    if (CheckHasMonster() || SceneApi::CanPickFallItem()) {
      idle_ = 0;
      if (!Guaji::IsSteered()) Guaji::SetGuajiType(GuajiType::Auto);
    } else if (++idle_ >= 2 && role && !role->IsMove()) {
      Quest::CheckAutoQuest();  // which waits until the player has dug and read
    }
  }

  std::string say_;
  size_t said_ = 0;
  Node label_;
  int idle_ = 0;  // seconds
};
static const SceneRules<QuestBossFBLogic> rules{
    {FubenID::QUEST_1, FubenID::QUEST_2, FubenID::QUEST_3, FubenID::QUEST_4}};
