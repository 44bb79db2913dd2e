#include "engine/art/shapes.h"

#include <cairo.h>

#include <algorithm>
#include <map>
#include <sstream>

#include "engine/art/style.h"
#include "engine/base/log.h"

namespace Painters {

namespace {

struct Word {
  std::string text;
  ShapeKind kind;
  size_t shape;
};
struct Table {
  std::vector<Shape> shapes;
  std::vector<Word> words;

  Table() {
    std::istringstream lines(kShapeTable);
    for (std::string line; std::getline(lines, line);) {
      if (line[0] == '@') {
        shapes.emplace_back();
        AddWords(line.substr(1));
        continue;
      }
      std::istringstream fields(line);
      if (line[0] == '=') {
        AddLike(fields);
        continue;
      }
      Shape::Part part;
      fields >> part.material >> part.width;
      std::getline(fields, part.outline);
      shapes.back().parts.push_back(std::move(part));
    }
  }

  void AddLike(std::istringstream& fields) {
    std::string sign, word, from, to;
    float x = 0, y = 0, size = 1;
    fields >> sign >> word;
    if (!(fields >> x >> y >> size)) fields.clear();
    fields >> from >> to;
    const auto other = std::ranges::find(words, word, &Word::text);
    if (other == words.end()) return LogWarning("no shape is called " + word);
    for (Shape::Part part : std::vector(shapes.at(other->shape).parts)) {
      if (part.material == from) part.material = to;
      part.width *= size;
      part.box = {x + part.box.x * size, y + part.box.y * size, part.box.width * size,
                  part.box.height * size};
      shapes.back().parts.push_back(std::move(part));
    }
  }

  void AddWords(const std::string& line) {
    std::istringstream lists(line);
    int kind = ItemShape;
    for (std::string list; std::getline(lists, list, '|'); ++kind) {
      if (kind > MenuShape) shapes.back().disc = list;
      std::istringstream texts(list);
      for (std::string text; kind <= MenuShape && texts >> text;)
        words.push_back({text, ShapeKind(kind), shapes.size() - 1});
    }
  }
};

Shade ShadeOf(const std::string& material) {
  static const std::map<std::string, std::array<uint32_t, 3>> kMaterials{
      {"steel", {0xffffff, 0xaec6d6, 0x4a6076}},  {"gold", {0xfff3b4, 0xeaa92f, 0x874a0e}},
      {"red", {0xff9c78, 0xd2311f, 0x6a0e10}},    {"blue", {0xa9dcff, 0x2f7fcb, 0x123468}},
      {"ice", {0xffffff, 0x86dcff, 0x1f74bd}},    {"jade", {0xdcffcf, 0x45b36b, 0x0e5539}},
      {"purple", {0xf3c9ff, 0xa04bdc, 0x3f1570}}, {"wood", {0xdba468, 0x8f5429, 0x40200f}},
      {"paper", {0xfffbe8, 0xefd7a4, 0xa87a45}},  {"stone", {0xb9b3b8, 0x6a6470, 0x2b2733}},
      {"fire", {0xfff7b5, 0xff9d20, 0xc22d08}},   {"skin", {0xffeccf, 0xf0c294, 0xa8683c}},
      {"hair", {0x8a6a58, 0x3d2a22, 0x140b08}},   {"pink", {0xfff0f2, 0xff9dbb, 0xb23268}}};
  const auto& [light, middle, dark] = kMaterials.at(material);
  return {light, middle, 0.45f, dark, Shade::Aslant};
}

// What lies on the other parts and has no body of its own.
std::optional<Ink> InkOf(const std::string& material) {
  if (material == "shine") return Ink(0xffffff, 0.55f);
  if (material == "shade") return Ink(0x140818, 0.3f);
  if (material == "ink") return Ink(0x2a150d);
  return {};
}

}  // namespace

const Shape* FindShape(ShapeKind kind, std::string_view name) {
  static const Table table;
  for (; !name.empty(); name.remove_suffix(1)) {
    const Word* best = nullptr;
    for (const Word& word : table.words)
      if (word.kind == kind && name.ends_with(word.text) && (!best || word.text.size() > best->text.size()))
        best = &word;
    if (best) return &table.shapes[best->shape];
  }
  return nullptr;
}

void DrawShape(Brush& brush, const Shape& shape, const Rect& box) {
  constexpr Size kView{100, 100};
  constexpr Ink kLine = 0x1b0d07;
  cairo_t* cairo = brush.Cairo();
  brush.Enter().Move({box.x, box.y}).Scale(box.width / 100, box.height / 100, {});
  auto path = [&](const Shape::Part& part) -> Brush& {
    return brush.Path(part.outline.c_str(), kView, part.box);
  };

  // The outline of the whole, as a shadow and then as one dark line around it.
  cairo_save(cairo);
  cairo_rectangle(cairo, -10, -10, 125, 130);
  cairo_clip(cairo);
  cairo_push_group_with_content(cairo, CAIRO_CONTENT_ALPHA);
  for (const Shape::Part& part : shape.parts) {
    if (part.material == "shine" || part.material == "shade") continue;
    path(part).Draw(kLine, part.width + 7);
    if (!part.width) brush.Fill(kLine);
  }
  cairo_pattern_t* whole = cairo_pop_group(cairo);
  for (const auto& [ink, by] : {std::pair{Ink(0x000000, 0.3f), Point{3, 6}}, {kLine, {0, 0}}}) {
    cairo_set_source_rgba(cairo, ink.r, ink.g, ink.b, ink.a);
    brush.Enter().Move(by);
    cairo_mask(cairo, whole);
    brush.Leave();
  }
  cairo_pattern_destroy(whole);
  cairo_restore(cairo);

  cairo_set_fill_rule(cairo, CAIRO_FILL_RULE_EVEN_ODD);
  for (const Shape::Part& part : shape.parts) {
    path(part);
    if (auto ink = InkOf(part.material)) {
      part.width ? brush.Draw(*ink, part.width) : brush.Fill(*ink);
    } else if (part.width) {
      brush.Draw(kLine, part.width + 3).Edge(ShadeOf(part.material), part.width);
      if (part.width <= 5) continue;
      brush.Enter().Move({-part.width * 0.2f, -part.width * 0.2f});
      path(part).Draw({0xffffff, 0.45f}, part.width * 0.22f).Leave();
    } else {  // light on the edges that see it
      brush.Draw(kLine, 3.4f).Fill(ShadeOf(part.material)).Within();
      brush.Edge({{0xffffff, 0.85f}, {0x808080, 0.06f}, 0.5f, {0x000000, 0.5f}, Shade::Aslant}, 6).Leave();
    }
  }
  brush.Leave();
}

}  // namespace Painters
