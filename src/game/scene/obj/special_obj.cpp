/*
 * Shows fixed scene objects as an effect animation or, for walls of fire, as a plain picture if
 * the setting asks for it. It can also block map tiles around the object, and Delete releases them
 * again.
 */
#include "game/scene/obj/special_obj.h"

#include "core/game_math.h"
#include "core/language.h"
#include "engine/map/zone.h"
#include "game/scene/map/game_map_helper.h"
#include "game/setting/api.h"
#include "ui/xui.h"

SpecialObj::SpecialObj(std::shared_ptr<SpecialVo> vo) : SceneObj(std::move(vo)) {
  obj_type = SceneObjType::SpecialObj;
}

void SpecialObj::Delete() {
  // Done while the position is still at hand; otherwise the tiles would stay blocked after the
  // object is gone.
  SetBanPos(false);
  SceneObj::Delete();
}

void SpecialObj::CreateBoard() {
  if (name.empty()) return;
  const bool is_way = vo->entity_type == EntityType::Transfer;
  SetNameBoard(::New<NameBoard>());
  name_board->SetName(is_way ? L("Common.ChuanSongDian") + name : name);
  Node(name_board->GetRootNode()).SetPosition(0, GetFixedHeight());
}

void SpecialObj::InitAnimation() {
  const int id = GetVo().model_id;
  const bool is_light = vo->entity_type == EntityType::Transfer || vo->entity_type == EntityType::Effect;
  // The number 105 means a wall of fire only outside doors and effects, whose ids select from
  // another set of sheets.
  if (id == FIREWALL_ID && !is_light && SettingApi::GetOneSysSetting(SETTING_TYPE::LITTLE_FIREWALL)) {
    model->AttachNode(XUI::CreateImageView(0, 0, ResPath::GetOther("fire")), Point{0, 18}, GRQ_SHADOW);
    return;
  }
  model->ChangeLayerResFrameAnim(
      {.anim = is_light ? ResPath::GetEffectUiAnimPath(id) : ResPath::GetEffectAnimPath(id),
       .frame_interval = FrameTime::Effect});
}

void SpecialObj::SetBanPos(bool banned) {
  GameMap* map = HandleGameMapHandler ? HandleGameMapHandler->GetGameMap() : nullptr;
  // A repeated call changes nothing. Blocking and releasing both start from the current tile, so
  // the object must not move in between.
  if (std::exchange(isBanPos_, banned) == banned || !map) return;
  const Tile at = GetLogicPos();
  for (auto [x, y] : GameMath::DirOffset)
    banned ? map->setZoneInfo(at.x + x, at.y + y, ZONE_TYPE_BLOCK) : map->resetZoneInfo(at.x + x, at.y + y);
}
