// Whether the player is busy with a window that takes the whole screen, a question too: nobody takes the role elsewhere meanwhile,
// or opens something over it.
#pragma once

class BaseView;

bool IsInWindow(const BaseView* but = nullptr);
