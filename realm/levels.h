// The role rises as far as its experience reaches. Give does so by itself.
#pragma once

class Player;
void Rise(Player& player);
