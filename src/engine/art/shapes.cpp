/*
 * Finds a drawn shape for a word in a name and paints it with cairo. The shapes come from one text
 * table, read at the first search and then kept unchanged, so the pointers that FindShape returns
 * stay valid. FindVariety searches in the same way, but uses the characters in front of the found
 * word: they give up to two colours and a sign. DrawShape takes both results, puts the colours in
 * place of the shape's two main materials, and paints a common silhouette before the single parts.
 */
#include "engine/art/shapes.h"

#include <cairo.h>

#include <algorithm>
#include <map>
#include <sstream>

#include "engine/art/style.h"
#include "engine/base/log.h"
#include "engine/text/utf8.h"

namespace Painters {

namespace {

constexpr Ink kLine = 0x1b0d07;

// The colour of materials that lie flat on other parts; none for the others.
std::optional<Ink> InkOf(const std::string& material) {
  if (material == "shine") return Ink(0xffffff, 0.55f);
  if (material == "shade") return Ink(0x140818, 0.3f);
  if (material == "ink") return Ink(0x2a150d);
  // A material that gets no ink here needs an entry in ShadeOf, where an unknown one throws.
  return {};
}

// The shape is an index, since pointers into the vector would break while it grows. Several words
// can share one.
struct Word {
  std::string text;
  ShapeKind kind;
  size_t shape;
};
struct Table {
  std::vector<Shape> shapes;
  std::vector<Word> words;

  // A line with @ opens a shape, one with = copies the parts of an earlier shape, and any other
  // adds a part to the latest shape. So the table must begin with @, or shapes.back() has nothing
  // to refer to.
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
      fields >> part.material;
      // The prefixes are read in this order: "else keep gold" works, while "keep else gold" would
      // take else for the material.
      if (part.only_without_sign = part.material == "else"; part.only_without_sign) fields >> part.material;
      if (part.keeps_color = part.material == "keep"; part.keeps_color) fields >> part.material;
      if (part.material == "sign") {
        // With "sign gold 40 1 50 50" the part's own sign stays empty, and the variety's is
        // written there. One more field sets a fixed sign.
        fields >> part.material >> part.width >> part.letters >> part.middle.x >> part.middle.y >> part.sign;
      } else {
        fields >> part.width;
        std::getline(fields, part.outline);
      }
      shapes.back().parts.push_back(std::move(part));
    }
    std::ranges::for_each(shapes, &FindMaterials);
  }

  // The material with the largest total area becomes the body and the next one the trim. Steel
  // with 900, gold with 300 and red with 50 give steel and gold. With a single material the trim
  // stays empty.
  static void FindMaterials(Shape& shape) {
    std::map<std::string, float> areas;
    for (const Shape::Part& part : shape.parts)
      if (!part.letters && !part.keeps_color && !InkOf(part.material)) areas[part.material] += AreaOf(part);
    for (std::string* material : {&shape.body, &shape.trim}) {
      if (areas.empty()) return;
      const auto largest = std::ranges::max_element(areas, {}, [](const auto& area) { return area.second; });
      *material = largest->first;
      areas.erase(largest);
    }
  }

  // Roughly: that of its bounding box.
  static float AreaOf(const Shape::Part& part) {
    Rect box{100, 100, 0, 0};
    Point end;
    std::string numbers = part.outline;
    // Capital letters are path commands. As blanks they let the stream read plain pairs of
    // numbers.
    for (char& c : numbers)
      if (c >= 'A' && c <= 'Z') c = ' ';
    std::istringstream points(numbers);
    for (Point at; points >> at.x >> at.y;) {
      box.x = std::min(box.x, at.x), box.y = std::min(box.y, at.y);
      end.x = std::max(end.x, at.x), end.y = std::max(end.y, at.y);
    }
    const float width = end.x - box.x, height = end.y - box.y;
    // A box of 40 by 10 counts 400 when filled, but 200 as a line of width 4.
    return (part.width ? (width + height) * part.width : width * height) * part.box.width * part.box.height;
  }

  void AddLike(std::istringstream& fields) {
    std::string sign, word, from, to;
    float x = 0, y = 0, size = 1;
    fields >> sign >> word;
    // Position and size may be missing. The failed read must be cleared, or from and to would stay
    // empty.
    if (!(fields >> x >> y >> size)) fields.clear();
    fields >> from >> to;
    const auto other = std::ranges::find(words, word, &Word::text);
    if (other == words.end()) return LogWarning("no shape is called " + word);
    // Loops over a copy, since a shape may refer to itself, and push_back could then move the
    // parts during the loop.
    for (Shape::Part part : std::vector(shapes.at(other->shape).parts)) {
      if (part.letters && size != 1) continue;
      // A scaled copy loses its letters, so the parts that a sign would replace must stay.
      if (size != 1) part.only_without_sign = false;
      if (part.material == from) part.material = to;
      part.width *= size;
      // A part at 0 0 with scale 1, copied with "10 20 0.5", gets 10 20 and 0.5. Copied so again,
      // it gets 15 30 and 0.25.
      part.box = {x + part.box.x * size, y + part.box.y * size, part.box.width * size,
                  part.box.height * size};
      shapes.back().parts.push_back(std::move(part));
    }
  }

