/*
 * Runs the client's update against a local realm and checks which files end up installed, how many
 * downloads that took and what the player is told. The fixture publishes a notice, a table and
 * many pictures; a test then publishes changes, or spoils pages, disk or installed files, and
 * calls Start and Reach. The pages and answers of one run are set after its Start. The data folder
 * outlasts a run, so a second Start goes on from what the first left behind.
 */
#include "boot/asset_update.h"

#include "core/json.h"
#include "core/platform_adapter.h"
#include "core/require.h"
#include "engine/io/codec.h"
#include "tests/boot/test_client.h"

namespace {

struct AssetUpdateTest : ClientTest {
  static constexpr const char* kNotice = "scripts/notice.txt";
  static constexpr const char* kTable = "data/config/table.tbl";
  // So many that with them the file list would be installed last in one frame, and the notice first in the
  // next.
  static constexpr int kPictures = 2 * AssetUpdate::MAX_MOVE - 2;

  AssetUpdateTest() {
    realm.script = R"({"task": "asset_update", "set": {"force_fetch_version": true}})";
    realm.AddFile(kNotice, "一");
    realm.AddFile(kTable, "return {1}", true);
    for (int i = 0; i < kPictures; ++i) realm.AddFile("data/res/" + std::to_string(i), "picture");
    realm.Publish();
  }
  std::string Url(const std::string& file) const { return realm.web.Url("update/" + file); }
  // Takes paths without "data/": data/config/table.tbl is read as config/table.tbl. A file that
  // isn't there gives an empty text, which the checks of removals rely on.
  std::string Installed(const std::string& path) { return UtilEx::readText(path); }
  // Of the published version, without most of its files.
  void MakePackage() {
    package = folder + "package/";
    std::filesystem::create_directories(package + "scripts");
    for (const char* part : {"", "scripts/preload"})  // only the files
      std::filesystem::copy(std::string(MERGED_DATA "/") + part, package + part);
    // Gives the package the version and list of the realm as published, so call this after
    // Publish. The package then lists the table, the notice and the pictures without having them.
    for (const char* file : {"version.txt", "file_list"})
      UtilEx::writeText(package + file, realm.web.Pages()[Url(file)]);
  }
  AssetUpdate& Update() { return dynamic_cast<AssetUpdate&>(*MainLoader::Instance->GetTask()); }
  // Counts only requests that are saved to a file, those of the current run. Each attempt counts,
  // so a retried file adds more than one.
  int Downloads() const {
    return int(std::count_if(run->http->asked.begin(), run->http->asked.end(),
                             [](auto& request) { return !request.save_to.empty(); }));
  }
};

TEST_F(AssetUpdateTest, BringsTheFilesUpToDate) {
  Start();
  EXPECT_TRUE(Reach("player"));
  EXPECT_EQ(Installed(kNotice), "一");
  EXPECT_EQ(Installed("config/table.tbl"), "return {1}");
  EXPECT_EQ(Version, 1);

  realm.AddFile(kNotice, "二");
  realm.Publish();
  Start();
  EXPECT_TRUE(Reach("player"));
  EXPECT_EQ(Downloads(), 2);  // the list, and the changed file, though it has the same size
  EXPECT_EQ(Installed(kNotice), "二");

  Start();
  EXPECT_TRUE(Reach("player"));
  EXPECT_EQ(Downloads(), 0);

  UtilEx::removeFile(folder + "temp/");
  UtilEx::writeText(folder + "temp", "as on a full disk, nothing can be written there");
  Start();
  EXPECT_TRUE(Reach("player"));
}

// The tables that the run before has read stay in the process.
TEST_F(AssetUpdateTest, ARestartedClientReadsTheUpdatedTables) {
  // The second round matters: the process still holds the table {1} that the first one read, and
  // Require has to give 2.
  for (int version : {1, 2}) {
    realm.AddFile(kTable, "return {" + std::to_string(version) + "}", true);
    realm.Publish();
    Start();
    HasModule("config/table");  // compares all tables with their files before the update
    ASSERT_TRUE(Reach("player"));
    EXPECT_EQ(Require("config/table")[1].Int(), version);
  }
}

TEST_F(AssetUpdateTest, RemovesFilesThatTheNewVersionLacks) {
  Start();
  ASSERT_TRUE(Reach("player"));
  realm.RemoveFile(kNotice);
  realm.Publish();
  Start();
  ASSERT_TRUE(Reach("player"));
  EXPECT_EQ(Installed(kNotice), "");

  // As if the client had ended after it removed these files, and a newer version has them again.
  for (const char* file : {kTable, "data/res/1"}) UtilEx::removeFile(folder + "main/" + file);
  // Publishing without a change still raises the version. The client has to notice by itself that
  // two listed files are gone: the three downloads below are the list and these two.
  realm.Publish();
  Start();
  ASSERT_TRUE(Reach("player"));
  EXPECT_EQ(Installed("config/table.tbl"), "return {1}");
  EXPECT_EQ(Installed("res/1"), "picture");
  EXPECT_EQ(Downloads(), 3);
}

TEST_F(AssetUpdateTest, FetchesOnlyTheArtOfWindowsForASmallPackage) {
  for (const char* art : {"xui/mainui.png", "monster/1/stand_2.png", "scene/1/front/pic0_0.jpg"})
    realm.AddFile(std::string("data/res/") + art, "art");
  realm.param_list.Set("com_res_url", realm.web.Url("art/"));
  realm.Publish();
  MakePackage();
  Start();
  // Moves the picture from the update host to the art host, so that it can come only from
  // com_res_url.
  auto only_there = run->http->pages.extract(Url("data/res/xui/mainui.png"));
  only_there.key() = realm.web.Url("art/data/res/xui/mainui.png");
  run->http->pages.insert(std::move(only_there));
  ASSERT_TRUE(Reach("load_script"));
  EXPECT_EQ(Installed("res/xui/mainui.png"), "art");
  // The fourth is mainui.png. The art of monsters and scenes and the numbered pictures aren't
  // fetched, and the second start doesn't ask for them either.
  EXPECT_EQ(Downloads(), 4);  // also the list, the notice and the table
  Start();
  ASSERT_TRUE(Reach("load_script"));
  EXPECT_EQ(Downloads(), 0);
}

TEST_F(AssetUpdateTest, AnArtHostThatIsDownDelaysASmallPackageOnce) {
  for (int i = 0; i < 40; ++i) realm.AddFile("data/res/xui/" + std::to_string(i), "art");
  realm.param_list.Set("com_res_url", "http://down/");
  realm.Publish();
  MakePackage();
  Start();
  ASSERT_TRUE(Reach("load_script"));
  const std::vector<std::string> asked = Asked();
  EXPECT_LE(
      std::count_if(asked.begin(), asked.end(), [](auto& url) { return url.starts_with("http://down/"); }),
      AssetUpdate::MAX_REQ);
}

TEST_F(AssetUpdateTest, ASmallPackageGetsItsArtFromTheSecondHostIfTheFirstIsDown) {
  constexpr int kFiles = 2 * AssetUpdate::MAX_REQ;
  for (int i = 0; i < kFiles; ++i) realm.AddFile("data/res/xui/" + std::to_string(i), "art");
  realm.param_list.Set("update_url2", "http://second/");
  realm.Publish();
  MakePackage();
  auto& pages = Start().http->pages;
  // Moves each file to the second host, whose address is followed directly by data/res/xui/0,
  // without the "update/" that Url puts in.
  for (int i = 0; i < kFiles; ++i) {
    const std::string path = "data/res/xui/" + std::to_string(i);
    pages["http://second/" + path] = "art";
    pages.erase(Url(path));
  }
  EXPECT_TRUE(Reach("load_script"));
}

TEST_F(AssetUpdateTest, ANewReleaseUsesItsOwnFilesInTheDataFolderOfAnOlderOne) {
  Start();
  ASSERT_TRUE(Reach("load_script"));
  realm.AddFile(kNotice, "二");
  realm.Publish();

  MakePackage();
  // The changed notice comes with the package, and the table and pictures are in the data folder
  // already, so only the list is missing.
  UtilEx::writeText(package + kNotice, "二");
  Start();
  ASSERT_TRUE(Reach("load_script"));
  EXPECT_EQ(Downloads(), 1);  // the list
  EXPECT_EQ(Installed(kNotice), "二");
}

// A player may go back to the older release, which still runs.
TEST_F(AssetUpdateTest, TwoReleasesInOneDataFolderEachGetTheirOwnVersion) {
  auto play = [this](const std::string& release, int version, bool is_updated = true) {
    // Publish adds one, so 1001 is reached from 1000.
    realm.version = version - 1;
    realm.param_list.Set("init_url", release);
    realm.AddFile(kNotice, release + std::to_string(version));
    realm.Publish();
    Start().binder->answers["call_get_package_info"] = R"({"config": {"init_url": ")" + release + "\"}}";
    EXPECT_EQ(PlatformAdapter::GetLocalConfig()["init_url"].Str(), release);
    // With is_updated false the run is left as soon as the update begins, with the other release's
    // notice still installed. The next call thus starts the older release in a folder where the
    // newer one has begun its work.
    ASSERT_TRUE(Reach(is_updated ? "load_script" : "asset_update"));
    EXPECT_EQ(Installed(kNotice) == release + std::to_string(version), is_updated);
  };
  play("http://old/", 1001);
  play("http://new/", 2001, false);
  play("http://old/", 1002);
  play("http://new/", 2001);
  play("http://old/", 1003);
}

