#pragma once

// What a player can do with another one, from the menu that opens on a name.
namespace ROLE_ENUM_TYPE {
// clang-format off
enum : int {
  Equip, Change, Private, AddFriend, DelFriend, AddBlack, DelBlack, DelFoe, TrackFoe, InviteTeam, ApplyTeam, KickTeam,
  TeamLeader, InviteGuild, KickGuild, SetViceLeader, SetElders, SetElite, SetNormal, AbdicationGuild, ImpeachGuild,
  CMGuild, CMWorld, CMKick, CM5V5Guild, CM5V5World, CM5V5Kick
};
// clang-format on
}  // namespace ROLE_ENUM_TYPE
