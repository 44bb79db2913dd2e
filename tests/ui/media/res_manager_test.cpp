/*
 * Tests the download of missing resources, from a request for a file to the callback that reports
 * it. Callbacks made by Note append the path and a yes or no to `told`, so one string shows who
 * was called, in which order and how often. Requests counted by the local web show which downloads
 * were shared, repeated or saved. Paths given to the manager lie below res/.
 */
#include "ui/media/res_manager.h"

#include "core/agent_adapter.h"
#include "core/config_manager.h"
#include "core/require.h"
#include "engine/io/files.h"
#include "engine/render/image_file.h"
#include "engine/render/pictures.h"
#include "tests/ui/media/media_test.h"

namespace {

struct ResManagerTest : MediaTest {
  ResManagerTest() {
    // Both scenes name the resources of 8, so they share one map.
    Write("scripts/config/global/Config_scenelist", "return {[7] = {res_id = 8}, [8] = {res_id = 8}}");
    // A width of 513 is one point more than 512 and needs a second column, while a height of 512
    // fits one row. That makes the tiles pic0_0 and pic1_0.
    for (const char* id : {"7", "8"})
      Write("scripts/config/scenes/scene_" + std::string(id),
            "Config = Config or {} Config.scenes = Config.scenes or {} Config.scenes[" + std::string(id) +
                "] = {width = 513, height = 512}");
  }
  void Write(const std::string& module, const std::string& text) {
    UtilEx::writeText(UtilEx::getDataPath() + "main/data/" + module + ".tbl", text);
  }
  // A size above 0 is noted as "yes", a size of 0 or less as "no".
  ResManager::Callback Note(const std::string& who = "") {
    return manager->Tie([this, who](const std::string& path, int64_t size) {
      told += who + path + (size > 0 ? " yes " : " no ");
    });
  }
  Own<ConfigManager> configs = New<ConfigManager>();
  Own<AgentAdapter> agent = New<AgentAdapter>();
  Own<ResManager> manager = New<ResManager>();
  std::string told;
};

TEST_F(ResManagerTest, CallsEachCallbackOnce) {
  Put("res/a.jpg", "picture");
  EXPECT_FALSE(manager->IsFileExist("a.jpg"));
  // Each call adds 1 for a missing file, also the second one, which joins the running download:
  // both callbacks are called, and the web is asked once.
  EXPECT_EQ(manager->AddNotExistRes("a.jpg", Note("1:")) + manager->AddNotExistRes("a.jpg", Note("2:")), 2);
  EXPECT_TRUE(Until([&] { return !told.empty(); }));
  EXPECT_EQ(told, "1:a.jpg yes 2:a.jpg yes ");
  EXPECT_EQ(realm.web.CountRequests("update/data/res/a.jpg"), 1);
  EXPECT_EQ(UtilEx::readText("res/a.jpg"), "picture");
  // The file is there now, so there is nothing to fetch.
  EXPECT_EQ(manager->AddNotExistRes("a.jpg", Note()), 0);
}

TEST_F(ResManagerTest, APictureThatWasMissingShowsOnceItIsThere) {
  const std::string file = UtilEx::getDataPath() + "made.png";
  WritePng(file, {4, 4, std::vector<uint8_t>(4 * 4 * 4, 255)});
  Put("res/late.png", UtilEx::readText(file));
  auto& pictures = Engine::Get<Pictures>();
  // Asked before the download, so that an absence remembered here would make the last check fail.
  EXPECT_FALSE(pictures.Has("res/late.png"));
  manager->AddNotExistRes("late.png", Note());
  EXPECT_TRUE(Until([&] { return !told.empty(); }));
  EXPECT_TRUE(pictures.Has("res/late.png"));
}

TEST_F(ResManagerTest, TriesBothHostsInTurnAndThenGivesUp) {
  GLOBAL_CONFIG["param_list"].Set("update_url2", realm.web.Url("second/"));
  // The second address was set after the fixture had made its manager, so a new one is made that
  // starts with both.
  manager = nullptr;
  manager = New<ResManager>();
  Put("res/b", "b");
  manager->AddDownload("a", Note());
  manager->AddDownload("b", Note());
  // "b yes " has six characters, so more than six means that the answer for a has come too.
  EXPECT_TRUE(Until([&] { return told.size() > 6; }));
  EXPECT_EQ(told, "b yes a no ");
  // Both counts in one number, the second host in the tens: 55 means that each host was asked five
  // times for a before the manager gave up.
  EXPECT_EQ(realm.web.CountRequests("second/data/res/a") * 10 + realm.web.CountRequests("update/data/res/a"),
            55);
  // Only the first host has b. 11 means one request to each, so the second host was tried before
  // it.
  EXPECT_EQ(realm.web.CountRequests("second/data/res/b") * 10 + realm.web.CountRequests("update/data/res/b"),
            11);
  EXPECT_NE(faults, "");
  faults = "";
}

TEST_F(ResManagerTest, DropsCancelledDownloads) {
  Put("res/a", "a");
  realm.web.SetFault("update/data/res/a", {.wait = 0.05});
  manager->AddDownload("a", Note("1:"));
  // Frames run so that the first download gets under way, and the delay keeps its answer back
  // until it is cancelled. Its callback must stay silent although the same file is asked for
  // again.
  Advance(0.1);
  manager->CancelAll();
  manager->AddDownload("a", Note("2:"));
  EXPECT_TRUE(Until([&] { return !told.empty(); }));
  EXPECT_EQ(told, "2:a yes ");
}

// A thumbnail and two tiles, of which the first is in the package.
TEST_F(ResManagerTest, FetchesTheMapOfASceneOnce) {
  UtilEx::writeText(UtilEx::getDataPath() + "main/data/res/scene/8/front/pic0_0.jpg", "x");
  // Of the three files of the map one is in the package, which leaves two.
  EXPECT_EQ(manager->AddSceneRes(7, Note()), 2);
  // Nothing is added for a map already under way: not for 7 again, nor for 8, which shares it.
  // Scene 9 is not in the list.
  EXPECT_EQ(
      manager->AddSceneRes(7, Note()) + manager->AddSceneRes(8, Note()) + manager->AddSceneRes(9, Note()), 0);
  for (const char* file : {"small.jpg", "front/pic1_0.jpg"}) Put("res/scene/8/" + std::string(file), "x");
  // The two files may arrive in either order, so each is searched for.
  auto is_told = [&](const char* file) { return told.find(file) != told.npos; };
  EXPECT_TRUE(
      Until([&] { return is_told("scene/8/front/pic1_0.jpg yes") && is_told("scene/8/small.jpg yes"); }));
}

}  // namespace
