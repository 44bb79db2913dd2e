// The treasure hunt at the local server. Draws go into a store, and count for luck, rebate, wheel and greater treasures.
#include <deque>
#include <ranges>
#include <set>

#include "core/game_math.h"
#include "core/require.h"
#include "game/dream/commands.h"
#include "game/dream/types.h"
#include "net/item_type.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/claims.h"
#include "realm/forge.h"
#include "realm/outfit.h"
#include "realm/people.h"
#include "realm/world.h"

namespace {

using DreamCmd::kChests, DreamCmd::kRoom, DreamCmd::kSlots;
constexpr int kPoints = 10, kRare = 50;  // points for a draw; one draw in so many is a rare one
constexpr int kDrawsForChance = 50;
constexpr int kNew = 1, kAll = 2;  // DrawLog::Mode

struct Entry {
  std::string player;
  int id = 0;
};

// `drawn` keeps growing, and Find earns spins and chances from it, which Spin and DrawTreasure use
// up. Bit n of `rebate` stands for the claimed tier with index n, so an index must stay below 32.
struct Hunt {  // of a player
  std::vector<ItemPtr> store;
  std::deque<Entry> log;
  int drawn = 0, luck = 0;
  std::set<int> pieces;  // rare ones that were drawn
  double day = 0;        // of `today` and `rebate`
  int today = 0;
  uint32_t rebate = 0;
  int spins = 0, won = 0;  // the slot that the arrow turns to, until it is paid
  List<bool> slots;
  int chances = 0;
  List<bool> treasures;
  double ends = 0;  // as the client knows it

