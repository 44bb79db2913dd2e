// Shows the place in an entry of a ranking: the first three have a medal and a metal plate, and the player's own entry is highlighted. Its
// layout has imgPlate, which becomes as wide as the entry, imgRank and labRank.
#pragma once
#include "ui/list/base_render.h"

void ShowRankPlace(BaseRender& entry, int rank, bool is_mine = false);
