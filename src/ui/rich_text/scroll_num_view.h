// A number that comes to rest like the wheels of a slot machine, the first digit last:
//
//   num = New<ScrollNumView>(x, y, 50, 60, 5, ResPath::GetCommonNum2("cz_num_"));  // an Own<ScrollNumView>
//   N("layAward").Add(num->GetView());
//   num->SetNum(1280, true, ON(OnStopped));
#pragma once
#include "core/object.h"
#include "ui/xui.h"

class ScrollNumView : public Object {
 public:
  // The place of its middle, the size of a digit, and the number of digits. `digits` is a set of pictures:
  // "…/cz_num_.png" stands for "…/cz_num_7.png". With several rows the number is in the middle one.
  ScrollNumView(float x, float y, float width, float height, int count, const std::string& digits,
                int rows = 1, const std::string& background = "");
  void Delete() override;

  Ref<XNode> GetView() const { return view_; }
  // Shows the last digits of a long number. Nil shows "guess.png" of the set.
  void SetNum(const Value& number, bool animate = false, std::function<void()> done = nullptr);

 private:
  struct Column {
    Ref<XNode> wheel;                // moves down behind its window
    std::vector<Ref<XImage>> cells;  // upwards, one more than show
    int steps = 0;                   // to the end of the roll; each brings a new digit
    float time = 0;                  // of the roll
  };
  void AddColumn(float x, const std::string& background);
  void Show(const Column& column, std::optional<int> digit);
  void Roll(Column& column, float elapsed);

  Ref<XNode> view_;
  float width_, height_;
  int rows_;
  std::string digits_;
  std::vector<Column> columns_;
  std::function<void()> done_;
};
