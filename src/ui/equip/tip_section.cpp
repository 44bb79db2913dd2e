/*
 * Holds what features have registered for the tips of items, and puts a tip together from it.
 * Constructors such as TipSection and TipAct only add to static lists; the Get and Run functions
 * later pick the entries that fit the item. A TipItem answers questions about the item in its
 * context, such as its slot, job and power, and a TipText adds the parts that sections write one
 * after the other. Where one answer is wanted, the first entry that fits wins, so the order of
 * registration matters if kinds overlap.
 */
#include "ui/equip/tip_section.h"

#include <map>

#include "core/color_def.h"
#include "core/language.h"
#include "core/require.h"
#include "game/bag/api.h"
#include "game/browse/api.h"
#include "game/exchange/api.h"
#include "game/role/api.h"
#include "ui/equip/equip_line.h"
#include "ui/view_manager.h"

namespace {

// Registered by features before main starts, in any order. Sections and buttons are sorted by their places.
template <class T>
using ByPlace = std::multimap<int, T>;
template <class T>
using ByKind = std::vector<std::pair<ItemKinds::Set, T>>;
// One list for each list type, made at its first use, so it exists however early a static
// constructor asks for it. Entries are told apart only by their type: two features with the same
// Call signature would share a list, so TipBase, TipDesc, TipUse and TipLook need different ones.
template <class List>
List& Said() {
  static List list;
  return list;
}
using Sections = ByPlace<std::pair<ItemKinds::Set, TipSection::Write>>;
using Acts = ByPlace<TipAct::Config>;
using BySetting = std::vector<std::pair<const char*, TipDesc::Call>>;

// The pointer is into the list, so it holds only while nothing more is registered.
template <class T>
const T* Find(const ItemPtr& item) {
  const int type = ItemApi::GetItemConfig(item->item_id)->type;
  for (const auto& [kinds, said] : Said<ByKind<T>>())
    if (kinds(type)) return &said;
  return nullptr;
}

}  // namespace

TipItem::TipItem(const ItemPtr& shown, EquipTip::FromView opened_from, const Value& parameters)
    : item(shown), cfg(ItemApi::GetItemConfig(shown->item_id)), from(opened_from), param(parameters) {}

bool TipItem::IsOther() const {
  using namespace EquipTip;
  return from == FROM_BROWSE_ROLE || from == FROM_BROWSE_BEAUTY || from == FROM_BROWSE_MONSTER;
}

EquipLine* TipItem::GetLine() const {
  // For another player's piece the page in the parameter goes first; if it names no line, the
  // item's own line is used.
  EquipLine* worn_in = IsOther() ? EquipLine::Find(param["page"].Str()) : nullptr;
  return worn_in ? worn_in : EquipLine::Of(item);
}

std::optional<int> TipItem::GetSlot() const {
  if (from == EquipTip::FROM_BROWSE_MONSTER) return {};
  // A slot given by the caller wins over the search below, and is the only way to get one for
  // another player's piece.
  if (const Value slot = param["slot"]) return int(slot.Int());
  const EquipLine* line = IsOther() ? nullptr : EquipLine::Of(item);
  if (!line) return {};
  for (int slot : line->GetSlots(*cfg)) {
    const ItemPtr worn = line->GetWorn(slot);
    // Messages of some lines don't tell the series of worn pieces.
    if (worn && (worn == item || (item->series && worn->series == item->series))) return slot;
  }
  return {};
}

int TipItem::GetJob() const {
  // The item's own job limit comes first, then the caller's `job`. If that gives 0, the job of the
  // browsed player is used; monsters keep 0.
  const int job = cfg->GetLimit(ItemKinds::ucJob).value_or(int(param["job"].Int()));
  const bool is_player = IsOther() && from != EquipTip::FROM_BROWSE_MONSTER;
  return !job && is_player ? int(BrowseApi::GetAttr(OBJ_ATTR::ACTOR_PROF)) : job;
}

