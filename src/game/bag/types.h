// Configuration of items, and notices about changes in the bag.
#pragma once
#include <algorithm>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <unordered_set>
#include <utility>
#include <vector>

#include "core/value.h"

struct ItemDataWrapper;

struct ItemCfg {
  struct Cond {
    int cond, value;  // see ItemKinds::UseCondition
  };

  ItemCfg() = default;  // unknown item
  explicit ItemCfg(const Value& row);
  std::optional<int> GetLimit(int cond) const;  // the value of the first such condition

  int id = 0, item_id = 0;    // the same
  int type = 0;               // see ItemKinds
  int stype = 0, suitId = 0;  // within most types the grade and the place or suit
  std::string name, desc, descGet;
  int descType = 0;

  // --- looks ---
  uint32_t color = 0x48EB00;         // of the name: 0xRRGGBB
  int showQuality = 0, quality = 0;  // 1 to 6, see GameEnum::ITEM_COLOR_GREEN
  int icon = -1, effectId = 0, tipEffectId = 0, light = 0, shape = 0;

  // --- in the bag ---
  int order = 0;                 // higher ones come first
  int dup = 1;                   // size of a stack
  int colGroup = 0, cdTime = 0;  // cooldown group, and its time in ms
  int useType = 0, batchStatus = 0, isConsume = 0, choose_use = 0;
  int dura = 0, time = 0;      // capacity; lifetime in seconds
  int RecyId = 0, shopId = 0;  // row of its melting awards; its id in the shop
  std::string openUi;          // the window that using it opens
  std::vector<Cond> conds;     // of using it
  Value flags;                 // names that are true: flags["denyDestroy"]

  // --- attributes: {type, value, job} ---
  Value staitcAttrs;  // with basePlus, or those of SpePropId
  Value extendAttrs;
  int basePlus = 0;   // percent of the base attributes more
  int SpePropId = 0;  // a row of SpeItemAttr, in place of them
  int fusionid = 0;
};
using ItemCfgPtr = std::shared_ptr<const ItemCfg>;

namespace BagApi {
enum class ITEM_CHANGE_TYPE { ADD = 1, DEL, CHANGE, LIST };  // LIST: everything may have changed
struct BagChangeEntry {
  ITEM_CHANGE_TYPE change_type = ITEM_CHANGE_TYPE::ADD;
  std::shared_ptr<ItemDataWrapper> data;  // may be missing
  int reason = 0;
};
// Changes that are announced together.
struct BagChangeNotice {
  std::vector<BagChangeEntry> list;
  const std::vector<BagChangeEntry>& GetChangeDataList() const { return list; }

  std::vector<ItemCfgPtr> kinds;  // the changed items, each once
  bool is_all = false;            // anything may have changed
  // Whether an item has changed that passes the test.
  template <class Test>
  bool Concerns(const Test& is_one) const {
    return is_all || std::ranges::any_of(kinds, [&](const ItemCfgPtr& cfg) { return is_one(*cfg); });
  }
};

// Records the items from which a result was made, so that it is only made again when one of them changes:
//   const BagReads::Watch watch(reads_);   and later   if (reads_.IsTouched(*notice))
class BagReads {
 public:
  class Watch {
   public:
    explicit Watch(BagReads& reads) : reads_(reads), outer_(std::exchange(current_, &reads)) { reads = {}; }
    ~Watch();  // adds them to the outer watch, too
    Watch(const Watch&) = delete;
    Watch& operator=(const Watch&) = delete;

   private:
    BagReads &reads_, *outer_;
  };
  static void Note(int item_id) {
    if (current_) current_->ids_.insert(item_id);
  }
  static void NoteAll() {
    if (current_) current_->all_ = true;
  }
  bool IsTouched(const BagChangeNotice& notice) const;

 private:
  inline static BagReads* current_ = nullptr;
  std::unordered_set<int> ids_;
  bool all_ = false;
};

using ItemTest = std::function<bool(const std::shared_ptr<ItemDataWrapper>& item, const ItemCfgPtr& cfg)>;
}  // namespace BagApi

// Currencies of prices and exchanges.
namespace MoneyType {
// clang-format off
enum : int {
  Gold = 0, BindDiamond = 1, Coin = 2, Diamond = 3, StorePoint = 4, Honour = 5, ZhanXun = 6, EquipBack = 7,
  Ticket = 8, RedDiamond = 9, BindCoin = 10, BindGold = 11, MoneyTypeStart = 0, MoneyTypeCount = 9
};
// clang-format on
}  // namespace MoneyType