TEST_F(AssetUpdateTest, ABrokenUpdateCanBeReplaced) {
  const std::string config = "scripts/preload/global_config.tbl";
  // The first text can't be parsed. A client that has installed it must still start and fetch the
  // second, or a mistake in this file could never be mended by an update.
  for (const char* text : {"return {", "return {}"}) {
    realm.AddFile("data/" + config, text);
    realm.Publish();
    Start();
    ASSERT_TRUE(Reach("player"));
    EXPECT_EQ(Installed(config), text);
  }
}

TEST_F(AssetUpdateTest, RepairsTruncatedFiles) {
  Start();
  ASSERT_TRUE(Reach("player"));
  // In the first round the version stays the same, so only the damage itself can make the client
  // fetch the list again, along with the four files.
  for (bool is_new_version : {false, true}) {
    for (const char* file : {kNotice, "data/res/1"}) std::filesystem::resize_file(folder + "main/" + file, 0);
    for (const char* file : {kTable, "data/res/2"}) std::filesystem::resize_file(folder + "main/" + file, 3);
    if (is_new_version) realm.Publish();
    Start();
    ASSERT_TRUE(Reach("player"));
    EXPECT_EQ(Downloads(), 1 + 4);
    EXPECT_EQ(Installed(kNotice) + Installed("config/table.tbl"), "一return {1}");
    EXPECT_EQ(Installed("res/1") + Installed("res/2"), "picturepicture");
  }
}

