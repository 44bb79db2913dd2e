// Feathers: six kinds of equipment (slots) get stars for feathers. Each has a chain of nodes, twelve per grade, which are activated in
// order. Every second node belongs to a place of that equipment: the piece worn there has the node's grade.
#pragma once
#include "feature.h"
#include "game/yuhua/commands.h"
#include "ui/equip/browsed.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/upgrade_line.h"

class YuHuaCC : public BaseProtocol {
  SINGLETON(YuHuaCC)
  enum Slot { Seal = 1, Wing, Dragon, Tiger, Bird, Turtle, kSlots = YuHuaCmd::kSlots };
  static constexpr int OneGradeCount = YuHuaCmd::kOfGrade, kGrades = 4, kPlaces = OneGradeCount / 2;
  void Init() override;

  void SendUp(int slot) { SendProto(YuHuaCmd::kAddStar, slot); }
  void SendActive(int slot, int node) { SendProto(YuHuaCmd::kActivate, slot, node); }
  void SendCompound(int group, int entry, int count) { SendProto(YuHuaCmd::kMix, group, entry, count); }
  void BrowsePlayer(int64_t role_id, int server_id);

  struct Vo {
    int star = 0, activeNum = 0;  // activeNum: activated nodes
  };
  Vo GetVo(int slot) const { return list_[slot]; }
  int GetTotalStar() const;
  static Value GetCfg(int slot);  // {AllLevel, Activation, addEquipProp}
  static std::string GetSlotName(int slot) { return Cfg("YuHuaCfg")["slotName"][slot].Str(); }
  static std::string GetGradeName(int grade) { return Cfg("YuHuaCfg")["gradeName"][grade].Str(); }

  // --- nodes, from 1 ---
  enum class State { NeedsStar, NeedsPiece, NeedsOthers, Can, Done };
  static Value GetActiveCfg(int slot, int node) { return GetCfg(slot)["Activation"][node]; }
  static int GetGrade(int node) { return (node + OneGradeCount - 1) / OneGradeCount; }
  State GetActiveState(int slot, int node) const;
  int GetActivatePage(int slot) const;  // grade of the node that can be activated; 0: none can
  int GetShowPage(int slot) const;      // grade of the next node

  // --- pieces ---
  int GetActivatedGrade(int slot, int pos) const { return GetActivatedGrade(slot, pos, list_[slot]); }
  static std::pair<int, int> GetPlace(const ItemCfg& cfg);  // its slot and place; 0: it takes no feathers
  static EquipLine* GetLine(int slot);                      // null: its feature isn't loaded
  static ItemPtr GetRelatedEquip(int slot, int pos);        // null: the place is empty
  static ItemPtr GetFirstEquip(int slot, int pos);          // by its recipes; only for an empty place
  static Value GetDressingAttr(int slot, int pos, int grade);

 private:
  void RegisterAllProtocols() override;
  static List<Vo> MakeAll(const List<YuHuaCmd::Slot>& slots);
  void OnChange(int slot);
  void MarkSoon();
  void Mark();  // writes the grades into the worn pieces, where cells and tips read them
  static int GetActivatedGrade(int slot, int pos, const Vo& vo);
  Upgrade GetUpgrade(int slot) const;
  std::vector<Upgrade> GetCompounds(int group) const;

  List<Vo> list_;
  Browsed<List<Vo>> otherList_;
  bool is_marking_ = false;
  Own<UpgradeLine> ups_[kSlots + 1], mix_;
};
