// Messages about fights, and the requests of the player's attacks.
#include "engine/scene/actions.h"
#include "game/fight/api.h"
#include "game/fight/fight_text.h"
#include "game/guaji/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "game/skill/api.h"
#include "net/messages/system_0_combat.h"
#include "net/messages/system_4.h"
#include "net/messages/system_5.h"

// Turns the server's messages about fights into actions, texts and buffs of the objects in the
// scene, and sends the player's own attacks. A handler looks its object up by id and drops the
// message if it is gone, since messages may arrive after an object has left. Other features reach
// the public methods through the ports provided at the end.
class FightCtrl : public BaseController {
  SINGLETON(FightCtrl)
  static constexpr SecondInstance kSecondInstance = SecondInstance::Refused;

  void Init() override {
    BaseController::Init();
    // Comes before the handlers, because Float uses the instance of FightTextMgr.
    texts_ = New<FightTextMgr>();
    RegisterProtocol(ON(OnPerformSkill));
    RegisterProtocol(ON(OnChangeDir));
    RegisterProtocol(ON(OnNearAtk));
    RegisterProtocol(ON(OnDogDie));
    RegisterProtocol(ON(OnAddBuff));
    RegisterProtocol(ON(OnDelBuff));
    RegisterProtocol(ON(OnUpdateBuff));
    RegisterProtocol(ON(OnDelBuffByType));
    RegisterProtocol(ON(OnAttackOutput));
    RegisterProtocol(ON(OnFightText));
    Bind(ObjectEventType::MAIN_ROLE_USE_SKILL, ON(OnUseSkill));
    Bind(ObjectEventType::OBJ_DELETE, ON(OnLeave));
    // Ignored.
    RegisterProtocol([](SCChongFeng&) {});
    RegisterProtocol([](SCChongFeng2&) {});
    RegisterProtocol([](SCHitFly&) {});
    RegisterProtocol([](SCChangeDoubleHitCD&) {});
    RegisterProtocol([](SCPetChangeAtkType&) {});
    RegisterProtocol([](SCFindTargetSound&) {});
    RegisterProtocol([](SCSuckBloodAtk&) {});
  }

  // --- how many effects may play ---
  void UpdateMaxPlayEffect(double fps) {
    // Sets both limits by the frame rate: 30 gives 2 and 2, 40 gives 4 and 3, 60 gives 6 and 6.
    max_effect_total_num_ = fps <= 30 ? 2 : fps <= 50 ? 4 : 6;
    max_effect_character_num_ = fps <= 30 ? 2 : fps <= 50 ? 3 : 6;
  }
  // Effect 0 means none and can't play. The scene itself counts these effects, while those on
  // characters rely on callers pairing AddCharEffectCount with DelCharEffectCount.
  bool GetIsCanPlayEffect(int effect) const {
    return effect && Scene::Instance->GetCount(SceneObjType::EffectObj) < max_effect_total_num_;
  }
  bool GetIsCanPlayCharEffect() const { return cur_effect_character_num_ < max_effect_character_num_; }
  void AddCharEffectCount() { ++cur_effect_character_num_; }
  // Stops at 0, because effects that began before a reset may still report their end. A negative
  // count would let too many play later.
  void DelCharEffectCount() { cur_effect_character_num_ = std::max(cur_effect_character_num_ - 1, 0); }
  void ResetCharEffectCount() { cur_effect_character_num_ = 0; }

  // --- requests ---
  static void SendPerformSkillReq(int skill, int64_t obj_id, int x, int y, int dir) {
    CSUseSkillReq request;
    request.skill_id = skill;
    request.obj_id = obj_id;
    request.pos_x = x;
    request.pos_y = y;
    request.dir = dir;
    request.EncodeAndSend();
    if (SkillApi::isConnectSkillSub(skill)) Guaji::DoConnectAtkTime();
  }
  static void SendNearAttackReq(int64_t obj_id) {
    CSNearAttackReq request;
    request.obj_id = obj_id;
    request.EncodeAndSend();
  }
  static void SendCollectReq(int64_t obj_id, int x, int y, int dir) {
    CSCollectingReq request;
    request.target_id = obj_id;
    request.pos_x = x;
    request.pos_y = y;
    request.dir = dir;
    request.EncodeAndSend();
  }

