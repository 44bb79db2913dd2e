// The small tools: numbers, texts, tables, times.
#include <gtest/gtest.h>

#include "core/bit.h"
#include "core/debug.h"
#include "core/fps_sample_util.h"
#include "core/game_math.h"
#include "core/global_func.h"
#include "core/list.h"
#include "core/runner.h"
#include "core/state_machine.h"
#include "core/time_util.h"
#include "core/util.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/scene/actions.h"
#include "engine/scene/node.h"

namespace {

// Gives the tests an engine without picture and sound, a runner for the clock, and the log as one
// text, in which a test can also see that nothing was logged.
struct Tools : testing::Test {
  Engine engine{{.package_path = SOURCE_FOLDER "/data", .gpu = false, .sound = false}};
  Own<Runner> runner = New<Runner>();
  std::string logged;
  LogSink old_sink = SetLogSink([this](const std::string& line, bool) { logged += line + "\n"; });
  // The order counts: the runner ends and deleted objects are freed while the engine still exists,
  // and what they log can still go to `logged`. Afterwards the old sink returns, as the one here
  // refers to this fixture.
  void TearDown() override {
    runner = nullptr;
    Object::FreeDeleted();
    SetLogSink(old_sink);
  }
};

// --- numbers and places ---

TEST_F(Tools, DirectionsCountFromUpAndClockwise) {
  using namespace GameMath;
  // Goes through the eight directions and back again: from number to offset to number. Pictures
  // exist for some directions only, so the test also takes the one that is drawn and checks that
  // flipping its x gives the wanted offset.
  for (int dir = 0; dir < 8; ++dir) {
    auto [x, y] = DirOffset[dir];
    EXPECT_EQ(GetDirectionNumber(x, y), dir);
    auto [art, flipped] = GetResDirNumAndFlipFlag(dir);
    EXPECT_EQ(DirOffset[art].x, flipped ? -x : x);
    EXPECT_EQ(DirOffset[art].y, y);
    EXPECT_EQ(DirOffset[GetNegativeDirection(dir)].x, -x);
  }
  // One step before 0 wraps round to 7, up-left.
  EXPECT_EQ(GetRightDirection(-1), DirUpLeft);
  EXPECT_EQ(NormalizeAngle(-30), 330);
  // Angles count from the right, unlike the numbers of directions, and full turns drop out: 720 is
  // 0.
  EXPECT_EQ(Angle2DirNumber(720), DirRight);
  // The border between two directions, half of 45 degrees, belongs to the next one.
  EXPECT_EQ(Angle2DirNumber(22.5), DirUpRight);
}

TEST_F(Tools, BitsCountFromOne) {
  // 5 is 101 in binary: bit 1 is set and bit 2 is not, so 1 * 10 + 0.
  EXPECT_EQ(bit::_bitValue(5, 1) * 10 + bit::_bitValue(5, 2), 10);
  EXPECT_EQ(bit::_setBitValue(0, 32, true), 0x80000000u);
  // 65536 is 2 to the 16th, which is bit 17 when the lowest is bit 1.
  EXPECT_EQ(bit::_setBitValue(65536, 17, false), 0u);
  EXPECT_TRUE(HasBit(uint64_t(int64_t(-1)), 32));
  // The first argument is the low half: 2 * 2^32 + 1.
  EXPECT_EQ(bit::merge64(1, 2), 0x200000001);
}

// --- texts and tables ---

TEST_F(Tools, SplitsAndJoins) {
  for (const char* text : {"a,b", ",a", "a,,b", ""}) EXPECT_EQ(Join(Split(text, ","), ","), text);
  // One separator at the end adds no empty part, while those at the start and in the middle do. A
  // text that ends in one therefore doesn't come back from Join unchanged.
  EXPECT_EQ(Split("a,b,", ","), (std::vector<std::string>{"a", "b"}));
  // The separator is taken literally, even a percent sign: 1, %, %, %, 0.5.
  EXPECT_EQ(Join(Value::List({1, "%", 0.5}), "%"), "1%%%0.5");
}

TEST_F(Tools, FindsRowsByTheirFields) {
  Value rows = Value::List({{{"type", 1}, {"lv", 5}}, {{"type", 1}, {"lv", 9}}, {{"type", 2}, {"lv", 5}}});
  // Rows count from 1, so rows[2] is the one with type 1 and lv 9. The result is that very row,
  // not a copy.
  EXPECT_EQ(ListToMap(rows, {"type", "lv"})[1][9], rows[2]);
  EXPECT_EQ(ListToMapList(rows, {"type"})[1].Count(), 2u);
  // With depth 0 only the outer table is new and the rows are shared. Without a depth the rows are
  // copied too, and == tells them apart despite equal content.
  EXPECT_EQ(TableCopy(rows, 0)[1], rows[1]);
  EXPECT_FALSE(TableCopy(rows)[1] == rows[1]);
}

TEST_F(Tools, PrintsTablesThatHoldThemselves) {
  Value inner = {{"n", 1}}, table = {{"in", inner}};
  // Closes a circle. Print has to stop at a table that it is already inside of, and writes just
  // "up = table" there.
  inner.Set("up", table);
  Print("a", table);
  EXPECT_EQ(logged,
            "a\ttable\n2 = table\n  {\n    in = table\n    {\n      n = 1\n      up = table\n    }\n  }\n");
  // Opens the circle again before both values leave their scope.
  inner.Set("up", nullptr);
}

TEST_F(Tools, ListsCountFromOneAndGrowWhenWritten) {
  List<int> list(2, 7);
  // Writing beyond the end fills the gap, so entry 3 becomes 0.
  list.Set(4, 1);
  EXPECT_EQ(list, (List<int>{7, 7, 0, 1}));
  // Reading outside, below as well as above, gives 0 and doesn't throw; writing to 0 does.
  EXPECT_EQ(list[0] + list[5], 0);
  EXPECT_THROW(list.Set(0, 1), ScriptError);
  // The largest index that fits, which a small negative number turns into. It is refused, as
  // growing that far would use up the memory.
  EXPECT_THROW(list.Set(uint32_t(-1), 1), ScriptError);
}

TEST_F(Tools, WritesLevelsAndCounts) {
  using namespace GlobalFunc;
  // Tens have no leading one (十, not 一十), and numbers such as 120 stay in digits.
  EXPECT_EQ(GetChinese(0) + GetChinese(10) + GetChinese(11) + GetChinese(20) + GetChinese(25),
            "零十十一二十二十五");
  EXPECT_EQ(GetChinese(120), "120");
  // Below 10000 the number is written as it is; from there in units of 10000 and of 100 million,
  // rounded to one digit: 1.26 becomes 1.3.
  EXPECT_EQ(FormatHpVal(9999) + FormatHpVal(10000) + FormatHpVal(1.26e8), "99991.0万1.3亿");
  // Ten stars make a stage, and the tenth still belongs to the lower one: 10 is stage 1 with 10
  // stars, 11 is stage 2 with one. 0 is stage 1 without a star.
  EXPECT_EQ(GetStageStarStrByLv(10) + GetStageStarStrByLv(11, true) + GetStageStarStrByLv(0),
            "1阶10星二阶一星1阶0星");
  EXPECT_EQ(GetCircleLvStr(3, 0, true) + GetCircleLvStr(0, 80) + GetCircleLvStr(0, 0), "三转80级");
  EXPECT_EQ(GetCountColorStr(5, 5), "{wordcolor;48eb00;5/5}");
  // The first "tab#" is followed by a letter and doesn't count. The second has 12 behind it, of
  // which one digit is taken.
  EXPECT_EQ(GetViewTabIndex("a#tab#x_tab#12").Int(), 1);
  EXPECT_FALSE(GetViewTabIndex("tab#"));
  EXPECT_EQ(GameMath::FormatNum("100") + GameMath::FormatNum("1000000"), "1001,000,000");
  EXPECT_EQ(logged, "");
}

TEST_F(Tools, WheelsStopAtTheirAngle) {
  Ref<XNode> wheel = Make<XNode>();
  wheel->setRotation(90);
  Ref<XAction> turn = GlobalFunc::GetRotateAction(90, 45);
  turn->Start(*wheel);
  // Step returns the time that the action didn't need. Its parts take 0.75 + 1.85 + 0.125 = 2.725
  // seconds, so 7.275 of the 10 are left.
  EXPECT_NEAR(turn->Step(*wheel, 10), 10 - 0.75 - 1.85 - 0.125, 1e-4);
  EXPECT_NEAR(wheel->getRotation(), 45, 1e-2);
}

// --- times ---

TEST_F(Tools, WritesTimes) {
  using namespace TimeUtil;
  // Hours go on past 24 and don't turn into days. In the second form 65.5 seconds become minutes,
  // seconds and hundredths.
  EXPECT_EQ(FormatSecond(360000) + " " + FormatSecond(65.5, 4) + " " + FormatSecond(3725, 0, "-"),
            "100:00:00 01:05:50 01-02-05");
  EXPECT_EQ(FormatSecond(0) + FormatSecond2MS(0) + " " + FormatSecond2HMS(-5), "00:00 00:00:00");
  EXPECT_EQ(FormatSecond2Str(86400), "1天0小时0分0秒");
  EXPECT_EQ(FormatSecond2Str(59, false) + FormatSecond2Str(0), "0秒");
  // 3725 is 3600 + 2 * 60 + 5. The last flag keeps the leading days although there are none, and
  // gives them two digits.
  EXPECT_EQ(FormatSecond2Str(3725, true, true), "00天1小时2分5秒");
  // Half a minute is shown as 1: what is left is rounded up to whole minutes.
  EXPECT_EQ(FormatColorTime(30, {}, "ff0000"),
            "{wordcolor;ff0000;0}天{wordcolor;ff0000;0}小时{wordcolor;ff0000;1}分");
  EXPECT_EQ(FormatColorTime(86399), "0天23小时60分");
}

TEST_F(Tools, UsesTheServersCalendar) {
  using namespace TimeUtil;
  const double now = GetTime({2024, 2, 28, 10, 30, 0});  // a Wednesday
  // This is 02:30 in UTC, so the calendar runs eight hours ahead of it, whatever the zone of the
  // computer.
  EXPECT_EQ(now, 1709087400);
  runner->Update(100, 1);
  // Sets the server's time for the present moment of the runner. From then on it follows the
  // runner's clock, so 3 seconds later it is now + 3.
  SetServerTime(now);
  runner->Update(103, 3);
  EXPECT_EQ(GetServerTime(), now + 3);
  SetServerTime(now);
  EXPECT_EQ(TodayServerLeftTime(), 13.5 * 3600);
  // Days of the week count from Sunday as 1, so 4 is Wednesday. That day has begun already, so the
  // wait is the rest of today, 13.5 hours, and six more days. For Thursday it is the rest of today
  // alone.
  EXPECT_EQ(RestTimeToWeekDay(4), 6 * 86400 + 13.5 * 3600);  // the next Wednesday
  EXPECT_EQ(RestTimeToWeekDay(5), 13.5 * 3600);
}

TEST_F(Tools, MeasuresTheFrameRate) {
  Own<FpsSampleUtil> fps = New<FpsSampleUtil>();
  double told = 0;
  fps->SetFpsCallback(fps->Tie([&](double rate) { told = rate; }));
  // 301 passes from 0 to 5 seconds, 60 a second. That is a good rate, and the callback isn't told
  // of it.
  for (int i = 0; i < 301; ++i) runner->Update(i / 60., 1 / 60.);
  EXPECT_NEAR(fps->GetFps(), 60, 0.01);
  EXPECT_NEAR(fps->GetLongFps(), 60, 0.01);
  EXPECT_EQ(told, 0);
  // Marks the sample under way as useless, so the pass of 30 seconds that follows isn't taken for
  // a very slow frame.
  fps->SetFpsSampleInvalid(true);
  runner->Update(36, 30);
  EXPECT_EQ(told, 0) << "the client was in the background";
  // Two passes of 3 seconds each are a rate of 1/3, which is told.
  for (int now : {39, 42}) runner->Update(now, 3);
  EXPECT_NEAR(told, 1 / 3., 0.01);
}

// --- states ---

TEST_F(Tools, StatesChangeOneAfterTheOther) {
  StateMachine<int> machine;
  std::string calls;
  // Registers a state whose callbacks write their part of the trace: name and value on entering, a
  // dot for an update, and "-" with the current name on leaving.
  auto add = [&](const char* name, std::function<void()> on_enter) {
    machine.SetStateFunc(
        name,
        [&calls, name, on_enter](int value) {
          calls += name + std::to_string(value);
          if (on_enter) on_enter();
        },
        [&calls](double) { calls += "."; }, [&] { calls += "-" + machine.GetStateName().Str() + " "; });
  };
  // Asks for two changes while A is still being entered. They wait for the next update, and the
  // later request replaces the earlier, so C is never entered here.
  add("A", [&] {
    machine.ChangeState("C", 9);
    machine.ChangeState("B", 9);
  });
  add("B", nullptr);
  add("C", [] { throw ScriptError("broken"); });
  machine.ChangeState("A", 5);
  EXPECT_TRUE(machine.IsInState("A"));
  machine.UpdateState(1);
  // On leaving A the machine already names the new state, hence "-B". B is entered with 0, as the
  // 9 of a waiting change isn't handed on.
  EXPECT_EQ(calls, "A5-B B0.");
  EXPECT_THROW(machine.ChangeState("C", 1), ScriptError);
  machine.ChangeState("B", 2);  // an error doesn't leave it stuck
  // A state without functions can be asked for. After the update the machine is in no state, and
  // its name is empty.
  machine.ChangeState("unknown", 2);
  machine.UpdateState(1);
  EXPECT_EQ(machine.GetStateName(), Name());
}

}  // namespace
