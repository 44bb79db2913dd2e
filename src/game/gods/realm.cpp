/*
 * Keeps the talents and the rank of a player in the realm and answers the client's requests about
 * them. Two `Answers` tables lead entry, polling and messages to the functions, while `news` adds
 * kills and furnace stars to the progress in `Ascent`. The two parts meet in AddPoints: a new rank
 * and a slain boss both give talent points. Points, levels and progress live in `Talents` and
 * `Ascent`, but the rank and the last medal claimed are attributes of the player.
 */
#include "core/require.h"
#include "game/gods/commands.h"
#include "realm/forge.h"
#include "realm/world.h"

using enum OBJ_ATTR::Key;

namespace {

// --- talents ---

using TalentCmd::kTalents;
// Slots count from 1, so `levels[slot]` needs no offset, while `kAttrs` counts from 0 and is read
// with `slot - 1`.
struct Talents {
  int points = 5;
  List<int> levels = List<int>(kTalents);
};

// Sends the new total, not the gain, so the client can overwrite its own count.
void AddPoints(Player& player, int more) {
  player.Send(TalentCmd::kPoints, player.Get<Talents>().points += more);
}

Value TalentRow(int slot, int level) { return Cfg("TalentConfig")["TalentList"][slot]["allLev"][level]; }
double GetGain(const Value& row) { return row["props"][1]["value"].Num(); }

// Sets each attribute from the row of its level instead of adding to it, so this can run on entry,
// on request and after a reset without counting a gain twice.
void TellTalents(Player& player) {
  const Talents& talents = player.Get<Talents>();
  for (int slot = 1; slot <= kTalents; ++slot)
    player.SetAttr(TalentCmd::kAttrs[slot - 1], GetGain(TalentRow(slot, talents.levels[slot])));
  player.Send(TalentCmd::kAll, talents.points, talents.levels.First(kTalents));
}

void RaiseTalent(Player& player, int slot) {
  Talents& talents = player.Get<Talents>();
  // This one row holds both the price and the gain of the next level. Above the last level there
  // is no row, and the request ends without an answer.
  const Value next = TalentRow(slot, talents.levels[slot] + 1);
  if (!next || talents.points < next["needValue"].Int()) return;
  talents.points -= int(next["needValue"].Int());
  player.SetAttr(TalentCmd::kAttrs[slot - 1], GetGain(next));
  player.Send(TalentCmd::kRaised, talents.points, slot, ++talents.levels.At(slot));
}

// The points spent are not stored but added up again from the rows of all levels reached: if the
// first two levels of a slot cost 3 together, a slot at level 2 gives back 3.
void ResetTalents(Player& player) {
  Talents& talents = player.Get<Talents>();
  int spent = 0;
  for (int slot = 1; slot <= kTalents; ++slot)
    for (int level = 1; level <= talents.levels[slot]; ++level)
      spent += int(TalentRow(slot, level)["needValue"].Int());
  // `spent` is tested first, so a player without raised talents isn't charged. If Pay fails,
  // levels and points stay as they are.
  if (!spent || !Pay(player, {{"type", tagAwardType::qatBindZS}, {"count", Cfg("TalentConfig")["needZx"]}}))
    return;
  talents.levels = List<int>(kTalents);
  talents.points += spent;
  TellTalents(player);
}

const Answers talents = Answers()
                            .Enter(&TellTalents)
                            .On(TalentCmd::kRaise, &RaiseTalent)
                            .On(TalentCmd::kReset, &ResetTalents)
                            .On(TalentCmd::kAsk, &TellTalents);

// --- the rank ---

struct Ascent {
  int kills = 0;              // for the next rank
  std::vector<int> bosses;    // their levels
  std::vector<int64_t> told;  // progress of its quests, as last sent
  int furnace = 0;            // stars
};

// Empty at the top rank, which callers have to expect.
Value NextRank(Player& player) {
  return Cfg("ApotheosisCfg")["allLev"][int(player.attrs[ACTOR_FENGSHEN_LEVEL]) + 1];
}

int64_t Measure(Player& player, const Value& quest) {
  // The values are the quest ids of the config, so their order matters.
  enum { Level = 1, Kills, Bosses, StrengthenedSlots, Power, Wings, Furnace, Office, Strengthening };
  const auto& strengths = player.Get<Worn>().strengths;
  const auto least = int(quest["nParam"].Int());
  switch (quest["id"].Int()) {
    case Level: return int64_t(player.attrs[CREATURE_LEVEL]);
    case Kills: return player.Get<Ascent>().kills;
    case Bosses:
      // Levels are compared only here because the threshold belongs to the quest: with a threshold
      // of 80, bosses of 75, 80 and 100 count as 2.
      return std::ranges::count_if(player.Get<Ascent>().bosses,
                                   [least](int level) { return level >= least; });
    case StrengthenedSlots:
      return std::count_if(strengths.begin(), strengths.end(), [least](int level) { return level >= least; });
    case Power: return int64_t(player.attrs[ACTOR_BATTLE_POWER]);
    case Wings: return int64_t(player.attrs[ACTOR_SWING_LEVEL]);
    case Furnace: return player.Get<Ascent>().furnace;
    // The office is in the bits above the lower 16: 100 << 16 gives 100.
    case Office: return int64_t(player.attrs[ACTOR_WARPATH_ID]) >> 16;
    case Strengthening: return strengths.Count() ? *std::max_element(strengths.begin(), strengths.end()) : 0;
    default: return 0;
  }
}

// An empty row has no quests to fail, so the last line is what refuses the top rank.
bool HasFinished(Player& player) {
  const Value next = NextRank(player);
  for (const Value& quest : next["questList"])
    if (Measure(player, quest) < quest["value"].Int()) return false;
  return bool(next);
}

// Polls the progress, as most of it is made in other features. At the top rank, which has no quests, all are sent as unfinished: the
// client keeps the state of those that a message omits.
void TellQuests(Player& player, double) {
  constexpr int kQuests = 4;
  std::vector<int64_t> done;
  List<FengShenCmd::Quest> quests;
  const Value list = NextRank(player)["questList"];
  for (int index = 1; index <= kQuests; ++index) {
    // Progress is capped, so 7 kills for a goal of 5 are sent as 5 and finished. A missing quest
    // has goal 0, and `goal &&` keeps it unfinished.
    const int64_t goal = list[index]["value"].Int(), progress = std::min(Measure(player, list[index]), goal);
    done.push_back(progress);
    quests.Push({UChar(index), UChar(goal && progress == goal), Int(progress)});
  }
  // Stores the new progress and compares the old, so polling sends only changes. An empty `told`
  // differs from any four entries and forces a message.
  if (std::exchange(player.Get<Ascent>().told, done) != done) player.Send(FengShenCmd::kQuests, quests);
}

void TellGains(Player& player) {
  SetLineAttrs(player, "FengShen",
               Cfg("ApotheosisCfg")["allLev"][int(player.attrs[ACTOR_FENGSHEN_LEVEL])]["props"]);
}

void Ascend(Player& player) {
  const Value next = NextRank(player);
  // Pay comes last, as it must not take coins for a rank whose quests are unfinished.
  if (!HasFinished(player) ||
      !Pay(player, {{"type", tagAwardType::qatBindCoin}, {"count", next["consume"][1]["count"]}}))
    return player.Send(FengShenCmd::kAscended, false, 0);
  // Kills and bosses start again for each rank, but furnace stars are a running total and are
  // kept. `told` is emptied too, so TellQuests below sends.
  player.Get<Ascent>() = {.furnace = player.Get<Ascent>().furnace};
  AddPoints(player, int(next["addTalent"].Int()));
  // Must precede TellQuests and TellGains, which both read the rank from this attribute.
  player.SetAttr(ACTOR_FENGSHEN_LEVEL, player.attrs[ACTOR_FENGSHEN_LEVEL] + 1);
  TellQuests(player, 0);
  player.Send(FengShenCmd::kAscended, true, 0);
  TellGains(player);
}

// One medal for each rank; only the latest can be claimed.
void GiveMedal(Player& player) {
  const double rank = player.attrs[ACTOR_FENGSHEN_LEVEL];
  const Value medal{{"id", Cfg("ApotheosisCfg")["allLev"][int(rank)]["nAwardItemId"]}, {"count", 1}};
  // With a medal for rank 2 and a rank of 4, one claim gives the medal of 4 and ends that of 3.
  // Room is checked before the claim is noted, so a full bag doesn't use it up.
  if (player.attrs[ACTOR_FENGSHEN_MEDAL] >= rank || !HasRoom(player, medal)) return;
  player.SetAttr(ACTOR_FENGSHEN_MEDAL, rank);
  Give(player, medal);
}

const Answers ranks = Answers()
                          .Enter([](Player& player) {
                            // Forgets what was sent before, so that the progress is sent on entry
                            // even if unchanged.
                            player.Get<Ascent>().told.clear();
                            TellQuests(player, 0);
                            TellGains(player);
                          })
                          .Update(&TellQuests)
                          .On(FengShenCmd::kAscend, &Ascend)
                          .On(FengShenCmd::kClaimMedal, &GiveMedal);

const WorldEvents news = WorldEvents()
                             .Killed([](Player& player, Kill& kill) {
                               ++player.Get<Ascent>().kills;
                               if (!kill.is_boss) return;
                               player.Get<Ascent>().bosses.push_back(kill.level);
                               AddPoints(player, 1);
                             })
                             .Did([](Player& player, const std::string& deed, int, int total) {
                               // `total` replaces the old value; adding it would count earlier
                               // stars again.
                               if (deed == "furnace") player.Get<Ascent>().furnace = total;
                             });

}  // namespace
