// A role as the server describes it before it is in the game, and the answers to a login.
#pragma once
#include "net/msg_io.h"

struct RoleInfo {
  UInt role_id;
  Str name;
  UChar sex, prof;
  UShort level, circle;
  void Io(MsgIo& io) { io(role_id, name, sex, prof, level, circle); }
};

// The texts for the player stand under the same numbers in the list Login.Results.
enum class LoginResult : uint8_t {
  Ok = 0,
  Refused = 1,  // the account, or its request
  NameBad = 2,
  NameTaken = 3,
  TooManyRoles = 4,
  NoRole = 5,
  CodeWrong = 6,
  ServerFull = 7,
  ServerClosed = 8  // for maintenance
};

// Why the server is about to end the link, as SCDisconnectServerNotice tells it.
enum class LinkEnd : uint8_t { Normal, MultiLogin, BeDeleted, KickOut };
