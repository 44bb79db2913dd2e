/*
 * Measures the text engine without a GPU or sound: drawing 500 texts that don't change, changing
 * one text, laying out 100 KB in a plain and in a rich text, and starting an engine up to its
 * first text. Apart from that last case, the engine is made before the timed loop, so its start
 * doesn't count.
 */
#include <benchmark/benchmark.h>

#include "engine/engine.h"
#include "engine/render/renderer.h"
#include "engine/text/rich_text.h"

namespace {

// Whole copies only, so no UTF-8 character is cut: kSentence has 59 bytes, and 100000 bytes take
// 1695 copies, which are 100005 bytes.
std::string Repeat(const std::string& part, size_t bytes) {
  std::string text;
  while (text.size() < bytes) text += part;
  return text;
}

const std::string kSentence = "剑出龙吟，山河皆动。获得Iron Sword 18,420件。";

// A frame with 500 unchanged texts.
void DrawUnchangedTexts(benchmark::State& state) {
  Engine engine{{.gpu = false, .sound = false}};
  auto root = Make<XNode>();
  root->setPosition(700, 300);
  for (int i = 0; i < 500; ++i) root->addChild(XText::create("听雨阁主 " + std::to_string(i) + "级"));
  Renderer renderer;
  for (auto _ : state) {
    renderer.Begin({1382, 768}, 1);
    root->Visit(renderer, {}, {}, DrawMode::Normal);
  }
  // Each glyph is a quad of four vertices.
  state.counters["glyphs"] = double(renderer.GetVertices().size()) / 4;
}
BENCHMARK(DrawUnchangedTexts)->Unit(benchmark::kMicrosecond);

void ChangeText(benchmark::State& state) {
  Engine engine{{.gpu = false, .sound = false}};
  auto text = XText::create();
  const std::string texts[] = {"战力 18,400", "战力 18,401"};
  // The two strings alternate, as setting the same one again could be skipped as no change.
  for (int i = 0; auto _ : state) text->setString(texts[++i % 2]);
}
BENCHMARK(ChangeText);

void LayOut100KbPlain(benchmark::State& state) {
  Engine engine{{.gpu = false, .sound = false}};
  const std::string text = Repeat(kSentence, 100000);
  for (auto _ : state) XText::create(text, "", 18, {400, 0});
}
BENCHMARK(LayOut100KbPlain)->Unit(benchmark::kMillisecond);

void LayOut100KbRich(benchmark::State& state) {
  Engine engine{{.gpu = false, .sound = false}};
  for (auto _ : state) {
    auto rich = XRichText::create();
    rich->setContentWH(400, 0);
    for (size_t bytes = 0; bytes < 100000; bytes += kSentence.size())
      rich->pushBackElement(XRichElementText::create(kSentence, "", 18));
    rich->layoutNow();
  }
}
BENCHMARK(LayOut100KbRich)->Unit(benchmark::kMillisecond);

void StartFonts(benchmark::State& state) {
  for (auto _ : state) {
    Engine engine{{.gpu = false, .sound = false}};
    XText::create("确定");
  }
}
BENCHMARK(StartFonts)->Unit(benchmark::kMicrosecond);

}  // namespace
