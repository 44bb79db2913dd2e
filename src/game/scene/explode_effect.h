// Effects of the scene that are made of many: a table of the configuration scatters them over tiles and time.
#pragma once
#include "game/sharedata/vo.h"

namespace GlobalFunc {

void PlaySceneExplodeEffect(int effect_id, int x, int y);  // SpecialEffectCompose, around a tile
// `delay` in seconds; `remain` is how long it stays, 0: it bursts.
void PlayOneSceneExplodeEffect(int effect_id, int x, int y, double delay = 0, double remain = 0);

// Some roles cast their skills with other effects.
int CheckReplaceSkillEffect(int effect_id, const BaseVo& vo);

}  // namespace GlobalFunc
