#include "game/bag/bag_data.h"
#include "game/circle/zhuan_sheng_cc.h"
#include "realm/bag.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

TEST(Rebirth, CostsItemsAndLevels) {
  Game g({"BagCtrl", "EquipCtrl", "DefaultCC", "ZhuangShengCtrl"});
  Player& player = g.UseRealm(100);
  g.Advance(2);
  EXPECT_EQ(g.Remind("CanZhuansheng"), 1);
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  g.Open("Role#ZhuanSheng");
  for (int circle = int(player.attrs[ACTOR_CIRCLE]) + 1; circle <= 6; ++circle) {
    g.Press("btnDo");
    EXPECT_EQ(player.attrs[ACTOR_CIRCLE], circle);
  }
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
  EXPECT_EQ(g.Text("labCircle"), "6转");
  g.Press("btnDo");  // the next one wants more levels
  EXPECT_EQ(player.attrs[ACTOR_CIRCLE], 6);
  EXPECT_EQ(g.Notices(), "等级达到110级才能转生");

  const int top = int(Cfg("Circle")["CircleConsumes"].Count());
  player.SetAttr(ACTOR_CIRCLE, top);
  g.Advance(0.5);
  EXPECT_TRUE(g.Visible("panelMax"));
}

}  // namespace
