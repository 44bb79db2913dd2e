/*
 * Draws a number or a list of names as a row of pictures. The setters store what to show and how,
 * and OnFlush turns it into names, loads root + name + ".png" for each and lines them up in a
 * single row that it reuses. UpdateBarPos then aligns the row within the view, and runs again when
 * the size changes.
 */
#include "ui/widget/number_bar.h"

#include "core/format.h"

void NumberBar::Create(float x, float y, float width, float height, const std::string& root) {
  SetRootPath(root);
  SetPosition(x, y);
  SetContentSize(width, height);
}

void NumberBar::SetRootPath(const std::string& path) {
  // OnFlush adds ".png" after each name, so the ending must not stay in the root.
  root_path_ = path.ends_with(".png") ? path.substr(0, path.size() - 4) : path;
}

void NumberBar::SetNumberList(const Value& names, const Value& number) {
  // OnFlush prefers the list to the number, so SetNumber passes an empty one to drop the list
  // shown before.
  num_list_ = names;
  SetData(number);
}

void NumberBar::SetGrey(bool grey) {
  // Kept for OnFlush as well, as the row is only made at the first drawing.
  is_grey_ = grey;
  number_bar_.SetGrey(grey);
}

void NumberBar::SetContentSize(float width, float height) {
  BaseRender::SetContentSize(width, height);
  UpdateBarPos();
}

void NumberBar::OnFlush() {
  if (!data && !num_list_) {
    if (auto* row = number_bar_.As<XMosaic>()) row->clearPictures();
    return;
  }
  if (root_path_.empty()) return;
  std::vector<std::string> names;
  if (num_list_)
    for (const Value& name : num_list_) names.push_back(name.Str());
  else
    names = NumberToList(data);

  if (!number_bar_) number_bar_ = Node(view).Add(XMosaic::create()).SetGrey(is_grey_);
  auto& row = *number_bar_.As<XMosaic>();
  row.clearPictures();
  // Starting at -space_ puts the first picture at 0. With a space of -10 and pictures 30 wide,
  // they stand at 0 and 20 and the row is 50 wide.
  float width = names.empty() ? 0 : -space_, tallest = 0;
  for (const std::string& name : names) {
    const Point at{width + space_, 0}, anchor{0, num_center_ ? 0.5f : 0};
    const Size size = row.addPicture(root_path_ + name + ".png", at, anchor);
    width = at.x + size.width;
    tallest = std::max(tallest, size.height);
  }
  row.setContentWH(width, view->getContentSize().height);
  // Centred pictures reach half their height below the row's zero line, so the row is raised by
  // half of the tallest: 20 for 40.
  row.setPositionY(num_center_ ? tallest / 2 : 0);
  UpdateBarPos();
}

void NumberBar::UpdateBarPos() {
  // Left, Center and Right give 0, 0.5 and 1, used both for the anchor and for the place: in a
  // view 200 wide, Center puts the row's middle at 100.
  const float side = float(gravity_) / 2;
  number_bar_.SetAnchorPoint(side, 0).SetPosition(view->getContentSize().width * side,
                                                  number_bar_.GetPosition().y);
}

std::vector<std::string> NumberBar::NumberToList(const Value& number) const {
  constexpr size_t kMost = 20;
  const bool is_whole = number.GetKind() != Value::Kind::Num, is_below = number.Num() < 0;
  // The sign is taken off first, so fractions are cut towards zero: -3.7 becomes "minus", "3".
  std::string digits = is_whole ? std::to_string(std::abs(number.Int()))
                                : Format("%.0f", {std::floor(std::abs(number.Num()))});
  if (digits.size() > kMost) digits.erase(0, digits.size() - kMost);
  std::vector<std::string> names;
  if (is_below) names.push_back("minus");
  for (char digit : digits) names.emplace_back(1, digit);
  return names;
}

// Characters may take several bytes.
std::vector<std::string> NumberBar2::NumberToList(const Value& text) const {
  std::vector<std::string> names;
  for (char byte : text.Str()) {
    // In UTF-8 the bytes after the first of a character have the form 10xxxxxx; they join the name
    // begun before them.
    const bool continues = (byte & 0xC0) == 0x80;
    if (continues && !names.empty())
      names.back() += byte;
    else
      names.emplace_back(1, byte);
  }
  return names;
}
