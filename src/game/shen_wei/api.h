#pragma once
#include <map>

#include "core/port.h"
#include "core/require.h"

namespace ShenWei {
inline Port<std::string(int level)> GetNameByLevel{"ShenWeiCC.GetNameByLevel"};  // of its stage
inline Port<std::string(int place)> GetWeiShiRate{"ShenWeiCC.GetWeiShiRate"};    // more attack, by rank
// Progress of a quest that changes neither the role's power nor its other attributes.
inline const Event<> EventQuest{"ShenWeiCC.EventQuest"};
}  // namespace ShenWei

class Player;

// Progress of the quests of prestige, also for events. Each feature registers the kinds that it measures, with a name for the goal if that
// isn't a number; quests without a measure aren't shown. Progress that changes no attribute of the role must fire ShenWei::EventQuest:
//
//   static const ShenWeiQuest dragon{ShenWeiQuest::Dragon, [](int64_t) { return DestinyCC::Instance->GetSlotLv(1); }};
//   const int64_t level = ShenWeiQuest::Get(ShenWeiQuest::Dragon);
struct ShenWeiQuest {
  // clang-format off
  enum Kind {
    Wing = 1, Circle = 2, Stones = 3, Strength = 4, PalsyRing = 5, ReviveRing = 6, Dragon = 7, Tiger = 8, Bird = 9,
    Turtle = 10, Gold = 11, Nobility = 12, Office = 15, Level = 16, FengShen = 17, Pet = 18, Hallow = 19,
    Sword = 20, Book = 21, Sworn = 22, Skills = 23, Bosses = 24, Inner = 25, BaseEquip = 26, Tower = 27,
    LoginDays = 28,
    // Worn pieces of at least that stage; HolyStars: the stars of all pieces.
    WingPieces = 101, DragonPieces = 102, TigerPieces = 103, BirdPieces = 104, TurtlePieces = 105,
    DragonGodPieces = 106, TigerGodPieces = 107, BirdGodPieces = 108, TurtleGodPieces = 109, HolyStars = 110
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
  static int64_t Get(int kind, int64_t need = 0) {
    const auto calls = All().find(kind);
    return calls == All().end() ? 0 : calls->second.progress(need);
  }
  // Wings, pets and beasts are measured in levels, but prestige counts their stages.
  static int64_t InStages(int kind, int64_t progress) {
    constexpr int kStars = 10;
    if (kind == Pet) return Cfg("BattlePetCfg")["allLev"][progress]["nLevel"].Int();
    const bool has_stages = kind == Wing || (kind >= Dragon && kind <= Turtle);
    return has_stages ? (progress + kStars - 1) / kStars : progress;
  }
};

// The same at the local server, which gives the awards.
struct ShenWeiMeasure {
  using Call = std::function<int64_t(Player& player, int64_t need)>;
  ShenWeiMeasure(int kind, Call call) { All()[kind] = std::move(call); }
  static std::map<int, Call>& All() {
    static std::map<int, Call> all;
    return all;
  }
  static int64_t Get(Player& player, int kind, int64_t need = 0);
};
