/*
 * Takes chat and system messages from the server, keeps them in one log per channel and builds the
 * rich-text lines that show them. A channel message is converted, dropped if its sender is
 * ignored, cleaned, logged, and then passed on to the team or guild. Letters are cleaned and
 * checked too, but end with the friends module instead of a channel log. System messages are split
 * by the bits of their type, and a bit without a notice of its own ends in the SYSTEM channel.
 */
#include "game/chat/chat_cc.h"

#include "engine/text/utf8.h"
#include "game/chat/chat_filter.h"
#include "game/chat/commands.h"
#include "game/friend/api.h"
#include "game/guild/api.h"
#include "game/login/api.h"
#include "game/mainui/api.h"
#include "game/scene/api.h"
#include "game/setting/api.h"
#include "game/team/api.h"
#include "ui/notice/sys_msg_ctrl.h"
#include "ui/rich_text/rich_text_util.h"

using namespace CHANNEL_TYPE;

void ChatCC::Init() {
  // The logs are made before the protocol is set up, because AddChannelMsg uses the log of ALL
  // without a check. An entry that exists already is kept.
  for (int channel = PRIVATE; channel <= FRIEND; ++channel) channel_list_.try_emplace(channel, false);
  channel_list_.try_emplace(ALL, true);
  channel_list_.try_emplace(CROSS, false);
  BaseProtocol::Init();
  SetChatLimitData();
}

void ChatCC::RegisterAllProtocols() {
  RegisterProtocol(ON(OnChatMsg));
  RegisterProtocol(ON(OnSystemMsg));
  RegisterProtocol(ON(OnPrivateChat));
  RegisterProtocol(ChatCmd::kHorns, [](Unread) {});
  RegisterProtocol(ChatCmd::kClear, [this](int channel) { ClearMsg(channel); });
  RegisterProtocol(ChatCmd::kBanned, [](int64_t role_id) { ChatLog::RemoveBanned(role_id); });
  RegisterProtocol(ChatCmd::kBannedByName,
                   [](const std::string& name, int count) { ChatLog::RemoveBanned(name, count); });
  RegisterProtocol(ChatCmd::kReport, ON(OnReport));
}

// --- messages ---

ChatCC::Channel* ChatCC::GetChannel(int channel) {
  auto found = channel_list_.find(channel);
  // Null for a number that Init hasn't made, such as a channel of a newer server.
  return found == channel_list_.end() ? nullptr : &found->second;
}

// Both logs hold the same message object, so a later change to it shows in both. A message of an
// unknown channel still reaches ALL.
void ChatCC::AddChannelMsg(const ChatMsgPtr& msg) {
  if (Channel* channel = GetChannel(msg->channel_type)) channel->log.Add(msg);
  if (msg->channel_type != SPEAKER) GetChannel(ALL)->log.Add(msg);
  Fire(MainUIEventType::CHAT_CHANGE);
}

// Goes past AddChatMsgByVO, so the text is neither filtered nor stripped of marks, and no
// blacklist applies.
void ChatCC::AddSystemMsg(const std::string& text) {
  auto msg = std::make_shared<ChatMsg>();
  msg->channel_type = SYSTEM;
  msg->content = text;
  AddChannelMsg(msg);
}

// Empties this one log: after clearing WORLD, its lines are still in ALL.
void ChatCC::ClearMsg(int channel) {
  if (Channel* cleared = GetChannel(channel)) cleared->log.Clear();
  Fire(MainUIEventType::CHAT_CHANGE);
}

// Common fields of channels and private letters.
template <class Sent>
static ChatMsgPtr ToMsg(const Sent& sent) {
  auto msg = std::make_shared<ChatMsg>();
  msg->role_id = sent.role_id;
  msg->name = sent.name;
  // Still the text as sent; the callers clean it before they pass the message on.
  msg->content = sent.content;
  msg->content_type = CHAT_CONTENT_TYPE(int(sent.content_type));
  msg->sex = sent.sex;
  msg->circle = sent.circle;
  msg->job = sent.job;
  msg->chatId = sent.chatId;
  msg->vip = sent.vip;
  msg->isHof = sent.signs.isHof == 1;
  msg->blueFlag = sent.signs.blueFlag;
  msg->nobility_level = sent.signs.nobility_level;
  return msg;
}

