/*
 * Exercises CommonCtrl through the events and role attributes it listens to: scene changes, bag
 * changes, attribute changes and the arrival of the main role's data. The fixture stubs the scene
 * queries with its own fields, so Enter can set them and fire the event. Checked counts reminder
 * checks, which come with a delay; the tests therefore advance the clock before reading the count.
 * IS_ON_CROSSSERVER switches parts of this off.
 */
#include "ui/common/common_ctrl.h"

#include "core/global_events.h"
#include "core/process.h"
#include "engine/app/app.h"
#include "game/ad/api.h"
#include "game/bag/api.h"
#include "game/guaji/api.h"
#include "game/mainui/api.h"
#include "game/scene/api.h"
#include "game/setting/api.h"
#include "net/common_reader.h"
#include "net/entity.h"
#include "tests/game.h"
#include "ui/base_view.h"
#include "ui/render_unit.h"

using enum OBJ_ATTR::Key;

namespace {

struct ScenePanel : BaseView {};
VIEW("scripts/game/test/scene_panel", ScenePanel);

// A feature that counts how often its reminder is checked.
struct Checked : BaseController {
  using BaseController::AddMultiRelatedType, BaseController::AddRelatedAttr, BaseController::AddRelatedId;
  int times = 0;
  explicit Checked(Name remind) : remind_(remind) {}
  void Init() override {
    BaseController::Init();
    // The count doubles as the reminder's result, and Times() resets it, so a reading covers the
    // checks since the last one.
    RegisterCheckRemind([this] { return ++times; }, remind_);
  }
  int Times() { return std::exchange(times, 0); }
  Name remind_;
};

struct CommonCtrlTest : testing::Test {
  Game g;
  CommonCtrl& common = *CommonCtrl::Instance;
  int scene_id = 0;
  SceneType scene_type = SceneType::Common;
  std::vector<std::string> heard;

