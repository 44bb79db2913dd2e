/*
 * Checks how WriteOutTables turns a short form with "each" lines into finished tables, one for
 * each value where the name has a #, and that a broken source is reported with the number of its
 * line.
 */
#include "tools/tables/tables.h"

#include <gtest/gtest.h>

#include <stdexcept>

TEST(Tables, RepeatLinesForEachValue) {
  const auto tables = WriteOutTables("Sword#",
                                     "-- two swords\n"
                                     "each sword = 墨 青, price = 5 10\n"
                                     "  return {\"${sword}剑\",\n"
                                     "    each level = 二..三\n"
                                     "      {\"$level阶\", $(price * (level - 1) / 4 + 1), $(price // 3)},\n"
                                     "  }\n");
  // Sword1 has price 5: level 2 gives 5 * (2 - 1) / 4 + 1 = 2.25, and 5 // 3 is 1. Sword2 at level
  // 3 gives 10 * 2 / 4 + 1 = 6. The numerals 二 and 三 are printed as written but count as 2 and 3.
  EXPECT_EQ(
      tables,
      (std::map<std::string, std::string>{
          {"Sword1", "  return {\"墨剑\",\n      {\"二阶\", 2.25, 1},\n      {\"三阶\", 3.5, 1},\n  }\n"},
          {"Sword2", "  return {\"青剑\",\n      {\"二阶\", 3.5, 3},\n      {\"三阶\", 6, 3},\n  }\n"}}));
}

TEST(Tables, ASecondNumberInTheNameIsThatOfTheInnerValues) {
  const auto tables = WriteOutTables("Card#_#",
                                     "each suit = 龙 虎\n"
                                     "  each card = 1..2\n"
                                     "    return \"$suit$card\"\n");
  // Two suits with two cards each make four tables; Card2_1 is the second suit with its first
  // card.
  EXPECT_EQ(tables.size(), 4u);
  EXPECT_EQ(tables.at("Card2_1"), "    return \"虎1\"\n");
}

TEST(Tables, SayWhereTheirShortFormIsBroken) {
  auto fault = [](const std::string& text) -> std::string {
    try {
      WriteOutTables("Sword", text);
    } catch (const std::runtime_error& error) {
      return error.what();
    }
    return "";
  };
  EXPECT_EQ(fault("return {\n$price}"), "2: nothing is called 'price'");
  EXPECT_EQ(fault("each a = 1..3\n  $(a * 2"), "2: a bracket is missing");
  EXPECT_EQ(fault("each a = 1..3, b = 1 2\n  $a"),
            "1: each wants lists of one length, such as: each stage = 一 二, price = 5 10");
}
