// Reads layouts in their short form.
#include <algorithm>
#include <cctype>
#include <set>

#include "tools/layouts/part.h"

namespace Layouts {

namespace {

// Turns the text of layouts into trees of parts in which the shorthands are spelled out. Split
// cuts the source into lines of words, and Reader goes through them once: deeper indentation puts
// a line inside the one above it. A part begins as a copy of its entry here, which the words of
// its line then change. Once its inner parts are read, grids, prices, underlined headings and
// tables are rebuilt from plain rows, columns, texts and pictures. Errors gather in the caller's
// list while reading goes on, so one run can show several.
const std::map<std::string, Part> kKinds = {
    {"row", {.kind = "holder", .dir = Row}},
    {"column", {.kind = "holder"}},
    {"stack", {.kind = "holder", .dir = Stack}},
    {"grid", {.kind = "holder"}},
    {"panel", {.kind = "holder", .ground = "common_panel2/panel", .pad = 16}},
    {"card", {.kind = "holder", .ground = "common_panel2/ty_card", .pad = 16}},
    {"stage", {.kind = "holder", .ground = "common_panel2/ty_stage", .pad = 16}},
    {"sky", {.kind = "holder", .ground = "common_panel2/ty_sky", .pad = 16}},
    {"entry", {.kind = "holder", .ground = "common_panel2/row", .dir = Row, .pad = 8}},
    {"chip", {.kind = "holder", .given = {0, 28}, .ground = "common_panel2/ty_pill", .dir = Row, .pad = 1}},
    {"cell", {.kind = "cell"}},
    {"table", {.kind = "table", .gap = 12}},
    {"text", {.kind = "text"}},
    {"rich", {.kind = "rich"}},
    {"heading", {.kind = "text", .font = 22, .color = "f0d196", .has_line = true}},
    {"note", {.kind = "text", .font = 18, .color = "bda98a"}},
    {"btn", {.kind = "btn", .given = {160, 50}, .look = "usual"}},
    {"toggle", {.kind = "toggle", .given = {132, 50}, .picture = "common_btn/ty_btn_yq3"}},
    {"close",
     {.kind = "btn", .given = {46, 46}, .picture = "common_btn/ty_close", .name = "btn_close_window"}},
    {"img", {.kind = "img9"}},
    {"line", {.kind = "img9", .given = {0, 3}, .picture = "common1/ty_fgx"}},
    {"point", {.kind = "img9", .given = {14, 14}, .picture = "common1/ty_dian"}},
    {"ph", {.kind = "ph"}},
    {"item", {.kind = "ph", .given = {80, 80}, .look = "item"}},
    {"items", {.kind = "ph", .given = {0, 80}, .look = "item"}},
    {"cost", {.kind = "ph", .given = {0, 80}, .look = "item"}},
    {"bar", {.kind = "prog9", .given = {0, 20}, .look = "gold"}},
    {"edit", {.kind = "edit", .given = {0, 40}, .picture = "common_panel2/hy_frame_input"}},
    {"check", {.kind = "check", .given = {26, 26}}},
    {"slider", {.kind = "slider", .given = {300, 34}}},
    {"scroll", {.kind = "scroll"}},
    {"list", {.kind = "list"}},
    {"gap", {.kind = "gap"}},
};

// The kind of a part, by the prefix of its name.
const std::pair<const char*, const char*> kPrefixes[] = {
    {"lab", "text"},   {"lbl", "text"},    {"txt", "text"},      {"rich", "rich"},     {"btn", "btn"},
    {"img", "img"},    {"ph", "ph"},       {"bar", "bar"},       {"prog", "bar"},      {"edit", "edit"},
    {"input", "edit"}, {"check", "check"}, {"toggle", "toggle"}, {"slider", "slider"}, {"scroll", "scroll"},
    {"list", "list"},  {"grp", "column"},  {"layer", "column"},  {"layout", "column"},
};

// A part that has a look, such as a bar, keeps the word itself and not this value, because its
// picture is named by it: "bar red" is drawn with common_bar/prog_red.
const std::map<std::string, std::string> kColors = {
    {"gold", "e5c685"}, {"title", "ffdc3b"}, {"white", "ffffff"},  {"dim", "bda98a"},    {"green", "48eb00"},
    {"red", "ee1212"},  {"blue", "53a8ff"},  {"purple", "f000ff"}, {"orange", "ff8a00"},
};

const std::map<std::string, std::pair<Axis, Align>> kAligns = {
    {"left", {X, Start}}, {"center", {X, Middle}}, {"right", {X, End}},
    {"top", {Y, Start}},  {"middle", {Y, Middle}}, {"bottom", {Y, End}},
};

struct Page {
  float x, y, width, height;
  float head_x, head_y;  // where the head of its window begins, from the upper left corner
};
// The entry without a name serves a page whose window is not given or not known. head_y counts
// upwards from the top of the page: 47 over a height of 592 is 639 from its bottom.
const std::map<std::string, Page> kPages = {
    {"", {64, 64, 992, 592, 11, 47}},     {"act", {272, 64, 824, 592, -157, 47}},
    {"act4", {84, 64, 992, 592, 11, 47}}, {"act5", {144, 80, 912, 544, 11, 71}},
    {"tabs", {72, 72, 976, 536, 3, 95}},  {"tabs4", {92, 72, 976, 536, 3, 95}}};

// The kind that belongs to the name's prefix; null if there is none.
const char* FindPrefix(const std::string& name) {
  // The first match wins. No prefix here begins another one; if a new one does, the longer has to
  // stand first.
  for (auto [prefix, kind] : kPrefixes)
    if (name.starts_with(prefix)) return kind;
  return nullptr;
}

struct Line {
  int number = 0;
  size_t indent = 0;
  std::vector<std::string> words;  // a text keeps its first quote
};

// Empty lines and comments are counted but left out, so the numbers in faults agree with an editor
// and each line returned has at least one word. For example, two spaces and then: btn btnGo "Go"
// -- x, give the indent 2 and the words btn, btnGo and "Go, the last with its first quote, which
// marks it as a text.
std::vector<Line> Split(const std::string& source) {
  std::vector<Line> lines;
  Line line;
  for (size_t at = 0; at < source.size(); ++at) {
    const size_t end = std::min(source.find('\n', at), source.size());
    line = {line.number + 1};
    line.indent = source.find_first_not_of(' ', at) - at;
    while ((at = source.find_first_not_of(" \r", at)) < end && source.compare(at, 2, "--") != 0) {
      const char close = source[at] == '"' ? '"' : ' ';
      const size_t stop = std::min(source.find(close, at + 1), end);
      line.words.push_back(source.substr(at, stop - at));
      // Skips the closing quote. A text without one ends with its line; then this goes past the
      // end, which stops the loop, and the position is set back below.
      at = stop + (close == '"');
    }
    if (!line.words.empty()) lines.push_back(line);
    at = end;
  }
  return lines;
}

// Digits only: a sign, a fraction or an empty word is no number. The cast is needed because
// isdigit is undefined for negative chars, which the bytes of Chinese texts can be.
bool IsNumber(const std::string& word) {
  return !word.empty() &&
         std::all_of(word.begin(), word.end(), [](char c) { return std::isdigit(uint8_t(c)); });
}

// "200x80", or with another sign between.
std::optional<std::array<float, 2>> ReadPair(const std::string& word, char sign) {
  const size_t middle = word.find(sign);
  // Both sides need digits, so "x3" is no size and is left to mean three copies.
  if (middle == word.npos || !IsNumber(word.substr(0, middle)) || !IsNumber(word.substr(middle + 1)))
    return {};
  return std::array{std::stof(word), std::stof(word.substr(middle + 1))};
}

// Replaces # by the number: "labLv#" in the third copy is "labLv3".
void Number(Part& part, int number) {
  // Only the first # of each field is replaced. Inner copies are numbered before the outer ones,
  // so in "lab#_#" the first # is the number of the inner copy and the second that of the outer.
  for (std::string* text : {&part.name, &part.text, &part.picture})
    if (size_t mark = text->find('#'); mark != text->npos) text->replace(mark, 1, std::to_string(number));
  for (Part& inner : part.parts) Number(inner, number);
}

class Reader {
 public:
  Reader(const std::string& source, Faults& errors) : lines_(Split(source)), errors_(errors) {}

