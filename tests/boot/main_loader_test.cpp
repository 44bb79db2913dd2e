/*
 * Tests the order in which MainLoader runs tasks and PlayTask creates and deletes modules. Fake
 * tasks and modules append their names to the shared text `told`, and Frame adds a dot after each
 * update, so one string shows what happened in which frame. PlayTest extends the MainLoaderTest
 * fixture with a clock of its own, so a test decides how long loading seems to take.
 */
#include "boot/main_loader.h"

#include "boot/play_task.h"
#include "core/event_system.h"
#include "core/global_events.h"
#include "core/runner.h"
#include "engine/base/clock.h"
#include "tests/boot/test_client.h"

namespace {

std::string told;  // what happened, in order

// Returns `end` at the update that brings `left` to 0: with 2, the first update gives FINE and the
// second `end`.
struct Told : LoaderTask {
  Told(const char* name, int updates, TaskStatus end = TASK_STATUS_DONE)
      : name(name), left(updates), end(end) {}
  const char* Name() const override { return name; }
  void Start() override { told += "+" + std::string(name); }
  TaskStatus Update(double) override {
    told += name;
    return --left > 0 ? TASK_STATUS_FINE : end;
  }
  void Stop() override { told += "-" + std::string(name); }
  const char* name;
  int left;
  TaskStatus end;
};

struct MainLoaderTest : testing::Test {
  // Declared first and so destroyed last: deleted objects are freed once the loader and the engine
  // are gone.
  FreeAtEnd last;
  Engine engine{{.package_path = SOURCE_FOLDER "/data", .gpu = false, .sound = false}};
  Own<MainLoader> loader = New<MainLoader>();
  LogSink old_sink = SetLogSink([this](const std::string& line, bool) { logged += line + "\n"; });
  std::string logged;
  void SetUp() override { told.clear(); }
  void TearDown() override { SetLogSink(old_sink); }
  void Frame(int count) {
    for (; count > 0; --count) {
      engine.RunPosted();
      loader->Update(0.1);
      told += ".";
    }
  }
};

TEST_F(MainLoaderTest, RunsOneSerialTaskAfterTheOther) {
  loader->PushTask(New<Told>("a", 2));
  loader->PushTask(New<Told>("b", 1, TASK_STATUS_EXIT));
  loader->PushTask(New<Told>("c", 9));
  loader->PushTask(New<Told>("d", 9));
  Frame(7);
  // Starting takes a frame of its own, so a with its two updates fills three. After EXIT the next
  // task follows just as after DONE.
  EXPECT_EQ(told, "+a.a.a-a.+b.b-b.+c.c.");
  loader->Stop();
  EXPECT_TRUE(told.ends_with(".-c")) << told;
}

TEST_F(MainLoaderTest, RunsParallelTasksFromTheLast) {
  loader->AddTask(New<Told>("a", 3));
  loader->AddTask(New<Told>("b", 1));
  loader->AddTask(New<Told>("c", 9));
  Frame(2);
  loader->Stop();
  // Updates go from the last task to the first, so b can leave in the first frame and a still gets
  // its turn.
  EXPECT_EQ(told, "+a+b+ccb-ba.ca.-c-a");
}

// --- the play task ---

template <char kName>
struct Part : Object {
  void Init() override {
    Object::Init();
    told += kName;
    // The name is logged before the throw, so a failed module shows up too. `fails` is separate
    // for each kName.
    if (kName == fails) throw ScriptError("no");
  }
  void Delete() override {
    told += std::string("-") + kName;
    Object::Delete();
  }
  static inline char fails = 0;
};
const Module parts[] = {{"TestPartA", &detail::MakeModule<Part<'a'>>},
                        {"TestPartB", &detail::MakeModule<Part<'b'>>},
                        {"TestPartC", &detail::MakeModule<Part<'c'>>}};

struct Waiting : Object {
  void Init() override {
    Object::Init();
    AddDelayTimer([] { told += "!"; }, 0.25);
  }
};
const Module waiting{"TestWaiting", &detail::MakeModule<Waiting>};

struct PlayTest : MainLoaderTest {
  ModuleLists lists{
      {"Runner", "EventSystem", "TestPartA"}, {"NobodyBuiltThis", "TestPartB", "TestPartC"}, {"res/sheet"}};
  double clock = 0, step = 0;  // the clock moves by a step at each look at it
  HighPrecisionClock old_clock = SetHighPrecisionClock([this] { return clock += step; });
  PlayTask& Push() {
    Own<PlayTask> task = New<PlayTask>(lists);
    PlayTask& pushed = *task;
    loader->PushTask(std::move(task));
    return pushed;
  }
  // The clock's function captures this fixture and `fails` is static, so both must be put back
  // before the next test.
  void TearDown() override {
    loader = nullptr;
    SetHighPrecisionClock(old_clock);
    Part<'b'>::fails = 0;
    MainLoaderTest::TearDown();
  }
};

TEST_F(PlayTest, CreatesAllModulesAndDeletesThemTheOtherWayRound) {
  PlayTask& play = Push();
  Frame(3);
  EXPECT_EQ(told, "..abc.");
  // Counts the six names of the first two lists, also NobodyBuiltThis, which logs nothing.
  EXPECT_EQ(play.load_done, 6);
  EXPECT_EQ(play.state, PlayTask::STATE_INIT);  // waits for the sheet
  Frame(2);
  EXPECT_EQ(play.state, PlayTask::STATE_UPDATE);
  EXPECT_EQ(play.load_done, play.load_total);
  loader->Stop();
  EXPECT_TRUE(told.ends_with("-c-b-a")) << told;
  EXPECT_FALSE(Runner::Instance);
}

TEST_F(PlayTest, CreatesOneModuleAFrameWhenTimeIsShort) {
  step = 0.02;
  Push();
  Frame(8);
  // From the third frame on, each frame takes one name. Runner, EventSystem and NobodyBuiltThis
  // use up the frames that show only a dot.
  EXPECT_EQ(told, "....a..b.c.");
}

TEST_F(PlayTest, TimersOfItsModulesWaitTheirDelay) {
  lists = {{"Runner", "EventSystem", "TimerQuest", "TestWaiting"}, {}, {}};
  NOW_TIME = 50;  // seconds that the update has taken
  Push();
  for (int i = 0; i < 7; ++i, NOW_TIME += 0.1) Frame(1);
  EXPECT_EQ(told, ".....!..");
}

TEST_F(PlayTest, StaysOnTheLoaderScreenWhenAModuleFails) {
  Part<'b'>::fails = 'b';
  PlayTask& play = Push();
  Frame(5);
  EXPECT_EQ(play.state, PlayTask::STATE_INIT_FAILD);
  EXPECT_NE(logged.find("[player] init faild:no"), std::string::npos);
  loader->Stop();
  // b is deleted in the frame where it fails and c is never created; a stays until Stop.
  EXPECT_EQ(told, "..ab-b...-a");
}

}  // namespace
