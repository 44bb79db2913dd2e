/*
 * Checks the whole client and several of its parts. In ClientOnNetTest, Until steps the client and
 * the realm in turn until a condition holds, so a test can stop the server or drop links in
 * between. The other tests use Start, prepare answers and look at what was asked, logged or set.
 */
#include "boot/client.h"

#include "boot/display.h"
#include "core/agent_adapter.h"
#include "core/debug.h"
#include "core/global_events.h"
#include "core/platform_adapter.h"
#include "game/scene/api.h"
#include "net/game_net.h"
#include "tests/boot/test_client.h"

namespace {

// --- the whole client, on the local realm, over real HTTP and sockets ---

struct ClientOnNetTest : ClientTest {
  ClientOnNetTest() {
    // In a URL a bare # would begin a fragment, so the name has to be escaped; the length shows
    // whether a cut download was completed.
    realm.AddFile("data/notice#1.txt", std::string(100000, 'x'));
    realm.Publish();
  }
  // The client's clock runs faster than the real one, so that pauses between attempts don't last.
  template <class F>
  bool Until(F reached) {
    // Gives up after 10000 rounds, 200 seconds of the client's clock, and returns false, so that a
    // test fails instead of hanging.
    for (int i = 0; i < 10000 && !reached(); ++i) {
      Frame(1, 0.02);
      realm.Update(1);
    }
    return reached();
  }
  static bool IsConnected() { return GameNet::Instance && GameNet::Instance->IsGameServerConnected(); }
};

TEST_F(ClientOnNetTest, StartsAndConnects) {
  StartOnNet();
  EXPECT_TRUE(Until(IsConnected));
  EXPECT_EQ(UtilEx::readText("notice#1.txt").size(), 100000u);
  EXPECT_EQ(realm.game.Count(), 1u);
  EXPECT_FALSE(MainLoader::Instance->GetView());
}

TEST_F(ClientOnNetTest, SurvivesNetworkErrors) {
  realm.web.Stop();
  StartOnNet();
  ASSERT_TRUE(Until([this] { return logged.find("init_query retry 2") != std::string::npos; }));
  // Set while the server is down, so that its first answers already have these faults.
  realm.web.SetFault(Realm::kInit, {.garbled = true});
  realm.web.SetFault("update/version.txt", {.missing = true});
  realm.web.SetFault("update/file_list", {.garbled = true});
  realm.web.SetFault("update/data/notice#1.txt", {.times = 2, .wait = 0.3, .cut = true});
  realm.web.Start();
  EXPECT_TRUE(Until(IsConnected)) << logged;
  EXPECT_EQ(UtilEx::readText("notice#1.txt").size(), 100000u);
}

TEST_F(ClientOnNetTest, LeavesNothingBehindHoweverItEnds) {
  StartOnNet();
  ASSERT_TRUE(Until(IsConnected));
  realm.game.DropAll();
  EXPECT_TRUE(Until([] { return !IsConnected(); }));
  StartOnNet();  // as a restart does
  EXPECT_EQ(GetCache("LOGIN_TIMES"), "2");
  ASSERT_TRUE(Until(IsConnected));
  run.reset();
  EXPECT_EQ(Object::LiveCount(), objects);
  EXPECT_TRUE(Until([&] { return realm.game.Count() == 0; }));
}

// --- its parts ---

TEST_F(ClientTest, FitsTheDesignToTheFrame) {
  // The three frames of 4:3 get a design 896 high and the one of 16:9 gets 768. Only the upright
  // one is given ShowAll.
  const std::tuple<Platform, Size, Design> cases[] = {
      {Platform::IPad, {2048, 1536}, {1382, 896}},
      {Platform::Android, {1080, 1920}, {1382, 1100, ResolutionPolicy::ShowAll}},
      {Platform::Android, {1920, 1080}, {1382, 768}},
      {Platform::Linux, {1024, 768}, {1382, 896}},
      {Platform::Linux, {800, 600}, {1382, 896}},
  };
  for (auto& [platform, frame, design] : cases) {
    PLATFORM = platform;
    EXPECT_EQ(DesignFor(frame), design) << frame.width;
  }
}

TEST_F(ClientTest, ReadsTheStatusBarOfEachDevice) {
  struct Case {
    Platform platform;
    const char* answer;
    int height, dir;  // `dir` 7: the side doesn't change
  };
  // On the iPhone the part behind the height is the side: 3 gives 0, 1 gives 1, and 9 changes
  // nothing. On Android the first part is the side, and the height is the fifth less the third:
  // 100 - 20 = 80. Where that is 0, the side stays.
  const Case cases[] = {
      {Platform::IPhone, "", 0, 7},
      {Platform::IPhone, "44", 44, 7},
      {Platform::IPhone, "44_3", 44, 0},
      {Platform::IPhone, "44_1", 44, 1},
      {Platform::IPhone, "44_9", 44, 7},
      {Platform::Android, "1_0_20_0_100", 80, 0},
      {Platform::Android, "0_0_20_0_100", 80, 1},
      {Platform::Android, "1_0_20_0_20", 0, 7},
  };
  for (auto& [platform, answer, height, dir] : cases) {
    Start().binder->answers["call_get_statusBar_height"] = answer;
    PLATFORM = platform;
    STATUS_BAR_DIR = 7;
    EXPECT_EQ(PlatformAdapter::GetStatusBarHeight(), height) << answer;
    EXPECT_EQ(STATUS_BAR_DIR, dir) << answer;
  }
  for (const char* side : {"1", "3", "1"}) {  // each binding serves one event
    run->binder->Trigger("event_status_bar", side);
    Frame();
    EXPECT_EQ(STATUS_BAR_DIR, *side != '3');
  }
}

TEST_F(ClientTest, KeepsSharedValuesForTheNextStart) {
  Start();
  PlatformAdapter::SaveShareValue("win_logined_roles", Value::List({7}));
  Start();
  // Saving one key must not drop another that an earlier run has saved.
  PlatformAdapter::SaveShareValue("other", 1);
  Start();
  EXPECT_EQ(PlatformAdapter::GetShareValueByKey("win_logined_roles")[1].Int(), 7);
}

TEST_F(ClientTest, UploadsAnErrorOnceAndSigned) {
  Start();
  SETTINGS.Set("error_log_url", "http://errors/");
  SETTINGS.Set("error_log_key", "key");
  SPID = "a&b";
  run->http->asked.clear();
  SetCache("ACCOUNT_NAME", "li");
  Own<AgentAdapter> agent = New<AgentAdapter>();
  GameVoApi::GetMainRoleVo.Stub([] { return Value{{"role_id", 7}, {"name", "风"}, {"server_id", 5}}; });
  for (const char* error : {"a = b", "a = b", "recycle_set_cc", "a = b"}) ReportError(error);
  GameVoApi::GetMainRoleVo.Stub(nullptr);
  // Four reports make one upload: "a = b" is sent once, and "recycle_set_cc" isn't sent at all.
  ASSERT_EQ(run->http->asked.size(), 1u);
  EXPECT_EQ(run->http->asked[0].url,
            "http://errors/log.php?&spid=a%26b&serverid=5&account=velmoli&roleid=7&rolename=%E9%A3%8E"
            "&str=JTVCTU9ELUVSUk9SJTVEJTIwYSUyMCUzRCUyMGI%3D&sign=" +
                UtilEx::md5Data("5velmoli7key"));
  EXPECT_EQ(logged.find("velmoli"), logged.npos);
  SPID = "dev";
  ReportError("other");
  EXPECT_EQ(run->http->asked.size(), 1u);
}

TEST_F(ClientTest, TellsWhereAnErrorHappened) {
  Start();
  // The exception is thrown inside libstdc++, so a trace of where it arose has to name that
  // library.
  Guard([] { std::vector<int>().at(7); });
  EXPECT_NE(logged.find(" libstdc++.so"), logged.npos) << logged;
}

TEST_F(ClientTest, ReportsTheCrashOfTheLastRunOnce) {
  const std::pair<std::string, std::string> report("call_countly_log_warn", "10011\t[CRASH] here");
  Start();
  UtilEx::writeText(folder + "client_crash.txt", "[CRASH] here");
  // Counted right after Start, with no frame in between: the report goes out during the start, and
  // the next one has nothing left to send.
  EXPECT_EQ(std::ranges::count(Start().binder->asked, report), 1);
  EXPECT_EQ(std::ranges::count(Start().binder->asked, report), 0);
}

}  // namespace
