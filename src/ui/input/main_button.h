// What the Return key presses: the button that a window is about.
#pragma once
#include "ui/node.h"

class XEditBox;

void PressMainButton(XEditBox* box);  // for who has filled that box
