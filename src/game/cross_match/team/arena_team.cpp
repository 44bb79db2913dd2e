/*
 * Keeps what the client knows of one kind of arena team: the own members, the list of teams and
 * the requests to join. Messages from the server replace these lists, and the views that show them
 * are then flushed; a request such as SendJoin changes no list itself. config_ supplies the
 * message numbers, the views and some of the texts. A listed team is known by its leader, whose
 * role ID serves as the team's own.
 */
#include "game/cross_match/team/arena_team.h"

#include "game/chat/api.h"
#include "game/role/api.h"
#include "ui/rich_text/rich_text_util.h"

static constexpr double kInvitePause = 30;  // seconds

void ArenaTeam::Init() {
  constexpr int kYes = 1, kNo = 2;
  // The list is made first, because the handlers from RegisterAllProtocols use it without a check.
  applyList_ = New<Requests>(Requests::Config{
      .tip = config_.tip,
      .view = config_.apply_view,
      .send = [this](const PersonVo& who, bool yes) { SendAnswer(who.role_id, yes ? kYes : kNo); },
      .changed = [this] { FlushOpenByDef(config_.apply_view); },
      .most = 50});
  BaseProtocol::Init();
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [this] {
    SendGetMyTeam();
    SendGetApply();
  });
}

static PersonPtr MakeApplicant(const ArenaTeamCmd::Applicant& told) {
  auto who = std::make_shared<ArenaApplicant>();
  who->role_id = told.role_id;
  who->name = told.name;
  who->prof = told.prof;
  who->sex = told.sex;
  who->score = told.score;
  return who;
}

void ArenaTeam::RegisterAllProtocols() {
  using ArenaTeamCmd::Applicant;
  RegisterProtocol(config_.numbers.applied,
                   [this](const Applicant& who) { applyList_->Add(MakeApplicant(who)); });
  RegisterProtocol(config_.numbers.applicants, [this](bool takes_all, const List<Applicant>& told) {
    autoState_ = takes_all;
    std::vector<PersonPtr> all;
    for (const Applicant& who : told) all.push_back(MakeApplicant(who));
    applyList_->Set(std::move(all));
  });
  RegisterProtocol(config_.numbers.left, [this] {
    // The members go before OnExit runs, so that it finds the list empty. OnMembersChange isn't
    // called on this way.
    myTeam_.clear();
    OnExit();
    SendGetAllTeam();
    FlushOpenByDef(config_.page);
  });
}

// --- the team ---

int64_t ArenaTeam::GetMyLeaderId() const {
  for (const PersonPtr& member : myTeam_)
    if (static_cast<const ArenaMember&>(*member).isLeader) return member->role_id;
  return 0;
}

bool ArenaTeam::IsLeader() const { return HasTeam() && GetMyLeaderId() == RoleApi::GetRoleID(); }

std::vector<PersonPtr> ArenaTeam::GetOtherTeams() const {
  std::vector<PersonPtr> others = allList_;
  if (HasTeam())
    std::erase_if(others, [&](const PersonPtr& team) { return team->role_id == GetMyLeaderId(); });
  return others;
}

std::shared_ptr<ArenaMember> ArenaTeam::MakeMember(const ArenaTeamCmd::Member& told) {
  auto member = std::make_shared<ArenaMember>();
  member->role_id = told.role_id;
  member->name = told.name;
  member->prof = told.prof;
  member->sex = told.sex;
  member->isLeader = told.leads;
  member->body = int(told.body);
  member->weapon = int(told.weapon);
  return member;
}

void ArenaTeam::SetMembers(std::vector<PersonPtr> members) {
  const size_t before = std::exchange(myTeam_, std::move(members)).size();
  // Compares sizes only: growing from 2 to 3 calls OnMembersChange, a new leader among the same
  // three doesn't.
  if (myTeam_.size() != before) OnMembersChange();
  FlushOpenByDef(config_.page);
  FlushOpenByDef(config_.page + "#AllTeam");  // it leaves out the own team
  FlushMine();
}

std::shared_ptr<ArenaTeamVo> ArenaTeam::MakeTeam(const ArenaTeamCmd::Team& told) {
  auto team = std::make_shared<ArenaTeamVo>();
  team->role_id = told.leader;
  team->name = told.name;
  team->people = told.people;
  return team;
}

void ArenaTeam::SetTeams(std::vector<PersonPtr> teams) {
  allList_ = std::move(teams);
  // Teams with the fewest people come first, and equal ones keep the order they were given in.
  std::ranges::stable_sort(
      allList_, {}, [](const PersonPtr& team) { return static_cast<const ArenaTeamVo&>(*team).people; });
  FlushOpenByDef(config_.page + "#AllTeam");
}

// --- requests to join ---

void ArenaTeam::SendSetAuto(bool on) {
  // Set without waiting for the server; the next list of applicants brings its own value and
  // overwrites this one.
  autoState_ = on;
  SendProto(config_.numbers.take_all, on);
}

// True means only that the request went out, not that the team accepted.
bool ArenaTeam::SendJoin(int64_t leader_id) {
  if (HasTeam()) return ErrorRemind(L("CrossMatchTeam.Tip5")), false;
  SendProto(config_.numbers.join, leader_id);
  return true;
}

// The ID is copied into the callback, since who may be gone when the player confirms.
void ArenaTeam::AskKick(const PersonVo& who) {
  ShowCommon(kick_alert_, L("CrossMatchTeam.AskKick", {RichTextUtil::WithoutMarks(who.name)}),
             [this, role_id = who.role_id] { SendKick(role_id); });
}

void ArenaTeam::DoInvite(int channel) {
  if (lastInviteTime_ && Status::NowTime - *lastInviteTime_ <= kInvitePause)
    return ErrorRemind(L("CrossMatchTeam.Tip18", {GetInviteLeft()}));
  lastInviteTime_ = Status::NowTime;
  Chat::SendChatMsg(channel, L(config_.recruit, {RoleApi::GetRoleID()}),
                    {.cond = "CondId2", .allow_repeat = true, .record_type = CHAT_RECORD_TYPE::DONT_RECORD});
}

int ArenaTeam::GetInviteLeft() const {
  if (!lastInviteTime_) return 0;
  // Rounded up: 12.4 seconds after an invitation 17.6 remain, which gives 18. Past the pause it
  // stays at 0.
  return int(std::ceil(std::max(kInvitePause - (Status::NowTime - *lastInviteTime_), 0.0)));
}