void ChatCC::OnChatMsg(const SCChatMsg& sent) {
  const ChatMsgPtr msg = ToMsg(sent);
  // Only the server itself speaks on these two, and it has no role id.
  const bool claims_to_be_server =
      msg->role_id && (sent.channel_type == SYSTEM || sent.channel_type == TIPMSG);
  // A message from role 5 on SYSTEM is shown in WORLD and falls under the rules for strangers
  // there; one with role 0 stays on SYSTEM.
  msg->channel_type = claims_to_be_server ? int(WORLD) : int(sent.channel_type);
  // Set before AddChatMsgByVO, where IsIgnored relies on it.
  msg->isMine = msg->role_id == RoleData::Instance->GetRoleID();
  msg->camp = sent.camp;
  // In a call for help this field carries the camp. It is set to 0 so that the line doesn't show
  // the camp as the player's circle.
  if (msg->channel_type == HELP) msg->camp_id = std::exchange(msg->circle, 0);
  msg->guild_pos = sent.guild_pos;
  msg->guildName = sent.guildName;
  msg->level = sent.level;
  msg->serverId = sent.serverId;
  AddChatMsgByVO(msg);
}

// Players whom the player has blocked, by name or by VIP level.
bool ChatCC::IsIgnored(const ChatMsg& msg) const {
  constexpr int kLeastVip = 2;
  const int channel = msg.channel_type;
  const bool is_for_strangers = channel == NEAR || channel == WORLD || channel == PRIVATE;
  // Comes first, so that players below the VIP limit still see their own texts.
  if (msg.isMine) return false;
  if (is_for_strangers && msg.vip < kLeastVip &&
      SettingApi::GetOneGuajiSetting(GUAJI_SETTING_TYPE::IGNORE_VIP2))
    return true;
  // The blacklist holds in every channel, unlike the VIP rule. The server's messages have role 0
  // and are never looked up.
  return msg.role_id && FriendApi::IsInBlackList(msg.role_id);
}

// Marks in texts of others can't do more than players may.
std::string ChatCC::Clean(const std::string& text) const {
  constexpr int kLongest = 1000;
  // Marks are checked last, on the text as it will be shown, because the cut may go through the
  // middle of one.
  return RichTextUtil::KeepMarksOfPlayers(utf8CutByFontCount(ChatFilter::Instance->Filter(text), kLongest));
}

void ChatCC::AddChatMsgByVO(const ChatMsgPtr& msg) {
  // Before everything else, so that an ignored text leaves no line, no unread sign and no copy
  // with team or guild.
  if (IsIgnored(*msg)) return;
  // The content of a recording is its name, which must stay unchanged for the recording to be
  // found.
  const bool is_audio = msg->content_type == CHAT_CONTENT_TYPE::AUDIO;
  if (!is_audio && msg->role_id)
    msg->content = Clean(msg->content);
  else if (!is_audio && msg->channel_type != SYSTEM)  // from the server itself, with any marks
    msg->content = ChatFilter::Instance->Filter(msg->content);
  // From here on the logs, the team and the guild share this message, so its content has to be
  // final.
  AddChannelMsg(msg);
  if (msg->channel_type == TEAM) {
    Team::AddChatMsg(msg);
    FlushOpenByDef("Chat", 0, "team");
  }
  constexpr CHAT_CONTENT_TYPE kOnlyHere{2};  // not kept by the guild's own window
  if (msg->channel_type == GUILD && msg->content_type != kOnlyHere) Guild::AddChatMsg(msg);
  // Only a closed chat needs the unread sign.
  if ((msg->channel_type == TEAM || msg->channel_type == GUILD) && !IsOpenByDef("Chat"))
    Remind(msg->channel_type, true);
}

void ChatCC::Remind(int tab, bool on) {
  // The casts give both branches one type, as insert and erase return different ones. Setting a
  // sign twice is harmless, but the event is fired each time.
  on ? void(unread_.insert(tab)) : void(unread_.erase(tab));
  Fire(MainUIEventType::CHAT_REMIND_CHANGE, tab, on);
}

void ChatCC::OnPrivateChat(const SCPrivateChat& sent) {
  const ChatMsgPtr msg = ToMsg(sent);
  if (msg->content_type != CHAT_CONTENT_TYPE::AUDIO) msg->content = Clean(msg->content);
  // Letters enter no channel log, not even ALL; they are kept by the role id in the message.
  if (!IsIgnored(*msg)) FriendApi::AddChatMsg(msg->role_id, msg);
}

// --- messages from the server ---

void ChatCC::OnSystemMsg(const SCSystemMsg& sent) {
  // One message may ask for several displays: type 5 is shown for bit 4, then for bit 1. Type 0
  // shows nothing, and bits above 15 are not looked at.
  for (int bit = 1 << 15; bit; bit >>= 1)
    if (sent.tips_type & bit) ShowSystemMsg(bit, sent.content);
}

