/*
 * Decides whom the role may fight in a scene and what stands over players' heads. IsFriend and
 * IsEnemy both rest on WhyNoEnemy, which tries the refusals in a fixed order and hands players to
 * WhyNoRoleEnemy and monsters to IsMonsterEnemy, so the answer and the text that explains it come
 * from one place. Names are built as lists of pieces from the attributes of a RoleVo, with one
 * function choosing colours for both player and guild. At the end, ports are bound to functions
 * that ask the logic of the current scene.
 */
#include "game/scene/logic/base_scene_logic.h"

#include "core/format.h"
#include "core/fps_sample_util.h"
#include "core/global_events.h"
#include "core/language.h"
#include "game/dig/api.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/guild/api.h"
#include "game/role/role_data.h"
#include "game/scene/api.h"
#include "game/scene/map/game_map_helper.h"
#include "game/scene/scene.h"
#include "game/shen_wei/api.h"
#include "ui/media/audio_manager.h"

using enum OBJ_ATTR::Key;
using namespace GameEnum;

void BaseSceneLogic::Enter(SceneType old_type, SceneType new_type) {
  if (MainRole* role = Scene::Instance->GetMainRole()) role->UpdateAutoState();
  // A scene for which OfScene gives Default starts no music here, so what is playing is left
  // alone.
  if (const int music = AudioBg::OfScene(int(new_type)); music != AudioBg::Default)
    AudioManager::Instance->PlayMusic(ResPath::GetAudioBgResPath(music));
  FpsSampleUtil::Instance->SetFpsSampleInvalid(true);
  HandleGameMapHandler->OnLoadingSceneQuit();
  Fire(SceneEventType::SCENE_CHANGE_COMPLETE, old_type, new_type);
}

// Pauses while the role digs.
void BaseSceneLogic::Update(double now) {
  // A dig doesn't move next_update_time_, so the first call after it can update at once.
  if (now < next_update_time_ || Dig::IsInProgress()) return;
  // Counted from now and not from the time that was due: a long gap gives one update, not a burst
  // to catch up.
  next_update_time_ = now + update_interval;
  OnUpdate();
}

// --- friend or enemy ---

bool BaseSceneLogic::IsFriend(const SceneObj* target, const Character* own) const {
  // A friend is merely what can't be fought, so a dead monster is one too. With either pointer
  // null, both this and IsEnemy say false.
  return target && own && !IsEnemy(target, own);
}

// `reason` stays untouched if the target is an enemy or there is no text, so pass an empty string
// to tell the cases apart.
bool BaseSceneLogic::IsEnemy(const SceneObj* target, const Character* own, std::string* reason) const {
  const char* why_not = target && own ? WhyNoEnemy(target, own) : "";
  if (why_not && *why_not && reason) *reason = L(std::string("Fight.") + why_not);
  return !why_not;
}

// Why the target is no enemy, as a key of Fight; null: it is one; "": no text is needed.
const char* BaseSceneLogic::WhyNoEnemy(const SceneObj* target, const Character* own) const {
  // The first refusal that fits is the one the player reads, so the order counts: the own state
  // comes before that of the target.
  if (own->IsRealDead()) return "SelfDead";
  if (Scene::Instance->GetIsWatching()) return "Tip2";
  if (target->GetType() == SceneObjType::Role) {
    const auto& role = static_cast<const Role&>(*target);
    // Safe areas protect players only; the branch for monsters doesn't ask about them.
    if (own->IsInSafeArea()) return "InSafe";
    if (role.IsInSafeArea()) return "TargetInSafe";
    return role.IsRealDead() ? "TargetDead" : WhyNoRoleEnemy(role, *own);
  }
  if (target->GetType() != SceneObjType::Monster) return "TargetNotAtk";
  const auto& monster = static_cast<const Monster&>(*target);
  if (monster.IsRealDead()) return "TargetDead";
  // IsMonsterEnemy comes last because it only knows about carts and calls every other monster an
  // enemy.
  const bool is_peaceful = monster.IsHero() || monster.IsPet() || monster.IsGuarder() ||
                           monster.IsOurFlag() || monster.IsTomb() || !IsMonsterEnemy(monster, *own);
  return is_peaceful ? "" : nullptr;
}

