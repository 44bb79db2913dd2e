// A crowd in a scene: 300 players walk about in town, each drawn in eight layers, with shadow, name, guild
// and HP.
#include <benchmark/benchmark.h>
#include <time.h>

#include <random>

#include "boot/display.h"
#include "core/game_math.h"
#include "core/runner.h"
#include "core/status.h"
#include "engine/app/app.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/render/renderer.h"
#include "engine/scene/scheduler.h"
#include "game/scene/map/draw_obj.h"
#include "game/scene/map/game_map_helper.h"
#include "game/scene/map/name_board.h"
#include "ui/render_unit.h"

namespace {

constexpr int kPlayers = 300;
constexpr double kFrame = 1 / 60., kStep = 0.25;  // seconds

double CpuTime() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

struct Player {
  Own<DrawObj> model = New<DrawObj>();
  Own<RoleNameBoard> name = New<RoleNameBoard>();
  Own<HpMpBoard> hp = New<HpMpBoard>(SceneObjType::Role);
  std::vector<Tile> path;
  size_t next = 0;
  double since = 0;
  int dir = -1, id = 0;

  void Dress(int to) {
    using namespace InnerLayerType;
    dir = to;
    auto [art, mirrored] = GameMath::GetResDirNumAndFlipFlag(to);
    const std::pair<int, ResPath::Anim> layers[] = {
        {Shadow, ResPath::GetRoleShadowAnimPath(id % 2, "run", art)},
        {BuffEffectDown, ResPath::GetFaZhenAnimPath(id % 5)},
        {Mount, ResPath::GetHorseAnimPath(id % 4, "run", art)},
        {ChibangDown, ResPath::GetChibangAnimPath(id % 6, "run", art)},
        {Main, ResPath::GetRoleAnimPath(id % 8, "run", art)},
        {WuqiUp, ResPath::GetWuqiAnimPath(id % 7, "run", art)},
        {DouLi, ResPath::GetHoopAnimPath(id % 3)},
        {BuffEffectUp, ResPath::GetEffectAnimPath(id % 9)}};
    for (auto& [layer, anim] : layers)
      model->ChangeLayerResFrameAnim({.layer = layer, .anim = anim, .mirrored = mirrored});
  }
};

struct Stage {
  LogSink old_sink = SetLogSink([](const std::string&, bool) {});
  Engine engine{{.package_path = MERGED_DATA, .gpu = false, .sound = false}};
  std::vector<Own<Object>> modules;
  Stage() {
    SetUpDisplay();
    for (const char* name : {"Runner", "EventSystem", "TimerQuest", "ConfigManager", "RenderUnit",
                             "GameVoManager", "GameMapHelper"})
      modules.push_back(Module::Find(name)());
  }
  ~Stage() {
    while (!modules.empty()) modules.pop_back();
    Object::FreeDeleted();
    SetLogSink(old_sink);
  }
};

// What the map takes of the frame in which a scene is entered.
void ChangeMap(benchmark::State& state) {
  Stage stage;
  int scene = 1;
  for (auto _ : state) HandleGameMapHandler->ChangeScene(scene = 3 - scene);
}
BENCHMARK(ChangeMap)->Unit(benchmark::kMillisecond);

void WalkingPlayers(benchmark::State& state) {
  Stage stage;
  SceneLogicApi::GetRoleNameBoardText.Stub([](const RoleVo& vo) { return NameList{{.text = vo.name}}; });
  SceneLogicApi::GetGuildNameBoardText.Stub(
      [](const RoleVo& vo) { return NameList{{.text = vo.guild_name}}; });
  HandleGameMapHandler->ChangeScene(1);
  HandleGameMapHandler->OnLoadingSceneQuit();
  HandleGameMapHandler->setViewCenterPoint(6000, 3900);
  GameMap& map = *HandleGameMapHandler->GetGameMap();

  std::mt19937 random(1);
  auto find_place = [&] {  // in and around the view
    for (;;)
      if (Tile at{int(85 + random() % 31), int(85 + random() % 25)}; !GameMapHelper::IsBlock(at.x, at.y))
        return at;
  };
  std::vector<Player> players(kPlayers);
  for (int i = 0; i < kPlayers; ++i) {
    Player& p = players[size_t(i)];
    p.id = i;
    p.path = {find_place()};
    p.since = kStep * double(i) / kPlayers;
    RoleVo vo;
    vo.name = "青衫客" + std::to_string(i);
    vo.guild_name = "听雨阁";
    p.name->SetRole(vo);
    p.model->SetPos(0, 0);
    p.model->AttachNode(XUI::CreateImageView(0, 0, ResPath::GetOther("shadow")), Point{}, GRQ_SHADOW,
                        InnerLayerType::Shadow);
    p.model->AttachNode(p.name->GetRootNode(), Point{0, 150}, GRQ_SCENE_OBJ_NAME, InnerLayerType::Name);
    p.model->AttachNode(p.hp->GetRootNode(), Point{0, 133}, GRQ_SCENE_OBJ_HP, InnerLayerType::HpBoard);
    p.Dress(0);
  }

  auto walk = [&](Player& p) {
    p.since += kFrame;
    if (p.since >= kStep) {
      p.since -= kStep;
      map.resetZoneInfo(p.path[p.next].x, p.path[p.next].y);
      if (p.next + 1 >= p.path.size()) {
        const int count = map.findPath(p.path[p.next], find_place());
        p.path.resize(size_t(std::max(count, 1)), p.path[p.next]);
        for (int i = 0; i < count; ++i) p.path[size_t(i)] = map.getFindPathPoint(i);
        p.next = 0;
      }
      const Tile from = p.path[p.next];
      p.next = std::min(p.next + 1, p.path.size() - 1);
      const Tile to = p.path[p.next];
      map.setZoneInfo(to.x, to.y, ZONE_TYPE_BLOCK);
      const int dir = from == to ? p.dir : GameMath::GetDirectionNumber(to.x - from.x, to.y - from.y);
      if (dir != p.dir) p.Dress(dir);
    }
    const Point from = RenderUnit::LogicToWorld(p.path[p.next ? p.next - 1 : 0]),
                to = RenderUnit::LogicToWorld(p.path[p.next]);
    const Point at = from + (to - from) * float(p.since / kStep);
    p.model->SetPos(at.x, at.y);
  };

  App& app = Engine::Get<App>();
  double longest = 0, drawn = 0, now = 0;
  int frames = 0;
  for (auto _ : state) {
    const double begin = CpuTime();
    stage.engine.RunPosted();
    Runner::Instance->Update(now += kFrame, kFrame);
    for (Player& p : players) walk(p);
    Engine::Get<Scheduler>().Update(float(kFrame));
    Engine::Get<Animations>().Update(kFrame);
    const double moved = CpuTime();
    if (++frames > 60) longest = std::max(longest, moved - begin);
    app.RunFrame(0);
    drawn += CpuTime() - moved;
  }
  state.counters["longest, ms"] = longest * 1000;
  state.counters["batching, ms"] = drawn * 1000 / double(state.iterations());
  state.counters["quads"] = double(app.GetRenderer().GetVertices().size()) / 4;
  state.counters["draw calls"] = double(app.GetRenderer().GetBatches().size());
  SceneLogicApi::GetRoleNameBoardText.Stub(nullptr);
  SceneLogicApi::GetGuildNameBoardText.Stub(nullptr);
}
BENCHMARK(WalkingPlayers)->Unit(benchmark::kMillisecond)->Iterations(600);

}  // namespace
