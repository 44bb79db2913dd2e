/*
 * Runs the fighters that aren't players, from loading their look to blocking map tiles and showing
 * boards for names, loot, digging and revival. The value object supplies the first state, and
 * later changes arrive through SetAttr and SetNameValue, which redo the parts they affect.
 * Humanoids are drawn from role pictures with separate weapon and wing layers and pause after an
 * attack, while the others have a single body layer. Blocked tiles are remembered in a list, so
 * that death and deletion can release them.
 */
#include "game/scene/obj/monster.h"

#include "core/color_def.h"
#include "core/game_math.h"
#include "core/require.h"
#include "core/scene_table.h"
#include "engine/map/zone.h"
#include "game/boss/api.h"
#include "game/escort_camp/api.h"
#include "game/role/role_data.h"
#include "game/scene/map/game_map_helper.h"
#include "game/sharedata/game_vo_manager.h"
#include "ui/media/audio_manager.h"

using enum OBJ_ATTR::Key;

// The base class has taken over the data by the time the id is read, so the test goes through
// GetVo and not through the moved parameter. Id 0 doesn't count as a camp cart, whatever the table
// holds.
Monster::Monster(std::shared_ptr<MonsterVo> data)
    : Character(std::move(data)),
      is_camp_biaoche_(GetMonsterId() && GetMonsterId() == GlobalTable("CrossDartActCfg")["dartId"].Int()) {
  obj_type = SceneObjType::Monster;
  if (IsHumanoid()) AddWaitState();
}

void Monster::LoadInfoFromVo() {
  Character::LoadInfoFromVo();
  SetMoveSpeed(GetAttr<double>(CREATURE_MOVE_SPEED));
  // A scale of 0 or less means that none is set. This has to come before UpdateResId, which
  // multiplies the default height by the model's scale.
  if (const double scale = Boss::GetMosterModelScale(GetMonsterId()); scale > 0) SetScale(float(scale));
  UpdateResId();
}

void Monster::CreateEnd() {
  if (IsCampBiaoche()) EscortCamp::CheckIsMyCampCar(GetObjId());
  UpdateDigState();
  UpdateDropState();
  if (IsBoss()) Node(model->GetShadowSprite()).SetImage(ResPath::GetOther("shadow_boss"));
  // A monster that is already dead when it appears must not block its tiles.
  BlockTiles(!IsRealDead());
  if (IsTomb()) (revive_panel_ = ::New<MonsterReviveBoard>())->SetReviveInfo(*this);
}

void Monster::Delete() {
  // The map outlives the monster, so its tiles have to be freed here, even if it never died.
  BlockTiles(false);
  revive_panel_ = nullptr;
  dig_panel_ = nullptr;
  drop_panel_ = nullptr;
  Character::Delete();
}

void Monster::UpdateResId() {
  res_id_ = GetAttr<int>(ENTITY_MODEL_ID);
  wuqi_res_id_ = GetAttr<int>(ACTOR_WEAPON_APPEARANCE);
  chibang_res_id_ = GetAttr<int>(ACTOR_WING_APPEARANCE);
  // A height configured for this model is used as it stands; only the default grows with the
  // scale.
  const Value special = Cfg("CLIENT_GAME_GLOBAL_CFG")["MonsterFixedHeight"][res_id_]["height"];
  fixed_height = float(special.Num(COMMON_CONSTS::ROLE_FIXED_HEIGHT * model->GetScale()));
}

// --- kind ---

bool Monster::IsFlag() const {
  const int id = GetMonsterId();
  return id == 443 || (id >= 471 && id <= 473);
}

bool Monster::IsBiaoche() const { return GetMonsterId() >= 448 && GetMonsterId() <= 450; }

bool Monster::IsOurFlag() const {
  const int64_t guild = GetVo().belongGuildID;
  // Without the test for a guild above 0, a flag and a player that both have 0 there would match.
  return IsFlag() && guild > 0 && guild == RoleData::Instance->GetAttr(ACTOR_GUILD_ID);
}

bool Monster::IsMainRoles() const {
  return GetOwnerObjId() && GetOwnerObjId() == GameVoManager::Instance->GetMainRoleVo()->obj_id;
}

// --- boards ---

