/*
 * Adds up what each source of equipment gives a role, and keeps the role's attributes and power in
 * step with it. PieceLine, LevelLine and SlotLevels turn their stored levels into one attribute
 * list and pass it to SetLineAttrs, which replaces the earlier list of that name and sums all
 * lines anew. So a caller must hand over the whole list of its line, not just the change. Requests
 * of clients come in through the handlers that the Answer methods build, which check them before a
 * level is stored.
 */
#include "realm/forge.h"

#include "core/attribute_type.h"
#include "core/growth.h"
#include "core/require.h"
#include "core/slot_table.h"
#include "realm/skills.h"

namespace {

using enum OBJ_ATTR::Key;
using namespace GAME_ATTRIBUTE_TYPE;

struct Looks {
  std::map<int, int> worn, chosen;  // by attribute
};
struct Given {
  struct Line {
    Value attrs;
    // Stays true once the window has been open, so SetLineAttrs no longer asks for this line.
    bool is_open = false;
  };
  std::map<std::string, Line> lines;
  std::map<int, double> sums;  // of all lines, by attribute
  std::map<int, double> base;  // the role's attributes without them
  double told = 0;             // power in the last message
};

// The attribute of the role that an addition raises.
struct Raise {
  int type, key;
  int share = 0;  // the addition that counts in ten-thousandths of the whole
};
constexpr Raise kRaises[] = {{MAX_HP_ADD, CREATURE_MAX_HP_L, MAX_HP_POWER},
                             {PHYSICAL_ATTACK_MIN_ADD, CREATURE_PHYSICAL_ATTACK_MIN},
                             {PHYSICAL_ATTACK_MAX_ADD, CREATURE_PHYSICAL_ATTACK_MAX},
                             {MAGIC_ATTACK_MIN_ADD, CREATURE_MAGIC_ATTACK_MIN},
                             {MAGIC_ATTACK_MAX_ADD, CREATURE_MAGIC_ATTACK_MAX},
                             {WIZARD_ATTACK_MIN_ADD, CREATURE_WIZARD_ATTACK_MIN},
                             {WIZARD_ATTACK_MAX_ADD, CREATURE_WIZARD_ATTACK_MAX},
                             {PHYSICAL_DEFENCE_MIN_ADD, CREATURE_PHYSICAL_DEFENCE_MIN},
                             {PHYSICAL_DEFENCE_MAX_ADD, CREATURE_PHYSICAL_DEFENCE_MAX},
                             {MAGIC_DEFENCE_MIN_ADD, CREATURE_MAGIC_DEFENCE_MIN},
                             {MAGIC_DEFENCE_MAX_ADD, CREATURE_MAGIC_DEFENCE_MAX}};

// Attributes of cards and of reincarnation, and those that do the same in fights.
constexpr std::pair<int, int> kAlike[] = {
    {97, EXTRA_DAMAGE},  {129, EXTRA_DAMAGE},        {178, EXTRA_DAMAGE},       {179, EXTRA_DAMAGE},
    {113, DAMAGE_POWER}, {146, REDUCE_DAMAGE_POWER}, {154, REDUCE_DAMAGE_POWER}};

// A line with the name of a window gives nothing until the role can open that window.
bool IsOpen(Player& player, const std::string& line) {
  // The part before the first # is the window: for Role#RoleInfoList#GoldenEquip the module Role
  // is looked up. A name without # is taken whole, and a line without such a module counts at
  // once.
  return !HasModule("scripts/game/common/view_def/" + line.substr(0, line.find('#'))) ||
         HasOpened(player, line);
}

}  // namespace

double GetAttrSum(Player& player, int type) {
  const auto& sums = player.Get<Given>().sums;
  const auto get = [&](int of) {
    const auto found = sums.find(of);
    return found == sums.end() ? 0 : found->second;
  };
  double sum = get(type);
  // This goes one way: with sums of 10 for EXTRA_DAMAGE and 5 for 97, EXTRA_DAMAGE gives 15, but
  // 97 still gives 5.
  for (auto [other, alike] : kAlike)
    if (alike == type) sum += get(other);
  return sum;
}

bool HasLineAttrs(Player& player, const std::string& line) {
  const auto& lines = player.Get<Given>().lines;
  const auto found = lines.find(line);
  return found != lines.end() && !found->second.attrs.Empty();
}