int64_t TipItem::GetPower() const {
  const auto attrs = TipBase::Get(*this);
  const EquipLine* line = GetLine();
  // The brackets matter: the bonus of the line is added to either score.
  return (attrs ? CommonDataManagerApi::GetAttrSetScore(*attrs, GetJob())
                : ItemApi::GetItemScoreByData(item, false, GetJob())) +
         (line ? line->GetBonus(item) : 0);
}

// --- texts ---

TipText::Part& TipText::Last(Part::Kind kind) {
  // Parts of the same kind that follow each other grow together, so two calls of Attrs fill one
  // table unless something else is written between them. The reference is into parts_ and is lost
  // when another part is added.
  if (parts_.empty() || parts_.back().kind != kind) parts_.push_back({kind, {}, {}, {}});
  return parts_.back();
}

TipText& TipText::Line(const std::string& line) {
  std::string& text = Last(Part::Words).text;
  text += (text.empty() ? "" : "\n") + line;
  return *this;
}

TipText& TipText::Title(const std::string& title, const std::string& more) {
  parts_.push_back({Part::Heading, title, more, {}});
  return *this;
}

TipText& TipText::Attrs(const Value& attrs, std::string_view color) {
  for (const Value& row : RoleApi::FormatAttrOfJob(attrs, GetJob())) {
    // A colour from the caller replaces both colours of a row; without it each row's own is used,
    // and the usual one if it has none.
    auto choose = [&](const char* own, std::string_view usual) {
      return color.empty() ? row[own].Str(usual) : std::string(color);
    };
    Last(Part::Table)
        .attrs.push_back({.name = row["type_str"].Str(),
                          .value = row["value_str"].Str(),
                          .name_color = choose("type_color", COLORSTR::TU1),
                          .value_color = choose("value_color", COLORSTR::WHITE_1)});
  }
  return *this;
}

TipText& TipText::PetAttrs(const Value& attrs) {
  const Value rows = RoleApi::FormatAttrOfJob(attrs, GetJob());
  // Without rows Attrs adds no table, and Last would then append an empty one.
  if (rows.Empty()) return *this;
  auto& table = Attrs(attrs).Last(Part::Table).attrs;
  // The table may have rows from earlier calls, and only the new ones at its end are renamed: with
  // 2 old and 3 new rows it starts at 2.
  size_t at = table.size() - size_t(rows.Count());
  for (const Value& row : rows) {
    TipText::Attr& attr = table[at++];
    if (row["type"] == 5) attr.name = L("Pet.HpName");
    if (row["type"] == 11) attr.name = L("Pet.AttackName");
  }
  return *this;
}

TipText& TipText::Compare(const Value& attrs, const Value& worn, std::string_view color) {
  const Value now = RoleApi::FormatAttrOfJob(worn, GetJob()),
              shown = RoleApi::FormatAttrOfJob(attrs, GetJob());
  // Both portions of an attribute count, so the arrow is right even if only `value_r` differs.
  auto sum = [](const Value& row) { return row["value"].Num() + row["value_r"].Num(); };
  auto find = [](const Value& rows, const Value& row) {
    for (const Value& other : rows)
      if (other["type"] == row["type"]) return other;
    return Value();
  };
  Attrs(attrs, color);
  if (shown.Empty() && now.Empty()) return *this;
  auto& table = Last(Part::Table).attrs;
  // As in PetAttrs, skips the rows that were in the table before. Attributes are matched by type,
  // not by position: 120 against a worn 100 gives a gain of 1, and one that the worn piece lacks
  // is compared with 0.
  size_t at = table.size() - size_t(shown.Count());
  for (const Value& row : shown) {
    const Value other = find(now, row);
    const double gain = sum(row) - (other ? sum(other) : 0);
    table[at].worn = other ? other["value_str"].Str() : "0";
    table[at++].gain = gain > 0 ? 1 : gain < 0 ? -1 : 0;
  }
  // Attributes that would be lost get a row too: if only the worn piece has one of 50, the row
  // shows 0 against 50 with a gain of -1.
  for (const Value& row : now)
    if (!find(shown, row))
      table.push_back({.name = row["type_str"].Str(),
                       .value = "0",
                       .name_color = std::string(color.empty() ? COLORSTR::TU1 : color),
                       .value_color = std::string(COLORSTR::WHITE_1),
                       .worn = row["value_str"].Str(),
                       .gain = -1});
  return *this;
}

