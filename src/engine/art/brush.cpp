/*
 * Draws vector shapes, letters and soft shadows with cairo and hands the result over as an image
 * with straight alpha. Shape methods replace the current path; Fill, Edge and the shadows use it
 * and leave it in place, so that calls can be chained on one shape. Border needs to know whether
 * that path is a plain box, which box_, radii_ and is_box_ record. Coordinates are points from the
 * picture's upper left corner, y downwards, and the constructor's transform adds margin and scale.
 * Take reads the finished surface.
 */
#include "engine/art/brush.h"

#include <cairo.h>
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include "engine/text/fonts.h"
#include "engine/text/utf8.h"

namespace Painters {

namespace {

// Three times the mean of `reach` neighbours to both sides comes close to a true blur.
void Blur(std::vector<float>& values, int width, int height, int reach) {
  // Blurs the rows and then the columns, which gives the same as a blur in both directions at
  // once. A running sum makes the cost independent of `reach`.
  std::vector<float> line(size_t(std::max(width, height)));
  auto pass = [&](size_t first, size_t step, int count) {
    const float share = 1 / float(2 * reach + 1);
    for (int round = 0; round < 3; ++round) {
      float sum = 0;
      // The pass reads from this copy, as it overwrites the values that later sums still have to
      // subtract.
      for (int i = 0; i < count; ++i) line[size_t(i)] = values[first + size_t(i) * step];
      for (int i = 0; i < std::min(reach, count); ++i) sum += line[size_t(i)];
      for (int i = 0; i < count; ++i) {
        // The sum covers i - reach to i + reach, and what lies beyond the ends counts as 0. With
        // reach 1, the values 0, 3, 0 become 1, 1, 1 in the first round. As the share stays the
        // same at the ends, shapes need empty space around them to keep their full weight.
        if (i + reach < count) sum += line[size_t(i + reach)];
        if (i > reach) sum -= line[size_t(i - reach - 1)];
        values[first + size_t(i) * step] = sum * share;
      }
    }
  };
  for (int y = 0; y < height; ++y) pass(size_t(y) * size_t(width), 1, width);
  for (int x = 0; x < width; ++x) pass(size_t(x), size_t(width), height);
}

void AddStop(cairo_pattern_t* pattern, float at, Ink ink) {
  cairo_pattern_add_color_stop_rgba(pattern, at, ink.r, ink.g, ink.b, ink.a);
}

// The letters' outlines become the path; y of a font grows upwards.
void AddGlyph(cairo_t* cairo, FT_Face face, uint32_t glyph, double x, double y, float size) {
  struct Pen {
    cairo_t* cairo;
    double x, y, scale;
    double X(const FT_Vector* p) const { return x + double(p->x) * scale; }
    // FT_LOAD_NO_SCALE gives font units: at size 20 and 1000 units per em, 500 units are 10
    // points.
    double Y(const FT_Vector* p) const { return y - double(p->y) * scale; }
  } pen{cairo, x, y, double(size) / face->units_per_EM};
  if (FT_Load_Glyph(face, glyph, FT_LOAD_NO_SCALE)) return;
  FT_Outline_Funcs functions{};
  functions.move_to = [](const FT_Vector* to, void* user) {
    auto& p = *static_cast<Pen*>(user);
    // FreeType doesn't report the end of a contour, so each new one closes the one before. The
    // last is closed after FT_Outline_Decompose.
    cairo_close_path(p.cairo);
    cairo_move_to(p.cairo, p.X(to), p.Y(to));
    return 0;
  };
  functions.line_to = [](const FT_Vector* to, void* user) {
    auto& p = *static_cast<Pen*>(user);
    cairo_line_to(p.cairo, p.X(to), p.Y(to));
    return 0;
  };
  functions.conic_to = [](const FT_Vector* by, const FT_Vector* to, void* user) {
    auto& p = *static_cast<Pen*>(user);
    // Cairo only has cubic curves. The same quadratic curve has its two control points two thirds
    // of the way from either end to `by`: from 0 by 3 to 6 they are 2 and 4.
    double x0, y0, x1 = p.X(by), y1 = p.Y(by), x2 = p.X(to), y2 = p.Y(to);
    cairo_get_current_point(p.cairo, &x0, &y0);
    cairo_curve_to(p.cairo, (x0 + 2 * x1) / 3, (y0 + 2 * y1) / 3, (x2 + 2 * x1) / 3, (y2 + 2 * y1) / 3, x2,
                   y2);
    return 0;
  };
  functions.cubic_to = [](const FT_Vector* a, const FT_Vector* b, const FT_Vector* to, void* user) {
    auto& p = *static_cast<Pen*>(user);
    cairo_curve_to(p.cairo, p.X(a), p.Y(a), p.X(b), p.Y(b), p.X(to), p.Y(to));
    return 0;
  };
  FT_Outline_Decompose(&face->glyph->outline, &functions, &pen);
  cairo_close_path(cairo);
}

}  // namespace

// `share` 0 gives this ink, 1 the other. Alpha is mixed like the colours.
Ink Ink::Mix(Ink other, float share) const {
  Ink ink;
  ink.r = r + (other.r - r) * share;
  ink.g = g + (other.g - g) * share;
  ink.b = b + (other.b - b) * share;
  ink.a = a + (other.a - a) * share;
  return ink;
}

Brush::Brush(Size size, float margin, float scale) : size_(size), margin_(std::ceil(margin)), scale_(scale) {
  // The margin surrounds the picture on all sides, as room for shadows: 100 x 50 with margin 4 at
  // scale 1.5 needs 162 x 87 pixels.
  const int width = int(std::ceil((size.width + 2 * margin_) * scale));
  const int height = int(std::ceil((size.height + 2 * margin_) * scale));
  cairo_surface_t* surface =
      cairo_image_surface_create(CAIRO_FORMAT_ARGB32, std::max(width, 1), std::max(height, 1));
  cairo_ = cairo_create(surface);
  // The context holds its own reference, so the surface lives until cairo_destroy.
  cairo_surface_destroy(surface);
  cairo_set_antialias(cairo_, CAIRO_ANTIALIAS_FAST);
  // Scaled first, so that the margin is in points, too. From here on 0, 0 is the corner of the
  // picture, not of the surface.
  cairo_scale(cairo_, scale, scale);
  cairo_translate(cairo_, margin_, margin_);
}

Brush::~Brush() { cairo_destroy(cairo_); }

Image Brush::Take(float corner) { return Take(corner, corner); }

Image Brush::Take(float corner_x, float corner_y) {
  cairo_surface_t* surface = cairo_get_target(cairo_);
  // Cairo may hold drawing back; its pixels may only be read after a flush.
  cairo_surface_flush(surface);
  Image image{cairo_image_surface_get_width(surface), cairo_image_surface_get_height(surface), {}};
  image.pixels.resize(size_t(image.width) * size_t(image.height) * 4);
  uint8_t* to = image.pixels.data();
  for (int y = 0; y < image.height; ++y) {
    // Rows can be longer than their pixels, so each one starts at a multiple of the stride.
    const uint8_t* from = cairo_image_surface_get_data(surface) + y * cairo_image_surface_get_stride(surface);
    for (int x = 0; x < image.width; ++x, from += 4, to += 4) {
      uint32_t pixel;  // premultiplied
      std::memcpy(&pixel, from, 4);
      const uint32_t alpha = pixel >> 24;
      if (alpha == 255 || alpha == 0) {
        // Opaque and empty pixels are the same with and without premultiplied alpha, so only red
        // and blue change places.
        pixel = (pixel & 0xff00ff00) | (pixel & 0xff) << 16 | (pixel >> 16 & 0xff);
      } else {
        // 255 / alpha with 16 binary places, which saves a division per channel. For alpha 128 it
        // is 130560, and a part of 64 becomes 128; 0x8000 rounds.
        const uint32_t up = (255 << 16) / alpha;
        auto full = [up](uint32_t part) { return ((part & 0xff) * up + 0x8000) >> 16; };
        pixel = alpha << 24 | full(pixel) << 16 | full(pixel >> 8) << 8 | full(pixel >> 16);
      }
      std::memcpy(to, &pixel, 4);
    }
  }
  image.scale = scale_;
  image.box = {margin_, margin_, size_.width, size_.height};
  // The corners leave at least one point in the middle to stretch: with width 20 and corner 15, x
  // is 9.5 and the cap is 1 wide.
  const float x = std::min(corner_x, size_.width / 2 - 0.5f), y = std::min(corner_y, size_.height / 2 - 0.5f);
  image.cap = {x, y, size_.width - 2 * x, size_.height - 2 * y};
  return image;
}

// --- shapes ---

void Brush::AddBox(const Rect& box, const std::array<float, 4>& radii) {
  // Adds to the path instead of replacing it, which Border needs for its ring. The radii go
  // clockwise from the upper left, and none exceeds half the shorter side.
  const double x = box.x, y = box.y, right = x + box.width, low = y + box.height;
  const double most = std::max(0.f, std::min(box.width, box.height) / 2);
  const double a = std::min<double>(radii[0], most), b = std::min<double>(radii[1], most);
  const double c = std::min<double>(radii[2], most), d = std::min<double>(radii[3], most);
  // Else cairo_arc would draw a line from the current point to the first corner.
  cairo_new_sub_path(cairo_);
  cairo_arc(cairo_, x + a, y + a, a, kPi, 1.5 * kPi);
  cairo_arc(cairo_, right - b, y + b, b, 1.5 * kPi, 2 * kPi);
  cairo_arc(cairo_, right - c, low - c, c, 0, 0.5 * kPi);
  cairo_arc(cairo_, x + d, low - d, d, 0.5 * kPi, kPi);
  cairo_close_path(cairo_);
}

Brush& Brush::Box(const Rect& box, std::array<float, 4> radii) {
  cairo_new_path(cairo_);
  AddBox(box, radii);
  box_ = box;
  radii_ = radii;
  is_box_ = true;
  return *this;
}

Brush& Brush::Notch(const Rect& box, float radius) {
  cairo_new_path(cairo_);
  is_box_ = false;
  const double x = box.x, y = box.y, right = x + box.width, low = y + box.height;
  const double r = std::min(radius, std::min(box.width, box.height) / 2);
  // Each arc is a quarter circle around a corner of the box, drawn the other way round, so it
  // bites into the shape. Cairo joins the arcs with straight lines.
  cairo_arc_negative(cairo_, x, y, r, kPi / 2, 0);
  cairo_arc_negative(cairo_, right, y, r, kPi, kPi / 2);
  cairo_arc_negative(cairo_, right, low, r, 1.5 * kPi, kPi);
  cairo_arc_negative(cairo_, x, low, r, 2 * kPi, 1.5 * kPi);
  cairo_close_path(cairo_);
  return *this;
}

Brush& Brush::Own() {
  // Marks the current path as no plain box: Border then works from the path itself rather than
  // from box_.
  is_box_ = false;
  return *this;
}

Brush& Brush::Oval(const Rect& box) {
  // A circle is a box with round corners, so Border can use its exact ring.
  if (box.width == box.height) return Box(box, box.width / 2);
  cairo_new_path(cairo_);
  is_box_ = false;
  cairo_save(cairo_);
  cairo_translate(cairo_, box.x + box.width / 2, box.y + box.height / 2);
  // A unit circle is stretched to the box. The restore before any stroke keeps lines equally thick
  // all round, and the least size avoids a scale of 0, which cairo treats as an error.
  cairo_scale(cairo_, std::max(box.width, 0.01f) / 2, std::max(box.height, 0.01f) / 2);
  cairo_arc(cairo_, 0, 0, 1, 0, 2 * kPi);
  cairo_restore(cairo_);
  cairo_close_path(cairo_);
  return *this;
}

Brush& Brush::Line(Point from, Point to) {
  cairo_new_path(cairo_);
  is_box_ = false;
  cairo_move_to(cairo_, from.x, from.y);
  cairo_line_to(cairo_, to.x, to.y);
  return *this;
}

Brush& Brush::Polygon(const std::vector<Point>& corners) {
  cairo_new_path(cairo_);
  is_box_ = false;
  // Without a current point the first cairo_line_to only moves there.
  for (Point corner : corners) cairo_line_to(cairo_, corner.x, corner.y);
  cairo_close_path(cairo_);
  return *this;
}

Brush& Brush::Smooth(const std::vector<Point>& points) {
  cairo_new_path(cairo_);
  is_box_ = false;
  // The points form a closed ring, hence the modulo. At least one is needed.
  const size_t count = points.size();
  auto bend = [&](size_t i) {  // a third of the tangent, none at a corner
    const Point before = points[(i + count - 1) % count], at = points[i % count],
                after = points[(i + 1) % count];
    // A point given twice has an equal neighbour and so makes a corner. Otherwise the direction
    // follows the two neighbours: if they are 12 apart, the control points lie 2 to either side of
    // the point, which makes the curve pass through it without a kink.
    return before == at || after == at ? Point{} : (after - before) * (1 / 6.f);
  };
  cairo_move_to(cairo_, points[0].x, points[0].y);
  for (size_t i = 0; i < count; ++i) {
    const Point to = points[(i + 1) % count], a = points[i] + bend(i), b = to - bend(i + 1);
    cairo_curve_to(cairo_, a.x, a.y, b.x, b.y, to.x, to.y);
  }
  cairo_close_path(cairo_);
  return *this;
}

static void BendTo(cairo_t* cairo, Point by, Point to) {
  // Writes a quadratic curve as a cubic one, as for the glyphs above. It starts at the current
  // point, so there must be one.
  double x, y;
  cairo_get_current_point(cairo, &x, &y);
  cairo_curve_to(cairo, (x + 2 * by.x) / 3, (y + 2 * by.y) / 3, (to.x + 2 * by.x) / 3, (to.y + 2 * by.y) / 3,
                 to.x, to.y);
}

Brush& Brush::Bend(const std::vector<Point>& points, bool closed) {
  cairo_new_path(cairo_);
  is_box_ = false;
  cairo_move_to(cairo_, points[0].x, points[0].y);
  // Even places are points on the curve, odd ones the control points between them. A last control
  // point without an end is left out.
  for (size_t i = 2; i < points.size(); i += 2) BendTo(cairo_, points[i - 1], points[i]);
  if (closed) cairo_close_path(cairo_);
  return *this;
}

Brush& Brush::Path(const char* path, Size view, const Rect& box) {
  cairo_new_path(cairo_);
  is_box_ = false;
  char command = 'M';
  while (true) {
    while (*path == ' ' || *path == ',') ++path;
    if (!*path) return *this;
    // A command holds until the next capital letter, so its numbers can repeat without it.
    if (*path >= 'A' && *path <= 'Z') command = *path++;
    if (command == 'Z') {
      cairo_close_path(cairo_);
      continue;
    }
    // Pairs of numbers that the command takes, the last being the end point.
    const int count = command == 'C' ? 3 : command == 'Q' ? 2 : 1;
    double x[3], y[3];
    for (int i = 0; i < count; ++i) {
      char* end;
      // From the units of `view` to the box: 20 of 100, in a box at 10 with width 50, lands at 20.
      x[i] = box.x + std::strtod(path, &end) * box.width / view.width;
      y[i] = box.y + std::strtod(end, &end) * box.height / view.height;
      if (end == path) return *this;  // no number
      path = end;
    }
    if (command == 'M') cairo_move_to(cairo_, x[0], y[0]);
    if (command == 'L') cairo_line_to(cairo_, x[0], y[0]);
    if (command == 'C') cairo_curve_to(cairo_, x[0], y[0], x[1], y[1], x[2], y[2]);
    if (command == 'Q') BendTo(cairo_, {float(x[0]), float(y[0])}, {float(x[1]), float(y[1])});
    // More points after a move are lines, as in SVG.
    if (command == 'M') command = 'L';
  }
}

float Brush::Measure(std::string_view words, float size, Lettering lettering) {
  if (words.empty()) return 0;
  const PainterFont font(lettering.font);
  float width = 0;
  while (!words.empty()) width += (font->GetAdvance(NextChar(words)) + lettering.spacing) * size;
  // Spacing belongs between the letters, so the last one is taken off: three letters of advance 1
  // with spacing 0.1 at size 20 are 66 - 2 = 64 wide.
  return std::max(0.f, width - lettering.spacing * size);
}

Brush& Brush::Letters(std::string_view words, const Rect& box, float size, Lettering lettering) {
  cairo_new_path(cairo_);
  is_box_ = false;
  if (words.empty()) return *this;
  float x = box.x + (box.width - Measure(words, size, lettering)) / 2;
  const float y = box.y + box.height / 2 + 0.38f * size;  // centres Chinese characters
  const PainterFont font(lettering.font);
  while (!words.empty()) {
    const char32_t c = NextChar(words);
    // A character without a face draws nothing but still takes its advance, so the text stays as
    // wide as Measure said.
    if (auto [face, glyph] = font->GetShape(c); face) AddGlyph(cairo_, face, glyph, x, y, size);
    x += (font->GetAdvance(c) + lettering.spacing) * size;
  }
  return *this;
}

// --- colour ---

void Brush::SetSource(const Shade& shade) {
  const Ink ink = shade.from;
  // One colour needs no gradient.
  if (ink == shade.to && ink == shade.middle)
    return cairo_set_source_rgba(cairo_, ink.r, ink.g, ink.b, ink.a);
  double x0, y0, x1, y1;
  // The gradient spans the bounds of the current path, so the shape must be set before its colour.
  cairo_path_extents(cairo_, &x0, &y0, &x1, &y1);
  cairo_pattern_t* pattern;
  if (shade.way == Shade::Out) {
    const double x = x0 + (x1 - x0) * shade.centre.x, y = y0 + (y1 - y0) * shade.centre.y;
    // Reaches the farthest corner of the bounds: from the upper left of a 30 x 40 shape it is 50.
    const double radius = std::hypot(std::max(x - x0, x1 - x), std::max(y - y0, y1 - y));
    pattern = cairo_pattern_create_radial(x, y, 0, x, y, radius);
  } else if (shade.way == Shade::Glow || shade.way == Shade::Aslant) {
    pattern = shade.way == Shade::Glow ? cairo_pattern_create_radial(0.5, 0.5, 0, 0.5, 0.5, 0.5)
                                       : cairo_pattern_create_linear(0, 0, 1, 1);
    // These two are defined in a unit square. A pattern's matrix leads from the drawing to the
    // pattern, so it moves the bounds to 0, 0 and divides by their size. That turns the circle of
    // Glow into an ellipse that fits the shape, and Aslant runs from corner to corner.
    cairo_matrix_t matrix;
    cairo_matrix_init_scale(&matrix, 1 / std::max(x1 - x0, 0.01), 1 / std::max(y1 - y0, 0.01));
    cairo_matrix_translate(&matrix, -x0, -y0);
    cairo_pattern_set_matrix(pattern, &matrix);
  } else {
    pattern = shade.way == Shade::Down ? cairo_pattern_create_linear(0, y0, 0, y1)
                                       : cairo_pattern_create_linear(x0, 0, x1, 0);
  }
  AddStop(pattern, 0, shade.from);
  // `at` 0 means a shade without a middle.
  if (shade.at > 0) AddStop(pattern, shade.at, shade.middle);
  AddStop(pattern, 1, shade.to);
  cairo_set_source(cairo_, pattern);
  cairo_pattern_destroy(pattern);
}

Brush& Brush::Fill(const Shade& shade) {
  SetSource(shade);
  // Keeps the path, so that an edge or a shadow can follow for the same shape.
  cairo_fill_preserve(cairo_);
  return *this;
}

Brush& Brush::Draw(Ink ink, float width) { return Edge(ink, width); }

Brush& Brush::Edge(const Shade& shade, float width) {
  SetSource(shade);
  cairo_set_line_width(cairo_, width);
  cairo_set_line_join(cairo_, CAIRO_LINE_JOIN_ROUND);
  cairo_set_line_cap(cairo_, CAIRO_LINE_CAP_ROUND);
  // The line is centred on the outline: half of its width lies outside the shape.
  cairo_stroke_preserve(cairo_);
  return *this;
}

Brush& Brush::Border(Ink ink, float width) {
  if (is_box_) {  // the ring between two boxes
    // The path still holds the outer box. With the inner one added, the even-odd rule fills only
    // what lies in one of them. A border of 3 on a box 100 wide with radius 10 leaves 94 with
    // radius 7.
    const Rect inner{box_.x + width, box_.y + width, box_.width - 2 * width, box_.height - 2 * width};
    std::array<float, 4> radii;
    for (size_t i = 0; i < 4; ++i)
      radii[i] = std::max(0.f, std::min({radii_[i], box_.width / 2, box_.height / 2}) - width);
    AddBox(inner, radii);
    cairo_set_fill_rule(cairo_, CAIRO_FILL_RULE_EVEN_ODD);
    cairo_set_source_rgba(cairo_, ink.r, ink.g, ink.b, ink.a);
    cairo_fill(cairo_);
    cairo_set_fill_rule(cairo_, CAIRO_FILL_RULE_WINDING);
    // The inner box becomes the current shape, so a second Border lies within the first.
    return Box(inner, radii);
  }
  cairo_save(cairo_);
  // For other shapes a line of double width is drawn and its outer half clipped away. The path
  // stays the outer one here.
  cairo_clip_preserve(cairo_);
  Draw(ink, width * 2);
  cairo_restore(cairo_);
  return *this;
}

// --- shadows ---

Brush& Brush::Shadow(Ink ink, float blur, Point offset, float grow) {
  Soft(ink, blur, offset, grow, false);
  return *this;
}

Brush& Brush::InnerShadow(Ink ink, float blur, Point offset) {
  Soft(ink, blur, offset, 0, true);
  return *this;
}

// Blurs the shape on an extra surface, with fewer pixels for a wide blur, and uses that as a mask.
void Brush::Soft(Ink ink, float blur, Point offset, float grow, bool inside) {
  double x0, y0, x1, y1;
  cairo_path_extents(cairo_, &x0, &y0, &x1, &y1);
  // An outer shadow needs space for its blur and growth. An inner one is clipped to the shape
  // anyway.
  const double room = inside ? 0 : blur + grow;
  x0 += offset.x - room, y0 += offset.y - room, x1 += offset.x + room, y1 += offset.y + room;
  const float deviation = blur / 2 * scale_;
  // At blur 24 and scale 1 the deviation is 12, so the mask has a quarter of the resolution,
  // `reach` is 3 and `edge` 10. Up to a deviation below 6 it keeps the full resolution.
  const double zoom = scale_ / std::max(1.f, std::floor(deviation / 3));  // mask pixels per point
  const int reach = int(std::lround(deviation * zoom / scale_));          // of the blur, in mask pixels
  // Each of the three rounds of Blur spreads by `reach`. One more pixel keeps the rim of the mask
  // free of the shape.
  const int edge = 3 * reach + 1;
  const int width = int(std::ceil((x1 - x0) * zoom)) + 2 * edge,
            height = int(std::ceil((y1 - y0) * zoom)) + 2 * edge;
  // Draws nothing for an empty shape or a mask that would be too large.
  if (width > 8192 || height > 8192 || x1 <= x0 || y1 <= y0) return;

  cairo_path_t* path = cairo_copy_path(cairo_);
  cairo_surface_t* mask = cairo_image_surface_create(CAIRO_FORMAT_A8, width, height);
  cairo_t* cairo = cairo_create(mask);
  cairo_translate(cairo, edge, edge);
  cairo_scale(cairo, zoom, zoom);
  // Shifts the shape by the offset and its upper left bound to the `edge`, so the offset is
  // already part of the mask.
  cairo_translate(cairo, offset.x - x0, offset.y - y0);
  cairo_append_path(cairo, path);
  cairo_fill_preserve(cairo);
  if (grow > 0) {
    // Half of the line lies outside the outline, so twice `grow` widens the shape by `grow`.
    cairo_set_line_width(cairo, 2 * grow);
    cairo_stroke(cairo);
  }
  cairo_destroy(cairo);
  cairo_path_destroy(path);

  cairo_surface_flush(mask);
  uint8_t* bytes = cairo_image_surface_get_data(mask);
  const int stride = cairo_image_surface_get_stride(mask);
  // Without a blur the mask of an outer shadow can be used as it is.
  if (reach > 0 || inside) {
    std::vector<float> values(size_t(width) * size_t(height));
    for (int y = 0; y < height; ++y)
      for (int x = 0; x < width; ++x) values[size_t(y * width + x)] = bytes[y * stride + x];
    if (reach > 0) Blur(values, width, height, reach);
    for (int y = 0; y < height; ++y)
      for (int x = 0; x < width; ++x) {
        const float value = values[size_t(y * width + x)];
        // An inner shadow is the blurred outside of the shape, so the mask is inverted.
        bytes[y * stride + x] = uint8_t((inside ? 255 - value : value) + 0.5f);
      }
    // Cairo must be told that its pixels were changed directly.
    cairo_surface_mark_dirty(mask);
  }

  cairo_save(cairo_);
  if (inside) {
    cairo_clip_preserve(cairo_);
  } else {  // all but the shape
    // A huge rectangle with the shape as a hole: the shadow doesn't show through a translucent
    // fill. cairo_clip uses up the path, so the copy puts it back for the calls that follow.
    path = cairo_copy_path(cairo_);
    cairo_rectangle(cairo_, -1e4, -1e4, 2e4, 2e4);
    cairo_set_fill_rule(cairo_, CAIRO_FILL_RULE_EVEN_ODD);
    cairo_clip(cairo_);
    cairo_append_path(cairo_, path);
    cairo_path_destroy(path);
  }
  cairo_pattern_t* pattern = cairo_pattern_create_for_surface(mask);
  cairo_matrix_t matrix;
  // From points to mask pixels, x0 landing at `edge`: with zoom 0.25, x0 -24 and edge 10, the
  // point 0 is at 16.
  cairo_matrix_init(&matrix, zoom, 0, 0, zoom, edge - x0 * zoom, edge - y0 * zoom);
  cairo_pattern_set_matrix(pattern, &matrix);
  cairo_pattern_set_filter(pattern, CAIRO_FILTER_BILINEAR);
  // The offset moves the mask but not the clip, so part of the shape can lie beyond the mask.
  // There the rim's full shadow goes on instead of ending in a gap.
  if (inside) cairo_pattern_set_extend(pattern, CAIRO_EXTEND_PAD);
  cairo_set_source_rgba(cairo_, ink.r, ink.g, ink.b, ink.a);
  cairo_mask(cairo_, pattern);
  cairo_pattern_destroy(pattern);
  cairo_surface_destroy(mask);
  // Undoes the clip and the fill rule. The path isn't part of cairo's saved state and stays.
  cairo_restore(cairo_);
}

// --- places ---

Brush& Brush::Save() {
  cairo_save(cairo_);
  return *this;
}

Brush& Brush::Clip() {
  // Saves the state itself, so each Clip needs a Restore to end it, without a Save of its own.
  cairo_save(cairo_);
  cairo_clip_preserve(cairo_);
  return *this;
}

Brush& Brush::Move(Point by) {
  // Moves what is added to the path from now on; the current path stays where it is. The same goes
  // for Turn and Scale.
  cairo_translate(cairo_, by.x, by.y);
  return *this;
}

Brush& Brush::Turn(float degrees, Point around) {
  // The point `around` stays in place. As y grows downwards, positive degrees turn clockwise.
  cairo_translate(cairo_, around.x, around.y);
  cairo_rotate(cairo_, degrees * kPi / 180);
  cairo_translate(cairo_, -around.x, -around.y);
  return *this;
}

Brush& Brush::Scale(float x, float y, Point around) {
  cairo_translate(cairo_, around.x, around.y);
  // Lines drawn before the next Restore get thicker or thinner with it, as cairo measures their
  // width in the current scale.
  cairo_scale(cairo_, x, y);
  cairo_translate(cairo_, -around.x, -around.y);
  return *this;
}

Brush& Brush::Restore() {
  // Ends the latest Save or Clip, with the transforms, clips and colours set since.
  cairo_restore(cairo_);
  return *this;
}

}  // namespace Painters
