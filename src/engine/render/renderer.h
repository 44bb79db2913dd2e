// Turns what the nodes of a frame draw into few batches: quads over up to 8 texture pages a draw call.
#pragma once
#include <vector>

#include "engine/render/canvas.h"

struct Vertex {
  Point at, uv;  // in points of the view; on the texture page
  Color4B color;
  uint8_t slot = 0;  // which of the batch's pages
  DrawMode mode = DrawMode::Normal;
  uint8_t unused[2] = {};
};

// One draw call. Masks count in the stencil buffer: it draws only where the count is `level`.
struct Batch {
  static constexpr int kPages = 8;  // slot 8: plain white
  enum Effect : uint8_t { Show, CountUp, CountDown };
  Effect effect = Show;
  uint8_t level = 0;
  bool glows = false;     // all of it, since that takes 5 looks at the page
  bool is_large = false;  // its only page is one large picture
  uint8_t page_count = 0;
  uint16_t pages[kPages] = {};
  float alpha_threshold = 0;      // what isn't above it is left out
  uint32_t first = 0, count = 0;  // vertices, 4 a quad
};

class Renderer : public Canvas {
 public:
  // A new frame. `in_time`: letters that would make it late come with the next one.
  void Begin(Size view, float frame_pixels, bool in_time = false);

  bool HasTime() override;
  bool Shows(const Rect& to) const override;
  void Draw(const Picture& picture, const Rect& to, Color4B tint, bool flip_x, bool flip_y) override;
  void DrawNine(const Picture& picture, const Rect& to, const Rect& cap, Color4B tint) override;
  void Fill(const Rect& to, Color4B tint) override;
  void Polygon(const Point* points, size_t count, Color4B tint) override;
  void PushClip(const Rect& to) override;
  void BeginStencil(float alpha_threshold, bool inverted) override;
  void EndStencil() override;
  void PopClip() override;

  // What was drawn since Begin.
  const std::vector<Vertex>& GetVertices() const { return vertices_; }
  const std::vector<Batch>& GetBatches() const { return batches_; }

 private:
  // What can be seen is a convex polygon, as a rule an upright rectangle. So everything is cut before it gets
  // to the GPU, and clips cost no draw calls.
  struct Clip {
    enum Kind { Area, Mask, MaskInMask } kind = Area;
    bool upright = true;
    Point low{1e9f, 1e9f}, high{-1e9f, -1e9f};  // the polygon's box
    std::vector<Point> corners;                 // counter-clockwise
  };
  void SetClip(std::vector<Point> corners, Clip::Kind kind);
  void DrawPart(const Picture& picture, const Rect& from, const Rect& to, Color4B color);
  void Quad(const Rect& to, Point uv_low, Point uv_high, Color4B color, const Picture* picture);
  void Emit(Vertex* corners, size_t count, const Picture* picture);  // none: plain white
  void EmitCut(const Vertex* corners, size_t count);
  void Add(const Vertex& a, const Vertex& b, const Vertex& c, const Vertex& d);
  void FillClip(Batch::Effect effect, uint8_t level);
  void SetEffect(Batch::Effect effect, uint8_t level, float alpha_threshold = 0);
  uint8_t UsePage(const Picture* picture);
  Color4B Tinted(Color4B tint) const;

  std::vector<Vertex> vertices_;
  std::vector<Batch> batches_;
  std::vector<Clip> clips_;
  std::vector<Vertex> cut_, cut_next_;
  Batch next_;          // how the next batch begins
  bool closed_ = true;  // no batch takes any more
  uint8_t level_ = 0;   // masks around what is drawn now
  bool in_time_ = false;
  double letters_end_ = 0;  // 0: none had to be cut yet
  bool masking_ = false;
};
