// Guides for beginners: a hand points at what is to be pressed, one thing after the other. They are rows of GuideCfg.
#pragma once
#include "core/port.h"

struct Rect;

namespace Guide {
inline Port<void(int id)> Start{"GuideUtils.start"};
inline Port<void(int id)> Stop{"GuideUtils.stop"};  // there is nothing left to do; another one goes on
inline Port<bool(const Rect& area)> HasHintIn{
    "GuideUtils.HasHintIn"};  // what it says stands in that part of the screen
}  // namespace Guide
