#include "game/pk/api.h"
#include "game/role/api.h"
#include "tests/game.h"

TEST(Pk, TheServerGrantsTheMode) {
  Game g({"PkCtrl"});
  auto mode = [&] { return RoleApi::GetAttr(OBJ_ATTR::ACTOR_PK_MODE); };
  g.UseRealm();
  Pk::SendMode(GameEnum::ATTACK_MODE_ALL);
  EXPECT_EQ(mode(), GameEnum::ATTACK_MODE_PEACE);
  g.Advance(1);
  EXPECT_EQ(mode(), GameEnum::ATTACK_MODE_ALL);
}
