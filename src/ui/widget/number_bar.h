// Numbers as rows of pictures: combat power, levels, damage. Windows make one at a place of their layout:
//
//   num = CreateNumText("phPower", ResPath::GetCommonNum2("ty_zl_num_"), -10);
//   num->SetNumber(power);
//
// The root is the common beginning of the pictures' paths: "0" to "9" or "minus" follows it.
#pragma once
#include "engine/widgets/mosaic.h"
#include "ui/list/base_render.h"

enum class NumberBarGravity { Left, Center, Right };

class NumberBar : public BaseRender {
 public:
  void Create(float x, float y, float width, float height, const std::string& root);
  void SetRootPath(const std::string& path);  // may end in ".png"

  void SetNumber(const Value& number) { SetNumberList({}, number); }
  void SetNumberList(const Value& names) { SetNumberList(names, {}); }  // pictures by their own names

  // --- how it stands; from the next number on ---
  void SetGravity(NumberBarGravity side) { gravity_ = side; }
  void SetSpace(float pixels) { space_ = pixels; }            // below 0 the pictures overlap
  void SetNumCenter(bool centred) { num_center_ = centred; }  // pictures of different heights

  void SetGrey(bool grey);
  void SetContentSize(float width, float height);
  void SetVisible(bool visible) override { number_bar_.SetVisible(visible); }
  const Node& GetNumberBar() const { return number_bar_; }  // as wide as its pictures

  void OnFlush() override;

 protected:
  virtual std::vector<std::string> NumberToList(const Value& number) const;

 private:
  void SetNumberList(const Value& names, const Value& number);
  void UpdateBarPos();

  std::string root_path_;
  NumberBarGravity gravity_ = NumberBarGravity::Left;
  float space_ = 0;
  bool is_grey_ = false, num_center_ = false;
  Value num_list_;
  Node number_bar_;
};

// Shows each character of a text: "1/5", "12.5%".
class NumberBar2 : public NumberBar {
 protected:
  std::vector<std::string> NumberToList(const Value& text) const override;
};

template <class T>
Own<T> Panel::CreateNumText(const NodeName& place, const std::string& root, float space) {
  auto bar = New<T>();
  const Placeholder& at = Ph(place);
  bar->SetRootPath(root);
  bar->SetSpace(space);
  bar->SetContentSize(at.w, at.h);
  PutAt(place, bar->GetView());
  return bar;
}
