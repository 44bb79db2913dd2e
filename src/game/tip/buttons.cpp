// Buttons in the tips of all items. Features add the buttons for their own kinds.
#include "game/bag/bag_data.h"
#include "game/chat/api.h"
#include "game/equip/api.h"
#include "game/shop/api.h"
#include "game/tip/tip_ctrl.h"
#include "ui/buy/buy_count.h"
#include "ui/cost/cost.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/tip_section.h"

using namespace EquipTip;

namespace {

using Kinds = ItemKinds;

// --- pieces of a line: in the bag, and worn ---

TipAct::Config OfLine(int place, const char* name, FromView from, EquipLine::Act act) {
  // Makes a button for one action on a piece of equipment. The item's line decides through
  // `GetActs` whether the action is possible, and carries it out in `Do`, so a new kind of
  // equipment needs no change here. An item without a line shows none of these buttons.
  return {
      .place = place,
      .name = name,
      .from = from,
      .shows =
          [act](const TipItem& tip) {
            const EquipLine* line = tip.GetLine();
            return line && std::ranges::count(line->GetActs(tip.item, tip.GetSlot()), act) > 0;
          },
      .reminds =
          [act](const TipItem& tip) {
            const auto slot = tip.GetSlot();
            // A dot is asked for only with a slot. A tip that has none shows the button without
            // it.
            return slot && tip.GetLine()->HasDotInTip(act, *slot);
          },
      .waits =
          [act](const TipItem& tip) { return act == EquipLine::Act::Wear && !EquipApi::CanEquip(tip.item); },
      .run = [act](const TipItem& tip) { tip.GetLine()->Do(act, tip.item, tip.GetSlot()); }};
}
// Wear and raise have the same place; which of them appears depends on what `GetActs` lists for
// the item.
const TipAct wear{OfLine(10, "Tip.BtnWear", FROM_BAG, EquipLine::Act::Wear)};
const TipAct raise{OfLine(10, "Tip.BtnRaise", FROM_BAG, EquipLine::Act::Raise)};
const TipAct resolve{OfLine(40, "Tip.BtnResolve", FROM_BAG, EquipLine::Act::Resolve)};
const TipAct take_off{OfLine(10, "Tip.BtnOff", FROM_BAG_EQUIP, EquipLine::Act::Off)};
const TipAct change{OfLine(11, "Tip.BtnChange", FROM_BAG_EQUIP, EquipLine::Act::Change)};

// --- other buttons ---

const TipAct use{{.place = 20,
                  .name = "Tip.BtnUse",
                  .shows = [](const TipItem& tip) { return ItemData::CheckItemCanUse(tip.item, tip.cfg); },
                  .run = [](const TipItem& tip) { TipCtrl::Instance->ClickUse(tip.item, false); }}};

// Uses the whole stack. For boxes it is the first button.
TipAct::Config UseAll(int place, bool is_box) {
  return {.place = place,
          .name = "Tip.BtnUseAll",
          .shows =
              [is_box](const TipItem& tip) {
                // Comparing with `is_box` splits the stacks between the two buttons, so an item
                // never shows both. A stack of 5 boxes gets the one at place 1; 5 other items get
                // the one at place 21, and only if their config has the flag. A single item gets
                // neither.
                return tip.item->num > 1 && (tip.cfg->batchStatus == Kinds::OpenViewAndBatchUse) == is_box &&
                       (is_box || tip.cfg->flags["isCanOnekeyUse"]);
              },
          .run = [](const TipItem& tip) { TipCtrl::Instance->ClickUse(tip.item, true); }};
}
const TipAct use_boxes{UseAll(1, true)}, use_all{UseAll(21, false)};

// Buys the number that the player has chosen.
void Buy(const TipItem& tip) {
  // Without a chosen number it buys one.
  const int64_t count = tip.param["num"].Int(1);
  // The price is for the whole count. The callback holds the id of the goods and the count instead
  // of the tip, so it doesn't depend on the tip when it runs.
  Cost(GetPriceOf(count, TipCtrl::GetPrice(tip))).Send([=, goods = tip.cfg->shopId] {
    ShopApi::BuyItemFromStore(goods, count);
  });
}
TipAct::Config BuyFrom(FromView from) {
  return {.place = 15,
          .name = "Tip.BtnBuy",
          .from = from,
          .shows = [](const TipItem& tip) { return bool(TipCtrl::GetPrice(tip)); },
          .run = &Buy};
}
// A button belongs to one origin, so buying is registered twice, for tips from the bag and from
// the shop. Both need a price to appear.
const TipAct buy{BuyFrom(FROM_BAG)}, buy_in_shop{BuyFrom(FROM_BUY)};

// Adds the item to a chat message, as a link.
const TipAct show{{.place = 10, .name = "Tip.BtnShow", .from = FROM_CHAT_ROLE, .run = [](const TipItem& tip) {
                     Chat::AddItem(tip.item);
                   }}};

// Items that can't be thrown away, as they were paid for or belong to a collection.
constexpr Kinds::Set kKept{{Kinds::itWingVice, Kinds::itWingGod},
                           {Kinds::itFateItem1, Kinds::itFateGodItem4},
                           {Kinds::itCardBoss1, Kinds::itCardBeauty},
                           Kinds::itMagical,
                           Kinds::itCute,
                           Kinds::itPetIllusion,
                           Kinds::itFashion,
                           Kinds::itHuanWu,
                           Kinds::itHuanYu,
                           Kinds::itRedPacket,
                           Kinds::itRedpacketNormal,
                           Kinds::itHolyTiger,
                           Kinds::itTurnBox,
                           Kinds::itMedal,
                           Kinds::itGodChop};
// The two buttons made here share a place and differ in name. An item is either bound or not, so
// at most one of them appears, and none for the kinds in `kKept` or with `denyDestroy`. Both go
// through `AskDelete`.
TipAct::Config Delete(const char* name, bool bound) {
  return {.place = 50,
          .name = name,
          .shows =
              [bound](const TipItem& tip) {
                return bool(tip.item->is_bind) == bound && !kKept(tip.cfg->type) &&
                       !tip.cfg->flags["denyDestroy"];
              },
          .run = [](const TipItem& tip) { TipCtrl::Instance->AskDelete(tip.item); }};
}
const TipAct discard{Delete("Tip.BtnDiscard", false)}, destroy{Delete("Tip.BtnDestroy", true)};

// Needs at least two items, as one can't be divided.
const TipAct split{
    {.place = 60,
     .name = "Tip.BtnSplit",
     .shows = [](const TipItem& tip) { return tip.item->num > 1 && !tip.cfg->flags["denySplite"]; },
     .run = [](const TipItem& tip) { TipCtrl::Instance->Split(tip.item); }}};

}  // namespace
