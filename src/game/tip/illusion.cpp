/*
 * Follows which illusion is active by marking the items in the bag. The server's message sets the
 * mark and the end time, `Works` reads the mark, and the two buttons at the end choose between
 * using and cancelling by it. `Use` and `Cancel` only send requests, so nothing changes before the
 * server answers.
 */
#include "game/tip/illusion.h"

#include "game/bag/bag_data.h"
#include "game/scene/api.h"
#include "ui/equip/tip_section.h"

void IllusionItems::RegisterAllProtocols() { RegisterProtocol(IllusionCmd::kState, ON(OnState)); }

void IllusionItems::OnState(const Series& series, int64_t ends, int works) {
  const ItemPtr item = BagData::Instance->GetOneItemBySeries(series);
  // The item may have left the bag by now; then there's nothing to mark.
  if (!item) return;
  item->use_time = ends;
  item->fuseLv = works;
  BagData::Instance->BagItemInfoChange(item);
}

// Some scenes hide illusions: there an active one has no effect.
static bool CanShow() {
  for (const Value& scene : Cfg("CLIENT_GAME_GLOBAL_CFG")["SceneNoMonsterIllusion"])
    if (scene.Int() == SceneApi::GetSceneId()) return false;
  return true;
}

// The kind must be checked as well, because `fuseLv` means other things elsewhere, such as the
// stars of a piece. `Use` runs this over the whole bag.
bool IllusionItems::Works(const ItemPtr& item) {
  return ItemData::GetIsIllusionItem(ItemData::GetItemConfig(item->item_id)->type) && item->fuseLv == 1;
}

void IllusionItems::Use(const ItemPtr& item) {
  auto send = [this, series = item->series] { SendProto(IllusionCmd::kUse, series); };
  // Asks only when another illusion would visibly be replaced. If none is active, or the scene
  // hides them, it sends at once.
  if (!CanShow() || std::ranges::none_of(BagData::Instance->GetItemDataList(), &Works)) return send();
  ShowCommon(alert_, L("Tip.AskIllusion"), [send] {
    CloseViewByDef("ItemTip");
    send();
  });
}

void IllusionItems::Cancel(const ItemPtr& item) { SendProto(IllusionCmd::kCancel, item->series); }

// Has the same place as the cancel button below and exactly the opposite condition, so one of the
// two is always shown for an illusion. Where the scene hides illusions, even an active one offers
// use.
static const TipAct use_illusion{
    {.place = 20,
     .name = "Tip.BtnUse",
     .kinds = ItemKinds::GetIsIllusionItem,
     .shows = [](const TipItem& tip) { return !IllusionItems::Works(tip.item) || !CanShow(); },
     .run = [](const TipItem& tip) { IllusionItems::Instance->Use(tip.item); },
     .stays = true}};
static const TipAct cancel_illusion{
    {.place = 20,
     .name = "Tip.BtnCancel",
     .kinds = ItemKinds::GetIsIllusionItem,
     .shows = [](const TipItem& tip) { return IllusionItems::Works(tip.item) && CanShow(); },
     .run = [](const TipItem& tip) { IllusionItems::Instance->Cancel(tip.item); },
     .stays = true}};
