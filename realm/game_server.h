// The game server: accepts clients and passes their messages to the features' Answers, on the thread that
// calls Update.
#pragma once
#include <list>
#include <string>

#include "engine/io/wire.h"
#include "realm/answers.h"

class GameServer {
 public:
  explicit GameServer(int port = 0);  // 0: any free port
  ~GameServer();
  int Port() const { return port_; }

  void Update(int wait_ms = 0);  // waits so long for network events
  Player* FindRole(int64_t role_id);
  void DropAll();  // closes all links
  size_t Count() const { return links_.size(); }
  Server& GetMemory() { return *memory_; }  // data that all players share
  double step = 0;                          // seconds that pass in each Update, for tests; 0: real time
  bool silent = false;                      // doesn't answer

 private:
  struct Link {
    Link(int socket_number, std::shared_ptr<Server> memory);
    ~Link();
    int socket;
    FrameReader in;
    std::string out;
    Player player;
  };
  void Accept();
  void UpdatePlayers();
  bool Serve(Link& link);  // false: the link has ended

  int socket_, port_;
  double updated_ = 0;  // time of the last UpdatePlayers
  std::shared_ptr<Server> memory_ = std::make_shared<Server>();
  std::list<Link> links_;
};
