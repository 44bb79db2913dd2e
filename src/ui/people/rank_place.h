// An entry of a ranking: the first three have a medal and a plate of metal, the player's own one shines. Its layout has
// imgPlate, which becomes as wide as the entry, imgRank and labRank.
#pragma once
#include "ui/list/base_render.h"

void ShowRankPlace(BaseRender& entry, int rank, bool is_mine = false);
