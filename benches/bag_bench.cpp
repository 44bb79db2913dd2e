// The worst frame while a bag of 500 items opens, while all that can be read of a piece does, and while its items change: one,
// and a thousand at once.
#include "benches/limit.h"
#include "benches/session.h"
#include "game/bag/bag_data.h"
#include "game/tip/api.h"
#include "realm/bag.h"
#include "ui/feature.h"

namespace {

void OpenAFullBag(benchmark::State& state) {
  Session session;
  Player& player = session.GetPlayer();
  player.Get<Bag>().cells = 600;
  for (int i = 0; player.Get<Bag>().items.size() < 500; ++i)
    Give(player, {{"id", 101 + i % 22}, {"count", 1}});
  session.Play(3);
  for (auto _ : state) {
    session.TakeWorstFrame();
    Feature::OpenViewByDef("Bag#Bag");
    session.Play(1);
    state.counters["bag ms"] = session.TakeWorstFrame();
    TipApi::OpenItem(BagData::Instance->GetItem(6101), EquipTip::FROM_BAG);
    session.Play(0.5);
    state.counters["tip ms"] = session.TakeWorstFrame();
    Give(player, {{"id", 276}, {"count", 1}});
    session.Play(0.5);
    state.counters["change ms"] = session.TakeWorstFrame();
    const ItemPtr item = player.Get<Bag>().items.front();
    for (int i = 0; i < 1000; ++i) ChangeCount(player, item, 1 + i % 2);
    session.Play(0.5);
    state.counters["1000 changes ms"] = session.TakeWorstFrame();
    Feature::CloseViewByDef("EquipTip");
    Feature::CloseViewByDef("Bag");
    session.Play(20);
  }
}
BENCHMARK(OpenAFullBag)->Unit(benchmark::kMillisecond)->Iterations(3);
const Limit bag("OpenAFullBag", "bag ms", 10), tip("OpenAFullBag", "tip ms", 5),
    changes("OpenAFullBag", "1000 changes ms", 5);

}  // namespace
