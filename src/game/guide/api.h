// Guides for beginners: a hand points at what is to be pressed, one thing after the other. They are rows of GuideCfg.
#pragma once
#include "core/port.h"

namespace Guide {
inline Port<void(int id)> Start{"GuideUtils.start"};
}
