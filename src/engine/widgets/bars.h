// Bars, sliders and radial progress, which show a percentage.
#pragma once
#include "engine/widgets/image.h"

// Shows its picture from the left up to the percentage. A nine-slice picture keeps the shape of its end.
class XLoadingBar : public XImage {
 public:
  static Ref<XLoadingBar> create(const std::string& bar = "", bool is_sheet = true);
  const char* getKind() const override { return "XLoadingBar"; }

  void loadBgTexture(const std::string& path, bool is_sheet = true);
  virtual void setPercent(float percent);
  float getPercent() const { return percent_; }
  void Draw(Canvas& canvas) override;

 protected:
  virtual void DrawBelow(Canvas&) {}  // between the ground and the bar
  float GetEnd() const { return getContentSize().width * percent_ / maximum_; }
  float percent_ = 100, maximum_ = 100;

 private:
  std::string ground_path_;
  Ref<Picture> ground_;
};

class XSlider : public XLoadingBar {
 public:
  static Ref<XSlider> create(const std::string& ball, const std::string& progress, const std::string& bar,
                             bool is_sheet = true);
  XSlider();
  const char* getKind() const override { return "XSlider"; }

  void setMaximum(float maximum);  // of the percentage, at the right end
  void setPercent(float percent) override;

  // Called for each new percentage; if code has set it, in the next frame.
  using Listener = std::function<void(XSlider* slider, float percent)>;
  void addEventListener(Listener listener) { listener_ = std::move(listener); }

  void Draw(Canvas& canvas) override;
  bool HitTest(Point world) const override;  // includes the ball, which is larger than the bar
  void OnTouch(const Touch& touch, XuiTouchEventType kind) override;

 private:
  void Tell();
  Ref<Picture> ball_;
  Listener listener_;
};

// Shows its picture clockwise from the top up to the percentage.
class XRadialProgress : public XImage {
 public:
  static Ref<XRadialProgress> create(const std::string& path, bool is_sheet = true);
  const char* getKind() const override { return "XRadialProgress"; }
  void setReverse(bool reverse) { reverse_ = reverse; }  // counter-clockwise
  void setPercent(float percent);
  float getPercent() const { return percent_; }
  void Draw(Canvas& canvas) override;

 private:
  float percent_ = 0;
  bool reverse_ = false;
};
