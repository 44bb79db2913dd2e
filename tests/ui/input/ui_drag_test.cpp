/*
 * Drags icons between three slots in a row and checks what the source and the target are told.
 * Make() builds a slot and binds both callbacks, which write into one string: "skill>potion@bar "
 * from the source, "potion<skill " from the target. Drag() plays a whole touch and takes that
 * string. A flight back tells its result later, so that test has to let time pass before it looks.
 */
#include "ui/input/ui_drag.h"

#include "engine/scene/game_scene.h"
#include "engine/scene/presses.h"
#include "tests/game.h"
#include "ui/render_unit.h"
#include "ui/xui.h"

namespace {

struct UiDragTest : testing::Test {
  Game g;
  std::string told;
  struct Slot {
    Ref<XImage> icon;
    Own<UiDrag> drag;
  };
  // These initialisers call Make(), which uses g, so g has to be declared above them.
  Slot skill = Make("skill", 200, "list"), potion = Make("potion", 400, "bar"),
       free = Make("free", 600, "bar");

  Slot Make(const std::string& name, float x, Name area) {
    Slot slot{XUI::CreateImageViewScale9(x, 300, 80, 80, "res/xui/common1/frame.png"), New<UiDrag>()};
    RenderUnit::Instance->AddUi(slot.icon);
    // The slot named free has no source: it can take a drop but can't be dragged, and its missing
    // name reads as "empty".
    slot.drag->SetUi(slot.icon, name == "free" ? Value() : Value{{"name", name}}, area);
    slot.drag->BindDragComplete([this, name](const UiDrag::Drop& to) {
      told += name + ">" + (to.node ? to.source["name"].Str("empty") + "@" + to.area.Str() : "nothing") +
              (to.weak ? "? " : " ");
    });
    slot.drag->BindOnHit(
        [this, name](const UiDrag::Drop& from) { told += name + "<" + from.source["name"].Str() + " "; });
    return slot;
  }
  void Touch(XuiTouchEventType kind, float x) {
    if (kind == XuiTouchEventType::Began) Engine::Get<Presses>().Wait();
    Engine::Get<TouchRouter>().Handle(kind, 0, {x, 300});
  }
  std::string Drag(float from, float to) {
    Touch(XuiTouchEventType::Began, from);
    Touch(XuiTouchEventType::Moved, to);
    Touch(XuiTouchEventType::Ended, to);
    return std::exchange(told, "");
  }
};

TEST_F(UiDragTest, TellsBothSidesOfADrop) {
  EXPECT_EQ(Drag(200, 400), "skill>potion@bar potion<skill ");
  EXPECT_EQ(Drag(200, 600), "skill>empty@bar free<skill ");
  EXPECT_EQ(Drag(600, 400), "");  // an empty slot can't be dragged
  // A hidden icon still takes drops; the lock below is what stops them.
  free.icon->setVisible(false);
  EXPECT_EQ(Drag(400, 600), "potion>empty@bar free<potion ");
  free.drag->SetIsLock(true);
  free.drag->SetIsFlybackOnHitNothing(false);
  potion.drag->SetIsFlybackOnHitNothing(false);
  // Setting the same icon again must keep the callbacks and the flyback setting.
  potion.drag->SetUi(potion.icon, potion.drag->GetSource(), "bar");  // as at each refresh
  EXPECT_EQ(Drag(400, 600), "potion>nothing ");
  // 430 is still on potion's own icon, which reaches from 360 to 440. Such a drop hits nothing and
  // is marked weak.
  EXPECT_EQ(Drag(400, 430), "potion>nothing? ");
  EXPECT_EQ(potion.icon->getPosition(), (Point{400, 300}));
  EXPECT_EQ(potion.icon->getParent(), skill.icon->getParent());
}

TEST_F(UiDragTest, FliesBackFromNowhere) {
  EXPECT_EQ(Drag(200, 800), "");
  EXPECT_EQ(Drag(800, 400), "");  // it can't be caught while it flies back
  g.Advance(0.1);
  EXPECT_EQ(skill.icon->getParent(), Engine::Get<GameScene>().getRenderGroup(GRQ_UI_UP));
  // Halfway from 800 back to 200. Completion is told after the flight, not at the release.
  EXPECT_EQ(skill.icon->getPosition().x, 500);
  g.Advance(0.2);
  EXPECT_EQ(told, "skill>nothing ");
  EXPECT_EQ(skill.icon->getPosition(), (Point{200, 300}));
}

TEST_F(UiDragTest, MayShowSomethingElseUnderTheFinger) {
  Ref<XImage> proxy = XUI::CreateImageView(0, 0, "res/xui/common1/frame.png");
  skill.drag->BindTouchBegan([&]() -> Ref<XNode> { return proxy; });
  Touch(XuiTouchEventType::Began, 200);
  Touch(XuiTouchEventType::Moved, 300);
  EXPECT_EQ(proxy->getPosition(), (Point{300, 300}));
  EXPECT_EQ(skill.icon->getPosition(), (Point{200, 300}));
  // Destroying the drag in the middle of a touch takes the proxy off the screen, and the end of
  // the touch then tells nothing.
  skill.drag = nullptr;  // its window closes
  EXPECT_FALSE(proxy->getParent());
  Touch(XuiTouchEventType::Ended, 400);
  EXPECT_EQ(told, "");
}

}  // namespace
