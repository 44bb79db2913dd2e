#include "engine/text/text.h"

#include <gtest/gtest.h>

#include <map>

#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/io/files.h"
#include "engine/render/pictures.h"
#include "engine/text/fonts.h"
#include "engine/text/utf8.h"
#include "tests/engine/counting_canvas.h"

namespace {

struct TextTest : testing::Test {
  Engine engine{{.gpu = false, .sound = false}};
};

// Notes where each glyph lands, in pixels of the frame.
struct Recorder : CountingCanvas {
  std::vector<Rect> glyphs;
  std::map<float, int, std::greater<>> lines;  // glyphs by the height of their baseline, the top line first

  void Draw(const Picture&, const Rect& to, Color4B, bool, bool) override {
    Point p = world.Apply({to.x, to.y}), q = world.Apply({to.x + to.width, to.y + to.height});
    glyphs.push_back({p.x * pixels, p.y * pixels, (q.x - p.x) * pixels, (q.y - p.y) * pixels});
    ++lines[world.ty];
  }

  std::string Lines() const {
    std::string all;
    for (auto& [y, count] : lines) all += (all.empty() ? "" : " ") + std::to_string(count);
    return all;
  }
};

TEST(Utf8, BrokenBytesShowAsOneReplacementCharacter) {
  for (auto [text, shown] : std::initializer_list<std::pair<std::string, std::string>>{
           {"剑a𠮷", "剑a𠮷"},
           {"剑\xE5\x89", "剑\uFFFD"},  // cut in the middle of a character
           {"\xC4\xE3\xBA\xC3"
            "b",
            "\uFFFD"
            "b"},                              // another encoding
           {"\xC0\xAF", "\uFFFD"},             // overlong
           {"\xED\xA0\x80剑", "\uFFFD剑"},     // half of a surrogate pair
           {"\xF5\x80\x80\x80", "\uFFFD"}}) {  // beyond the last character
    EXPECT_EQ(ToUtf8(ToChars(text)), shown);
  }
}

TEST(Utf8, CountsAndCutsByCharacter) {
  EXPECT_EQ(utf8FontCount("青衫客ab"), 5);
  EXPECT_EQ(utf8CharCount("青衫客ab"), 8);
  EXPECT_EQ(utf8CutByFontCount("青衫客ab", 2), "青衫");
  EXPECT_EQ(utf8CutByFontCount("青衫客ab", 9), "青衫客ab");
}

// Boxes of five Chinese characters; numbers of visible characters by line.
TEST_F(TextTest, LinesBreakAsReadersExpect) {
  for (auto [text, lines] : std::initializer_list<std::pair<std::string, std::string>>{
           {"一二三四五六七", "5 2"},
           {"一二三四五，六七", "4 4"},  // no comma at the start of a line
           {"一二三四《五》六", "4 4"},  // no bracket left behind at the end
           {"一二三四…………", "3 5"},
           {"攻击 18,420 点", "2 7"},  // numbers and words stay whole
           {"获得Iron Sword", "6 5"},
           {"abcdefghijklmnopqrstuvwxyz", "10 8 8"},  // except a word longer than the line
           {"一二\n\n三四\n", "2 2"},
           {"　一二三四　五六七八九", "4 5"},  // indented; the space between lines takes no room
           {"，，，，，，，", "5 2"},
           {"", ""}}) {
    auto node = XText::create(text, "", 20, {100, 200});
    Recorder canvas;
    node->Visit(canvas, {}, {}, DrawMode::Normal);
    EXPECT_EQ(canvas.Lines(), lines) << text;
  }
}

TEST_F(TextTest, ASideWithoutSizeFollowsTheText) {
  auto text = XText::create("一二三");
  EXPECT_EQ(text->getContentSize(), (Size{60, 24}));
  text->setString("一二三四五六\n七");
  EXPECT_EQ(text->getContentSize(), (Size{120, 48}));
  text->setContentWH(60, 0);
  EXPECT_EQ(text->getContentSize(), (Size{60, 72}));
  text->setContentWH(0, 100);
  EXPECT_EQ(text->getContentSize(), (Size{120, 100}));
}

TEST_F(TextTest, AFontOfTheClientReplacesItsStandIn) {
  auto width = [](const char* font) { return XText::create("Iron 剑", font, 40)->getContentSize().width; };
  const char* const kFont = "res/fonts/FZHTK.TTF";
  float plain = width(kFont), serif = width("res/fonts/title.ttf");
  EXPECT_NE(plain, serif);
  std::string data = UtilEx::getDataPath();
  Engine::Get<FileUtils>().setSearchPaths({data + "update"});
  UtilEx::copyFile("/usr/share/fonts/opentype/noto/NotoSerifCJK-Black.ttc",
                   data + "update/res/fonts/fzhtk.ttf");
  EXPECT_EQ(width(kFont), serif);
  EXPECT_EQ(width(""), serif);

  std::string warning;
  LogSink old = SetLogSink([&](const std::string& line, bool) { warning += line; });
  UtilEx::writeText(data + "update/res/fonts/broken.ttf", "no font at all");
  EXPECT_EQ(width("res/fonts/broken.ttf"), plain);
  EXPECT_EQ(warning, "not a font: " + data + "update/res/fonts/broken.ttf");
  SetLogSink(old);
}

TEST_F(TextTest, GlyphsHaveTheSizeAndPlaceOfFramePixels) {
  auto text = XText::create("剑a击b", "", 18);
  text->setPosition(33.3f, 20.7f);
  Recorder canvas;
  canvas.pixels = 1.40625f;  // a window of 1080 lines
  text->Visit(canvas, {}, {}, DrawMode::Normal);
  ASSERT_EQ(canvas.glyphs.size(), 4u);
  for (const Rect& glyph : canvas.glyphs)
    for (float side : {glyph.x, glyph.y, glyph.width, glyph.height})
      EXPECT_NEAR(side, std::round(side), 1e-3);
  EXPECT_GT(canvas.glyphs[0].height, 20);  // drawn at 25, not enlarged from 18
}

// A frame has time for two new letters.
struct Hasty : Recorder {
  int left = 2;
  bool HasTime() override { return left-- > 0; }
};

TEST_F(TextTest, ALineWaitsForItsLettersAndKeepsTheOldOnesMeanwhile) {
  auto text = XText::create("剑击风云");
  auto draw = [&](float pixels) {
    Hasty canvas;
    canvas.pixels = pixels;
    text->Visit(canvas, {}, {}, DrawMode::Normal);
    return canvas.glyphs;
  };
  EXPECT_EQ(draw(1).size(), 0u);
  const auto small = draw(1);
  EXPECT_EQ(small.size(), 4u);
  draw(1.5f);
  EXPECT_EQ(draw(1.5f).size(), 4u);
  EXPECT_GT(draw(1.5f)[0].height, small[0].height);
  text->setString("剑击长空");
  EXPECT_EQ(draw(1.5f).size(), 4u) << "two are known";
}

TEST_F(TextTest, GlyphsMakeRoomAndComeBack) {
  auto text = XText::create("一二三");
  Recorder first;
  Hasty second;  // glyphs at a known place don't wait for time
  text->Visit(first, {}, {}, DrawMode::Normal);
  auto& pictures = Engine::Get<Pictures>();
  EXPECT_GT(pictures.GetBytes(), 0u);
  Engine::Get<Fonts>().CountGlyph(1 << 25);
  engine.RunPosted();
  pictures.ReleaseUnused();
  EXPECT_EQ(pictures.GetBytes(), 0u);
  text->Visit(second, {}, {}, DrawMode::Normal);
  EXPECT_EQ(first.glyphs, second.glyphs);
}

}  // namespace
