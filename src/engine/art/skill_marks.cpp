// Marks over round skill buttons: the shadow and the hand of a cooldown, and the glow of a skill that is ready again.
#include "engine/art/painters.h"

namespace Painters {

Image PaintSkillMark(const Order& order) {
  const float side = order.size.width, half = side / 2;
  Brush brush = order.Begin(order.kind == Ready ? side / 5 : 0);
  const Ink gold = 0xffe9b0;
  switch (order.kind) {
    case Cooling: brush.Oval(brush.All(side / 30)).Fill(Ink(0x080403, 0.74f)); break;
    case Hand: brush.Line({half, half}, {half, side / 20}).Draw(gold, std::max(1.5f, side / 38)); break;
    default:
      brush.Oval(brush.All(1)).Shadow({0xffcf4a, 0.9f}, side / 7).Draw(gold, side / 16);
      brush.Oval(brush.All(side / 20)).Fill({{0xfff4d0, 0}, {0xffe08a, 0.45f}, Shade::Glow});
  }
  return brush.Take();
}

}  // namespace Painters
