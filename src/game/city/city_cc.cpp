/*
 * Keeps the owners of two cities, the server's at cities_[false] and the group's at cities_[true],
 * and works out the times and texts of their sieges. Messages replace a city as a whole and fire
 * EventHegemony, on which the views redraw. The times are computed anew at each call from the
 * server's clock and day counts, so nothing has to be kept up to date. The controller at the end
 * owns this object and has the condition about the first siege checked again as time passes.
 */
#include "game/city/city_cc.h"

#include "game/browse/api.h"
#include "game/city/api.h"

void CityHegemonyCC::RegisterAllProtocols() {
  RegisterProtocol(CityCmd::kGroupOwner, ON(OnCrossSBK));
  RegisterProtocol(CityCmd::kGroupState, [this](int state) {
    SBKState_ = state;
    DispatchEvent(EventHegemony);
  });
  RegisterProtocol(CityCmd::kOwner, ON(OnSBK));
  // Only the own city's owner and the group's state are asked for at login. The group's owner is
  // requested when a view about it opens.
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [this] {
    SendQuery(false);
    SendProto(CityCmd::kAskGroupState);
  });
}

// Vacant posts keep their empty entry, so the index in members is the post. Names are shown at
// once; the looks come later, one officer at a time, each with an event of its own.
void CityHegemonyCC::OnSBK(const CityCmd::Owner& owner) {
  City& city = cities_[false];
  city = {owner.guild, std::vector<CityOfficer>(owner.kPosts)};
  for (size_t post = 0; post < owner.kPosts; ++post) {
    const auto& [role_id, name] = owner.officers[post];
    city.members[post].name = name;
    if (name.empty()) continue;
    // The name is copied because the message may be gone when the answer comes. The officer is
    // looked up again by post, as another message may have replaced the list meanwhile.
    CityHegemony::BrowseOfficer(name, role_id, Tie([this, post, name = name](const Value& who) {
                                  CityOfficer& officer = cities_[false].members[post];
                                  if (officer.name != name) return;  // the post has a new holder
                                  officer.look.body = int(who["model"].Int());
                                  officer.look.weapon = int(who["weapon"].Int());
                                  DispatchEvent(EventHegemony);
                                }));
  }
  DispatchEvent(EventHegemony);
}

void CityHegemonyCC::OnCrossSBK(const std::string& guild, const List<CityCmd::GroupOfficer>& officers) {
  City& city = cities_[true];
  city = {guild, {}};
  for (const CityCmd::GroupOfficer& who : officers)  // shown without wings
    city.members.push_back({who.name, {.body = who.body, .weapon = who.weapon}});
  DispatchEvent(EventHegemony);
}

// --- sieges ---

std::optional<SiegeTime> CityHegemonyCC::GetNext() {
  return FindSiege(GetServerTime(), GetOpenServerDays(), GetCombineDays());
}

static constexpr int kCrossDay = 5;  // of the group of servers, on which its siege takes place

// The day of the cross time counts as day 1, so four days are added: from the 1st of a month this
// leads to the 5th, 20:30 to 21:30.
SiegeTime CityHegemonyCC::GetNextCross() {
  const double day =
      TimeUtil::NowDayTimeStart(double(OtherData::Instance->GetCrossTime())) + (kCrossDay - 1) * 86400.;
  return {day + TimeUtil::CountSecond(20, 30), day + TimeUtil::CountSecond(21, 30)};
}

// Only the start is compared, so this holds as long as FindSiege does not return a siege that has
// ended.
bool CityHegemonyCC::GetIsNowGCOpen() {
  const auto siege = GetNext();
  return siege && siege->start <= GetServerTime();
}
bool CityHegemonyCC::GetIsTodayGC() {
  const auto siege = GetNext();
  return siege && siege->start < TimeUtil::NowDayTimeEnd(GetServerTime());
}

std::string CityHegemonyCC::GetNextText(bool cross) {
  if (cross) return GetCrossText(false);
  const auto siege = GetNext();
  if (!siege) return "";
  const auto from = TimeUtil::GetCalendar(siege->start), to = TimeUtil::GetCalendar(siege->end);
  return L("CityHegemony.DateStr", {from.month, from.day, Language("Common")["CHNWeekDays"][from.wday],
                                    from.hour, from.min, to.hour, to.min});
}

std::string CityHegemonyCC::GetCrossText(bool names_day) {
  if (OtherData::Instance->GetCrossTime() <= COMMON_CONSTS::SERVER_TIME_OFFSET)
    return L("CityHegemony.NotYet");
  const SiegeTime siege = GetNextCross();
  const auto at = TimeUtil::GetCalendar(siege.start);
  Args date{at.year, at.month, at.day, Language("Common")["CHNWeekDays"][at.wday]};
  // Tip4 takes the day of the group before the four parts of the date, while Tip3 takes those four
  // alone.
  if (names_day) date.insert(date.begin(), kCrossDay);
  const std::string text = L(names_day ? "CityHegemony.Tip4" : "CityHegemony.Tip3", date);
  return siege.end < GetServerTime() ? text + L("CityHegemony.Tip5") : text;
}

// With an openDay of 3, on day 1 the result is 20:30 two days ahead. After that day the difference
// is negative and the result lies in the past.
double CityHegemonyCC::GetFirstEnd() {
  const int64_t day = Cfg("GuildConfig")["SbkSignUpTime"]["openDay"].Int() - GetOpenServerDays();
  return TimeUtil::NowDayTimeStart(GetServerTime()) + double(day) * 86400 + TimeUtil::CountSecond(20, 30);
}

class CityHegemonyCtrl : public BaseController {
  SINGLETON(CityHegemonyCtrl)
  void Init() override {
    BaseController::Init();
    cc_ = New<CityHegemonyCC>();
    Bind(OtherEventType::OPEN_DAY_CHANGE, ON(Watch));
  }

  bool IsCityHegemonyOver() const {
    constexpr int kFirstDay = 3;
    return GetOpenServerDays() < kFirstDay || GetServerTime() >= CityHegemonyCC::GetFirstEnd();
  }

 private:
  // The old timer is cancelled first, so that a change of day does not leave two running. With 600
  // seconds left it wakes after 601, just past the end; with 10000 left it wakes after 3600 and
  // measures again. Once the end has passed, no timer is set.
  void Watch() {
    CancelQuest(timer_);
    CheckCondType("CityHegemonyOver");
    const double left = CityHegemonyCC::GetFirstEnd() - GetServerTime();
    if (left > 0) timer_ = AddDelayTimer(ON(Watch), std::min(left + 1, 3600.));
  }
  Own<CityHegemonyCC> cc_;
  int timer_ = 0;
};
MODULE(CityHegemonyCtrl);

PROVIDE(CityHegemony::IsCityHegemonyOver, CityHegemonyCtrl::IsCityHegemonyOver);
PROVIDE(CityHegemony::GetIsNowGCOpen, CityHegemonyCC::GetIsNowGCOpen);
PROVIDE(CityHegemony::GetIsTodayGC, CityHegemonyCC::GetIsTodayGC);
PROVIDE(CityHegemony::GetNextText, CityHegemonyCC::GetNextText);
