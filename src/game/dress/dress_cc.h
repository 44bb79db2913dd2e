// The wardrobe: looks for the weapon, the clothes, the wings and the hoop, which are activated and raised with their items. The role
// shows one of each kind, or what it wears of some other line.
#pragma once
#include "feature.h"
#include "game/dress/commands.h"
#include "ui/equip/upgrade_line.h"

class DressCC : public BaseProtocol {
  SINGLETON(DressCC)
  enum PageType { Weapon = 1, Fashion, Wing, Hoop, ZhenFa };
  static constexpr int QiTianId = 106;  // a weapon and clothes that are only shown together
  void Init() override;

  void SendLevelup(int type, int id) { SendProto(DressCmd::kRaise, type, id); }
  void SendPartUp(int type, int id, int part) { SendProto(DressCmd::kRaise, type, id, part); }
  void SendQuery(int type) { SendProto(DressCmd::kAsk, type); }

  // --- looks, which go by their places in the table of their kind. Some are made of parts, and are as far as the last of those ---
  static Value GetDressCfg(int type, int place) { return Cfg("FashionCfg")["fashionList"][type][place]; }
  std::vector<int> GetPlaces(int type) const;  // of those that may be seen
  int GetLevel(int type, int id) const;        // 0: it isn't active; then come its stars
  int GetPartLevel(int type, int id, int part) const;
  struct Found {
    int place = 0, part = 0;  // 0: none
  };
  static Found FindByItem(int type, int item_id);  // whose look, or part of it, the item raises
  int GetDressRemindTime(int type, int id) const;  // seconds; 0: it stays
  Value GetTotalAttrByType(int type) const;
  static int GetDressModle(int type, const Value& look);  // as the role wears it
  UpgradeLine* GetLine(int type) const { return ups_[type].get(); }

  // --- what the role shows ---
  Value GetSettingCfg(int type) const;  // {id, type, item} of all that it could
  int GetShowing(int type) const;       // 0: what it wears
  void SetSetting(int type, int id);    // chosen once more it is no longer shown

  bool settingBanWing = false;  // the page of settings shows the role without wings

 private:
  struct Look {
    int level = 0;
    double ends = 0;  // on the game clock; 0: never
    List<int> parts = {};
  };
  void RegisterAllProtocols() override;
  void OnList(int type, const List<DressCmd::Look>& looks);
  void OnChange(int type);
  void Show(int type, int id);
  std::vector<Upgrade> GetUpgrades(int type, int place) const;

  std::map<int, Look> dressList_[Hoop + 1];  // by kind and id
  List<int> showing_;
  int expiry_[Hoop + 1] = {};  // timers
  Own<UpgradeLine> ups_[Hoop + 1];
};
