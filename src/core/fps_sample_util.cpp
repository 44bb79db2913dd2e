#include "core/fps_sample_util.h"

#include "core/runner.h"
#include "engine/app/app.h"
#include "engine/engine.h"

MODULE(FpsSampleUtil);

void FpsSampleUtil::Init() {
  Object::Init();
  Runner::Instance->AddRunObj(this, 1, "FpsSampleUtil");
}

bool FpsSampleUtil::Window::Add(double elapsed) {
  ++frames;
  elapse_time += elapsed;
  if (elapse_time <= length) return false;
  fps = frames / elapse_time;
  frames = 0;
  elapse_time = 0;
  return true;
}

// Neither the rare frames of a minimised window nor a pause, such as sleep, mean that the machine is slow.
void FpsSampleUtil::Update(double, double elapsed) {
  constexpr double kPause = 3;  // seconds
  if (Engine::Get<App>().IsMinimized() || elapsed > kPause) return;
  short_.Add(elapsed);
  if (long_.Add(elapsed) && sample_invalid_) FpsNotify();
}

void FpsSampleUtil::FpsNotify() { fps_callback_(test_fps != 0 ? test_fps : long_.fps); }