  std::vector<Layout> ReadAll() {
    std::vector<Layout> layouts;
    while (at_ < lines_.size()) layouts.push_back(ReadLayout());
    return layouts;
  }

 private:
  // Doesn't stop the reading: a broken part goes on through the later steps with the values it
  // has, so these must cope with it. ConvertLayout drops the result if there is any error.
  void Error(const Line& line, const std::string& what) {
    errors_.push_back(std::to_string(line.number) + ": error: " + what);
  }

  Layout ReadLayout() {
    const Line& line = lines_[at_++];
    // 0 stands for a missing number and is reported below, so no layout can have the number 0.
    Layout layout{IsNumber(line.words[0]) ? std::stoi(line.words[0]) : 0};
    Part& part = layout.part = kKinds.at("column");
    part.line = line.number;
    part.name = "layer_root";
    size_t word = 2;
    const std::string kind = line.words.size() > 1 ? line.words[1] : "";
    const bool is_page = kind == "page";
    // Skips one more word only if it named a window; otherwise ReadWord still has to read it, as
    // with a size right after "page".
    if (is_page) word += ReadPage(layout, line.words.size() > 2 ? line.words[2] : "");
    if (!layout.number || (!is_page && kind != "window" && kind != "box"))
      Error(line, "a layout begins with its number and one of page, window, box");
    while (word < line.words.size()) ReadWord(part, line, word, Stack);
    // The outermost part has no holder to be placed in, so its "at" becomes the corner in the
    // window.
    if (part.at) layout.corner = *std::exchange(part.at, {});
    if (!part.given[X] || !part.given[Y]) Error(line, "it needs a size, such as 480x320");
    part.parts = ReadParts(line.indent, part.dir);
    // Below 0 means that the page's line gave no padding. This must wait for the inner parts: if
    // one of them has a background, the page gets none of its own, else 16.
    if (part.pad < 0) part.pad = HasGround(part) ? 0 : 16;
    if (kind == "window") part = Frame(std::move(part));
    if (kind == "box") Cover(part);
    if (is_page) part = Headed(std::move(part));
    return layout;
  }

