/*
 * Tests the requests and dialogs that report a broken link, check whether the server is open and
 * fetch the contact for paying players. The fixture fills in the settings and a login state, and
 * canned pages of g.http serve as replies. A test triggers a call, lets time pass for the reply,
 * and then looks at the URLs asked, the dialog text or the values stored. Two marks in the cache
 * outlive a single call, so the order of checks matters.
 */
#include "ui/common/reports.h"

#include "core/global_events.h"
#include "core/process.h"
#include "engine/app/app.h"
#include "engine/io/codec.h"
#include "game/chongzhi/api.h"
#include "game/login/api.h"
#include "game/scene/api.h"
#include "net/game_net.h"
#include "tests/game.h"
#include "ui/api.h"

namespace {

struct ReportsTest : testing::Test {
  Game g;
  LoginApi::State login;
  std::string dialog;
  Fn<void()> on_ok;

  void SetUp() override {
    SETTINGS = {{"ops_report_url", "http://ops/yunwei/upload/error"}};
    GLOBAL_CONFIG = {{"param_list",
                      {{"server_one_url", "http://ops/one"},
                       {"appkey", "http://ops/key"},
                       {"update_url", "http://update/"}}}};
    SPID = "qel";
    Version = 20;
    login.now_serverID = 7;
    login.now_real_serverID = 3;
    // The ampersand would split the query of a URL if it weren't encoded; the account must arrive
    // as a%26b.
    login.account_name = "a&b";
    g.Stub(LoginApi::GetState, [this] { return login; });
    g.Stub(SceneApi::GetSceneId, 12);
    g.Stub(SceneApi::GetSceneName, [] { return std::string("古 城"); });
    g.Stub(SceneApi::GetMonsters, [] { return std::vector<SceneApi::Monster>(3); });
    g.Stub(AlertApi::ShowJustSure, [this](const std::string& text, Fn<void()> ok) {
      dialog = text;
      on_ok = ok;
    });
  }
  // URLs since the last call.
  std::vector<std::string> Asked() {
    // Takes the list away while reading it, so the next call sees only newer requests. Tests also
    // call it just to drop earlier ones.
    std::vector<std::string> urls;
    for (auto& request : std::exchange(g.http.asked, {})) urls.push_back(request.url);
    return urls;
  }
  // The dialog that follows a reply about the server.
  std::string Check(const std::string& answer) {
    dialog.clear();
    // The check runs once until this mark is cleared, so without this line only the first call of
    // a test would ask.
    SetCache("CheckServerIsOpen", "");
    g.http.pages["http://ops/one"] = answer;
    GlobalFunc::CheckServerIsOpen();
    g.Advance(0.1);
    return dialog;
  }
};

TEST_F(ReportsTest, ReportsItsStateWhenTheLinkBreaks) {
  // A player who was kicked out is no fault of the connection, so nothing is reported.
  GlobalFunc::ErrorDisConnect(GameNet::DISCONNECT_REASON_KICKOUT);
  EXPECT_TRUE(Asked().empty());
  GlobalFunc::ErrorDisConnect(GameNet::DISCONNECT_REASON_NORMAL);
  // Each field ends with an underscore, the last one too. The space in the scene name shows that
  // the text is encoded for the URL but stays as it is in the log.
  std::string text = "平台:qel_服务器ID:7_角色:剑客_场景ID:12_场景名:古 城_同屏玩家数:0_同屏怪物数:3_";
  std::string url = Asked().at(0);
  EXPECT_TRUE(url.starts_with("http://ops/yunwei/upload/error?dis=1&version=20&content=" + UrlEncode(text)))
      << url;
  EXPECT_TRUE(url.ends_with("&srv=7&spid=qel")) << url;

  PLATFORM = Platform::Windows;
  GlobalFunc::ErrorDisConnect(GameNet::DISCONNECT_REASON_NORMAL);
  g.Stub(SceneApi::GetSceneId, 0);
  GlobalFunc::ErrorDisConnect(GameNet::DISCONNECT_REASON_NORMAL);
  EXPECT_TRUE(Asked().empty());
  EXPECT_NE(g.Logged().find("断开链接时数据: " + text), std::string::npos);
}

TEST_F(ReportsTest, SendsThePlayerBackFromAServerThatIsClosed) {
  // The last reply is well formed but speaks of server 4, while the player is on 3, so its flag
  // and folder are ignored like the broken ones.
  for (const char* unreadable :
       {"", "no json", "{}", R"({"server":{"server_real":4,"folder":"f","flag":1}})"}) {
    EXPECT_EQ(Check(unreadable), "");
    EXPECT_TRUE(GLOBAL_CONFIG["param_list"]["folder_real"].IsNil());
  }
  // The number sent is the real server id, 3, and not 7, the id shown to the player.
  EXPECT_EQ(Asked().at(0), "http://ops/one?num=3&account=a%26b");
  // Numbers may come as strings. The folder is stored with a slash added.
  EXPECT_EQ(Check(R"({"server":{"server_real":"3","folder":"s3","flag":0}})"), "");
  EXPECT_EQ(GLOBAL_CONFIG["param_list"]["folder_real"].Str(), "s3/");
  // Flag 1 means closed, and the text ends with both server ids.
  EXPECT_EQ(Check(R"({"server":{"server_real":3,"flag":"1"}})"), "服务器仍在维护中，请稍后登录 7 3");
  // Version 21 is newer than the client's 20, and this message goes before the one about
  // maintenance.
  EXPECT_EQ(Check(R"({"server":{"server_real":3,"flag":1,"version":"21"}})"), "当前版本过低，请重新登录");
  EXPECT_EQ(GetCache("CheckServerIsOpen") + GetCache("IS_RECONNECT_ING"), "truefalse");
  Asked();
  GlobalFunc::CheckServerIsOpen();  // only once in a process
  EXPECT_TRUE(Asked().empty());
  // Agreeing only asks for the restart; the next frame returns it.
  on_ok();
  EXPECT_EQ(Engine::Get<App>().RunFrame(0), App::Next::Restart);
}

TEST_F(ReportsTest, ChecksTheServerSomeTimeAfterTheRoleArrives) {
  PLATFORM = Platform::IPhone;
  // Lets timers from the start run out, so that the waiting time below counts from the event
  // alone.
  g.Advance(10);
  Asked();
  Object::Fire(LoginEventType::RECV_MAIN_ROLE_INFO);
  // Each arrival asks for the contact at once, but both together lead to a single check of the
  // server, ten seconds later.
  Object::Fire(LoginEventType::RECV_MAIN_ROLE_INFO);
  EXPECT_EQ(Asked(), std::vector<std::string>(2, "http://ops/key?actorid=0"));
  g.Advance(9.9);
  EXPECT_TRUE(Asked().empty());
  g.Advance(0.2);
  EXPECT_EQ(Asked().size(), 1u);
}

TEST_F(ReportsTest, KeepsTheContactForTheBestCustomers) {
  std::vector<std::string> heard;
  g.Stub(Chongzhi::SetAppkeyInfo, [&](const Value& list) { heard.push_back(list[2].Str("none")); });
  // "0" and an empty reply don't reach SetAppkeyInfo. "qq;" does, with its second field missing,
  // so the receiver has to cope with that.
  for (const char* answer : {"0", "", "qq;12345", "qq;"}) {
    g.http.pages["http://ops/key"] = answer;
    GlobalFunc::GetChongZhiAppkeyInfo();
    g.Advance(0.1);
  }
  EXPECT_EQ(heard, (std::vector<std::string>{"12345", "none"}));
}

}  // namespace
