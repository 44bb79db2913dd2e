// One changed item in a full bag, after which forty lines of equipment update their red dots for better pieces and for upgrades.
#include <benchmark/benchmark.h>

#include "benches/limit.h"
#include "core/config_manager.h"
#include "core/global_events.h"
#include "core/status.h"
#include "engine/engine.h"
#include "game/bag/bag_data.h"
#include "game/bag/item_data.h"
#include "game/role/role_data.h"
#include "game/sharedata/game_vo_manager.h"
#include "tests/core/run_loop.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/upgrade_line.h"
#include "ui/runtime/game_cond_mgr.h"
#include "ui/runtime/remind_manager.h"

namespace {

constexpr int kItems = 500, kLines = 40, kSlots = 6;

// Locals die in reverse order, so the lines go before the data managers above them, and the
// counter that their callbacks refer to outlives them.
void ChangeInAFullBag(benchmark::State& state) {
  Engine engine({.package_path = MERGED_DATA, .gpu = false, .sound = false});
  RunLoop loop;
  Own<ConfigManager> config = New<ConfigManager>();
  Own<GameCondMgr> conds = New<GameCondMgr>();
  Own<RemindManager> reminds = New<RemindManager>();
  Own<GameVoManager> vos = New<GameVoManager>();
  Own<RoleData> role = New<RoleData>();
  Own<ItemData> item_data = New<ItemData>();
  Own<BagData> bag = New<BagData>();

  std::vector<ItemPtr> items;
  for (int i = 0; i < kItems; ++i) {
    // The ids run from 101 to 570 and then start again, so the last 30 of the 500 items repeat the
    // first 30 ids.
    const ItemPtr item = ItemData::CreateItemBaseVo(ItemData::GetItemConfig(101 + i % 470));
    // Items of the same id still need a series of their own, since the change below picks its item
    // by series.
    item->series = Series(1, uint32_t(i + 1));
    // A large stack, so that taking one away doesn't use up the item.
    item->num = 1000000;
    items.push_back(item);
  }
  bag->SetDataList(items);

  int64_t asked = 0;
  std::vector<Own<EquipLine>> lines;
  std::vector<Own<UpgradeLine>> ups;
  for (int i = 0; i < kLines; ++i) {
    // Takes every eleventh item, up to index 39 * 11 = 429, which is still within the 500.
    const int type = ItemData::GetItemConfig(items[size_t(i) * 11]->item_id)->type;
    lines.push_back(New<EquipLine>(EquipLine::Config{.kinds = {type},
                                                     .worn = [](int) { return ItemPtr(); },
                                                     .wear = [](int, const Series&) {},
                                                     .remind = "Wear" + std::to_string(i)}));
    // Each slot offers one upgrade that costs a billion of item 276. The bag has a single stack of
    // it, at i = 175, with a million, so the price stays out of reach.
    ups.push_back(New<UpgradeLine>(
        UpgradeLine::Config{.count = kSlots,
                            .next =
                                [&asked](int slot) {
                                  ++asked;
                                  Upgrade up{.slot = slot};
                                  up.price = Value::List({{{"type", 0}, {"id", 276}, {"count", 1000000000}}});
                                  return std::vector{up};
                                },
                            .remind = "Raise" + std::to_string(i)}));
  }

  Object::Fire(LoginEventType::RECV_MAIN_ROLE_INFO);
  auto run = [&](int frames) {
    for (; frames > 0; --frames) loop.runner->Update(Status::NowTime + 1 / 30., 1 / 30.);
  };
  // Two seconds of frames let the first round of reminders pass before the clock starts.
  run(60);

  const ItemPtr changed = items[0];
  for (auto _ : state) {
    bag->ChangeItemNum(changed->series, changed->num - 1, 0);
    run(40);  // until every reminder has had its turn
  }
  state.counters["asked"] = double(asked) / double(state.iterations());  // at 0 it would measure nothing
}
BENCHMARK(ChangeInAFullBag)->Unit(benchmark::kMicrosecond);
// In the unit of the benchmark, so 1000 microseconds for one change together with the 40 frames
// after it.
const Limit change("ChangeInAFullBag", "CPU", 1000);

}  // namespace