  // Makes the panels of a box opaque: the scene lies right below, and must not show through its texts.
  static void Cover(Part& part) {
    if (part.ground == "common_panel2/panel") part.ground = "common_panel2/panel_cover";
    // Goes down only until the first background on each branch, so a panel inside a card keeps its
    // picture.
    if (part.ground.empty()) std::ranges::for_each(part.parts, &Cover);
  }

  // Moves the page's power into the head of its window, or else the button of its rules.
  static Part Headed(Part page) {
    std::optional<Part> head = Take(page, "phPower");
    const bool is_power = bool(head);
    if (!head) head = Take(page, "btnHelp");
    if (!head) return page;
    if (!is_power) {
      head->given = {80, 36};
      head->picture = "common_btn/ty_rules";
      head->text.clear();
    }
    // Cuts "page" off the look to get the key back, so the look must be as ReadPage made it. That
    // is why ReadWord lets no color word replace a look that begins with "page".
    const Page& place = kPages.at(page.look.substr(4));
    Part all = kKinds.at("stack");
    all.line = page.line;
    // The stack takes over the name, look and size. The page stays in it as a holder without a
    // name, for which no node is written, so its parts come under the stack's node.
    all.name = std::exchange(page.name, "");
    all.look = std::exchange(page.look, "");
    all.given = std::exchange(page.given, {});
    // For a plain page of 992x592, the button gets 11 + 40 = 51 and 592 + 47 = 639, and the power
    // 154 and 648.
    head->at = {place.head_x + (is_power ? 143 : head->given[X] / 2),
                all.given[Y] + place.head_y + (is_power ? 9 : 0)};
    all.parts = {std::move(page), std::move(*head)};
    return all;
  }

