/*
 * Answers the book requests on the realm's side and keeps each player's worn books. Entering sends
 * the whole list, while a change to one place goes through TellOne, which reports that place and
 * then works out attributes and skills again from all worn books. The books must therefore be
 * changed before TellOne is called. Mix checks a request against the recipe table and takes
 * payment before it makes anything.
 */
#include "core/require.h"
#include "game/esoterica/commands.h"
#include "realm/skills.h"
#include "realm/worn_pieces.h"

namespace {

using EsotericaCmd::kPlaces;
// Keyed by place. A place without a book has no entry, so look with contains or At before reading
// one.
struct Books {
  WornPieces<int> worn;
};

// A null book becomes id 0, which the client stores as an empty place.
EsotericaCmd::Book Describe(int pos, const ItemPtr& book) {
  return {UChar(pos), UShort(book ? int(book->item_id) : 0), UChar(book && book->is_bind)};
}

// Each worn book has a skill, by its place. Better books use it more often.
void LearnSkills(Player& player) {
  constexpr double kRate = 5;  // percent, for each grade
  // Indexed by place from 1, so entry 0 is only a filler.
  constexpr Passive kSkills[kPlaces + 1] = {{},
                                            {.percent = 50},
                                            {.on = Passive::Struck, .percent = 50},
                                            {.percent = 20, .lasts = 5, .pause = 15},
                                            {.on = Passive::Struck, .heals = 5, .pause = 10, .below = 50},
                                            {.pierces = 100},
                                            {.on = Passive::Struck, .percent = 20, .lasts = 5, .pause = 15}};
  std::vector<Passive>& skills = player.Get<Passives>().of_line["Esoterica"];
  // The list is built anew each time, which also drops the skill of a book that was taken off.
  skills.clear();
  for (const auto& [pos, book] : player.Get<Books>().worn) {
    skills.push_back(kSkills[pos]);
    // The rate grows with the grade: a book of stage 3 gets 5 * 3 = 15 percent.
    skills.back().rate = kRate * double(StageOf(book));
  }
}

void TellOne(Player& player, int pos) {
  const auto& worn = player.Get<Books>().worn;
  player.Send(EsotericaCmd::kOne, Describe(pos, worn.At(pos)));
  // Summed afresh over all worn books, so a removed or replaced one needs no subtraction.
  Value attrs = Value::NewTable();
  for (const auto& [place, item] : worn) AddAttrs(attrs, GetItemAttrs(ItemRow(int(item->item_id))));
  SetLineAttrs(player, "Esoterica", attrs);
  LearnSkills(player);
}

void Tell(Player& player) {
  List<EsotericaCmd::Book> all;
  for (const auto& [pos, book] : player.Get<Books>().worn) all.Push(Describe(pos, book));
  player.Send(EsotericaCmd::kAll, all);
}

void Wear(Player& player, const Series& series) {
  const ItemPtr item = FindItem(player, series);
  if (!item || !ItemKinds::GetIsEsoterica(item->type)) return;
  // The place comes from the book's config, as the request names only a series. An unknown series
  // or another kind of item has already been ignored without an answer.
  const int pos = int(ItemRow(int(item->item_id))["suitId"].Int());
  player.Get<Books>().worn.Wear(player, pos, item);
  TellOne(player, pos);
}

// The books must match the recipe. A zero series is the worn book.
void Mix(Player& player, int level, int pos, const List<Series>& books) {
  const int count = int(books.Count());
  const Value recipe = Cfg("SecretSkillCombin")["allLevel"][level]["allPos"][pos];
  const int64_t book = recipe["needItemId"].Int();
  auto& worn = player.Get<Books>().worn;
  const auto uses_worn = std::ranges::count(books, Series());
  // The order matters: Pay comes last, so nothing is taken unless the other checks have passed,
  // and contains guards the reading of worn[pos]. A recipe for 3 books that uses the worn one pays
  // 2 from the bag, by item id.
  if (!recipe || count != recipe["needCount"].Int() || uses_worn > 1 ||
      (uses_worn && (!worn.contains(pos) || worn[pos]->item_id != book)) ||
      !Pay(player, {{"type", 0}, {"id", book}, {"count", count - uses_worn}}))
    return player.Send(EsotericaCmd::kMixed, false);
  const int made = int(recipe["nItemId"].Int());
  // With the worn book among the material, the new one takes its place directly and TellOne
  // reports it. Otherwise it goes to the bag.
  if (uses_worn) {
    worn[pos] = MakeItem(player, made);
    TellOne(player, pos);
  } else {
    Give(player, {{"type", 0}, {"id", made}, {"count", 1}});
  }
  player.Send(EsotericaCmd::kMixed, true);
}

const Answers answers =
    Answers()
        .Enter(&Tell)
        .On(EsotericaCmd::kWear, &Wear)
        .On(EsotericaCmd::kTakeOff,
            [](Player& player, int pos) {
              // When TakeOff fails, the place is unchanged and nothing is sent.
              if (player.Get<Books>().worn.TakeOff(player, pos)) TellOne(player, pos);
            })
        .On(EsotericaCmd::kMix, &Mix)
        .Sample("EsotericaChoose", "param", {{"slot", 1}, {"page", "Skill#Esoterica#DouJi"}});

}  // namespace