void MarkLine(Player& player, const std::string& line, bool has) {
  // The entry of type 0 and value 0 makes the list non-empty for HasLineAttrs and raises nothing.
  // Without the comparison, each call would sum all lines again.
  if (HasLineAttrs(player, line) != has)
    SetLineAttrs(player, line, has ? Value::List({{{"type", 0}, {"value", 0}}}) : Value::NewTable());
}

void MarkGrades(Player& player, const std::string& place, int worn) {
  constexpr int kMost = 3;
  // Higher grades are cleared too: worn 2 marks grades 1 and 2 and unmarks 3, and worn 0 unmarks
  // all three.
  for (int grade = 1; grade <= kMost; ++grade) MarkLine(player, place + std::to_string(grade), worn >= grade);
}

void WearLook(Player& player, int key, int look) {
  Looks& looks = player.Get<Looks>();
  // Stored even while a chosen look hides it, so that ChooseLook can return to it.
  looks.worn[key] = look;
  if (!looks.chosen[key] && player.attrs[key] != look) player.SetAttr(key, look);
}

void ChooseLook(Player& player, int key, int look) {
  Looks& looks = player.Get<Looks>();
  // If WearLook hasn't run for this key, the current attribute is taken as the worn look. So this
  // must come before SetAttr; emplace keeps a look that is already stored.
  const int worn = looks.worn.emplace(key, int(player.attrs[key])).first->second;
  looks.chosen[key] = look;
  player.SetAttr(key, look ? look : worn);
}

void AddAttrs(Value& sum, const Value& attrs, double percent) {
  // Scaling writes to the entries, so it works on a copy and leaves the caller's list as it was.
  // Each value is rounded down by itself: 15 at 50 percent adds 7.
  for (Value attr : percent == 100 ? attrs : attrs.Copy()) {
    if (percent != 100) attr.Set("value", std::floor(attr["value"].Num() * percent / 100));
    sum.Push(attr);
  }
}

void SetLineAttrs(Player& player, const std::string& line, const Value& attrs) {
  Given& given = player.Get<Given>();
  given.lines[line].attrs = attrs;
  given.sums.clear();
  const int prof = int(player.attrs[ACTOR_PROF]) % 10;
  for (auto& [name, of] : given.lines) {
    // A closed line is asked again whenever any line is set, so it begins to count at the first
    // such call after its window has opened.
    if (!of.is_open && !(of.is_open = IsOpen(player, name))) continue;
    // An entry with a job counts only for that profession; a job of 0 or none counts for all.
    for (const Value& attr : of.attrs)
      if (!attr["job"].Int() || attr["job"].Int() == prof)
        given.sums[int(attr["type"].Int())] += attr["value"].Num();
  }
  // The copy also takes the base values, for the power below. The sums themselves must stay
  // without them, since GetAttrSum reads those for the additions.
  std::map<int, double> all = given.sums;
  for (const Raise& raise : kRaises) {
    // The base is read only once, while the attribute holds no additions yet; emplace ignores
    // later values. With a base of 100, a line that goes from 20 to 30 gives 120 and then 130.
    // Reading the base again would give 150.
    const auto base = given.base.emplace(raise.key, player.attrs[raise.key]).first;
    all[raise.type] += base->second;
    double sum = GetAttrSum(player, raise.type);
    // The share applies to base and additions together: base 1000, sum 500 and share 2000 add
    // another 1500 * 2000 / 10000 = 300, so the attribute becomes 1800.
    if (raise.share) sum += std::floor((base->second + sum) * GetAttrSum(player, raise.share) / 10000);
    if (player.attrs[raise.key] != base->second + sum) player.SetAttr(raise.key, base->second + sum);
  }
  const double most = player.attrs[CREATURE_MAX_HP_L];
  if (player.attrs[CREATURE_HP_L] > most) player.SetAttr(CREATURE_HP_L, most);  // the maximum may have fallen
  // The client counts the same power for its tips, and to choose the pieces that it wears by itself.
  double power = 0;
  for (const Value& row : Cfg("EquipValuation")[prof])
    power += all[int(row["attrId"].Int())] * row["unitVal"].Num();
  // Written without SetAttr, so that the update handler below finds the difference and sends it
  // once.
  player.attrs[ACTOR_BATTLE_POWER] = std::floor(power);
}

