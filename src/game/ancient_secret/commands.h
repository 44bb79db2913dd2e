// Messages of the two secret realms. A boss is named by its type, a common one also by its place. For the big ones
// the place is 5, and ignored.
#pragma once
#include "game/ancient_secret/places.h"
#include "net/leads_away.h"

// 远古秘境: which bosses are alive.
namespace AncientSecretCmd {
constexpr int kSys = ProtocolIDConst::CrossServer;
struct There {
  UChar type, count;
  std::vector<bool> alive;  // for big bosses always one entry, whatever the count
  void Io(MsgIo& io) {
    io(type, count);
    io.Entries(type == SecretRealm::Common ? int(count) : type <= SecretRealm::High, alive);
  }
};
inline constexpr FromClient<UChar, UChar> kEnter{kSys, 43};  // type, place
inline constexpr FromServer<There> kThere{kSys, 65};
inline constexpr FromServer<UChar, UChar, bool> kOne{kSys, 66};  // type, place, whether it is alive
inline const LeadsAway away{kEnter};
}  // namespace AncientSecretCmd

// 剑阵秘境: seconds until each boss respawns, but of the high boss only whether it is dead.
namespace AncientSwordCmd {
constexpr int kSys = ProtocolIDConst::CrossServer;
inline constexpr FromClient<UChar, UChar> kEnter{kSys, 85};  // type, place
// The common ones, the middle one, the high one.
inline constexpr FromServer<Lot<Int>, UInt, UChar> kAway{kSys, 129};
inline constexpr FromServer<UChar, UChar, Int> kOne{kSys, 130};  // type, place, time
inline const LeadsAway away{kEnter};
}  // namespace AncientSwordCmd
