// Heart demons at the local server.
#pragma once

class Player;
void TellDemonGains(Player& player);  // updates their attributes; called when another feature changes them
