// The secret realms at the local server. Bosses are back after a while, also before the hour that the client reckons with.
#include "core/require.h"
#include "game/ancient_secret/places.h"
#include "realm/boss.h"

using namespace SecretRealm;
using OBJ_ATTR::ACTOR_TAO_FA_POINT;

namespace {

void TellOneAncient(Player& player, int place);
void TellOneSword(Player& player, int place);

const BossLine ancient{{.sys_id = ProtocolIDConst::CrossServer,
                        .layers = [](Player&) { return GetBosses(Cfg("YuanGuMiJingConfig")); },
                        .price = [](const Value& boss, const Value&) { return boss["consume"]; },
                        .changed = &TellOneAncient}};

const BossLine sword{
    {.sys_id = ProtocolIDConst::CrossServer,
     .layers = [](Player&) { return GetBosses(Cfg("JianZhenMiJingCfg")); },
     .can = [](Player& player,
               const Value& boss) { return player.attrs[ACTOR_TAO_FA_POINT] >= boss["needPower"].Num(); },
     .entered =
         [](Player& player, int place, int) {
           const double costs = GetBosses(Cfg("JianZhenMiJingCfg"))[place]["needPower"].Num();
           player.SetAttr(ACTOR_TAO_FA_POINT, player.attrs[ACTOR_TAO_FA_POINT] - costs);
         },
     .changed = &TellOneSword}};

// --- the ancient one: who is there ---

UChar IsThere(Player& player, int place) { return UChar(!ancient.IsResting(player, place, 1)); }

void TellAncient(Player& player) {
  Body common{UChar(Common), UChar(Big - 1)};
  for (int place = 1; place < Big; ++place) common.Add(IsThere(player, place));
  player.Send(65, common);
  for (int place : {Big, HighBig}) player.Send(65, UChar(GetType(place)), UChar(1), IsThere(player, place));
}

void TellOneAncient(Player& player, int place) {
  player.As(ProtocolIDConst::CrossServer, [&] {
    player.Send(66, UChar(GetType(place)), UChar(std::min<int>(place, Big)), IsThere(player, place));
  });
}

// --- that of the swords: when they are back, and of the high boss whether he is away ---

int GetTime(Player& player, int place) {
  const double left = sword.GetLeft(player, place, 1);
  return place == HighBig ? left > 0 : int(std::ceil(std::max(left, 0.)));
}

void TellSword(Player& player) {
  Body all{UChar(Big - 1)};
  for (int place = 1; place < Big; ++place) all.Add(Int(GetTime(player, place)));
  player.Send(129, all, UInt(GetTime(player, Big)), Char(GetTime(player, HighBig)));
}

void TellOneSword(Player& player, int place) {
  player.As(ProtocolIDConst::CrossServer, [&] {
    player.Send(130, UChar(GetType(place)), UChar(std::min<int>(place, Big)), Int(GetTime(player, place)));
  });
}

// --- the way in ---

void Enter(const BossLine& realm, Player& player, MsgReader& in) {
  const int type = in.Char();
  realm.Enter(player, GetPlace(type, in.Char()), 1);
}

const Answers answers = Answers(ProtocolIDConst::CrossServer)
                            .Enter(&TellAncient)
                            .Enter(&TellSword)
                            .On(43, [](Player& player, MsgReader& in) { Enter(ancient, player, in); })
                            .On(85, [](Player& player, MsgReader& in) { Enter(sword, player, in); });

}  // namespace
