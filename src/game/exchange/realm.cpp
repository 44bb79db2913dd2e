// Trades at the local server, all or nothing. Any change on the table takes back both locks and both confirmations. A player who leaves
// ends the trade. The townsfolk pay for items.
#include <algorithm>
#include <set>

#include "game/bag/types.h"
#include "game/exchange/types.h"
#include "net/messages/system_13.h"
#include "realm/bag.h"
#include "realm/people.h"

using enum OBJ_ATTR::Key;

namespace {

// The time runs while the player isn't trading; see Update.
constexpr double kQuiet = 1100;       // seconds between two requests by townsfolk
constexpr int64_t kPaidByTown = 500;  // coins for a piece

struct Laid {
  Series series;
  // The encoded message, kept so that CanGive can compare it byte by byte with the item at the end
  // of the trade.
  std::string seen;  // as the partner has been shown it
};
// Players and townsfolk both have one. Partners point at each other: Begin sets both pointers, and
// End and Finish clear both, so one side is never left in a trade alone.
struct Table {  // one side of a trade
  Person* partner = nullptr;
  std::vector<Laid> items;
  std::map<int, int64_t> money;
  bool locked = false, sure = false;
  std::multiset<int64_t> asked;  // ids of people whose requests are open, one for each request
  double quiet = kQuiet;