  // Takes the part with that name out of its row or column; none if it isn't there.
  static std::optional<Part> Take(Part& from, const std::string& name) {
    for (auto part = from.parts.begin(); part != from.parts.end(); ++part) {
      std::optional<Part> found;
      if (part->name == name) {
        found = std::move(*part);
        from.parts.erase(part);
      } else if (part->kind != "cell") {
        // Cells are not searched. After an erase the iterator is no longer valid, so the loop has
        // to be left at once, as it is when something was found.
        found = Take(*part, name);
        // A holder that has lost its last part goes too, or it would still take up a gap in its
        // row or column.
        if (found && part->IsHolder() && part->parts.empty()) from.parts.erase(part);
      }
      if (found) return found;
    }
    return {};
  }

  // True if the word is the kind of window that the page is for.
  static bool ReadPage(Layout& layout, const std::string& window) {
    const auto found = kPages.find(window);
    const auto& [name, page] = *(found == kPages.end() ? kPages.find("") : found);
    layout.corner = {page.x, page.y};
    layout.part.look = "page" + name;
    layout.part.given = {page.width, page.height};
    // A mark for "not given", which ReadLayout resolves. A "pad" in the line comes later and
    // replaces it.
    layout.part.pad = -1;
    return !name.empty();
  }

  static bool HasGround(const Part& part) {
    return !part.ground.empty() || std::any_of(part.parts.begin(), part.parts.end(), HasGround);
  }

  // The frame of a window that stands by itself.
  static Part Frame(Part content) {
    auto kind = [&](const char* name) {
      Part part = kKinds.at(name);
      part.line = content.line;
      return part;
    };
    Part window = kind("stack"), frame = kind("img"), close = kind("close"), inner = kind("column");
    window.name = std::exchange(content.name, "");
    window.given = std::exchange(content.given, {});
    frame.picture = "common_panel2/win_bg";
    inner.pad = 24;
    if (!content.text.empty()) {
      Part title = kind("img"), edge = kind("gap");  // of the frame's head
      // The text's width at size 1, scaled to the picture's height of 40: a width of 3.5 gives
      // 140x40. The text must be measured before the next line but one takes it away.
      title.given = {40 * MeasureText(content.text, 1), 40};
      title.picture = "ui_title/" + std::exchange(content.text, "");
      edge.given[Y] = 3;
      inner.parts = {title, edge};
    }
    content.fills = true;
    inner.parts.push_back(std::move(content));
    close.at = {window.given[X] - 11, window.given[Y] - 11};
    window.parts = {frame, inner, close};
    return window;
  }

  // Takes the lines that are indented deeper than `indent`, by however much, and leaves at_ at the
  // first that is not. The call for each line's own inner parts moves at_ on as well.
  std::vector<Part> ReadParts(size_t indent, Dir dir) {
    std::vector<Part> parts;
    while (at_ < lines_.size() && lines_[at_].indent > indent) {
      const Line& line = lines_[at_++];
      int times = 1;
      Part part = ReadPart(line, line.words[0] == "cell" ? Column : dir, times);
      // Holds for all that is inside the cell or table, however deep, and is put back afterwards.
      // NameButton asks for it, so it must be set before the inner parts are read.
      const bool was_in_cell =
          std::exchange(in_cell_, in_cell_ || part.kind == "cell" || part.kind == "table");
      part.parts = ReadParts(line.indent, part.IsHolder() ? part.dir : Stack);
      if (part.kind == "prog9")
        for (Part& text : part.parts) {
          // insert keeps a bold or outline that the line itself has set.
          text.fields.insert({{"bold", "1"}, {"outline", "1"}});
          if (text.color == Part().color) text.color = kColors.at("white");
        }
      in_cell_ = was_in_cell;
      // Only a grid still has a count here, as ReadPart turns that of items and cost into a width.
      // A count of 0 skips this, so Grid doesn't divide by zero.
      if (part.count) part = Grid(std::move(part));
      KeepTextsAway(part);
      if (line.words[0] == "cost") part = Priced(std::move(part), dir == Row);
      if (part.has_line) part = Underlined(std::move(part));
      if (part.kind == "table") part = Table(std::move(part), line);
      // "x0" leaves the part out. A part that stands once keeps its #, so that a copied holder
      // around it can fill it in.
      for (int i = 1; i <= times; ++i) {
        parts.push_back(part);
        if (times > 1) Number(parts.back(), i);
      }
    }
    return parts;
  }

