// Messages of the secret places and the boss of a merged server.
#pragma once
#include "net/leads_away.h"

namespace CombinePlaceCmd {
constexpr int kMisc = ProtocolIDConst::Misc, kMisc2 = ProtocolIDConst::Misc2,
              kActivity2 = ProtocolIDConst::Activity2;

inline constexpr FromServer<UChar, UShort> kSecretPlace{kMisc, 245};  // visits left, hunts today
inline constexpr FromClient<UChar> kEnterSecretPlace{kMisc, 243};     // layer

enum BossState { Unknown, There, Over, Fallen };       // Fallen: its drops can still be picked up
inline constexpr FromServer<UChar> kBoss{kMisc, 232};  // BossState
inline constexpr FromClient<> kEnterBoss{kMisc, 232};

// Messages of the sword, dragon, tiger and bird places, which have three layers each.
struct PlaceCommands {
  // challenges left by layer; those won back for the first layer
  FromServer<UChar, UChar, UChar, UChar> left;
  FromServer<UChar> brought;  // layer of a challenge won back
  FromClient<Char> enter;     // layer
};
inline constexpr PlaceCommands kSword{{kMisc2, 239}, {kMisc2, 240}, {kMisc2, 189}},
    kDragon{{kMisc2, 247}, {kMisc2, 248}, {kMisc2, 192}}, kTiger{{kMisc2, 245}, {kMisc2, 246}, {kMisc2, 191}},
    kBird{{kActivity2, 146}, {kActivity2, 147}, {kActivity2, 102}};
inline const LeadsAway away{kEnterSecretPlace, kEnterBoss,   kSword.enter,
                            kDragon.enter,     kTiger.enter, kBird.enter};
}  // namespace CombinePlaceCmd
