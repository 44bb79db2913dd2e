// Collects the drawing of a frame in few batches, each a draw call with quads from up to 8 texture pages.
#pragma once
#include <vector>

#include "engine/render/canvas.h"

struct Vertex {
  Point at, uv;  // in points of the view; on the texture page
  Color4B color;
  uint8_t slot = 0;  // index in Batch::pages
  DrawMode mode = DrawMode::Normal;
  uint8_t unused[2] = {};
};

// One draw call. Masks count in the stencil buffer: it draws only where the count is `level`.
struct Batch {
  static constexpr int kPages = 8;  // slot 8: plain white
  enum Effect : uint8_t { Show, CountUp, CountDown };
  Effect effect = Show;
  uint8_t level = 0;
  bool glows = false;     // the whole batch, as glow reads the page 5 times per pixel
  bool is_large = false;  // its only page is one large picture
  uint8_t page_count = 0;
  uint16_t pages[kPages] = {};
  float alpha_threshold = 0;      // pixels up to this alpha are left out
  uint32_t first = 0, count = 0;  // vertices, 4 a quad
};

class Renderer : public Canvas {
 public:
  // Starts a frame. `in_time`: letters that would delay it are left for the next one.
  void Begin(Size view, float frame_pixels, bool in_time = false);

  bool HasTime() override;
  bool Shows(const Rect& to) const override;
  void Draw(const Picture& picture, const Rect& to, Color4B tint, bool flip_x, bool flip_y) override;
  void DrawNine(const Picture& picture, const Rect& to, const Rect& cap, Color4B tint) override;
  void Fill(const Rect& to, Color4B tint) override;
  void Polygon(const Point* points, size_t count, Color4B tint) override;
  void PushClip(const Rect& to) override;
  void BeginStencil(float alpha_threshold) override;
  void EndStencil() override;
  void PopClip() override;

  int most_pages = Batch::kPages;  // in a batch

  // The output since Begin.
  const std::vector<Vertex>& GetVertices() const { return vertices_; }
  const std::vector<Batch>& GetBatches() const { return batches_; }

 private:
  // The visible area is a convex polygon, mostly an upright rectangle. Everything is clipped to it before it
  // gets to the GPU, so that clips cost no draw calls.
  struct Clip {
    enum Kind { Area, Mask, MaskInMask } kind = Area;
    bool upright = true;
    Point low{1e9f, 1e9f}, high{-1e9f, -1e9f};  // the polygon's box
    std::vector<Point> corners;                 // counter-clockwise
  };
  void SetClip(std::vector<Point> corners, Clip::Kind kind);
  void DrawPart(const Picture& picture, const Rect& from, const Rect& to, Color4B color);
  void Quad(const Rect& to, Point uv_low, Point uv_high, Color4B color, const Picture* picture);
  void Emit(Vertex* corners, size_t count, const Picture* picture);  // null: plain white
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
  Batch next_;          // start values of the next batch
  bool closed_ = true;  // the last batch is complete
  uint8_t level_ = 0;   // number of current masks
  bool in_time_ = false;
  double letters_end_ = 0;  // end of the time for new glyphs; 0: none yet in this frame
  bool masking_ = false;
};
