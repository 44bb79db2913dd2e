/*
 * Keeps each player's four beasts on the local server and answers the client's orders about them.
 * A client that enters gets the whole state through Tell; later orders change one beast and send
 * back only that change. A new level or a change of worn pieces ends in TellGains, which counts
 * the attributes and skills of the "Destiny" line from zero, so no handler has to subtract old
 * gains. Browsing and the ShenWei quests read the same Beasts.
 */
#include "core/global_func.h"
#include "core/require.h"
#include "game/destiny/commands.h"
#include "game/destiny/types.h"
#include "game/shen_wei/api.h"
#include "realm/people.h"
#include "realm/worn_pieces.h"

namespace {

using Destiny::kBeasts;
struct Beast {
  int level = 0;
  WornLines worn;
  bool has_failed = false;
};
struct Beasts {
  std::array<Beast, kBeasts + 1> all;
  // Beasts are numbered from 1, so entry 0 stays unused. The fourth beast keeps level 0 until it
  // is raised.
  Beasts() { all[1].level = 21, all[2].level = 11, all[3].level = 1; }
};

Value FateCfg(const std::string& name) {
  return Require("scripts/config/server/config/SubSystem/FateConfig/" + name)[1];
}
Value BeastCfg(int beast) { return FateCfg("Fate" + std::to_string(beast)); }

// Usual equipment may have the mark of a beast. The level of the beast raises the attributes of the piece.
void AddMarks(Player& player, Value& attrs) {
  for (const auto& [place, item] : player.Get<Worn>().items) {
    if (!item->destiny) continue;
    for (const Value& attr : Cfg("FateRandomPropCfg")["FateProps"][item->destiny]["propList"])
      if (attr["nId"].Int() == item->destiny_att1 || attr["nId"].Int() == item->destiny_att2)
        AddAttrs(attrs, Value::List({attr}));
    // Besides its own attributes, a mark adds a share of the piece's, rounded up: at a rate of 10,
    // a value of 101 adds ceil(10.1) = 11. The shares overwrite the values, hence the copy.
    const int level = player.Get<Beasts>().all[size_t(item->destiny)].level;
    const double rate = BeastCfg(item->destiny)["allLev"][level]["addRate"].Num();
    const Value added = GetItemAttrs(ItemRow(item->item_id)).Copy();
    for (Value attr : added) attr.Set("value", Destiny::GetMarked(attr["value"].Num(), rate));
    AddAttrs(attrs, added);
  }
}

// A whole god set has a skill, by beast. Its rate depends on the set's stage.
void LearnSkills(Player& player) {
  constexpr Passive kSkills[] = {{},
                                 {.percent = 50},
                                 {.pierces = 100},
                                 {.on = Passive::Falls, .heals = 30, .pause = 60},
                                 {.on = Passive::Struck, .percent = 50}};
  std::vector<Passive>& skills = player.Get<Passives>().of_line["Destiny"];
  // Filled anew each time, so a broken set loses its skill and a kept one isn't learned twice.
  skills.clear();
  for (int b = 1; b <= kBeasts; ++b)
    if (const int stage = player.Get<Beasts>().all[size_t(b)].worn.GetStage(2)) {
      skills.push_back(kSkills[b]);
      skills.back().rate = GlobalFunc::GetSuitSkillCfgByType(b + 1)["levelList"][stage]["data"][1].Num();
    }
}

void TellGains(Player& player) {
  Value attrs = Value::NewTable();
  for (int b = 1; b <= kBeasts; ++b) {
    const Beast& beast = player.Get<Beasts>().all[size_t(b)];
    if (beast.level) AddAttrs(attrs, BeastCfg(b)["allLev"][beast.level]["props"]);
    beast.worn.AddGains(attrs, BeastCfg(b));
  }
  AddMarks(player, attrs);
  SetLineAttrs(player, "Destiny", attrs);
  LearnSkills(player);
}

List<DestinyCmd::Beast> Describe(const Beasts& beasts) {
  List<DestinyCmd::Beast> all;
  for (int b = 1; b <= kBeasts; ++b) {
    const Beast& beast = beasts.all[size_t(b)];
    // Beasts at level 0 are sent too: the list carries no beast numbers, so the order alone tells
    // them apart, and At(b) below finds the entry just pushed.
    all.Push({.level = Short(beast.level)});
    for (const auto& [place, item] : beast.worn)
      all.At(b).pieces.Push(
          {Short(item->item_id), Char(item->is_bind), Char(place.first), Char(place.second)});
  }
  return all;
}

void Tell(Player& player) {
  player.Send(DestinyCmd::kAll, Describe(player.Get<Beasts>()));
  TellGains(player);
}

// AddMarks reads the usual equipment, so the gains must be counted again when that changes.
const OnWear marks{&TellGains};

// The last star of a stage needs a second try, which costs nothing more.
void LevelUp(Player& player, int b, int diamonds) {
  if (b < 1 || b > kBeasts) return;
  Beast& beast = player.Get<Beasts>().all[size_t(b)];
  const Value cfg = BeastCfg(b), next = cfg["allLev"][beast.level + 1];
  if (!next) return;
  // From level 9, the first try finds has_failed false, sets it and returns before Pay; the second
  // finds it true, clears it and goes on to pay for level 10. At other levels the flag isn't
  // touched, since the % test comes first.
  if ((beast.level + 1) % 10 == 0 && !std::exchange(beast.has_failed, !beast.has_failed)) {
    player.Send(DestinyCmd::kRaised, DestinyCmd::Raised());
    return;
  }
  const Value price{{"type", 0}, {"id", cfg["nItemId"]}, {"count", next["needCount"]}};
  if (!Pay(player, price, diamonds ? cfg["needZs"].Int() : 0)) return;
  player.Send(DestinyCmd::kRaised, DestinyCmd::Raised{true, Char(b), Short(++beast.level)});
  TellGains(player);
}

void TellPlace(Player& player, int b, int line, int pos) {
  const ItemPtr item = player.Get<Beasts>().all[size_t(b)].worn.At({line, pos});
  player.Send(DestinyCmd::kPiece, b, line, pos, item ? int(item->item_id) : 0, item ? int(item->is_bind) : 0);
  TellGains(player);
}

void Wear(Player& player, int b, int line, const Series& series) {
  const ItemPtr item = FindItem(player, series);
  if (!item || b < 1 || b > kBeasts || line < 1 || line > WornLines::kLines ||
      item->type != ItemKinds::itFateItem1 + (line - 1) * kBeasts + b - 1)
    return;
  Beast& beast = player.Get<Beasts>().all[size_t(b)];
  const Value row = ItemRow(item->item_id);
  // A beast at level 20 is still in the second stage and refuses pieces of the third; level 21
  // takes them.
  if (row["stype"].Int() > GlobalFunc::GetStageStar(beast.level, true).stage) return;
  const int pos = int(row["suitId"].Int());
  beast.worn.Wear(player, {line, pos}, item);
  TellPlace(player, b, line, pos);
}

void TakeOff(Player& player, int b, int line, int pos) {
  if (b < 1 || b > kBeasts) return;
  if (player.Get<Beasts>().all[size_t(b)].worn.TakeOff(player, {line, pos})) TellPlace(player, b, line, pos);
}

void Compound(Player& player, int b, int line, int pos, int stage) {
  if (b < 1 || b > kBeasts || line < 1 || line > WornLines::kLines) return;
  const int prof = int(player.attrs[OBJ_ATTR::ACTOR_PROF]) % 10;
  const Value chains = Destiny::GetRecipes(b, line, prof)["allPos"];
  Beast& beast = player.Get<Beasts>().all[size_t(b)];
  for (const Value& recipe : chains[pos]) {
    if (ItemRow(int(recipe["nItemId"].Int()))["stype"].Int() != stage) continue;
    // The level is tested first, so Make doesn't run for a beast that is too low. Success or not,
    // the client gets kMixed for a recipe of the wanted stage.
    const bool can = beast.level >= recipe["needLev"].Int() && beast.worn.Make(player, line, pos, recipe);
    if (can && recipe["needTakeOnItem"].Int()) TellPlace(player, b, line, pos);
    player.Send(DestinyCmd::kMixed, can, 0, 0);
  }
}

void Browse(Player& player, Person& who) {
  Beasts& beasts = who.Get<Beasts>();
  // The first look at a townsman without pieces gives his first beast the result of the first
  // recipe at each of four places. They stay with him, so later looks find them.
  if (who.is_townsman && beasts.all[1].worn.empty())
    for (int pos = 1; pos <= 4; ++pos)
      beasts.all[1].worn[{1, pos}] =
          MakeItem(player, int(FateCfg("FateCombin/FateEquip1")[1]["allPos"][pos][1]["nItemId"].Int()));
  player.Send(DestinyCmd::kBrowsed, who.id, Describe(beasts));
}

const Answers answers = Answers()
                            .Enter(&Tell)
                            .On(DestinyCmd::kRaise, &LevelUp)
                            .On(DestinyCmd::kWear, &Wear)
                            .On(DestinyCmd::kTakeOff, &TakeOff)
                            .On(DestinyCmd::kMix, &Compound)
                            .On(DestinyCmd::kBrowse, &Browse)
                            .Sample("DestinyEquip", "param", {{"slot", 1}, {"page", "Destiny#Dragon"}})
                            .Sample("DestinySuit", "param", {{"page", "Destiny#Dragon"}});

[[maybe_unused]] const bool tells_progress = [] {
  for (int beast = 1; beast <= kBeasts; ++beast) {
    ShenWeiMeasure(ShenWeiQuest::Dragon + beast - 1, [beast](Player& player, int64_t) {
      return player.Get<Beasts>().all[size_t(beast)].level;
    });
    for (int line = 1; line <= WornLines::kLines; ++line)
      ShenWeiMeasure(ShenWeiQuest::DragonPieces + (line - 1) * kBeasts + beast - 1,
                     [=](Player& player, int64_t stage) {
                       return player.Get<Beasts>().all[size_t(beast)].worn.Count(line, stage);
                     });
  }
  return true;
}();

}  // namespace
