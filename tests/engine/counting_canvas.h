// Draws nothing, and counts what it should have drawn.
#pragma once
#include "engine/render/canvas.h"

// Renders nothing and keeps two numbers instead: the four shape calls share one counter, while the
// clip counter rises and falls, so it is back at zero once pushes and pops balance.
struct CountingCanvas : Canvas {
  int drawn = 0, clips = 0;
  void Draw(const Picture&, const Rect&, Color4B, bool, bool) override { ++drawn; }
  void DrawNine(const Picture&, const Rect&, const Rect&, Color4B) override { ++drawn; }
  void Fill(const Rect&, Color4B) override { ++drawn; }
  void Polygon(const Point*, size_t, Color4B) override { ++drawn; }
  void PushClip(const Rect&) override { ++clips; }
  void BeginStencil(float) override {}
  void EndStencil() override {}
  void PopClip() override { --clips; }
};
