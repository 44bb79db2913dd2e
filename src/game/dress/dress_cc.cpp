/*
 * Holds the looks of the role by type and id, turns the tables into upgrades for weapons,
 * fashions, wings and hoops, and decides which looks can be chosen for show. Changes of dressList_
 * end in OnChange, which refreshes the upgrade lines and the settings page and plans the next
 * query. A look has a place, its row in FashionCfg, and an id, its nId: upgrades go by place,
 * messages by id. Init makes the upgrade lines, so it must run before OnChange and GetPlaces use
 * them.
 */
#include "game/dress/dress_cc.h"

#include "game/ancient/api.h"
#include "game/ancient_holy/api.h"
#include "game/bag/api.h"
#include "game/dress/api.h"
#include "game/dress/dress_footprint_cc.h"
#include "game/dress/types.h"
#include "game/kill_dragon/api.h"
#include "game/real_ancient/api.h"
#include "game/role/api.h"
#include "game/zhenfa/api.h"
#include "game/zz_equip/api.h"
#include "net/role_body.h"
#include "ui/equip/equip_line.h"

namespace {

struct Kind {
  const char *view, *remind, *zero;  // zero: the attributes without any look, in FashionCfg
  int attr;                          // role attribute for its model; 0: none
};
// Indexed by type, so the order must follow the types; the empty first row is there because they
// start at 1.
constexpr Kind kKinds[] = {{},
                           {"Dress#Weapon", "DressWeapon", "zeroWeapon", OBJ_ATTR::ACTOR_WEAPON_APPEARANCE},
                           {"Dress#Fashion", "DressFashion", "zeroClothes", OBJ_ATTR::ENTITY_MODEL_ID},
                           {"Dress#Wing", "DressWing", "zeroWing"},
                           {"Dress#Ext#Hoop", "DressHoop", "zeroHoop"}};

// Guards the arrays that are indexed by type: a message about another type is dropped.
bool IsType(int type) { return type >= DressCC::Weapon && type <= DressCC::Hoop; }

// Whether the look is offered to this role now. A row without sex or spidlist isn't limited by
// them.
bool IsListed(const Value& look) {
  const OtherData& days = *OtherData::Instance;
  return look["openDay"].Int() <= days.GetOpenServerDays() &&
         look["combineCount"].Int() <= days.GetCombindCount() &&
         (!look["sex"] || look["sex"].Int() == RoleApi::GetRoleSex()) &&
         (!look["spidlist"] || IsInTable(SPID, look["spidlist"]));
}

}  // namespace

void DressCC::RegisterAllProtocols() {
  // Takes the message without using it, as the shown ids come with kShown.
  RegisterProtocol(DressCmd::kWorn, [](Unread) {});
  RegisterProtocol(DressCmd::kRaised, [this](int type, int id, int level, int64_t left) {
    if (!IsType(type)) return;
    Look& look = dressList_[type][id];
    look.level = level;
    // Stores the end as a point in time, so the time left can be worked out later without counting
    // down; 0 means no end.
    look.ends = left > 0 ? Status::NowTime + double(left) : 0;
    OnChange(type);
  });
  RegisterProtocol(DressCmd::kPartRaised, [this](int type, int id, int part, int level) {
    if (!IsType(type) || part < 1) return;
    Look& look = dressList_[type][id];
    look.parts.Set(part, level);
    // The server sends just the level of the part, so the level of the whole look is worked out
    // again from its parts. The end of the look stays as it was.
    look.level = GetLowestPart(type, id, look.parts);
    OnChange(type);
  });
  RegisterProtocol(DressCmd::kLooks, ON(OnList));
  RegisterProtocol(DressCmd::kShown, [this](const DressCmd::Shown& shown) {
    // The message counts the types from 0, showing_ by their own numbers: Weapon is of_kind[0].
    for (int type = Weapon; type <= Hoop; ++type) showing_.Set(type, int(shown.of_kind[type - Weapon]));
    FlushOpenByDef("Dress#Setting");
  });
}

