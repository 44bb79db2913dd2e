// Friends, foes and the black list of the role, requests for friendship, and the letters between players.
#pragma once
#include <map>

#include "game/friend/api.h"
#include "game/friend/commands.h"
#include "ui/chat/chat_log.h"
#include "ui/people/requests.h"

using FriendApi::FriendOperate;
using FriendApi::FriendType;

struct FriendVo : PersonVo {
  FriendType type = FriendType::Friend;
  int vip = 0, nobi_lv = 0;
  bool hasTeam = false, inShip = false;  // in a team; has a sworn friend
  double chatTime = 0;                   // of the last letter; 0: the player has seen it
};
using FriendPtr = std::shared_ptr<FriendVo>;

class FriendCC : public BaseProtocol {
  SINGLETON(FriendCC)
  static inline const Event<> EventUpdate{"FriendCC.EventUpdate"};            // a list has changed
  static inline const Event<> EventFriendChat{"FriendCC.EventFriendChat"};    // a letter: role id
  static inline const Event<> EventApplyUpdate{"FriendCC.EventApplyUpdate"};  // the requests have changed
  void Init() override;
  void Delete() override;

  // Asks the player before a friend is given up.
  void AskAddOrDeleteSomeBody(FriendOperate operation, FriendType kind, int64_t role_id,
                              const std::string& name, int flag);
  void SendAddOrDelete(FriendOperate operation, FriendType kind, int64_t role_id, const std::string& name,
                       int flag = 0) {
    SendProto(FriendCmd::kChange, operation, kind, role_id, name, flag);
  }
  void SendGetRelationShip() { SendProto(FriendCmd::kAsk); }
  void TracePlayer(const std::string& name);  // asks first
  void SendTracePlayer(const std::string& name) { SendProto(FriendCmd::kTrace, name); }

  // --- the lists ---
  // Players who are online come first, then by level; with `by_letters` the latest unseen letter decides before that.
  std::vector<PersonPtr> GetRelationShip(FriendType kind, bool by_letters = false) const;
  const FriendVo* Find(FriendType kind, int64_t role_id) const;
  const FriendVo* Find(FriendType kind, const std::string& name) const;
  bool IsFriend(const std::string& name) const { return Find(FriendType::Friend, name); }
  bool IsEnemy(const std::string& name) const { return Find(FriendType::Enemy, name); }
  bool IsBlack(const std::string& name) const { return Find(FriendType::BlackList, name); }
  bool IsInBlackList(int64_t role_id) const { return Find(FriendType::BlackList, role_id); }
  static std::vector<int> GetMenu(FriendType kind);  // entries of the menu on a player of that list
  Requests& GetApplies() { return *applies_; }

  // --- letters ---
  void AddChatMsg(int64_t role_id, const ChatMsgPtr& msg);
  const ChatLog& GetChatMsg(int64_t role_id) { return talks_[role_id].log; }
  int GetMsgCount(int64_t role_id) const;  // unread
  void ClearMsgCount(int64_t role_id);
  bool GetFriendRemind() const;

 protected:
  void RegisterAllProtocols() override;

 private:
  struct Talk {
    ChatLog log;
    std::vector<ChatMsgPtr> unread;
    double last_time = 0;
    FriendPtr with;  // the sender, as the letters tell
  };
  void OnApply(const FriendCmd::Applicant& told);
  void OnResult(const FriendCmd::Change& change);
  int TakeRelation(const FriendCmd::Known& told);  // returns its kinds
  void OnLetters(const List<FriendCmd::Letter>& letters);
  // Unread letters outlive the client, which restarts after a lost link.
  void KeepUnread() const;
  void RestoreUnread();
  void SetRelationVo(FriendType kind, const FriendPtr& vo);
  void SetRelationShip(int kinds, const FriendVo& vo);
  void Changed(int kinds);

  std::map<FriendType, std::vector<FriendPtr>> relations_;
  std::map<int64_t, Talk> talks_;  // by the other's role
  Own<Requests> applies_;
  Own<Alert> alert_, trace_alert_;
};
