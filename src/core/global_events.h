// The events that no single feature owns.
#pragma once
#include "core/event.h"

namespace AppEventType {
inline const EventId GAME_START_COMPLETE{"AppEventType.GAME_START_COMPLETE"};
inline const EventId ENTER_BACKGROUND{"AppEventType.ENTER_BACKGROUND"};
inline const EventId ENTER_FOREGROUND{"AppEventType.ENTER_FOREGROUND"};
}  // namespace AppEventType

namespace LoginEventType {
inline const EventId GAME_SERVER_CONNECTED{"LoginEventType.GAME_SERVER_CONNECTED"};        // (succeeded)
inline const EventId GAME_SERVER_DISCONNECTED{"LoginEventType.GAME_SERVER_DISCONNECTED"};  // (reason)
inline const EventId RECV_MAIN_ROLE_INFO{"LoginEventType.RECV_MAIN_ROLE_INFO"};
inline const EventId ENTER_GAME_SERVER_SUCC{"LoginEventType.ENTER_GAME_SERVER_SUCC"};
}  // namespace LoginEventType
