// The martial peak at the local server: fights bring points, which open the next layer. The townsfolk climb, too. The awards at the top
// depend on the order of arrival.
#include <random>

#include "core/game_math.h"
#include "core/require.h"
#include "game/wu_dao/commands.h"
#include "realm/activity.h"
#include "realm/bag.h"
#include "realm/people.h"

using namespace WuDaoCmd;

namespace {

// Layer n is scene 1310 + n: the first is 1311, the tenth 1320.
constexpr int kFirstScene = 1311, kLayers = 10;

Value PeakCfg() { return Cfg("PeakActivityCfg"); }
// In the row of a layer `needPoint` is what it takes to enter it, while `awards` are given for
// climbing on from it.
Value GetGrade(int layer) { return PeakCfg()["allGrade"][layer]; }

// Declared ahead, since the functions below use it and its definition needs their addresses.
extern const TimedActivity peak;

// Tells a layer only while the role is in the peak: scene 1313 gives 3, but a scene elsewhere
// gives a number outside 1 to 10.
int GetLayer(Player& player) { return player.Get<Spot>().scene_id - kFirstScene + 1; }

// --- arrivals ---

struct Arrivals {  // of the server
  // The round of the ranking that the names belong to. GetArrivals compares it to know when to
  // start anew.
  int round = 0;
  std::map<int, std::vector<std::string>> of_layer;  // names in the order of arrival