void DressCC::Init() {
  BaseProtocol::Init();
  for (int type = Weapon; type <= Hoop; ++type) {
    const int count = int(Cfg("FashionCfg")["fashionList"][type].Count());
    ups_[type] = New<UpgradeLine>(UpgradeLine::Config{
        .count = count,
        .next =
            [this, type](int place) {
              // A look that isn't listed yields no upgrade but keeps its place, so the places
              // after it don't shift.
              return IsListed(GetDressCfg(type, place)) ? std::vector{GetUpgrade(type, place)}
                                                        : std::vector<Upgrade>();
            },
        .send = [this, type](const Upgrade& up,
                             bool) { SendLevelup(type, int(GetDressCfg(type, up.slot)["nId"].Int())); },
        .views = {kKinds[type].view},
        .remind = kKinds[type].remind,
        .raises = true});
    // Here one place yields an upgrade for each part; up.row tells the server which part is meant.
    part_ups_[type] = New<UpgradeLine>(UpgradeLine::Config{
        .count = count,
        .next = [this, type](int place) { return GetPartUps(type, place); },
        .send = [this, type](
                    const Upgrade& up,
                    bool) { SendPartUp(type, int(GetDressCfg(type, up.slot)["nId"].Int()), up.row); },
        .views = {"DressPartLevelup"},
        .raises = true});
  }
  // Parts of looks are announced like new equipment if the player needs them.
  BagApi::RegistCheckNewEquipFunc(Tie([this](const ItemPtr&, const ItemCfgPtr& cfg) {
    if (!ItemKinds::GetIsDressPart(cfg->type)) return false;
    const int type = GetTypeOfPart(*cfg);
    const auto [place, part] = FindByItem(type, cfg->id);
    const std::vector<Upgrade> parts = GetPartUps(type, place);
    // An item that belongs to no part, or to a look that isn't listed, leaves part at 0 or the
    // list empty. This check must come before the index below.
    if (part < 1 || part > int(parts.size())) return false;
    // The price of the part's next level, empty at the top. With a price of 1 a first piece is
    // announced; with a price of 3 it isn't until the bag has 3.
    const Value price = parts[size_t(part) - 1].price[1];
    const int64_t have = std::max<int64_t>(BagApi::GetItemNumInBagById(cfg->id), 1);  // new: not counted yet
    return price && have >= price["count"].Int();
  }));
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [this] {
    for (int type = Weapon; type <= Hoop; ++type) SendQuery(type);
  });
}

// --- messages from the server ---

void DressCC::OnList(int type, const List<DressCmd::Look>& looks) {
  if (!IsType(type)) return;
  // The message is the full list of the type, so looks that are gone from it must not stay.
  dressList_[type].clear();
  for (const DressCmd::Look& look : looks)
    dressList_[type][look.id] = {look.level, look.left > 0 ? Status::NowTime + double(look.left) : 0,
                                 look.parts};
  OnChange(type);
}

// Call it after each change of dressList_: it also sets the timer for the look that ends first.
// With looks ending in 50 and 20 seconds the query goes out after 21; its answer comes back
// through OnList, which plans the next one. Looks without an end need no timer.
void DressCC::OnChange(int type) {
  ups_[type]->OnChange();
  part_ups_[type]->OnChange();
  FlushOpenByDef("Dress#Setting");
  // The server doesn't tell when the time of a look is over.
  CancelQuest(expiry_[type]);
  double next = 0;
  for (const auto& [id, look] : dressList_[type])
    if (look.ends > 0 && (!next || look.ends < next)) next = look.ends;
  constexpr double kLater = 1;  // by the server's clock it has ended, too
  if (next)
    expiry_[type] =
        AddDelayTimer([this, type] { SendQuery(type); }, std::max(next - Status::NowTime, 0.) + kLater);
}

// --- looks ---

int DressCC::GetTypeOfPart(const ItemCfg& cfg) { return IsType(cfg.stype) ? cfg.stype : Weapon; }

// Places of the listed looks in the order of display. Weapons are sorted by showIndex, and the
// stable sort keeps the table's order among equal ones.
std::vector<int> DressCC::GetPlaces(int type) const {
  std::vector<int> places;
  for (int place = 1; place <= ups_[type]->GetConfig().count; ++place)
    if (IsListed(GetDressCfg(type, place))) places.push_back(place);
  if (type == Weapon)
    std::ranges::stable_sort(places, {},
                             [](int place) { return GetDressCfg(Weapon, place)["showIndex"].Int(); });
  return places;
}

