#pragma once
#include <memory>

#include "core/port.h"

struct ChatMsg;  // see ui/chat/chat_log.h

namespace CHANNEL_TYPE {
// clang-format off
enum : int {
  PRIVATE = 0, NEAR = 1, SPEAKER = 2, GUILD = 3, TEAM = 4, BIGTEAM = 5, SCENE = 6, TIPMSG = 7, CAMP = 8, SYSTEM = 9,
  WORLD = 10, HELP = 11, SELL = 12, FRIEND = 13,
  ALL = 255,  // messages of all channels except SPEAKER
  CROSS = 9999
};
// clang-format on
}  // namespace CHANNEL_TYPE

enum class CHAT_CONTENT_TYPE { TEXT, AUDIO };  // of AUDIO the content is the name of a recording
enum class CHAT_RECORD_TYPE { RECORD, DONT_RECORD };

struct ChatSending {
  CHAT_CONTENT_TYPE content_type = CHAT_CONTENT_TYPE::TEXT;
  std::string cond = "CondId1";  // condition for writing; its tip is shown if it fails
  bool allow_repeat = false;     // also if it equals the last text
  CHAT_RECORD_TYPE record_type = CHAT_RECORD_TYPE::RECORD;
};

inline bool BAN_CHAT = false;  // turns off all chat

namespace Chat {
constexpr int CHAT_LEVEL_LIMIT = 40;  // minimum for writing

// Both return false if the client itself refuses the text, after a notice to the player. Texts may have the
// marks that players may send (RichTextUtil::KeepMarksOfPlayers).
//   Chat::SendChatMsg(CHANNEL_TYPE::GUILD, text, {.cond = "CondId2", .allow_repeat = true});
inline Port<bool(int channel, const std::string& text, const ChatSending& how)> SendChatMsg{
    "ChatCC.SendChatMsg"};
inline Port<bool(int64_t role_id, const std::string& name, const std::string& text, CHAT_CONTENT_TYPE kind)>
    SendPrivateChat{"ChatCC.SendPrivateChat"};
// Each channel has a pause between two texts, which SetChannelCdEndTime starts. Both return its end, by the
// game clock.
inline Port<double(int channel)> SetChannelCdEndTime{"ChatCC.SetChannelCdEndTime"};
inline Port<double(int channel)> GetChannelCdEndTime{"ChatCC.GetChannelCdEndTime"};

inline Port<void(const std::string& text)> AddSystemMsg{"ChatCC.AddSystemMsg"};  // only shown to this player
// Opens the letters to that player. The page gets his name once, by TakePrivateSelectName. AddPrivateRequset is refused if the role may not
// write letters; OpenLetters isn't.
inline Port<void(const std::string& name)> AddPrivateRequset{"ChatCtrl.AddPrivateRequset"};
inline Port<void(const std::string& name)> OpenLetters{"ChatCtrl.OpenLetters"};
inline Port<std::string()> TakePrivateSelectName{"ChatCtrl.private_select_name"};
// Inserts an item into the text that the player writes. Opens the chat if there is no input.
inline Port<bool(const Value& item)> AddItem{"ChatComCtrl.AddItem"};

inline Port<bool(const std::string& text, bool is_name)> IsIllegal{"ChatFilter.IsIllegal"};
// Checks a name at the platform of the QQ client. `done` gets the name with the platform's changes.
inline Port<void(const std::string& name, std::function<void(bool allowed, const std::string& name)> done)>
    CheckName{"ChatCC.CheckName"};
// A text of another player as it can be shown: without bad words, and only with marks that players may send.
inline Port<std::string(const std::string& text)> Clean{"ChatCC.Clean"};
// Goes to a player who has called for help, after a question. `call`: content of the message.
inline Port<void(const Value& call)> ClickHelpTran{"ChatCtrl.ClickHelpTran"};
// The last lines of all channels as rich texts, the newest last, for the strip on the main interface.
inline Port<std::vector<std::string>(int most)> GetLastLines{"ChatCC.GetChannel"};
}  // namespace Chat