  // In an entry, items and buttons may be near the edge, but texts get more padding.
  static void KeepTextsAway(Part& part) {
    // An entry is known by its background and padding together, so one with a padding of its own
    // is left as it is. With a text first and a button last, the sides become 8 and 0.
    const Part& entry = kKinds.at("entry");
    if (part.ground != entry.ground || part.pad != entry.pad) return;
    for (const Align side : {Start, End}) part.sides[side == End] = HasTextAt(part, side) ? entry.pad : 0;
  }
  static bool HasTextAt(const Part& part, Align side) {
    auto reads = [side](const Part& inner) {
      if (inner.align[X] == Middle) return false;
      return inner.IsText() || (inner.ground.empty() && inner.IsHolder() && HasTextAt(inner, side));
    };
    if (part.align[X] == Middle) return false;
    // In a row only the outermost part on that side counts; in a column or stack any part can
    // touch the edge. The test for no parts also guards front and back.
    if (part.dir != Row || part.parts.empty()) return std::ranges::any_of(part.parts, reads);
    return reads(side == Start ? part.parts.front() : part.parts.back());
  }

  static Part Underlined(Part text) {
    Part both = kKinds.at("column"), words = kKinds.at("row"), stud = kKinds.at("point"),
         line = kKinds.at("line");
    both.line = words.line = stud.line = line.line = text.line;
    line.picture = "common1/ty_underline";
    both.gap = 4;
    // The column now stands in the text's place, so the free space and the size must pass to it.
    both.fills = std::exchange(text.fills, false);
    both.given = std::exchange(text.given, {});
    text.fields.emplace("bold", "1");
    words.parts = {stud, std::move(text)};
    both.parts = {std::move(words), line};
    return both;
  }

  // The cells of a price, and beside them its name with the count, and the link to ways to get it.
  static Part Priced(Part cells, bool is_in_row) {
    Part both = kKinds.at("row"), words = kKinds.at("column"), price = kKinds.at("rich"), way = price;
    both.line = words.line = price.line = way.line = cells.line;
    both.fills = is_in_row;
    words.fills = true;
    both.gap = 12;
    both.given[Y] = cells.given[Y];
    words.gap = 3;
    price.name = "richCost";
    price.text = "玄铁精魄 12/8";
    price.lines = 2;
    way.name = "richWay";
    way.text = "{wordcolor;48eb00;获取途径>>}";
    way.font = 18;
    // A text with a name is a sample by default. The price stays one, but the link has to be
    // written as real text.
    way.sample = false;
    words.parts = {price, way};
    both.parts = {std::move(cells), words};
    return both;
  }

  // A row of headings over a list. The parts under a heading are in each entry, in a row as wide as the
  // heading.
  Part Table(Part table, const Line& line) {
    auto kind = [&](const char* name) {
      Part part = kKinds.at(name);
      part.line = table.line;
      return part;
    };
    Part all = kind("column"), headings = kind("row"), list = kind("ph"), cell = kind("cell");
    const Part entry = kind("entry");
    // A bare number is a height in a column but a width in a row, so "table 56" gives 0x56 or
    // 56x0. The larger one is right in both cases.
    const float height = std::max(table.given[X], table.given[Y]);
    if (table.name.empty() || !height)
      Error(line, "a table needs the name of its list and the height of an entry");
    headings.given[Y] = table.LineHeight() + 2 * entry.pad;
    headings.pad = cell.pad = entry.pad;
    headings.gap = cell.gap = table.gap;
    cell.name = "phCell";
    cell.given[Y] = height;
    cell.ground = entry.ground;
    cell.dir = Row;
    for (Part& heading : table.parts) {
      if (heading.kind != "text") Error(line, "in a table stand headings, and under them what belongs there");
      Part place = kind("row");
      place.given[X] = heading.given[X];
      // A heading without a width and the place under it both take free space. With the same
      // padding and gap in headings and cell, the columns line up.
      place.fills = heading.fills = !heading.given[X];
      place.align = {heading.align[X], Middle};
      place.parts = std::exchange(heading.parts, {});
      for (Part& inner : place.parts)
        if (inner.IsText() && !inner.align[X]) inner.align[X] = heading.align[X];
      cell.parts.push_back(std::move(place));
      heading.color = kColors.at("dim");
      headings.parts.push_back(std::move(heading));
    }
    KeepTextsAway(cell);
    // Must follow the loop, since the sides depend on what the cell holds. The headings then move
    // in as far as the entries do.
    headings.sides = cell.sides;
    list.name = table.name;
    list.parts = {std::move(cell)};
    all.fills = true;
    all.gap = 0;
    all.parts = {std::move(headings), std::move(list)};
    return all;
  }

