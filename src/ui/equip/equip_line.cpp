/*
 * Decides for a line of equipment which pieces belong to it, where they fit, which are better or
 * spare, and what a press or a tip's button does. What differs between lines comes from the
 * callbacks in config_, and worn pieces are asked for afresh each time; besides config_, the class
 * itself stores just the pieces that the player has taken off. Beats is the test behind both
 * offers and red dots, while wearing by hand goes around it, so that a worse piece can be put on.
 * Bag changes, role attributes and OnChange ask for the red dots again.
 */
#include "ui/equip/equip_line.h"

#include "core/language.h"
#include "game/bag/api.h"
#include "game/equip/api.h"
#include "game/exchange/api.h"
#include "game/role/api.h"
#include "game/tip/api.h"
#include "ui/equip/tip_section.h"
#include "ui/runtime/game_cond_mgr.h"
#include "ui/runtime/line_reminds.h"

namespace {

ItemCfgPtr CfgOf(const ItemPtr& item) { return ItemApi::GetItemConfig(item ? item->item_id : 0); }
int64_t PowerOf(const ItemPtr& item) { return TipItem(item, EquipTip::FROM_NORMAL).GetPower(); }

// Of a piece that was taken off. Messages of some lines tell only the item of a worn piece, not its series.
Series KeyOf(int64_t item_id) { return {0, uint32_t(item_id)}; }
Series KeyOf(const ItemPtr& worn) { return worn->series ? worn->series : KeyOf(worn->item_id); }

// Returns a reference, even for a missing bag, so that callers can take begin() and end() from two
// calls and still walk one vector.
const std::vector<ItemPtr>& Bag() {
  static const std::vector<ItemPtr> none;
  const auto* bag = BagApi::GetItemDataList();
  return bag ? *bag : none;
}

}  // namespace

EquipLine::EquipLine(Config config) : config_(std::move(config)) {}

void EquipLine::Init() {
  Listed::Init();
  const ViewDef* page = GetDefByStr(config_.page);
  // The line takes over the condition of its page, but not if it has an early page: that one shows
  // the line before the page opens, and the page's condition would block it there.
  if (page && !config_.cond && config_.early_page.empty() && !page->GetCond().empty())
    config_.cond = page->GetCond();
  LineReminds::Add(
      this, config_.remind, config_.cond, [this] { return HasBetter(); }, config_.page);
  LineReminds::Add(
      this, config_.remind_resolve, config_.cond, [this] { return !GetSpare().empty(); }, config_.page);
  OnBagChange([this](const std::shared_ptr<BagApi::BagChangeNotice>& notice) {
    if (notice->Concerns([this](const ItemCfg& cfg) { return Has(cfg); })) AskReminds();
  });
  OnRoleAttr({OBJ_ATTR::CREATURE_LEVEL, OBJ_ATTR::ACTOR_CIRCLE}, ON(AskReminds));  // more pieces may fit
}

// Lines without `wear` are skipped, as they show another player's pieces and may accept the same
// items. The first line that accepts the item wins.
EquipLine* EquipLine::Of(const ItemPtr& item) {
  const ItemCfgPtr cfg = CfgOf(item);
  for (EquipLine* line : All())
    if (line->config_.wear && line->Has(*cfg)) return line;
  return nullptr;
}

bool EquipLine::IsIn(const std::string& view) const {
  return view == config_.page || view == config_.choose || view == config_.suit || view == config_.resolve ||
         view == config_.exchange;
}

int EquipLine::GetStage(const ItemPtr& item) { return item ? CfgOf(item)->stype : 0; }

// FindBetter takes the first slot that the item beats, so this order makes it replace the lower
// piece. Stages 3 left and 0 right (empty) give {right, left}; equal stages give the left hand
// first.
std::vector<int> EquipLine::GetHands(int left, int right, const std::function<ItemPtr(int slot)>& worn) {
  return GetStage(worn(right)) < GetStage(worn(left)) ? std::vector{right, left} : std::vector{left, right};
}

bool EquipLine::Has(const ItemCfg& cfg) const {
  return config_.kinds(cfg.type) && (!config_.has || config_.has(cfg));
}

std::vector<int> EquipLine::GetSlots(const ItemCfg& cfg) const {
  return config_.slots ? config_.slots(cfg) : std::vector{cfg.suitId};
}