// Once for all changes since the last call: an entering role has many lines.
static const Answers news = Answers().Update([](Player& player, double) {
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  // An unchanged power sends nothing, as exchange returns the value told before.
  if (std::exchange(player.Get<Given>().told, power) != power) player.SetAttr(ACTOR_BATTLE_POWER, power);
});

PieceLine::Levels& PieceLine::GetLevels(Memory& role) const { return role.Get<AllLevels>().of_line[name]; }

// One empty slot keeps the whole line at stage 0, and levels 3, 1 and 2 give stage 1. Reading with
// [] also stores missing slots as level 0.
int PieceLine::GetStage(Player& player, int line) const {
  int lowest = GetLevels(player)[{line, 1}];
  for (int slot = 2; slot <= slots; ++slot) lowest = std::min(lowest, GetLevels(player)[{line, slot}]);
  return lowest;
}

void PieceLine::Set(Player& player, int line, int slot, int level) const {
  // The level must be stored first, because the attributes and stages below are worked out from
  // the stored levels of all lines.
  GetLevels(player)[{line, slot}] = level;
  Value attrs = Value::NewTable();
  for (auto [place, has] : GetLevels(player))
    AddAttrs(attrs, cfg(place.first)["AllPos"][place.second][has]["attr"]);
  for (int each = 1; each <= lines; ++each)
    AddAttrs(attrs, GetReached(cfg(each)["SuitProp"], GetStage(player, each))["props"]);
  SetLineAttrs(player, name, attrs);
  // The assignment replaces the skill of the line's former stage, so skills of several stages
  // don't pile up.
  if (skill && GetStage(player, line))
    player.Get<Passives>().of_line[name + std::to_string(line)] = {skill(line, GetStage(player, line))};
  player.Send(cmds.one, line, slot, level);
}

void PieceLine::Raise(Player& player, int line, int slot, int level) const {
  const int now = GetLevels(player)[{line, slot}];
  const Value price = cfg(line)["AllPos"][slot][level]["consume"];
  const Value spare = Value::List({{{"type", 0}, {"id", cfg(line)["firstEquip"][slot]}, {"count", 1}}});
  const bool is_spare = now && level == 1;
  // With the slot at level 3, only 4 (the next level) and 1 (a spare first piece) are accepted. A
  // level without a price is refused, and room for the spare is checked before anything is paid.
  if (!price || (!is_spare && level != now + 1) || (is_spare && !HasRoom(player, spare))) return;
  if (!Pay(player, price)) return;
  is_spare ? Give(player, spare) : Set(player, line, slot, level);
  player.Send(cmds.done);
}

void PieceLine::Wear(Player& player, int line, int slot, const Series& series) const {
  const ItemPtr item = FindItem(player, series);
  // Only the slot's own first piece fits, and only while the slot is at level 0, so a piece can't
  // be used up on a filled slot.
  if (!item || GetLevels(player)[{line, slot}] || item->item_id != cfg(line)["firstEquip"][slot].Int())
    return;
  ChangeCount(player, item, item->num - 1);
  Set(player, line, slot, 1);
}

Answers PieceLine::Answer() const {
  // The handlers hold a copy, so they don't depend on the lifetime of the object that Answer was
  // called on.
  const PieceLine self = *this;
  auto has = [self](Player& player, int line, int slot) {
    // Line and slot come from the client and count from 1; requests outside the configured ranges
    // are ignored.
    return line >= 1 && line <= self.lines && slot >= 1 && slot <= self.slots &&
           (!self.is_open || self.is_open(player, line, slot));
  };
  return Answers()
      .Enter(tell)
      .On(cmds.raise,
          [self, has](Player& player, int line, int slot, int level) {
            if (has(player, line, slot)) self.Raise(player, line, slot, level);
          })
      .On(cmds.wear, [self, has](Player& player, int line, int slot, const Series& series) {
        if (has(player, line, slot)) self.Wear(player, line, slot, series);
      });
}

// --- lines with levels only ---

LevelLine::Levels& LevelLine::GetLevels(Player& player) const {
  return player.Get<AllLevels>().of_line[name];
}

void LevelLine::Tell(Player& player) const {
  List<LevelLineCommands::Line> all;
  for (int line = 1; line <= lines; ++line) {
    // List counts from 1, so the entry pushed for a line is found again under that line's number.
    all.Push({UChar(line), {}});
    for (int slot = 1; slot <= slots; ++slot)
      all.At(line).levels.Push(UChar(GetLevels(player)[{line, slot}]));
  }
  player.Send(cmds.all, all);
}

