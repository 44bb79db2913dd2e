/*
 * Tests how configuration tables and texts are loaded, cached, joined, filtered and reported when
 * missing. Each test writes small .tbl files into a temporary folder and reads them through
 * ConfigManager, Cfg or L. Passing time on the client's runner lets cached tables expire, and
 * emplacing the client anew stands for a restart. Log lines collect in `logged`, where tests look
 * for the expected errors.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "core/config_manager.h"
#include "core/language.h"
#include "core/require.h"
#include "core/runner.h"
#include "core/status.h"
#include "core/timer_quest.h"
#include "core/update_version_delete.h"
#include "engine/base/log.h"
#include "engine/engine.h"

namespace {

namespace fs = std::filesystem;

struct ConfigTest : testing::Test {
  // The client as a restart sees it: all of it is made anew, in the same process.
  struct Client {
    Engine engine;
    Own<Runner> runner = New<Runner>();
    Own<TimerQuest> timers = New<TimerQuest>();
    Own<ConfigManager> configs = New<ConfigManager>();
    explicit Client(const std::string& folder)
        : engine({.package_path = folder, .gpu = false, .sound = false}) {}
    // Deletes the objects in the reverse order of their creation and frees them while the engine,
    // a member, still exists.
    ~Client() {
      configs = nullptr;
      timers = nullptr;
      runner = nullptr;
      Object::FreeDeleted();
    }
    // Moves the global time and runs a single update, however many seconds pass.
    void Pass(double seconds) { runner->Update(Status::NowTime += seconds, seconds); }
  };

  std::string folder = testing::TempDir() + "config_test";
  std::string logged;
  LogSink old_sink = SetLogSink([this](const std::string& line, bool) { logged += line + "\n"; });
  std::optional<Client> client;

  void SetUp() override {
    fs::remove_all(folder);
    client.emplace(folder);
  }
  // The client goes first, so that whatever it logs while ending still reaches `logged`, which the
  // sink captures by reference to this fixture.
  void TearDown() override {
    client.reset();
    fs::remove_all(folder);
    SetLogSink(old_sink);
  }
  // Adds ".tbl" to the path, so a table file such as GameCond.tbl can stand beside a folder
  // GameCond.
  void Write(const std::string& path, const std::string& text) {
    fs::path file = folder + "/" + path + ".tbl";
    fs::create_directories(file.parent_path());
    std::ofstream(file) << text;
  }
  Value Get(const std::string& path) { return ConfigManager::Instance->GetConfig(path); }
};

TEST_F(ConfigTest, KeepsATableWhileItIsUsed) {
  Write("a", "return {n = 1}");
  Value first = Get("a");
  client->Pass(120);
  // This look counts as a use and renews the table's time. After another 120 seconds and 1 more
  // without a use, Get makes a new table.
  EXPECT_EQ(Get("a"), first);
  client->Pass(120);
  client->Pass(1);
  EXPECT_FALSE(Get("a") == first);
  EXPECT_EQ(first["n"].Int(), 1);  // references stay valid
}

TEST_F(ConfigTest, ARestartFindsTheSameTablesAsTheyWere) {
  Write("a", "return {n = 1}");
  Write("scripts/config/global/NobilityCfg", "return {{price = 5}}");
  Value a = Get("a");
  a.Set("n", 2);
  Value row = Cfg("NobilityCfg")[1];
  row.Set("item_id", 77);
  // emplace destroys the old client before it builds the new one, so the two never exist at once.
  client.emplace(folder);
  // It is the same table, not just an equal one: `a`, held since before the restart, sees n go
  // back from 2 to the file's 1.
  EXPECT_EQ(Get("a"), a);
  EXPECT_EQ(a["n"].Int(), 1);
  EXPECT_FALSE(Cfg("NobilityCfg")[1]["item_id"]);

  Write("a", "return {n = 10}");  // an update brought a new one
  // The running client keeps the table it has loaded; the new file counts only after the restart.
  EXPECT_EQ(Get("a")["n"].Int(), 1);
  client.emplace(folder);
  EXPECT_EQ(Get("a")["n"].Int(), 10);
}

TEST_F(ConfigTest, JoinsTheRowsThatFeaturesBringToATable) {
  Write("scripts/config/global/GameCond/pet", "return {CondId1 = {VipLevel = 3}}");
  Write("scripts/config/global/GameCond/broken", "return {CondId3 = ");
  Write("scripts/config/global/GameCond/ring", "return {CondId2 = {}, CondId1 = {VipLevel = 4}}");
  Value table = Cfg("GameCond");
  EXPECT_TRUE(table["CondId2"]);
  // Both pet and ring bring CondId1. The row of ring wins, 4 over 3, and the clash is logged; the
  // broken file doesn't keep the others from joining.
  EXPECT_EQ(table["CondId1"]["VipLevel"].Int(), 4);
  for (const char* fault : {"broken", "ring brings a second row CondId1"})
    EXPECT_NE(logged.find(fault), logged.npos) << logged;

  Write("scripts/config/global/GameCond/sword", "return {CondId4 = {}}");  // an update brought a new feature
  Write("scripts/config/global/GameCond", "");                             // and emptied a shipped file
  client.emplace(folder);
  EXPECT_TRUE(Cfg("GameCond")["CondId4"]);
}

TEST_F(ConfigTest, FindsItemsInPacksAndScenesInTheSharedTable) {
  Write("scripts/config/client/item_cfg/item_pack_1", "return {[2] = {id = 2}, [100] = {id = 100}}");
  Write("scripts/config/client/item_cfg/item_pack_2", "return {[101] = {id = 101}}");
  auto& configs = ConfigManager::Instance;
  // Item 100 comes from the first pack and 101 from the second. 15001 gets the row of item 2,
  // while 102, which is in neither pack, has no row and reads as 0.
  for (auto [asked, found] : {std::pair{100, 100}, {101, 101}, {15001, 2}, {102, 0}})
    EXPECT_EQ(configs->GetItemConfig(asked)["id"].Int(), found) << asked;

  // These files return nothing but enter their row into the global Config.scenes, creating the
  // tables above it if need be.
  for (int id : {7, 5000})
    Write("scripts/config/scenes/scene_" + std::to_string(id),
          "Config = Config or {} Config.scenes = Config.scenes or {} Config.scenes[" + std::to_string(id) +
              "] = {id=1}");
  Value scene = configs->GetSceneConfig(7);
  EXPECT_TRUE(scene);
  scene.Set("scene_type", 3);
  EXPECT_EQ(configs->GetSceneConfig(7)["scene_type"].Int(), 3);
  EXPECT_TRUE(configs->GetSceneConfig(5000));
  for (int id : {0, -1, 5001}) EXPECT_FALSE(configs->GetSceneConfig(id));
  client->Pass(121);
  EXPECT_TRUE(configs->GetSceneConfig(7));
  // After 121 seconds without use the scene is read from its file again, so the scene_type set
  // above is gone.
  EXPECT_FALSE(configs->GetSceneConfig(7)["scene_type"]);
  client.emplace(folder);
  EXPECT_TRUE(configs->GetSceneConfig(7));
}

TEST_F(ConfigTest, TakesRowsAboveALimitOut) {
  Write("scripts/config/global/Config", R"(return {
    version_level_auto = {delete_cfg_list = {
      {cfg_name = "Config.wing.levels", param_name = "stage", param_min_value = 3},
      {cfg_name = "Config.wing.levels", param_name = "star", param_min_value = 9},
      {cfg_name = "Config.wing.levels"},
      {cfg_name = "Nobody.levels", param_name = "stage", param_min_value = 3}}},
    wing = {levels = {{stage = 3}, {stage = 4}, {stage = 5}, {star = 10}, {star = 9}}}})");
  // A row goes only if its value is above the limit: stages 4 and 5 and star 10 leave, stage 3 and
  // star 9 stay. The rule without a param_name and the one for an unknown table change nothing.
  UpdateVersionDelete::FilterDelete();
  Value levels = GlobalTable("Config")["wing"]["levels"];
  ASSERT_EQ(levels.Count(), 2u);
  // The rows that stay are numbered anew from 1, so 3 + 9 makes 12.
  EXPECT_EQ(levels[1]["stage"].Int() + levels[2]["star"].Int(), 12);
}

TEST_F(ConfigTest, ReportsMissingAndBrokenTables) {
  Write("broken", "return {\n{1,2\n");
  EXPECT_THROW(Get("nowhere"), ScriptError);
  EXPECT_THROW(Get("broken"), ScriptError);
  EXPECT_TRUE(ConfigManager::Instance->GetUiConfig("nowhere").IsNil());
  EXPECT_TRUE(ConfigManager::Instance->GetServerConfig("nowhere").IsNil());
  // GetConfig throws, and the UI and server lookups give nil, all without a log line. Cfg gives
  // nil too but logs the missing name, once for both calls below.
  EXPECT_EQ(logged, "");
  EXPECT_FALSE(Cfg("NobodyCfg")[1]["x"]);
  EXPECT_FALSE(Cfg("NobodyCfg"));
  EXPECT_EQ(logged, "[Error] there is no configuration table NobodyCfg\n");
}

TEST_F(ConfigTest, FillsTexts) {
  Write("scripts/language/common",
        R"(return {Cost = "还差%d个%s", Share = "%.1f%%", Days = {d = "天"}, Num = {[0] = "零", "一"}})");
  EXPECT_EQ(L("Common.Cost", {3.0, "灵石"}), "还差3个灵石");
  EXPECT_EQ(L("Common.Share", {"12.34"}), "12.3%");
  EXPECT_EQ(L("Common.Days.d") + L("Common.Num.0") + L("Common.Num.1"), "天零一");
  EXPECT_EQ(logged, "");
  // A missing text gives its own key followed by the arguments, and is logged only the first time.
  for (int i = 0; i < 2; ++i) EXPECT_EQ(L("Common.Nobody", {3, "red"}), "Common.Nobody 3 red");
  EXPECT_EQ(std::exchange(logged, ""), "[Error] there is no text\tCommon.Nobody\n");
  // An argument that is no number goes in as it is, and a placeholder without an argument stays.
  EXPECT_EQ(L("Common.Cost", {"many"}), "还差many个%s");
  // Text that was filled in isn't searched for placeholders again, and the spare 2 is dropped.
  EXPECT_EQ(L("Common.Cost", {1, "%n%s", 2}), "还差1个%n%s");
  EXPECT_EQ(std::count(logged.begin(), logged.end(), '\n'), 2);
}

}  // namespace
