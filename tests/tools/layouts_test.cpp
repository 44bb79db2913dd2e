// The short form of layouts: positions, and errors for its authors.
#include "tools/layouts/layouts.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <sstream>

#include "core/table_reader.h"
#include "core/util.h"
#include "engine/engine.h"
#include "engine/text/fonts.h"

namespace {

namespace fs = std::filesystem;

// Each node as "name x,y wxh", followed by its inner nodes.
std::string Places(const Value& part) {
  std::string places;
  for (const Value& inner : part) {
    // The first that is there counts: the name, the picture's path or the text. Of a path only the
    // file name remains; without a slash rfind gives npos, and npos + 1 is 0, so the whole name
    // stays.
    const std::string name = inner["n"].Str(inner["p"].Str(inner["txt"].Str()));
    places += name.substr(name.rfind('/') + 1) + " " + inner["x"].Str() + "," + inner["y"].Str() + " " +
              inner["w"].Str() + "x" + inner["h"].Str() + "\n" + Places(inner);
  }
  return places;
}

Value Convert(const std::string& source) {
  const LayoutTable table = ConvertLayout(source);
  EXPECT_EQ(Join(table.faults, "\n"), "");
  return ReadTables(table.text, "layout");
}

TEST(LayoutForm, PlacePartsInRowsAndPanels) {
  const Value layouts = Convert(R"(
1 box 400x300 at 10,20
  row 100                      -- fixed, and what is left
    phLeft 96
    phRest
  panel row
    "说明" font 20
    labName right
    btnDo "领 取"
  grpCost
    row right
      item phItem
      labNeed 100
)");
  EXPECT_EQ(layouts[1]["x"].Int(), 10);
  // y counts upwards from the bottom. Pictures, buttons and the ph parts are placed by their
  // middle, texts by their upper left corner, grpCost by its lower left one. Parts stand 8 apart:
  // phRest gets 400 - 96 - 8 = 296, with its middle at 96 + 8 + 148 = 252. The panel keeps 16 on
  // each side, so the button of 50 makes it 82 high.
  EXPECT_EQ(Places(layouts[1]),
            "phLeft 48,250 96x100\nphRest 252,250 296x100\n"
            "panel_cover.png 200,151 400x82\n说明 16,163 40x24\nlabName 64,163 152x24\nbtnDo 304,151 160x50\n"
            "grpCost 0,22 400x80\nphItem 252,40 80x80\nlabNeed 300,52 100x24\n");
}

TEST(LayoutForm, RepeatAndStackParts) {
  const Value layouts = Convert(R"(
1 box 210x82
  grid 2 gap 10
    phPos# 20 x3
  stack 24
    img common1/flower 200x20
    labOver "满级" center
2 box 100x120
  stack                        -- places are told from the corner of all the room that there is
    img common1/flower 40x40 at 50,30
3 box 100x100
  phList
    cell phCell 40
      labCell
)");
  // A column of the grid is (210 - 10) / 2 = 100 wide. The third part wraps into a second row, 20
  // + 10 lower, which ends at 32; after a gap of 8 the stack fills the last 24.
  EXPECT_EQ(Places(layouts[1]),
            "phPos1 50,72 100x20\nphPos2 160,72 100x20\nphPos3 50,42 100x20\nflower.png 105,12 200x20\n"
            "labOver 0,24 210x24\n");
  EXPECT_EQ(Places(layouts[2]), "flower.png 50,30 40x40\n");
  EXPECT_EQ(layouts[3][1]["cell"].Str(), "phCell");
  // phCell has a size but no position of its own, so nothing is printed around its comma.
  EXPECT_EQ(Places(layouts[3]), "phList 50,50 100x100\nphCell , 100x40\nlabCell 0,40 100x24\n");
}

TEST(LayoutForm, PutColumnsUnderTheirHeadings) {
  const Value layout = Convert(R"(
1 box 400x300
  table phList 60
    "名次" 50 center
      labRank "1"
    "玩家"
      labName "青衫客"
    "" 88
      btnDo "邀请" small
)")[1];
  Value list, cell;
  std::map<std::string, double> headings;
  for (const Value& part : layout) {
    if (part["n"].Str() == "phList") list = part;
    if (part["n"].Str() == "phCell") cell = part;
    if (part["txt"]) headings[part["txt"].Str()] = part["x"].Num();
  }
  // Parts of a cell count from its left edge, headings from that of the box. The list is placed by
  // its middle, so half its width is taken off before the two are compared.
  const double left = list["x"].Num() - list["w"].Num() / 2;
  EXPECT_EQ(cell["w"], list["w"]);
  EXPECT_EQ(cell["h"], 60);
  std::map<std::string, double> texts;
  for (const Value& part : cell) texts[part["n"].Str()] = left + part["x"].Num();
  EXPECT_EQ(texts["labRank"], headings["名次"]);
  EXPECT_EQ(texts["labName"], headings["玩家"]);
}

TEST(LayoutForm, KeepTextsOfEntriesFromTheirSides) {
  const Value layout = Convert(R"(
1 box 200x122
  entry 54
    labName 40
    gap *
    btnDo small
  entry 60
    item phItem 40x40
    gap *
    column 60
      labLv
)")[1];
  // Texts keep 16 from the sides of an entry, the button and the item 8: btnDo ends at 148 + 44 =
  // 192 of 200, labLv at 124 + 60 = 184. The gap takes all the room that is left and so pushes
  // what follows to the right.
  EXPECT_EQ(Places(layout),
            "row.png 100,95 200x54\nlabName 16,107 40x24\nbtnDo 148,95 88x38\n"
            "row.png 100,30 200x60\nphItem 28,30 40x40\nlabLv 124,52 60x24\n");
}

TEST(LayoutForm, KeepSamplesFromPlayers) {
  const Value layout = Convert(R"(
1 box 300x400
  labName "龙吟剑"
  labEmpty "暂无" fixed
  btnDo "领 取"
  btnNext "下一级" sample
  imgHead head/1 80x80 sample
  imgDot common1/dot 80x80
)")[1];
  std::string shown, samples;
  for (const Value& part : layout) {
    shown += part["txt"].Str() + part["p"].Str() + "|";
    samples += part["sample"].Str() + "|";
  }
  // The text of a named label is a sample unless it says fixed; buttons and pictures keep theirs
  // unless they say sample. A sample moves to a key of its own and leaves txt or p empty.
  EXPECT_EQ(shown, "|暂无|领 取|||res/xui/common1/dot.png|");
  EXPECT_EQ(samples, "龙吟剑|||下一级|res/xui/head/1.png||");
}

TEST(LayoutForm, ReportFaultsToTheirAuthors) {
  // Each source comes with its first fault, or with an empty text if it has none. A character here
  // is 20 wide, so eight need 160. In the stacks a text of 60 on the left and a button of 160 on
  // the right overlap in 200, but not in 240. phA and phB need 50 + 8 + 70 = 128 of 100, which is
  // 28 too high.
  const std::pair<const char*, const char*> cases[] = {
      {"row", "1: error: a layout begins with its number and one of page, window, box"},
      {"1 box", "1: error: it needs a size, such as 480x320"},
      {"1 page\n  labName centre", "2: error: there is no word 'centre'"},
      {"1 page\n  thing", "2: error: what is 'thing'? Say its kind first, such as text or img"},
      {"1 page\n  labName font", "2: error: font needs a number"},
      {"1 page\n  labName !\"30\"", "2: error: a space is missing before the text in !\"30\""},
      {"1 page\n  imgBg common1/a", "2: error: a picture needs a path and a size"},
      {"1 page\n  labA\n  row\n    labA", "4: warning: there is another labA"},
      {"1 page\n  phPos# x2\n    cell phCell 80\n      labA\n  phB\n    cell phOther 80\n      labA", ""},
      {"1 box 100x100\n  btnA \"立即前往领取奖励\"", "2: warning: 60 too wide"},
      {"1 box 100x100\n  labA \"立即前往领取奖励\"",
       "2: warning: \"立即前往领取奖励\" is 160 wide and has 100"},
      {"1 box 100x100\n  \"立即前往领取奖励\"", ""},  // on two lines
      {"1 box 100x100\n  richA \"{color;48eb00;前往}领取\"", ""},
      {"1 box 100x100\n  phA 50\n  phB 70", "3: warning: the highest in a column that is 28 too high"},
      {"1 box 200x60 stack\n  \"甲乙丙\" left\n  btnB right", "3: warning: it covers what line 2 says"},
      {"1 box 240x60 stack\n  \"甲乙丙\" left\n  btnB right", ""},
      {"1 box 200x60 stack\n  labA \"甲乙丙\" left\n  btnB right", ""},
      {"1 box 200x60 stack\n  row\n    labA \"甲乙丙\"\n  img common1/a 80x60 left",
       "4: warning: it covers what line 3 says"},
      {"1 box 200x60 stack\n  img common1/a 80x60\n  labA \"甲乙丙\"", ""},
      {"1 box 200x60 stack\n  \"甲乙丙\"\n  imgDone common1/a 80x60", ""},
      {"1 box 200x60 stack\n  grpA\n    \"甲乙丙\"\n  grpB\n    \"甲乙丙\"", ""},
      {"1 box 100x53\n  richA \"甲乙丙丁戊甲乙丙丁戊\" lines 2", ""},
      {"1 box 100x52\n  richA \"甲乙丙丁戊甲乙丙丁戊\" lines 2",
       "2: warning: the highest in a column that is 1 too high"},
  };
  for (auto [source, fault] : cases) {
    const LayoutTable table = ConvertLayout(source);
    EXPECT_EQ(table.faults.empty() ? "" : table.faults[0], fault) << source;
    // An error leaves no table at all, while a warning still gives one.
    EXPECT_EQ(table.text.empty(), std::string(fault).find("error") != std::string::npos);
  }
}

TEST(LayoutForm, KeepTheKindOfAPageThatHasAColor) {
  EXPECT_EQ(Convert("1 page gold\n  \"甲\"")[1]["show"].Str(), "page");
}

TEST(LayoutForm, MeasureTextsAsTheClient) {
  Engine engine({.gpu = false, .sound = false});
  Font& font = Engine::Get<Fonts>().Get("");
  // Goes through the printable ASCII characters one by one, so a failure names the one whose width
  // differs.
  for (char c = ' '; c <= '~'; ++c)
    EXPECT_NEAR(MeasureText(std::string(1, c), 1), font.GetAdvance(char32_t(c)), 0.002f) << c;
}

TEST(LayoutForm, OfTheClientHaveNoFaults) {
  for (const char* folder : {SOURCE_FOLDER "/data", SOURCE_FOLDER "/src/game"})
    for (const auto& file : fs::recursive_directory_iterator(folder)) {
      if (file.path().extension() != ".ui") continue;
      std::stringstream text;
      // The unnamed stream lives until the end of this statement, so its buffer is still there
      // while it is copied.
      text << std::ifstream(file.path()).rdbuf();
      EXPECT_EQ(Join(ConvertLayout(text.str()).faults, "\n"), "") << file.path();
    }
}

}  // namespace
