/*
 * Keeps the casting levels of seven parts of equipment and turns them into upgrades, suits and
 * marks on worn pieces. Messages from the server fill list_, and OnChange then writes the levels
 * into the worn pieces and updates the upgrade line of the part. Changes of equipment take the
 * same path after a short delay. A place is numbered through both groups of its part, and the
 * lookups between places, items and worn pieces all rest on that numbering.
 */
#include "game/zhu_long/zhu_long_cc.h"

#include "game/browse/api.h"
#include "game/popup/api.h"
#include "game/role/api.h"

using Kinds = ItemKinds;

namespace {

// A line of equipment: the item types of its normal pieces and of those of gods, and the page of another player's pieces.
struct Part {
  const char* key;
  int normal, god;  // 0: it has none
  const char* others;
};
// Indexed by type. Types count from 1, so the first entry is blank.
constexpr Part kParts[] = {{"", 0, 0, ""},
                           {"Seal", Kinds::itGossip, 0, "Browse#Equip"},
                           {"Wing", Kinds::itWingVice, Kinds::itWingGod, "Browse#Advance#Wing"},
                           {"Dragon", Kinds::itFateItem1, Kinds::itFateGodItem1, "Browse#Advance#Dragon"},
                           {"Tiger", Kinds::itFateItem2, Kinds::itFateGodItem2, "Browse#Advance#Tiger"},
                           {"Bird", Kinds::itFateItem3, Kinds::itFateGodItem3, "Browse#Advance#Bird"},
                           {"Turtle", Kinds::itFateItem4, Kinds::itFateGodItem4, "Browse#Advance#Turtle"},
                           {"Samsara", Kinds::itSamsara, 0, "Browse#Samsara"}};

std::string RemindOf(int type) { return std::string("ZhuLong") + kParts[type].key; }
// A part without pieces of gods has one group, so its places end at MaxCount; the others have
// twice as many.
int CountGroups(int type) { return kParts[type].god ? 2 : 1; }
// Type numbers from messages index list_ and kParts, so they are checked with this first.
bool IsType(int type) { return type >= ZhuLongCC::Seal && type <= ZhuLongCC::kTypes; }

}  // namespace

const char* ZhuLongCC::GetKey(int type) { return kParts[type].key; }

void ZhuLongCC::RegisterAllProtocols() {
  RegisterProtocol(ZhuLongCmd::kLevels.one, [this](int type, int place, int level) {
    if (!IsType(type)) return;
    list_[type].Set(place, level);
    OnChange(type);
    // Fired last, so that listeners already find the new level in the list and in the worn piece.
    Fire(EventResult, type);
  });
  RegisterProtocol(ZhuLongCmd::kLevels.all, [this](const List<LevelLineCommands::Line>& lines) {
    // All parts are cleared first, since a part that the list leaves out has no levels. For the
    // same reason OnChange runs for every part and not just for the named ones.
    for (List<int>& levels : list_) levels.Clear();
    for (const auto& [type, levels] : lines)
      if (IsType(type)) list_[type] = levels;
    for (int type = 1; type <= kTypes; ++type) OnChange(type);
  });
  RegisterProtocol(ZhuLongCmd::kOpened,
                   [](int type) { PopupApi::DelayShowSpecial("ZhuLong" + std::to_string(type)); });
}

void ZhuLongCC::Init() {
  BaseProtocol::Init();
  // Each part gets its own upgrade line, whose entries are built from the current levels when next
  // is called.
  for (int t = 1; t <= kTypes; ++t)
    ups_[t] = New<UpgradeLine>(
        UpgradeLine::Config{.count = CountGroups(t),
                            .next =
                                [this, t](int group) {
                                  std::vector<Upgrade> entries;
                                  for (int pos = 1; pos <= MaxCount; ++pos) {
                                    // Position 3 of group 2 is place 6 + 3 = 9.
                                    const Place at{t, (group - 1) * MaxCount + pos};
                                    // A place without a first level in the config can't be cast
                                    // and gets no entry.
                                    if (GetLvCfg(t, at.place, 1)) entries.push_back(GetUpgrade(at));
                                  }
                                  return entries;
                                },
                            .send = [this, t](const Upgrade& up, bool) { SendMix(t, up.row); },
                            .name = [t](int group) { return Language("ZhuLong")["Tree"][t][group].Str(); },
                            .views = {std::string("Equipment#ZhuLong#") + GetKey(t)},
                            .remind = RemindOf(t),
                            .raises = true,
                            .opens_on = {}});
  Bind(EquipLine::WORN_CHANGE, ON(MarkSoon));
  Bind(BrowseApi::EventBrowse, [this] { Mark(Seal); });  // the other pieces come later
}

// Waits, as all lines change at once at the login.
void ZhuLongCC::MarkSoon() {
  // The first call sets the flag and starts the timer; further calls within the 0.1 seconds find
  // it set and return. A dozen changes at once lead to one update.
  if (std::exchange(is_marking_, true)) return;
  AddDelayTimer(
      [this] {
        // Cleared before the work, so that a change during the update starts a new timer instead
        // of being lost.
        is_marking_ = false;
        for (int type = 1; type <= kTypes; ++type) OnChange(type);
      },
      0.1);
}