TipText& TipText::More(const std::string& words) {
  // If the last part isn't a table, the size of 0 minus 1 wraps to the largest number, which the
  // check of the row below rejects.
  return parts_.empty() ? *this : More(parts_.back().attrs.size() - 1, words);
}

TipText& TipText::More(size_t row, const std::string& words) {
  if (!parts_.empty() && row < parts_.back().attrs.size()) parts_.back().attrs[row].more += words;
  return *this;
}

std::string TipText::GetText() const {
  std::string text;
  auto add = [&](const std::string& line) { text += (text.empty() ? "" : "\n") + line; };
  // Keeps only words and values: colours of the rows, worn values and gains are left out, so a
  // caller that wants them must use GetParts.
  for (const Part& part : parts_) {
    if (part.kind != Part::Table) add(part.text + part.more);
    for (const Attr& attr : part.attrs) add(attr.name + "：" + attr.value + attr.more);
  }
  return text;
}

TipText& TipText::Holes(const std::vector<Hole>& holes) {
  std::string row;
  // `is_open` matters only for empty holes; a filled one shows its item in any case.
  for (const Hole& hole : holes) {
    row += hole.item_id
               ? "{image;" + ResPath::GetItem(ItemApi::GetItemConfig(hole.item_id)->icon) + ";44,40;0.6}"
               : "{image;" + ResPath::GetCommon1(hole.is_open ? "ty_btn_jia" : "ty_djk_suo") + ";44,40}";
    if (hole.stage) row += WordColor(COLORSTR::GOLD, std::to_string(hole.stage));
  }
  return Line(row);
}

TipText& TipText::Skill(const SuitRow::Skill& skill, bool works) {
  const std::string level = skill.level ? " Lv." + std::to_string(skill.level) : "";
  return Line("{image;" + skill.icon + ";48,48;0.7" + (works ? "}" : ";grey}") +
              WordColor(works ? COLORSTR::GOLD : COLORSTR::GRAY2, skill.name + level))
      .Line(works || skill.desc.find('{') != std::string::npos ? skill.desc
                                                               : WordColor(COLORSTR::GRAY2, skill.desc));
}

TipText& TipText::Draw(const SuitRow& suit, bool greys) {
  // Lengths are estimated from bytes, rounded up to whole characters. A longest name of 12 bytes
  // is 4 characters; with one for the space between names, 20 / 5 gives 4 names in a line. Names
  // of 20 characters or more would give 0, so at least 1 is kept.
  constexpr size_t kChinese = 3, kLine = 20;  // bytes of a character, and characters of a line
  size_t longest = 1;
  for (const SuitRow::Member& member : suit.members)
    longest = std::max(longest, (member.name.size() + 2) / kChinese);
  Title(suit.title, suit.GetCount()).Line(suit.GetMembers(int(std::max<size_t>(kLine / (longest + 1), 1))));
  Attrs(suit.attrs, suit.IsDone() || !greys ? std::string_view() : COLORSTR::GRAY2);
  return suit.skill ? Skill(suit.skill, suit.IsDone()) : *this;
}

TipSection::TipSection(int place, ItemKinds::Set kinds, Write write) {
  // Sections with the same place stay in the order of registration, which isn't fixed between
  // source files; give them different places if their order matters.
  Said<Sections>().emplace(place, std::pair(kinds, std::move(write)));
}

