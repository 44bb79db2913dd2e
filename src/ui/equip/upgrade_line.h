// What can be raised or made next, for what price, by which request. Its handler describes it once; red dots and pages
// (upgrade_panel.h) follow from that, and nothing is paid twice:
//
//   ups = New<UpgradeLine>(UpgradeLine::Config{
//       .count = 10, .next = [this](int slot) { return std::vector{GetUpgrade(slot)}; },
//       .send = [this](const Upgrade& up, bool diamonds) { SendEquipStrengthen(up.slot - 1, diamonds); },
//       .views = {"Equipment#Strength#Base"}, .remind = "EquipStrengthen"});
//   ...
//   ups->OnChange();  // after each message
#pragma once
#include "core/listed.h"
#include "game/bag/types.h"
#include "net/common_reader.h"
#include "net/game_net.h"
#include "ui/notice/alert.h"

struct Upgrade {
  int slot = 0;   // from 1
  int level = 0;  // that it leads to
  std::string name;
  std::string icon;  // of its entry, where it is no item
  ItemPtr from, to;  // no `from`: a first piece
  Value attrs, next_attrs;
  Value price;            // nothing: this is the top
  int diamonds = 0;       // for each missing material; 0: not for sale
  std::string lack;       // what else is missing, as the player is told
  std::vector<int> ways;  // of the link to where the material comes from; none: those of the missing item
  int row = 0;            // the recipe's place in its table, for `send`
  int count = 1;          // so many at once, for so many prices
  bool quiet = false;     // can be done, but no red dot calls for it
  bool tries = false;     // the server is asked even when it seems too little
  bool calls = false;     // a red dot does in any case: for something else that belongs to it

  // The next level of a table {allLev = {{props, consume}...}}, or {allLev = {{props, needCount}...}, nItemId, needZs}. Before
  // the first one there is nothing yet, of each attribute.
  static Upgrade OfLevel(const Value& cfg, int level);
  // The same of a slot in a table of core/growth.h.
  static Upgrade OfGrowth(const Value& table, int slot, int level);

  bool IsTop() const { return !price; }
  bool CanDo() const;   // with what the role has, without diamonds
  int GetMost() const;  // so many at once
  Upgrade Times(int number) const;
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
    // What is there, and makes or exchanges nothing: its button may be held, and quick presses wait for their turn.
    bool raises = false;
  };
  explicit UpgradeLine(Config config);
  void Init() override;
  const Config& GetConfig() const { return config_; }
  bool IsIn(const std::string& view) const;

  std::vector<Upgrade> GetNext(int slot) const { return config_.next(slot); }
  std::string GetName(int slot) const { return config_.name ? config_.name(slot) : ""; }
  bool CanDo(int slot) const;  // some of them
  bool CanDo() const;
  // Whether something can be raised with this material now, in the window that using it opens.
  static bool Wants(const ItemCfg& material);

  // Every button calls this. It checks the price, tells what is missing, sends, and then refuses to send again until the
  // server has dealt with it.
  void Do(const Upgrade& up, bool diamonds);

  void OnChange();  // call it after each message of the line

 private:
  Config config_;
  GameNet::Request due_;
  BagApi::BagReads reads_;  // of the dot's last answer
  Own<Alert> alert_;
};
