// The channels with their messages, and the rules for writing. A text passes the client's checks and, if the operator has one, a check over
// HTTP, which the player isn't told of.
#pragma once
#include "feature.h"
#include "net/messages/system_9.h"
#include "ui/chat/chat_log.h"

class ChatCC : public BaseProtocol {
  SINGLETON(ChatCC)
  void Init() override;

  struct Channel {
    static constexpr size_t MAX_CHANNEL_MSG_NUM = 60;
    explicit Channel(bool is_merged) : log(MAX_CHANNEL_MSG_NUM, is_merged) {}
    ChatLog log;
    double cd_end_time = 0;
  };
  Channel* GetChannel(int channel);  // null: unknown
  void AddChannelMsg(const ChatMsgPtr& msg);
  void AddSystemMsg(const std::string& text);
  std::string Clean(const std::string& text) const;  // for texts of others
  void ClearMsg(int channel);
  std::vector<std::string> GetLastLines(int most);
  int lastChatIndex = 1;  // the tab of the window
  // Red dots of its tabs, also while it is closed. Those of guild and team have the numbers of their channels.
  void Remind(int tab, bool on);
  bool HasDot(int tab) const { return unread_.contains(tab); }

  // --- sending ---
  bool SendChatMsg(int channel, const std::string& text, const ChatSending& how);
  bool SendPrivateChat(int64_t role_id, const std::string& name, const std::string& text,
                       CHAT_CONTENT_TYPE kind);
  using Checked = std::function<void(bool allowed, const std::string& text)>;
  void CheckName(const std::string& name, Checked done);  // by the platform
  double SetChannelCdEndTime(int channel);
  double GetChannelCdEndTime(int channel);
  static std::string WhyNoChat();  // "": the player may write

 private:
  void RegisterAllProtocols() override;
  void OnChatMsg(const SCChatMsg& sent);
  void OnSystemMsg(const SCSystemMsg& sent);
  void ShowSystemMsg(int bit, const std::string& text);
  void CenterNotice(const std::string& text);
  void OnPrivateChat(const SCPrivateChat& sent);
  void OnReport(int spid, int channel, const std::string& content);
  void AddChatMsgByVO(const ChatMsgPtr& msg);
  bool IsIgnored(const ChatMsg& msg) const;
  ChatMsgPtr MakeMyMsg(const std::string& text, CHAT_CONTENT_TYPE kind) const;

  void SetChatLimitData();
  std::string GetLimit(const std::string& text) const;  // reason of the operator's rules; "": allowed
  void PhpCheck(const std::string& text, CHAT_CONTENT_TYPE kind, Checked done);
  void PhpCheckQQ(const std::string& text, Checked done);

  std::map<int, Channel> channel_list_;
  std::set<int> unread_;   // tabs with a red dot
  Value chat_limit_data_;  // the operator's rules
  std::string last_content_;
  double next_notice_ = 0;  // time of the next one in the middle of the screen
};

// A message as the lists show it: channel, badges, name and text.
std::string GetChatLine(const ChatMsg& msg);
Color3B GetChannelColor(int channel);
