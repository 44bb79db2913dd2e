// Pictures of the start-up, for people: run with --gtest_also_run_disabled_tests, then look into out/.
#include "boot/play_task.h"
#include "engine/app/app.h"
#include "tests/boot/test_client.h"

namespace {

// Publishes one file of 34.5 MB and eight of 7 MB, 90.5 MB in all, for the client to download.
struct StartPictures : ClientTest {
  StartPictures() {
    realm.AddFile("data/big.txt", std::string(34'500'000, 'x'));
    for (int i = 0; i < 8; ++i) realm.AddFile("data/" + std::to_string(i), std::string(7'000'000, 'x'));
    realm.Publish();
    std::filesystem::create_directories(SOURCE_FOLDER "/out");
  }
  void Begin() {
    run.reset();
    run.emplace(folder, Client::Options{.init_url = realm.InitUrl()}, true, true);
    run->http->pages = realm.web.Pages();
  }
  // Lets one second of the client's time pass, ten frames of 0.1, before it saves the picture.
  void Save(const char* name) {
    for (int i = 0; i < 10; ++i) {
      Frame(1, 0.1);
      Engine::Get<App>().RunFrame(0.1);
    }
    EXPECT_TRUE(Engine::Get<App>().SaveFrame(SOURCE_FOLDER "/out/start_" + std::string(name) + ".png"));
  }
};

TEST_F(StartPictures, DISABLED_Draw) {
  Begin();
  // Breaks the page only in this run's http; the next Begin fills the pages anew from the realm.
  run->http->pages[realm.web.Url("update/data/7")] = "broken";
  ASSERT_TRUE(Reach("asset_update"));
  Save("download");
  Frame(600, 0.1);
  Save("failed_update");

  Begin();
  ASSERT_TRUE(Reach("player"));
  // No module fails here, so the state is set by hand. The cast throws if another task is running.
  dynamic_cast<PlayTask&>(*MainLoader::Instance->GetTask()).state = PlayTask::STATE_INIT_FAILD;
  Save("failed_start");

  SetCache("QUICK_RECONNECT", "true");
  Begin();
  ASSERT_TRUE(Reach("player"));
  Frame(20, 0.1);
  Save("reconnect");
  SetCache("QUICK_RECONNECT", "");

  realm.param_list.Set("switch_list", {{"audit_version", true}});
  // Must come before Begin, which takes the pages as they are then.
  realm.Publish();
  Begin();
  ASSERT_TRUE(Reach("player"));
  Frame(20, 0.1);
  Save("review");
}

}  // namespace
