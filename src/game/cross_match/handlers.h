// The arenas: each has a folder below with its handler, its windows and its part of the local server. CrossMatchCtrl makes what
// registers itself:
//
//   static const CrossMatchHandler<CrossMatchCC> duels;
//
// `fight` has what they share: the fight itself with its panels, and the mark on their buttons.
#pragma once
#include "ui/handlers.h"

using CrossMatchHandlers = HandlersOf<struct CrossMatchGroup>;
template <class T>
using CrossMatchHandler = HandlerOf<struct CrossMatchGroup, T>;
