/*
 * Builds a role from layers of animations under one root node and fits it to a stage. A RoleLook
 * holds an id for each part; Show hands them to Draw for the parts chosen in the constructor, and
 * Draw changes only the layers whose id is new. Stand comes last, as it goes by the ids just
 * drawn, and sets the scale, the stage's light and the breathing.
 */
#include "ui/widget/role_display.h"

#include "core/common_const.h"
#include "game/role/api.h"
#include "net/role_body.h"
#include "ui/widget/stage_place.h"

namespace {

constexpr float kHeight = 370, kPlainScale = 0.84f;  // of a role; its scale without a stage
constexpr float kAloneScale = 1.5f;                  // of a hoop without a role

struct Look {
  int RoleLook::*id;
  ResPath::Anim (*path)(int id);
  float frame_interval, y;  // above the ground
};
// Indexed by Part, so the order must match that enum. The index is also the z order in Draw: wings
// lie behind the body and the weapon before it.
const Look kLooks[] = {
    {&RoleLook::circle, &ResPath::GetFaZhenBigAnimPath, FrameTime::RoleStand, 0},
    {&RoleLook::wings, [](int id) { return ResPath::GetChibangBigAnimPath(id); }, FrameTime::RoleStand, 0},
    {&RoleLook::body, [](int id) { return ResPath::GetRoleBigAnimPath(id); }, FrameTime::RoleStand, 0},
    {&RoleLook::weapon, [](int id) { return ResPath::GetWuqiBigAnimPath(id, "held"); }, FrameTime::RoleStand,
     0},
    {&RoleLook::hoop, &ResPath::GetHoopBigAnimPath, FrameTime::Decoration, 0},
    {&RoleLook::title, [](int id) { return ResPath::GetTitleAnimPath(id); }, FrameTime::Effect, kHeight + 22},
};

}  // namespace

RoleLook RoleLook::Mine() {
  return From([](int key) { return int(RoleApi::GetAttr(key)); });
}

RoleLook RoleLook::OfClass(int prof, int sex) {
  // A prof of 23 counts as 3.
  prof %= 10;  // without its rank
  return {.body = GetRoleBody(prof, sex), .weapon = prof};
}

RoleDisplay::RoleDisplay(Panel* panel, const NodeName& place, Parts parts, int z) {
  const Placeholder& at = panel->Ph(place);
  root_ = at.parent.Add(Make<XNode>(), z).SetPosition(at.x, at.y);
  // Only marks the layers; their sprites are made by Draw when first needed.
  for (Part part : parts) layers_[part].is_shown = true;
}

// Scales the role to fit its stage. The page with the stage may open a little later than this one, so it is
// looked for again.
void RoleDisplay::Stand() {
  const StagePlace stage(root_.As());
  if (layers_[Body].is_shown && !layers_[Body].id) return stage.Darken();  // no role: no moon either
  constexpr int kTries = 20;
  // Tries for about 2 seconds, 20 times 0.1. Until a stage is found, the role stands at its plain
  // scale.
  if (!stage && tries_ < kTries) ++tries_, AddDelayTimer(ON(Stand), 0.1);
  const bool alone = layers_[Hoop].is_shown && !layers_[Body].is_shown;
  // A title needs 50 more above the role, so the stage has to fit 420 instead of 370.
  const float scale = alone   ? kAloneScale
                      : stage ? stage.Fit(kHeight + (layers_[Title].is_shown ? 50 : 0))
                              : kPlainScale;
  if (layers_[Body].is_shown)
    stage.Light({-kHeight * scale / 3, 0, kHeight * scale * 2 / 3, kHeight * scale});
  // Repeated tries and new looks mostly end here, which lets the breathing run on without a jerk.
  if (scale_ == scale) return;
  scale_ = scale;
  // The old breathing must stop first, as it would pull the role back to its former scale. The new
  // one stretches the height by 1 percent and back in 3.4 seconds, with the width unchanged.
  root_.StopAllActions().SetScale(scale);
  constexpr float kBreath = 1.7f, kDeep = 1.01f;
  root_.RunAction(RepeatForever(Sequence({ScaleTo(kBreath, scale, scale * kDeep, Ease::SineInOut),
                                          ScaleTo(kBreath, scale, scale, Ease::SineInOut)})));
}

void RoleDisplay::Delete() {
  root_.Remove();
  Object::Delete();
}

void RoleDisplay::Show(const RoleLook& look) {
  // Gives each new look its full number of tries to find the stage.
  tries_ = 0;
  for (int part = 0; part < kParts; ++part)
    if (layers_[size_t(part)].is_shown) Draw(Part(part), look.*kLooks[part].id);
  Stand();
}

void RoleDisplay::Draw(Part part, int id) {
  Layer& layer = layers_[part];
  // Stores the new id and leaves a running animation alone if it is the same.
  if (std::exchange(layer.id, id) == id) return;
  if (!layer.sprite) {
    layer.sprite = AnimateSprite::create();
    root_.Add(layer.sprite, part).SetPosition(0, kLooks[part].y);
  }
  // An id of 0 gives an empty animation, which stops the sprite but keeps it for the next look.
  const ResPath::Anim anim = id ? kLooks[part].path(id) : ResPath::Anim();
  if (anim)
    layer.sprite->setAnimate(anim.path, anim.name, AnimateSprite::kEndless, kLooks[part].frame_interval);
  else
    layer.sprite->setStop();
}
