// Stands in for the socket: a test plays the server.
#pragma once
#include "engine/engine.h"
#include "engine/io/game_net_manager.h"
#include "net/protocol.h"

// The handlers that the client sets are kept, and a test calls them through Connected, Recv and
// Disconnected. What the client does is only noted down, for the test to look at.
struct FakeNet : GameNetManager {
  // Takes the place of the real one; call it before the first use.
  static FakeNet& Provide() {
    auto fake = std::make_unique<FakeNet>();
    // Taken before the move, which leaves the pointer empty; the engine owns the object then.
    FakeNet& net = *fake;
    Engine::Provide<GameNetManager>(std::move(fake));
    return net;
  }

  void Connected(int result = 1, int of = 0) {
    // Without a handle it answers the latest attempt. Only a success gets a new id, the first 101;
    // a failure gets -1.
    on_connect(result, of ? of : handle, result == 1 ? ++net_id : -1);
  }
  void Recv(int sys_id, int cmd_id, const Body& body = {}) {
    on_recv(MsgType(sys_id, cmd_id), net_id, body.Bytes());
  }
  void Recv(const BaseProtocolStruct& msg) { Recv(msg.sys_id, msg.cmd_id, msg.Encode()); }
  void Disconnected(uint32_t id) { on_disconnect(id); }

  void setRecvHandler(RecvHandler handler) override { on_recv = handler; }
  void setConnectHandler(ConnectHandler handler) override { on_connect = handler; }
  void setDisconnectHandler(DisconnectHandler handler) override { on_disconnect = handler; }
  int connectAsyn(const std::string& host, int port, int timeout_ms) override {
    // Noted even if the attempt is refused.
    address = host + ":" + std::to_string(port);
    return refuse ? -1 : ++handle;
  }
  // Doesn't call the handler: a test that wants the client to hear of it calls Disconnected.
  void disconnect(uint32_t id) override { closed.push_back(id); }
  void send(uint32_t, int msg_type, std::string_view body) override { sent.emplace_back(msg_type, body); }

  RecvHandler on_recv;
  ConnectHandler on_connect;
  DisconnectHandler on_disconnect;
  bool refuse = false;
  int handle = 0;
  uint32_t net_id = 100;
  std::string address;
  std::vector<uint32_t> closed;
  std::vector<std::pair<int, std::string>> sent;
};
