/*
 * Decides by scene which marks and parts of a role are shown, turning the attribute of a hidden
 * one into 0. The checks go through IsSceneIn, which looks the current scene id up in a named list
 * of the global config. The main role gets a single flag instead of zeroed attributes.
 */
#include "game/scene/role_parts.h"

#include "core/language.h"
#include "core/require.h"
#include "core/util.h"
#include "game/scene/api.h"
#include "game/sharedata/game_vo_manager.h"

using enum OBJ_ATTR::Key;

namespace {

struct Part {
  OBJ_ATTR::Key key;
  const char* scenes;  // list of the scenes that hide it
};
constexpr Part kParts[] = {
    {ACTOR_CURRENT_HEAD_TITLE, "SceneNoTitle"}, {ACTOR_SHENWEI_LV, "SceneNoShenWei"},
    {ACTOR_WARPATH_ID, "SceneNoOffice"},        {ACTOR_FENGSHEN_LEVEL, "SceneNoFengShen"},
    {ACTOR_WING_APPEARANCE, "SceneNoWing"},     {ACTOR_ZHENFA_APPEARANCE, "SceneNoZhenFa"},
    {ACTOR_HOOP_APPEARANCE, "SceneNoHoop"},
};

bool IsSceneIn(const char* list) {
  return IsInTable(SceneApi::GetSceneId(), Cfg("CLIENT_GAME_GLOBAL_CFG")[list]);
}

// At low frame rates some marks are hidden, too.
bool IsTooMuch(int key) {
  return (key == ACTOR_WARPATH_ID && SceneApi::IsPingbiOffice()) ||
         (key == ACTOR_FENGSHEN_LEVEL && SceneApi::IsPingbiFengShen());
}

}  // namespace

namespace GlobalFunc {

// The scene must be in SceneNoXXIDs before a part's own list or IsTooMuch has any effect. Keys
// outside kParts come back unchanged.
double CheckRoleAttrNeedForce(int key, double value) {
  for (const Part& part : kParts)
    if (part.key == key)
      return IsSceneIn("SceneNoXXIDs") && (IsSceneIn(part.scenes) || IsTooMuch(key)) ? 0 : value;
  return value;
}

void CheckRolePartVisible(BaseVo& vo) {
  for (const Part& part : kParts)
    vo.SetAttr(part.key, CheckRoleAttrNeedForce(part.key, vo.GetAttr<double>(part.key)));
}

std::string CheckEntourageNameNeedForce() {
  return IsSceneIn("SceneNoXXIDs") && IsSceneIn("SceneWuLinName") ? L("ActWuLin.Tip4") : "";
}

void CheckMainRolePartVisible() {
  double hidden = IsSceneIn("MainSceneNoXXIDs");
  // Without a main role the flag goes straight into the vo from which the role is created later.
  if (!SceneApi::SetMainRoleAttr(ACTOR_HIDE_PART, hidden))
    GameVoManager::Instance->GetMainRoleVo()->SetAttr(ACTOR_HIDE_PART, hidden);
}

}  // namespace GlobalFunc