// By default the stage outweighs the fuse level, as it sits 16 bits higher: stage 3 with fuseLv 2
// is 3 * 65536 + 2 = 196610, above stage 2 with fuseLv 9, which is 131081. This holds while fuseLv
// stays below 65536.
int64_t EquipLine::GetRank(const ItemPtr& item) const {
  return config_.rank ? config_.rank(item) : int64_t(CfgOf(item)->stype) << 16 | item->fuseLv;
}

int EquipLine::GetLevel(const ItemPtr& item) const {
  return config_.level ? config_.level(item) : GetStage(item);
}

std::string EquipLine::GetLack(int slot, const ItemCfg& cfg) const {
  if (const auto lock = GetLock(slot)) return lock->lack.empty() ? lock->text : lock->lack;
  return config_.lack ? config_.lack(slot, cfg) : "";
}

// Without a given slot only the first one is asked, so the order of GetSlots decides which reason
// is told.
std::string EquipLine::GetLack(const ItemCfg& cfg) const {
  if (config_.cond && !GameCondMgr::Instance->GetValue(config_.cond))
    return GameCondMgr::Instance->GetTip(config_.cond);
  const std::vector<int> slots = GetSlots(cfg);
  return slots.empty() ? "" : GetLack(slots[0], cfg);
}

// While nothing is registered to answer the question, each piece passes.
bool EquipLine::CanEquip(const ItemPtr& item) {
  return !EquipApi::CanEquip.HasAnswer() || EquipApi::CanEquip(item);
}

// A locked or otherwise lacking slot is never an improvement, and an empty open one always is.
// Equal ranks don't beat each other by default; otherwise two equal pieces would be offered in
// turns.
bool EquipLine::Beats(const ItemPtr& item, const ItemCfg& cfg, int slot) const {
  if (!GetLack(slot, cfg).empty()) return false;
  const ItemPtr worn = GetWorn(slot);
  if (!worn || config_.never_replaced) return !worn;
  return config_.beats ? config_.beats(item, worn) : GetRank(worn) < GetRank(item);
}

// `among` limits the slots: Better passes those with offers, HasBetter those with red dots. With
// `early` the check of the configuration's limits stands in for CanEquip, but the condition of the
// line still has to be met.
std::optional<int> EquipLine::FindBetter(const ItemPtr& item, const std::function<bool(int slot)>& among,
                                         bool early) const {
  const ItemCfgPtr cfg = CfgOf(item);
  if (!config_.wear || !Has(*cfg) || !(early ? !EquipApi::CheckHasLimit(cfg, true) : CanEquip(item)))
    return {};
  if (config_.cond && !GameCondMgr::Instance->GetValue(config_.cond)) return {};
  for (int slot : GetSlots(*cfg))
    if ((!among || among(slot)) && Beats(item, *cfg, slot)) return slot;
  return {};
}

bool EquipLine::IsBetter(const ItemPtr& item, int slot) const { return Beats(item, *CfgOf(item), slot); }

// Locks and GetLack aren't looked at here, so the result may hold pieces that can't go into the
// slot yet. HasBetter(slot) sorts these out through Beats.
std::vector<ItemPtr> EquipLine::GetFitting(int slot) const {
  std::vector<ItemPtr> fitting;
  for (const ItemPtr& item : Bag()) {
    const ItemCfgPtr cfg = CfgOf(item);
    if (!Has(*cfg) || !CanEquip(item)) continue;
    const std::vector<int> slots = GetSlots(*cfg);
    if (std::find(slots.begin(), slots.end(), slot) != slots.end()) fitting.push_back(item);
  }
  // fuseLv decides between pieces to which a custom rank gives the same value. Pieces equal in
  // both keep their order in the bag.
  std::stable_sort(fitting.begin(), fitting.end(), [this](const ItemPtr& a, const ItemPtr& b) {
    return std::pair(GetRank(a), int(a->fuseLv)) > std::pair(GetRank(b), int(b->fuseLv));
  });
  return fitting;
}

// The painter uses the last word that it knows: that of the slot, or else that of its pieces.
std::string EquipLine::GetLook(int slot) const {
  for (const Suit& suit : config_.suits)
    if (std::ranges::count(suit.slots, slot)) return suit.name(slot, 1) + GetName(slot);
  return GetName(slot);
}

