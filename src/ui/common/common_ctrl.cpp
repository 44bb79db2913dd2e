/*
 * Maps scene ids, scene types, item ids, item types and attributes to windows and reminders, and
 * consults these tables when a matching event arrives. Features fill them through the registration
 * methods; the handlers bound in Init look up the key of the event, open the windows at once and
 * request the reminders two seconds later. On a cross server reminders are held back: an attribute
 * change merely sets a flag, and when the role next arrives off the cross server, all attribute
 * reminders are checked. Changes of the bag there are dropped. While IS_BAN_UI_SYSTEM is set,
 * these handlers do nothing.
 */
#include "ui/common/common_ctrl.h"

#include "core/agent_adapter.h"
#include "core/global_events.h"
#include "core/global_func.h"
#include "core/process.h"
#include "core/require.h"
#include "core/status.h"
#include "engine/app/app.h"
#include "engine/engine.h"
#include "game/ad/api.h"
#include "game/cross_server/api.h"
#include "game/dig/api.h"
#include "game/drop/api.h"
#include "game/guaji/api.h"
#include "game/guild/api.h"
#include "game/login/api.h"
#include "game/mainui/api.h"
#include "game/pet/api.h"
#include "game/role/api.h"
#include "game/scene/api.h"
#include "game/setting/api.h"
#include "net/common_reader.h"
#include "net/entity.h"
#include "ui/api.h"
#include "ui/common/reports.h"
#include "ui/media/audio_manager.h"
#include "ui/view_manager.h"

MODULE(CommonCtrl);

namespace {

constexpr double kRemindDelay = 2;  // seconds; the frame of a change has enough other work
constexpr int kPowerToShow = 5000;  // smaller gains aren't shown
constexpr int kGuildGuideLevel = 150;

Value GlobalCfg(const char* name) { return Cfg("CLIENT_GAME_GLOBAL_CFG")[name]; }

// A key without a window arrives as null and is ignored. Skipping duplicates lets ranges, lists
// and configuration rows overlap without a window being opened twice for one scene.
void AddOnce(std::vector<ViewDef*>& views, ViewDef* view) {
  if (view && std::find(views.begin(), views.end(), view) == views.end()) views.push_back(view);
}

bool IsWarrior() { return RoleApi::GetRoleBaseProf() == GameEnum::ROLE_PROF_1; }

// One kind of phone reports a frame without its rounded edge.
void CorrectFrameSize() {
  // Only this exact size is corrected, by 50 pixels of height. The design height is read before
  // the frame is changed, so that the old value goes into the new design size.
  App& app = Engine::Get<App>();
  if (!(app.GetFrameSize() == Size{2250, 1036})) return;
  float design_height = app.GetViewSize().height;
  app.SetFrameSize(2250, 1086);
  app.SetDesignSize(1382, design_height, ResolutionPolicy::FixedHeight);
}

}  // namespace

void CommonCtrl::Init() {
  BaseController::Init();
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, ON(OnRecvMainRoleInfo));
  Bind(SceneEventType::SCENE_LOADING_STATE_QUIT, ON(OnSceneLoaded));
  Bind(RoleApi::ROLE_ATTR_CHANGE, ON(OnRoleAttrChange));
  OnBagChange(ON(OnBagItemChange));
}

// --- registration ---

void CommonCtrl::RegistViewDefByScene(int scene_id, ViewKey view) {
  AddOnce(scene_check_id_list_[scene_id], view);
}
void CommonCtrl::RegistViewDefBySceneList(const std::vector<int>& scene_ids, ViewKey view) {
  for (int scene_id : scene_ids) RegistViewDefByScene(scene_id, view);
}
// Rows without the field are skipped, so a table may mix rows with and without a scene.
void CommonCtrl::RegistViewDefByCfgTable(const Value& rows, Name field, ViewKey view) {
  for (const Value& row : rows)
    if (Value scene_id = row[field]) RegistViewDefByScene(int(scene_id.Int()), view);
}
// Both ends are included: 100 to 102 registers three scenes.
void CommonCtrl::RegistViewDefByRang(int first_id, int last_id, ViewKey view) {
  for (int scene_id = first_id; scene_id <= last_id; ++scene_id) RegistViewDefByScene(scene_id, view);
}
void CommonCtrl::RegistViewDefBySceneType(SceneType type, ViewKey view) {
  AddOnce(scene_check_type_list_[int(type)], view);
}