void Monster::CreateBoard() {
  if (!GetVo().is_hide_name) {
    Own<NameBoard> board;
    // The order matters: a cart that fits both cart tests gets the camp's board, because that is
    // asked first.
    if (IsHero())
      board = ::New<HeroNameBoard>();
    else if (IsCampBiaoche())
      board = ::New<EscortCampNameBoard>();
    else if (IsPet() || IsBiaoche())
      board = ::New<PetNameBoard>();
    else if (IsFlag())
      board = ::New<FlagNameBoard>();
    else
      board = ::New<NameBoard>();
    SetNameBoard(std::move(board));
    UpdateName();
    // Needs the name board just set, as it doesn't check for one. UpdateName does, and may also
    // run while the name is hidden.
    UpdateNameImg();
  }
  CreateHpBoard();
  UpdateUiPos();
}

void Monster::UpdateName() {
  const MonsterVo& vo = GetVo();
  // Goes by the board that was really made, not by the kind of monster. Without a board every cast
  // gives null and nothing happens.
  if (auto* hero = dynamic_cast<HeroNameBoard*>(name_board.get()))
    hero->SetHero(vo);
  else if (auto* pet = dynamic_cast<PetNameBoard*>(name_board.get()))
    pet->SetPet(vo);
  else if (auto* flag = dynamic_cast<FlagNameBoard*>(name_board.get()))
    flag->SetFlag(vo);
  else if (name_board)
    name_board->SetName(vo.name, UInt2C3b(vo.name_color));
}

// The price of a monster in the god domain.
void Monster::UpdateNameImg() {
  const int cost = GetAttr<int>(ACTOR_DOMINION_COST);
  // The price is part of the image's name: 1000 gives zjm_txt_xhtl1000, and 1500 gives
  // zjm_txt_xhtfl1500. At 0 or below the image is removed.
  const char* image = cost > 1000 ? "zjm_txt_xhtfl" : "zjm_txt_xhtl";
  name_board->SetTopImg(cost > 0 ? ResPath::GetCommon1(image + std::to_string(cost)) : "");
}

void Monster::CreateHpBoard() {
  if (IsFlag())
    SetHpBoard(::New<FlagHpBoard>());
  else
    Character::CreateHpBoard();
}

// --- drawing ---

void Monster::RefreshAnimation() {
  // Attributes can change before the first action has begun, when there is no animation to pick
  // yet.
  if (!action_name) return;
  using namespace GameMath;
  const auto [dir, flip] = GetResDirNumAndFlipFlag();
  const std::string_view action = action_name.View();
  const auto body = IsHumanoid() ? ResPath::GetRoleAnimPath(res_id_, action, dir)
                                 : ResPath::GetMonsterAnimPath(res_id_, action, dir);
  PlayLayer(InnerLayerType::Main, body, flip, delay_per_unit);
  if (!IsHumanoid()) return;

  // The dead show neither weapon nor wings. Their empty animations are still handed to PlayPart
  // below, together with the layer last used, since a turn can move a part from above the body to
  // beneath it.
  const bool is_dead = action_name == SceneObjState::Dead, from_front = dir >= DirDownRight;
  ResPath::Anim weapon, wings;
  if (wuqi_res_id_ && !is_dead) weapon = ResPath::GetWuqiAnimPath(wuqi_res_id_, action, dir);
  if (chibang_res_id_ && !is_dead && !is_pingbi_chibang_)
    wings = ResPath::GetChibangAnimPath(chibang_res_id_, action, dir);
  PlayPart(last_wuqi_layer_, IsWuqiUp(dir) ? InnerLayerType::WuqiUp : InnerLayerType::WuqiDown, weapon, flip,
           delay_per_unit);
  PlayPart(last_chibang_layer_, from_front ? InnerLayerType::ChibangDown : InnerLayerType::ChibangUp, wings,
           flip, delay_per_unit);
}

void Monster::SetIsPingbiChibang(bool hidden) {
  if (std::exchange(is_pingbi_chibang_, hidden) != hidden) RefreshAnimation();
}

// Measures its first picture at each scale, so that the height doesn't change with each attack.
void Monster::UpdateHeight() {
  const float scale = model->GetScale(),
              least = IsHumanoid() ? COMMON_CONSTS::ROLE_HEIGHT : COMMON_CONSTS::MONSTER_HEIGHT;
  // The scale is noted only once the picture has a height. Until then each call sets the least
  // height and tries again. With a least height of 100 and a scale of 1.5, a picture 120 high
  // gives 150, and one 200 high gives 200.
  if (measured_scale_ == scale) return;
  if (model->GetHeight() > 0) measured_scale_ = scale;
  SetHeight(std::max(model->GetHeight(), least * scale));
}

