/*
 * Keeps the enchantment level of each slot as the server tells it, and works out from the tables
 * what the next level gives and costs. Init makes the line `ups`, which asks GetNext for each slot
 * and sends the attempts; the level changes only when the answer arrives. The pieces themselves
 * come from SamsaraCC, which tells `ups` when they change. Levels of a browsed player are kept
 * apart from the player's own.
 */
#include "game/samsara/qianghua_cc.h"

#include "core/config_manager.h"
#include "core/set_first.h"
#include "game/popup/api.h"
#include "game/role/api.h"
#include "game/samsara/samsara_cc.h"
#include "ui/cost/cost.h"

// Slots count from 1 but the files from 0, so slot 6 reads the file ending in 5. A slot out of
// range gives nil instead of asking for a file.
static Value GetRow(const std::string& name, int slot, int level) {
  if (slot < 1 || slot > SamsaraCC::EquipCount) return {};
  return ConfigManager::Instance->GetServerConfig("rein/" + name + std::to_string(slot - 1))[1][level];
}

void SamsaraQiangHuaCC::RegisterAllProtocols() {
  RegisterProtocol(SamsaraEnchantCmd::kEnchanted, ups, [this](int slot, int level, bool has_worked) {
    levelList_.Set(slot, level);
    PlayEffectOnceNew(has_worked ? 215 : 216);
  });
  RegisterProtocol(SamsaraEnchantCmd::kAll, ups,
                   [this](const List<int>& levels) { SetFirst(levelList_, levels); });
  RegisterProtocol(SamsaraEnchantCmd::kBrowsed, [this](int64_t role_id, const List<int>& levels) {
    otherLevelList_.Answer(role_id, levels);
  });
  RegisterProtocol(SamsaraEnchantCmd::kOpened, [] { PopupApi::DelayShowSpecial("SamsaraQiangHua"); });
}

void SamsaraQiangHuaCC::Init() {
  BaseProtocol::Init();
  ups = New<UpgradeLine>(UpgradeLine::Config{
      .count = SamsaraCC::EquipCount,
      .next = [this](int slot) { return std::vector{GetNext(slot)}; },
      .send = [](const Upgrade& up, bool) { SendProto(SamsaraEnchantCmd::kEnchant, up.slot); },
      .name = &SamsaraCC::GetSlotName,
      .views = {"Samsara#QiangHua"},
      .remind = "SamsaraEquipQH",
      .raises = true,
      .opens_on = {&Upgrade::HasDot}});
}

Value SamsaraQiangHuaCC::GetAttrByLevel(int slot, int level) {
  return GetRow("ReinEnchantAttrs/ReinEnchantAttr", slot, level);
}
Value SamsaraQiangHuaCC::GetConsumeByLevel(int slot, int level) {
  return GetRow("ReinEnchantConsume/ReinEnchantConsume", slot, level);
}

Upgrade SamsaraQiangHuaCC::GetNext(int slot) const {
  const int level = GetLevelBySlot(slot);
  const ItemPtr worn = SamsaraCC::Instance->GetVo(slot);
  const Value next = GetAttrByLevel(slot, level + 1);
  Upgrade up{.slot = slot, .level = level + 1, .from = worn};
  up.to = worn ? worn : SamsaraCC::GetFirst(slot);
  // Level 0 has no row, so the attributes of level 1 times 0 stand in and both lists show the same
  // kinds. Above the top `next` is nil, and the price stays empty.
  up.attrs = level ? GetAttrByLevel(slot, level)["props"] : CommonDataManagerApi::MulAtt(next["props"], 0);
  up.next_attrs = next["props"];
  if (next) up.price = Cost::FirstOf(GetConsumeByLevel(slot, level + 1)["consume"]);
  up.way = Value::List({68, 166});
  if (worn) up.name = SamsaraCC::GetSlotName(slot) + " " + FormatLevStr(level);
  if (!worn) up.lack = L("Samsara.Empty");
  return up;
}

// A stage with a tail shows the star within the stage and then the tail; one without shows the
// whole level.
std::string SamsaraQiangHuaCC::FormatLevStr(int level, bool plus) {
  const auto [stage, star] = GlobalFunc::GetStageStar(level, false, StarCount);
  const Value tail = Cfg("ReinEnchantCfg")["StarTail"][stage - 1];
  return (plus ? "+" : "") + (tail ? std::to_string(star) + tail.Str() : std::to_string(level));
}

std::string SamsaraQiangHuaCC::GetStageDescByLevel(int slot) const {
  const Value cfg = Cfg("ReinEnchantCfg");
  // Finds the next multiple of the step above the present level: with a step of 5, level 4 gives 5
  // and level 5 gives 10. The step is at least 1, as it is a divisor.
  const int step = std::max(int(cfg["AttrAddRateOneStage"].Int()), 1),
            next = (GetLevelBySlot(slot) / step + 1) * step;
  const Value row = GetAttrByLevel(slot, next);
  return row ? Format(cfg["AttrAddRateStageDesc"][slot].Str(), {FormatLevStr(next), row["addRate"]}) : "";
}
