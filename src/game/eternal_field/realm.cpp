// The fields of totems and of the ascended at the local server: kills of a day, which can be bought, and the
// revival of bosses.
#include "core/require.h"
#include "game/boss/api.h"
#include "game/eternal_field/commands.h"
#include "realm/bag.h"
#include "realm/boss.h"
#include "realm/calendar.h"
#include "realm/drops.h"
#include "realm/forge.h"
#include "realm/people.h"

namespace {

// Seconds from a king's death until its loot lies on the ground. The client is told the same span
// times 1000, as 5000.
constexpr double kFalls = 5;
constexpr int kKillsADay = 10;

struct EternalCounts {
  int kills = 0, revived = 0, bought = 0;
  // Never more than kills: Buy raises both by one, and PayKill lowers it when kills falls below
  // it.
  int paid = 0;    // bought kills that are left, which stay after midnight
  double day = 0;  // the day of these counts
};
struct EternalFall {  // of a king
  double left = 0;
  Spot at;
  Value drops;
};

// One field with its own config table, commands and counts. The callbacks made by Describe and
// Answer keep this, so an EternalLine has to outlive them.
struct EternalLine {
  const char* table;
  EternalFieldCmd::Field cmds;
  int kind;
  const char* level;  // name in AllLevels; "": all roles have the same

  Value GetCfg() const { return Cfg(table); }
  // Counts are kept by table name, so the two fields don't share them. The first call for a player
  // makes an entry of zeros.
  EternalCounts& Get(Player& player) const {
    struct All {
      std::map<std::string, EternalCounts> of_table;
    };
    return player.Get<All>().of_table[table];
  }

  void TellCounts(Player& player) const {
    const EternalCounts& mine = Get(player);
    constexpr int kMostTold = 127;  // a message holds no more
    player.Send(cmds.counts, std::min(mine.kills, kMostTold), mine.revived, mine.bought);
  }
  // The assignment replaces the whole struct, so paid and day are carried over by hand, while
  // revived and bought fall to 0. With 2 paid kills left, the new day starts at 12.
  void Renew(Player& player) const {
    EternalCounts& mine = Get(player);
    if (player.Get<ServerCalendar>().IsNewDay(mine.day))
      mine = {.kills = kKillsADay + mine.paid, .paid = mine.paid, .day = mine.day};
    TellCounts(player);
  }
  // The limit is tested before Pay, so a player who has reached it isn't charged.
  void Buy(Player& player) const {
    EternalCounts& mine = Get(player);
    if (mine.bought >= GetCfg()["buyTimes"].Int() || !Pay(player, GetCfg()["buyConsume"][1])) return;
    ++mine.bought;
    ++mine.kills;
    ++mine.paid;
    TellCounts(player);
  }

  // Returns true if one of the day's kills was spent. A king in a field with levels costs none:
  // its drops are settled here and wait in the list that falls works off.
  bool PayKill(Player& player, const Kill& kill, int layer, int boss) const {
    if (*level && boss == EternalFieldCmd::kKing) {  // its loot falls later
      const Value row = GetCfg()["allGrade"][layer];
      player.Get<std::vector<EternalFall>>().push_back(
          {kFalls, kill.at, BossLayers::GetDrops(row, row["bossLists"][boss])});
      player.Send(EternalFieldCmd::kFalls, 1, layer, kFalls * 1000);
      return false;
    }
    EternalCounts& mine = Get(player);
    if (!mine.kills) return Notice(player, "击杀次数已用完，首领只留下普通掉落"), false;
    // Free kills go first. From 11 kills with 1 paid, ten kills leave 1 and 1, and the eleventh
    // takes both to 0.
    mine.paid = std::min(mine.paid, --mine.kills);
    return TellCounts(player), true;
  }

  BossLine::Config Describe() const {
    return {.enter = cmds.enter,
            .list = cmds.bosses,
            .query = cmds.ask,
            .update = cmds.boss,
            .kind = kind,
            .layers = [this](Player&) { return GetCfg()["allGrade"]; },
            .can_enter =
                [this](Player& player, const Value& layer) {
                  return !*level || player.Get<AllLevels>().of_line[level][{}] >= layer["needLevel"][1].Int();
                },
            .pay_kill = [this](Player& player, const Kill& kill, int layer,
                               int boss) { return PayKill(player, kill, layer, boss); },
            .tombs = true};
  }
  Answers Answer(const BossLine& bosses) const {
    return Answers()
        .Day([this](Player& player) { Renew(player); })
        .On(cmds.call_back,
            [this, &bosses](Player& player, int monster) {
              // The revival is counted after Revive has returned true, so a failed one doesn't use
              // up the day's number.
              EternalCounts& mine = Get(player);
              if (mine.revived >= GetCfg()["reliveTimes"].Int() ||
                  !bosses.Revive(player, monster, GetCfg()["reliveConsumes"]))
                return;
              ++mine.revived;
              TellCounts(player);
            })
        .On(cmds.buy, [this](Player& player) { Buy(player); });
  }
};

// These constants are built in the order they stand in. The bosses hold a pointer to their line,
// and the answers refer to both, so keep lines, bosses and answers in this order.
const EternalLine totems{"EternalFieldCfg", EternalFieldCmd::kTotems, Boss::Totem, ""},
    ascended{"FeiShengJinDiCfg", EternalFieldCmd::kAscended, 0, "FlyUp"};
const BossLine totem_bosses{totems.Describe()}, ascended_bosses{ascended.Describe()};
const Answers totem_answers = totems.Answer(totem_bosses),
              ascended_answers = ascended.Answer(ascended_bosses);

// Loot whose time is up is put down if the player is still in the king's scene. Otherwise the
// entry goes and the loot is lost.
const Answers falls = Answers().Update([](Player& player, double elapsed) {
  std::erase_if(player.Get<std::vector<EternalFall>>(), [&](EternalFall& fall) {
    if ((fall.left -= elapsed) > 0) return false;
    if (fall.at.scene_id == player.Get<Spot>().scene_id)
      for (const Value& drop : fall.drops) PutDown(player, fall.at, drop);
    return true;
  });
});

}  // namespace
