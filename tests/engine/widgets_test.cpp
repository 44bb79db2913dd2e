#include <gtest/gtest.h>

#include "engine/engine.h"
#include "engine/render/pictures.h"
#include "engine/widgets/image.h"
#include "engine/widgets/layout.h"

namespace {

// Notes what is drawn, in the coordinates of the world.
struct Sketch : Canvas {
  struct Item {
    char what;  // P picture, N nine-slice, F fill, G polygon, S stencil ends, C clip, c its end
    Rect at;
    Color4B tint;
    DrawMode mode;
  };
  std::vector<Item> items;

  void Note(char what, const Rect& to, Color4B tint = {}) {
    Point a = world.Apply({to.x, to.y}), b = world.Apply({to.x + to.width, to.y + to.height});
    items.push_back({what, {a.x, a.y, b.x - a.x, b.y - a.y}, tint, mode});
  }
  void Draw(const Picture&, const Rect& to, Color4B tint, bool, bool) override { Note('P', to, tint); }
  void DrawNine(const Picture&, const Rect& to, const Rect&, Color4B tint) override { Note('N', to, tint); }
  void Fill(const Rect& to, Color4B tint) override { Note('F', to, tint); }
  void Polygon(const Point*, size_t, Color4B tint) override { Note('G', {}, tint); }
  void PushClip(const Rect& to) override { Note('C', to); }
  void BeginStencil(float, bool) override { Note('S', {}); }
  void EndStencil() override { Note('s', {}); }
  void PopClip() override { Note('c', {}); }

  static std::vector<Item> Of(XNode& node) {
    Sketch sketch;
    node.Visit(sketch, {}, {}, DrawMode::Normal);
    return sketch.items;
  }
};

std::string Kinds(const std::vector<Sketch::Item>& items) {
  std::string all;
  for (auto& item : items) all += item.what;
  return all;
}

struct WidgetsTest : testing::Test {
  Engine engine{{.gpu = false, .sound = false}};
  void AddPicture(const std::string& path, int width, int height) {
    Engine::Get<Pictures>().Add(path, {width, height, std::vector<uint8_t>(size_t(width * height * 4))});
  }
};

TEST_F(WidgetsTest, AnImageTakesTheSizeOfItsPictureAtOnce) {
  AddPicture("a.png", 40, 20);
  AddPicture("b.png", 10, 30);
  auto image = XImage::create();
  EXPECT_EQ(Kinds(Sketch::Of(*image)), "");
  image->loadTexture("a.png");
  EXPECT_EQ(image->getContentSize(), (Size{40, 20}));
  image->setContentWH(400, 200);
  image->setFlippedX(true);
  EXPECT_EQ(Sketch::Of(*image).at(0).at, (Rect{200, -100, -400, 200}));
  image->loadTexture("b.png");
  EXPECT_EQ(image->getContentSize(), (Size{10, 30}));

  auto nine = XImage::create9Sprite("a.png");
  EXPECT_EQ(nine->getContentSize(), (Size{40, 20}));
  nine->setContentWH(400, 200);
  nine->loadTexture("b.png");
  EXPECT_EQ(nine->getContentSize(), (Size{400, 200})) << "a frame keeps its size";
  EXPECT_EQ(Kinds(Sketch::Of(*nine)), "N");
}

TEST_F(WidgetsTest, ALayoutHasAGroundOfItsOwnOpacityAndClips) {
  AddPicture("a.png", 40, 20);
  auto layout = XLayout::create(100, 50);
  layout->addChild(XImage::create("a.png"));
  EXPECT_EQ(Kinds(Sketch::Of(*layout)), "P");
  layout->setBackGroundColorOpacity(100);
  layout->setBackGroundColor({1, 2, 3});
  layout->setClippingEnabled(true);
  auto drawn = Sketch::Of(*layout);
  EXPECT_EQ(Kinds(drawn), "CFPc");
  EXPECT_EQ(drawn[0].at, (Rect{-50, -25, 100, 50}));
  EXPECT_EQ(drawn[1].tint, Color4B(1, 2, 3, 100));
  EXPECT_EQ(drawn[2].tint, Color4B());
}

}  // namespace
