#include "game/cross_match/team/teams_cc.h"

#include "core/growth.h"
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
  return {entry, [channel](const PersonVo&) { Team::Instance->DoInvite(channel); }};
}
template <class Team>
static MenuEntry Kicks(int entry) {
  return {entry, [](const PersonVo& who) { Team::Instance->SendKick(who.role_id); }};
}
static const MenuEntry team_entries[]{Recruits<CrossMatchTeamCC>(CMGuild, CHANNEL_TYPE::GUILD),
                                      Recruits<CrossMatchTeamCC>(CMWorld, CHANNEL_TYPE::WORLD),
                                      Kicks<CrossMatchTeamCC>(CMKick),
                                      Recruits<Cross5V5TeamCC>(CM5V5Guild, CHANNEL_TYPE::GUILD),
                                      Recruits<Cross5V5TeamCC>(CM5V5World, CHANNEL_TYPE::WORLD),
                                      Kicks<Cross5V5TeamCC>(CM5V5Kick)};

// --- of three ---

CrossMatchTeamCC::CrossMatchTeamCC()
    : ArenaTeam({.received = {.team = 31, .all = 32, .apply = 33, .apply_list = 34, .exit = 35},
                 .sent = {.create = 17,
                          .team = 23,
                          .all = 18,
                          .join = 19,
                          .answer = 20,
                          .apply_list = 24,
                          .set_auto = 21,
                          .dismiss = 22,
                          .exit = 26,
                          .kick = 25},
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

void CrossMatchTeamCC::ReadTeam(MsgReader& in) {
  for (int count = in.UChar(); count > 0; --count) {
    auto member = std::make_shared<ArenaMember>();
    member->isLeader = in.UChar() == 1;
    member->role_id = in.UInt();
    member->name = in.Str();
    member->body = int(in.UInt());
    member->weapon = int(in.UInt());
    member->prof = in.UChar();
    member->sex = in.UChar();
    member->point = in.Int();
    myTeam.push_back(member);
  }
}

void CrossMatchTeamCC::SendAnswer(int64_t role_id, int answer) {
  SendProto(GetConfig().sent.answer, UInt(role_id), Char(answer));
}

void CrossMatchTeamCC::OnMembersChange() {
  SendGetAllTeam();
  CrossMatch3V3CC::Instance->SendQueryChallenge();
}

std::string CrossMatchTeamCC::WhyNotJoin() const {
  return GetCurStageAndRound().stage > 0 ? L("CrossMatch3V3.Tip24") : "";
}

void CrossMatchTeamCC::OnShowMine() { CrossMatch3V3CC::Instance->SendQueryChallenge(); }

void CrossMatchTeamCC::ShowStanding(const Panel& page) const {
  page.N("richScore").ParseRichText(L("CrossMatchTeam.Tip6", {CrossMatch3V3CC::Instance->myTeamInfo.point}));
  page.N("richStage").ParseRichText(L("CrossMatchTeam.Tip7", {GetCurStageDesc()}));
}

// --- of five ---

Cross5V5TeamCC::Cross5V5TeamCC()
    : ArenaTeam({.received = {.team = 101, .all = 102, .apply = 104, .apply_list = 105, .exit = 103},
                 .sent = {.create = 65,
                          .team = 66,
                          .all = 67,
                          .join = 69,
                          .answer = 70,
                          .apply_list = 73,
                          .set_auto = 74,
                          .dismiss = 68,
                          .exit = 71,
                          .kick = 72},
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
  ArenaTeam::RegisterAllProtocols();
  RegisterProtocol(106, [this](MsgReader& in) {
    const int now = in.UChar();
    winRate = in.UChar();
    SetLevel(now);
  });
}

void Cross5V5TeamCC::ReadTeam(MsgReader& in) {
  SetLevel(in.UChar());
  for (int count = in.UChar(); count > 0; --count) {
    auto member = std::make_shared<ArenaMember>();
    member->role_id = in.UInt();
    member->isLeader = in.UChar() == 1;
    member->name = in.Str();
    member->prof = in.UChar();
    member->sex = in.UChar();
    member->is_online = in.UChar() == 1;
    member->body = int(in.UInt());
    member->weapon = int(in.UInt());
    myTeam.push_back(member);
  }
}

void Cross5V5TeamCC::ReadScore(MsgReader& in, ArenaTeamVo& team) const {
  team.level = in.UChar();
  team.rate = in.UChar();
}

void Cross5V5TeamCC::SendAnswer(int64_t role_id, int answer) {
  SendProto(GetConfig().sent.answer, Char(answer), UInt(role_id));
}

void Cross5V5TeamCC::OnExit() { SetLevel(0); }

void Cross5V5TeamCC::SetLevel(int now) {
  level = now;
  FlushMine();
  FlushOpenByDef("Cross5V5#Match5V5", 0, "level");
  DoRemindDelayTime("Match5V5");
}

void Cross5V5TeamCC::ShowStanding(const Panel& page) const {
  page.N("richStage").ParseRichText(L("CrossMatch5V5.Tip5", {FormatStageDesc(level, true)}));
}

Cross5V5TeamCC::Level Cross5V5TeamCC::FormatLevel(int level) {
  constexpr int kStars = 3, kRanks = 3, kStages = 5;
  if (level <= 0) return {};
  const int before = std::min(level, kStages * kRanks * kStars) - 1;
  return {before / (kRanks * kStars) + 1, before / kStars % kRanks + 1, before % kStars + 1};
}

std::string Cross5V5TeamCC::FormatStageDesc(int level, bool with_stars) {
  const Level at = FormatLevel(level);
  const std::string desc = Language("CrossMatch5V5")["StageDesc"][at.stage].Str() + std::to_string(at.rank) +
                           L("CrossMatch5V5.Tip4");
  return with_stars ? desc + std::to_string(at.stars) + L("Common.Star") : desc;
}

std::string Cross5V5TeamCC::GetDuanRes(int stage, int rank) {
  constexpr const char* kMetals[] = {"qt", "by", "hj", "zs", "wz"};
  return std::string("ry_dw_") + kMetals[std::clamp(stage, 1, 5) - 1] + std::to_string(rank);
}

Value Cross5V5TeamCC::GetStageAttr(int level) {
  const Value rows = Cfg("Cross5V5BattleCfg")["propLists"];
  return level > 0 ? GetReached(rows, level)["props"] : CommonDataManagerApi::MulAtt(rows[1]["props"], 0);
}
