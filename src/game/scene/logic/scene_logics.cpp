// Scenes with rules of their own: dungeons that the role clears by itself, and a few that want more.
#include "core/config_manager.h"
#include "core/global_func.h"
#include "core/language.h"
#include "engine/scene/actions.h"
#include "game/ad/api.h"
#include "game/boss/api.h"
#include "game/cross_server/api.h"
#include "game/dig/api.h"
#include "game/dungeon/api.h"
#include "game/escort/api.h"
#include "game/escort_camp/api.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/mainui/api.h"
#include "game/mining/api.h"
#include "game/quest/api.h"
#include "game/scene/api.h"
#include "game/scene/logic/base_scene_logic.h"
#include "game/scene/obj/special_obj.h"
#include "game/scene/scene.h"
#include "game/scene/scene_drops.h"
#include "game/skill/api.h"
#include "game/sky_dungeon/api.h"
#include "game/vip/api.h"
#include "ui/common/scene_func.h"
#include "ui/notice/alert.h"
#include "ui/view_manager.h"
#include "ui/xui.h"

namespace {

GuajiCtrl& Guaji() { return *GuajiCtrl::Instance; }

// The role fights as soon as somebody is there, picks up what lies there afterwards, and rests.
class GuaJiOnceSceneLogic : public BaseFbLogic {
 public:
  explicit GuaJiOnceSceneLogic(int fuben_id, bool close_windows = true)
      : BaseFbLogic(fuben_id), close_windows_(close_windows) {}

  void Enter(SceneType old_type, SceneType new_type) override {
    BaseFbLogic::Enter(old_type, new_type);
    if (close_windows_) ViewManager::Instance->CloseAllView();
    if (MainRole* role = Scene::Instance->GetMainRole()) role->StopAll();
    step_ = Step::Ready;
  }

 protected:
  enum class Step { Loading, Ready, GuaJi, Pickup, Stop };

  void OnUpdate() override {
    const bool has_monster = CheckHasMonster(), has_item = SceneApi::CanPickFallItem();
    if (step_ == Step::Ready && has_monster) {
      Guaji().SetGuajiType(GuajiType::Auto);
      step_ = Step::GuaJi;
    }
    if (step_ == Step::GuaJi) {
      if (has_item && !Guaji().IsInAuto()) {
        Scene::Instance->GetMainRole()->StopMove();
        Guaji().SetGuajiType(GuajiType::Auto);
        step_ = Step::Pickup;
      } else if (!has_item && !has_monster && ++quiet_ >= 3) {
        step_ = Step::Pickup;
      }
    }
    if (step_ == Step::Pickup && Guaji().IsInAuto() && !has_item && !has_monster) step_ = Step::Stop;
  }

  // Once, after so many calls: true when it is time to ask the player. The question would lie over a corpse that can be dug.
  bool IsTimeToAsk(int calls) { return !Dig::GetOffered() && ++waited_ == calls; }
  void AskToLeave(const std::string& text) {
    ShowCommon(alert_, text, [this] { FubenMulti::SendExitReq(GetFubenId()); });
  }

  Step step_ = Step::Loading;
  Own<Alert> alert_;

 private:
  const bool close_windows_;
  int quiet_ = 0, waited_ = 0;  // seconds
};

// What falls there flies to the role.
class AutoPickupSceneLogic : public GuaJiOnceSceneLogic {
 public:
  using GuaJiOnceSceneLogic::GuaJiOnceSceneLogic;

 private:
  void OnUpdate() override {
    if (step_ == Step::Ready && CheckHasMonster()) {
      Guaji().SetGuajiType(GuajiType::Auto);
      step_ = Step::GuaJi;
    }
    SceneApi::PickAllItemByFly();
  }
};

// A quest's boss has something to say first; then the quest goes on by itself.
class QuestBossFBLogic : public GuaJiOnceSceneLogic {
 public:
  using GuaJiOnceSceneLogic::GuaJiOnceSceneLogic;

  void Enter(SceneType old_type, SceneType new_type) override {
    GuaJiOnceSceneLogic::Enter(old_type, new_type);
    const Value row = Quest::GetBossFuBenCfg(Quest::GetFirstMainQuest());
    say_ = row["bossSay"].Str();
    if (XNode* place = Mainui::GetBottomCenter()) {
      label_ = Node(place).Add(XUI::CreateText(0, 310, 600, 50, HA_CENTER, "", 36));
      label_.EnableOutline();
    }
    constexpr double kLetter = 0.05;  // seconds for each byte
    AddTimesTimer([this] { label_.SetText(FirstLetters(++said_)); }, kLetter, int(say_.size()));
    const double said = kLetter * double(say_.size());
    AddDelayTimer(
        [row] {
          if (row["showSkillGuide"]) Fire(OtherEventType::SHOW_CONNECT_SKILL_GUIDE, true);
          if (row["showPetAd"]) Ad::ShowAdPet();
          if (row["showChargeAd"]) Ad::ShowAdChargeFirst();
        },
        said + 1);
    AddDelayTimer([this] { label_.SetText(""); }, said + 3);
  }
  void Out(SceneType, SceneType) override {
    label_.Remove();
    Fire(OtherEventType::SHOW_CONNECT_SKILL_GUIDE, false);
  }

