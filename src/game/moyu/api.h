/*
 * Lets other features reach `MoYuCC` by a pair of layers, without its class.
 */
#pragma once
#include "core/port.h"

namespace MoYu {
inline Port<Value(int layer_a, int layer_b)> GetBossByLayer{"MoYuCC.GetBossByLayer"};  // {nBossId, nFreshPos}
inline Port<void(int layer_a, int layer_b, int scene_id)> SendHelpOther{"MoYuCC.SendHelpOther"};
}  // namespace MoYu
