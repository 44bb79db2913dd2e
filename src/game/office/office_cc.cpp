/*
 * Runs the official ranks and the seals bought with points. Two upgrade lines do the work: `ups`
 * offers the next rank and `chops` the seals, and each looks again when a role attribute it
 * depends on changes. The level arrives in two ways: as a message, which DoUpdate uses to notice
 * and celebrate a rise, and as part of a role attribute, from which the offers are made.
 */
#include "game/office/office_cc.h"

#include "game/office/api.h"
#include "game/role/api.h"
#include "game/shen_wei/api.h"
#include "ui/cost/cost.h"
#include "ui/equip/equip_line.h"

using enum OBJ_ATTR::Key;

void OfficeCC::RegisterAllProtocols() {
  RegisterProtocol(OfficeCmd::kLevel, [this](int64_t, int level) { DoUpdate(level); });
}

void OfficeCC::Init() {
  BaseProtocol::Init();
  ups = New<UpgradeLine>(UpgradeLine::Config{.next = [](int) { return std::vector{GetNext()}; },
                                             .send = [this](const Upgrade&, bool) { SendRaise(); },
                                             .views = {"Role#Office"},
                                             .remind = "Office",
                                             .cond = "CondId25",
                                             .raises = true});
  chops = New<UpgradeLine>(
      UpgradeLine::Config{.next = [](int) { return GetExchangeChopList(); },
                          .send = [](const Upgrade& up, bool) { SendProto(OfficeCmd::kBuySeal, up.row); },
                          .views = {"OfficeExchangeView"},
                          .remind = "Office",
                          .cond = "CondId25"});
  // Asks for the level once the role's data is there; the server's kLevel message then leads to
  // DoUpdate.
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [] { SendProto(OfficeCmd::kDo, OfficeCmd::Ask); });
  // The first attribute holds the level and the second decides whether the next rank is within
  // reach, so either can change the offer.
  OnRoleAttr({ACTOR_WARPATH_ID, ACTOR_BATTLE_POWER}, [this] { ups->OnChange(); });
  OnRoleAttr({ACTOR_CHOP_POINT}, [this] { chops->OnChange(); });
}

// A higher rank is celebrated. A new stage also opens the window of its title.
void OfficeCC::DoUpdate(int level) {
  // The old level is needed for the comparison below. It is negative before the first message, so
  // logging in with a rank celebrates nothing.
  const int before = std::exchange(officeLevel_, level);
  ups->OnChange();
  if (officeLevel_ <= 0 || before < 0 || before == officeLevel_) return;
  PlayEffectOnceNew(33);
  if (GetJieStarByLevel(before).stage == GetJieStarByLevel(officeLevel_).stage) return;
  // Must come before opening the title window, which would otherwise be closed too.
  ViewManager::Instance->CloseAllView();
  OpenViewByDef("OfficeNewTitleView");
}

int OfficeCC::GetAttrOfficeLevel() {
  // The level sits in bits 16 to 31 of the attribute: 0x000B0007 gives 11.
  return int(RoleData::Instance->GetAttr<int64_t>(ACTOR_WARPATH_ID) >> 16 & 0xffff);
}

Upgrade OfficeCC::GetNext() {
  const int level = GetAttrOfficeLevel();
  const Value next = Cfg("office_cfg")["level_list"][level + 1];
  Upgrade up{.slot = 1, .level = level + 1, .next_attrs = next["attrs"]};
  // Level 0 has no attributes of its own, so the next rank's are multiplied by 0, which keeps the
  // same entries to compare with.
  up.attrs = level ? GetCfgByLevel(level)["attrs"] : CommonDataManagerApi::MulAtt(up.next_attrs, 0);
  up.price = Cost::FirstOf(next["consume"]);
  // Too little battle power is given as a reason in `lack`; the price is kept apart from it.
  if (RoleData::Instance->GetAttr<int64_t>(ACTOR_BATTLE_POWER) < next["needBattle"].Int())
    up.lack = L("Office.Weak", {next["needBattle"]});
  return up;
}

// The seals up to the role's stage, and at least up to kFromStart, the highest first. `no_dot`: no red dot for a seal that is no better
// than the worn one.
std::vector<Upgrade> OfficeCC::GetExchangeChopList() {
  constexpr int kFromStart = 5;
  std::vector<Upgrade> list;
  // A role at stage 2 is offered seals 5 down to 1, one at stage 7 gets 7 down to 1. Stages
  // without a row are skipped.
  for (int stage = std::max(GetJieStarByLevel(GetAttrOfficeLevel()).stage, kFromStart); stage > 0; --stage) {
    const Value row = Cfg("ExchangeChopEquip")[stage];
    if (!row) continue;
    Upgrade up{.slot = 1, .row = stage};
    up.to = ItemData::CreateItemBaseVo(ItemData::GetItemConfig(int(row["nItemId"].Int())));
    // Points are described by hand with a name, the amount held and the amount needed.
    up.price = {{"name", L("Office.Points")},
                {"have", RoleData::Instance->GetAttr<int64_t>(ACTOR_CHOP_POINT)},
                {"count", row["needPoint"]}};
    const EquipLine* line = EquipLine::Of(up.to);
    up.no_dot = !line || !line->Better(up.to);
    list.push_back(std::move(up));
  }
  return list;
}

PROVIDE(Office::GetLevel, OfficeCC::GetMsgOfficeLevel);
PROVIDE(Office::GetJieStarByLevel, OfficeCC::GetJieStarByLevel);
PROVIDE(Office::GetName, OfficeCC::GetName);
// The quest counts in stages but names a rank, so a stage is turned into its first level, at ten
// levels each: stage 3 gives 3 * 10 - 9 = 21.
static const ShenWeiQuest prestige{
    ShenWeiQuest::Office,
    [](int64_t) { return GlobalFunc::GetStageStar(OfficeCC::GetAttrOfficeLevel(), true).stage; },
    [](int64_t stage) { return OfficeCC::GetName(int(stage) * 10 - 9); }};
