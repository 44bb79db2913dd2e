#pragma once
#include <memory>

#include "core/port.h"

struct ChatMsg;  // see ui/chat/chat_log.h

namespace FriendApi {
enum class FriendOperate { Add, Del };
enum class FriendType { Friend, Enemy, BlackList, ApplyList, Stranger };  // Stranger: only known from letters
inline Port<void(FriendOperate operation, FriendType kind, int64_t role_id, const std::string& name,
                 int flag)>
    AskAddOrDeleteSomeBody{"FriendCC.AskAddOrDeleteSomeBody"};
// Friends who can become sworn: not yet bound, and of a high circle. Lists of players: see
// ui/people/person_row.h.
inline Port<Value()> GetUnsworn{"FriendCC.GetUnsworn"};
inline Port<void()> SendGetRelationShip{"FriendCC.SendGetRelationShip"};  // asks the server for all lists
// The list of that kind has changed.
inline const Event<void(FriendType kind)> RERATION_INFO_CHANGE{"OtherEventType.RERATION_INFO_CHANGE"};

// --- for the chat ---
// Adds a letter of either side to the conversation with that player.
inline Port<void(int64_t role_id, const std::shared_ptr<ChatMsg>& msg)> AddChatMsg{"FriendCC.AddChatMsg"};
inline Port<bool(const std::string& name)> IsFriend{"FriendCC.IsFriend"};
inline Port<bool(const std::string& name)> IsBlack{"FriendCC.IsBlack"};
inline Port<bool(int64_t role_id)> IsInBlackList{"FriendCC.GetInRelationShip"};  // their messages are hidden
}  // namespace FriendApi