// Unlike windows, reminders are not checked for duplicates: a name registered twice for one id is
// requested twice. An empty name is ignored.
void CommonCtrl::AddRelatedId(const std::vector<int>& item_ids, Name remind) {
  if (remind)
    for (int item_id : item_ids) item_check_id_list_[item_id].push_back(remind);
}
void CommonCtrl::AddRelatedType(const std::vector<int>& item_types, Name remind) {
  if (remind)
    for (int item_type : item_types) item_check_type_list_[item_type].push_back(remind);
}
void CommonCtrl::AddMultiRelatedType(int item_type, const std::vector<Name>& reminds) {
  for (Name remind : reminds) AddRelatedType({item_type}, remind);
}
void CommonCtrl::AddRelatedAttr(const std::vector<int>& keys, Name remind) {
  if (remind)
    for (int key : keys) attr_related_[key].push_back(remind);
}
// Uses find instead of the index operator, so that looking up items and attributes nobody
// registered doesn't grow the table. The result tells whether the key is registered, not whether a
// reminder lit up.
bool CommonCtrl::Check(const Reminds& list, int key) {
  auto found = list.find(key);
  if (found == list.end()) return false;
  for (Name remind : found->second) DoRemindDelayTime(remind, kRemindDelay);
  return true;
}
void CommonCtrl::CheckAll(const Reminds& list) {
  for (const auto& [key, reminds] : list) Check(list, key);
}
bool CommonCtrl::CheckItemByID(int item_id) { return Check(item_check_id_list_, item_id); }
bool CommonCtrl::CheckItemByType(int item_type) { return Check(item_check_type_list_, item_type); }
bool CommonCtrl::CheckRelatedAttr(int key) { return Check(attr_related_, key); }

void CommonCtrl::UpdateCrossServerTime() { next_check_server_time_ = Status::NowTime + 2; }
// The end counts as well: after an update at time 100 this holds up to and including 102.
bool CommonCtrl::IsCrossTime() const { return next_check_server_time_ >= Status::NowTime; }

// --- the role arrives ---

void CommonCtrl::OnRecvMainRoleInfo() {
  if (IS_BAN_UI_SYSTEM) return;
  Drop::InitText();
  Guaji::SetNeedAutoSkill(!IsWarrior());
  if (IS_ON_CROSSSERVER) return;  // also after a lost link on a cross server
  // The flag is cleared as it is read, so one return from a cross server causes one full check. It
  // doesn't record which attributes changed, hence all of them are checked.
  if (std::exchange(attrs_wait_, false)) CheckAll(attr_related_);
  if (!IsCrossTime()) {
    // The id is nonzero while the check is pending, so a role that arrives again within the 10
    // seconds doesn't start a second one. The callback resets it first, which allows a later
    // arrival to check again.
    if (!defindTimer_)
      defindTimer_ = AddDelayTimer(
          [this] {
            defindTimer_ = 0;
            GlobalFunc::CheckServerIsOpen();
          },
          10);
    if (GlobalFunc::IsIOS()) GlobalFunc::GetChongZhiAppkeyInfo();
  }
  SysOpenApi::SetStart(RoleApi::GetRoleLevel(), RoleApi::GetRoleCircle());
  // Stands after the return for cross servers: if the role first arrives on one, the flag stays
  // set and OnFirstCreate waits for the first arrival elsewhere.
  if (std::exchange(isFirstCreate_, false)) OnFirstCreate();
}

void CommonCtrl::OnFirstCreate() {
  if (PLATFORM == Platform::Windows && !IS_PC_CLIENT)
    LoginApi::SaveWinLoginedRole(LoginApi::GetState(), RoleApi::GetRoleSex(), RoleApi::GetRoleJob(),
                                 RoleApi::GetRoleName(), RoleApi::GetRoleLevel());
  if (AgentAdapter::Instance) AgentAdapter::Instance->ReportEnterGame();
  if (!GlobalFunc::IsIOS()) CorrectFrameSize();
}

// --- a scene is ready ---

