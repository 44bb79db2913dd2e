#include <gtest/gtest.h>

#include "feature.h"
#include "game/role/role_ctrl.h"
#include "game/scene/api.h"
#include "tests/game.h"
#include "ui/view_manager.h"

using enum OBJ_ATTR::Key;
using namespace tagAwardType;

namespace {

// Writes down what it hears.
struct Listener : Feature {
  std::string heard;
  void Init() override {
    Feature::Init();
    Listen(RoleApi::ROLE_ATTR_CHANGE, [this](int key, int64_t value, int64_t old_value, bool is_delay) {
      heard += Value(key).Str() + ":" + Value(old_value).Str() + ">" + Value(value).Str() +
               (is_delay ? "~ " : " ");
    });
    OnRoleAttr({CREATURE_LEVEL, ACTOR_COIN_L}, [this] { heard += "own "; });
    Bind(OtherEventType::MAIN_ROLE_LEVEL_CHANGE, [this] { heard += "level "; });
    Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [this] { heard += "arrived "; });
    Bind(LoginEventType::ENTER_GAME_SERVER_SUCC, [this] { heard += "entered "; });
  }
  std::string Heard() { return std::exchange(heard, ""); }
};

std::string Change(int key, int64_t old_value, int64_t value, const char* end = " ") {
  return Value(key).Str() + ":" + Value(old_value).Str() + ">" + Value(value).Str() + end;
}

TEST(Role, ArrivesWithAllThatItHas) {
  Game g;
  Own<Listener> listener = New<Listener>();
  int64_t obj_id = 0;
  g.Stub(SceneApi::ChangeMainRoleObjId, [&](int64_t id) { obj_id = id; });

  SCCreateMainRole role;
  role.obj_id = int64_t(1) << 32 | 5;
  role.all_name = "s12.Wind\\\\2";
  role.primary_server_id = 12;
  role.attr.Set(ENTITY_ID, 77);
  role.attr.Set(ENTITY_X, 30);
  role.attr.Set(ENTITY_DIR, 6);
  role.attr.Set(ACTOR_HP_PER, 0.25);
  role.attr.Set(ACTOR_COIN_L, 705032704);
  role.attr.Set(ACTOR_COIN_H, 1);
  g.Recv(role);

  EXPECT_EQ(listener->Heard(), "arrived entered ");  // and no word of single attributes
  EXPECT_TRUE(ViewManager::IsOpen("MainUi"));
  auto& data = RoleData::Instance;
  EXPECT_EQ(data->GetRoleName(), "s12.Wind");
  EXPECT_EQ(data->GetRoleID(), 77);
  EXPECT_EQ(data->GetCoin(), 5000000000);
  EXPECT_EQ(data->GetAttr<double>(ACTOR_HP_PER), 0.25);
  const MainRoleVo& vo = data->GetVo();
  EXPECT_EQ(obj_id, vo.obj_id);
  EXPECT_EQ(vo.guild_name + "," + vo.camp_index, ",2");
  EXPECT_EQ(GameVoApi::GetMainRoleVo()["name"].Str(), vo.name);
  EXPECT_EQ(std::tuple(vo.role_id, vo.pos_x, vo.dir, vo.primary_server_id), std::tuple(77, 30, 6, 12));
}

TEST(Role, TellsOfChangesInTheOrderOfTheMessage) {
  Game g;
  Own<Listener> listener = New<Listener>();
  SCMainRoleAttrChange change;
  change.attr_list = {{UChar(CREATURE_LEVEL), 101}, {UChar(ACTOR_COIN_L), 5}, {UChar(ACTOR_DIAMOND), 0}};
  g.Recv(change);
  EXPECT_EQ(listener->Heard(),
            Change(CREATURE_LEVEL, 100, 101) + "own level " + Change(ACTOR_COIN_L, 0, 5) + "own ");
  g.Recv(change);
  EXPECT_EQ(listener->Heard(), "");
  EXPECT_EQ(RoleApi::GetRoleLevel(), 101);

  g.Recv(0, 70, Int(0), Int(-3), Int(0), Int(0), Int(0), Int(0));
  EXPECT_EQ(listener->Heard(), Change(ACTOR_WARRIOR_RESIST, 0, -3));
  g.Recv(0, 7, UChar(1), UChar(255), UInt(1));
  EXPECT_EQ(listener->Heard(), "");
  EXPECT_NE(g.Faults().find("unknown attribute 255"), std::string::npos);
}

