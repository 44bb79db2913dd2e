/*
 * Turns the parts of a tip into widgets and sets them one below the other in a scroll view.
 * ShowTipText has a node built for each part by MakeHeading, MakeTable or MakeWords, and places
 * the nodes once the total height is known. MakeTable draws the panel and leaves the rows to
 * PutAttr. Headings and rows share the column distances, so that the column titles stand over
 * their values. What fits is decided by widths read back from finished nodes, so rich text has to
 * be laid out before it is measured.
 */
#include "game/tip/tip_body.h"

#include "core/language.h"
#include "engine/text/rich_text.h"
#include "ui/rich_text/rich_text_util.h"
#include "ui/xui.h"

namespace {

constexpr float kFont = 18, kRow = 28, kHeading = 32, kInset = 10;
constexpr float kValue = 34, kWorn = 150;  // right ends of these columns, from the right
constexpr Color3B kGold{240, 209, 150};

// As wide and high as its words.
Ref<XRichText> MakeRich(const std::string& words, float size, Color3B color) {
  auto rich = XUI::CreateRichText(0, 0);
  RichTextUtil::ParseRichText(*rich, words, {.size = size, .color = color});
  // PutAttr reads the width right after this call, so the layout can't wait until the text is
  // drawn.
  rich->layoutNow();
  return rich;
}

// `anchor` tells which point of the node lies at `x`: 0 its left end, 1 its right end, 0.5 its
// middle. `y` is the vertical middle.
template <class T>
void Put(const Ref<XLayout>& row, const Ref<T>& node, float x, float anchor, float y) {
  node->setAnchorPoint(anchor, 0.5f);
  node->setPosition(x, y);
  row->addChild(node);
}

Ref<XText> MakeText(const std::string& words, Color3B color, const char* font = "", float size = kFont) {
  auto text = XText::create(words, font, size);
  text->setColor(color);
  return text;
}

Ref<XLayout> MakeHeading(const TipText::Part& part, float width, bool compares) {
  constexpr float kMiddle = 19, kTitle = 20, kStud = 14;
  auto row = XLayout::create(width, kHeading);
  auto stud = XUI::CreateImageViewScale9(kStud / 2, kMiddle, kStud, kStud, ResPath::GetCommon1("ty_hw3"));
  auto line = XUI::CreateImageViewScale9(width / 2, 4, width, 9, ResPath::GetCommon1("ty_underline"));
  row->addChild(stud);
  row->addChild(line);
  std::string more = part.more;
  float left = kStud + 8;
  // A brace marks rich text, which is joined with `more` and parsed as one. Plain text becomes a
  // bold title, and `left` moves past it so that `more` follows.
  if (part.text.find('{') == part.text.npos) {
    auto title = MakeText(part.text, kGold, "bold", kTitle);
    Put(row, title, left, 0, kMiddle);
    left += title->getContentSize().width;
  } else {
    more = part.text + more;
  }
  if (!more.empty()) Put(row, MakeRich(more, kFont, kGold), left, 0, kMiddle);
  if (compares) {
    Put(row, MakeText(L("Tip.Worn"), COLOR3B::GRAY2), width - kWorn, 1, kMiddle);
    Put(row, MakeText(L("Tip.This"), COLOR3B::ORANGE2), width - kValue, 1, kMiddle);
  }
  return row;
}

// The value is at the right. In a comparison the worn piece's value stands before it, and an arrow after it.
void PutAttr(const Ref<XLayout>& table, const TipText::Attr& attr, float width, float y) {
  // Indexed by gain + 1, so in a comparison the gain has to be -1, 0 or 1.
  constexpr const char* kSigns[] = {"↓", "", "↑"};
  const bool compares = !attr.worn.empty();
  const float right = width - (compares ? kValue : kInset);
  auto name = MakeText(attr.name, Str2C3b(attr.name_color));
  Put(table, name, kInset, 0, y);
  // Without a gain the attribute keeps its own colour; GetGainColor would give 0 the colour of a
  // loss.
  const Color3B color = attr.gain ? GetGainColor(attr.gain) : Str2C3b(attr.value_color);
  float left = right;
  auto put_value = [&](const auto& value) {
    left -= value->getContentSize().width;
    Put(table, value, right, 1, y);
  };
  const auto whole = attr.more.empty() ? nullptr : MakeRich(attr.value + attr.more, kFont, color);
  // In a comparison, value and addition together may take 150 - 34 - 10 = 106. If they are wider,
  // the addition is dropped and the value stands alone.
  const bool covers_worn = compares && whole && whole->getContentSize().width > kWorn - kValue - kInset;
  if (whole && !covers_worn)
    put_value(whole);
  else
    put_value(MakeText(attr.value, color));
  if (!compares) return;
  Put(table, MakeText(kSigns[attr.gain + 1], color, "bold"), width - kValue / 2, 0.5f, y);
  auto worn = MakeText(attr.worn, COLOR3B::GRAY2);
  // In a table 400 wide, a worn value of 50 begins at 400 - 150 - 50 = 200. It is shown if the
  // name is narrower than 180 and the new value, whose left end put_value stored in `left`, begins
  // beyond 260.
  const float begin = width - kWorn - worn->getContentSize().width;
  const bool has_room = begin > kInset * 2 + name->getContentSize().width && left > width - kWorn + kInset;
  if (has_room) Put(table, worn, width - kWorn, 1, y);  // the tip of the worn piece has it, too
}

Ref<XLayout> MakeTable(const std::vector<TipText::Attr>& attrs, float width) {
  constexpr float kEdge = 4;
  float top = kRow * float(attrs.size()) + 2 * kEdge;
  auto table = XLayout::create(width, top);
  table->addChild(
      XUI::CreateImageViewScale9(width / 2, top / 2, width, top, ResPath::GetCommonPanel2("panel")));
  // y grows upwards, so the rows go down from the top. Three rows make a table of 3 * 28 + 8 = 92,
  // with their middles at 74, 46 and 18.
  top -= kEdge;
  for (size_t i = 0; i < attrs.size(); ++i, top -= kRow) {
    const float y = top - kRow / 2;
    if (i % 2 == 0 && attrs.size() > 1) {
      auto stripe = XUI::CreateLayout(width / 2, y, width - 2 * kEdge, kRow);
      stripe->setBackGroundColor({255, 226, 180});
      stripe->setBackGroundColorOpacity(16);
      table->addChild(stripe);
    }
    PutAttr(table, attrs[i], width, y);
  }
  return table;
}

Ref<XNode> MakeWords(const std::string& words, float width) {
  // The fixed width makes the lines wrap. Their height is known only after the layout and is set
  // then, because ShowTipText adds up the content sizes.
  auto rich = XUI::CreateRichText(0, 0, width, 1);
  rich->setVerticalSpace(4);
  RichTextUtil::ParseRichText(*rich, words, {.size = kFont});
  rich->layoutNow();
  rich->setContentWH(width, rich->getLayoutSize().height);
  return rich;
}

}  // namespace

