/*
 * Times two uses of the table reader: parsing a large text of item rows into a Value, and fetching
 * one nested field from a table that is already parsed. The text is built once before the timed
 * loop, then parsed anew in each iteration. Besides time, the parse reports how much heap the
 * result holds for each byte of text, and both figures have limits.
 */
#include <benchmark/benchmark.h>
#include <malloc.h>

#include "benches/limit.h"
#include "core/table_reader.h"

namespace {

// 60,000 item rows, about 10 MB, some fields only now and then: as the game's item tables are.
std::string ItemTable() {
  std::string text = "return {\n";
  for (int id = 1; id <= 60000; ++id) {
    std::string n = std::to_string(id);
    text += "[" + n + "] = {id=" + n + ",name=\"龙吟剑" + n + "\",type=" + std::to_string(id % 40) +
            ",quality=" + std::to_string(id % 7) + ",bind=" + (id % 3 ? "true" : "false") +
            ",desc=\"一把上古流传的神兵，可用于强化\"";
    if (id % 4 == 0) text += ",use_effect={type=3,value=" + n + "}";
    text += ",consume={{id=65533,count=" + std::to_string(id % 900) +
            "}},icon_id=" + std::to_string(id % 500) + "},\n";
  }
  return text + "}\n";
}

void ReadItemTable(benchmark::State& state) {
  const std::string text = ItemTable();
  double held = 0;
  for (auto _ : state) {
    // The heap in use before and after the parse differs by what the living table holds; the
    // counter shows the last iteration.
    size_t before = mallinfo2().uordblks;
    Value table = ReadTables(text, "items");
    benchmark::DoNotOptimize(table);
    held = double(mallinfo2().uordblks - before);
    state.PauseTiming();
    // Freed while the clock stands, so that destruction isn't timed and the next iteration starts
    // without the old table.
    table = nullptr;
    state.ResumeTiming();
  }
  state.counters["MB"] = double(text.size()) / 1e6;
  state.counters["memory/byte"] = held / double(text.size());
  // An inverted rate is seconds divided by the value, here billions of bytes: 10 MB read in 0.1 s
  // is 0.1 / 0.01 = 10 ns a byte.
  state.counters["ns/byte"] = benchmark::Counter(double(state.iterations() * text.size()) * 1e-9,
                                                 benchmark::Counter::kIsRate | benchmark::Counter::kInvert);
}
BENCHMARK(ReadItemTable)->Unit(benchmark::kMillisecond);
static const Limit read_time("ReadItemTable", "ns/byte", 12), read_memory("ReadItemTable", "memory/byte", 6);

void ReadFieldOfARow(benchmark::State& state) {
  Value rows = ReadTables("{{id=1,name='x',type=2,buyConsume={{id=7,count=20}}}}", "rows");
  for (auto _ : state) benchmark::DoNotOptimize(rows[1]["buyConsume"][1]["count"].Int());
}
BENCHMARK(ReadFieldOfARow);

}  // namespace
