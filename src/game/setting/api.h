// What other features ask of the player's settings.
#pragma once
#include "core/port.h"

// The first value of SYSTEM_SETTING_CHANGE.
enum class SETTING_TYPE { CLOSE_BG_MUSIC = 1, CLOSE_SOUND_EFFECT };
