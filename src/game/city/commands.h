// Messages about the owners of the royal city, and of that of a group of servers.
#pragma once
#include "net/common_reader.h"
#include "net/leads_away.h"

namespace CityCmd {
constexpr int kOwn = ProtocolIDConst::Guild, kGroup = ProtocolIDConst::CrossServer;

struct Officer {
  RoleId role_id;
  Str name;  // "": the post is vacant
  void Io(MsgIo& io) { io(role_id, name); }
};
struct Owner {
  static constexpr size_t kPosts = 5;
  Str guild;
  Officer officers[kPosts];  // the leader first
  void Io(MsgIo& io) {
    io(guild);
    for (Officer& officer : officers) io(officer);
  }
};
inline constexpr FromClient<> kAskOwner{kOwn, 104};
inline constexpr FromServer<Owner> kOwner{kOwn, 51};

struct GroupOfficer {
  UChar post;  // in ascending order
  Str name;
  Int body, weapon, wings;
  void Io(MsgIo& io) { io(post, name, body, weapon, wings); }
};
inline constexpr FromClient<> kAskGroupOwner{kGroup, 9};
inline constexpr FromServer<Str, Lot<GroupOfficer>> kGroupOwner{kGroup, 15};  // guild
inline constexpr FromClient<> kAskGroupState{kOwn, 50};
inline constexpr FromServer<UChar> kGroupState{kOwn, 50};  // 1 or 2: the role may enter
inline constexpr FromClient<> kEnterGroup{kGroup, 8};
inline const LeadsAway away{kEnterGroup};
}  // namespace CityCmd
