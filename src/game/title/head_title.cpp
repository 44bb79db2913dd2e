// Head titles by their table, in which each feature keeps those that it gives.
#include "core/require.h"
#include "game/title/api.h"

static Value GetCfgById(int title_id) { return Cfg("HeadTitle")[title_id]; }
PROVIDE(TitleApi::GetCfgById, GetCfgById);
