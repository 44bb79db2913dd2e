// What the player is busy with, for whoever comes by itself: nobody takes the role elsewhere meanwhile, or lies on what is pressed.
#pragma once
#include <functional>

class BaseView;
class Object;
class XNode;
struct Rect;

// Whether he uses a window or a menu, or may want to dig. Whoever has more reasons to wait asks for those alone besides.
bool IsBusy(const BaseView* but = nullptr);
// Whether a window takes the whole screen, a question too.
bool IsInWindow(const BaseView* but = nullptr);
// Whether a menu is open, which a press beside it closes.
bool IsInMenu();
// Calls at once, or as soon as the player has closed it: questions that nobody has just asked for.
void WhenFree(Object& owner, std::function<void()> call);

// At what the hand of a guide points; null: at nothing that can be seen.
const XNode* GetPointed();
// Whether a window lies over the node in that part of the screen.
bool IsCovered(const XNode& node, const Rect& area);
// Whether a window has a button there.
bool HasButtonIn(const Rect& area);
