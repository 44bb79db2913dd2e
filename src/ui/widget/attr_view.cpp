#include "ui/widget/attr_view.h"

#include "game/role/api.h"
#include "ui/rich_text/rich_text_util.h"
#include "ui/widget/common_action.h"
#include "ui/xui.h"

namespace {

using Color = std::string_view;

std::string Word(Color color, const std::string& text) {
  return "{wordcolor;" + std::string(color) + ";" + text + "}";
}
std::string NamePart(Color color, const std::string& name) { return Word(color, name + ": "); }
std::string Gain(Color color, const std::string& value) { return Word(color, "↑" + value); }

// The first that is there; for what has none the last.
std::string Choose(std::initializer_list<Value> texts) {
  for (const Value& text : texts)
    if (!text.Str().empty()) return text.Str();
  return "";
}

template <class T>
T Special(const std::map<int, T>& by_type, const Value& row) {
  auto found = by_type.find(int(row["type"].Int()));
  return found == by_type.end() ? T() : found->second;
}

// A minimum and a maximum stand on one row, which both of them concern.
bool Concerns(const Value& plus, const Value& row) {
  return plus["type"] == row["type"] || plus["type"] == row["type_r"];
}

}  // namespace

// --- what they have in common ---

void AttrViewBase::Delete() {
  view->removeFromParent();
  Object::Delete();
}

void AttrViewBase::SetContentWH(float width, float height) {
  fix_size = true;
  view->setContentWH(width, height);
}

void AttrViewBase::SetItemInterval(float gap) {
  item_interval = gap;
  LayOut();
}

void AttrViewBase::SetBackground(const std::string& path, Rect cap) {
  img_bg.Remove();
  img_bg = view.get();
  img_bg = img_bg.Add(XUI::CreateImageViewScale9(0, 0, 1, 1, path, cap), -1);
  LayOut();
}

void AttrViewBase::SetTextAlignment(RichHAlignment horizontal, RichVAlignment vertical) {
  horizontal_align = horizontal;
  vertical_align = vertical;
  for (const Line& line : lines_) {
    line.text->setHorizontalAlignment(horizontal);
    line.text->setVerticalAlignment(vertical);
  }
}

void AttrViewBase::SetColor(std::string_view type, std::string_view value, std::string_view up) {
  type_str_color = type;
  value_str_color = value;
  up_str_color = up;
  Flush();
}

void AttrViewBase::ScrollTo(float y) {
  view->setInnerPosition({0, view->getContentSize().height - view->getInnerSize().height + y});
}

AttrViewBase::Line AttrViewBase::AddLine() const {
  const auto& [width, height, font_size, right_x, item_bg, cap_rect, bg_x] = look_;
  auto line = XLayout::create(width, height);
  line->setAnchorPoint(0, 1);
  if (!item_bg.empty())
    line->addChild(
        XUI::CreateImageViewScale9((bg_x + width) / 2, height / 2, width - bg_x, height, item_bg, cap_rect));
  auto text = XUI::CreateRichText(width / 2, height / 2, width, height);
  text->setHorizontalAlignment(horizontal_align);
  text->setVerticalAlignment(vertical_align);
  line->addChild(text, 10);
  constexpr float kInset = 8;
  auto extra = XUI::CreateRichText(right_x + (bg_x > 0 ? kInset : 0), height / 2);
  extra->setAnchorPoint(0, 0.5f);
  line->addChild(extra, 10);
  view->addChild(line, 50);
  return {line, text, extra};
}

void AttrViewBase::Show(const std::vector<Row>& rows) {
  for (; lines_.size() > rows.size(); lines_.pop_back()) lines_.back().node.Remove();
  while (lines_.size() < rows.size()) lines_.push_back(AddLine());
  for (size_t i = 0; i < rows.size(); ++i) {
    Line& line = lines_[i];
    if (line.row == rows[i]) continue;
    if (line.rolls) {
      line.node.Remove();
      line = AddLine();
    }
    line.row = rows[i];
    RichTextUtil::ParseRichText(*line.text, line.row.text, {.size = look_.font_size});
    RichTextUtil::ParseRichText(*line.extra, line.row.extra, {.size = look_.font_size});
    if (!line.row.extra.empty()) Roll(line);
  }
  LayOut();
}

