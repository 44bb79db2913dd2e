// The base of a feature's controllers, protocol handlers, data holders and windows: an Object that can also
// talk to the player.
#pragma once
#include "core/object.h"

class Feature : public Object {};
