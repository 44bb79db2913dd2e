// Gives every part its size and place: first from left to right, then, when the lines of texts are known,
// from top to bottom.
#include <algorithm>
#include <cmath>
#include <map>

#include "tools/layouts/part.h"

// The widths of the client's font, in thousandths of its size, from the space on. Other characters are as
// wide as high.
constexpr int kWidths[] = {224, 323, 474, 555, 555, 921, 680, 278, 338, 338, 467, 555, 278, 347, 278, 392,
                           555, 555, 555, 555, 555, 555, 555, 555, 555, 555, 278, 278, 555, 555, 555, 474,
                           946, 608, 657, 638, 688, 589, 552, 689, 728, 293, 535, 646, 543, 812, 723, 742,
                           633, 742, 635, 596, 599, 721, 575, 878, 573, 531, 603, 338, 392, 338, 555, 559,
                           606, 563, 618, 510, 620, 554, 325, 564, 607, 275, 275, 552, 284, 926, 610, 606,
                           620, 620, 388, 468, 377, 607, 521, 802, 498, 521, 475, 338, 270, 338, 555};

float MeasureText(const std::string& text, float size) {
  int width = 0;
  for (uint8_t c : text)
    if (c >= 32 && c < 127)
      width += kWidths[c - 32];
    else if (c >= 0xc0)
      width += 1000;  // the first byte of a character
  return float(width) * size / 1000;
}

namespace Layouts {

float Part::LineHeight() const { return std::ceil(font * 1.2f); }

namespace {

bool IsAlong(Dir dir, Axis axis) { return dir != Stack && (dir == Row) == (axis == X); }

float Around(const Part& part, Axis axis) {
  return 2 * part.pad + (axis == X ? part.sides[0] + part.sides[1] : 0);
}

std::string Round(float number) { return std::to_string(int(std::ceil(number))); }

void Warn(Faults& warnings, const Part& part, const std::string& what) {
  warnings.push_back(std::to_string(part.line) + ": warning: " + what);
}

// The size that the part needs; none: it takes the free space.
std::optional<float> Natural(const Part& part, Axis axis) {
  if (part.given[axis]) return part.given[axis];
  if (part.IsText() && axis == X)
    return part.name.empty() ? std::optional(std::ceil(MeasureText(part.text, part.font))) : std::nullopt;
  if (part.IsText()) {
    const float width = part.name.empty() ? MeasureText(part.text, part.font) : 0;
    const float lines =
        part.lines ? float(part.lines) : std::ceil(width / std::max(part.size[X], 1.f) - 0.01f);
    return (part.LineHeight() + part.LineGap()) * std::max(lines, 1.f) - part.LineGap();
  }
  if (part.kind == "gap") return 0;
  if (part.kind != "holder") return {};
  const bool along = IsAlong(part.dir, axis);
  float size = 0;
  for (const Part& inner : part.parts) {
    if (inner.at) return {};  // fixed places are relative to the whole room
    auto natural = inner.fills && along ? std::nullopt : Natural(inner, axis);
    if (!natural) return {};
    size = along ? size + *natural : std::max(size, *natural);
  }
  return size + Around(part, axis) +
         (along ? part.gap * float(std::max<size_t>(part.parts.size(), 1) - 1) : 0);
}

// The size across the row or column: holders take all of it, and so do texts in width.
float Across(const Part& part, Axis axis, float room) {
  const bool stretches = part.IsHolder() || (part.IsText() && axis == X);
  return part.given[axis] ? part.given[axis] : stretches ? room : Natural(part, axis).value_or(room);
}

float Shift(Align align, float room) {
  return align == Middle ? std::floor(room / 2) : align == End ? room : 0;
}

// The default alignment across the row or column.
Align Usual(const Part& holder, const Part& part) {
  if (holder.dir != Column) return Middle;
  return part.kind == "btn" || part.kind == "img9" || part.kind == "prog9" ? Middle : Start;
}

void Place(Part& part, Axis axis, Faults& warnings) {
  const char* more = axis == X ? " too wide" : " too high";
  const bool along = IsAlong(part.dir, axis);
  const float from = part.place[axis] + part.pad + (axis == X ? part.sides[0] : 0),
              room = part.size[axis] - Around(part, axis);
  float left = room + (along ? part.gap : 0);
  std::vector<Part*> greedy;
  for (Part& inner : part.parts) {
    auto size = !along ? Across(inner, axis, room) : inner.fills ? std::nullopt : Natural(inner, axis);
    if (!size) greedy.push_back(&inner);
    inner.size[axis] = size.value_or(0);
    if (!along && inner.size[axis] > room + 0.5f)
      Warn(warnings, inner, Round(inner.size[axis] - room) + more);
    left -= inner.size[axis] + part.gap;
  }
  if (along && left < -0.5f && !part.parts.empty()) {
    const Part& largest =
        *std::ranges::max_element(part.parts, {}, [=](const Part& inner) { return inner.size[axis]; });
    const char* what = axis == X ? "the widest in a row that is " : "the highest in a column that is ";
    Warn(warnings, largest, what + Round(-left) + more);
  }
  for (Part* inner : greedy) inner->size[axis] = std::max(0.f, std::floor(left / float(greedy.size())));

  float at = from + (greedy.empty() ? Shift(part.align[axis], left) : 0);
  for (Part& inner : part.parts) {
    const Align wanted = inner.IsHolder() ? None : inner.align[axis];  // a holder's is for its parts
    const Align align = wanted ? wanted : part.align[axis] ? part.align[axis] : Usual(part, inner);
    if (inner.IsText() && !along) inner.align[axis] = align;
    if (inner.kind == "cell")
      inner.place[axis] = 0;
    else if (along)
      inner.place[axis] = std::exchange(at, at + inner.size[axis] + part.gap);
    else if (!inner.at)
      inner.place[axis] = from + Shift(align, room - inner.size[axis]);
    else
      inner.place[axis] = from + (axis == X ? (*inner.at)[X] : room - (*inner.at)[Y]) - inner.size[axis] / 2;
    Place(inner, axis, warnings);
  }
}

// --- warnings ---

// Marks such as {color;48eb00;3/5} show their last field.
std::string Visible(const Part& part) {
  std::string text = part.text;
  for (size_t open; part.kind == "rich" && (open = text.find('{')) != text.npos;) {
    const size_t close = text.find('}', open);
    if (close == text.npos) break;
    const size_t last = text.rfind(';', close);
    text = text.substr(0, open) + text.substr(last + 1, close - last - 1) + text.substr(close + 1);
  }
  return text;
}

void CheckText(const Part& part, Faults& warnings) {
  const float width = MeasureText(Visible(part), part.font),
              room = part.size[X] - (part.kind == "btn" ? 16 : 0);
  const float lines =
      std::floor((part.size[Y] + part.LineGap()) / (part.LineHeight() + part.LineGap()) + 0.01f);
  if (width > room * std::max(lines, 1.f) + 0.5f)
    Warn(warnings, part, "\"" + part.text + "\" is " + Round(width) + " wide and has " + Round(room));
}

struct Box {
  const Part* part;
  float x, y, right, bottom;
  bool has_name;  // the code may hide it, or its holder

