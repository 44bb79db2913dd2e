/*
 * Shows a standing figure with an optional tag and a quest mark stacked over its head. A new model
 * or quest state replaces its layer on the same model, and each change of model also sets the mark
 * again.
 */
#include "game/scene/obj/npc.h"

#include "core/color_def.h"
#include "core/game_math.h"
#include "ui/xui.h"

static constexpr float kTagOffY = 65, kMarkOffY = 75;

// The tag is decided and attached once, so a later change of npc_type doesn't show.
Npc::Npc(std::shared_ptr<NpcVo> data) : Character(std::move(data)), has_tag_(GetVo().npc_type > 0) {
  obj_type = SceneObjType::Npc;
  if (!has_tag_) return;
  const std::string image = ResPath::GetScene("npc_name_" + std::to_string(GetVo().npc_type));
  model->AttachNode(XUI::CreateImageView(0, 0, image), Point{0, GetFixedHeight() + kTagOffY},
                    GRQ_SCENE_OBJ_NAME, InnerLayerType::Name);
}

void Npc::LoadInfoFromVo() {
  Character::LoadInfoFromVo();
  UpdateAnimation();
}

void Npc::UpdateAnimation() {
  const int id = GetAttr<int>(OBJ_ATTR::ENTITY_MODEL_ID);
  model->ChangeLayerResFrameAnim(
      {.anim = ResPath::GetNpcAnimPath(id, SceneObjState::Stand.View(), GameMath::DirRight)});
  FlushTaskState();
}

void Npc::SetTaskState(int state) {
  GetVo().task_state = state;
  FlushTaskState();
}

void Npc::FlushTaskState() {
  using namespace GameEnum;
  constexpr std::pair<int, int> kMarks[] = {
      {TASK_STATUS_CAN_ACCEPT, 7}, {TASK_STATUS_COMMIT, 6}, {TASK_STATUS_ACCEPT_PROCESS, 8}};
  // Stays empty for a state outside the table, so that no mark is shown.
  ResPath::Anim mark;
  for (auto [state, effect] : kMarks)
    if (state == GetVo().task_state) mark = ResPath::GetEffectUiNew(effect);
  // Leaves room for the tag: with a fixed height of 100 the mark sits at 175, or at 240 above a
  // tag.
  const float top = GetFixedHeight() + kMarkOffY + (has_tag_ ? kTagOffY : 0);
  model->ChangeLayerResFrameAnim({.layer = InnerLayerType::TaskMark, .anim = mark, .at = Point{0, top}});
}

void Npc::UpdateNameBoard() {
  name_board->SetName(GetVo().name, COLOR3B::GREEN);
  UpdateUiPos();
}

void Npc::SetAttr(int key, double value) {
  Character::SetAttr(key, value);
  if (key == OBJ_ATTR::ENTITY_MODEL_ID) UpdateAnimation();
}
