/*
 * Turns lists of attributes into rows and lays these out in a scroll view. SetData of a derived
 * class keeps its lists and calls Flush, which formats them into rows and hands these to Show.
 * Show passes changed rows to Build, which removes the old table, works out the row height and
 * fills the new lines as tiles or as columns. A new colour goes through Flush again because rows
 * contain their colours, while a new size needs just Build. A changed default title appears at the
 * next Build.
 */
#include "ui/widget/attr_view.h"

#include "game/role/api.h"
#include "ui/rich_text/rich_text_util.h"
#include "ui/widget/common_action.h"
#include "ui/xui.h"

namespace {

constexpr const char* kGain = "8cf066";
constexpr float kFont = 20, kSmallFont = 18;
constexpr float kHighest = 54, kLowest = 24;  // of a row
constexpr float kArrow = 20, kRoom = 10;      // kRoom: least gap between columns
// Rows with this height each become tiles.
constexpr float kTile = 66, kHighestTile = 120, kTileGap = 8, kTileFont = 24;

// The first text that isn't empty.
std::string Choose(std::initializer_list<std::string_view> texts) {
  // Returns a copy, since the views may point into temporary strings that end with the caller's
  // expression.
  for (std::string_view text : texts)
    if (!text.empty()) return std::string(text);
  return "";
}

// A type without an entry gives T(), for names an empty string, which Choose then skips.
template <class T>
T Special(const std::map<int, T>& by_type, const Value& row) {
  auto found = by_type.find(int(row["type"].Int()));
  return found == by_type.end() ? T() : found->second;
}

// A row can show a minimum and a maximum, so it has two types.
bool Concerns(const Value& plus, const Value& row) {
  return plus["type"] == row["type"] || plus["type"] == row["type_r"];
}

// Attributes that only one of the lists has are left out.
Value GetGains(const Value& attrs, const Value& next) {
  // Compares by type: 300 now and 350 later give a gain of 50. Equal values give no entry, so
  // their rows show no arrow.
  const int job = RoleApi::GetRoleBaseProf();
  Value gains = Value::NewTable();
  for (const Value& attr : attrs)
    for (const Value& later : next) {
      // Job 0 stands for all jobs; an entry for another job than the role's is passed over.
      if (later["type"] != attr["type"] || (later["job"].Int() && later["job"].Int() != job)) continue;
      const double gain = later["value"].Num() - attr["value"].Num();
      if (gain != 0) gains.Push({{"type", attr["type"]}, {"value", gain}, {"job", attr["job"]}});
    }
  return gains;
}

}  // namespace

// --- what they have in common ---

void AttrViewBase::Delete() {
  view_->removeFromParent();
  Object::Delete();
}

// Calls Build itself, because Flush would end in Show, which ignores rows that haven't changed.
void AttrViewBase::SetContentWH(float width, float height) {
  view_->setContentWH(width, height);
  Build();
}

void AttrViewBase::SetColor(std::string_view type, std::string_view value, std::string_view up) {
  type_str_color = type;
  value_str_color = value;
  up_str_color = up;
  Flush();
}

// Positions count upwards from the bottom. With a view of 200 and contents of 300, y = 0 gives
// -100, which shows the top, and y = 100 gives 0, which shows the end.
void AttrViewBase::ScrollTo(float y) {
  view_->setInnerPosition({0, view_->getContentSize().height - view_->getInnerSize().height + y});
}

AttrViewBase::Row::Word AttrViewBase::NameOf(const Value& row, const std::string& name,
                                             const std::string& color) const {
  return {Choose({name, row["type_str"].Str()}),
          Choose({color, type_str_color, row["type_color"].Str(), COLORSTR::TU1})};
}

AttrViewBase::Row::Word AttrViewBase::ValueOf(const Value& row, const std::string& value,
                                              const std::string& color) const {
  return {value, Choose({color, value_str_color, row["value_color"].Str(), COLORSTR::WHITE_1})};
}

AttrViewBase::Row::Word AttrViewBase::GainOf(const Value& row) const {
  return {row["value_str"].Str(), Choose({up_str_color, kGain})};
}

