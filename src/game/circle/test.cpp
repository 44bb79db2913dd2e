/*
 * Plays rebirth and the purchase of its material through the windows, against the realm's own
 * handlers. The tests prepare a player with Give, press buttons, advance the time so that messages
 * and redraws can take place, then compare the attributes, item counts, texts and red dots. They
 * rely on values of the real config, such as a limit of five exchanges that give two pieces each,
 * so a change of those tables can fail them.
 */
#include "engine/scene/presses.h"
#include "engine/scene/touch.h"
#include "game/bag/bag_data.h"
#include "game/circle/zhuan_sheng_cc.h"
#include "game/shop/api.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "tests/game.h"
#include "ui/view_manager.h"

using enum OBJ_ATTR::Key;

namespace {

TEST(Rebirth, CostsItemsAndLevels) {
  Game g({"BagCtrl", "EquipCtrl", "DefaultCC", "ZhuangShengCtrl"});
  Player& player = g.UseRealm(100);
  Give(player, {{"type", 0}, {"id", 10561}, {"count", 200}});
  g.Advance(2);
  EXPECT_EQ(g.Remind("CanZhuansheng"), 1);
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  g.Open("Role#ZhuanSheng");
  for (int circle = int(player.attrs[ACTOR_CIRCLE]) + 1; circle <= 6; ++circle) {
    // The press is followed at once by a tap, yet the circle must grow by one only. This covers
    // the SetMeaning call of the page.
    g.Press("btnDo");
    g.Tap(g.N("btnDo"));  // a double tap is one rebirth
    g.Advance(0.5);
    EXPECT_EQ(player.attrs[ACTOR_CIRCLE], circle);
  }
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
  EXPECT_EQ(g.Text("labCircle"), "6转");
  EXPECT_FALSE(g.Enabled("btnDo")) << "the next one needs a higher level";

  // The number of config rows is the highest circle. It is set directly, since the way there by
  // rebirths would need more levels.
  const int top = int(Cfg("Circle")["CircleConsumes"].Count());
  player.SetAttr(ACTOR_CIRCLE, top);
  g.Advance(0.5);
  EXPECT_TRUE(g.Visible("panelMax"));
}

TEST(Rebirth, ItsMaterialIsSoldWithADailyLimit) {
  Game g({"BagCtrl", "EquipCtrl", "DefaultCC", "ShopCtrl", "ZhuangShengCtrl"});
  Player& player = g.UseRealm(100);
  Give(player, {{"type", tagAwardType::qatBindCoin}, {"count", 10'000'000}});
  Give(player, {{"type", tagAwardType::qatBindGold}, {"count", 1'000'000}});
  g.Advance(2);
  const auto& cc = *ZhuanShengCC::Instance;
  auto count = [&] { return g.Count(10561); };
  // Nothing has asked for the numbers yet, so the result is empty rather than 0.
  EXPECT_FALSE(cc.GetLeftTime(1));
  g.Open("Role#ZhuanSheng");
  g.Press("btnExchange");
  ASSERT_EQ(cc.GetLeftTime(1), 5);

  int64_t before = count();
  // One press more than the limit allows: the sixth must add nothing, which leaves 5 * 2 pieces.
  for (int i = 0; i < 6; ++i) g.Press(g.Row("phList", 1)["btnDo"]);
  EXPECT_EQ(count(), before + 5 * 2);
  EXPECT_EQ(cc.GetLeftTime(1), 0);
  EXPECT_EQ(cc.GetLeftTime(2), 3);

  before = count();
  // The offers of the stores follow the two exchanges, so the third row is the first of them.
  g.Press(g.Row("phList", 3)["btnDo"]);  // of a store
  EXPECT_EQ(count(), before + 5);
  EXPECT_EQ(ShopApi::GetLimitCount(10561), 9);
  EXPECT_TRUE(g.RedDot(ViewManager::GetView("Role#ZhuanSheng")->N("btnExchange")));
  for (int i = 0; i < 9; ++i) g.Press(g.Row("phList", 3)["btnDo"]);
  g.Advance(1);
  EXPECT_EQ(ShopApi::GetLimitCount(10561), 0);
  EXPECT_FALSE(g.RedDot(ViewManager::GetView("Role#ZhuanSheng")->N("btnExchange")));

  // Both sides have to see the new day: the calendar makes the realm clear its counts, and
  // PASS_DAY makes the client ask for them again.
  player.Get<ServerCalendar>().ahead += 86400;
  Object::Fire(OtherEventType::PASS_DAY);
  g.Advance(0.5);
  EXPECT_EQ(cc.GetLeftTime(1), 5);
}

// Held, and pressed faster than the server answers.
TEST(Rebirth, ItsMaterialIsBoughtUntilTheDaysNumberIsUsedUp) {
  for (bool is_held : {true, false}) {
    Game g({"BagCtrl", "EquipCtrl", "DefaultCC", "ShopCtrl", "ZhuangShengCtrl"});
    Give(g.UseRealm(100), {{"type", tagAwardType::qatBindCoin}, {"count", 10'000'000}});
    g.Advance(2);
    g.Open("CircleExchange");
    g.Advance(1);
    const int64_t before = g.Count(10561);
    const Node button = g.Row("phList", 1)["btnDo"];
    Engine::Get<Presses>().Wait();
    if (is_held) {
      const Size size = button.GetContentSize();
      Engine::Get<TouchRouter>().Handle(XuiTouchEventType::Began, 0,
                                        button.As()->convertToWorldSpace({size.width / 2, size.height / 2}));
      g.Advance(4);
    } else {
      // Five taps go out 0.25 apart while the realm is slow, and the wait afterwards lets the
      // remaining purchases finish.
      g.is_slow = true;
      for (int i = 0; i < 5; ++i) g.Tap(button), g.Advance(0.25);
      g.is_slow = false;
      g.Advance(2);
    }
    EXPECT_EQ(g.Count(10561), before + 5 * 2);
    EXPECT_EQ(g.Notices(), "") << "it just ends";
    EXPECT_FALSE(g.HasDialog());
  }
}

}  // namespace
