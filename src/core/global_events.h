// The events that no feature owns. Those of a feature stand in its api.h; see event.h.
#pragma once
#include "core/event.h"

namespace AppEventType {
// The events here are inline so that all files that include this header share one object for each;
// a plain const would give every file its own.
inline const Event<> GAME_START_COMPLETE{"AppEventType.GAME_START_COMPLETE"};
inline const Event<> ENTER_BACKGROUND{"AppEventType.ENTER_BACKGROUND"};
inline const Event<> ENTER_FOREGROUND{"AppEventType.ENTER_FOREGROUND"};
}  // namespace AppEventType

namespace LoginEventType {
inline const Event<void(bool succeeded)> GAME_SERVER_CONNECTED{"LoginEventType.GAME_SERVER_CONNECTED"};
// Listeners get the reason as a text, and a flag that tells whether it gave up.
inline const Event<void(const std::string& reason, bool gave_up)> GAME_SERVER_DISCONNECTED{
    "LoginEventType.GAME_SERVER_DISCONNECTED"};
inline const Event<> RECV_MAIN_ROLE_INFO{"LoginEventType.RECV_MAIN_ROLE_INFO"};
inline const Event<> ENTER_GAME_SERVER_SUCC{"LoginEventType.ENTER_GAME_SERVER_SUCC"};
inline const Event<> LOADING_COMPLETED{"LoginEventType.LOADING_COMPLETED"};  // the first scene is there
}  // namespace LoginEventType

namespace OtherEventType {
// Carries the one condition that changed and its new state, so listeners can pass over the others.
inline const Event<void(Name cond, bool holds)> GAME_COND_CHANGE{"OtherEventType.GAME_COND_CHANGE"};
// Carries no condition, so a listener has to look up the ones it cares about.
inline const Event<> GAME_COND_REFRESH{"OtherEventType.GAME_COND_REFRESH"};
// The spelling is the same in the identifier and in the text; a change to one should take in the
// other and the users of both.
inline const Event<void(Name remind, int value)> REMIND_CAHANGE{"OtherEventType.REMIND_CAHANGE"};
// Has the sum of a whole group, where the event above has the value of a single remind.
inline const Event<void(Name group, int sum)> REMINDGROUP_CAHANGE{"OtherEventType.REMINDGROUP_CAHANGE"};
inline const Event<> PASS_DAY{"OtherEventType.PASS_DAY"};
inline const Event<void(int day)> OPEN_DAY_CHANGE{"OtherEventType.OPEN_DAY_CHANGE"};
inline const Event<void(int day)> COMBINED_DAY_CHANGE{"OtherEventType.COMBINED_DAY_CHANGE"};
inline const Event<void(int count)> COMBINED_COUNT_CHANGE{"OtherEventType.COMBINED_COUNT_CHANGE"};
// The one number is a day or a count, and the argument alone doesn't tell which.
inline const Event<void(int day_or_count)> CROSS_DAY_CHANGE{"OtherEventType.CROSS_DAY_CHANGE"};
// Amounts are 64 bits wide here and in the next two events; a listener that takes an int would cut
// large ones.
inline const Event<void(int64_t gold)> TODAY_CHARGE_GOLD_CHANGE{"OtherEventType.TODAY_CHARGE_GOLD_CHANGE"};
inline const Event<void(int64_t gold)> TODAY_CONSUME_GOLD_CHANGE{"OtherEventType.TODAY_CONSUME_GOLD_CHANGE"};
inline const Event<void(int64_t diamonds)> TOTAL_CHARGE_DIAMOND_CHANGE{
    "OtherEventType.TOTAL_CHARGE_DIAMOND_CHANGE"};
// The argument holds the fields of the clicked mark as one Value, so listeners pick out what they
// need themselves.
inline const Event<void(const Value& fields_of_mark)> COMMON_LINK_CLICK{"OtherEventType.COMMON_LINK_CLICK"};
}  // namespace OtherEventType
