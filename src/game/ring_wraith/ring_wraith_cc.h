// Ring wraiths: two lines, one of evil and one holy. Each awakes once all rings of its line have reached a stage, and
// then rises for materials, ten stars a stage. The lower stage of both gives a skill.
#pragma once
#include "feature.h"
#include "game/ring_wraith/commands.h"
#include "ui/equip/browsed.h"
#include "ui/equip/suit.h"
#include "ui/equip/upgrade_line.h"

class RingWraithCC : public BaseProtocol {
  SINGLETON(RingWraithCC)
  static constexpr int kLines = RingWraithCmd::kLines;
  void Init() override;

  void SendActive(int line) { SendProto(RingWraithCmd::kAwake, line); }
  void SendUp(int line) { SendProto(RingWraithCmd::kRaise, line); }
  void BrowsePlayer(int64_t role_id, int server_id) {
    SendProto(RingWraithCmd::kBrowse, otherList_.Ask(role_id, server_id));
  }

  // --- the role's wraiths ---
  bool IsActive(int line) const { return list_[line].active; }
  int GetLevel(int line) const { return list_[line].level; }
  ItemPtr GetVo(int line, bool other = false) const;
  Suit GetSuit(bool other = false) const;  // of both lines; its places are the lines
  bool CanActive(int line) const;
  Upgrade GetUpgrade(int line) const;

  // --- tables ---
  static Value GetParts(int line) { return Cfg("RingwraithsCfg")["allType"][line]["part"]; }  // its rings
  static Value GetLvCfg(int line, int level) {  // {props, propRate, consume}
    return Cfg("RingwraithsCfg")["allType"][line]["allLev"][level];
  }
  static std::string GetStageName(int line, int stage);
  static std::string GetSkill(int line, int level);  // text of the line's own skill
  static int GetRingStage(const Value& part);
  static int GetNeed() { return int(Cfg("RingwraithsCfg")["needLev"].Int()); }  // needed stage of its rings
  static const char* GetKey(int line) { return line == 1 ? "Evil" : "Holy"; }   // in the names of its windows

 private:
  void RegisterAllProtocols() override;
  using Line = RingWraithCmd::Wraith;
  void OnResult(int line, const Line& wraith);
  void OnChange(int line);

  List<Line> list_;
  Browsed<List<Line>> otherList_;
  Own<UpgradeLine> ups_[kLines + 1];
};