// Equal rows keep their table, so the scroll position and moving names aren't disturbed. Empty
// rows always pass, or else the default title would never appear on a view that has had no rows.
void AttrViewBase::Show(std::vector<Row> rows) {
  if (rows == rows_ && !rows.empty()) return;
  rows_ = std::move(rows);
  Build();
}

void AttrViewBase::Build() {
  table_.Remove();
  const Size size = view_->getContentSize();
  // Counting at least one row avoids a division by zero in an empty table.
  const float count = float(std::max<size_t>(rows_.size(), 1)), share = size.height / count;
  // One row of free text, or without a name, is enough to keep the whole table on lines.
  const bool on_tiles = share >= kTile && std::ranges::all_of(rows_, [](const Row& row) {
                          return row.text.empty() && !row.name.text.empty();
                        });
  const float gap = on_tiles ? kTileGap : 0;
  // Four rows in a height of 300 have a share of 75: as tiles they are 67 high with a step of 75.
  // Twenty rows have a share of 15, are raised to 24 and need 480, so the view scrolls.
  const float high = std::clamp(share - gap, kLowest, on_tiles ? kHighestTile : kHighest), step = high + gap;
  // The last tile has no gap after it. The contents are at least as high as the view, so that few
  // rows can be placed from its top.
  const float used = step * count - gap, height = std::max(used, size.height);
  view_->setInnerSize(size.width, height);
  view_->setTouchEnabled(height > size.height + 0.5f);  // else it would take touches from its parent
  auto table = XUI::CreateLayout(size.width / 2, height / 2, size.width, height);
  view_->addChild(table, 50);
  table_ = table.get();

  std::vector<XNode*> lines;
  // Tiles are centred in the height, lines begin at the top. In the example of four tiles, used is
  // 292 and the first begins at 296, which leaves 4 above and below.
  float top = on_tiles ? (height + used) / 2 : height;
  for (size_t i = 0; i < rows_.size(); ++i, top -= step) {
    auto line = XUI::CreateLayout(size.width / 2, top - high / 2, size.width, high);
    table->addChild(line);
    lines.push_back(line.get());
    // Every other line is shaded, beginning with the first. A single line stays plain, and tiles
    // are all shaded.
    if (!on_tiles && (i % 2 == 1 || rows_.size() == 1)) continue;
    line->setBackGroundColor({255, 226, 180});
    line->setBackGroundColorOpacity(16);
  }
  if (on_tiles)
    PutOnTiles(lines);
  else
    PutOnLines(lines);
  view_->jumpToTop();

  // The title is a child of the view and not of the table, so it outlives rebuilding; it is made
  // once, when first needed, and then just updated.
  if (rows_.empty() && !def_title.empty() && !txt_none_)
    txt_none_ =
        Node(view_.get()).Add(XUI::CreateText(0, 0, 0, 0, HA_CENTER, def_title, 20, COLOR3B::COMMON), 99);
  txt_none_.SetText(def_title).SetVisible(rows_.empty()).SetPosition(size.width / 2, size.height / 2);
}

// The texts of one row, made before they have a place, so that columns can be measured first. An
// empty word has no text object: its width is 0 and Put skips it.
struct AttrViewBase::Cells {
  Cells() = default;
  Cells(const Row& row, float font)
      : name(Write(row.name, "", font)),
        value(Write(row.value, "", font)),
        gain(Write(row.gain, "bold", font)) {}

  static Ref<XText> Write(const Row::Word& word, const char* font, float size) {
    if (word.text.empty()) return nullptr;
    auto text = XText::create(word.text, font, size);
    text->setColor(Str2C3b(word.color));
    return text;
  }
  static float WidthOf(const Ref<XText>& text) { return text ? text->getContentSize().width : 0; }
  // `anchor` says which part of the text lies at the point: 0 its left end, 0.5 its middle, 1 its
  // right end.
  static void Put(const Ref<XText>& text, XNode* line, Point at, float anchor) {
    if (!text) return;
    text->setAnchorPoint(anchor, 0.5f);
    text->setPosition(at);
    line->addChild(text);
  }
  // Puts the name into its column; one that is too long moves to and fro.
  void PutName(XNode* line, float left, float room) const {
    // A name of 130 in a room of 100 is 30 too long: it gets a clipping window and moves 30 to the
    // left and back, 3 seconds each way.
    const float middle = line->getContentSize().height / 2, beyond = WidthOf(name) - room;
    if (beyond <= 0) return Put(name, line, {left, middle}, 0);
    auto window = XUI::CreateLayout(left + room / 2, middle, room, 2 * middle);
    window->setClippingEnabled(true);
    line->addChild(window);
    // Must come before the animation, which takes the position it finds as the place to return to.
    Put(name, window.get(), {0, middle}, 0);
    CommonAction::ShowMoveAction(name, {-beyond, 0}, 3);
  }
  void PutArrow(XNode* line, Point at) const {
    if (gain)
      line->addChild(
          XUI::CreateImageViewScale9(at.x, at.y, kArrow, kArrow, ResPath::GetCommon1("ty_arrow_up")));
  }