bool EquipLine::HasBetter(int slot) const {
  const std::vector<ItemPtr> fitting = GetFitting(slot);
  return std::any_of(fitting.begin(), fitting.end(),
                     [this, slot](const ItemPtr& item) { return Beats(item, *CfgOf(item), slot); });
}

bool EquipLine::HasDot(int slot) const { return (!config_.dots || config_.dots(slot)) && HasBetter(slot); }

bool EquipLine::HasBetter() const {
  return std::any_of(Bag().begin(), Bag().end(), [this](const ItemPtr& item) {
    return FindBetter(item, config_.dots, config_.has_early_dot).has_value();
  });
}

// One slot that is empty or holds a lower rank is enough to keep the piece: rank 5 against worn 7
// and 4 isn't spare, against 7 and 5 it is. With never_replaced, filled slots suffice, whatever
// they hold.
bool EquipLine::IsSpare(const ItemPtr& item) const {
  for (int slot : GetSlots(*CfgOf(item))) {
    const ItemPtr worn = GetWorn(slot);
    if (!worn || (!config_.never_replaced && GetRank(worn) < GetRank(item))) return false;
  }
  return true;
}

std::vector<ItemPtr> EquipLine::GetSpare() const {
  std::vector<ItemPtr> spare;
  for (const ItemPtr& item : Bag()) {
    const ItemCfgPtr cfg = CfgOf(item);
    // Pieces that the player offers on the exchange are left out, so they don't end up being
    // resolved.
    if (Has(*cfg) && config_.gains && config_.gains(*cfg) && IsSpare(item) &&
        !ExchangeApi::IsOffered(item->series))
      spare.push_back(item);
  }
  return spare;
}

bool EquipLine::IsAtLeastAsGood(const ItemPtr& a, const ItemPtr& b) const {
  const ItemCfgPtr cfg = CfgOf(a), other = CfgOf(b);
  if (!Has(*cfg) || !Has(*other)) return false;
  const std::vector<int> slots = GetSlots(*cfg);
  // Pieces with several possible slots are never compared, since both could be worn at once. Rank
  // and power must both hold up, as a higher rank may come with less power.
  return slots.size() == 1 && slots == GetSlots(*other) && GetRank(a) >= GetRank(b) &&
         PowerOf(a) >= PowerOf(b);
}

// With `wear`, a filled slot opens the tip and an empty one the chooser. Without it, an empty slot
// shows its example piece if it has one, and else the tip gets the worn piece along with slot and
// page.
void EquipLine::Press(int slot) {
  const ItemPtr worn = GetWorn(slot);
  if (config_.wear) return worn ? TipApi::OpenWorn(worn, slot) : Choose(slot);
  if (const ItemPtr first = worn ? nullptr : GetFirst(slot))
    return TipApi::OpenWith(first, EquipTip::FROM_NORMAL, {});
  TipApi::OpenWith(worn, config_.whose, {{"slot", slot}, {"page", config_.page}});
}

void EquipLine::Choose(int slot) {
  // A line whose `lock` can return a lock has to set `unlock` too, as calling an empty
  // std::function throws.
  if (GetLock(slot)) return config_.unlock(slot);
  if (config_.choose.empty()) return;
  OpenFlushByDef(config_.choose, 0, "param", {{"slot", slot}, {"page", config_.page}});
}

void EquipLine::Wear(int slot, const Series& item) { config_.wear(slot, item); }

// Only opens the page and hands over the item; EquipView::Fly sends the request to wear it when
// the flight ends. The slot is worked out again here, so nothing happens if the item is no longer
// better anywhere.
void EquipLine::Fly(const ItemPtr& item) {
  const auto slot = Better(item);
  if (!slot) return;
  const bool is_early =
      !config_.early_page.empty() && !GameCondMgr::Instance->GetValue(GetDefByStr(config_.page)->GetCond());
  OpenFlushByDef(is_early ? config_.early_page : config_.page, 0, "fly",
                 {{"slot", *slot}, {"vo", item}, {"flushTime", 0.01}});
}

