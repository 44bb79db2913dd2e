// Handles the server's messages about scene changes and the objects of the scene.
#include "core/global_events.h"
#include "core/require.h"
#include "core/util.h"
#include "game/clientcmd/api.h"
#include "game/fight/api.h"
#include "game/role/api.h"
#include "game/role/role_data.h"
#include "game/scene/api.h"
#include "game/scene/role_parts.h"
#include "game/scene/scene.h"
#include "game/sharedata/game_vo_manager.h"
#include "game/skill/api.h"
#include "net/messages/system_0_combat.h"
#include "ui/media/audio_manager.h"
#include "ui/render_unit.h"

using enum OBJ_ATTR::Key;

namespace {

// Dereferences the singleton without a check, so a Scene has to exist before any of these handlers
// runs.
Scene& TheScene() { return *Scene::Instance; }

// "name\guild\camp"
List<std::string> GetNames(const std::string& all_name) { return List<std::string>(Split(all_name, "\\")); }

// Copies the whole table first and then derives position and direction from it, because an enter
// message carries them as the attributes ENTITY_X, ENTITY_Y and ENTITY_DIR. Callers run this
// before CreateObj, so the object starts on the right tile.
void TakeAttrs(BaseVo& vo, const AttrTable& attrs) {
  for (const ObjAttr& attr : attrs.List()) vo.SetAttr(attr.index, attr.value);
  vo.pos_x = vo.GetAttr<int>(ENTITY_X);
  vo.pos_y = vo.GetAttr<int>(ENTITY_Y);
  vo.dir = vo.GetAttr<int>(ENTITY_DIR);
}

// The values are matched to BuffVo by position, not by name, so their order here has to follow the
// order in which BuffVo takes them.
BuffVo ToVo(const BuffEntry& buff) {
  return {buff.buff_id,   buff.buff_type,  buff.buff_group, buff.buff_time,
          buff.buff_name, buff.buff_value, buff.buff_cycle, buff.buff_icon};
}

// Turns each message into a change of the Scene, of a vo, or of both, and then fires an event
// where others need to know. It keeps no state of its own: objects are looked up by id for every
// message, and a message about an id that is gone is dropped.
class SceneMessages : public BaseController {
 public:
  // The parameter type of a handler decides which message it receives, so a new message needs only
  // a handler and a line here. The base class is initialised before the first registration.
  void Init() override {
    BaseController::Init();
    RegisterProtocol(ON(OnVisibleObjEnter));
    RegisterProtocol(ON(OnVisibleObjEnterRole));
    RegisterProtocol(ON(OnSpecialEntity));
    RegisterProtocol(ON(OnEntityAttrChange));
    RegisterProtocol(ON(OnVisibleObjLeave));
    RegisterProtocol(ON(OnRestPos));
    RegisterProtocol(ON(OnObjMove));
    RegisterProtocol(ON(OnObjRun));
    RegisterProtocol(ON(OnChangeScene));
    RegisterProtocol(ON(OnTransmitRole));
    RegisterProtocol(ON(OnMomentMove));
    RegisterProtocol(ON(OnChangeRoleNameColor));
    RegisterProtocol(ON(OnChangeName));
    RegisterProtocol(ON(OnEntityDie));
    RegisterProtocol(ON(OnObjMoveForward));
    RegisterProtocol(ON(OnObjMoveBack));
    RegisterProtocol(ON(OnAddEffect));
    RegisterProtocol(ON(OnAddSceneEffect));
    RegisterProtocol(ON(OnRemoveEffect));
    RegisterProtocol(ON(OnNpcTaskState));
    RegisterProtocol(ON(OnBossAscriptionChange));
    // Messages without a use here.
    RegisterProtocol([](SCCommonOperateAck&) {});
    RegisterProtocol([](SCXiaShuAttrChange&) {});
    RegisterProtocol([](SCXiaShuPosChange&) {});
    RegisterProtocol([](SCActScreenShake&) {});
  }

 private:
  // --- objects enter and leave ---

