/*
 * Tests the reader for data files: ReadTables turns a text into a Value, and CheckTables looks for
 * faults that reading would let pass. Both take the text and a name for it, which error messages
 * put before the line number. Most tests run through a list of short texts and compare either the
 * result, written out by Line, or the message of the ScriptError. Assignments go into a table of
 * globals that the caller passes on from one text to the next.
 */
#include "core/table_reader.h"

#include <gtest/gtest.h>

#include "core/error.h"

namespace {

// A value as one line: {1, name=text}.
std::string Line(const Value& value) {
  // Anything but a table is written as it is, and nil as "nil", so that it differs from an empty
  // text.
  if (!value.IsTable()) return value.Str("nil");
  std::string text;
  for (const auto& [key, item] : value.Pairs()) {
    text += text.empty() ? "" : ",";
    // Count ends at the first gap. A number beyond it needs its key to be shown: {1,nil,3,nil} has
    // the count 1 and becomes {1,3=3}.
    if (key.IsText() || key.Int() > int64_t(value.Count())) text += key.Str() + "=";
    // Calls itself for inner tables, so it must not be given a table that holds itself.
    text += Line(item);
  }
  return "{" + text + "}";
}

TEST(ReadTables, UnderstandsEveryFormOfData) {
  // Text and expected line. Some cases are there for one detail: a byte order mark is skipped, [3]
  // closes the gap before [4], the last of two equal keys wins, nil removes a key, and names such
  // as return_to or nilly aren't taken for the words they begin with. 9007199254740993 has no
  // exact double, so it comes out right only if whole numbers are kept as such.
  const std::pair<std::string, std::string> cases[] = {
      {"return {}", "{}"},
      {"{1, 2; 3,}", "{1,2,3}"},
      {"\xEF\xBB\xBFreturn { id = 7, 'x', ['城'] = \"门\", [12]=-3 ; sub={ {a=1},{a=2} } };",
       "{x,12=-3,id=7,城=门,sub={{a=1},{a=2}}}"},
      {"return {[1]=5,[2]=6,[4]=8,[3]=7}", "{5,6,7,8}"},
      {"return {1,nil,3,nil}", "{1,3=3}"},
      {"return {a=1,b=2,a=3,b=nil}", "{a=3}"},
      {"return {0x1F, -0x10, 1.5, .5, 2.0, 1e3, - 4, 9007199254740993, true, false}",
       "{31,-16,1.5,0.5,2,1000,-4,9007199254740993,true,false}"},
      {R"(return {"a\"\n\65\x42\u{57CE}\z
           .", 'it"s', [[
ab]], [=[]]]=]})",
       "{a\"\nAB城.,it\"s,ab,]]}"},
      {"-- note\nreturn --[[ long\n]] { --[==[ ]] ]==] 1 --end\n}", "{1}"},
      {"return 5", "5"},
      {"", "nil"},
      {"return {return_to=1, nilly=2, true_name=3, id =4}", "{return_to=1,nilly=2,true_name=3,id=4}"},
  };
  for (const auto& [text, line] : cases) EXPECT_EQ(Line(ReadTables(text, "t")), line) << text;
}

TEST(ReadTables, AssignsToGlobalTablesAndNamesEarlierOnes) {
  // Both texts get this same table, which is how the second one finds what the first has assigned.
  Value globals = Value::NewTable();
  ReadTables(R"(Config = Config or {}; Config.scenes = Config.scenes or {}
                Config.common = {speed = 3}
                Config.scenes[3] = {name = "古城", base = Config.common})",
             "a", globals);
  // Config exists by now, so `Config or {}` keeps it; a new table here would drop the scenes.
  // Statements need no separator between them.
  ReadTables("Config = Config or {}  Config.scenes[4] = Config.scenes[3]  Config['x'] = 1", "b", globals);
  EXPECT_EQ(Line(globals["Config"]),
            "{scenes={3={name=古城,base={speed=3}},4={name=古城,base={speed=3}}},common={speed=3},x=1}");
  // Equal means the same table, not one with the same content: assigning a table shares it.
  EXPECT_EQ(globals["Config"]["scenes"][4], globals["Config"]["scenes"][3]);

  Value config = globals["Config"];  // writes of the game are undone, those of data stay
  config.Set("x", 2);
  config.Set("y", 2);
  // Data that is read after the game's write to y replaces it for good. UndoWrites then brings x
  // back from 2 to 1, but leaves y at 5.
  ReadTables("Config.y = 5", "c", globals);
  Value::UndoWrites();
  EXPECT_EQ(config["x"].Int(), 1);
  EXPECT_EQ(config["y"].Int(), 5);
}

