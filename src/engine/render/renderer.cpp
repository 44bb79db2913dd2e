/*
 * Turns pictures, rectangles and polygons into quads in view coordinates, clips them and collects
 * them in batches for the GPU. Draw, DrawPart and Fill go through Quad to Emit, which drops what
 * is out of sight, gets a page slot from UsePage and adds the vertices, cut to the clip where
 * needed. Begin has to come first in a frame, as it sets the clip of the view, on which the others
 * rely. Clips form a stack: PushClip, or BeginStencil with EndStencil, adds one that PopClip
 * removes. A change of effect closes the current batch, and the next shape opens another.
 */
#include "engine/render/renderer.h"

#include "engine/base/clock.h"

namespace {

// Above 0 if b points to the left of a, with y upwards: (1, 0) and (0, 1) give 1.
float Cross(Point a, Point b) { return a.x * b.y - a.y * b.x; }

// Multiplies with 255 as one, rounded to the nearest: 255 and 200 give 200.
uint8_t Times(uint8_t a, uint8_t b) { return uint8_t((a * b + 127) / 255); }

Vertex Between(const Vertex& a, const Vertex& b, float t) {
  Vertex v = a;  // colour and page are the same everywhere
  v.at = a.at + (b.at - a.at) * t;
  v.uv = a.uv + (b.uv - a.uv) * t;
  return v;
}

// Large pictures have a page each.
bool FillsPage(const Picture& picture) {
  // The share of the page that the picture covers: half its width and half its height make 0.25.
  return (picture.u1 - picture.u0) * (picture.v1 - picture.v0) > 0.9f;
}

// Sets `out` to the part of a convex polygon at the left of the line.
void CutAtLine(const std::vector<Vertex>& polygon, Point from, Point to, std::vector<Vertex>& out) {
  // `out` must not be the polygon itself, as it is emptied before the polygon is read.
  out.clear();
  const Point line = to - from;
  for (size_t i = 0; i < polygon.size(); ++i) {
    const Vertex &a = polygon[i], &b = polygon[(i + 1) % polygon.size()];
    float side_a = Cross(line, a.at - from), side_b = Cross(line, b.at - from);
    if (side_a >= 0) out.push_back(a);
    // Only an edge with its ends strictly on both sides gets a new corner; one that lies on the
    // line has been kept already and would appear twice. Sides of 3 and -1 cut the edge at 3/4 of
    // its way.
    if ((side_a > 0 && side_b < 0) || (side_a < 0 && side_b > 0))
      out.push_back(Between(a, b, side_a / (side_a - side_b)));
  }
}

}  // namespace

void Renderer::Begin(Size view, float frame_pixels, bool in_time) {
  in_time_ = in_time;
  letters_end_ = 0;
  pixels = frame_pixels;
  world = {};
  color = {};
  mode = DrawMode::Normal;
  vertices_.clear();
  batches_.clear();
  clips_.clear();
  level_ = 0;
  masking_ = false;
  // Marks the batch as closed, so that UsePage doesn't look at the last of an empty list.
  SetEffect(Batch::Show, 0);
  // The corners run counterclockwise, because CutAtLine keeps what is at the left of each edge.
  // With this clip alone Emit cuts nothing.
  SetClip({{0, 0}, {view.width, 0}, {view.width, view.height}, {0, view.height}}, Clip::Area);
}

bool Renderer::HasTime() {
  constexpr double kMost = 0.002;  // seconds, from the first letter on
  if (!in_time_) return true;
  const double now = XCommon::getHighPrecisionTime();
  // The time starts with the first call after Begin, which therefore returns true.
  if (letters_end_ == 0) letters_end_ = now + kMost;
  return now < letters_end_;
}

Color4B Renderer::Tinted(Color4B tint) const {
  // A default colour as tint stands for no tint.
  if (tint == Color4B()) return color;
  return {Times(color.r, tint.r), Times(color.g, tint.g), Times(color.b, tint.b), Times(color.a, tint.a)};
}

bool Renderer::Shows(const Rect& to) const {
  Point a = world.Apply({to.x, to.y}), b = world.Apply({to.x + to.width, to.y});
  Point c = world.Apply({to.x + to.width, to.y + to.height}), d = world.Apply({to.x, to.y + to.height});
  const Clip& clip = clips_.back();
  // Compares bounding boxes, so a turned rectangle just outside may still count as shown. One that
  // merely touches the clip doesn't.
  return std::max({a.x, b.x, c.x, d.x}) > clip.low.x && std::min({a.x, b.x, c.x, d.x}) < clip.high.x &&
         std::max({a.y, b.y, c.y, d.y}) > clip.low.y && std::min({a.y, b.y, c.y, d.y}) < clip.high.y;
}

