/*
 * Defines what sets the two arenas apart on top of ArenaTeam: text keys and menus in the
 * constructors, messages of their own shape, and the standing of the own team. Messages about
 * members and teams are turned into person objects and handed to SetMembers or SetTeams as whole
 * lists, so nothing is merged with earlier ones. Teams of three take their standing from
 * CrossMatch3V3CC, while teams of five keep level and win rate themselves. The menu entries at the
 * top lead back into the same objects through Instance.
 */
#include "game/cross_match/team/teams_cc.h"

#include "core/growth.h"
#include "game/chat/api.h"
#include "game/cross_match/race/race_cc.h"
#include "game/role/api.h"
#include "ui/handlers.h"
#include "ui/people/person_menu.h"
#include "ui/types.h"

using namespace ROLE_ENUM_TYPE;

static const HandlerOf<class CrossMatchCtrl, CrossMatchTeamCC> three;
static const HandlerOf<class CrossMatchCtrl, Cross5V5TeamCC> five;

template <class Team>
static MenuEntry Recruits(int entry, int channel) {
  // Instance is read when the entry is chosen, not here, as these entries are built during static
  // initialization.
  return {entry, [channel](const PersonVo&) { Team::Instance->DoInvite(channel); }};
}
template <class Team>
static MenuEntry Kicks(int entry) {
  return {entry, [](const PersonVo& who) { Team::Instance->AskKick(who); }};
}
// Each arena has entries of its own, so a chosen entry already tells which team is meant. The
// menus in the constructors refer to the same ids.
static const MenuEntry team_entries[]{Recruits<CrossMatchTeamCC>(CMGuild, CHANNEL_TYPE::GUILD),
                                      Recruits<CrossMatchTeamCC>(CMWorld, CHANNEL_TYPE::WORLD),
                                      Kicks<CrossMatchTeamCC>(CMKick),
                                      Recruits<Cross5V5TeamCC>(CM5V5Guild, CHANNEL_TYPE::GUILD),
                                      Recruits<Cross5V5TeamCC>(CM5V5World, CHANNEL_TYPE::WORLD),
                                      Kicks<Cross5V5TeamCC>(CM5V5Kick)};

// --- teams of three ---

CrossMatchTeamCC::CrossMatchTeamCC()
    : ArenaTeam({.numbers = ArenaTeamCmd::kThree,
                 .page = "CrossMatch3V3#Team",
                 .apply_view = "CrossMatchTeamApply",
                 .tip = MAINUI_TIP_TYPE::CROSS_MATCH_APPLY,
                 .recruit = "CrossMatchTeam.Tip12",
                 .ask_dismiss = "CrossMatchTeam.Tip9",
                 .ask_exit = "CrossMatchTeam.Tip16",
                 .applicant = "CrossMatchTeam.Tip11",
                 .has_asked = "CrossMatchTeam.Tip17",
                 .free_menu = {CMGuild, CMWorld},
                 .member_menu = {CMKick}}) {}

void CrossMatchTeamCC::RegisterAllProtocols() {
  using namespace ArenaTeamCmd;
  // The base registers the messages that both arenas share; those below differ in their fields.
  ArenaTeam::RegisterAllProtocols();
  RegisterProtocol(kMembersOfThree, [this](const List<MemberOfThree>& told) {
    std::vector<PersonPtr> members;
    for (const MemberOfThree& who : told) {
      const auto member = MakeMember(who);
      // The points belong to the team, so the server sends the same number with every member.
      member->point = who.points;
      members.push_back(member);
    }
    SetMembers(std::move(members));
  });
  RegisterProtocol(kTeamsOfThree, [this](const List<TeamOfThree>& told) {
    std::vector<PersonPtr> teams;
    for (const TeamOfThree& one : told) {
      const auto team = MakeTeam(one);
      team->score = one.points;
      teams.push_back(team);
    }
    SetTeams(std::move(teams));
  });
}

// The list of all teams shows how many people each has, so it is requested again along with the
// state of the race.
void CrossMatchTeamCC::OnMembersChange() {
  SendGetAllTeam();
  CrossMatch3V3CC::Instance->SendQueryChallenge();
}

// Joining is allowed only while the stage is 0; from stage 1 on, the text returned is the reason
// shown to the player.
std::string CrossMatchTeamCC::WhyNotJoin() const {
  return GetCurStageAndRound().stage > 0 ? L("CrossMatch3V3.Tip24") : "";
}

void CrossMatchTeamCC::OnShowMine() { CrossMatch3V3CC::Instance->SendQueryChallenge(); }

