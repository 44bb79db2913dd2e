// What differs between the five lines of holy equipment, and what their tables say. All else is one class for all.
#pragma once
#include "game/ancient_holy/commands.h"
#include "net/item_type.h"
#include "ui/equip/suit.h"

struct HolyLine {
  static constexpr int kSlots = 12;
  enum SuitType { All, Attack, Defence };  // which of the slots

  std::string name;  // of its windows, such as QiTianUp and QiTianGod
  std::string page;  // in the window of all
  std::string table;
  ItemKinds::Set kinds;
  HolyCommands cmds;
  Name cond;
  std::string remind_end = "";  // of the names of its reminders
  bool opens = true;            // the server says when it does
  bool is_angel = false;        // demons and angels have items of one type

  static const std::vector<HolyLine>& GetAll();
  static const HolyLine* Of(int item_type, int stype);  // none: that is no holy equipment
  bool Has(int item_type, int stype) const {
    return kinds(item_type) && ItemKinds::GetIsAngel(item_type, stype) == is_angel;
  }
  Name GetRemind(const std::string& what) const { return Name(name + what + remind_end); }

  // Nothing above the last stage or level.
  Value GetCfg() const;
  int GetFirstEquip(int slot) const { return int(GetCfg()["firstEquip"][slot].Int()); }
  Value GetUpCfg(int slot, int stage) const { return GetRow("equip", slot, stage); }     // {attr, consume}
  Value GetGodCfg(int slot, int level) const { return GetRow("shenHua", slot, level); }  // the same
  std::vector<int> GetSuitPos(SuitType type) const;
  Value GetSuitCfg(SuitType type, int stage) const;  // attributes
  Value GetGodSuitCfg(int level) const;
  SuitRow::Skill GetSkillInfo(SuitType type, int stage) const;

  // The suits whose attributes count: of one line it is one of all slots, of the others one of each half.
  std::vector<SuitType> GetSuitTypes() const;

 private:
  Value GetRow(const std::string& kind, int slot, int level) const;
  Value GetAttrs(const Value& first, int level) const;
};