  void OnVisibleObjEnter(SCVisibleObjEnter& msg) {
    // The type selects both the vo and the kind of scene object. A type that matches no branch
    // creates nothing.
    const auto type = msg.entity_type.As<EntityType>();
    if (type == EntityType::Npc) {
      auto vo = GameVoManager::Instance->CreateVo<NpcVo>();
      vo->npc_id = msg.npc_id;
      vo->npc_type = msg.npc_type;
      vo->task_state = msg.task_state;
      vo->is_special_model = msg.is_special_model;
      Enter(msg, vo, SceneObjType::Npc);
    } else if (type == EntityType::GatherMonster) {
      // Things to gather share MonsterVo with monsters but become Gather objects, so code that
      // walks the monsters or hides them does not touch them.
      Enter(msg, MakeMonsterVo(msg), SceneObjType::Gather);
    } else if (type == EntityType::Hero || type == EntityType::ActorSlave || type == EntityType::Pet ||
               IsMonsterByEntityType(type)) {
      Enter(msg, MakeMonsterVo(msg), SceneObjType::Monster);
    }
    // Remembers which pet belongs to the player, by comparing the owner's id with the player's
    // own. Pets of others pass through here without a trace.
    MainRoleVo& own = *GameVoManager::Instance->GetMainRoleVo();
    if (type == EntityType::Pet && msg.owner_obj_id == own.obj_id) own.pet_obj_id = msg.obj_id;
  }

  // Fills what all these kinds have in common and creates the object last, when the vo is
  // complete. Unlike the handler for roles it does not delete an object with the same id first.
  static void Enter(const SCVisibleObjEnter& msg, const std::shared_ptr<BaseVo>& vo, SceneObjType type) {
    vo->obj_id = msg.obj_id;
    vo->entity_type = msg.entity_type.As<EntityType>();
    vo->name = GetNames(msg.all_name)[1];
    TakeAttrs(*vo, msg.attr);
    TheScene().CreateObj(vo, type);
  }

  // Sets only what is special to monsters; id, type, name and attributes are left to Enter. The
  // second part of the name is the owner here, while for roles it is the guild.
  static std::shared_ptr<MonsterVo> MakeMonsterVo(const SCVisibleObjEnter& msg) {
    auto vo = GameVoManager::Instance->CreateVo<MonsterVo>();
    vo->owner_name = GetNames(msg.all_name)[2];
    vo->owner_obj_id = msg.owner_obj_id;
    vo->name_color = msg.name_color;
    vo->is_hide_name = msg.is_hide_name;
    vo->monster_race = msg.monster_race;
    vo->monster_type = msg.monster_type.As<MONSTER_TYPE>();
    vo->monster_id = msg.monster_id;
    vo->boss_id = msg.boss_id;
    vo->ascription = msg.ascription;
    vo->ascriptionID = msg.ascriptionID;
    vo->belongGuildID = msg.belongGuildID;
    vo->effect_list = msg.effect_list;
    for (const BuffEntry& buff : msg.buff_list) vo->buff_list.push_back(ToVo(buff));
    vo->destiny = msg.destiny;
    vo->disAppearTime = msg.disAppearTime;
    vo->digLastTime = msg.digLastTime;
    vo->digTimeGet = msg.digTimeGet;
    vo->dropShowLock = msg.dropShowLock;
    vo->dropShow = msg.dropShow;
    return vo;
  }

  // Deletes an object with this id first, so a role that enters twice is rebuilt from the new data
  // instead of keeping its old looks.
  void OnVisibleObjEnterRole(SCVisibleObjEnterRole& msg) {
    TheScene().DeleteObj(msg.obj_id);
    auto vo = GameVoManager::Instance->CreateVo<RoleVo>();
    const auto names = GetNames(msg.all_name);
    vo->obj_id = msg.obj_id;
    vo->entity_type = EntityType::Role;
    vo->name = names[1];
    vo->guild_name = names[2];
    // An empty camp becomes "0", so readers of camp_index find a number in the text. OnChangeName
    // applies the same rule.
    vo->camp_index = names[3].empty() ? "0" : names[3];
    vo->name_color = msg.name_color;
    vo->name_color_state = msg.name_color_state;
    vo->relationShip = msg.relationShip;
    vo->effect_list = msg.effect_list;
    TakeAttrs(*vo, msg.attr);
    // Reads an attribute, so it has to come after TakeAttrs.
    vo->role_id = vo->GetAttr(ENTITY_ID);
    // Clears attributes of parts that the current scene hides. It has to run between TakeAttrs,
    // which would overwrite the result, and CreateObj, which builds the object from the vo.
    GlobalFunc::CheckRolePartVisible(*vo);
    TheScene().CreateObj(vo, SceneObjType::Role);
  }