  Ref<XText> name, value, gain;
};

// Fills a large place with few attributes: the name above, and below it the value in large letters.
void AttrViewBase::PutOnTiles(const std::vector<XNode*>& tiles) const {
  for (size_t i = 0; i < tiles.size(); ++i) {
    const Size size = tiles[i]->getContentSize();
    const Cells small(rows_[i], kFont), large(rows_[i], kTileFont);
    // With a value of 60 and a gain of 40 the width is 60 + 40 + 40 = 140: the arrow's middle is
    // at 80, with 10 free on both sides, and the gain ends at 140.
    const float value = Cells::WidthOf(large.value), arrow = large.gain ? kArrow + 2 * kRoom : 0,
                width = value + arrow + Cells::WidthOf(large.gain);
    const float middle = size.height / 2, apart = 15;
    Cells::Put(small.name, tiles[i], {size.width / 2, middle + apart}, 0.5f);
    auto worth = XUI::CreateLayout(size.width / 2, middle - apart, width, 2 * apart);
    // Shrinks what is wider than the tile less its margins, but enlarges nothing: 140 in a tile of
    // 120 gets 100 / 140. The lower bound of 1 avoids dividing by zero without value and gain.
    worth->setScale(std::min(1.f, (size.width - 2 * kRoom) / std::max(width, 1.f)));
    tiles[i]->addChild(worth);
    Cells::Put(large.value, worth.get(), {0, apart}, 0);
    Cells::Put(large.gain, worth.get(), {width, apart}, 1);
    large.PutArrow(worth.get(), {value + arrow / 2, apart});
  }
}

void AttrViewBase::PutOnLines(const std::vector<XNode*>& lines) const {
  // The size of the first line is used for all of them, so there must be one.
  if (lines.empty()) return;
  const auto [width, high] = lines[0]->getContentSize();
  // Columns are as wide as their texts. If they don't fit, the font is smaller.
  const float inset = width < 300 ? kRoom : 14;
  std::vector<Cells> cells(rows_.size());
  float names = 0, values = 0, gains = 0;
  // The second pass makes all texts again in the small font, so the rows keep one size. If they
  // still don't fit, they stay so, and PutName deals with long names.
  for (float font : {high < 26 ? kSmallFont : kFont, kSmallFont}) {
    names = values = gains = 0;
    for (size_t i = 0; i < rows_.size(); ++i) {
      cells[i] = Cells(rows_[i], font);
      names = std::max(names, Cells::WidthOf(cells[i].name));
      values = std::max(values, Cells::WidthOf(cells[i].value));
      gains = std::max(gains, Cells::WidthOf(cells[i].gain));
    }
    // For a width of 300 and gains of 50 this is 300 - 28 - 90 = 182, enough for names of 100 and
    // values of 60 with 10 between them.
    const float room = width - 2 * inset - (gains > 0 ? gains + kArrow + 2 * kRoom : 0);
    if (names + values + kRoom <= room) break;
  }
  const float right = width - inset;
  // Spreads the columns of a wide table.
  const float arrow = std::min(width * 0.7f, right - gains - kRoom - kArrow / 2);
  // In the same example the arrow's middle is at 210, and values end at 210 - 10 - 13 = 187.
  // Without gains they end at the right margin.
  const float value_right =
      gains > 0 ? arrow - kArrow / 2 - std::clamp(width * 0.06f - 5, kRoom, 30.f) : right;

  for (size_t i = 0; i < rows_.size(); ++i) {
    XNode* line = lines[i];
    if (!rows_[i].text.empty()) {
      auto text = XUI::CreateRichText(width / 2, high / 2, width - 2 * inset, high);
      text->setVerticalAlignment(VA_CENTER);
      RichTextUtil::ParseRichText(*text, rows_[i].text, {.size = kSmallFont});
      line->addChild(text);
      continue;
    }
    const Cells& cell = cells[i];
    // The room depends on the value of this row and not on the widest one, so a name beside a
    // short value gets more: here 187 - 70 - 14 = 103.
    cell.PutName(line, inset, value_right - (cell.value ? Cells::WidthOf(cell.value) + kRoom : 0) - inset);
    Cells::Put(cell.value, line, {value_right, high / 2}, 1);
    Cells::Put(cell.gain, line, {right, high / 2}, 1);
    cell.PutArrow(line, {arrow, high / 2});
  }
}

