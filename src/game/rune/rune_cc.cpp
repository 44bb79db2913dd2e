/*
 * Keeps the client's copy of the worn runes and works out from it what can be raised, mixed or
 * worn. The copy changes only when the server sends the full list or the result for one slot, and
 * both paths end by telling the three lines. Those lines get callbacks that read the copy and the
 * tables, or send a request. A request leaves the copy as it is, so the pages show a change only
 * after the answer. The mix starts from the plain upgrade of the same slot and replaces what
 * differs.
 */
#include "game/rune/rune_cc.h"

#include "game/bag/bag_data.h"
#include "game/role/api.h"
#include "game/rune/types.h"

namespace {

// A rune that isn't better only opens the page.
struct RuneLine : EquipLine {
  using EquipLine::EquipLine;
  void PutOn(int slot, const ItemPtr& rune) override {
    // The base method is named in full, or the call would come back here without end. The cast to
    // void gives both branches the same type.
    IsBetter(rune, slot) ? EquipLine::PutOn(slot, rune) : void(OpenViewByDef(GetConfig().page));
  }
};

}  // namespace

void RuneCC::RegisterAllProtocols() {
  RegisterProtocol(RuneCmd::kAll, [this](const List<int>& items) {
    list_.clear();
    // The list counts from 1, as slots do. Empty slots get no entry, which is why GetVo can answer
    // null for them.
    for (int slot = 1; slot <= int(items.Count()); ++slot)
      if (items[slot]) list_[slot] = ItemData::CreateItemBaseVo(ItemData::GetItemConfig(items[slot]));
    OnChange();
  });
  RegisterProtocol(RuneCmd::kOne, ON(OnResult));
}

void RuneCC::Init() {
  BaseProtocol::Init();
  // The line must be made before ups, which takes its slot names from this config.
  line = New<RuneLine>(
      EquipLine::Config{.kinds = ItemKinds::GetIsRune,
                        .worn = ON(GetVo),
                        .wear = [this](int slot, const Series& item) { SendDress(item, slot); },
                        .off = ON(SendOff),
                        .name = [](int slot) { return Language("Rune")["SlotName"][slot].Str(); },
                        .page = "Pet#Rune",
                        .choose = "RuneChoose",
                        .resolve = "RuneResolve",
                        .gains = [](const ItemCfg& cfg) { return GetRuneYield(cfg.suitId, cfg.stype); },
                        .melt = ON(SendResolve),
                        .remind_resolve = "RuneResolve",
                        .flies = true});
  // Each slot has one possible upgrade, so next gives a list of one and readers take its first
  // element.
  ups =
      New<UpgradeLine>(UpgradeLine::Config{.count = MaxCount,
                                           .next = [this](int slot) { return std::vector{GetUpgrade(slot)}; },
                                           .send = [this](const Upgrade& up, bool) { SendUpgrade(up.slot); },
                                           .name = line->GetConfig().name,
                                           .views = {"Pet#Rune"},
                                           .remind = "RuneEquipUp",
                                           .raises = true,
                                           .opens_on = {&Upgrade::HasDot}});
  // Starts from a copy, so the mix keeps the count, the names and the send of ups: it goes to the
  // server as the same raise request. Only the steps, the windows and the reminders differ.
  UpgradeLine::Config mix = ups->GetConfig();
  mix.next = [this](int slot) { return std::vector{GetMix(slot)}; };
  mix.views = {"RuneMix"};
  mix.remind = {};
  mix.raises = false;
  mix.opens_on = {&Upgrade::IsWorn};
  mixes = New<UpgradeLine>(std::move(mix));
}

void RuneCC::OnResult(int slot, int item_id) {
  constexpr int kRaised = 174;
  if (item_id) {
    const ItemCfgPtr cfg = ItemData::GetItemConfig(item_id);
    list_[slot] = ItemData::CreateItemBaseVo(cfg);
    // The message doesn't tell a raise from a change of rune, so the effect plays for any rune
    // above stage 1 that arrives in a slot.
    if (cfg->stype > 1) PlayEffectOnceNew(kRaised);
  } else {
    list_.erase(slot);
  }
  OnChange();
}

void RuneCC::OnChange() {
  line->OnChange();
  ups->OnChange();
  mixes->OnChange();
}

// --- worn runes ---

ItemPtr RuneCC::GetVo(int slot) const {
  const auto found = list_.find(slot);
  return found == list_.end() ? nullptr : found->second;
}

// Counts runes of this stage or higher, so a rune of stage 3 counts for stages 1, 2 and 3.
int RuneCC::GetReachCount(int stage) const {
  return int(std::ranges::count_if(
      list_, [this, stage](auto& worn) { return line->GetLevel(worn.second) >= stage; }));
}

int RuneCC::GetSuitLv() const {
  // Climbs while all eight slots reach the next stage. Seven runes of stage 3 and one of stage 2
  // give 2; a single empty slot gives 0.
  int stage = 0;
  while (GetReachCount(stage + 1) >= MaxCount) ++stage;
  return stage;
}

