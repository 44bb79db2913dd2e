/*
 * Checks the engine's widgets by what they draw and how they answer touches. Sketch stands in for
 * the renderer: visiting a node with it gives a list of items, and Kinds turns the list into a
 * short string that shows their order. The fixture adds plain white pictures by size alone, puts
 * nodes into the scene with Add and sends touches through the router. Widgets that are only drawn
 * are visited without a scene. The tests of painting build an engine of their own and run posted
 * work until the painting ends, and the last test visits a Renderer and measures its vertices.
 */
#include <gtest/gtest.h>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/io/files.h"
#include "engine/render/image_file.h"
#include "engine/render/pictures.h"
#include "engine/render/renderer.h"
#include "engine/scene/game_scene.h"
#include "engine/scene/presses.h"
#include "engine/scene/scheduler.h"
#include "engine/text/text.h"
#include "engine/widgets/bars.h"
#include "engine/widgets/check_box.h"
#include "engine/widgets/hp_bar.h"
#include "engine/widgets/layout.h"
#include "engine/widgets/shapes.h"

namespace {

// Notes what is drawn, in the coordinates of the world.
struct Sketch : Canvas {
  struct Item {
    char what;  // P picture, N nine-slice, F fill, G polygon, S stencil ends, C clip, c its end
    Rect at;
    Color4B tint;
    DrawMode mode;
    const Picture* picture;
  };
  std::vector<Item> items;

  // The mode isn't passed in: it is the canvas's own at the time of the call, so greyed widgets
  // show up in the item.
  void Note(char what, const Rect& to, Color4B tint = {}, const Picture* picture = nullptr) {
    // Two opposite corners go through the transform and keep their order, so a flip shows as a
    // negative width. A rotation can't be told from such a rectangle.
    Point a = world.Apply({to.x, to.y}), b = world.Apply({to.x + to.width, to.y + to.height});
    items.push_back({what, {a.x, a.y, b.x - a.x, b.y - a.y}, tint, mode, picture});
  }
  void Draw(const Picture& picture, const Rect& to, Color4B tint, bool, bool) override {
    Note('P', to, tint, &picture);
  }
  void DrawNine(const Picture& picture, const Rect& to, const Rect&, Color4B tint) override {
    Note('N', to, tint, &picture);
  }
  void Fill(const Rect& to, Color4B tint) override { Note('F', to, tint); }
  // The points are dropped, so a polygon counts only by its place in the order and its tint.
  void Polygon(const Point*, size_t, Color4B tint) override { Note('G', {}, tint); }
  void PushClip(const Rect& to) override { Note('C', to); }
  void BeginStencil(float) override { Note('S', {}); }
  void EndStencil() override { Note('s', {}); }
  void PopClip() override { Note('c', {}); }

