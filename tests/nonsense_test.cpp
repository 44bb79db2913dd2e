// Nonsense from the server: every message that the client reads, empty, cut short and full of random numbers. Errors may be logged, but the
// game goes on, and its windows open.
#include <random>

#include "boot/modules.h"
#include "game/scene/api.h"
#include "game/scene/map/map_loading.h"
#include "net/game_net.h"
#include "net/protocol.h"
#include "tests/game.h"
#include "ui/render_unit.h"
#include "ui/view_manager.h"

namespace {

constexpr int kKinds = 5;

std::string MakeBody(std::mt19937& random, int kind) {
  std::string body(random() % 4 ? 2000 : random() % 30, '\0');
  for (char& byte : body) switch (kind) {
      case 0: break;
      case 1: byte = char(0xFF); break;
      case 2: byte = 1; break;
      case 3: byte = random() % 4 ? 0 : char(random() % 10); break;  // short lists and texts
      default: byte = char(random());
    }
  return body;
}

// Texts may be too wide for their places now, which is no fault here.
void HideAll() {
  for (const auto& window : RenderUnit::Instance->GetUiNode()->getChildren()) window->setVisible(false);
}

void Play(unsigned seed) {
  Game g(AllModules().game);
  g.UseRealm();
  g.Until([] { return SceneApi::GetSceneId() && !MapLoading::Instance->IsOpen(); });
  std::vector<int> types;
  for (int type = 0; type < MsgType(0, 256); ++type)
    if (GameNet::Instance->HasMsgOperate(type)) types.push_back(type);
  std::vector<ViewDef*> windows = GetAllRoots();
  std::erase_if(windows, [](ViewDef* root) { return !ViewClass::Has(root->mod_path); });

  std::mt19937 random(seed);
  for (int kind = 0; kind < kKinds; ++kind) {
    std::shuffle(types.begin(), types.end(), random);
    for (size_t i = 0; i < types.size(); ++i) {
      SCOPED_TRACE(types[i]);
      g.net.on_recv(types[i], g.net.net_id, MakeBody(random, kind));
      if (i % 20) continue;
      ViewManager::Instance->OpenViewByDef(windows[random() % windows.size()], true);
      g.Advance(0.2);
      ViewManager::Instance->CloseAllView();
    }
  }
  HideAll();
  g.Faults();
}

// NONSENSE=1-200 plays as many games, each with other nonsense.
std::vector<unsigned> GetSeeds() {
  unsigned first = 1, last = 1;
  if (const char* seeds = std::getenv("NONSENSE")) std::sscanf(seeds, "%u-%u", &first, &last);
  std::vector<unsigned> seeds;
  for (unsigned seed = first; seed <= last; ++seed) seeds.push_back(seed);
  return seeds;
}

// Each game is a test of its own, so that a hanging one is named.
struct Nonsense : testing::TestWithParam<unsigned> {};
TEST_P(Nonsense, EndsNoGame) { Play(GetParam()); }
INSTANTIATE_TEST_SUITE_P(Seed, Nonsense, testing::ValuesIn(GetSeeds()), testing::PrintToStringParamName());

}  // namespace
