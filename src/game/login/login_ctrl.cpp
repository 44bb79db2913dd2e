#include "core/agent_adapter.h"
#include "feature.h"
#include "net/messages/system_0.h"

// Brings the player into the game: the channel logs in, then the first server of the list lets the role in.
class LoginCtrl : public BaseController {
  SINGLETON(LoginCtrl)

  void Init() override {
    BaseController::Init();
    Bind(AppEventType::GAME_START_COMPLETE,
         [this] { AgentAdapter::Instance->Login(Tie(ON(ConnectFirstServer))); });
    Bind(LoginEventType::GAME_SERVER_CONNECTED, [](bool succeeded) {
      if (succeeded) CSLoginRoleReq().EncodeAndSend();
    });
    RegisterProtocol([](SCLoginRoleAck& ack) { Log("login role result", ack.result); });
  }

  void ConnectServer(const std::string& ip, int port) {
    Log("connect to game server " + ip + ":" + std::to_string(port));
    GameNet::Instance->SetGameServerInfo(ip, port);
    GameNet::Instance->AsyncConnectGameServer(10);
  }

 private:
  // The init reply may bring a list; without one the configured server counts.
  void ConnectFirstServer() {
    Value list = GLOBAL_CONFIG["param_list"]["server_list"];
    if (!list) list = GLOBAL_CONFIG["server_info"]["server_list"];
    Value server = list[1]["list"][1];
    ConnectServer(server["ip"].Str(), int(server["port"].Int()));
  }
};
