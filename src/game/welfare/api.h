#pragma once
#include "core/port.h"

namespace WelfareCombine {
inline Port<bool()> IsShowBugLink{"WelfareCombineCC.IsShowBugLink"};
inline Port<bool()> IsShowCombinePreview{"WelfareCombineCC.IsShowCombinePreview"};
inline Port<bool()> IsShowCombineNotice{"WelfareCombineCC.IsShowCombineNotice"};
inline Port<bool()> HasRemindCombineNotice{"WelfareCombineCC.HasRemindCombineNotice"};
inline Port<bool()> IsShowWeChatBtn{"WelfareCombineCC.IsShowWeChatBtn"};
inline Port<bool()> IsShowWeChat{"WelfareCombineCC.IsShowWeChat"};
inline Port<bool()> IsShowPhone{"WelfareCombineCC.IsShowPhone"};
}  // namespace WelfareCombine

namespace WelfareNotice {
inline Port<bool()> IsShowNotice{"WelfareNoticeCC.IsShowNotice"};
}  // namespace WelfareNotice

namespace FindBack {
inline Port<bool()> FindBackDone{"FindBackCC.FindBackDone"};
}  // namespace FindBack

namespace LoginAward {
inline Port<bool()> HasGotAll{"LoginAwardCC.HasGotAll"};
inline Port<int()> GetLoginDay{"LoginAwardCC.GetLoginDay"};  // on how many days the role has logged in
inline const Event<> CHANGE_VIEW_DATA{"LoginAwardCC.CHANGE_VIEW_DATA"};
}  // namespace LoginAward

namespace NewServerWelfare {
inline Port<bool()> IsShow{"NewServerWelfareCC.IsShow"};
}  // namespace NewServerWelfare

namespace OnlineAward {
inline Port<int64_t()> GetOnlineTime{"OnlineAwardCC.GetOnlineTime"};  // seconds today
inline const Event<> ONLINE_AWARD_DATA{"OnlineAwardCC.ONLINE_AWARD_DATA"};
}  // namespace OnlineAward

namespace Explore {
inline const Event<> EXPLORE_DATA{"ExploreCC.EXPLORE_DATA"};
inline Port<int64_t()> offlineTime{"ExploreCC.offlineTime"};  // seconds for which the role was away
}  // namespace Explore

// The popup that shows what was just won: OpenFlushByDef("WelfareGain", 0, "param", {{"award", award}}).