// Whoever watches an amount never sees it with one half of the old and one of the new.
TEST(Role, TellsOfAmountsInTwoHalves) {
  Game g;
  struct Watcher : Feature {
    using Feature::OnRoleAttr;
  };
  Own<Watcher> listener = New<Watcher>();
  std::vector<int64_t> seen;
  listener->OnRoleAttr({ACTOR_COIN_L}, [&] { seen.push_back(RoleData::Instance->GetCoin()); });
  SCMainRoleAttrChange change;
  change.attr_list = {{UChar(ACTOR_COIN_L), 705032704}, {UChar(ACTOR_COIN_H), 1}};
  g.Recv(change);
  EXPECT_EQ(seen, (std::vector<int64_t>{5000000000, 5000000000}));
  g.Role(ACTOR_COIN_H, 0);
  EXPECT_EQ(seen.back(), 705032704);
}

// While rewards fly in, numbers wait for them.
TEST(Role, HoldsChangesBackForAWhile) {
  Game g;
  Own<Listener> listener = New<Listener>();
  auto& data = RoleData::Instance;
  data->SetDelayShowAttr(true);
  g.Role(ACTOR_GOLD, 7);
  g.Role(ACTOR_GOLD, 9);
  g.Role(ACTOR_DIAMOND, 7);
  g.Role(ACTOR_DIAMOND, 0);
  EXPECT_EQ(data->GetGold(), 9);
  g.Advance(3);
  data->SetDelayShowAttr(true);  // another 4 seconds
  g.Advance(3.9);
  EXPECT_EQ(listener->Heard(), "");
  g.Advance(0.2);
  EXPECT_EQ(listener->Heard(), Change(ACTOR_GOLD, 0, 9, "~ "));
  data->SetDelayShowAttr(true);
  data->SetAttr(RoleApi::NAME, "Wind");
  data->SetDelayShowAttr(false);
  EXPECT_EQ(data->GetRoleName(), "Wind");
  EXPECT_NE(listener->Heard(), "");
}

TEST(Role, CountsWhatPricesCanBePaidFrom) {
  Game g;
  std::map<int, int> has = {{ACTOR_DIAMOND, 1},    {ACTOR_BIND_DIAMOND, 10}, {ACTOR_GOLD, 2},
                            {ACTOR_BIND_GOLD, 20}, {ACTOR_COIN_L, 3},        {ACTOR_BIND_COIN_L, 30},
                            {ACTOR_HONER, 4},      {ACTOR_RING_CRYSTAL, 5}};
  for (auto [key, value] : has) g.Role(key, value);
  struct Case {
    int type;  // numbers are those that stores give for their prices
    int64_t all, bound;
  };
  for (Case c : {Case{15, 1, 1},
                 {6, 11, 10},
                 {qatGold, 2, 2},
                 {18, 22, 20},
                 {qatCoin, 33, 33},
                 {19, 33, 33},
                 {41, 4, 4},
                 {qatRingCrystal, 5, 5},
                 {qatExp, 0, 0}}) {
    EXPECT_EQ(RoleData::Instance->GetManMoneyByAwardType(c.type), c.all) << c.type;
    EXPECT_EQ(RoleApi::GetManMoneyByAwardType(c.type, true), c.bound) << c.type;
  }
}

TEST(Role, NamesLevelsAndRoles) {
  Game g;
  EXPECT_EQ(RoleData::GetLevelString(3050), "50级3转");
  EXPECT_EQ(RoleData::GetLevelString(50, 0), "50级0转");
  EXPECT_EQ(RoleData::GetCircleLevelStr(2, 0), "2转");
  EXPECT_EQ(RoleData::GetSexNameByType(-1), "男女");
  for (auto [name, without] : std::map<std::string, std::string>{{"s12.Wind", "Wind"},
                                                                 {"s5xyz", "yz"},
                                                                 {"s1风云", "云"},
                                                                 {"Wind", "Wind"},
                                                                 {"sun", "sun"},
                                                                 {"s12", "s12"}})
    EXPECT_EQ(RoleData::SubRoleName(name), without);
}

}  // namespace
