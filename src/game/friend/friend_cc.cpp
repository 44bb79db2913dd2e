/*
 * Keeps the player's relations and conversations on the client. The lists are filled from server
 * messages: each player told becomes a FriendVo, SetRelationVo puts it in its list, and Changed
 * tells the listeners which kinds to read again. Letters, whether live, sent while offline or
 * restored from the cache, go through AddChatMsg into talks_, keyed by role id. Strangers have no
 * list from the server but are found among the talks. Unread letters are written to the cache on
 * Delete and read back when the main role's data arrives.
 */
#include "game/friend/friend_cc.h"

#include "core/json.h"
#include "core/process.h"
#include "game/chat/api.h"
#include "game/friendship/api.h"
#include "game/setting/api.h"
#include "ui/api.h"
#include "ui/people/person_menu.h"
#include "ui/rich_text/rich_text_util.h"

void FriendCC::Init() {
  // Made before BaseProtocol::Init, so that OnApply and OnResult have it from the first message
  // on.
  applies_ = New<Requests>(Requests::Config{
      .tip = MAINUI_TIP_TYPE::SOCIETY,
      .view = "FriendApply",
      .send = [](const PersonVo& who,
                 bool yes) { SendProto(FriendCmd::kAnswer, yes, FriendType::Friend, who.role_id); },
      .changed =
          [this] {
            Fire(EventApplyUpdate);
            DoRemindDelayTime("ApplyAddFriends");
          },
      .server_confirms = true});
  BaseProtocol::Init();
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [this] { SendGetRelationShip(), RestoreUnread(); });
}

void FriendCC::Delete() {
  // Comes first, while the talks are still there to be written.
  KeepUnread();
  BaseProtocol::Delete();
}

void FriendCC::RegisterAllProtocols() {
  RegisterProtocol(FriendCmd::kApplied, ON(OnApply));
  RegisterProtocol(FriendCmd::kChanged, ON(OnResult));
  RegisterProtocol(FriendCmd::kAll, [this](const List<FriendCmd::Known>& all) {
    // This message carries the whole of the lists, so the old entries go; kNews below merges into
    // them instead.
    relations_.clear();
    int changed = 0;
    // Collects the kinds as bits, so that listeners hear once for each kind and not once for each
    // player. A friend (1) and a foe (2) together give 3.
    for (const FriendCmd::Known& told : all) changed |= TakeRelation(told);
    Changed(changed);
  });
  RegisterProtocol(FriendCmd::kNews, [this](const List<FriendCmd::Seen>& some) {
    int changed = 0;
    for (FriendCmd::Seen told : some) {
      const FriendVo* old = Find(FriendType::Friend, told.role_id);
      // This message does not say who is sworn. The flag is carried over from the old entry, or
      // the new one would wipe it; a player who was no friend before gets false.
      told.is_sworn = old && old->inShip;
      changed |= TakeRelation(told);
    }
    Changed(changed);
  });
  RegisterProtocol(FriendCmd::kLetters, ON(OnLetters));
}

void FriendCC::AskAddOrDeleteSomeBody(FriendOperate operation, FriendType kind, int64_t role_id,
                                      const std::string& name, int flag) {
  // Just the removal of a friend whose name is known asks for confirmation; other requests go out
  // at once.
  if (operation != FriendOperate::Del || kind != FriendType::Friend || name.empty())
    return SendAddOrDelete(operation, kind, role_id, name, flag);
  ShowCommon(alert_, L("Friend.Tip1", {RichTextUtil::WithoutMarks(name)}),
             [=, this] { SendAddOrDelete(operation, kind, role_id, name, flag); });
}

void FriendCC::TracePlayer(const std::string& name) {
  ShowCommon(
      trace_alert_, L("Society.TraceTip1"), [=, this] { SendTracePlayer(name); }, Alert::ThisDialog);
}

// --- the lists ---

void FriendCC::OnApply(const FriendCmd::Applicant& told) {
  auto who = std::make_shared<PersonVo>();
  who->role_id = told.role_id;
  who->name = told.name;
  who->level = told.level;
  who->prof = told.prof;
  who->sex = told.sex;
  who->guild_name = told.guild;
  who->circle = told.circle;
  // With this setting on, the request is refused at once and the player never sees it.
  if (SettingApi::GetOneSysSetting(SETTING_TYPE::FRIEND_REQUEST))
    return SendProto(FriendCmd::kAnswer, false, FriendType::Friend, who->role_id);
  applies_->Add(who);
}

