// The differences between real-ancient and athletics equipment, and their tables. RealAncientCC handles both.
#pragma once
#include "core/language.h"
#include "core/require.h"
#include "game/real_ancient/commands.h"
#include "net/item_type.h"
#include "ui/equip/suit.h"
#include "ui/res_path.h"

struct ItemDataWrapper;

struct RealLine {
  // Slots on all servers. Merged ones open four more of real-ancient equipment.
  static constexpr int kBase = 10;
  static constexpr int kLevels = 6;                // of a stage, with 0 to 5 stars
  using Piece = std::shared_ptr<ItemDataWrapper>;  // the piece in a slot, with stage and stars
  using LevelOf = std::function<int(int slot)>;

  std::string name;  // of its texts and its windows, such as RealAncientResolve
  Name table;
  ItemKinds::Set kinds;
  std::string up, role, browse;  // its pages
  std::string suit;              // window of the set bonuses; "": none
  std::string remind_up;
  RealCommands cmds;
  Value way;  // see Upgrade::way
  ResPath::EffectKind model;
  std::string decompose;  // table of exchange and melting
  std::string levels;     // path of each slot's levels, without its number
  std::string skill_icon;
  bool melts_offers = false;  // only pieces that the exchange has now can be melted

  static const std::vector<RealLine>& GetAll();
  static int GetStage(int level) { return (level + kLevels - 1) / kLevels; }
  // The slots of merged servers show their first stage as the fifth.
  static int GetShownStage(int slot, int stage) { return slot > kBase ? stage + 4 : stage; }
  static int GetStar(int level) { return level ? (level - 1) % kLevels : 0; }
  static int GetLevel(const Piece& piece);  // 0: none

  Value GetCfg() const { return Cfg(table); }
  int CountSlots() const { return int(GetCfg()["itemList"].Count()); }
  static bool IsOpen(int slot, int merges) {
    constexpr int kMerges = 4;
    return slot <= kBase || merges >= kMerges;
  }
  bool IsListed(int slot) const;  // on the page to raise them
  std::string GetSlotName(int slot) const { return Language(name)["Name"][slot].Str(); }
  Piece MakePiece(int slot, int level) const;    // null at level 0, and for unknown slots
  Value GetLevelCfg(int slot, int level) const;  // {props, consume, innerModelId, offset}; nil above the top
  // The exchange at so many days after a merge: {nItemId, consume}.
  Value GetExchangeCfg(int merges, int days) const;
  Value GetGains(int item_id) const;  // from melting it; nil: it can't be melted

  // For a role with these levels: the bonuses of half sets, and the skill of all ten slots.
  std::vector<Suit> GetSuits(const LevelOf& level) const;
  Suit GetSkill(const LevelOf& level) const;
  Value GetSkillCfg(int stage) const { return GetCfg()["skillLists"][stage]; }
  // The sum of the attributes from slots and sets, as the server counts it.
  Value GetSum(const LevelOf& level) const;

 private:
  enum SuitType { Whole, Attack, Defence, Mixed };  // Mixed: the slots of merged servers
  Value GetSuitCfg(SuitType type) const;            // rows by stage
  Suit MakeSuit(SuitType type, const LevelOf& level) const;
};