  void SetUp() override {
    // The three names lead to the same plain view; what matters is which of them gets opened.
    for (const char* view : {"RoleSuit", "RoleMoreAttr", "Shop"})
      Feature::AddRequire("scripts/game/test/scene_panel", view);
    g.Stub(SceneApi::GetSceneId, [this] { return scene_id; });
    g.Stub(SceneApi::GetSceneType, [this] { return scene_type; });
  }
  // Returns the windows that have opened.
  std::string Enter(int id, SceneType type = SceneType::Common) {
    scene_id = id;
    scene_type = type;
    Object::Fire(SceneEventType::SCENE_LOADING_STATE_QUIT);
    std::string opened;
    for (const char* view : {"RoleSuit", "RoleMoreAttr", "Shop"}) {
      if (Feature::IsOpenByDef(view)) opened += std::string(view) + " ";
      // Closes what the scene opened, so the next Enter starts with none of the three open. The
      // result lists them in the order of this loop, not in the order of opening.
      Feature::CloseViewByDef(view);
    }
    return opened;
  }
  void ChangeBag(BagApi::ITEM_CHANGE_TYPE change, int type, int item_id) {
    auto notice = std::make_shared<BagApi::BagChangeNotice>();
    notice->list.push_back({change});
    // Without an item id the entry keeps no item data, as in the LIST case, where the change
    // concerns no single item.
    if (item_id) {
      notice->list[0].data = std::make_shared<ItemDataWrapper>();
      notice->list[0].data->type = type;
      notice->list[0].data->item_id = item_id;
    }
    Object::Fire(BagApi::BAG_ITEM_CHANGE, notice);
  }
};

TEST_F(CommonCtrlTest, OpensTheWindowsOfAScene) {
  // Both ends of the range count: 703 still opens RoleSuit.
  common.RegistViewDefByRang(701, 703, "RoleSuit");
  // The second row has no "scene" key; the first is the one that ties Shop to 703.
  common.RegistViewDefByCfgTable(Value::List({{{"scene", 703}}, {{"boss", 1}}}), "scene", "Shop");
  common.RegistViewDefBySceneType(SceneType::WildBoss, "RoleMoreAttr");
  std::vector<int> asked;
  common.RegistCheckSceneFunc(common.Tie([&asked](int id, SceneType) {
    asked.push_back(id);
    return id == 720;
  }));
  common.RegistCheckSceneFunc(common.Tie([&asked](int id, SceneType) {
    asked.push_back(-id);
    return false;
  }));

  EXPECT_EQ(Enter(702), "RoleSuit ");
  EXPECT_TRUE(common.inSpec);
  // Matches by id add up, here the range and the table, but they keep the scene type from being
  // used: RoleMoreAttr stays closed although the type is WildBoss.
  EXPECT_EQ(Enter(703, SceneType::WildBoss), "RoleSuit Shop ");
  EXPECT_EQ(Enter(710, SceneType::WildBoss), "RoleMoreAttr ");
  EXPECT_TRUE(asked.empty());
  EXPECT_EQ(Enter(720), "");
  EXPECT_TRUE(common.inSpec);
  EXPECT_EQ(Enter(721), "");
  EXPECT_FALSE(common.inSpec);
  // The functions are asked only when neither id nor type matched. For 720 the first returns true,
  // so the second is not asked and -720 is missing; for 721 both are asked and inSpec becomes
  // false.
  EXPECT_EQ(asked, (std::vector<int>{720, 721, -721}));
}

TEST_F(CommonCtrlTest, OffersTheFirstRechargeOnTheWayOutOfTheCity) {
  int shown = 0;
  g.Stub(Ad::ShowAdChargeFirst, [&] { ++shown; });
  // Just the fifth move goes from scene 1 to a WildBoss scene. The first has no scene 1 before it,
  // the third ends in a Common scene, and the sixth goes from one WildBoss scene to another.
  for (auto [id, type] : {std::pair(5, SceneType::WildBoss),
                          {1, SceneType::Common},
                          {5, SceneType::Common},
                          {1, SceneType::Common},
                          {5, SceneType::WildBoss},
                          {6, SceneType::WildBoss}})
    Enter(id, type);
  EXPECT_EQ(shown, 1);
}

TEST_F(CommonCtrlTest, FollowsTheRolesAttributes) {
  Own<Checked> checked = New<Checked>("ZhuanShengUp");
  checked->AddRelatedAttr({ACTOR_CIRCLE, ACTOR_CIRCLE_SOUL}, "ZhuanShengUp");
  common.Bind(OtherEventType::MAINUI_SHOW_ADD_LEVEL,
              [&](int levels) { heard.push_back("+" + std::to_string(levels)); });
  common.Bind(OtherEventType::MAINUI_SHOW_ADD_POWER, [&](int power, int gain) {
    heard.push_back(std::to_string(power) + "+" + std::to_string(gain));
  });
  int closed = 0;
  g.Stub(SettingApi::CloseSound, [&] { ++closed; });

  g.Role(ACTOR_CIRCLE_SOUL, 5);
  g.Advance(1.9);
  // A check waits about two seconds after the change: none by 1.9, one by 2.1.
  EXPECT_EQ(checked->Times(), 0);
  g.Advance(0.2);
  EXPECT_EQ(checked->Times(), 1);

  g.Role(CREATURE_LEVEL, 102);
  EXPECT_EQ(closed, 0);
  g.Role(CREATURE_LEVEL, 200);
  EXPECT_EQ(closed, 1);
  for (int power : {4999, 9999, 9000, 14000}) g.Role(ACTOR_BATTLE_POWER, power);
  // The levels go from 100 to 102 to 200. For power, 4999 and the drop to 9000 announce nothing,
  // and the gain at 14000 is counted from the last value, 9000, not from the peak of 9999.
  EXPECT_EQ(heard, (std::vector<std::string>{"+2", "+98", "9999+5000", "14000+5000"}));

  IS_ON_CROSSSERVER = true;  // there only gains of power are announced
  g.Role(ACTOR_CIRCLE, 9);
  g.Role(CREATURE_LEVEL, 201);
  g.Role(ACTOR_BATTLE_POWER, 20000);
  g.Advance(3);
  EXPECT_EQ(checked->Times(), 0);
  // Of the three changes, only the rise in power to 20000 adds an entry to the four above.
  EXPECT_EQ(heard.size(), 5u);

  IS_ON_CROSSSERVER = false;
  Object::Fire(LoginEventType::RECV_MAIN_ROLE_INFO);
  g.Advance(3);
  EXPECT_EQ(checked->Times(), 1) << "what has changed there counts at home";
}

TEST_F(CommonCtrlTest, ChecksTheRemindersOfChangedItems) {
  Own<Checked> by_id = New<Checked>("ById"), by_type = New<Checked>("ByType");
  by_id->AddRelatedId({611, 612}, "ById");
  by_type->AddMultiRelatedType(7, {"ByType"});
  auto after = [&](BagApi::ITEM_CHANGE_TYPE change, int type = 0, int item_id = 0) {
    ChangeBag(change, type, item_id);
    g.Advance(3.1);
    // The first digit is the count for the item id, the second the count for the item type: "10"
    // means that only the id matched.
    return std::to_string(by_id->Times()) + std::to_string(by_type->Times());
  };
  using enum BagApi::ITEM_CHANGE_TYPE;
  EXPECT_EQ(after(ADD, 5, 612), "10");
  EXPECT_EQ(after(DEL, 7, 613), "01");
  // A LIST change names no item, so both reminders are checked.
  EXPECT_EQ(after(LIST), "11");
  IS_ON_CROSSSERVER = true;
  EXPECT_EQ(after(ADD, 7, 612), "00");
}

TEST_F(CommonCtrlTest, CorrectsTheFrameOfOneKindOfPhone) {
  App& app = Engine::Get<App>();
  // One unit of height apart: 1035 must stay as it is, while 1036 becomes 1086.
  for (float height : {1035.f, 1036.f}) {
    auto again = New<CommonCtrl>();
    app.SetFrameSize(2250, height);
    Object::Fire(LoginEventType::RECV_MAIN_ROLE_INFO);
    EXPECT_EQ(app.GetFrameSize().height, height == 1036 ? 1086 : height);
  }
  // Each new CommonCtrl exists beside the one the fixture refers to, and that is reported as a
  // fault.
  EXPECT_NE(g.Faults().find("twice"), std::string::npos);
}

TEST_F(CommonCtrlTest, KeepsQuietJustAfterAChangeOfServers) {
  EXPECT_FALSE(common.IsCrossTime());
  common.UpdateCrossServerTime();
  g.Advance(1.9);
  EXPECT_TRUE(common.IsCrossTime());
  g.Advance(0.2);
  EXPECT_FALSE(common.IsCrossTime());
}

TEST_F(CommonCtrlTest, LetsItSnow) {
  auto count = [] { return RenderUnit::Instance->GetUiNode()->getChildren().size(); };
  auto before = count();
  common.StartFlyByType(CommonCtrl::Snow1);
  common.StartFlyByType(CommonCtrl::Snow1);
  // The second start of the same type adds nothing; otherwise there would be 100 more nodes.
  EXPECT_EQ(count(), before + 50);
  g.Advance(12.5);  // the first flake has landed, and the next batch is in the air
  EXPECT_GT(count(), before + 50);
  common.StopFlyByType(CommonCtrl::Snow1);
  // Stopping ends new batches, but flakes in the air still need time to land before the count is
  // back where it began.
  g.Advance(25);
  EXPECT_EQ(count(), before);
}

}  // namespace
