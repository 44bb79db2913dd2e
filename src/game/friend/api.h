// What other features ask of friends, foes and the like.
#pragma once
#include <memory>

#include "core/port.h"

struct ChatMsg;  // see ui/chat/chat_log.h

namespace FriendApi {
enum class FriendOperate { Add, Del };
enum class FriendType { Friend, Enemy, BlackList, ApplyList, Stranger };  // the last has only written
inline Port<void(FriendOperate operation, FriendType kind, int64_t role_id, const std::string& name,
                 int flag)>
    AskAddOrDeleteSomeBody{"FriendCC.AskAddOrDeleteSomeBody"};
// Friends who are bound to nobody yet and may be: lists of players, see ui/people/person_row.h.
inline Port<Value()> GetUnsworn{"FriendCC.GetUnsworn"};
inline Port<void()> SendGetRelationShip{
    "FriendCC.SendGetRelationShip"};  // asks the server for all of them anew
// The list of that kind has changed.
inline const Event<void(FriendType kind)> RERATION_INFO_CHANGE{"OtherEventType.RERATION_INFO_CHANGE"};

// --- for the chat ---
// Of the conversation with that player, whoever of both says it.
inline Port<void(int64_t role_id, const std::shared_ptr<ChatMsg>& msg)> AddChatMsg{"FriendCC.AddChatMsg"};
inline Port<bool(const std::string& name)> IsFriend{"FriendCC.IsFriend"};
inline Port<bool(const std::string& name)> IsBlack{"FriendCC.IsBlack"};
inline Port<bool(int64_t role_id)> IsInBlackList{"FriendCC.GetInRelationShip"};  // nothing of them is heard
}  // namespace FriendApi
