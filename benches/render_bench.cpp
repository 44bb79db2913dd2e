/*
 * Measures the CPU cost of a frame in which 2000 animated sprites move and change their depth. The
 * pictures are registered by name and size and get an empty image from the painter, so no files
 * are needed. Each round moves all the walkers, then runs a whole app frame; the counters describe
 * the last of these frames.
 */
#include <benchmark/benchmark.h>

#include "benches/limit.h"
#include "engine/app/app.h"
#include "engine/engine.h"
#include "engine/render/animate_sprite.h"
#include "engine/render/pictures.h"
#include "engine/render/renderer.h"
#include "engine/scene/game_scene.h"

namespace {

constexpr int kSheets = 40, kSprites = 2000, kPictures = 16;

// A frame of walking sprites, of which the lower ones cover the others, without the GPU's part.
void WalkingSprites(benchmark::State& state) {
  Engine engine{{.gpu = false, .sound = false}};
  App& app = Engine::Get<App>();
  app.MakeWindow("", 1382, 768);
  std::vector<Ref<Picture>> held;
  for (int sheet = 0; sheet < kSheets; ++sheet)
    for (int i = 0; i < kPictures; ++i)
      held.push_back(Engine::Get<Pictures>().Add(std::to_string(sheet) + "/run_" + std::to_string(i) + ".png",
                                                 {200, 200}));
  Engine::Get<Pictures>().SetPainter([](const std::string&, Size) { return Image(); });

  struct Walker {
    Ref<AnimateSprite> sprite;
    Point at, speed;
  };
  std::vector<Walker> walkers;
  for (int i = 0; i < kSprites; ++i) {
    auto sprite = AnimateSprite::create(std::to_string(i % kSheets) + ".png", "run", AnimateSprite::kEndless,
                                        0.1f + float(i % 7) * 0.01f);
    Engine::Get<GameScene>().addChildToRenderGroup(sprite, GRQ_SCENE_OBJ);
    // Neighbours in this list use different sheets, and the remainders spread places and speeds
    // without random numbers, so each run shows the same scene.
    walkers.push_back({sprite, {float(i * 37 % 1382), float(i * 53 % 768)}, {float(i % 11), float(i % 13)}});
  }
  app.RunFrame(0);
  app.RunFrame(0);
  for (auto _ : state) {
    for (Walker& w : walkers) {
      // Who leaves at one edge comes back at the other: 1380 + 5 becomes 3.
      w.at = {std::fmod(w.at.x + w.speed.x, 1382.0f), std::fmod(w.at.y + w.speed.y, 768.0f)};
      w.sprite->setPosition(w.at);
      // A smaller y gives a higher order: -20 for y = 20 is drawn after -700 for y = 700. Most
      // walkers change it in each frame, so sorting is part of the cost.
      w.sprite->setLocalZOrder(-int(w.at.y));
    }
    app.RunFrame(1 / 60.0);
  }
  state.counters["quads"] = double(app.GetRenderer().GetVertices().size()) / 4;
  state.counters["draw calls"] = double(app.GetRenderer().GetBatches().size());
  state.counters["pages"] = double(Engine::Get<Pictures>().GetPages().Count());
}
BENCHMARK(WalkingSprites)->Unit(benchmark::kMicrosecond);
static const Limit frame("WalkingSprites", "CPU", 500), draws("WalkingSprites", "draw calls", 8);

}  // namespace
