// Every mark by its name.
#include "ui/rich_text/mark.h"

namespace RichTextUtil {

// display_marks.cpp
MarkParser ParseNothing, ParseNewLine, ParseGameName, ParseRole, ParseTitle, ParseProf, ParseCamp,
    ParseWordColor, ParseWordColorAndSize, ParseUnderLine, ParseWordWrap, ParseTeam, ParseGuildInfo,
    ParseGuildJoin, ParseImage, ParseCostImage, ParseImage9, ParseFlag, ParseChannelMark, ParseChat,
    ParseFace, ParseStar;

// link_marks.cpp
MarkParser ParsePoint, ParsePointto, ParseMoveto, ParseMove, ParseEnterDartsScene, ParseCrossMove,
    ParseViewLink, ParseViewLinkFilter, ParseBossListViewHelp, ParseOpenLink, ParseCrossTeam,
    ParseCross5V5Team, ParseCommonLink, ParseCostLink, ParseBuyLink, ParseWays, ParseRoleName, ParseAddFriend,
    ParseTeleport, ParseSkyDungeonHelp, ParseGuildHelp, ParseMoyuHelp, ParseGuildRemind;

// MarkParser is a function type, not a pointer, so this declares a function whose definition must
// have exactly this signature; a row of the table that names it stores its address.
MarkParser ParseItem;  // item_link.cpp

// Rows are filled by position: parser, least number of fields, links in texts without touches, use
// by players. A row that sets a later value must spell out those before it, as the one for "face"
// does with 1 and Plain, which are the defaults.
static constexpr auto Plain = MarkKind::Plain, Hidden = MarkKind::Hidden, Works = MarkKind::Works;
// MarkKind::No gets no short name, as it is what a row has when it leaves out the last value: a
// new mark is dropped from texts of players until its row says otherwise.
static constexpr auto Yes = MarkKind::Yes, Asks = MarkKind::Asks, Opens = MarkKind::Opens;

// std::less<> lets ParseMark and KeepMarksOfPlayers look up a string_view without making a string.
// Names must match exactly, with their case. The least number of fields counts the name: with 3,
// {color;48eb00;3/5} is parsed, while {color;48eb00} has 2 fields and adds nothing. The marks at
// the end need their rows although they show nothing, since a name that isn't found here is
// reported as a fault.
std::map<std::string, MarkKind, std::less<>> parse_func_list = {
    // texts
    {"gamename", {ParseGameName}},
    {"newline", {ParseNewLine}},
    {"color", {ParseWordColor, 3, Plain, Yes}},
    {"wordcolor", {ParseWordColor, 3, Plain, Yes}},
    {"colorandsize", {ParseWordColorAndSize, 4}},
    {"underline", {ParseUnderLine}},
    {"wordwrap", {ParseWordWrap}},
    {"r", {ParseRole}},
    {"camp", {ParseCamp}},
    {"prof", {ParseProf}},
    {"title", {ParseTitle}},

    // pictures
    {"face", {ParseFace, 1, Plain, Yes}},
    {"flag", {ParseFlag}},
    {"star", {ParseStar}},
    {"image", {ParseImage}},
    {"image9", {ParseImage9}},
    {"costimage", {ParseCostImage, 1, Works}},
    {"channelmark", {ParseChannelMark}},
    {"chat", {ParseChat}},

    // buttons
    {"team", {ParseTeam, 3}},
    {"guildinfo", {ParseGuildInfo, 3}},
    {"guildjoin", {ParseGuildJoin}},
    {"teleport", {ParseTeleport, 6, Plain, Yes}},

    // items
    {"i", {ParseItem, 4, Plain, Yes}},
    {"eq", {ParseItem, 4, Plain, Yes}},
    {"costlink", {ParseCostLink}},
    {"buylink", {ParseBuyLink}},
    {"ways", {ParseWays, 2}},

    // windows
    {"viewLink", {ParseViewLink, 1, Hidden}},
    {"viewLinkFilter", {ParseViewLinkFilter, 1, Hidden, Opens}},
    {"bossListViewHelp", {ParseBossListViewHelp, 3, Works, Opens}},
    {"openLink", {ParseOpenLink, 1, Hidden}},
    {"crossteam", {ParseCrossTeam, 3, Works, Yes}},
    {"cross5v5team", {ParseCross5V5Team, 3, Works, Yes}},
    {"commonlink", {ParseCommonLink}},

    // places
    {"point", {ParsePoint, 5, Plain, Asks}},
    {"pointto", {ParsePointto, 5, Works, Asks}},
    {"moveto", {ParseMoveto, 3, Works}},
    {"move", {ParseMove, 1, Works}},
    {"crossmove", {ParseCrossMove, 1, Works}},
    {"enterDartsScene", {ParseEnterDartsScene, 5, Works}},

    // players
    {"rolename", {ParseRoleName}},
    {"addFriend", {ParseAddFriend, 4, Works, Yes}},
    {"skyHelp", {ParseSkyDungeonHelp, 3, Works, Asks}},
    {"guildHelp", {ParseGuildHelp, 3, Works, Asks}},
    {"moyuHelp", {ParseMoyuHelp, 4, Works, Asks}},
    {"guildremind", {ParseGuildRemind, 1, Hidden}},

    // not shown
    {"money", {ParseNothing}},
    {"monster", {ParseNothing}},
    {"btn", {ParseNothing}},
    {"checkbox", {ParseNothing}},
};

}  // namespace RichTextUtil
