// What client and server tell each other of the secret realms, of whose bosses each goes by its type and, if it is a common one, its place.
#pragma once
#include "game/ancient_secret/places.h"
#include "net/leads_away.h"

// 远古秘境: who is there.
namespace AncientSecretCmd {
constexpr int kSys = ProtocolIDConst::CrossServer;
struct There {
  UChar type, count;
  std::vector<bool> alive;  // of the big ones a single entry follows, whatever the count
  void Io(MsgIo& io) {
    io(type, count);
    io.Entries(type == SecretRealm::Common ? int(count) : type <= SecretRealm::High, alive);
  }
};
inline constexpr FromClient<UChar, UChar> kEnter{kSys, 43};  // type, place
inline constexpr FromServer<There> kThere{kSys, 65};
inline constexpr FromServer<UChar, UChar, bool> kOne{kSys, 66};  // type, place, it is there
inline const LeadsAway away{kEnter};
}  // namespace AncientSecretCmd

// 剑阵秘境: how many seconds they are away; of the high boss only whether he is.
namespace AncientSwordCmd {
constexpr int kSys = ProtocolIDConst::CrossServer;
inline constexpr FromClient<UChar, UChar> kEnter{kSys, 85};  // type, place
// The common ones, the middle one, the high one.
inline constexpr FromServer<Lot<Int>, UInt, UChar> kAway{kSys, 129};
inline constexpr FromServer<UChar, UChar, Int> kOne{kSys, 130};  // type, place, time
inline const LeadsAway away{kEnter};
}  // namespace AncientSwordCmd
