/*
 * Looks up window records by keys such as Role#Inner and checks their place in the tree, then
 * walks down from the roots to check each record below them.
 */
#include "ui/view_def.h"

#include <gtest/gtest.h>

#include "core/require.h"
#include "tests/game.h"

namespace {

TEST(ViewDef, KnowsItsPlaceInTheTree) {
  Game g;
  ViewDef* intro = GetDefByStr("Role#RoleInfoList#Intro");
  ASSERT_TRUE(intro);
  EXPECT_EQ(intro->name, "总览");
  EXPECT_EQ(intro->GetKeys(), "Role#RoleInfoList#Intro");
  EXPECT_EQ(intro->GetRoot(), GetDefByStr("Role"));
  EXPECT_EQ(intro->parent_def->child_group.size(), 12);
  EXPECT_EQ(GetDefByStr("Role#Inner")->row["inner_equip_open_cond"].Str(), "CondId6");

  for (const char* unknown : {"", "#", "role", "Role#", "Role#Intro", "../view_def/Role", "Nobody"})
    EXPECT_FALSE(GetDefByStr(unknown)) << unknown;
  // Asked twice, the wrong key is logged once. The lookups above leave nothing in the log.
  EXPECT_FALSE(ViewKey("Role#Inter"));
  EXPECT_FALSE(ViewKey("Role#Inter"));
  EXPECT_EQ(g.Faults(), "[Error] the tree of windows has no\tRole#Inter\n");
}

// Checks the records that features write by hand.
TEST(ViewDef, HasNoFaultInAnyFile) {
  Game g;
  // A std::function, since a lambda held by auto can't call itself by name.
  std::function<void(const ViewDef&)> check = [&](const ViewDef& def) {
    EXPECT_NE(def.name, "") << def.GetKeys();
    EXPECT_TRUE(def.default_child.empty() || def.GetChild(def.default_child)) << def.GetKeys();
    EXPECT_TRUE(def.v_open_cond.empty() || Cfg("GameCond")[def.v_open_cond]) << def.GetKeys();
    for (auto& child : def.child_group) check(*child);
  };
  auto roots = GetAllRoots();
  // Keeps the loop from passing on an empty or half-read list.
  EXPECT_GE(roots.size(), 547);
  for (ViewDef* def : roots) check(*def);
}

}  // namespace
