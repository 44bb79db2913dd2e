/*
 * Holds the state that all scene objects share and keeps the model in line with it. Init reads the
 * value object, then makes the boards and starts the animation, each through a hook that
 * subclasses fill. Both ways of setting a position meet in Arrive, which tells the subclass about
 * a new tile and moves the model.
 */
#include "game/scene/obj/scene_obj.h"

#include "core/color_def.h"
#include "engine/map/zone.h"
#include "game/role/api.h"
#include "game/scene/map/game_map_helper.h"
#include "game/sharedata/game_vo_manager.h"
#include "ui/render_unit.h"
#include "ui/xui.h"

// `data` is moved into `vo` first, as members are initialised in the order of their declaration;
// the name must therefore be read from `vo`, not from `data`.
SceneObj::SceneObj(std::shared_ptr<BaseVo> data) : vo(std::move(data)), name(vo->name) {
  model = ::New<DrawObj>(Tie(ON(OnMainAnimateCallback)));
}

void SceneObj::Init() {
  Feature::Init();
  LoadInfoFromVo();
  CreateBoard();
  InitAnimation();
}

void SceneObj::Delete() {
  model = nullptr;
  name_board = nullptr;
  Feature::Delete();
}

// Not in Delete(), as the value object may be read until the frame ends.
SceneObj::~SceneObj() {
  // The manager may already be gone at shutdown.
  if (GameVoManager::Instance) GameVoManager::Instance->DeleteVo(std::move(vo));
}

void SceneObj::OnMainAnimateCallback(AnimateSprite*, AnimateEventType event, int) {
  if (event == AnimateEventType::Start) OnMainAnimateStart();
  if (event == AnimateEventType::Stop) OnMainAnimateStop();
}

void SceneObj::SetNameValue(int key, const Value& value) {
  // Both copies are written, since GetName() reads the member and others read the value object.
  if (key == RoleApi::NAME) name = vo->name = value.Str();
}

// --- position ---

void SceneObj::SetLogicPos(Tile tile) {
  real_pos_ = RenderUnit::LogicToWorld(tile);
  Arrive(tile);
}

void SceneObj::SetRealPos(Point at) {
  real_pos_ = at;
  const Point tile = RenderUnit::WorldToLogic(at);
  // The cast cuts off fractions: 12.7 lies in tile 12.
  Arrive({int(tile.x), int(tile.y)});
}

void SceneObj::Arrive(Tile tile) {
  // The hooks run only when the tile changes, while the model follows each movement within it.
  // real_pos_ is set by the callers beforehand, so the hooks can read it.
  if (!(std::exchange(logic_pos_, tile) == tile)) {
    OnLogicPosChange();
    CheckShadow();
  }
  model->SetPos(real_pos_.x, real_pos_.y);
}

std::optional<int> SceneObj::GetZone() const {
  GameMap* map = HandleGameMapHandler ? HandleGameMapHandler->GetGameMap() : nullptr;
  // Without a map the result is nullopt; a map that knows nothing of the tile gives 0. CheckShadow
  // relies on the difference and leaves the opacity alone in the first case.
  return map ? std::optional(map->getZoneInfo(logic_pos_.x, logic_pos_.y).value_or(0)) : std::nullopt;
}

bool SceneObj::IsInBlock() const { return IsBlockZone(GetZone().value_or(ZONE_TYPE_NONE)); }

// --- appearance ---

void SceneObj::SetNameBoard(Own<NameBoard> board) {
  if (name_board) Node(name_board->GetRootNode()).Remove();
  name_board = std::move(board);
  model->AttachNode(name_board->GetRootNode(), Point{}, GRQ_SCENE_OBJ_NAME, InnerLayerType::Name);
}

Rect SceneObj::GetNameBox() const {
  if (!name_board || !name_board->GetRootNode()->isVisible()) return {};
  const Rect& box = name_board->GetRootNode()->getBounds();
  // The board's bounds are relative to the object, so its position is added.
  return {real_pos_.x + box.x, real_pos_.y + box.y, box.width, box.height};
}

void SceneObj::SetNameCovered(bool covered) {
  if (std::exchange(is_name_covered, covered) != covered && name_board) name_board->SetCovered(covered);
}

void SceneObj::SetScale(float scale, bool all_layers) {
  if (scale == model->GetScale()) return;
  model->SetScale(scale, all_layers);
  UpdateHeight();
}

void SceneObj::SetModelColor(uint32_t color) {
  const Color3B tint = color ? UInt2C3b(color) : COLOR3B::WHITE;
  model->SetColor(tint);
  // Equal parts of red, green and blue count as grey: 0xFF808080 drains the colour, 0xFF804040
  // only tints. With 0 the tint is white and the grey is switched off.
  model->MakeGray(color && tint.r == tint.g && tint.g == tint.b);
}

void SceneObj::CreateShadow() {
  if (model->GetShadowSprite()) return;
  model->AttachNode(XUI::CreateImageView(0, 0, ResPath::GetOther("shadow")), Point{}, GRQ_SHADOW,
                    InnerLayerType::Shadow);
}

void SceneObj::SetShadowVisible(bool visible) { Node(model->GetShadowSprite()).SetVisible(visible); }

void SceneObj::CheckShadow() {
  if (!IsNeedCheckShadow()) return;
  if (auto zone = GetZone()) ShadowChange(*zone >= ZoneType::ShadowBegin);
}

void SceneObj::ShadowChange(bool in_shadow) {
  if (std::exchange(is_shadow_, in_shadow) != in_shadow) SetOpacity(in_shadow ? 127 : 255);
}

// A layer given without an animation is emptied.
void SceneObj::CancelSelect() { model->ChangeLayerResFrameAnim({.layer = InnerLayerType::Select}); }
