// Describes one of the five lines of holy equipment, and reads its tables.
#pragma once
#include "game/ancient_holy/commands.h"
#include "net/item_type.h"
#include "ui/equip/suit.h"

struct HolyLine {
  static constexpr int kSlots = 12;
  enum SuitType { All, Attack, Defence };  // all slots, or one half

  // A number in the text of a skill: a field of the skill's row, or of the buff that the field names.
  struct SkillNumber {
    const char* of;
    const char* buff = nullptr;
    double times = 1;
    bool is_loss = false;  // the text says so, and has no sign
  };

  std::string name;  // of its windows, such as QiTianUp and QiTianGod; also the key of its announcement
  std::string page;  // its page in the common window
  std::string table;
  ItemKinds::Set kinds;
  HolyCommands cmds;
  Name cond;
  std::string skill_icon;
  std::vector<SkillNumber> attack, defence;  // numbers of the skills
  std::string remind_end = "";               // of the names of its reminders
  bool opens = true;                         // the server announces its opening
  bool is_angel = false;                     // demons and angels share an item type

  static const std::vector<HolyLine>& GetAll();
  static const HolyLine* Of(int item_type, int stype);  // null: no holy equipment
  bool Has(int item_type, int stype) const {
    return kinds(item_type) && ItemKinds::GetIsAngel(item_type, stype) == is_angel;
  }
  Name GetRemind(const std::string& what) const { return Name(name + what + remind_end); }

  // Rows are nil above the last stage or level.
  Value GetCfg() const;
  int GetFirstEquip(int slot) const { return int(GetCfg()["firstEquip"][slot].Int()); }
  Value GetUpCfg(int slot, int stage) const { return GetCfg()["equipAttr"][slot][stage]; }  // {attr, consume}
  Value GetGodCfg(int slot, int level) const { return GetCfg()["shenHuaAttr"][slot][level]; }  // the same
  std::vector<int> GetSuitPos(SuitType type) const;
  Value GetSuitCfg(SuitType type, int stage) const;  // attributes
  Value GetGodSuitCfg(int level) const { return GetCfg()["shenHuaSuitAttr"][level]; }
  Value GetSkillCfg(SuitType type, int stage) const {
    return GetCfg()[type == Attack ? "attackSuitSkill" : "defenseSuitSkill"][stage];
  }
  double GetSkillNumber(const Value& skill, const SkillNumber& number) const;
  SuitRow::Skill GetSkillInfo(SuitType type, int stage) const;

  // The suits that give attributes: one of all slots, or one of each half.
  std::vector<SuitType> GetSuitTypes() const;
};
