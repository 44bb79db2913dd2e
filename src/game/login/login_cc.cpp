/*
 * Holds the account, the chosen server and the list of roles from the login until a role enters
 * the game. A server is picked from the downloaded list and stored by SetServer; SendLogin then
 * asks for the roles, and OnLogin stores the account id that SendEnterGame needs. Requests tell
 * LoginCtrl to expect an answer, and the handlers of role messages update the state first and
 * report the result to it afterwards. The ports at the end open parts of this to other features.
 */
#include "game/login/login_cc.h"

#include "core/agent_helper.h"
#include "core/game_math.h"
#include "core/http_client.h"
#include "core/json.h"
#include "core/platform_adapter.h"
#include "engine/engine.h"
#include "engine/io/http.h"
#include "engine/io/user_defaults.h"
#include "game/login/login_ctrl.h"
#include "net/messages/system_0.h"

namespace {

constexpr int kMostRemembered = 20;
const char* const kLastServer = "last_server";

template <class F>
void ForEachServer(F call) {
  // Visits all servers of all areas without stopping early, so a search that overwrites its result
  // ends with the last match.
  for (const Value& area : LoginCC::GetServerList())
    for (const Value& server : area["list"]) call(server);
}

Value GetSwitch(const char* name) { return GLOBAL_CONFIG["param_list"]["switch_list"][name]; }

}  // namespace

void LoginCC::RegisterAllProtocols() {
  RegisterProtocol(LoginCmd::kRoles, ON(OnLogin));
  RegisterProtocol(LoginCmd::kRoleCreated, ON(OnCreateRole));
  RegisterProtocol(LoginCmd::kRoleDeleted, ON(OnDeleteRole));
}

// --- servers ---

void LoginCC::UpdateServerList(Fn<void()> done) {
  const std::string url = GLOBAL_CONFIG["param_list"]["server_list_url"].Str();
  // Without an address the present list stays, and the caller goes on at once.
  if (url.empty()) return done();
  HttpClient::Request(url, "", Tie([done](const std::string& body, int64_t size) {
                        const Value list = size > 0 ? ReadJson(body) : Value();
                        // Anything that isn't a list of areas is dropped, and the old list stays
                        // in use.
                        if (list[1]["list"].IsTable())
                          GLOBAL_CONFIG["server_info"].Set("server_list", list);
                        else
                          Log("the server list can't be had");
                        // Called after a failure, too, so that the caller isn't left waiting.
                        done();
                      }));
}

Value LoginCC::GetNewServer() {
  Value youngest;
  ForEachServer([&](const Value& server) {
    // Closed servers are passed over. Of equal opening times the later entry wins: with 100, 200
    // and 200 it is the third.
    if (WhyClosed(server).empty() && server["open_time"].Num() >= youngest["open_time"].Num())
      youngest = server;
  });
  return youngest;
}

Value LoginCC::GetServer(int id) {
  Value found;
  ForEachServer([&](const Value& server) {
    if (server["id"].Int() == id) found = server;
  });
  return found;
}

// After a restart the role must come back to its own server: another client on this device may have stored a different one meanwhile.
Value LoginCC::GetLastServer() {
  const std::string own = GetCache(kLastServer);
  return GetServer(own.empty() ? Engine::Get<UserDefaults>().getInteger(kLastServer)
                               : std::atoi(own.c_str()));
}

// An empty text means that the server is open. Maintenance closes it whatever the time.
std::string LoginCC::WhyClosed(const Value& server) {
  if (LoginApi::ServerFlag(server["flag"].Int()) == LoginApi::ServerFlag::Defend) return L("Login.Defend");
  // The later of two moments counts: opening at 1000 with 300 ahead gives 700, but a pause until
  // 800 moves it to 800.
  const double opens =
      std::max(server["open_time"].Num() - server["ahead_time"].Num(), server["pause_time"].Num());
  if (Engine::Get<Http>().GetTime() >= opens) return "";
  const TimeUtil::Calendar at = TimeUtil::GetCalendar(opens);
  return L("Login.OpensAt", {at.month, at.day, at.hour, at.min});
}

void LoginCC::SetServer(const std::string& ip, int port, const Value& server) {
  now_ip = ip;
  now_port = port;
  // Both ids start out equal; OnLogin replaces the real one with what the server tells.
  now_serverID = now_real_serverID = int(server["id"].Int());
  now_server_name = server["name"].Str();
}

void LoginCC::FollowServer() {
  UpdateServerList(Tie([this] {
    // The address may have changed in the new list. If the id is no longer there, the old address
    // is kept.
    if (const Value server = GetServer(now_serverID))
      SetServer(server["ip"].Str(), int(server["port"].Int()), server);
  }));
}

// --- roles ---

int LoginCC::GetMostRoles() const {
  const int limit = int(GLOBAL_CONFIG["param_list"]["create_role_limit"].Int());
  // The setting can only lower the limit: 2 gives 2, 6 gives 4, and 0 gives 4 as well.
  return limit > 0 ? std::min(limit, LoginCmd::kMostRoles) : LoginCmd::kMostRoles;
}

