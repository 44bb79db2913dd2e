
/*
 * Checks the map view, the layers of scene objects, the boards over them, the loading screen and
 * the revival of a boss at its tomb. The fixtures hold a Game, which stands for the running
 * client: tests replace answers of other modules with Stub and let time pass with Advance. What
 * happened is then read from the nodes themselves, or from counters and strings that callbacks
 * fill. Steps within a test build on each other, since the same object, board or loading screen is
 * mostly kept from one expectation to the next.
 */
#include "core/config_manager.h"
#include "core/global_events.h"
#include "core/language.h"
#include "core/require.h"
#include "engine/app/app.h"
#include "engine/io/files.h"
#include "engine/map/zone.h"
#include "engine/render/image_file.h"
#include "game/office/api.h"
#include "game/scene/api.h"
#include "game/scene/map/draw_obj.h"
#include "game/scene/map/game_map_helper.h"
#include "game/scene/map/map_loading.h"
#include "game/scene/map/name_board.h"
#include "game/setting/api.h"
#include "game/sharedata/game_vo_manager.h"
#include "tests/scene_game.h"
#include "ui/boss/boss_field.h"
#include "ui/render_unit.h"

using namespace std::string_literals;

namespace {

// --- the map ---

struct GameMapHelperTest : testing::Test {
  // Members are initialised in the order of declaration, so the game exists before `scene` is
  // taken from the engine.
  Game g{{"GameMapHelper"}};
  GameScene& scene = Engine::Get<GameScene>();
  // The centre of the visible part of the scene, in the same world units as
  // RenderUnit::LogicToWorld.
  Point Middle() const {
    const Rect view = scene.GetViewRect();
    return {view.x + view.width / 2, view.y + view.height / 2};
  }
};

TEST_F(GameMapHelperTest, TheViewWaitsForTheSceneAndStartsAtTheRole) {
  EXPECT_FALSE(GameMapHelper::IsBlock(0, 0)) << "without a map";
  // A centre away from the role, so that the later match can't come from where the view happened
  // to be.
  HandleGameMapHandler->setViewCenterPoint(5000, 5000);
  auto vo = GameVoManager::Instance->GetMainRoleVo();
  vo->pos_x = 60;
  vo->pos_y = 70;
  HandleGameMapHandler->ChangeScene(1);
  HandleGameMapHandler->ResetViewCenterPoint();
  RenderUnit::Instance->UpdateWorldSize();
  EXPECT_EQ(RenderUnit::Instance->GetLogicWidth(), 200);
  EXPECT_EQ(RenderUnit::Instance->GetLogicHeight(), 200);
  // The camera looks at a point shifted vertically from the role's tile by a fixed offset.
  const Point role = RenderUnit::LogicToWorld({60, 70}) + Point{0, COMMON_CONSTS::SCENE_CAMERA_OFFSET_Y};
  // The reset was requested above, but the view must not be at the role until the loading screen
  // quits.
  EXPECT_FALSE(Middle() == role);
  HandleGameMapHandler->OnLoadingSceneQuit();
  EXPECT_EQ(Middle(), role);
  // A zero coordinate stands for an unknown position, so this reset has to leave the view where it
  // is.
  vo->pos_x = 0;
  HandleGameMapHandler->ResetViewCenterPoint();
  EXPECT_EQ(Middle(), role) << "a role that is nowhere";

  HandleGameMapHandler->SetCameraScale(2);
  // At scale 2 the view covers half as much of the world: a width of 1200 would show 600.
  EXPECT_EQ(scene.GetViewRect().width, RenderUnit::Instance->GetWidth() / 2);
  HandleGameMapHandler->ChangeScene(2);
  EXPECT_EQ(scene.GetViewRect().width, RenderUnit::Instance->GetWidth() / 2) << "the next map is as close";
}

TEST_F(GameMapHelperTest, TilesInShadowCanBeBlocked) {
  HandleGameMapHandler->ChangeScene(1);
  GameMap* map = HandleGameMapHandler->GetGameMap();
  // The first entry fixes the element type as a pair of int and bool, which the bare braces after
  // it rely on. Adding ShadowDelta to a zone must not change whether it blocks.
  for (auto [zone, blocked] : {std::pair{int(ZONE_TYPE_BLOCK), true},
                               {ZONE_TYPE_BLOCK + ZoneType::ShadowDelta, true},
                               {ZONE_TYPE_SAFE + ZoneType::ShadowDelta, false},
                               {ZONE_TYPE_NONE, false}}) {
    map->setZoneInfo(3, 3, zone);
    EXPECT_EQ(GameMapHelper::IsBlock(3, 3), blocked) << zone;
  }
  EXPECT_TRUE(GameMapHelper::IsBlock(-1, 3)) << "nobody walks off the map";
}

TEST_F(GameMapHelperTest, BothScenesCanBeWalkedFromTheEntryToTheirDoors) {
  for (int id : {1, 2}) {
    HandleGameMapHandler->ChangeScene(id);
    GameMap& map = *HandleGameMapHandler->GetGameMap();
    auto tile = [](const Value& at, const char* x, const char* y) {
      return Tile{int(at[x].Int()), int(at[y].Int())};
    };
    const Value scene = ConfigManager::Instance->GetSceneConfig(id);
    const Size size = map.getContentSize();
    // These two scenes must match their records exactly, unlike the check over all scenes below,
    // which allows for part of a tile.
    EXPECT_EQ(size, (Size{float(scene["width"].Num()), float(scene["height"].Num())}));
    const Tile entry = tile(scene["entry_point"], "x", "y");
    ASSERT_FALSE(scene["doors"].Empty());
    // A result above 1 is taken as a path that was found.
    for (const Value& door : scene["doors"]) EXPECT_GT(map.findPath(entry, tile(door, "x", "y")), 1) << id;
    // 3 - id is the other scene: 2 for 1, and 1 for 2. Its doors lead to tiles of this one. A door
    // may lead right to the entry, where the path is no longer than 1; the comparison then adds 1,
    // so 1 + 1 = 2 still passes.
    for (const Value& door : ConfigManager::Instance->GetSceneConfig(3 - id)["doors"])
      EXPECT_GT(map.findPath(entry, tile(door, "to_x", "to_y")) + (entry == tile(door, "to_x", "to_y")), 1)
          << id;
  }
}

TEST_F(GameMapHelperTest, EverySceneHasAMap) {
  for (auto [id, scene] : GlobalTable("Config_scenelist").Pairs()) {
    HandleGameMapHandler->ChangeScene(int(id.Int()));
    GameMap& map = *HandleGameMapHandler->GetGameMap();
    const Value record = ConfigManager::Instance->GetSceneConfig(int(id.Int())),
                entry = record["entry_point"];
    const Size size = map.getContentSize();  // of whole tiles
    // The map may differ from its record in either direction, but by less than one tile of 60 by
    // 40.
    EXPECT_LT(std::fabs(size.width - float(record["width"].Num())), 60) << id.Int() << ": its small map lies";
    EXPECT_LT(std::fabs(size.height - float(record["height"].Num())), 40) << id.Int();
    // An x of 0 means that the scene has no entry point of its own, so there is no tile to check.
    if (entry["x"].Int()) {
      EXPECT_FALSE(GameMapHelper::IsBlock(int(entry["x"].Int()), int(entry["y"].Int()))) << id.Int();
    }
  }
}

// A player who hides everything gets no small map.
TEST_F(GameMapHelperTest, TheSmallMapFillsTheHeightOfTheScene) {
  // Looked up on every call instead of being kept, so it is the node of the scene loaded at that
  // moment; at() throws if the group is empty.
  auto small_map = [&] { return scene.getRenderGroup(GRQ_SMALL_MAP)->getChildren().at(0); };
  const std::string file = UtilEx::getDataPath() + "res/scene/2/small.jpg";
  UtilEx::writeText(file, "");
  // PNG data under a .jpg name: 7 by 5 pixels of 4 bytes, 140 zero bytes in all.
  WritePng(file, {7, 5, std::vector<uint8_t>(7 * 5 * 4)});
  // The data path has to be among the search paths, or the picture just written there wouldn't be
  // found.
  Engine::Get<FileUtils>().setSearchPaths({MERGED_DATA "/", UtilEx::getDataPath()});
  // Every setting is on here, including the ones that hide things.
  g.Stub(SettingApi::GetOneSysSetting, true);
  HandleGameMapHandler->ChangeScene(1);
  g.Advance(0.1);
  EXPECT_FALSE(small_map()->isVisible());
  // All settings but SHIELD_WING stay on, so this one alone makes the difference to the case
  // above.
  g.Stub(SettingApi::GetOneSysSetting, [](SETTING_TYPE type) { return type != SETTING_TYPE::SHIELD_WING; });
  HandleGameMapHandler->ChangeScene(2);
  HandleGameMapHandler->OnLoadingSceneQuit();
  // The picture arrives in real time, not in game time, so this polls for up to 200 waits of 5 ms,
  // about a second. A scale of 1 means that it hasn't been fitted yet.
  for (int i = 0; i < 200 && small_map()->getScaleY() == 1; ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
    g.Advance(0.01);
  }
  // A height of 480 is stretched to the 8000 of the scene, a scale of about 16.67. The width of
  // 700 becomes about 11666.7, and centring that in 12000 leaves about 166.7 on the left.
  EXPECT_FLOAT_EQ(small_map()->getScaleY(), 8000 / 480.f);
  EXPECT_NEAR(small_map()->getPosition().x, (12000 - 700 * 8000 / 480.) / 2, 0.1);
}

// --- objects ---

struct DrawObjTest : testing::Test {
  Game g;
  // A picture of -1 means that no Update event has come yet.
  int starts = 0, stops = 0, picture = -1;  // events of the body
  // The fixture is no Object, so the callback is tied to GameVoManager instead. The model is
  // declared after the counters and so destroyed before them, which keeps them valid for events
  // sent while it goes.
  Own<DrawObj> model =
      New<DrawObj>(GameVoManager::Instance->Tie([this](AnimateSprite*, AnimateEventType event, int extra) {
        starts += event == AnimateEventType::Start;
        stops += event == AnimateEventType::Stop;
        // Keeps the number of the latest picture, which the tests compare with the time that has
        // passed.
        if (event == AnimateEventType::Update) picture = extra;
      }));
  const ResPath::Anim run = ResPath::GetRoleAnimPath(1, "run", 2),
                      wings = ResPath::GetChibangAnimPath(1, "run", 2);
  static constexpr auto Main = InnerLayerType::Main, Wings = InnerLayerType::ChibangDown,
                        Select = InnerLayerType::Select;
  AnimateSprite* Sprite(int layer) {
    // Null when the layer is empty or holds something other than a sprite.
    return dynamic_cast<AnimateSprite*>(model->GetLayerNode(GRQ_SCENE_OBJ, layer));
  }
};

TEST_F(DrawObjTest, LayersTakeTheStateOfTheObjectWhenTheyAreMade) {
  // All of the state is set before any layer exists, so the layers can only get it at their
  // creation.
  model->SetOpacity(127);
  model->SetColor({255, 0, 0});
  model->SetScale(2);
  model->SetHeightOffset(30);
  model->SetPos(100, 250);
  model->ChangeLayerResFrameAnim({.anim = run, .scale = 0.5f});
  model->ChangeLayerResFrameAnim({.layer = Select, .anim = run, .at = Point{3, 4}});
  EXPECT_EQ(Sprite(Main)->getOpacity(), 127);
  EXPECT_EQ(Sprite(Main)->getColor(), (Color3B{255, 0, 0}));
  // The object's scale of 2 times the layer's 0.5.
  EXPECT_EQ(Sprite(Main)->getScaleX(), 1);
  EXPECT_EQ(Sprite(Main)->getPosition(), (Point{0, 30}));
  EXPECT_EQ(Sprite(Select)->getColor(), Color3B()) << "no part of the body";
  // The layer's own place and the height offset add up: 4 + 30 = 34.
  EXPECT_EQ(Sprite(Select)->getPosition(), (Point{3, 34}));
  // The order is the negated y, so an object at y 100 gets -100 and ranks above this one.
  EXPECT_EQ(Sprite(Main)->getParent()->getLocalZOrder(), -250);
  EXPECT_EQ(Sprite(Main)->getParent()->getPosition(), (Point{100, 250}));
}

TEST_F(DrawObjTest, HidingKeepsShadowNameAndTitle) {
  // Returns the node, so that the test keeps a reference and can ask for its visibility later,
  // even after the model has gone.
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
  // Attached while the object is hidden: nodes that come late must follow its state too.
  auto late = attach(GRQ_SCENE_OBJ, Wings), text = attach(GRQ_SCENE_OBJ_FIGHT_TEXT, 0);
  for (auto& shown : {shadow, name, title}) EXPECT_TRUE(shown->isShown());
  for (auto& hidden : {body, mark, late, text}) EXPECT_FALSE(hidden->isShown());
  model->SetVisible(true);
  for (auto& shown : {body, mark, text}) EXPECT_TRUE(shown->isShown());
  EXPECT_EQ(model->GetShadowSprite(), shadow);
  // Destroys the model; `name` survives through the test's own reference but must no longer be on
  // the scene.
  model = nullptr;
  EXPECT_FALSE(name->isShown());
}

TEST_F(DrawObjTest, AHiddenObjectEndsItsActionsInTime) {
  model->SetPos(0, 0);
  model->SetVisible(false);
  // A hidden object makes no sprite, hence the null, yet the end of the action must still be
  // reported.
  EXPECT_EQ(model->ChangeLayerResFrameAnim({.anim = run, .loops = 1}), nullptr);
  g.Advance(0.3);
  model->ChangeLayerResFrameAnim({.anim = run, .loops = 1});
  g.Advance(0.4);
  // The clock is at 0.7 s. The first request would have ended by 0.6 s, while the second started
  // at 0.3 s and ends between 0.7 and 0.9 s.
  EXPECT_EQ(stops, 0) << "the second request counts";
  g.Advance(0.2);
  EXPECT_EQ(stops, 1);
  model->ChangeLayerResFrameAnim({.anim = run});
  // Longer than the action with one loop took, so a wrongly scheduled end would show up.
  g.Advance(1);
  EXPECT_EQ(stops, 1) << "an endless one has no end";
}

TEST_F(DrawObjTest, ShownAgainItPlaysAsIfItHadNeverStopped) {
  model->SetPos(0, 0);
  model->ChangeLayerResFrameAnim({.anim = run, .frame_interval = 0.1f});
  model->ChangeLayerResFrameAnim({.layer = Wings, .anim = wings});
  // A request without an animation empties the layer; showing the object again must not bring the
  // wings back.
  model->ChangeLayerResFrameAnim({.layer = Wings});
  g.Advance(0.25);
  EXPECT_EQ(starts, 1);
  // At 0.1 s a picture, 0.25 s have passed pictures 0 and 1 and reached 2.
  EXPECT_EQ(picture, 2);
  EXPECT_GT(model->GetHeight(), 0);
  model->SetVisible(false);
  g.Advance(1);
  // While hidden, no Update events come, although the time goes on counting.
  EXPECT_EQ(picture, 2);
  model->SetVisible(true);
  g.Advance(0.2);
  // 0.25 + 1 + 0.2 = 1.45 s make 14 whole steps, and in a loop of 8 pictures that is picture 6.
  EXPECT_EQ(picture, 14 % 8);
  EXPECT_FALSE(Sprite(Wings)->isVisible()) << "it was taken off";
}

TEST_F(DrawObjTest, AClickHitsTheBoxOfABody) {
  model->SetPos(500, 500);
  // The object stands at (500, 500). A point 20 to the left and 100 up hits; 31 to the left, 141
  // up or 1 below the feet misses.
  for (auto [x, y, hit] :
       {std::tuple{480, 600, true}, {469, 600, false}, {500, 641, false}, {500, 499, false}})
    EXPECT_EQ(model->IsClick(float(x), float(y), false), hit) << x << "," << y;
}

// --- boards ---

struct BoardTest : testing::Test {
  Game g;
  // The lines from the lowest to the highest.
  static std::string Lines(const Board& board) {
    // The map sorts by y, and texts at the same height are joined. Each height ends with a bar, so
    // an empty line still shows as a bare one.
    std::map<float, std::string> lines;
    for (auto& child : board.GetRootNode()->getChildren())
      if (auto* line = dynamic_cast<XRichText*>(child.get()))
        lines[child->getPosition().y] += line->getString();
    std::string all;
    for (auto& [y, line] : lines) all += line + "|";
    return all;
  }
  // Direct children only, which is where boards put their texts, marks and bars.
  static size_t Count(const Board& board) { return board.GetRootNode()->getChildren().size(); }
};

TEST_F(BoardTest, PlayersHaveUpToThreeLines) {
  // The second element is a node of 9 by 9 without text, so it must not appear in the string of
  // the line.
  g.Stub(SceneLogicApi::GetRoleNameBoardText, [](const RoleVo& vo) {
    return NameList{{.text = vo.name}, {.w = 9, .h = 9}};
  });
  g.Stub(SceneLogicApi::GetGuildNameBoardText,
         [](const RoleVo& vo) { return NameList{{.text = vo.guild_name}}; });
  g.Stub(SceneLogicApi::GetShenWeiNameText, [](const RoleVo& vo) {
    // Level 1 gives an empty list on purpose: the line must keep its place even then. At level 2
    // the colour mark must be gone from the shown text, and so must the second element, as only
    // the first one is used.
    return vo.GetAttr(OBJ_ATTR::ACTOR_SHENWEI_LV) > 1
               ? NameList{{.text = "{color;ff0000;威震}四方"}, {.text = "x"}}
               : NameList();
  });
  // Heights are 24 for each line in use. With a guild and level 1 that is 72, though the top line
  // is empty; without a guild the top line moves down and it is 48.
  const struct {
    const char* guild;
    int prestige;
    float height;
    const char* lines;
  } cases[] = {{"", 0, 24, "青衫客||"},
               {"听雨阁", 0, 48, "青衫客|听雨阁|"},
               {"听雨阁", 1, 72, "青衫客|听雨阁||"},
               {"听雨阁", 2, 72, "青衫客|听雨阁|威震四方|"},
               {"", 2, 48, "青衫客|威震四方|"}};
  // One board serves all cases, so text left over from the case before would be noticed.
  auto board = New<RoleNameBoard>();
  for (auto& [guild, prestige, height, lines] : cases) {
    RoleVo vo;
    vo.name = "青衫客";
    vo.guild_name = guild;
    vo.SetAttr(OBJ_ATTR::ACTOR_SHENWEI_LV, prestige);
    board->SetRole(vo);
    EXPECT_EQ(board->GetCurHeight(), height) << lines;
    // Compares only the beginning, by bytes, as empty lines may follow the expected ones.
    EXPECT_EQ(Lines(*board).substr(0, strlen(lines)), lines);
  }
  // Only the setting for simple names is on; the guild's line must vanish and the height fall back
  // to a single line.
  g.Stub(SettingApi::GetOneSysSetting,
         [](SETTING_TYPE type) { return type == SETTING_TYPE::SIMPLE_ROLE_NAME; });
  RoleVo vo;
  vo.name = "青衫客";
  vo.guild_name = "听雨阁";
  board->SetRole(vo);
  EXPECT_EQ(board->GetCurHeight(), 24);
  EXPECT_EQ(Lines(*board).find("听雨阁"), std::string::npos);
}

TEST_F(BoardTest, CompanionsShowTheirOwnerUnlessTheSceneHidesIt) {
  auto board = New<PetNameBoard>();
  MonsterVo vo;
  // Each character takes 3 bytes in UTF-8, so the name has 1500 bytes, of which fewer than 70 may
  // be shown.
  for (int i = 0; i < 500; ++i) vo.name += "虎";
  board->SetPet(vo);
  EXPECT_LT(Lines(*board).size(), 70u) << "it would cover the screen";
  vo.name = "白虎";
  board->SetPet(vo);
  EXPECT_EQ(Lines(*board), "白虎|");
  // The server's prefix up to the dot must not show in the line.
  vo.owner_name = "s12.青衫客";
  board->SetPet(vo);
  EXPECT_EQ(Lines(*board), "青衫客的白虎|");
  Value cfg = GlobalTable("CLIENT_GAME_GLOBAL_CFG");
  g.Stub(SceneApi::GetSceneId, 77);
  // Scene 77 enters both lists through the shared table, which is where the board has to find it.
  for (const char* list : {"SceneNoXXIDs", "SceneWuLinName"}) cfg.Set(list, Value::List({77}));
  board->SetPet(vo);
  EXPECT_EQ(Lines(*board), L("ActWuLin.Tip4") + "|");
  // The replacement concerns the shown line only; the full name is still kept for others to read.
  EXPECT_EQ(board->showName, "青衫客的白虎");
}

TEST_F(BoardTest, OfficialRanksStandInTheUpperBits) {
  auto board = New<RoleOfficeBoard>();
  RoleVo vo;
  g.Stub(Office::GetJieStarByLevel, [](int level) { return GlobalFunc::GetStageStar(level); });
  // Level 21 in the upper bits shows a rank. Filling only the lower 16 bits gives level 0, and a
  // hidden part shows nothing despite its level.
  for (auto [bits, hidden, height] : {std::tuple{21 << 16, 0, 30}, {0xffff, 0, 0}, {21 << 16, 1, 0}}) {
    vo.SetAttr(OBJ_ATTR::ACTOR_WARPATH_ID, bits);
    vo.SetAttr(OBJ_ATTR::ACTOR_HIDE_PART, hidden);
    board->CreateOfficeEffect(vo);
    EXPECT_EQ(board->height, float(height)) << bits;
    // The board is reused, so the second case must also remove the animation that the first one
    // added.
    EXPECT_EQ(Count(*board), height > 0 ? 1u : 0u);
  }
}

TEST_F(BoardTest, MarksBesideAPlayerComeAndGoWithItsAttributes) {
  auto board = New<RoleSideBoard>();
  RoleVo vo;
  // `vo` keeps its attributes between calls, so each call states only what changes.
  auto count = [&](std::initializer_list<std::pair<int, int>> attrs) {
    for (auto [key, value] : attrs) vo.SetAttr(key, value);
    board->CreateByVO(vo);
    return Count(*board);
  };
  using enum OBJ_ATTR::Key;
  EXPECT_EQ(count({}), 0u);
  EXPECT_EQ(count({{ACTOR_INNER_SHIELD, 1}}), 1u);
  // Alone, the shield takes the inner place.
  EXPECT_EQ(board->GetRootNode()->getChildren()[0]->getPosition().x, -85);
  EXPECT_EQ(count({{ACTOR_GUILD_FLAG, 1}}), 2u);
  EXPECT_EQ(board->GetRootNode()->getChildren()[0]->getPosition().x, -115) << "the banner needs its place";
  // The rank and the buff bring two images each, on top of the shield and the banner: 2 + 2 + 2 =
  // 6.
  EXPECT_EQ(count({{ACTOR_FENGSHEN_LEVEL, 3}, {ACTOR_SPECIAL_BUFF_TYPE, 9}}), 6u);
  // Only the rank's two images go, 6 - 2 = 4; shield, banner and buff are read without regard to
  // the hidden part.
  EXPECT_EQ(count({{ACTOR_HIDE_PART, 1}}), 4u) << "the rank is hidden";
  EXPECT_EQ(count({{ACTOR_INNER_SHIELD, 0}, {ACTOR_GUILD_FLAG, 0}, {ACTOR_SPECIAL_BUFF_TYPE, 0}}), 0u);
}

TEST_F(BoardTest, TheHpBarIsNeverMoreThanFull) {
  auto board = New<HpMpBoard>(false);
  auto percent = [&](size_t bar) {
    // The cast to a reference throws if the child is not a bar, so a wrong index can't pass
    // unnoticed.
    return dynamic_cast<XLoadingBar&>(*board->GetRootNode()->getChildren()[bar]).getPercent();
  };
  board->SetHpPercent(1.7f);
  EXPECT_EQ(percent(0), 100);
  // The second bar must not exist before the first call of SetInnerPercent.
  EXPECT_EQ(Count(*board), 1u);
  board->SetInnerPercent(0.25f);
  EXPECT_EQ(percent(1), 25);
}

// --- the loading screen ---

struct Loading : MapLoading {
  // What the overridden methods report as missing: files to fetch, and pieces of ground. Tests
  // change them while the screen is running.
  int files = 0, ground = 0;
  int FetchScene(int, SceneType) override { return files; }
  int LoadGround() override { return ground; }
};

struct MapLoadingTest : testing::Test {
  Game g{{"GameMapHelper"}};
  Own<Loading> loading = New<Loading>();
  // The log of entering and quitting, in order, so that one comparison checks both the calls and
  // their sequence.
  std::string told;
  MapLoadingTest() {
    loading->Bind(SceneEventType::SCENE_LOADING_STATE_QUIT, [this] { told += "quit "; });
    // Goes through the first load here, as it behaves differently from later ones: it enters
    // without a quit event. The exchange empties the log for the test.
    Load(1);
    EXPECT_EQ(std::exchange(told, ""), "enter1 ") << "the first scene's end belongs to the login";
  }
  void Load(int scene_id) {
    // The scene's id is captured by value, as the callback may run long after Load has returned.
    loading->StartLoad(scene_id, {},
                       loading->Tie([=, this] { told += "enter" + std::to_string(scene_id) + " "; }));
  }
  std::string Shown() const {
    std::string all;
    for (auto& child : loading->GetRootNode()->getChildren())
      if (auto* text = dynamic_cast<XText*>(child.get())) all += text->getString() + "|";
    return all;
  }
};

TEST_F(MapLoadingTest, ItDoesNotShowWithNothingToFetch) {
  Load(2);
  // No time has passed: with nothing missing, both steps happen within Load itself.
  EXPECT_EQ(told, "enter2 quit ");
  EXPECT_FALSE(loading->IsOpen());
}

// The scene isn't visible while it is built, whatever the size of the window.
TEST(MapLoadingPicture, CoversTheWholeScreen) {
  Game g{{"GameMapHelper"}, false, {2400, 1080}};
  const Own<Loading> loading = New<Loading>();
  // The one file is never reported, which keeps the screen open for all sizes.
  loading->files = 1;
  loading->StartLoad(2, {}, loading->Tie([] {}));
  // The shapes range from very wide, about 2.2 to 1, down to 1.33 to 1, so the picture has to be
  // fitted to either side.
  for (Size frame : {Size{2400, 1080}, {1024, 768}, {1600, 900}}) {
    Engine::Get<App>().SetFrameSize(frame.width, frame.height);
    g.Advance(0.1);
    ASSERT_TRUE(loading->IsOpen());
    const XNode& picture = *loading->GetRootNode()->getChildren().front();
    const Size size = picture.getContentSize();
    // Takes two opposite corners to the screen: one must lie at or before the origin, the other at
    // or beyond the far edge, with half a unit for rounding.
    const Point from = picture.convertToWorldSpace({}),
                to = picture.convertToWorldSpace({size.width, size.height});
    EXPECT_LE(std::max(from.x, from.y), 0.5f) << frame.width;
    EXPECT_GE(to.x, GlobalData::screen_w - 0.5f) << frame.width;
    EXPECT_GE(to.y, GlobalData::screen_h - 0.5f) << frame.width;
  }
}

TEST_F(MapLoadingTest, ItFollowsTheFilesAndThenEntersTheScene) {
  loading->files = 3;
  Load(2);
  ASSERT_TRUE(loading->IsOpen());
  // With 0, 1 and 2 of 3 files the share is cut, not rounded, to two digits: 66.66 rather than
  // 66.67. The last round reports the third file.
  for (const char* percent : {"0%", "33.33%", "66.66%"}) {
    g.Advance(2);
    EXPECT_EQ(told, "");
    EXPECT_TRUE(Shown().ends_with(" " + std::string(percent) + "|")) << Shown();
    loading->LoadResCallback("scene/2/small.jpg", 1);
  }
  g.Advance(0.1);
  // All files are there, but entering waits until the bar has reached its end.
  EXPECT_TRUE(Shown().ends_with(" 100%|")) << "the bar still runs there";
  HandleGameMapHandler->ChangeScene(2);
  HandleGameMapHandler->setViewCenterPoint(5000, 5000);
  HandleGameMapHandler->OnLoadingSceneQuit();
  // Half the screen's height above the lower edge is the middle of the view, which must not have
  // stayed at the point set above.
  EXPECT_NE(Engine::Get<GameScene>().GetViewRect().y + GlobalData::screen_h / 2, 5000) << "while it loads";
  g.Advance(2);
  EXPECT_EQ(told, "enter2 quit ");
  EXPECT_FALSE(loading->IsOpen());
}

TEST_F(MapLoadingTest, ATapRightAfterItAppearsReachesTheButtonBehindIt) {
  auto button = XButton::create();
  button->setContentWH(100, 100);
  button->setPosition(400, 300);
  int clicks = 0;
  button->addClickEventListener([&](XWidget*) { ++clicks; });
  HandleRenderUnit->GetUiNode()->addChild(button);
  g.Advance(1);
  loading->files = 1;
  Load(2);
  // The taps come 0.2 s and 0.8 s after the screen has opened; only the first may pass through to
  // the button.
  for (double wait : {0.2, 0.6}) {
    g.Advance(wait);
    for (auto kind : {XuiTouchEventType::Began, XuiTouchEventType::Ended})
      Engine::Get<TouchRouter>().Handle(kind, 0, {400, 300});
  }
  EXPECT_EQ(clicks, 1);
  // The button's listener refers to the local counter, and the UI node would keep the button
  // beyond this test.
  button->removeFromParent();
}

TEST_F(MapLoadingTest, ItWaitsForTheGroundOfTheCurrentScene) {
  loading->ground = 3;
  Load(2);
  g.Advance(2);
  EXPECT_TRUE(loading->IsOpen());
  // Two of the three pieces counted at the start have arrived, so the ground is asked for again
  // while the screen is open.
  loading->ground = 1;
  g.Advance(2);
  EXPECT_TRUE(Shown().ends_with(" 66.66%|")) << Shown();
  loading->ground = 4;
  // Replaces the load of scene 2, whose callback must not run any more; the log stays empty
  // because scene 1 still lacks ground.
  Load(1);
  g.Advance(2);
  EXPECT_EQ(told, "");
  loading->ground = 0;
  g.Advance(2);
  EXPECT_EQ(std::exchange(told, ""), "enter1 quit ");
  loading->ground = 1;
  Load(2);
  loading->ground = 0;
  // Opened for scene 2, the screen must close at once when the next scene lacks nothing, without
  // any time passing.
  Load(1);
  EXPECT_EQ(told, "enter1 quit ") << "nothing is missing there";
  EXPECT_FALSE(loading->IsOpen());
}

TEST_F(MapLoadingTest, ASceneThatIsLeftWhileItLoadsIsNeverEntered) {
  loading->files = 1;
  Load(2);
  Load(1);
  Load(1);
  g.Advance(1);
  // Each load awaits one file but two reports arrive; even so scene 1 is entered once, although it
  // was requested twice, and scene 2 not at all.
  for (int i = 0; i < 2; ++i) loading->LoadResCallback("", 1);
  g.Advance(2);
  EXPECT_EQ(told, "enter1 quit ");
}

TEST_F(MapLoadingTest, AMissingFileAsksToRestartOrToLeave) {
  loading->files = 2;
  Load(2);
  // Both files fail, yet exactly one question may lie on top of the UI, and the scene is not
  // entered.
  for (int i = 0; i < 2; ++i) loading->LoadResCallback("", -1);
  g.Advance(2);
  EXPECT_EQ(told, "");
  auto& children = RenderUnit::Instance->GetUiNode()->getChildren();
  EXPECT_EQ(std::count_if(children.begin(), children.end(),
                          [](auto& node) { return node->getLocalZOrder() == COMMON_CONSTS::ZORDER_MAX; }),
            1);
}

// --- boards over monsters ---

struct MonsterBoards : SceneGame {
  Monster& AddTomb() {
    // Turns the message of an ordinary monster into that of a tomb; boss 12 has to match the list
    // of the field in the test.
    return AddMonster(5, {102, 80}, {}, [](SCVisibleObjEnter& msg) {
      msg.monster_type = MONSTER_TYPE::Tomb;
      msg.boss_id = 12;
    });
  }
};

TEST_F(MonsterBoards, CallABossBackForDiamonds) {
  // The field's callbacks capture these by reference, so changing them later changes what the
  // board sees.
  double left = 30;
  int called = 0, times = 2;
  const Value layer{{"nSceneId", SceneApi::GetSceneId()}, {"bossList", Value::List({{{"nBossId", 12}}})}};
  auto field = New<BossField>(BossField::Config{.layers = [&] { return Value::List({layer}); },
                                                .left = [&](int, int) { return left; },
                                                .revive = {.price =
                                                               [] {
                                                                 return Value{{"count", 100}};
                                                               },
                                                           .times = [&] { return times; },
                                                           .send = [&](int boss_id) { called = boss_id; }}});
  // Exactly the price of 100, so having just enough must do.
  g.Role(OBJ_ATTR::ACTOR_DIAMOND, 100);
  MonsterReviveBoard& board = *AddTomb().GetRevivePanel();
  // Clicks the board, gives the dialog time to open and agrees.
  auto ask = [&] {
    board.OnClick();
    g.Advance(0.5);
    g.Dialog().Ok();
  };
  EXPECT_EQ(g.Text(board.N("labTime")), L("Scene.BossComes") + "30秒");
  ask();
  EXPECT_EQ(called, 12);
  called = 0;
  board.OnClick();
  g.Advance(0.5);
  // Set while the question is open, so the time left has to be checked again at the answer, and
  // nothing may be sent.
  left = 0;  // the boss respawns before the answer
  g.Dialog().Ok();
  EXPECT_EQ(called, 0);
  // With no calls left, and the boss already back, a click must not even ask.
  times = 0;
  board.OnClick();
  g.Advance(0.5);
  EXPECT_FALSE(g.HasDialog());
}

}  // namespace