 private:
  std::string FirstLetters(size_t bytes) const {
    while (bytes < say_.size() && (say_[bytes] & 0xC0) == 0x80) --bytes;
    return say_.substr(0, bytes);
  }

  void OnUpdate() override {
    GuaJiOnceSceneLogic::OnUpdate();
    const MainRole* role = Scene::Instance->GetMainRole();
    if (CheckHasMonster() || SceneApi::CanPickFallItem()) {
      idle_ = 0;
      Guaji().SetGuajiType(GuajiType::Auto);
    } else if (!Dig::GetOffered() && ++idle_ >= 2 && role && !role->IsMove()) {
      if (const Value quest = Quest::GetFirstMainQuest()) Quest::DoQuest(quest, false);
    }
  }

  std::string say_;
  size_t said_ = 0;
  Node label_;
  int idle_ = 0;  // seconds
};

// A boss of one's own: it is where players learn of combos.
class QuestBossPersonalFBLogic : public GuaJiOnceSceneLogic {
 public:
  using GuaJiOnceSceneLogic::GuaJiOnceSceneLogic;

  void Enter(SceneType old_type, SceneType new_type) override {
    GuaJiOnceSceneLogic::Enter(old_type, new_type);
    if (!Quest::GetCurQuestExt()["showConnectGuide"]) return;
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
    const bool is_over = step_ == Step::Stop && !CheckHasMonster() && !SceneApi::CanPickFallItem();
    if (is_over && IsTimeToAsk(3)) AskToLeave(L("Dungeon.Leave"));
  }
  int guide_timer_ = 0;
};

// Layer by layer, as long as the player wants to.
class SkyDungeonFBLogic : public GuaJiOnceSceneLogic {
 public:
  using GuaJiOnceSceneLogic::GuaJiOnceSceneLogic;

  void Enter(SceneType old_type, SceneType new_type) override {
    GuaJiOnceSceneLogic::Enter(old_type, new_type);
    layer_ = SkyDungeon::currLv();
    Bind(SkyDungeon::EventHelp, [this] { step_ = Step::Ready; });
  }

 private:
  void OnUpdate() override {
    GuaJiOnceSceneLogic::OnUpdate();
    const bool is_cleared = SkyDungeon::currLv() != layer_ && (step_ == Step::Pickup || step_ == Step::Stop);
    if (!is_cleared || SceneApi::CanPickFallItem() || !IsTimeToAsk(3)) return;
    ShowCommon(
        alert_, L("Dungeon.NextLayer"), [] { SkyDungeon::SendChallenge(); }, {}, "", L("Dungeon.Out"),
        [this] { FubenMulti::SendExitReq(GetFubenId()); });
  }
  int layer_ = 0;  // that was cleared before
};

// Who has done there what a VIP quest wanted is reminded to hand it in.
class DominionSceneLogic : public GuaJiOnceSceneLogic {
 public:
  using GuaJiOnceSceneLogic::GuaJiOnceSceneLogic;

 private:
  void OnUpdate() override {
    constexpr int kDominionBoss = 20, kPatience = 62;  // seconds
    GuaJiOnceSceneLogic::OnUpdate();
    if (CrossServer::isCrossState() || SceneApi::CanPickFallItem() ||
        !VipApi::HasFinishedQuest(kDominionBoss))
      return;
    if (IsTimeToAsk(kPatience)) ShowJustSure(alert_, L("Dungeon.VipQuestDone"));
  }
};

// The role looks for ore, and for what falls out of it.
class MiningFBLogic : public BaseFbLogic {
 public:
  using BaseFbLogic::BaseFbLogic;

  void Enter(SceneType old_type, SceneType new_type) override {
    BaseFbLogic::Enter(old_type, new_type);
    ViewManager::Instance->CloseAllView();
    OpenViewByDef("MiningFBView");
    Mining::SetInMiningFB(true);
    MakePanel();
    Bind(Mining::EventGotoMining, [this] { seeks_ = true; });
    Bind(Mining::EventClickFBMine, [this] { Begin(); });
    Bind(Mining::EventCollectEnd, [this] { panel_.SetVisible(true); });
    Bind(OtherEventType::MAINUI_SHOW_MINING, [this](double seconds) { panel_.SetVisible(seconds <= 0); });
    AddRunQuest([this] { PickUp(); }, 0.5);
    AddTimesTimer([this] { Begin(); }, 0.5, 2);
  }
  void Out(SceneType, SceneType) override {
    panel_.Remove();
    Mining::SetInMiningFB(false);
    CloseViewByDef("MiningFBView");
    Fire(OtherEventType::MAINUI_SHOW_MINING, 0, nullptr);
  }