// At 0 there is nothing left to dig for.
void Monster::UpdateDigState() {
  const bool can_dig = GetAttr(ACTOR_EQUIP_WEIGHT) > 0;
  if (can_dig && !dig_panel_) (dig_panel_ = ::New<MonsterDigBoard>())->SetDigInfo(*this);
  if (!can_dig) dig_panel_ = nullptr;
}

void Monster::UpdateDropState() {
  const auto& drops = GetVo().dropShow;
  // The loot board is made at the first loot and then kept: without loot it is only cleared,
  // unlike the dig board, which is dropped.
  if (!drops.empty() && !drop_panel_) drop_panel_ = ::New<MonsterDropBoard>(*model);
  if (!drops.empty())
    drop_panel_->SetDropInfo(drops);
  else if (drop_panel_)
    drop_panel_->ClearAll();
}

void Monster::ShowBoards(bool show) {
  SetHpBoardVisible(show);
  SetShadowVisible(show);
  SetNameLayerVisible(show);
}

void Monster::EnterStateDead() {
  Character::EnterStateDead();
  BlockTiles(false);
  ShowBoards(false);
  // The list must be empty before UpdateDropState, which then clears the board. It also stops the
  // loot from holding up CanPingbi.
  GetVo().dropShow.clear();
  UpdateDropState();
}

void Monster::ReAlive() { ShowBoards(true); }

void Monster::BlockTiles(bool blocks) {
  GameMap* map = HandleGameMapHandler ? HandleGameMapHandler->GetGameMap() : nullptr;
  // Old tiles are freed first, from the remembered list and not from the current position, so a
  // monster that has moved or blocks twice leaves none behind. The list is emptied even if there
  // is no map.
  for (const Tile at : std::exchange(blocked_, {}))
    if (map) map->resetZoneInfo(at.x, at.y);
  if (!blocks || !map) return;
  blocked_ = GetBlockedTiles(GetMonsterId(), GetLogicPos());
  for (const Tile at : blocked_) map->setZoneInfo(at.x, at.y, ZONE_TYPE_BLOCK);
}

// --- attacks and selection ---

void Monster::DoAttack(int skill_id, int skill_level, int sound_id, int dir) {
  constexpr double ATK_WAIT_TIME = 0.3;
  Character::DoAttack(skill_id, skill_level, sound_id, dir);
  if (!IsHumanoid()) return;
  // Cuts short the pause after the previous attack, so that the new one needn't wait for it. A
  // fresh pause is then added behind the attack.
  if (IsWait()) StopAction();
  AddAction({.state = SceneObjState::Wait, .duration = ATK_WAIT_TIME});
}

Character::AtkAction Monster::GetAtkAction(int act, int sound) const {
  if (!IsHumanoid()) return {SceneObjState::Atk, sound};
  // Only the plain attack gets its sound from whether a weapon is worn; skills keep the one passed
  // in.
  if (action_param.skill_id == 0) sound = wuqi_res_id_ ? AudioEffect::AtkWuqi : AudioEffect::Atk;
  return {SceneObjState::AtkVariants[act > 0 ? 2 : 1], sound};
}

void Monster::OnClick() {
  if (IsPet() || IsHero()) return;
  Character::OnClick();
  ShowSelection();
}

// --- attributes ---

void Monster::SetAttr(int key, double value) {
  // Comes first because the updates below read the attributes back.
  Character::SetAttr(key, value);
  if (key == ENTITY_MODEL_ID || key == ACTOR_WEAPON_APPEARANCE || key == ACTOR_WING_APPEARANCE) {
    // The new ids must be read before the redraw, which picks its pictures by them.
    UpdateResId();
    RefreshAnimation();
  } else if (key == CREATURE_MAX_MP && IsHero()) {
    UpdateName();
  } else if (key == ACTOR_EQUIP_WEIGHT) {
    UpdateDigState();
  }
}

void Monster::SetNameValue(int key, const Value& value) {
  Character::SetNameValue(key, value);
  UpdateName();
}