void ChatCC::ShowSystemMsg(int bit, const std::string& text) {
  using namespace tagTipmsgType;
  auto& notices = *SysMsgCtrl::Instance;
  switch (bit) {
    case ttBarrage:
      // With barrages turned off the text is dropped; it doesn't move to the SYSTEM channel.
      if (!SettingApi::GetOneSysSetting(SETTING_TYPE::SHIELD_SYSTEM_BARRAGE)) notices.ShowBarrage(text);
      return;
    // Plays a fixed effect and leaves the text out.
    case ttAboveChatWindow: return notices.textEffect("bossOpen");
    case ttScreenCenter: return CenterNotice(text);
    case ttFlyTip: return notices.TellRefusal(text);
    case ttTipmsgWindow: return notices.FloatingLabel(text);
    default: AddSystemMsg(text);
  }
}

// On the first day of a server there are so many notices that only one per second is shown.
void ChatCC::CenterNotice(const std::string& text) {
  // A notice that comes too early is dropped, not delayed: after one at 10.0, one at 10.4 is lost
  // and one at 11.0 is shown. An empty text passes, and starts the pause as well.
  if (GetOpenServerDays() == 1 && NOW_TIME < next_notice_ && !text.empty()) return;
  next_notice_ = NOW_TIME + 1;
  SysMsgCtrl::Instance->CenterNoticeEffect(text);
}

// --- display ---

// Others may come from newer servers: their lines are white, without a picture.
static bool IsKnown(int channel) { return (channel >= PRIVATE && channel <= FRIEND) || channel == CROSS; }

Color3B GetChannelColor(int channel) {
  switch (channel) {
    case GUILD: return Str2C3b("28e054");
    case WORLD: return Str2C3b("fca134");
    case NEAR: return Str2C3b("d3c6b9");
    case TEAM: return Str2C3b("42c3ff");
    case SYSTEM: return Str2C3b("faff3d");
    case PRIVATE: return Str2C3b("fe78aa");
    case ALL: return Str2C3b("c4ad96");
    case TIPMSG: return {236, 224, 87};
    // SPEAKER or CROSS, known but without a color of their own, are yellow; an unknown 20 is
    // white.
    default: return IsKnown(channel) ? COLOR3B::YELLOW : COLOR3B::WHITE;
  }
}

// The channel's picture before a line, named as in words.txt.
static std::string GetChannelImage(int channel) {
  switch (channel) {
    case PRIVATE: return "ll_channel_sl";
    case NEAR: return "ll_channel_fj";
    case GUILD: return "ll_channel_bh";
    case TEAM: return "ll_channel_zd";
    case SYSTEM:
    case TIPMSG: return "ll_channel_xt";
    case WORLD: return "ll_channel_sj";
    // Other channels have pictures named by number, so SELL takes ll_channel_12.
    default: return "ll_channel_" + std::to_string(channel);
  }
}

std::string GetChatLine(const ChatMsg& msg) {
  std::string line;
  if (IsKnown(msg.channel_type))
    line = "{image;" + ResPath::GetChat(GetChannelImage(msg.channel_type)) + ";46,20}";
  // Signs of nobility follow 100 in the numbering: level 3 gives {chat;103;71}.
  if (msg.nobility_level) line += Format("{chat;%d;71}", {100 + msg.nobility_level});
  if (msg.camp)
    line += Format("{wordcolor;d7af25;%s}", {Language("CrossServer")["ThreeName2"][msg.camp].Str()});
  if (msg.chatId) line += Format("{chat;%d}", {msg.chatId});
  if (msg.isHof) line += "{chat;99;50}";
  // Without a name there is no one to click on and no colon, as with the texts of AddSystemMsg.
  if (msg.name.empty()) return line + msg.content;
  // Names skip Clean, and a mark inside one would break up the fields of the rolename mark below.
  const auto plain = RichTextUtil::WithoutMarks;
  line += Format("{rolename;d7af25;%s;%d;%d;%d;%d;%d;%d;%s;%d}",
                 {plain(msg.name), msg.serverId, msg.role_id, msg.sex, msg.job, msg.circle, msg.level,
                  plain(msg.guildName), msg.blueFlag});
  // A recording shows nothing after the colon, as its content is only a name.
  return line + "：" + (msg.content_type == CHAT_CONTENT_TYPE::AUDIO ? "" : msg.content);
}

std::vector<std::string> ChatCC::GetLastLines(int most) {
  const auto& msgs = GetChannel(ALL)->log.GetMsgs();
  std::vector<std::string> lines;
  // The smaller count keeps the unsigned difference from going below 0: of 3 messages with most =
  // 5 it starts at 3 - 3 = 0, of 50 at 45.
  for (size_t i = msgs.size() - std::min(msgs.size(), size_t(most)); i < msgs.size(); ++i)
    lines.push_back(GetChatLine(*msgs[i]));
  return lines;
}

PROVIDE(Chat::Clean, ChatCC::Clean);
PROVIDE(Chat::AddSystemMsg, ChatCC::AddSystemMsg);
PROVIDE(Chat::GetLastLines, ChatCC::GetLastLines);
