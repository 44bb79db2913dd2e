/*
 * Keeps what each person wears of holy equipment and answers the client's requests about it.
 * Wearing, taking off and raising change HolyPieces and then go through TellMine, which sends the
 * pieces anew and rebuilds grades, levels, attributes and skills from them. Browsing sends another
 * person's pieces through the same Tell. Attributes are summed afresh into one table each time, so
 * a change needs no undoing of old gains.
 */
#include <random>

#include "core/require.h"
#include "game/holy_equip/commands.h"
#include "game/shen_wei/api.h"
#include "realm/forge.h"
#include "realm/item_made.h"
#include "realm/people.h"
#include "realm/worn_pieces.h"

namespace {

using namespace HolyEquipCmd;
struct HolyPieces {
  WornPieces<std::pair<int, int>> worn;  // by line and place
};

// Gives 0 for a type outside the four lines, which Wear refuses.
int LineOf(int type) {
  return ItemKinds::GetIsHolyEquip(type)    ? 1
         : ItemKinds::GetIsHolyTiger(type)  ? 2
         : ItemKinds::GetIsHolyBird(type)   ? 3
         : ItemKinds::GetIsHolyTurtle(type) ? 4
                                            : 0;
}

void Tell(Player& player, int64_t role_id, const HolyPieces& pieces) {
  Pieces all;
  for (const auto& [place, worn] : pieces.worn)
    if (worn)
      all.at[place.first][place.second] = {worn->item_id, Lot<UChar>(worn->holyTigerAttr),
                                           UChar(worn->fuseLv)};
  player.Send(kAll, role_id, all);
}

// Pieces of the third line have levels, and make pairs.
void AddBirds(Player& player, Value& attrs) {
  const WornPieces<std::pair<int, int>>& worn = player.Get<HolyPieces>().worn;
  const Value cfg = Cfg("RosefinchHolyCfg");
  // 99 stands above the real grades, so the first place read replaces it. Empty places are read
  // too, and StageOf must therefore accept a missing piece.
  int lowest = 99, stages = 0;
  for (int pos = 1; pos <= kPlaces; ++pos) {
    const ItemPtr piece = worn.At({Bird, pos});
    const int stage = StageOf(piece);
    if (piece) AddAttrs(attrs, cfg["allLev"][piece->fuseLv]["attrs"]);
    lowest = std::min(lowest, stage);
    stages += stage;
  }
  // A pair gains by the lower of its two pieces: grades 3 and 1 read the row of grade 1.
  for (const Value& pair : cfg["SuitAttr"]) {
    int common = 99;
    for (const Value& pos : pair["pos"]) common = std::min(common, StageOf(worn.At({Bird, int(pos.Int())})));
    AddAttrs(attrs, pair["stage"][common]["props"]);
  }
  player.Get<AllLevels>().of_line["HolyBird"][{}] = stages;
  std::vector<Passive>& skills = player.Get<Passives>().of_line["HolyBird"];
  // This runs again after each change, and without clearing the skill would pile up.
  skills.clear();
  if (lowest) skills.push_back(Passive::Of(cfg["skill"]["does"], cfg["skill"]["rates"][lowest].Num()));
}

void TellMine(Player& player) {
  const HolyPieces& mine = player.Get<HolyPieces>();
  Tell(player, player.role_id, mine);
  // Line and place make one key: the first place of the third line is HolyEquip31.
  for (int line : {Dragon, Bird, Turtle})  // pieces of the tiger can be melted
    for (int pos = 1; pos <= kPlaces; ++pos)
      MarkGrades(player, "HolyEquip" + std::to_string(10 * line + pos), StageOf(mine.worn.At({line, pos})));
  Value attrs = Value::NewTable();
  // A reference into the player's levels, written when the loop below comes to the first line.
  int& suit = player.Get<AllLevels>().of_line["HolyEquip"][{}];
  for (int line = 1; line <= kLines; ++line) {
    // Seven pieces give no set gains. Eight, of which seven have grade 3 and one grade 1, give
    // those of grade 1. The starting 99 is not looked up, as an empty line fails the count.
    int count = 0, lowest = 99;
    for (const auto& [place, item] : mine.worn) {
      if (place.first != line) continue;
      const Value row = ItemRow(int(item->item_id));
      AddAttrs(attrs, GetItemAttrs(row));
      for (int id : item->holyTigerAttr)
        AddAttrs(attrs, Value::List({Cfg("HolyEquipCfg")["tiger"]["attrs"][id]}));
      lowest = std::min(lowest, int(row["stype"].Int()));
      ++count;
    }
    if (count == kPlaces) AddAttrs(attrs, Cfg("HolyEquipCfg")["suits"][line][lowest]["props"]);
    if (line == 1) suit = count == kPlaces ? lowest : 0;
  }
  // Must come before SetLineAttrs, which takes pieces, sets and levels together in one table.
  AddBirds(player, attrs);
  SetLineAttrs(player, "HolyEquip", attrs);
}

// Higher pieces of the tiger get some random attributes of their own.
void Roll(const ItemPtr& item) {
  const Value cfg = Cfg("HolyEquipCfg")["tiger"];
  if (StageOf(item) < cfg["minStage"].Int()) return;
  // The seed is the item's own number, so the same piece always rolls the same attributes. The
  // generator's first output is a mere multiple of the seed and is dropped.
  std::minstd_rand random(uint32_t(item->series.Number()) + 1);
  random();
  const size_t count = 1 + random() % kMostLearnt;
  // Adds only what is lacking up to count. Numbers start at 1, as the rows of the config do, and
  // the same one can come twice.
  while (item->holyTigerAttr.size() < count)
    item->holyTigerAttr.push_back(int(random() % cfg["attrs"].Count()) + 1);
}
const ItemMade tigers{ItemKinds::GetIsHolyTiger, &Roll};

// The line asked for must match the item's type, and the place comes from the item itself, not
// from the client.
void Wear(Player& player, int line, const Series& series) {
  const ItemPtr item = FindItem(player, series);
  if (!item || !line || LineOf(item->type) != line) return;
  const int pos = PlaceOf(int(item->type), int(ItemRow(int(item->item_id))["suitId"].Int()));
  player.Get<HolyPieces>().worn.Wear(player, {line, pos}, item);
  TellMine(player);
}

void Raise(Player& player, int pos) {
  const ItemPtr piece = player.Get<HolyPieces>().worn.At({Bird, pos});
  if (!piece) return;
  // The row of the next level holds its price, and a missing row means the top. Pay comes last, so
  // nothing is spent when another check fails.
  const Value next = Cfg("RosefinchHolyCfg")["allLev"][piece->fuseLv + 1];
  if (!next || !Pay(player, next["consume"])) return;
  piece->fuseLv = piece->fuseLv + 1;
  TellMine(player);
}

void Browse(Player& player, const Owner& owner) {
  Person* who = People::Find(player, int64_t(owner.role_id));
  if (!who) return;
  HolyPieces& pieces = who->Get<HolyPieces>();
  // A townsman without pieces is dressed once, and keeps them since pieces is a reference. Odd
  // places get an id eight higher than even ones: place 1 gives first + 8, place 2 gives first +
  // 1.
  if (who->is_townsman && pieces.worn.empty())
    for (int line = 1; line <= kLines; ++line)
      for (int pos = 1; pos <= kPlaces - (line == 1 ? 2 : 0); ++pos)  // the first line lacks two pieces
        pieces.worn[{line, pos}] =
            MakeItem(player, int(Cfg("HolyEquipCfg")["first"][line].Int()) + kPlaces * (pos % 2) + pos - 1);
  Tell(player, who->id, pieces);
}

const Answers answers =
    Answers()
        .Enter(&TellMine)
        .On(kWear, &Wear)
        .On(kTakeOff,
            [](Player& player, int line, int pos) {
              // Nothing is sent when the place was empty.
              if (player.Get<HolyPieces>().worn.TakeOff(player, {line, pos})) TellMine(player);
            })
        .On(kRaiseBird, &Raise)
        .On(kBrowse, &Browse)
        .Sample("HolyBirdChoose", "param", {{"slot", 1}, {"page", "Role#HoleEquip#Dragon"}});

// Adds the grades of the worn pieces over the four lines; levels do not count.
const ShenWeiMeasure stars{ShenWeiQuest::HolyStars, [](Player& player, int64_t) {
                             int64_t sum = 0;
                             for (const auto& [place, piece] : player.Get<HolyPieces>().worn)
                               sum += StageOf(piece);
                             return sum;
                           }};

}  // namespace
