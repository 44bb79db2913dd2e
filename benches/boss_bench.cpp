// Boss fields, and the way to the cross server.
#include "benches/limit.h"
#include "benches/session.h"
#include "game/boss/circle/commands.h"
#include "game/cross_server/api.h"
#include "game/scene/map/map_loading.h"
#include "realm/dungeon.h"
#include "ui/boss/boss_field.h"
#include "ui/feature.h"

namespace {

// Many bosses die and respawn at once, while their page is open and the role is in their scene.
void ThousandBossUpdates(benchmark::State& state) {
  Session session(true);
  session.Play(5, 1);
  const BossField& field = *BossField::OfView("Boss#CircleBoss");
  // Layers and bosses count from 1, the list of scenes from 0; at(0) throws if the boss has no
  // scene.
  VisitScene(session.GetPlayer(), BossLayers::GetScenes(field.GetLayer(1), field.GetBoss(1, 1)).at(0));
  session.Play(5, 1);
  // Once the scene is there its panel opens, and closes all windows.
  for (int i = 0; i < 100 && MapLoading::Instance->IsOpen(); ++i) session.Play(0.2, 1);
  Feature::OpenViewByDef("Boss#CircleBoss");
  session.PlayUntilShown("Boss");
  session.Play(2, 1);
  // Without the page and the panel the updates would have less to redraw, and a cheap run would
  // look like a good one.
  if (!Feature::IsOpenByDef("Boss#CircleBoss") || !Feature::IsOpenByDef("BossCircleFB"))
    return state.SkipWithError("page or panel isn't there");
  Rounds updates;
  for (auto _ : state) {
    // Forgets the frames before this round, so that only those after the burst count.
    session.TakeWorstFrame();
    Player& player = session.GetPlayer();
    for (int i = 0; i < 1000; ++i) {
      // Spreads the burst over all layers and the first three bosses of each: with five layers, i
      // = 4 gives layer 5 and boss 2.
      const int layer = 1 + i % field.GetCount(), boss = 1 + i % 3;
      const int monster = BossLayers::GetMonster(field.GetBoss(layer, boss));
      // An even i sends 0 as the time left and an odd one 100, so both kinds alternate within one
      // burst.
      const BossTime time{.layer = layer, .monster = monster, .left = i % 2 * 100.};
      player.Send(CircleBossCmd::kBoss, BossTimes{{time}});
    }
    // No frame runs between the thousand messages, so their updates fall together into these 0.3
    // seconds.
    session.Play(0.3, 1);
    updates.Note("worst frame, ms", session.TakeWorstFrame());
  }
  updates.Tell(state);
}
BENCHMARK(ThousandBossUpdates)->Unit(benchmark::kMillisecond)->Iterations(5);
const Limit updates("ThousandBossUpdates", "worst frame, ms", 5);

void ToTheOtherServerAndBack(benchmark::State& state) {
  for (auto _ : state) {
    Session session;
    session.Play(5, 1);
    // Waits until the flag for the server agrees and no change is under way, for at most 100 steps
    // of 0.2 seconds, then lets the new scene settle for 5 seconds.
    auto go = [&](bool away) {
      away ? CrossServer::SendEnter(0) : CrossServer::SendOut();
      for (int i = 0; i < 100 && (IS_ON_CROSSSERVER != away || IS_CHANGING_SERVER); ++i) session.Play(0.2, 1);
      if (IS_ON_CROSSSERVER != away) state.SkipWithError("the role is still where it was");
      session.Play(5, 1);
    };
    // Six round trips go unmeasured, from -6 to -1, and twelve are measured.
    for (int round = -6; round < 12; ++round) {  // the first rounds fill the caches
      if (round == 0) session.Measure();
      go(true), go(false);
    }
    session.Tell(state);
  }
}
BENCHMARK(ToTheOtherServerAndBack)->Unit(benchmark::kSecond)->Iterations(1);
const Limit ways("ToTheOtherServerAndBack", "MB more", 0.2),
    ways_objects("ToTheOtherServerAndBack", "objects more", 0);

}  // namespace