void Renderer::Draw(const Picture& picture, const Rect& to, Color4B tint, bool flip_x, bool flip_y) {
  if (picture.area.Empty() || color.a == 0) return;
  float x = to.width / picture.size.width, y = to.height / picture.size.height;
  // The page lacks the transparent border, so the quad shrinks to the area: at double width an
  // area that starts at 10 starts at 20.
  Rect at = {to.x + picture.area.x * x, to.y + picture.area.y * y, picture.area.width * x,
             picture.area.height * y};
  // The page counts v downwards but y goes up, so the low corner takes v1, the bottom.
  Point low{picture.u0, picture.v1}, high{picture.u1, picture.v0};
  if (flip_x) {
    // Mirrors the area within `to`, not in its own place: in a width of 100, 10 to 40 becomes 60
    // to 90.
    at.x = 2 * to.x + to.width - at.x - at.width;
    std::swap(low.x, high.x);
  }
  if (flip_y) {
    at.y = 2 * to.y + to.height - at.y - at.height;
    std::swap(low.y, high.y);
  }
  Quad(at, low, high, Tinted(tint), &picture);
}

// Draws the part `from` of a picture, of which some may not be on the page.
void Renderer::DrawPart(const Picture& picture, const Rect& from, const Rect& to, Color4B tinted) {
  const Rect& area = picture.area;
  if (from.Empty() || to.Empty()) return;
  float left = std::max(from.x, area.x), right = std::min(from.x + from.width, area.x + area.width);
  float low = std::max(from.y, area.y), high = std::min(from.y + from.height, area.y + area.height);
  // Past this line the area has a width and a height, so the divisions by them below are never by
  // 0.
  if (left >= right || low >= high) return;
  float x = to.width / from.width, y = to.height / from.height;
  // Page units for each point of the picture. `v` is negative, as v falls while y rises.
  float u = (picture.u1 - picture.u0) / area.width, v = (picture.v0 - picture.v1) / area.height;
  Quad({to.x + (left - from.x) * x, to.y + (low - from.y) * y, (right - left) * x, (high - low) * y},
       {picture.u0 + (left - area.x) * u, picture.v1 + (low - area.y) * v},
       {picture.u0 + (right - area.x) * u, picture.v1 + (high - area.y) * v}, tinted, &picture);
}

void Renderer::DrawNine(const Picture& picture, const Rect& to, const Rect& cap, Color4B tint) {
  if (picture.area.Empty() || to.Empty() || color.a == 0) return;
  const Size size = picture.size;
  // The picture's own cap comes first: the caller's one may be for a picture of another size.
  Rect middle = picture.cap.Empty() ? cap : picture.cap;
  bool fits = middle.x + middle.width <= size.width && middle.y + middle.height <= size.height;
  // The middle third: in a picture 90 wide, 30 to 60 stretches.
  if (middle.Empty() || !fits) middle = {size.width / 3, size.height / 3, size.width / 3, size.height / 3};
  // Shadows extend beyond the picture, and so beyond the rectangle.
  const Rect& area = picture.area;
  // How far the area reaches over each side of the picture, 0 if it doesn't. The outer cuts move
  // out by this, so that shadows belong to the corners and edges.
  const float left = std::min(0.0f, area.x), right = std::max(0.0f, area.x + area.width - size.width);
  const float low = std::min(0.0f, area.y), high = std::max(0.0f, area.y + area.height - size.height);
  const float x[] = {left, middle.x, middle.x + middle.width, size.width + right};
  const float y[] = {low, middle.y, middle.y + middle.height, size.height + high};
  // Corners shrink when there is no room for them.
  float shrink =
      std::min({1.0f, to.width / (size.width - middle.width), to.height / (size.height - middle.height)});
  // A picture 90 wide with a middle of 30 to 60, drawn 40 wide, shrinks to 2/3: the cuts lie at 0,
  // 20, 20 and 40. The middle is then empty, and DrawPart skips it.
  const float to_x[] = {left * shrink, x[1] * shrink, to.width - (size.width - x[2]) * shrink,
                        to.width + right * shrink};
  const float to_y[] = {low * shrink, y[1] * shrink, to.height - (size.height - y[2]) * shrink,
                        to.height + high * shrink};
  const Color4B tinted = Tinted(tint);
  for (int j = 0; j < 3; ++j)
    for (int i = 0; i < 3; ++i)
      DrawPart(picture, {x[i], y[j], x[i + 1] - x[i], y[j + 1] - y[j]},
               {to.x + to_x[i], to.y + to_y[j], to_x[i + 1] - to_x[i], to_y[j + 1] - to_y[j]}, tinted);
}

