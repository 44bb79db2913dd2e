// Pictures as the GPU draws them, off-screen.
#include <gtest/gtest.h>

#include "engine/app/app.h"
#include "engine/engine.h"
#include "engine/render/pictures.h"
#include "engine/scene/game_scene.h"

namespace {

// Carries a callable into the scene tree, so that a test's canvas calls run inside a regular
// frame.
struct Drawing : XNode {
  explicit Drawing(std::function<void(Canvas&)> draw) : draw(std::move(draw)) {}
  void Draw(Canvas& canvas) override { draw(canvas); }
  std::function<void(Canvas&)> draw;
};

const Color4B kRed(255, 0, 0), kGreen(0, 255, 0), kBlue(0, 0, 255), kBlack(0, 0, 0);

struct RenderTest : testing::Test {
  // Window and design size are equal, so a canvas coordinate is also a pixel coordinate in the
  // expectations.
  RenderTest() {
    app.MakeWindow("", 100, 100);
    app.SetDesignSize(100, 100, ResolutionPolicy::ShowAll);
  }
  void Show(std::function<void(Canvas&)> draw) {
    Engine::Get<GameScene>().addChildToRenderGroup(Make<Drawing>(std::move(draw)), GRQ_UI);
    app.RunFrame(0);
    frame = app.ReadFrame();
  }
  Color4B At(int x, int y) const {  // from the lower left
    // The rows of the frame start at the top, so y is turned over: in a frame 100 high, y = 0
    // reads row 99. A pixel has four bytes, and alpha is left out of the comparison.
    const uint8_t* p = &frame.pixels[(size_t(frame.height - 1 - y) * frame.width + x) * 4];
    return {p[0], p[1], p[2]};
  }
  // Must stay above app: members are initialised in the order of declaration, and Engine::Get
  // needs the engine.
  Engine engine{{.sound = false, .visible = false}};
  App& app = Engine::Get<App>();
  Image frame;
};

TEST_F(RenderTest, ClipsNestAndTurn) {
  Show([](Canvas& canvas) {
    canvas.PushClip({10, 10, 50, 50});
    canvas.PushClip({40, 40, 50, 50});
    canvas.Fill({0, 0, 100, 100}, kRed);
    canvas.PopClip();
    canvas.Fill({0, 0, 20, 20}, kGreen);
    canvas.PopClip();
    const float half = std::sqrt(0.5f);
    // A turn by 45 degrees and a shift to x = 80. The square's corners land at (80, 0), (94, 14),
    // (80, 28) and (66, 14), so (80, 14) is its middle. (70, 2) is inside the bounding box but
    // outside the square, which a clip by plain rectangles would get wrong.
    canvas.world = {half, half, -half, half, 80, 0};
    canvas.PushClip({0, 0, 20, 20});  // stands on its corner at (80, 0)
    canvas.world = {};
    canvas.Fill({0, 0, 100, 100}, kBlue);
  });
  EXPECT_EQ(At(50, 50), kRed);
  EXPECT_EQ(At(30, 30), kBlack);
  EXPECT_EQ(At(70, 70), kBlack);
  EXPECT_EQ(At(15, 15), kGreen);
  EXPECT_EQ(At(5, 5), kBlack);
  EXPECT_EQ(At(80, 14), kBlue);
  EXPECT_EQ(At(70, 2), kBlack);
}

TEST_F(RenderTest, MasksNest) {
  Show([](Canvas& canvas) {
    canvas.BeginStencil(0.5f);
    canvas.Fill({0, 0, 60, 100}, {});
    canvas.Fill({40, 0, 40, 100}, {});                    // overlaps, and counts once
    // Alpha 100 of 255 is 0.39, below the threshold of 0.5, so x from 80 on stays outside the
    // mask.
    canvas.Fill({80, 0, 20, 100}, {255, 255, 255, 100});  // too transparent
    canvas.EndStencil();
    canvas.Fill({0, 0, 100, 100}, kRed);
    canvas.BeginStencil(0.5f);
    canvas.Fill({0, 50, 100, 50}, {});
    canvas.EndStencil();
    canvas.Fill({0, 0, 100, 100}, kGreen);
    canvas.PopClip();
    canvas.Fill({0, 0, 100, 10}, kBlue);  // the outer mask still holds
    canvas.PopClip();
    canvas.Fill({90, 90, 10, 10}, kBlue);
  });
  EXPECT_EQ(At(20, 30), kRed);
  EXPECT_EQ(At(50, 30), kRed);
  EXPECT_EQ(At(50, 70), kGreen);
  EXPECT_EQ(At(85, 50), kBlack);
  EXPECT_EQ(At(50, 5), kBlue);
  EXPECT_EQ(At(85, 5), kBlack);
  EXPECT_EQ(At(95, 95), kBlue);
}

// A ring of 2 pixels around a blue square, on a page among others.
Image Ring() {
  Image image{10, 10, {}};
  // Column i % 10 and row i / 10 both run from 2 to 7 inside, a blue square of 6 by 6.
  for (int i = 0; i < 100; ++i) {
    bool inside = i % 10 >= 2 && i % 10 < 8 && i >= 20 && i < 80;
    Color4B c = inside ? kBlue : kRed;
    image.pixels.insert(image.pixels.end(), {c.r, c.g, c.b, 255});
  }
  return image;
}

TEST_F(RenderTest, NinePiecesKeepTheCorners) {
  auto picture = Engine::Get<Pictures>().Add("ring", Ring());
  // Stretched as a whole, 10 pixels to 80, the left ring would reach x = 26 and colour (25, 20)
  // red.
  Show([&](Canvas& canvas) { canvas.DrawNine(*picture, {10, 10, 80, 40}, {2, 2, 6, 6}); });
  EXPECT_EQ(At(11, 30), kRed);
  EXPECT_EQ(At(25, 20), kBlue);
  EXPECT_EQ(At(75, 40), kBlue);
  EXPECT_EQ(At(88, 48), kRed);
  EXPECT_EQ(At(9, 30), kBlack);
}

TEST_F(RenderTest, ModesChangeColours) {
  auto picture = Engine::Get<Pictures>().Add("ring", Ring());
  Show([&](Canvas& canvas) {
    for (DrawMode mode : {DrawMode::Normal, DrawMode::Grey, DrawMode::Review}) {
      canvas.mode = mode;
      canvas.Draw(*picture, {0, 0, 10, 10});
      canvas.world.tx += 20;
    }
  });
  EXPECT_EQ(At(0, 5), kRed);
  Color4B grey = At(20, 5), tinted = At(45, 5);
  EXPECT_EQ(grey.r, grey.b);
  EXPECT_GT(grey.r, 0);
  EXPECT_NEAR(tinted.b, 230, 1);  // 0.9 opaque on black
}

}  // namespace
