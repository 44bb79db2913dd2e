// Checks the player's texts, and sends them to the server.
#include "core/http_client.h"
#include "core/json.h"
#include "engine/io/codec.h"
#include "game/chat/chat_cc.h"
#include "game/chat/chat_filter.h"
#include "game/friend/api.h"
#include "game/login/api.h"
#include "game/role/role_data.h"

// On Windows, only developers use another client than the PC client.
static bool IsUnderRules() { return PLATFORM != Platform::Windows || IS_PC_CLIENT; }

// --- the operator's rules ---

void ChatCC::SetChatLimitData() {
  // Without an address there are no rules to load. An answer is kept only if its "ret" is 0; a
  // missing "ret" counts as -1, so a failed request leaves the rules as they were.
  const std::string url = SETTINGS["chat_rules_url"].Str();
  if (url.empty()) return;
  HttpClient::Request(url + "/api/chat_limit.php?plat_id=" + UrlEncode(SPID), "",
                      Tie([this](const std::string& body, int64_t) {
                        const Value reply = ReadJson(body);
                        if (reply && reply["ret"].Int(-1) == 0) chat_limit_data_ = reply["data"];
                      }));
}

// The first rule that fails gives the reason, with the bad words before level and VIP. The limits
// are the least values allowed: with a level of 30, a role of level 29 is refused and one of level
// 30 passes.
std::string ChatCC::GetLimit(const std::string& text) const {
  const auto& role = *RoleData::Instance;
  if (!IsUnderRules()) return "";
  if (chat_limit_data_["block_word"].View() == "1" && ChatFilter::Instance->IsIllegal(text, false))
    return L("Chat.Filter");
  const Value fresh = chat_limit_data_["new_server"];
  if (role.GetRoleLevel() < fresh["level"].Int()) return L("Chat.LevelLimit", {fresh["level"].Int()});
  if (role.GetVipLevel() < fresh["vip"].Int()) return L("Chat.VipLimit", {fresh["vip"].Int()});
  return "";
}

std::string ChatCC::WhyNoChat() {
  // Depends only on the provider, not on the channel or the role. ChatView also hides its tabs by
  // it.
  return IsInTable(SPID, SETTINGS["no_chat_spids"]) ? L("Common.OnCrossServerTip") : "";
}

// Callers take "" for "allowed", so a condition used here needs a tip that isn't empty.
static std::string WhyNot(const std::string& cond) {
  auto& conds = *GameCondMgr::Instance;
  return conds.GetValue(cond) ? "" : conds.GetTip(cond);
}

// --- sending ---

bool ChatCC::SendChatMsg(int channel, const std::string& text, const ChatSending& how) {
  // Commands skip the condition and the test for repeats, but the other checks still apply to
  // them.
  const bool is_command = text.starts_with("@");  // of developers, for the server
  // Each check runs only while no reason was found, so the player sees the first one that applies.
  std::string why = is_command ? "" : WhyNot(how.cond);
  if (why.empty()) why = WhyNoChat();
  if (why.empty() && text.empty()) why = L("Chat.NilContent");
  if (why.empty() && !how.allow_repeat && !is_command && text == last_content_)
    why = L("Chat.DuplicateContent");
  if (why.empty()) {
    // Stored before the check over HTTP answers, so that a second press in the meantime counts as
    // a repeat. PhpCheck clears it again if no answer comes.
    last_content_ = text;
    why = GetLimit(text);
  }
  if (!why.empty()) return ErrorRemind(why), false;

  // The answer may come after this method has returned, which is why the lambda copies its
  // arguments. The result true therefore means that the text passed the client's checks, not that
  // it was sent.
  PhpCheck(text, how.content_type, [=, this](bool allowed, const std::string& checked) {
    if (allowed) {
      CSChatMsg request;
      request.channel_type = channel;
      // The checked text can differ from the typed one, because the platform's check may change
      // it.
      request.content = checked;
      request.content_type = int(how.content_type);
      request.identifying_code = 1;
      request.record_type = int(how.record_type);
      return request.EncodeAndSend();
    }
    // The server gets nothing in this case. The message goes straight into the local channel, with
    // the text as typed.
    auto msg = MakeMyMsg(text, CHAT_CONTENT_TYPE::TEXT);  // only shown to the player
    msg->channel_type = channel;
    AddChatMsgByVO(msg);
  });
  return true;
}

