// The cross-server scenes of the local server: a city, a hall, and the fields that their NPCs lead to. They only need `cross = true` in
// their row of Config_scenelist: the client is then told that it changes the server, and roles revive on the same side.
//
// The table CLIENT_CROSS_SERVER_CFG lists the NPCs of the city and the hall. An NPC appears there as soon as a feature defines him:
//
//   static const CrossGuide samsara{{.npc = 3413, .dialog = NPC_DIALOG_TYPE::LUN_HUI,
//                                    .enter = [](Player& player, int layer) { bosses.Enter(player, layer, 1); }}};
//
// The exits of these scenes are commands of CrossCmd: to the city, to the hall, and home.
#pragma once
#include "game/npc/types.h"
#include "realm/world.h"

bool IsCross(int scene_id);
int GetCamp(int64_t role_id);  // 1 to 3: camp of its server
int GetCamp(Player& player);
std::string GetNames(Player& player, const Person& who);  // name, guild and cross-server camp
double GetCrossStart(Player& player);                     // when the server joins the cross-server scenes
int GetCrossDays(Player& player);                         // days since then; 0: not yet
void TellServer(Player& player);        // whether it is cross-server; must be the first message to a client
Spot GetTown(Player& player);           // default place to revive
Spot GetHome(Player& player);           // where the role was before it entered a cross-server scene
bool IsChangingServer(Player& player);  // nothing may happen to the role until it is there
// For Transfer, after a move from there. True: the client is sent to the other server, and enters again.
bool ChangeServer(Player& player, const Spot& from);

struct CrossGuide {
  struct Config {
    int npc = 0;  // `data` of his row in the table
    NPC_DIALOG_TYPE dialog{};
    // `choice`: a layer; 0: he has only one. Null: his window sends the request itself.
    std::function<void(Player& player, int choice)> enter = nullptr;
    std::function<std::vector<int64_t>(Player& player)> extras = nullptr;  // for Say
  };
  explicit CrossGuide(Config config);
};

struct GamePort {  // player.server->Get<GamePort>(): port that clients reconnect to
  int port = 0;    // 0: they don't reconnect
};
