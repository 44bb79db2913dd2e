// Escorts at the local server: a cart goes where its owner has gone before, slower than that, and waits when it is left behind.
#include <deque>

#include "core/game_math.h"
#include "core/open_time.h"
#include "core/require.h"
#include "core/scene_table.h"
#include "game/escort/types.h"
#include "net/messages/system_0.h"
#include "realm/activity.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/fights.h"
#include "realm/people.h"
#include "realm/talk.h"

namespace {

constexpr int kStartNpc = 4701, kEndNpc = 4702;
constexpr int kNear = 10;  // tiles that the cart may be away from its owner

Value DartCfg() { return Cfg("DartActivityCfg"); }

extern const TimedActivity escort;

struct Escorts {
  double day = 0;
  int left = 0;
  bool is_double = false;
};
struct Cart {
  int tier = 0;
  int64_t id = 0;
  Spot spot = {};
  std::deque<Tile> trail = {};  // of its owner
  bool comes_along = true;      // through the door
};

// --- how many there are ---

bool IsDouble(Player& player) {
  return OpenTime::IsOpen(Cfg("StdActivityCfg")["YA_SONG"]["tOpenTime"], player.Get<ServerCalendar>().Now());
}
void Tell(Player& player) {
  Escorts& escorts = player.Get<Escorts>();
  if (player.Get<ServerCalendar>().IsNewDay(escorts.day)) escorts.left = int(DartCfg()["maxEscort"].Int());
  escorts.is_double = IsDouble(player);
  player.Send(2, UChar(escorts.left), UChar(escorts.is_double));
}

// --- the cart ---

Tile FindPlaceBeside(const Spot& spot) {
  for (auto [x, y] : {std::pair{-1, 1}, {1, 1}, {-1, 0}, {1, 0}, {0, 1}, {0, -1}})
    if (const Tile at{spot.at.x + x, spot.at.y + y}; IsFree({spot.scene_id, at})) return at;
  return spot.at;
}

void BringCart(Player& player) {
  Cart& cart = player.Get<Cart>();
  const Spot& here = player.Get<Spot>();
  cart.trail.clear();
  if (cart.comes_along) cart.spot = {here.scene_id, FindPlaceBeside(here)};
  if (cart.spot.scene_id != here.scene_id) return;
  Creature who = MakeMonster(int(DartCfg()["tBiaoche"][cart.tier]["id"].Int()), cart.spot.at);
  who.id = cart.id;
  who.step = 450;
  who.serves = {.power = 1, .is_led = true};
  cart.id = player.Get<World>().Add(player, std::move(who)).id;
}

bool IsAtDoor(Player& player) {
  constexpr int kReach = 3;
  return std::ranges::any_of(player.Get<World>().doors, [&](const Door& door) {
    return Distance(door.at, player.Get<Spot>().at) <= kReach;
  });
}

void Follow(Player& player, double elapsed) {
  constexpr int kBeside = 2;
  Cart& cart = player.Get<Cart>();
  Creature* who = player.Get<World>().Find(cart.id);
  const Tile owner = player.Get<Spot>().at;
  cart.comes_along = who && Distance(who->at, owner) <= kNear && IsAtDoor(player);
  if (!who) return;
  const int distance = Distance(who->at, owner);
  if (distance > kNear) return cart.trail.clear();             // it waits
  const auto crossing = std::ranges::find(cart.trail, owner);  // it needn't go round in circles
  crossing == cart.trail.end() ? cart.trail.push_back(owner)
                               : void(cart.trail.erase(crossing + 1, cart.trail.end()));
  while (!cart.trail.empty() && cart.trail.front() == who->at) cart.trail.pop_front();
  who->rest -= elapsed;
  if (who->rest > 0 || cart.trail.empty() || distance <= kBeside) return;
  if (!Step(player, *who, DirTo(who->at, cart.trail.front()))) Place(player, *who, cart.trail.front());
  cart.spot.at = who->at;
}

void Live(Player& player, double elapsed) {
  if (player.Get<Escorts>().is_double != IsDouble(player)) Tell(player);
}

void LoseCart(Player& player) {
  player.Get<World>().Remove(player, player.Get<Cart>().id);
  player.Get<Cart>() = {};
}

const TimedActivity escort{
    {.name = "YA_SONG",
     .seconds = 900,
     .follows = true,
     .info = [](Player& player) { return Body(UChar(player.Get<Cart>().tier), LL(player.Get<Cart>().id)); },
     .entered = &BringCart,
     .live = &Follow,
     .left = &LoseCart}};

// --- hired, and handed in ---

void Hire(Player& player, MsgReader& in) {
  const int tier = in.UChar();
  const Value row = DartCfg()["tBiaoche"][tier],
              price = GetCartPrice(row, tier, int(player.attrs[OBJ_ATTR::CREATURE_LEVEL]));
  Escorts& escorts = player.Get<Escorts>();
  if (!row || escorts.left <= 0 || Count(player, price) < price["count"].Int() || escort.Has(player)) return;
  if (player.Get<Spot>().scene_id != Cfg("StdNpc")[kStartNpc]["scene"].Int())
    return Notice(player, "请先到镖局总管处");
  player.Get<Cart>() = {.tier = tier};
  if (!escort.Enter(player)) return;
  Pay(player, price);
  player.Send(1, UChar(--escorts.left));
}

void HandIn(Player& player, const Creature& npc, const std::string& function) {
  const Creature* cart = player.Get<World>().Find(player.Get<Cart>().id);
  if (!escort.Has(player)) return Notice(player, "先去落霞镇雇一辆镖车吧");
  if (!cart || Distance(cart->at, npc.at) > kNear) return Notice(player, "镖车还没有到，再等等它");
  if (function.empty()) return Say(player, npc, NPC_DIALOG_TYPE::ESCORT_END, "hand");
  const Value awards = DartCfg()["tBiaoche"][player.Get<Cart>().tier]["Awards"];
  for (int times = IsDouble(player) ? 2 : 1; times > 0; --times) Give(player, awards);
  escort.Leave(player);
}

void Offer(Player& player, const Creature& npc) {
  SCNpcTalkAck talk;
  talk.is_open = true;
  talk.obj_id = npc.id;
  talk.talk_str = "这趟镖要送到落霞山谷，路上可不太平。{openLink;270;选一辆镖车}";
  player.Send(talk);
}

const WorldNews news = WorldNews(ProtocolIDConst::Activity)
                           .Talked([](Player& player, const Creature& npc, const std::string& function) {
                             if (npc.kind == kStartNpc) Offer(player, npc);
                             if (npc.kind == kEndNpc) HandIn(player, npc, function);
                             return npc.kind == kStartNpc || npc.kind == kEndNpc;
                           });

const Answers answers = Answers(ProtocolIDConst::Activity)
                            .Day(&Tell)
                            .Live(&Live)
                            .On(4, &Hire)
                            .On(22, [](Player& player, MsgReader&) {
                              const Spot& at = player.Get<Cart>().spot;
                              if (escort.Has(player))
                                player.Send(27, Int(at.scene_id), Str(ReadScene(at.scene_id)["name"].Str()),
                                            UShort(at.at.x), UShort(at.at.y));
                            });

}  // namespace
