// Secret books: one for each of six places, where it gives attributes and a skill. Several of one grade make one of the next; the
// worn one counts among them.
#pragma once
#include "feature.h"
#include "game/esoterica/commands.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/upgrade_line.h"

class EsotericaCC : public BaseProtocol {
  SINGLETON(EsotericaCC)
  static constexpr int MaxCount = EsotericaCmd::kPlaces;
  void Init() override;

  void SendDress(const Series& book) { SendProto(EsotericaCmd::kWear, book); }
  void SendOff(int pos) { SendProto(EsotericaCmd::kTakeOff, pos); }

  ItemPtr GetVo(int pos) const { return list_[pos]; }  // null: none is worn
  static int GetPrimary(int pos);                      // the first book of a place
  static Value GetNextCfg(const ItemCfg& book);        // its recipe; nil: the highest grade
  static Value GetSkillCfg(int item_id);

 private:
  void RegisterAllProtocols() override;
  void Put(const EsotericaCmd::Book& worn);
  void OnChange();
  std::vector<Upgrade> GetCompoundList(int level) const;
  static bool IsOffered(int level);  // on this day of the server
  bool IsWorn(int item_id) const;
  void Mix(const Upgrade& up);

  List<ItemPtr> list_;
  Own<EquipLine> line_;
  Own<UpgradeLine> mixes_;
};
