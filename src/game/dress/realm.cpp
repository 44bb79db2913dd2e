// The wardrobe at the local server: items raise looks and footprints, and players nearby see the chosen look.
#include "core/list.h"
#include "core/require.h"
#include "game/dress/commands.h"
#include "game/dress/types.h"
#include "net/role_body.h"
#include "realm/forge.h"

using enum OBJ_ATTR::Key;

namespace {

// Kinds count from 1, so entry 0 is only a filler. Kind 2, for example, is shown through
// ENTITY_MODEL_ID.
constexpr int kKinds = 4, kAttrs[] = {0, ACTOR_WEAPON_APPEARANCE, ENTITY_MODEL_ID, ACTOR_WING_APPEARANCE,
                                      ACTOR_HOOP_APPEARANCE};
// Kinds up to this one have a model for each class. Show adds the offset of the class to theirs
// and to no others.
constexpr int kFashion = 2;

// An entry may exist at level 0: a look made of parts has one as soon as its first part is raised.
// So finding an id here doesn't mean that the role has the look.
struct Look {
  int level = 0;
  double left = 0;  // seconds; 0: for good
  List<int> parts = {};
};
struct Wardrobe {
  std::map<int, Look> looks[kKinds + 1];  // by kind and id
  List<int> shown;
  List<int> footprints;
  int footprint = 0;  // the chosen one; 0: none
};

int CountFootprints() { return int(Cfg("FootprintCfg")["listCount"].Int()); }
Value LooksOf(int kind) { return Cfg("FashionCfg")["fashionList"][kind]; }
// The first row whose `key` equals `id`. The empty Value returned otherwise counts as false, which
// is how FindModel detects a missing row.
Value FindRow(const Value& rows, const char* key, int id) {
  for (const Value& row : rows)
    if (row[key].Int() == id) return row;
  return {};
}

// Adds everything up from scratch and hands over the total, so whatever changes a level or removes
// a look has to call this afterwards.
void TellGains(Player& player) {
  const Wardrobe& wardrobe = player.Get<Wardrobe>();
  Value sum = Value::NewTable();
  for (int kind = 1; kind <= kKinds; ++kind)
    for (const auto& [id, look] : wardrobe.looks[kind]) {
      const Value cfg = GetDressAttrCfg(kind, id);
      AddAttrs(sum, cfg["attrs"][look.level]);
      AddAttrs(sum, cfg["suitProps"][look.level]);
      int part = 0;
      // Parts count from 1 in the order of allPos, hence the increment before the first use.
      for (const Value& gives : cfg["allPos"]) AddAttrs(sum, gives["allLev"][look.parts[++part]]["props"]);
    }
  for (int index = 1; index <= CountFootprints(); ++index) {
    const int level = wardrobe.footprints[index];
    const Value cfg = GetFootprintCfg(index);
    AddAttrs(sum, cfg["levelAttrs"][level]["attrs"]);
    // Stars add up. At level 3 the rows with needStar 1 and 2 both count, besides the attributes
    // of the level itself.
    for (const Value& star : cfg["starProps"])
      if (HasFootprintStar(star, level)) AddAttrs(sum, star["props"]);
  }
  SetLineAttrs(player, "Dress", sum);
}

// --- shown looks ---

void TellShown(Player& player) {
  DressCmd::Shown shown;
  for (int kind = 1; kind <= kKinds; ++kind) shown.of_kind[kind - 1] = player.Get<Wardrobe>().shown[kind];
  player.Send(DressCmd::kShown, shown);
}

// The model of a look; 0: the role doesn't have it.
int FindModel(Player& player, int kind, int id) {
  // The wardrobe's own looks come first. Failing that, the id may be equipment of another line,
  // which counts as owned while the role has the attributes of that line.
  const auto& looks = player.Get<Wardrobe>().looks[kind];
  if (const auto look = looks.find(id); look != looks.end() && look->second.level)
    return int(GetDressAttrCfg(kind, id)["nModleId"].Int());
  const Value other = FindRow(Cfg("CLIENT_DRESS_CFG")["dressSetting"][kind]["items"], "id", id);
  const std::string gives = other["gives"].Str();
  if (!other || !HasLineAttrs(player, gives)) return 0;
  // Each stage has its own block of kClassLooks models, so stage 3 is two blocks above nModleId.
  // Stage 0 is treated like stage 1.
  const int stage =
      other["stages"] ? player.Get<AllLevels>().of_line[gives][{1, int(other["slot"].Int())}] : 1;
  return int(other["nModleId"].Int()) + kClassLooks * (std::max(stage, 1) - 1);
}

// Id 0 hides the look. For one that the role lacks, nothing changes and the current choice is sent
// again, so that the client drops its wrong guess.
void Show(Player& player, int kind, int id) {
  int model = id ? FindModel(player, kind, id) : 0;
  if (id && !model) return TellShown(player);
  // The remainder of the present appearance is the offset of the class, and adding it keeps the
  // class. With blocks of 24, an appearance of 1203 gives 3.
  if (model && kind <= kFashion) model += int(player.attrs[kAttrs[kind]]) % kClassLooks;
  ChooseLook(player, kAttrs[kind], model);
  player.Get<Wardrobe>().shown.Set(kind, id);
  TellShown(player);
}

// --- looks ---

void TellLooks(Player& player, int kind) {
  const Wardrobe& wardrobe = player.Get<Wardrobe>();
  List<DressCmd::Look> looks;
  // The time is rounded up: 0.2 seconds left go out as 1, since 0 would mean that the look stays
  // for good.
  for (const auto& [id, look] : wardrobe.looks[kind])
    looks.Push({UChar(id), UChar(look.level), UChar(wardrobe.shown[kind] == id), UInt(std::ceil(look.left)),
                Lot<UChar>(look.parts)});
  player.Send(DressCmd::kLooks, kind, looks);
}

// Neither takes a price nor updates the attributes. LevelUp does both, which lets it give the last
// look for free.
void Raise(Player& player, int kind, const Value& row) {
  const int id = int(row["nId"].Int());
  Look& look = player.Get<Wardrobe>().looks[kind][id];
  // The time starts with the first level only, and further levels don't prolong it. The level must
  // rise before Show, as FindModel ignores looks at level 0.
  if (!look.level) look.left = row["time"].Num();
  ++look.level;
  player.Send(DressCmd::kRaised, kind, id, look.level, std::ceil(look.left));
  if (look.level == 1) Show(player, kind, id);
}

void RaisePart(Player& player, int kind, const Value& row, int part) {
  const int id = int(row["nId"].Int());
  auto& looks = player.Get<Wardrobe>().looks[kind];
  // Looks the id up without creating it, so a refused payment leaves no empty entry behind.
  // LevelUp compares the size of this map with the number of looks.
  const int level = (looks.contains(id) ? looks[id].parts[part] : 0) + 1;
  if (!Pay(player, GetDressPrice(row["allPos"][part]["allLev"][level]))) return;
  Look& look = looks[id];
  look.parts.Set(part, level);
  const int whole = GetLowestPart(kind, id, look.parts);
  // New only when the lowest part leaves 0. Parts at 1, 1, 1, 0 keep the look at 0, and raising
  // the fourth makes it 1 and shows it. Raising the first to 2 then changes nothing here.
  const bool is_new = !std::exchange(look.level, whole) && whole;
  player.Send(DressCmd::kPartRaised, kind, id, part, level);
  if (is_new) Show(player, kind, id);
  TellGains(player);
}

void LevelUp(Player& player, int kind, int id, int part) {
  // The kind comes from the client and is an index into arrays of fixed size, so it is checked
  // before anything else.
  if (kind < 1 || kind > kKinds) return;
  auto& looks = player.Get<Wardrobe>().looks[kind];
  const Value row = FindRow(LooksOf(kind), "nId", id);
  if (row["allPos"]) return RaisePart(player, kind, row, part);
  const auto owned = looks.find(id);
  if (!Pay(player, GetDressPrice(row["allLev"][owned == looks.end() ? 1 : owned->second.level + 1]))) return;
  Raise(player, kind, row);
  // One look (isSpec) is activated automatically once the role has all others.
  Value last;
  size_t others = 0;
  for (const Value& other : LooksOf(kind)) other["isSpec"] ? void(last = other) : void(++others);
  // The map already holds the look just raised. With four others, the fourth one makes the sizes
  // equal and brings the last look, without a price.
  if (last && looks.size() == others) Raise(player, kind, last);
  TellGains(player);
}

void RunOut(Player& player, double elapsed) {
  Wardrobe& wardrobe = player.Get<Wardrobe>();
  // Walks over a copy, because ended looks are erased from the real map on the way. `look`
  // therefore still has the time from before this step.
  for (int kind = 1; kind <= kKinds; ++kind)
    for (auto [id, look] : std::map(wardrobe.looks[kind])) {
      if (look.left <= 0) continue;
      wardrobe.looks[kind][id].left -= elapsed;
      // A look with exactly `elapsed` left ends as well. Kept with 0 left, it would stay for good.
      if (look.left > elapsed) continue;
      wardrobe.looks[kind].erase(id);
      if (wardrobe.shown[kind] == id) Show(player, kind, 0);
      TellGains(player);
    }
}

// --- footprints ---

constexpr int kFootprint = 1;  // kind, the first byte of all these messages

void TellFootprints(Player& player, int) {
  const Wardrobe& wardrobe = player.Get<Wardrobe>();
  List<FootprintCmd::Footprint> all;
  for (int index = 1; index <= CountFootprints(); ++index)
    all.Push({UChar(index), UChar(wardrobe.footprints[index]), UChar(wardrobe.footprint == index), UInt(0)});
  player.Send(FootprintCmd::kAll, kFootprint, all);
}

// Puts a footprint on or takes it off. Only a raised one can be put on, and only the one worn can
// be taken off, so a late request can't remove its successor.
void Leave(Player& player, int index, bool wears) {
  Wardrobe& wardrobe = player.Get<Wardrobe>();
  if (wears ? !wardrobe.footprints[index] : wardrobe.footprint != index) return;
  wardrobe.footprint = wears ? index : 0;
  player.SetAttr(ACTOR_FOOT_APPEARANCE, wardrobe.footprint);
  player.Send(FootprintCmd::kWorn, kFootprint, index, wears);
}

void RaiseFootprint(Player& player, int, int index) {
  Wardrobe& wardrobe = player.Get<Wardrobe>();
  const int level = wardrobe.footprints[index] + 1;
  if (!Pay(player, GetFootprintCfg(index)["levelAttrs"][level]["consume"][1])) return;
  wardrobe.footprints.Set(index, level);
  player.Send(FootprintCmd::kRaised, kFootprint, index, level, 0);
  // The first level is worn at once. The level has to be stored before, as Leave refuses
  // footprints at level 0.
  if (level == 1) Leave(player, index, true);
  TellGains(player);
}

// On entering, the role gets its choices and attributes, while the lists of looks and footprints
// go out only when the client asks for them.
const Answers answers = Answers()
                            .Enter([](Player& player) {
                              TellShown(player);
                              TellGains(player);
                            })
                            .On(DressCmd::kRaise, &LevelUp)
                            .On(DressCmd::kAsk,
                                [](Player& player, int kind) {
                                  if (kind >= 1 && kind <= kKinds) TellLooks(player, kind);
                                })
                            .On(DressCmd::kShow,
                                [](Player& player, int kind, int id) {
                                  if (kind >= 1 && kind <= kKinds) Show(player, kind, id);
                                })
                            .On(FootprintCmd::kRaise, &RaiseFootprint)
                            .On(FootprintCmd::kWear, [](Player& player, int, int index,
                                                        int wears) { Leave(player, index, wears); })
                            .On(FootprintCmd::kAsk, &TellFootprints)
                            .Sample("DressPartLevelup", "param", {{"type", 1}, {"place", 6}, {"part", 1}})
                            .Update(&RunOut);

}  // namespace
