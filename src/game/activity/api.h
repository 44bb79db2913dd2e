// What other features ask of activities, and what an activity says of itself.
#pragma once
#include "core/port.h"

class MsgReader;

// What goes on at certain hours, by the server's number, which is also that of its icon.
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

// What the client does as soon as the role takes part in an activity: it hears what the server says of it, a record or a number that the
// function asks for, and panels open, which close when the role leaves. Each activity says so in its own folder:
//
//   static const DailyActivity peak{DAILY_ACTIVITY_TYPE::WU_DAO,
//                                   [](const WuDaoCmd::Info& info) { ActivityWuDaoCC::Instance->OnInfo(info); },
//                                   {"ActWuDaoOpt"}};
struct DailyActivity {
  template <class Hear>
  DailyActivity(DAILY_ACTIVITY_TYPE type, Hear hear, std::vector<const char*> panels = {})
      : type(type), read(Reader(std::move(hear))), panels(std::move(panels)) {
    All().push_back(this);
  }
  DailyActivity(const DailyActivity&) = delete;
  static std::vector<const DailyActivity*>& All() {
    static std::vector<const DailyActivity*> all;
    return all;
  }

  const DAILY_ACTIVITY_TYPE type;
  const std::function<void(MsgReader& in)> read;  // none: nothing is said
  const std::vector<const char*> panels;          // windows: the first closes all others

 private:
  using Read = std::function<void(MsgReader& in)>;
  static Read Reader(std::nullptr_t) { return nullptr; }
  template <class Hear>
  static Read Reader(Hear hear) {
    return Reader(std::move(hear), static_cast<typename detail::SignatureOf<Hear>::Type*>(nullptr));
  }
  template <class Hear, class Info>
  static Read Reader(Hear hear, void (*)(Info)) {
    return [hear = std::move(hear)](auto& in) { hear(in.template Read<std::remove_cvref_t<Info>>()); };
  }
};

namespace Activity {
inline Port<bool(int activity_id)> GetSysActivityIsOpen{"ActivityCC.GetSysActivityIsOpen"};
inline Port<bool()> HasLeftNotice{"ActivityCtrl.HasLeftNotice"};  // one shows at the left side of the screen
inline Port<void()> CheckOtherNotice{"ActivityCtrl.CheckOtherNotice"};  // what it announces may have changed

// --- the one that the role takes part in ---
inline Port<int()> curAct{"ActivityCC.curAct"};       // its DAILY_ACTIVITY_TYPE; 0: none
inline Port<void()> SendQuit{"ActivityCC.SendQuit"};  // the role wants to leave it
inline Port<void()> DoQuit{"ActivityCC.DoQuit"};      // it has left, whatever the server says
inline Port<void(const std::function<void()>& go)> AskToLeave{"ActivityCC.AskToLeave"};
// Whatever takes the role elsewhere because the player wants it goes through this: where that ends the activity, the player is asked
// first, as by the panel's own way out.
inline void GoElsewhere(const std::function<void()>& go) { AskToLeave.HasAnswer() ? AskToLeave(go) : go(); }
inline const Event<> EventUpdateInfo{"ActivityCC.EventUpdateInfo"};

// --- all of them ---
inline Port<bool(DAILY_ACTIVITY_TYPE type)> GetActivityIsOpen{"ActivityCC.GetActivityIsOpen"};
inline const Event<> EventOpenOrClose{"ActivityCC.EventOpenOrClose"};
// Their hours today, what runs first: {type, time_str, is_open, is_over, is_open_today...}.
inline Port<Value()> AllActivitiesOpenTimeCfg{"ActivityData.AllActivitiesOpenTimeCfg"};
inline const Event<> EventUpdateBossRank{"ActivityCC.EventUpdateBossRank"};
// How often the money tree was shaken. Whoever shows it sets it back.
inline Port<int()> moneyTreeBo{"ActivityCC.moneyTreeBo"};
inline Port<void()> ResetMoneyTree{"ActivityCC.ResetMoneyTree"};

// --- the two windows of rankings ---
// {rank, name, point} each; what the player has.
inline Port<void(const Value& list, int my_rank, int64_t my_point)> ShowRankPoints{
    "ActivityBaseRankView.Show"};
// {awards} each, and their rank as `rank`, `rankList` or `nRank`; the text below has marks.
inline Port<void(const std::string& title, const Value& list, const std::string& desc)> ShowRankAwards{
    "ActivityBaseRankAwardView.Show"};
}  // namespace Activity

// Events that the server opens for some days, by their SysActivityType.
namespace Activity {
inline Port<double(int event)> GetSysActivityLastTime{
    "ActivityCC.GetSysActivityLastTime"};  // seconds; below 0 it should be over
inline Port<int(int event)> GetSysActivityCurDay{"ActivityCC.GetSysActivityCurDay"};  // at least 1
inline Port<int(int event)> GetSurplusActivityDay{
    "ActivityCC.GetSurplusActivityDay"};  // days left, today counts
}  // namespace Activity