// The points come from CrossMatch3V3CC and not from the members, which is why OnShowMine queries
// it whenever the page is shown.
void CrossMatchTeamCC::ShowStanding(const Panel& page) const {
  page.N("richScore").ParseRichText(L("CrossMatchTeam.Tip6", {CrossMatch3V3CC::Instance->myTeamInfo.point}));
  page.N("richStage").ParseRichText(L("CrossMatchTeam.Tip7", {GetCurStageDesc()}));
}

// --- teams of five ---

Cross5V5TeamCC::Cross5V5TeamCC()
    : ArenaTeam({.numbers = ArenaTeamCmd::kFive,
                 .page = "Cross5V5#Team",
                 .apply_view = "Cross5V5TeamApply",
                 .tip = MAINUI_TIP_TYPE::CROSS_5V5_APPLY,
                 .recruit = "CrossMatch5V5.Tip6",
                 .ask_dismiss = "CrossMatch5V5.Tip7",
                 .ask_exit = "CrossMatch5V5.Tip17",
                 .applicant = "CrossMatch5V5.Tip8",
                 .free_menu = {CM5V5Guild, CM5V5World},
                 .member_menu = {Equip, CM5V5Kick},
                 .mate_menu = {Equip}}) {}

void Cross5V5TeamCC::RegisterAllProtocols() {
  using namespace ArenaTeamCmd;
  ArenaTeam::RegisterAllProtocols();
  RegisterProtocol(kMembersOfFive, [this](int now, const List<MemberOfFive>& told) {
    std::vector<PersonPtr> members;
    for (const MemberOfFive& who : told) {
      const auto member = MakeMember(who);
      member->is_online = who.is_online;
      members.push_back(member);
    }
    // Set before the members, so that whatever SetMembers triggers already finds the new level.
    SetLevel(now);
    SetMembers(std::move(members));
  });
  RegisterProtocol(kTeamsOfFive, [this](const List<TeamOfFive>& told) {
    std::vector<PersonPtr> teams;
    for (const TeamOfFive& one : told) {
      const auto team = MakeTeam(one);
      team->level = one.level;
      team->rate = one.rate;
      teams.push_back(team);
    }
    SetTeams(std::move(teams));
  });
  RegisterProtocol(kLevel, [this](int now, int rate) {
    // Stored before SetLevel, which redraws the pages; the other way round they would be drawn
    // with the old rate.
    winRate = rate;
    SetLevel(now);
  });
}

// 0 stands for no team, the same level that the local server sends to a player without one.
void Cross5V5TeamCC::OnExit() { SetLevel(0); }

// Every change of the level goes through here, so that the own page, the match page and the
// reminder follow it.
void Cross5V5TeamCC::SetLevel(int now) {
  level = now;
  FlushMine();
  FlushOpenByDef("Cross5V5#Match5V5", 0, "level");
  DoRemindDelayTime("Match5V5");
}

void Cross5V5TeamCC::ShowStanding(const Panel& page) const {
  page.N("richStage").ParseRichText(L("CrossMatch5V5.Tip5", {FormatStageDesc(level, true)}));
}

// Joins the name of the stage, the rank and a fixed text, and on request the number of stars.
// FiveLevel splits the level into these parts.
std::string Cross5V5TeamCC::FormatStageDesc(int level, bool with_stars) {
  const FiveLevel at = FiveLevel::Of(level);
  const std::string desc = Language("CrossMatch5V5")["StageDesc"][at.stage].Str() + std::to_string(at.rank) +
                           L("CrossMatch5V5.Tip4");
  return with_stars ? desc + std::to_string(at.stars) + L("Common.Star") : desc;
}

// Stage 2 with rank 3 gives "ry_dw_by3". Stages outside 1 to 5 use the nearest valid one, so the
// table is never read past its ends; the rank is used as it is.
std::string Cross5V5TeamCC::GetDuanRes(int stage, int rank) {
  constexpr const char* kMetals[] = {"qt", "by", "hj", "zs", "wz"};
  return std::string("ry_dw_") + kMetals[std::clamp(stage, 1, 5) - 1] + std::to_string(rank);
}

Value Cross5V5TeamCC::GetStageAttr(int level) {
  const Value rows = Cfg("Cross5V5BattleCfg")["propLists"];
  // Without a level, the props of the first row are multiplied by 0, so that callers get the same
  // attributes with zeros instead of an empty value.
  return level > 0 ? GetReached(rows, level)["props"] : CommonDataManagerApi::MulAtt(rows[1]["props"], 0);
}
