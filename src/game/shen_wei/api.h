// What other features ask of prestige, and what they tell its quests.
#pragma once
#include <map>

#include "core/port.h"

namespace ShenWei {
inline Port<std::string(int level)> GetNameByLevel{"ShenWeiCC.GetNameByLevel"};  // of its stage
inline Port<std::string(int place)> GetWeiShiRate{"ShenWeiCC.GetWeiShiRate"};    // more attack, by rank
// A quest has got on, and neither the role's power nor any other of its attributes tells of it.
inline const Event<> EventQuest{"ShenWeiCC.EventQuest"};
}  // namespace ShenWei

class Player;

// How far the role is with what quests of prestige ask for. A feature that knows says it in its own folder, and how such a goal is
// called where that isn't its number; quests that nobody measures aren't shown:
//
// Whoever measures what changes no attribute of the role fires ShenWei::EventQuest.
//
//   static const ShenWeiQuest dragon{ShenWeiQuest::Dragon, [](int64_t) { return DestinyCC::Instance->GetStage(1); }};
struct ShenWeiQuest {
  // clang-format off
  enum Kind {
    Wing = 1, Circle, Stones, Strength, PalsyRing, ReviveRing, Dragon, Tiger, Bird, Turtle, Gold, Nobility, Office = 15, Level,
    FengShen, Pet, Hallow, Sword, Book, Sworn, Skills, Bosses, Inner, BaseEquip, Tower, LoginDays
  };
  // clang-format on
  using Progress = std::function<int64_t(int64_t need)>;
  using Name = std::function<std::string(int64_t need)>;
  struct Calls {
    Progress progress;
    Name name;
  };
  ShenWeiQuest(int kind, Progress progress, Name name = nullptr) {
    All()[kind] = {std::move(progress), std::move(name)};
  }
  static std::map<int, Calls>& All() {
    static std::map<int, Calls> all;
    return all;
  }
};

// The same at the local server, which pays for it.
struct ShenWeiMeasure {
  using Call = std::function<int64_t(Player& player)>;
  ShenWeiMeasure(int kind, Call call) { All()[kind] = std::move(call); }
  static std::map<int, Call>& All() {
    static std::map<int, Call> all;
    return all;
  }
};
