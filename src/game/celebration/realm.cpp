// The celebrations at the local server. The first one starts with the opening of the server, the others are monthly and last a week.
#include "core/common_const.h"
#include "core/require.h"
#include "game/celebration/commands.h"
#include "game/celebration/offerings.h"
#include "net/sys_activity_type.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/charge.h"
#include "realm/claims.h"
#include "realm/people.h"
#include "realm/refusal.h"
#include "realm/world.h"

using namespace CelebrationCmd;

namespace {

// What sets one celebration apart from another. The handlers below are shared and take an Event,
// branching on a zero id where the first celebration differs.
struct Event {
  int id;  // SysActivityType; 0: the first one
  const char* table;
  LaterCommands commands;  // the first one has only the common part
};
constexpr Event kOpening{0, "SacrificeConfig", {kFirst}};
constexpr Event kLater[]{{SysActivityType::CelebrationWing, "GodWingCeleCfg", kWing},
                         {SysActivityType::CelebrationWing2, "GoldWheelCeleCfg", kWing2},
                         {SysActivityType::CelebrationMount2, "RyuzoCeleCfg", kMount2}};

constexpr int kDays = 7;
// The three start numbers are 7 apart, as long as one event lasts, so each week follows on the one
// before.
const TimedEvent wings{SysActivityType::CelebrationWing, kDays, Monthly(12)};
const TimedEvent mounts{SysActivityType::CelebrationMount2, kDays, Monthly(19)};
const TimedEvent wheels{SysActivityType::CelebrationWing2, kDays, Monthly(26)};

// What one player has reached in one celebration.
struct Celebration {
  double start = 0;  // start of the event to which the data belongs
  int64_t total = 0, today = 0;
  // Counts times, not points. For the later celebrations it holds how often each quest was claimed
  // today.
  List<int> got;  // offered today, by type
  // The tiers last for the whole event, while the other three begin anew each day. In `day`, row 1
  // is the player's own award and row 2 the guild's.
  Claims deeds, tiers, day, recharge;
};
struct Celebrations {
  // By Event::id. Get creates an empty entry when a celebration is first asked for.
  std::map<int, Celebration> all;
};
Celebration& Get(Player& player, const Event& event) { return player.Get<Celebrations>().all[event.id]; }

int GetDay(Player& player, const Event& event) {  // 0: it is over
  // The later events take their day from the calendar of timed events; the first one counts from
  // the opening of the server. There endDay itself is already outside: with an endDay of 8, day 7
  // gives 7 and day 8 gives 0.
  if (event.id) return TimedEvent::GetDay(player, event.id);
  const int day = player.Get<ServerCalendar>().GetOpenDays();
  return day < Cfg(event.table)["endDay"].Int() ? day : 0;
}
Value GetQuests(const Event& event) {
  // The tables spell this key differently, with a capital only in that of the first celebration.
  return Cfg(event.table)[event.id ? "sacrificeQuest" : "SacrificeQuest"];
}
// Looks for the type, which need not equal the row. Gives nil if the table has no such quest.
Value GetQuest(const Event& event, int type) {
  for (const Value& quest : GetQuests(event))
    if (quest["type"].Int() == type) return quest;
  return {};
}
// A quest without a limit is counted up to 255, the most that fits the UChar in which counts are
// sent.
int64_t GetMost(const Value& quest) { return quest["maxTimes"].Int() > 0 ? quest["maxTimes"].Int() : 255; }

// Awards by merges; the last row also holds for more of them.
Value ByMerges(Player& player, const Value& rows) {
  // Rows are numbered from 1, so the count of the rows is also the number of the last one.
  const Value row = CombineRow(player, rows);
  return (row ? row : rows[int64_t(rows.Count())])["awards"];
}

// --- points of the guild ---

constexpr int kTownsman = 40;  // points that each of the townsfolk gives per day

int64_t GetToday(Player& player, Person& who) {
  if (who.is_townsman) return kTownsman;
  const auto& state = who.Get<Celebrations>().all[kOpening.id];
  // The points of an offline member may be of an earlier day.
  return state.day.day == player.Get<ServerCalendar>().Today() ? state.today : 0;
}
// A member from the townsfolk has no stored points; the total grows with the days instead. On day
// 3 it is 120, and it is 0 once the event is over.
int64_t GetTotal(Player& player, Person& who) {
  return who.is_townsman ? kTownsman * GetDay(player, kOpening)
                         : who.Get<Celebrations>().all[kOpening.id].total;
}
std::vector<Person*> GetGuild(Player& player) {
  const auto guild = int64_t(player.attrs[OBJ_ATTR::ACTOR_GUILD_ID]);
  // Without a guild the list is empty, which makes the sums 0 and the ranking empty.
  return guild ? People::InGuild(player, guild) : std::vector<Person*>();
}
// Sums whichever points the function passed in gives for a member: with 40, 40 and 30 today, the
// guild has 110.
int64_t OfGuild(Player& player, int64_t (*points)(Player& player, Person& who)) {
  int64_t sum = 0;
  for (Person* who : GetGuild(player)) sum += points(player, *who);
  return sum;
}

// --- messages to the client ---

void TellInfo(Player& player, const Event& event) {
  const auto& state = Get(player, event);
  const bool is_claimed = state.day.Has(1), is_guild_claimed = state.day.Has(2);
  // The later message has no points of the guild, because there both awards of the day depend on
  // the player's own points.
  if (event.id)
    player.Send(event.commands.points, state.total, state.today, is_claimed, is_guild_claimed);
  else
    player.Send(kPoints, Points{Int(state.total), Int(state.today), Int(OfGuild(player, &GetTotal)),
                                Int(OfGuild(player, &GetToday)), is_claimed, is_guild_claimed});
}

// Whole multiples of the quest's value count, up to its limit: with a value of 50, 120 deeds are 2
// times. A value of 0 is taken as 1, to avoid dividing by zero.
int64_t CountDone(Player& player, const Event& event, const Value& quest) {
  if (!quest["deed"]) return 0;  // the client counts items itself
  const int64_t deeds = Get(player, event).deeds.Count(player, quest["deed"].Str());
  return std::min(deeds / std::max<int64_t>(quest["value"].Int(), 1), GetMost(quest));
}

// For the first celebration the client gets the offers left, for the others what was done and claimed.
int GetLeft(Player& player, const Value& quest) {
  // With a limit of 10 and 4 offered today, 6 are left.
  return int(GetMost(quest)) - Get(player, kOpening).got[quest["type"].Int()];
}
// The first number includes what was already claimed, so the client finds something to claim when
// it is the larger one.
Done GetDone(Player& player, const Event& event, const Value& quest) {
  return {UChar(CountDone(player, event, quest)), UChar(Get(player, event).got[quest["type"].Int()])};
}
void TellCount(Player& player, const Event& event, const Value& quest) {
  const int64_t type = quest["type"].Int();
  if (event.id)
    player.Send(event.commands.done, type, GetDone(player, event, quest));
  else
    player.Send(kLeft, type, GetLeft(player, quest));
}

void TellCounts(Player& player, const Event& event) {
  constexpr int kTypes = 6;
  List<Done> done;
  List<int> left;
  // The message has no types in it; the place in the list is the type. A type that is missing from
  // the table must therefore still take its place.
  for (int type = 1; type <= kTypes; ++type)
    event.id ? done.Push(GetDone(player, event, GetQuest(event, type)))
             : left.Push(GetLeft(player, GetQuest(event, type)));
  event.id ? player.Send(event.commands.all_done, done) : player.Send(kAllLeft, left);
}

void TellGifts(Player& player, const Event& event) {
  constexpr int kMostTiers = 31;
  const auto& tiers = Get(player, event).tiers;
  List<int> claimed;
  // Sends the numbers of the claimed tiers, not flags: 1 and 3 claimed gives a list of 1 and 3.
  for (int tier = 1; tier <= kMostTiers; ++tier)
    if (tiers.Has(tier)) claimed.Push(tier);
  player.Send(event.commands.tiers, claimed);
}

void TellRecharge(Player& player, const Event& event) {
  // Row i is bit i here but bit i - 1 in the message. With rows 1 and 3 claimed, the bits are 10
  // and 5 is sent.
  player.Send(event.commands.recharge, Get(player, event).recharge.bits >> 1);
}

void TellAll(Player& player, const Event& event) {
  TellCounts(player, event);
  TellInfo(player, event);
  TellGifts(player, event);
  if (event.id) TellRecharge(player, event);
}

void BeginDay(Player& player, const Event& event) {
  auto& state = Get(player, event);
  const int day = GetDay(player, event);
  // Sent even when the celebration is over, so that the client learns that it is closed.
  if (!event.id) player.Send(kOpen, day > 0);
  if (!day) return;
  // A new run drops the points and claims of the last one and keeps only its start. The tiers are
  // begun here because the daily loop below leaves them out.
  if (player.Get<ServerCalendar>().IsNewEvent(state.start, day)) {
    state = {.start = state.start};
    state.tiers.Begin(player);
  }
  // BeginDay of the claims moves this day on when the date has changed. Comparing it before and
  // after tells whether today's points and counts must go, so a second call on the same day keeps
  // them. The total is never cleared by a new day.
  const double before = state.day.day;
  for (Claims* claims : {&state.deeds, &state.day, &state.recharge}) claims->BeginDay(player);
  if (state.day.day != before) state.today = 0, state.got.Clear();
  TellAll(player, event);
}

// --- requests ---

void Count(Player& player, const Event& event, const Value& quest, int64_t times) {
  auto& state = Get(player, event);
  // An addValue of 5 offered 3 times adds 15 to both sums.
  const int64_t points = quest["addValue"].Int() * times;
  state.total += points;
  state.today += points;
  const int type = int(quest["type"].Int());
  state.got.Set(type, state.got[type] + int(times));
  // Guilds have no funds at the local server, so the player gets merits instead.
  Give(player, {{"type", tagAwardType::qatHonorVaule}, {"count", quest["guildCoin"].Int() * times}});
  // Both messages read the state, so they come after the changes above.
  TellCount(player, event, quest);
  TellInfo(player, event);
}

// Uses the same rule as the client, so the pieces that the client lists are those accepted here.
// The item's stype is what the rule takes as its grade.
bool Fits(const Value& quest, const ItemPtr& item) {
  const Value row = ItemRow(int(item->item_id));
  return Offerings::Fits(quest, item->item_id, int(row["type"].Int()), int(row["stype"].Int()));
}

// Takes only as many items of a stack as can still be offered.
void OfferUpFor(Player& player, const Value& quest, const List<Series>& items) {
  int64_t times = 0;
  for (const Series& series : items) {
    const ItemPtr item = FindItem(player, series);
    // An item that is gone or doesn't fit is passed over, and the rest still count.
    if (!item || !Fits(quest, item)) continue;
    // Count runs only after the loop, so `got` doesn't yet include this request and `times` must
    // be subtracted as well. With a limit of 10, 4 offered before and stacks of 5 and 3, the first
    // gives 5 and the second 1.
    const int64_t most = quest["maxTimes"].Int(),
                  left = most > 0 ? most - Get(player, kOpening).got[quest["type"].Int()] - times : item->num;
    const int64_t taken = std::min<int64_t>(item->num, left);
    if (taken <= 0) break;
    // Takes the new size of the stack, not the difference.
    ChangeCount(player, item, item->num - taken);
    times += taken;
  }
  if (times) Count(player, kOpening, quest, times);
}
void OfferUp(Player& player, int type, const List<Series>& items) {
  if (!GetDay(player, kOpening)) return;
  for (const Value& quest : GetQuests(kOpening))
    if (quest["type"].Int() == type) OfferUpFor(player, quest, items);
}

// Claims everything that is done, or hands in all items, so that the row always changes.
void ClaimQuest(Player& player, const Event& event, int type) {
  const Value quest = GetQuest(event, type);
  if (!quest || !GetDay(player, event)) return;
  const int got = Get(player, event).got[quest["type"].Int()];
  Value item{{"type", 0}, {"id", quest["value"]}, {"count", 1}};
  // For a quest that takes items, those in the bag count as done on top of those handed in. With a
  // limit of 5, 2 handed in and 10 in the bag, 12 is cut to 5 and 3 are taken now.
  const int64_t done = quest["deed"] ? CountDone(player, event, quest) : got + Count(player, item),
                times = std::min(done, GetMost(quest)) - got;
  item.Set("count", times);
  // Items must be paid before anything is counted; deeds cost nothing.
  if (times > 0 && (quest["deed"] || Pay(player, item))) Count(player, event, quest, times);
}

// The window doesn't say why an award can't be claimed.
void TellWhyNot(Player& player, bool was_had) {
  // Says nothing when room is lacking, as neither text would be true then.
  if (!player.Get<Refusal>().lacks_room) Notice(player, was_had ? "奖励已经领取" : "尚未达到领取条件");
}

void ClaimGift(Player& player, const Event& event, int tier) {
  const Value row = Cfg(event.table)[event.id ? "totalAward" : "allAwards"][tier];
  auto& state = Get(player, event);
  const Value awards = event.id ? ByMerges(player, row["awardLists"]) : row["awards"];
  if (!row || !GetDay(player, event)) return;
  // Tiers are measured by the total of the whole event, so points of earlier days help.
  if (state.tiers.Claim(player, tier, state.total >= row["needValue"].Int(), awards))
    player.Send(event.commands.tier_claimed, tier);
  else
    TellWhyNot(player, state.tiers.Has(tier));
}

void ClaimToday(Player& player, const Event& event, bool of_guild) {
  const Value cfg = Cfg(event.table);
  auto& state = Get(player, event);
  // Only in the first celebration does the guild's award need the points of all members. In the
  // later ones it is a second goal for the player's own points. The odd key "peyDayValue" is read
  // by the client, too.
  const int64_t points = of_guild && !event.id ? OfGuild(player, &GetToday) : state.today,
                need = cfg[of_guild   ? "guildPerDayValue"
                           : event.id ? "peyDayValue"
                                      : "perDayValue"]
                           .Int();
  const Value awards = event.id
                           ? ByMerges(player, cfg[of_guild ? "guildPerDayAwardLists" : "perDayAwardLists"])
                           : cfg[of_guild ? "guildPerAwards" : "perDayAwards"];
  const int row = of_guild ? 2 : 1;
  if (!GetDay(player, event)) return;
  // TellInfo carries both claimed flags, so it also serves as the answer to a claim.
  state.day.Claim(player, row, points >= need, awards) ? TellInfo(player, event)
                                                       : TellWhyNot(player, state.day.Has(row));
}

void ClaimRecharge(Player& player, const Event& event, int row) {
  const Value award = Cfg(event.table)["rechargeAward"][row];
  // A row that isn't in the table counts as not reached. Otherwise the recharge of today alone
  // decides.
  const bool is_reached = award && player.Get<Charge>().Today(player) >= award["needZs"].Int();
  // The day is checked first, so nothing is claimed outside the event. Unlike the other awards, a
  // refusal gives no notice from here.
  if (GetDay(player, event) && Get(player, event).recharge.Claim(player, row, is_reached, award["awards"]))
    TellRecharge(player, event);
}

void TellRank(Player& player) {
  auto members = GetGuild(player);
  // Members with equal points keep the order of the guild's list.
  std::ranges::stable_sort(members, std::greater(), [&](Person* who) { return GetTotal(player, *who); });
  List<Ranked> all;
  for (Person* who : members) all.Push({who->name, UChar(who->GetPosition()), Int(GetTotal(player, *who))});
  player.Send(kRanking, all);
}

// Only reports the new count, which CountDone works out from the deeds. One deed can move quests
// of several celebrations, and those that are over are skipped.
void FollowDeed(Player& player, const std::string& deed) {
  for (const Event& event : kLater)
    for (const Value& quest : GetQuests(event))
      if (quest["deed"].Str() == deed && GetDay(player, event)) TellCount(player, event, quest);
}

// The handlers keep a reference to the event, so it must outlive them. Pass the constants above,
// not a temporary.
Answers Answer(const Event& event) {
  return Answers()
      .Day([&event](Player& player) { BeginDay(player, event); })
      .On(event.commands.ask,
          [&event](Player& player) {
            // Tiers and recharge flags aren't repeated here; they are sent at the start of the day
            // and when one is claimed.
            TellCounts(player, event);
            TellInfo(player, event);
          })
      .On(event.commands.claim_tier, [&event](Player& player, int tier) { ClaimGift(player, event, tier); })
      .On(event.commands.claim_my_day, [&event](Player& player) { ClaimToday(player, event, false); })
      .On(event.commands.claim_guild_day, [&event](Player& player) { ClaimToday(player, event, true); });
}
Answers AnswerLater(const Event& event) {
  return Answer(event)
      .On(event.commands.claim, [&event](Player& player, int type) { ClaimQuest(player, event, type); })
      .On(event.commands.claim_recharge,
          [&event](Player& player, int row) { ClaimRecharge(player, event, row); });
}

const Answers first = Answer(kOpening)
                          .On(kOffer, &OfferUp)
                          .On(kAskRanking, &TellRank)
                          .Sample("CelebrationGiftView", "all", {{"row", 1}})
                          .Sample("CelebrationChooseView", "type", {{"row", 5}})
                          .AllowEmpty("CelebrationRankView");
[[maybe_unused]] const Answers later[]{
    AnswerLater(kLater[0]).Sample("CelebrationWingGiftView", "all", {{"row", 1}}),
    AnswerLater(kLater[1]).Sample("CelebrationWing2GiftView", "all", {{"row", 1}}),
    AnswerLater(kLater[2]).Sample("CelebrationMount2GiftView", "all", {{"row", 1}})};
const WorldEvents news =
    WorldEvents().Did([](Player& player, const std::string& deed, int, int) { FollowDeed(player, deed); });

}  // namespace
