/*
 * Feeds the server's messages to a client and checks the boss's row and the chat notice while his
 * time runs out and the condition for notices changes.
 */
#include "game/boss/api.h"
#include "game/chat/api.h"
#include "game/scene/api.h"
#include "tests/game.h"

TEST(Villa, TellsOfItsLordWhereverTheRoleIs) {
  Game g{{"WoLongCtrl"}};
  g.Stub(Boss::GetMosterCfg, [](int) { return Value{{"name", "庄主"}}; });
  g.Stub(SceneApi::GetSceneId, 1691);
  std::string said;
  g.Stub(Chat::AddSystemMsg, [&](const std::string& text) { said += text; });
  g.Open("WoLongFB");
  EXPECT_EQ(g.Text(g.Row("phList", 1)), "庄主") << "the server hasn't told yet whether he is there";
  auto comes = [&](int seconds) {
    g.Recv(ProtocolIDConst::CrossServer, 58, UChar(1), UInt(seconds));
    g.Advance(1.5);
  };
  comes(40);
  EXPECT_EQ(g.Text(g.Row("phList", 1)), "庄主|00:00:40");
  EXPECT_EQ(said, "");
  g.Advance(40);
  EXPECT_EQ(g.Text(g.Row("phList", 1)), "庄主|已刷新");
  // The same message comes twice with no time left. Only the condition differs, so it alone
  // decides whether the notice is said.
  g.Cond("CondId263", false);
  comes(0);
  EXPECT_EQ(said, "");
  g.Cond("CondId263", true);
  comes(0);
  EXPECT_EQ(said, L("WoLong.Comes"));
}
