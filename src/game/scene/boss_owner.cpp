// For the panels of boss fields: the owner of the boss, and attacks on the owner or the boss.
#include "game/guaji/guaji_ctrl.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"

namespace {

// The cast also turns an owner that is not a Role into null, so callers need just one check.
Role* FindOwner() { return dynamic_cast<Role*>(GlobalFunc::FindBossBelong()); }

// A maximum of 0 gives 0 percent and avoids a division by zero.
float Percent(int64_t value, int64_t most) { return most > 0 ? 100 * float(value) / float(most) : 0; }

SceneApi::BossOwner GetBossOwner() {
  const Role* role = FindOwner();
  // The empty name in this result tells the panels that no owner is in view.
  if (!role) return {};
  return {.name = role->GetName(),
          .prof = role->GetAttr<int>(OBJ_ATTR::ACTOR_PROF),
          .sex = role->GetAttr<int>(OBJ_ATTR::ACTOR_SEX),
          .hp = Percent(role->GetHp(), role->GetMaxHp()),
          .inner = Percent(role->GetInner(), role->GetMaxInner()),
          .is_me = role->IsMainRole(),
          .is_guild_member = Scene::Instance->IsGuildMember(*role),
          .is_target = GuajiCtrl::Instance->GetTargetObj() == role};
}

// Attacks by selecting: the event says "scene", as after a tap on the target. Nothing happens
// without a target or if it is the player's own role.
bool Attack(SceneObj* target) {
  if (!target || target->IsMainRole()) return false;
  Object::Fire(ObjectEventType::BE_SELECT, target, "scene");
  return true;
}
void AttackBossOwner() { Attack(FindOwner()); }
bool AttackFirstBoss() { return Scene::Instance && Attack(Scene::Instance->GetFirstBoss()); }

int GetMonsterId(Object* obj) {
  // An object of another kind, or null, fails the cast and gives 0.
  const auto* monster = dynamic_cast<Monster*>(obj);
  return monster ? monster->GetMonsterId() : 0;
}

}  // namespace

PROVIDE(SceneApi::GetBossOwner, GetBossOwner);
PROVIDE(SceneApi::AttackBossOwner, AttackBossOwner);
PROVIDE(SceneApi::AttackFirstBoss, AttackFirstBoss);
PROVIDE(SceneApi::GetMonsterId, GetMonsterId);
