// The buttons of windows on the main interface. Closing windows fly there.
#pragma once
#include <optional>

#include "ui/base_view.h"

namespace GlobalFunc {

std::string GetMainBtnPath(ViewDef* def);           // path of its picture, also for a window without a button
std::optional<Point> GetMainBtnPos(ViewDef* def);   // on the screen
bool WinFlyToBtn(BaseView* view, Fn<void()> done);  // false: it has no button, and nothing happens
void AdapterStatusBar(int side);                    // makes room for the device's status bar
// A short text that rises from the node.
void FloatingLabelByNode(Node node, const std::string& text, float x = 0, float y = 25);

}  // namespace GlobalFunc
