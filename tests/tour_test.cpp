// Opens every window and page that somebody has built, one after the other, filled by the local server, and
// looks whether each shows something and keeps quiet. `./run --tour DIR` also takes a picture of each.
#include <cstdlib>

#include "boot/modules.h"
#include "engine/app/app.h"
#include "engine/base/clock.h"
#include "engine/render/renderer.h"
#include "tests/game.h"
#include "ui/runtime/game_cond_mgr.h"
#include "ui/view_manager.h"

namespace {

class Tour {
 public:
  explicit Tour(const char* folder) : folder_(folder ? folder : ""), g_(AllModules().game, folder) {
    GameCondMgr::Instance->IgnoreCond = true;
    g_.UseRealm();
    g_.Advance(1);
    Note("at the start", 0, 1);
  }

  void Visit(ViewDef* def) {
    const double start = XCommon::getHighPrecisionTime();
    const std::string keys = def->GetKeys();
    g_.Open(keys);
    for (const auto& [key, values] : Answers::GetNews(keys)) Feature::FlushOpenByDef(def, 0, key, values);
    g_.Advance(0.4);
    const size_t quads = CountQuads(def);
    if (!folder_.empty()) g_.Shot(folder_, keys);
    Note(keys, XCommon::getHighPrecisionTime() - start, quads);
    for (auto& page : def->child_group)
      if (page->view_obj) Visit(page.get());
    if (!def->parent_def) Feature::CloseViewByDef(def);
  }

  int Count() const { return count_; }

 private:
  static size_t CountQuads(ViewDef* def) {
    Renderer renderer;
    renderer.Begin(Engine::Get<App>().GetViewSize(), 1);
    if (def->open && def->view_obj)
      for (const Node& layout : def->view_obj->GetLayouts())
        layout.As()->Visit(renderer, {}, {}, DrawMode::Normal);
    return renderer.GetVertices().size() / 4;
  }

  void Note(const std::string& what, double seconds, size_t quads) {
    const std::string faults = g_.Faults() + (quads ? "" : "it draws nothing\n");
    ++count_;
    if (!folder_.empty() || !faults.empty())
      std::printf("%-40s %5.0f ms %6zu quads  %s\n", what.c_str(), seconds * 1000, quads,
                  faults.empty() ? "ok" : faults.c_str());
    if (!faults.empty()) ADD_FAILURE() << what << ": " << faults;
  }

  std::string folder_;
  Game g_;
  int count_ = 0;
};

TEST(Tour, FindsEveryWindowInOrder) {
  Tour tour(std::getenv("TOUR"));
  for (ViewDef* root : GetAllRoots())
    if (ViewClass::Has(root->mod_path)) tour.Visit(root);
  EXPECT_GT(tour.Count(), 1);
}

}  // namespace
