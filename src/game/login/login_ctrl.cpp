/*
 * Takes the client from its start into the game and back in after a lost link, either by the
 * player's choices or by itself. Control moves by callbacks: OnAgentLogin, GoOn, OnConnected,
 * OnRoleList, EnterGame and OnMainRole follow each other, and a failure leads to a window, a pause
 * with another try, or Reconnect. The process caches carry the intention over a restart, while
 * IS_CHANGING_SERVER and AUTO_ENTER steer within one run. The waits share timer_, so a new one
 * replaces the last. Once has_entered_ is set, a new link leads to a restart and not to a second
 * login, except while the role changes servers.
 */
#include "game/login/login_ctrl.h"

#include "boot/api.h"
#include "core/agent_adapter.h"
#include "core/game_math.h"
#include "game/clientcmd/api.h"
#include "game/misc/api.h"
#include "game/perload/api.h"
#include "game/scene/api.h"
#include "ui/common/reports.h"
#include "ui/media/audio_manager.h"
#include "ui/notice/sys_msg_ctrl.h"

MODULE(LoginCtrl);

namespace {

constexpr double kTimeout = 10, kPause = 2;  // seconds, for a connect or an answer, and between two connects
// ShowLogin and FinishLoading close windows by this list, so a login window that is missing here
// would stay open.
const char* const kWindows[] = {"AgentLogin", "ServerList",     "RoleSelect",
                                "RoleCreate", "RoleInvitation", "CrossLoading"};

bool Is(const char* cache) { return GetCache(cache) == "true"; }
// Writes the three flags together, so that none is left over from an earlier way: (true, false)
// goes back into the game, (false, true) stops at the roles, and (false, false) starts at the
// login.
void Remember(bool reconnects, bool selects_role) {
  SetCache("QUICK_RECONNECT", reconnects ? "true" : "false");
  SetCache("IS_RECONNECT_ING", reconnects ? "true" : "false");
  SetCache("IS_RESELECTROLE", selects_role ? "true" : "false");
}

// Seconds between two connects to a server that may be closed for hours. Its players should not all come in the moment when it opens.
double GetLongPause() { return GameMath::Rand(50, 150) / 10.; }

// ShowLogin calls this just if the window isn't open yet, so showing it again with an error text
// doesn't count as another visit.
void Report(std::string_view window) {
  if (window == "ServerList") AgentAdapter::Instance->ReportServerList();
  if (window == "RoleCreate") AgentAdapter::Instance->ReportEnterCreate();
}

// Enters the game without asking the player.
bool IsAutomatic() { return IS_CHANGING_SERVER || Is("IS_RECONNECT_ING") || AUTO_ENTER; }

}  // namespace

void LoginCtrl::Init() {
  BaseController::Init();
  cc_ = New<LoginCC>();
  Bind(AppEventType::GAME_START_COMPLETE, ON(OnGameStart));
  Bind(LoginEventType::GAME_SERVER_CONNECTED, ON(OnConnected));
  Bind(LoginEventType::GAME_SERVER_DISCONNECTED, ON(OnDisconnectGameServer));
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, ON(OnMainRole));
  Bind(SceneEventType::SCENE_CHANGE_COMPLETE, ON(OnSceneChanged));
  Bind(RenderUnit::EventResize, [this] { RenderUnit::Cover(ground_); });
  RegisterProtocol(ON(OnLoginRoleAck));
  RegisterProtocol(ON(OnDisconnectNotice));
  RegisterProtocol(ON(OnTransmit));
  RegisterProtocol(ON(OnCrossServerState));
}

// The ground is no view of its own and doesn't close with the windows, so it has to be removed
// here.
void LoginCtrl::Delete() {
  ground_.Remove();
  BaseController::Delete();
}

// --- to the server ---

void LoginCtrl::OnGameStart() {
  // The package's list has only a server for developing, which would be chosen before the operator's list is there.
  if (!GLOBAL_CONFIG["param_list"]["server_list_url"].Str().empty())
    GLOBAL_CONFIG["server_info"].Set("server_list", {});
  AgentAdapter::Instance->Login(Tie(ON(OnAgentLogin)));
}

