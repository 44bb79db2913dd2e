// The player's guild: members, applications, chat and store. Also the list of all guilds, for a role without one.
#pragma once
#include "game/guild/api.h"
#include "game/guild/commands.h"
#include "game/guild/guild_msg.h"
#include "game/guild/types.h"
#include "ui/chat/chat_log.h"
#include "ui/people/requests.h"

// The lists are filled by message handlers and AddChatMsg. The Send functions only send: none of
// them touches a list, so a page sees the result of a request when the server's message arrives
// and its event fires.
class GuildCC : public BaseProtocol {
  SINGLETON(GuildCC)
  static constexpr int MaxMemberCount = GuildLimits::kMembers, MaxStoreCount = GuildLimits::kStore;

  static inline const Event<> GuildInfoChange = Guild::GuildInfoChange;
  static inline const Event<> EventList{"GuildCC.EventList"};
  static inline const Event<> EventApply{"GuildCC.EventApply"};
  static inline const Event<> EventStore{"GuildCC.EventStore"};
  static inline const Event<> EventGuildChat{"GuildCC.EventGuildChat"};

  void Init() override;

  void SendList() { SendProto(GuildCmd::kAskList); }
  void SendFound(const std::string& name) { SendProto(GuildCmd::kFound, name); }
  void SendApply(int64_t guild) { SendProto(GuildCmd::kApply, guild); }
  // The public form takes only a real position; the form with a plain number, where 0 means out,
  // is private.
  void SendPosition(int64_t role_id, SOCIAL_MASK_DEF position) { SendPosition(role_id, int(position)); }
  void SendExpel(int64_t role_id) { SendPosition(role_id, 0); }
  // Leaving is expelling oneself: the same command with the own id and position 0.
  void SendQuit() { SendExpel(RoleData::Instance->GetRoleID()); }
  void SendImpeach() { SendProto(GuildCmd::kImpeach); }
  void SendInStorage(const Series& item) { SendProto(GuildCmd::kPutIn, item); }
  void SendOutStorage(const Series& item) { SendProto(GuildCmd::kTakeOut, item); }
  void SendDelStorage(const Series& item) { SendProto(GuildCmd::kDestroy, item); }

  // Asks the role's attribute and not members_, so it is right even before the first member list
  // has come.
  static bool HaveGuild() { return RoleData::Instance->GetAttr(OBJ_ATTR::ACTOR_GUILD_ID) > 0; }
  static bool IsLeader() { return RoleData::Instance->IsSocialMask(SOCIAL_MASK_DEF::GUILD_LEADER); }
  static std::string GetGuildPosition(int position);
  static void CheckNeedShowGuide();  // the guide to a guild
  static void HandleRemind(int) { OpenViewByDef("Guild"); }
  const std::vector<GuildBrief>& GetGuildList() const { return guilds_; }

  const std::vector<PersonPtr>& GetMemberList() const { return members_; }  // the leader first
  bool IsMember(int64_t role_id) const;
  // Not const, because the page answers applications through it. Init creates the object, so it
  // cannot be used earlier.
  Requests& GetApplies() { return *applies_; }

  // --- the menu of a member ---
  static std::vector<int> GetMenu(const PersonVo& who);
  void AskExpel(const PersonVo& who);
  void Abdicate(const PersonVo& who);
  bool Impeach(const PersonVo& leader);  // false: not possible yet

  const ChatLog& GetChatMsg() const { return chat_; }
  void AddChatMsg(const ChatMsgPtr& msg);

  // A new list at each call, which the caller may change; the items in it are shared with the
  // store.
  std::vector<ItemPtr> GetStoreList(int kind) const;  // of a kind as in the bag; 0: all
  void AskDestroy(const ItemPtr& item);

 private:
  void RegisterAllProtocols() override;
  // Appointing, expelling, quitting and handing over all end in this one command.
  void SendPosition(int64_t role_id, int position) { SendProto(GuildCmd::kSetPosition, role_id, position); }
  void OnMembers(const SCGuildMembers& news);
  void OnJoinOrLeave();

  std::vector<GuildBrief> guilds_;
  std::vector<PersonPtr> members_;
  std::vector<ItemPtr> store_;
  Own<Requests> applies_;
  ChatLog chat_{50};
  Own<Alert> expel_alert_, abdicate_alert_, impeach_alert_, destroy_alert_;
};
