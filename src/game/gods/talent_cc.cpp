/*
 * Mirrors the talent points and slot levels that the server sends and offers the next level of
 * each slot to `ups`. Pressing a slot only sends a request: points and levels change when the
 * answer arrives.
 */
#include "game/gods/talent_cc.h"

void TalentCC::RegisterAllProtocols() {
  RegisterProtocol(TalentCmd::kRaised, ups, [this](int points, int slot, int level) {
    talentPoint_ = points;
    slotData_.Set(slot, level);
  });
  RegisterProtocol(TalentCmd::kAll, ups, [this](int points, const List<int>& levels) {
    talentPoint_ = points;
    slotData_ = levels;
  });
  RegisterProtocol(TalentCmd::kPoints, ups, [this](int points) { talentPoint_ = points; });
}

void TalentCC::Init() {
  BaseProtocol::Init();
  ups =
      New<UpgradeLine>(UpgradeLine::Config{.count = kSlots,
                                           .next = [this](int slot) { return std::vector{GetUpgrade(slot)}; },
                                           .send = [this](const Upgrade& up, bool) { SendUpgrade(up.slot); },
                                           .views = {"Gods#Talent"},
                                           .remind = "TalentUp",
                                           .raises = true});
}

Upgrade TalentCC::GetUpgrade(int slot) const {
  Upgrade up{.slot = slot, .level = GetSlotData(slot) + 1};
  // The price is that of the level above, so a slot at 1 shows the cost of 2. At the last level
  // there is no row and the price stays unset.
  if (const Value next = Cfg("TalentConfig")["TalentList"][slot]["allLev"][up.level])
    up.price =
        Value::List({{{"name", L("Talent.Point")}, {"have", talentPoint_}, {"count", next["needValue"]}}});
  return up;
}

bool TalentCC::GetActivated() const {
  return std::any_of(slotData_.begin(), slotData_.end(), [](int level) { return level > 0; });
}