std::vector<EquipLine::Act> EquipLine::GetActs(const ItemPtr& item, std::optional<int> slot) const {
  std::vector<Act> acts;
  if (!config_.wear) return acts;
  if (!slot) {
    const std::vector<int> slots = GetSlots(*CfgOf(item));
    const auto takes = [this](int place) { return !config_.never_replaced || !GetWorn(place); };
    // With never_replaced and all slots filled the piece can't be worn, so the button leads to the
    // upgrade window instead, if there is one.
    if (std::ranges::any_of(slots, takes))
      acts.push_back(Act::Wear);
    else if (!config_.raise.empty())
      acts.push_back(Act::Raise);
    if (config_.gains && config_.gains(*CfgOf(item))) acts.push_back(Act::Resolve);
    return acts;
  }
  if (!config_.never_replaced && !GetFitting(*slot).empty()) acts.push_back(Act::Change);
  if (config_.off) acts.push_back(Act::Off);
  return acts;
}

void EquipLine::Do(Act act, const ItemPtr& item, std::optional<int> slot) {
  switch (act) {
    case Act::Wear: return WearByHand(item, slot);
    case Act::Raise: OpenViewByDef(config_.raise); return;
    case Act::Off:
      if (const ItemPtr worn = GetWorn(*slot)) {  // else it is in the bag already
        constexpr double kSeconds = 10;           // a refused request brings no piece
        const Series key = KeyOf(worn);
        // Noted before the request goes out, so that the key is there when the piece reaches the
        // bag. The timer drops it if that doesn't happen, and finds nothing if IsUnwanted has
        // removed it already.
        taken_off_.push_back(key);
        AddDelayTimer([this, key] { std::erase(taken_off_, key); }, kSeconds);
        config_.off(*slot);
      }
      return;
    case Act::Change: return Choose(*slot);
    case Act::Resolve:
      OpenFlushByDef(config_.resolve, 0, "param", {{"page", config_.page}, {"flushTime", 0.01}});
      return;
  }
}

// Looks for the series first, then for the key made from the item id, which KeyOf uses for worn
// pieces without a series. The match is erased, so a second call for the same piece returns false.
bool EquipLine::IsUnwanted(const ItemPtr& item) {
  auto found = std::ranges::find(taken_off_, item->series);
  if (found == taken_off_.end()) found = std::ranges::find(taken_off_, KeyOf(item->item_id));
  if (found == taken_off_.end()) return false;
  taken_off_.erase(found);
  return true;
}

void EquipLine::WearByHand(const ItemPtr& item, std::optional<int> wanted) {
  if (config_.cond && !GameCondMgr::Instance->GetValue(config_.cond))
    return ErrorRemind(GameCondMgr::Instance->GetTip(config_.cond));
  const ItemCfgPtr cfg = CfgOf(item);
  const std::vector<int> slots = GetSlots(*cfg);
  if (slots.empty()) return;
  // The slot that was asked for comes first, then one where the piece is better, then its first
  // slot, where it may replace a better piece.
  const int slot = wanted ? *wanted : Better(item).value_or(slots[0]);
  // A piece without a gender limit takes the role's own sex as default and so counts as fitting.
  const bool is_for_role =
      cfg->GetLimit(ItemKinds::ucGender).value_or(RoleApi::GetRoleSex()) == RoleApi::GetRoleSex();
  std::string lack = GetLack(slot, *cfg);
  if (lack.empty() && !CanEquip(item)) lack = L(is_for_role ? "Equip.CanNotWear" : "Equip.OtherSex");
  // Comes last, so that this notice replaces the others: the slot is filled whatever else is
  // lacking.
  if (config_.never_replaced && GetWorn(slot)) lack = L("Equip.Filled");
  if (!lack.empty()) return ErrorRemind(lack);
  PutOn(slot, item);
}

void EquipLine::PutOn(int slot, const ItemPtr& item) {
  // Fly picks its slot through Better, so it is used only if that gives the same slot. A worse
  // piece, or one for another slot, is worn directly.
  if (config_.flies && Better(item) == slot) return Fly(item);
  Wear(slot, item->series);
}

void EquipLine::AskReminds() {
  for (Name remind : {config_.remind, config_.remind_resolve})
    if (remind) DoRemindDelayTime(remind);
}

void EquipLine::OnChange() {
  AskReminds();
  for (const std::string* view : {&config_.page, &config_.resolve})
    if (!view->empty()) FlushOpenByDef(*view, 0, "update");
  Fire(WORN_CHANGE);
}
