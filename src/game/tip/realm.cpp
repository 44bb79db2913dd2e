// Illusions, boxes with a choice, and example items for pictures of the tips.
#include "core/require.h"
#include "game/tip/commands.h"
#include "game/tip/types.h"
#include "net/messages/system_8.h"
#include "realm/calendar.h"
#include "realm/forge.h"
#include "realm/item_gone.h"
#include "realm/outfit.h"
#include "realm/people.h"

namespace {

// Answers CSSelectItem. request.index picks an entry of the unfiltered itemList, which the client
// numbers from 1. Only a row for this item that has such an entry, with room in the bag for it,
// takes a box, so a full bag or an unknown number leaves the stack as it was.
void Choose(Player& player, CSSelectItem& request) {
  const ItemPtr box = FindItem(player, request.series);
  if (!box) return;
  for (const Value& row : Cfg("UseItemChooseItem")) {
    const Value choice = row["itemList"][int(request.index)];
    if (!(row["nItemId"] == int(box->item_id)) || !choice || !HasRoom(player, choice)) continue;
    ChangeCount(player, box, box->num - 1);
    return Give(player, {{"id", choice["id"]}, {"count", choice["count"].Int(1)}});
  }
}

// An entry with a slot stands for a piece of the grade that fits the role's level, so the same box
// gives different items at level 60 and 130. Without a slot, the entry names its item by id.
int GetItemFor(Player& player, const Value& place) {
  const int level = int(player.attrs[OBJ_ATTR::CREATURE_LEVEL]);
  return place["slot"] ? GetPiece(People::Me(player), GetGrade(level), int(place["slot"].Int()))
                       : int(place["id"].Int());
}

const ItemUse random_place{{ItemKinds::itSelectRandom},
                           [](Player& player, const ItemPtr& box, int, int place) {
                             // True comes back only after an item was given. A box or place that
                             // the table doesn't have ends in false.
                             for (const Value& row : Cfg("GetRandSpPosItemCfg")) {
                               const Value found = row["Pos"][place];
                               if (!(row["ItemId"] == int(box->item_id)) || !found) continue;
                               Give(player, {{"id", GetItemFor(player, found)}, {"count", 1}});
                               return true;
                             }
                             return false;
                           }};

// --- illusions: one at a time, and removed when their time is over ---

void TellIllusion(Player& player, const ItemPtr& item, bool works) {
  // For illusions fuseLv is the mark of the one that works: 1 while it does, 0 otherwise.
  // EndIllusion and illusions_gone rely on it.
  item->fuseLv = works;
  player.Send(IllusionCmd::kState, item->series, item->use_time, works);
  SetLineAttrs(player, "Illusion", works ? GetItemAttrs(ItemRow(item->item_id)) : Value::NewTable());
}

void EndIllusion(Player& player) {
  for (const ItemPtr& item : player.Get<Bag>().items)
    if (item->type == ItemKinds::itIllusionItem && item->fuseLv == 1) TellIllusion(player, item, false);
}

void UseIllusion(Player& player, const Series& series) {
  const ItemPtr item = FindItem(player, series);
  if (!item || item->type != ItemKinds::itIllusionItem) return;
  // The old illusion must end before the new one is marked, or EndIllusion would switch off the
  // new one as well.
  EndIllusion(player);
  // The clock starts at the first use only. With a fusionid of 3600, an item used at T, cancelled
  // and used again at T + 600 still ends at T + 3600.
  if (item->use_time <= SERVER_TIME_OFFSET)
    item->use_time =
        int64_t(player.server->Get<ServerCalendar>().Now()) + ItemRow(item->item_id)["fusionid"].Int();
  TellIllusion(player, item, true);
}

void CheckIllusions(Player& player, double) {
  // A copy, because TakeOut changes the bag during the loop. Illusions that were cancelled go as
  // well when their time is over.
  const std::vector<ItemPtr> items = player.Get<Bag>().items;
  for (const ItemPtr& item : items)
    if (item->type == ItemKinds::itIllusionItem && item->use_time > SERVER_TIME_OFFSET &&
        item->use_time <= player.server->Get<ServerCalendar>().Now())
      TakeOut(player, item->series);
}

// Also if the item goes to a store or to another player.
const ItemGone illusions_gone{{ItemKinds::itIllusionItem}, [](Player& player, const ItemPtr& item) {
                                if (item->fuseLv == 1) TellIllusion(player, item, false);
                              }};

const Answers illusions =
    Answers()
        .On(IllusionCmd::kUse, &UseIllusion)
        .On(IllusionCmd::kCancel, [](Player& player, const Series&) { EndIllusion(player); })
        .Update(&CheckIllusions);

// --- for pictures ---

Value Shown(int item_id, EquipTip::FromView from) { return {{"item", item_id}, {"from", from}}; }

const Answers answers = Answers()
                            .On(&Choose)
                            .Sample("ItemTip", "item", Shown(270, EquipTip::FROM_BAG))
                            .Sample("EquipTip", "item", Shown(104, EquipTip::FROM_BAG))
                            .Sample("CompareEquipTip", "item", Shown(101, EquipTip::FROM_EQUIP_COMPARE))
                            .Sample("SelectItemView", "box", {{"item", 353}})
                            .Sample("SelectItemView2", "box", {{"item", 354}})
                            .Sample("SelectRandomItemView", "box", {{"item", 406}});

}  // namespace
