// The interface without a game: the stage, the windows and the clock, on a screen that nobody sees.
#pragma once
#include <gtest/gtest.h>

#include <filesystem>

#include "boot/display.h"
#include "core/config_manager.h"
#include "core/event_system.h"
#include "core/node_cleaner.h"
#include "core/process.h"
#include "core/runner.h"
#include "core/timer_quest.h"
#include "engine/app/app.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/io/files.h"
#include "engine/scene/touch.h"
#include "ui/api.h"
#include "ui/render_unit.h"
#include "ui/step_pool.h"
#include "ui/view_manager.h"

// Members are built from top to bottom and destroyed from bottom to top, so their order is part of
// the setup: log and clock first, then the engine, then the managers that work on it.
struct UiTest : testing::Test {
  struct FreeAtEnd {
    ~FreeAtEnd() { Object::FreeDeleted(); }
  };
  std::string logged;  // faults; a test that expects some takes them out
  LogSink old_sink = SetLogSink([this](const std::string& line, bool warning) {
    if (warning) logged += line + "\n";
  });
  double clock = 0;
  HighPrecisionClock old_clock = SetHighPrecisionClock([this] { return clock; });

  // Destroyed after the engine and the managers below, so that objects they let go while ending
  // are freed too.
  FreeAtEnd last;
  Engine engine{{.package_path = MERGED_DATA, .gpu = false, .sound = false}};
  // The comma has the display set up before the first manager exists, but after the engine.
  Own<Runner> runner = (SetUpDisplay(), New<Runner>());
  Own<EventSystem> events = New<EventSystem>();
  Own<TimerQuest> timers = New<TimerQuest>();
  Own<NodeCleaner> cleaner = New<NodeCleaner>();
  Own<ConfigManager> configs = New<ConfigManager>();
  Own<StepPool> steps = New<StepPool>();
  Own<RenderUnit> stage = New<RenderUnit>();
  Own<ViewManager> windows = New<ViewManager>();

  UiTest() {
    auto paths = Engine::Get<FileUtils>().getSearchPaths();
    paths.insert(paths.begin(), SOURCE_FOLDER "/tests/ui/data/");
    Engine::Get<FileUtils>().setSearchPaths(paths);
    Engine::Get<App>().SetHandlers({.update = [this](double elapsed) {
      // Objects deleted in the last frame go first, before anything is updated.
      Object::FreeDeleted();
      NOW_TIME += elapsed;
      XuiApi::Update();
      runner->Update(NOW_TIME, elapsed);
    }});
  }

  // The log is checked while the sink still writes into this fixture. Both hooks capture it, so
  // they have to be put back before it dies.
  void TearDown() override {
    EXPECT_EQ(logged, "");
    PortBase::ForgetStubs();
    ResetGlobals();
    SetHighPrecisionClock(old_clock);
    SetLogSink(old_sink);
  }

  void Frame(int count = 1, double elapsed = 1 / 60.0) {
    while (count-- > 0) {
      // This clock moves only when a test sets it, whereas NOW_TIME grows by elapsed.
      HIGH_TIME_NOW = clock;
      Engine::Get<App>().RunFrame(elapsed);
    }
  }
  // The half rounds to the nearest frame: 0.3 seconds give 18.
  void Seconds(double seconds) { Frame(int(seconds * 60 + 0.5)); }

  // Presses a node as a finger does: whatever lies over it gets the touch.
  void Tap(Node node) {
    // A failure leaves only Tap; the test itself goes on.
    ASSERT_TRUE(node) << "there is no such node";
    Size size = node.GetContentSize();
    Point middle = node.As()->convertToWorldSpace({size.width / 2, size.height / 2});
    Engine::Get<TouchRouter>().Handle(XuiTouchEventType::Began, 0, middle);
    Engine::Get<TouchRouter>().Handle(XuiTouchEventType::Ended, 0, middle);
  }
};
