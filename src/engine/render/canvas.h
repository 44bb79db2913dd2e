// What nodes draw on. Collects everything of a frame and hands it to the GPU in few calls.
#pragma once
#include "engine/base/geometry.h"
#include "engine/render/picture.h"

enum class DrawMode : uint8_t { Normal, Grey, Glow, Review };

class Canvas {
 public:
  virtual ~Canvas() = default;

  // Set by the scene before a node draws: its place in the world, its colour and opacity with its parents',
  // its mode.
  Affine world;
  Color4B color;
  DrawMode mode = DrawMode::Normal;
  float pixels = 1;  // of the frame, for one unit of the world: text is drawn at exactly this size

  // False when nothing of the rectangle can be seen, so that long texts draw only the lines that show.
  virtual bool Shows(const Rect& to) const { return true; }

  // False: letters that would have to be cut first are left out this time.
  virtual bool HasTime() { return true; }

  // Into a rectangle of the node's own coordinates. `tint` is multiplied with `color`.
  virtual void Draw(const Picture& picture, const Rect& to, Color4B tint = {}, bool flip_x = false,
                    bool flip_y = false) = 0;
  // Corners keep their size, edges stretch one way, the middle both ways.
  virtual void DrawNine(const Picture& picture, const Rect& to, const Rect& cap, Color4B tint = {}) = 0;
  virtual void Fill(const Rect& to, Color4B tint) = 0;
  virtual void Polygon(const Point* points, size_t count, Color4B tint) = 0;  // convex

  // What follows is cut to the rectangle (of the current coordinates) until PopClip; clips nest.
  virtual void PushClip(const Rect& to) = 0;
  // What is drawn between BeginStencil and EndStencil isn't shown: what follows, until PopClip, shows only
  // where its alpha was above the threshold (inverted: only elsewhere).
  virtual void BeginStencil(float alpha_threshold, bool inverted) = 0;
  virtual void EndStencil() = 0;
  virtual void PopClip() = 0;
};