// Goes by the guild's name, while membership of the own guild is checked by id.
static bool IsAllied(const RoleVo& vo) {
  return Guild::GetGuildRelationship(vo.guild_name) == GUILD_RELATIONSHIP::UNION;
}

const char* BaseSceneLogic::WhyNoRoleEnemy(const Role& target, const Character& own) const {
  // Zero means none and matches nobody: two roles with team 0 can fight each other, two with team
  // 5 can't.
  auto shares = [&](int key) { return own.GetAttr(key) && own.GetAttr(key) == target.GetAttr(key); };
  constexpr int PKColorType_Yellow = 1;  // higher values: the role has killed players
  switch (own.GetAttr(ACTOR_PK_MODE)) {
    case ATTACK_MODE_PEACE: return "InPeace";
    case ATTACK_MODE_TEAM: return shares(ACTOR_TEAM_ID) ? "TargetTeam" : nullptr;
    case ATTACK_MODE_GUILD: {
      // Without a guild of one's own there are no allies, so IsAllied isn't asked.
      const bool is_ours =
          shares(ACTOR_GUILD_ID) || (own.GetAttr(ACTOR_GUILD_ID) && IsAllied(target.GetVo()));
      return is_ours ? "TargetGuild" : nullptr;
    }
    // State 1 is still spared, without a text; from 2 on the target can be attacked.
    case ATTACK_MODE_NAMECOLOR: return target.GetVo().name_color_state > PKColorType_Yellow ? nullptr : "";
    case ATTACK_MODE_CAMP:
      return own.GetAttr(ACTOR_CAMP) == target.GetAttr(ACTOR_CAMP) ? "TargetCamp" : nullptr;
    default: return nullptr;
  }
}

// The carts of escorts can be robbed.
bool BaseSceneLogic::IsMonsterEnemy(const Monster& target, const Character& own) const {
  if (!target.IsBiaoche()) return true;
  const int64_t mode = own.GetAttr(ACTOR_PK_MODE), guild = own.GetAttr(ACTOR_GUILD_ID);
  if (target.GetOwnerObjId() == own.GetObjId() || mode == ATTACK_MODE_PEACE) return false;
  const SceneObj* owner = Scene::Instance->GetObjectByObjId(target.GetOwnerObjId());
  // If the owner isn't found in the scene, its guild is unknown and the cart counts as an enemy. A
  // guild of 0 never protects a cart.
  return !(mode == ATTACK_MODE_GUILD && guild && owner && owner->GetAttr(ACTOR_GUILD_ID) == guild);
}

// --- names over players ---

NameList BaseSceneLogic::GetRoleNameBoardText(const RoleVo& vo) const {
  NameList list;
  auto add_image = [&](const char* name, int64_t level, Size size) {
    auto image = XUI::CreateImageView(0, 0, ResPath::GetScene(name + std::to_string(level)));
    list.push_back({.img = image, .w = size.width, .h = size.height});
  };
  // At most one picture stands before the name: the first of the two ranks hides the second. A
  // soul of 3 takes the picture ys_zjm_3.
  if (const int64_t soul = vo.GetAttr(ACTOR_YUANSHEN); soul > 0)
    add_image("ys_zjm_", soul, {35, 35});
  else if (const int64_t rank = vo.GetAttr(ACTOR_NOBILITY_LEVEL); rank > 0)
    add_image("n_", rank, {71, 28});
  // White means that no special colour was given, so the relation to the main role decides. The
  // mask drops the top byte: 0xffffffff counts as white as well.
  const bool is_white = (vo.name_color & 0xffffff) == 0xffffff;
  const bool has_camp = !vo.camp_index.empty() && vo.camp_index != "0";
  const std::string camp =
      has_camp ? Language("CrossServer")["ThreeName2"][Value(vo.camp_index).Int()].Str() : "";
  list.push_back({.text = camp + RoleData::SubRoleName(vo.name),
                  .color = is_white ? GetRoleNameColor(vo) : UInt2C3b(vo.name_color)});
  return list;
}

