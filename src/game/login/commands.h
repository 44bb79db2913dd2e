// Messages before a role is in the game.
#pragma once
#include "game/login/role_info.h"
#include "net/command.h"
#include "net/common_reader.h"

namespace LoginCmd {
constexpr int kSys = ProtocolIDConst::Login;
constexpr int kMostRoles = 4;  // of an account
struct Roles {
  UChar result;  // LoginResult
  UInt account;
  Int server;
  Lot<RoleInfo> roles;
  void Io(MsgIo& io) {
    io(result);
    if (result == LoginResult::Ok) io(account, server, roles);
  }
};
struct Created {
  UChar result;
  RoleInfo role;
  void Io(MsgIo& io) {
    io(result);
    if (result == LoginResult::Ok) io(role);
  }
};
inline constexpr FromClient<Str, Int, Maybe<Str>> kLogIn{kSys, 1};  // account, server, the channel's proof
inline constexpr FromServer<Roles> kRoles{kSys, 1};
// name, sex, profession, invitation
inline constexpr FromClient<Str, UChar, UChar, Str> kCreateRole{kSys, 2};
inline constexpr FromServer<Created> kRoleCreated{kSys, 2};
inline constexpr FromClient<RoleId> kDeleteRole{kSys, 3};
inline constexpr FromServer<UChar, RoleId> kRoleDeleted{kSys, 3};  // LoginResult
}  // namespace LoginCmd
