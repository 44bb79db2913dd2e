/*
 * Compares text set from font tags with the same runs added by hand, by means of Draw. Markup
 * whose tags do not pair up has to appear unchanged and to log one line.
 */
#include "ui/rich_text/html_text_util.h"

#include "tests/game.h"
#include "tests/ui/rich_text/drawing.h"

namespace {

struct Words {
  const char* text;
  Color3B color;
  float size = 20, outline = 0;
};

TEST(HtmlTextUtil, FontTagsSetTheirText) {
  Game g;
  const Color3B white, red{255, 0, 0}, green{0, 255, 0};
  // Attributes reach beyond their own tag: the green of the inner b also colours a and c of the
  // outer tag, and the outline set for y also holds for x before it, though x keeps size 20.
  const std::initializer_list<std::pair<std::string, std::vector<Words>>> cases = {
      {"白 < 黑 <b>", {{"白 < 黑 <b>", white}}},
      {"", {}},
      {"<font color='#ff0000'>a</font>b", {{"a", red}, {"b", white}}},
      {"<font size='30'>a<font color='#00ff00'>b</font>c</font>",
       {{"a", green, 30}, {"b", green, 30}, {"c", green, 30}}},
      {"<font color='#ff0000'>a</font><font size='28'>b</font>", {{"a", red}, {"b", red, 28}}},
      {"x<font outline_size='2' size='30'>y</font>", {{"x", white, 20, 2}, {"y", white, 30, 2}}},
  };
  auto rich = XUI::CreateRichText(0, 0), expected = XUI::CreateRichText(0, 0);
  for (const auto& [text, runs] : cases) {
    // The same text is used for all cases, so SetString has to replace what the last case left.
    HtmlTextUtil::SetString(*rich, text);
    expected->removeAllElements();
    for (const Words& run : runs)
      XUI::RichTextAddText(*expected, run.text, run.size, run.color, 255, run.outline);
    EXPECT_EQ(Draw(*rich), Draw(*expected)) << text;
  }
}

TEST(HtmlTextUtil, ShowsTagsThatDoNotMatch) {
  Game g;
  auto rich = XUI::CreateRichText(0, 0);
  for (std::string text :
       {"x<font color='#ff0000'>y", "a</font>b", "a</font><font>b", "a<font", "<font </font>", "</font>"}) {
    // Empties the log, so that the comparison below sees the line of this text alone.
    g.Logged();
    HtmlTextUtil::SetString(*rich, text);
    EXPECT_EQ(rich->getString(), text);
    EXPECT_EQ(g.Logged(), "html格式错误，找不到对应的标签\n");
  }
}

}  // namespace
