// The link to the game server: connects, calls the handlers of received messages, and reports changes of the
// link as events.
#pragma once
#include <deque>
#include <string>
#include <unordered_map>
#include <unordered_set>

#include "core/object.h"
#include "net/protocol.h"

class GameNetManager;

// Reads and handles a message.
using MsgOperate = Fn<void(MsgReader& in)>;

class GameNet : public Object {
  SINGLETON(GameNet)
  static constexpr SecondInstance kSecondInstance = SecondInstance::Refused;

  // Why a link ended, in GAME_SERVER_DISCONNECTED.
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
  // False if no connect is started. `in_connect` first sets whether one is under way: with false an older one
  // is replaced.
  bool AsyncConnectGameServer(double timeout, std::optional<bool> in_connect = {});
  void DisconnectGameServer(const std::string& reason = DISCONNECT_REASON_NORMAL);
  bool IsGameServerConnected() const { return is_game_server_connected_; }
  bool IsGameServerInAsyncConnect() const { return is_game_server_in_asyc_connect_; }
  uint32_t GetGameServerNetId() const { return game_server_net_id_; }

  // False if the message has a handler already, which stays.
  bool RegisterMsgOperate(int msg_type, MsgOperate operate) {
    return msg_operate_table_.try_emplace(msg_type, std::move(operate)).second;
  }
  bool HasMsgOperate(int msg_type) const { return msg_operate_table_.contains(msg_type); }
  void Send(int msg_type, const Body& body);

  // A request to the server, such as by a button. It is open until the server has handled it, whatever the answer: a heartbeat follows each
  // request, and the link keeps the order. Moves, skills, chat and the like don't count as requests.
  //
  //   if (buying_.IsOpen()) return;
  //   buying_.Watch([&] { SendBuy(goods); });
  //
  // A server that leaves these heartbeats unanswered gets no more of them on this link. Then requests are open for a single frame.
  class Request {
   public:
    void Watch(const std::function<void()>& ask);
    bool IsOpen() const;
    static bool AreConfirmed() { return !Instance || Instance->confirms_; }

   private:
    int last_ = 0;  // the number of its last message
  };
  void EndRequests();  // no answers will come any more

  void SetDelayTime(double seconds);  // a measured round trip; counts for 10 seconds
  double GetDelayTime() const { return delay_time_; }

  void Update(double now, double elapsed);

 private:
  struct HeartBeat {
    int asked;  // the last request before it
    double talked;
    bool is_own = false;  // for requests, not for the clock
  };
  void OnAsyncConnected(int result, int handle, uint32_t net_id);
  void OnRecvMsg(int msg_type, uint32_t net_id, std::string_view body);
  void OnDisconnect(uint32_t net_id);
  void OnRecvMainRoleInfo() { is_enter_role_suc_ = true; }
  void EnterBackground();
  void EndLongWaits();
  void SendHeartBeat();
  bool EndHeartBeat();
  void CountAnswer(const HeartBeat& beat, bool is_lost);

  GameNetManager* net_manager_ = nullptr;
  std::unordered_map<int, MsgOperate> msg_operate_table_;
  std::unordered_set<int> unread_;  // types that were logged, as their handlers leave bytes unread
  std::string game_server_host_name_;
  int game_server_host_port_ = 0;
  bool is_game_server_connected_ = false, is_game_server_in_asyc_connect_ = false;
  bool is_enter_role_suc_ = false;  // the main role has arrived
  int game_server_async_handle_ = -1;
  uint32_t game_server_net_id_ = kNoNetId;
  std::string disconnect_reason_ = DISCONNECT_REASON_NORMAL;  // for the next GAME_SERVER_DISCONNECTED
  double last_recv_time_ = 0, show_reconnect_time_ = 0, enter_background_time_ = 0;
  double patience_ = 0;  // seconds left for the first message after a pause; 0: it has come
  double delay_time_ = 10, last_delay_ = 0;  // last_delay_: measured last on this link; 0: never
  int delay_timer_ = 0;
  // Numbers of requests: the last one, the last that a Request waits for, the last that the server has handled.
  int asked_ = 0, awaited_ = 0, dealt_ = 0;
  double talked_ = 0;                  // seconds in total during which messages came
  std::deque<HeartBeat> heart_beats_;  // without an answer so far
  int unanswered_ = 0;                 // heartbeats for requests in a row, also those answered too late
  bool confirms_ = true;               // the server answers such heartbeats
};
