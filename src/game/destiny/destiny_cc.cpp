/*
 * Keeps the level and the worn pieces of the beasts as the server tells them, and feeds them to
 * the equipment lines, suits and upgrades that the windows show. Init builds these objects once,
 * with callbacks that read the stored data when asked, so a message handler replaces data and then
 * calls OnChange on what depends on it. Requests to raise, wear, take off or make a piece change
 * nothing here; the answer does. The end of the file offers levels and piece counts to other
 * features and quests.
 */
#include "game/destiny/destiny_cc.h"

#include "core/config_manager.h"
#include "game/destiny/api.h"
#include "game/destiny/types.h"
#include "game/role/api.h"
#include "game/shen_wei/api.h"
#include "game/vip/api.h"
#include "ui/cost/cost.h"
#include "ui/equip/recipe_chain.h"

using Kinds = ItemKinds;

namespace {

// Slot numbers from messages and quests index the arrays, so they pass through here first. It also
// turns away 0, the entry that Init leaves unbuilt.
bool IsSlot(int slot) { return slot >= DestinyCC::Dragon && slot <= DestinyCC::Max; }

// 0: there is no such place.
int PlaceOf(int line, int pos) {
  const bool is_there = line >= 1 && line <= DestinyCC::kLines && pos >= 1 && pos <= DestinyCC::kPlaces;
  return is_there ? (line - 1) * DestinyCC::kPlaces + pos : 0;
}
// LineOf and PosOf undo PlaceOf for places 1 to 12: 9 gives 8 / 6 + 1 = 2 and 8 % 6 + 1 = 3. They
// don't check, so a 0 must be sorted out before.
int LineOf(int place) { return (place - 1) / DestinyCC::kPlaces + 1; }
int PosOf(int place) { return (place - 1) % DestinyCC::kPlaces + 1; }
std::string PlaceName(int place) {
  return Language("Destiny")["EquipName"][LineOf(place)][PosOf(place)].Str();
}

int SlotOfType(int type) {  // 0: no piece of destiny
  // The types run through the beasts in turn, starting at itFateItem1. With four beasts an offset
  // of 5 gives 5 % 4 + 1 = 2, the Tiger.
  return Kinds::GetIsDestinyEquipType(type) ? (type - Kinds::itFateItem1) % DestinyCC::Max + 1 : 0;
}

ItemPtr MakePiece(int item_id, int bind = 0) {
  // Item id 0 stands for an empty place, which is kept as a null pointer.
  if (!item_id) return nullptr;
  ItemPtr item = ItemData::CreateItemBaseVo(ItemData::GetItemConfig(item_id));
  item->is_bind = bind;
  return item;
}

}  // namespace

void DestinyCC::RegisterAllProtocols() {
  RegisterProtocol(DestinyCmd::kAll, ON(OnInfo));
  RegisterProtocol(DestinyCmd::kRaised, ON(OnUpgrade));
  RegisterProtocol(DestinyCmd::kPiece, ON(OnDress));
  RegisterProtocol(DestinyCmd::kMixed, [this](bool has_worked, int, int) { OnCompound(has_worked); });
  RegisterProtocol(DestinyCmd::kBrowsed, ON(OnBrowse));
}

void DestinyCC::Init() {
  BaseProtocol::Init();
  // Entry 0 of beasts_ keeps null pointers, as does compounds[0] of a beast. Loops over the whole
  // arrays must therefore test before they call.
  for (int slot = Dragon; slot <= Max; ++slot) MakeBeast(slot);
}

