// Upgrades, recipes and exchanges, with their prices and requests. The handler describes them once, and gets red dots and pages
// (upgrade_panel.h):
//
//   ups = New<UpgradeLine>(UpgradeLine::Config{
//       .count = 10, .next = [this](int slot) { return std::vector{GetUpgrade(slot)}; },
//       .send = [this](const Upgrade& up, bool diamonds) { SendEquipStrengthen(up.slot - 1, diamonds); },
//       .views = {"Equipment#Strength#Base"}, .remind = "EquipStrengthen"});
//   ...
//   ups->OnChange();  // after each message
#pragma once
#include <array>
#include <set>

#include "core/listed.h"
#include "game/bag/types.h"
#include "net/common_reader.h"
#include "net/game_net.h"
#include "ui/feature.h"

class Node;

struct Upgrade {
  int slot = 0;   // from 1
  int level = 0;  // after the upgrade
  std::string name;
  std::string icon;  // of its entry, if that is no item
  ItemPtr from, to;  // no `from`: a first piece
  Value attrs, next_attrs;
  Value price;           // nil: the top level
  int diamonds = 0;      // for each missing material; 0: not for sale
  std::string lack;      // what is missing besides the price, as text for the player
  std::string question;  // asked by UpgradePanel before the request; "": none
  // Ways to the material: a row of other_way, or a list of rows of quest_lv_way. Nil: those of the missing item.
  Value way;
  int merges = 0;             // number of merges for ways that check it; 0: any
  int row = 0;                // the recipe's place in its table, for `send`
  int count = 1;              // number made at once; `price` is for all of them
  bool no_dot = false;        // no red dot on its entry, even if it can be paid
  bool sends_anyway = false;  // also if the price can't be paid
  bool always_dot = false;    // a red dot on its entry, even if it can't be paid

  // The next level of a table {allLev = {{props, consume}...}}, or {allLev = {{props, needCount}...}, nItemId, needZs}. At level 0 all
  // attributes are 0.
  static Upgrade OfLevel(const Value& cfg, int level);

  bool IsTop() const { return !price; }
  bool IsWorn() const { return bool(from); }
  bool MakesMaterial() const;  // players want many of it, but rarely a second copy of a piece
  bool CanDo() const;          // the role has the materials, without buying any
  int GetMost() const;         // how often the role can pay it
  // Red dots: HasDot is for its entry, Reminds for the reminder of the line, and CanDo for the button of the page.
  bool HasDot() const { return always_dot || Reminds(); }
  bool Reminds() const { return !no_dot && CanDo(); }
  Upgrade Times(int number) const;
  void ShowWays(Node anchor) const;
};

class UpgradeLine : public Listed<UpgradeLine, Feature> {
 public:
  struct Config {
    int count = 1;                                       // of slots, or of groups of a menu
    std::function<std::vector<Upgrade>(int slot)> next;  // in the order of the list
    std::function<void(const Upgrade&, bool diamonds)> send;
    std::function<std::string(int slot)> name;  // of the group
    std::vector<std::string> views;             // that show them, by their keys
    Name remind, cond;
    // It upgrades existing things, and doesn't make or exchange any: then the button can be held, and quick presses are queued.
    bool raises = false;
    // Its page opens on the first upgrade that passes the first of these tests, or else the next one. If none does, on the first of all.
    std::vector<std::function<bool(const Upgrade&)>> opens_on = {&Upgrade::HasDot, &Upgrade::IsWorn};
  };
  explicit UpgradeLine(Config config);
  void Init() override;
  const Config& GetConfig() const { return config_; }
  bool IsIn(const std::string& view) const;

  std::vector<Upgrade> GetNext(int slot) const { return config_.next(slot); }
  std::string GetName(int slot) const { return config_.name ? config_.name(slot) : ""; }
  bool CanDo(int slot) const;  // at least one of its upgrades
  bool CanDo() const;

  // For every button: checks the price, tells what is missing, or sends the request. Ignores presses until the server has answered, and
  // those that go on after something else has come to their place.
  void Do(const Upgrade& up, bool diamonds);

  // False if the player taps on: for a second, or until he pauses where a piece or its attributes would be lost. But he may always go on
  // raising the same, if that takes no diamonds that the last press didn't. `buys`: diamonds pay for missing material. Do checks it itself.
  bool IsRead(const Upgrade& up, bool buys);

  // For a first piece that the same request puts on, perhaps a while after the press: when it has flown to its place.
  void PutOn(const Upgrade& up);

  void OnChange();  // call it after each message of the line

  // Reads the tables of one slot after the other while its page is still being built, as the panel then needs them in a single frame.
  void Step();

 private:
  // True for a second after the same request, and while the player taps on: he rarely needs another copy of a piece, and another reroll
  // discards attributes that he hasn't read.
  bool IsRepeated(const Upgrade& up);
  void Send(const Upgrade& up, bool buys);

  Config config_;
  GameNet::Request due_;
  std::set<int> due_slots_;  // that it is for
  std::array<int, 4> made_{};  // slot, row, level and piece of the last such request
  double made_at_ = 0;
  bool bought_ = false;  // the last request took diamonds
  int slots_read_ = 0;
  BagApi::BagReads reads_;  // in the last check for the red dot
};
