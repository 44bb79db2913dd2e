#include "engine/map/zone.h"
#include "game/scene/map/draw_obj.h"
#include "game/scene/map/game_map_helper.h"
#include "game/setting/api.h"
#include "game/sharedata/game_vo_manager.h"
#include "tests/game.h"
#include "ui/render_unit.h"

namespace {

// --- the map ---

struct GameMapHelperTest : testing::Test {
  Game g{{"GameMapHelper"}};
  GameScene& scene = Engine::Get<GameScene>();
  Point Middle() const {
    const Rect view = scene.GetViewRect();
    return {view.x + view.width / 2, view.y + view.height / 2};
  }
};

TEST_F(GameMapHelperTest, TheViewWaitsForTheSceneAndStartsAtTheRole) {
  EXPECT_FALSE(GameMapHelper::IsBlock(0, 0)) << "without a map";
  HandleGameMapHandler->setViewCenterPoint(5000, 5000);
  auto vo = GameVoManager::Instance->GetMainRoleVo();
  vo->pos_x = 60;
  vo->pos_y = 70;
  HandleGameMapHandler->ChangeScene(1);
  HandleGameMapHandler->ResetViewCenterPoint();
  RenderUnit::Instance->UpdateWorldSize();
  EXPECT_EQ(RenderUnit::Instance->GetLogicWidth(), 200);
  EXPECT_EQ(RenderUnit::Instance->GetLogicHeight(), 200);
  const Point role = RenderUnit::LogicToWorld({60, 70}) + Point{0, COMMON_CONSTS::SCENE_CAMERA_OFFSET_Y};
  EXPECT_FALSE(Middle() == role);
  HandleGameMapHandler->OnLoadingSceneQuit();
  EXPECT_EQ(Middle(), role);
  vo->pos_x = 0;
  HandleGameMapHandler->ResetViewCenterPoint();
  EXPECT_EQ(Middle(), role) << "a role that is nowhere";

  HandleGameMapHandler->SetCameraScale(2);
  EXPECT_EQ(scene.GetViewRect().width, RenderUnit::Instance->GetWidth() / 2);
  HandleGameMapHandler->ChangeScene(2);
  EXPECT_EQ(scene.GetViewRect().width, RenderUnit::Instance->GetWidth() / 2) << "the next map is as close";
}

TEST_F(GameMapHelperTest, TilesInShadowCanBeBlocked) {
  HandleGameMapHandler->ChangeScene(1);
  GameMap* map = HandleGameMapHandler->GetGameMap();
  for (auto [zone, blocked] : {std::pair{int(ZONE_TYPE_BLOCK), true},
                               {ZONE_TYPE_BLOCK + ZoneType::ShadowDelta, true},
                               {ZONE_TYPE_SAFE + ZoneType::ShadowDelta, false},
                               {ZONE_TYPE_NONE, false}}) {
    map->setZoneInfo(3, 3, zone);
    EXPECT_EQ(GameMapHelper::IsBlock(3, 3), blocked) << zone;
  }
  EXPECT_TRUE(GameMapHelper::IsBlock(-1, 3)) << "nobody walks off the map";
}

// The player who shields everything gets no small map.
TEST_F(GameMapHelperTest, TheSmallMapFillsTheHeightOfTheScene) {
  auto small_map = [&]() -> XNode* {
    auto& children = scene.getRenderGroup(GRQ_SMALL_MAP)->getChildren();
    return children.empty() ? nullptr : children[0].get();
  };
  g.Stub(SettingApi::GetOneSysSetting, true);
  HandleGameMapHandler->ChangeScene(1);
  g.Advance(0.1);
  EXPECT_FALSE(small_map());
  g.Stub(SettingApi::GetOneSysSetting, [](SETTING_TYPE type) { return type != SETTING_TYPE::SHIELD_WING; });
  HandleGameMapHandler->ChangeScene(2);
  g.Advance(0.1);
  ASSERT_TRUE(small_map() && small_map()->isVisible());
  EXPECT_FLOAT_EQ(small_map()->getScaleY(), 8000 / 480.f);
  EXPECT_NEAR(small_map()->getPosition().x, (12000 - 700 * 8000 / 480.) / 2, 0.1);
}

// --- objects ---

struct DrawObjTest : testing::Test {
  Game g;
  int starts = 0, stops = 0, picture = -1;  // what the body told
  Own<DrawObj> model =
      New<DrawObj>(GameVoManager::Instance->Tie([this](AnimateSprite*, AnimateEventType event, int extra) {
        starts += event == AnimateEventType::Start;
        stops += event == AnimateEventType::Stop;
        if (event == AnimateEventType::Update) picture = extra;
      }));
  const ResPath::Anim run = ResPath::GetRoleAnimPath(1, "run", 2),
                      wings = ResPath::GetChibangAnimPath(1, "run", 2);
  static constexpr auto Main = InnerLayerType::Main, Wings = InnerLayerType::ChibangDown,
                        Select = InnerLayerType::Select;
  AnimateSprite* Sprite(int layer) {
    return dynamic_cast<AnimateSprite*>(model->GetLayerNode(GRQ_SCENE_OBJ, layer));
  }
};

TEST_F(DrawObjTest, LayersTakeTheStateOfTheObjectWhenTheyAreMade) {
  model->SetOpacity(127);
  model->SetColor({255, 0, 0});
  model->SetScale(2);
  model->SetHeightOffset(30);
  model->SetPos(100, 250);
  model->ChangeLayerResFrameAnim({.anim = run, .scale = 0.5f});
  model->ChangeLayerResFrameAnim({.layer = Select, .anim = run, .at = Point{3, 4}});
  EXPECT_EQ(Sprite(Main)->getOpacity(), 127);
  EXPECT_EQ(Sprite(Main)->getColor(), (Color3B{255, 0, 0}));
  EXPECT_EQ(Sprite(Main)->getScaleX(), 1);
  EXPECT_EQ(Sprite(Main)->getPosition(), (Point{0, 30}));
  EXPECT_EQ(Sprite(Select)->getColor(), Color3B()) << "no part of the body";
  EXPECT_EQ(Sprite(Select)->getPosition(), (Point{3, 34}));
  EXPECT_EQ(Sprite(Main)->getParent()->getLocalZOrder(), -250);
  EXPECT_EQ(Sprite(Main)->getParent()->getPosition(), (Point{100, 250}));
}

TEST_F(DrawObjTest, HidingLeavesWhatItsOwnersHide) {
  auto attach = [&](int group, int layer) {
    auto node = Make<XNode>();
    model->AttachNode(node, {}, group, layer, true);
    return node;
  };
  auto shadow = attach(GRQ_SHADOW, InnerLayerType::Shadow),
       name = attach(GRQ_SCENE_OBJ_NAME, InnerLayerType::Name),
       title = attach(GRQ_SCENE_OBJ, InnerLayerType::Title), body = attach(GRQ_SCENE_OBJ, Main),
       mark = attach(GRQ_SCENE_OBJ_DROP_CIRCLE, 0);
  model->SetVisible(false);
  auto late = attach(GRQ_SCENE_OBJ, Wings), text = attach(GRQ_SCENE_OBJ_FIGHT_TEXT, 0);
  for (auto& shown : {shadow, name, title}) EXPECT_TRUE(shown->isShown());
  for (auto& hidden : {body, mark, late, text}) EXPECT_FALSE(hidden->isShown());
  model->SetVisible(true);
  for (auto& shown : {body, mark, text}) EXPECT_TRUE(shown->isShown());
  EXPECT_EQ(model->GetShadowSprite(), shadow);
  model = nullptr;
  EXPECT_FALSE(name->isShown());
}

TEST_F(DrawObjTest, AHiddenObjectEndsItsActionsInTime) {
  model->SetPos(0, 0);
  model->SetVisible(false);
  EXPECT_EQ(model->ChangeLayerResFrameAnim({.anim = run, .loops = 1}), nullptr);
  g.Advance(0.3);
  model->ChangeLayerResFrameAnim({.anim = run, .loops = 1});
  g.Advance(0.4);
  EXPECT_EQ(stops, 0) << "the second request counts";
  g.Advance(0.2);
  EXPECT_EQ(stops, 1);
  model->ChangeLayerResFrameAnim({.anim = run});
  g.Advance(1);
  EXPECT_EQ(stops, 1) << "an endless one has no end";
}

TEST_F(DrawObjTest, ShownAgainItPlaysAsIfItHadNeverStopped) {
  model->SetPos(0, 0);
  model->ChangeLayerResFrameAnim({.anim = run, .frame_interval = 0.1f});
  model->ChangeLayerResFrameAnim({.layer = Wings, .anim = wings});
  model->ChangeLayerResFrameAnim({.layer = Wings});
  g.Advance(0.25);
  EXPECT_EQ(starts, 1);
  EXPECT_EQ(picture, 2);
  EXPECT_GT(model->GetHeight(), 0);
  model->SetVisible(false);
  g.Advance(1);
  EXPECT_EQ(picture, 2);
  model->SetVisible(true);
  g.Advance(0.2);
  EXPECT_EQ(picture, 14 % 8);
  EXPECT_FALSE(Sprite(Wings)->isVisible()) << "it was taken off";
}

TEST_F(DrawObjTest, AClickHitsTheBoxOfABody) {
  model->SetPos(500, 500);
  for (auto [x, y, hit] :
       {std::tuple{480, 600, true}, {469, 600, false}, {500, 641, false}, {500, 499, false}})
    EXPECT_EQ(model->IsClick(float(x), float(y), false), hit) << x << "," << y;
}

}  // namespace
