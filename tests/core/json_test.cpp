/*
 * Checks that JSON survives reading and writing, and that bad input gives nil instead of an error.
 */
#include "core/json.h"

#include <gtest/gtest.h>

namespace {

TEST(Json, ReadsAndWritesValues) {
  for (const char* text :
       {R"({"b":[1,2.5,"龙\n",true],"a":{"x":-3}})", "[]", "{}", "5", R"("")", "[9007199254740993]"}) {
    Value value = ReadJson(text);
    // An empty array becomes the same empty table as an empty object, so it is written as "{}".
    EXPECT_EQ(WriteJson(value), std::string(text) == "[]" ? "{}" : text);
  }
  EXPECT_EQ(ReadJson("[1,null,3]")[3].Int(), 3);
  EXPECT_EQ(WriteJson({{"bad", "a\xFFz"}}), "{\"bad\":\"a\uFFFDz\"}");
}

TEST(Json, ReturnsNilForBadInput) {
  // Nesting this deep gives nil even when each bracket is closed.
  std::string deep(100000, '[');
  for (const std::string& text :
       {std::string(""), std::string("{\"a\":1"), std::string("{'a':1}"), std::string("[1] 2"),
        std::string("\"\xFF\""), deep, deep + std::string(100000, ']')})
    EXPECT_TRUE(ReadJson(text).IsNil()) << text.substr(0, 20);
  Value self = Value::NewTable();
  self.Set(1, self);
  EXPECT_EQ(WriteJson(self), "");
  self.Set(1, nullptr);
}

}  // namespace