// Writes the levels into the worn pieces, where cells and tips read them.
void ZhuLongCC::Mark(int type) const {
  // Goes over one's own pieces first and then those of the player being browsed, whose levels come
  // from BrowseApi.
  for (bool other : {false, true}) {
    bool has_changed = false;
    for (int place = 1; place <= CountGroups(type) * MaxCount; ++place)
      if (const ItemPtr worn = GetWorn({type, place}, other)) {
        const int level = GetLv(type, place, other);
        // The exchange runs for every piece, as |= doesn't stop at the first true. Using || here
        // would leave the later pieces with old levels.
        has_changed |= std::exchange(worn->zhuLongLv, level) != level;
      }
    // Only a real change refreshes the page, so repeated marks cost no redraw.
    if (has_changed)
      FlushOpenByDef(other ? kParts[type].others : GetLine(type)->GetConfig().page, 0, "update");
  }
}

void ZhuLongCC::OnChange(int type) {
  // The marks come first, because the upgrades take the worn pieces as they are, with the level in
  // them.
  Mark(type);
  ups_[type]->OnChange();
}

// --- levels ---

int ZhuLongCC::GetLv(int type, int place, bool other) const {
  // A place past the end of the stored list reads as 0, which means not cast.
  return other ? BrowseApi::GetZhuLongLv(type, place) : list_[type][place];
}

// If the worn piece is too low, the target is one of the needed grade.
Upgrade ZhuLongCC::GetUpgrade(const Place& at) const {
  const ItemPtr worn = GetWorn(at);
  const int level = GetLv(at.type, at.place);
  Upgrade up = Upgrade::OfLevel(DragonCasting::GetCfg(at.type)["allPos"][at.place], level);
  up.slot = at.GetGroup();
  up.row = at.place;
  up.from = worn;
  up.name = ItemData::GetItemName(int((worn ? worn : GetExample(at))->item_id));
  up.way = at.type == Samsara ? 56 : 36;
  up.to = worn;
  // At the last level there is no next row to read. The target stays the worn piece, which is null
  // if the place is empty.
  if (up.IsTop()) return up;
  const int grade = int(GetLvCfg(at.type, at.place, level + 1)["needLev"].Int());
  const bool is_good = worn && EquipLine::GetStage(worn) >= grade;
  // The target is a copy, as the next line writes the higher level into it. A seal of grade 1 at
  // level 3 fails here when level 4 needs grade 2: the target becomes the example piece for level
  // 4, and lack names the grade.
  up.to = is_good ? std::make_shared<ItemDataWrapper>(*worn) : GetExample(at, level + 1);
  up.to->zhuLongLv = level + 1;
  // The text differs between a piece that is too low and an empty place.
  if (!is_good) up.lack = L(worn ? "ZhuLong.Tip2" : "ZhuLong.Tip4", {GlobalFunc::GetChinese(grade)});
  return up;
}

// --- pieces ---

std::optional<ZhuLongCC::Place> ZhuLongCC::GetSlotByItem(const ItemCfg& cfg) {
  // The item types of seals follow one another, so the distance from the first one gives the
  // place: the first type is place 1.
  if (Kinds::GetIsAncientSealType(cfg.type)) return Place{Seal, cfg.type - Kinds::itGossip + 1};
  for (int type = Wing; type <= kTypes; ++type) {
    if (cfg.type == kParts[type].normal) return Place{type, cfg.suitId};
    // Pieces of gods count on after the normal ones: suitId 2 becomes place 6 + 2 = 8.
    if (cfg.type == kParts[type].god) return Place{type, MaxCount + cfg.suitId};
  }
  return {};
}

ItemPtr ZhuLongCC::GetExample(const Place& at, int level) {
  // The config gives either one item or a table with an item for each base profession.
  const Value item = GetLvCfg(at.type, at.place, level)["item"];
  return ItemData::ToItem((item.IsTable() ? item[RoleData::Instance->GetRoleBaseProf()] : item).Int());
}

EquipLine* ZhuLongCC::GetLine(int type) { return EquipLine::Of(GetExample({type, 1})); }

ItemPtr ZhuLongCC::GetWorn(const Place& at, bool other) {
  const ItemPtr example = GetExample(at);
  // One's own line tells which slot the place has, and the other line is only asked what is worn
  // there. Both must exist, or there is no piece to return.
  const EquipLine *own = EquipLine::Of(example),
                  *line = other ? EquipLine::Find(kParts[at.type].others) : own;
  if (!own || !line) return nullptr;
  const std::vector<int> slots = own->GetSlots(*ItemData::GetItemConfig(example->item_id));
  // If the example fits several slots, the first one counts.
  return slots.empty() ? nullptr : line->GetWorn(slots[0]);
}

// The functions in the suit look up pieces and levels when they are called, so a suit that is kept
// still shows the current state.
Suit ZhuLongCC::GetSuit(int t, int group, bool other) const {
  Suit suit{.rows = [t, group] { return DragonCasting::GetCfg(t)[group == 1 ? "suitLists" : "godSuits"]; },
            .level =
                [this, t, other](int place) {
                  // A level counts only while a piece is worn there: a place cast to 5 but left
                  // empty gives 0.
                  return GetWorn({t, place}, other) ? GetLv(t, place, other) : 0;
                },
            .name =
                [t, other](int place, int) {
                  const ItemPtr worn = GetWorn({t, place}, other);
                  return ItemData::GetItemName(int((worn ? worn : GetExample({t, place}))->item_id));
                },
            .title = [](int stage) { return L("ZhuLong.Suit", {GlobalFunc::GetChinese(stage)}); },
            .hides_early = true};
  // The config lists which places belong to the group, and these are the ones the suit counts.
  for (const Value& place : Cfg("CastDragonCfg")["suitPos"][group]) suit.slots.push_back(int(place.Int()));
  return suit;
}
