// What the client tells and asks the operators' back end, beside the link to the game server. Nothing of it
// is shown to the player but that the server is closed.
#pragma once
#include <string>

namespace GlobalFunc {

void ErrorDisConnect(
    const std::string& reason);  // a reason of GameNet; where the player was and how the client fared

// Learns the folder of resources of the player's real server, and sends the player back to the start when
// that server is closed or needs a later client.
void CheckServerIsOpen();
void GetChongZhiAppkeyInfo();  // the contact that the window for the best customers shows

}  // namespace GlobalFunc