  void OnSpecialEntity(SCSpecialEntity& msg) {
    TheScene().DeleteObj(msg.obj_id);
    auto vo = GameVoManager::Instance->CreateVo<SpecialVo>();
    vo->obj_id = msg.obj_id;
    // This message has no type field: the upper 32 bits of the id hold it. An id of 5 * 2^32 + 7,
    // for example, gives type 5.
    vo->entity_type = EntityType(int64_t(msg.obj_id) >> 32);
    vo->pos_x = msg.pos_x;
    vo->pos_y = msg.pos_y;
    vo->name = msg.name;
    vo->model_id = msg.model_id;
    TheScene().CreateObj(vo, SceneObjType::SpecialObj);
  }

  void OnVisibleObjLeave(SCVisibleObjLeave& msg) { TheScene().DeleteObj(msg.obj_id); }

  // The skill code hears of each death, even of an object that is not in the scene. The player's
  // role is moved to the tile where the server saw it die and then stopped, so it does not walk on
  // from an older position.
  void OnEntityDie(SCEntityDie& msg) {
    SkillApi::CheckCollectObj(msg.obj_id);
    auto* character = TheScene().GetObj<Character>(msg.obj_id);
    if (auto* role = dynamic_cast<MainRole*>(character)) {
      role->SetLogicPos({uint16_t(msg.pos_x), uint16_t(msg.pos_y)});  // no map is larger
      role->StopAll();
    }
    // The rest concerns only the selected character: it loses its mark, and BE_SELECT with a null
    // object tells listeners that nothing is selected any more.
    if (!character || !character->is_select) return;
    character->CancelSelect();
    Fire(ObjectEventType::BE_SELECT, nullptr, "close");
  }

  // --- positions ---

  void OnRestPos(SCRestPos& msg) {
    if (MainRole* role = TheScene().GetMainRole()) role->PutBack({msg.pos_x, msg.pos_y});
  }

  void OnObjMove(SCObjMove& msg) { Move(msg); }
  void OnObjRun(SCObjRun& msg) { Move(msg); }
  // Shared by walking and running, which differ only in the message type. A waiting character has
  // its action stopped before it gets the step.
  static void Move(const ObjStep& step) {
    auto* character = TheScene().GetObj<Character>(step.obj_id);
    if (!character) return;
    if (character->IsWait()) character->StopAction();
    character->DoMove({step.pos_x, step.pos_y}, true);
  }

  void OnObjMoveForward(SCObjMoveForward& msg) { Push(msg, false); }
  void OnObjMoveBack(SCObjMoveBack& msg) { Push(msg, true); }
  static void Push(const ObjPushed& step, bool back) {
    if (auto* character = TheScene().GetObj<Character>(step.obj_id))
      character->DoSpecialMove({step.pos_x, step.pos_y}, step.move_speed, back);
  }

  void OnTransmitRole(SCTransmitRole& msg) { Place(msg); }
  void OnMomentMove(SCMomentMove& msg) { Place(msg); }
  // Puts any scene object on a tile at once, without a walk. The animation is refreshed only if
  // the direction has changed, since it depends on the direction and not on the tile.
  static void Place(const ObjPlace& place) {
    SceneObj* obj = TheScene().GetObjectByObjId(place.obj_id);
    if (!obj) return;
    obj->SetLogicPos({place.pos_x, place.pos_y});
    if (obj->GetDirNumber() == place.dir) return;
    obj->SetDirNumber(place.dir);
    obj->RefreshAnimation();
  }