// Uses find, as the index operator of a map would add an entry for a look the role doesn't have.
// Such a look has level 0.
int DressCC::GetLevel(int type, int id) const {
  const auto found = dressList_[type].find(id);
  return found == dressList_[type].end() ? 0 : found->second.level;
}

int DressCC::GetPartLevel(int type, int id, int part) const {
  const auto found = dressList_[type].find(id);
  return found == dressList_[type].end() ? 0 : found->second.parts[part];
}

// Finds the look an item belongs to. A part is known by the item that its first level costs and
// comes back with its number from 1; the showItem of a look comes back without a part. Looks that
// aren't listed are not searched.
DressCC::Found DressCC::FindByItem(int type, int item_id) const {
  for (int place : GetPlaces(type)) {
    const Value look = GetDressCfg(type, place);
    int part = 0;
    for (const Value& row : look["allPos"])
      if (++part; row["allLev"][1]["consume"][1]["id"].Int() == item_id) return {place, part};
    if (look["showItem"].Int() == item_id) return {place};
  }
  return {};
}

// Seconds left, rounded up so that 0.2 still counts as 1. The result is 0 for a look without an
// end as well as for one the role doesn't have.
int DressCC::GetDressRemindTime(int type, int id) const {
  const auto found = dressList_[type].find(id);
  if (found == dressList_[type].end() || !found->second.ends) return 0;
  return std::max(int(std::ceil(found->second.ends - Status::NowTime)), 0);
}

// Adds up the attributes of the owned looks at their levels. Without such a look it gives the zero
// row of the type, so the page still has attributes to list.
Value DressCC::GetTotalAttrByType(int type) const {
  Value sum;
  for (const auto& [id, look] : dressList_[type])
    if (look.level > 0)
      sum = CommonDataManagerApi::AddAttr(sum, GetDressAttrCfg(type, id)["attrs"][look.level], 0);
  return sum ? sum : Cfg("FashionCfg")[kKinds[type].zero];
}

// With eachClass the table has the first of a run of models, and the remainder of the role's
// attribute picks one: a base of 500 and a remainder of 2 give 502.
int DressCC::GetDressModle(int type, const Value& look) {
  const Value cfg = GetDressAttrCfg(type, int(look["nId"].Int()));
  const int model = int(cfg["nModleId"].Int());
  return cfg["eachClass"] ? model + int(RoleApi::GetAttr(kKinds[type].attr)) % kClassLooks : model;
}

// Of a look made of parts: the upgrade of the part that can be paid, with the attributes of the whole.
Upgrade DressCC::GetUpgrade(int type, int place) const {
  const Value look = GetDressCfg(type, place);
  const int id = int(look["nId"].Int()), level = GetLevel(type, id);
  const Value cfg = GetDressAttrCfg(type, id);
  Upgrade up{.slot = place, .level = level + 1};
  Value attrs = cfg["attrs"];
  if (HasParts(look)) {
    attrs = cfg["suitProps"];
    // The first price found is kept until a part that can be paid replaces it, and the last such
    // part wins: if parts 2 and 3 can be paid, the price is that of part 3. If none can, the
    // player sees the first price there is.
    for (const Upgrade& part : GetPartUps(type, place))
      if (!up.price || part.CanDo()) up.price = part.price;
  } else if (look["isSpec"]) {
    // Sets no price, so next_attrs below stays empty too and the text takes its place.
    up.lack = L("Dress.Special");
  } else if (level < GetTop(type)) {
    // At the top level this is skipped, and the empty price marks that there is nothing left to
    // raise.
    up.price = GetDressPrice(look["allLev"][level + 1]);
  }
  up.name = ItemData::GetItemConfig(int(look["showItem"].Int()))->name;
  // A look not owned yet shows the attributes of level 1 times 0, so the same lines appear with
  // zeros beside the next values. A special look shows its level 1 values instead.
  up.attrs = level ? attrs[level] : look["isSpec"] ? attrs[1] : CommonDataManagerApi::MulAtt(attrs[1], 0);
  up.next_attrs = up.price ? attrs[level + 1] : Value();
  // A first piece, so a second press doesn't go on and use up another copy for a star.
  if (!level) up.to = ItemData::ToItem(look["showItem"]);
  return up;
}

