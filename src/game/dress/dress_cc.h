// The wardrobe: looks for the weapon, the clothes, the wings and the hoop, which are activated and raised with their items. The role shows
// one of each kind, or equipment of some other line.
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

  // --- looks; `place`: row of FashionCfg. A look made of parts has their lowest level ---
  static Value GetDressCfg(int type, int place) { return Cfg("FashionCfg")["fashionList"][type][place]; }
  static bool HasParts(const Value& look) { return look["activeType"].Int() == 1; }
  static int GetTop(int type) { return type == Hoop ? 1 : 6; }  // of looks without parts
  std::vector<int> GetPlaces(int type) const;                   // rows that are listed, in their order
  int GetLevel(int type, int id) const;                         // 0: not activated; 1: no stars
  int GetPartLevel(int type, int id, int part) const;
  struct Found {
    int place = 0, part = 0;  // 0: none
  };
  Found FindByItem(int type, int item_id) const;   // the look, or its part, that the item raises
  static int GetTypeOfPart(const ItemCfg& cfg);    // parts without a type belong to weapons
  int GetDressRemindTime(int type, int id) const;  // seconds; 0: for good
  Value GetTotalAttrByType(int type) const;
  static int GetDressModle(int type, const Value& look);  // as the role wears it
  UpgradeLine* GetPartLine(int type) const { return part_ups_[type].get(); }

  // --- shown looks ---
  Value GetSettingCfg(int type) const;  // {id, type, item} of all choices
  int GetShowing(int type) const;       // 0: the equipment's own
  void SetSetting(int type, int id);    // choosing a look again hides it

  bool settingBanWing = false;  // the page of settings shows the role without wings

 private:
  struct Look {
    int level = 0;
    double ends = 0;  // by the game's clock; 0: never
    List<int> parts = {};
  };
  void RegisterAllProtocols() override;
  void OnList(int type, const List<DressCmd::Look>& looks);
  void OnChange(int type);
  void Show(int type, int id);
  Upgrade GetUpgrade(int type, int place) const;
  std::vector<Upgrade> GetPartUps(int type, int place) const;
  ItemPtr GetChoice(int type, const Value& entry) const;

  std::map<int, Look> dressList_[Hoop + 1];  // by kind and id
  List<int> showing_;
  int expiry_[Hoop + 1] = {};  // timers
  Own<UpgradeLine> ups_[Hoop + 1], part_ups_[Hoop + 1];
};
