// A line of equipment: its items, their slots, the worn pieces, and the request to wear one. Its handler describes it once, in its Init,
// and gets red dots, pages, choosers, popups, tips and recycling:
//
//   line = New<EquipLine>(EquipLine::Config{
//       .kinds = ItemKinds::GetIsMethod,
//       .worn = [this](int slot) { return worn[slot]; },
//       .wear = [this](int slot, const Series& item) { SendWear(slot, item); },
//       .page = "Role#Method", .choose = "MethodChoose", .remind = "MethodWear"});
//   ...
//   line->OnChange();  // after each message
//
// Config has what several features set. What one or two do otherwise is mostly an override in a class of their own, such as EpicLine.
//
// A window finds its line by its own record in the tree of windows: see equip_view.h and choose_equip_view.h.
#pragma once
#include "core/listed.h"
#include "game/bag/types.h"
#include "game/tip/types.h"
#include "net/common_reader.h"
#include "net/item_type.h"
#include "ui/equip/suit.h"
#include "ui/feature.h"

class EquipLine : public Listed<EquipLine, Feature> {
 public:
  struct Lock {
    std::string text;       // in the slot
    bool can_open = false;  // shows a red dot
    std::string lack = {};  // notice when the player tries to wear something; default: the text
  };
  struct Config {
    ItemKinds::Set kinds{};
    std::function<bool(const ItemCfg&)> has;                // for lines that share a kind; default: all items
    std::function<std::vector<int>(const ItemCfg&)> slots;  // default: its suitId
    std::function<ItemPtr(int slot)> worn;                  // none: the slot is empty
    std::function<std::string(int slot, const ItemCfg&)>
        lack;                                     // the reason why it can't be worn there yet; "": it can
    std::function<int(const ItemPtr&)> level;     // for suits; default: its stype
    std::function<Value(const ItemPtr&)> attrs;   // default: those of its configuration
    std::function<int64_t(const ItemPtr&)> rank;  // more is better; default: by stype, then fuseLv
    // Power of the piece beside that of its attributes, such as that of its own stars. No piece with less power
    // is worn automatically.
    std::function<int64_t(const ItemPtr&)> bonus;
    std::function<bool(const ItemPtr&, const ItemPtr& worn)> beats;  // default: by rank
    std::function<bool(const ItemPtr&)> glows;              // its slot glows, as a matching piece is worn
    bool shines = false;                                    // all filled slots shine
    std::function<void(int slot, const Series&)> wear;      // null: another player's line, only to look at
    EquipTip::FromView whose = EquipTip::FROM_BROWSE_ROLE;  // without `wear`: the source of its tips
    std::function<void(int slot)> off;                      // null: pieces can't be taken off
    std::function<bool(int slot)> offers;  // better pieces are offered for this slot; default: for all
    std::function<std::optional<Lock>(int slot)> lock;  // none: the slot is open
    std::function<void(int slot)> unlock;               // called for a press on a locked slot
    std::function<std::string(int slot)> name;          // of an empty slot
    std::function<ItemPtr(int slot)> first;             // a grey example for an empty slot
    std::vector<Suit> suits;
    std::string page, choose, suit, resolve,
        exchange;            // keys of its windows; no `choose`: empty slots ignore presses
    std::string early_page;  // shows the line until `page` opens; pieces can be worn from the beginning
    std::string raise;       // window where more pieces upgrade the worn one, see `never_replaced`
    std::function<Value(const ItemCfg&)> gains;  // materials from resolving it; nil: it can't be resolved
    std::function<void(const std::vector<Series>&)> melt;  // resolves up to 100 pieces; default: recycling
    Name remind, cond;
    Name remind_resolve;                 // while the bag has spare pieces
    bool flies = false;                  // a better piece flies into its slot on the page before it is worn
    bool never_replaced = false;         // worn pieces are upgraded in their slot instead
    bool has_early_dot = false;          // the red dot includes pieces above the role's level
    std::function<bool(int slot)> dots;  // slots that a better piece gives a red dot; default: all
    bool no_dots_abroad = false;         // its slots have no red dots on a cross server
  };
  explicit EquipLine(Config config);
  void Init() override;
  const Config& GetConfig() const { return config_; }

