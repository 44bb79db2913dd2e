/*
 * Drives a whole Game with touches, keys and effects and reads the outcome from a listener, from
 * the conversion functions and from the children of the UI node. The conversions between tiles and
 * world points need no Game.
 */
#include "ui/render_unit.h"

#include "core/global_events.h"
#include "engine/engine.h"
#include "engine/scene/presses.h"
#include "engine/widgets/layout.h"
#include "tests/game.h"

namespace {

TEST(RenderUnit, ForwardsInputThatNoWidgetTakes) {
  Game g;
  Own<Object> listener = New<Object>();
  std::string heard;
  using namespace LayerEventType;
  for (const auto& event : {TOUCH_BEGAN, TOUCH_MOVED, TOUCH_ENDED})
    listener->Bind(event, [&, event](std::shared_ptr<Touch> touch) {
      // Cutting 21 characters off the event's name leaves BEGAN, MOVED or ENDED, and the x of the
      // touch follows.
      heard += event.name.Str().substr(21) + Value(touch->getLocation().x).Str() + " ";
    });
  // Both kinds of key event arrive under this one event; pressing and releasing A adds A0 and A1.
  listener->Bind(KEYBOARD_RELEASED,
                 [&](int code, KeyEventType kind) { heard += char(code) + std::to_string(int(kind)); });

  auto widget = XLayout::create(100, 100);
  widget->setPosition(100, 100);
  widget->setTouchEnabled(true);
  HandleRenderUnit->AddUi(widget);
  Engine::Get<Presses>().Wait();
  auto& router = Engine::Get<TouchRouter>();
  // A touch stays with whoever took its start. The widget took this one, so even its end on empty
  // ground is not forwarded; the next starts on empty ground and is forwarded even above the
  // widget.
  router.Handle(XuiTouchEventType::Began, 0, {100, 100});
  router.Handle(XuiTouchEventType::Ended, 0, {400, 300});
  EXPECT_EQ(heard, "");
  router.Handle(XuiTouchEventType::Began, 0, {400, 300});
  router.Handle(XuiTouchEventType::Moved, 0, {100, 100});
  router.Handle(XuiTouchEventType::Ended, 0, {100, 100});
  Engine::Get<Input>().Key('A', KeyEventType::Pressed);
  Engine::Get<Input>().Key('A', KeyEventType::Released);
  EXPECT_EQ(heard, "BEGAN400 MOVED100 ENDED100 A0A1");
}

TEST(RenderUnit, CountsInTiles) {
  using namespace Config;
  // The fraction of a tile is dropped and the middle of the tile returned: 2.7 becomes tile 2,
  // whose middle is 2.5 widths.
  EXPECT_EQ(RenderUnit::LogicToWorld({2.7f, 0}), (Point{2.5f * SCENE_TILE_WIDTH, SCENE_TILE_HEIGHT / 2}));
  // Rounding goes down, not towards zero, or the point -1 would land in tile 0.
  EXPECT_EQ(RenderUnit::WorldToLogic({-1, -1}), (Point{-1, -1}));
  // The Ex pair keeps fractions, so 2.5 survives the way there and back.
  EXPECT_EQ(RenderUnit::WorldToLogicEx(RenderUnit::LogicToWorldEx({2.5f, 1})), (Point{2.5f, 1}));
}

TEST(RenderUnit, PlaysEffectsAndCleansUp) {
  Game g;
  Own<Object> owner = New<Object>();
  int done = 0;
  // This is a reference to the live list, so the later size checks see the effect come and go.
  const auto& shown = HandleRenderUnit->GetUiNode()->getChildren();
  const size_t before = shown.size();
  RenderUnit::PlayEffectOnceNew(31, {}, {}, owner->Tie([&] { ++done; }));
  ASSERT_EQ(shown.size(), before + 1);
  EXPECT_EQ(shown.back()->getPosition(), (Point{GlobalData::screen_w / 2, GlobalData::screen_h / 2}));
  g.Advance(3);
  EXPECT_EQ(shown.size(), before);
  EXPECT_EQ(done, 1);

  auto parent = XLayout::create(200, 100);
  EXPECT_EQ(RenderUnit::CreateEffect(7, parent)->getPosition(), (Point{100, 50}));
}

}  // namespace
