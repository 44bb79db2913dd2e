// What was said: on a channel, in a conversation, in a team. Whoever keeps a log only adds to it:
//
//   ChatLog log;
//   log.Add(msg);
//   panel->SetData(log);  // see chat_msg_panel.h
//
// When the server takes back what somebody has said, it goes from all logs at once, and CHAT_CHANGE tells of it.
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "game/chat/api.h"

// One line. Logs share it, so nobody changes it once it is in one.
struct ChatMsg {
  int64_t msg_id = 0;  // from its first log; later lines have higher ones
  int channel_type = CHANNEL_TYPE::PRIVATE;
  int64_t role_id = 0;  // of who says it; without name and id it is the system, or a notice
  std::string name;
  std::string content;  // a text with marks, or the name of a recording
  CHAT_CONTENT_TYPE content_type = CHAT_CONTENT_TYPE::TEXT;
  bool isMine = false;
  bool is_notice = false;  // what has happened, such as a throw of the dice
  double time = 0;         // of the server; by default that of its first log

  int sex = 0, job = 0, circle = 0, level = 0, vip = 0, camp = 0, camp_id = 0, serverId = 0;
  int chatId = 0;  // the badge of a title
  int nobility_level = 0, guild_pos = 0;
  std::string guildName;
  bool isHof = false;    // in the hall of fame
  int64_t blueFlag = 0;  // signs of the desktop client
};
using ChatMsgPtr = std::shared_ptr<ChatMsg>;

class ChatLog {
 public:
  // Of more than `most` the oldest go; 0: all stay. `is_merged`: it repeats what stands in other logs.
  explicit ChatLog(size_t most = 0, bool is_merged = false);
  ~ChatLog();
  ChatLog(const ChatLog&) = delete;
  ChatLog& operator=(const ChatLog&) = delete;

  void Add(const ChatMsgPtr& msg);
  void Clear() { msgs_.clear(); }
  const std::vector<ChatMsgPtr>& GetMsgs() const { return msgs_; }  // the oldest first

  // --- bans, in all logs ---
  static void RemoveBanned(int64_t role_id);
  static void RemoveBanned(const std::string& name, int count);  // of each log the last ones; 0: all

 private:
  std::vector<ChatMsgPtr> msgs_;
  size_t most_;
  bool is_merged_;
};
