// At the local server: packs of diamonds with the bonus of the first purchase, and the bosses that lead to
// the trial of nobility.
#include "core/list.h"
#include "core/require.h"
#include "game/nobility/api.h"
#include "game/privilege/api.h"
#include "game/privilege/commands.h"
#include "net/misc_commands.h"
#include "realm/bag.h"
#include "realm/charge.h"
#include "realm/world.h"

namespace {

// --- packs of diamonds ---

struct Bought {
  bool other_prices = false;  // iOS clients have their own packs
  List<int> tiers[2];         // bought packs of the usual table, and of theirs

  Value GetTable() const { return Cfg(other_prices ? "IosPayMoneyLevel" : "PayMoneyLevelCfg"); }
};

void TellTiers(Player& player) {
  const Bought& bought = player.Get<Bought>();
  // Cut to the number of rows in the table in use, so that entry and row go by the same index.
  player.Send(PrivilegeCmd::kCharged,
              bought.tiers[bought.other_prices].First(int(bought.GetTable().Count())));
}

void TakePrices(Player& player, int type) {
  constexpr int kOther = 2;  // CHARGE_SHOW_TYPE
  const bool other = type == kOther;
  // The exchange stores the new choice and returns the old one. The marks are sent again if the
  // table changed, since they then belong to other packs.
  if (std::exchange(player.Get<Bought>().other_prices, other) != other) TellTiers(player);
}

void GiveBonus(Player& player, int money, int type) {
  Bought& bought = player.Get<Bought>();
  int index = 0;
  for (const Value& row : bought.GetTable()) {
    // The index counts skipped rows too, because the marks are kept by row number. With a type
    // other than 0 no row matches and nothing is given. Otherwise the first row with this price
    // decides.
    if (++index; type || row["nRmb"].Int() != money) continue;
    const int64_t diamonds = row["nZuanShi"].Int();
    List<int>& tiers = bought.tiers[bought.other_prices];
    // The bonus is a percentage of the pack's diamonds, 100 if the row names none: a pack of 300
    // gives 300 more, or 150 at a rate of 50. A pack bought before, or one without a bonus, gives
    // its awards instead, if it has them. The mark is set afterwards, as this check reads it.
    if (!tiers[index] && (row["bDouble"] || row["bFirstRate"]))
      Give(player, {{"type", tagAwardType::qatZS}, {"count", diamonds * row["bFirstRate"].Int(100) / 100}});
    else if (row["awards"])
      Give(player, row["awards"]);
    tiers.Set(index, 1);
    return TellTiers(player);
  }
}

const Answers prices = Answers().Enter(&TellTiers).Paid(&GiveBonus).On(MiscCmd::kPrices, &TakePrices);

// --- bosses: any of them counts ---

struct Steps {
  int killed = 0, taken = 0;
  double rest = 0;  // seconds until the next boss counts; after the last step, those left of the trial
};

void TellSteps(Player& player) {
  const Steps& steps = player.Get<Steps>();
  // Rounded up, so the client doesn't reach zero before the server does.
  player.Send(PrivilegeCmd::kQuest, steps.killed, steps.taken, int(std::ceil(steps.rest)));
}

void TellTrial(Player& player) {
  const Steps& steps = player.Get<Steps>();
  // Until the last step is taken, `rest` is the wait for a boss and says nothing of a trial. A
  // trial that has run out is told as 0, never as a negative time.
  if (steps.taken == PrivilegeQuest::Finish) TellNobilityTrial(player, std::max(steps.rest, 0.));
}

void TakeStep(Player& player, int step) {
  constexpr double kRest = 30;
  constexpr int kTrial = 600;
  Steps& steps = player.Get<Steps>();
  // Steps are taken strictly in order: after step 2 nothing but step 3 is accepted, so a repeated
  // message has no effect.
  if (step != steps.taken + 1 || step > PrivilegeQuest::Finish) return;
  if (step <= PrivilegeQuest::Boss4) {
    const Value awards = Cfg("FreePrivilege")["reawardList"][step]["awards"];
    // Without a killed boss or room in the bag nothing has changed yet, and the step can be asked
    // for again.
    if (step > steps.killed || !HasRoom(player, awards)) return;
    GiveReward(player, awards);
    steps.rest = kRest;
  }
  if (step == PrivilegeQuest::Finish) steps.rest = kTrial;
  // Must come before TellTrial, which looks at the step taken.
  steps.taken = step;
  TellSteps(player);
  TellTrial(player);
}

void Rest(Player& player, double elapsed) {
  Steps& steps = player.Get<Steps>();
  // Stops at zero, so the end of a trial is told once. When the wait for a boss runs out,
  // TellTrial sends nothing.
  if (steps.rest <= 0) return;
  steps.rest -= elapsed;
  if (steps.rest <= 0) TellTrial(player);
}

const Answers bosses = Answers()
                           .Enter([](Player& player) {
                             TellSteps(player);
                             // A running trial is told again at each entry, but one that has ended
                             // isn't announced anew.
                             if (player.Get<Steps>().rest > 0) TellTrial(player);
                           })
                           .On(PrivilegeCmd::kStep, &TakeStep)
                           .Update(&Rest);
const WorldEvents kills = WorldEvents().Killed([](Player& player, Kill& kill) {
  Steps& steps = player.Get<Steps>();
  // A kill counts if the last award is claimed and the wait is over, so `killed` is at most one
  // ahead of `taken`. With two killed and two taken, the next boss makes three, and the one after
  // it is ignored until step 3.
  if (!kill.is_boss || steps.killed > steps.taken || steps.killed == PrivilegeQuest::Boss4 || steps.rest > 0)
    return;
  ++steps.killed;
  TellSteps(player);
});

}  // namespace

bool IsOnTrial(Player& player) {
  const Steps& steps = player.Get<Steps>();
  return steps.taken == PrivilegeQuest::Finish && steps.rest > 0;
}
