#include "game/cross_match/team/arena_team.h"

#include "game/chat/api.h"
#include "game/role/api.h"

static constexpr double kInvitePause = 30;  // seconds

void ArenaTeam::Init() {
  constexpr int kYes = 1, kNo = 2;
  applyList = New<Requests>(Requests::Config{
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

void ArenaTeam::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::CrossServer;
  const auto& received = config_.received;
  RegisterProtocol(received.team, ON(OnMyTeam));
  RegisterProtocol(received.all, ON(OnTeamList));
  RegisterProtocol(received.apply, [this](MsgReader& in) { applyList->Add(ReadApplicant(in)); });
  RegisterProtocol(received.apply_list, ON(OnApplyList));
  RegisterProtocol(received.exit, [this](MsgReader&) {
    myTeam.clear();
    applyList->Clear();  // nobody else could answer them
    OnExit();
    SendGetAllTeam();
    FlushOpenByDef(config_.page);
  });
}

// --- the team ---

int64_t ArenaTeam::GetMyLeaderId() const {
  for (const PersonPtr& member : myTeam)
    if (static_cast<const ArenaMember&>(*member).isLeader) return member->role_id;
  return 0;
}

bool ArenaTeam::IsLeader() const { return HasTeam() && GetMyLeaderId() == RoleApi::GetRoleID(); }

std::vector<PersonPtr> ArenaTeam::GetOtherTeams() const {
  std::vector<PersonPtr> others = allList;
  if (HasTeam())
    std::erase_if(others, [&](const PersonPtr& team) { return team->role_id == GetMyLeaderId(); });
  return others;
}

void ArenaTeam::OnMyTeam(MsgReader& in) {
  const size_t before = myTeam.size();
  myTeam.clear();
  ReadTeam(in);
  if (!HasTeam()) applyList->Clear();
  if (myTeam.size() != before) OnMembersChange();
  FlushOpenByDef(config_.page);
  FlushOpenByDef(config_.page + "#AllTeam");  // which leaves out the own one
  FlushMine();
}

void ArenaTeam::OnTeamList(MsgReader& in) {
  allList.clear();
  for (int count = ReadTeamCount(in); count > 0; --count) {
    auto team = std::make_shared<ArenaTeamVo>();
    team->role_id = in.UInt();
    team->name = in.Str();
    team->people = in.UChar();
    ReadScore(in, *team);
    allList.push_back(team);
  }
  std::ranges::stable_sort(
      allList, {}, [](const PersonPtr& team) { return static_cast<const ArenaTeamVo&>(*team).people; });
  FlushOpenByDef(config_.page + "#AllTeam");
}

// --- who asks to join ---

PersonPtr ArenaTeam::ReadApplicant(MsgReader& in) {
  auto who = std::make_shared<ArenaApplicant>();
  who->role_id = in.UInt();
  who->name = in.Str();
  who->prof = in.UChar();
  who->sex = in.UChar();
  who->score = in.UInt();
  return who;
}

void ArenaTeam::OnApplyList(MsgReader& in) {
  autoState = in.Char() == 1;
  std::vector<PersonPtr> all;
  for (int count = in.UShort(); count > 0; --count) all.push_back(ReadApplicant(in));
  applyList->Set(std::move(all));
}

void ArenaTeam::SendSetAuto(bool on) {
  autoState = on;
  SendProto(config_.sent.set_auto, Char(on));
}

bool ArenaTeam::SendJoin(int64_t leader_id) {
  if (HasTeam()) return ErrorRemind(L("CrossMatchTeam.Tip5")), false;
  SendProto(config_.sent.join, UInt(leader_id));
  return true;
}

void ArenaTeam::DoInvite(int channel) {
  if (lastInviteTime && Status::NowTime - *lastInviteTime <= kInvitePause)
    return ErrorRemind(L("CrossMatchTeam.Tip18", {GetInviteLeft()}));
  lastInviteTime = Status::NowTime;
  Chat::SendChatMsg(channel, L(config_.recruit, {RoleApi::GetRoleID()}),
                    {.cond = "CondId2", .allow_repeat = true, .record_type = CHAT_RECORD_TYPE::DONT_RECORD});
}

int ArenaTeam::GetInviteLeft() const {
  if (!lastInviteTime) return 0;
  return int(std::ceil(std::max(kInvitePause - (Status::NowTime - *lastInviteTime), 0.0)));
}
