#pragma once
#include "engine/render/picture.h"

class Game;

// The current frame, once workers have painted its pictures, without which windows stay hidden. Empty in a game that doesn't draw.
Image GetPainted(Game& g);