// The flags of a restart count only together with NOW_PORT: without a port there is no server to
// return to, and the login starts from the beginning unless AUTO_ENTER is set.
void LoginCtrl::OnAgentLogin() {
  if (HasChannelAccount()) SetCache("ACCOUNT_NAME", AgentAdapter::Instance->GetOpenId());
  // GoOn stops at an empty account name, so an automatic login needs some name to get further.
  if (AUTO_ENTER && GetCache("ACCOUNT_NAME").empty()) SetCache("ACCOUNT_NAME", "guest");
  cc_->account_name = GetCache("ACCOUNT_NAME");
  const bool has_server = !GetCache("NOW_PORT").empty();
  if (has_server && Is("IS_RECONNECT_ING")) return Reconnect();  // the loader may have closed the overlay
  if ((has_server && Is("IS_RESELECTROLE")) || AUTO_ENTER) return GoOn();
  ShowLogin("AgentLogin");
}

// Serves the first try and the repeated ones. After the role was in the game the address in cc_ is
// enough, and the list isn't loaded again.
void LoginCtrl::GoOn() {
  if (has_entered_) return Connect(cc_->now_ip, cc_->now_port);
  if (cc_->account_name.empty()) return;  // a channel still asks for it, and then calls OnAgentLogin
  cc_->UpdateServerList(Tie([this] {
    if (has_entered_) return;  // by another try, whose list came first
    Value server = cc_->GetLastServer();
    // Going on to GetNewServer here could take a returning player to a server where he has no
    // role.
    if (!server && Is("IS_RECONNECT_ING")) return TryAgain();  // the list couldn't be loaded
    if (!server) server = cc_->GetNewServer();
    if (!server) return ShowLogin("ServerList");
    const std::string why = Is("IS_RECONNECT_ING") ? LoginCC::WhyClosed(server) : "";
    if (!why.empty()) return WaitUntilOpen(why);  // it may already run, for tests of the operator
    ConnectServer(server["ip"].Str(), int(server["port"].Int()), server);
  }));
}

// The old link ends with the silent reason, which OnDisconnectGameServer ignores; with another one
// the change would look like a loss. NOW_PORT is what tells OnAgentLogin after a restart that a
// server was chosen.
void LoginCtrl::ConnectServer(const std::string& ip, int port, const Value& server) {
  GameNet::Instance->DisconnectGameServer(GameNet::DISCONNECT_REASON_SILENT_LOGIN);
  cc_->SetServer(ip, port, server);
  SetCache("NOW_PORT", std::to_string(port));
  Connect(ip, port);
}

// The result arrives in OnConnected through the event. If the attempt can't even start,
// OnConnected is called directly, so that both failures take the same way.
void LoginCtrl::Connect(const std::string& ip, int port) {
  Log("connect to game server " + ip + ":" + std::to_string(port));
  GameNet::Instance->SetGameServerInfo(ip, port);
  if (!GameNet::Instance->AsyncConnectGameServer(kTimeout, false)) OnConnected(false);
}

// Cancelling first keeps at most one wait alive: a request that expects its answer also ends a
// pending try, and the other way round.
void LoginCtrl::After(double seconds, std::function<void()> then) {
  CancelQuest(timer_);
  timer_ = AddDelayTimer(std::move(then), seconds);
}
// While the player is being asked, the tries go on, but with about 5 to 15 seconds between them
// and not 2. The address is looked up again just for a role that was in the game, because GoOn
// otherwise loads the list itself.
void LoginCtrl::TryAgain() {
  const bool is_asking = alert_ && alert_->IsOpen();
  if (is_asking && has_entered_) cc_->FollowServer();
  After(is_asking ? GetLongPause() : kPause, ON(GoOn));
}
void LoginCtrl::WaitUntilOpen(const std::string& why) {
  Tell(why);
  After(GetLongPause(), ON(GoOn));
}
// Nothing matches the answer to its request. The wait ends because the handlers of the answers
// reach ShowLogin, EnterGame, WaitUntilOpen or StopReconnecting, which cancel or replace the
// timer; a handler that does none of this would end in OnLost after 10 seconds.
void LoginCtrl::ExpectAnswer() {
  After(kTimeout, [this] { OnLost("Login.NoAnswer"); });
}

void LoginCtrl::OnConnected(bool succeeded) {
  is_linked_ = succeeded;
  // OnTransmit keeps the target in next_ip_ and next_port_, not in cc_, so Reconnect leads back to
  // the server from before the change.
  if (IS_CHANGING_SERVER && !succeeded) return Reconnect();
  if (has_entered_ && !IS_CHANGING_SERVER)  // restarts, so that no old state is left
    return succeeded ? ReStart() : TryAgain();
  if (succeeded) return cc_->SendLogin();
  if (IsAutomatic()) return TryAgain();
  ShowLogin("ServerList");
  Tell(L("Login.ConnectFail"));
}

