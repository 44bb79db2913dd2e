// The common style of all painted pictures. A window is a lacquer chest with brass fittings: wells are cut into it, cards lie on it. Light
// comes from the upper left, so every shade runs from light to dark, and shadows fall down.
#pragma once
#include "engine/art/brush.h"

namespace Painters {

constexpr Ink kInk = 0x1d0d08;  // outline of pictures and letters, never black
constexpr Ink kGoldLight = 0xffe9b8, kGoldLine = 0xffdc7a;

constexpr Shade kBrass{0xfff0bd, 0xb5833f, 0.45f, 0x5b3b1a, Shade::Aslant};
constexpr Shade kRim{0xf3d18b, 0x96703c, 0.45f, 0x4d341c, Shade::Aslant};
constexpr Shade kCard{0x56402f, 0x3f2d21, 0.5f, 0x312219, Shade::Aslant};
constexpr Shade kCardChosen{0x8a5f2a, 0x5d3d1c, 0.5f, 0x452c16, Shade::Aslant};
constexpr Shade kBronze{0xc48f49, 0x915a26, 0.5f, 0x6d3f17};

// The colours of a quality, from 0 (white) to 5 (red) and 6 (gold).
struct Quality {
  Ink name, light, middle, dark, ground;
  bool rare = false;
};
const Quality& QualityOf(int quality);

// Parts of several pictures.
void DrawStud(Brush& brush, Point at, float radius, const Shade& fill, Ink edge = 0x4a2a0c);
void DrawSpark(Brush& brush, Point at, float radius, Ink ink = 0xfffbe6);
void DrawCard(Brush& brush, const Rect& box, bool chosen, float notch = 6);

}  // namespace Painters