 private:
  void MakePanel() {
    XNode* place = Mainui::GetBottomCenter();
    if (!place) return;
    panel_ = Node(place).Add(XUI::CreateLayout(0, 250, 380, 130));  // above the invitations
    panel_.Add(XUI::CreateImageViewScale9(190, 110, 380, 31, ResPath::GetCommonPanel2("ty_di_txt3")));
    panel_.Add(
        XUI::CreateText(190, 110, 380, 26, HA_CENTER, L("Dungeon.Mine"), 20, COLOR3B::GOLD, VA_CENTER));
    Node icon = panel_.Add(XUI::CreateImageView(190, 50, ResPath::GetMining("z_icon_wk1")));
    icon.AddClickEventListener(Tie([this] { Begin(); }));
    panel_.Add(XUI::CreateImageView(190, 20, ResPath::GetMining("z_icon_wk2_wz")));
  }

  // Without ore there are better tools to be had.
  void Begin() {
    if (!Mine() && !IsOpenByDef("MiningUpView")) OpenViewByDef("MiningUpView");
  }
  bool Mine() {
    const std::vector<Gather*> mines = Scene::Instance->GetGatherList();
    if (mines.empty()) return false;
    seeks_ = false;
    Fire(ObjectEventType::BE_SELECT, mines.front(), "scene");
    return true;
  }
  // Ore is picked up whatever the player leaves lying elsewhere.
  void PickUp() {
    constexpr int kNear = 9, kFar = 50;  // tiles
    SceneDrops& drops = *SceneDrops::Instance;
    if (GlobalFunc::CheckCanFlyFall()) return drops.PickAllItemByFly(kNear);
    const FallItem* item = drops.SelectMinRemindFallItem(kFar, true);
    if (item && !Guaji().IsOnWay()) Guaji().OnSelectObj(*item);
  }
  void OnUpdate() override {
    if (seeks_) Mine();
  }
  bool seeks_ = false;
  Node panel_;
};

// In the wilds nobody who fights by themselves shall step through a door.
class GuaJiBanTransferSceneLogic : public BaseSceneLogic {
  void Enter(SceneType old_type, SceneType new_type) override {
    BaseSceneLogic::Enter(old_type, new_type);
    guides_ = bool(Quest::GetCurQuestExt()["seachQuality"]);
  }
  void OnUpdate() override {
    for (SceneObj* obj : Scene::Instance->GetObjList())
      if (auto* door = dynamic_cast<SpecialObj*>(obj);
          door && door->GetVo().entity_type == EntityType::Transfer)
        door->SetBanPos(Guaji().IsInAuto());
    constexpr double kInterval = 5;
    if (!guides_ || Status::NowTime < next_guide_) return;
    next_guide_ = Status::NowTime + kInterval;
    Fire(Mainui::EventShowQuestGuide, Guaji().IsNotInAuto() && !SceneApi::CanPickFallItem());
  }
  bool guides_ = false;  // the quest wants a boss of the wilds
  double next_guide_ = 0;
};

// The player's cart must be kept in sight all the way to where it is awaited.
class EscortCampSceneLogic : public BaseSceneLogic {
  void OnUpdate() override {
    if (!EscortCamp::IsAccept()) return;
    if (Guaji().IsPlayerOpting()) EscortCamp::SetAutoEscorting(false);
    const Value goal = Cfg("CrossDartActCfg"), at = goal["destPos"];
    const int x = int(at[1].Int()), y = int(at[2].Int());
    Escort::LeadCart(EscortCamp::carHandler(), EscortCamp::isAutoEscorting(),
                     {int(goal["destSceneId"].Int()), x, y, x, y, int(goal["descNpcID"].Int())});
  }
};

}  // namespace

Own<BaseSceneLogic> SceneLogic::Create(SceneType type, int, int fuben_id) {
  switch (fuben_id) {
    case 0: break;
    case FubenID::QUEST_1:
    case FubenID::QUEST_2:
    case FubenID::QUEST_3:
    case FubenID::QUEST_4: return ::New<QuestBossFBLogic>(fuben_id);
    case FubenID::MINING: return ::New<MiningFBLogic>(fuben_id);
    case FubenID::PERSONAL_BOSS: return ::New<QuestBossPersonalFBLogic>(fuben_id);
    case FubenID::SkyDungeon: return ::New<SkyDungeonFBLogic>(fuben_id);
    case FubenID::TrainingRoom1: return ::New<GuaJiOnceSceneLogic>(fuben_id, false);
    case FubenID::CROSS_MATCH_1V1: return ::New<BaseFbLogic>(fuben_id);
    case FubenID::CROSS_FL_1:
    case FubenID::CROSS_FL_2:
    case FubenID::CROSS_FL_3:
    case FubenID::CALL_MONEY_TREE: return ::New<AutoPickupSceneLogic>(fuben_id);
    default: return ::New<GuaJiOnceSceneLogic>(fuben_id);
  }
  switch (type) {
    case SceneType::GuaJi:
    case SceneType::GuaJiOnce:
    case SceneType::InnerQuest:
    case SceneType::CrossMiJing:
    case SceneType::CSBoss: return ::New<GuaJiOnceSceneLogic>(0);
    case SceneType::WildBoss: return ::New<GuaJiBanTransferSceneLogic>();
    case SceneType::GodDomain: return ::New<DominionSceneLogic>(0);
    case SceneType::EscortCamp: return ::New<EscortCampSceneLogic>();
    default: return ::New<BaseSceneLogic>();
  }
}