  void AddWords(const std::string& line) {
    std::istringstream lists(line);
    // Each list belongs to the next kind, and an empty one still counts: a||c leaves the second
    // kind without words.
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
  // Each colour name in kColours needs an entry above too, as at() throws.
  const auto& [light, middle, dark] = kMaterials.at(material);
  return {light, middle, 0.45f, dark, Shade::Aslant};
}

// Removes the shape's word, and all behind it, from `name`.
const Shape* TakeShape(ShapeKind kind, std::string_view& name) {
  static const Table table;
  // Shortens the name byte by byte, so the last word in it wins, and the longest of those that end
  // there. A whole UTF-8 word can't match in the middle of a character.
  for (; !name.empty(); name.remove_suffix(1)) {
    const Word* best = nullptr;
    for (const Word& word : table.words)
      if (word.kind == kind && name.ends_with(word.text) && (!best || word.text.size() > best->text.size()))
        best = &word;
    if (!best) continue;
    name.remove_suffix(best->text.size());
    return &table.shapes[best->shape];
  }
  return nullptr;
}

// Characters that stand for a material's colour. Others get one by their code.
constexpr std::pair<const char*, std::u32string_view> kColours[] = {
    {"red", U"赤朱红血战怒丹屠绛疗伤雀"},
    {"fire", U"火炎焰阳日曜橙烈虎"},
    {"gold", U"金黄皇帝齐尊财"},
    {"jade", U"青玉翠绿木草乐春"},
    {"blue", U"蓝海沧天水宇敖龙"},
    {"ice", U"冰雪霜月银白光星仙晶寒"},
    {"purple", U"紫雷魔魂霞思电"},
    {"stone", U"铁石玄地山古哀武"},
    {"hair", U"墨黑幽暗冥夜恐影"},
    {"pink", U"喜彩蝶花颜情缘桃"},
    {"wood", U"铜荒兽旧土"},
    {"paper", U"圣使纸云羽神"},
    {"steel", U"剑兵秘刀右"},
};
// Numbers and grades, which have colours already, and filler words.
constexpr std::u32string_view kPlain = U"之的一二三四五六七八九十阶级品大小中上下高低初真等个";
// Too common in names to tell items apart.
constexpr std::u32string_view kCommon = U"灵命勋魔宝召唤精华幻化纹剑神阵战残秘字诀骑";

bool Has(std::u32string_view chars, char32_t c) { return chars.find(c) != chars.npos; }

const char* ColourOf(char32_t c) {
  const auto named =
      std::ranges::find_if(kColours, [c](const auto& colour) { return Has(colour.second, c); });
  return named == std::end(kColours) ? nullptr : named->first;
}

// Writes the last characters, one below the other. A single one isn't one of kCommon, if possible.
void Write(Brush& brush, const Shape::Part& part, const std::string& sign) {
  std::u32string letters = ToChars(sign);
  while (part.letters == 1 && letters.size() > 1 && Has(kCommon, letters.back())) letters.pop_back();
  // With one letter 火灵 has become 火 above, as 灵 is common. With two, 青龙玉 becomes 龙玉 here.
  if (letters.size() > size_t(part.letters)) letters.erase(0, letters.size() - size_t(part.letters));
  // Two letters of size 20 around 50 stand at 40 and 60. DrawShape skips letters without any sign,
  // so size() - 1 can't wrap.
  const float size = part.width, first = part.middle.y - float(letters.size() - 1) * size / 2;
  const bool is_dark = part.material == "ink" || part.material == "red";
  for (size_t i = 0; i < letters.size(); ++i)
    brush
        .Letters(ToUtf8(letters.substr(i, 1)), Around({part.middle.x, first + float(i) * size}, size, size),
                 size, {"bold"})
        .Draw(is_dark ? Ink(0xfff6dc, 0.6f) : kLine, 5)
        .Fill(InkOf(part.material).value_or(is_dark ? Ink(0xb81c10) : Ink(0xfffbe8)));
}

}  // namespace

