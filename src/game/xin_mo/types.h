// Heart demons at the local server.
#pragma once

class Player;
void TellDemonGains(Player& player);  // what they give the role, once something else has changed it
