/*
 * Times reading and changing an attribute of the role, with only the engine, a run loop and two
 * game modules alive. Reads go either through RoleApi or straight to RoleData; changes must also
 * reach the features that follow the attribute.
 */
#include <benchmark/benchmark.h>

#include "engine/engine.h"
#include "game/role/api.h"
#include "game/role/role_data.h"
#include "game/sharedata/game_vo_manager.h"
#include "tests/core/run_loop.h"

using enum OBJ_ATTR::Key;

namespace {

// Members are destroyed from the last to the first, so the engine outlives the modules.
struct RoleOnly {
  Engine engine{{.gpu = false, .sound = false}};
  RunLoop loop;
  Own<GameVoManager> vos = New<GameVoManager>();
  Own<RoleData> data = New<RoleData>();
};

void ReadAttribute(benchmark::State& state) {
  RoleOnly role;
  int64_t sum = 0;
  if (state.range(0))
    for (auto _ : state) benchmark::DoNotOptimize(sum += RoleApi::GetAttr(ACTOR_DIAMOND));
  else
    for (auto _ : state) benchmark::DoNotOptimize(sum += RoleData::Instance->GetAttr(ACTOR_DIAMOND));
  state.SetLabel(state.range(0) ? "from the layers below" : "from features");
}
BENCHMARK(ReadAttribute)->Arg(0)->Arg(1);

// A fight changes the role's HP all the time, while 200 features follow other attributes and two follow the
// HP.
struct Follower : Feature {
  void Follow(OBJ_ATTR::Key key) {
    OnRoleAttr({key}, [this] { ++heard; });
  }
  int heard = 0;
};

void ChangeAttribute(benchmark::State& state) {
  RoleOnly role;
  Own<Follower> follower = New<Follower>();
  for (int i = 0; i < 200; ++i) follower->Follow(ACTOR_DIAMOND);
  for (int i = 0; i < 2; ++i) follower->Follow(CREATURE_HP_L);
  int hp = 0;
  for (auto _ : state) RoleData::Instance->SetAttr(CREATURE_HP_L, ++hp);
  // Each change has a new value and must be heard exactly twice, before SetAttr returns: 10
  // changes give 20. A call to the 200 others would show here, too.
  if (follower->heard != 2 * hp) state.SkipWithError("somebody wasn't told");
}
BENCHMARK(ChangeAttribute);

}  // namespace
