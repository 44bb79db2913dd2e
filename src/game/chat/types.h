#pragma once
#include <string>

struct LastWords {   // player.Get<LastWords>() at the local server
  std::string text;  // in any channel
};
