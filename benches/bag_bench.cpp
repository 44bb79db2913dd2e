// The worst frame while a bag of 500 items opens, while the tip of an item does, and while items change: one, and a thousand at once.
#include "benches/limit.h"
#include "benches/session.h"
#include "game/bag/bag_data.h"
#include "game/tip/api.h"
#include "realm/bag.h"
#include "ui/feature.h"

namespace {

void FillBag(Player& player) {
  player.Get<Bag>().cells = 600;
  for (int i = 0; player.Get<Bag>().items.size() < 500; ++i)
    Give(player, {{"id", 101 + i % 22}, {"count", 1}});
}

void OpenAFullBag(benchmark::State& state) {
  Rounds rounds;
  for (auto _ : state) {  // a new client each time
    Session session(true);
    Player& player = session.GetPlayer();
    FillBag(player);
    session.Play(3);
    auto note = [&](const char* name) { rounds.Note(name, session.TakeWorstFrame()); };
    session.TakeWorstFrame();
    Feature::OpenViewByDef("Bag#Bag");
    session.PlayUntilShown("Bag");
    session.Play(1, 1);
    note("bag ms");
    TipApi::OpenItem(BagData::Instance->GetItem(6101), EquipTip::FROM_BAG);
    session.PlayUntilShown("EquipTip");
    session.Play(0.5, 1);
    note("tip ms");
    Give(player, {{"id", 276}, {"count", 1}});
    session.Play(0.5, 1);
    note("change ms");
    const ItemPtr item = player.Get<Bag>().items.front();
    for (int i = 0; i < 1000; ++i) ChangeCount(player, item, 1 + i % 2);
    session.Play(0.5, 1);
    note("1000 changes ms");
  }
  rounds.Tell(state);
}
BENCHMARK(OpenAFullBag)->Unit(benchmark::kMillisecond)->Iterations(5);

// The cost of one changed item for all lines and red dots of the game, with no window open, less an idle time of the same length; and the
// worst frame after it.
void ChangeInTheGame(benchmark::State& state) {
  Session session;
  Player& player = session.GetPlayer();
  FillBag(player);
  session.Play(20);
  auto cost = [&] {
    const double begin = session.GetCost();
    session.Play(2);
    return (session.GetCost() - begin) * 1000;
  };
  Rounds changes;
  for (auto _ : state) {
    const double idle = cost();
    session.TakeWorstFrame();
    Give(player, {{"id", 276}, {"count", 1}});
    changes.Note("each ms", cost() - idle);
    changes.Note("worst frame, ms", session.TakeWorstFrame());
  }
  changes.Tell(state);
}
BENCHMARK(ChangeInTheGame)->Unit(benchmark::kMillisecond)->Iterations(60);
const Limit change("ChangeInTheGame", "each ms", 7), change_frame("ChangeInTheGame", "worst frame, ms", 3);
const Limit bag("OpenAFullBag", "bag ms", 10), tip("OpenAFullBag", "tip ms", 5),
    changes("OpenAFullBag", "1000 changes ms", 5);

}  // namespace
