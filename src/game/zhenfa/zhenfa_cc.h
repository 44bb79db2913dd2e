// Formations: four of them, with six places each. A piece in a place has a level, which rises for materials; the lowest of the
// six is the formation's stage, which gives attributes, from some stage on a skill, and a circle under the role's feet.
#pragma once
#include "feature.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/upgrade_line.h"

class ZhenFaCC : public BaseProtocol {
  SINGLETON(ZhenFaCC)
  static constexpr int kFormations = 4, EquipCount = 6;
  void Init() override;

  void SendCompound(int formation, int pos, int level) {
    SendProto(11, UChar(formation), UChar(pos), UChar(level));
  }
  void SendDress(int formation, int pos, const Series& item) {
    SendProto(12, Char(formation), Char(pos), item);
  }
  void SendAppear(int formation) { SendProto(13, Char(formation)); }  // 0: none

  // --- the formations; nothing above the top level ---
  static Value GetCfg(int formation);
  static Value GetUpCfg(int formation, int pos, int level) { return GetCfg(formation)["AllPos"][pos][level]; }
  static std::string GetShowName(int formation, int pos, int level) {
    return GetUpCfg(formation, pos, level)["name"].Str();
  }
  static Value GetAttrCfg(int formation, int pos, int level) {
    return GetUpCfg(formation, pos, level)["attr"];
  }
  static Value GetShowAttr(const Value& props, bool of_skill);
  static std::string GetSkillIcon(int formation);
  static std::string GetName(int formation) { return kNames[formation - 1]; }  // of its windows and reminders

  // --- what the role has ---
  int GetLevel(int formation, int pos) const { return levels_[formation][pos]; }  // 0: the place is empty
  ItemPtr GetVo(int formation, int pos) const { return MakePiece(formation, pos, GetLevel(formation, pos)); }
  int GetSuitStage(int formation) const { return GetSuit(formation).GetStage(); }
  int GetAppear() const { return appear; }
  Suit GetSuit(int formation) const;

 protected:
  void RegisterAllProtocols() override;

 private:
  static constexpr const char* kNames[kFormations] = {"ZhuXian", "JiMie", "ChaNa", "LuoWang"};
  static ItemPtr MakePiece(int formation, int pos, int level);
  std::vector<Upgrade> GetUpgrades(int formation, int pos) const;
  void OnInfo(MsgReader& in);
  void OnResult(MsgReader& in);
  void OnChange(int formation);

  List<int> levels_[kFormations + 1];
  int appear = 0;  // the formation that the role shows
  Own<EquipLine> lines_[kFormations + 1];
  Own<UpgradeLine> ups_[kFormations + 1];
};