 private:
  // Null if the character has left the scene, or is of another type.
  template <class T = Character>
  static T* Find(int64_t obj_id) {
    return Scene::Instance->GetObj<T>(obj_id);
  }

  // --- attacks ---
  void OnPerformSkill(SCPerformSkill& msg) {
    Character* character = Find(msg.obj_id);
    if (!character) return;
    // The player's role goes its own way through ServerOnMainRolePerformSkill, and DoAttack below
    // is for the others.
    if (character->IsMainRole())
      return static_cast<MainRole*>(character)->ServerOnMainRolePerformSkill(msg.skill_id, msg.dir);
    // A direction out of range is logged, and the attack still plays, with -1 in place of the
    // direction.
    if (msg.dir > GameMath::DirUpLeft) Log("OnPerformSkill dir error", int(msg.dir));
    character->DoAttack(msg.skill_id, msg.skill_level, msg.sound_id,
                        msg.dir <= GameMath::DirUpLeft ? int(msg.dir) : -1);
  }

  void OnNearAtk(SCNearAtk& msg) {
    Character* character = Find(msg.obj_id);
    if (!character) return;
    if (character->IsMainRole())
      return static_cast<MainRole*>(character)->ServerOnMainRolePerformSkill(0, msg.dir);
    // A waiting role is stopped first, so that the attack doesn't come on top of its wait. Skill 0
    // below is the plain attack.
    if (dynamic_cast<Role*>(character) && character->IsWait()) character->StopAction();
    character->DoAttack(0, msg.skill_level, msg.sound_id, GameMath::GetRightDirection(msg.dir));
  }

  void OnChangeDir(SCChangeDir& msg) {
    SceneObj* obj = Find<SceneObj>(msg.obj_id);
    if (!obj || msg.dir == obj->GetDirNumber()) return;
    // A number above the last direction isn't a turn: it clears the action of a character and
    // leaves its direction alone.
    if (msg.dir > GameMath::DirUpLeft) {
      if (auto* character = dynamic_cast<Character*>(obj)) character->ClearAction();
      return;
    }
    obj->SetDirNumber(msg.dir);
    // An object busy with something else only takes the new direction, and its running animation
    // isn't refreshed here.
    if (obj->IsStand() || obj->IsWait()) obj->RefreshAnimation();
  }

  // Darkens the scene around a great skill for a moment, so that the skill shines.
  void OnUseSkill(int skill) {
    constexpr int kGround = GRQ_SCENE_OBJ - 4;  // below the characters, which stay bright
    constexpr float kSize = 10;                 // scale of a small picture, as it is soft
    const MainRole* role = Scene::Instance->GetMainRole();
    // The flag is read from the row of level 1, whatever level the role has.
    if (!role || !SkillApi::GetSkillLvCfg(skill, 1)["dusk"]) return;
    // Made at the first such skill and then kept, hidden between uses.
    if (!dusk_) {
      dusk_ = XUI::CreateImageView(0, 0, ResPath::GetFightRoot("dusk.png"));
      dusk_->setScale(kSize);
      RenderUnit::Instance->GetCoreScene()->addChildToRenderGroup(dusk_, kGround);
    }
    // The old sequence has to stop first, or its Hide would cut off a new dusk. One run takes 0.08
    // + 0.5 + 0.3 = 0.88 seconds, so a quick second skill can fall into it.
    Node(dusk_)
        .StopAllActions()
        .SetPosition(role->GetRealPos())
        .SetOpacity(0)
        .SetVisible(true)
        .RunAction(Sequence({FadeTo(0.08f, 255), Wait(0.5f), FadeTo(0.3f, 0), Hide()}));
  }

  // Dead monsters vanish in embers.
  void OnLeave(SceneObj* obj) {
    constexpr int kEmbers = 501;
    const auto* monster = dynamic_cast<Monster*>(obj);
    // Monsters that leave alive, or whose model is hidden, go without embers.
    if (!monster || !monster->IsRealDead() || !monster->GetModel()->IsVisible()) return;
    FightTextMgr::SetFightEffect(monster->GetRealPos().x, monster->GetRealPos().y, kEmbers);
  }

