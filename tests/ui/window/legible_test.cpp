/*
 * Checks the functions that look through a finished window for texts a player could not read: too
 * wide or too high for their box, covered by something, or in small letters. The cases are built
 * from short layouts, and the answers are compared as whole sentences. FindIllegible and
 * FindSmallTexts only take a tree of nodes, so each test first builds one within a running Game.
 */
#include "ui/window/legible.h"

#include "core/table_reader.h"
#include "core/util.h"
#include "tests/game.h"
#include "ui/layout.h"
#include "ui/xui.h"

namespace {

TEST(Legible, FindsIllegibleTexts) {
  struct Case {
    const char *parts, *fault;
  };
  const Case cases[] = {
      {R"({t = "text", n = "a", x = 0, y = 100, w = 60, h = 22, tfs = 20, txt = "甲乙丙"})", ""},
      {R"({t = "text", n = "a", x = 0, y = 100, w = 60, h = 22, tfs = 20, txt = "甲乙丙丁"})",
       "a \"甲乙丙丁\" is 80 wide and has 60"},
      {R"({t = "text", n = "a", x = 0, y = 100, w = 60, h = 48, tfs = 20, txt = "甲乙丙丁"})", ""},
      {R"({t = "text", n = "a", x = 0, y = 100, w = 60, h = 48, tfs = 20, txt = "甲乙丙丁戊己庚辛"})",
       "a \"甲乙丙丁戊己庚辛\" is 57 high and has 48"},
      {R"({t = "btn", x = 80, y = 50, pn = "btn_gold_60x40.png", tfs = 20, txt = "甲乙丙丁"})",
       " \"甲乙丙丁\" is 80 wide and has 60"},
      {R"({t = "text", n = "a", x = 0, y = 100, w = 90, h = 22, tfs = 20, txt = "甲乙"},
          {t = "text", n = "b", x = 50, y = 100, w = 90, h = 22, tfs = 20, txt = "丙丁"})",
       ""},
      {R"({t = "text", n = "a", x = 0, y = 100, w = 90, h = 22, tfs = 20, txt = "甲乙"},
          {t = "layout", x = 30, y = 0, w = 90, h = 90,
            {t = "text", n = "b", x = 0, y = 90, w = 90, h = 22, tfs = 20, txt = "丙丁"}})",
       "b \"丙丁\" lies over a \"甲乙\""},
      {R"({t = "text", n = "a", x = 10, y = 100, w = 90, h = 22, tfs = 20, txt = "甲乙"},
          {t = "btn", n = "b", x = 40, y = 90, pn = "btn_gold_80x40.png"})",
       "a \"甲乙\" lies under b btn_gold_80x40.png"},
      {R"({t = "btn", n = "b", x = 40, y = 90, pn = "btn_gold_80x40.png"},
          {t = "text", n = "a", x = 10, y = 100, w = 90, h = 22, tfs = 20, txt = "甲乙"})",
       ""},
      {R"({t = "text", n = "a", x = 10, y = 100, w = 90, h = 22, tfs = 20, txt = "甲乙"},
          {t = "img9", n = "b", x = 40, y = 90, w = 90, h = 40, p = "res/xui/common_panel2/ty_xzhk.png"})",
       ""},
  };
  Game g;
  for (const Case& c : cases) {
    auto window = XUI::CreateLayout(100, 100, 200, 100);
    XUI::GeneratorUI(
        ReadTables("{t = \"layout\", x = 0, y = 0, w = 200, h = 100, " + std::string(c.parts) + "}", "test"),
        window);
    // The faults are joined by line breaks, so an empty string means that nothing was found, and a
    // second unexpected fault fails the case too.
    EXPECT_EQ(Join(FindIllegible(*window), "\n"), c.fault);
  }
}

TEST(Legible, TellsOfSmallLetters) {
  Game g;
  auto window = XUI::CreateLayout(100, 100, 200, 100);
  // size is used both as the height of the place and as the size of the letters. 18 still passes
  // and 16 does not.
  for (float size : {20.f, 18.f, 16.f})
    window->addChild(XUI::CreateText(100, size, 0, 0, HA_LEFT, "甲", size));
  Node rich = Node(window).Add(XUI::CreateRichText(100, 50));
  rich.ParseRichText("乙{colorandsize;ffffff;14;丙}");
  FindIllegible(*window);
  // A rich text is judged by its smallest part but named with all its letters: only 丙 is 14 high.
  EXPECT_EQ(Join(FindSmallTexts(*window), "|"), " \"甲\" is 16 high| \"乙丙\" is 14 high");
}

TEST(Legible, ChecksOnlyVisibleTexts) {
  Game g;
  auto list = XUI::CreateScrollView(100, 50, 200, 30);
  for (int i = 0; i < 2; ++i) list->addChild(XUI::CreateText(100, 15, 0, 0, HA_LEFT, "甲乙", 20));
  // Both texts lie in the same place, and the pair is reported once.
  EXPECT_EQ(FindIllegible(*list).size(), 1u);
  // The list shows 30 of its 300, and at the top that is the part from 270 up. The texts at 15 are
  // out of sight there and no longer count.
  list->setInnerSize(200, 300);
  list->jumpToTop();
  EXPECT_EQ(FindIllegible(*list).size(), 0u);
}

}  // namespace
