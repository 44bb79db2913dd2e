/*
 * Builds the look of an ornament from the config row of its decoration_id: a name, a scale, and
 * either a particle system or a frame animation.
 */
#include "game/scene/obj/decoration.h"

#include "core/debug.h"
#include "core/require.h"
#include "engine/widgets/particles.h"

Decoration::Decoration(std::shared_ptr<DecorationVo> vo) : SceneObj(std::move(vo)) {
  obj_type = SceneObjType::Decoration;
}

void Decoration::InitAnimation() {
  constexpr int kLastSheet = 10000;  // beyond are particles
  const int id = GetVo().decoration_id;
  const Value config = GlobalTable("Config")["decoration"][id];
  // A missing row is only logged, and the lines below still run.
  if (!config) ErrorLog("decoration_config not find, decoration_id:", id);
  const int res_id = int(config["id"].Int(1)), effect = int(config["effect_id"].Int());
  name = config["name"].Str();
  if (const float scale = float(config["scale"].Num()); scale > 0) SetScale(scale);
  // 10000 is still a sheet and 10001 the first particle system, for which effect_id isn't used.
  if (res_id > kLastSheet) {
    auto particles = XParticles::create(ResPath::GetParticleSystemPath(res_id));
    if (!particles) return ErrorLog("Decoration:LoadInfoFromVo ps not find. res_id:", res_id);
    return model->AttachNode(particles, Point{});
  }
  model->ChangeLayerResFrameAnim(
      {.anim = effect ? ResPath::GetEffectAnimPath(effect) : ResPath::GetDecorationAnimPath(res_id),
       .frame_interval = FrameTime::Decoration});
}
