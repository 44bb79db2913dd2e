// What sections have written, as nodes: headings, lines of text, and tables of attributes.
#pragma once
#include "engine/widgets/scroll_view.h"
#include "ui/equip/tip_section.h"

inline Color3B GetGainColor(int64_t gain) {  // against the piece that is worn
  return gain > 0 ? Color3B{140, 240, 102} : Color3B{255, 122, 98};
}

// In place of what the view held. Answers how high all of it is.
float ShowTipText(XScrollView& view, const TipText& tip);
