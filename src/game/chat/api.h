// What other features ask of the chat.
#pragma once
#include <memory>

#include "core/port.h"

struct ChatMsg;  // see ui/chat/chat_log.h

namespace CHANNEL_TYPE {
// clang-format off
enum : int {
  PRIVATE = 0, NEAR = 1, SPEAKER = 2, GUILD = 3, TEAM = 4, BIGTEAM = 5, SCENE = 6, TIPMSG = 7, CAMP = 8, SYSTEM = 9,
  WORLD = 10, HELP = 11, SELL = 12, FRIEND = 13,
  ALL = 255,  // what all channels have said, but for the horns of SPEAKER
  CROSS = 9999
};
// clang-format on
}  // namespace CHANNEL_TYPE

enum class CHAT_CONTENT_TYPE { TEXT, AUDIO };  // of AUDIO the content is the name of a recording
enum class CHAT_RECORD_TYPE { RECORD, DONT_RECORD };

struct ChatSending {
  CHAT_CONTENT_TYPE content_type = CHAT_CONTENT_TYPE::TEXT;
  std::string cond = "CondId1";  // who may; others are told why not
  bool allow_repeat = false;     // the same text as the last one
  CHAT_RECORD_TYPE record_type = CHAT_RECORD_TYPE::RECORD;
};

inline bool BAN_CHAT = false;  // nobody may say anything

namespace Chat {
constexpr int CHAT_LEVEL_LIMIT = 40;  // who has less only listens

// Texts may have the marks that players may send (RichTextUtil::KeepMarksOfPlayers). Both answer false when the
// client itself refuses the text, and have told the player why.
//   Chat::SendChatMsg(CHANNEL_TYPE::GUILD, text, {.cond = "CondId2", .allow_repeat = true});
inline Port<bool(int channel, const std::string& text, const ChatSending& how)> SendChatMsg{
    "ChatCC.SendChatMsg"};
inline Port<bool(int64_t role_id, const std::string& name, const std::string& text, CHAT_CONTENT_TYPE kind)>
    SendPrivateChat{"ChatCC.SendPrivateChat"};
// On the game clock; each channel waits between two texts. The first starts that.
inline Port<double(int channel)> SetChannelCdEndTime{"ChatCC.SetChannelCdEndTime"};
inline Port<double(int channel)> GetChannelCdEndTime{"ChatCC.GetChannelCdEndTime"};

inline Port<void(const std::string& text)> AddSystemMsg{"ChatCC.AddSystemMsg"};  // for this player alone
// Opens the letters to that player, whose name the page then asks for, once. The first is for who wants to write, the second
// also for who may only read.
inline Port<void(const std::string& name)> AddPrivateRequset{"ChatCtrl.AddPrivateRequset"};
inline Port<void(const std::string& name)> OpenLetters{"ChatCtrl.OpenLetters"};
inline Port<std::string()> TakePrivateSelectName{"ChatCtrl.private_select_name"};
// Shows an item to others: puts it into the text that the player writes. False: there is none.
inline Port<bool(const Value& item)> AddItem{"ChatComCtrl.AddItem"};

inline Port<bool(const std::string& text, bool is_name)> IsIllegal{"ChatFilter.IsIllegal"};
// Asks the platform of the QQ client, which answers with the name as it may be.
inline Port<void(const std::string& name, std::function<void(bool allowed, const std::string& name)> done)>
    CheckName{"ChatCC.CheckName"};
// What another player has written, as it may be shown: without bad words, and with no more marks than players may send.
inline Port<std::string(const std::string& text)> Clean{"ChatCC.Clean"};
// To a player who called for help, with what the call said; asks first.
inline Port<void(const Value& call)> ClickHelpTran{"ChatCtrl.ClickHelpTran"};
// Of all channels, as the strip on the main interface shows them: texts with marks, the newest last.
inline Port<std::vector<std::string>(int most)> GetLastLines{"ChatCC.GetChannel"};
}  // namespace Chat