TEST(ReadTables, ReportsErrorsWithTheirLine) {
  const std::pair<std::string, std::string> cases[] = {
      {"return {\n1,\n2 3}", "t:3: a comma or } is missing before '3}'"},
      {"return {a=}", "t:1: a name or a value is missing before '}'"},
      {"return {a={1,2}", "t:1: a comma or } is missing before the end"},
      {"return {\"abc\n\"}", "t:1: a text has no closing quote"},
      {"return {'a\\q'}", "t:1: a text holds an unknown \\ sequence"},
      {"return {[[a]}", "t:1: a long text or comment has no end"},
      {"return {12abc}", "t:1: a broken number: '12abc}'"},
      {"return {-inf}", "t:1: a broken number: '-inf}'"},
      {"return {[1.5]=2}", "t:1: the key of a table is a text or a whole number"},
      {"return {name=sword}", "t:1: nothing has the name sword"},
      {"Config.x = 1", "t:1: Config is no table"},
      {"return {} x = 1", "t:1: nothing may follow the returned value, but there is 'x'"},
      {"a = {b = {}} a.b.c = {a}", "t:1: a table can't hold itself"},
      {"os.execute('ls')", "t:1: os is no table"},
      {"return {}" + std::string(1, '\0'), "t:1: nothing may follow the returned value, but there is ''"},
  };
  for (const auto& [text, message] : cases) {
    try {
      ReadTables(text, "t");
      // Reached when nothing was thrown, which would otherwise pass unnoticed.
      ADD_FAILURE() << text;
    } catch (const ScriptError& error) {
      EXPECT_EQ(error.what(), message) << text;
    }
  }
}

TEST(CheckTables, NamesBrokenAndSecondEntriesByTheirLine) {
  // Gives the message of the error, or "" if the text is fine.
  auto fault = [](const std::string& text) -> std::string {
    try {
      CheckTables(text, "t");
    } catch (const ScriptError& error) {
      return error.what();
    }
    return "";
  };
  EXPECT_EQ(fault("return {\n  {id = 1\n  name = 2}}"), "t:3: a comma or } is missing before 'name'");
  EXPECT_EQ(fault("return {\n  [7] = {},\n  [8] = {},\n  [7] = {}}"), "t:4: a second [7]");
  // Entries without a key count too: the second {} is already number 2.
  EXPECT_EQ(fault("return {{}, {}, [2] = {}}"), "t:1: a second [2]");
  EXPECT_EQ(fault("return {[2] = {}, [3] = {}, [1] = {}, [2] = {}}"), "t:1: a second [2]");
  // The id 1 may appear in both rows, as they are separate tables. The second a is reported here,
  // while ReadTables would take the later value.
  EXPECT_EQ(fault("return {a = {id = 1}, b = {id = 1},\na = 3}"), "t:2: a second a");
  EXPECT_EQ(fault("return {\n  name = \"\xCC\xFA\xBD\xB3\"}"),
            "t:2: the file isn't in UTF-8: save it in that encoding");
  // The same keys in different tables are no fault, here [4] inside and outside of row 9.
  EXPECT_EQ(fault("return {{id = 1, 5}, {id = 1, 5}, [4] = 1, [9] = {[4] = 1}}"), "");
  // Names aren't looked up in a check. ReadTables would fail on Config.scenes and Lang without the
  // files that define them.
  EXPECT_EQ(fault("Config = Config or {}\nConfig.scenes[3] = {name = Lang.Scene3, from = Lang}"), "");
}

// Repeats an opening 100000 times without closing it. A reader that calls itself for every level
// without a limit would run out of stack and crash; an error that can be caught is expected
// instead.
TEST(ReadTables, StandsDeepNesting) {
  const int kMany = 100000;
  auto repeated = [](const std::string& text) {
    std::string all = "return ";
    for (int i = 0; i < kMany; ++i) all += text;
    return all;
  };
  for (const char* text : {"{", "{a=", "{[1]=", "{[{", "x or "})
    EXPECT_THROW(ReadTables(repeated(text), "t"), ScriptError) << text;
}

}  // namespace
