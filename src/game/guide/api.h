// Guides for beginners, rows of GuideCfg: a hand points at the next thing to press.
#pragma once
#include "core/port.h"

struct Rect;

namespace Guide {
inline Port<void(int id)> Start{"GuideUtils.start"};
inline Port<void(int id)> Stop{"GuideUtils.stop"};  // once its task is done; another guide goes on
inline Port<bool(const Rect& area)> HasHintIn{
    "GuideUtils.HasHintIn"};  // the hint covers that part of the screen
}  // namespace Guide