  // --- attributes and names ---

  void OnEntityAttrChange(SCEntityAttrChange& msg) {
    SceneObj* obj = TheScene().GetObjectByObjId(msg.obj_id);
    if (!obj) return;
    for (const ObjAttr& attr : msg.attr_list) {
      // The object stores the value after CheckRoleAttrNeedForce, but the event below carries the
      // server's raw value. A listener that needs what is in effect has to ask the object, which
      // is already updated by then.
      obj->SetAttr(attr.index, GlobalFunc::CheckRoleAttrNeedForce(attr.index, attr.value));
      Fire(ObjectEventType::OBJ_ATTR_CHANGE, obj, attr.index, attr.value, msg.role_id);
    }
  }

  void OnChangeRoleNameColor(SCChangeRoleNameColor& msg) {
    auto* character = TheScene().GetObj<Character>(msg.obj_id);
    if (!character) return;
    // Only roles have a colour state; the colour of the name itself applies to all characters.
    if (auto* role = dynamic_cast<Role*>(character)) role->GetVo().name_color_state = msg.name_color_state;
    character->SetNameValue(RoleApi::NAME_COLOR, msg.name_color);
  }

  // The second part of the name is the owner of a monster or the guild of a role, as when they
  // enter. The event comes last, so listeners find all parts already changed.
  void OnChangeName(SCChangeName& msg) {
    SceneObj* obj = TheScene().GetObjectByObjId(msg.obj_id);
    if (!obj) return;
    const auto names = GetNames(msg.name);
    if (auto* monster = dynamic_cast<Monster*>(obj)) monster->GetVo().owner_name = names[2];
    if (dynamic_cast<Role*>(obj)) {
      obj->SetNameValue(RoleApi::GUILD_NAME, names[2]);
      obj->SetNameValue(ACTOR_CAMP_INDEX, names[3].empty() ? "0" : names[3]);
    }
    obj->SetNameValue(RoleApi::NAME, names[1]);
    Fire(ObjectEventType::OBJ_ATTR_CHANGE, obj, "name", names[1], 0);
  }

  void OnNpcTaskState(SCNpcTaskState& msg) {
    if (auto* npc = TheScene().GetObj<Npc>(msg.obj_id)) npc->SetTaskState(msg.task_state);
  }

  void OnBossAscriptionChange(SCBossAscriptionChange& msg) {
    auto* monster = TheScene().GetObj<Monster>(msg.obj_id);
    if (!monster) return;
    monster->GetVo().ascription = msg.ascription;
    monster->GetVo().ascriptionID = msg.ascriptionID;
    Fire(ObjectEventType::OBJ_ATTR_CHANGE, monster, "ascription", msg.ascription, 0);
  }

  // --- effects ---

  void OnAddEffect(SCAddEffect& msg) {
    auto* target = TheScene().GetObj<Character>(msg.obj_id);
    if (!target) return;
    const auto type = msg.effect_type.As<EffectType>();
    // Effects on the player's own role skip the limit on effects. Throw and Fly become objects of
    // their own that travel from the deliverer to the target, so without a deliverer in the scene
    // nothing is shown; all other types are attached to the target's body.
    if (target->IsMainRole() || FightApi::GetIsCanPlayEffect(msg.effect_id)) {
      const SceneObj* from = TheScene().GetObjectByObjId(msg.deliverer_obj_id);
      if (type != EffectType::Throw && type != EffectType::Fly)
        AddToBody(*target, msg.effect_id, type, msg.remain_time);
      else if (from)
        Fly(msg, msg.deliverer_obj_id, from->GetLogicPos(), target->GetLogicPos());
    }
    // The sound depends only on the target being here: it plays even if the effect itself was left
    // out.
    AudioManager::Instance->PlayEffectById(msg.sound_id);
  }