// What would run into the second column moves to and fro in its own.
void AttrViewBase::Roll(Line& line) const {
  constexpr float kRoom = 5;
  const Ref<XRichText> text = line.text;
  text->setIgnoreSize(true);
  text->layoutNow();
  const float room = look_.right_x - kRoom, beyond = text->getContentSize().width - room;
  line.rolls = beyond > 0;
  if (!line.rolls) {
    text->setIgnoreSize(false);
    return text->setContentWH(look_.item_width, look_.item_height);
  }
  auto window = XUI::CreateLayout(room / 2, look_.item_height / 2, room, look_.item_height);
  window->setClippingEnabled(true);
  line.node.Add(window, 10);
  text->removeFromParent();
  text->setAnchorPoint(0, 0.5f);
  text->setPosition(0, look_.item_height / 2);
  window->addChild(text);
  CommonAction::ShowMoveAction(text, {-beyond, 0}, 3);
}

void AttrViewBase::LayOut() {
  const float step = look_.item_height + item_interval, count = float(lines_.size());
  const float height = std::max(count * step - item_interval, 0.0f);
  if (!fix_size) view->setContentWH(look_.item_width, height);
  view->setInnerSize(look_.item_width, height);
  const Size size = view->getContentSize();
  const bool fits = height <= size.height;
  float top = view->getInnerSize().height;
  if (alignCenter && fits) top -= (size.height - height) / 2;
  for (const Line& line : lines_) {
    line.node.SetPosition(0, top);
    top -= step;
  }
  view->setTouchEnabled(!fits);  // else it would keep touches from what it stands in
  view->jumpToTop();

  img_bg.SetContentWH(size.width, size.height).SetPosition(size.width / 2, size.height / 2);
  if (lines_.empty() && !def_title.empty() && !txt_none)
    txt_none =
        Node(view.get()).Add(XUI::CreateText(0, 0, 0, 0, HA_CENTER, def_title, 20, COLOR3B::COMMON), 99);
  txt_none.SetText(def_title).SetVisible(lines_.empty()).SetPosition(size.width / 2, size.height / 2);
}

// --- AttrView ---

void AttrView::SetData(const Value& attrs, const Value& plus, const Value& extra_lines) {
  attr_cfg = attrs;
  plus_cfg = plus;
  extra_cfg = extra_lines;
  Flush();
}

void AttrView::Flush() {
  std::vector<Row> rows;
  const Value gains = plus_cfg ? RoleApi::FormatRoleAttrStr(plus_cfg, false) : Value();
  if (attr_cfg) {
    for (const Value& row : RoleApi::FormatRoleAttrStr(attr_cfg, false)) {
      std::string text =
          NamePart(Choose({type_str_color, row["type_color"], COLORSTR::TU1}),
                   Choose({Special(specialName, row), row["type_str"]})) +
          Word(Choose({value_str_color, row["value_color"], COLORSTR::WHITE_1}), row["value_str"].Str());
      for (const Value& gain : gains)
        if (Concerns(gain, row)) text += Gain(up_str_color, gain["value_str"].Str());
      rows.push_back({text, ""});
    }
  } else {
    rows.push_back({def_title, ""});
  }
  for (const Value& line : extra_cfg) rows.push_back({line.Str(), ""});
  Show(rows);
}

// --- AttrView2 ---

void AttrView2::SetData(const Value& attrs) {
  attr_cfg = attrs;
  Flush();
}

Value AttrView2::GetAttrData(const Value& attrs) const {
  return RoleApi::FormatRoleAttrStr(attrs, prefixStr.has_value());
}

void AttrView2::Flush() {
  rows_.clear();
  if (attr_cfg)
    for (const Value& row : GetAttrData(attr_cfg)) {
      const std::string value = prefixStr.value_or("") + row["value_str"].Str();
      if (is_plus) {
        rows_.push_back({"", Gain(COLORSTR::GREEN1, value)});
        continue;
      }
      const SpecialColor special = Special(specialColor, row);
      rows_.push_back(
          {NamePart(Choose({special.name, type_str_color, row["type_color"], COLORSTR::TU1}),
                    Choose({Special(specialName, row), row["type_str"]})),
           Word(Choose({special.value, value_str_color, row["value_color"], COLORSTR::WHITE_1}), value)});
    }
  Show(rows_);
}

