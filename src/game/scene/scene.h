// The current scene and all its objects. It follows the server's messages about them, and takes the player
// from scene to scene.
//
//   Scene& scene = *Scene::Instance;
//   if (auto* monster = scene.GetObj<Monster>(obj_id)) monster->DoMove({30, 12});
//   for (Role* role : scene.GetRoleList()) ...                    // other players
#pragma once
#include <array>
#include <unordered_map>

#include "game/scene/logic/base_scene_logic.h"
#include "game/scene/obj/fall_item.h"
#include "game/scene/obj/gather.h"
#include "game/scene/obj/main_role.h"
#include "game/scene/obj/npc.h"
#include "ui/base_controller.h"

class Scene : public BaseController {
  SINGLETON(Scene)
  static constexpr SecondInstance kSecondInstance = SecondInstance::Refused;
  void Init() override;
  void Delete() override;
  void Update(double now, double elapsed);

  // --- where the player is ---
  int GetSceneId() const { return scene_id_; }  // 0: nowhere yet
  std::string GetSceneName() const { return scene_config_["name"].Str(); }
  SceneType GetSceneType() const { return scene_type_; }
  int GetFubenId() const { return fuben_id_; }  // of the dungeon; 0: in none
  const Value& GetSceneConfig() const { return scene_config_; }
  static Value GetSceneServerConfig(int scene_id);  // the server's own table of a scene
  BaseSceneLogic* GetSceneLogic() const { return scene_logic_; }
  MainRole* GetMainRole() const { return main_role_; }  // null before the first scene
  void SetIsWatching(bool watching);                    // as a spectator
  bool GetIsWatching() const { return main_role_watching_; }
  void SetSceneCameraScaleTo(float scale = 1, double seconds = 1);

  // --- objects ---
  // The scene owns its objects. Returns null if the id is in use already; an object without an id gets a
  // negative one.
  SceneObj* CreateObj(std::shared_ptr<BaseVo> vo, SceneObjType type);
  void CreateEffectObj(const std::shared_ptr<EffectObjVo>& vo) { CreateObj(vo, SceneObjType::EffectObj); }
  void DeleteObj(int64_t obj_id);  // delayed while objects are updated
  SceneObj* GetObjectByObjId(int64_t obj_id) const;
  SceneObj* GetObjectByTypeAndKey(SceneObjType type, int64_t key) const;
  template <class T>
  T* GetObj(int64_t obj_id) const {  // null for another type
    return dynamic_cast<T*>(GetObjectByObjId(obj_id));
  }

  // The nearest living one; `range` in tiles. Monsters on blocked tiles count only if there is no other.
  Monster* SelectMinDisMonster(int monster_id, int range = 50) const;
  Monster* GetFirstBoss() const;
  // The nearest of a list to a tile, within a squared distance: SelectObjHelper(GetRoleList(), at, 400, Enemy).
  enum class SelectType { All, Friend, Enemy, Alive };
  template <class T>
  T* SelectObjHelper(const std::vector<T*>& list, Tile from, double bound, SelectType type) const {
    T* nearest = nullptr;
    for (T* obj : list)
      if (const double distance = GetDistance(*obj, from); distance < bound && Fits(*obj, type))
        nearest = obj, bound = distance;
    return nearest;
  }

  // In order of creation, without the player's own role. Objects may be deleted while a list is used.
  std::vector<Role*> GetRoleList() const { return GetList<Role>(SceneObjType::Role); }
  std::vector<Monster*> GetMonsterList() const { return GetList<Monster>(SceneObjType::Monster); }
  std::vector<Gather*> GetGatherList() const { return GetList<Gather>(SceneObjType::Gather); }
  std::vector<FallItem*> GetFallItemList() const { return GetList<FallItem>(SceneObjType::FallItem); }
  std::vector<Npc*> GetNpcList() const { return GetList<Npc>(SceneObjType::Npc); }
  std::vector<SceneObj*> GetObjList() const;  // everything
  int GetCount(SceneObjType type) const { return int(obj_group_list_[size_t(type)].size()); }
  int GetRoleCount() const { return GetCount(SceneObjType::Role); }

  Role* GetRoleByRoleId(int64_t role_id) const;  // also the player's own
  Role* GetRoleByName(const std::string& name) const;
  Npc* GetNpcByNpcId(int npc_id) const;
  Monster* GetMainHero() const;  // the player's
  bool CheckHasObjByPos(Tile tile) const;
  bool CheckHasTeammate() const;
  bool IsGuildMember(const Role& role) const;
  bool IsFriend(const SceneObj* obj) const;
  bool IsEnemy(const SceneObj* obj, std::string* why_not = nullptr) const;
  void RefreshRoleName();

  // --- the player's role, for the controller of roles ---
  void ChangeMainRoleObjId(int64_t obj_id);
  bool SetMainRoleAttr(int key, double value);  // false: there is none yet

  // --- effects that play once ---
  static Ref<AnimateSprite> CreateOnceEffect(const ResPath::Anim& anim, Point at, int group = GRQ_SCENE_OBJ,
                                             float frame_interval = FrameTime::Effect,
                                             Fn<void()> done = nullptr, int loops = 1);
  static void CreateFootPrint(const Role& role, int effect);

 private:
  Own<SceneObj> MakeObj(std::shared_ptr<BaseVo> vo, SceneObjType type);
  void DeleteNow(int64_t obj_id);
  template <class T>
  std::vector<T*> GetList(SceneObjType type) const {
    std::vector<T*> list;
    for (SceneObj* obj : obj_group_list_[size_t(type)]) list.push_back(static_cast<T*>(obj));
    return list;
  }
  template <class T, class F>
  T* Find(SceneObjType type, F fits) const {
    for (SceneObj* obj : obj_group_list_[size_t(type)])
      if (fits(static_cast<T&>(*obj))) return static_cast<T*>(obj);
    return nullptr;
  }

  Monster* FindNear(const std::function<bool(const Monster&)>& fits, double bound) const;
  static double GetDistance(const SceneObj& obj, Tile from);  // squared
  bool Fits(const SceneObj& obj, SelectType type) const;

  void ChangeScene(int new_id, SceneType new_type, int new_fuben_id);
  void ClearScene();
  void CreateMainRole();
  void OnMainRoleDead(MainRole* role);
  void CheckClientObj();
  void UpdateCamera(double elapsed);

  int scene_id_ = 0, fuben_id_ = 0;
  SceneType scene_type_ = SceneType::Common;
  Value scene_config_, scene_config_srv_;
  Own<BaseSceneLogic> scene_logic_;
  MainRole* main_role_ = nullptr;
  bool main_role_watching_ = false;

  std::unordered_map<int64_t, Own<SceneObj>> obj_list_;
  std::array<std::vector<SceneObj*>, size_t(SceneObjType::FireObj) + 1> obj_group_list_;
  bool is_in_update_ = false;
  std::vector<int64_t> delay_deletes_;
  int64_t client_obj_id_inc_ = -1;
  double next_check_time_ = 0;
  Tile cur_main_role_logic_pos_;
  float camera_end_scale_ = 1;
  double camera_scale_speed_ = 0;
  Own<Object> messages_, area_, display_, drops_, input_, names_;
};

Own<Object> NewSceneMessages();  // handles the server's messages about objects
Own<Object> NewSceneNames();     // keeps names readable in a crowd
