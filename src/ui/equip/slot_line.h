// Upgrades for the ten usual slots, from 0, which stay when other pieces are worn. Its table, which types.h describes as a SlotTable
// (core/slot_table.h), has the attributes and prices of the levels, the lowest grade of a piece for which they count, and suits. The handler
// describes the line once:
//
//   line = New<SlotLine>(SlotLine::Config{
//       .table = "KillDragonCfg",
//       .send = ON(SendMix),
//       .level = &ItemDataWrapper::killDragon,
//       .show = [](int slot, int level) { EquipApi::Change(slot, {.kill_dragon = level}); },
//       .page = "KillDragon#Mix", .suit = "KillDragonSuit", .remind = "KillDragonMix"});
//   line->Set(slot, level);  // as the messages say, and then
//   line->OnChange();
//
// Its pages are in mix_page.h.
#pragma once
#include <optional>

#include "core/listed.h"
#include "ui/equip/suit.h"
#include "ui/equip/upgrade_line.h"

class TipText;

class SlotLine : public Listed<SlotLine, Feature> {
 public:
  static constexpr int kSlots = 10;
  struct Config {
    Name table;
    std::function<void(int slot, int level)> send;  // requests the next level
    int ItemDataWrapper::*level = nullptr;          // the field of worn pieces with their level; null: none
    std::function<void(int slot, int level)> show = {};  // called after a change of the level
    std::function<void(Upgrade& up)> refine = {};        // changes an upgrade, such as its conditions
    std::string page, suit;                              // its windows, by their keys
    Name remind;
    Value way = {};  // see Upgrade::way
  };
  explicit SlotLine(Config config) : config_(std::move(config)) {}
  void Init() override;
  const Config& GetConfig() const { return config_; }
  bool IsIn(const std::string& view) const { return config_.page == view || config_.suit == view; }

  // --- levels ---
  int GetLevel(int slot) const { return levels_[slot + 1]; }
  int GetWornLevel(int slot) const;  // that counts: 0 if the worn piece has a lower grade than needed
  void Set(int slot, int level);
  void OnChange() { ups_->OnChange(); }  // call it after each message of the line

  // --- what its table says ---
  Value GetCfg() const;
  Value GetLevelCfg(int slot, int level) const;  // {props, consume}; nil above the top level
  int GetNeedStage(int slot) const;              // the grade that a piece needs
  bool IsGood(int slot, const ItemPtr& worn) const;
  std::vector<Suit> GetSuits() const;
  // Add to the tip of a piece the attributes of its level, and its suit.
  void AddToTip(TipText& tip, const std::string& title) const;
  void AddSuitToTip(TipText& tip, int slot, int level) const;

 private:
  Upgrade GetUpgrade(int slot) const;
  Suit MakeSuit(const Value& cfg, bool of_other) const;

  Config config_;
  List<int> levels_;
  Own<UpgradeLine> ups_;
};
