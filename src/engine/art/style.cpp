/*
 * Looks up the colours of a quality and paints the stud, spark and card that several pictures
 * share, each as paths on the caller's brush, where later calls lie on top.
 */
#include "engine/art/style.h"

namespace Painters {

static const Quality kQualities[] = {
    {0xefe8da, 0xd9d0bf, 0x7d766b, 0x4a453d, 0x1c1915},
    {0x7be356, 0x9fe07c, 0x3a8a26, 0x235a1b, 0x0c160a},
    {0x5cbcff, 0x9dd2f5, 0x2674b4, 0x184d78, 0x08131d},
    {0xdd86ff, 0xe3aef2, 0x8f3cb8, 0x58246f, 0x150a1c},
    {0xffa63d, 0xffd79a, 0xe07f16, 0xa05612, 0x241004, true},
    {0xff6a55, 0xffb3a0, 0xdc2f22, 0x9a241c, 0x240606, true},
    {0xffe14a, 0xfff6c4, 0xe6bd22, 0x9a7a12, 0x241c04, true},
};
// Values out of range take the nearest row: -1 gives the first, 9 the last.
const Quality& QualityOf(int quality) { return kQualities[std::clamp(quality, 0, 6)]; }

void DrawStud(Brush& brush, Point at, float radius, const Shade& fill, Ink edge) {
  const float r = radius;
  brush.Polygon({{at.x, at.y - r}, {at.x + r, at.y}, {at.x, at.y + r}, {at.x - r, at.y}});
  // Comes before the fill, which covers the inner half of the line.
  if (edge.a > 0) brush.Draw(edge, 2);
  brush.Fill(fill);
}

void DrawSpark(Brush& brush, Point at, float radius, Ink ink) {
  brush.Path("M50 0 Q56 44 100 50 Q56 56 50 100 Q44 56 0 50 Q44 44 50 0 Z", {100, 100},
             Around(at, radius, radius));
  brush.Fill(ink);
}

void DrawCard(Brush& brush, const Rect& box, bool chosen, float notch) {
  brush.Notch(box, notch).Shadow({0x000000, 0.55f}, 3, {1, 3});
  if (chosen) brush.Shadow({0xffb739, 0.35f}, 8);
  brush.Fill(chosen ? kCardChosen : kCard).Border(chosen ? kGoldLine : Ink(0x0f0907), chosen ? 2 : 1);
  // The lights start past the notches. With a notch of 6 a plain card has r = 7.5, so a box up to
  // 15 wide or high gets none.
  const float inset = chosen ? 2.5f : 1.5f, left = box.x + inset, top = box.y + inset, r = notch + inset;
  if (box.width > 2 * r && box.height > 2 * r) {  // light on its upper and left edge
    brush.Line({box.x + r, top}, {box.x + box.width - r, top}).Draw(kGoldLight.Fade(0.38f), 1);
    brush.Line({left, box.y + r}, {left, box.y + box.height - r}).Draw(kGoldLight.Fade(0.25f), 1);
  }
}

}  // namespace Painters