void CommonCtrl::OnSceneLoaded() {
  if (IS_BAN_UI_SYSTEM) return;
  CheckCondType("SceneBanList", true);
  CheckCondType("SceneBanCrossList", true);

  int scene_id = SceneApi::GetSceneId();
  SceneType type = SceneApi::GetSceneType();
  // Either sign of a cross server is enough here, whereas the reminders look at IS_ON_CROSSSERVER
  // alone.
  if (IS_ON_CROSSSERVER || CrossServer::isCrossState()) {
    Mainui::SetNormalUiMode();
    OnChangeSceneInCross();
  }
  if (type == SceneType::WildBoss && Mainui::IsWildScene(scene_id)) Mainui::ShowWildTarget();
  bool is_special = CheckSceneByID(scene_id, type);
  // Registered windows take precedence: if CheckSceneByID opened some, the scene is already
  // special and no function is asked. Otherwise the functions run in the order of registration
  // until one returns true; the later ones are not called for this scene.
  for (size_t i = 0; i < check_funcs_.size() && !is_special; ++i)
    is_special = check_funcs_[i](scene_id, type);
  Dig::CanOpenOpt(scene_id);
  // Set before the event below, so that a handler reading it gets the state of the new scene.
  inSpec = is_special;
  // Up to the end of the method oldSceneId_ is still the scene the player came from. This event
  // and the test for the main city both depend on that, so the assignment has to stay last.
  if (scene_id != oldSceneId_) Fire(MainUIEventType::UPDATE_LEFT_STATE);
  Pet::CheckTipIcon();
  if (type == SceneType::WildBoss && oldSceneId_ == GlobalCfg("mainCityID").Int(-1)) Ad::ShowAdChargeFirst();
  CrossServer::CheckNeedMove();
  oldSceneId_ = scene_id;
}

bool CommonCtrl::CheckSceneByID(int scene_id, SceneType type) {
  // The index operator leaves an empty list behind for an unknown scene, and an empty list counts
  // as no registration. Only then does the list of the scene's type apply.
  const auto& of_id = scene_check_id_list_[scene_id];
  const auto& views = of_id.empty() ? scene_check_type_list_[int(type)] : of_id;
  if (views.empty()) return false;
  ViewManager::Instance->OpenPanels({views.begin(), views.end()});  // a copy: opening may register more
  return true;
}

void CommonCtrl::OnChangeSceneInCross() { CloseViewByDef("ActWuLinAward"); }

// --- attributes and items ---

void CommonCtrl::OnRoleAttrChange(int key, int64_t value, int64_t old_value) {
  if (IS_BAN_UI_SYSTEM) return;
  // With a limit of 5000, a rise from 12000 to 17000 is shown and one to 16999 is not. This comes
  // before the return for cross servers, so gains are shown there too.
  if (key == OBJ_ATTR::ACTOR_BATTLE_POWER && value - old_value >= kPowerToShow)
    Fire(OtherEventType::MAINUI_SHOW_ADD_POWER, value, value - old_value);
  // Skips the level-up effects and the reports as well as the reminders; OnRecvMainRoleInfo
  // catches up on the reminders alone.
  if (IS_ON_CROSSSERVER) return void(attrs_wait_ = true);
  CheckRelatedAttr(key);
  AgentAdapter* agent = AgentAdapter::Instance;
  if (key == OBJ_ATTR::CREATURE_LEVEL) OnLevelUp(value, old_value);
  if (agent && (key == OBJ_ATTR::CREATURE_LEVEL || key == OBJ_ATTR::ACTOR_CIRCLE)) agent->ReportRoleLevUp();
  if (agent && key == OBJ_ATTR::ACTOR_BATTLE_POWER) agent->ReportRolePower();
}

// The event carries the number of levels gained, 2 for a rise from 10 to 12, while SysOpenApi gets
// the level reached.
void CommonCtrl::OnLevelUp(int64_t level, int64_t old_level) {
  SysOpenApi::Show(int(level));
  Fire(OtherEventType::MAINUI_SHOW_ADD_LEVEL, level - old_level);
  AudioManager::Instance->PlayEffectById(AudioEffect::UpLevel, AudioInterval::Attack);
  if (level == GlobalCfg("audio_auto_close").Int()) SettingApi::CloseSound();
  if (level == kGuildGuideLevel) Guild::CheckNeedShowGuide();
}

void CommonCtrl::OnBagItemChange(const std::shared_ptr<BagApi::BagChangeNotice>& change) {
  if (IS_BAN_UI_SYSTEM || IS_ON_CROSSSERVER || !change) return;
  // An entry with an item checks what is registered for its type and its id. A LIST entry without
  // an item doesn't say what changed, so every registered type and id is checked.
  for (const BagApi::BagChangeEntry& entry : change->GetChangeDataList()) {
    if (entry.data && entry.data->item_id) {
      CheckItemByType(entry.data->type);
      CheckItemByID(entry.data->item_id);
    } else if (entry.change_type == BagApi::ITEM_CHANGE_TYPE::LIST) {
      CheckAll(item_check_type_list_);
      CheckAll(item_check_id_list_);
    }
  }
}