// One upgrade for each part, in order, so part n is at index n - 1; callers rely on this. Parts at
// the top stay in the list without a price. Looks without parts or not listed give an empty list.
std::vector<Upgrade> DressCC::GetPartUps(int type, int place) const {
  const Value look = GetDressCfg(type, place);
  std::vector<Upgrade> list;
  if (!HasParts(look) || !IsListed(look)) return list;
  const int id = int(look["nId"].Int());
  const Value cfg = GetDressAttrCfg(type, id);
  for (int part = 1; part <= CountDressParts(look); ++part) {
    const int level = GetPartLevel(type, id, part);
    // Prices come from one table and attributes from the other, under the same part and level;
    // both must have the same shape.
    const Value prices = look["allPos"][part]["allLev"], levels = cfg["allPos"][part]["allLev"];
    Upgrade up{.slot = place, .level = level + 1, .row = part};
    up.name = ItemData::GetItemConfig(int(prices[1]["consume"][1]["id"].Int()))->name;
    up.attrs = level ? levels[level]["props"] : CommonDataManagerApi::MulAtt(levels[1]["props"], 0);
    up.next_attrs = levels[level + 1]["props"];
    up.price = GetDressPrice(prices[level + 1]);
    if (!level) up.to = ItemData::ToItem(prices[1]["consume"][1]["id"]);  // see GetUpgrade
    // A part at the top lacks nothing. Otherwise the text depends on whether the part is still to
    // be activated or just to be raised.
    if (!up.IsTop() && !up.CanDo())
      up.lack = L(level ? "Dress.CanNotRaise" : "Dress.CanNotActivate", {up.name});
    list.push_back(std::move(up));
  }
  return list;
}

// --- shown looks ---

Value DressCC::GetSettingCfg(int type) const {
  // Goes through the groups of this type and keeps the entries for which GetChoice finds an item,
  // so the page lists what the role can show now.
  Value list = Value::NewTable();
  for (const Value& group : Cfg("CLIENT_DRESS_CFG")["dressSetting"])
    for (const Value& entry : group["type"].Int() == type ? group["items"] : Value())
      if (const ItemPtr item = GetChoice(type, entry))
        list.Push({{"id", entry["id"]}, {"type", type}, {"item", item}});
  return list;
}