void Renderer::Fill(const Rect& to, Color4B tint) { Quad(to, {}, {}, Tinted(tint), nullptr); }

// The points must form a convex polygon, since EmitCut cuts it and splits it into a fan around one
// corner.
void Renderer::Polygon(const Point* points, size_t count, Color4B tint) {
  std::vector<Vertex> corners(count);
  for (size_t i = 0; i < count; ++i) corners[i] = {world.Apply(points[i]), {}, Tinted(tint), 0, mode};
  Emit(corners.data(), count, nullptr);
}

void Renderer::Quad(const Rect& to, Point uv_low, Point uv_high, Color4B tinted, const Picture* picture) {
  // The sides are directions, so they take the matrix without its offset; only the first corner
  // needs Apply.
  const Point right = Point{world.a, world.b} * to.width, up = Point{world.c, world.d} * to.height;
  const Point a = world.Apply({to.x, to.y});
  Vertex corners[] = {{a, uv_low, tinted, 0, mode},
                      {a + right, {uv_high.x, uv_low.y}, tinted, 0, mode},
                      {a + right + up, uv_high, tinted, 0, mode},
                      {a + up, {uv_low.x, uv_high.y}, tinted, 0, mode}};
  Emit(corners, 4, picture);
}

void Renderer::Emit(Vertex* corners, size_t count, const Picture* picture) {
  // The first corner's colour speaks for all. The count is tested first, as there may be no corner
  // to read.
  if (count < 3 || corners->color.a == 0) return;
  Point low = corners->at, high = low;
  for (size_t i = 1; i < count; ++i) {
    low = {std::min(low.x, corners[i].at.x), std::min(low.y, corners[i].at.y)};
    high = {std::max(high.x, corners[i].at.x), std::max(high.y, corners[i].at.y)};
  }
  const Clip& clip = clips_.back();
  if (!(low.x < clip.high.x && low.y < clip.high.y && high.x > clip.low.x && high.y > clip.low.y)) return;
  // Asked only once the shape is known to be in sight, so that hidden ones neither open a batch
  // nor use up a page slot.
  const uint8_t slot = UsePage(picture);
  for (size_t i = 0; i < count; ++i) corners[i].slot = slot;
  // Clipping to the view is left to the GPU.
  bool inside = clips_.size() == 1 || (clip.upright && low.x >= clip.low.x && low.y >= clip.low.y &&
                                       high.x <= clip.high.x && high.y <= clip.high.y);
  // Shapes with another number of corners go through EmitCut even if they are inside, because it
  // makes quads of them.
  if (inside && count == 4) return Add(corners[0], corners[1], corners[2], corners[3]);
  EmitCut(corners, count);
}

void Renderer::EmitCut(const Vertex* corners, size_t count) {
  cut_.assign(corners, corners + count);
  const auto& edge = clips_.back().corners;
  for (size_t i = 0; i < edge.size() && !cut_.empty(); ++i) {
    CutAtLine(cut_, edge[i], edge[(i + 1) % edge.size()], cut_next_);
    cut_.swap(cut_next_);
  }
  // A fan of quads around the first corner: five corners give 0 1 2 3 and 0 3 4 4, where the last
  // is a triangle with a doubled corner.
  for (size_t i = 2; i < cut_.size(); i += 2)
    Add(cut_[0], cut_[i - 1], cut_[i], cut_[std::min(i + 1, cut_.size() - 1)]);
}

void Renderer::Add(const Vertex& a, const Vertex& b, const Vertex& c, const Vertex& d) {
  vertices_.insert(vertices_.end(), {a, b, c, d});
  // UsePage must have run before, as it opens the batch that is counted here.
  batches_.back().count += 4;
}

uint8_t Renderer::UsePage(const Picture* picture) {
  constexpr uint32_t kMost = 65536;  // vertices that 16-bit indices can tell apart
  const bool glows = mode == DrawMode::Glow;
  // Add doesn't check the limit, so 64 vertices are kept free for the quads of a shape that is cut
  // after this call.
  if (!closed_ && batches_.back().glows == glows && batches_.back().count + 64 < kMost) {
    Batch& batch = batches_.back();
    if (!picture) return Batch::kPages;
    for (uint8_t slot = 0; slot < batch.page_count; ++slot)
      if (batch.pages[slot] == picture->page) return slot;
    // Each further page costs time for every pixel, and large pictures have most of them.
    const bool fits = batch.page_count == 0 || !(batch.is_large || FillsPage(*picture));
    if (fits && batch.page_count < most_pages) {
      batch.is_large = FillsPage(*picture);
      batch.pages[batch.page_count] = picture->page;
      return batch.page_count++;
    }
  }
  // `next_` keeps the effect and level of the last SetEffect, so a batch that is full or out of
  // page slots continues with the same ones.
  next_.first = uint32_t(vertices_.size());
  next_.glows = glows;
  batches_.push_back(next_);
  closed_ = false;
  // The second pass finds an open batch without pages, where the picture fits.
  return UsePage(picture);
}

