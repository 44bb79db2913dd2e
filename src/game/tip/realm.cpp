// Boxes of which the player takes something, and items for pictures of the tips.
#include "core/require.h"
#include "game/tip/api.h"
#include "net/messages/system_8.h"
#include "realm/bag.h"

namespace {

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

const ItemUse random_place{{ItemKinds::itSelectRandom},
                           [](Player& player, const ItemPtr& box, int, int place) {
                             for (const Value& row : Cfg("GetRandSpPosItemCfg")) {
                               const Value found = row["Pos"][place];
                               if (!(row["ItemId"] == int(box->item_id)) || !found) continue;
                               Give(player, {{"id", found["id"]}, {"count", 1}});
                               return true;
                             }
                             return false;
                           }};

Value Shown(int item_id, EquipTip::FromView from) { return {{"item", item_id}, {"from", from}}; }

const Answers answers = Answers(ProtocolIDConst::Bag)
                            .On(&Choose)
                            .News("ItemTip", "item", Shown(270, EquipTip::FROM_BAG))
                            .News("EquipTip", "item", Shown(104, EquipTip::FROM_BAG))
                            .News("CompareEquipTip", "item", Shown(101, EquipTip::FROM_EQUIP_COMPARE))
                            .News("SelectItemView", "box", {{"item", 353}})
                            .News("SelectRandomItemView", "box", {{"item", 406}});

}  // namespace
