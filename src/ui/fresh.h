// Windows that come, change or go without a press: for a moment they take none, which would be meant for what was there before, nor
// does what stands behind one that has gone (engine/scene/presses.h). Until then their buttons are grey. Opening and closing see to
// that; who shows something else in a window that stays says so.
#pragma once
#include "engine/scene/presses.h"
#include "ui/base_view.h"

void TakeNoPress(const BaseView& view, double seconds = Presses::kMoment);

// Hides it while something else needs the player, and shows it again.
void ShowWhile(const BaseView& view, bool shows);

// Whether it opens by itself, and hasn't shown yet.
bool OpensUnasked(const BaseView& view);
