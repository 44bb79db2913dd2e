// The royal city, for which guilds fight: its owners, and the next siege. A group of servers has another city.
#pragma once
#include "feature.h"
#include "game/city/commands.h"
#include "game/city/siege/siege.h"
#include "ui/widget/role_display.h"

struct CityOfficer {
  std::string name;  // "": the post is vacant
  RoleLook look;
};

class CityHegemonyCC : public BaseProtocol {
  SINGLETON(CityHegemonyCC)
  static inline const Event<> EventHegemony{"CityHegemonyCC.EventHegemony"};  // city data has changed

  struct City {
    std::string guildName;
    std::vector<CityOfficer> members;  // the leader first
  };
  const City& GetCity(bool cross) const { return cities_[cross]; }
  bool CanEnterCross() const { return SBKState_ == 1 || SBKState_ == 2; }
  void SendQuery(bool cross) { SendProto(cross ? CityCmd::kAskGroupOwner : CityCmd::kAskOwner); }
  void SendEnterCross() { SendProto(CityCmd::kEnterGroup); }

  // --- sieges ---
  static std::optional<SiegeTime> GetNext();
  static SiegeTime GetNextCross();  // the only one, which may be over
  static bool GetIsNowGCOpen();
  static bool GetIsTodayGC();
  static std::string GetNextText(bool cross);
  static std::string GetCrossText(bool names_day);  // date of GetNextCross, also as a day of the group
  static double GetFirstEnd();                      // 20:30 on the day of a new server's first siege

 private:
  void RegisterAllProtocols() override;
  void OnSBK(const CityCmd::Owner& owner);
  void OnCrossSBK(const std::string& guild, const List<CityCmd::GroupOfficer>& officers);

  City cities_[2];
  int SBKState_ = 0;
};
