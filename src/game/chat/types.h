#pragma once
#include <cstdint>
#include <string>
#include <vector>

struct LastWords {   // player.Get<LastWords>() at the local server
  std::string text;  // in any channel
};

struct LettersLeft {  // who->Get<LettersLeft>() there: they wait for a role that is away
  struct Letter {
    int64_t from = 0;
    std::string text;
    double time = 0;
  };
  std::vector<Letter> all;
};
