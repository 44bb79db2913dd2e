/*
 * Tests Value, the type that holds data of the game: nil, truth values, numbers, texts, records
 * and tables. Tables are shared when a Value is copied, so a write through one is seen through the
 * others, and Copy is what separates them. Tables that are marked as loaded remember what the game
 * overwrites until UndoWrites. The large tests guard the storage behind it: order, space and
 * depth.
 */
#include "core/value.h"

#include <gtest/gtest.h>

#include "core/error.h"
#include "core/table.h"

namespace {

struct Slot {
  int stage = 0;
};

TEST(Value, ReadsMissingEntriesAsNil) {
  Value row = {{"cost", Value::List({{{"id", 3}, {"count", 20}}})}, {"name", "龙吟剑"}, {"zero", 0}};
  EXPECT_EQ(row["cost"][1]["count"].Int(), 20);
  // A missing entry is nil, and nil can be indexed again. A long path therefore needs no check at
  // each step.
  EXPECT_FALSE(row["cost"][2]["count"]);
  EXPECT_FALSE(row["nobody"]["ever"][7]);
  EXPECT_TRUE(row["zero"]);  // 0 counts as true
  EXPECT_EQ(row["name"].Str(), "龙吟剑");
  // Num gives a double, so this isn't a division of whole numbers, which would give 2.
  EXPECT_EQ((row["cost"][1]["count"].Num() / 8), 2.5);
}

TEST(Value, ListsGrowOverGapsAndEndAtThem) {
  Value list = Value::NewTable();
  list.Set(1, "a");
  list.Set(3, "c");
  // The entry at 3 lies behind a gap and isn't counted, though it can be read. Once 2 is set the
  // list reaches over it, and 3 are counted.
  EXPECT_EQ(list.Count(), 1u);
  list.Set(2, "b");
  EXPECT_EQ(list.Count(), 3u);
  list.Set(2, nullptr);
  EXPECT_EQ(list.Count(), 1u);
  EXPECT_EQ(list[3].Str(), "c");
  list.Set(2, "B");
  // The entries behind the removed one move up: "B" is 1 and "c" is 2 from now on.
  EXPECT_EQ(list.Remove(1).Str(), "a");
  std::string all;
  for (const Value& item : list) all += item.Str();
  EXPECT_EQ(all, "Bc");
}

TEST(Value, HoldsManyKeysOfEveryKindInOrderOfArrival) {
  Value table = Value::NewTable();
  for (int i = 0; i < 500; ++i) {
    table.Set("key" + std::to_string(i), i);
    // Numbers from 1000 on with steps of 7 never form a list, so they take the same path as texts.
    table.Set(1000 + i * 7, i);
  }
  for (int i = 0; i < 500; i += 2) table.Set("key" + std::to_string(i), nullptr);
  int names = 0, numbers = 0, last = -1;
  for (const auto& [key, value] : table.Pairs()) {
    if (key.IsText()) {
      // Half of the texts were removed in between, and the rest must still come in the order in
      // which they were added.
      EXPECT_GT(value.Int(), last);
      last = int(value.Int());
      ++names;
    } else {
      EXPECT_EQ(key.Int(), 1000 + value.Int() * 7);
      ++numbers;
    }
  }
  EXPECT_EQ(names, 250);
  EXPECT_EQ(numbers, 500);
  EXPECT_EQ(table["key499"].Int(), 499);
}

TEST(Value, SharesTablesAndRecords) {
  auto slot = std::make_shared<Slot>();
  Value a = {{"vo", slot}, {"inner", {{"n", 1}}}};
  // b shares the tables of a, while the copy has its own inner table. After the write below, a
  // reads 2 and the copy still 1.
  Value b = a, copy = a.Copy();
  b["inner"];
  Value inner = b["inner"];
  inner.Set("n", 2);
  EXPECT_EQ(a["inner"]["n"].Int(), 2);
  EXPECT_EQ(copy["inner"]["n"].Int(), 1);
  a["vo"].As<Slot>()->stage = 5;
  EXPECT_EQ(slot->stage, 5);
  // A record that is asked for as another type gives null instead of a wrong pointer.
  EXPECT_EQ(a["vo"].As<int>(), nullptr);
  inner.Set("self", inner);
  // The copy of a table that holds itself must hold itself too, and not the original. Copying it
  // level by level would never end.
  Value loop = inner.Copy();
  EXPECT_EQ(loop["self"], loop);
  inner.Set("self", nullptr);
  loop.Set("self", nullptr);
}

TEST(Value, WritesToLoadedTablesAreUndone) {
  Value row = {{"price", 10}, {"tags", Value::List({1, 2})}};
  row.MarkLoaded();
  row.Set("price", 5);
  // The second write to the same entry. The undo has to return to 10, the loaded value, and not to
  // the 5 between them.
  row.Set("price", 4);
  row.Set("item_id", 77);
  Value tags = row["tags"];
  // The inner table was marked along with the row, so its third entry goes as well.
  tags.Push(3);
  row.Set("", 1);
  Value::UndoWrites();
  EXPECT_EQ(row["price"].Int(), 10);
  EXPECT_FALSE(row[""]);
  EXPECT_FALSE(row["item_id"]);
  EXPECT_EQ(row["tags"].Count(), 2u);
}

TEST(Value, ManyWritesToOneEntryAreOneToUndo) {
  Value row = {{"stamp", 1}};
  row.MarkLoaded();
  for (int i = 0; i < 1000; ++i) row.Set("stamp", Value::List({i}));
  row.SetLoaded("stamp", 7);  // a file that was read since replaces both
  // This entry wasn't loaded, so the undo removes it. It doesn't fall back to the 1 that the game
  // wrote first.
  row.Set("own", 1);
  row.Set("own", false);
  Value::UndoWrites();
  EXPECT_EQ(row["stamp"].Int(), 7);
  EXPECT_TRUE(row["own"].IsNil());
}

TEST(Value, DeepTablesDoNotOverflowTheStack) {
  Value deep = 1;
  // Marking, copying and finally destroying this chain must work without a call inside a call for
  // each of its 50000 levels.
  for (int i = 0; i < 50000; ++i) deep = Value::List({deep});
  deep.MarkLoaded();
  EXPECT_EQ(deep.Copy()[1][1].Count(), 1u);
}

TEST(Value, DictionariesForgetRemovedKeys) {
  Value table = Value::NewTable();
  auto name = [](int i) { return "name" + std::to_string(i); };
  for (int i = 0; i < 5000; ++i) {
    table.Set(name(i), i);
    table.Set(1000000 + i, i);
    // Every round adds two keys and removes the two that are 50 rounds old, so about 100 are alive
    // while 10000 pass through. In the first 50 rounds the key was never there, and removing it
    // does nothing.
    table.Set(name(i - 50), nullptr);
    table.Set(1000000 + i - 50, nullptr);
  }
  // The places of removed keys must be used again, or there would be one for each key ever added.
  EXPECT_LT(detail::Table::Of(table)->Places(), 500u);
  EXPECT_EQ(table[name(4999)].Int(), 4999);
  // 4950 is the oldest that is left: the last round removed 4949.
  EXPECT_EQ(table[1004950].Int(), 4950);
}

TEST(Value, TextsOfNumbers) {
  for (auto [value, text] : std::initializer_list<std::pair<Value, const char*>>{
           {3.0, "3"}, {0.5, "0.5"}, {-7, "-7"}, {12.34, "12.34"}, {true, "true"}, {nullptr, ""}})
    EXPECT_EQ(value.Str(), text);
  EXPECT_EQ(Value(" 42 ").Int(), 42);
  // A text that is not wholly a number gives the default, rather than the 42 at its start.
  EXPECT_EQ(Value("42a").Int(-1), -1);
  EXPECT_THROW(Value(3).Set("a", 1), ScriptError);
}

TEST(Value, ReadsNumbersFromTexts) {
  // 9 is the default and marks the texts that aren't numbers. Blanks and line ends around a number
  // are fine, but not inside it, and blanks alone are no number.
  for (auto [text, number] :
       {std::pair{"2", 2}, {" 2\r\n", 2}, {"\t-7 ", -7}, {"2 3", 9}, {"2x", 9}, {" \n", 9}, {"", 9}})
    EXPECT_EQ(Value(text).Int(9), number) << '"' << text << '"';
}

}  // namespace
