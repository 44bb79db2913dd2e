// What all servers share, at the local server: a city, a hall, and the fields that people there lead to. Scenes say so in their
// row of Config_scenelist, `cross = true`, and nothing more is needed: whoever is taken from one side to the other changes the
// server, dies on that side, and is told on which it is.
//
// Who stands in the city and in the hall, and where, says the table CLIENT_CROSS_SERVER_CFG, which the panel there shows, too. What
// one of them does is said by whoever leads on from there. He stands there as soon as that is built:
//
//   static const CrossGuide samsara{{.npc = 3413, .dialog = NPC_DIALOG_TYPE::LUN_HUI,
//                                    .enter = [](Player& player, int layer) { bosses.Enter(player, layer, 1); }}};
//
// The ways out of a field or a dungeon are those of CrossCmd: to the city, to the hall, and home.
#pragma once
#include "game/npc/types.h"
#include "realm/world.h"

bool IsCross(int scene_id);
int GetCamp(int64_t role_id);  // 1 to 3: its side among the servers
int GetCamp(Player& player);
std::string GetNames(Player& player, const Person& who);  // as they see it there: the side, too
double GetCrossStart(Player& player);                     // when its server begins to belong to them
int GetCrossDays(Player& player);                         // since its server has belonged to them; 0: not yet
void TellServer(Player& player);  // on which side it is: before anything else that a client is told
Spot GetTown(Player& player);     // where the dead stand up on its side, unless a feature says where
Spot GetHome(Player& player);     // where the role was before it came to what all servers share
bool IsOnWay(Player& player);     // to the other server: nothing happens to it until its client is there
// For Transfer: the role has come from there; true: its client is sent to the other server, and comes back by itself.
bool ChangeServer(Player& player, const Spot& from);

struct CrossGuide {
  struct Config {
    int npc = 0;  // `data` of his row
    NPC_DIALOG_TYPE dialog{};
    // A layer; 0: he has but one. None: his card asks for the way itself.
    std::function<void(Player& player, int choice)> enter = nullptr;
    std::function<std::vector<int64_t>(Player& player)> extras = nullptr;  // of his dialog, see Say
  };
  explicit CrossGuide(Config config);
};

struct GamePort {  // player.server->Get<GamePort>(), to which clients are sent again
  int port = 0;    // none: they stay where they are
};
