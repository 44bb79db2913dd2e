// Measures the frame rate over 0.1 s, and over 5 s for GetLongFps and the callback.
#pragma once
#include "core/object.h"

class FpsSampleUtil : public Object {
  SINGLETON(FpsSampleUtil)
  void Init() override;
  void Update(double now, double elapsed);

  double GetFps() const { return short_.fps; }  // 0 until there is a first measure
  double GetLongFps() const { return long_.fps; }
  void SetFpsCallback(Fn<void(double fps)> callback) { fps_callback_ = std::move(callback); }
  // Whether the callback gets the frame rate every 5 s.
  void SetFpsSampleInvalid(bool report) { sample_invalid_ = report; }
  void FpsNotify();

  double test_fps = 0;  // for tests: the callback gets this value; 0: none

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
