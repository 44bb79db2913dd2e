// Measures the frame rate: over a tenth of a second, for whoever asks, and over five seconds, for one
// callback.
#pragma once
#include "core/object.h"

class FpsSampleUtil : public Object {
  SINGLETON(FpsSampleUtil)
  void Init() override;
  void Update(double now, double elapsed);

  double GetFps() const { return short_.fps; }  // 0 until there is a first measure
  double GetLongFps() const { return long_.fps; }
  void SetFpsCallback(Fn<void(double fps)> callback) { fps_callback_ = std::move(callback); }
  void SetFpsSampleInvalid(bool report) {
    sample_invalid_ = report;
  }  // whether the callback gets the long measure
  void FpsNotify();

  double test_fps = 0;  // what the callback gets in place of the truth

 private:
  struct Window {
    double length, elapse_time = 0, fps = 0;
    int frames = 0;
    bool Add(double elapsed);  // true at its end
  };
  Window short_{0.1}, long_{5};
  bool sample_invalid_ = false;
  Fn<void(double)> fps_callback_;
};