void FriendCC::OnResult(const FriendCmd::Change& change) {
  const auto kind = change.kind.As<FriendType>();
  // The kind becomes a key of relations_ and a shift below, so an unknown number must stop here.
  if (kind > FriendType::Stranger) throw ScriptError("there is no such relation");
  auto vo = std::make_shared<FriendVo>();
  vo->role_id = change.role_id;
  vo->is_online = change.is_online;
  // Name, level and the rest are sent just for an added player; a removal carries little more than
  // the role id, which is enough to find the entry.
  if (change.operation == FriendOperate::Add) {
    vo->name = change.name;
    vo->level = change.level;
    vo->prof = change.prof;
    vo->circle = change.circle;
    vo->sex = change.sex;
    vo->guild_name = change.guild;
    vo->vip = change.vip;
    vo->nobi_lv = change.nobility;
    SetRelationVo(kind, vo);
    // The player is now on a list, so a waiting request from them is settled.
    applies_->Remove(vo->role_id);
  } else {
    std::erase_if(relations_[kind], [&](const FriendPtr& other) { return other->role_id == vo->role_id; });
  }
  Changed(1 << int(kind));
}

// Stores the player in each list named by the bits of kinds and returns those bits, for the caller
// to gather for Changed.
int FriendCC::TakeRelation(const FriendCmd::Known& told) {
  FriendVo vo;
  vo.role_id = told.role_id;
  vo.is_online = told.is_online;
  vo.name = told.name;
  vo.prof = told.prof;
  vo.level = told.level;
  vo.circle = told.circle;
  vo.sex = told.sex;
  vo.guild_name = told.guild;
  // Turns a duration into a moment, so it stays right as time passes: at server time 10000, 600
  // seconds away gives 9400. Players online or with a negative value get no time here.
  if (!vo.is_online && told.away >= 0) vo.login_time = int64_t(GetServerTime()) - told.away;
  vo.hasTeam = told.has_team == 1;
  vo.vip = told.vip;
  vo.inShip = told.is_sworn;
  vo.nobi_lv = told.nobility;
  SetRelationShip(told.kinds, vo);
  return told.kinds;
}

// A player can be a friend and a foe at once, with an entry in each list.
void FriendCC::SetRelationShip(int kinds, const FriendVo& vo) {
  for (FriendType kind : {FriendType::Friend, FriendType::Enemy, FriendType::BlackList})
    if (kinds >> int(kind) & 1) SetRelationVo(kind, std::make_shared<FriendVo>(vo));
}

// Adds the entry, or replaces the one with the same role id at its old position, so a player
// stands once in a list. The old object is dropped from the list, not updated.
void FriendCC::SetRelationVo(FriendType kind, const FriendPtr& vo) {
  vo->type = kind;
  auto& list = relations_[kind];
  const auto old = std::ranges::find(list, vo->role_id, &PersonVo::role_id);
  old == list.end() ? list.push_back(vo) : void(*old = vo);
  // Blocking a player also throws away the conversation with its unread letters.
  if (kind == FriendType::BlackList) talks_.erase(vo->role_id);
}

// Takes one bit for each FriendType, so 4 means the black list. Strangers have no event of their
// own, but EventUpdate is sent in any case, even for 0.
void FriendCC::Changed(int kinds) {
  for (int kind = 0; kind <= int(FriendType::ApplyList); ++kind)
    if (kinds >> kind & 1) Fire(FriendApi::RERATION_INFO_CHANGE, FriendType(kind));
  Fire(EventUpdate);
  DoRemindDelayTime("FriendChat");
}

std::vector<PersonPtr> FriendCC::GetRelationShip(FriendType kind, bool by_letters) const {
  std::vector<FriendPtr> list;
  if (const auto found = relations_.find(kind); found != relations_.end()) list = found->second;
  if (kind == FriendType::Stranger)
    for (const auto& [role_id, talk] : talks_)
      if (talk.with && !Find(FriendType::Friend, role_id) && !Find(FriendType::Enemy, role_id))
        list.push_back(talk.with);
  for (const FriendPtr& vo : list) {
    const auto talk = talks_.find(vo->role_id);
    // This writes into the shared entries and not into copies, so the time holds until the next
    // call sets it again.
    vo->chatTime = by_letters && talk != talks_.end() ? talk->second.last_time : 0;
  }
  // Sorts downwards by last letter, then online, then level. An offline player who wrote at 50
  // stands before an online one without letters, who has 0. Equal players keep their order.
  std::ranges::stable_sort(list, std::greater(), [](const FriendPtr& vo) {
    return std::tuple(vo->chatTime, vo->is_online, vo->level);
  });
  return {list.begin(), list.end()};
}

// Returns null if there is no such player. The pointer is borrowed from the list and should not be
// kept, as the next message about the player may replace the entry.
const FriendVo* FriendCC::Find(FriendType kind, int64_t role_id) const {
  const auto list = relations_.find(kind);
  if (list == relations_.end()) return nullptr;
  const auto found = std::ranges::find(list->second, role_id, &PersonVo::role_id);
  return found == list->second.end() ? nullptr : found->get();
}

