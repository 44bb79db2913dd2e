#pragma once
#include "core/util.h"

// Entries of the menu that opens on a player's name.
namespace ROLE_ENUM_TYPE {
// clang-format off
enum : int {
  Equip, Change, Private, AddFriend, DelFriend, AddBlack, DelBlack, DelFoe, TrackFoe, InviteTeam, ApplyTeam, KickTeam,
  TeamLeader, InviteGuild, KickGuild, SetViceLeader, SetElders, SetElite, SetNormal, AbdicationGuild, ImpeachGuild,
  CMGuild, CMWorld, CMKick, CM5V5Guild, CM5V5World, CM5V5Kick
};
// clang-format on
}  // namespace ROLE_ENUM_TYPE

// Content of the panel with a feature's rules.
namespace RuleDescTipApi {
struct Rules {
  Rules(std::string words, std::string head = "", float room = 520, float space = 5)
      : text(std::move(words)), title(std::move(head)), width(room), line_space(space) {}
  Rules(const Value& words, std::string head = "", float room = 520)  // a text, or a list of paragraphs
      : Rules(words.IsText() ? words.Str() : Join(words, "\n"), std::move(head), room) {}
  std::string text, title;  // an empty title stands for the default one
  float width, line_space;
};
}  // namespace RuleDescTipApi
