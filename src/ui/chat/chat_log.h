// Messages of a channel, a conversation or a team. The owner of a log only adds to it:
//
//   ChatLog log;
//   log.Add(msg);
//   panel->SetData(log);  // see chat_msg_panel.h
//
// When the server bans a player, the messages disappear from all logs, and EventBan and CHAT_CHANGE are fired.
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "game/chat/api.h"

// One message. Logs share it, so it must not change after it was added.
struct ChatMsg {
  int64_t msg_id = 0;  // set by the first log, in ascending order
  int channel_type = CHANNEL_TYPE::PRIVATE;
  int64_t role_id = 0;  // speaker; without name and id it is the system, or a notice
  std::string name;
  std::string content;  // a text with marks, or the name of a recording
  CHAT_CONTENT_TYPE content_type = CHAT_CONTENT_TYPE::TEXT;
  bool isMine = false;
  bool is_notice = false;  // an event, such as a throw of the dice
  double time = 0;         // server time; default: when it was first added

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
  int64_t with = 0;  // the other player of a private conversation; his ban removes all of it

  // Keeps the last `most` messages; 0: all. `is_merged`: it repeats messages of other logs.
  explicit ChatLog(size_t most = 0, bool is_merged = false);
  ~ChatLog();
  ChatLog(const ChatLog&) = delete;
  ChatLog& operator=(const ChatLog&) = delete;

  void Add(const ChatMsgPtr& msg);
  void Clear() { msgs_.clear(); }
  const std::vector<ChatMsgPtr>& GetMsgs() const { return msgs_; }  // the oldest first

  // --- bans, in all logs ---
  static inline const Event<> EventBan{"ChatLog.EventBan"};  // messages have been removed
  static void RemoveBanned(int64_t role_id);
  // Removes the last `count` in each log, or all if that is 0; merged logs always lose all.
  static void RemoveBanned(const std::string& name, int count);

 private:
  std::vector<ChatMsgPtr> msgs_;
  size_t most_;
  bool is_merged_;
};
