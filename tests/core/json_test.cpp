#include "core/json.h"

#include <gtest/gtest.h>

namespace {

TEST(Json, KeepsWhatItReads) {
  const std::string text = R"({"名":"龙\n","list":[1,2.5,{"deep":true}],"big":-9007199254740993,"none":{}})";
  Value value = ReadJson(text);
  EXPECT_EQ(value["list"][3]["deep"], Value(true));
  EXPECT_EQ(value["big"].Int(), -9007199254740993);
  EXPECT_EQ(WriteJson(value), text);
}

TEST(Json, AnswersNothingForBadText) {
  const std::string bad[] = {"", "{", "{\"a\":1", "[1,]", "nul", "{} x", "\"\xff\"", std::string(1000000, '['),
                             "{\"a\":" + std::string(1000, '[') + std::string(1000, ']') + "}"};
  for (const std::string& text : bad) EXPECT_TRUE(ReadJson(text).IsNil()) << text.substr(0, 20);
}

TEST(Json, RefusesATableThatHoldsItself) {
  Value table = Value::NewTable();
  table.Set("self", table);
  EXPECT_EQ(WriteJson(table), "");
  table.Set("self", {});
}

}  // namespace
