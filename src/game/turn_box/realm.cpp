// Boxes with a wheel at the local server. Unclaimed awards are paid before the next box is opened, or at the next login.
#include "core/bit.h"
#include "core/game_math.h"
#include "game/turn_box/commands.h"
#include "game/turn_box/discount.h"
#include "net/sys_activity_type.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/claims.h"

using namespace TurnBoxCmd;

namespace {

// Two separate debts, as the free award and a prize are claimed by different messages. Turn
// refuses while either is open.
constexpr const char *kOwed = "turn box", *kFree = "turn box gift";
const TimedEvent new_year{SysActivityType::NewYearEve, 3, Monthly(21)};

// The box that was opened last. `prizes` counts from 1 and is null until the first box; `won`
// marks prizes by the same numbers.
struct TurnBox {
  Value prizes;
  uint32_t won = 0;
  int left = 0;
};

// Finds the number of the coming turn from the turns left: with nTimes 5, left 5 is turn 1 and
// left 3 is turn 3. Turns beyond the table cost as much as its last entry, and with none left the
// price is 0.
int64_t GetPrice(int left) {
  const Value costs = Cfg("RealmTurnBoxes")["costs"];
  const int64_t turn = Cfg("StrollBoxCfg")["nTimes"].Int() - left + 1;
  return left ? costs[std::min(turn, int64_t(costs.Count()))].Int() : 0;
}

void Finish(Player& player) {
  for (const char* owed : {kFree, kOwed}) PayOwed(player, owed);
}

Award ToAward(const Value& award) {
  return {UChar(award["type"].Int()), UShort(award["id"].Int()), UInt(award["count"].Int())};
}

void Open(Player& player, const Series& series) {
  const ItemPtr item = FindItem(player, series);
  if (!item) return;
  if (!HasRoom(player, {{"count", 1}})) return;
  for (const Value& box : Cfg("RealmTurnBoxes")["boxes"]) {
    if (box["nItemId"].Int() != item->item_id) continue;
    // Pays the old awards before the state is replaced and a new free award is owed under the same
    // key. An item that matches no box gets this far in no case, so it isn't used up.
    Finish(player);
    ChangeCount(player, item, item->num - 1);
    // Replaces the whole state, so `won` is 0 again and all prizes are back.
    player.Get<TurnBox>() = {.prizes = box["pool"], .left = int(Cfg("StrollBoxCfg")["nTimes"].Int())};
    Owe(player, kFree, box["free"]);
    List<Award> prizes;
    for (const Value& prize : box["pool"]) prizes.Push(ToAward(prize));
    return player.Send(kBox, item->series, item->item_id, ToAward(box["free"]), prizes);
  }
}

// The price goes out without a discount; the client takes that off itself when it shows the price.
void TellAward(Player& player) {
  const int left = player.Get<TurnBox>().left;
  player.Send(kLeft, 0, left, GetPrice(left));
}

void Turn(Player& player) {
  PayOwed(player, kOwed);  // the bag may have room for the last prize now
  auto& box = player.Get<TurnBox>();
  const auto& calendar = player.Get<ServerCalendar>();
  const double discount =
      GetTurnBoxDiscount(TimedEvent::GetDay(player, SysActivityType::NewYearEve),
                         TimedEvent::GetDay(player, SysActivityType::Anniversary), calendar.merges);
  std::vector<int> left;
  for (int prize = 1; box.prizes[prize]; ++prize)
    if (!HasBit(box.won, prize)) left.push_back(prize);
  // Spend stands last, so nothing is paid if another check fails. For the first turn at 28 and a
  // discount of 8 it takes 23, as 22.4 is rounded up.
  if (left.empty() || box.left <= 0 || Owes(player, kFree) || Owes(player, kOwed) ||
      !HasRoom(player, {{"count", 1}}) || !player.Spend(GetTurnBoxPrice(GetPrice(box.left), discount)))
    return;
  const int prize = left[size_t(GameMath::Rand(0, int(left.size()) - 1))];
  box.won = bit::_setBitValue(box.won, prize, true);
  --box.left;
  // The prize is just owed here. The client learns the cell, lets the pointer stop and then
  // claims, which brings the next price.
  Owe(player, kOwed, box.prizes[prize]);
  player.Send(kTurned, prize);
}

// If the bag has no room, the award stays owed and no answer goes out, so the client still shows
// it as unclaimed and can ask again.
void ClaimFree(Player& player) {
  PayOwed(player, kFree);  // unless midnight has done so
  if (player.Get<TurnBox>().prizes && !Owes(player, kFree)) TellAward(player);
}

// Always answers, as the client waits for that before its next turn.
void ClaimPrize(Player& player) {
  PayOwed(player, kOwed);
  if (player.Get<TurnBox>().prizes) TellAward(player);
}

Value MakeAward(int item_id) { return {{"type", 0}, {"id", item_id}, {"count", 10}}; }
Value GetSample() {  // for pictures
  Value pool = Value::NewTable();
  for (int item : {277, 309, 272, 285, 4151, 300, 284, 308}) pool.Push(MakeAward(item));
  return pool;
}

const Answers answers = Answers()
                            .Enter(&Finish)
                            .On(kOpen, &Open)
                            .On(kClaimFree, &ClaimFree)
                            .On(kTurn, &Turn)
                            .On(kClaim, &ClaimPrize)
                            .Sample("TurnBox", "box", {{"free", MakeAward(276)}, {"pool", GetSample()}});

}  // namespace
