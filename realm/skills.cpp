#include "realm/skills.h"

Passive Passive::Of(const Value& does, double value) {
  const std::string by = does["by"].Str();
  auto read = [&](const char* field, double usual = 0) {
    return by == field ? value : does[field].Num(usual);
  };
  return {.on = does["struck"] ? Struck : Strikes,
          .rate = read("rate", 100),
          .percent = read("percent"),
          .points = read("points"),
          .heals = read("heals"),
          .stuns = read("stuns"),
          .lasts = read("lasts"),
          .pause = read("pause"),
          .only_bosses = bool(does["only_bosses"])};
}