// The cases are tried in order: the own role, the camp battle, no guild, then guild and allies. In
// the battle the camp alone decides, so a guild mate from the other camp is red.
Color3B BaseSceneLogic::GetRoleNameColor(const RoleVo& vo) const {
  constexpr int kCampBattle = 331;
  const auto* main_vo = dynamic_cast<const MainRoleVo*>(&vo);
  const bool is_own = main_vo && main_vo->isMain, in_battle = Scene::Instance->GetSceneId() == kCampBattle;
  if (is_own) return in_battle ? COLOR3B::BLUE : COLOR3B::GREEN;
  auto shares = [&](int key) {
    return vo.GetAttr(key) && vo.GetAttr(key) == RoleData::Instance->GetAttr(key);
  };
  if (in_battle) return shares(ACTOR_CAMP) ? COLOR3B::BLUE : COLOR3B::RED;
  if (!vo.GetAttr(ACTOR_GUILD_ID)) return COLOR3B::WHITE;
  const bool is_ours =
      shares(ACTOR_GUILD_ID) || (RoleData::Instance->GetAttr(ACTOR_GUILD_ID) && IsAllied(vo));
  return is_ours ? COLOR3B::BLUE : COLOR3B::PURPLE2;
}

// Takes the colour of the relation even where name_color gives the player's name another one.
NameList BaseSceneLogic::GetGuildNameBoardText(const RoleVo& vo) const {
  if (vo.guild_name.empty()) return {};
  return {{.text = vo.guild_name, .color = GetRoleNameColor(vo)}};
}

// The ore that the role carries in a guild war, else its stage of prestige.
NameList BaseSceneLogic::GetShenWeiNameText(const RoleVo& vo) const {
  constexpr int64_t kOre = 10000;  // then a digit for each of its kinds
  // 10203 leaves 203 and shows 2, 0 and 3. Exactly 10000 still shows three zeros; anything less
  // falls through to the prestige.
  if (const int64_t ore = vo.GetAttr(ACTOR_GUILD_WAR_KUANG) - kOre; ore >= 0) {
    const std::string ground = "{image9;" + ResPath::GetScene("hhz_all_bg") + ";158;65;-26;-12;0;0}";
    return {{.text = ground + Format("%d    %d    %d", {ore / 100, ore % 100 / 10, ore % 10}),
             .color = COLOR3B::WHITE_1,
             .size = 20}};
  }
  const int level = vo.GetAttr(ACTOR_HIDE_PART) > 0 ? 0 : vo.GetAttr<int>(ACTOR_SHENWEI_LV);
  const std::string stage = level > 0 ? ShenWei::GetNameByLevel(level) : "";
  return stage.empty() ? NameList() : NameList{{.text = stage}};
}

// --- dungeons ---

bool BaseFbLogic::CheckHasMonster() const {
  // Only heroes, pets and the dead are left out. Corpses can still be in the list, and would
  // otherwise keep a cleared dungeon from ending.
  return std::ranges::any_of(Scene::Instance->GetMonsterList(), [](const Monster* monster) {
    return !monster->IsHero() && !monster->IsPet() && !monster->IsRealDead();
  });
}

// --- ports ---

template <NameList (BaseSceneLogic::*Text)(const RoleVo&) const>
static NameList Ask(const RoleVo& vo) {
  // Without a scene or a logic the answer is an empty list, so callers need no check of their own.
  const BaseSceneLogic* logic = Scene::Instance ? Scene::Instance->GetSceneLogic() : nullptr;
  return logic ? (logic->*Text)(vo) : NameList();
}
PROVIDE(SceneLogicApi::GetRoleNameBoardText, Ask<&BaseSceneLogic::GetRoleNameBoardText>);
PROVIDE(SceneLogicApi::GetGuildNameBoardText, Ask<&BaseSceneLogic::GetGuildNameBoardText>);
PROVIDE(SceneLogicApi::GetShenWeiNameText, Ask<&BaseSceneLogic::GetShenWeiNameText>);