  static Part Grid(Part grid) {
    Part row = kKinds.at("row");
    row.gap = grid.gap;
    row.line = grid.line;
    std::vector<Part> rows;
    while (grid.parts.size() % size_t(grid.count)) grid.parts.push_back(kKinds.at("gap"));
    // Five parts in three columns got one gap above and make two rows of three. All of them fill,
    // so the gap keeps the last row's columns as wide as the others.
    for (size_t i = 0; i < grid.parts.size(); ++i) {
      if (i % size_t(grid.count) == 0) rows.push_back(row);
      rows.back().parts.push_back(std::move(grid.parts[i]));
      rows.back().parts.back().fills = true;
    }
    grid.parts = std::move(rows);
    return grid;
  }

  Part ReadPart(const Line& line, Dir dir, int& times) {
    const std::string& first = line.words[0];
    Part part;
    size_t word = 1;
    // Stays at word 0, so that ReadWord takes the text itself. Otherwise a kind is tried before a
    // prefix: "btn" is a kind, "btnGo" a name that implies it.
    if (first[0] == '"') {
      part = kKinds.at("text");
      word = 0;
    } else if (auto kind = kKinds.find(first); kind != kKinds.end()) {
      part = kind->second;
    } else if (const char* known = FindPrefix(first)) {
      part = kKinds.at(known);
      part.name = first;
    } else {
      Error(line, "what is '" + first + "'? Say its kind first, such as text or img");
    }
    part.line = line.number;
    if (!part.IsHolder()) part.dir = Stack;  // its inner parts lie over it
    if (first == "grid" || first == "items" || first == "cost") {
      if (word < line.words.size() && IsNumber(line.words[word]))
        part.count = std::stoi(line.words[word++]);
      else
        Error(line, "how many?");
      // Items are 80 wide with 10 between them: three take 3 * 90 - 10 = 260. Clearing the count
      // keeps ReadParts from making a grid, and a size later in the line still replaces this
      // width.
      if (first != "grid") part.given[X] = std::exchange(part.count, 0) * 90.f - 10;
    }
    while (word < line.words.size()) ReadWord(part, line, word, dir, &times);
    // Has to follow the words, as the picture depends on the name, size and look that they set.
    if (part.kind == "btn" && part.picture.empty()) NameButton(part);
    if (part.kind == "img9" && (part.picture.empty() || !part.given[Y]))
      Error(line, "a picture needs a path and a size");
    return part;
  }

  // The main button of a page is called btnDo, and glows.
  void NameButton(Part& part) const {
    const bool is_low = part.given[Y] < 44;
    // A look given in the line stays. For example, "btnGo small" is 88x38 and so low: it becomes
    // gold with font 20 and the picture common_btn/btn_gold_88x38. A btnDo of the default 160x50
    // outside cells becomes main with font 24, and its picture has no size in its name.
    if (part.look == "usual") part.look = part.name == "btnDo" && !is_low && !in_cell_ ? "main" : "gold";
    if (part.font == kKinds.at("btn").font)
      part.font = is_low ? 20 : part.look != "main" ? 22 : part.given[Y] < 60 ? 24 : 28;
    part.picture = "common_btn/btn_" + part.look;
    if (part.given != kKinds.at("btn").given)
      part.picture += "_" + std::to_string(int(part.given[X])) + "x" + std::to_string(int(part.given[Y]));
  }

