#include "engine/scene/input.h"
#include "tests/game.h"
#include "ui/render_unit.h"

namespace {

TEST(ClientCmd, EscapeGoesBackWindowByWindow) {
  Game g({"ClientCmdCtrl", "SettingCtrl"});
  auto escape = [&] {
    for (KeyEventType kind : {KeyEventType::Pressed, KeyEventType::Released})
      Object::Fire(LayerEventType::KEYBOARD_RELEASED, kBackKey, kind);
    g.Advance(0.5);
  };
  g.Open("Setting#Assist");
  g.Press("btnRole");
  EXPECT_TRUE(g.HasDialog());
  escape();
  EXPECT_FALSE(g.HasDialog());
  EXPECT_TRUE(Feature::IsOpenByDef("Setting"));
  escape();
  EXPECT_FALSE(Feature::IsOpenByDef("Setting"));
  escape();
  EXPECT_EQ(g.Dialog().Text(), "确定要退出游戏吗？");
  escape();
  EXPECT_FALSE(g.HasDialog());
}

}  // namespace
