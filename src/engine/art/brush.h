// Draws one picture out of shapes, shades, soft shadows and letters. Points count from the upper left, y
// grows downwards. Calls chain: brush.Box(button, 7).Shadow(0x32190a, 0, {0, 2}).Fill({0xb9813a, 0x6f3f15});
#pragma once
#include <array>
#include <string_view>

#include "engine/render/picture.h"

struct _cairo;
struct _cairo_path;

namespace Painters {

struct Ink {
  float r = 0, g = 0, b = 0, a = 0;  // transparent
  constexpr Ink() = default;
  constexpr Ink(uint32_t rgb, float alpha = 1)
      : r(float(rgb >> 16 & 255) / 255),
        g(float(rgb >> 8 & 255) / 255),
        b(float(rgb & 255) / 255),
        a(alpha) {}
  bool operator==(const Ink&) const = default;
  Ink Fade(float by) const {
    Ink ink = *this;
    ink.a *= by;
    return ink;
  }
  Ink Mix(Ink other, float share) const;  // `share` 1: only `other`
};

// One ink, or a gradient: across a shape, or from a point in it outwards.
struct Shade {
  // Aslant runs from the upper left corner, from which the light comes, to the lower right one. Out ends at
  // the farthest corner, Glow at the nearest sides.
  enum Way : uint8_t { Down, Right, Aslant, Out, Glow };
  constexpr Shade(Ink all) : Shade(all, all) {}
  constexpr Shade(uint32_t rgb) : Shade(Ink(rgb)) {}
  constexpr Shade(Ink first, Ink last, Way w = Down, Point c = {0.5f, 0.5f})
      : Shade(first, first, 0, last, w, c) {}
  constexpr Shade(Ink first, Ink second, float second_at, Ink last, Way w = Down, Point c = {0.5f, 0.5f})
      : from(first), middle(second), to(last), at(second_at), way(w), centre(c) {}
  Ink from, middle, to;
  float at;
  Way way;
  Point centre;  // as shares of the shape's box
};

inline Rect Around(Point middle, float x, float y) { return {middle.x - x, middle.y - y, 2 * x, 2 * y}; }

struct Lettering {
  const char* font = "";  // as in Fonts::Get
  float spacing = 0;      // between characters, as a share of their size
};

class Brush {
 public:
  // `margin`: room around the picture for shadows that hang out of it. `scale`: pixels for each of its
  // points.
  explicit Brush(Size size, float margin = 0, float scale = 1);
  ~Brush();
  Brush(const Brush&) = delete;
  Brush& operator=(const Brush&) = delete;
  // Returns the picture. Its edges, `corner` wide, keep their size when it is stretched.
  Image Take(float corner = 0);
  Image Take(float corner_x, float corner_y);

  Size GetSize() const { return size_; }
  Rect All(float inset = 0) const {
    return {inset, inset, size_.width - 2 * inset, size_.height - 2 * inset};
  }

  // Sets the shape for the calls further below.
  Brush& Box(const Rect& box, float radius = 0) { return Box(box, {radius, radius, radius, radius}); }
  Brush& Box(const Rect& box, std::array<float, 4> radii);  // clockwise, from the upper left
  Brush& Notch(const Rect& box, float radius);              // a quarter of a circle is bitten off each corner
  Brush& Oval(const Rect& box);
  Brush& Oval(Point middle, float x, float y) { return Oval(Around(middle, x, y)); }  // its radii
  Brush& Oval(Point middle, float radius) { return Oval(middle, radius, radius); }
  Brush& Line(Point from, Point to);
  Brush& Polygon(const std::vector<Point>& corners);
  Brush& Smooth(const std::vector<Point>& points);  // closed and round; a point that comes twice is a corner
  // A curve: its start, then pairs of a control point and an end point.
  Brush& Bend(const std::vector<Point>& points, bool closed = true);
  // "M10 20 L30 40 Q50 60 70 80 C... Z": absolute points within `view`, which is laid over `box`.
  Brush& Path(const char* path, Size view, const Rect& box);
  Brush& Path(const char* path) { return Path(path, size_, All()); }
  // In the middle of the box.
  Brush& Letters(std::string_view words, const Rect& box, float size, Lettering lettering = {});
  static float Measure(std::string_view words, float size, Lettering lettering = {});

  Brush& Fill(const Shade& shade);
  Brush& Draw(Ink ink, float width);             // along the shape's edge, half in and half out
  Brush& Edge(const Shade& shade, float width);  // the same, shaded
  // Along the inner side of the edge. A box then shrinks to the part inside of the border.
  Brush& Border(Ink ink, float width);
  Brush& Shadow(Ink ink, float blur, Point offset = {}, float grow = 0);  // or a glow, only outside
  Brush& InnerShadow(Ink ink, float blur, Point offset = {});

  // Clip saves the state, too, and clips to the shape.
  Brush& Save();
  Brush& Clip();
  Brush& Move(Point by);
  Brush& Turn(float degrees, Point around);  // clockwise
  Brush& Scale(float x, float y, Point around);
  Brush& Restore();

  // For shapes that have no call of their own: draw the path, then call Own.
  _cairo* Cairo() { return cairo_; }
  Brush& Own();

 private:
  void SetSource(const Shade& shade);  // sets the colour
  void Soft(Ink ink, float blur, Point offset, float grow, bool inside);
  void AddBox(const Rect& box, const std::array<float, 4>& radii);

  Size size_;
  float margin_, scale_;
  _cairo* cairo_;
  Rect box_;  // the shape, if `is_box_`
  std::array<float, 4> radii_{};
  bool is_box_ = false;
};

}  // namespace Painters