  // Ends the trade but keeps asked and quiet: requests by others stay open through a trade.
  void Clear() {
    partner = nullptr;
    items.clear();
    money.clear();
    locked = sure = false;
  }
};

// Bound money doesn't change hands, nor do points.
int AwardOf(int money_type) {
  // 0 stands for money that can't be traded, and ChangeMoney refuses it on that ground.
  switch (money_type) {
    case MoneyType::Gold: return tagAwardType::qatGold;
    case MoneyType::Diamond: return tagAwardType::qatZS;
    case MoneyType::Coin: return tagAwardType::qatCoin;
    default: return 0;
  }
}
int64_t Purse(Player& player, int money_type) { return CountMoney(player, AwardOf(money_type)); }

// Needs an open trade, as it reads the partner's table. Each side gets the locks from its own
// point of view.
void TellLocks(Person& who) {
  SCExchanLockStateChangeResult locks;
  const Table& mine = who.Get<Table>();
  locks.myself_locking = mine.locked;
  locks.opposite_locking = mine.partner->Get<Table>().locked;
  who.Send(locks);
}
void TellBoth(Person& who) {
  TellLocks(who);
  TellLocks(*who.Get<Table>().partner);
}

// Called after any change of an offer, so nobody can be held to terms they haven't seen. The
// message is sent only if a lock was really taken back.
void Unlock(Person& who) {
  Table &mine = who.Get<Table>(), &theirs = mine.partner->Get<Table>();
  mine.sure = theirs.sure = false;
  if (!mine.locked && !theirs.locked) return;
  mine.locked = theirs.locked = false;
  TellBoth(who);
}

// Also answers when there is no trade: after a completed one the client sends a cancel and closes
// its window on this reply. The partner has to be read before Clear wipes the pointer.
void End(Person& who) {
  Person* partner = who.Get<Table>().partner;
  who.Get<Table>().Clear();
  who.Send(SCCancleExchange());
  if (!partner) return;
  partner->Get<Table>().Clear();
  partner->Send(SCCancleExchange());
}

// Does nothing if either side is trading already. This is the one place that checks the player's
// own side, since CanTrade looks at the other person.
void Begin(Person& one, Person& other) {
  if (one.Get<Table>().partner || other.Get<Table>().partner) return;
  for (auto [who, partner] : {std::pair(&one, &other), std::pair(&other, &one)}) {
    who->Get<Table>().Clear();
    who->Get<Table>().partner = partner;
    SCBeginExchange begin;
    begin.opposite_role_id = partner->id;
    begin.opposite_name = partner->name;
    begin.opposite_lev = partner->Attr(CREATURE_LEVEL);
    who->Send(begin);
    if (partner->is_townsman && who->player)
      Notice(*who->player, partner->name + "想收购物品，每件" + std::to_string(kPaidByTown) + "金币");
  }
}

// Sends a copy, so what the partner holds doesn't change along with the item in the bag.
SCOppositeInputItem Show(const ItemPtr& item) {
  SCOppositeInputItem shown;
  shown.item = std::make_shared<ItemDataWrapper>(*item);
  return shown;
}

// --- the end of a trade ---

bool CanGive(Person& who) {
  if (!who.player) return true;  // townsfolk have what they offer
  const Table& mine = who.Get<Table>();
  for (const Laid& laid : mine.items)
    if (const ItemPtr item = FindItem(*who.player, laid.series);
        !item || Show(item).Encode().Bytes() != laid.seen)
      return false;
  for (auto [type, amount] : mine.money)
    if (Purse(*who.player, type) < amount) return false;
  return true;
}
bool CanTake(Person& who, size_t pieces) {
  if (!who.player) return true;
  const Bag& bag = who.player->Get<Bag>();
  // The items given away free their cells. With 98 of 100 cells full, giving 1 and getting 3 fits,
  // since 98 + 3 <= 100 + 1.
  return bag.items.size() + pieces <= bag.cells + who.Get<Table>().items.size();
}

using Goods = std::pair<std::vector<ItemPtr>, Value>;
// Takes the offer out of the person's hands and returns it for GiveTo. CanGive must have passed,
// for nothing is checked here. Townsfolk are charged nothing; their money comes into being with
// the trade.
Goods TakeFrom(Person& who) {
  Goods goods{{}, Value::NewTable()};
  const Table& mine = who.Get<Table>();
  for (auto [type, amount] : mine.money) {
    // An offer that was set back to 0 is still in the map.
    if (!amount) continue;
    const int kind = AwardOf(type);
    goods.second.Push({{"type", kind}, {"id", 0}, {"count", amount}});
    if (who.player) Give(*who.player, {{"type", kind}, {"count", -amount}});  // Pay would count it as spent
  }
  for (const Laid& laid : mine.items)
    if (who.player) goods.first.push_back(TakeOut(*who.player, laid.series));
  return goods;
}
void GiveTo(Person& who, const Goods& goods) {
  if (!who.player) return;
  for (const ItemPtr& item : goods.first) PutIn(*who.player, item);
  if (goods.second.Count()) Give(*who.player, goods.second);
}

// All checks for both sides come before the first thing is taken, which makes the trade all or
// nothing. If one fails, End closes it with both bags untouched.
void Finish(Person& one, Person& other) {
  for (auto [who, partner] : {std::pair(&one, &other), std::pair(&other, &one)}) {
    if (CanTake(*who, partner->Get<Table>().items.size())) continue;
    for (const Person* side : {who, partner})
      if (side->player) Notice(*side->player, who->name + "的背包空间不足");
    return End(one);
  }
  if (!CanGive(one) || !CanGive(other)) return End(one);
  // Both sides give before either receives. Room in a bag was reckoned with the cells that this
  // frees, so giving in between could overfill it.
  const Goods from_one = TakeFrom(one), from_other = TakeFrom(other);
  GiveTo(one, from_other);
  GiveTo(other, from_one);
  // The tables are cleared without End, which would tell both clients that the trade was canceled.
  one.Get<Table>().Clear();
  other.Get<Table>().Clear();
  one.Send(SCExchangeComplete());
  other.Send(SCExchangeComplete());
}

// --- requests ---

void Ask(const Person& who, Person& whom) {
  whom.Get<Table>().asked.insert(who.id);
  SCSendExchangereq request;
  request.role_entity_id = who.id;
  request.my_name = who.name;
  whom.Send(request);
}

bool CanTrade(Player& player, Person& who) {  // or tells the player why not
  if (!who.IsThere()) return Notice(player, who.name + "不在线"), false;
  if (who.Get<Table>().partner) return Notice(player, who.name + "正在交易"), false;
  return true;
}

// An unknown name or the player's own is passed over without a word. Townsfolk accept at once,
// while a player gets a request and has to answer it.
void Request(Player& player, CSExchangeReq& request) {
  Person* who = People::FindNamed(player, request.role_name);
  if (!who || who == &People::Me(player) || !CanTrade(player, *who)) return;
  if (who->is_townsman) return Begin(People::Me(player), *who);
  Ask(People::Me(player), *who);
  Notice(player, "已向" + who->name + "发出交易请求");
}

void Respond(Player& player, CSRespondExchangeReq& answer) {
  // An answer counts only if that person has asked, so a client can't open a trade with someone
  // who never wanted one.
  auto& asked = player.Get<Table>().asked;
  const auto request = asked.find(int64_t(answer.role_id));
  if (request == asked.end()) return;
  // Erases through the iterator, so one answer uses up one request. Erasing by id would remove all
  // requests of that person.
  asked.erase(request);
  Person* who = People::Find(player, int64_t(answer.role_id));
  if (!who) return;
  if (answer.bool_accept == 1) return CanTrade(player, *who) ? Begin(People::Me(player), *who) : void();
  if (who->player) Notice(*who->player, player.name + "拒绝了你的交易请求");
  SCExchangeRefuse refusal;
  refusal.opposite_side_name = player.name;
  who->Send(refusal);
}

// After a lost link the client has no requests left.
void SendRequestsAgain(Player& player) {
  // The set is emptied first because Ask enters each id again. Requests of people who have left
  // aren't entered again and so disappear.
  for (const int64_t id : std::exchange(player.Get<Table>().asked, {}))
    if (const Person* who = People::Find(player, id); who && who->IsThere()) Ask(*who, People::Me(player));
}

// The amount replaces the old one. who must be in a trade; the partner hears of the new amount
// before the locks are taken back.
void SetMoney(Person& who, int type, int64_t amount) {
  who.Get<Table>().money[type] = amount;
  SCOppositeChangeExchangeMoneyResult theirs;
  theirs.money_number = amount;
  theirs.money_type = type;
  who.Get<Table>().partner->Send(theirs);
  Unlock(who);
}

void AddItem(Player& player, CSAddExchangeItemReq& request) {
  Table& mine = player.Get<Table>();
  const ItemPtr item = FindItem(player, request.serial);
  SCSelfInputItemResult result;
  result.serial = request.serial;
  // Refused are bound items, a table that is full, an item that isn't in the bag and one that
  // already lies there. The client gets an answer in every case.
  result.is_add_succe = mine.partner && item && !item->is_bind && mine.items.size() < kTradeCells &&
                        std::ranges::find(mine.items, item->series, &Laid::series) == mine.items.end();
  player.Send(result);
  if (result.is_add_succe != 1) return;
  const SCOppositeInputItem shown = Show(item);
  mine.items.push_back({item->series, std::string(shown.Encode().Bytes())});
  mine.partner->Send(shown);
  Unlock(People::Me(player));
  // A townsman raises his offer by the number of pieces: a stack of 3 after a single piece takes
  // it from 500 to 2000 coins.
  if (mine.partner->is_townsman)
    SetMoney(*mine.partner, MoneyType::Coin,
             mine.partner->Get<Table>().money[MoneyType::Coin] + kPaidByTown * item->num);
}

void ChangeMoney(Player& player, CSChangeExchangeMoneyNumberReq& request) {
  const Table& mine = player.Get<Table>();
  SCMyChangeExchangeMoneyResult result;
  result.money_number = request.money_number;
  result.money_type = request.money_type;
  // Tests the purse as it is now. The money stays with the player until the end, where CanGive
  // tests it again.
  result.bool_success = mine.partner && AwardOf(request.money_type) &&
                        request.money_number <= Purse(player, request.money_type);
  player.Send(result);
  if (result.bool_success == 1) SetMoney(People::Me(player), request.money_type, request.money_number);
}

void Lock(Player& player, CSLockingExchangeReq&) {
  Table& mine = player.Get<Table>();
  if (!mine.partner) return;
  mine.locked = true;
  // A townsman locks along with the player, as he has no client to do it.
  if (mine.partner->is_townsman) mine.partner->Get<Table>().locked = true;
  TellBoth(People::Me(player));
}

// The second confirmation finishes the trade; with a townsman the player's own is enough. Without
// both locks nothing is noted and the client is told.
void Sure(Player& player, CSSureExchangeReq&) {
  Table& mine = player.Get<Table>();
  if (!mine.partner) return;
  Table& theirs = mine.partner->Get<Table>();
  if (!mine.locked || !theirs.locked) return player.Send(SCExchangeNotLock());
  mine.sure = true;
  if (theirs.sure || mine.partner->is_townsman) Finish(People::Me(player), *mine.partner);
}

void Update(Player& player, double elapsed) {
  Table& mine = player.Get<Table>();
  // During a trade the time stands still, because the left side is tested first. Otherwise it runs
  // down until a townsman may ask.
  if (mine.partner || (mine.quiet -= elapsed) > 0) return;
  mine.quiet = kQuiet;
  // One townsman asks at a time, the first without an open request. If all have asked already, the
  // next try comes after another full wait.
  for (Person* who : People::All(player))
    if (who->is_townsman && !mine.asked.contains(who->id)) return Ask(*who, People::Me(player));
}

const Answers answers = Answers()
                            .AllowEmpty("ExchangeListView")
                            .Enter(&SendRequestsAgain)
                            .On(&Request)
                            .On(&Respond)
                            .On(&AddItem)
                            .On(&ChangeMoney)
                            .On(&Lock)
                            .On([](Player& player, CSCancleExchangeReq&) { End(People::Me(player)); })
                            .On(&Sure)
                            .Leave([](Player& player) {
                              if (player.Get<Table>().partner) End(People::Me(player));
                            })
                            .Update(&Update);

}  // namespace
