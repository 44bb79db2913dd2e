/*
 * Keeps lists of shared messages and takes a banned player's messages out of all living logs at
 * once. Each log enters itself in AllLogs when it is constructed and leaves when it is destroyed,
 * which is how the static RemoveBanned functions reach them. They fire their events only after the
 * last log is done.
 */
#include "ui/chat/chat_log.h"

#include <algorithm>

#include "core/object.h"
#include "core/time_util.h"
#include "game/mainui/api.h"

static std::vector<ChatLog*>& AllLogs() {
  static std::vector<ChatLog*> logs;
  return logs;
}

ChatLog::ChatLog(size_t most, bool is_merged) : most_(most), is_merged_(is_merged) {
  AllLogs().push_back(this);
}
ChatLog::~ChatLog() { std::erase(AllLogs(), this); }

void ChatLog::Add(const ChatMsgPtr& msg) {
  static int64_t last_id = 0;
  // Ids ascend from 1 in the order of the first Add; ChatMsgPanel compares them to find cells
  // whose messages were dropped.
  if (!msg->msg_id) msg->msg_id = ++last_id;
  if (!msg->time) msg->time = GetServerTime();
  msgs_.push_back(msg);
  if (most_ && msgs_.size() > most_) msgs_.erase(msgs_.begin());
}

void ChatLog::RemoveBanned(int64_t role_id) {
  for (ChatLog* log : AllLogs())
    std::erase_if(log->msgs_, [&](auto& msg) { return role_id == msg->role_id || role_id == log->with; });
  Object::Fire(EventBan);
  Object::Fire(MainUIEventType::CHAT_CHANGE);
}

void ChatLog::RemoveBanned(const std::string& name, int count) {
  for (ChatLog* log : AllLogs()) {
    int left = log->is_merged_ || count == 0 ? int(log->msgs_.size()) : count;
    // Runs from the newest backwards, so erasing doesn't shift what is still to be visited. With a
    // count of 2 and five matches, the three oldest stay.
    for (size_t i = log->msgs_.size(); i-- > 0 && left > 0;)
      if (log->msgs_[i]->name == name) log->msgs_.erase(log->msgs_.begin() + int64_t(i)), --left;
  }
  Object::Fire(EventBan);
  Object::Fire(MainUIEventType::CHAT_CHANGE);
}
