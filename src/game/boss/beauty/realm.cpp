/*
 * The local server's side of the beauties' bosses. The temple is only described, as data for
 * BossLine, while the personal bosses are run here with counters kept for each player. BeginDay()
 * fills the counters, Fight() and BuyFight() change them and send the whole list again, and
 * OnKill() gives the awards of the layer that Fight() stored.
 */
#include "core/require.h"
#include "game/boss/api.h"
#include "game/boss/beauty/commands.h"
#include "game/dungeon/api.h"
#include "realm/bag.h"
#include "realm/boss.h"
#include "realm/calendar.h"
#include "realm/dungeon.h"

using enum OBJ_ATTR::Key;
using namespace BeautyBossCmd;

namespace {

Value PersonalCfg() { return Cfg("BeautyBossCfg"); }
constexpr int kFights = 2, kBuys = 3;  // per day and boss

struct Beauties {
  double day = 0;
  // Entry n belongs to boss n, counted from 1, as BeginDay() pushes them in this order.
  List<Left> personal;
  int layer = 0;  // of the current fight
};

// --- the temple ---

const BossLine temple{
    {.enter = kEnter,
     .list = kBosses,
     .update = kBoss,
     .kind = Boss::Beauty,
     .layers = [](Player&) { return Cfg("BeautyTempleBoss")["allBoss"]; },
     .can_enter = [](Player& player,
                     const Value& layer) { return player.attrs[ACTOR_CIRCLE] >= layer["nCircle"].Num(); },
     .price = [](const Value& layer, const Value&) { return layer["consume"][1]; },
     .tries = {kTries, "BeautyTempleBoss", "PrivilegeBossmvAddTimes"}}};

// --- personal bosses ---

void TellPersonal(Player& player) { player.Send(kLeft, player.Get<Beauties>().personal); }

void BeginDay(Player& player) {
  Beauties& mine = player.Get<Beauties>();
  if (player.Get<ServerCalendar>().IsNewDay(mine.day)) {
    mine.personal.Clear();
    // Layer 1 sets the number of bosses for all layers, since the counters are kept by boss and
    // not by layer.
    for (int boss = 1; PersonalCfg()["allBoss"][1]["bossList"][boss]; ++boss)
      mine.personal.Push({UChar(boss), UChar(kFights), UChar(kBuys)});
  }
  TellPersonal(player);
}

void Fight(Player& player, int layer, int boss, int) {
  Beauties& mine = player.Get<Beauties>();
  const Value row = PersonalCfg()["allBoss"][layer], of = row["bossList"][boss];
  // Pay() stands last, so that no other refusal costs the player anything. An unknown layer or
  // boss is refused before its counter is read.
  if (!of || !CanEnterDungeon(player) || player.attrs[ACTOR_CIRCLE] < row["nCircle"].Num() ||
      mine.personal[boss].fights <= 0 || !Pay(player, row["consume"][1]))
    return;
  mine.personal.At(boss).fights -= 1;
  mine.layer = layer;
  TellPersonal(player);
  EnterDungeon(player, {.id = FubenID::BEAUTY_PERSONAL, .bosses = {int(of["nBossId"].Int())}});
}

void BuyFight(Player& player, int boss) {
  List<Left>& all = player.Get<Beauties>().personal;
  // Moves one from buys to fights: a new day's 2 fights and 3 buys become 3 and 2. So a boss
  // allows at most 5 fights a day.
  if (all[boss].buys <= 0 || !Pay(player, PersonalCfg()["nPerBuyConsume"][1])) return;
  all.At(boss).buys -= 1;
  all.At(boss).fights += 1;
  TellPersonal(player);
}

void OnKill(Player& player, Kill&) {
  const Beauties& mine = player.Get<Beauties>();
  // Needed because mine.layer keeps its value after the fight, so a kill elsewhere would bring the
  // awards again.
  if (player.Get<Spot>().fuben_id != FubenID::BEAUTY_PERSONAL) return;
  const Value awards = PersonalCfg()["allBoss"][mine.layer]["drops"];
  Give(player, awards);
  player.Send(kWon, awards);
}

const Answers answers = Answers().Day(&BeginDay).On(kFight, &Fight).On(kBuy, &BuyFight);
const WorldEvents news = WorldEvents().Killed(&OnKill);

}  // namespace