// Works like SendChatMsg, with a fixed condition and its own rule for repeats: they are refused
// only if the operator's "continuous" is "1". The last text is shared with the channels, so under
// that rule a text just sent to a channel can't follow as a letter.
bool ChatCC::SendPrivateChat(int64_t role_id, const std::string& name, const std::string& text,
                             CHAT_CONTENT_TYPE kind) {
  const bool no_repeats = IsUnderRules() && chat_limit_data_["continuous"].View() == "1";
  std::string why = WhyNot("CondId3");
  if (why.empty()) why = WhyNoChat();
  // With "1" the operator restricts letters to friends, who are looked up by name.
  if (why.empty() && chat_limit_data_["private_chat"].View() == "1" && !FriendApi::IsFriend(name))
    why = L("Chat.CanNotPrivateChatNotFriend");
  if (why.empty() && text.empty()) why = L("Chat.NilContent");
  if (why.empty() && no_repeats && text == last_content_) why = L("Chat.DuplicateContent");
  if (why.empty()) why = GetLimit(text);
  if (!why.empty()) return ErrorRemind(why), false;
  if (no_repeats) last_content_ = text;

  auto msg = MakeMyMsg(text, kind);
  // The filter changes only the copy in the player's own list. The check below gets the text as
  // typed.
  if (kind == CHAT_CONTENT_TYPE::TEXT) msg->content = ChatFilter::Instance->Filter(text);
  // Added at once, without waiting for the check. The server doesn't send the writer a copy of his
  // letter, so this is where he gets it.
  FriendApi::AddChatMsg(role_id, msg);
  PhpCheck(text, kind, [=](bool allowed, const std::string& checked) {
    if (!allowed) return;
    CSPrivateChat request;
    request.name = name;
    request.content = checked;
    request.content_type = int(kind);
    request.identifying_code = 1;
    request.EncodeAndSend();
  });
  return true;
}

// A snapshot of the role as it is now; later changes of level or VIP don't reach the message. The
// channel isn't set here, so a caller who adds it to a channel must do that.
ChatMsgPtr ChatCC::MakeMyMsg(const std::string& text, CHAT_CONTENT_TYPE kind) const {
  const auto& role = *RoleData::Instance;
  auto msg = std::make_shared<ChatMsg>();
  msg->isMine = true;
  msg->role_id = role.GetRoleID();
  msg->name = role.GetRoleName();
  msg->content = text;
  msg->content_type = kind;
  msg->sex = role.GetRoleSex();
  msg->job = role.GetRoleJob();
  msg->circle = role.GetRoleCircle();
  msg->level = role.GetRoleLevel();
  msg->vip = role.GetVipLevel();
  msg->camp = role.GetAttr<int>(OBJ_ATTR::ACTOR_CAMP_INDEX);
  msg->serverId = LoginApi::GetState().now_serverID;
  return msg;
}

double ChatCC::SetChannelCdEndTime(int id) {
  constexpr double ChannelCD = 15, ChannelCDVIP = 5, DevChanelCD = 1, kBeyond = 0.1;
  Channel* channel = GetChannel(id);
  if (!channel) return 0;
  // The provider "dev" is tested first and wins over VIP. At time 100 the end is 101.1 for "dev",
  // 105.1 with VIP and 115.1 without; kBeyond adds the tenth.
  const double length = SPID == "dev"                           ? DevChanelCD
                        : RoleData::Instance->GetVipLevel() > 0 ? ChannelCDVIP
                                                                : ChannelCD;
  return channel->cd_end_time = NOW_TIME + length + kBeyond;
}

