#include "game/gods/talent_cc.h"

void TalentCC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::Zodiac;
  RegisterProtocol(3, ups, [this](MsgReader& in) {
    talentPoint = in.Int();
    const int slot = in.Char(), level = in.Short();
    slotData.Set(slot, level);
  });
  RegisterProtocol(4, ups, [this](MsgReader& in) {
    talentPoint = in.Int();
    const int count = in.Char();
    for (int slot = 1; slot <= count; ++slot) slotData.Set(slot, in.Short());
  });
  RegisterProtocol(5, ups, [this](MsgReader& in) { talentPoint = in.Int(); });
}

void TalentCC::Init() {
  BaseProtocol::Init();
  ups =
      New<UpgradeLine>(UpgradeLine::Config{.count = kSlots,
                                           .next = [this](int slot) { return std::vector{GetUpgrade(slot)}; },
                                           .send = [this](const Upgrade& up, bool) { SendUpgrade(up.slot); },
                                           .views = {"Gods#Talent"},
                                           .remind = "TalentUp"});
}

Upgrade TalentCC::GetUpgrade(int slot) const {
  Upgrade up{.slot = slot, .level = GetSlotData(slot) + 1};
  if (const Value next = Cfg("TalentConfig")["TalentList"][slot]["allLev"][up.level])
    up.price =
        Value::List({{{"name", L("Talent.Point")}, {"have", talentPoint}, {"count", next["needValue"]}}});
  return up;
}

bool TalentCC::GetActivated() const {
  return std::any_of(slotData.begin(), slotData.end(), [](int level) { return level > 0; });
}

OBJ_ATTR::Key TalentCC::GetAttrKey(int slot) {
  using enum OBJ_ATTR::Key;
  constexpr OBJ_ATTR::Key kKeys[] = {ACTOR_WARRIOR_SUPPRESS, ACTOR_MAGICIAN_SUPPRESS, ACTOR_WIZARD_SUPPRESS,
                                     ACTOR_WARRIOR_RESIST,   ACTOR_MAGICIAN_RESIST,   ACTOR_WIZARD_RESIST};
  return kKeys[slot - 1];
}