  // 300 chances are told as 255, while the full number is kept.
  int GetChances() const { return std::min(chances, 255); }  // a message holds no more
};

struct Records {  // of all players, and of the townsfolk before them
  std::deque<Entry> draws{{"青衫客", 408}, {"柳如烟", 216}}, spins{{"柳如烟", 364}};
  std::vector<DreamCmd::Rebate> rebates{{"青衫客", UShort(50)}};
  // With 0 the hunt counts as over, so the first TellTime begins one.
  double ends = 0;  // the hunt
};

DreamTables GetTables(Player& player) {
  const auto& calendar = player.Get<ServerCalendar>();
  return {calendar.GetOpenDays(), calendar.merges, calendar.GetMergedDays()};
}
Value GetWheel(Player& player) {  // the wheel of the current day
  const DreamTables tables = GetTables(player);
  return (tables.merges ? tables.GetSecondWheel(1) : tables.GetFirstWheel())["RotaryAwards"];
}

// --- messages ---

void TellStore(Player& player) {
  List<DreamCmd::Stored> store;
  for (const ItemPtr& item : player.Get<Hunt>().store)
    store.Push({item->series, item->item_id, UShort(item->num), item->is_bind, Char(0)});
  player.Send(DreamCmd::kStore, store);
}

void TellLog(Player& player, bool mine) {
  // The player's own log runs from old to new, the one of all from new to old, and the client
  // reads them that way.
  const auto& log = mine ? player.Get<Hunt>().log : player.server->Get<Records>().draws;
  List<DreamCmd::Found> found;
  for (const Entry& entry : log) found.Push({UChar(0), UShort(entry.id), entry.player});
  player.Send(DreamCmd::kLog, mine, kAll, found);
}

void TellWheel(Player& player) {
  const Hunt& hunt = player.Get<Hunt>();
  List<DreamCmd::Slot> slots;
  for (int slot = 1; slot <= kSlots; ++slot) slots.Push({hunt.slots[slot], UChar(slot)});
  player.Send(DreamCmd::kWheel, hunt.drawn, hunt.spins, slots);
}

// Cleared flags are sent as well, since the client keeps the state of places that a message leaves
// out. The reset in DrawTreasure relies on it.
void TellTreasures(Player& player) {
  const Hunt& hunt = player.Get<Hunt>();
  player.Send(DreamCmd::kTreasures, 1, hunt.GetChances(), hunt.drawn, hunt.treasures.First(kChests));
}

void TellToday(Player& player) {
  const Hunt& hunt = player.Get<Hunt>();
  player.Send(DreamCmd::kToday, hunt.today);
  player.Send(DreamCmd::kRebates, hunt.rebate);
}

// --- drawing ---

// Nobody can melt a rare piece that the role has, or one no better than the worn one.
bool IsUseless(Player& player, int id) {
  const Value row = ItemRow(id);
  // Pieces that stack stay of use however many there are. A row without `dup` counts as one that
  // doesn't stack.
  if (row["dup"].Int(1) > 1) return false;
  // One reason of three is enough: drawn before, owned now, or something of the same type worn
  // with at least the same stage.
  return player.Get<Hunt>().pieces.contains(id) || Count(player, {{"type", 0}, {"id", id}, {"count", 1}}) ||
         std::ranges::any_of(player.Get<Worn>().gods | std::views::values, [&](const ItemPtr& worn) {
           return worn && worn->type == row["type"].Int() && StageOf(worn) >= row["stype"].Int();
         });
}

// Takes no keys, gives no points and sends no messages, so Enter can use it for the start of a
// role as well. Draw checks the room and the payment beforehand.
void Find(Player& player, int times) {
  const Value set = GetTables(player).GetShown(1);
  Hunt& hunt = player.Get<Hunt>();
  Records& records = player.server->Get<Records>();
  const int need = int(Cfg("DmkjConfig")["needLuckPoint"].Int());
  for (int i = 0; i < times; ++i) {
    // With a need of 500, the draw that lifts the luck from 499 to 500 is surely rare and sets it
    // back to 0. A rare one by chance leaves the luck as it is, so it goes on rising.
    const bool is_lucky = ++hunt.luck >= need, is_rare = is_lucky || GameMath::Rand(1, kRare) == 1;
    if (is_lucky) hunt.luck = 0;
    const Value pool = set[is_rare ? "midItems" : "items"];
    // The common pool isn't filtered. If no rare piece is of use, the first of the pool is given,
    // so the draw still brings something. The pool needs at least one entry for that.
    std::vector<Value> choice;
    for (const Value& one : pool)
      if (!is_rare || !IsUseless(player, int(one["id"].Int()))) choice.push_back(one);
    const Value award = choice.empty() ? pool[1] : choice[size_t(GameMath::Rand(0, int(choice.size()) - 1))];
    const int id = int(award["id"].Int());
    // Remembered at once, so later draws of the same batch pass the piece over, too, and also
    // those made after it has left the store.
    if (is_rare && ItemRow(id)["dup"].Int(1) == 1) hunt.pieces.insert(id);
    hunt.store.push_back(MakeItem(player, id, award["count"].Int(1)));
    hunt.log.push_back({player.name, id});  // newest last
    if (is_rare) records.draws.push_front(hunt.log.back());
  }
  constexpr size_t kMost = 30;
  while (hunt.log.size() > kMost) hunt.log.pop_front();
  if (records.draws.size() > kMost) records.draws.resize(kMost);
  // At least 1, as it divides below.
  const int for_spin = std::max(int(Cfg("DmkjRotaryCfg")["perCycleTimes"].Int()), 1);
  // Counts the multiples that this batch passes, whatever its size. At 50 draws for a chance,
  // going from 45 to 55 gives 55 / 50 - 45 / 50 = 1 - 0 = 1. `drawn` is raised after both lines,
  // as they need the old number.
  hunt.spins += (hunt.drawn + times) / for_spin - hunt.drawn / for_spin;
  hunt.chances += (hunt.drawn + times) / kDrawsForChance - hunt.drawn / kDrawsForChance;
  hunt.drawn += times;
  hunt.today += times;
  CountDeeds(player, Deed::Hunt, times);
}

void Draw(Player& player, int of) {
  const Value kinds = Cfg("DmkjConfig")["Treasure"];
  const int times = int(kinds[of]["count"].Int());
  const Hunt& hunt = player.Get<Hunt>();
  if (!times) return;
  // Room comes before payment, so that a full store costs no keys.
  if (int(hunt.store.size()) + times > kRoom) return Notice(player, "寻宝仓库已满");
  // Each kind costs `times` of the item of kind 1: ten draws take ten keys.
  if (!Pay(player, {{"type", 0}, {"id", kinds[1]["item"]["id"]}, {"count", times}}))
    return Notice(player, "寻宝钥匙不足");
  Find(player, times);
  TellStore(player);
  player.Send(DreamCmd::kDrawn);
  TellLog(player, true);
  TellLog(player, false);
  player.Send(DreamCmd::kLuck, hunt.luck);
  player.Send(DreamCmd::kSpins, hunt.drawn, hunt.spins);
  player.Send(DreamCmd::kChances, hunt.drawn, hunt.GetChances());
  TellToday(player);
  Give(player, {{"type", tagAwardType::qatDreamValue}, {"id", 0}, {"count", kPoints * times}});
}

// Removes the items for which `call` returns true.
void Remove(Player& player, const std::function<bool(const ItemPtr&)>& call) {
  std::vector<Series> gone;
  // std::erase_if asks about each item exactly once, so `call` may hand out the item or its worth
  // while it decides.
  std::erase_if(player.Get<Hunt>().store, [&](const ItemPtr& item) {
    if (!call(item)) return false;
    gone.push_back(item->series);
    return true;
  });
  player.Send(DreamCmd::kGone, gone, true);
}

void Take(Player& player, const Series& wanted) {
  Remove(player, [&](const ItemPtr& item) {
    // An empty `wanted` means all items. Room is asked for again with each one, since those before
    // have filled the bag; what doesn't fit stays in the store.
    if ((wanted && !(item->series == wanted)) || !HasRoom(player, {{"count", 1}})) return false;
    PutIn(player, item);
    return true;
  });
}

void SendBack(Player& player, int low, int high) {
  const auto& store = player.Get<Hunt>().store;
  // `store` is a reference, so its size after Remove tells whether something went.
  const size_t before = store.size();
  Remove(player, [&](const ItemPtr& item) {
    const Value row = ItemRow(item->item_id);
    const int64_t grade = row["stype"].Int();
    // Both ends count, and what is no base equipment stays, whatever its grade.
    if (!ItemKinds::IsBaseEquipType(int(row["type"].Int())) || grade < low || grade > high) return false;
    Give(player, Cfg("BaseEquipMeltingConfig")["awardsList"][row["RecyId"]]["awards"]);
    return true;
  });
  if (store.size() == before) Notice(player, "仓库中没有该阶数的装备");
}

void Exchange(Player& player, int goods, int64_t wanted) {
  const Value row = Cfg("DmStoreConfig")[goods];
  const int64_t count = std::min<int64_t>(wanted, 9999);
  if (!row || count < 1) return;
  // Each part of the price grows with the count: 11 pieces at 5 points cost 55.
  Value price = Value::NewTable();
  for (const Value& part : row["consume"])
    price.Push({{"type", part["type"]}, {"id", part["id"]}, {"count", part["count"].Int() * count}});
  const Value award{
      {"type", 0}, {"id", row["nItemId"]}, {"count", row["count"].Int() * count}, {"bind", row["bind"]}};
  // Pay is the last test, because it takes the price. A full bag thus costs nothing.
  if (HasRoom(player, award) && Pay(player, price)) Give(player, award);
}

// --- rebate, wheel and greater treasures ---

void ClaimRebate(Player& player, int index) {
  Hunt& hunt = player.Get<Hunt>();
  for (const Value& tier : GetTables(player).GetRebates()) {
    // Tier 3 has the mark 1 << 3 = 8. A tier pays if its bit is still clear and enough draws were
    // made today.
    const uint32_t mark = 1u << tier["index"].Int();
    if (tier["index"].Int() != index || (hunt.rebate & mark) || hunt.today < tier["times"].Int()) continue;
    hunt.rebate |= mark;
    Give(player, tier["awards"]);
    TellToday(player);
    auto& rebates = player.server->Get<Records>().rebates;
    rebates.push_back({player.name, UShort(tier["times"].Int())});
    player.Send(DreamCmd::kRebateLog, kNew, List{rebates.back()});
  }
}

void TellRebates(Player& player) {
  const auto& rebates = player.server->Get<Records>().rebates;
  // New claims are added at the end, so the last 100 are the newest.
  const auto count = std::min<ptrdiff_t>(std::ssize(rebates), 100);
  player.Send(DreamCmd::kRebateLog, kAll, std::vector(rebates.end() - count, rebates.end()));
}

// Picks among the free places, so none comes twice before the reset. PaySpin and DrawTreasure also
// call it just to ask whether one is left.
int ChooseFree(const List<bool>& taken, int count) {  // 0: none is left
  std::vector<int> free;
  for (int i = 1; i <= count; ++i)
    if (!taken[i]) free.push_back(i);
  return free.empty() ? 0 : free[size_t(GameMath::Rand(0, int(free.size()) - 1))];
}

// Also called at login: the link may have been lost while the arrow turned.
void PaySpin(Player& player) {
  Hunt& hunt = player.Get<Hunt>();
  // Reads and clears the slot in one step, so a second request pays nothing.
  const int slot = std::exchange(hunt.won, 0);
  if (!slot) return;
  const Value award = GetWheel(player)[slot];
  Give(player, award);
  auto& spins = player.server->Get<Records>().spins;
  spins.push_front({player.name, int(award["id"].Int())});
  player.Send(DreamCmd::kSpinNews, DreamCmd::Spun{player.name, UShort(spins.front().id)});
  if (ChooseFree(hunt.slots, kSlots)) return;
  hunt.slots = {};  // all were won, so it begins anew
  TellWheel(player);
}

void Spin(Player& player) {
  Hunt& hunt = player.Get<Hunt>();
  if (hunt.spins <= 0 || hunt.won) return;
  --hunt.spins;
  // A slot is free here: PaySpin empties the list after the last one, and no spin starts before
  // the payment. The slot is marked now, and the prize follows with kTakePrize.
  hunt.won = ChooseFree(hunt.slots, kSlots);
  hunt.slots.Set(hunt.won, true);
  player.Send(DreamCmd::kSpinResult, hunt.won, hunt.spins);
}

void TellSpins(Player& player) {
  const auto& spins = player.server->Get<Records>().spins;
  const size_t count = std::min<size_t>(spins.size(), 30);
  List<DreamCmd::Spun> log;
  for (size_t i = 0; i < count; ++i) log.Push({spins[i].player, UShort(spins[i].id)});
  player.Send(DreamCmd::kSpinLog, log);
}

// Unlike the wheel, this gives the prize before the client hears of the place, so nothing is left
// to be paid later.
void DrawTreasure(Player& player) {
  Hunt& hunt = player.Get<Hunt>();
  const int place = ChooseFree(hunt.treasures, kChests);
  if (hunt.chances <= 0 || !place) return;
  --hunt.chances;
  hunt.treasures.Set(place, true);
  Give(player, GetTables(player).GetTreasures(1)["awardLibs"][place]);
  player.Send(DreamCmd::kTreasure, hunt.GetChances(), place);
  if (ChooseFree(hunt.treasures, kChests)) return;
  hunt.treasures = {};  // all were won, so it begins anew
  TellTreasures(player);
}

// A hunt lasts a week for all players, and then the next one begins.
void TellTime(Player& player) {
  const auto& calendar = player.Get<ServerCalendar>();
  double& ends = player.server->Get<Records>().ends;
  // The first player who is told the time after the end begins the next hunt for all. It ends 7 *
  // 86400 = 604800 seconds after Today().
  if (ends <= calendar.Now()) ends = calendar.Today() + 7 * 86400;
  const int left = int(ends - calendar.Now());
  player.Send(DreamCmd::kMain, 1, left, 1);
  if (std::exchange(player.Get<Hunt>().ends, ends) != ends)  // closes the wheels, for their new prizes
    player.Send(DreamCmd::kSecondWheel, calendar.merges > 0, left);
}

void BeginDay(Player& player) {
  Hunt& hunt = player.Get<Hunt>();
  // Count and marks go together: a mark left over would block its tier on the new day.
  if (player.Get<ServerCalendar>().IsNewDay(hunt.day)) hunt.today = hunt.rebate = 0;
  TellTime(player);
  TellToday(player);
}

void Enter(Player& player) {
  constexpr int kFirstDraws = 10;
  // Roles that are made for trying things out start as after ten draws, but with an empty log.
  if (Hunt& hunt = player.Get<Hunt>(); !hunt.drawn && !player.server->Get<Outfit>().is_worn) {
    // Marks today as already begun, or BeginDay would wipe the count of these draws.
    hunt.day = player.Get<ServerCalendar>().Today();
    Find(player, kFirstDraws);
    hunt.log.clear();
  }
  // 0 differs from the true end, so TellTime sends kSecondWheel at each login.
  player.Get<Hunt>().ends = 0;
  TellTime(player);
  player.Send(DreamCmd::kLuck, player.Get<Hunt>().luck);
  // An open win is paid first, as that may empty the slots which TellWheel then reports.
  PaySpin(player);
  TellWheel(player);
  TellTreasures(player);
}

const Answers answers = Answers()
                            .Enter(&Enter)
                            .Day(&BeginDay)
                            .On(DreamCmd::kDraw, &Draw)
                            .On(DreamCmd::kAskLogs,
                                [](Player& player) {
                                  TellLog(player, true);
                                  TellLog(player, false);
                                })
                            .On(DreamCmd::kAskStore, &TellStore)
                            .On(DreamCmd::kTake, &Take)
                            .On(DreamCmd::kSpin, &Spin)
                            .On(DreamCmd::kTakePrize, &PaySpin)
                            .On(DreamCmd::kMelt, &SendBack)
                            .On(DreamCmd::kExchange, &Exchange)
                            .On(DreamCmd::kAskSpins, &TellSpins)
                            .On(DreamCmd::kClaimRebate, &ClaimRebate)
                            .On(DreamCmd::kAskRebateLog, &TellRebates)
                            .On(DreamCmd::kDrawTreasure, &DrawTreasure)
                            .AllowEmpty("Dream#Main");  // the logs of a new role

}  // namespace