// --- to the role ---

void LoginCtrl::OnRoleList(LoginResult result) {
  const std::vector<RoleInfo>& roles = cc_->role_list;
  const bool opens_later = result == LoginResult::ServerFull || result == LoginResult::ServerClosed;
  // A full or closed server is a passing state, so a reconnect keeps waiting for it. A player who
  // logs in by hand gets the server list and the reason instead.
  if (opens_later && Is("IS_RECONNECT_ING")) return WaitUntilOpen(Explain(result));
  if (result == LoginResult::Refused) return AskPlayer("AgentLogin", result);
  if (result != LoginResult::Ok) return AskPlayer("ServerList", result);
  if (!IsAutomatic()) return ShowLogin(roles.empty() ? "RoleCreate" : "RoleSelect");
  // The role that was playing is the one to go on with, whatever order the new server's list has.
  if (IS_CHANGING_SERVER) return EnterGame(cc_->now_role_id);
  if (!roles.empty()) return EnterGame(roles[0].role_id);
  // A reconnect that finds no role, as after its deletion, mustn't make one unasked. Just
  // AUTO_ENTER goes on to create a role with a random name.
  if (!AUTO_ENTER) return AskPlayer("RoleCreate", LoginResult::NoRole);
  cc_->SendCreateRole(LoginCC::RandomName(GameEnum::MALE), GameEnum::MALE, GameEnum::ROLE_PROF_1);
}

// Ends an automatic login: the player has to choose.
void LoginCtrl::AskPlayer(const char* window, LoginResult why) {
  if (IS_CHANGING_SERVER) return Reconnect();
  // Clears IS_RECONNECT_ING, and ShowLogin then clears AUTO_ENTER. If one of them stayed, the next
  // role list would again skip the player's choice.
  StopReconnecting();
  ShowLogin(window);
  Tell(Explain(why));
}

void LoginCtrl::OnRoleCreated(LoginResult result) {
  if (result == LoginResult::CodeWrong) cc_->invite_code.clear();
  if (result != LoginResult::Ok) return AskPlayer("RoleCreate", result);
  // With Ok the new role must already stand at the head of role_list; front() on an empty list is
  // undefined.
  const RoleInfo& role = cc_->role_list.front();
  AgentAdapter::Instance->ReportOnCreateRole(role.role_id);
  EnterGame(role.role_id);
}

void LoginCtrl::OnRoleDeleted(LoginResult result) {
  if (result != LoginResult::Ok) Tell(Explain(result));
  ShowLogin(cc_->role_list.empty() ? "RoleCreate" : "RoleSelect");
}

// The timer is cancelled first, since preloading may take longer than the 10 seconds allowed for
// an answer. The request leaves when the progress reaches 100 percent.
void LoginCtrl::EnterGame(int64_t role_id) {
  CancelQuest(timer_);
  if (!IsAutomatic()) ShowLogin("CrossLoading");
  Perload::Start(Tie([=, this](double percent) {
    if (percent >= 100) cc_->SendEnterGame(role_id);
  }));
}

void LoginCtrl::OnLoginRoleAck(SCLoginRoleAck& msg) {
  const auto result = msg.result.As<LoginResult>();
  if (result == LoginResult::Ok) return;
  // The role is forgotten before the window is chosen: if it was the only one, the list is now
  // empty and RoleCreate opens, not a RoleSelect without roles.
  if (result == LoginResult::NoRole) cc_->Forget(cc_->now_role_id);
  AskPlayer(cc_->role_list.empty() ? "RoleCreate" : "RoleSelect", result);
}

void LoginCtrl::OnMainRole() {
  has_entered_ = true;
  // Has to be cleared before FinishLoading, which does nothing while a change of server is under
  // way.
  IS_CHANGING_SERVER = false;
  StopReconnecting();
  FinishLoading();
}

void LoginCtrl::OnSceneChanged() {
  is_scene_there_ = true;
  FinishLoading();
}

// Role and scene may arrive in either order. Both handlers call this, and the later one gets past
// the first check.
void LoginCtrl::FinishLoading() {
  if (!has_entered_ || IS_CHANGING_SERVER || !is_scene_there_) return;
  ground_.Remove();
  for (const char* window : kWindows) CloseViewByDef(window);
  // The exchange returns false the first time and true afterwards. A later change of server thus
  // still clears its ground and windows, but doesn't announce the end of loading again.
  if (std::exchange(is_loaded_, true)) return;
  Fire(SceneEventType::SCENE_LOADING_STATE_QUIT);
  Fire(LoginEventType::LOADING_COMPLETED);
}

