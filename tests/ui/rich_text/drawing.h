// Compares texts by what they draw: EXPECT_EQ(Draw(*rich), Draw(*expected)).
#pragma once
#include "engine/render/canvas.h"
#include "ui/xui.h"

// Everything that is drawn: pictures and glyphs with their places and colours.
struct Drawing : Canvas {
  // Picture, two opposite corners and packed colour. Pictures are compared by address, and a plain
  // fill has a null picture.
  std::vector<std::tuple<const Picture*, float, float, float, float, uint32_t>> parts;
  // Corners are stored after the world transform, so elements nested differently compare equal if
  // they land in the same place.
  void Add(const Picture* picture, const Rect& to, Color4B tint) {
    Point at = world.Apply({to.x, to.y}), end = world.Apply({to.x + to.width, to.y + to.height});
    uint32_t rgba = 0;
    // Multiplies the tint by the canvas colour per channel and packs red into the highest byte;
    // 255 with 128 gives 128.
    for (auto [a, b] : {std::pair(tint.r, color.r), {tint.g, color.g}, {tint.b, color.b}, {tint.a, color.a}})
      rgba = rgba << 8 | uint32_t(a * b / 255);
    parts.emplace_back(picture, at.x, at.y, end.x, end.y, rgba);
  }
  void Draw(const Picture& picture, const Rect& to, Color4B tint, bool, bool) override {
    Add(&picture, to, tint);
  }
  void DrawNine(const Picture& picture, const Rect& to, const Rect&, Color4B tint) override {
    Add(&picture, to, tint);
  }
  void Fill(const Rect& to, Color4B tint) override { Add(nullptr, to, tint); }
  // Polygons, clips and stencils leave no part, so differences in them go unnoticed.
  void Polygon(const Point*, size_t, Color4B) override {}
  void PushClip(const Rect&) override {}
  void BeginStencil(float) override {}
  void EndStencil() override {}
  void PopClip() override {}
};

inline auto Draw(XRichText& rich) {
  Drawing drawing;
  rich.Visit(drawing, {}, {}, DrawMode::Normal);
  return drawing.parts;
}