void DestinyCC::MakeBeast(int s) {
  const std::string key = GetKey(s), page = "Destiny#" + key, remind = "Destiny" + key;
  Beast& beast = beasts_[size_t(s)];
  EquipLine::Config pieces{
      .kinds = Kinds::GetIsDestinyEquipType,
      .has = [s](const ItemCfg& cfg) { return SlotOfType(cfg.type) == s; },
      .slots =
          [](const ItemCfg& cfg) {
            return std::vector{PlaceOf(Kinds::GetIsDestinyEquipTypeG(cfg.type) ? 2 : 1, cfg.suitId)};
          },
      .name = &PlaceName};
  // Copied before the callbacks for wearing and taking off are set, so the line for another
  // player's beast shares the rules for places but can't send anything.
  EquipLine::Config seen = pieces;
  pieces.worn = [this, s](int place) { return GetSlotData(s).equip[size_t(place)]; };
  pieces.lack = [this, s](int, const ItemCfg& cfg) {
    // An empty text means that the piece fits. The stage of the piece is held against that of the
    // beast's level, so a piece of the same stage can be worn.
    return cfg.stype > GetStage(GetSlotLv(s)) ? L("Destiny.Require3", {GetName(s), cfg.stype}) : "";
  };
  pieces.wear = [this, s](int place, const Series& item) { SendDress(s, LineOf(place), item); };
  pieces.off = [this, s](int place) { SendOff(s, LineOf(place), PosOf(place)); };
  pieces.page = page;
  pieces.choose = "DestinyEquip";
  pieces.suit = "DestinySuit";
  pieces.remind = remind + "E";
  seen.worn = [this, s](int place) { return GetOtherDestiny(s).equip[size_t(place)]; };
  seen.page = "Browse#Advance#" + key;
  for (int line = 1; line <= kLines; ++line) {
    // The suits keep a reference to these elements, so later messages must assign to them in
    // place, as the handlers do.
    pieces.suits.push_back(GetSuit(slotData_[size_t(s)], s, line));
    seen.suits.push_back(GetSuit(otherData_[size_t(s)], s, line));
    beast.compounds[line] = New<UpgradeLine>(UpgradeLine::Config{
        .count = kPlaces,
        .next = [this, s, line](int pos) { return GetCompound(s, line, pos); },
        .send = [this, s, line](const Upgrade& up, bool) { SendCompound(s, line, up.slot, up.level); },
        .name = [s, line](int pos) { return GetCompoundCfg(s, line)["allName"][pos].Str(); },
        .views = {(line == 1 ? "Destiny#ViceCompound#" : "Destiny#GodCompound#") + key},
        .remind = remind + (line == 1 ? "VC" : "GC"),
        .opens_on = {&Upgrade::HasDot}});
  }
  // Moved from only after the loop, which was still adding suits to both configs.
  beast.equip = New<EquipLine>(std::move(pieces));
  beast.seen = New<EquipLine>(std::move(seen));
  beast.ups = New<UpgradeLine>(
      UpgradeLine::Config{.next = [this, s](int) { return std::vector{GetUpgrade(s)}; },
                          .send = [this, s](const Upgrade&, bool diamonds) { SendUpgrade(s, diamonds); },
                          .views = {page},
                          .remind = remind,
                          .raises = true});
}

// --- messages from the server ---

DestinyCC::SlotData DestinyCC::MakeSlot(const DestinyCmd::Beast& told) {
  // Starts blank, so a place that the message doesn't name ends up empty.
  SlotData data;
  data.lv = told.level;
  for (const auto& [item_id, bind, line, pos] : told.pieces)
    if (const int place = PlaceOf(line, pos)) data.equip[size_t(place)] = MakePiece(item_id, bind);
  return data;
}

void DestinyCC::OnInfo(const List<DestinyCmd::Beast>& all) {
  // The message carries no beast numbers: the position in the list is the number, with the Dragon
  // first. Entries past Max are skipped, and beasts missing from the list keep their data.
  for (int slot = 1; slot <= int(all.Count()); ++slot) {
    if (!IsSlot(slot)) continue;
    slotData_[size_t(slot)] = MakeSlot(all[slot]);
    OnChange(slot);
  }
}

void DestinyCC::OnUpgrade(const DestinyCmd::Raised& raised) {
  // A failed attempt comes without the beast's number, as Raised::Io then reads nothing further.
  // So the upgrade line of every beast is told.
  if (!raised.has_worked) {
    FloatingTopRightText(L("Destiny.UpFail"));
    for (Beast& beast : beasts_)
      if (beast.ups) beast.ups->OnChange();
    return;
  }
  const int slot = raised.beast;
  if (!IsSlot(slot)) return;
  slotData_[size_t(slot)].lv = raised.level;
  OnChange(slot);
}

void DestinyCC::OnDress(int slot, int line, int pos, int item_id, int bind) {
  const int place = PlaceOf(line, pos);
  if (!IsSlot(slot) || !place) return;
  // An item id of 0 empties the place, so this one message covers both wearing and taking off.
  slotData_[size_t(slot)].equip[size_t(place)] = MakePiece(item_id, bind);
  OnChange(slot);
}

void DestinyCC::OnCompound(bool has_worked) {
  // The effect is for success, but the lines are told after a failure too. The handler isn't given
  // the beast or line, so it goes through them all.
  if (has_worked) PlayEffectOnceNew(18);
  for (Beast& beast : beasts_)
    for (auto& compounds : beast.compounds)
      if (compounds) compounds->OnChange();
}

void DestinyCC::OnBrowse(int64_t role_id, const List<DestinyCmd::Beast>& all) {
  // Gathered apart and handed over only through Answer, which decides by role_id whether it is
  // taken. If not, the seen lines are left as they are.
  Slots slots;
  for (int slot = 1; slot <= int(all.Count()); ++slot)
    if (IsSlot(slot)) slots[size_t(slot)] = MakeSlot(all[slot]);
  if (!otherData_.Answer(role_id, std::move(slots))) return;
  for (int slot = Dragon; slot <= Max; ++slot) beasts_[size_t(slot)].seen->OnChange();
}

void DestinyCC::OnChange(int slot) {
  // A new level can change which pieces fit and which recipes are allowed, and a new piece changes
  // the recipes for its place, so all the lines of the beast are told.
  Beast& beast = beasts_[size_t(slot)];
  beast.equip->OnChange();
  beast.ups->OnChange();
  for (int line = 1; line <= kLines; ++line) beast.compounds[line]->OnChange();
  for (const char* remind : {"OpenServerGodEquip", "GodEquipCross"}) DoRemindDelayTime(remind);
}

