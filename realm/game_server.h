// The game server: lets clients in and hands what they send to the features' answers, on the thread that
// calls Update.
#pragma once
#include <list>
#include <string>

#include "engine/io/wire.h"
#include "realm/answers.h"

class GameServer {
 public:
  explicit GameServer(int port = 0);  // 0: a free one
  ~GameServer();
  int Port() const { return port_; }

  void Update(int wait_ms = 0);  // waits that long for something to do
  Player* FindRole(int64_t role_id);
  void DropAll();  // every link is cut
  size_t Count() const { return links_.size(); }
  Memory& GetMemory() { return *memory_; }  // what all players share
  double step = 0;                          // that its world lives in each Update; 0: as time passes
  bool silent = false;                      // clients get no answers

 private:
  struct Link {
    Link(int socket_number, std::shared_ptr<Memory> memory);
    ~Link();
    int socket;
    FrameReader in;
    std::string out;
    Player player;
  };
  void Accept();
  void Live();             // what happens without anybody's asking
  bool Serve(Link& link);  // false: it is over

  int socket_, port_;
  double lived_ = 0;  // until then
  std::shared_ptr<Memory> memory_ = std::make_shared<Memory>();
  std::list<Link> links_;
};
