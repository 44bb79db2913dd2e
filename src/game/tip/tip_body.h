// The text of a tip as nodes: headings, lines, and tables of attributes.
#pragma once
#include "engine/widgets/scroll_view.h"
#include "ui/equip/tip_section.h"

inline Color3B GetGainColor(int64_t gain) {  // compared with the worn piece
  return gain > 0 ? Color3B{140, 240, 102} : Color3B{255, 122, 98};
}

// Replaces the content of the view, and returns its height.
float ShowTipText(XScrollView& view, const TipText& tip);