  // The first effect of the list EffectCompose adds them all, the others nothing.
  static void AddToBody(Character& target, int effect, EffectType type, double remain_time) {
    if (!target.GetModel()->IsVisible()) return;
    const Value parts = Cfg("CLIENT_GAME_GLOBAL_CFG")["EffectCompose"];
    // With a list of 11, 12, 13 a message for 11 adds all three and a message for 12 or 13 adds
    // none, so a server that sends all three does not double them. Effects of the list also skip
    // the limit below.
    if (IsInTable(effect, parts)) {
      if (parts[1].Int() != effect) return;
      for (const Value& part : parts) target.AddEffect(int(part.Int()), type, remain_time);
      return;
    }
    // The limit on character effects spares the player's role and continuous effects, which show a
    // lasting state.
    if (target.IsMainRole() || type == EffectType::Continue || FightApi::GetIsCanPlayCharEffect())
      target.AddEffect(effect, type, remain_time);
  }

  void OnAddSceneEffect(SCAddSceneEffect& msg) {
    const Tile at{msg.pos_x, msg.pos_y};
    // The number floats 100 above the tile. The sign is turned, so a param of 50 is passed on as a
    // change of -50. There is no return: the same message may also show an effect.
    if (msg.effect_type == EffectType::leftTopFloatTxt) {
      constexpr int kFloating = 186;
      const Point middle = RenderUnit::LogicToWorld(at);
      FightApi::OnChangeHp(middle.x, middle.y + 100, -int64_t(msg.param), kFloating, false);
    }
    // A suppressed effect also loses its sound here, unlike in OnAddEffect.
    if (!FightApi::GetIsCanPlayEffect(msg.effect_id)) return;
    Fly(msg, msg.obj_id, at, at);
    AudioManager::Instance->PlayEffectById(msg.sound_id);
  }

  // A template because the two messages share field names but no base that could be passed
  // instead. With equal tiles for start and target, as OnAddSceneEffect passes them, the effect
  // has no way to travel.
  template <class Msg>
  static void Fly(const Msg& msg, int64_t from_id, Tile from, Tile to) {
    auto vo = GameVoManager::Instance->CreateVo<EffectObjVo>();
    vo->entity_type = EntityType::Effect;
    vo->deliverer_obj_id = from_id;
    vo->effect_type = msg.effect_type.template As<EffectType>();
    vo->effect_id = msg.effect_id;
    vo->remain_time = msg.remain_time;
    vo->pos_x = from.x;
    vo->pos_y = from.y;
    vo->target_pos_x = to.x;
    vo->target_pos_y = to.y;
    TheScene().CreateObj(vo, SceneObjType::EffectObj);
  }

  void OnRemoveEffect(SCRemoveEffect& msg) {
    if (auto* character = TheScene().GetObj<Character>(msg.obj_id))
      character->RemoveEffect(msg.effect_id, msg.effect_type.As<EffectType>());
  }

  // --- scene changes ---

  void OnChangeScene(SCChangeScene& msg) {
    Printf("Scene:OnChangeScene, id = %d, type = %d, fbID = %d",
           {msg.scene_id, SceneType(int(msg.scene_type)), msg.fb_id});
    // Cleans up and resets the effect count before anything of the new scene arrives.
    ClientCmdApi::ClearMemory();
    FightApi::ResetCharEffectCount();
    MainRoleVo& vo = *GameVoManager::Instance->GetMainRoleVo();
    // The vo has to describe the new scene before SCENE_LOADING_STATE_ENTER fires, because the
    // event carries only the ids and the type, not the position.
    vo.scene_id = msg.scene_id;
    vo.scene_type = msg.scene_type;
    vo.pos_x = msg.pos_x;
    vo.pos_y = msg.pos_y;
    vo.fb_id = msg.fb_id;
    Fire(SceneEventType::SCENE_LOADING_STATE_ENTER, msg.scene_id, SceneType(int(msg.scene_type)), msg.fb_id);
    // Which parts are hidden depends on the scene, so this follows the event that starts the
    // change.
    GlobalFunc::CheckMainRolePartVisible();
  }
};

}  // namespace

// The class is local to this file, so this factory is the way for others to create it.
Own<Object> NewSceneMessages() { return ::New<SceneMessages>(); }
