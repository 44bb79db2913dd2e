// Teams of both arenas at the local server. The arenas use them to find who fights together:
//
//   if (const ArenaSquad* squad = ArenaSquad::Find(player, player.role_id, 5)) arena.Queue(player, squad->members);
#pragma once
#include <cstdint>
#include <vector>

struct Server;

struct ArenaSquad {
  int size = 3;                        // members of a full team: 3 or 5
  std::vector<int64_t> members;        // the leader first
  std::vector<int64_t> asked;          // requests to join, the oldest first
  bool takes_all = false;              // accepts requests without the leader
  int64_t point = 0;                   // of three: in the point race
  int level = 0, won = 0, fought = 0;  // of five

  static ArenaSquad* Find(Server& server, int64_t role_id, int size);  // null: the role has no team
  static std::vector<ArenaSquad*> All(Server& server, int size);
  void Tell(Server& server) const;  // tells all members of a change
};
