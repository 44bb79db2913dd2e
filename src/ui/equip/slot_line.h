// A line that raises the ten usual slots, from 0, whatever is worn there. Its table (core/growth.h) says what levels give and cost, from
// which grade on a piece is good enough for them (minStage), and what sets give: suitList = {{title, posList = {0, 1}, levels, props}}.
// Its handler describes the line once:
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
    std::function<void(int slot, int level)> send;  // asks for the next level
    int ItemDataWrapper::*level = nullptr;          // where worn pieces carry it; else only the slots know
    std::function<void(int slot, int level)> show = {};  // they have another one now
    std::function<void(Upgrade& up)> refine = {};        // what else the next level asks for, or is called
    std::string page, suit;                              // its windows, by their keys
    Name remind;
    std::vector<int> ways = {};  // to the material
  };
  explicit SlotLine(Config config) : config_(std::move(config)) {}
  void Init() override;
  const Config& GetConfig() const { return config_; }
  bool IsIn(const std::string& view) const { return config_.page == view || config_.suit == view; }

  // --- levels ---
  int GetLevel(int slot) const { return levels_[slot + 1]; }
  int GetWornLevel(int slot) const;  // that counts: 0 while no good enough piece is worn
  void Set(int slot, int level);
  void OnChange() { ups_->OnChange(); }  // call it after each message of the line

  // --- what its table says ---
  Value GetCfg() const;
  Value GetLevelCfg(int slot, int level) const;  // {props, consume}; nothing above the top
  int GetNeedStage(int slot) const;              // the grade that a piece must have
  bool IsGood(int slot, const ItemPtr& worn) const;
  std::vector<Suit> GetSuits() const;
  // Of a piece that carries its level: what that gives, and the suit that it belongs to.
  void Tell(TipText& tip, const std::string& title) const;
  void TellSuit(TipText& tip, int slot, int level) const;

 private:
  Upgrade GetUpgrade(int slot) const;
  Suit MakeSuit(const Value& cfg, bool of_other) const;

  Config config_;
  List<int> levels_;
  Own<UpgradeLine> ups_;
};