// --- to another server, with the role ---

void LoginCtrl::OnTransmit(SCTransmitBegin& msg) {
  // The flag and the address must be set before the disconnect below, whose handler connects to
  // next_ip_. OnConnected then needs the flag to send a login rather than restart the client.
  IS_CHANGING_SERVER = true;
  // Otherwise the old scene would count, and the ground would go as soon as the role arrives.
  is_scene_there_ = false;
  next_ip_ = msg.ip_str;
  next_port_ = msg.port;
  ShowGround(ResPath::GetLoadingBgPath());
  OpenViewByDef("CrossLoading");
  GameNet::Instance->DisconnectGameServer(GameNet::DISCONNECT_REASON_CROSSLOGIN);
}

void LoginCtrl::OnCrossServerState(SCCrossServerState& msg) {
  IS_ON_CROSSSERVER = msg.state != 0;
  CheckCondType("IsOnCrossserver", true);
  CommonCtrl::Instance->UpdateCrossServerTime();
}

// --- the link has ended ---

void LoginCtrl::OnDisconnectNotice(SCDisconnectServerNotice& msg) {
  // The client closes the link itself, with a reason that says whether to come back. A value
  // without a case becomes the normal reason, which leads to a reconnect.
  auto reason = [&] {
    switch (msg.reason.As<LinkEnd>()) {
      case LinkEnd::MultiLogin: return GameNet::DISCONNECT_REASON_MULTI_LOGIN;
      case LinkEnd::BeDeleted: return GameNet::DISCONNECT_REASON_BE_DEL;
      case LinkEnd::KickOut: return GameNet::DISCONNECT_REASON_KICKOUT;
      default: return GameNet::DISCONNECT_REASON_NORMAL;
    }
  };
  GameNet::Instance->DisconnectGameServer(reason());
}

void LoginCtrl::OnDisconnectGameServer(const std::string& reason, bool gave_up) {
  // The exchange lets a loss count once: a second report, or one without a link before it, finds
  // false and does nothing for the normal reason.
  const bool was_linked = std::exchange(is_linked_, false);
  if (reason == GameNet::DISCONNECT_REASON_SILENT_LOGIN) return;  // by the client itself
  if (reason == GameNet::DISCONNECT_REASON_CROSSLOGIN) return Connect(next_ip_, next_port_);
  if (reason == GameNet::DISCONNECT_REASON_NORMAL && !gave_up)
    return was_linked ? OnLost("Login.Lost") : void();
  const std::string text = L("Login.Ended." + reason);
  // The player may reconnect now or go back to the login, and meanwhile the search continues. The
  // silent disconnect ends what is still under way without coming back into this method.
  if (gave_up) {
    if (!has_entered_) ShowGround(ResPath::GetLoginBg("login_bg"));
    GameNet::Instance->DisconnectGameServer(GameNet::DISCONNECT_REASON_SILENT_LOGIN);
    ShowCommon(alert_, text, ON(Reconnect), {}, L("Login.ReConnect"), L("Login.ReLogin"),
               [] { ReturnToLogin(false); });
    Remember(true, false);  // maybe nobody is there to answer
    TryAgain();
  } else {
    // The server ended the link on purpose, so nothing may reconnect: two clients with the same
    // role would throw each other out in turn. This also drops alert_, so it must come before the
    // new message is shown.
    StopReconnecting();
    const bool is_deleted = reason == GameNet::DISCONNECT_REASON_BE_DEL;
    ShowJustSure(alert_, text, [=] { is_deleted ? ReturnToRole() : ReturnToLogin(true); });
  }
}

// After a missing answer the link may still stand, so it is closed here before another try. For a
// role in the game Reconnect does that.
void LoginCtrl::OnLost(const char* text) {
  GlobalFunc::ErrorDisConnect(GameNet::DISCONNECT_REASON_NORMAL);
  if (has_entered_) return Reconnect();
  GameNet::Instance->DisconnectGameServer(GameNet::DISCONNECT_REASON_SILENT_LOGIN);
  if (IsAutomatic()) return TryAgain();
  ShowLogin("ServerList");
  Tell(L(text));
}

