// For tests of music, pictures and portraits: the run loop, and a local realm for downloads.
#pragma once
#include <gtest/gtest.h>

#include "core/fps_sample_util.h"
#include "core/process.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/render/resource_mgr.h"
#include "realm/realm.h"
#include "tests/core/run_loop.h"
#include "tests/engine/fake_audio.h"
#include "tests/engine/fake_binder.h"

// The order of the members matters: they are built from top to bottom and destroyed in reverse.
// `faults` comes before the sink that writes to it, and `last` before the engine, so that deleted
// objects are freed after the engine, the loop and the realm are gone.
struct MediaTest : testing::Test {
  struct FreeAtEnd {
    ~FreeAtEnd() { Object::FreeDeleted(); }
  };
  std::string faults;
  // Collects fault lines. Any left at the end fail the test, so a test that provokes some has to
  // clear them.
  LogSink old_sink = SetLogSink([this](const std::string& line, bool fault) { faults += fault ? line : ""; });
  FreeAtEnd last;
  Engine engine{{.gpu = false, .sound = false}};
  FakeAudio& audio = FakeAudio::Provide();
  FakeBinder& binder = FakeBinder::Provide();
  RunLoop loop;
  Own<FpsSampleUtil> fps = New<FpsSampleUtil>();
  Realm realm;
  double& now = NOW_TIME;

  MediaTest() {
    InitSearchPath();
    GLOBAL_CONFIG = {{"param_list", realm.param_list}};
    Engine::Get<ResourceMgr>().setDownloadUrl(realm.web.Url("update/data/"));
    Advance(1);
  }
  ~MediaTest() override {
    SetLogSink(old_sink);
    ResetGlobals();
    EXPECT_EQ(faults, "");
  }

  void Advance(double seconds, double frame_rate = 60) {
    // The small margin absorbs rounding: Advance(1 / 60.0) runs one frame and not a second one.
    for (double end = now + seconds - 1e-6; now < end;) {
      engine.RunPosted();
      loop.runner->Update(now += 1 / frame_rate, 1 / frame_rate);
    }
  }
  // Runs frames until `done` returns true; false: it took too long.
  template <class F>
  bool Until(F done) {
    for (int i = 0; i < 5000; ++i) {
      if (done()) return true;
      Advance(1 / 60.0);
      // Downloads need real time, not just game time. With 5000 rounds of at least a millisecond,
      // the wait lasts five seconds or more before it fails.
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return false;
  }
  // The prefix is the download address set in the constructor, so `path` is the one the game asks
  // for.
  void Put(const std::string& path, const std::string& content) {
    realm.web.Put("update/data/" + path, content);
  }
};
