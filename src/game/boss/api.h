// What other features ask of bosses.
#pragma once
#include "core/port.h"

namespace BossGuaJi {
inline Port<bool()> isOpen{"BossGuaJiCC.isOpen"};
}  // namespace BossGuaJi

namespace BossBeauty {
inline Port<bool(int layer)> GetCanEnterLayer{"BossBeautyCC.GetCanEnterLayer"};
}
namespace BossVip {
inline Port<bool(int layer)> GetCanEnterLayer{"BossVipCC.GetCanEnterLayer"};
}

namespace Boss {
inline Port<double(int monster_id)> GetMosterModelScale{"BossCC.GetMosterModelScale"};
}  // namespace Boss
