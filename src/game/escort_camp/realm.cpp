// The escort of the camps at the local server. The townsfolk of each camp bring carts, too. The award for the player's cart depends on the
// place of his camp when he hands it in.
#include "core/require.h"
#include "game/escort_camp/commands.h"
#include "realm/activity.h"
#include "realm/bag.h"
#include "realm/cart.h"
#include "realm/cross.h"
#include "realm/people.h"
#include "realm/talk.h"

using enum OBJ_ATTR::Key;
using namespace EscortCampCmd;

namespace {

constexpr int kStartNpc = 4751, kEndNpc = 4752, kCamps = 3;
// The round's seconds include the wait at its start. With 595 left, GetReady gives 595 - 590 = 5,
// and from 590 on it is zero or less.
constexpr double kSeconds = 600, kReady = 10;

Value DartCfg() { return Cfg("CrossDartActCfg"); }

struct CampCart : Cart {
  int state = None;
};
// The counts are fractions because the townsfolk's carts grow a little with each update, while a
// player's cart adds a whole 1.
struct Camps {  // of the server
  int round = 0;
  double carts[kCamps] = {};  // delivered ones, by camp
};

// Declared ahead, as GetCamps asks it for the round while its own definition needs functions that
// call GetCamps.
extern const TimedActivity camp_escort;

Camps& GetCamps(Server& server) {
  Camps& camps = server.Get<Camps>();
  const int round = camp_escort.GetRanking(server).round;
  // There is no separate reset: the first access in a new round notices the other number and
  // starts again with zeros.
  if (camps.round != round) camps = {.round = round};
  return camps;
}
int GetFirst(Player& player) {
  const Camps& camps = GetCamps(player);
  // Camps count from 1. Of equal counts max_element takes the first, so {2.5, 2.5, 1} gives camp
  // 1, and so does a round without carts.
  return int(std::ranges::max_element(camps.carts) - camps.carts) + 1;
}
int GetPlace(Player& player) {
  const Camps& camps = GetCamps(player);
  const double own = camps.carts[GetCamp(player) - 1];
  // Only camps that are strictly ahead count, so equal ones share a place: with {3, 3, 1} the
  // first two are both first and the last is third.
  return 1 + int(std::ranges::count_if(camps.carts, [&](double carts) { return carts > own; }));
}

// --- messages ---

void TellState(Player& player) {
  const CampCart& cart = player.Get<CampCart>();
  player.Send(kState, cart.state, GetFirst(player));
  // The id is sent only for an accepted cart; with any other state the client clears its own.
  if (cart.state == Accepted) player.Send(kCart, cart.id);
}
void TellCamps(Player& player, const Ranking&) {
  const double* carts = GetCamps(player).carts;
  // The limit holds only for what is displayed. First and place are found from the full counts.
  auto count = [most = DartCfg()["maxRate"].Num()](double of) { return std::min(of, most); };
  if (camp_escort.Has(player)) player.Send(kBrought, count(carts[0]), count(carts[1]), count(carts[2]));
}

// --- the round ---

double GetReady(Player& player) { return camp_escort.GetLeft(player) - (kSeconds - kReady); }

void UpdateAll(Server& server, double elapsed) {
  constexpr double kPause = 75;  // seconds in which the fastest camp brings a cart
  double pause = kPause;
  // The pause grows by 10 after each camp: 75, 85 and 95 seconds for a cart. In 600 seconds that
  // makes 8, about 7.1 and about 6.3 carts.
  for (double& carts : GetCamps(server).carts) carts += elapsed / pause, pause += 10;
}

void Come(Player& player) {
  player.SetAttr(ACTOR_CAMP, GetCamp(player));
  player.Get<CampCart>().Come(player);
  // GetReady turns negative once the escort has begun, which the unsigned field of the message
  // can't hold.
  player.Send(kTime, std::max(GetReady(player), 0.), camp_escort.GetLeft(player));
  TellState(player);
}

void Leave(Player& player) {
  player.Get<CampCart>().Leave(player);
  // Accept takes only players in state None, so this is what lets a player who comes back fetch a
  // cart again.
  player.Get<CampCart>().state = None;
  for (int key : {ACTOR_CAMP, ACTOR_ESCORT_CAMP_ROLE}) player.SetAttr(key, 0);
  // Who comes back has to fetch a new cart, for which the rest of this round may be too short.
  if (camp_escort.GetPlayers(player).empty()) camp_escort.End(player);
}

// Removes the cart but keeps the result as the state, so no further cart is given out until the
// player leaves. The client is told last, when all of it is settled.
void End(Player& player, State state) {
  player.Get<CampCart>().Leave(player);
  player.Get<CampCart>().state = state;
  player.SetAttr(ACTOR_ESCORT_CAMP_ROLE, 0);
  TellState(player);
}

const TimedActivity camp_escort{
    {.type = DAILY_ACTIVITY_TYPE::ESCORT_CAMP,
     .scene_id = 1161,
     .seconds = kSeconds,
     .other_scenes = {1162},
     .has_own_info = true,
     .update_all = &UpdateAll,
     .entered = &Come,
     .update = [](Player& player, double elapsed) { player.Get<CampCart>().Follow(player, elapsed); },
     .tell = &TellCamps,
     .ended =
         [](Player& player, const Ranking&) {
           // Who has delivered already knows his result and keeps it. Everyone else is too late,
           // even without ever having taken a cart.
           if (player.Get<CampCart>().state != Delivered) End(player, TooLate);
         },
     .left = &Leave}};

// --- taken on, and handed in ---

void Accept(Player& player) {
  CampCart& cart = player.Get<CampCart>();
  // Any state but None refuses: a cart on its way as well as one that was delivered or came too
  // late.
  if (!camp_escort.Has(player) || cart.state != None) return Notice(player, "本轮已不能接镖");
  if (GetReady(player) > 0) return Notice(player, "押镖尚未开始，请稍候");
  // The cart is replaced as a whole, so nothing of an earlier one remains. The state is set along
  // with it, before TellState reports it.
  cart = {{.kind = int(DartCfg()["dartId"].Int()), .attrs = {{ACTOR_CAMP, double(GetCamp(player))}}},
          Accepted};
  cart.Come(player);
  player.SetAttr(ACTOR_ESCORT_CAMP_ROLE, GetCamp(player));
  TellState(player);
}

// Runs twice for one delivery: talking to the NPC comes without a function and offers the choice,
// and choosing it pays. State and distance are checked both times, as the cart may have changed in
// between.
void HandIn(Player& player, const Creature& npc, const std::string& function) {
  CampCart& cart = player.Get<CampCart>();
  if (cart.state != Accepted) return Notice(player, "先去接一辆镖车吧");
  if (!cart.IsNear(player, npc.at)) return Notice(player, "镖车还没有到，再等等它");
  if (function.empty()) return Say(player, npc, NPC_DIALOG_TYPE::ESCORT_CAMP_END, "hand");
  // Counted before the place is looked up, so the player's own cart helps his award: with {3, 2.5,
  // 0} the second camp gets 3.5 and is first, where it would have been second.
  GetCamps(player).carts[GetCamp(player) - 1] += 1;
  Give(player, DartCfg()["awardLists"][GetPlace(player)]["awards"]);
  // Ends the accepted state, so choosing again can't pay a second time.
  End(player, Delivered);
}

const WorldEvents news =
    WorldEvents().Talked([](Player& player, const Creature& npc, const std::string& function) {
      if (npc.kind == kStartNpc)
        function.empty() ? Say(player, npc, NPC_DIALOG_TYPE::ESCORT_CAMP_START, "accept") : Accept(player);
      if (npc.kind == kEndNpc) HandIn(player, npc, function);
      // Tells whether the NPC is one of the two that are handled here.
      return npc.kind == kStartNpc || npc.kind == kEndNpc;
    });

const Answers answers = Answers()
                            .On(kEnter,
                                [](Player& player) {
                                  const bool can =
                                      player.attrs[ACTOR_CIRCLE] >= DartCfg()["needCircle"].Num();
                                  if (can && camp_escort.CanEnter(player)) Transfer(player, GetEntry(1161));
                                })
                            .On(kAskCart,
                                [](Player& player, int) {
                                  // The camp in the request isn't used; the answer is about the
                                  // player's own cart. Without one the default spot is sent, which
                                  // the client reads as none.
                                  const CampCart& cart = player.Get<CampCart>();
                                  const bool has = cart.state == Accepted;
                                  const Spot at = has ? cart.spot : Spot{};
                                  player.Send(kCartAt, at.scene_id, at.at.x, at.at.y);
                                })
                            .Sample("EscortCampOpt2", "time", {{"seconds", 5}});

}  // namespace
