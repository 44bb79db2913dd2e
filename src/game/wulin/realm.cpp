// The martial league at the local server. Townsfolk fight, too. Each victory brings points, and staying brings regular payments.
#include "core/common_const.h"
#include "core/require.h"
#include "game/wulin/commands.h"
#include "realm/activity.h"
#include "realm/bag.h"

using namespace WulinCmd;

namespace {

// The gold of one payment and the points of one victory.
constexpr int kPay = 500, kFall = 100;

// Declared ahead for the handler of victories below; the definition needs the functions in
// between.
extern const TimedActivity league;

// With 0 seconds no payment follows, so the amount is left out; the message allows that.
void TellPay(Player& player, int seconds) {
  seconds ? player.Send(kNextPay, seconds, kPay) : player.Send(kNextPay, 0);
}
void PayOnce(Player& player) { Give(player, {{"type", tagAwardType::qatBindGold}, {"count", kPay}}); }

// Sends the player's own rank and the list together, so the two always come from the same state of
// the ranking.
void TellRank(Player& player, const Ranking& ranking) {
  player.Send(kRanks, ranking.Find(player.name), ranking.ListAs());
}

void TellResult(Player& player, const Ranking& ranking) {
  const int rank = ranking.Find(player.name);
  // Looked up once for both the bag and the message, so the result window lists just what was
  // given.
  const Value awards = GetRankAwards(Cfg("wlzbCfg")["rankAwards"], rank);
  Give(player, awards);
  player.Send(kResult, ranking.GetResult(rank, awards));
}

// A payment every 20 seconds: a role that stays for a minute gets three, 1,500 bound gold in all.
// `ended` gives the awards by rank, which come on top of these.
const TimedActivity league{{.type = DAILY_ACTIVITY_TYPE::WULIN_ZHENG_BA,
                            .scene_id = 402,
                            .npc = 702,
                            .dialog = NPC_DIALOG_TYPE::WU_LIN,
                            .rival = 5,
                            .is_duel = true,
                            .pay_interval = 20,
                            .pay = &PayOnce,
                            .tell_pay = &TellPay,
                            .tell = &TellRank,
                            .ended = &TellResult}};

const WorldEvents falls = WorldEvents().Did([](Player& player, const std::string& deed, int, int) {
  // Other deeds bring no points. Ten victories make 1,000.
  if (deed == "beat") league.AddPoints(player, kFall);
});

const Answers answers =
    Answers()
        .Sample("ActWuLinResult", "result",
                {{"lines",
                  Value::List({"{wordcolor;ffdc3b;青衫客} 武林第一名", "{wordcolor;ffdc3b;白衣} 武林第二名",
                               "{wordcolor;ffdc3b;紫烟} 武林第三名"})},
                 {"mine", "我的排名：{wordcolor;48eb00;4}"},
                 {"awards", Value::List({{{"type", 0}, {"id", 276}, {"count", 5}}})}})
        .Sample(
            "ActWuLinAward", "award",
            {{"seconds", 20}, {"desc", "下次奖励"}, {"award", "在场奖励：{wordcolor;ffdc3b;500} 绑定元宝"}});

}  // namespace
