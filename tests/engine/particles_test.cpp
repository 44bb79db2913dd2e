/*
 * Loads particle descriptions from text, runs them by the scheduler and counts what they draw on a
 * canvas that only counts. Broken descriptions must give null and one log line each, naming the
 * file and the first line that can't be read.
 */
#include "engine/widgets/particles.h"

#include <gtest/gtest.h>

#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/io/files.h"
#include "engine/scene/scheduler.h"
#include "tests/engine/counting_canvas.h"

namespace {

struct ParticlesTest : testing::Test {
  Engine engine{{.gpu = false, .sound = false}};

  ParticlesTest() { Engine::Get<FileUtils>().setSearchPaths({UtilEx::getDataPath()}); }

  static Ref<XParticles> Load(const std::string& text) {
    UtilEx::writeText(UtilEx::getDataPath() + "10001.plist", text);
    return XParticles::create("10001.plist");
  }
  // Goes on from where the last call stopped, so the seconds of several calls add up. The 0.5
  // rounds the number of steps.
  static int CountAfter(XParticles& particles, float seconds) {
    for (int i = 0; i < int(seconds * 100 + 0.5f); ++i) Engine::Get<Scheduler>().Update(0.01f);
    CountingCanvas canvas;
    particles.Visit(canvas, {}, {}, DrawMode::Normal);
    return canvas.drawn;
  }
};

TEST_F(ParticlesTest, ComeFlyAndEnd) {
  auto particles = Load("picture spark.png\n\nrate 20\nseconds 1\nlife 0.5 0\nspeed 100 0\nangle 0 0\n");
  ASSERT_TRUE(particles);
  // At 0.4 s, 20 * 0.4 = 8 have come and none has reached its life of 0.5 s. At 0.9 s those of the
  // last 0.5 s are left, 10. The source ends at 1 s, so at 1.9 s all have gone.
  EXPECT_NEAR(CountAfter(*particles, 0.4f), 8, 1);
  EXPECT_NEAR(CountAfter(*particles, 0.5f), 10, 1);
  EXPECT_EQ(CountAfter(*particles, 1), 0);

  particles = Load("picture spark.png\nrate 1000000\nlife 0 0");
  // Whatever the rate, no more than 500 are drawn.
  EXPECT_LE(CountAfter(*particles, 0.1f), 500);
}

TEST_F(ParticlesTest, ABrokenFileIsLoggedAndGivesNull) {
  std::vector<std::string> log;
  auto old = SetLogSink([&](const std::string& line, bool) { log.push_back(line); });
  EXPECT_FALSE(XParticles::create("res/ps/10002.plist"));
  EXPECT_FALSE(Load("picture a.png\nrate many"));
  EXPECT_FALSE(Load("picture a.png\ncolor 1 2 3"));
  EXPECT_FALSE(Load("\x89PNG\r\n\x1a\n"));
  SetLogSink(old);
  // Lines end at the line feed alone, so the carriage return stays in the message.
  EXPECT_EQ(log, (std::vector<std::string>{
                     "res/ps/10002.plist: no particles", "10001.plist: bad line: rate many",
                     "10001.plist: bad line: color 1 2 3", "10001.plist: bad line: \x89PNG\r"}));
}

}  // namespace