static TipText Write(const TipItem& item, bool head) {
  TipText tip(item);
  for (const auto& [place, section] : Said<Sections>())
    if ((place < 0) == head && section.first(item.cfg->type)) section.second(tip);
  return tip;
}
// The colons are needed: inside the class, Write is the type of the callback, not the function
// above.
std::string TipSection::GetHead(const TipItem& item) { return ::Write(item, true).GetText(); }
TipText TipSection::Get(const TipItem& item) { return ::Write(item, false); }

TipBase::TipBase(ItemKinds::Set kinds, Call call) {
  Said<ByKind<Call>>().emplace_back(kinds, std::move(call));
}
std::optional<Value> TipBase::Get(const TipItem& item) {
  // A registered call wins over the line's attributes. Its result counts even if it is nil, so
  // GetPower then doesn't fall back to the item's configuration.
  if (const Call* attrs = Find<Call>(item.item)) return (*attrs)(item);
  const EquipLine* line = item.GetLine();
  return line && line->GetConfig().attrs ? std::optional(line->GetConfig().attrs(item.item)) : std::nullopt;
}

TipDesc::TipDesc(ItemKinds::Set kinds, Call call) {
  Said<ByKind<Call>>().emplace_back(kinds, std::move(call));
}
TipDesc::TipDesc(const char* setting, Call call) { Said<BySetting>().emplace_back(setting, std::move(call)); }
std::string TipDesc::Get(const TipItem& item) {
  // From the narrowest to the widest: a text for one item, then one for its kind, then the
  // configured description. The setting is looked up here because registration only stores its
  // name.
  for (const auto& [setting, words] : Said<BySetting>())
    if (Cfg("CLIENT_GAME_GLOBAL_CFG")[setting] == item.cfg->id) return words(item);
  if (const Call* words = Find<Call>(item.item)) return (*words)(item);
  return item.cfg->descType ? "" : ItemApi::GetItemDesc(item.cfg->id);
}

// --- buttons ---

TipAct::TipAct(Config config) {
  const int place = config.place;
  Said<Acts>().emplace(place, std::move(config));
}

std::vector<TipAct::Button> TipAct::Get(const TipItem& item) {
  std::vector<Button> buttons;
  if (ExchangeApi::IsOffered(item.item->series)) return buttons;  // it mustn't change during a trade
  for (const auto& [place, act] : Said<Acts>()) {
    if (act.from != item.from || (act.kinds && !(*act.kinds)(item.cfg->type))) continue;
    if (act.shows && !act.shows(item)) continue;
    constexpr int kTakesAway = 40;
    // The button gets copies of the item and the callback, so it can run after this TipItem is
    // gone. Glowing is judged for each button by itself: place 5 glows unless it waits, place 40
    // doesn't.
    buttons.push_back({L(act.name), [item, run = act.run] { run(item); }, act.reminds && act.reminds(item),
                       place < kTakesAway && !(act.waits && act.waits(item)), act.stays});
  }
  return buttons;
}

TipUse::TipUse(ItemKinds::Set kinds, Call call) { Said<ByKind<Call>>().emplace_back(kinds, std::move(call)); }
TipUse::Call TipUse::OpensWindow(const char* window, Call call) {
  // Copies the pointer to the window's name, not its text, so pass a literal or something that
  // lives as long.
  return [=](const ItemPtr& item) {
    ViewManager::CanOpen(window) ? call(item) : void(ViewManager::Instance->OpenViewByDef(window));
  };
}
bool TipUse::Run(const ItemPtr& item) {
  const Call* use = Find<Call>(item);
  if (use) (*use)(item);
  // Tells only that a call was found and run, not that it succeeded.
  return use;
}

TipLook::TipLook(ItemKinds::Set kinds, Call call) {
  Said<ByKind<Call>>().emplace_back(kinds, std::move(call));
}
ResPath::Anim TipLook::Get(const TipItem& item) {
  const Call* look = Find<Call>(item.item);
  return look ? (*look)(item) : ResPath::Anim();
}