float ShowTipText(XScrollView& view, const TipText& tip) {
  constexpr float kGap = 6, kAbove = 8;  // more room above a heading
  constexpr float kBar = 8;
  const float width = view.getContentSize().width - 2 * kBar;
  const auto& parts = tip.GetParts();
  std::vector<std::pair<Ref<XNode>, float>> nodes;  // with their upper edges, from the top
  float height = 0;
  for (size_t i = 0; i < parts.size(); ++i) {
    const TipText::Part& part = parts[i];
    // The column titles belong to the heading but depend on the table right after it, whose first
    // attribute decides for all rows.
    const bool compares =
        i + 1 < parts.size() && !parts[i + 1].attrs.empty() && !parts[i + 1].attrs[0].worn.empty();
    Ref<XNode> node = part.kind == TipText::Part::Heading ? Ref<XNode>(MakeHeading(part, width, compares))
                      : part.kind == TipText::Part::Table ? Ref<XNode>(MakeTable(part.attrs, width))
                                                          : MakeWords(part.text, width);
    if (i) height += part.kind == TipText::Part::Heading ? kAbove : kGap;
    nodes.emplace_back(node, height);
    height += node->getContentSize().height;
  }
  view.removeAllChildren();
  // Positions count from the bottom, so they need the full height. A heading of 32, a gap of 6 and
  // a table of 36 make 74: the heading's upper edge is at 74, the table's at 74 - 38 = 36.
  for (auto& [node, top] : nodes) {
    node->setAnchorPoint(0, 1);
    node->setPosition(kBar, height - top);
    view.addChild(node);
  }
  return height;
}
