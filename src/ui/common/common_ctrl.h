// Handles events that concern many features: the role enters the game, a scene has loaded, an attribute or
// the bag has changed. Features register their windows and reminders for them:
//
//   CommonCtrl::Instance->RegistViewDefByScene(scene_id, "CrossServerLeft");   opens with that scene
//   AddRelatedId({611, 612}, "NobilityRemind");                         checked when the bag has more or less
//   AddRelatedAttr({OBJ_ATTR::ACTOR_CIRCLE}, "NobilityRemind");         checked when the attribute changes
//
// The last two are methods of every controller, which calls them in its InitRemindItem().
#pragma once
#include "game/bag/types.h"
#include "ui/base_controller.h"
#include "ui/node.h"
#include "ui/view_def.h"

enum class SceneType;

class CommonCtrl : public BaseController {
  SINGLETON(CommonCtrl)
  void Init() override;

  bool inSpec = false;  // in a special scene, where quests and other normal play pause

  // --- windows that open with scenes; those for the scene's id replace those for its type ---
  void RegistViewDefByScene(int scene_id, ViewKey view);
  void RegistViewDefBySceneList(const std::vector<int>& scene_ids, ViewKey view);
  void RegistViewDefByCfgTable(const Value& rows, Name scene_id_field, ViewKey view);
  void RegistViewDefByRang(int first_id, int last_id, ViewKey view);
  void RegistViewDefBySceneType(SceneType type, ViewKey view);
  // Called in scenes without a registered window: opens the feature's own window, and returns whether the
  // scene is special. RegistCheckSceneFunc(Tie(ON(CheckScene)));
  void RegistCheckSceneFunc(Fn<bool(int scene_id, SceneType type)> check) {
    check_funcs_.push_back(std::move(check));
  }
  bool CheckSceneByID(int scene_id, SceneType type);  // opens the registered windows; false if there are none

  // --- reminders that depend on items and attributes ---
  void AddRelatedId(const std::vector<int>& item_ids, Name remind);
  void AddRelatedType(const std::vector<int>& item_types, Name remind);
  void AddMultiRelatedType(int item_type, const std::vector<Name>& reminds);
  void AddRelatedAttr(const std::vector<int>& keys, Name remind);
  bool CheckItemByID(int item_id);  // false when no reminder depends on it
  bool CheckItemByType(int item_type);
  bool CheckRelatedAttr(int key);

  // After the role has changed the server, IsCrossTime is true for 2 seconds, in which some checks are
  // skipped.
  void UpdateCrossServerTime();
  bool IsCrossTime() const;
  void OnChangeSceneInCross();

  // --- snow ---
  enum FlyType { Snow1 = 1, Snow2 };
  void StartFlyByType(FlyType type);
  void StopFlyByType(FlyType type);  // flakes in the air still fall

 private:
  using Views = std::unordered_map<int, std::vector<ViewDef*>>;
  using Reminds = std::unordered_map<int, std::vector<Name>>;
  bool Check(const Reminds& list, int key);
  void CheckAll(const Reminds& list);

  void OnRecvMainRoleInfo();
  void OnFirstCreate();
  void OnSceneLoaded();
  void OnRoleAttrChange(int key, int64_t value, int64_t old_value);
  void OnLevelUp(int64_t level, int64_t old_level);

  void OnBagItemChange(const std::shared_ptr<BagApi::BagChangeNotice>& change);

  void FlyOneBatch(FlyType type);

  int oldSceneId_ = 0;
  double next_check_server_time_ = 0;
  bool isFirstCreate_ = true;
  bool attrs_wait_ = false;  // attributes have changed on a cross server: checks reminders after the return
  int defindTimer_ = 0;
  Views scene_check_id_list_, scene_check_type_list_;
  std::vector<Fn<bool(int, SceneType)>> check_funcs_;
  Reminds item_check_id_list_, item_check_type_list_, attr_related_;
  std::map<FlyType, int> flying_;  // timers of the next batches
};
