/*
 * Lets other features ask whether the contest is open; CrossTopCC answers.
 */
#pragma once
#include "core/port.h"

namespace CrossTop {
inline Port<bool()> isOpen{"CrossTopCC.isOpen"};
}  // namespace CrossTop