  static EquipLine* Of(const ItemPtr& item);  // null: the item belongs to no line
  bool IsIn(const std::string& view) const;

  static int GetStage(const ItemPtr& item);  // from its configuration; 0: no piece
  // The slots of both hands, first the one that is empty or has the lower piece.
  static std::vector<int> GetHands(int left, int right, const std::function<ItemPtr(int slot)>& worn);

  // --- pieces and slots ---
  bool Has(const ItemCfg& cfg) const;
  std::vector<int> GetSlots(const ItemCfg& cfg) const;
  int GetLevel(const ItemPtr& item) const;
  int64_t GetBonus(const ItemPtr& item) const { return config_.bonus ? config_.bonus(item) : 0; }
  std::string GetLack(int slot, const ItemCfg& cfg) const;
  std::string GetLack(const ItemCfg& cfg) const;  // also the condition of the line
  std::string GetName(int slot) const { return config_.name ? config_.name(slot) : ""; }
  std::string GetLook(int slot) const;  // words for the picture of an empty slot
  ItemPtr GetWorn(int slot) const { return config_.worn(slot); }
  ItemPtr GetFirst(int slot) const { return config_.first ? config_.first(slot) : nullptr; }
  std::optional<Lock> GetLock(int slot) const { return config_.lock ? config_.lock(slot) : std::nullopt; }
  virtual bool HasPlus() const { return !config_.choose.empty(); }  // in empty slots
  // A slot where the item would be better: an empty one, or one with a worse piece. `early`: also while the
  // role's level is too low for it.
  std::optional<int> Better(const ItemPtr& item, bool early = false) const {
    return FindBetter(item, config_.offers, early);
  }
  bool IsBetter(const ItemPtr& item, int slot) const;  // than the worn piece
  std::vector<ItemPtr> GetFitting(int slot) const;     // from the bag, the best first
  bool HasBetter(int slot) const;
  virtual bool HasDot(int slot) const;              // for a better piece
  bool HasBetter() const;                           // in any slot with a red dot
  virtual bool IsSpare(const ItemPtr& item) const;  // all its slots hold one at least as good
  std::vector<ItemPtr> GetSpare() const;            // spare pieces in the bag that can be resolved
  bool IsAtLeastAsGood(const ItemPtr& a, const ItemPtr& b) const;  // for the same single slot

  // --- actions of the player ---
  virtual void Press(int slot);  // on its cell: opens the tip of the worn piece, or the chooser
  void Choose(int slot);         // opens the chooser
  void Wear(int slot, const Series& item);
  // Opens the page, where the item flies into its slot and is worn.
  void Fly(const ItemPtr& item);
  enum class Act { Wear, Raise, Off, Change, Resolve };  // the buttons of tips
  virtual std::vector<Act> GetActs(const ItemPtr& item,
                                   std::optional<int> slot) const;     // no slot: it is in the bag
  virtual bool HasDotInTip(Act act, int slot) const { return false; }  // on that button, for a worn piece
  // Act::Wear without a slot finds the best one.
  virtual void Do(Act act, const ItemPtr& item, std::optional<int> slot);
  // The player has just taken it off, so it isn't offered. Call it once, when the item comes into the bag.
  bool IsUnwanted(const ItemPtr& item);

  void OnChange();                                                   // call it after each message of the line
  static inline const Event<> WORN_CHANGE{"EquipLine.WORN_CHANGE"};  // of any line

 protected:
  // By Act::Wear, if the slot can take the piece. It may be worse than the worn one.
  virtual void PutOn(int slot, const ItemPtr& item);

 private:
  static bool CanEquip(const ItemPtr& item);
  std::optional<int> FindBetter(const ItemPtr& item, const std::function<bool(int slot)>& among,
                                bool early = false) const;
  int64_t GetRank(const ItemPtr& item) const;
  bool Beats(const ItemPtr& item, const ItemCfg& cfg, int slot) const;
  void WearByHand(const ItemPtr& item, std::optional<int> wanted);
  void AskReminds();

  Config config_;
  std::vector<Series> taken_off_;  // by the player, and not in the bag yet
};
