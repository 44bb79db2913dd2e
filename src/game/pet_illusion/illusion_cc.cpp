/*
 * Keeps the client's copy of the learnt looks, which a message from the server replaces as a
 * whole. After each message the two upgrade lines are told of the change; they ask GetNext what a
 * look costs and gives, and send the request to learn it. Nothing here marks a look as learnt
 * before the server answers. The look of the pet is changed by a message, that of wings by a
 * setting of the wardrobe.
 */
#include "game/pet_illusion/illusion_cc.h"

#include "game/dress/api.h"
#include "game/pet_illusion/api.h"
#include "game/pet_illusion/commands.h"
#include "game/role/api.h"

static constexpr const char* kPages[] = {"", "Pet#Illusion", "Wing#Illusion"};
static constexpr const char* kReminds[] = {"", "PetIllusion", "WingIllusion"};

void IllusionCC::RegisterAllProtocols() {
  RegisterProtocol(LookCmd::kAll, [this](const LookCmd::Looks& looks) {
    for (int line = LookState::Pet; line <= LookState::kLines; ++line)
      state_.learnt[line] = looks.learnt[line - 1].wire;
    state_.pet = looks.pet;
    // Runs after learnt and pet are stored, because GetNext reads them.
    for (int line = LookState::Pet; line <= LookState::kLines; ++line) ups_[line]->OnChange();
  });
}

void IllusionCC::Init() {
  BaseProtocol::Init();
  for (int line = LookState::Pet; line <= LookState::kLines; ++line)
    ups_[line] = New<UpgradeLine>(UpgradeLine::Config{
        .count = int(LookState::GetCfg(line).Count()),
        .next = [this, line](int look) { return std::vector{GetNext(line, look)}; },
        .send = [line](const Upgrade& up, bool) { SendProto(LookCmd::kLearn, line, up.slot); },
        .views = {kPages[line]},
        .remind = kReminds[line]});
  wings_ = New<EquipLine>(EquipLine::Config{
      .kinds = ItemKinds::GetIsWingIllusion,
      .worn =
          [this](int look) {
            return state_.Has(LookState::Wing, look) ? ItemData::ToItem(GetCfg(LookState::Wing, look)["item"])
                                                     : nullptr;
          },
      .page = kPages[LookState::Wing]});
}

Upgrade IllusionCC::GetNext(int line, int look) const {
  const Value row = GetCfg(line, look);
  const bool has = state_.Has(line, look);
  Upgrade up{.slot = look, .level = 1, .name = row["name"].Str()};
  up.to = ItemData::ToItem(row["item"]);
  up.attrs = row["props"];
  if (has) {
    // A learnt look has the item as from and to, and no price, as there is nothing more to buy.
    up.from = up.to;
    return up;
  }
  up.next_attrs = up.attrs;
  // Not learnt yet: the full attributes multiplied by 0 are the present ones.
  up.attrs = CommonDataManagerApi::MulAtt(up.next_attrs, 0);
  up.price = Value::List({{{"type", 0}, {"id", row["item"]}, {"count", 1}}});
  return up;
}

bool IllusionCC::IsUsed(int line, int look) const {
  // Wings are compared by the appearance that the wardrobe shows, so a choice made there counts
  // too.
  return line == LookState::Pet ? state_.pet == look
                                : Dress::GetShowing(Dress::Wings) == GetCfg(line, look)["dress"].Int();
}

void IllusionCC::Use(int line, int look) {
  // The server takes 0 as the pet's own look; the wardrobe gets the same dress both times.
  if (line == LookState::Pet)
    SendProto(LookCmd::kUse, IsUsed(line, look) ? 0 : look);
  else
    Dress::SetSetting(Dress::Wings, int(GetCfg(line, look)["dress"].Int()));
}

PROVIDE(PetIllusion::GetXinMoAddRate, IllusionCC::GetXinMoAddRate);
