/*
 * Tests path finding, map loading and ground painting against answers reached in another way: a
 * plain search over the same tiles, zones worked out by hand, and one large image to compare with
 * its pieces. Grid turns rows of text into a board for the path finder alone. GameMapTest writes a
 * map file and loads it into the scene without graphics; GroundTest adds a window, and has to run
 * frames repeatedly there, because ground appears some time after the view has moved to it.
 */
#include "engine/map/game_map.h"

#include <gtest/gtest.h>

#include <queue>
#include <random>

#include "engine/app/app.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/io/files.h"
#include "engine/map/front.h"
#include "engine/map/ground.h"
#include "engine/map/land.h"
#include "engine/render/image_file.h"
#include "engine/render/pictures.h"
#include "engine/render/renderer.h"
#include "engine/scene/game_scene.h"

namespace {

// --- paths ---

struct Grid {
  explicit Grid(const std::vector<std::string>& rows)  // top row first
      : width(int(rows[0].size())), height(int(rows.size())), finder(width, height) {
    // Tile rows count upwards, so the text is joined from the last row to the first: of 3 rows, y
    // = 0 is rows[2]. From then on tile x, y is at y * width + x.
    for (int y = 0; y < height; ++y) text += rows[size_t(height - 1 - y)];
    for (int i = 0; i < width * height; ++i)
      finder.SetBlocked({i % width, i / width}, text[size_t(i)] == '#');
  }
  bool IsFree(int x, int y) const {
    return x >= 0 && y >= 0 && x < width && y < height && text[size_t(y * width + x)] != '#';
  }
  // Allows the eight neighbours, but a diagonal step also needs both tiles beside it: from 0,0 to
  // 1,1 the tiles 0,1 and 1,0 must be free. For a straight step these two are a and b themselves.
  bool CanStep(Tile a, Tile b) const {
    return std::abs(a.x - b.x) <= 1 && std::abs(a.y - b.y) <= 1 && !(a == b) && IsFree(b.x, b.y) &&
           IsFree(a.x, b.y) && IsFree(b.x, a.y);
  }
  // Steps of the shortest path; -1: there is none.
  int Count(Tile from, Tile to) const {
    // A breadth-first search: tiles leave the queue in order of distance, so the first number a
    // tile gets is its smallest. Until then -1 marks it as not reached.
    std::vector<int> steps(text.size(), -1);
    std::queue<Tile> next({from});
    steps[size_t(from.y * width + from.x)] = 0;
    for (; !next.empty(); next.pop())
      for (int i = 0; i < 9; ++i) {
        // The nine values of i cover the square around a: i = 5 gives the step 1,0, and i = 4 is a
        // itself, which CanStep refuses.
        const Tile a = next.front(), b{a.x + i % 3 - 1, a.y + i / 3 - 1};
        if (!CanStep(a, b) || steps[size_t(b.y * width + b.x)] >= 0) continue;
        steps[size_t(b.y * width + b.x)] = steps[size_t(a.y * width + a.x)] + 1;
        next.push(b);
      }
    return steps[size_t(to.y * width + to.x)];
  }
  // Both must stay above finder, which is built from them and so has to be initialised later.
  int width, height;
  std::string text;
  PathFinder finder;
};

// Compares each step with the one before: 0,0 1,0 2,1 has the steps 1,0 and 1,1, which is one
// turn. Fewer than three tiles give 0.
int Turns(const std::vector<Tile>& path) {
  int turns = 0;
  for (size_t i = 2; i < path.size(); ++i)
    turns += path[i].x - path[i - 1].x != path[i - 1].x - path[i - 2].x ||
             path[i].y - path[i - 1].y != path[i - 1].y - path[i - 2].y;
  return turns;
}

TEST(PathFinder, FindsTheShortestPath) {
  // The fixed seed makes a failing round the same in the next run.
  std::mt19937 random(1);
  int found = 0;
  for (int round = 0; round < 1000; ++round) {
    // Sides of 4 to 15 tiles, with a chance of 0 to 49 percent for a tile to be blocked.
    const size_t width = 4 + random() % 12, height = 4 + random() % 12, share = random() % 50;
    std::vector<std::string> rows(height, std::string(width, '.'));
    for (std::string& row : rows)
      for (char& c : row) c = random() % 100 < share ? '#' : '.';
    Grid grid(rows);
    const Tile from{int(random() % width), int(random() % height)},
        to{int(random() % width), int(random() % height)};
    if (!grid.IsFree(from.x, from.y) || !grid.IsFree(to.x, to.y)) continue;
    const auto& path = grid.finder.Find(from, to);
    // A path holds both of its ends, so it has one tile more than steps. An empty path gives -1,
    // which is also what Count says when there is none.
    ASSERT_EQ(int(path.size()) - 1, grid.Count(from, to)) << "in round " << round;
    for (size_t i = 1; i < path.size(); ++i)
      ASSERT_TRUE(grid.CanStep(path[i - 1], path[i])) << "in round " << round;
    found += path.size() > 1;
  }
  // Rounds with a blocked end are skipped, so this makes sure that enough real paths were
  // compared.
  EXPECT_GT(found, 300);
}

TEST(PathFinder, TurnsOnlyWhereItMust) {
  Grid open(std::vector<std::string>(40, std::string(40, '.')));
  // Many paths are equally short. To 39,7 it takes 39 steps, 7 of them diagonal, and these can go
  // in one run, which leaves a single turn.
  for (Tile to : {Tile{39, 7}, {3, 39}, {20, 0}, {39, 39}})
    EXPECT_LE(Turns(open.finder.Find({0, 0}, to)), 1) << "to " << to.x << "," << to.y;
  // The wall fills x = 4 up to y = 2. A shortest way climbs to 3,3, goes along to 5,3, down to 8,0
  // and on to 9,0: three turns, so four leave some room.
  Grid wall({"..........", "..........", "....#.....", "....#.....", "....#....."});
  EXPECT_LE(Turns(wall.finder.Find({0, 0}, {9, 0})), 4);
}

TEST(PathFinder, FindsNoPathWhereThereIsNone) {
  // Counted from the bottom row, 2,1 and 3,1 and 2,2 are blocked, which shuts 3,2 off in its
  // corner.
  Grid grid({"..#.", "..##", "...."});
  EXPECT_TRUE(grid.finder.Find({0, 0}, {3, 2}).empty()) << "past two corners";
  EXPECT_TRUE(grid.finder.Find({0, 0}, {2, 2}).empty()) << "onto a blocked tile";
  EXPECT_TRUE(grid.finder.Find({0, 0}, {4, 0}).empty()) << "out of the map";
  EXPECT_TRUE(grid.finder.Find({-1, 0}, {1, 0}).empty());
  EXPECT_EQ(grid.finder.Find({2, 2}, {0, 2}).size(), 3u) << "whoever stands on a blocked tile gets away";
  EXPECT_TRUE(PathFinder().Find({0, 0}, {0, 0}).empty());
}

// --- maps ---

struct GameMapTest : testing::Test {
  explicit GameMapTest(bool gpu = false) : engine({.gpu = gpu, .sound = false, .visible = false}) {
    // Lets the relative names in Load find what it writes to the data path.
    Engine::Get<FileUtils>().setSearchPaths({UtilEx::getDataPath()});
    scene.SetViewRect({0, 0, 600, 400});
  }
  // The text goes to 1.map although the map is asked for as 1.xml. The default end closes the
  // file; a test passes an empty one to cut it off.
  bool Load(const std::string& text, const std::string& end = "\nend") {
    UtilEx::writeText(UtilEx::getDataPath() + "config/map/1.map", text + end);
    return map->load("config/map/1.xml", "res/scene/1/front/");
  }
  Engine engine;
  GameScene& scene = Engine::Get<GameScene>();
  Ref<GameMap> map = GameMap::create(scene);
};

TEST_F(GameMapTest, ZonesFollowFromTheThingsOnTheMap) {
  ASSERT_TRUE(
      Load("# a stream through a meadow\n"
           "size 20 12 60 40\n"
           "water 2 10,-1 10,13\n"
           "\n"
           "bridge 2 8,5.5 12,5.5\n"
           "put pine 3,3\n"
           "fill pine 15,8 21,8 21,13 15,13\n"
           "safe 0,0 9,0 9,5 0,5\n"));
  // The stream blocks 10,9, but the bridge frees 10,5. The pine blocks its own tile 3,3 and shades
  // 3,4 above it, where the shadow is added to the zone that is already there.
  const struct {
    Tile tile;
    int zone;
  } cases[] = {
      {{1, 7}, ZONE_TYPE_NONE}, {{10, 9}, ZONE_TYPE_BLOCK}, {{10, 5}, ZONE_TYPE_NONE},
      {{2, 3}, ZONE_TYPE_SAFE}, {{3, 3}, ZONE_TYPE_BLOCK},  {{3, 4}, ZONE_TYPE_SAFE + ZoneType::ShadowDelta},
  };
  for (auto& [tile, zone] : cases)
    EXPECT_EQ(map->getZoneInfo(tile.x, tile.y), zone) << tile.x << "," << tile.y;
  EXPECT_EQ(map->getZoneInfo(20, 0), std::nullopt);
  EXPECT_EQ(map->getZoneInfo(0, -1), std::nullopt);
  EXPECT_EQ(scene.getWorldSize(), (Size{1200, 480}));
  EXPECT_TRUE(IsBlockZone(*map->getZoneInfo(17, 10)));
  // The result counts tiles: 11 columns take 11 steps and so 12 tiles. The way down to the bridge
  // costs nothing extra, as diagonal steps cover it.
  EXPECT_EQ(map->findPath({2, 9}, {13, 6}), 12) << "over the bridge";
}

TEST_F(GameMapTest, PathsAvoidBlocksThatAreSet) {
  // The two pines leave 4,1 as the only gap in a map of three rows, so blocking that tile parts
  // the two sides.
  ASSERT_TRUE(Load("size 9 3 60 40\nput pine 4,0 4,2"));
  EXPECT_EQ(map->findPath({0, 1}, {8, 1}), 9);
  EXPECT_EQ(map->getFindPathPoint(0), (Tile{0, 1}));
  EXPECT_EQ(map->getFindPathPoint(8), (Tile{8, 1}));
  map->setZoneInfo(4, 1, ZONE_TYPE_BLOCK);
  EXPECT_LE(map->findPath({0, 1}, {8, 1}), 1);
  map->resetZoneInfo(4, 1);
  EXPECT_EQ(map->findPath({0, 1}, {8, 1}), 9);
  // Both tiles lie outside the 9 by 3 map, and the calls have to cope with that.
  map->setZoneInfo(-1, 7, ZONE_TYPE_BLOCK);
  map->resetZoneInfo(9, 0);
}

TEST_F(GameMapTest, TheViewStaysWithinTheMap) {
  // The map measures 2400 by 800 and the view 600 by 400. Centred on 1000,300 the view starts at
  // 700,100; the second point would put it outside, so it stops at the left and upper edges.
  ASSERT_TRUE(Load("size 40 20 60 40"));
  map->setViewCenterPoint(1000, 300);
  EXPECT_EQ(scene.GetViewRect(), (Rect{700, 100, 600, 400}));
  map->setViewCenterPoint(10, 10000);
  EXPECT_EQ(scene.GetViewRect(), (Rect{0, 400, 600, 400}));
  map->setCameraScale(0.5f);
  EXPECT_EQ(scene.GetViewRect(), (Rect{0, 0, 1200, 800}));
  // The view is now 1600 high, twice the map, so no position fits. It is centred instead: (800 -
  // 1600) / 2 = -400.
  map->setCameraScale(0.25f);
  EXPECT_EQ(scene.GetViewRect(), (Rect{0, -400, 2400, 1600})) << "all of it, in the middle";
}

TEST_F(GameMapTest, BrokenFilesAreNamedAndGiveAnEmptyMap) {
  std::string log;
  // The sink refers to the local log, so the old one has to be back before the function ends.
  LogSink old = SetLogSink([&](const std::string& line, bool) { log += line + "\n"; });
  for (const char* text :
       {"", "water 1,1 2,2 3,3", "size 0 10 60 40", "size 2000000000 9 60 40", "size nan 9 60 40",
        "size 9 9 60 40\nput dragon 1,1", "size 9 9 60 40\nwater", "size 9 9 60 40\nroad 2 1,x",
        "size 9 9 60 40\nroad 2 1e30,4 5,5", "size 9 9 60 40\nlava 1,1 2,2", "size 9 9 60 40\nbridge 1,1"}) {
    log.clear();
    EXPECT_FALSE(Load(text)) << text;
    // Exactly one line each, so reading has to stop at the first fault.
    EXPECT_EQ(std::count(log.begin(), log.end(), '\n'), 1) << text << ": " << log;
    // A map without tiles still has to answer: no zone, no path, and a view that can be moved.
    EXPECT_EQ(map->getZoneInfo(0, 0), std::nullopt);
    EXPECT_EQ(map->findPath({0, 0}, {1, 1}), 0);
    map->setViewCenterPoint(5, 5);
  }
  EXPECT_FALSE(Load("size 9 9 60 40\nwater 1,1 3,3 5", "")) << "it is cut off";
  SetLogSink(old);
}

TEST_F(GameMapTest, PiecesOfTheGroundFitTogether) {
  ASSERT_TRUE(
      Load("size 40 30 60 40\n"
           "water 3 0,6 20,9 40,6\n"
           "road 2 3,0 9,12 20,30\n"
           "paved 5,5 12,5 12,12 5,12\n"
           "put house 6,9\n"
           "fill oak 12,10 30,10 30,20 12,20"));
  auto land = Land::Load("config/map/1.xml");
  const Image whole = PaintGround(*land, {256, 256, 512, 512}, {512, 512}, 1);
  int differ = 0;
  for (float x : {256.f, 512.f})
    for (float y : {256.f, 512.f}) {
      const Image piece = PaintGround(*land, {x, y, 256, 256}, {256, 256}, 1);
      for (int row = 0; row < 256; ++row)
        for (int i = 0; i < 256 * 4; ++i) {
          // Image rows run downwards while y grows upwards. The piece at y = 256 is the lower
          // half, so its row 0 is row 512 - 256 = 256 of the whole; at y = 512 it is row 0. Each
          // pixel takes 4 bytes.
          const int place = ((512 - int(y) + row) * 512 + int(x) - 256) * 4 + i;
          differ += std::abs(piece.pixels[size_t(row * 256 * 4 + i)] - whole.pixels[size_t(place)]) > 3;
        }
    }
  // Differences of up to 3 are ignored, and fewer than 200 of the 1048576 bytes may differ by
  // more.
  EXPECT_LT(differ, 200);
}

struct GroundTest : GameMapTest {
  GroundTest() : GameMapTest(true) { app.MakeWindow("", 600, 400); }
  // Runs a frame and takes four vertices for one piece, which holds only while the scene shows
  // nothing but ground.
  size_t CountPieces() {
    app.RunFrame(0);
    return app.GetRenderer().GetVertices().size() / 4;
  }
  // Gives the pieces up to 3000 waits of 5 ms, some 15 seconds, to arrive.
  void Until(size_t pieces) {
    for (int i = 0; i < 3000 && CountPieces() != pieces; ++i)
      std::this_thread::sleep_for(std::chrono::milliseconds(5));
    EXPECT_EQ(CountPieces(), pieces);
  }
  App& app = Engine::Get<App>();
};

TEST_F(GroundTest, ShowsOnlyPiecesInViewAndPrefersFiles) {
  const std::string folder = UtilEx::getDataPath() + "res/scene/1/front/";
  // Writing a text makes the folders on its path, so the picture below has a place to go.
  UtilEx::writeText(folder + "x", "");
  Image red{512, 512, std::vector<uint8_t>(512 * 512 * 4, 255)};
  for (size_t i = 0; i < red.pixels.size(); i += 4) red.pixels[i + 1] = red.pixels[i + 2] = 0;
  WritePng(folder + "pic1_0.jpg", red);
  ASSERT_TRUE(Load("size 200 200 60 40"));
  // The view covers x from 200 to 800 and y from 0 to 400. With pieces of 512 pixels these are
  // columns 0 and 1 of row 0, and only the second has a file.
  map->setViewCenterPoint(500, 0);
  Until(2);
  // Looks at row 200 of the frame. Column 200 shows x = 400 of the map, in the first piece, and
  // column 400 shows x = 600, in the second.
  auto is_red = [&](int x) { return app.ReadFrame().pixels[size_t(200 * 600 + x) * 4] > 200; };
  for (int i = 0; i < 3000 && !is_red(400); ++i) {  // a painted piece may show until the file is loaded
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
    app.RunFrame(0);
  }
  EXPECT_FALSE(is_red(200)) << "painted";
  EXPECT_TRUE(is_red(400)) << "of its file";
  // The view now reaches across one border between pieces each way, at x = 6144 and y = 4096,
  // hence four pieces. None is ready in the first frame.
  map->setViewCenterPoint(6000, 4000);
  EXPECT_EQ(CountPieces(), 0u);
  Until(4);
  auto& pictures = Engine::Get<Pictures>();
  const size_t bytes = pictures.GetBytes();
  for (float x = 6000; x < 9000; x += 500) {
    map->setViewCenterPoint(x, 4000);
    for (int i = 0; i < 20; ++i) CountPieces(), std::this_thread::sleep_for(std::chrono::milliseconds(2));
  }
  Until(4);
  EXPECT_LE(pictures.GetBytes(), 2 * bytes) << "what is left behind makes room";
  auto again = GameMap::create(scene);
  ASSERT_TRUE(again->load("config/map/1.xml", "res/scene/1/front/"));
  // Must come before the old map leaves the scene; with its pieces taken over, nothing is left to
  // load at the same place.
  again->takeGround(*map);
  map->removeFromParent();
  EXPECT_EQ(again->loadGround(8500, 4000), 0) << "it is the same scene";
  again->removeFromParent();
  EXPECT_LT(pictures.GetBytes(), bytes);
}

TEST_F(GroundTest, TallThingsHideRolesBehindThem) {
  struct Body : XNode {
    void Draw(Canvas& canvas) override { canvas.Fill({-8, 0, 16, 50}, {255, 0, 0}); }
  };
  ASSERT_TRUE(Load("size 10 10 60 40\nput house 2,2"));  // 360 pixels wide, from 120 to 200
  // Static, because the lambda below captures nothing and can still name it.
  static GameMap* shown;
  shown = map;
  Ref<XNode> person = Make<XNode>();
  person->addChild(Make<Body>());
  person->addChild(Make<Front>([] { return shown; }));
  scene.addChildToRenderGroup(person, GRQ_SCENE_OBJ);
  // Puts the corner of the view at 0,0, so places on the map and in the frame agree.
  map->setViewCenterPoint(300, 200);
  auto red = [&](Point feet) {  // red value of the pixel in the middle of the person
    person->setPosition(feet);
    app.RunFrame(0);
    // The frame starts with its top row: for feet at y = 205 the middle of the body is at 230,
    // which is row 169.
    return app.ReadFrame().pixels[size_t((399 - int(feet.y) - 25) * 600 + int(feet.x)) * 4];
  };
  // The house is drawn only once its picture has arrived; until then the person shows in full red.
  for (int i = 0; i < 3000 && red({300, 205}) > 200; ++i)
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
  EXPECT_LT(red({300, 205}), 200) << "behind the house, he only shines through";
  EXPECT_EQ(red({300, 60}), 255) << "before it";
  EXPECT_EQ(red({40, 205}), 255) << "beside it";
  person->removeFromParent();
}

}  // namespace
