// Worn god grains at the local server, and making new ones.
#include "game/god_grain/realm.h"

#include "core/common_const.h"
#include "core/game_math.h"
#include "core/require.h"
#include "game/god_grain/commands.h"
#include "game/god_grain/types.h"
#include "realm/worn_pieces.h"

namespace {

using namespace Grains;

struct Inlaid {
  WornPieces<std::pair<int, int>> grains;  // by layer and place
  bool has_begun = false;                  // the role has got its first essence
};

// The item types of the layers follow one another, so itGodGrain1 gives layer 1 and the type after
// it layer 2.
int LayerOf(const ItemPtr& grain) { return grain->type - ItemKinds::itGodGrain1 + 1; }
int PlaceOf(const ItemPtr& grain) { return int(ItemRow(grain->item_id)["suitId"].Int()); }
int GradeOf(const ItemPtr& grain) { return int(ItemRow(grain->item_id)["stype"].Int()); }
// Each layer has its own config table. Past the last level the row is nil, which Raise uses as its
// upper end.
Value LevelOf(const ItemPtr& grain, int level) {
  return Require("scripts/config/server/config/SubSystem/ShenWen/ShenWenUpCfg" +
                 std::to_string(LayerOf(grain)))[1][PlaceOf(grain)][level];
}

// The range test comes first because the layer may come straight from a client's message. The rest
// depends on the stars worn in other layers.
bool IsOpen(Player& player, int layer) {
  return layer >= 1 && layer <= kLayers &&
         !FindMissingGrainStars(layer, [&](int other) { return CountStars(player, other); });
}

// Sums the attributes of all worn grains anew and sets them under one name. It must run after each
// change to a worn grain; Tell and TellOne see to that.
void TellGains(Player& player) {
  const Value cfg = Cfg("ShenWenConfig");
  Value attrs = Value::NewTable();
  for (const auto& [place, grain] : player.Get<Inlaid>().grains) {
    const int layer = place.first;
    AddAttrs(attrs, GetItemAttrs(ItemRow(grain->item_id)));
    AddAttrs(attrs, LevelOf(grain, grain->fuseLv)["props"]);
    for (const auto& star : grain->attr) {
      const Value kind = cfg["zhiZunAttrPool"][star.index];
      // The value of a star attribute depends on its kind, the layer and the star level together.
      AddAttrs(attrs, Value::List({{{"type", kind["type"]}, {"value", kind["values"][layer][star.star]}}}));
    }
  }
  for (int layer = 1; layer <= kLayers; ++layer) {
    const auto count = [&](int64_t grade) {
      return std::ranges::count_if(player.Get<Inlaid>().grains, [&](const auto& worn) {
        // Better grades count too: grades 2, 3 and 3 give 3 for grade 2 and 2 for grade 3.
        return worn.first.first == layer && GradeOf(worn.second) >= grade;
      });
    };
    // Rows of a suit don't add up: each satisfied row replaces the one before, so the last one
    // that fits counts. The rows must therefore stand from weakest to strongest.
    Value of_grade, of_stars;
    for (const Value& row : cfg["suitAttrs"][layer])
      if (count(row["quality"].Int()) >= row["needNum"].Int()) of_grade = row["props"];
    AddAttrs(attrs, of_grade);
    for (const Value& row : cfg["starSuitAttrs"][layer])
      if (row["starNum"].Int() <= CountStars(player, layer)) of_stars = row["props"];
    AddAttrs(attrs, of_stars);
  }
  SetLineAttrs(player, "GodGrain", attrs);
}

GodGrainCmd::Grain Describe(const ItemPtr& grain) {
  return {UChar(PlaceOf(grain)), UInt(grain->item_id), UChar(grain->fuseLv), Lot<AttrRow>(grain->attr)};
}

void Tell(Player& player) {
  constexpr int kEssence = 3000;
  // exchange sets the flag while reading it, so the first essence is given once and not at each
  // entry.
  if (!std::exchange(player.Get<Inlaid>().has_begun, true))
    Give(player, {{"type", tagAwardType::qatGodGrain}, {"id", 0}, {"count", kEssence}});
  List<GodGrainCmd::Layer> layers;
  // Every layer gets an entry, even an empty one, in order of its number, so the loop below can
  // find it by that number.
  for (int layer = 1; layer <= kLayers; ++layer) layers.Push({UChar(layer), {}});
  for (const auto& [place, grain] : player.Get<Inlaid>().grains)
    layers.At(place.first).grains.Push(Describe(grain));
  player.Send(GodGrainCmd::kAll, layers);
  TellGains(player);
}

void TellOne(Player& player, const ItemPtr& grain) {
  player.Send(GodGrainCmd::kOne, LayerOf(grain), Describe(grain));
  TellGains(player);
}

void Wear(Player& player, int layer, const Series& series) {
  const ItemPtr grain = FindItem(player, series);
  // The layer in the message must match the grain's own, and the layer must be open.
  if (!grain || !ItemKinds::GetIsGodGrain(grain->type) || LayerOf(grain) != layer || !IsOpen(player, layer))
    return;
  // The place comes from the grain's item row, so a client can't choose it.
  player.Get<Inlaid>().grains.Wear(player, {layer, PlaceOf(grain)}, grain);
  TellOne(player, grain);
}

void Raise(Player& player, int layer, int place) {
  const ItemPtr grain = player.Get<Inlaid>().grains.At({layer, place});
  // The highest level depends on the grade of the grain.
  if (!grain || grain->fuseLv >= Cfg("ShenWenConfig")["shenWenLvLimit"][GradeOf(grain)].Int()) return;
  const Value next = LevelOf(grain, grain->fuseLv + 1);
  // Payment is the last test, so a refused raise costs nothing.
  if (!next || !Pay(player, next["consume"])) return;
  grain->fuseLv = grain->fuseLv + 1;
  TellOne(player, grain);
}

// The grain in the bag loses the attribute.
void Exchange(Player& player, int layer, int place, int goes, const Series& series, int comes) {
  const ItemPtr grain = player.Get<Inlaid>().grains.At({layer, place}), donor = FindItem(player, series);
  // The same type means the same layer, so the star attribute keeps its meaning when it moves.
  if (!grain || !donor || donor->type != grain->type) return;
  auto find = [](const ItemPtr& of, int index) {
    return std::ranges::find(of->attr, index, &ItemDataWrapper::Star::index);
  };
  const auto mine = find(grain, goes), other = find(donor, comes);
  if (mine == grain->attr.end() || other == donor->attr.end()) return;
  // The new attribute must be allowed at this place and must not double another on the grain. If
  // goes equals comes, the swap only changes the star level, so that double is fine.
  if (HasGrainLimit(comes, place) || (goes != comes && find(grain, comes) != grain->attr.end())) return;
  Value price;
  for (const Value& row : Cfg("ShenWenConfig")["attrExchange"])
    if (row["quality"].Int() == GradeOf(grain)) price = row["consume"];
  // A grade without a price row can't exchange at all.
  if (!price || !Pay(player, price)) return;
  *mine = *other;
  // The attribute was copied above, because erase makes other invalid. The donor is out of the bag
  // while it changes and goes back with what is left.
  TakeOut(player, donor->series);
  donor->attr.erase(other);
  PutIn(player, donor, 1);
  TellOne(player, grain);
}

void Mix(Player& player, int layer, int count, bool lucky) {
  const Value recipes = Cfg("ShenWenConfig")["compositeCfg"];
  // Room is required for the full count beforehand, though fewer may be made if the materials run
  // out.
  if (!IsOpen(player, layer) || count < 1 || !HasRoom(player, {{"count", count}})) return;
  int made = 0;
  // Each grain is paid for by itself, so the loop stops at the first one that can't be paid and
  // keeps those made before.
  while (made < count && Pay(player, recipes["layerCon"][layer])) {
    // The lucky price is also taken per grain. If it can't be paid, the grain is still made,
    // without the better grade.
    PutIn(player, Make(player, layer, lucky && Pay(player, recipes["consumeLucky"])));
    ++made;
  }
  if (made) player.Send(GodGrainCmd::kMixed);
}

const Answers answers = Answers()
                            .Enter(&Tell)
                            .On(GodGrainCmd::kWear, &Wear)
                            .On(GodGrainCmd::kRaise, &Raise)
                            .On(GodGrainCmd::kExchange, &Exchange)
                            .On(GodGrainCmd::kMix, &Mix)
                            .Sample("GodGrainChoose", "param", {{"slot", 1}, {"page", "GodGrain#Common"}})
                            .Sample("GodGrainSuit", "param", {{"page", "GodGrain#Common"}, {"type", 1}})
                            .Sample("GodGrainStarSuit", "param", {{"type", 1}});

}  // namespace

