// What features call of the start-up.
#pragma once
#include "core/port.h"

namespace MainLoaderApi {
inline Port<void()> OpenReconnectView{"MainLoader.OpenReconnectView"};
inline Port<void()> CloseReconnectView{"MainLoader.CloseReconnectView"};  // the main role has arrived
// Starts the client anew, and asks then which version there is: this one lacks something.
inline Port<void()> LookForUpdate{"MainLoader.LookForUpdate"};
}  // namespace MainLoaderApi

namespace DisplayApi {
inline Port<void()> Fit{"Display.Fit"};  // what there is to see, to the frame as it is now
}
