// The link to the game server: connects, hands received messages to whoever registered for them, and reports
// what becomes of the link as events.
#pragma once
#include <deque>
#include <string>
#include <unordered_map>
#include <unordered_set>

#include "core/object.h"
#include "net/protocol.h"

class GameNetManager;

// Reads the message, and does what it says.
using MsgOperate = Fn<void(MsgReader& in)>;

class GameNet : public Object {
  SINGLETON(GameNet)
  static constexpr SecondInstance kSecondInstance = SecondInstance::Refused;

  // Why a link ended; GAME_SERVER_DISCONNECTED carries it.
  static constexpr const char* DISCONNECT_REASON_SILENT_LOGIN = "silent_login";
  static constexpr const char* DISCONNECT_REASON_MULTI_LOGIN = "multi_login";
  static constexpr const char* DISCONNECT_REASON_BE_DEL = "be_delete";
  static constexpr const char* DISCONNECT_REASON_NORMAL = "normal";
  static constexpr const char* DISCONNECT_REASON_CROSSLOGIN = "crosslogin";
  static constexpr const char* DISCONNECT_REASON_KICKOUT = "kickout";
  static constexpr uint32_t kNoNetId = 0xFFFFFFFF;

  void Init() override;
  void Delete() override;

  void SetGameServerInfo(const std::string& host, int port);
  std::string GetGameServerAddress() const {
    return game_server_host_name_ + ":" + std::to_string(game_server_host_port_);
  }
  // False when it isn't started. `in_connect` says first whether a connect counts as under way: false lets
  // this one take the place of an older one.
  bool AsyncConnectGameServer(double timeout, std::optional<bool> in_connect = {});
  void DisconnectGameServer(const std::string& reason = DISCONNECT_REASON_NORMAL);
  bool IsGameServerConnected() const { return is_game_server_connected_; }
  bool IsGameServerInAsyncConnect() const { return is_game_server_in_asyc_connect_; }
  uint32_t GetGameServerNetId() const { return game_server_net_id_; }

  // False: somebody gets these messages already, and goes on to.
  bool RegisterMsgOperate(int msg_type, MsgOperate operate) {
    return msg_operate_table_.try_emplace(msg_type, std::move(operate)).second;
  }
  bool HasMsgOperate(int msg_type) const { return msg_operate_table_.contains(msg_type); }
  void Send(int msg_type, const Body& body);

  // What was asked of the server, by a press of a button for example. It is open until the server has dealt with it, whatever it
  // answers: a heartbeat goes right behind, and the link keeps the order. Steps, blows and chat ask nothing.
  //
  //   if (buying_.IsOpen()) return;
  //   buying_.Watch([&] { SendBuy(goods); });
  class Request {
   public:
    void Watch(const std::function<void()>& ask);
    bool IsOpen() const;

   private:
    int last_ = 0;  // the number of its last message
  };
  void EndRequests();  // nobody answers them any more

  void SetDelayTime(double seconds);  // a measured round trip; counts for 10 seconds
  double GetDelayTime() const { return delay_time_; }

  void Update(double now, double elapsed);

 private:
  void OnAsyncConnected(int result, int handle, uint32_t net_id);
  void OnRecvMsg(int msg_type, uint32_t net_id, std::string_view body);
  void OnDisconnect(uint32_t net_id);
  void OnRecvMainRoleInfo() { is_enter_role_suc_ = true; }
  void EnterBackground();
  void EndLongWaits();
  void SendHeartBeat();
  bool EndHeartBeat();

  GameNetManager* net_manager_ = nullptr;
  std::unordered_map<int, MsgOperate> msg_operate_table_;
  std::unordered_set<int> unread_;  // types whose handler leaves something, which is said once
  std::string game_server_host_name_;
  int game_server_host_port_ = 0;
  bool is_game_server_connected_ = false, is_game_server_in_asyc_connect_ = false;
  bool is_enter_role_suc_ = false;  // the main role has arrived
  int game_server_async_handle_ = -1;
  uint32_t game_server_net_id_ = kNoNetId;
  std::string disconnect_reason_ = DISCONNECT_REASON_NORMAL;  // what the next report says
  double last_recv_time_ = 0, show_reconnect_time_ = 0, enter_background_time_ = 0;
  double delay_time_ = 10;
  int delay_timer_ = 0;
  // Requests are numbered: the last one, the last that a Request waits for, the last that the server has dealt with.
  int asked_ = 0, awaited_ = 0, dealt_ = 0;
  double talked_ = 0;  // so many seconds the server has gone on talking
  struct HeartBeat {
    int asked;  // the last request before it
    double talked;
    bool is_own = false;  // not the clock's
  };
  std::deque<HeartBeat> heart_beats_;  // on their way
};
