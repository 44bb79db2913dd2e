// Guides for beginners: a hand points at what is to be pressed, one thing after the other. They are rows of GuideCfg.
#pragma once
#include "core/port.h"

namespace Guide {
inline Port<void(int id)> Start{"GuideUtils.start"};
inline Port<void(int id)> Stop{"GuideUtils.stop"};  // there is nothing left to do; another one goes on
}  // namespace Guide
