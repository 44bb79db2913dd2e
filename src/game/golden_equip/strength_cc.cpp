/*
 * Holds the strengthening levels of the slots as the server tells them, and gives the forging page
 * what it shows: the next step, its price and the suit of levels. Init hands these to an
 * UpgradeLine, which works with places on the page, while the server and the tables work with
 * slots. A request goes out through the line's send, and levels_ changes only when the answer
 * arrives. Levels of a browsed player are kept apart from the player's own.
 */
#include "game/golden_equip/strength_cc.h"

#include "core/config_manager.h"
#include "core/growth.h"
#include "game/equipment/api.h"
#include "game/golden_equip/api.h"
#include "game/golden_equip/golden_equip_cc.h"
#include "game/role/api.h"
#include "ui/cost/cost.h"

void GoldenEquipStrengthCC::RegisterAllProtocols() {
  RegisterProtocol(GoldenStrengthCmd::kAll, ups, [this](const List<int>& all) { levels_ = all; });
  RegisterProtocol(GoldenStrengthCmd::kRaised, ups, [this](int slot, int level, bool has_worked) {
    // After a failure the level stays as it was, and only the effect differs.
    if (has_worked) levels_.Set(slot, level);
    PlayEffectOnceNew(has_worked ? 32 : 24);
  });
  RegisterProtocol(GoldenStrengthCmd::kBrowsed,
                   [this](int64_t role_id, const List<int>& all) { other_levels_.Answer(role_id, all); });
}

void GoldenEquipStrengthCC::Init() {
  BaseProtocol::Init();
  // The page lists the slots in the order of the table.
  const Value listed = Cfg("GoldEquipStronogCfg")["showList"];
  // Without a showList the place is the slot itself.
  const auto slot_at = [listed](int place) { return listed ? int(listed[place].Int()) : place; };
  ups = New<UpgradeLine>(UpgradeLine::Config{
      .count = listed ? int(listed.Count()) : GoldenEquipCC::EquipCount,
      .next =
          [this, slot_at](int place) {
            Upgrade up = GetNext(slot_at(place));
            // slot becomes the place on the page and row keeps the real slot, which send uses
            // later. If place 1 shows slot 3, up ends with slot 1 and row 3.
            up.row = std::exchange(up.slot, place);
            return std::vector{up};
          },
      .send = [](const Upgrade& up,
                 bool diamonds) { SendProto(GoldenStrengthCmd::kRaise, up.row, diamonds); },
      .name = [slot_at](int place) { return Language("GoldenEquip")["Name"][slot_at(place)].Str(); },
      .views = {"Equipment#Strength#Golden"},
      .remind = "GoldenEquipStrength",
      .cond = "CondId48",
      .raises = true,
      .opens_on = {&Upgrade::IsWorn}});
}

static Value GetRow(const std::string& name, int slot, int level) {
  // Any slot outside the range gives nil before a name of a table is made from it.
  if (slot < 1 || slot > GoldenEquipCC::EquipCount) return {};
  return ConfigManager::Instance->GetServerConfig("equipSynthesis/" + Format(name, {slot - 1}))[1][level];
}
Value GoldenEquipStrengthCC::GetStrengthenAttrCfg(int slot, int level) {
  return GetRow("GoldEquipStrongAttrs/EquipSlot%dStrongAttrsCfg", slot, level);
}
Value GoldenEquipStrengthCC::GetStrengthenConsume(int slot, int level) {
  return GetRow("GoldEquipStrongConsume/StrongConsume%d", slot, level);
}

Upgrade GoldenEquipStrengthCC::GetNext(int slot) const {
  const int level = GetLevel(slot);
  const ItemPtr worn = GoldenEquipCC::Instance->GetVo(slot);
  Upgrade up{.slot = slot, .level = level + 1, .from = worn};
  // An empty slot shows the lowest piece that fits it, while lack below says why it cannot be
  // strengthened.
  up.to = worn ? worn : GoldenEquipCC::GetFirst(slot);
  up.next_attrs = GetStrengthenAttrCfg(slot, level + 1);
  // Level 0 has no row of its own. Multiplying the next attributes by 0 gives the same lines with
  // zeros, so the page can set the two side by side.
  up.attrs = level ? GetStrengthenAttrCfg(slot, level) : CommonDataManagerApi::MulAtt(up.next_attrs, 0);
  up.price = Cost::FirstOf(GetStrengthenConsume(slot, level + 1)["consume"]);
  up.diamonds = int(Cfg("GoldEquipStronogCfg")["buyItem"]["count"].Int());
  if (worn)
    up.name = Language("GoldenEquip")["Name"][slot].Str() + "  " + Qianghua::FormatLevStr(level);
  else
    up.lack = L("GoldenEquip.Empty");
  return up;
}

Suit GoldenEquipStrengthCC::GetSuit() const {
  return {.rows = [] { return Cfg("GoldEquipStronogCfg")["strongSuitAttrs"]; },
          .slots = {1, 2, 3, 4, 5, 6, 7, 8, 9, 10},
          .level = [this](int slot) { return GetLevel(slot); },
          .name = [](int slot, int) { return Language("GoldenEquip")["Name"][slot].Str(); },
          .title =
              [](int level) {
                // A level whose row has no title gets a general one made from the level.
                const Value title = GetReached(Cfg("GoldEquipStronogCfg")["strongSuitAttrs"], level)["title"];
                return title ? title.Str() : L("GoldenEquip.StrengthSuit", {Qianghua::FormatLevStr(level)});
              }};
}

PROVIDE(GoldenEquip::GetStrength, GoldenEquipStrengthCC::GetLevel);
