#include "feature.h"
#include "tests/game.h"