double ChatCC::GetChannelCdEndTime(int id) {
  const Channel* channel = GetChannel(id);
  // An unknown channel gives 0, the same as one where no wait was ever set.
  return channel ? channel->cd_end_time : 0;
}

// --- the operator's check of the content, if there is one ---

void ChatCC::PhpCheck(const std::string& text, CHAT_CONTENT_TYPE kind, Checked done) {
  const std::string url = SETTINGS["chat_monitor_url"].Str();
  // The order of these exits matters. Voice messages pass unchecked, and the QQ client must branch
  // off before the address is tested, as its check uses another address and also works without
  // this one.
  if (SPID == "dev" || kind == CHAT_CONTENT_TYPE::AUDIO) return done(true, text);
  if (IS_QQ_CLIENT) return PhpCheckQQ(text, std::move(done));
  if (url.empty()) return done(true, text);
  const LoginApi::State login = LoginApi::GetState();
  HttpClient::Request(url + Format("/game/checkmsg?account=%s&actorid=%d&day=%d&vip=%d&content=%s",
                                   {UrlEncode(login.account_name), login.now_role_id, GetOpenServerDays(),
                                    RoleData::Instance->GetVipLevel(), UrlEncode(text)}),
                      "", Tie([this, text, done](const std::string& body, int64_t size) {
                        // An answer of 1 forbids the text, and other numbers allow it. An empty
                        // body counts as no answer: done isn't called, so nothing is sent, and the
                        // player is told to try again.
                        if (size > 0) return done(Value(body).Int() != 1, text);
                        last_content_.clear();  // the player may send it again
                        ErrorRemind(L("Login.NoAnswer"));
                      }));
}

// Texts are always sent, as changed by the platform; only names can be refused.
void ChatCC::PhpCheckQQ(const std::string& text, Checked done) {
  CheckName(text, [done](bool, const std::string& checked) { done(true, checked); });
}

void ChatCC::CheckName(const std::string& text, Checked done) {
  constexpr int kForbidden = 1;
  const std::string url = GLOBAL_CONFIG["param_list"]["uic_filter"].Str();
  // Without an address each text is allowed unchanged, and done runs before this method returns.
  // Callers must be ready for both, an immediate and a later call.
  if (url.empty()) return done(true, text);
  const LoginApi::State login = LoginApi::GetState();
  HttpClient::Request(
      url + Format("?openid=%s&openkey=%s&msg=%s", {UrlEncode(login.qqClientInfo.openid),
                                                    UrlEncode(login.qqClientInfo.openkey), UrlEncode(text)}),
      "", Tie([text, done](const std::string& body, int64_t) {
        if (const Value reply = ReadJson(body))
          done(reply["code"].Int() != kForbidden, reply["msg"].Str(text));
      }));
}

// Forwards a report of the server to the operator.
void ChatCC::OnReport(int spid, int channel, const std::string& content) {
  const std::string url = SETTINGS["chat_monitor_url"].Str();
  // Uses the same address as PhpCheck, so without it reports are dropped.
  if (url.empty()) return;
  const LoginApi::State login = LoginApi::GetState();
  // Provider, channel and content come from the server's message, while server, role and name are
  // those of the player logged in here. The answer is of no interest, so there is no callback.
  HttpClient::Request(url + Format("/chat/send?spid=%d&num=%d&chanid=%d&actorid=%d&actorname=%s&content=%s",
                                   {spid, login.now_serverID, channel, login.now_role_id,
                                    UrlEncode(RoleData::Instance->GetRoleName()), UrlEncode(content)}));
}

PROVIDE(Chat::CheckName, ChatCC::CheckName);
PROVIDE(Chat::SendChatMsg, ChatCC::SendChatMsg);
PROVIDE(Chat::SendPrivateChat, ChatCC::SendPrivateChat);
PROVIDE(Chat::SetChannelCdEndTime, ChatCC::SetChannelCdEndTime);
PROVIDE(Chat::GetChannelCdEndTime, ChatCC::GetChannelCdEndTime);
