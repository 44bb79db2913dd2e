#include "boot/display.h"

#include "boot/api.h"
#include "core/process.h"
#include "engine/art/art.h"
#include "engine/engine.h"
#include "engine/scene/game_scene.h"
#include "engine/text/fonts.h"

constexpr float kWindow = 1194;  // points from the left edge of a window to the right one of its tabs

Design DesignFor(Size frame) {
  const float shape = frame.width / frame.height;
  Design design{1382, 768};
  if (TEMP_PC_CLIENT) design = {1600, 900};
  if (PLATFORM == Platform::IPad)
    design.height = 896;
  else if (frame.height >= 1300 && shape <= 1.3f)
    design.height = 1100;
  else if (frame.height >= 768 && shape <= 4 / 3.0f)
    design.height = 896;
  if (shape <= 1)
    design.policy = ResolutionPolicy::ShowAll;
  else
    design.height = std::max(design.height, std::ceil(kWindow / shape));
  return design;
}

void SetUpDisplay() {
  Art::Install();
  for (const char* font : {"", "bold", "title"})
    Engine::Get<Fonts>().Get(font).GetAdvance(U'中');  // loads the font, which takes long
  App& app = Engine::Get<App>();
  app.ShowStatistics(false);
  app.SetFrameInterval(1 / 60.0);
  if (!app.HasWindow()) TEMP_PC_CLIENT ? app.MakeWindow("Vx", 1602, 900) : app.MakeWindow("Vx", 1382, 768);
  FitDisplay();
  Size view = app.GetViewSize();
  Engine::Get<GameScene>().SetViewRect({0, 0, view.width, view.height});
}

void FitDisplay() {
  App& app = Engine::Get<App>();
  const Size frame = app.GetFrameSize();
  OLD_FRAME_W = frame.width;
  OLD_FRAME_H = frame.height;
  const Design design = DesignFor(frame);
  app.SetDesignSize(design.width, design.height, design.policy);
  Engine::Get<GameScene>().SetWindowSize(app.GetViewSize());
}

PROVIDE(DisplayApi::Fit, FitDisplay);
