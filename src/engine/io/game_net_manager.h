// Links to game servers. Sockets are read and written once a frame, on the script thread; in between the
// system buffers the data.
#pragma once
#include <cstdint>
#include <functional>
#include <list>
#include <string>
#include <string_view>

class GameNetManager {
 public:
  GameNetManager();
  virtual ~GameNetManager();

  // Called between frames, never inside a call of this class. `body` is only valid during the call.
  using RecvHandler = std::function<void(int msg_type, uint32_t net_id, std::string_view body)>;
  using ConnectHandler = std::function<void(int result, int handle, uint32_t net_id)>;  // 1: the link is up
  using DisconnectHandler = std::function<void(uint32_t net_id)>;  // closed by either side
  virtual void setRecvHandler(RecvHandler handler) { on_recv_ = std::move(handler); }
  virtual void setConnectHandler(ConnectHandler handler) { on_connect_ = std::move(handler); }
  virtual void setDisconnectHandler(DisconnectHandler handler) { on_disconnect_ = std::move(handler); }

  // Returns a handle, or -1 for an invalid address.
  virtual int connectAsyn(const std::string& host, int port, int timeout_ms);
  virtual void disconnect(uint32_t net_id);
  virtual void send(uint32_t net_id, int msg_type, std::string_view body);

 private:
  struct Link;
  Link* Find(uint32_t net_id);
  void UpdateNextFrame();
  void Update();
  void FinishConnects();
  void Receive(Link& link);

  RecvHandler on_recv_;
  ConnectHandler on_connect_;
  DisconnectHandler on_disconnect_;
  void* multi_ = nullptr;  // libcurl's handle for connecting
  std::list<Link> links_;
  int last_handle_ = 0;
  bool update_posted_ = false;
};