  // Whether it covers more than that share of the other box's width and height.
  bool Covers(const Box& other, float share) const {
    const float across = std::min(right, other.right) - std::max(x, other.x);
    const float down = std::min(bottom, other.bottom) - std::max(y, other.y);
    return across > (other.right - other.x) * share && down > (other.bottom - other.y) * share;
  }
};
Box BoxOf(const Part& part, bool has_name) {
  const auto& [x, y] = part.place;
  return {&part, x, y, x + part.size[X], y + part.size[Y], has_name || !part.name.empty()};
}

// Adds the boxes of all that the player has to read or to press; of a text only its letters.
void AddImportant(const Part& part, bool has_name, std::vector<Box>& boxes) {
  Box box = BoxOf(part, has_name);
  for (const Part& inner : part.parts) AddImportant(inner, box.has_name, boxes);
  if (part.IsHolder() || part.kind == "img9" || part.kind == "prog9" || part.kind == "gap") return;
  if (part.IsText() && part.size[Y] < 2 * part.LineHeight()) {
    const float width = std::min(MeasureText(Visible(part), part.font), part.size[X]);
    box.x += Shift(part.align[X], part.size[X] - width);
    box.right = box.x + width;
  }
  boxes.push_back(box);
}

void CheckStack(const Part& part, Faults& warnings) {
  std::vector<Box> below;
  for (const Part& inner : part.parts) {
    std::vector<Box> boxes;
    AddImportant(inner, false, boxes);
    for (const Box& other : below) {
      auto is_fault = [&](const Box& box) {
        return box.Covers(other, 0) && !(box.has_name && other.has_name);
      };
      const Box picture = BoxOf(inner, false);  // edges and lines may cross a text
      const bool is_picture = inner.kind == "img9" || !inner.ground.empty();
      if (std::any_of(boxes.begin(), boxes.end(), is_fault) ||
          (is_picture && !picture.has_name && picture.Covers(other, 0.5f)))
        Warn(warnings, inner, "it covers what line " + std::to_string(other.part->line) + " says");
    }
    below.insert(below.end(), boxes.begin(), boxes.end());
  }
}

// `names`: their lines. Each cell has names of its own, and several places may share a cell.
void Check(const Part& part, std::map<std::string, int>& names, Faults& warnings) {
  const bool is_cell = part.kind == "cell";
  if (!part.name.empty())
    if (auto [other, is_new] = names.emplace(part.name, part.line);
        !is_new && !(is_cell && other->second == part.line))
      Warn(warnings, part, "there is another " + part.name);
  if (!part.text.empty()) CheckText(part, warnings);
  if (part.dir == Stack) CheckStack(part, warnings);
  std::map<std::string, int> own;
  for (const Part& inner : part.parts) Check(inner, is_cell ? own : names, warnings);
}

}  // namespace

void Arrange(Part& part, Faults& warnings) {
  part.size = part.given;
  Place(part, X, warnings);
  Place(part, Y, warnings);
  std::map<std::string, int> names;
  Check(part, names, warnings);
}

}  // namespace Layouts