void AttrView2::ExpandOne(const std::string& name, const std::string& value) {
  if (is_plus)
    rows_.push_back({"", Gain(value_str_color, value)});
  else
    rows_.push_back({NamePart(type_str_color, name), Word(value_str_color, value)});
  Show(rows_);
}

// --- AttrAlignView ---

AttrAlignView::AttrAlignView() {
  type_str_color = "d0b58e";
  value_str_color = "dbd1b6";
  up_str_color = "48dc14";
}

void AttrAlignView::SetData(const Value& attrs, const Value& next, bool just_gains) {
  attr_cfg = attrs;
  plus_cfg = next;
  just_add = just_gains;
  Flush();
}

void AttrAlignView::SetTextData(const Value& texts) {
  text_cfg = texts;
  Flush();
}

void AttrAlignView::Flush() {
  const std::string arrow = "{image;" + ResPath::GetCommon1("ty_arrow_up") + ";22,23}";
  auto format = [&](const Value& row, const std::string& value) {
    return NamePart(Choose({row["type_color"], type_str_color}), row["type_str"].Str()) +
           Word(Choose({row["value_color"], value_str_color}), value);
  };
  auto gain_text = [&](const Value& gain) { return arrow + Word(up_str_color, gain["value_str"].Str()); };
  std::vector<Row> rows;
  if (attr_cfg) {
    const Value gains = !plus_cfg  ? Value()
                        : just_add ? RoleApi::FormatRoleAttrStr(plus_cfg, false)
                                   : RoleApi::GetAdditionalAttr(attr_cfg, plus_cfg);
    const bool shows_zero = needAddZero && plus_cfg && gains.Empty();
    for (const Value& row : RoleApi::FormatRoleAttrStr(attr_cfg, false)) {
      rows.push_back({format(row, row["value_str"].Str()), shows_zero ? Word(up_str_color, "0") : ""});
      for (const Value& gain : gains)
        if (Concerns(gain, row)) rows.back().extra = gain_text(gain);
    }
  } else if (plus_cfg) {
    for (const Value& gain : RoleApi::FormatRoleAttrStr(plus_cfg, false))
      rows.push_back({format(gain, "0"), gain_text(gain)});
  } else {
    for (const Value& text : text_cfg) rows.push_back({text.Str(), ""});
  }
  Show(rows);
}

// --- in windows ---

namespace {

template <class T>
Own<T> Fill(Panel& panel, const NodeName& where, AttrViewBase::Look look) {
  const Node node = panel.Has(where) ? panel.N(where) : Node();
  const Placeholder* place = node ? nullptr : &panel.Ph(where);
  const Size size = node ? node.GetContentSize() : Size{place->w, place->h};
  look.item_width = size.width;
  auto made = panel.New<T>();
  made->Create(look);
  made->SetContentWH(size.width, size.height);
  if (place)
    panel.PutAt(where, made->GetView());
  else
    node.Add(made->GetView(), 50).SetPosition(size.width / 2, size.height / 2);
  return made;
}

}  // namespace

Own<AttrAlignView> Panel::CreateAttrView(const NodeName& where) {
  return Fill<AttrAlignView>(*this, where, {});
}

Own<AttrView2> Panel::CreateAttrView1(const NodeName& where, float value_x, float gap,
                                      const std::string& line) {
  auto made = Fill<AttrView2>(*this, where,
                              {.item_height = 24,
                               .font_size = 18,
                               .right_x = value_x,
                               .item_bg = line.empty() ? "" : ResPath::GetCommonPanel2(line),
                               .cap_rect = {8, 8, 4, 4},
                               .bg_x = value_x});
  made->SetStyle(gap);
  return made;
}

Own<AttrView> Panel::CreateAttrView2(const NodeName& where, float row_height) {
  auto made = Fill<AttrView>(*this, where, {.item_height = row_height, .font_size = 18});
  made->SetTextAlignment(HA_LEFT, VA_BOTTOM);
  return made;
}
