// The Return key presses the main button of a window.
#pragma once
#include "ui/node.h"

class XEditBox;

void PressMainButton(XEditBox* box);  // the one nearest to that edit box
