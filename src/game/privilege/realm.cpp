// Amounts of diamonds and what they bring the first time, and the bosses that lead to the trial of nobility.
#include "core/list.h"
#include "core/require.h"
#include "game/privilege/api.h"
#include "net/misc_commands.h"
#include "realm/bag.h"
#include "realm/world.h"

namespace {

// --- amounts ---

struct Bought {
  bool other_prices = false;  // clients of one kind have amounts of their own
  List<int> tiers[2];         // of the usual ones, and of those

  Value GetTable() const { return Cfg(other_prices ? "IosPayMoneyLevel" : "PayMoneyLevelCfg"); }
};

void TellTiers(Player& player) {
  const Bought& bought = player.Get<Bought>();
  const int count = int(bought.GetTable().Count());
  Body flags;
  for (int index = 1; index <= count; ++index) flags.Add(UChar(bought.tiers[bought.other_prices][index]));
  player.Send(203, UChar(count), flags);
}

void TakePrices(Player& player, int type) {
  constexpr int kOther = 2;  // CHARGE_SHOW_TYPE
  const bool other = type == kOther;
  if (std::exchange(player.Get<Bought>().other_prices, other) != other)
    player.As(ProtocolIDConst::Misc, [&] { TellTiers(player); });
}

void GiveBonus(Player& player, int money, int type) {
  Bought& bought = player.Get<Bought>();
  int index = 0;
  for (const Value& row : bought.GetTable()) {
    if (++index; type || row["nRmb"].Int() != money) continue;
    const int64_t diamonds = row["nZuanShi"].Int();
    List<int>& tiers = bought.tiers[bought.other_prices];
    if (!tiers[index] && (row["bDouble"] || row["bFirstRate"]))
      Give(player, {{"type", tagAwardType::qatZS}, {"count", diamonds * row["bFirstRate"].Int(100) / 100}});
    else if (row["awards"])
      Give(player, row["awards"]);
    tiers.Set(index, 1);
    return TellTiers(player);
  }
}

const Answers amounts = Answers(ProtocolIDConst::Misc).Enter(&TellTiers).Paid(&GiveBonus);
const Answers prices = Answers().On(MiscCmd::kPrices, &TakePrices);

// --- bosses; any will do ---

struct Steps {
  int killed = 0, taken = 0;
  double rest = 0;  // seconds until the next boss counts
};

struct SCPrivilegeQuest : Sc<ProtocolIDConst::General, GeneralCmd::PrivilegeQuest> {
  Char killed, taken;
  Int next;
  void Io(MsgIo& io) override { io(killed, taken, next); }
};
struct SCNobilityTrial : Sc<ProtocolIDConst::VIP, 11> {
  UInt seconds;
  void Io(MsgIo& io) override { io(seconds); }
};

void TellSteps(Player& player) {
  const Steps& steps = player.Get<Steps>();
  SCPrivilegeQuest state;
  state.killed = steps.killed;
  state.taken = steps.taken;
  state.next = int(std::ceil(steps.rest));
  player.Send(state);
}

void TellTrial(Player& player) {
  const Steps& steps = player.Get<Steps>();
  if (steps.taken != PrivilegeQuest::Finish) return;
  SCNobilityTrial trial;
  trial.seconds = int(std::ceil(std::max(steps.rest, 0.)));
  player.Send(trial);
}

void TakeStep(Player& player, MsgReader& in) {
  constexpr double kRest = 30;
  constexpr int kTrial = 600;
  const int step = in.UChar();
  Steps& steps = player.Get<Steps>();
  if (step != steps.taken + 1 || step > PrivilegeQuest::Finish) return;
  if (step <= PrivilegeQuest::Boss4) {
    const Value awards = Cfg("FreePrivilege")["reawardList"][step]["awards"];
    if (step > steps.killed || !HasRoom(player, awards)) return;
    Give(player, awards);
    steps.rest = kRest;
  }
  if (step == PrivilegeQuest::Finish) steps.rest = kTrial;
  steps.taken = step;
  TellSteps(player);
  TellTrial(player);
}

void Rest(Player& player, double elapsed) {
  Steps& steps = player.Get<Steps>();
  if (steps.rest <= 0) return;
  steps.rest -= elapsed;
  if (steps.rest <= 0) TellTrial(player);
}

const Answers bosses = Answers(ProtocolIDConst::Misc2)
                           .Enter([](Player& player) {
                             TellSteps(player);
                             if (player.Get<Steps>().rest > 0) TellTrial(player);
                           })
                           .On(94, &TakeStep)
                           .Live(&Rest);
const WorldNews kills = WorldNews(ProtocolIDConst::Misc2).Killed([](Player& player, Kill& kill) {
  Steps& steps = player.Get<Steps>();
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