  // One word, with the number that belongs to it.
  void ReadWord(Part& part, const Line& line, size_t& at, Dir dir, int* times = nullptr) {
    const std::string& word = line.words[at++];
    // A quote after = belongs to a field's value and is fine. The search begins at 1 to pass over
    // the first quote of a text.
    if (word.find('"', 1) < word.find('='))
      return Error(line, "a space is missing before the text in " + word);
    // Empty at the end of the line, so a missing number or place becomes an error instead of a
    // read past the words.
    const std::string next = at < line.words.size() ? line.words[at] : "";
    const std::map<std::string, float*> numbers = {
        {"gap", &part.gap}, {"pad", &part.pad}, {"font", &part.font}};
    if (word[0] == '"') {
      part.text = word.substr(1);
    } else if (auto size = ReadPair(word, 'x')) {
      part.given = *size;
    } else if (IsNumber(word)) {
      part.given[dir == Column ? Y : X] = std::stof(word);
    } else if (word == "*") {
      part.fills = true;
    } else if (word == "at") {
      if (!(part.at = ReadPair(next, ','))) Error(line, "at what place? Such as: at 100,20");
      ++at;
    } else if (auto number = numbers.find(word); number != numbers.end() || word == "lines") {
      if (!IsNumber(next)) return Error(line, word + " needs a number");
      ++at;
      if (word == "lines")
        part.lines = std::stoi(next);
      else
        *number->second = std::stof(next);
    } else if (times && word[0] == 'x' && IsNumber(word.substr(1))) {
      *times = std::stoi(word.substr(1));
    } else if (auto align = kAligns.find(word); align != kAligns.end()) {
      part.align[align->second.first] = align->second.second;
    } else if (auto color = kColors.find(word);
               color != kColors.end() && !part.look.empty() && !part.look.starts_with("page")) {
      part.look = word;
    } else if (color != kColors.end()) {
      part.color = color->second;
    } else if (word[0] == '#' && word.size() == 7) {
      part.color = word.substr(1);
    } else if (word == "sample" || word == "fixed") {
      part.sample = word == "sample";
    } else if (word == "main" && part.kind == "btn") {
      part.look = word;
    } else if (word == "small") {
      part.given = {88, 38};
    } else if (const size_t equals = word.find('='); equals != word.npos) {
      part.fields[word.substr(0, equals)] = word.substr(equals + 1);
    } else if (word.find('/') != word.npos) {
      part.picture = word;
    } else if (auto kind = kKinds.find(word);
               part.IsHolder() && kind != kKinds.end() && kind->second.IsHolder()) {
      // A kind with a background changes the direction only if its own is not Column: "row panel"
      // stays a row and gets the panel's picture and padding of 16. A "pad" has to come after such
      // a word, which sets it anew.
      if (kind->second.ground.empty() || kind->second.dir != Column) part.dir = kind->second.dir;
      if (!kind->second.ground.empty()) part.ground = kind->second.ground, part.pad = kind->second.pad;
    } else if (word == "name") {
      part.name = next;
      ++at;
    } else if (FindPrefix(word) || word.find_first_of("ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789_") != word.npos) {
      // A name needs a known prefix, a capital, a digit or an underscore. So a misspelt plain word
      // is reported and not taken for a name; "name" before it allows any word.
      part.name = word;
    } else {
      Error(line, "there is no word '" + word + "'");
    }
  }

  // Must not change while reading, since the nested calls hold references to its lines.
  const std::vector<Line> lines_;
  size_t at_ = 0;
  bool in_cell_ = false;
  Faults& errors_;
};

}  // namespace

// The result is fit for Arrange only if no error was added.
std::vector<Layout> Read(const std::string& source, Faults& errors) {
  return Reader(source, errors).ReadAll();
}

}  // namespace Layouts