// The item that stands for a choice; null: the role doesn't have it.
ItemPtr DressCC::GetChoice(int type, const Value& entry) const {
  // The numbers are those of showType in CLIENT_DRESS_CFG, counted from 1, so a new kind must go
  // at the end.
  enum {
    TuLong = 1,
    ChuanShi,
    LongZhuang,
    ShenZhuang,
    ShiZhuang,
    Footprint,
    Holy,
    Supreme,
    WingIllusion,
    ZZEquip,
    Formation,
    FlyUp
  };
  // Both lists are indexed by the slot of the entry from 1: slot 3 of the first is AoBing.
  static const Value holy = Value::List({"WarGod", "QiTian", "AoBing", "Demon", "Angel"}),
                     beasts = Value::List({"ZZDragon", "ZZTiger", "ZZBird"});  // the tortoise has no page
  const int id = int(entry["id"].Int()), slot = int(entry["slot"].Int()), pos = int(entry["pos"].Int());
  const int64_t item_id = entry["item_id"].Int();
  const bool is_weapon = type == Weapon;
  // The piece worn on a page at a place; null if no line belongs to the page, so callers must
  // check it.
  auto worn = [](const std::string& page, int at) {
    const EquipLine* line = EquipLine::Find(page);
    return line ? line->GetWorn(at) : nullptr;
  };
  auto only_if = [&entry](bool has) { return has ? ItemData::ToItem(entry["item_id"]) : nullptr; };
  // The item of the table, as high as that worn piece.
  auto like = [&entry](const ItemPtr& piece) {
    return ItemData::ToItem(
        {{"id", entry["item_id"]}, {"stage", piece->stage.value_or(1)}, {"fuseLv", piece->fuseLv}});
  };

  if (entry["sex"] && entry["sex"].Int() != RoleApi::GetRoleSex()) return nullptr;
  switch (entry["showType"].Int()) {
    case TuLong:
    case ShenZhuang: {
      // The first kind names its slot in the entry; the other takes slot 0 for the weapon and 1
      // for the clothes.
      const int at = entry["showType"].Int() == TuLong ? slot : is_weapon ? 0 : 1;
      const ItemPtr piece = Ancient::GetSlotData.HasAnswer() ? Ancient::GetSlotData(at) : nullptr;
      // Any other piece in the slot doesn't count: it must be the very item of the entry.
      return piece && piece->item_id == item_id ? piece : nullptr;
    }
    case ChuanShi: {
      // The level must lie within subRang, both ends included: a range of 3 to 5 takes 3 and 5 but
      // not 6.
      const int level = RealAncient::GetVo(is_weapon ? 1 : 6);
      return only_if(entry["subRang"][1].Int() <= level && level <= entry["subRang"][2].Int());
    }
    case LongZhuang: {
      const ItemPtr piece = worn("Role#RoleInfoList#Intro", is_weapon ? 0 : 1);
      // A killDragon of 0 is ruled out first, so it can't match an entry without a stage.
      return only_if(piece && piece->killDragon && piece->killDragon == entry["stage"].Int() &&
                     KillDragon::GetDragonIcon(int(piece->item_id), piece->killDragon) ==
                         entry["subID"].Int());
    }
    case ShiZhuang: {
      // A look with parts must reach UseLimitLev before it can be shown, and at least level 1:
      // with a limit of 3, level 2 isn't enough. Other looks need just level 1.
      const bool has_parts = type <= Fashion && GetPartLevel(type, id, 1);
      return only_if(GetLevel(type, id) >=
                     (has_parts ? std::max<int64_t>(GetDressAttrCfg(type, id)["UseLimitLev"].Int(), 1) : 1));
    }
    case Footprint: return only_if(DressFootprintCC::Instance->GetLevel(id) > 0);
    case Holy: {
      const ItemPtr piece = worn("AncientHoly#" + holy[slot].Str(), pos);
      // The suit of the first slot goes by the name AncientHoly, though its page is called WarGod.
      // A worn piece alone isn't enough: its suit must have a level, too.
      const int suit = piece ? AncientHoly::GetLineSuitLv(slot == 1 ? "AncientHoly" : holy[slot].Str()) : 0;
      return suit > 0 ? like(piece) : nullptr;
    }
    case Supreme: return worn("Role#RoleInfoList#Supreme", slot);
    case WingIllusion: return only_if(bool(worn("Wing#Illusion", int(entry["illusionID"].Int()))));
    case ZZEquip: {
      const ItemPtr piece = worn("Role#RoleInfoList#" + beasts[slot].Str(), pos);
      // As with Holy, the piece must be worn and its suit must have reached a stage.
      return piece && ZZDragon::GetSuitStage(slot) > 0 ? like(piece) : nullptr;
    }
    case Formation:
      // HasAnswer is asked first, so the port isn't called while nothing provides it.
      return only_if(::ZhenFa::GetSuitStage.HasAnswer() && ::ZhenFa::GetSuitStage(id) >= entry["min"].Int());
    case FlyUp: return worn("Role#RoleInfoList#FlyUp", slot);
    default: return nullptr;
  }
}

int DressCC::GetShowing(int type) const { return type == ZhenFa ? ::ZhenFa::GetAppear() : showing_[type]; }

// Stores the choice before the server answers, so the next GetShowing already sees it; a later
// kShown overwrites it with the server's ids.
void DressCC::Show(int type, int id) {
  showing_.Set(type, id);
  SendProto(DressCmd::kShow, type, id);
}

// Choosing the shown look again asks for 0, which hides it. The look QiTianId is worn as a pair of
// weapon and fashion: choosing it for one sets the other as well, and leaving it for one resets
// the other to 0. If neither side has it, the other stays as it is.
void DressCC::SetSetting(int type, int id) {
  const int wanted = GetShowing(type) == id ? 0 : id;
  if (type == ZhenFa) return ::ZhenFa::SendAppear(wanted);
  Show(type, wanted);
  if (type != Weapon && type != Fashion) return;
  const int other = type == Weapon ? Fashion : Weapon;
  if ((wanted == QiTianId) != (showing_[other] == QiTianId)) Show(other, wanted == QiTianId ? QiTianId : 0);
}

PROVIDE(Dress::GetShowing, DressCC::GetShowing);
PROVIDE(Dress::SetSetting, DressCC::SetSetting);
