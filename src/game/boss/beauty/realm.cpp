#include "core/require.h"
#include "game/boss/api.h"
#include "realm/bag.h"
#include "realm/boss.h"
#include "realm/calendar.h"
#include "realm/dungeon.h"

using enum OBJ_ATTR::Key;

namespace {

Value PersonalCfg() { return Cfg("BeautyBossCfg"); }
constexpr int kFights = 2, kBuys = 3;  // a day, of each boss

struct Beauties {
  double day = 0;
  struct Left {
    int fights = kFights, buys = kBuys;
  };
  std::map<int, Left> personal;  // by boss
  int layer = 0;                 // which of them now
};

// --- the temple ---

const BossLine temple{
    {.sys_id = ProtocolIDConst::Misc2,
     .list = 132,
     .list_form = "#*pt",
     .update = 133,
     .update_form = "Lpt",
     .kind = Boss::Beauty,
     .layers = [](Player&) { return Cfg("BeautyTempleBoss")["allBoss"]; },
     .can = [](Player& player,
               const Value& layer) { return player.attrs[ACTOR_CIRCLE] >= layer["nCircle"].Num(); },
     .price = [](const Value& layer, const Value&) { return layer["consume"]; },
     .tries = {1, "BeautyTempleBoss", "PrivilegeBossmvAddTimes"}}};
const Answers entries = Answers(ProtocolIDConst::Misc3).On(1, [](Player& player, MsgReader& in) {
  temple.Enter(player, in.UChar(), 1);
});

// --- those that one fights alone ---

void TellPersonal(Player& player) {
  Beauties& mine = player.Get<Beauties>();
  const int count = int(PersonalCfg()["allBoss"][1]["bossList"].Count());
  Body list;
  for (int boss = 1; boss <= count; ++boss)
    list.Add(UChar(boss), UChar(mine.personal[boss].fights), UChar(mine.personal[boss].buys));
  player.Send(156, UChar(count), list);
}

void BeginDay(Player& player) {
  Beauties& mine = player.Get<Beauties>();
  if (player.Get<ServerCalendar>().IsNewDay(mine.day)) mine.personal.clear();
  TellPersonal(player);
}

void Fight(Player& player, MsgReader& in) {
  const int layer = in.UChar(), boss = in.UChar();
  Beauties& mine = player.Get<Beauties>();
  const Value cfg = PersonalCfg(), row = cfg["allBoss"][layer], of = row["bossList"][boss];
  const Spot here = player.Get<Spot>();
  if (!of || here.fuben_id || !CanEnterDungeon(player) || player.attrs[ACTOR_CIRCLE] < row["nCircle"].Num() ||
      mine.personal[boss].fights <= 0 || !Pay(player, row["consume"]))
    return;
  --mine.personal[boss].fights;
  mine.layer = layer;
  TellPersonal(player);
  EnterDungeon(player, {.id = int(cfg["nFbId"].Int()),
                        .scene_id = int(cfg["nSceneId"].Int()),
                        .monsters = {int(of["nBossId"].Int())}});
}

void BuyFight(Player& player, MsgReader& in) {
  const int boss = in.UChar();
  Beauties::Left& left = player.Get<Beauties>().personal[boss];
  if (left.buys <= 0 || !Pay(player, PersonalCfg()["nPerBuyConsume"])) return;
  --left.buys;
  ++left.fights;
  TellPersonal(player);
}

void OnKill(Player& player, Kill&) {
  const Beauties& mine = player.Get<Beauties>();
  if (player.Get<Spot>().fuben_id != PersonalCfg()["nFbId"].Int(-1)) return;
  const Value awards = PersonalCfg()["allBoss"][mine.layer]["drops"];
  Give(player, awards);
  Body list;
  for (const Value& award : awards)
    list.Add(UChar(award["type"].Int()), Int(award["id"].Int()), Int(award["count"].Int()));
  player.Send(159, Char(awards.Count()), list);
}

const Answers answers = Answers(ProtocolIDConst::Misc2).Day(&BeginDay).On(115, &Fight).On(132, &BuyFight);
const WorldNews news = WorldNews(ProtocolIDConst::Misc2).Killed(&OnKill);

}  // namespace
