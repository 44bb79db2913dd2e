// Requests to the operators' back end, apart from the link to the game server. The player only notices them
// if the server is closed or the client too old.
#pragma once
#include <string>

namespace GlobalFunc {

void ErrorDisConnect(const std::string& reason);  // reports scene, memory and FPS; `reason` is one of GameNet

// Asks for the resource folder of the player's real server, and restarts the client if that server is closed
// or needs a later client.
void CheckServerIsOpen();
void GetChongZhiAppkeyInfo();  // the contact that the window for the best customers shows

}  // namespace GlobalFunc
