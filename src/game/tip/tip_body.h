// What sections have written, as nodes: headings, lines of text, and tables of attributes.
#pragma once
#include "engine/widgets/scroll_view.h"
#include "ui/equip/tip_section.h"

// In place of what the view held. Answers how high all of it is.
float ShowTipText(XScrollView& view, const TipText& tip);
