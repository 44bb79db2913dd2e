// Secret books: one for each of six places, where it gives attributes and a skill. Several of one grade make one of the next; the
// worn one counts among them.
#pragma once
#include "feature.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/upgrade_line.h"

class EsotericaCC : public BaseProtocol {
  SINGLETON(EsotericaCC)
  static constexpr int MaxCount = 6;
  void Init() override;

  void SendDress(const Series& book) { SendProto(8, book); }
  void SendOff(int pos) { SendProto(9, Char(pos)); }
  void SendMix(int level, int pos, const std::vector<Series>& books);

  ItemPtr GetVo(int pos) const { return list[pos]; }  // none: nothing is worn there
  static int GetPrimary(int pos);                     // the first book of a place
  static Value GetNextCfg(const ItemCfg& book);       // the recipe that it goes into; nothing: the top
  static Value GetSkillCfg(int item_id);

 private:
  void RegisterAllProtocols() override;
  void Put(MsgReader& in);
  void OnChange();
  std::vector<Upgrade> GetCompoundList(int level) const;
  static bool IsOffered(int level);  // on this day of the server
  bool IsWorn(int item_id) const;
  void Mix(const Upgrade& up);

  List<ItemPtr> list;
  Own<EquipLine> line;
  Own<UpgradeLine> mixes;
};
