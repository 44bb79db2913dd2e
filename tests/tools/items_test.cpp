/*
 * Checks how JoinItems sorts the items of several features into packs by id, and what it throws
 * when an id is taken or out of range, or a brace is missing.
 */
#include "tools/items/items.h"

#include <gtest/gtest.h>

#include <stdexcept>

TEST(Items, OfAllFeaturesLieInPacksOfAHundred) {
  // The braces in the comment and in the quoted name must not count when the end of a row is
  // sought.
  const auto packs = JoinItems({
      {"bag",
       "-- money {\nreturn {\n  [100] = {name = \"a} \\\"\", conds = {{cond = 1}}},\n  [201] = {name = "
       "\"b\"},\n}"},
      {"ring", "return {[101] = {name = \"c\"}}"},
  });
  // Pack 1 ends with id 100, pack 2 with 200, so 201 is in pack 3.
  EXPECT_EQ(packs, (std::map<int, std::string>{
                       {1, "return {\n[100] = {id = 100, name = \"a} \\\"\", conds = {{cond = 1}}},\n}\n"},
                       {2, "return {\n[101] = {id = 101, name = \"c\"},\n}\n"},
                       {3, "return {\n[201] = {id = 201, name = \"b\"},\n}\n"}}));
}

TEST(Items, HaveIdsOfTheirOwn) {
  auto fault = [](const std::string& text) -> std::string {
    try {
      JoinItems({{"bag", "return {[7] = {}}"}, {"ring", text}});
    } catch (const std::runtime_error& error) {
      return error.what();
    }
    return "";
  };
  EXPECT_EQ(fault("return {[7] = {}}"), "Item 7 is in bag and in ring");
  EXPECT_EQ(fault("return {[15001] = {}}"), "ring: an item has an id from 1 to 15000");
  EXPECT_EQ(fault("return {[8] = {}"), "ring: a brace is missing");
  EXPECT_EQ(fault("return {[8] = {}}"), "");
}
