// Bag and storage at the local server.
#include <deque>

#include "core/require.h"
#include "core/util.h"
#include "net/messages/system_23.h"
#include "net/messages/system_8.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/drops.h"
#include "realm/fights.h"
#include "realm/lack.h"
#include "realm/outfit.h"
#include "realm/people.h"
#include "realm/refusal.h"
#include "realm/strength.h"
#include "realm/world.h"

using enum OBJ_ATTR::Key;

namespace {

// `later`: monsters drop equipment one by one.
void PutStacks(Player& player, const Value& items, bool later = false) {
  // Numeric keys are item ids with their counts. Named ones, such as `at_once` and `level`, are
  // settings that Fill reads, so they are skipped here.
  for (auto [id, count] : items.Pairs()) {
    if (!id.IsNumber()) continue;
    // A size below 1 would keep the loop below from ending. With a size of 99, a count of 250
    // becomes stacks of 99, 99 and 52.
    const int64_t stack = std::max<int64_t>(ItemRow(int(id.Int()))["dup"].Int(1), 1);
    // What doesn't stack goes into the queue from which LeaveMore takes it, one entry for each
    // piece, so none of it reaches the bag here.
    if (later && stack == 1) {
      std::deque<int>& pieces = player.Get<Outfit>().pieces;
      pieces.insert(pieces.end(), size_t(count.Int()), int(id.Int()));
      continue;
    }
    // Items go into the bag without a message to the client, so the callers have to send the bag
    // afterwards.
    for (int64_t left = count.Int(); left > 0; left -= stack)
      player.Get<Bag>().items.push_back(MakeItem(player, int(id.Int()), std::min(left, stack)));
  }
}

// Gives a new role its first items, and later those of RealmStartItems for each window that has opened. If the role is played by hand,
// these come for one window after the other, during fights: otherwise the bag would fill up in minutes, and all red dots show at once. Rows
// with `at_once` (tickets and quest items) come immediately, rows with `level` not before that level.
bool Fill(Player& player) {
  Bag& bag = player.Get<Bag>();
  const size_t before = bag.items.size();
  // Has to be read before the next line, whose insert fills `begun`. A new role gets its equipment
  // directly, an older one that is played by hand gets it piece by piece.
  const bool is_new = bag.begun.empty(), is_played = player.server->Get<Outfit>().is_worn;
  if (bag.begun.insert("").second) PutStacks(player, Cfg("RealmStartItems"));
  for (auto [key, items] : Cfg("RealmStartItems").Pairs()) {
    if (!items.IsTable()) continue;
    const std::string window = key.Str();
    // The insert stands last because it marks the window as handed out. If it came first, a window
    // that is still closed would be marked too, and its items would be lost.
    if (!HasOpened(player, window) || player.attrs[OBJ_ATTR::CREATURE_LEVEL] < items["level"].Num() ||
        !bag.begun.insert(window).second)
      continue;
    if (is_played && !items["at_once"])
      player.Get<Outfit>().later.push_back(window);
    else
      PutStacks(player, items, !is_new && is_played);
  }
  return bag.items.size() > before;
}

void SendBag(Player& player) {
  SCRoleBagItemList list;
  list.item_list = player.Get<Bag>().items;
  player.Send(list);
}

// One counter drives both rhythms: with something queued, every 20th kill unpacks a window and
// every 6th drops a piece. Both fall on kill 60, so a piece just unpacked can drop at once.
void LeaveMore(Player& player, Kill& kill) {
  constexpr int kKills = 6, kKillsForWindow = 20;
  auto& [is_worn, later, pieces, kills] = player.Get<Outfit>();
  ++kills;
  if (!later.empty() && kills % kKillsForWindow == 0) {
    PutStacks(player, Cfg("RealmStartItems")[later.front()], true);
    later.pop_front();
    SendBag(player);
  }
  // Counted after the window's stacks are in. If the bag is full, the piece stays queued until a
  // later multiple of 6.
  const bool has_room = std::ssize(player.Get<Bag>().items) < player.Get<Bag>().cells;
  if (pieces.empty() || kills % kKills || !has_room) return;
  PutDown(player, kill.at, {{"type", 0}, {"id", pieces.front()}, {"count", 1}});
  pieces.pop_front();
}

void TellBag(Player& player) {
  Fill(player);
  SendBag(player);
}

void Delete(Player& player, CSDeleteItemReq& request) { TakeOut(player, request.series); }

void Split(Player& player, CSSplitItemReq& request) {
  const ItemPtr item = FindItem(player, request.series);
  const Bag& bag = player.Get<Bag>();
  // Splitting off the whole stack would leave an empty one behind, so of 10 items at most 9 can
  // go. The new stack needs a cell of its own.
  if (!item || request.split_num <= 0 || request.split_num >= item->num || int(bag.items.size()) >= bag.cells)
    return;
  ChangeCount(player, item, item->num - request.split_num);
  PutIn(player, MakeItem(player, item->item_id, request.split_num), 1);
}

void Merge(Player& player, CSMergeItemReq& request) {
  const ItemPtr from = FindItem(player, request.source_series), to = FindItem(player, request.target_series);
  if (!from || !to || from == to || from->item_id != to->item_id) return;
  // Moves what fits: with a stack size of 99, a target of 90 takes 9 from a source of 20, which
  // keeps 11. A full target gives 0 and ends the request.
  const int64_t moved = std::min(from->num, ItemRow(to->item_id)["dup"].Int(1) - to->num);
  if (moved <= 0) return;
  ChangeCount(player, to, to->num + moved);
  ChangeCount(player, from, from->num - moved);
}

struct Cooldowns {
  std::map<int, double> left;  // seconds, by colGroup
};

// Items of a colGroup share a cooldown, so only one of them is used at a time. The player isn't told: the bag shows the cooldown, and the
// next potion that the client drinks automatically may come too early.
void Use(Player& player, CSUseItemReq& request) {
  const ItemPtr item = FindItem(player, request.series);
  const int count = int(std::clamp<int64_t>(request.num, 1, item ? item->num : 1));
  const Value row = item ? ItemRow(item->item_id) : Value();
  const int group = int(row["colGroup"].Int());
  double& cooldown = player.Get<Cooldowns>().left[group];
  // Group 0 has no cooldown. In other groups a request for several items at once counts as
  // cooling, too.
  const bool is_cooling = group && (count > 1 || cooldown > 0);
  const std::string lack = item ? GetLack(player, item->item_id) : "";
  if (!lack.empty()) Notice(player, lack);
  // Run has the effect and so comes after all checks. A refused use costs no item and starts no
  // cooldown.
  const bool done = item && lack.empty() && !is_cooling && ItemUse::Run(player, item, count, request.param);
  if (const Refusal& refusal = player.Get<Refusal>();
      item && !done && !is_cooling && !refusal.lacks_room && !refusal.is_told)
    Notice(player, row["name"].Str() + "现在无法使用");
  if (done) cooldown = row["cdTime"].Num() / 1000;
  if (done) WorldEvents::TellDid(player, "use", item->item_id);
  if (done) ChangeCount(player, item, item->num - count);
  SCUseItemResult result;
  result.item_id = item ? int(item->item_id) : 0;
  result.result = done;
  player.Send(result);
}

// Merges stacks of the same item.
void Sort(Player& player, CSBagSort&) {
  // A copy, as ChangeCount may alter the bag while the loops run. Emptied stacks stay in the copy
  // and are known by their count of 0.
  const std::vector<ItemPtr> items = player.Get<Bag>().items;
  for (size_t i = 0; i < items.size(); ++i)
    for (size_t j = i + 1; j < items.size() && items[i]->num; ++j) {
      // With a stack size of 99, stacks of 60, 50 and 30 first become 99, 11 and 30, then 99, 41
      // and 0.
      const int64_t room = ItemRow(items[i]->item_id)["dup"].Int(1) - items[i]->num;
      if (items[j]->item_id != items[i]->item_id || !items[j]->num || room <= 0) continue;
      const int64_t moved = std::min(room, items[j]->num);
      ChangeCount(player, items[i], items[i]->num + moved);
      ChangeCount(player, items[j], items[j]->num - moved);
      if (moved == room) break;
    }
}

void TellStorage(Player& player, CSStorageListReq& request) {
  SCStorageList list;
  list.storage_id = request.storage_id;
  list.storage_list = player.Get<Bag>().storage;
  player.Send(list);
}

void Store(Player& player, CSMoveItemToStorageFromBag& request) {
  Bag& bag = player.Get<Bag>();
  constexpr size_t kMost = 90;
  // Checked before TakeOut, because an item already taken from the bag would have no place to go.
  if (bag.storage.size() >= kMost) return Notice(player, "仓库已满");
  const ItemPtr item = TakeOut(player, request.item_series);
  if (!item) return;
  bag.storage.push_back(item);
  SCStorageAddItem add;
  add.storage_id = request.storage_id;
  add.item = std::make_shared<ItemDataWrapper>(*item);
  player.Send(add);
}

// Merges the item with a stack in the bag, which the client stores next (BagCtrl::Store).
void TakeBack(Player& player, CSMoveItemToBagFromStorage& request) {
  Bag& bag = player.Get<Bag>();
  const auto at = std::find_if(bag.storage.begin(), bag.storage.end(),
                               [&](const ItemPtr& item) { return item->series == request.item_series; });
  if (at == bag.storage.end()) return;
  const ItemPtr item = *at;
  // Only a stack with the same binding and room for the whole item will do: at size 99, 60 and 30
  // join, 60 and 40 don't.
  const auto stack = std::ranges::find_if(bag.items, [&](const ItemPtr& held) {
    return held->item_id == item->item_id && held->is_bind == item->is_bind &&
           held->num + item->num <= ItemRow(item->item_id)["dup"].Int(1);
  });
  if (stack == bag.items.end() && int(bag.items.size()) >= bag.cells)
    return void(player.Get<Refusal>().lacks_room = true);
  // This makes `at` invalid, which is why `item` was copied from it. `stack` points into the bag
  // and is still good below.
  bag.storage.erase(at);
  SCStorageRemoveItem gone;
  gone.storage_id = request.storage_id;
  gone.item_series = item->series;
  player.Send(gone);
  if (stack == bag.items.end()) return PutIn(player, item, 1);
  ChangeCount(player, *stack, (*stack)->num + item->num);
}

const ItemUse medicines{{ItemKinds::itMedicaments, ItemKinds::itFastMedicaments, ItemKinds::itHpPot},
                        [](Player& player, const ItemPtr&, int count, int) {
                          return Heal(player, kHeals.medicine * count), true;
                        }};

// RealmPackets has the contents, in a file for each feature. Some packets raise an attribute of the role, some hold more once the server was
// merged several times (`merges`).
const ItemUse packets{
    {ItemKinds::itPacket, ItemKinds::itFunctionItem},
    [](Player& player, const ItemPtr& item, int count, int) {
      const Value holds = Cfg("RealmPackets")[item->item_id];
      if (const int attr = int(holds[1]["attr"].Int()))
        return player.SetAttr(attr, player.attrs[attr] + holds[1]["count"].Num() * count), true;
      Value awards = Value::NewTable();
      for (const Value& award : holds)
        if (player.server->Get<ServerCalendar>().merges >= award["merges"].Int())
          awards.Push(
              {{"type", award["type"]}, {"id", award["id"]}, {"count", award["count"].Int() * count}});
      // Tested before anything is given, so a packet is opened whole or not at all. False makes
      // Use keep it.
      if (awards.Empty() || !HasRoom(player, awards)) return false;
      Give(player, awards);
      TellItems(player, awards);
      return true;
    }};

// The 90 that Enter shifts above the lower 16 bits equals kMost in Store, so both have to change
// together.
const Answers answers = Answers()
                            .Enter([](Player& player) { player.SetAttr(ACTOR_STALL_GRID_COUNT, 90 << 16); })
                            .On([](Player& player, CSGetBagListReq&) { TellBag(player); })
                            .On(&Delete)
                            .On(&Split)
                            .On(&Merge)
                            .On(&Use)
                            .On(&Sort)
                            .On(&TellStorage)
                            .On(&Store)
                            .On(&TakeBack)
                            .Update([](Player& player, double elapsed) {
                              for (auto& [group, left] : player.Get<Cooldowns>().left) left -= elapsed;
                            });
// A new level can satisfy the `level` of a row, so the start items are checked again. The bag is
// sent only if it has grown.
const WorldEvents news =
    WorldEvents().Killed(&LeaveMore).Did([](Player& player, const std::string& deed, int, int) {
      if (deed == "level" && Fill(player)) SendBag(player);
    });

}  // namespace
