// The way into the game and back out of it: account, server and role, and the end of the link.
//
// A restart of the client finds its way by the process caches: with IS_RECONNECT_ING it goes back into the
// game by itself, with QUICK_RECONNECT too there is nothing to see but the reconnect overlay, and with
// IS_RESELECTROLE it goes as far as the choice of a role.
#pragma once
#include "game/login/login_cc.h"
#include "net/messages/system_0.h"

class LoginCtrl : public BaseController {
  SINGLETON(LoginCtrl)
  void Init() override;
  void Delete() override;

  void ConnectServer(const std::string& ip, int port, const Value& server);
  void ExpectAnswer();  // a request is on its way
  void EnterGame(int64_t role_id);
  // One of the login's windows, in place of the others. Before the choice of a server there is no link.
  void ShowLogin(const char* window);
  void ChangeAccount();
  static void Tell(const std::string& text);  // also before there is a role
  static void ReturnToRole();
  static void ReturnToLogin(bool log_out);  // `log_out`: of the channel, too

  // `gave_up`: the reconnect overlay has waited long enough.
  void OnDisconnectGameServer(const std::string& reason, bool gave_up);

  // --- answers of the server ---
  void OnRoleList(LoginResult result);
  void OnRoleCreated(LoginResult result);
  void OnRoleDeleted(LoginResult result);
  static std::string Explain(LoginResult result) { return L("Login.Results." + std::to_string(int(result))); }

 private:
  void OnGameStart();
  void OnAgentLogin();
  void GoOn();  // to the server where the player was
  void Connect(const std::string& ip, int port);
  void TryAgain();  // after a pause
  void WaitUntilOpen(const std::string& why);
  void After(double seconds, std::function<void()> then);
  void OnConnected(bool succeeded);
  void OnLoginRoleAck(SCLoginRoleAck& msg);
  void OnMainRole();
  void OnSceneChanged();
  void FinishLoading();
  void AskPlayer(const char* window, LoginResult why);
  void OnTransmit(SCTransmitBegin& msg);
  void OnCrossServerState(SCCrossServerState& msg);
  void OnDisconnectNotice(SCDisconnectServerNotice& msg);
  void OnLost(const char* text);  // `text`: for players who aren't in the game yet
  void Reconnect();
  void StopReconnecting();
  void ShowGround(const std::string& picture);
  static bool HasChannelAccount();  // else the player names his account in AgentLogin

  Own<LoginCC> cc_;
  Node ground_;  // behind the windows, until there is a scene
  std::string next_ip_;
  int next_port_ = 0;  // where the server sends the role
  int timer_ = 0;      // until the next try, or until an answer is overdue
  Own<Alert> alert_;
  bool is_linked_ = false, has_entered_ = false, is_scene_there_ = false, is_loaded_ = false;
};