  void OnDogDie(SCDogDie&) { RoleData::Instance->GetVo().pet_obj_id = 0; }

  // --- damage ---
  static void Float(const SceneObj& obj, int64_t value, int kind, bool own) {
    // Lifts the text above the object's position by its fixed height.
    const Point at = obj.GetRealPos();
    FightTextMgr::Instance->OnChangeHp(at.x, at.y + obj.GetFixedHeight(), value, kind, own);
  }
  void OnFightText(SCFightText& msg) {
    if (const SceneObj* obj = Find<SceneObj>(msg.obj_id))
      Float(*obj, msg.hurt_value, msg.text_type, obj->IsMainRole());
  }
  void OnAttackOutput(SCAttackOutput& msg) {
    constexpr int kPlain = 0, kSpecial = 4;
    SceneObj* obj = Find<SceneObj>(msg.target_id);
    if (!obj) return;
    // This message carries no kind of text, so the trigger type picks one: 1 gives kind 4, the
    // rest kind 0.
    Float(*obj, msg.value, msg.triggerType == 1 ? kSpecial : kPlain, false);
    if (auto* character = dynamic_cast<Character*>(obj)) character->OnBeHit();
  }

  // --- buffs ---
  template <class F>
  static void ChangeBuffs(int64_t obj_id, F change) {
    // Applies the change before it fires the event, so that listeners find the buffs as they are
    // now. If the character isn't in the scene, neither happens.
    Character* character = Find(obj_id);
    if (!character) return;
    change(*character);
    Fire(ObjectEventType::OBJ_BUFF_CHANGE, character);
  }
  void OnAddBuff(SCAddBuff& msg) {
    ChangeBuffs(msg.obj_id, [&](Character& character) {
      character.AddBuff({msg.buff_id, msg.buff_type, msg.buff_group, msg.buff_time, msg.buff_name,
                         msg.buff_value, msg.buff_cycle, msg.buff_icon, msg.buff_attr_list});
    });
  }
  void OnUpdateBuff(SCUpdateBuff& msg) {
    ChangeBuffs(msg.obj_id, [&](Character& character) {
      // An update brings only id, type, group and time. Name, value, icon and attributes come with
      // SCAddBuff alone.
      character.UpdateBuff({msg.buff_id, msg.buff_type, msg.buff_group, msg.buff_time});
    });
  }
  void OnDelBuff(SCDelBuff& msg) {
    // Removes by type and group, whereas OnDelBuffByType gives no group.
    ChangeBuffs(msg.obj_id, [&](Character& character) { character.DelBuff(msg.buff_type, msg.buff_group); });
  }
  void OnDelBuffByType(SCDelBuffByType& msg) {
    ChangeBuffs(msg.obj_id, [&](Character& character) { character.DelBuffByType(msg.buff_type); });
  }

  Own<FightTextMgr> texts_;
  // Null until a skill darkens the scene for the first time.
  Ref<XImage> dusk_;
  // The limits start at their highest values and hold until UpdateMaxPlayEffect is first called.
  int max_effect_total_num_ = 6, max_effect_character_num_ = 6, cur_effect_character_num_ = 0;
};
MODULE(FightCtrl);

PROVIDE(FightApi::UpdateMaxPlayEffect, FightCtrl::UpdateMaxPlayEffect);
PROVIDE(FightApi::GetIsCanPlayEffect, FightCtrl::GetIsCanPlayEffect);
PROVIDE(FightApi::GetIsCanPlayCharEffect, FightCtrl::GetIsCanPlayCharEffect);
PROVIDE(FightApi::AddCharEffectCount, FightCtrl::AddCharEffectCount);
PROVIDE(FightApi::DelCharEffectCount, FightCtrl::DelCharEffectCount);
PROVIDE(FightApi::ResetCharEffectCount, FightCtrl::ResetCharEffectCount);
PROVIDE(FightApi::SendPerformSkillReq, FightCtrl::SendPerformSkillReq);
PROVIDE(FightApi::SendNearAttackReq, FightCtrl::SendNearAttackReq);
PROVIDE(FightApi::SendCollectReq, FightCtrl::SendCollectReq);
