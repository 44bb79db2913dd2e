// The sky dungeon at the local server. After a defeat the role asks all other players for help; a helper fights on the role's layer.
#include "core/format.h"
#include "core/require.h"
#include "game/sky_dungeon/commands.h"
#include "net/messages/system_9.h"
#include "realm/bag.h"
#include "realm/dungeon.h"
#include "realm/forge.h"
#include "realm/people.h"
#include "realm/strength.h"

using namespace SkyDungeonCmd;

namespace {

constexpr int kFuben = 18, kSeconds = 300;

struct Sky {
  int layer = 0, fights_for = 0;
  int64_t helps = 0;  // id of the person who is helped; 0: none
  int result = 0;     // of the last fight, until it is sent
};

Value GetRow(int layer) { return Cfg("SkyDungeonLevels")[layer]; }
bool IsThere(Player& player) { return player.Get<Spot>().fuben_id == kFuben; }

int GetLayer(Person& who) {
  constexpr int kLevels = 20;  // of a townsman, per layer
  return who.is_townsman ? int(who.Attr(OBJ_ATTR::CREATURE_LEVEL)) / kLevels : who.Get<Sky>().layer;
}

// The boss's shield absorbs part of the damage, unless the suit of holy equipment is strong enough.
bool Fight(Player& player, int layer) {
  const Value row = GetRow(layer);
  if (!row || !EnterDungeon(player, {.id = kFuben, .seconds = kSeconds})) return false;
  const Tile here = GetEntry(player.Get<Spot>().scene_id).at;
  const bool is_weak = player.Get<AllLevels>().of_line["HolyEquip"][{}] < row["nShieldLev"].Int();
  const double held = is_weak ? row["delAttact"].Num() / 10000 : 0;
  constexpr int kFirst = 80, kHarder = 4;  // level of the first boss, and levels per layer
  Creature boss =
      MakeGuard(player, int(row["nBossId"].Int()), {here.x, here.y + 6}, kFirst + kHarder * (layer - 1));
  boss.hp = boss.max_hp /= 1 - held;
  player.Get<World>().Add(player, std::move(boss));
  player.Get<Sky>().fights_for = layer;
  return true;
}

void Challenge(Player& player) {
  Sky& sky = player.Get<Sky>();
  if (Fight(player, sky.layer + 1)) sky.helps = 0;
}

void Help(Player& player, Person& who) {
  if (!who.IsThere()) return Notice(player, who.name + "不在线");
  if (!GetRow(GetLayer(who) + 1)) return Notice(player, "对方已通关全部天关");
  if (who.player == &player || !Fight(player, GetLayer(who) + 1)) return;
  player.Get<Sky>().helps = who.id;
  player.Send(kHelping, GetLayer(who));
}

// A role whose link was lost is still in its fight, which may be won already.
void Tell(Player& player) {
  const Sky& sky = player.Get<Sky>();
  player.Send(kLayer, sky.layer);
  if (!IsThere(player)) return;
  if (sky.helps) player.Send(kHelping, sky.fights_for - 1);
  if (CanEnterDungeon(player, false)) player.Send(kResult, Won);
}

void Clear(Player& player) {
  Sky& sky = player.Get<Sky>();
  Give(player, GetRow(++sky.layer)["showDrops"]);
  player.Send(kLayer, sky.layer);
}

void AskForHelp(const Person& who, int layer, Player& reader) {
  SCSystemMsg call;
  call.tips_type = tagTipmsgType::ttChatWindow;
  call.content = Format("%s在天关第%d层受阻，{skyHelp;前去协助;%d}", {who.name, layer + 1, who.id});
  reader.Send(call);
}

// After a victory of the player, a townsman on a lower layer asks for help.
void LetTownsmanAsk(Player& player) {
  for (Person* who : People::All(player))
    if (who->is_townsman && GetLayer(*who) < player.Get<Sky>().layer)
      return AskForHelp(*who, GetLayer(*who), player);
}

void Update(Player& player, double) {
  Sky& sky = player.Get<Sky>();
  const int result = std::exchange(sky.result, 0);
  if (!result) return;
  player.Send(kResult, result);
  if (result == Lost && !sky.helps)
    for (Player* other : People::Others(player)) AskForHelp(People::Me(player), sky.layer, *other);
  if (result == Won && !sky.helps) LetTownsmanAsk(player);
}

void Win(Player& player, Kill&) {
  Sky& sky = player.Get<Sky>();
  if (!IsThere(player)) return;
  sky.result = Won;
  const Person* who = People::Find(player, sky.helps ? sky.helps : player.role_id);
  Player* winner = who ? who->player : nullptr;
  if (!winner && !(who && who->is_townsman)) Notice(player, "对方已离线，未能通关本层");
  if (winner && winner->Get<Sky>().layer + 1 == sky.fights_for)  // not cleared yet
    Clear(*winner);
}

const Answers answers = Answers()
                            .Enter(&Tell)
                            .On(kFight, &Challenge)
                            .On(kHelp, &Help)
                            .Update(&Update)
                            .Sample("SkyDungeonTip", "param",
                                    {{"cfg", {{"lv", 1}, {"txt", "提升圣装"}, {"link", "Role#HoleEquip"}}}});
const WorldEvents news = WorldEvents().Killed(&Win).Died([](Player& player, const std::string&) {
  if (IsThere(player)) player.Get<Sky>().result = Lost;
});

}  // namespace
