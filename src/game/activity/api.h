// Activities run at certain hours (DailyActivity), events for some days (SysActivityType).
#pragma once
#include "core/port.h"

class MsgReader;

// Activities, by the server's number, which is also that of their icon.
enum class DAILY_ACTIVITY_TYPE {
  NONE = 0,
  WULIN_ZHENG_BA = 3,
  DUO_BAO_QI_BING = 4,
  HANG_HUI = 5,
  YA_SONG = 6,
  WORLD_BOSS = 7,
  INNER = 8,
  GUILD_FLAG = 9,
  WORSHOP = 10,
  SBK = 11,
  MYSD = 12,
  WU_DAO = 13,
  CROSS_1V1 = 14,
  BING_XUE = 15,
  ESCORT_CAMP = 16,
  CROSS_TOP = 17,
  CROSS_MJ = 18
};

// When the role takes part in an activity, the client calls the function with the server's record or number, and opens the panels until the
// role leaves. Each activity is declared in its own folder:
//
//   static const DailyActivity peak{DAILY_ACTIVITY_TYPE::WU_DAO,
//                                   [](const WuDaoCmd::Info& info) { ActivityWuDaoCC::Instance->OnInfo(info); },
//                                   {"ActWuDaoOpt"}};
struct DailyActivity {
  template <class Handler>
  DailyActivity(DAILY_ACTIVITY_TYPE type, Handler handler, std::vector<const char*> panels = {})
      : type(type), read(Reader(std::move(handler))), panels(std::move(panels)) {
    All().push_back(this);
  }
  DailyActivity(const DailyActivity&) = delete;
  static std::vector<const DailyActivity*>& All() {
    static std::vector<const DailyActivity*> all;
    return all;
  }

  const DAILY_ACTIVITY_TYPE type;
  const std::function<void(MsgReader& in)> read;  // null: the server sends no details
  const std::vector<const char*> panels;          // windows: the first closes all others

 private:
  using Read = std::function<void(MsgReader& in)>;
  static Read Reader(std::nullptr_t) { return nullptr; }
  template <class Handler>
  static Read Reader(Handler handler) {
    return Reader(std::move(handler), static_cast<typename detail::SignatureOf<Handler>::Type*>(nullptr));
  }
  template <class Handler, class Info>
  static Read Reader(Handler handler, void (*)(Info)) {
    return
        [handler = std::move(handler)](auto& in) { handler(in.template Read<std::remove_cvref_t<Info>>()); };
  }
};

namespace Activity {
inline Port<bool(int activity_id)> GetSysActivityIsOpen{"ActivityCC.GetSysActivityIsOpen"};
inline Port<bool()> HasLeftNotice{"ActivityCtrl.HasLeftNotice"};        // a notice shows at the left edge
inline Port<void()> CheckOtherNotice{"ActivityCtrl.CheckOtherNotice"};  // updates the notices there

// --- the activity that the role takes part in ---
inline Port<int()> curAct{"ActivityCC.curAct"};       // its DAILY_ACTIVITY_TYPE; 0: none
inline Port<void()> SendQuit{"ActivityCC.SendQuit"};  // asks the server to leave it
inline Port<void()> DoQuit{"ActivityCC.DoQuit"};      // closes its panels, without asking the server
inline Port<void(const std::function<void()>& go)> AskToLeave{"ActivityCC.AskToLeave"};
// Goes through AskToLeave: if the player sends the role elsewhere and that would end an activity, he must confirm it first.
inline void GoElsewhere(const std::function<void()>& go) { AskToLeave.HasAnswer() ? AskToLeave(go) : go(); }
inline const Event<> EventUpdateInfo{"ActivityCC.EventUpdateInfo"};

// --- all activities ---
inline Port<bool(DAILY_ACTIVITY_TYPE type)> GetActivityIsOpen{"ActivityCC.GetActivityIsOpen"};
inline const Event<> EventOpenOrClose{"ActivityCC.EventOpenOrClose"};
// A record for each of their opening hours, running ones first: {type, time_str, is_open, is_over, is_open_today...}.
inline Port<Value()> AllActivitiesOpenTimeCfg{"ActivityData.AllActivitiesOpenTimeCfg"};
inline const Event<> EventUpdateBossRank{"ActivityCC.EventUpdateBossRank"};
// How often the money tree was shaken. The window that shows it resets it.
inline Port<int()> moneyTreeBo{"ActivityCC.moneyTreeBo"};
inline Port<void()> ResetMoneyTree{"ActivityCC.ResetMoneyTree"};

// --- ranking windows ---
// `list`: {rank, name, point} each.
inline Port<void(const Value& list, int my_rank, int64_t my_point)> ShowRankPoints{
    "ActivityBaseRankView.Show"};
// `list`: {awards} each, and the place as `rank`, `rankList` or `nRank`. `desc` is a rich text.
inline Port<void(const std::string& title, const Value& list, const std::string& desc)> ShowRankAwards{
    "ActivityBaseRankAwardView.Show"};
}  // namespace Activity

// Events that the server opens for some days, by their SysActivityType.
namespace Activity {
// Seconds; below 0: the server hasn't ended it yet.
inline Port<double(int event)> GetSysActivityLastTime{"ActivityCC.GetSysActivityLastTime"};
inline Port<int(int event)> GetSysActivityCurDay{"ActivityCC.GetSysActivityCurDay"};  // at least 1
// Including today.
inline Port<int(int event)> GetSurplusActivityDay{"ActivityCC.GetSurplusActivityDay"};
}  // namespace Activity
