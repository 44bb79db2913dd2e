// What differs between real-ancient and athletics equipment, and what their tables say. All else is one class for both.
#pragma once
#include "core/language.h"
#include "core/require.h"
#include "game/real_ancient/commands.h"
#include "net/item_type.h"
#include "ui/equip/suit.h"
#include "ui/res_path.h"

struct ItemDataWrapper;

struct RealLine {
  static constexpr int kBase =
      10;  // slots that everybody has; merged servers open four more of real-ancient equipment
  static constexpr int kLevels = 6;  // of a stage: at its first one a piece has no star, at its last one five
  using Piece = std::shared_ptr<ItemDataWrapper>;  // what stands in a slot, with its stage and its stars
  using LevelOf = std::function<int(int slot)>;

  std::string name;  // of its texts and its windows, such as RealAncientResolve
  Name table;
  ItemKinds::Set kinds;
  std::string up, role, browse;  // its pages
  std::string suit;              // what halves of a set give; "": no window of its own
  std::string remind_up;
  RealCommands cmds;
  int way;  // to its material
  ResPath::EffectKind model;
  bool melts_offers = false;  // only pieces that the exchange has now can be melted

  static const std::vector<RealLine>& GetAll();
  static int GetStage(int level) { return (level + kLevels - 1) / kLevels; }
  // As it is shown: those of merged servers begin with the fifth.
  static int GetShownStage(int slot, int stage) { return slot > kBase ? stage + 4 : stage; }
  static int GetStar(int level) { return level ? (level - 1) % kLevels : 0; }
  static int GetLevel(const Piece& piece);  // 0: none

  Value GetCfg() const { return Cfg(table); }
  int CountSlots() const { return int(GetCfg()["items"].Count()); }
  std::string GetSlotName(int slot) const { return Language(name)["Name"][slot].Str(); }
  Piece MakePiece(int slot, int level) const;    // none at level 0, or where there is no such slot
  Value GetLevelCfg(int slot, int level) const;  // {props, consume}; nothing above the top
  Value GetExchangeCfg(int merges,
                       int days) const;  // {nItemId, consume} that are on offer so many days after a merge
  Value GetGains(int item_id) const;     // of melting it; nothing: it can't be

  // Of whoever has these levels: what halves of the set give, and the skill of the ten slots.
  std::vector<Suit> GetSuits(const LevelOf& level) const;
  Suit GetSkill(const LevelOf& level) const;
  // What all that gives together, as the server counts it.
  Value GetSum(const LevelOf& level) const;

 private:
  Suit MakeSuit(const Value& cfg, const LevelOf& level) const;
};
