/*
 * Checks the way from account to server to role to scene, and back after a lost link. The
 * LoginTest cases press through the windows of a whole client against the realm, whose web pages
 * and game server they change on the way; the others feed messages straight to client modules in
 * Game or to a Player of the server. Answers come later, so the tests let time pass before they
 * look. They share step, raised to get through long waits sooner, and starts, by which they tell
 * that the client has started again.
 */
#include "boot/api.h"
#include "core/agent_adapter.h"
#include "core/json.h"
#include "engine/engine.h"
#include "engine/io/user_defaults.h"
#include "game/chat/api.h"
#include "game/guaji/api.h"
#include "game/login/login_ctrl.h"
#include "game/misc/api.h"
#include "game/scene/api.h"
#include "realm/bag.h"
#include "realm/world.h"
#include "tests/boot/played_client.h"
#include "tests/game.h"
#include "ui/common/role_name.h"
#include "ui/notice/sys_msg_ctrl.h"
#include "ui/runtime/game_cond_mgr.h"

namespace {

using LoginTest = PlayedClient;

// The name has to stand in the reopened window without being typed again.
TEST_F(LoginTest, RemembersTheAccount) {
  Type("AgentLogin", "edit_idinput_1", "li");
  Press("AgentLogin", "btnLogin");
  ASSERT_TRUE(IsOpen("ServerList"));
  Misc2::ReturnToLogin(true);
  ASSERT_TRUE(IsOpen("AgentLogin"));
  EXPECT_EQ(Find("AgentLogin", "edit_idinput_1").GetText(), "li");
}

// The list arrives after its window has opened.
TEST_F(LoginTest, LeadsBackToTheLastServerOnceItIsOpen) {
  const std::string list = realm.web.Pages()[realm.web.Url("servers")];
  Type("AgentLogin", "edit_idinput_1", "li");
  Press("AgentLogin", "btnLogin");
  PressRow("ServerList", "phServer", 2);
  Press("ServerList", "btnEnter");
  ASSERT_TRUE(IsOpen("RoleCreate"));
  // Every server in the list is now flagged as closed, yet the last one must still be chosen,
  // because the choice doesn't depend on whether a server is open.
  realm.web.Put("servers", ReplaceAll(list, "\"flag\":0", "\"flag\":1"));
  Misc2::ReturnToLogin(false);
  // No name is typed here, as the remembered one is enough.
  Press("AgentLogin", "btnLogin");
  EXPECT_TRUE(Until([] { return Find("ServerList", "labChosen").GetText() == "2区 沧海"; }));
  Press("ServerList", "btnEnter");
  EXPECT_TRUE(Reads(L("Login.Defend")));
  realm.web.Put("servers", list);
  // This press still meets the old flag, so it is refused and fetches the list again. The row
  // turns to the open state once that list is there, and only the next press connects.
  Press("ServerList", "btnEnter");
  EXPECT_TRUE(Reads(L("Login.ServerFine")));
  Press("ServerList", "btnEnter");
  EXPECT_TRUE(IsOpen("RoleCreate"));
}

TEST_F(LoginTest, KeepsSeveralRoles) {
  StartOnNet();
  ASSERT_TRUE(IsInScene());
  const std::string first = RoleData::Instance->GetRoleName();
  Misc2::ReturnToRole();
  ASSERT_TRUE(IsOpen("RoleSelect"));
  EXPECT_EQ(Find("RoleSelect", "labName").GetText(), first);

  // With one role the second row is a free place, so it leads to RoleCreate.
  PressRow("RoleSelect", "phRole", 2);
  Type("RoleCreate", "editName", first);  // taken already
  Press("RoleCreate", "btnCreate");
  // The button can be pressed again once the refusal has arrived. Counting the roles before that
  // would prove nothing.
  EXPECT_TRUE(Until([] { return Find("RoleCreate", "btnCreate").IsEnabled(); }));
  EXPECT_EQ(LoginCC::Instance->role_list.size(), 1u);
  Type("RoleCreate", "editName", "云");
  Press("RoleCreate", "btnCreate");
  ASSERT_TRUE(IsInScene("云"));

  Misc2::ReturnToRole();
  // The second row now holds the older role, which is why the one left after the deletion is the
  // new one.
  PressRow("RoleSelect", "phRole", 2);
  Press("RoleSelect", "btnDelete");
  PressShown("btn_OK");
  EXPECT_TRUE(Until([] { return LoginCC::Instance->role_list.size() == 1; }));
  EXPECT_EQ(LoginCC::Instance->role_list[0].name, "云");
  // No row is pressed after the deletion: the refreshed window has to choose the remaining role
  // itself.
  Press("RoleSelect", "btnEnter");
  EXPECT_TRUE(IsInScene("云"));
}

// With active_code on, RoleInvitation opens together with RoleCreate. A wrong code is noticed only
// when the role is to be created; the code window is then back for a second try, and still no role
// has been made.
TEST_F(LoginTest, LetsOnlyTheInvitedIn) {
  realm.param_list.Set("switch_list", {{"active_code", true}});
  realm.Publish();
  Type("AgentLogin", "edit_idinput_1", "li");
  Press("AgentLogin", "btnLogin");
  Press("ServerList", "btnEnter");
  Type("RoleInvitation", "editCode", "1");
  Press("RoleInvitation", "btnSure");
  Press("RoleCreate", "btnCreate");
  Type("RoleInvitation", "editCode", "8888");
  EXPECT_FALSE(RoleData::Instance->GetRoleID());
  Press("RoleInvitation", "btnSure");
  Press("RoleCreate", "btnCreate");
  EXPECT_TRUE(IsInScene());
}

// When the server ends the link, the client doesn't return by itself.
TEST_F(LoginTest, TellsWhyTheServerEndsTheLink) {
  // The way the link ends, the last part of the key of its text, and the window that OK leads to.
  // A deleted role leaves the account logged in, so that case ends at the choice of a role.
  const std::tuple<LinkEnd, const char*, const char*> cases[] = {
      {LinkEnd::MultiLogin, "multi_login", "AgentLogin"},
      {LinkEnd::BeDeleted, "be_delete", "RoleSelect"},
      {LinkEnd::KickOut, "kickout", "AgentLogin"}};
  for (auto [why, reason, window] : cases) {
    StartOnNet();
    ASSERT_TRUE(IsInScene());
    // The notice arrives in the middle of a reconnect, and its dialog has to show all the same.
    SetCache("QUICK_RECONNECT", "true");  // as on its way back
    MainLoaderApi::OpenReconnectView();
    SCDisconnectServerNotice notice;
    notice.reason = why;
    Server().Send(notice);
    ASSERT_TRUE(Until([] { return bool(Shown("btn_OK")); })) << reason;
    EXPECT_EQ(Shown("rich_dialog").GetText(), L(std::string("Login.Ended.") + reason));
    // The loss of the link follows the notice. It must neither take the dialog away nor start a
    // return of its own.
    Object::Fire(LoginEventType::GAME_SERVER_DISCONNECTED, GameNet::DISCONNECT_REASON_NORMAL,
                 false);  // no network
    // Set to 0 just before the press, so that only the return started by OK is counted.
    starts = 0;
    PressShown("btn_OK");
    EXPECT_TRUE(IsOpen(window)) << reason;
    EXPECT_EQ(starts, 1);
  }
}

// Each step has a timeout.
TEST_F(LoginTest, TellsWhenTheServerIsSilent) {
  Type("AgentLogin", "edit_idinput_1", "li");
  Press("AgentLogin", "btnLogin");
  // The second round needs the window that the first one ends with: once the server answers again,
  // Enter leads from ServerList to RoleCreate.
  for (auto [window, button] : {std::pair("ServerList", "btnEnter"), std::pair("RoleCreate", "btnCreate")}) {
    ASSERT_TRUE(IsOpen(window));
    realm.game.silent = true;
    Press(window, button);
    // Ten times the step that is set again below, so the timeout is over in a tenth of the steps.
    step = 0.2;
    EXPECT_TRUE(Reads(L("Login.NoAnswer"))) << window;
    step = 0.02;
    realm.game.silent = false;
    // A timeout leads back to ServerList, even from RoleCreate, so both rounds go on from there.
    Press("ServerList", "btnEnter");
  }
  Press("RoleCreate", "btnCreate");
  EXPECT_TRUE(IsInScene());
}

// The reconnect fails against a port without a server, and the client asks instead of trying in
// silence. OK then has to bring back the same role with a single start.
TEST_F(LoginTest, AsksOnceTheServerCantBeFoundAgain) {
  StartOnNet();
  ASSERT_TRUE(IsInScene());
  const std::string name = RoleData::Instance->GetRoleName();
  LoginCC::Instance->now_port = 1;  // without a server
  realm.game.DropAll();
  step = 0.2;
  ASSERT_TRUE(Until([&] { return bool(Shown("btn_OK")); }));
  EXPECT_EQ(Shown("rich_dialog").GetText(), L("Login.Ended.normal"));
  // The port has to be right before the press, or the return that OK starts would fail as well.
  LoginCC::Instance->now_port = realm.game.Port();
  starts = 0;
  PressShown("btn_OK");
  EXPECT_TRUE(Until([&] { return starts == 1; }));
  EXPECT_TRUE(IsInScene(name));
}

// A server may be closed for an hour, and its gateway may take links all the while, or it may open at another address.
TEST_F(LoginTest, TheRoleComesBackThoughNobodyAnswersTheQuestion) {
  // The first round has no server to link to; in the second the links are taken but nothing is
  // answered. The client must keep trying behind its question in both.
  for (bool has_gateway : {false, true}) {
    StartOnNet();
    ASSERT_TRUE(IsInScene());
    const std::string name = RoleData::Instance->GetRoleName(), port = std::to_string(realm.game.Port()),
                      list = realm.web.Pages()[realm.web.Url("servers")];
    if (has_gateway) {
      realm.game.silent = true;
    } else {
      LoginCC::Instance->now_port = 1;  // without a server
      // The list has to name the dead port too, or the client could learn the right one from it.
      realm.web.Put("servers", ReplaceAll(list, port, "1"));
    }
    realm.game.DropAll();
    step = 0.2;
    ASSERT_TRUE(Until([&] { return bool(Shown("btn_OK")); }));
    // Nobody presses OK in this minute. Afterwards the dialog has to go away by itself and the
    // same role has to be back in the scene.
    Wait(60);
    realm.game.silent = false;
    realm.web.Put("servers", list);
    EXPECT_TRUE(Until([] { return RenderUnit::Instance && !Shown("btn_OK"); }) && IsInScene(name));
    step = 0.02;
  }
}

TEST_F(LoginTest, AutoBattleGoesOnAfterALostLink) {
  StartOnNet();
  ASSERT_TRUE(IsInScene());
  Transfer(Server(), {2, {98, 24}});
  // The second round starts with the client that came back in the first. It shows that a battle
  // turned off stays off, so the first result isn't just what a return always sets.
  for (GuajiType type : {GuajiType::Auto, GuajiType::None}) {
    ASSERT_TRUE(IsThere("落霞山谷"));
    type == GuajiType::Auto ? Guaji::SetGuajiType(type) : Guaji::TurnOff();
    starts = 0;
    realm.game.DropAll();
    ASSERT_TRUE(Until([&] { return starts == 1; }) && IsThere("落霞山谷"));
    // Leaves time for anything that would still change the type after the return.
    Wait(3);
    EXPECT_EQ(Guaji::GetGuajiType(), type);
  }
}

// The return meets three states in turn without a press: no list, a list with closed servers, and
// an open server. It must wait through the first two and then enter with the same role.
TEST_F(LoginTest, WaitsForTheServerListOnItsWayBack) {
  StartOnNet();
  ASSERT_TRUE(IsInScene());
  const std::string name = RoleData::Instance->GetRoleName();
  const std::string list = realm.web.Pages()[realm.web.Url("servers")];
  realm.web.Put("servers", "");
  realm.game.DropAll();
  // The log line proves that the client did ask for the list and failed, so the next page is read
  // by a later try.
  ASSERT_TRUE(Until([&] { return starts == 1 && logged.ends_with("the server list can't be had\n"); }));
  realm.web.Put("servers", ReplaceAll(list, "\"flag\":0", "\"flag\":1"));
  EXPECT_TRUE(Reads(L("Login.Defend")));
  realm.web.Put("servers", list);
  EXPECT_TRUE(IsInScene(name));
}

TEST_F(LoginTest, ComesBackToItsOwnServer) {
  StartOnNet();
  ASSERT_TRUE(IsInScene());
  const int own = LoginCC::Instance->now_serverID;
  // The saved setting now names the other server: 2 if the role is on 1, and 1 otherwise. A return
  // that went by this setting would end up there.
  Engine::Get<UserDefaults>().setInteger("last_server", own == 1 ? 2 : 1);  // by another client
  realm.game.DropAll();
  ASSERT_TRUE(Until([&] { return starts == 1; }));
  EXPECT_TRUE(IsInScene());
  EXPECT_EQ(LoginCC::Instance->now_serverID, own);
}

// When the client can't load within 30 s, the loader shows instead of the reconnect overlay.
TEST_F(LoginTest, TheRoleComesBackHoweverLongTheClientLoads) {
  StartOnNet();
  ASSERT_TRUE(IsInScene());
  const std::string name = RoleData::Instance->GetRoleName();
  // Without the web server the client starts but can't finish loading.
  realm.web.Stop();
  realm.game.DropAll();
  ASSERT_TRUE(Until([&] { return starts == 1; }));
  step = 0.2;
  // The larger step gets past the 30 s; the cache then says that the quick reconnect is over, and
  // the text of its overlay must be gone.
  ASSERT_TRUE(Until([] { return GetCache("QUICK_RECONNECT") == "false"; }));
  EXPECT_FALSE(Shows("自动连接中"));
  step = 0.02;
  realm.web.Start();
  run->client->NetStateChanged(2);
  EXPECT_TRUE(IsInScene(name));
}

TEST_F(LoginTest, FollowsTheRoleToAnotherServer) {
  StartOnNet();
  ASSERT_TRUE(IsInScene());
  const int64_t role_id = RoleData::Instance->GetRoleID();
  Player* before = &Server();
  SCTransmitBegin transmit;
  // The target is the same game server under its own port, so the role leaves and comes back to
  // the one realm. The client still has to go through the whole change.
  transmit.ip_str = "127.0.0.1";
  transmit.port = realm.game.Port();
  before->Send(transmit);
  ASSERT_TRUE(Until([] { return IS_CHANGING_SERVER; }));
  EXPECT_TRUE(Feature::IsOpenByDef("CrossLoading"));
  SCCrossServerState state;
  state.state = 1;
  // Once the role is found on the new link, Server() has to be asked for again, since the pointer
  // taken before the change belongs to the old one.
  ASSERT_TRUE(Until([&] { return !IS_CHANGING_SERVER && realm.game.FindRole(role_id); }));
  Server().Send(state);
  EXPECT_TRUE(Until([] { return IS_ON_CROSSSERVER && !Feature::IsOpenByDef("CrossLoading"); }));
  EXPECT_EQ(RoleData::Instance->GetRoleID(), role_id);
  // Changing servers keeps the running client, unlike the return after a lost link.
  EXPECT_EQ(starts, 0);
}

// --- its parts ---

const std::vector<std::string> kModules{"LoginCtrl",     "PerloadCtrl", "MainuiCtrl", "AvatarManager",
                                        "GameMapHelper", "MapLoading",  "GuajiCtrl",  "Scene"};

RoleInfo MakeRole(int id, const char* name, int sex, int prof) {
  RoleInfo role;
  role.role_id = id;
  role.name = name;
  role.sex = sex;
  role.prof = prof;
  role.level = 100;
  role.circle = 3;
  return role;
}

TEST(Login, ClosesFeaturesOfTheOwnServerOnTheCrossServer) {
  Game g(kModules);
  auto& conds = GameCondMgr::Instance;
  // The condition asks for IsOnCrossserver to be false, so it holds at home and fails once the
  // state is 1.
  conds->AddCondType("CondId1", "IsOnCrossserver", false);
  g.Advance(1);
  EXPECT_TRUE(conds->GetValue("CondId1"));
  SCCrossServerState state;
  state.state = 1;
  g.Recv(state);
  EXPECT_FALSE(conds->GetValue("CondId1"));
}

// Nobody may play with the account of another player.
TEST(Login, TakesTheAccountOfAChannel) {
  struct Channel : AgentAdapter {
    std::string GetOpenId() const override { return "li"; }
  };
  Game g(kModules);
  AgentAdapter* const before = AgentAdapter::Instance;
  Channel channel;
  AgentAdapter::Instance.Set(&channel);
  // A reference to the answer of the fake, so the assignment below changes what the next login
  // gets. While it is empty, the login goes out without a third field.
  std::string& proof = FakeBinder::Provide().answers["call_agent_get_sid"];
  Object::Fire(AppEventType::GAME_START_COMPLETE);
  g.Advance(1);
  // The channel already knows the account, so the window that asks for a name is passed over.
  EXPECT_TRUE(Feature::IsOpenByDef("ServerList"));
  LoginCC::Instance->SendLogin();
  EXPECT_EQ(g.Sent(LoginCmd::kSys, 1), Body(Str("li"), Int(0)));
  proof = "proof";
  LoginCC::Instance->SendLogin();
  EXPECT_EQ(g.Sent(LoginCmd::kSys, 1), Body(Str("li"), Int(0), Str(proof)));
  // The channel is a local variable; left in place, the instance would point to a dead object in
  // later tests.
  AgentAdapter::Instance.Set(before);
}

TEST(Login, TellsWhyAServerOrANewRoleIsRefused) {
  Game g(kModules);
  LoginCC& cc = *LoginCC::Instance;
  auto server = [](int id, double opens, int flag = 0) -> Value {
    return {{"id", id}, {"flag", flag}, {"open_time", opens}, {"ahead_time", 60}};
  };
  const double now = double(std::time(nullptr));
  // Players get in ahead_time seconds early: with 60, a server that opens in 50 s is open already,
  // while one that opens in 100 s stays closed for another 40. The texts are joined, so both must
  // be empty.
  EXPECT_EQ(cc.WhyClosed(server(1, 0)) + cc.WhyClosed(server(1, now + 50)), "");
  EXPECT_NE(cc.WhyClosed(server(1, now + 100)), "");
  EXPECT_EQ(cc.WhyClosed(server(1, 0, 1)), L("Login.Defend"));
  // Server 3 is flagged and 4 isn't open yet. Of the other two, 2 opened later (9 against 5), so
  // it is the new one.
  const Value list = Value::List({server(1, 5), server(2, 9), server(3, 12, 1), server(4, now + 100)});
  GLOBAL_CONFIG = {{"server_info", {{"server_list", Value::List({{{"list", list}}})}}}};
  EXPECT_EQ(cc.GetNewServer()["id"].Int(), 2);
  EXPECT_FALSE(cc.GetLastServer());

  // An empty second value means that a new role is refused. With one role on server 7, a limit of
  // 1 is used up and a limit of 2 leaves a place; a creation switch set to false refuses, and so
  // does a restriction that names server 7, but not one that names 6.
  const std::tuple<Value, const char*> cases[] = {
      {{{"create_role_limit", 1}}, ""},
      {{{"create_role_limit", 2}, {"switch_list", {{"open_CharacterCreation", true}}}}, "free"},
      {{{"switch_list", {{"open_CharacterCreation", false}}}}, ""},
      {{{"switch_list", {{"astrict_server_CreationRole", 7}}}}, ""},
      {{{"switch_list", {{"astrict_server_CreationRole", 6}}}}, "free"}};
  cc.role_list.resize(1);
  cc.now_serverID = 7;
  for (const auto& [params, free] : cases) {
    GLOBAL_CONFIG = {{"param_list", params}};
    EXPECT_EQ(cc.WhyNoNewRole().empty(), *free != 0) << WriteJson(params);
  }
}

// Each answer leads to a window where the player can go on.
TEST(Login, TellsWhyALoginIsRefused) {
  Game g(kModules);
  LoginCC& cc = *LoginCC::Instance;
  // Request 1 is the login with the account and 2 the creation of a role, so a refusal leads back
  // to the window where that answer can be changed.
  const std::tuple<int, LoginResult, const char*> cases[] = {{1, LoginResult::Refused, "AgentLogin"},
                                                             {1, LoginResult::ServerFull, "ServerList"},
                                                             {1, LoginResult::ServerClosed, "ServerList"},
                                                             {2, LoginResult::NameTaken, "RoleCreate"},
                                                             {2, LoginResult::TooManyRoles, "RoleCreate"}};
  for (auto [request, result, window] : cases) {
    g.Recv(ProtocolIDConst::Login, request, UChar(result));
    g.Advance(0.1);
    EXPECT_NE(g.Notices().find(LoginCtrl::Explain(result)), std::string::npos) << g.Notices();
    EXPECT_TRUE(Feature::IsOpenByDef(window)) << int(result);
  }
  // The role was deleted on another device.
  cc.role_list = {MakeRole(1, "云若雪", 1, 2), MakeRole(2, "慕容长风", 0, 1)};
  SCLoginRoleAck gone;
  gone.result = LoginResult::NoRole;
  // The refused role leaves the list each time, so role_list[0] is another role in the second
  // round. After the first refusal one role is left to choose; after the second there is none, and
  // the player has to create one.
  for (const char* window : {"RoleSelect", "RoleCreate"}) {
    LoginCtrl::Instance->EnterGame(cc.role_list[0].role_id);
    g.Advance(0.1);
    g.Recv(gone);
    g.Advance(0.1);
    EXPECT_TRUE(Feature::IsOpenByDef(window));
  }
}

TEST(Login, ChecksTheNamesOfNewRoles) {
  Game g;
  // Only this one word is illegal for the chat. The other names with that fault are refused for
  // their characters, such as the star, the space or the backslash.
  g.Stub(Chat::IsIllegal, [](const std::string& name, bool) { return name == "坏"; });
  EXPECT_EQ(RoleName::Clean(" 听　雨\t客 "), "听雨客");
  // A Chinese character counts as two and a Latin letter as one, with 14 as the limit: seven
  // Chinese characters fit exactly, and one more letter makes 15.
  const std::pair<const char*, const char*> cases[] = {{"", "Login.EditName"},
                                                       {"一二三四五六七", ""},
                                                       {"一二三四五六七a", "Login.NameToLong"},
                                                       {"abcdefghijklmn", ""},
                                                       {"abcdefghijklmno", "Login.NameToLong"},
                                                       {"坏", "Common.IllegalContent"},
                                                       {"a*b", "Common.IllegalContent"},
                                                       {"a b", "Common.IllegalContent"},
                                                       {"a\\b", "Common.IllegalContent"},
                                                       {"{a;b}", "Common.IllegalContent"}};
  for (auto [name, fault] : cases) EXPECT_EQ(RoleName::FindFault(name), *fault ? L(fault) : "") << name;
}

// After a wrong value at first, the right one would look like a gain.
TEST(Login, SendsTheRightPowerFromTheStart) {
  Engine engine({.package_path = MERGED_DATA, .gpu = false, .sound = false});
  std::vector<double> told;
  // Collects the power from the message that creates the main role and from later changes of
  // attributes, in the order in which they are sent.
  Player player([&](int type, const Body& body) {
    MsgReader in(body.Bytes(), type);
    SCCreateMainRole role;
    SCMainRoleAttrChange change;
    if (type == role.msg_type) role.Decode(in), told.push_back(role.attr[OBJ_ATTR::ACTOR_BATTLE_POWER]);
    if (type != change.msg_type) return;
    change.Decode(in);
    for (const auto& attr : change.attr_list)
      if (attr.index == OBJ_ATTR::ACTOR_BATTLE_POWER) told.push_back(attr.value);
  });
  player.Recv(MsgType(ProtocolIDConst::Login, 1), Body(Str("li"), Int(1)).Bytes());
  player.Recv(MsgType(ProtocolIDConst::Login, 2), Body(Str("风"), UChar(0), UChar(1), Str("")).Bytes());
  CSLoginRoleReq enter;
  // This is 1048577, the id that the first role created here gets.
  enter.role_id = 1 << 20 | 1;
  player.Recv(enter.msg_type, enter.Encode().Bytes());
  // Gives the server a chance to send a late correction, which the comparison below would catch.
  player.Update(0.1);
  ASSERT_FALSE(told.empty());
  EXPECT_GT(told[0], 0);
  for (double power : told) EXPECT_EQ(power, told[0]);
}

// The second link takes over the role with its state.
TEST(Login, OnlyOneLinkPlaysARole) {
  Engine engine({.package_path = MERGED_DATA, .gpu = false, .sound = false});
  // Both players need the same server, or the second link couldn't find the role of the first.
  auto shared = std::make_shared<Server>();
  std::vector<int> got[2];
  Player one([&](int type, const Body&) { got[0].push_back(type); }, shared),
      two([&](int type, const Body&) { got[1].push_back(type); }, shared);
  CSLoginRoleReq enter;
  enter.role_id = 1 << 20 | 1;
  auto log_in = [&](Player& player) {
    player.Recv(MsgType(ProtocolIDConst::Login, 1), Body(Str("li"), Int(1)).Bytes());
  };
  log_in(one);
  one.Recv(MsgType(ProtocolIDConst::Login, 2), Body(Str("风"), UChar(0), UChar(1), Str("")).Bytes());
  one.Recv(enter.msg_type, enter.Encode().Bytes());
  ASSERT_EQ(one.role_id, int64_t(enter.role_id));
  EXPECT_TRUE(one.Spend(20000));

  log_in(two);
  two.Recv(enter.msg_type, enter.Encode().Bytes());
  // The second link sees what is left after the first one spent 20000, so it got the role as it
  // was and not a fresh one.
  EXPECT_EQ(two.attrs[OBJ_ATTR::ACTOR_DIAMOND], 30000);
  EXPECT_EQ(got[0].back(), SCDisconnectServerNotice().msg_type);
  // The first link is marked for closing and has lost its role, which is what makes its later
  // requests harmless.
  EXPECT_TRUE(one.closes_link && !one.role_id);

  constexpr int kGoods = 30002, kStone = 276;
  // Counted before the old link tries to buy, so goods that reached the role by that way would
  // show.
  const int64_t had = Count(two, {{"id", kStone}});
  one.Recv(MsgType(ProtocolIDConst::Shop, 1), Body(Int(kGoods), Int(1), UChar(0)).Bytes());
  EXPECT_EQ(Count(two, {{"id", kStone}}), had) << "requests after the end of the link are ignored";
}

// The link may end while the player is asked.
TEST(Login, QuestionsAboutRolesCloseWithTheirWindow) {
  Game g(kModules);
  GLOBAL_CONFIG = {{"param_list", {{"switch_list", {{"active_code", true}}}}}};
  LoginCC::Instance->role_list = {MakeRole(1, "云若雪", 1, 2)};
  auto show = [&](const char* window) {
    LoginCtrl::Instance->ShowLogin(window);
    g.Advance(1);
  };
  show("RoleSelect");
  g.Press("btnDelete");
  ASSERT_TRUE(g.HasDialog());
  show("ServerList");
  EXPECT_FALSE(g.HasDialog());
  show("RoleCreate");
  ASSERT_TRUE(Feature::IsOpenByDef("RoleInvitation"));
  show("ServerList");
  EXPECT_FALSE(Feature::IsOpenByDef("RoleInvitation"));
}

// An empty list must leave nothing to show, delete or enter. Once there is a role, showing the
// window again has to choose it without a tap.
TEST(Login, WithoutARoleNothingCanBePlayed) {
  Game g(kModules);
  LoginCtrl::Instance->ShowLogin("RoleSelect");
  g.Advance(1);
  const BaseView* view = ViewManager::GetView("RoleSelect");
  EXPECT_FALSE(view->N("labName").IsVisible());
  EXPECT_FALSE(view->N("btnDelete").IsVisible());
  EXPECT_FALSE(view->N("btnEnter").IsEnabled());
  LoginCC::Instance->role_list = {MakeRole(1, "云若雪", 1, 2)};
  // The list was changed behind the open window; its rows are built anew only when it is shown.
  LoginCtrl::Instance->ShowLogin("RoleSelect");
  g.Advance(1);
  EXPECT_EQ(view->N("labName").GetText(), "云若雪");
  EXPECT_TRUE(view->N("btnEnter").IsEnabled());
}

}  // namespace
