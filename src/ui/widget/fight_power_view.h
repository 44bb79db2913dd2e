// The combat power as windows show it: its word, its number and a frame around both. The point lies in the
// middle of the frame.
#pragma once
#include "ui/widget/number_bar.h"

class FightPowerView : public Object {
 public:
  FightPowerView(float x, float y, const Node& parent, int z, bool frame = false);
  void Delete() override;
  XLayout* GetView() const { return view; }
  void SetScale(float scale) { view->setScale(scale); }
  void SetNumber(const Value& power) { number_bar->SetNumber(power); }
  void LoadTexturePower(const std::string& path) { word_.SetImage(path); }  // another word
  const Node& GetFrameBg() const { return frame_; }

 protected:
  struct Look {
    std::optional<Point> word;
    Point number;
    float space = 0, frame_scale = 1;
  };
  FightPowerView(float x, float y, const Node& parent, int z, bool frame, const Look& look);

  Ref<XLayout> view = XLayout::create();

 private:
  Own<NumberBar> number_bar;
  Node word_, frame_;
};

// Smaller.
class FightPowerView2 : public FightPowerView {
 public:
  FightPowerView2(float x, float y, const Node& parent, int z, bool frame = false);
};

// With flames in place of the word.
class FightPowerView3 : public FightPowerView {
 public:
  FightPowerView3(float x, float y, const Node& parent, int z, bool frame = false);
};

// Stars in a frame.
class FightPowerView4 : public Object {
 public:
  FightPowerView4(float x, float y, const Node& parent, int z, int stars = 5, float space = -1);
  void Delete() override;
  XLayout* GetView() const { return view; }
  void SetScale(float scale) { view->setScale(scale); }

 private:
  Ref<XLayout> view = XLayout::create();
};
