// The stages of the rings that a role wears, for what is bound to them: player.Get<RingStages>()[{kind, slot}], as
// Ring::GetRingStage counts them. The feature of rings keeps it.
#pragma once
#include <map>

using RingStages = std::map<std::pair<int, int>, int>;