  // Starts from default transforms, so a node without a parent is noted around its own position.
  static std::vector<Item> Of(XNode& node) {
    Sketch sketch;
    node.Visit(sketch, {}, {}, DrawMode::Normal);
    return sketch.items;
  }
};

// A clipped picture, for example, gives "CPc".
std::string Kinds(const std::vector<Sketch::Item>& items) {
  std::string all;
  for (auto& item : items) all += item.what;
  return all;
}

// Each test gets a new engine, so pictures and nodes of one test don't reach the next.
struct WidgetsTest : testing::Test {
  Engine engine{{.gpu = false, .sound = false}};
  void AddPicture(const std::string& path, int width, int height) {
    // Four bytes for each pixel, all 255: opaque white, so that a tint in a sketch comes from the
    // widget.
    std::vector<uint8_t> white(size_t(width * height * 4), 255);
    Engine::Get<Pictures>().Add(path, {width, height, std::move(white)});
  }
  void Add(XNode* node, Point at) {
    node->setPosition(at);
    Engine::Get<GameScene>().addChildToRenderGroup(node, GRQ_UI);
  }
  void Touch(XuiTouchEventType kind, Point at) {
    // Only the start of a touch waits on Presses; a move or an end belongs to the press that is
    // already under way.
    if (kind == XuiTouchEventType::Began) Engine::Get<Presses>().Wait();
    Engine::Get<TouchRouter>().Handle(kind, 1, at);
  }
  void Tap(Point at) {
    Touch(XuiTouchEventType::Began, at);
    Touch(XuiTouchEventType::Ended, at);
  }
};

TEST_F(WidgetsTest, AnImageTakesTheSizeOfItsPictureAtOnce) {
  AddPicture("a.png", 40, 20);
  AddPicture("b.png", 10, 30);
  auto image = XImage::create();
  EXPECT_EQ(Kinds(Sketch::Of(*image)), "");
  image->loadTexture("a.png");
  EXPECT_EQ(image->getContentSize(), (Size{40, 20}));
  // This size holds only until the next picture is loaded: a plain image then takes 10 by 30,
  // while the nine-slice further down keeps its 400 by 200.
  image->setContentWH(400, 200);
  image->setFlippedX(true);
  // The anchor is the middle, so x runs from -200 to 200 and y from -100 to 100. The flip swaps
  // left and right: it starts at 200 and is -400 wide.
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

// The old picture would be taken for the new one.
TEST(Widgets, AnImageIsEmptyUntilItsNewPictureIsPainted) {
  Engine engine{{.sound = false}};
  auto& pictures = Engine::Get<Pictures>();
  const Image white{8, 8, std::vector<uint8_t>(8 * 8 * 4, 255)};
  // The measurer tells a size at once, while the pixels come from the job that the planner
  // returns. In between, an image has a size but nothing to draw.
  pictures.SetMeasurer([](const std::string&) { return Size{8, 8}; });
  pictures.SetPlanner([white](const std::string&, Size) { return [white] { return white; }; });
  pictures.Add("helmet.png", white);
  auto image = XImage::create("helmet.png");
  EXPECT_EQ(Kinds(Sketch::Of(*image)), "P");
  image->loadTexture("boots.png");
  // Nothing is drawn here, though helmet.png is still at hand.
  EXPECT_EQ(Kinds(Sketch::Of(*image)), "");
  while (pictures.IsPainting()) engine.RunPosted();
  const auto drawn = Sketch::Of(*image);
  ASSERT_EQ(Kinds(drawn), "P");
  image->setContentWH(16, 16);
  // A new size does not empty the image as a new path does: the 8 by 8 picture is stretched to 16
  // by 16 in the meantime.
  EXPECT_EQ(Sketch::Of(*image).at(0).picture, drawn[0].picture) << "until there is one of that size";
}

// Reading a large sheet takes longer than a frame.
TEST(Widgets, AWorkerReadsTheSheetOfAnImage) {
  Engine engine{{.sound = false}};
  auto& pictures = Engine::Get<Pictures>();
  const std::string folder = UtilEx::getDataPath();
  Engine::Get<FileUtils>().setSearchPaths({folder});
  WritePng(folder + "ui.png", {8, 8, std::vector<uint8_t>(8 * 8 * 4, 255)});
  // The line names the picture, then its x, y, width and height in ui.png. This text alone gives
  // the image its size of 8 by 4 before the pixels are read.
  UtilEx::writeText(folder + "ui.sheet", "a 0 0 8 4");
  SetLogSink([](const std::string&, bool) {});  // it names the next one
  pictures.Prepare("ui/painted.png", {8, 8});
  // The silence covers only the call above; later lines are logged again.
  SetLogSink(nullptr);
  auto image = XImage::create("ui/a.png");
  EXPECT_EQ(image->getContentSize(), (Size{8, 4}));
  EXPECT_EQ(Kinds(Sketch::Of(*image)), "");
  while (pictures.IsPainting()) engine.RunPosted();
  EXPECT_EQ(Kinds(Sketch::Of(*image)), "P");
}

TEST_F(WidgetsTest, ALayoutHasAGroundOfItsOwnOpacityAndClips) {
  AddPicture("a.png", 40, 20);
  auto layout = XLayout::create(100, 50);
  layout->addChild(XImage::create("a.png"));
  EXPECT_EQ(Kinds(Sketch::Of(*layout)), "P");
  // The opacity is set before the colour, and the colour must not reset it: the ground ends up as
  // 1, 2, 3 with an alpha of 100.
  layout->setBackGroundColorOpacity(100);
  layout->setBackGroundColor({1, 2, 3});
  layout->setClippingEnabled(true);
  auto drawn = Sketch::Of(*layout);
  // The clip opens before the ground and closes after the child, so both are cut to the layout.
  EXPECT_EQ(Kinds(drawn), "CFPc");
  EXPECT_EQ(drawn[0].at, (Rect{-50, -25, 100, 50}));
  EXPECT_EQ(drawn[1].tint, Color4B(1, 2, 3, 100));
  // The opacity belongs to the ground alone; the child keeps the default tint.
  EXPECT_EQ(drawn[2].tint, Color4B());
}

TEST_F(WidgetsTest, AButtonShowsItsState) {
  for (auto path : {"normal", "selected", "disabled"}) AddPicture(path, 100, 40);
  auto& pictures = Engine::Get<Pictures>();
  // Names the state by the first thing drawn: its picture is compared by address with the three
  // known ones, a red below 255 counts as dark, and the mode tells grey.
  auto shows = [&](XButton& button) {
    auto item = Sketch::Of(button).at(0);
    for (std::string path : {"normal", "selected", "disabled"})
      if (pictures.Get(path) == item.picture)
        return path + (item.tint.r < 255 ? " dark" : "") + (item.mode == DrawMode::Grey ? " grey" : "");
    return std::string("?");
  };
  struct Case {
    Ref<XButton> button;
    std::string normal, pressed, disabled;
  };
  // A missing picture is made up for by the normal one: darkened when pressed, darkened and grey
  // when disabled. The third case has a pressed picture but none for disabled, so it mixes both
  // ways.
  for (auto& [button, normal, pressed, disabled] :
       {Case{XButton::create("normal"), "normal", "normal dark", "normal dark grey"},
        Case{XButton::create("normal", "selected", "disabled"), "normal", "selected", "disabled"},
        Case{XButton::create9Sprite("normal", "selected"), "normal", "selected", "normal dark grey"}}) {
    // With its middle at 50, 20 the button covers 0 to 100 and 0 to 40, so 10, 10 is on it and
    // 200, 10 is beside it.
    Add(button, {50, 20});
    EXPECT_EQ(button->getContentSize(), (Size{100, 40}));
    int clicks = 0;
    button->addClickEventListener([&](XWidget*) { ++clicks; });
    EXPECT_EQ(shows(*button), normal);
    Touch(XuiTouchEventType::Began, {10, 10});
    EXPECT_EQ(shows(*button), pressed);
    Touch(XuiTouchEventType::Moved, {200, 10});
    EXPECT_EQ(shows(*button), normal);
    Touch(XuiTouchEventType::Ended, {200, 10});
    // A finger that slides off and lifts there doesn't click.
    EXPECT_EQ(clicks, 0);
    Tap({10, 10});
    // The button is disabled between press and release, so this release must not click. Of the
    // four presses in this loop, only the tap before it counts.
    Touch(XuiTouchEventType::Began, {10, 10});
    button->setEnabled(false);
    Touch(XuiTouchEventType::Ended, {10, 10});
    EXPECT_EQ(shows(*button), disabled);
    Tap({10, 10});
    EXPECT_EQ(clicks, 1);
    button->setEnabled(true);
    EXPECT_EQ(shows(*button), normal);
    // The next button takes the same place and would otherwise share it with this one.
    button->removeFromParent();
  }
}

TEST_F(WidgetsTest, AToggleFlipsBeforeItsListenerRuns) {
  AddPicture("normal", 100, 40);
  auto toggle = XButton::create("normal", "selected");
  toggle->setToggle(true);
  Add(toggle, {50, 20});
  std::string seen;
  // The listener asks the toggle itself, so "on " for the first tap shows that the state had
  // already changed when it ran.
  toggle->addClickEventListener([&](XWidget*) { seen += toggle->isTogglePressed() ? "on " : "off "; });
  Tap({10, 10});
  Tap({10, 10});
  EXPECT_EQ(seen, "on off ");

  auto box = XCheckBox::create("normal", "", "", "mark");
  Add(box, {50, 120});
  Tap({50, 120});
  EXPECT_TRUE(box->isSelected());
  // The label's middle is 150 to the right of the box's, and still a tap on it takes the mark off.
  Add(XText::create("label"), {200, 120});
  Tap({200, 120});
  EXPECT_FALSE(box->isSelected());
}

TEST_F(WidgetsTest, APressedWidgetGrowsAndGetsItsScaleBack) {
  auto widget = Make<XWidget>();
  widget->setContentWH(100, 100);
  widget->setTouchEnabled(true);
  widget->setIsHittedScale(true);
  widget->setScale(-2, 2);
  Add(widget, {100, 100});
  Touch(XuiTouchEventType::Began, {100, 100});
  // The growth is a factor of 1.05 on the scale the widget has, so a mirrored one stays mirrored:
  // -2 becomes -2.1.
  EXPECT_FLOAT_EQ(widget->getScaleX(), -2.1f);
  Touch(XuiTouchEventType::Ended, {100, 100});
  EXPECT_EQ(widget->getScaleX(), -2);
  Touch(XuiTouchEventType::Began, {100, 100});
  // A scale set during the press wins: the end of the touch must not bring back the old -2, or a
  // closing window would pop up again.
  widget->setScale(0);  // a window that closes
  Touch(XuiTouchEventType::Canceled, {100, 100});
  EXPECT_EQ(widget->getScaleX(), 0);
}

TEST_F(WidgetsTest, BarsShowAShare) {
  AddPicture("bar", 200, 10);
  AddPicture("frame", 220, 20);
  auto bar = XLoadingBar::create("bar");
  bar->setAnchorPoint(0, 0);
  bar->loadBgTexture("frame");
  bar->setPercent(12.5f);
  auto drawn = Sketch::Of(*bar);
  // First the frame, then the whole bar picture inside a clip that cuts it to the share.
  EXPECT_EQ(Kinds(drawn), "PCPc");
  // The frame keeps its own size around the middle of the bar: (200 - 220) / 2 = -10 and (10 - 20)
  // / 2 = -5.
  EXPECT_EQ(drawn[0].at, (Rect{-10, -5, 220, 20}));
  // 12.5 percent of 200 is 25.
  EXPECT_EQ(drawn[1].at, (Rect{0, 0, 25, 10}));
  // As a nine-slice, the background is stretched to the size of the bar, and the share is drawn at
  // its own width, 12.5 percent of 400 = 50, without a clip before it.
  bar->setScale9Enabled(true);
  bar->setContentWH(400, 16);
  drawn = Sketch::Of(*bar);
  EXPECT_EQ(drawn.at(0).at, (Rect{0, 0, 400, 16}));
  EXPECT_EQ(drawn.at(1).at, (Rect{0, 0, 50, 16}));
  // Zero, less than zero and not a number all leave just the background.
  for (float nothing : {0.f, -5.f, std::nanf("")}) {
    bar->setPercent(nothing);
    EXPECT_EQ(Kinds(Sketch::Of(*bar)), "N");
  }
  bar->setPercent(250);
  EXPECT_EQ(bar->getPercent(), 100);
}

TEST_F(WidgetsTest, AnHpBarShowsItsLossForAMoment) {
  AddPicture("bar", 200, 10);
  double clock = 50;
  // The test moves time by hand, so the widths don't depend on how fast it runs.
  auto old_clock = SetHighPrecisionClock([&] { return clock; });
  auto bar = XHpBar::create("bar", "", {200, 10});
  bar->setAnchorPoint(0, 0);
  bar->setPercent(50);
  EXPECT_EQ(Kinds(Sketch::Of(*bar)), "N");  // no loss yet
  bar->setPercent(30);
  bar->setPercent(20);
  EXPECT_EQ(Kinds(Sketch::Of(*bar)), "NN");
  // The loss starts where the bar stood before the first of the two: 50 percent of 200 is 100. The
  // rest is 20 percent, 40.
  EXPECT_EQ(Sketch::Of(*bar).at(0).at.width, 100);  // both losses, behind the rest
  EXPECT_EQ(Sketch::Of(*bar).at(1).at.width, 40);
  clock += 0.425;
  // Half way from 100 down to 40, as the loss shrinks towards the rest.
  EXPECT_NEAR(Sketch::Of(*bar).at(0).at.width, 70, 0.1f);
  clock += 1;
  EXPECT_EQ(Kinds(Sketch::Of(*bar)), "N");
  bar->setPercent(60);
  EXPECT_EQ(Kinds(Sketch::Of(*bar)), "N");  // gains are no loss
  bar->setPercent(50);
  clock += 1;  // the bar is hidden in that time
  bar->setPercent(40);
  // 50 percent of 200. If the loss from 60 to 50 were still counted, it would be 120.
  EXPECT_EQ(Sketch::Of(*bar).at(0).at.width, 100) << "only the last loss";
  bar->setPercent(10);
  bar->forgetLoss();
  EXPECT_EQ(Kinds(Sketch::Of(*bar)), "N");
  // The clock in use refers to a local variable, so the old one must be back before the test
  // returns.
  SetHighPrecisionClock(old_clock);
}

TEST_F(WidgetsTest, ASliderTellsOfEveryChangeButNotInsideTheCall) {
  AddPicture("bar", 200, 10);
  AddPicture("ball", 40, 40);
  auto slider = XSlider::create("ball", "bar", "bar");
  // The maximum is also the end of the scale: at 99 the ball stands at the far right of the bar.
  slider->setMaximum(99);
  Add(slider, {200, 100});  // from 100 to 300
  std::vector<float> told;
  slider->addEventListener([&](XSlider*, float percent) { told.push_back(percent); });
  // The value is cut to 99, and the listener hears of it only when posted work runs.
  slider->setPercent(150);
  EXPECT_TRUE(told.empty());
  engine.RunPosted();
  // The ball's middle is at 300, 100 and it reaches 20 to each side. The touch lies beyond the end
  // of the bar, so the value stays 99 and nothing is told.
  Touch(XuiTouchEventType::Began, {315, 115});  // on the ball, beside the bar
  // Only x counts: 200 is the middle of the bar, which gives 49.5 however far the finger is above
  // it.
  Touch(XuiTouchEventType::Moved, {200, 500});
  Touch(XuiTouchEventType::Moved, {0, 100});
  Touch(XuiTouchEventType::Ended, {0, 100});
  EXPECT_EQ(told, (std::vector<float>{99, 49.5f, 0}));
  // The notice of this change is still waiting when the slider is removed and the last reference
  // here is dropped; running it afterwards must do no harm.
  slider->setPercent(10);
  slider->removeFromParent();
  slider = nullptr;
  engine.RunPosted();
}

TEST_F(WidgetsTest, AMaskMovesWhileItsContentStandsStill) {
  AddPicture("a.png", 100, 100);
  auto shape = XDrawNode::create();
  // One polygon for the inside and one for each of the four edges make the five G in the stencil.
  shape->drawPolygon({{0, 0}, {50, 0}, {50, 20}, {0, 20}}, {0, 0, 0}, 1, {0, 0, 0});
  auto wrapper = Make<XNode>();
  wrapper->addChild(shape);
  auto mask = XClippingNode::create(wrapper);
  auto picture = XImage::create("a.png");
  picture->setTouchEnabled(true);
  int clicks = 0;
  picture->addClickEventListener([&](XWidget*) { ++clicks; });
  mask->addChild(picture);
  // The picture covers 50 to 150 both ways, but the mask lets through only x 100 to 150 and y 100
  // to 120. So 110, 110 hits and 110, 130 misses.
  Add(mask, {100, 100});
  EXPECT_EQ(Kinds(Sketch::Of(*mask)), "SGGGGGsPc");
  Tap({110, 110});
  Tap({110, 130});
  EXPECT_EQ(clicks, 1);
  // The opening is now y 120 to 140, and the two taps change places. The picture itself hasn't
  // moved.
  shape->setPosition(0, 20);
  Tap({110, 130});
  Tap({110, 110});
  EXPECT_EQ(clicks, 2);

  int steps = 0, cleanups = 0;
  // The shape is part of the stencil, not of the content, and must still be stopped and cleaned
  // up, once, when the mask leaves the scene.
  shape->scheduleUpdate([&](float) { ++steps; });
  shape->registerScriptHandler([&](NodeEvent event) { cleanups += event == NodeEvent::Cleanup; });
  mask->removeFromParent();
  Engine::Get<Scheduler>().Update(0.1f);
  EXPECT_EQ(steps, 0);
  EXPECT_EQ(cleanups, 1);
}

TEST_F(WidgetsTest, RadialProgressSweepsFromTheTop) {
  AddPicture("disc", 100, 100);
  auto round = XRadialProgress::create("disc");
  round->setPosition(100, 100);
  struct Case {
    float percent;
    bool reverse;
    // In world coordinates with y upwards. The disc spans 50 to 150, so a quarter from the top is
    // the square from 100, 100 to 150, 150, and reversed it lies to the left of the middle.
    Rect covered;
  };
  for (auto& [percent, reverse, covered] :
       {Case{25, false, {100, 100, 50, 50}}, Case{25, true, {50, 100, 50, 50}},
        Case{50, false, {100, 50, 50, 100}}, Case{100, true, {50, 50, 100, 100}}}) {
    round->setPercent(percent);
    round->setReverse(reverse);
    Renderer renderer;
    renderer.Begin({200, 200}, 1);
    round->Visit(renderer, {}, {}, DrawMode::Normal);
    // Starts at the far corner of the 200 by 200 view, so that the first vertex already lowers it.
    Point low{200, 200}, high;
    float doubled_area = 0;
    auto& v = renderer.GetVertices();
    for (size_t i = 0; i < v.size(); ++i) {
      // Vertices come in fours; the last of each is joined to its first, as 3 to 0 and 7 to 4.
      const Point a = v[i].at, b = v[i % 4 == 3 ? i - 3 : i + 1].at;
      doubled_area += a.x * b.y - a.y * b.x;
      low = {std::min(low.x, a.x), std::min(low.y, a.y)};
      high = {std::max(high.x, a.x), std::max(high.y, a.y)};
    }
    EXPECT_NEAR(low.x, covered.x, 0.01);
    EXPECT_NEAR(low.y, covered.y, 0.01);
    EXPECT_NEAR(high.x, covered.x + covered.width, 0.01);
    // The bounds alone would miss gaps and overlaps. The sum of the cross products is twice the
    // area, so a quarter must give 50 * 50 = 2500.
    EXPECT_NEAR(doubled_area / 2, covered.width * covered.height, 1);
  }
}

}  // namespace