TEST_F(AssetUpdateTest, TellsAFullDiskFromABadNetwork) {
  std::filesystem::create_directories(folder);
  UtilEx::writeText(folder + "temp", "nothing can be written there");
  Start();
  ASSERT_TRUE(Reach("asset_update"));
  Frame(10, 0.1);
  EXPECT_EQ(MainLoader::Instance->GetView()->GetNote(), "更新失败，请检查存储空间是否充足 ");
}

TEST_F(AssetUpdateTest, WaitsWhileAnotherClientUpdates) {
  FileLock other;
  ASSERT_TRUE(other.Take(folder + "update.lock"));
  Start();
  ASSERT_TRUE(Reach("asset_update"));
  const size_t asked = Asked().size();
  Frame(100, 1);
  EXPECT_EQ(Asked().size(), asked);
  other.Release();
  EXPECT_TRUE(Reach("player"));
}

TEST_F(AssetUpdateTest, AsksForTheNewestVersionIfItsOwnIsGone) {
  realm.script = R"({"task": "asset_update"})";
  realm.Publish();
  Start(Platform::Android);
  ASSERT_TRUE(Reach("asset_update"));
  // Stops with the list and some files fetched but the update unfinished, which the next line
  // makes sure of. The publish after it replaces that version, so the client can't finish what it
  // began.
  for (int i = 0; i < 100 && Downloads() < 10; ++i) Frame();
  ASSERT_EQ(Task(), "asset_update");
  realm.AddFile(kNotice, "another one");
  realm.Publish();
  Start(Platform::Android);
  EXPECT_TRUE(Reach("player"));
  EXPECT_EQ(Installed(kNotice), "another one");
}

TEST_F(AssetUpdateTest, ResumesWhereverItIsKilled) {
  bool whole = false;
  // The first run is ended after 1, 2, 3 and more frames, until one gets through by itself, so the
  // kill moves through the update frame by frame. Each time, the next Start has to complete the
  // version.
  for (int frames = 1; !whole; ++frames) {
    const std::string text = std::to_string(100 + frames);  // of the same size in each version
    realm.AddFile(kNotice, text);
    realm.AddFile(kTable, "return " + text, true);
    for (int i = 0; i < kPictures; ++i) realm.AddFile("data/res/" + std::to_string(i), text);
    realm.Publish();

    Start();
    for (int i = 0; i < frames && Task() != "load_script"; ++i) Frame();
    whole = Task() == "load_script";
    Start();
    ASSERT_TRUE(Reach("load_script"));
    ASSERT_EQ(Installed(kNotice), text) << frames;
    ASSERT_EQ(Installed("config/table.tbl"), "return " + text) << frames;
    for (int i = 0; i < kPictures; ++i) ASSERT_EQ(Installed("res/" + std::to_string(i)), text) << frames;
  }
}

