/*
 * Sends requests for melting and runs auto-recycling. Changes of the bag, of worn pieces, cards or
 * settings lead to CheckSoon, which renews the reminder and starts a delayed check. This check,
 * DelayCheck, melts the ticked items once the bag is nearly full. RecycleSetCC chooses the items,
 * and RecycleCC sends them, along the same path as requests that other modules make through the
 * ports at the end.
 */
#include "game/recycle/recycle_ctrl.h"

#include "core/common_const.h"
#include "core/game_math.h"
#include "game/bag/bag_ctrl.h"
#include "game/card_handle/api.h"
#include "game/nobility/api.h"
#include "game/recycle/api.h"
#include "game/recycle/commands.h"
#include "ui/equip/equip_line.h"
#include "ui/media/audio_manager.h"

MODULE(RecycleCtrl);

void RecycleCC::RegisterAllProtocols() {
  RegisterProtocol(MeltCmd::kMelted, [] { AudioManager::Instance->PlayEffectById(AudioEffect::Recycle); });
}

// Melted items scatter over the screen as drops, and gather at its lower edge.
static void ShowMelting(size_t items) {
  constexpr size_t kMost = 20;
  constexpr int kDrop = 918, kZ = COMMON_CONSTS::ZORDER_SYSTEM_EFFECT;
  const float w = GlobalData::screen_w, h = GlobalData::screen_h;
  const auto within = [](float size) { return float(GameMath::Rand(0, int(size))); };
  for (size_t i = 0; i < std::min(items, kMost); ++i) {
    // Between 0.86 and 1.46 seconds, so that the drops don't arrive together.
    const float seconds = float(GameMath::Rand(86, 146)) / 100;
    // The sequence ends by removing the drop; without this, each request would leave up to 20
    // nodes on the screen.
    const Node drop = RenderUnit::Instance->AddUi(RenderUnit::CreateEffect(kDrop), kZ, kZ);
    drop.SetPosition(w / 2, h / 2)
        .RunAction(Sequence({BezierTo(seconds, {within(w), within(h)}, {within(w), h / 2}, {w / 2, 3}),
                             Call([drop] { drop.Remove(); })}));
  }
}

void RecycleCC::SendRecycleReq(Operation operation, const std::vector<Series>& items) {
  // Auto-recycling works in the background, without drops.
  if (operation == ByHand) ShowMelting(items.size());
  constexpr size_t kMostAtOnce = 250;
  // 600 items go out as 250, 250 and 100; an empty list sends nothing.
  for (size_t first = 0; first < items.size(); first += kMostAtOnce) {
    const auto begin = items.begin() + ptrdiff_t(first),
               end = begin + ptrdiff_t(std::min(kMostAtOnce, items.size() - first));
    SendProto(MeltCmd::kMelt, operation, std::vector(begin, end));
  }
}

// --- auto-recycling ---

void RecycleCtrl::Init() {
  BaseController::Init();
  // Both must exist before the reminder and the events below are registered, as their handlers use
  // them.
  cc_ = New<RecycleCC>();
  set_cc_ = New<RecycleSetCC>();
  constexpr size_t kMany = 10;
  RegisterCheckRemind([this] { return set_cc_->GetSelectList().size() > kMany; }, "Recycle");
  OnBagChange(ON(CheckSoon));
  Bind(EquipLine::WORN_CHANGE, ON(CheckSoon));
  Bind({RecycleSetCC::KNOWN, CardHandle::EventUpdate}, ON(CheckSoon));
  Bind(SettingEventType::SYSTEM_SETTING_CHANGE, ON(CheckSoon));
}

void RecycleCtrl::CheckSoon() {
  // Comes before the test below, since the reminder is also for players without auto-recycling.
  DoRemindDelayTime("Recycle");
  constexpr double kDelay = 2;
  // A running timer covers further changes, so a burst of them leads to one check, two seconds
  // after the first.
  if (delay_check_timer_ || !IsAuto()) return;
  delay_check_timer_ = AddDelayTimer(
      [this] {
        // Cleared before the check, so that changes of the bag that follow from the melting can
        // start the next timer.
        delay_check_timer_ = 0;
        DelayCheck();
      },
      kDelay);
}

bool RecycleCtrl::IsNearlyFull() {
  const BagData& bag = *BagData::Instance;
  const double free = Cfg("BaseEquipMeltingConfig")["autoRecycleRate"].Num();
  // `free` is the share of empty cells: with 0.1 and 100 cells, the bag is nearly full from 90
  // items on.
  return bag.GetBagItemCount() >= bag.GetBagGridNum() * (1 - free);
}

void RecycleCtrl::DelayCheck() {
  // Asks again for the setting, as the player may have switched it off during the delay. Before
  // the settings are known, the defaults could melt what the player has excluded.
  if (!IsAuto() || !set_cc_->IsKnown() || !IsNearlyFull()) return;
  std::vector<Series> items;
  // These totals are for the window alone. They count the plain awards, without the extra for
  // nobles that MeltGains::AddItem gives.
  int64_t exp = 0, gold = 0;
  for (const ItemPtr& item : set_cc_->GetSelectList()) {
    items.push_back(item->series);
    for (const Value& award : RecycleApi::GetAwards(int(item->item_id))) {
      const int64_t count = award["count"].Int() * item->num;
      if (award["type"].Int() == tagAwardType::qatExp) exp += count;
      if (award["type"].Int() == tagAwardType::qatBindGold) gold += count;
    }
  }
  cc_->SendRecycleReq(RecycleCC::Auto, items);
  FlushOpenByDef("BossVIPGuaJi", 0, "recycle", {{"exp", exp}, {"yb", gold}});
}

std::string RecycleCtrl::GetAutoLack() {
  const int level = int(Cfg("VipConfig")["LevelRecycle"].Int());
  // The first reason found is the one shown. This one precedes the test of IsAuto, so on a cross
  // server auto-recycling can't be switched off either.
  if (IS_ON_CROSSSERVER) return L("Recycle.Tip2");
  if (IsAuto()) return "";  // switching it off needs no rank
  if (!Nobility::CanActivAutoRecycle()) return L("Recycle.Tip3");
  return RoleData::Instance->GetVipLevel() < level ? L("Recycle.Tip4", {level}) : "";
}

static void SendRecycleReq(const std::vector<Series>& items) {
  RecycleCC::Instance->SendRecycleReq(RecycleCC::ByHand, items);
}
// Awards belong to the RecyId, which items can share, and not to the item's own id.
static Value GetAwards(int item_id) { return MeltGains::GetAwards(ItemData::GetItemConfig(item_id)->RecyId); }
PROVIDE(RecycleApi::SendRecycleReq, SendRecycleReq);
PROVIDE(RecycleApi::GetAwards, GetAwards);