// --- AttrView ---

void AttrView::SetData(const Value& attrs, const Value& plus, const Value& extra_lines) {
  attr_cfg_ = attrs;
  plus_cfg_ = plus;
  extra_cfg_ = extra_lines;
  Flush();
}

void AttrView::Flush() {
  std::vector<Row> rows;
  const Value gains = plus_cfg_ ? RoleApi::FormatRoleAttrStr(plus_cfg_, false) : Value();
  if (attr_cfg_)
    for (const Value& row : RoleApi::FormatRoleAttrStr(attr_cfg_, false)) {
      rows.push_back(
          {.name = NameOf(row, Special(specialName_, row)), .value = ValueOf(row, row["value_str"].Str())});
      // If several gains concern a row, the last one is shown. Gains without a matching row don't
      // appear.
      for (const Value& gain : gains)
        if (Concerns(gain, row)) rows.back().gain = GainOf(gain);
    }
  // These rows have no name, so a table with extra lines never becomes tiles.
  for (const Value& line : extra_cfg_) rows.push_back({.text = line.Str()});
  Show(std::move(rows));
}

// --- AttrAlignView ---

void AttrAlignView::SetData(const Value& attrs, const Value& next, bool just_gains) {
  attr_cfg_ = attrs;
  plus_cfg_ = next;
  just_add_ = just_gains;
  Flush();
}

void AttrAlignView::Flush() {
  const bool has_values = !attr_cfg_.Empty();
  const auto format = [](const Value& attrs) {
    return attrs.Empty() ? Value::NewTable() : RoleApi::FormatRoleAttrStr(attrs, false);
  };
  // The second list is subtracted from only when there are values to compare with; otherwise its
  // own numbers are the gains.
  const Value gains = format(just_add_ || !has_values ? plus_cfg_ : GetGains(attr_cfg_, plus_cfg_));
  std::vector<Row> rows;
  // Without current values the gains provide the rows too, and each finds itself below: a gain of
  // 50 shows as 0 with ↑50.
  for (const Value& row : has_values ? format(attr_cfg_) : gains) {
    rows.push_back({.name = NameOf(row), .value = ValueOf(row, has_values ? row["value_str"].Str() : "0")});
    for (const Value& gain : gains)
      if (Concerns(gain, row)) rows.back().gain = GainOf(gain);
  }
  Show(std::move(rows));
}

// --- in windows ---

namespace {

// `where` may be a node, whose middle the view then takes, or else a placeholder of the layout.
// Both give the size, which is set before any rows arrive, since Build divides it among them.
template <class T>
Own<T> Fill(Panel& panel, const NodeName& where) {
  const Node node = panel.Has(where) ? panel.N(where) : Node();
  const Placeholder* place = node ? nullptr : &panel.Ph(where);
  const Size size = node ? node.GetContentSize() : Size{place->w, place->h};
  auto made = panel.New<T>();
  made->SetContentWH(size.width, size.height);
  if (place)
    panel.PutAt(where, made->GetView());
  else
    node.Add(made->GetView(), 50).SetPosition(size.width / 2, size.height / 2);
  return made;
}

}  // namespace

// The names don't tell them apart: this one compares two lists, the one with the 1 shows values
// with optional gains.
Own<AttrAlignView> Panel::CreateAttrView(const NodeName& where) { return Fill<AttrAlignView>(*this, where); }
Own<AttrView> Panel::CreateAttrView1(const NodeName& where) { return Fill<AttrView>(*this, where); }
