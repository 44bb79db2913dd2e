/*
 * Turns ids and names into the paths of sheets and the names of the animations in them. Pictures
 * go through Folder, PathFormat or a small function; the parts of a character go through Acting(),
 * which puts folder, id, action and direction into both strings. Before that, RoleId(), WuqiId()
 * and their like replace the id in audit and low-resolution builds, so that a few sheets are
 * enough there. Where two sheets could serve, HasFile() or HasSheet() decides which path is
 * returned.
 */
#include "ui/res_path.h"

#include "core/format.h"
#include "core/process.h"
#include "core/require.h"
#include "core/scene_table.h"
#include "engine/art/art.h"
#include "engine/engine.h"
#include "engine/io/files.h"
#include "engine/render/resource_mgr.h"
#include "game/role/api.h"
#include "game/skill/api.h"
#include "net/obj_attr.h"

namespace ResPath {

namespace {

bool IsPlain() { return IS_AUDIT_VERSION || IS_LOW_RES; }
// Not the same switch as IsPlain(): with only IS_LOW_RES_ROLE set, roles and wuqi are reduced,
// while chibang, horses, monsters and npcs keep their ids.
bool IsPlainRole() { return IS_AUDIT_VERSION || IS_LOW_RES_ROLE; }

int RoleId(int id) {
  if (!IsPlainRole()) return id;
  // Parity survives the reduction: 12 becomes 10007 and 7 becomes 10008.
  return id % 2 == 0 ? 10007 : 10008;
}
int WuqiId(int id) { return IsPlainRole() ? 1 : id; }
int ChibangId(int id) { return IsPlain() ? 1 : id; }
int HorseId(int id) { return IsPlain() ? 1 : id; }

// "res/role/7/stand_4.png", "role_7_stand_4"
Anim Acting(const char* folder, int id, std::string_view action, int direction) {
  return {Format("res/%s/%d/%s_%d.png", {folder, id, action, direction}),
          Format("%s_%d_%s_%d", {folder, id, action, direction})};
}
Anim BigActing(const char* folder, int id, std::string_view action, int direction) {
  // The prefix lands in both strings: role 7, "stand" and 4 give "res/role/7/big_stand_4.png" and
  // "role_7_big_stand_4".
  return Acting(folder, id, "big_" + std::string(action), direction);
}
bool HasFile(const std::string& path) {
  // Without an engine the answer is false, so callers take their second path instead of touching a
  // missing instance.
  return Engine::Instance && !Engine::Get<FileUtils>().getFullPath(path).empty();
}
bool HasSheet(const Anim& anim) { return Engine::Instance && Engine::Get<ResourceMgr>().Seek(anim.path); }
int MapResId(int scene_id) { return int(GlobalTable("Config_scenelist")[scene_id]["res_id"].Int(1)); }
// "res/hoop/7.png", "hoop_7"
Anim ById(const char* folder, int id, const char* end = "") {
  return {Format("res/%s/%d%s.png", {folder, id, end}), Format("%s_%d%s", {folder, id, end})};
}

// Tells the painter which body and weapon the role has.
void ShowOwnRole(const Anim& anim) {
  const int64_t body = RoleApi::GetAttr(OBJ_ATTR::ENTITY_MODEL_ID),
                weapon = RoleApi::GetAttr(OBJ_ATTR::ACTOR_WEAPON_APPEARANCE);
  // Expects a running engine, unlike HasFile() and HasSheet(), which test for one.
  Engine::Get<Art>().DescribeAnimation(anim.path, anim.name, Format("%d %d", {body, weapon}));
}

}  // namespace

std::string Folder::operator()(const Value& name) const {
  return Format("res/xui/%s/%s.png", {folder, name});
}
std::string PathFormat::operator()(const Value& value) const { return Format(format, {value}); }

std::string GetRemindImg() { return GetMainui("remind_flag"); }

std::string GetSkillIcon(int skill) {
  // These three have a second icon: once IsLearnExtOne() holds, 2, 6 and 12 show 8997, 8998 and
  // 8999.
  if ((skill == 2 || skill == 6 || skill == 12) && SkillApi::IsLearnExtOne())
    skill = skill == 2 ? 8997 : skill == 6 ? 8998 : 8999;
  return GetMainui(Format("a_skill_icon_%d", {skill}));
}

std::string GetItem(int icon) {
  constexpr int kIconsInPack = 500;
  // Integer division picks the pack: 499 is in item_pack0, 500 in item_pack1 and 1234 in
  // item_pack2. The file keeps the full number.
  return Format("res/xui/item_pack%d/%d.png", {icon / kIconsInPack, icon});
}

std::string GetEnchantmentLvResPath(int level) {
  // Three levels share a picture: 1 to 3 give 1, 4 to 6 give 2, and everything from 10 on gives 4.
  // The clamp also lifts level 0 to picture 1.
  return GetCommonLevel(Format("dz_rhfh_icon1_%d", {std::clamp((level + 2) / 3, 1, 4)}));
}

std::string GetLogin(const Value& name, std::string_view extension) {
  return Format("res/xui/login/%s.%s", {name, extension});
}
std::string GetLoadingBgPath() { return GetLoginBg("loading_bg"); }

std::string GetSceneMapPath(int scene_id, int column, int row) {
  return Format("res/scene/%d/front/pic%d_%d.jpg", {MapResId(scene_id), column, row});
}
std::string GetGameSmallMapPath(int map_res_id) { return Format("res/scene/%d/small.jpg", {map_res_id}); }
std::string GetSceneSmallMapPath(int scene_id) {
  const std::string shared = GetGameSmallMapPath(MapResId(scene_id));
  return HasFile(shared) ? shared : GetGameSmallMapPath(GetMapId(scene_id));
}

// --- animations ---

Anim EffectKind::operator()(int id) const {
  // Comes before the strings are built, so that path, name and the description for the painter
  // agree on the id. In a plain build GetPetUiAnimPath(25) gives "pet_10000".
  if (plain_id && IsPlain()) id = plain_id;
  const Anim anim{Format("res/effect_ui/%s/%d.png", {kind, id}), Format("%s_%d", {kind, id})};
  if (shows_role) ShowOwnRole(anim);
  return anim;
}
Anim GetEffectUiAnimPath(int id) { return ById("effect_ui", id); }
Anim GetDominateRingAnimPath(int) { return EffectKind{"dominatering"}(1); }
// Two series of ids, each with its own cap: 12 becomes 9, and 8050 becomes 8044.
Anim GetDragonSoulAnim(int id) { return EffectKind{"dragonsoul"}(std::min(id, id < 100 ? 9 : 8044)); }
Anim GetDragonHeartAnim(int id) { return EffectKind{"dragonheart"}(std::min(id, id < 100 ? 9 : 8039)); }

Anim GetRoleAnimPath(int id, std::string_view action, int direction) {
  return id < 0 ? Anim() : Acting("role", RoleId(id), action, direction);
}
Anim GetRoleBigAnimPath(int id, std::string_view action, int direction) {
  return BigActing("role", RoleId(id), action, direction);
}
Anim GetRoleShadowAnimPath(int sex, std::string_view action, int direction) {
  return Acting("shadow", sex > 1 ? 0 : sex, action, direction);
}
Anim GetWuqiAnimPath(int id, std::string_view action, int direction) {
  return Acting("wuqi", WuqiId(id), action, direction);
}
// In the hand of a role ("held"), or alone. Sheets of files show both.
Anim GetWuqiBigAnimPath(int id, std::string_view action, int direction) {
  // The standing sheet is tried first whatever the action is; the action counts only if that sheet
  // isn't found.
  const Anim own = BigActing("wuqi", WuqiId(id), "stand", direction);
  return HasSheet(own) ? own : BigActing("wuqi", WuqiId(id), action, direction);
}
Anim GetChibangAnimPath(int id, std::string_view action, int direction) {
  return Acting("chibang", ChibangId(id), action, direction);
}
Anim GetChibangBigAnimPath(int id, std::string_view action, int direction) {
  return BigActing("chibang", ChibangId(id), action, direction);
}
Anim GetHorseAnimPath(int id, std::string_view action, int direction) {
  return Acting("horse", HorseId(id), action, direction);
}
Anim GetMonsterAnimPath(int id, std::string_view action, int direction) {
  if (IsPlain()) id = id < 10000 ? 1 : 10000;
  return Acting("monster", id, action, direction);
}
Anim GetMonsterBigAnimPath(int id, std::string_view action, int direction) {
  // The sheet without "big_" is preferred here, and the big one is the fallback. Both calls reduce
  // the id in the same way.
  const Anim own = GetMonsterAnimPath(id, action, direction);
  return HasSheet(own) ? own : GetMonsterAnimPath(id, "big_" + std::string(action), direction);
}
Anim GetNpcAnimPath(int id, std::string_view action, int direction) {
  if (IsPlain()) id = 1;
  // The direction is only in the name, so the directions of an action share one sheet:
  // "npc_5_stand_4" is in "res/npc/5/stand.png".
  return {Format("res/npc/%d/%s.png", {id, action}), Format("npc_%d_%s_%d", {id, action, direction})};
}

Anim GetStandHorseAnimPath(int id) { return ById("horse", HorseId(id)); }
Anim GetFaZhenAnimPath(int id) { return ById("fazhen", id); }
Anim GetFaZhenBigAnimPath(int id) { return ById("fazhen", id, "_big"); }
Anim GetHoopAnimPath(int id) { return ById("hoop", id); }
Anim GetHoopBigAnimPath(int id) { return ById("hoop", id, "_big"); }
Anim GetDecorationAnimPath(int id) { return ById("decoration", id); }
Anim GetEffectAnimPath(int id) { return ById("effect", id); }

Anim GetCommonAnimPath(int kind, int id) {
  switch (kind) {
    case 0: return GetEffectUiAnimPath(id);
    case 1: return GetWuqiBigAnimPath(id);
    case 2: return GetRoleBigAnimPath(id);
    case 3: return GetChibangBigAnimPath(id);
    case 4: return GetPetUiAnimPath(id);
    case 5: return GetTotemAnimPath(id);
    // An unknown kind gives an empty Anim, which tests as false.
    default: return {};
  }
}

}  // namespace ResPath
