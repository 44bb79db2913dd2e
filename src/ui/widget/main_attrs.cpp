/*
 * Fills a page's block of role attributes. Init makes the power view and sets the bar pictures, so
 * it has to run before Flush or Sparkle, which use that view. Flush reads the attributes anew on
 * each call and writes them row by row, led by the tables of bars and ranges.
 */
#include "ui/widget/main_attrs.h"

#include "core/attribute_type.h"
#include "core/bit.h"
#include "core/language.h"
#include "core/require.h"
#include "game/role/api.h"
#include "ui/base_view.h"

using enum OBJ_ATTR::Key;

namespace {

struct Bar {
  OBJ_ATTR::Key has, most;
  bool is_long;  // 64 bits: the next key has the upper half
  const char* picture;
};
constexpr Bar kBars[] = {{CREATURE_HP_L, CREATURE_MAX_HP_L, true, "hp_loading"},
                         {CREATURE_MP, CREATURE_MAX_MP, false, "mp_loading"},
                         {ACTOR_INNER, ACTOR_MAX_INNER, false, "ng_loading"}};
struct Range {
  int type;  // attribute that gives its name
  OBJ_ATTR::Key least, most;
};
// The order matters, as Flush picks a row by profession.
constexpr Range kAttacks[] = {
    {GAME_ATTRIBUTE_TYPE::PHYSICAL_ATTACK_MIN_ADD, CREATURE_PHYSICAL_ATTACK_MIN,
     CREATURE_PHYSICAL_ATTACK_MAX},
    {GAME_ATTRIBUTE_TYPE::MAGIC_ATTACK_MIN_ADD, CREATURE_MAGIC_ATTACK_MIN, CREATURE_MAGIC_ATTACK_MAX},
    {GAME_ATTRIBUTE_TYPE::WIZARD_ATTACK_MIN_ADD, CREATURE_WIZARD_ATTACK_MIN, CREATURE_WIZARD_ATTACK_MAX}};
constexpr Range kDefences[] = {
    {GAME_ATTRIBUTE_TYPE::PHYSICAL_DEFENCE_MIN_ADD, CREATURE_PHYSICAL_DEFENCE_MIN,
     CREATURE_PHYSICAL_DEFENCE_MAX},
    {GAME_ATTRIBUTE_TYPE::MAGIC_DEFENCE_MIN_ADD, CREATURE_MAGIC_DEFENCE_MIN, CREATURE_MAGIC_DEFENCE_MAX}};

}  // namespace

void MainAttrs::Init() {
  Feature::Init();
  constexpr int kAbove = 99;  // above the nodes of the layout
  const Placeholder& at = page_->Ph("phPower");
  power_ = New<FightPowerView>(at.x, at.y, at.parent, kAbove, true);
  for (int i = 0; i < 3; ++i) page_->N({"bar", i + 1}).SetImage(ResPath::GetRoleNew(kBars[i].picture));
  page_->Click("btnBatter", [] { OpenViewByDef("Strategy"); });
}

int MainAttrs::Flush() {
  auto attr = [](int key) { return RoleApi::GetAttr(key); };
  constexpr int64_t kStrong = 10'000'000;
  const int64_t power = attr(ACTOR_BATTLE_POWER);
  power_->SetNumber(power);
  // From 10,000,000 power on the button is hidden; below that it still needs the view to exist.
  page_->N("btnBatter").SetVisible(power < kStrong && ViewClass::Has(ViewKey("Strategy")->mod_path));

  int row = 0;
  for (const Bar& bar : kBars) {
    auto read = [&](int key) {
      // The casts keep a lower half that reads as a negative int from spreading its sign over the
      // upper 32 bits: -1 with an upper half of 0 gives 4294967295.
      return bar.is_long ? bit::merge64(uint32_t(attr(key)), uint32_t(attr(key + 1))) : attr(key);
    };
    const int64_t has = read(bar.has), most = read(bar.most);
    page_->N({"labValue", ++row}).SetText(std::to_string(has) + "/" + std::to_string(most));
    // A maximum of 0 gives a full bar instead of a division by zero.
    page_->N({"bar", row}).SetPercent(most ? 100 * float(has) / float(most) : 100);
  }
  auto show = [&](const Range& range) {
    // `row` carries on from the bars, so the attack gets row 4 and the defences 5 and 6; the last
    // one is returned.
    page_->N({"labAttr", ++row})
        .SetText(Language("Role")["BuffAttrName"][GAME_ATTRIBUTE_TYPE::kRangeName + range.type]);
    page_->N({"labValue", row})
        .SetText(std::to_string(attr(range.least)) + "-" + std::to_string(attr(range.most)));
  };
  const int prof = RoleApi::GetRoleBaseProf();
  // Professions 1 and 2 take entries 0 and 1. Any other value, 0 included, takes entry 2, so the
  // index stays within the table.
  show(kAttacks[prof == 1 || prof == 2 ? prof - 1 : 2]);
  for (const Range& range : kDefences) show(range);
  return row;
}
