/*
 * Checks the conversions between hex text, packed numbers and Color3B, and what broken text gives.
 */
#include <gtest/gtest.h>

#include "core/color_def.h"
#include "engine/base/log.h"

namespace {

TEST(Colors, TurnFromOneFormToAnother) {
  EXPECT_EQ(C3b2Str(COLOR3B::BROWN), "512b1b");
  EXPECT_EQ(Str2C3b("00B4ff"), (Color3B{0, 180, 255}));
  // The pair "xy" is no hex number and counts as 255.
  EXPECT_EQ(Str2C3b("xy00ff"), (Color3B{255, 0, 255}));
  EXPECT_EQ(UInt2C3b(0xFF01F93B), ITEM_COLOR[GameEnum::ITEM_COLOR_GREEN]);
  // 46335 is 0xB4FF, so zeros must fill it up to six digits.
  EXPECT_EQ(UInt2Str(46335), "00b4ff");
  EXPECT_EQ(ITEM_COLOR[99], ITEM_COLOR[1]);
}

TEST(Colors, ABrokenTextIsWhite) {
  std::string logged;
  LogSink old = SetLogSink([&](const std::string& line, bool) { logged += line; });
  EXPECT_EQ(Str2C3b("#00b4ff"), COLOR3B::WHITE);
  SetLogSink(old);
  EXPECT_EQ(logged, "[Error] Str2C3b\t#00b4ff");
}

}  // namespace
