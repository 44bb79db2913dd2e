// 100 KB of text from another player: whatever it contains, it may not cost more than plain text of that
// length.
#include <benchmark/benchmark.h>

#include "engine/art/art.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/scene/scheduler.h"
#include "ui/rich_text/html_text_util.h"
#include "ui/rich_text/rich_text_util.h"

namespace {

// Whole parts only, so the text may be slightly longer than 100,000 bytes: 23 bytes repeated 4348
// times make 100,004. An empty part would never end the loop.
std::string Repeat(const std::string& part) {
  std::string text;
  while (text.size() < 100'000) text += part;
  return text;
}

void Show(benchmark::State& state, const std::string& text) {
  Engine engine{{.gpu = false, .sound = false}};
  auto old = SetLogSink([](const std::string&, bool) {});
  for (auto _ : state) {
    auto rich = XUI::CreateRichText(0, 0, 400);
    // The start of the text chooses the parser, so a text for HtmlTextUtil must begin with a font
    // tag.
    text.starts_with("<font") ? HtmlTextUtil::SetString(*rich, text)
                              : RichTextUtil::ParseRichText(*rich, text);
    rich->layoutNow();
    // The old text is released and the work it left behind is done while the clock stands, so that
    // it doesn't count for the next round.
    state.PauseTiming();
    rich = nullptr;
    engine.RunPosted();
    Engine::Get<Scheduler>().Update(0);
    state.ResumeTiming();
  }
  SetLogSink(old);
}

// Runs before main, so the benchmarks are known when the library looks for them. Each registration
// keeps its own copy of the text, as the list is gone after this lambda. In NestedTags both parts
// have 7 bytes, so 14,286 opening tags meet as many closing ones.
[[maybe_unused]] const bool registered = [] {
  const std::initializer_list<std::pair<const char*, std::string>> texts = {
      {"Plain", Repeat("abcdefghi ")},
      {"OpenBraces", Repeat("{")},
      {"EmptyMarks", Repeat("{}")},
      {"UnknownMarks", Repeat("{no;such}")},
      {"ManyFields", "{color" + Repeat(";") + "}"},
      {"ManyWords", "{wordwrap" + Repeat(";;a") + "}"},
      {"Colours", Repeat("{color;ff0000;a}")},
      {"Links", Repeat("{moveto;5;a}")},
      {"Faces", Repeat("{face;40}")},
      {"Stars", Repeat("{star;20;20}")},
      {"OpenTags", Repeat("<font>")},
      {"Tags", Repeat("<font size='9'>a</font>")},
      {"NestedTags", Repeat("<font>a") + Repeat("</font>")},
  };
  for (const auto& [name, text] : texts)
    benchmark::RegisterBenchmark((std::string("Show100Kb/") + name).c_str(), Show, text)
        ->Unit(benchmark::kMicrosecond);
  return true;
}();

// A text with 256 pictures that don't exist.
void PaintUnknownPictures(benchmark::State& state) {
  Engine engine{{.package_path = SOURCE_FOLDER "/data", .sound = false, .visible = false}};
  Art::Install();
  // The counter outlives the rounds: the first asks for x1 to x256, the second for x257 to x512,
  // so no name is asked for twice.
  for (int n = 0; auto _ : state) {
    std::string text;
    for (int i = 0; i < 256; ++i) text += "{image;res/x" + std::to_string(++n) + ".png;90,90}";
    RichTextUtil::ParseRichText(*XUI::CreateRichText(0, 0, 400), text);
  }
}
BENCHMARK(PaintUnknownPictures)->Unit(benchmark::kMicrosecond);

}  // namespace
