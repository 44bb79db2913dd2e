#include "game/tip/illusion.h"

#include "game/bag/bag_data.h"
#include "game/scene/api.h"
#include "ui/equip/tip_section.h"

static constexpr int kUse = 8, kCancel = 9, kState = 8;

void IllusionItems::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::Dress;
  RegisterProtocol(kState, ON(OnState));
}

void IllusionItems::OnState(MsgReader& in) {
  const ItemPtr item = BagData::Instance->GetOneItemBySeries(in.Read<Series>());
  const int64_t ends = CommonReader::ReadServerUnixTime(in);
  const int works = in.Char();
  if (!item) return;
  item->use_time = ends;
  item->fuseLv = works;
  BagData::Instance->BagItemInfoChange(item);
}

// In some scenes everybody looks as they are: there it only waits.
static bool CanShow() {
  for (const Value& scene : Cfg("CLIENT_GAME_GLOBAL_CFG")["SceneNoMonsterIllusion"])
    if (scene.Int() == SceneApi::GetSceneId()) return false;
  return true;
}

bool IllusionItems::Works(const ItemPtr& item) {
  return ItemData::GetIsIllusionItem(ItemData::GetItemConfig(item->item_id)->type) && item->fuseLv == 1;
}

void IllusionItems::Use(const ItemPtr& item) {
  auto send = [this, series = item->series] { SendProto(kUse, series); };
  if (!CanShow() || std::ranges::none_of(BagData::Instance->GetItemDataList(), &Works)) return send();
  ShowCommon(alert, L("Tip.AskIllusion"), send);
}

void IllusionItems::Cancel(const ItemPtr& item) { SendProto(kCancel, item->series); }

static const TipAct use_illusion{
    {.place = 20,
     .name = "Tip.BtnUse",
     .kinds = ItemKinds::GetIsIllusionItem,
     .shows = [](const TipItem& tip) { return !IllusionItems::Works(tip.item) || !CanShow(); },
     .run = [](const TipItem& tip) { IllusionItems::Instance->Use(tip.item); }}};
static const TipAct cancel_illusion{
    {.place = 20,
     .name = "Tip.BtnCancel",
     .kinds = ItemKinds::GetIsIllusionItem,
     .shows = [](const TipItem& tip) { return IllusionItems::Works(tip.item) && CanShow(); },
     .run = [](const TipItem& tip) { IllusionItems::Instance->Cancel(tip.item); }}};