std::string LoginCC::WhyNoNewRole() const {
  const Value open = GetSwitch("open_CharacterCreation");
  // The limit itself is included: at 50, server 50 takes no new roles and server 51 does.
  const bool is_old_server = now_serverID <= GetSwitch("astrict_server_CreationRole").Int();
  // A switch that isn't set counts as open; only one that is set to false forbids new roles.
  if (!(open.IsNil() || open) || is_old_server) return L("Login.NoNewRoles");
  return int(role_list.size()) < GetMostRoles() ? "" : LoginCtrl::Explain(LoginResult::TooManyRoles);
}

bool LoginCC::NeedsCode() const { return GetSwitch("active_code") && invite_code.empty(); }

void LoginCC::SendLogin() {
  const std::string proof = AgentHelper::GetSessionId();
  // The proof is an optional last field, so it is left out altogether when there is none.
  if (proof.empty())
    SendProto(LoginCmd::kLogIn, account_name, now_serverID);
  else
    SendProto(LoginCmd::kLogIn, account_name, now_serverID, proof);
  LoginCtrl::Instance->ExpectAnswer();
}

void LoginCC::SendCreateRole(const std::string& name, int sex, int prof) {
  SendProto(LoginCmd::kCreateRole, name, sex, prof, invite_code);
  LoginCtrl::Instance->ExpectAnswer();
}

void LoginCC::SendDeleteRole(int64_t role_id) {
  SendProto(LoginCmd::kDeleteRole, role_id);
  LoginCtrl::Instance->ExpectAnswer();
}

void LoginCC::SendEnterGame(int64_t role_id) {
  now_role_id = role_id;
  CSLoginRoleReq request;
  // Known only after a successful OnLogin, which must therefore come before entering.
  request.account_id = account_id_;
  request.role_id = role_id;
  request.EncodeAndSend();
  LoginCtrl::Instance->ExpectAnswer();
}

void LoginCC::Forget(int64_t role_id) {
  std::erase_if(role_list, [=](const RoleInfo& role) { return role.role_id == role_id; });
}

std::string LoginCC::RandomName(int sex) {
  const Value names = Cfg("RandomNameCfg");
  // Lists in the tables count from 1, so the draw runs from 1 to the count inclusive.
  auto any = [&](const char* part) { return names[part][GameMath::Rand(1, int(names[part].Count()))].Str(); };
  return any("family") + any(sex == GameEnum::FEMALE ? "female" : "male");
}

void LoginCC::OnLogin(const LoginCmd::Roles& told) {
  const auto result = told.result.As<LoginResult>();
  // Cleared on failure as well, so that roles of an earlier login don't remain on show.
  role_list.clear();
  if (result == LoginResult::Ok) {
    account_id_ = told.account;
    now_real_serverID = told.server;
    role_list.assign(told.roles.begin(), told.roles.end());
    // Remembered only after a successful login. This copy is shared by the clients on the device,
    // while the cached one below is read first by GetLastServer.
    Engine::Get<UserDefaults>().setInteger(kLastServer, now_serverID);
    SetCache(kLastServer, std::to_string(now_serverID));
  }
  LoginCtrl::Instance->OnRoleList(result);
}

void LoginCC::OnCreateRole(const LoginCmd::Created& created) {
  const auto result = created.result.As<LoginResult>();
  if (result == LoginResult::Ok) role_list.insert(role_list.begin(), created.role);
  LoginCtrl::Instance->OnRoleCreated(result);
}

void LoginCC::OnDeleteRole(int code, int64_t role_id) {
  const auto result = LoginResult(code);
  // A role that the server doesn't know is as good as deleted, so it leaves the list, too.
  if (result == LoginResult::Ok || result == LoginResult::NoRole) Forget(role_id);
  LoginCtrl::Instance->OnRoleDeleted(result);
}

// --- the developers' list ---

void LoginCC::SaveWinLoginedRole(const State& server, int sex, int prof, const std::string& name, int level) {
  const char* const kKey = "win_logined_roles";
  // The newest entry goes first. Older ones follow until there are 20, so a new role added to a
  // full list pushes out the last.
  Value roles = Value::List({{{"server_id", server.now_serverID},
                              {"server_name", server.now_server_name},
                              {"ip", server.now_ip},
                              {"port", server.now_port},
                              {"sex", sex},
                              {"prof", prof},
                              {"name", name},
                              {"level", level}}});
  for (const Value& role : PlatformAdapter::GetShareValueByKey(kKey))
    if (roles.Count() < kMostRemembered &&
        !(role["name"].Str() == name && role["server_id"].Int() == server.now_serverID))
      roles.Push(role);
  PlatformAdapter::SaveShareValue(kKey, roles);
}

PROVIDE(LoginApi::GetState, LoginCC::GetState);
PROVIDE(LoginApi::GetNewServer, LoginCC::GetNewServer);
PROVIDE(LoginApi::GetLastServer, LoginCC::GetLastServer);
PROVIDE(LoginApi::SaveWinLoginedRole, LoginCC::SaveWinLoginedRole);