const FriendVo* FriendCC::Find(FriendType kind, const std::string& name) const {
  const auto list = relations_.find(kind);
  if (list == relations_.end()) return nullptr;
  const auto found = std::ranges::find(list->second, name, &PersonVo::name);
  return found == list->second.end() ? nullptr : found->get();
}

std::vector<int> FriendCC::GetMenu(FriendType kind) {
  using namespace ROLE_ENUM_TYPE;
  switch (kind) {
    case FriendType::Friend: return {Equip, Change, DelFriend, AddBlack, InviteTeam};
    case FriendType::Enemy: return {Equip, Change, AddFriend, DelFoe, InviteTeam};
    case FriendType::BlackList: return {Equip, Change, DelBlack, InviteTeam};
    case FriendType::Stranger: return {Equip, Change, AddFriend, AddBlack, InviteTeam};
    default: return {Equip, Change, InviteTeam};
  }
}

// --- letters ---

void FriendCC::AddChatMsg(int64_t role_id, const ChatMsgPtr& msg) {
  // Creates the talk if this is the first letter.
  Talk& talk = talks_[role_id];
  talk.log.with = role_id;
  talk.log.Add(msg);
  talk.last_time = NOW_TIME;
  // Letters of the other side count as unread and renew what is known of the writer, so level and
  // vip follow the latest letter. The player's own letters touch just the log and the time.
  if (!msg->isMine) {
    talk.unread.push_back(msg);
    talk.with = std::make_shared<FriendVo>();
    talk.with->type = FriendType::Stranger;
    talk.with->role_id = role_id;
    talk.with->name = msg->name;
    talk.with->sex = msg->sex;
    talk.with->prof = msg->job;
    talk.with->circle = msg->circle;
    talk.with->level = msg->level;
    talk.with->vip = msg->vip;
    DoRemindDelayTime("FriendChat");
    // No tip while the friends' page is open, where the letter can be seen already.
    if (GameCondMgr::Instance->GetValue("CondId93") && !IsOpenByDef("Mail#Friend"))
      Mainui::InvateTip(MAINUI_TIP_TYPE::FRIEND_CHAT, 1,
                        Tie([name = msg->name] { Chat::OpenLetters(name); }));
  }
  Fire(EventFriendChat);
}

void FriendCC::OnLetters(const List<FriendCmd::Letter>& letters) {
  for (const FriendCmd::Letter& letter : letters) {
    auto msg = std::make_shared<ChatMsg>();
    msg->role_id = letter.role_id;
    msg->name = letter.name;
    msg->time = double(letter.time);
    msg->level = letter.level;
    msg->sex = letter.sex;
    msg->job = letter.prof;
    msg->content = Chat::Clean(letter.text);
    msg->vip = letter.vip;
    msg->nobility_level = letter.nobility;
    // AddChatMsg does not ask about the black list itself, and would open a new talk with a
    // blocked player.
    if (!IsInBlackList(msg->role_id)) AddChatMsg(msg->role_id, msg);
  }
}

int FriendCC::GetMsgCount(int64_t role_id) const {
  const auto talk = talks_.find(role_id);
  return talk == talks_.end() ? 0 : int(talk->second.unread.size());
}

void FriendCC::ClearMsgCount(int64_t role_id) {
  const auto talk = talks_.find(role_id);
  if (talk == talks_.end()) return;
  // Clears the time too, so the talk loses its lead in the order by letters, even if nothing was
  // unread.
  talk->second.last_time = 0;
  // With no unread letters the reminder cannot change, so it is not asked for again.
  if (talk->second.unread.empty()) return;
  talk->second.unread.clear();
  DoRemindDelayTime("FriendChat");
}

bool FriendCC::GetFriendRemind() const {
  return std::ranges::any_of(talks_, [](const auto& talk) { return !talk.second.unread.empty(); });
}

// The role id in the key keeps the letters of several roles on one device apart.
static std::string UnreadKey() { return "UNREAD_LETTERS_" + std::to_string(RoleData::Instance->GetRoleID()); }

void FriendCC::KeepUnread() const {
  Value letters = Value::NewTable();
  for (const auto& [role_id, talk] : talks_) {
    // Compares the message objects themselves: an unread letter is kept only if the log still
    // holds that same object.
    const std::set<ChatMsgPtr> left(talk.log.GetMsgs().begin(), talk.log.GetMsgs().end());
    for (const ChatMsgPtr& msg : talk.unread) {
      if (!left.contains(msg)) continue;  // removed by a ban
      letters.Push({{"from", role_id},
                    {"name", msg->name},
                    {"content", msg->content},
                    {"kind", int(msg->content_type)},
                    {"time", msg->time},
                    {"sex", msg->sex},
                    {"job", msg->job},
                    {"circle", msg->circle},
                    {"level", msg->level},
                    {"vip", msg->vip},
                    {"nobility", msg->nobility_level}});
    }
  }
  // Written even when the list is empty, so that letters read in the meantime do not come back
  // from an older save.
  SetCache(UnreadKey(), WriteJson(letters));
}