// An empty slot shows its first rune in grey.
Upgrade RuneCC::GetUpgrade(int slot) const {
  Upgrade up{.slot = slot, .from = GetVo(slot), .way = Value::List({28, 29})};
  if (!up.from) {
    up.to = ItemData::ToItem(Cfg("RuneConfig")["allPos"][slot][1]["itemId"].Int());
    up.next_attrs = ItemData::GetStaitcAttrs(ItemData::GetItemConfig(up.to->item_id));
    // The same attributes multiplied by 0, so that the gain is shown as a rise from nothing.
    up.attrs = CommonDataManagerApi::MulAtt(up.next_attrs, 0);
    up.price = Value::NewTable();  // not the top
    up.lack = L("Rune.Tip9");
    return up;
  }
  const Value next = GetEquipNextCfg(slot, int(up.from->item_id));
  // At the top the rune is its own target, and the early return below leaves the price nil, which
  // marks the top.
  up.to = next ? ItemData::CreateItemBaseVo(ItemData::GetItemConfig(int(next["itemId"].Int()))) : up.from;
  up.level = line->GetLevel(up.to);
  up.attrs = ItemData::GetStaitcAttrs(ItemData::GetItemConfig(up.from->item_id));
  if (!next) return up;
  up.next_attrs = ItemData::GetStaitcAttrs(ItemData::GetItemConfig(up.to->item_id));
  up.price = GetRunePrice(next["consume"], RoleData::Instance->GetRoleSex());
  // The price is filled in even when the level is too low; only the reason is added.
  if (!CheckCond(next["needHeroLev"])) up.lack = L("Rune.Tip10");
  return up;
}

// Takes the upgrade of the slot and puts the target, price and reason of the mix table in their
// place. An empty slot keeps the grey first rune and its reason.
Upgrade RuneCC::GetMix(int slot) const {
  Upgrade up = GetUpgrade(slot);
  up.way = 3;
  if (!up.from) return up;
  const Value step = GetMixCfg(slot, int(up.from->item_id));
  if (!step) {  // the top here, though the page may raise it further
    up.to = up.from;
    up.price = up.next_attrs = Value();
    // GetUpgrade may have left a reason about the level, which has no meaning without a step.
    up.lack = "";
    return up;
  }
  up.to = ItemData::ToItem(step["nItemId"]);
  up.price = Value::List({step["consume"][1]});
  up.lack = RoleData::Instance->GetRoleCircle() < step["needCircle"].Int() ? L("Rune.NoMix") : "";
  // Asked only after the price and the reason have been replaced, so it judges the mix and not the
  // plain upgrade. A circle that is too low is named before missing materials.
  if (up.lack.empty() && !up.CanDo()) up.lack = L("Rune.NoStuff");
  return up;
}

// --- tables ---

Value RuneCC::GetMixCfg(int slot, int item_id) {
  for (const Value& row : Cfg("UpRuneItem")[slot]["allLevel"])
    if (row["needTakeOnItem"].Int() == item_id) return row;
  return {};
}

// Rows are keyed by the rune that must be worn before, so the row found describes the step up from
// item_id.
Value RuneCC::GetEquipNextCfg(int slot, int item_id) {
  for (const Value& row : Cfg("RuneConfig")["allPos"][slot])
    if (row["needTakeOnItem"].Int() == item_id) return row;
  return {};
}

// Applies the same HasRuneLevel test as the server does, with the level and circle of the player's
// own role.
bool RuneCC::CheckCond(const Value& need) {
  return HasRuneLevel(need, RoleData::Instance->GetRoleLevel(), RoleData::Instance->GetRoleCircle());
}

std::vector<Value> RuneCC::GetSuitCfg(int stage) {
  std::vector<Value> rows;
  // A tier without a row for this stage is left out, so the result can be shorter than three.
  for (const char* tier : {"ThreeSuits", "FiveSuits", "EightSuits"})
    if (const Value row = Cfg("RuneConfig")[tier][stage]) rows.push_back(row);
  return rows;
}

std::string RuneCC::GetSuitTitle(int stage) const {
  const int count = GetReachCount(stage);
  return L("Rune.Tip1",
           {GlobalFunc::GetChinese(stage), GlobalFunc::GetColorStr(count >= MaxCount), count, MaxCount});
}

std::string RuneCC::GetSuitDesc(int stage) const {
  const int count = GetReachCount(stage);
  std::string text;
  int tier = 1;
  for (const Value& row : GetSuitCfg(stage)) {
    // With five runes of the stage, the rows that need three and five are coloured and the one
    // that needs eight stays grey.
    const bool reached = row["needNum"].Int() <= count;
    text += (text.empty() ? "" : "\n") +
            WordColor(reached ? COLORSTR::GOLD : COLORSTR::GRAY,
                      L("Rune.Tip4", {GlobalFunc::GetChinese(int(row["needNum"].Int()))})) +
            WordColor(reached ? COLORSTR::GREEN : COLORSTR::GRAY,
                      L("Rune.SuitStr." + std::to_string(tier++), {row["addValue"].Num() / 100}));
  }
  return text;
}
