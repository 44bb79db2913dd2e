/*
 * Runs the fight for flags on the local server. The activity guild_flag keeps time, points and
 * ranking and calls the functions here, while flags keeps the holders. Both meet in GetRate, which
 * turns the flags of a player's guild into the factor for points, experience and coins. The
 * ranking lists players, and OfGuilds sums it up by guild for the result.
 */
#include "core/require.h"
#include "game/guild_flag/commands.h"
#include "game/guild_flag/types.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/flags.h"
#include "realm/guild_names.h"

using namespace GuildFlagCmd;

namespace {

constexpr int kPause = 20, kCoins = 500;  // after each pause, times the player's rate

// Declared ahead because the functions below use both objects, while the definitions further down
// need those functions.
extern const TimedActivity guild_flag;
extern const GuildFlags flags;

Value Captures() { return Cfg("GuildCaptureCfg")["captures"]; }
// No flag gives 1 and two flags give 3, so a pause then pays 3 * 500 = 1500 coins and three times
// the share of experience.
int GetRate(Player& player) { return 1 + flags.Count(player, guild_flag.GetGuild(player)); }
int GetExp(Player& player) { return GetExpShare(player, 20000) * GetRate(player); }

void Tell(Player& player, const Ranking&) {
  player.Send(kFlags, flags.GetHolder(player, 1), flags.GetHolder(player, 2), flags.GetHolder(player, 3),
              GetRate(player));
  // The holders go to the player in any case, the personal details only if he takes part.
  if (guild_flag.Has(player)) guild_flag.TellInfo(player);
}

void TellPay(Player& player, int seconds) {
  seconds ? player.Send(kNextPay, seconds, GetExp(player), kCoins * GetRate(player))
          : player.Send(kNextPay, 0);
}
// Works out the rate anew, so a flag won or lost since TellPay changes what is paid.
void PayOnce(Player& player) {
  AddExp(player, GetExp(player));
  Give(player, {{"type", tagAwardType::qatBindCoin}, {"count", kCoins * GetRate(player)}});
}

void TellResult(Player& player, const Ranking& ranking) {
  // The rank is the player's own and decides his awards, although the lines of the result compare
  // guilds.
  const int rank = ranking.Find(player.name);
  const Value awards = GetRankAwards(GetFlagRankAwards(player.Get<ServerCalendar>().GetOpenDays()), rank);
  Give(player, awards);
  player.Send(kResult, ranking.OfGuilds().GetResult(rank, awards));
}

const TimedActivity guild_flag{
    {.type = DAILY_ACTIVITY_TYPE::GUILD_FLAG,
     .scene_id = 1381,
     .npc = 742,
     .dialog = NPC_DIALOG_TYPE::GUILD_FLAG,
     .rival = 3,
     .guilds = GuildNames::Rivals(),
     .needs_guild = true,
     .update_all = [](Server& server, double elapsed) { flags.Update(server, elapsed); },
     .info =
         [](Player& player, double left) {
           // May name guild_flag inside its own initialiser, because the body runs only when the
           // details are asked for.
           const Ranking& ranking = guild_flag.GetRanking(player);
           return Body(
               Info{UInt(left), UInt(ranking.GetPoints(player.name)), UChar(ranking.Find(player.name))});
         },
     .update =
         [](Player& player, double elapsed) {
           flags.Show(player);
           // Time present is what earns points: 2 seconds at rate 3 hand over 6.
           guild_flag.AddPoints(player, elapsed * GetRate(player));
         },
     .pay_interval = kPause,
     .pay = &PayOnce,
     .tell_pay = &TellPay,
     .tell = &Tell,
     .ended = &TellResult}};

// Comes after guild_flag, which it takes as its activity.
const GuildFlags flags{{.activity = guild_flag, .scene_id = 1381, .rows = &Captures}};

const Answers answers =
    Answers()
        .On(kAskStanding,
            [](Player& player) {
              player.Send(ActivityCmd::kFlagStanding, guild_flag.GetRanking(player).GetStanding(player.name));
            })
        .Sample("ActGuildFlagResult", "result",
                {{"lines",
                  Value::List({"{wordcolor;ffdc3b;听雨阁} 行会第一名", "{wordcolor;ffdc3b;凌云阁} 行会第二名",
                               "{wordcolor;ffdc3b;铁血盟} 行会第三名"})},
                 {"mine", "我的排名：{wordcolor;48eb00;4}"},
                 {"awards", Value::List({{{"type", 0}, {"id", 276}, {"count", 5}}})}})
        .Sample("ActGuildFlagAward", "award",
                {{"seconds", 20},
                 {"desc", "下次奖励"},
                 {"award", "在场奖励：{wordcolor;ffdc3b;4万} 经验  {wordcolor;ffdc3b;1000} 绑定金币"}});

}  // namespace
