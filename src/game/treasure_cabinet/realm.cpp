// The treasure cabinet at the local server: new goods each hour, and tokens and a quest for killing bosses.
#include "core/game_math.h"
#include "core/require.h"
#include "game/treasure_cabinet/commands.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/charge.h"
#include "realm/claims.h"
#include "realm/people.h"
#include "realm/world.h"

namespace {

using CabinetCmd::kTiers;
constexpr double kHour = 3600;

struct Goods {
  Value row;  // {id, count, cost}
  bool is_sold = false;
};
// What the server keeps for one role. The arrays are indexed by tier from 1, so entry 0 stays
// unused.
struct Cabinet {
  List<Goods> goods[kTiers + 1];
  int tokens[kTiers + 1] = {}, refreshes[kTiers + 1] = {};  // of the day
  // The hour is the start of the one the goods were drawn for, in seconds, and tells BeginHour
  // when they are out of date.
  double hour = 0, day = 0;
  int quest = 1, kills = 0;  // 0: all were done today
  bool is_open = false;      // the role has the level for the window, so that kills count for the quest
};

void TellGoods(Player& player, int tier) {
  const auto& cabinet = player.Get<Cabinet>();
  List<CabinetCmd::Goods> all;
  for (const Goods& goods : cabinet.goods[tier])
    all.Push({Short(goods.row["id"].Int()), UChar(goods.row["count"].Int()), UShort(goods.row["cost"].Int()),
              UChar(goods.is_sold)});
  // Counts down to the end of the stored hour: 1200 seconds into it, 2400 are left. The hour must
  // therefore be up to date before goods are sent.
  const double left = cabinet.hour + kHour - player.Get<ServerCalendar>().Now();
  player.Send(CabinetCmd::kGoods, int(left), tier, all);
}

void PutOut(Player& player, int tier) {
  constexpr int kShown = 6;
  std::vector<Value> pool;
  for (const Value& row : Cfg("RealmCabinetGoods")[tier]) pool.push_back(row);
  auto& goods = player.Get<Cabinet>().goods[tier];
  goods.Clear();
  // Draws without putting back, so a row appears at most once. A pool of fewer than six rows is
  // shown whole, and an empty one gives an empty list.
  for (int left = kShown; left > 0 && !pool.empty(); --left) {
    const auto drawn = pool.begin() + GameMath::Rand(0, int(pool.size()) - 1);
    // Copied before the erase, which makes the iterator invalid.
    goods.Push({*drawn});
    pool.erase(drawn);
  }
  TellGoods(player, tier);
}

void TellCounts(Player& player) {
  const auto& tokens = player.Get<Cabinet>().tokens;
  player.Send(CabinetCmd::kTokens,
              CabinetCmd::Tokens{UShort(tokens[1]), UShort(tokens[2]), UShort(tokens[3]), UShort(tokens[4])});
}
void TellQuest(Player& player) {
  const auto& cabinet = player.Get<Cabinet>();
  // Until the window is open to the role, quest 0 is sent in place of the stored one.
  player.Send(CabinetCmd::kQuest, cabinet.is_open ? cabinet.quest : 0, cabinet.kills);
}
void Open(Player& player) {
  auto& cabinet = player.Get<Cabinet>();
  // Called again and again from the update and from kills; once is_open is set it ends at the
  // first test, so the quest is told once.
  if (cabinet.is_open || !HasOpened(player, "TreasureCabinet")) return;
  cabinet.is_open = true;
  TellQuest(player);
}

// True if the goods have changed.
bool BeginHour(Player& player) {
  // Cuts the time down to a full hour: 7500 becomes 7200.
  const double now = player.Get<ServerCalendar>().Now(), hour = now - std::fmod(now, kHour);
  // Stores the hour before any goods are put out, because PutOut sends the seconds left, which are
  // worked out from it.
  if (std::exchange(player.Get<Cabinet>().hour, hour) == hour) return false;
  for (int tier = 1; tier <= kTiers; ++tier) PutOut(player, tier);
  return true;
}

void BeginDay(Player& player) {
  auto& cabinet = player.Get<Cabinet>();
  if (player.Get<ServerCalendar>().IsNewDay(cabinet.day)) {
    std::ranges::fill(cabinet.tokens, 0);
    std::ranges::fill(cabinet.refreshes, 0);
    cabinet.quest = 1, cabinet.kills = 0;
  }
  // A new hour has already sent each tier through PutOut. Otherwise the existing goods are sent
  // here, so the client gets them once either way.
  if (!BeginHour(player))
    for (int tier = 1; tier <= kTiers; ++tier) TellGoods(player, tier);
  TellCounts(player);
  TellQuest(player);
}

void Refresh(Player& player, int tier) {
  const Value cfg = Cfg("TreasureCfg")["zbLibs"][tier];
  // A tier without a row ends here, before it is used as an index for refreshes.
  if (!cfg) return;
  int& times = player.Get<Cabinet>().refreshes[tier];
  if (times >= cfg["refreshMax"].Int()) return Notice(player, "今日更换次数已用完");
  // Paying is the last test, so a refusal costs nothing, and the refresh is counted after the
  // payment has gone through.
  if (!player.Spend(cfg["needZx"].Int())) return Notice(player, "钻石不足");
  ++times;
  PutOut(player, tier);
}

void Sell(Player& player, int tier, int place) {
  if (tier < 1 || tier > kTiers) return;
  auto& all = player.Get<Cabinet>().goods[tier];
  // A copy, so the award and price stay as they were read; the sold mark further down has to go
  // through the list itself.
  const Goods goods = all[place];
  const Value award{{"type", 0}, {"id", goods.row["id"]}, {"count", goods.row["count"]}},
      price{
          {"type", 0}, {"id", Cfg("TreasureCfg")["zbLibs"][tier]["needItem"]}, {"count", goods.row["cost"]}};
  // The order matters: Pay takes the tokens and so runs last, after the goods are known to exist,
  // to be unsold and to fit into the bag.
  if (!goods.row || goods.is_sold || !HasRoom(player, award) || !Pay(player, price)) return;
  all.At(place).is_sold = true;
  Give(player, award);
  player.Send(CabinetCmd::kSold, tier, place);
}

// --- bosses ---

struct Tokens {
  int tier = 0, count = 0;
};
bool IsOf(const Value& layers, const char* bosses, const char* id, int monster) {
  for (const Value& layer : layers)
    for (const Value& boss : layer[bosses])
      if (boss[id].Int() == monster) return true;
  return false;
}
Tokens GetTokens(Player& player, int monster) {
  constexpr int kScene = 10;  // a monster's id is its scene's and one digit more
  // Compares ids without their last digit, so 1234 and 1239 both belong to 123. The first matching
  // row decides.
  for (const Value& row : Cfg("TreasureCfg")["killAddItem"])
    if (row["nBossId"].Int() / kScene == monster / kScene)
      return {int(row["nIndex"].Int()), int(row["count"].Int())};
  const Value merged = CombineRow(player, Cfg("CombinBossList")["comLists"]);
  const bool is_ancient = IsOf(merged["allGrade"], "bossList", "nBossId", monster) ||
                          IsOf(Cfg("ReinBossCfg")["allGrade"], "bossLists", "bossId", monster);
  // The default has tier 0, which the caller takes as no tokens for this monster.
  return is_ancient ? Tokens{kTiers, CabinetCmd::kAncientTokens} : Tokens();
}

void OnKill(Player& player, Kill& kill) {
  // Checks the level right here and not just at the next update, so a kill made directly after
  // reaching it already counts.
  Open(player);
  auto& cabinet = player.Get<Cabinet>();
  if (!kill.is_boss || !cabinet.is_open) return;
  const Value cfg = Cfg("TreasureCfg");
  if (const auto [tier, most] = GetTokens(player, kill.monster_id); tier) {
    // Caps the tokens at what is left for the day: with a maximum of 10, 9 earned and 2 due, one
    // is given. At the maximum the count is 0 and nothing happens.
    const int count = std::min(most, int(cfg["maxCount"][tier].Int()) - cabinet.tokens[tier]);
    const Value tokens{{"type", 0}, {"id", cfg["zbLibs"][tier]["needItem"]}, {"count", count}};
    // Without room the tokens are neither given nor counted, so the day's allowance remains for
    // later bosses.
    if (count > 0 && HasRoom(player, tokens)) {
      Give(player, tokens);
      cabinet.tokens[tier] += count;
      TellCounts(player);
    }
  }
  // Separate from the tokens: a boss that gives none still counts for the quest. Kills stop at the
  // number needed and wait there until the reward is taken.
  if (!cabinet.quest || cabinet.kills >= cfg["questInfo"][cabinet.quest]["need"].Int()) return;
  ++cabinet.kills;
  TellQuest(player);
}

// The number the client sends is ignored; the stored quest decides what is rewarded. A bag without
// room leaves the quest as it is, so it can be ended later.
void EndQuest(Player& player, int) {
  auto& cabinet = player.Get<Cabinet>();
  const Value all = Cfg("TreasureCfg")["questInfo"], quest = all[cabinet.quest];
  if (!quest || cabinet.kills < quest["need"].Int() || !HasRoom(player, quest["awards"])) return;
  GiveReward(player, quest["awards"]);
  // Goes on to the next row, or to 0 after the last. With three quests, 3 is followed by 0, and
  // BeginDay sets 1 again on a new day.
  cabinet.quest = all[cabinet.quest + 1] ? cabinet.quest + 1 : 0;
  cabinet.kills = 0;
  TellQuest(player);
}

// The update looks at the hour and the level throughout play, so new goods and the quest appear
// without a new login.
const Answers answers = Answers()
                            .Day(&BeginDay)
                            .Update([](Player& player, double) {
                              BeginHour(player);
                              Open(player);
                            })
                            .On(CabinetCmd::kRefresh, &Refresh)
                            .On(CabinetCmd::kBuy, &Sell)
                            .On(CabinetCmd::kEndQuest, &EndQuest);
const WorldEvents news = WorldEvents().Killed(&OnKill);

}  // namespace
