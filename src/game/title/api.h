// What other features ask of head titles.
#pragma once
#include "core/port.h"

namespace TitleApi {
inline Port<Value(int title_id)> GetCfgById{"TitleCC.GetCfgById"};  // nothing when there is none
}
