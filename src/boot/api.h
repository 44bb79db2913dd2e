// What features call of the start-up.
#pragma once
#include "core/port.h"

namespace MainLoaderApi {
inline Port<void()> OpenReconnectView{"MainLoader.OpenReconnectView"};
inline Port<void()> CloseReconnectView{"MainLoader.CloseReconnectView"};  // the main role has arrived
}