  // Asking for a layer that nobody has reached adds an empty list for it, which does no harm to
  // the order.
  int Find(int layer, const std::string& name) {  // the place in that order; 0: never arrived
    const auto& names = of_layer[layer];
    const auto found = std::ranges::find(names, name);
    return found == names.end() ? 0 : int(found - names.begin()) + 1;
  }
  // A name that comes again keeps its first place: after A, B and A the list is A, B, and the last
  // call returns 1.
  int Add(int layer, const std::string& name) {
    if (!Find(layer, name)) of_layer[layer].push_back(name);
    return Find(layer, name);
  }
};

// Townsfolk arrive at a layer as soon as they have enough points.
Arrivals& GetArrivals(Server& server) {
  Arrivals& arrivals = server.Get<Arrivals>();
  const Ranking& ranking = peak.GetRanking(server);
  // A new round drops the names of the last one, so places count from 1 again.
  if (arrivals.round != ranking.round) arrivals = {.round = ranking.round};
  // Each call catches up with the townsfolk since the last one, so whoever reads or adds arrivals
  // has to come through here, or a player could get a place ahead of townsfolk who were faster.
  // Entries that gain no points by the second are passed over: players have to climb. The inner
  // loop stops at the first layer that is still too expensive, which takes for granted that
  // `needPoint` rises with the layers.
  for (const Ranking::Place& place : ranking.places)
    for (int layer = 2;
         place.points_per_second && layer <= kLayers && place.points >= GetGrade(layer)["needPoint"].Num();
         ++layer)
      arrivals.Add(layer, place.name);
  return arrivals;
}

// The ranking is not used, which is why Climb can pass an empty one.
void TellTop(Player& player, const Ranking&) { player.Send(kTop, GetArrivals(player).of_layer[kLayers]); }

// Brings the role one layer up if its points of this round suffice. Points are compared, not
// spent, so a role that left and came back can climb straight up again.
void Climb(Player& player) {
  const int next = GetLayer(player) + 1;
  const int64_t lacks = GetGrade(next)["needPoint"].Int() - peak.GetRanking(player).GetPoints(player.name);
  if (!peak.Has(player) || next > kLayers) return;
  if (lacks > 0) return Notice(player, "还需" + std::to_string(lacks) + "积分才能登上下一层");
  Arrivals& arrivals = GetArrivals(player);
  // Has to be asked before Add, after which the name would always be found and the awards never
  // given.
  const bool comes_again = arrivals.Find(next, player.name);  // after leaving the peak
  const int place = arrivals.Add(next, player.name);
  Transfer(player, GetEntry(kFirstScene + next - 1));
  // The row of the layer just left: arriving at layer 3 gives the awards of row 2.
  if (!comes_again) Give(player, GetGrade(next - 1)["awards"]);
  // The info takes the layer from the role's scene, so it is sent after the transfer.
  peak.TellInfo(player);
  player.Send(kReached, next, place);
  TellTop(player, {});
}

struct Summit {
  static constexpr int kTitle = 63;
  // A round instead of a flag, so that nothing has to be reset when the next round begins.
  int paid = 0;      // round of the last awards
  int champion = 0;  // round that the role has won: its title lasts until a player joins the next one
  std::string news;  // about the awards
  double wait = 0;   // seconds until `news` is told: the loading screen would cover it
};

// Gives the awards for the order of arrival: at the end, or when the role leaves.
void GiveByOrder(Player& player) {
  Summit& summit = player.Get<Summit>();
  const int place = GetArrivals(player).Find(kLayers, player.name), round = peak.GetRanking(player).round;
  // The order matters: a role that is not at the top returns before `paid` is touched and can
  // still earn the awards later in the round. For the others the exchange marks the round as paid
  // in the same step, so leaving first and the end of the round afterwards pay only once.
  if (!place || std::exchange(summit.paid, round) == round) return;
  Give(player, GetRankAwards(PeakCfg()["peakRank"], place));
  if (place == 1) {
    summit.champion = round;
    WorldEvents::TellDid(player, "title", Summit::kTitle, true);
  }
  summit.news = "你第" + std::to_string(place) + "个登顶武道之巅，奖励已放入背包";
  summit.wait = 3;
}

void TellEnd(Player& player, const Ranking&) {
  GiveByOrder(player);
  // GiveByOrder is silent for a role without a place at the top, so it is told here.
  if (!GetArrivals(player).Find(kLayers, player.name)) Notice(player, "武道之巅已结束，可惜未能登顶");
}

// Arrivals are known by name alone. Without this a renamed player would lose the place at the top
// and could collect the awards of each layer again. Names of guilds are not in these lists.
const WorldEvents names = WorldEvents().Renamed([](Player& player, const NewName& name) {
  for (auto& [layer, names] : GetArrivals(player).of_layer)
    for (std::string& one : names)
      if (!name.is_guild) name.Replace(one);
});

// Layer 1 is `scene_id`, layers 2 to 10 are `other_scenes`, so a change of kFirstScene or kLayers
// has to be repeated here. Both `ended` and `left` lead to GiveByOrder, which sees to it that a
// round pays once.
const TimedActivity peak{{.type = DAILY_ACTIVITY_TYPE::WU_DAO,
                          .scene_id = kFirstScene,
                          .npc = 703,
                          .dialog = NPC_DIALOG_TYPE::WU_DAO,
                          .seconds = 600,
                          .rival = 1.2,
                          .other_scenes = {1312, 1313, 1314, 1315, 1316, 1317, 1318, 1319, 1320},
                          .is_duel = true,
                          .info =
                              [](Player& player, double left) {
                                return Body(Info{UInt(left),
                                                 UInt(peak.GetRanking(player).GetPoints(player.name)),
                                                 UChar(GetLayer(player))});
                              },
                          .tell = &TellTop,
                          .ended = &TellEnd,
                          .left = &GiveByOrder}};

// Killing and beating both end here. Outside the peak they bring nothing; inside, each also gives
// the badges that the merchant takes.
void Win(Player& player, int points) {
  if (!peak.Has(player)) return;
  peak.AddPoints(player, points);
  Give(player, {{"type", 0}, {"id", PeakCfg()["nItemId"]}, {"count", PeakCfg()["badges"]}});
  peak.TellInfo(player);
}

// --- the merchant ---

struct Stall {
  struct Offer {
    Value row, price;  // `price`: reduced from the full one in `row`
    bool is_bought = false;
  };
  // Goods of another round are replaced at the next visit, together with the number of refreshes.
  int round = 0, refreshes = 0;
  std::vector<Offer> goods;
};

// Draws new goods for one player. Those for diamonds come first and have to be two, because the
// client tells the currency by the position.
void Deal(Player& player, Stall& stall) {
  std::mt19937 random(uint32_t(GameMath::Rand(0, 1 << 30)));
  stall.goods.clear();
  auto add = [&](const char* list, const Value& kind, size_t count) {
    // A copy, so that shuffling leaves the order in the configuration alone.
    std::vector<Value> rows;
    for (const Value& row : PeakCfg()[list]) rows.push_back(row);
    std::ranges::shuffle(rows, random);
    // The minimum keeps a list shorter than `count` from being filled up with empty rows.
    rows.resize(std::min(rows.size(), count));
    for (const Value& row : rows) {
      // From 5 to 9 tenths of the full price, rounded down: 7 tenths of 40 are 28, 5 tenths of 5
      // are 2.
      const int64_t tenths = 5 + int64_t(random() % 5);
      stall.goods.push_back(
          {row, {{"type", kind["type"]}, {"id", kind["id"]}, {"count", row["price"].Int() * tenths / 10}}});
    }
  };
  add("forDiamonds", {{"type", tagAwardType::qatBindZS}}, 2);
  add("forBadges", {{"type", 0}, {"id", PeakCfg()["nItemId"]}}, 4);
}

void TellStall(Player& player, const Stall& stall) {
  Lot<Goods> goods;
  // The tenths are worked out again from the rounded price: 28 of 40 gives 7. The maximum with 1
  // avoids a division by zero when the full price is 0.
  for (const auto& [row, price, is_bought] : stall.goods)
    goods.Push({.type = Char(0),
                .id = Short(row["id"].Int()),
                .count = Int(row["count"].Int()),
                .full_price = Int(row["price"].Int()),
                .price = Int(price["count"].Int()),
                .tenths = Char(price["count"].Int() * 10 / std::max<int64_t>(row["price"].Int(), 1)),
                .is_bought = is_bought});
  player.Send(kShop, stall.refreshes, goods);
}

// The stall belongs to the player, not to a layer: the merchants of all layers show the same goods
// until a refresh or a new round.
void ShowStall(Player& player) {
  Stall& stall = player.Get<Stall>();
  const int round = peak.GetRanking(player).round;
  if (stall.round != round) {
    stall = {.round = round, .refreshes = int(PeakCfg()["freshTimes"].Int())};
    Deal(player, stall);
  }
  TellStall(player, stall);
}

void Buy(Player& player, int index) {
  auto& goods = player.Get<Stall>().goods;
  // `index` counts from 1. An index of 0 wraps around to the largest size_t, so the comparison
  // with the size rejects it as well.
  const size_t place = size_t(index) - 1;
  if (!peak.Has(player) || place >= goods.size() || goods[place].is_bought) return;
  auto& [row, price, is_bought] = goods[place];
  const Value award{{"type", 0}, {"id", row["id"]}, {"count", row["count"]}};
  // Pay comes last because it takes the price: with a full bag nothing is paid.
  if (!HasRoom(player, award) || !Pay(player, price)) return;
  is_bought = true;
  Give(player, award);
  player.Send(kBought, index);
}

void Refresh(Player& player) {
  Stall& stall = player.Get<Stall>();
  const Value price{{"type", tagAwardType::qatBindZS}, {"count", PeakCfg()["freshNeedZs"]}};
  // Again the payment is the last condition, so a refusal for another reason costs nothing.
  if (!peak.Has(player) || stall.refreshes <= 0 || !Pay(player, price)) return;
  --stall.refreshes;
  // Replaces all goods, including those already bought.
  Deal(player, stall);
  TellStall(player, stall);
}

// --- points and NPCs ---

const WorldEvents news = WorldEvents()
                             .Killed([](Player& player, Kill&) { Win(player, 10); })
                             .Did([](Player& player, const std::string& deed, int, int) {
                               if (deed == "beat") Win(player, 30);
                             })
                             .Talked([](Player& player, const Creature& npc, const std::string&) {
                               // The guide's kind is ten times the scene and the merchant's one
                               // more: 13110 and 13111 in the first layer.
                               const int guide = player.Get<Spot>().scene_id * 10;
                               if (!peak.Has(player) || (npc.kind != guide && npc.kind != guide + 1))
                                 return false;
                               npc.kind == guide ? Climb(player) : ShowStall(player);
                               return true;
                             });

const Answers answers =
    Answers()
        .On(kBuy, &Buy)
        .On(kRefresh, &Refresh)
        .Update([](Player& player, double elapsed) {
          Summit& summit = player.Get<Summit>();
          // The time runs only while there is news, and the exchange empties it so that it is told
          // once.
          if (!summit.news.empty() && (summit.wait -= elapsed) <= 0)
            Warn(player, std::exchange(summit.news, ""));
          int& round = summit.champion;
          // The title outlasts its own round and the pause after it. Won in round 4, it goes as
          // soon as round 5 has a player, whoever that is and wherever the champion may be.
          if (!round || peak.GetRanking(player).round == round || peak.GetPlayers(player).empty()) return;
          round = 0;
          WorldEvents::TellDid(player, "title", Summit::kTitle, false);
        })
        .Sample(
            "ActWuDaoShop", "shop",
            {{"goods",
              Value::List(
                  {{{"index", 1}, {"type", 6}, {"id", 276}, {"count", 20}, {"oriPrice", 200}, {"price", 140}},
                   {{"index", 2}, {"type", 6}, {"id", 277}, {"count", 10}, {"oriPrice", 400}, {"price", 300}},
                   {{"index", 3}, {"type", 16}, {"id", 268}, {"count", 10}, {"oriPrice", 10}, {"price", 5}},
                   {{"index", 4},
                    {"type", 16},
                    {"id", 272},
                    {"count", 1},
                    {"oriPrice", 40},
                    {"price", 30},
                    {"isBuy", true}}})},
             {"refreshes", 5}});

}  // namespace