const Shape* FindShape(ShapeKind kind, std::string_view name) { return TakeShape(kind, name); }

Variety FindVariety(std::string_view name) {
  if (!TakeShape(ItemShape, name)) return {};
  constexpr char32_t kFirst = 0x4e00, kLast = 0x9fff;  // Chinese characters only
  std::u32string chars = ToChars(name);
  std::erase_if(chars, [](char32_t c) { return c < kFirst || c > kLast || Has(kPlain, c); });
  if (chars.empty()) return {};
  std::vector<std::string> colours;
  // Named colours come first and so decide the body: 丁冰 gives ice, then fire for 丁, whose code
  // 0x4e01 leaves 1 when divided by the 13 rows. A new row would shift the colours of such unnamed
  // characters.
  for (bool are_named : {true, false})
    for (char32_t c : chars) {
      const char* named = ColourOf(c);
      if (bool(named) != are_named) continue;
      const std::string colour = named ? named : kColours[c % std::size(kColours)].first;
      if (std::ranges::find(colours, colour) == colours.end()) colours.push_back(colour);
    }
  return {colours.front(), colours.size() > 1 ? colours.back() : "", ToUtf8(chars)};
}

void DrawShape(Brush& brush, const Shape& shape, const Rect& box, const Variety& variety) {
  constexpr Size kView{100, 100};
  cairo_t* cairo = brush.Cairo();
  brush.Save().Move({box.x, box.y}).Scale(box.width / 100, box.height / 100, {});
  std::vector<Shape::Part> parts;
  for (const Shape::Part& part : shape.parts) {
    // Without a sign, letters that have no text of their own are left out; with one, the parts it
    // replaces.
    if (variety.sign.empty() ? part.letters && part.sign.empty() : part.only_without_sign) continue;
    parts.push_back(part);
    if (std::string& material = parts.back().material;
        part.letters || part.keeps_color || variety.body.empty())
      continue;
    else if (material == shape.body)
      material = variety.body;
    else if (material == shape.trim && !variety.trim.empty())
      material = variety.trim;
  }
  auto path = [&](const Shape::Part& part) -> Brush& {
    return brush.Path(part.outline.c_str(), kView, part.box);
  };

  // The outline of the whole, as a shadow and then as one dark line around it.
  cairo_save(cairo);
  cairo_rectangle(cairo, -10, -10, 125, 130);
  cairo_clip(cairo);
  // Parts that overlap merge in the group, so the half-transparent shadow is even and no outline
  // crosses the shape. The mask adds the colour later.
  cairo_push_group_with_content(cairo, CAIRO_CONTENT_ALPHA);
  for (const Shape::Part& part : parts) {
    if (part.material == "shine" || part.material == "shade" || part.letters) continue;
    path(part).Draw(kLine, part.width + 7);
    if (!part.width) brush.Fill(kLine);
  }
  cairo_pattern_t* whole = cairo_pop_group(cairo);
  for (const auto& [ink, by] : {std::pair{Ink(0x000000, 0.3f), Point{3, 6}}, {kLine, {0, 0}}}) {
    cairo_set_source_rgba(cairo, ink.r, ink.g, ink.b, ink.a);
    brush.Save().Move(by);
    cairo_mask(cairo, whole);
    brush.Restore();
  }
  cairo_pattern_destroy(whole);
  cairo_restore(cairo);

  // An outline within another now cuts a hole.
  cairo_set_fill_rule(cairo, CAIRO_FILL_RULE_EVEN_ODD);
  for (const Shape::Part& part : parts) {
    if (part.letters) {
      Write(brush, part, part.sign.empty() ? variety.sign : part.sign);
      continue;
    }
    path(part);
    if (auto ink = InkOf(part.material)) {
      part.width ? brush.Draw(*ink, part.width) : brush.Fill(*ink);
    } else if (part.width) {
      brush.Draw(kLine, part.width + 3).Edge(ShadeOf(part.material), part.width);
      if (part.width <= 5) continue;
      // At width 10 the highlight is 2.2 wide and lies 2 to the left and 2 up.
      brush.Save().Move({-part.width * 0.2f, -part.width * 0.2f});
      path(part).Draw({0xffffff, 0.45f}, part.width * 0.22f).Restore();
    } else {  // light on its upper left edges
      // The clip keeps the light edge within the part, off the dark line around it.
      brush.Draw(kLine, 3.4f).Fill(ShadeOf(part.material)).Clip();
      brush.Edge({{0xffffff, 0.85f}, {0x808080, 0.06f}, 0.5f, {0x000000, 0.5f}, Shade::Aslant}, 6).Restore();
    }
  }
  brush.Restore();
}

}  // namespace Painters
