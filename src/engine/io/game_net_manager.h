// The links to game servers. This base has no network: every connect is refused.
#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

class GameNetManager {
 public:
  virtual ~GameNetManager() = default;

  // Called between frames, never inside a call of this class. A body is good during the call only.
  using RecvHandler = std::function<void(int msg_type, uint32_t net_id, std::string_view body)>;
  using ConnectHandler = std::function<void(int result, int handle, uint32_t net_id)>;  // 1: the link is up
  using DisconnectHandler = std::function<void(uint32_t net_id)>;                       // whoever closed it
  virtual void setRecvHandler(RecvHandler handler) {}
  virtual void setConnectHandler(ConnectHandler handler) {}
  virtual void setDisconnectHandler(DisconnectHandler handler) {}

  // Answers a handle, or -1.
  virtual int connectAsyn(const std::string& host, int port, int timeout_ms) { return -1; }
  virtual void disconnect(uint32_t net_id) {}
  virtual void send(uint32_t net_id, int msg_type, std::string_view body) {}
};
