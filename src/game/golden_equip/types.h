#pragma once

class Player;
// At the local server: sends what the pieces and soul stones give. Also after a change of the pieces of reincarnation, which hold stones.
void TellGoldenGains(Player& player);
