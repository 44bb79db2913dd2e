#pragma once
#include "core/port.h"

namespace MainLoaderApi {
inline Port<void()> OpenReconnectView{"MainLoader.OpenReconnectView"};
inline Port<void()> CloseReconnectView{"MainLoader.CloseReconnectView"};  // the main role has arrived
// Restarts the client and asks for the current version: this one lacks something.
inline Port<void()> LookForUpdate{"MainLoader.LookForUpdate"};
}  // namespace MainLoaderApi

namespace DisplayApi {
inline Port<void()> Fit{"Display.Fit"};  // adapts the view to the frame's current size
}
