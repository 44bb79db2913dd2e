// The event for returning players at the local server: a week each month. Every role counts as a returning player, and may call friends,
// too.
#include "game/back/commands.h"
#include "game/back/rows.h"
#include "game/chat/types.h"
#include "net/sys_activity_type.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/charge.h"
#include "realm/claims.h"
#include "realm/exchange_line.h"
#include "realm/people.h"
#include "realm/world.h"

using namespace BackCmd;

namespace {

// Plays the server's part of the event: it keeps each role's calls, sign-ins, gifts and missions,
// checks every request anew and sends the results. At the change of day the handlers at the end
// first begin the new claims and then send the full state, so the order there matters. Calls are
// not reset by the day but on access, through GetCalls, because other roles write to them too. A
// GetDay of 0 closes the claims and stops the townsfolk.
constexpr int kEvent = SysActivityType::Back;
const TimedEvent event{kEvent, 7, Monthly(7)};

int GetDay(Player& player) { return TimedEvent::GetDay(player, kEvent); }  // 0: it is over
Value RowOf(Player& player, const char* list) {
  return GetBackRow(list, player.Get<ServerCalendar>().merges);
}

// --- calls ---

constexpr int kFirstCode = 600000;

// One role's share in the calls, both as caller and as the one who answers. `friends` is filled by
// the answers of others, even while the role is offline.
struct Calls {
  double start = 0;              // start of the event to which this belongs
  std::vector<int64_t> friends;  // roles that have answered this one's call
  int64_t caller = 0;            // role whose call it has answered; 0: none
  bool has_called = false;       // it has said its code in the chat
  double pause = 0;              // seconds since the last townsman came back
  Claims tiers;
};
// The award for friends can be had several times a day, which a flag in Claims cannot tell, so it
// has a counter of its own.
struct SignIns : Claims {
  int had = 0;  // awards claimed for friends
};

// Data of an earlier event is reset, also for roles that are offline.
Calls& GetCalls(Player& player, Person& who) {
  // `player` only lends the calendar; `who` may be a different role, as when an answer is added to
  // the caller's list.
  auto& calls = who.Get<Calls>();
  const double start = player.Get<ServerCalendar>().StartOf(GetDay(player));
  // The whole record is replaced, so the caller, the claimed tiers, has_called and the pause go
  // together with the friends.
  if (calls.start != start) calls = {.start = start};
  return calls;
}
Calls& GetCalls(Player& player) { return GetCalls(player, People::Me(player)); }

// Townsfolk count as signed in each day.
int CountSigned(Player& player) {
  // An offline friend may still hold the flag of an earlier day, so the day of the record is
  // compared, too. Three townsfolk and a friend who last signed in yesterday make 3. The result is
  // capped at maxNum, and ids that are no longer found are skipped.
  const double today = player.Get<ServerCalendar>().Today();
  int count = 0;
  for (const int64_t id : GetCalls(player).friends)
    if (Person* who = People::Find(player, id))
      count += who->is_townsman || (who->Get<SignIns>().day == today && who->Get<SignIns>().Has(1));
  return std::min(count, int(Cfg("OldPlayerBackCfg")["maxNum"].Int()));
}

void TellCalls(Player& player) {
  const Calls& calls = GetCalls(player);
  const size_t tiers = RowOf(player, "applyAwards")["allAward"].Count();
  // The code is the role's id plus kFirstCode: role 12 gets 600012, and Answer subtracts the same
  // number to find the role again.
  player.Send(kCalls, kFirstCode + player.role_id, GetDay(player), calls.friends.size(),
              calls.tiers.ListFlags(tiers));
  player.Send(kReturns, true, calls.caller != 0);
}

void TellSignIns(Player& player) {
  const auto& signs = player.Get<SignIns>();
  player.Send(kFriendsSigned, CountSigned(player));
  player.Send(kSigned, signs.Has(1), signs.had);
}

void ClaimTier(Player& player, int tier) {
  const Value cfg = RowOf(player, "applyAwards")["allAward"][tier];
  Calls& calls = GetCalls(player);
  // The number of friends is compared with the tier's need here again, whatever state the client
  // shows.
  const bool is_reached = GetDay(player) && int64_t(calls.friends.size()) >= cfg["needNum"].Int();
  if (calls.tiers.Claim(player, tier, is_reached, cfg["awards"])) player.Send(kTierClaimed, tier);
}

void AddFriend(Player& player, Person& caller, int64_t id) {
  auto& friends = GetCalls(player, caller).friends;
  friends.push_back(id);
  caller.Send(kFriends, friends.size());
  // Only a caller who is online gets the sign-in numbers. They are sent because a townsman counts
  // as signed in at once.
  if (caller.player) TellSignIns(*caller.player);
}

void Answer(Player& player, int64_t code) {
  Person* caller = People::Find(player, code - kFirstCode);
  Calls& calls = GetCalls(player);
  const Value awards = RowOf(player, "BeInvitedAwards")["awards"];
  // A role can answer one call in an event; further answers are dropped without a reply.
  if (!GetDay(player) || calls.caller) return;
  if (!caller || caller->id == player.role_id) {
    player.Send(kAnswered, false);
    return Notice(player, "没有这个召唤码");
  }
  // The bag is checked before the caller is noted, so a full bag does not use up the role's one
  // answer.
  if (!HasRoom(player, awards)) return;
  calls.caller = caller->id;
  GiveReward(player, awards);
  player.Send(kAnswered, true);
  AddFriend(player, *caller, player.role_id);
}

// Once the role has said its code, every kPause seconds a townsman answers the role's call, so that a lone player has friends, too.
void LetTownsfolkReturn(Player& player, double elapsed) {
  constexpr double kPause = 50;
  if (!GetDay(player)) return;
  Calls& calls = GetCalls(player);
  const std::string code = std::to_string(kFirstCode + player.role_id);
  // The code may stand anywhere in the text. has_called keeps the fact after the role has said
  // something else.
  if (player.Get<LastWords>().text.find(code) != std::string::npos) calls.has_called = true;
  // The clock runs only once the code was said, because the second half is not reached before.
  // With steps of 20 seconds the pause goes 20, 40, 60, and the third step brings a townsman; the
  // 10 seconds left over are dropped.
  if (!calls.has_called || (calls.pause += elapsed) < kPause) return;
  calls.pause = 0;
  // The first townsman who is not yet a friend answers, one at a time. When all of them are
  // friends, the loop ends without effect.
  for (const Person* who : People::All(player))
    if (who->is_townsman && std::ranges::find(calls.friends, who->id) == calls.friends.end())
      return AddFriend(player, People::Me(player), who->id);
}

void SignIn(Player& player, int award) {
  // If the day has no row, `today` is empty and both branches refuse.
  const Value today = RowOf(player, "signAwards")["allDay"][GetDay(player)];
  auto& signs = player.Get<SignIns>();
  if (award == 1) {
    if (!signs.Claim(player, 1, bool(today), today["backAwards"])) return;
    Person* caller = People::Find(player, GetCalls(player).caller);
    // The caller's number of signed friends may just have grown, so an online caller is told at
    // once.
    if (caller && caller->player) TellSignIns(*caller->player);
  } else {
    // With three friends signed in and two awards had, one more is given; then 3 >= 3 refuses
    // until another friend signs in. Any award number but 1 ends up here.
    if (!today || signs.had >= CountSigned(player) || !HasRoom(player, today["invitedLists"])) return;
    ++signs.had;
    GiveReward(player, today["invitedLists"]);
    TellItems(player, today["invitedLists"]);
  }
  TellSignIns(player);
}

// --- gifts ---

struct DayPacks : Claims {};
// Player data is fetched by type, so each kind of gift needs its own type to have its own flags.
// This one is begun once per event, DayPacks and Rebates each day.
struct BigGifts : Claims {};
struct Rebates : Claims {};

Value GetBrackets(Player& player) {
  return CombineRow(player, Cfg("OldPlayerBackCfg")["allGrade"])["GradeList"];
}
int64_t GetHistory() { return Cfg("OldPlayerBackCfg")["historyCharge"].Int(); }

void TellGifts(Player& player) {
  // All three lists are sent whichever changed, and the client replaces its own with them.
  player.Send(kBigGifts, GetHistory(), player.Get<BigGifts>().ListFlags(GetBrackets(player).Count()));
  player.Send(kRebates, player.Get<Rebates>().ListFlags(RowOf(player, "perDayDraw")["allGrade"].Count()));
  player.Send(kPacks, player.Get<DayPacks>().ListFlags(RowOf(player, "SuperShop")["allShop"].Count()));
}

void SellPack(Player& player, int index) {
  // The client sends the `index` field of the row, while here it serves as the place in the list,
  // so the two must agree in the config. The same holds for the brackets and the rebates below.
  const Value pack = RowOf(player, "SuperShop")["allShop"][index];
  auto& packs = player.Get<DayPacks>();
  // Pay comes last because it takes the price. Without the test for a pack already bought, a role
  // would pay again for a claim that cannot be repeated.
  if (!GetDay(player) || !pack || packs.Has(index) || !HasRoom(player, pack["awards"]) ||
      !Pay(player, {{"type", tagAwardType::qatBindZS}, {"count", pack["needZs"]}}))
    return;
  packs.Claim(player, index, true, pack["awards"]);
  TellGifts(player);
}

void ClaimBigGift(Player& player, int index) {
  const Value bracket = GetBrackets(player)[index];
  // The same lower bound as the client uses for its list, so a role may claim every bracket up to
  // its own.
  const bool is_reached = GetDay(player) && GetHistory() >= bracket["drawZs"][1].Int();
  if (player.Get<BigGifts>().Claim(player, index, is_reached, bracket["awards"])) TellGifts(player);
}

void ClaimRebate(Player& player, int index) {
  const Value tier = RowOf(player, "perDayDraw")["allGrade"][index];
  const bool is_reached = GetDay(player) && player.Get<Charge>().Today(player) >= tier["nDrawZs"].Int();
  if (player.Get<Rebates>().Claim(player, index, is_reached, tier["awards"])) TellGifts(player);
}

// --- tasks ---

struct Missions : Claims {  // of the day
  static int GetRow(int type, int grade) {
    constexpr int kMostGrades = 7;
    // Gives each grade of each type its own number among the flags: type 1 has 1 to 7, type 2
    // starts at 8, and type 3 with grade 2 is 2 * 7 + 2 = 16. An eighth grade would share its flag
    // with the first of the next type.
    return (type - 1) * kMostGrades + grade;
  }
};

int64_t GetDone(Player& player, const Value& type) {
  // A type without a deed counts kills. CountDeed must use the same default, or the client would
  // miss its progress.
  return player.Get<Missions>().Count(player, type["deed"].Str(Deed::Kill));
}

void TellMissions(Player& player) {
  const Value types = Cfg("OldPlayerBackCfg")["TargetCfg"];
  List<Task> all;
  for (const Value& type : types) {
    Task task{UInt(GetDone(player, type))};
    for (int grade = 1; grade <= int(type["allGrade"].Count()); ++grade)
      task.grades.Push(UChar(player.Get<Missions>().Has(Missions::GetRow(int(type["type"].Int()), grade))));
    all.Push(task);
  }
  player.Send(kTasks, all);
}

void ClaimMission(Player& player, int number, int grade) {
  // `number` is the row's place here but the type in GetRow, so the rows of TargetCfg must stand
  // in the order of their types.
  const Value type = Cfg("OldPlayerBackCfg")["TargetCfg"][number], cfg = type["allGrade"][grade],
              awards = CombineRow(player, cfg["awardLists"])["awards"];
  // cfg must exist, so that a grade without a row cannot count as reached.
  const bool is_reached = GetDay(player) && cfg && GetDone(player, type) >= cfg["needValue"].Int();
  if (player.Get<Missions>().Claim(player, Missions::GetRow(number, grade), is_reached, awards))
    player.Send(kGradeClaimed, number, grade);
}

void CountDeed(Player& player, const std::string& deed) {
  if (!GetDay(player)) return;
  // Several types may go by the same deed, so the loop does not stop at the first match.
  for (const Value& type : Cfg("OldPlayerBackCfg")["TargetCfg"])
    if (type["deed"].Str(Deed::Kill) == deed) player.Send(kDone, type["type"].Int(), GetDone(player, type));
}

Value GetTreasure(Player& player) {
  // Outside the event the exchange gets an empty list of rows.
  if (!GetDay(player)) return Value::NewTable();
  const Value rows = Cfg("OldPlayerBackCfg")["ReasureCfg"]["allList"];
  return CombineRow(player, rows)["allGrade"];
}

// --- day changes and messages ---

const Answers answers = Answers()
                            .Day([](Player& player) {
                              player.Get<BigGifts>().BeginEvent(player, kEvent);
                              player.Get<DayPacks>().BeginDay(player);
                              player.Get<Rebates>().BeginDay(player);
                              // `had` is not part of Claims, so it is set back by hand, and only
                              // if BeginDay reports a new day; otherwise the awards for friends
                              // could be had twice.
                              if (player.Get<SignIns>().BeginDay(player)) player.Get<SignIns>().had = 0;
                              TellCalls(player);
                              TellSignIns(player);
                              TellGifts(player);
                            })
                            .Update(&LetTownsfolkReturn)
                            .On(kClaimTier, &ClaimTier)
                            .On(kAnswer, &Answer)
                            .On(kSignIn, &SignIn)
                            .On(kClaimBigGift, &ClaimBigGift)
                            .On(kClaimRebate, &ClaimRebate)
                            .On(kBuyPack, &SellPack);
const Answers tasks = Answers()
                          .Day([](Player& player) {
                            player.Get<Missions>().BeginDay(player);
                            TellMissions(player);
                          })
                          .On(kClaimGrade, &ClaimMission);
const WorldEvents news =
    WorldEvents().Did([](Player& player, const std::string& deed, int, int) { CountDeed(player, deed); });
const ExchangeLine treasure{kTreasure, {.rows = &GetTreasure}};

}  // namespace
