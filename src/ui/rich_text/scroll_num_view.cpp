/*
 * Shows a number as columns of digit pictures, each a wheel that moves down behind a clipping
 * window. SetNum either sets the pictures at once or gives each column a number of steps and
 * schedules Roll, which changes the pictures through Show and shifts the wheel by parts of a cell.
 * Delete has to stop the wheels, as their callbacks hold `this`.
 */
#include "ui/rich_text/scroll_num_view.h"

namespace {

constexpr float kStep = 0.04f, kLastStep = 0.07f;  // seconds

// The last digits of a number, in their order.
std::vector<int> NumberToList(double number, size_t count) {
  std::vector<int> digits(count);
  number = std::floor(number);
  for (auto digit = digits.rbegin(); digit != digits.rend(); ++digit) {
    // Working in doubles keeps numbers beyond the range of int usable. 1280 with a count of 5
    // gives 0, 1, 2, 8, 0.
    const double rest = std::floor(number / 10);
    *digit = int(number - rest * 10);
    number = rest;
  }
  return digits;
}

}  // namespace

ScrollNumView::ScrollNumView(float x, float y, float width, float height, int count,
                             const std::string& digits, int rows, const std::string& background)
    : view_(XUI::CreateLayout(x, y, width * float(count), height * float(rows))),
      width_(width),
      height_(height),
      rows_(rows),
      digits_(digits.substr(0, digits.rfind(".png"))) {
  columns_.reserve(size_t(count));
  for (int i = 0; i < count; ++i) AddColumn(float(i) * width, background);
}

void ScrollNumView::Delete() {
  for (Column& column : columns_) column.wheel->unschedule();
  Object::Delete();
}

void ScrollNumView::AddColumn(float x, const std::string& background) {
  Column& column = columns_.emplace_back();
  auto window = XLayout::create(width_, height_ * float(rows_));
  window->setClippingEnabled(true);
  window->setAnchorPoint(0, 0);
  window->setPosition(x, 0);
  column.wheel = XLayout::create();
  column.wheel->setAnchorPoint(0, 0);
  // The extra cell above the window moves into it while the wheel goes down.
  for (int i = 0; i <= rows_; ++i) {
    const Point middle{width_ / 2, (float(i) + 0.5f) * height_};
    if (!background.empty()) column.wheel->addChild(XUI::CreateImageView(middle.x, middle.y, background));
    column.wheel->addChild(column.cells.emplace_back(XUI::CreateImageView(middle.x, middle.y)));
  }
  window->addChild(column.wheel);
  view_->addChild(window);
}

// `done` is called only at the end of a roll, not for nil or without animation. A new call stops a
// running roll and replaces its `done`.
void ScrollNumView::SetNum(const Value& number, bool animate, std::function<void()> done) {
  done_ = std::move(done);
  const std::vector<int> digits = NumberToList(number.Num(), columns_.size());
  const int below = rows_ / 2;  // the middle row
  for (size_t i = 0; i < columns_.size(); ++i) {
    Column& column = columns_[i];
    column.wheel->unschedule();
    column.wheel->setPosition(0, 0);
    if (!number) {
      Show(column, {});
    } else if (!animate) {
      // Adding 10 * rows_ keeps the value positive without changing its last digit: for a 0 in
      // three rows it is 29, so the lowest cell shows 9 and the middle one 0.
      Show(column, digits[i] + 10 * rows_ - below);
    } else {
      // Ten more steps for each column further left make the first one roll longest. For 1280 in
      // five columns and one row, the second column takes 1 + 40 = 41 steps and the last one 10.
      column.steps = digits[i] + 10 * int(columns_.size() - i) - below;
      column.time = 0;
      // The callback refers to an element of columns_, so the vector must not grow after the
      // constructor.
      column.wheel->scheduleUpdate([this, &column](float elapsed) { Roll(column, elapsed); });
      Show(column, 0);
    }
  }
}

// The lowest cell shows the digit, those above it the next ones.
void ScrollNumView::Show(const Column& column, std::optional<int> digit) {
  for (size_t i = 0; i < column.cells.size(); ++i) {
    const std::string name = digit ? std::to_string((*digit + int(i)) % 10) : i == 0 ? "guess" : "1";
    Node(column.cells[i]).SetImage(digits_ + name + ".png");
  }
}

// Each step brings the next digit, and the last one takes a little longer.
void ScrollNumView::Roll(Column& column, float elapsed) {
  column.time += elapsed;
  const int step = std::min(int(column.time / kStep), column.steps - 1);
  // The part of the current cell already passed: at 0.1 s, step 2 began at 0.08 s, so the wheel is
  // half a cell down.
  const float way = (column.time - float(step) * kStep) / (step == column.steps - 1 ? kLastStep : kStep);
  Show(column, step);
  column.wheel->setPosition(0, -height_ * std::min(way, 1.f));
  if (way < 1) return;
  column.wheel->unschedule();
  // Emptied before the call, so that `done` may itself call SetNum with a new one.
  if (&column == &columns_.front() && done_) std::exchange(done_, nullptr)();
}
