// Composed effects of the scene: SpecialEffectCompose spreads them over tiles and time.
#pragma once
#include "game/sharedata/vo.h"

namespace GlobalFunc {

void PlaySceneExplodeEffect(int effect_id, int x, int y);  // SpecialEffectCompose, around a tile
// `delay` and `remain` in seconds; `remain` 0: it plays once.
void PlayOneSceneExplodeEffect(int effect_id, int x, int y, double delay = 0, double remain = 0);

// Some roles have other effects for their skills.
int CheckReplaceSkillEffect(int effect_id, const BaseVo& vo);

}  // namespace GlobalFunc
