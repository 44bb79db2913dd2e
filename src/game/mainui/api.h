#pragma once
#include "core/port.h"

namespace Mainui {
enum class UIMode { NORMAL, PK };
inline Port<void(Fn<void()> loaded)> StartLoad{"MainUi.StartLoad"};
inline Port<UIMode()> GetUiMode{"MainuiCtrl.GetUiMode"};
}
