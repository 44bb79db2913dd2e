/*
 * Splits the body of one mark into fields and appends what its parser makes of them to the rich
 * text, in the order of the calls. Numbers, colours and paths are checked as they are read, so the
 * parsers can use them directly. Clicks pass through OnClick or AddButton, which apply the links
 * setting of the style and the question that a leading '?' asks for.
 */
#include "ui/rich_text/mark.h"

#include "core/debug.h"
#include "core/language.h"
#include "core/util.h"
#include "engine/io/files.h"
#include "ui/api.h"

// `fallback` for lengths that no screen has.
static float InPoints(const Value& length, float fallback) {
  constexpr double kMost = 2000;
  double points = length.Num(fallback);
  // 2500 becomes the fallback, not 2000. NaN does as well, since its comparison is false.
  return std::fabs(points) <= kMost ? float(points) : fallback;
}

Mark::Mark(std::string_view body, XRichText& text, const RichTextUtil::Style& style_of_text, bool& told)
    : rich(text), style(style_of_text), asks_(body.starts_with('?')), told_(told) {
  fields_ = Split(body.substr(asks_), ";");
}

// Fields count from 1, so 0 must not be passed. Beyond the last one the result is nil, which lets
// parsers test for optional fields.
Value Mark::operator[](size_t field) const { return field <= fields_.size() ? fields_[field - 1] : Value(); }
Value Mark::GetFields() const { return Value::ListOf(fields_); }

Color3B Mark::ReadColor(std::string_view digits, Color3B fallback) const {
  if (digits.empty()) return fallback;
  // The last six digits skip an alpha in front. Fewer than six are a fault and become white, while
  // the fallback is for an empty colour.
  if (digits.size() >= 6) return Str2C3b(digits.substr(digits.size() - 6));
  Fault("Str2C3b " + std::string(digits));
  return COLOR3B::WHITE;
}

float Mark::GetLength(size_t field, float fallback) const { return InPoints((*this)[field], fallback); }

Size Mark::GetSize(size_t field, Size fallback) const {
  auto sides = Split((*this)[field].View(), ",");
  // Makes both sides exist: "30" is 30 wide with the fallback as its height, and a third number is
  // dropped.
  sides.resize(2);
  return {InPoints(sides[0], fallback.width), InPoints(sides[1], fallback.height)};
}

std::string Mark::GetPath(size_t field) const {
  constexpr size_t kLongest = 100;
  std::string path = (*this)[field].Str();
  // Paths that are too long or lead out of "res" become empty, which callers treat like a missing
  // path.
  return path.size() <= kLongest && IsInside("res", path) ? path : "";
}

void Mark::AddText(const Value& text, Color3B color, float size) const {
  XUI::RichTextAddText(rich, text.Str(), size, color, style.opacity, style.outline_size);
}

Node Mark::AddNode(Ref<XNode> node) const {
  XUI::RichTextAddElement(rich, node);
  return node;
}

Node Mark::AddLink(const Value& text, Color3B color, std::function<void()> click, bool underline) const {
  if (text.IsNil()) {
    Fault("RichTextUtil.CreateLinkText");
    return {};
  }
  Node link =
      AddNode(RichTextUtil::CreateLinkText(text.Str(), style.size, color, underline, style.outline_size));
  // A link without a click gets no listener, so the caller can add its own later, as ParseRoleName
  // does.
  if (click) OnClick(link, std::move(click));
  return link;
}

std::function<void()> Mark::Asking(std::function<void()> click) const {
  // An empty click stays empty, so the callers' tests for one still work after the wrapping.
  if (!asks_ || !click) return click;
  return [click] { AlertApi::ShowCommon(L("Common.AskGoTo"), {Make<Life>(), click}); };
}

void Mark::OnClick(const Node& node, std::function<void()> click, std::optional<bool> press_scale) const {
  if (style.links) node.AddClickEventListener({Make<Life>(), Asking(std::move(click))}, press_scale);
}

void Mark::AddButton(const Value& title, std::function<void()> click) const {
  auto button = RichTextUtil::CreateBtn(title.Str(), style.size, style.color);
  button->setTouchEnabled(style.links);
  if (click) button->addClickEventListener([click = Asking(click)](XWidget*) { Guard(click); });
  AddNode(button);
}

void Mark::Fault(std::string_view what) const {
  constexpr size_t kMostShown = 60;
  // `told_` refers to a flag of the caller, so all marks that share it log one fault in total, not
  // one each.
  if (!std::exchange(told_, true)) ErrorLog(what.substr(0, kMostShown));
}
