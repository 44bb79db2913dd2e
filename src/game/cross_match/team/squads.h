// The teams of both arenas at the local server, which others there ask for who fights together:
//
//   if (const ArenaSquad* squad = ArenaSquad::Find(player, player.role_id, 5)) arena.Queue(player, squad->members);
#pragma once
#include <cstdint>
#include <vector>

class Player;

struct ArenaSquad {
  int size = 3;                        // the arena: of three or of five
  std::vector<int64_t> members;        // the leader first
  std::vector<int64_t> asked;          // who wants to join, the oldest first
  bool takes_all = false;              // without asking the leader
  int64_t point = 0;                   // of three: in the point race
  int level = 0, won = 0, fought = 0;  // of five

  static ArenaSquad* Find(Player& player, int64_t role_id, int size);  // none: it has no team
  static std::vector<ArenaSquad*> All(Player& player, int size);
  void Tell(Player& player) const;  // all members, that something has changed
};