// Looks for the server behind the reconnect overlay. Once it is there, the client restarts and enters the
// game by itself.
void LoginCtrl::Reconnect() {
  // Cleared first, so that a successful connect restarts the client. IS_RECONNECT_ING must be
  // written before GoOn, which reads it.
  IS_CHANGING_SERVER = false;
  Remember(true, false);
  CancelQuest(timer_);
  GameNet::Instance->DisconnectGameServer(GameNet::DISCONNECT_REASON_SILENT_LOGIN);
  CloseViewByDef("CrossLoading");
  MainLoaderApi::OpenReconnectView();
  GoOn();
}

// The role is in the game, or the player has to choose.
void LoginCtrl::StopReconnecting() {
  Remember(false, false);
  CancelQuest(timer_);
  MainLoaderApi::CloseReconnectView();
  alert_ = nullptr;
}

// NOW_PORT stays as it is, so after the restart OnAgentLogin goes on to the server, whose role
// list then waits for the player.
void LoginCtrl::ReturnToRole() {
  Remember(false, true);
  ReStart();
}

void LoginCtrl::ReturnToLogin(bool log_out) {
  Remember(false, false);
  // Without a port OnAgentLogin doesn't go back to the server by itself.
  SetCache("NOW_PORT", "");
  if (log_out) AgentAdapter::Instance->OnClickBackLogin();
  ReStart();
}

// --- windows ---

void LoginCtrl::Tell(const std::string& text) { SysMsgCtrl::Instance->ErrorRemind(text, true); }

// A ground that already stands keeps its picture. It takes the touches, so that they don't reach
// what lies behind it, and its order is one below the login windows.
void LoginCtrl::ShowGround(const std::string& picture) {
  if (ground_) return;
  const float w = GlobalData::screen_w, h = GlobalData::screen_h;
  ground_ =
      RenderUnit::Instance->AddUi(XUI::CreateLayout(w / 2, h / 2, w, h), COMMON_CONSTS::ZORDER_LOGIN - 1);
  ground_.SetTouchEnabled(true);
  ground_.Add(XUI::CreateImageViewScale9(w / 2, h / 2, w, h, picture));
}

bool LoginCtrl::HasChannelAccount() { return !AgentAdapter::Instance->GetOpenId().empty(); }

void LoginCtrl::ChangeAccount() { HasChannelAccount() ? ReturnToLogin(true) : ShowLogin("AgentLogin"); }

void LoginCtrl::ShowLogin(const char* window) {
  if (HasChannelAccount() && window == std::string_view("AgentLogin")) window = "ServerList";
  // As a string_view the name is compared by its text; two pointers to equal text could differ.
  const std::string_view name = window;
  AUTO_ENTER = false;
  CancelQuest(timer_);
  if (name == "AgentLogin" || name == "ServerList")
    GameNet::Instance->DisconnectGameServer(GameNet::DISCONNECT_REASON_SILENT_LOGIN);
  ShowGround(ResPath::GetLoginBg("login_bg"));
  AudioManager::Instance->PlayMusic(ResPath::GetAudioBgResPath(AudioBg::LoginView));
  for (const char* other : kWindows)
    if (name != other) CloseViewByDef(other);
  if (!IsOpenByDef(window)) Report(window);
  OpenViewByDef(window);
}

PROVIDE(LoginApi::ConnectServer, LoginCtrl::ConnectServer);
PROVIDE(Misc2::ReturnToRole, LoginCtrl::ReturnToRole);
PROVIDE(Misc2::ReturnToLogin, LoginCtrl::ReturnToLogin);

// Restarts the client and enters the game again, as after a lost link.
static void ComeBack() {
  for (const auto& [cache, on] : {std::pair{"IS_RECONNECT_ING", true},
                                  {"QUICK_RECONNECT", false},
                                  {"IS_RESELECTROLE", false},
                                  {"IS_RS", true}})
    SetCache(cache, on ? "true" : "false");
  LoginCtrl::Instance->OnDisconnectGameServer(GameNet::DISCONNECT_REASON_NORMAL, false);
  ReStart();
}

static const DevWords keys{DevWords::Keys,
                           {{"rs", "starts the client again and comes back into the game", &ComeBack}}};
static const DevWords words{DevWords::At,
                            {{"@defend", "a server that closes sends its players back, or not", [] {
                                // The reference makes the flip change the flag in LoginCC and not
                                // a copy.
                                bool& on = LoginCC::Instance->defendAutoKit;
                                on = !on;
                              }}}};
