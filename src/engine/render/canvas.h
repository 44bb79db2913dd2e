// The interface on which nodes draw; Renderer implements it.
#pragma once
#include "engine/base/geometry.h"
#include "engine/render/picture.h"

enum class DrawMode : uint8_t { Normal, Grey, Glow, Review };

class Canvas {
 public:
  virtual ~Canvas() = default;

  // Set before each node draws: its transform, its colour and opacity combined with its parents', and its
  // mode.
  Affine world;
  Color4B color;
  DrawMode mode = DrawMode::Normal;
  float pixels = 1;  // frame pixels per unit of the world: text is rasterized at this size

  // False: the rectangle is invisible. Long texts skip such lines.
  virtual bool Shows(const Rect& to) const { return true; }

  // False: letters that aren't rasterized yet are skipped in this frame.
  virtual bool HasTime() { return true; }

  // `to` is in the node's own coordinates. `tint` is multiplied with `color`.
  virtual void Draw(const Picture& picture, const Rect& to, Color4B tint = {}, bool flip_x = false,
                    bool flip_y = false) = 0;
  // Corners keep their size, edges stretch one way, the middle both ways.
  virtual void DrawNine(const Picture& picture, const Rect& to, const Rect& cap, Color4B tint = {}) = 0;
  virtual void Fill(const Rect& to, Color4B tint) = 0;
  virtual void Polygon(const Point* points, size_t count, Color4B tint) = 0;  // convex

  // Clips all drawing to the rectangle, in the current coordinates, until PopClip. Clips can be nested.
  virtual void PushClip(const Rect& to) = 0;
  // Between BeginStencil and EndStencil a mask is drawn, which isn't shown itself. From then until PopClip
  // only those parts are visible where the mask's alpha was above the threshold.
  virtual void BeginStencil(float alpha_threshold) = 0;
  virtual void EndStencil() = 0;
  virtual void PopClip() = 0;
};