TEST_F(AssetUpdateTest, KeepsNoFileOfABadUpdateThatWasKilled) {
  const std::string added = "data/config/added.tbl";
  const std::map<std::string, std::string> good = realm.web.Pages();
  Value version = ReadJson(good.at(Url("version.txt")));
  bool whole = false;
  for (int frames = 1; !whole; ++frames) {
    realm.AddFile(added, "return {");
    for (int i = 0; i < kPictures; ++i) realm.AddFile("data/res/" + std::to_string(i), "mistake");
    realm.Publish();
    Start();
    for (int i = 0; i < frames && Task() != "load_script"; ++i) Frame();
    whole = Task() == "load_script";

    // Offers the good files again under a higher number than the bad update: the fixture published
    // 1, the first bad version is 2, and the good files return as 3.
    version.Set("version", ++realm.version);
    for (const int more : {frames - 1, 0}) {  // the first is killed, too
      Start().http->pages = good;
      run->http->pages[Url("version.txt")] = WriteJson(version);
      Frame(more);
    }
    ASSERT_TRUE(Reach("load_script"));
    // Both reads are joined: the sum is "picture" only if added.tbl is gone and res/0 is back.
    // "mistake" is as long as "picture", so the size can't tell them apart.
    ASSERT_EQ(Installed("config/added.tbl") + Installed("res/0"), "picture") << frames;
  }
}

TEST_F(AssetUpdateTest, RefusesBrokenUpdatesAndTriesAgainAtTheNextStart) {
  const std::string version = Url("version.txt"), list = Url("file_list");
  auto with_list = [&](const std::string& text) {
    std::string zipped = Zip(text), size = std::to_string(zipped.size());
    return std::map<std::string, std::string>{
        {version, R"({"version": 9, "file_list": {"path": "file_list", "size": )" + size + "}}"},
        {list, zipped}};
  };
  const std::string outside = folder + "main/../../outside.txt";
  const std::map<std::string, std::string> bad[] = {
      {{version, ""}},
      {{version, "<html>"}},
      {{version, R"({"version": 9})"}},
      {{version, R"({"version": 9, "file_list": {"path": "../list"}})"}},
      with_list("return {"),
      with_list(R"({["../../outside.txt"] = {t=1, v=1, s=3}})"),
      with_list(R"({["/tmp/outside.txt"] = {t=1, v=1, s=3}})"),
      with_list(R"({["data/zipped.tbl"] = {t=3, v=1, s=3}})"),
  };
  for (auto& pages : bad) {
    Start();
    run->http->pages[Url("../../outside.txt")] = run->http->pages[Url("data/zipped.tbl")] = "bad";
    for (auto& [url, page] : pages) run->http->pages[url] = page;
    ASSERT_TRUE(Reach("asset_update"));
    Frame(600, 0.1);
    EXPECT_EQ(Task(), "") << pages.begin()->second;
    EXPECT_FALSE(std::filesystem::exists(folder + "main")) << pages.begin()->second;
    EXPECT_FALSE(std::filesystem::exists(outside));
  }
  // Nothing of the refused version 9 may be remembered, or the realm's own version 1 might not be
  // taken.
  Start();
  EXPECT_TRUE(Reach("player"));
}

TEST_F(AssetUpdateTest, TriesAFileSixteenTimesOnTwoHosts) {
  realm.param_list.Set("update_url2", "http://second/");
  realm.Publish();
  Start().http->pages[Url(kNotice)] = "cut o";
  ASSERT_TRUE(Reach("asset_update"));
  Frame(600, 0.1);
  std::vector<std::string> asked = Asked();
  // Sixteen in all: twelve at the first host, whose page is wrong, and four at the second, which
  // has none.
  EXPECT_EQ(std::count(asked.begin(), asked.end(), Url(kNotice)), 12);
  EXPECT_EQ(std::count(asked.begin(), asked.end(), std::string("http://second/") + kNotice), 4);
  EXPECT_EQ(MainLoader::Instance->GetView()->GetNote(), "更新失败，请检查网络是否正常 ");
}

TEST_F(AssetUpdateTest, AsksBeforeItUsesMobileData) {
  realm.AddFile("data/res/role/1.png", "a model that the package came without");
  realm.Publish();
  Start();
  ASSERT_TRUE(Reach("asset_update"));
  // The network turns to mobile data during the update. After the refusal the count stays at the
  // list alone until the player agrees.
  run->binder->answers["call_get_net_state"] = "1";
  run->client->NetStateChanged(1);
  run->binder->answers["call_open_alert_dialog"] = "negative";
  Frame(20);
  EXPECT_EQ(Downloads(), 1);
  EXPECT_EQ(MainLoader::Instance->GetView()->GetNote(), "WIFI未开启，请开启WIFI ");
  run->binder->answers["call_open_alert_dialog"] = "positive";
  Update().SetWifiFlag(-1);  // as the retry button does
  EXPECT_TRUE(Reach("player"));
  // The list, then the notice, the table and the numbered pictures. role/1.png is in the version
  // as well but isn't fetched.
  EXPECT_EQ(Downloads(), 1 + 2 + kPictures);

  realm.AddFile(kTable, "");  // removed by the update
  realm.Publish();
  Start().binder->answers["call_get_net_state"] = "1";
  EXPECT_TRUE(Reach("player"));
}

}  // namespace
