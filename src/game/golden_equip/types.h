#pragma once

class Player;
void TellGoldenGains(
    Player& player);  // at the local server, also after a change of the pieces of reincarnation
