// Names and icons of the kinds of money.
#include "feature.h"
#include "game/shop/api.h"

namespace {

using namespace tagAwardType;

// One row of the table below. An empty name or icon means that the kind has none, and the getters
// then return an empty string.
struct Kind {
  int award_type, money_type;  // -1: none of MoneyType
  const char *name, *icon = "", *bound_icon = "";
};
// clang-format off
constexpr Kind kKinds[] = {
    {qatGold, MoneyType::Gold, "Gold", "ty_icon_mini_yb"},
    {qatBindGold, MoneyType::BindGold, "BindGold", "ty_icon_mini_yb", "ty_icon_mini_byb"},
    {qatZS, MoneyType::Diamond, "Diamond", "ty_icon_mini_lz"},
    {qatBindZS, MoneyType::BindDiamond, "BindDiamond", "ty_icon_mini_lz", "ty_icon_mini_slz"},
    {qatCoin, MoneyType::Coin, "Coin", "ty_icon_mini_jb"},
    {qatBindCoin, MoneyType::BindCoin, "BindCoin", "ty_icon_mini_jb", "ty_icon_mini_jbs"},
    {qatRedDiamond, MoneyType::RedDiamond, "RedDiamond", "hzgj_tb_hz"},
    {qatEquipBack, MoneyType::EquipBack, "", "ty_icon_mini_jb"},
    {qatExp, -1, "Exp", "ty_icon_mini_exp"},
    {qatZhanGong, -1, "ZhanGong", "hhz_mini"},
    {qatWuDaoItem, -1, "", "ty_icon_mini_wu"},
    {qatInnerValue, -1, "", "n_gd2"},
    {qatGFSwordValue, -1, "GFSword"}, {qatGFBookValue, -1, "GFBook"}, {qatGFBloodValue, -1, "GFBlood"},
    {qatMountExp, -1, "MountExp"}, {qatHonorVaule, -1, "GongXun"}, {qatDreamValue, -1, "DreamScore"},
    {qatHonor, -1, "Honour"}, {qatGodGrain, -1, "GodGrainValue"}, {qatSwornValue, -1, "SwornValue"},
    {qatJunGong, -1, "JunGong"},
};
// clang-format on

const Kind* FindKind(int Kind::*field, int value) {
  // `field` selects the column to search, so one function serves both numberings. The first match
  // counts: -1 as a money type would find the row of qatExp, as several rows share it.
  const auto found = std::ranges::find(kKinds, value, field);
  return found == std::end(kKinds) ? nullptr : found;
}

std::string GetIcon(const Kind* kind, bool bound) {
  // The bound icon is taken only if the row has one. qatBindGold gives ty_icon_mini_byb when bound
  // and ty_icon_mini_yb otherwise, while qatGold gives ty_icon_mini_yb in both cases.
  const std::string icon = !kind ? "" : bound && *kind->bound_icon ? kind->bound_icon : kind->icon;
  if (icon.empty()) return "";
  // The icon of this one kind is found through another path function than the rest.
  return kind->award_type == qatInnerValue ? ResPath::GetInner(icon) : ResPath::GetCommon1(icon);
}

std::string GetAwardTypeIcon(int award_type, bool bound) {
  return GetIcon(FindKind(&Kind::award_type, award_type), bound);
}
std::string GetMoneyTypeIcon(int money_type, bool bound) {
  return GetIcon(FindKind(&Kind::money_type, money_type), bound);
}

std::string GetAwardTypeName(int award_type) {
  const Kind* kind = FindKind(&Kind::award_type, award_type);
  // The table holds keys of the "Common" texts, not the names themselves. Unknown kinds and those
  // without a key give an empty string.
  return kind && *kind->name ? Language("Common")[kind->name].Str() : "";
}

// Items are named by their id and all other awards by their kind. The format gets the name first
// and the count second, so a custom one must take them in this order; the default makes "Swordx3"
// of a Sword and 3.
std::string GetAwardStr(const Value& award, const std::string& format) {
  const int type = int(award["type"].Int());
  const std::string name =
      type == qatEquipment ? ItemData::GetItemName(int(award["id"].Int())) : GetAwardTypeName(type);
  return Format(format.empty() ? "%sx%d" : format, {name, award["count"]});
}

}  // namespace

PROVIDE(ShopApi::GetAwardTypeName, GetAwardTypeName);
PROVIDE(ShopApi::GetAwardTypeIcon, GetAwardTypeIcon);
PROVIDE(ShopApi::GetMoneyTypeIcon, GetMoneyTypeIcon);
PROVIDE(ShopApi::GetAwardStr, GetAwardStr);
