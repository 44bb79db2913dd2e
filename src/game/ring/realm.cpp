// Rings at the local server. The flame ring throws fire at a monster that fights the role, every few seconds.
#include "core/global_func.h"
#include "core/growth.h"
#include "core/require.h"
#include "game/ring/commands.h"
#include "game/ring/types.h"
#include "realm/calendar.h"
#include "realm/forge.h"
#include "realm/skills.h"
#include "realm/world.h"

using enum OBJ_ATTR::Key;

namespace {

// The skill of a special ring at its stage.
Passive GetSkill(int ring, int stage) {
  const Value row = Rings::GetCfg(ring)["skillList"][stage],
              buff = GlobalFunc::GetBuffCfg(int(row["nBuffId"].Int()));
  enum { Cut = 1, Defence, Avoidance, Power };
  switch (ring) {
    case Cut:
    case Power:
      return {.rate = row["nRate"].Num(), .percent = row["nValueRate"].Num(), .points = row["nValue"].Num()};
    case Defence:
      return {.on = Passive::Struck,
              .rate = row["nRate"].Num(),
              .percent = 100 * buff["value"].Num(),
              .lasts = buff["interval"].Num()};
    case Avoidance:
      return {.on = Passive::Struck,
              .rate = row["nValueRate"].Num(),
              .percent = 100,
              .below = row["nDropHp"].Num()};
    // A rate of 0 keeps it from acting as a skill; TellGains applies this ring by raising the
    // attributes of the others.
    default: return {.rate = 0};  // domination
  }
}
int GetLevel(Player& player, int ring) {
  return ring ? player.Get<Rings>().levels[size_t(ring)] : int(player.attrs[ACTOR_FLAME_RING_LEVEL]);
}

// Seconds until the second ring can revive the role again.
double GetRest(Player& player) {
  const std::vector<Passive>& skills = player.Get<Passives>().of_line["Ring"];
  // Index 1 is where TellGains puts the revival, worn or not. Until TellGains has filled the list
  // there is nothing to wait for, so the rest is 0.
  return skills.size() > 1 ? std::max(skills[1].pause_left, 0.) : 0;
}

// Works out the attributes and passive skills anew from what is worn and from the levels, so it
// must run after a change of either.
void TellGains(Player& player) {
  Value attrs = Value::NewTable();
  auto add_suit = [&attrs](int type, int a, int b) {
    // A pair counts by its weaker ring: stages 3 and 5 give the bonus reached at 3.
    AddAttrs(attrs, GetReached(Rings::GetSuits(type), std::min(a, b))["props"]);
  };
  auto& worn = player.Get<Rings>().worn;
  for (const auto& [slot, item] : worn)
    if (item) AddAttrs(attrs, GetItemAttrs(ItemRow(item->item_id)));
  add_suit(1, StageOf(worn[1]), StageOf(worn[2]));
  auto stage = [&](int ring) { return GlobalFunc::GetStageStar(GetLevel(player, ring), true).stage; };
  constexpr int kDominate = Rings::kLevelled - 1;  // adds to the attributes of the others
  const auto props = [&](int ring) { return Rings::GetCfg(ring)["allLev"][GetLevel(player, ring)]["props"]; };
  // With an add rate of 10 the other levelled rings count at 110 percent. The dominating ring
  // itself stays at 100, and the normal rings and the suit bonuses are not raised.
  const double percent = 100 + Rings::GetAddRate(props(kDominate));
  for (int ring = 0; ring < Rings::kLevelled; ++ring)
    AddAttrs(attrs, props(ring), ring == kDominate ? 100 : percent);
  add_suit(2, stage(1), stage(2));
  add_suit(3, stage(3), stage(4));
  SetLineAttrs(player, "Ring", attrs);

  // The first ring stuns enemies, and the second revives the role.
  std::vector<Passive>& skills = player.Get<Passives>().of_line["Ring"];
  // Read before the list is replaced, and put back below. Otherwise changing a ring would make the
  // revival ready at once in the middle of its 120 seconds.
  const double rests = GetRest(player);
  // The revival keeps its place even without a ring, at a rate of 0, because GetRest finds it by
  // position. A revive ring of stage 3 heals 20 + 30 = 50.
  skills = {{.rate = double(Rings::kStunRate) * StageOf(worn[1]), .stuns = Rings::kStunTime},
            {.on = Passive::Falls,
             .rate = worn[2] ? 100. : 0,
             .heals = 20. + 10 * StageOf(worn[2]),
             .pause = 120,
             .pause_left = rests}};
  // Starts at 1: the flame ring is no passive skill but is run by Throw.
  for (int ring = 1; ring < Rings::kLevelled; ++ring)
    if (stage(ring)) skills.push_back(GetSkill(ring, stage(ring)));
}

RingCmd::Ring Describe(const ItemPtr& item) {
  return item ? RingCmd::Ring{Short(item->item_id), Char(item->is_bind)} : RingCmd::Ring();
}

void TellSpecials(Player& player) {
  RingCmd::Levels levels;
  for (int ring = 1; ring < Rings::kLevelled; ++ring) levels.of_ring[ring - 1] = GetLevel(player, ring);
  player.Send(RingCmd::kLevels, levels);
}

void Put(Player& player, int slot, const ItemPtr& item) {
  player.Get<Rings>().worn[slot] = item;
  player.Send(RingCmd::kOne, slot, Describe(item));
  TellGains(player);
}

void Wear(Player& player, int slot, int, const Series& series) {
  const ItemPtr item = FindItem(player, series);
  if (!item || item->type != (slot == 1 ? ItemKinds::itPalsyRing : ItemKinds::itReviveRing)) return;
  // The new ring leaves the bag before the old one goes in, so its place is free for the swap.
  TakeOut(player, item->series);
  if (const ItemPtr before = player.Get<Rings>().worn[slot]) PutIn(player, before, 1);
  Put(player, slot, item);
}

void Make(Player& player, int slot, int step, int buys) {
  if (slot < 1 || slot > Rings::kNormal) return;
  const Value cfg = Cfg("RingEquipCmb")[slot], row = cfg["allLev"][step];
  const ItemPtr worn = player.Get<Rings>().worn[slot];
  const int before = worn ? int(worn->item_id) : 0;
  // The step has to start from the ring now worn, with 0 for an empty slot, so a step sent twice
  // or out of turn is refused before anything is paid.
  if (!row || row["needTakeOnItem"].Int() != before || player.attrs[CREATURE_LEVEL] < cfg["openLev"].Num())
    return;
  if (!Pay(player, {{"id", cfg["needItemId"]}, {"count", row["needCount"]}},
           buys ? cfg["buyPrice"]["count"].Int() : 0))
    return;
  const int made = int(row["nItemId"].Int());
  // The worn ring is used up: Put overwrites it and it does not go back to the bag, unlike in
  // Wear.
  Put(player, slot, MakeItem(player, made));
  player.Send(RingCmd::kMixed, true, before, made);
}

// Checks and takes the payment, but leaves raising the level to the caller. Pay comes last, so the
// earlier refusals cost nothing; at the top level there is no next row and the answer is false.
bool Raise(Player& player, int ring) {
  if (ring < 0 || ring >= Rings::kLevelled) return false;
  if (player.Get<ServerCalendar>().merges < Rings::GetCfg(ring)["combineCount"].Int()) return false;
  const Value next = Rings::GetCfg(ring)["allLev"][GetLevel(player, ring) + 1];
  return next && Pay(player, next["consume"][1]);
}

// The flame ring hurts a monster, but never kills it.
void Throw(Player& player, double elapsed) {
  constexpr double kEach = 5, kDamage = 600;  // for each stage
  constexpr int kRange = 8;
  Rings& rings = player.Get<Rings>();
  // Keeps falling below 0 while no monster is near, so the first one in range is hit at once.
  rings.cooldown -= elapsed;
  const int level = GetLevel(player, 0);
  if (!level || rings.cooldown > 0) return;
  for (Creature& foe : player.Get<World>().creatures) {
    if (!foe.is_fighting || foe.hp <= 1 || Distance(foe.at, player.Get<Spot>().at) > kRange) continue;
    rings.cooldown = kEach;
    player.Send(RingCmd::kThrown, player.role_id, foe.id);
    // Stage 2 does 1200: a monster with 1000 left drops to 1, and is passed over for as long as it
    // stays there.
    foe.hp = std::max(foe.hp - kDamage * GlobalFunc::GetStageStar(level, true).stage, 1.0);
    return Change(player, foe, CREATURE_HP_L, foe.hp);
  }
}

// Tells the client, once the ring has revived the role, when it can do so again.
struct Revival {
  double rests = 0;
};
void TellRevival(Player& player, double) {
  const double rests = GetRest(player);
  // The rest shrinks as time passes, so a rise, such as from 0 to 120, means that the revival has
  // just been used. The client gets the moment when the wait ends rather than the seconds left.
  if (rests > std::exchange(player.Get<Revival>().rests, rests))
    player.SetAttr(ACTOR_DIERRFRESHCD, player.Get<ServerCalendar>().Now() + rests);
}
const Answers revivals = Answers().Update(&TellRevival);

const Answers answers = Answers()
                            .Enter([](Player& player) {
                              auto& worn = player.Get<Rings>().worn;
                              player.Send(RingCmd::kAll, List{Describe(worn[1]), Describe(worn[2])});
                              TellSpecials(player);
                            })
                            .On(RingCmd::kWear, &Wear)
                            .On(RingCmd::kMix, &Make)
                            .On(RingCmd::kRaiseFlame,
                                [](Player& player) {
                                  if (!Raise(player, 0)) return;
                                  player.SetAttr(ACTOR_FLAME_RING_LEVEL, GetLevel(player, 0) + 1);
                                  TellGains(player);
                                })
                            .On(RingCmd::kRaise,
                                [](Player& player, int ring) {
                                  // The flame ring is kept out, as its level is a role attribute
                                  // with a message of its own.
                                  if (ring < 1 || !Raise(player, ring)) return;
                                  ++player.Get<Rings>().levels[size_t(ring)];
                                  TellSpecials(player);
                                  TellGains(player);
                                })
                            .Update(&Throw);

}  // namespace
