/*
 * Plays animated sprites in app frames of 0.05 s and compares their events as text, in which an
 * update is written as its picture number. The fixture registers four pictures for "run" and two
 * for "hit"; a painter makes them, so no image files are needed. Run clears the text first, so
 * each result holds just the events of its own frames.
 */
#include "engine/render/animate_sprite.h"

#include <gtest/gtest.h>

#include "engine/app/app.h"
#include "engine/engine.h"
#include "engine/render/pictures.h"
#include "engine/render/resource_mgr.h"
#include "engine/scene/game_scene.h"

namespace {

struct AnimateSpriteTest : testing::Test {
  AnimateSpriteTest() {
    app.MakeWindow("", 100, 100);
    for (auto [name, count] : {std::pair{"run", 4}, {"hit", 2}})
      for (int i = 0; i < count; ++i)
        Engine::Get<Pictures>().Add("man/" + std::string(name) + "_" + std::to_string(i) + ".png", {20, 40});
    Engine::Get<Pictures>().SetPainter([](const std::string&, Size) { return Image{.box = {0, 0, 8, 8}}; });
    Add(sprite);
  }
  void Add(AnimateSprite* node) {
    Engine::Get<GameScene>().addChildToRenderGroup(node, GRQ_UI);
    node->addEventListener([this](AnimateSprite*, AnimateEventType event, int extra) {
      // The names begin at event -1. The empty one is the place of Update, which is written as its
      // number instead.
      const char* names[] = {"fail ", "start ", "", "stop "};
      events += event == AnimateEventType::Update ? std::to_string(extra) + " " : names[int(event) + 1];
    });
  }
  std::string Run(double seconds, double step = 0.05) {
    events = "";
    // Rounded, because a quotient such as 0.6 / 0.05 may come out just below 12 and lose a frame.
    for (int i = 0; i < int(seconds / step + 0.5); ++i) app.RunFrame(step);
    return events;
  }

  Engine engine{{.gpu = false, .sound = false}};
  App& app = Engine::Get<App>();
  std::string events;
  Ref<AnimateSprite> sprite = AnimateSprite::create();
};

TEST_F(AnimateSpriteTest, PlaysItsLoopsAndStopsOnce) {
  sprite->setAnimate("man.png", "run", 2, 0.1f);
  EXPECT_EQ(events, "");
  EXPECT_EQ(Run(0.1), "start ");
  // Half of the picture's 40, just as the painted picture of 8 gives 4 further below.
  EXPECT_EQ(sprite->getHeight(), 20);
  EXPECT_TRUE(sprite->isClick(-9, 19));
  EXPECT_FALSE(sprite->isClick(-11, 0));
  // Two loops have eight pictures; after these six steps only the last one is left.
  EXPECT_EQ(Run(0.6), "1 2 3 0 1 2 ");
  EXPECT_EQ(Run(5), "3 stop ");
  EXPECT_EQ(sprite->getHeight(), 0);

  sprite->setIsPauseLastFrame(true);
  sprite->setAnimate("man.png", "hit", 99, 0.1f);
  // 99 loops of two pictures at 0.1 s last 19.8 s. The stop may not come earlier, but has to come
  // within the next 0.1 s.
  Run(99 * 0.2);
  EXPECT_EQ(events.find("stop"), events.npos);
  Run(0.1);
  EXPECT_EQ(events, "stop ");
  EXPECT_EQ(sprite->getHeight(), 20);
}

TEST_F(AnimateSpriteTest, SettingsBeforeThePicturesArriveAreKept) {
  sprite->setAnimate("man.png", "run", 1, 0.1f);
  sprite->setElapsed(0.25f);
  EXPECT_EQ(Run(0.1), "start ");
  // 0.25 s lie in picture 2, so the next update is 3, and the skipped pictures are not reported.
  EXPECT_EQ(Run(0.1), "3 ");

  sprite->setAnimate("man.png", "run", 1, 0.1f);
  sprite->setElapsed(-0.2f);  // an effect that comes after the blow
  EXPECT_EQ(Run(0.15), "");
  EXPECT_EQ(Run(0.15), "start ");
}

TEST_F(AnimateSpriteTest, ListenersMayReplaceOrRemove) {
  int stops = 0;
  sprite->addEventListener([&](AnimateSprite* s, AnimateEventType event, int) {
    if (event != AnimateEventType::Stop) return;
    if (++stops == 1) return s->setAnimate("man.png", "hit", 1, 0.1f);
    s->removeFromParent();
    // Drops the test's reference while the sprite is still telling its listeners, so it has to get
    // through its own removal.
    sprite = nullptr;
  });
  sprite->setAnimate("man.png", "run", 1, 0.1f);
  EXPECT_EQ(Run(2), "start 1 2 3 stop start 1 stop ");
  EXPECT_EQ(stops, 2);
  EXPECT_EQ(sprite.get(), nullptr);
  EXPECT_FALSE(Engine::Get<ResourceMgr>().IsLoaded("man.png"));
}

TEST_F(AnimateSpriteTest, AReplacedOrStoppedAnimationIsSilent) {
  sprite->setAnimate("man.png", "run", 1, 0.1f);
  Run(0.2);
  // Replaces "run" halfway: the events below hold no stop for it.
  sprite->setAnimate("other.png", "walk", AnimateSprite::kEndless, 0.1f);
  EXPECT_EQ(sprite->getHeight(), 20);  // no gap while the next one is loaded
  EXPECT_EQ(Run(0.2), "start 1 ");     // painted
  EXPECT_EQ(sprite->getHeight(), 4);
  sprite->setStop();
  EXPECT_EQ(Run(1), "");
  EXPECT_EQ(sprite->getHeight(), 0);

  Engine::Get<Pictures>().SetPainter(nullptr);
  sprite->setAnimate("none.png", "walk");
  EXPECT_EQ(Run(0.2), "fail ");
}

TEST_F(AnimateSpriteTest, SleepsOutsideTheScene) {
  sprite->setAnimate("man.png", "run", 1, 0.1f);
  Run(0.1);
  sprite->removeFromParent();
  EXPECT_EQ(Run(1), "");
  Engine::Get<GameScene>().addChildToRenderGroup(sprite, GRQ_UI);
  // The second outside didn't count: the animation goes on after its first picture, without a new
  // start.
  EXPECT_EQ(Run(1), "1 2 3 stop ");
}

}  // namespace