void Renderer::SetEffect(Batch::Effect effect, uint8_t level, float alpha_threshold) {
  next_ = {effect, level};
  next_.alpha_threshold = alpha_threshold;
  // No batch is opened yet, so two changes without a shape between them leave no empty one.
  closed_ = true;
}

void Renderer::SetClip(std::vector<Point> corners, Clip::Kind kind) {
  Clip clip;
  clip.kind = kind;
  clip.corners = std::move(corners);
  for (size_t i = 0; i < clip.corners.size(); ++i) {
    Point p = clip.corners[i], next = clip.corners[(i + 1) % clip.corners.size()];
    clip.low = {std::min(clip.low.x, p.x), std::min(clip.low.y, p.y)};
    clip.high = {std::max(clip.high.x, p.x), std::max(clip.high.y, p.y)};
    // One slanted edge is enough: Emit may then no longer judge by the bounding box and has to
    // cut.
    if (p.x != next.x && p.y != next.y) clip.upright = false;
  }
  clips_.push_back(std::move(clip));
}

void Renderer::PushClip(const Rect& to) {
  cut_.clear();
  for (Point p : {Point{to.x, to.y}, Point{to.x + to.width, to.y}, Point{to.x + to.width, to.y + to.height},
                  Point{to.x, to.y + to.height}})
    cut_.push_back({world.Apply(p)});
  // A mirrored rectangle runs clockwise. In that order later cuts would keep the wrong side of its
  // edges.
  if (Cross(cut_[1].at - cut_[0].at, cut_[3].at - cut_[0].at) < 0)
    std::reverse(cut_.begin(), cut_.end());  // mirrored
  const std::vector<Point> around = clips_.back().corners;
  for (size_t i = 0; i < around.size(); ++i) {
    CutAtLine(cut_, around[i], around[(i + 1) % around.size()], cut_next_);
    cut_.swap(cut_next_);
  }
  std::vector<Point> corners;
  // A clip without corners has cut nothing away above, so the whole rectangle would be left. The
  // new clip has to stay empty as well.
  if (!around.empty())
    for (const Vertex& v : cut_) corners.push_back(v.at);
  SetClip(std::move(corners), Clip::Area);
}

void Renderer::BeginStencil(float alpha_threshold) {
  // Masks within a mask aren't counted, nor is one beyond level 255, which a uint8_t couldn't
  // hold.
  if (masking_ || level_ == 255)
    return SetClip({}, Clip::MaskInMask);  // its shape is no part of the outer mask
  // The mask takes over the corners around it, so its shapes and what it shows stay cut to them.
  SetClip(clips_.back().corners, Clip::Mask);
  masking_ = true;
  SetEffect(Batch::CountUp, level_, alpha_threshold);
}

void Renderer::EndStencil() {
  if (clips_.back().kind == Clip::MaskInMask) {
    clips_.pop_back();
    // Puts a plain clip in place of the empty one, so that PopClip has one to remove here, too.
    // The corners are passed by value and thus copied before the stack changes.
    return SetClip(clips_.back().corners, Clip::Area);
  }
  masking_ = false;
  // What follows is shown at the new level, one higher than the mask was drawn at.
  SetEffect(Batch::Show, ++level_);
}

void Renderer::PopClip() {
  if (clips_.back().kind == Clip::Mask) {
    // This needs the mask's clip, so it comes before the pop, and it counts down from the current
    // level before that is lowered.
    FillClip(Batch::CountDown, level_);
    SetEffect(Batch::Show, --level_);
  }
  clips_.pop_back();
}

void Renderer::FillClip(Batch::Effect effect, uint8_t level) {
  SetEffect(effect, level);
  const Clip& clip = clips_.back();
  if (clip.corners.empty()) return;
  UsePage(nullptr);
  Vertex v{{}, {}, {}, Batch::kPages};
  // The bounding box covers all that the mask can have counted, since its shapes were cut to these
  // corners.
  Point corners[] = {clip.low, {clip.high.x, clip.low.y}, clip.high, {clip.low.x, clip.high.y}};
  Vertex quad[4] = {v, v, v, v};
  for (int i = 0; i < 4; ++i) quad[i].at = corners[i];
  Add(quad[0], quad[1], quad[2], quad[3]);
}
