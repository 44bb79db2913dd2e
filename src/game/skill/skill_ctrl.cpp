// Updates the skills by the server's messages, and remembers attackers.
#include "game/fight/api.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "game/setting/api.h"
#include "game/shen_wei/api.h"
#include "game/skill/api.h"
#include "game/skill/skill_cc.h"
#include "game/skill/skill_data.h"

// Owns the skill data and the protocol object, and joins them: messages change the data, then
// events and reminders tell the rest of the game.
class SkillCtrl : public BaseController {
  SINGLETON(SkillCtrl)
  void InitRemindItem() override {
    std::vector<int> items;
    // These items are tied to both reminders because an upgrade may need items from the bag.
    for (const Value& id : Cfg("GodSkillCfg")["checkItems"]) items.push_back(int(id.Int()));
    for (const char* remind : {"Skill", "SkillConnect"}) AddRelatedId(items, remind);
  }

  void Init() override {
    BaseController::Init();
    // The data comes first, since handlers of SkillCC write to it.
    data_ = New<SkillData>();
    cc_ = New<SkillCC>();
    RegistRemind("SkillGod", "Skill#God", [this] { return cc_->CheckGodRemind(); });
    // Here and below the data is changed before OnChange, because those who hear its events read
    // the new state.
    RegisterProtocol([this](SCSkillListInfoAck& msg) {
      data_->SetSkillList(msg.skill_list);
      OnChange();
    });
    RegisterProtocol([this](SCUpSkillResult& msg) {
      data_->SetSkillLevel(msg.skill_id, msg.skill_level);
      OnChange();
    });
    RegisterProtocol([this](SCActiveAttr& msg) {
      data_->SetSkillAttr(msg.skill_id, msg.index, true);
      OnChange();
    });
    RegisterProtocol([this](SCForgetSkill& msg) {
      data_->RemoveSkill(msg.skill_id);
      OnChange();
    });
    RegisterProtocol([this](SCSkillSwitch& msg) {
      data_->SetSkillIsDisable(msg.skill_id, msg.switch_);
      OnChange();
    });
    // Practice alone changes no level, so OnChange is spared: only the figures on the pages and
    // the reminders follow.
    RegisterProtocol([this](SCSkillExpChange& msg) {
      data_->SetSkillExp(msg.skill_id, msg.skill_exp);
      for (const char* page : {"Skill#Skill", "Skill#Connect"}) FlushOpenByDef(page, 0, "exp");
      for (const char* remind : {"Skill", "SkillConnect"}) DoRemindDelayTime(remind);
    });
    RegisterProtocol([this](SCSetSkillCD& msg) {
      data_->SetSkillCD(msg.skill_id, msg.skill_cd);
      Fire(SettingEventType::SKILL_CONNECT_CD);
    });
    RegisterProtocol(ON(OnBeAttacked));
    // Ignored: the list of skills and their cooldowns tell the same.
    RegisterProtocol([](SCLearnSkillResult&) {});
    RegisterProtocol([](SCTemporaryDelSkillCD&) {});
    RegisterProtocol([](SCDelSkillBook&) {});
    RegisterProtocol([](SCPerformFireSkill&) {});
    // The skill lists depend on the profession, which is known only now. They are filled before
    // the request, so the reminders have something to go through when the answer comes.
    Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [this] {
      data_->InitAllSkillList();
      cc_->SendSkillInfoReq();
    });
  }

  bool GetIsAttackMeNow(int64_t obj_id) const {
    const auto found = beAttackList_.find(obj_id);
    // The time has to be compared as well, since entries that have run out stay until the next
    // attack clears them.
    return found != beAttackList_.end() && found->second > NOW_TIME;
  }

 private:
  void OnChange() {
    Fire(OtherEventType::INIT_SKILL_LIST);
    CheckCondType("LearnConnectSkill");
    DoRemindDelayTime("Skill");
    DoRemindDelayTime("SkillConnect");
    Fire(ShenWei::EventQuest);  // counts all levels
  }

  void OnBeAttacked(SCBeAttacked& msg) {
    constexpr double kRemembered = 2;
    std::erase_if(beAttackList_, [](const auto& entry) { return entry.second <= NOW_TIME; });
    // Noted before the checks below, so it counts even if the role or the attacker isn't in the
    // scene. A hit at 100 counts until 102, and another at 101 moves that to 103.
    beAttackList_[msg.target_id] = NOW_TIME + kRemembered;
    Fire(ObjectEventType::MAIN_ROLE_BE_ATTACK);
    MainRole* role = Scene::Instance->GetMainRole();
    if (!role) return;
    // Shows the loss above the role's head, and the role flinches.
    if (msg.needFly) {
      const Point at = role->GetRealPos();
      FightApi::OnChangeHp(at.x, at.y + role->GetFixedHeight(), msg.value, 0, true);
      role->OnBeHit();
    }
    SceneObj* attacker = Scene::Instance->GetObjectByObjId(msg.target_id);
    if (!attacker) return;
    // In auto-battle the attacker becomes the target; an idle role starts to fight, unless it digs.
    GuajiCtrl& guaji = *GuajiCtrl::Instance;
    // In auto-battle, nothing is selected anew if the attacker is the target already.
    const bool fights_back = SettingApi::GetOneGuajiSetting(GUAJI_SETTING_TYPE::AUTO_ATTACT_BACK) &&
                             !(guaji.IsInAuto() && guaji.GetTargetObj() == attacker);
    if (fights_back && (guaji.IsInAuto() || (role->IsStand() && !guaji.IsOnWay() &&
                                             !RoleData::Instance->IsEntityState(EntityState::StateDig)))) {
      Fire(ObjectEventType::BE_SELECT, attacker, "select");
      if (!guaji.IsInAuto()) guaji.StrikeFirst(true);
    }
    // Monsters don't set off the glow, only roles.
    if (dynamic_cast<Role*>(attacker)) StartFlash();
  }

  // The edges of the screen glow red until 3 s after the last attack of another player.
  void StartFlash() {
    constexpr int kTicks = 3;
    // Each attack starts the count again, even while the glow is running: after two ticks, a new
    // attack gives it three more.
    flashTime_ = 0;
    // A timer that is set means the glow is already pulsing, so neither the animation nor the
    // timer is started twice.
    if (timer_) return;
    // Made at the first attack and then kept; afterwards it is only hidden and shown.
    if (!red_flash_) {
      red_flash_ = RenderUnit::Instance->AddUi(
          XUI::CreateImageViewScale9(0, 0, 0, 0, ResPath::GetMainui("ty_xzhk2"), {30, 30, 30, 30}),
          COMMON_CONSTS::ZORDER_SYSTEM_EFFECT);
      red_flash_.SetTouchEnabled(false);
      red_flash_.SetColor({255, 60, 40});  // the image is gold
      PlaceFlash();
      Bind(RenderUnit::EventResize, ON(PlaceFlash));
    }
    // Starts from transparent, so that the first pulse rises smoothly; one pulse takes a second,
    // the same as a tick of the timer.
    red_flash_.SetVisible(true).SetOpacity(0).RunAction(
        RepeatForever(Sequence({FadeTo(0.5f, 255), FadeTo(0.5f, 0)})));
    timer_ = AddRunQuest(
        [this] {
          // The third tick ends it. The endless animation has to be stopped here, as hiding the
          // image doesn't do that.
          if (++flashTime_ < kTicks) return;
          red_flash_.StopAllActions().SetVisible(false);
          CancelQuest(timer_);
        },
        1);
  }

  void PlaceFlash() {
    const float w = GlobalData::screen_w, h = GlobalData::screen_h;
    // The image is resized rather than scaled, which keeps its borders of 30 equally thick on any
    // screen.
    red_flash_.SetContentWH(w, h).SetPosition(w / 2, h / 2);
  }

  Own<SkillData> data_;
  Own<SkillCC> cc_;
  std::map<int64_t, double> beAttackList_;  // times until which objects count as attackers
  Node red_flash_;
  int flashTime_ = 0, timer_ = 0;
};
MODULE(SkillCtrl);
PROVIDE(SkillApi::GetIsAttackMeNow, SkillCtrl::GetIsAttackMeNow);
