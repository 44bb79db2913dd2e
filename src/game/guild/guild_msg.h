// Messages with the lists of guilds.
#pragma once
#include "net/common_reader.h"
#include "net/protocol.h"
#include "net/protocol_id.h"

struct GuildMember : MemberBrief {
  UChar position;         // SOCIAL_MASK_DEF
  ServerTime login_time;  // when the member was last online
  void Io(MsgIo& io) {
    MemberBrief::Io(io);
    io(position, login_time);
  }
};

struct GuildBrief {
  Int id;
  Str name, leader;
  UChar count;         // of members
  bool asked = false;  // the role has applied, and waits
  void Io(MsgIo& io) { io(id, name, leader, count, asked); }
};

struct SCGuildList : Sc<ProtocolIDConst::General, 48> {
  std::vector<GuildBrief> guilds;
  void Io(MsgIo& io) override { io.List<UShort>(guilds); }
};

struct SCGuildMembers : Sc<ProtocolIDConst::General, 49> {
  std::vector<GuildMember> members;  // the leader first
  void Io(MsgIo& io) override { io.List<UChar>(members); }
};

struct SCGuildApply : Sc<ProtocolIDConst::General, 51, MemberBrief> {};

struct SCGuildStore : Sc<ProtocolIDConst::General, 55> {
  std::vector<ItemPtr> items;
  void Io(MsgIo& io) override { io.List<UShort>(items); }
};
