// The local realm: init endpoint, update host and game server on free loopback ports. Tests make one of their
// own and call Update in their loop; the program in main.cpp does the same for ever.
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

  // A file that clients of the next version have, such as "data/config/notice.tbl"; zipped ones are unpacked
  // there.
  void AddFile(const std::string& path, const std::string& content, bool zipped = false);
  // Puts the next version and its init reply on the web.
  void Publish();

  // What players read before they are in the game, as a client keeps it in GLOBAL_CONFIG.
  static Value GetConfig(int game_port);

  // The parts of the init reply, to be changed before Publish.
  Value param_list;
  std::string script = R"({"task": "asset_update", "set": {"force_fetch_version": true}})";
  bool wrong_signature = false;
  int version = 0;

  Web web;
  GameServer game;

 private:
  void ConfirmPayments();
  Value files_ = Value::NewTable();
  size_t received_ = 0;          // payments
  std::vector<Value> unserved_;  // whose role isn't in the game
};