int DestinyCC::CountPieces(int slot, int stage, int line) const {
  // Each comparison adds 0 or 1. A higher stage counts for the lower ones: stages 3, 2 and 2 give
  // three pieces for stage 2 and one for stage 3.
  int count = 0;
  for (int pos = 1; pos <= kPlaces; ++pos)
    count += EquipLine::GetStage(GetSlotData(slot).equip[size_t(PlaceOf(line, pos))]) >= stage;
  return count;
}

// --- the beasts ---

const char* DestinyCC::GetKey(int slot) {
  constexpr const char* kKeys[] = {"", "Dragon", "Tiger", "Bird", "Turtle"};
  return kKeys[slot];
}

Value DestinyCC::GetSlotCfg(int slot) {
  return ConfigManager::Instance->GetServerConfig("SubSystem/FateConfig/Fate" + std::to_string(slot))[1];
}

Value DestinyCC::GetCompoundCfg(int slot, int line) {
  return Destiny::GetRecipes(slot, line, RoleApi::GetRoleBaseProf());
}

Value DestinyCC::GetEquipRandomAttr(int slot, int attr_id) {
  for (const Value& row : Cfg("FateRandomPropCfg")["FateProps"][slot]["propList"])
    if (row["nId"].Int() == attr_id) return row;
  return {};
}

Upgrade DestinyCC::GetUpgrade(int slot) const {
  Upgrade up = Upgrade::OfLevel(GetSlotCfg(slot), GetSlotLv(slot));
  up.name = GetName(slot);
  return up;
}

std::vector<Upgrade> DestinyCC::GetCompound(int slot, int line, int pos) const {
  const RecipeChain chain{.recipes = GetCompoundCfg(slot, line)["allPos"][pos],
                          .slot = pos,
                          .worn = GetSlotData(slot).equip[size_t(PlaceOf(line, pos))],
                          .lack =
                              [this, slot](const Value& recipe) {
                                // Compares levels, not stages; reaching needLev exactly is enough.
                                // The empty text again means that nothing is lacking.
                                return GetSlotLv(slot) < recipe["needLev"].Int()
                                           ? L("Destiny.FloatRequire", {GetName(slot)})
                                           : "";
                              },
                          .has_spare = line == 2};
  std::vector<Upgrade> next = chain.GetNext();
  for (Upgrade& up : next) up.price = Cost::FirstOf(up.price);
  return next;
}

Suit DestinyCC::GetSuit(const SlotData& data, int slot, int line) {
  Suit suit{.rows = [slot, line] { return GetSlotCfg(slot)[line == 1 ? "equipSuit" : "GodEquipSuit"]; },
            .level = [&data](int place) { return EquipLine::GetStage(data.equip[size_t(place)]); },
            .name = [](int place, int) { return PlaceName(place); },
            .title =
                [slot, line](int stage) {
                  return L("Destiny.Suit", {GetName(slot), Language("Destiny")["Line"][line], stage});
                }};
  suit.counted_in_tips = Suit::Itself;
  for (int pos = 1; pos <= kPlaces; ++pos) suit.slots.push_back(PlaceOf(line, pos));
  if (line == 1)
    suit.item = [](const Value& row, int place) {
      return int(row["itemList"][RoleApi::GetRoleBaseProf()][place].Int());
    };
  // The skill number is one above the beast's: 2 for the Dragon, 5 for the Turtle.
  if (line == 2) suit.skill = [slot](const Value&, int stage) { return SuitRow::Skill::Of(slot + 1, stage); };
  return suit;
}

static int GetLvByItemType(int type) {
  const int slot = SlotOfType(type);
  return slot ? DestinyCC::Instance->GetSlotLv(slot) : 0;
}
PROVIDE(Destiny::GetSlotAddRate, DestinyCC::GetSlotAddRate);
PROVIDE(Destiny::GetCountByLevel, DestinyCC::GetCountByLevel);
PROVIDE(Destiny::GetLvByItemType, GetLvByItemType);
PROVIDE(Destiny::GetEquipRandomAttr, DestinyCC::GetEquipRandomAttr);
static const VipQuest vip_quest{VipQuest::Destiny, [](const Value& target) {
                                  const int slot = int(target[1].Int());
                                  return IsSlot(slot) ? DestinyCC::Instance->GetSlotLv(slot) : 0;
                                }};
// The variable exists to run this lambda during static initialization. The callbacks ask for
// Instance when they are called, not while they are set up.
[[maybe_unused]] static const bool tells_progress = [] {
  for (int slot = DestinyCC::Dragon; slot <= DestinyCC::Max; ++slot) {
    ShenWeiQuest(ShenWeiQuest::Dragon + slot - 1,
                 [slot](int64_t) { return DestinyCC::Instance->GetSlotLv(slot); });
    for (int line = 1; line <= DestinyCC::kLines; ++line)
      ShenWeiQuest(ShenWeiQuest::DragonPieces + (line - 1) * DestinyCC::Max + slot - 1,
                   [=](int64_t stage) { return DestinyCC::Instance->CountPieces(slot, int(stage), line); });
  }
  return true;
}();
