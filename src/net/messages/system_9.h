// Chat. Numbers of channels and the like stand in game/chat/api.h.
#pragma once
#include "net/protocol.h"

// Marks of the speaker, at the end of a message.
struct ChatSigns {
  UChar isHof;  // 1: in the hall of fame
  UInt blueFlag;
  UChar nobility_level;
  void Io(MsgIo& io) { io(isHof, blueFlag, nobility_level); }
};

struct SCChatMsg : Sc<9, 1> {
  UChar channel_type;
  UInt role_id;
  Str name;
  StrLines content;
  UChar sex, camp, circle;  // on the help channel `circle` is the number of a camp
  UChar chatId, guild_pos, vip, content_type;
  UInt identifying_code;
  UChar job;
  Str guildName;
  Short level, serverId;
  ChatSigns signs;
  void Io(MsgIo& io) override {
    io(channel_type, role_id, name, content, sex, camp, circle, chatId, guild_pos, vip, content_type,
       identifying_code, job, guildName, level, serverId, signs);
  }
};

struct SCSystemMsg : Sc<9, 2> {
  UShort tips_type;  // tagTipmsgType, several at once
  StrLines content;
  void Io(MsgIo& io) override { io(tips_type, content); }
};

struct SCPrivateChat : Sc<9, 3> {
  UInt role_id;
  Str name, content;
  UChar sex, unused, circle, job, chatId, vip, content_type;
  UInt identifying_code;
  ChatSigns signs;
  void Io(MsgIo& io) override {
    io(role_id, name, content, sex, unused, circle, job, chatId, vip, content_type, identifying_code, signs);
  }
};

// --- from the client ---

struct CSChatMsg : Cs<9, 1> {
  UChar channel_type;
  Str content;
  UChar content_type;
  UInt identifying_code;
  UChar record_type;
  void Io(MsgIo& io) override { io(channel_type, content, content_type, identifying_code, record_type); }
};

struct CSPrivateChat : Cs<9, 2> {
  Str name;
  Str content;
  UChar content_type;
  UInt identifying_code;
  void Io(MsgIo& io) override { io(name, content, content_type, identifying_code); }
};

// Where a system message shows; bits.
namespace tagTipmsgType {
enum : int {
  ttTipmsgWindow = 1,
  ttFlyTip = 2,
  ttChatWindow = 4,
  ttScreenCenter = 8,
  ttMessage = 16,
  ttAboveChatWindow = 32,
  ttBarrage = 64
};
}
