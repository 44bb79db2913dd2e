// A line of equipment: which items belong to it, where they fit, what is worn, how to put one on. Its handler describes it
// once, in its Init; red dots, pages, choosers, popups, tips and recycling follow from that:
//
//   line = New<EquipLine>(EquipLine::Config{
//       .kinds = ItemKinds::GetIsMethod,
//       .worn = [this](int slot) { return worn[slot]; },
//       .wear = [this](int slot, const Series& item) { SendWear(slot, item); },
//       .page = "Role#Method", .choose = "MethodChoose", .remind = "MethodWear"});
//   ...
//   line->OnChange();  // after each message
//
// A window finds its line by its own record in the tree of windows: see line_page.h and choose_equip_view.h.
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
    bool can_open = false;  // a red dot calls for it
    std::string lack = {};  // what who puts something there is told; else the text
  };
  struct Config {
    ItemKinds::Set kinds{};
    std::function<bool(const ItemCfg&)> has;  // which items, for lines that share a kind; else all
    std::function<std::vector<int>(const ItemCfg&)> slots;  // where it fits; else its suitId
    std::function<ItemPtr(int slot)> worn;                  // none: the slot is empty
    std::function<std::string(int slot, const ItemCfg&)>
        lack;                                     // why it can't be worn there yet; "" when it can
    std::function<int(const ItemPtr&)> level;     // for suits; else its stype
    std::function<Value(const ItemPtr&)> attrs;   // that it gives; else those of its configuration
    std::function<int64_t(const ItemPtr&)> rank;  // more is better; else by stype, then fuseLv
    std::function<bool(const ItemPtr&, const ItemPtr& worn)> beats;  // else by rank
    std::function<bool(const ItemPtr&)> glows;              // its slot: what belongs together is worn
    bool shines = false;                                    // each slot that holds something does
    std::function<void(int slot, const Series&)> wear;      // none: somebody else's, only to look at
    EquipTip::FromView whose = EquipTip::FROM_BROWSE_ROLE;  // then
    std::function<void(int slot)> off;                      // none: pieces stay on
    std::function<bool(int slot)> offers;                   // better pieces are offered for it; else for all
    std::function<std::optional<Lock>(int slot)> lock;      // none: the slot is open
    std::function<void(int slot)> unlock;                   // a press on one that isn't
    std::function<void(int slot)> when_none;    // a press on an empty slot, and the bag has nothing for it
    std::function<std::string(int slot)> name;  // of an empty slot
    std::function<ItemPtr(int slot)> first;     // which shows in it, in grey, as somebody else could wear it
    std::vector<Suit> suits;
    std::string page, choose, suit, resolve, exchange;     // its windows, by their keys
    std::string raise;                                     // where another piece helps the one that stays
    std::function<Value(const ItemCfg&)> gains;            // of resolving; nothing: not offered
    std::function<void(const std::vector<Series>&)> melt;  // its request, 100 pieces at most; none: recycling
    Name remind, cond;
    Name remind_resolve;  // while the bag has spare pieces
    bool stays = false;   // what stands in a slot grows there, and nothing takes its place
    bool calls_early =
        false;  // the red dot calls for pieces, too, for which the role's level is still too low
    bool only_better = false;  // one that is no better than what is worn opens the page instead
  };
  explicit EquipLine(Config config);
  void Init() override;
  const Config& GetConfig() const { return config_; }

  static EquipLine* Of(const ItemPtr& item);  // which the item belongs to; none: to no line
  bool IsIn(const std::string& view) const;

  static int GetStage(const ItemPtr& item);  // of its configuration; 0: no piece
  // Of two hands an empty one first, then that with the lower piece.
  static std::vector<int> GetHands(int left, int right, const std::function<ItemPtr(int slot)>& worn);

  // --- what there is ---
  bool Has(const ItemCfg& cfg) const;
  std::vector<int> GetSlots(const ItemCfg& cfg) const;
  int GetLevel(const ItemPtr& item) const;
  std::string GetLack(int slot, const ItemCfg& cfg) const;
  std::string GetName(int slot) const { return config_.name ? config_.name(slot) : ""; }
  std::string GetLook(int slot) const;  // words for the picture of an empty slot
  ItemPtr GetWorn(int slot) const { return config_.worn(slot); }
  ItemPtr GetFirst(int slot) const { return config_.first ? config_.first(slot) : nullptr; }
  std::optional<Lock> GetLock(int slot) const { return config_.lock ? config_.lock(slot) : std::nullopt; }
  // The slot that it is better for: an empty one, or a worse piece's.
  // `early`: also while the role's level is too low for it.
  std::optional<int> Better(const ItemPtr& item, bool early = false) const {
    return FindBetter(item, config_.offers, early);
  }
  bool IsBetter(const ItemPtr& item, int slot) const;  // than what is worn there
  std::vector<ItemPtr> GetFitting(int slot) const;     // from the bag, the best first
  bool HasBetter(int slot) const;
  bool HasBetter() const;                                  // in any
  bool IsSpare(const ItemPtr& item) const;                 // all its slots hold one at least as good
  std::vector<ItemPtr> GetSpare() const;                   // of the bag, those that can be melted
  bool Outdoes(const ItemPtr& a, const ItemPtr& b) const;  // at their only slot

  // --- what the player does ---
  void Choose(int slot);  // opens the chooser
  void Wear(int slot, const Series& item);
  // To its slot on the page, which opens for it; then it is worn.
  void Fly(const ItemPtr& item);
  enum class Act { Wear, Raise, Off, Change, Resolve };  // the buttons of tips
  std::vector<Act> GetActs(const ItemPtr& item,
                           std::optional<int> slot) const;  // no slot: it lies in the bag
  // Wear without a slot: where it is needed most.
  void Do(Act act, const ItemPtr& item, std::optional<int> slot);
  // Asked once, when it comes into the bag: who has taken it off needs no offer to wear it.
  bool IsUnwanted(const ItemPtr& item);

  void OnChange();                                                   // call it after each message of the line
  static inline const Event<> WORN_CHANGE{"EquipLine.WORN_CHANGE"};  // of any line

 private:
  static bool CanEquip(const ItemPtr& item);
  std::optional<int> FindBetter(const ItemPtr& item, const std::function<bool(int slot)>& among,
                                bool early = false) const;
  int64_t GetRank(const ItemPtr& item) const;
  bool Beats(const ItemPtr& item, const ItemCfg& cfg, int slot) const;
  void WearByHand(const ItemPtr& item, std::optional<int> wanted);
  void AskReminds();

  Config config_;
  std::vector<Series> taken_off_;  // by hand, and not in the bag yet
};