ItemPtr Grains::Make(Player& player, int layer, bool lucky) {
  constexpr int kFirst = 6301;  // ids are by layer, grade and place
  // Each step up has a chance of 40 in 100, so 60% stay at grade 1 and 24% stop at grade 2, if
  // there are more grades above. Luck adds one grade after the roll, up to the highest.
  int grade = 1;
  while (grade < kGrades && GameMath::Rand(1, 100) <= 40) ++grade;
  if (lucky) grade = std::min(grade + 1, kGrades);
  const int place = GameMath::Rand(0, kPlaces - 1);
  // Counts through places, then grades, then layers. With 5 grades and 6 places, layer 2, grade 1,
  // place 3 would give 6301 + 5 * 6 + 3 = 6334.
  return MakeOf(player, kFirst + ((layer - 1) * kGrades + grade - 1) * kPlaces + place);
}

ItemPtr Grains::MakeOf(Player& player, int item_id) {
  constexpr int kMostStars = 10;
  const ItemPtr grain = MakeItem(player, item_id);
  const int kinds = int(Cfg("ShenWenConfig")["zhiZunAttrPool"].Count());
  // Gives 0 to 3 attributes. The index moves on by one and wraps round, so they differ as long as
  // there are at least 3 kinds: from 7 of 8 come 7, 8 and 1.
  for (int more = GameMath::Rand(0, 3), index = GameMath::Rand(1, kinds); more > 0; --more) {
    // The second roll limits the stars by grade: grade 2 gets at most 4. Taking the lower of two
    // rolls also makes high stars rarer.
    const int star = std::min(GameMath::Rand(1, kMostStars), GameMath::Rand(1, 2 * GradeOf(grain)));
    grain->attr.push_back({.layer = LayerOf(grain), .index = index, .star = star});
    index = index % kinds + 1;
  }
  return grain;
}

int Grains::CountStars(Player& player, int layer) {
  int sum = 0;
  // Layer 0 counts the stars of all layers.
  for (const auto& [place, grain] : player.Get<Inlaid>().grains)
    if (!layer || place.first == layer)
      for (const auto& star : grain->attr) sum += star.star;
  return sum;
}
