// The local realm: init endpoint, update host and game server on free loopback ports. Tests create their own
// and call Update in a loop, as main.cpp does.
#pragma once
#include "core/value.h"
#include "realm/game_server.h"
#include "realm/web.h"

class Realm {
 public:
  explicit Realm(int web_port = 0);

  static constexpr const char* kInit = "qel/login.php";
  std::string InitUrl() const { return web.Url(kInit); }
  void Update(int wait_ms = 0);

  // Adds a file to the next version, such as "data/config/notice.tbl"; the client unpacks `zipped` ones.
  void AddFile(const std::string& path, const std::string& content, bool zipped = false);
  void RemoveFile(const std::string& path) { files_.Set(path, {}); }
  // Publishes the next version and its init reply.
  void Publish();

  // Notice and server list, as in the client's GLOBAL_CONFIG.
  static Value GetConfig(int game_port);

  // Parts of the init reply; change them before Publish.
  Value param_list;
  std::string script = R"({"task": "asset_update", "set": {"force_fetch_version": true}})";
  bool wrong_signature = false;
  int version = 0;

  Web web;
  GameServer game;

 private:
  void ConfirmPayments();
  Value files_ = Value::NewTable();
  size_t received_ = 0;          // payments read so far
  std::vector<Value> unserved_;  // payments for offline roles
};
