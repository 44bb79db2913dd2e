// What goes on across servers: each activity has a folder below with its handler, its windows and its part of the local server.
// CrossServerCtrl makes what registers itself:
//
//   static const CrossServerHandler<CrossServerBossLHCC> samsara;
#pragma once
#include "ui/handlers.h"

using CrossServerHandlers = HandlersOf<struct CrossServerGroup>;
template <class T>
using CrossServerHandler = HandlerOf<struct CrossServerGroup, T>;