void FriendCC::RestoreUnread() {
  // The event can come again while talks are in memory; restoring then would add letters to
  // conversations already going on.
  if (!talks_.empty()) return;
  for (const Value& letter : ReadJson(GetCache(UnreadKey()))) {
    auto msg = std::make_shared<ChatMsg>();
    msg->role_id = letter["from"].Int();
    msg->name = letter["name"].Str();
    msg->content = letter["content"].Str();
    msg->content_type = CHAT_CONTENT_TYPE(letter["kind"].Int());
    msg->time = letter["time"].Num();
    msg->sex = int(letter["sex"].Int());
    msg->job = int(letter["job"].Int());
    msg->circle = int(letter["circle"].Int());
    msg->level = int(letter["level"].Int());
    msg->vip = int(letter["vip"].Int());
    msg->nobility_level = int(letter["nobility"].Int());
    // Goes the same way as a new letter, which brings back the writer and the reminder. The letter
    // keeps its own time, but the talk's last_time becomes the present.
    AddChatMsg(msg->role_id, msg);
  }
  SetCache(UnreadKey(), "");  // a change of the server leads here again
}

PROVIDE(FriendApi::AskAddOrDeleteSomeBody, FriendCC::AskAddOrDeleteSomeBody);
PROVIDE(FriendApi::SendGetRelationShip, FriendCC::SendGetRelationShip);
PROVIDE(FriendApi::AddChatMsg, FriendCC::AddChatMsg);
PROVIDE(FriendApi::IsFriend, FriendCC::IsFriend);
PROVIDE(FriendApi::IsBlack, FriendCC::IsBlack);
PROVIDE(FriendApi::IsInBlackList, FriendCC::IsInBlackList);

// --- in the menu on a player's name ---

static void Ask(FriendOperate operation, FriendType kind, const PersonVo& who) {
  FriendCC::Instance->AskAddOrDeleteSomeBody(operation, kind, who.role_id, who.name, 0);
}
static bool IsFriendly(const PersonVo& who) { return FriendCC::Instance->IsFriend(who.name); }
// The four conditions come in opposite pairs and go by name, so of adding and removing a friend
// just one fits a player at a time. The same holds for the black list.
static bool IsNoFriend(const PersonVo& who) { return !FriendCC::Instance->IsFriend(who.name); }
static bool IsHeard(const PersonVo& who) { return !FriendCC::Instance->IsBlack(who.name); }
static bool IsUnheard(const PersonVo& who) { return FriendCC::Instance->IsBlack(who.name); }

// The entries for foes have no condition here, unlike those above them.
static const MenuEntry friend_entries[]{
    {ROLE_ENUM_TYPE::Private, [](const PersonVo& who) { Chat::AddPrivateRequset(who.name); }, &IsFriendly},
    {ROLE_ENUM_TYPE::AddFriend, [](const PersonVo& who) { Ask(FriendOperate::Add, FriendType::Friend, who); },
     &IsNoFriend},
    {ROLE_ENUM_TYPE::DelFriend, [](const PersonVo& who) { Ask(FriendOperate::Del, FriendType::Friend, who); },
     &IsFriendly},
    {ROLE_ENUM_TYPE::AddBlack,
     [](const PersonVo& who) { Ask(FriendOperate::Add, FriendType::BlackList, who); }, &IsHeard},
    {ROLE_ENUM_TYPE::DelBlack,
     [](const PersonVo& who) { Ask(FriendOperate::Del, FriendType::BlackList, who); }, &IsUnheard},
    {ROLE_ENUM_TYPE::DelFoe, [](const PersonVo& who) { Ask(FriendOperate::Del, FriendType::Enemy, who); }},
    {ROLE_ENUM_TYPE::TrackFoe, [](const PersonVo& who) { FriendCC::Instance->TracePlayer(who.name); }}};

static Value GetUnsworn() {
  std::vector<PersonPtr> list = FriendCC::Instance->GetRelationShip(FriendType::Friend);
  std::erase_if(list, [](const PersonPtr& who) {
    // The cast holds because GetRelationShip builds its result from FriendVo objects; inShip does
    // not exist in PersonVo.
    return who->circle < Friendship::kCircle || static_cast<const FriendVo&>(*who).inShip;
  });
  return Value::ListOf(list);
}
PROVIDE(FriendApi::GetUnsworn, GetUnsworn);
