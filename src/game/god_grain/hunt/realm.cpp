// The hunt for god grains at the server.
#include "game/god_grain/realm.h"

#include "core/game_math.h"
#include "core/list.h"
#include "core/require.h"
#include "realm/bag.h"
#include "realm/calendar.h"

namespace {

struct Hunt {
  std::vector<ItemPtr> store;
  int drawn = 0;  // this week
  double monday = 0;
  List<bool> awarded;
};

Value HuntCfg() { return Cfg("ShenwenDmConfig"); }

void DescribeDrawn(Body& body, const ItemPtr& grain) {
  body.Add(UShort(grain->item_id));
  body.Add(UShort(grain->num));
  Grains::Describe(body, grain);
}

void TellStore(Player& player) {
  const auto& store = player.Get<Hunt>().store;
  Body body{UShort(store.size())};
  for (const ItemPtr& grain : store) {
    body.Add(grain->series);
    DescribeDrawn(body, grain);
  }
  player.Send(15, body);
}

void TellAwards(Player& player) {
  const int count = int(HuntCfg()["dmTimsAward"].Count());
  Body body{UChar(count)};
  for (int row = 1; row <= count; ++row) body.Add(UChar(player.Get<Hunt>().awarded[row]));
  player.Send(16, body);
}

void Explore(Player& player, MsgReader& in) {
  const Value kind = HuntCfg()["dmTimes"][in.Char()];
  const int times = int(kind["nTimes"].Int());
  Hunt& hunt = player.Get<Hunt>();
  if (!times || int(hunt.store.size()) + times > HuntCfg()["magGird"].Int()) return;
  if (!Pay(player, {{"type", 0}, {"id", HuntCfg()["nItemId"]}, {"count", kind["needCount"]}})) return;
  Body body{UChar(times)};
  for (int i = 0; i < times; ++i) {
    const int layer = std::min(GameMath::Rand(1, Grains::kLayers), GameMath::Rand(1, Grains::kLayers));
    hunt.store.push_back(Grains::Make(player, layer));
    DescribeDrawn(body, hunt.store.back());
  }
  hunt.drawn += times;
  player.Send(14, body);
  player.Send(17, UInt(hunt.drawn));
  Give(player, {{"type", 0}, {"id", HuntCfg()["fragmentId"]}, {"count", times}});
}

// Those that the call accepts leave the store.
void Remove(Player& player, const std::function<bool(const ItemPtr&)>& call) {
  std::vector<ItemPtr>& store = player.Get<Hunt>().store;
  std::vector<Series> gone;
  std::erase_if(store, [&](const ItemPtr& grain) {
    if (!call(grain)) return false;
    gone.push_back(grain->series);
    return true;
  });
  Body body{UShort(gone.size())};
  for (const Series& series : gone) body.Add(series);
  player.Send(18, body);
}

void Take(Player& player, MsgReader& in) {
  const auto wanted = in.Read<Series>();  // no number: all of them
  Remove(player, [&](const ItemPtr& grain) {
    if ((wanted && !(grain->series == wanted)) || !HasRoom(player, {{"count", 1}})) return false;
    PutIn(player, grain);
    return true;
  });
}

void Melt(Player& player, MsgReader& in) {
  std::vector<Series> wanted;
  for (int count = in.Short(); count > 0; --count) wanted.push_back(in.Read<Series>());
  Remove(player, [&](const ItemPtr& grain) {
    if (std::ranges::find(wanted, grain->series) == wanted.end()) return false;
    Give(player, Cfg("BaseEquipMeltingAwards")[ItemRow(grain->item_id)["RecyId"]]);
    return true;
  });
}

void Claim(Player& player, MsgReader& in) {
  const int row = in.Char();
  const Value award = HuntCfg()["dmTimsAward"][row];
  Hunt& hunt = player.Get<Hunt>();
  if (!award || hunt.awarded[row] || hunt.drawn < award["nTimes"].Int()) return;
  hunt.awarded.Set(row, true);
  Give(player, award["awards"]);
  TellAwards(player);
}

void Buy(Player& player, MsgReader& in) {
  const Value row = HuntCfg()["ShenWenExchange"][in.Char()];
  const Value award{{"type", 0}, {"id", row["nItemId"]}, {"count", 1}};
  if (row && HasRoom(player, award) && Pay(player, row["consume"])) Give(player, award);
}

// Each Monday it begins anew.
void Tell(Player& player) {
  Hunt& hunt = player.Get<Hunt>();
  const ServerCalendar& calendar = player.Get<ServerCalendar>();
  const double monday = calendar.Today() - 86400 * (TimeUtil::GetCalendar(calendar.Now()).wday - 1);
  if (std::exchange(hunt.monday, monday) != monday) hunt.drawn = 0, hunt.awarded = {};
  player.Send(17, UInt(hunt.drawn));
  TellAwards(player);
}

const Answers answers = Answers(ProtocolIDConst::GodGrain)
                            .Day(&Tell)
                            .On(11, &Explore)
                            .On(12, [](Player& player, MsgReader&) { TellStore(player); })
                            .On(13, &Claim)
                            .On(14, &Buy)
                            .On(15, &Take)
                            .On(16, &Melt)
                            .News("GodGrainGain", "draw", {{"kind", 2}});

}  // namespace
