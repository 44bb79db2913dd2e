/*
 * Runs escorts at the local server, from the daily count to the awards. Talking to the first NPC
 * offers the list of carts, Hire checks the request and enters the timed activity, and the
 * activity moves the Carriage along with each update. Talking to the second NPC hands the cart in,
 * which gives the awards and leaves the activity. The count lives in Escorts and the cart in
 * Carriage, both kept for each player.
 */
#include "core/open_time.h"
#include "core/require.h"
#include "core/scene_table.h"
#include "game/escort/commands.h"
#include "game/escort/types.h"
#include "net/messages/system_0.h"
#include "realm/activity.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/cart.h"
#include "realm/fights.h"
#include "realm/people.h"
#include "realm/talk.h"

using namespace EscortCmd;

namespace {

// Kinds of NPC: carts are hired at the first and handed in at the second.
constexpr int kStartNpc = 4701, kEndNpc = 4702;

Value DartCfg() { return Cfg("DartActivityCfg"); }

// is_double is what the client was last told, not necessarily what holds now; Update compares the
// two.
struct Escorts {
  double day = 0;
  int left = 0;
  bool is_double = false;
};
struct Carriage : Cart {
  int tier = 0;
};

// --- escorts left today ---

bool IsDouble(Player& player) {
  return OpenTime::IsOpen(Cfg("StdActivityCfg")[int(DAILY_ACTIVITY_TYPE::YA_SONG)]["tOpenTime"],
                          player.Get<ServerCalendar>().Now());
}
// Fills the count up on a new day before it is sent, and notes the doubling it reports.
void Tell(Player& player) {
  Escorts& escorts = player.Get<Escorts>();
  if (player.Get<ServerCalendar>().IsNewDay(escorts.day)) escorts.left = int(DartCfg()["maxEscort"].Int());
  escorts.is_double = IsDouble(player);
  player.Send(kToday, escorts.left, escorts.is_double);
}

void Update(Player& player, double elapsed) {
  // Tell stores the new value, so a change is sent once and not at each update.
  if (player.Get<Escorts>().is_double != IsDouble(player)) Tell(player);
}

const TimedActivity escort{
    {.type = DAILY_ACTIVITY_TYPE::YA_SONG,
     .seconds = 900,
     .follows = true,
     .info =
         [](Player& player, double left) {
           // The client gets the tier and the id from here, so the Carriage must be set before the
           // activity is entered.
           const Carriage& cart = player.Get<Carriage>();
           return Body(Info{UInt(left), UChar(cart.tier), LL(cart.id)});
         },
     .entered = [](Player& player) { player.Get<Carriage>().Come(player); },
     .update = [](Player& player, double elapsed) { player.Get<Carriage>().Follow(player, elapsed); },
     .left = [](Player& player) { player.Get<Carriage>().Leave(player); }}};

// --- hired, and handed in ---

void Hire(Player& player, int tier) {
  const Value row = DartCfg()["tBiaoche"][tier],
              price = GetCartPrice(row, tier, int(player.attrs[OBJ_ATTR::CREATURE_LEVEL]));
  Escorts& escorts = player.Get<Escorts>();
  // Refused without a message: an unknown tier, no escorts left, too little money, or an escort
  // already under way.
  if (!row || escorts.left <= 0 || Count(player, price) < price["count"].Int() || escort.Has(player)) return;
  if (player.Get<Spot>().scene_id != Cfg("StdNpc")[kStartNpc]["scene"].Int())
    return Notice(player, "请先到镖局总管处");
  // Replaces the whole former cart. It comes before Enter, whose callbacks read it, while the
  // price and the count come after, so a failed entry costs nothing.
  player.Get<Carriage>() = {{.kind = int(row["id"].Int())}, tier};
  if (!escort.Enter(player)) return;
  Pay(player, price);
  // Counted down before it is sent: with 3 left the client gets 2.
  player.Send(kLeft, --escorts.left);
}

void HandIn(Player& player, const Creature& npc, const std::string& function) {
  if (!escort.Has(player)) return Notice(player, "先去落霞镇雇一辆镖车吧");
  if (!player.Get<Carriage>().IsNear(player, npc.at)) return Notice(player, "镖车还没有到，再等等它");
  // Handing in takes two talks: the first has no function and opens the dialogue, the second
  // brings one and gives the awards. The cart must be near both times.
  if (function.empty()) return Say(player, npc, NPC_DIALOG_TYPE::ESCORT_END, "hand");
  const Value awards = DartCfg()["tBiaoche"][player.Get<Carriage>().tier]["Awards"];
  // The doubling at the time of handing in counts, not that of hiring. A factor of 2 gives the
  // awards twice, which matches the doubled counts that the client shows.
  for (int times = GetAwardFactor(IsDouble(player)); times > 0; --times) Give(player, awards);
  // Comes after the awards, which need the tier. From then on Has refuses another hand-in for the
  // same cart.
  escort.Leave(player);
}

void Offer(Player& player, const Creature& npc) {
  SCNpcTalkAck talk;
  talk.is_open = true;
  talk.obj_id = npc.id;
  talk.talk_str = "这趟镖要送到落霞山谷，路上可不太平。{openLink;270;选一辆镖车}";
  player.Send(talk);
}

const WorldEvents news =
    WorldEvents().Talked([](Player& player, const Creature& npc, const std::string& function) {
      if (npc.kind == kStartNpc) Offer(player, npc);
      if (npc.kind == kEndNpc) HandIn(player, npc, function);
      // True only for the two NPCs of the escort.
      return npc.kind == kStartNpc || npc.kind == kEndNpc;
    });

const Answers answers =
    Answers().Day(&Tell).Update(&Update).On(kHire, &Hire).On(kAskCart, [](Player& player) {
      const Spot& at = player.Get<Carriage>().spot;
      // Without an escort the question gets no answer, since the spot would be that of a former
      // cart.
      if (escort.Has(player))
        player.Send(kCart, at.scene_id, ReadScene(at.scene_id)["name"].Str(), at.at.x, at.at.y);
    });

}  // namespace