Answers LevelLine::Answer() const {
  const LevelLine self = *this;
  return Answers()
      .Enter([self](Player& player) { self.Tell(player); })
      .On(cmds.raise, [self](Player& player, int line, int slot) {
        Levels& levels = self.GetLevels(player);
        const int next = levels[{line, slot}] + 1;
        const Value wanted = self.row(line, slot, next);
        // A nil row means that there is no next level, and nothing is paid then.
        if (!wanted || !Pay(player, wanted["consume"])) return;
        levels[{line, slot}] = next;
        Value attrs = Value::NewTable();
        // Tell has put every place into the map, so the row function is also asked for level 0 and
        // must cope with it.
        for (auto [place, level] : levels)
          AddAttrs(attrs, self.row(place.first, place.second, level)["attr"]);
        SetLineAttrs(player, self.name, attrs);
        player.Send(self.cmds.one, line, slot, next);
        if (self.done) self.done(player, line, slot);
      });
}

// --- the usual slots ---

ItemPtr WornIn(Player& player, int slot) {
  struct Place {
    int type, hand;
  };
  using enum ItemKinds::ItemType;
  constexpr Place kPlaces[] = {{itWeapon, 0},   {itDress, 0}, {itHelmet, 0}, {itNecklace, 0}, {itBracelet, 0},
                               {itBracelet, 1}, {itRing, 0},  {itRing, 1},   {itGirdle, 0},   {itShoes, 0}};
  if (slot < 0 || slot >= SlotLevels::kSlots) return nullptr;
  const auto& worn = player.Get<Worn>().items;
  // Worn items are keyed by twice the type plus the hand, which keeps the two bracelets (slots 4
  // and 5) and the two rings (6 and 7) apart.
  const auto found = worn.find(kPlaces[slot].type * 2 + kPlaces[slot].hand);
  return found == worn.end() ? nullptr : found->second;
}

int StageOf(const ItemPtr& item) { return item ? int(ItemRow(item->item_id)["stype"].Int()) : 0; }

bool SlotLevels::IsGoodEnough(Player& player, int slot) const {
  // The minimum of 1 makes an empty slot, with stage 0, fail even if the table asks for no stage.
  return StageOf(WornIn(player, slot)) >= std::max(SlotTable::Of(table).GetStage(slot), 1);
}

bool SlotLevels::Raise(Player& player, int slot) const {
  // A slot outside 0 to 9 has no equipment and fails here, before it is used as an array index.
  if (!IsGoodEnough(player, slot)) return false;
  int& level = Get(player)[size_t(slot)];
  const Value price = SlotTable::Of(table).GetPrice(slot, level + 1);
  if (!price || !Pay(player, price)) return false;
  ++level;
  TellGains(player);
  return true;
}

void SlotLevels::TellGains(Player& player) const {
  // Weak or missing equipment makes a slot count as level 0, but its stored level stays and counts
  // again once good equipment is worn.
  auto level_of = [&](int slot) { return IsGoodEnough(player, slot) ? Get(player)[size_t(slot)] : 0; };
  Value attrs = Value::NewTable();
  for (int slot = 0; slot < kSlots; ++slot) {
    AddAttrs(attrs, SlotTable::Of(table).GetLevel(slot, level_of(slot))["props"]);
    if (more) more(level_of(slot), attrs);
  }
  std::vector<Passive>& skills = player.Get<Passives>().of_line[name];
  // The skills are rebuilt from nothing, so those of a suit that has dropped to level 0 disappear.
  skills.clear();
  for (const Value& suit : Cfg(table)["suitList"]) {
    // The weakest slot decides for the suit: levels 4, 7 and 3 give the props of level 3 and three
    // times skillRate.
    int lowest = std::numeric_limits<int>::max();
    for (const Value& slot : suit["posList"]) lowest = std::min(lowest, level_of(int(slot.Int())));
    AddAttrs(attrs, suit["allLev"][lowest]["props"]);
    if (suit["does"] && lowest) skills.push_back(Passive::Of(suit["does"], suit["skillRate"].Num() * lowest));
  }
  SetLineAttrs(player, name, attrs);
}
