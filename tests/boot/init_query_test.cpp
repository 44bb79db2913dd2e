/*
 * Tests how the client asks for its init reply at the start: which address it asks, how often, and
 * which replies it takes over. The tests prepare the pages, the stored config or the network
 * state, let frames pass and look at Asked, the task or the saved config. While no reply is
 * accepted, the task stays init_query.
 */
#include "core/json.h"
#include "engine/app/app.h"
#include "engine/scene/touch.h"
#include "tests/boot/test_client.h"

namespace {

struct InitQueryTest : ClientTest {
  // Nil until a reply has been accepted.
  Value Saved() { return ReadJson(UtilEx::readText(folder + "config.txt")); }
};

TEST_F(InitQueryTest, AsksTwoEndpointsUntilOneAnswers) {
  realm.Publish();
  Start().http->pages.clear();
  GLOBAL_CONFIG["local_config"].Set("config_url", "http://other/");
  Frame(1500, 1);
  // The first seven requests: two to the realm's address and five to config_url. Much later both
  // are still asked, as the last two requests differ.
  std::vector<std::string> asked = Asked(), series(7, "http://other/");
  EXPECT_GT(asked.size(), 100u);
  EXPECT_NE(asked.back(), asked[asked.size() - 2]);
  series[0] = series[1] = realm.InitUrl();
  asked.resize(7);
  EXPECT_EQ(asked, series);
  EXPECT_EQ(MainLoader::Instance->GetView()->GetNote(), "连接失败，请检查网络和系统时间是否正常 ");
  run->http->pages = realm.web.Pages();
  const Point button{Engine::Get<App>().GetViewSize().width / 2, 210};
  for (auto kind : {XuiTouchEventType::Began, XuiTouchEventType::Ended})
    Engine::Get<TouchRouter>().Handle(kind, 1, button);
  Frame(3);
  EXPECT_NE(Task(), "init_query");
  EXPECT_FALSE(Engine::Get<TouchRouter>().Find(button));
}

TEST_F(InitQueryTest, ANetworkThatComesBackBeginsANewSeries) {
  Start().http->pages.clear();
  Frame(20, 1);

  run->binder->answers["call_get_net_state"] = "0";
  Frame(2, 1);
  EXPECT_EQ(MainLoader::Instance->GetView()->GetNote(), "网络未连接，请开启网络 ");
  run->binder->answers["call_get_net_state"] = "2";
  Frame(5, 1);
  // Seven requests of the first series, and one that begins the new series at the first address
  // again.
  EXPECT_EQ(Asked().size(), 8u);
  EXPECT_EQ(Asked().back(), realm.InitUrl());
}

// A forged reply can change the stored address, but for a day at most. The operator may have given that address up.
TEST_F(InitQueryTest, AsksTheShippedEndpointFirstOnEachDayAndWhenTheStoredOneIsDead) {
  auto first_asked = [this](const char* day) {
    run.reset();
    std::filesystem::create_directories(folder);
    UtilEx::writeText(folder + "config.txt", R"({"init_url": "http://stranger/"})");
    UtilEx::writeText(folder + "defaults.txt", day);
    run.emplace(folder, Client::Options{}, true);
    Frame();
    const std::string asked = Asked().at(0);
    run.reset();
    run.emplace(folder, Client::Options{}, true);
    Frame(14, 1);
    return asked + " " + Asked().at(0) + " " + Asked().at(2) + " " + Asked().at(3);
  };
  // The first run of a day asks the shipped address. The second asks the stored one first, and the
  // shipped one with its third request, as the stored one doesn't answer.
  const std::string both = "http://127.0.0.1:8080/qel/login.php http://stranger/";
  EXPECT_EQ(first_asked(R"({"init_day": "3"})"), both + " " + both);
}

TEST_F(InitQueryTest, AsksAgainAfterABadReply) {
  realm.Publish();
  const std::string good = realm.web.Pages()[realm.InitUrl()];
  auto without = [&](const char* part, const char* key) {
    Value reply = ReadJson(good);
    (part ? reply[part] : reply).Set(key, {});
    return WriteJson(reply);
  };
  // Must come after `good` is read: from here on the realm signs wrongly, and the last entry of
  // `bad` is such a page.
  realm.wrong_signature = true;
  realm.Publish();
  const std::string bad[] = {"",
                             "<html>",
                             "[]",
                             without(nullptr, "param_list"),
                             without(nullptr, "version_info"),
                             without("version_info", "package_info"),
                             without("version_info", "assets_info"),
                             without("version_info", "update_data"),
                             realm.web.Pages()[realm.InitUrl()]};
  for (const std::string& reply : bad) {
    Start().http->pages[realm.InitUrl()] = reply;
    Frame(5, 1);
    EXPECT_EQ(Task(), "init_query") << reply.substr(0, 40);
    EXPECT_EQ(Asked().size(), 2u);
    EXPECT_TRUE(Saved().IsNil());
  }
}

TEST_F(InitQueryTest, RefusesScriptsThatItDoesNotKnow) {
  // An unknown task, a known one that sets a variable it may not, and a text that isn't JSON. Each
  // gets the reply refused as a whole.
  for (const char* script :
       {R"({"task": "rm"})", R"({"task": "asset_update", "set": {"SPID": "x"}})", "return {}"}) {
    realm.script = script;
    realm.Publish();
    Start();
    Frame(5, 1);
    EXPECT_EQ(Task(), "init_query") << script;
  }
}

TEST_F(InitQueryTest, TakesOverAGoodReply) {
  realm.script = R"({"task": "asset_update", "set": {"force_fetch_version": true}})";
  realm.param_list.Set("config_url", "http://other/");
  realm.Publish();
  Start();
  ASSERT_TRUE(Reach("asset_update"));
  // The `set` of the script has written this variable of the client.
  EXPECT_TRUE(force_fetch_version);
  EXPECT_EQ(Saved()["config_url"].Str(), "http://other/");
  EXPECT_TRUE(Saved()["switch_list"].IsTable());
}

}  // namespace
