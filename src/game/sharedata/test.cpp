/*
 * Checks that reuse resets a value object, that one still held elsewhere stays out of the pool,
 * and that a pool stops growing at ten.
 */
#include <gtest/gtest.h>

#include "game/sharedata/game_vo_manager.h"
#include "tests/game.h"

namespace {

TEST(Vo, AReusedObjectIsReset) {
  Game g;
  auto& vos = GameVoManager::Instance;
  auto first = vos->CreateVo<RoleVo>(), second = vos->CreateVo<RoleVo>();
  RoleVo *old_first = first.get(), *old_second = second.get();
  first->SetAttr(OBJ_ATTR::ACTOR_GUILD_ID, 7);
  first->name_color = 0;
  first->buff_list.emplace_back();
  vos->DeleteVo(std::move(first));
  vos->DeleteVo(std::move(second));
  // The pool is a stack: the object deleted last comes back first.
  EXPECT_EQ(vos->CreateVo<RoleVo>().get(), old_second);
  first = vos->CreateVo<RoleVo>();
  EXPECT_EQ(first.get(), old_first);
  EXPECT_EQ(first->GetAttr(OBJ_ATTR::ACTOR_GUILD_ID), 0);
  EXPECT_EQ(first->name_color, 0xFFFFFFFF);
  EXPECT_TRUE(first->buff_list.empty());
}

TEST(Vo, AHeldObjectIsNotReused) {
  Game g;
  auto& vos = GameVoManager::Instance;
  auto held = vos->CreateVo<MonsterVo>();
  // The copy raises the count to 2, so DeleteVo drops only the copy.
  vos->DeleteVo(std::shared_ptr<BaseVo>(held));
  EXPECT_NE(vos->CreateVo<MonsterVo>(), held);
  vos->DeleteVo(std::shared_ptr<BaseVo>(vos->GetMainRoleVo()));
  // The manager's own pointer keeps the main role out, and looking for a MonsterVo adds no empty
  // pool.
  EXPECT_TRUE(vos->GetVoPoolList().empty());

  std::vector<std::shared_ptr<NpcVo>> many;
  for (int i = 0; i < 12; ++i) many.push_back(vos->CreateVo<NpcVo>());
  for (auto& vo : many) vos->DeleteVo(std::move(vo));
  // Of twelve deleted objects, the last two are freed.
  EXPECT_EQ(vos->GetVoPoolList().at(typeid(NpcVo)).size(), 10u);
}

}  // namespace
