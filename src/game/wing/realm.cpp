// Wings at the local server. Other players see their stage.
#include "core/global_func.h"
#include "core/require.h"
#include "game/method/types.h"
#include "game/shen_wei/api.h"
#include "game/wing/commands.h"
#include "game/wing/types.h"
#include "realm/people.h"
#include "realm/skills.h"
#include "realm/world.h"
#include "realm/worn_pieces.h"

using enum OBJ_ATTR::Key;

namespace {

struct Wings {
  WornLines worn;
};

// Only the last digit counts: 13 gives 3.
int GetProf(Player& player) { return int(player.attrs[ACTOR_PROF]) % 10; }
int GetStage(double level) { return GlobalFunc::GetStageStar(int(level), true).stage; }

// Adds up the percentages of both kinds of use and turns the sum into a fraction.
double GetBonus(Player& player) {  // 0.1 is 10%
  double percent = 0;
  for (int kind : {WingUses::Break, WingUses::Promote})
    percent += WingUses::GetBonus(kind, player.Get<WingUses>().times[kind], GetProf(player));
  return percent / 100;
}

// Works out all that wings give and hands it over as one set. The bonus and the method rate
// multiply each other and apply to the level's values only; worn pieces are added afterwards
// without them. A value of 101 with a bonus of 0.25 and a rate of 0.5 becomes 101 * 1.25 * 1.5 =
// 189.375, rounded down to 189.
void TellGains(Player& player) {
  Value attrs = Value::NewTable();
  for (const Value& attr :
       WingTables::GetLevel(GetProf(player), int(player.attrs[ACTOR_SWING_LEVEL]))["attr"]) {
    // A copy, so that the raised value doesn't end up in the shared config.
    Value more = attr.Copy();
    more.Set("value", std::floor(attr["value"].Num() * (1 + GetBonus(player)) *
                                 (1 + GetMethodRate(player, Method::Wing))));
    attrs.Push(more);
  }
  const WornLines& worn = player.Get<Wings>().worn;
  worn.AddGains(attrs, Cfg("SwingLevelConfig"));
  SetLineAttrs(player, "Wing", attrs);

  constexpr double kAll = 100;
  std::vector<Passive>& skills = player.Get<Passives>().of_line["Wing"];
  skills.clear();
  if (const Value dodges = GlobalFunc::GetSuitSkillCfgByType(1)["levelList"][worn.GetStage(2)])
    skills.push_back({.on = Passive::Struck, .rate = dodges["data"][1].Num(), .percent = kAll});
}

List<WingCmd::Piece> Describe(const Wings& wings) {
  List<WingCmd::Piece> pieces;
  // The key is line, then place, while the message wants the place first.
  for (const auto& [place, item] : wings.worn)
    pieces.Push({Char(place.second), Int(item->item_id), Char(place.first)});
  return pieces;
}

void Tell(Player& player) {
  player.Send(WingCmd::kAll, Describe(player.Get<Wings>()));
  TellGains(player);
}

// Pays the price of the next level; without a price there is no such level. The new level must be
// set before TellGains, which reads it from the attributes.
void LevelUp(Player& player, int, int diamonds) {
  const double level = player.attrs[ACTOR_SWING_LEVEL] + 1;
  const Value price = WingTables::GetPrice(GetProf(player), int(level));
  if (!price || !Pay(player, price, diamonds ? Cfg("SwingLevelConfig")["money"]["price"].Int() : 0)) return;
  player.SetAttr(ACTOR_SWING_LEVEL, level);
  WearLook(player, ACTOR_WING_APPEARANCE, GetStage(level));
  TellGains(player);
  WorldEvents::TellDid(player, "wing", 0, int(level));
}

void TellPlace(Player& player, int line, int pos) {
  const ItemPtr item = player.Get<Wings>().worn.At({line, pos});
  player.Send(WingCmd::kPiece, item ? int(item->item_id) : 0, pos, line);
  TellGains(player);
}

void Wear(Player& player, const Series& series, int line) {
  const ItemPtr item = FindItem(player, series);
  if (!item || line < 1 || line > WornLines::kLines || item->type != ItemKinds::itWingVice + line - 1) return;
  const Value row = ItemRow(item->item_id);
  if (row["stype"].Int() > GetStage(player.attrs[ACTOR_SWING_LEVEL])) return;
  // The place comes from the item's own row, so the client can't choose it.
  const int pos = int(row["suitId"].Int());
  player.Get<Wings>().worn.Wear(player, {line, pos}, item);
  TellPlace(player, line, pos);
}

void TakeOff(Player& player, int pos, int line) {
  // The message names the place first, the reverse of the key. Nothing is told if the place was
  // empty.
  if (player.Get<Wings>().worn.TakeOff(player, {line, pos})) TellPlace(player, line, pos);
}

void Compound(Player& player, int line, int pos, int number) {
  const Value recipe = WingTables::GetRecipes(GetProf(player), line)["allPos"][pos][number];
  if (!recipe) return;
  // Below the needed level Make isn't reached, so the attempt uses nothing up.
  const bool can = player.attrs[ACTOR_SWING_LEVEL] >= recipe["wingLv"].Num() &&
                   player.Get<Wings>().worn.Make(player, line, pos, recipe);
  if (can && recipe["needTakeOnItem"].Int()) TellPlace(player, line, pos);
  // Sent for failures too. Only an unknown recipe gets no answer.
  player.Send(WingCmd::kMixed, can, 0, 0);
}

void Browse(Player& player, Person& who) {
  Wings& wings = who.Get<Wings>();
  if (who.is_townsman && wings.worn.empty())
    for (int pos = 1; pos <= 4; ++pos)
      wings.worn[{1, pos}] =
          MakeItem(player, int(WingTables::GetRecipes(1, 1)["allPos"][pos][1]["nItemId"].Int()));
  player.Send(WingCmd::kBrowsed, who.id, Describe(wings));
}

const Answers answers = Answers()
                            .Enter(&Tell)
                            .On(WingCmd::kRaise, &LevelUp)
                            .On(WingCmd::kWear, &Wear)
                            .On(WingCmd::kTakeOff, &TakeOff)
                            .On(WingCmd::kMix, &Compound)
                            .On(WingCmd::kBrowse, &Browse)
                            .Sample("WingSoulStone", "param", {{"slot", 1}, {"page", "Wing#Nature"}});

const ShenWeiMeasure pieces{ShenWeiQuest::WingPieces, [](Player& player, int64_t stage) {
                              return player.Get<Wings>().worn.Count(1, stage);
                            }};

}  // namespace

// Lets code outside the unnamed namespace have the gains worked out again, for instance after a
// change of the method rate that goes into them.
void TellWingGains(Player& player) { TellGains(player); }
