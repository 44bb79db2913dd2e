/*
 * Plays the server's part for ascension: it holds a role's level and piece stages in Ascended and
 * answers requests to raise, exchange and browse. Raise and RaisePiece take the price first, then
 * store and send the new number, then call TellGains. TellGains works out attributes, line levels
 * and passive skills anew from the stored numbers, so it has to run after a change to them.
 * Entering the game sends the stored state and runs the same calculation.
 */
#include "core/require.h"
#include "game/fly_up/commands.h"
#include "game/fly_up/types.h"
#include "net/role_body.h"
#include "realm/forge.h"
#include "realm/people.h"
#include "realm/skills.h"

using enum OBJ_ATTR::Key;

namespace {

using FlyUpCmd::kOfSuit, FlyUpCmd::kPlaces;
// Stages are indexed from 1 to kPlaces, and 0 means the piece has not been gained yet.
struct Ascended {
  int level = 0;
  List<int> stages = List<int>(kPlaces);
};

Value StageRow(int pos, int stage) { return Cfg("FeiShengEquipCfg")["allPos"][pos][stage]; }

void TellGains(Player& player) {
  const Ascended& mine = player.Get<Ascended>();
  const Value cfg = Cfg("FeiShengCfg"), pieces = Cfg("FeiShengEquipCfg");
  Value attrs = Value::NewTable();
  AddAttrs(attrs, cfg["defaultProp"]);
  AddAttrs(attrs, cfg["AllLevel"][mine.level]["props"]);
  for (const Value& special : cfg["specialAttr"])
    if (special["needLev"].Int() <= mine.level) AddAttrs(attrs, special["attr"]);
  for (int pos = 1; pos <= kPlaces; ++pos) AddAttrs(attrs, StageRow(pos, mine.stages[pos])["attr"]);
  // The first kOfSuit places form the attack suit and the rest the defence suit, each as good as
  // its lowest stage. With five to a suit, 3 2 4 2 5 gives attack 2, and 5 5 5 5 0 gives defence
  // 0.
  const auto half = mine.stages.begin() + kOfSuit;
  const int attack = *std::min_element(mine.stages.begin(), half),
            defence = *std::min_element(half, mine.stages.end());
  AddAttrs(attrs, pieces["attackAttr"][attack]["props"]);
  AddAttrs(attrs, pieces["defenseSuitAttr"][defence]["props"]);
  SetLineAttrs(player, "FlyUp", attrs);
  auto& levels = player.Get<AllLevels>().of_line["FlyUp"];
  levels[{}] = mine.level;
  for (int pos = 1; pos <= kPlaces; ++pos) levels[{1, pos}] = mine.stages[pos];

  std::vector<Passive>& skills = player.Get<Passives>().of_line["FlyUp"];
  // The list is rebuilt on each call, so without this the skills of earlier stages would pile up.
  skills.clear();
  if (const Value row = pieces["attackSkill"][attack])
    skills.push_back({.rate = row["rate"].Num(),
                      .criticals = row["critRate"].Num() / 100,
                      .critical_power = row["critValue"].Num() / 100,
                      .lasts = row["time"].Num(),
                      .pause = row["cd"].Num()});
  if (const Value row = pieces["defenseSkill"][defence])
    skills.push_back({.on = Passive::Struck,
                      .rate = row["rate"].Num(),
                      .percent = row["critRate"].Num() / 100,
                      .lasts = row["time"].Num(),
                      .pause = row["cd"].Num()});
}

void Raise(Player& player) {
  Ascended& mine = player.Get<Ascended>();
  const Value next = Cfg("FeiShengCfg")["AllLevel"][mine.level + 1];
  // Pay stands last, so nothing is taken when there is no next level.
  if (!next || !Pay(player, next["consume"][1])) return;
  player.Send(FlyUpCmd::kLevel, ++mine.level, true);
  TellGains(player);
}

// If the role shows its sword or robe as a look, that changes to the new stage.
void ShowStage(Player& player, int pos, int stage) {
  using FlyUpCmd::kRobe, FlyUpCmd::kSword;
  const int key = pos == kSword ? ACTOR_WEAPON_APPEARANCE : ENTITY_MODEL_ID, shown = int(player.attrs[key]);
  if ((pos != kSword && pos != kRobe) || stage <= 1) return;
  const int item = int(Cfg("FeiShengEquipCfg")["firstEquip"][pos][1].Int());
  // A look with eachClass is the first of a run, and the remainder of the shown look picks the
  // class within it: remainder 2 and first id 500 give 502.
  const auto look_of = [item, of_class = shown % kClassLooks](int at) {
    const Value look = FlyUpPiece::GetLook(item, at);
    return int(look["id"].Int()) + (look["eachClass"] ? of_class : 0);
  };
  // A look that is not the one of the previous stage was chosen otherwise and stays.
  if (shown == look_of(stage - 1)) ChooseLook(player, key, look_of(stage));
}

void RaisePiece(Player& player, int pos) {
  Ascended& mine = player.Get<Ascended>();
  const Value next = StageRow(pos, mine.stages[pos] + 1), prices = next["consume"];
  // With several prices the sex picks one, 0 the first and 1 the second; a single price serves
  // both.
  const int64_t place = prices.Count() > 1 ? int64_t(player.attrs[ACTOR_SEX]) + 1 : 1;
  if (!next || mine.level < next["needLev"].Int() || !Pay(player, prices[place])) return;
  player.Send(FlyUpCmd::kPiece, pos, ++mine.stages.At(pos));
  TellGains(player);
  ShowStage(player, pos, mine.stages[pos]);
}

void Browse(Player& player, Person& who) {
  Ascended& theirs = who.Get<Ascended>();
  // Townsmen get fixed stages here, so there is something to see when they are browsed.
  if (who.is_townsman) theirs.stages = {3, 2, 2, 2, 2, 1, 1, 0, 0, 0};
  player.Send(FlyUpCmd::kBrowsed, who.id, theirs.stages);
}

const Answers answers =
    Answers()
        .Enter([](Player& player) {
          player.Send(FlyUpCmd::kLevel, player.Get<Ascended>().level, false);
          player.Send(FlyUpCmd::kPieces, player.Get<Ascended>().stages);
          TellGains(player);
        })
        .On(FlyUpCmd::kRaise, &Raise)
        .On(FlyUpCmd::kRaisePiece, &RaisePiece)
        .On(FlyUpCmd::kExchange,
            [](Player& player, int item_id) { Exchange(player, Cfg("ExchangeFeiShengEquipCfg"), item_id); })
        .On(FlyUpCmd::kBrowse, &Browse);

}  // namespace
