// Tells whether the player is busy. While he is, nothing may move the role by itself, or cover what he wants to press.
#pragma once
#include <functional>

class BaseView;
class Object;
class XNode;
struct Rect;

// A window or a menu is open, or digging is offered. Ignores the window `but`.
bool IsBusy(const BaseView* but = nullptr);
// A modal window or a dialog is open, other than `but`.
bool IsInWindow(const BaseView* but = nullptr);
// A menu is open (BaseView::is_menu).
bool IsInMenu();
// Calls as soon as the player isn't busy: for dialogs that open by themselves.
void WhenFree(Object& owner, std::function<void()> call);

// The node with the guide hand; null if there is none or it is hidden.
const XNode* GetGuideTarget();
// Whether a window lies over the node in that part of the screen.
bool IsCovered(const XNode& node, const Rect& area);
