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
  explicit Tour(std::string folder = "")
      : folder_(std::move(folder)), g_(AllModules().game, !folder_.empty()) {
    GameCondMgr::Instance->IgnoreCond = true;
    g_.UseRealm();
    g_.Advance(1);
    faults_ += g_.Faults();  // of the start
  }

  void VisitAll(std::string_view only = "") {
    bool found = false;
    for (ViewDef* root : GetAllRoots())
      if (ViewClass::Has(root->mod_path) && (only.empty() || root->def_str == only)) {
        found = true;
        Visit(root);
      }
    EXPECT_TRUE(found) << "nobody has built " << only;
  }

  // The objects that are left when closed windows have given back what they hold.
  size_t CountLeft() {
    g_.Advance(ViewCacheTime::NORMAL + 5);
    return Object::LiveCount();
  }

  // With all its pages.
  void Visit(ViewDef* def) {
    const double start = XCommon::getHighPrecisionTime();
    const std::string keys = def->GetKeys();
    g_.Open(keys);
    for (const auto& [key, values] : Answers::GetNews(keys)) Feature::FlushOpenByDef(def, 0, key, values);
    g_.Advance(0.4);
    const size_t quads = CountQuads(def);
    if (!folder_.empty()) g_.Shot(folder_, keys);
    const std::string faults = g_.Faults() + (quads ? "" : "it draws nothing\n");
    if (!folder_.empty())
      std::printf("%-40s %5.0f ms %6zu quads  %s\n", keys.c_str(),
                  (XCommon::getHighPrecisionTime() - start) * 1000, quads, faults.empty() ? "ok" : "FAULTS");
    if (!faults.empty()) faults_ += keys + ": " + faults;
    for (auto& page : def->child_group)
      if (page->view_obj) Visit(page.get());
    if (!def->parent_def) Feature::CloseViewByDef(def);
  }

  std::string Faults() { return std::exchange(faults_, ""); }

 private:
  static size_t CountQuads(ViewDef* def) {
    Renderer renderer;
    renderer.Begin(Engine::Get<App>().GetViewSize(), 1);
    if (def->open && def->view_obj)
      for (const Node& layout : def->view_obj->GetLayouts())
        layout.As()->Visit(renderer, {}, {}, DrawMode::Normal);
    return renderer.GetVertices().size() / 4;
  }

  const std::string folder_;
  Game g_;
  std::string faults_;
};

TEST(Tour, FindsEveryWindowInOrder) {
  const char *folder = std::getenv("TOUR"), *only = std::getenv("TOUR_ONLY");
  Tour tour(folder ? folder : "");
  tour.VisitAll(only ? only : "");
  EXPECT_EQ(tour.Faults(), "");
  if (folder) return;
  const size_t left = tour.CountLeft();
  tour.VisitAll();  // made anew
  EXPECT_EQ(tour.Faults(), "");
  EXPECT_EQ(tour.CountLeft(), left);
}

struct BrokenWindow : BaseView {
  void InitSkin() override { config_tab = {{"dialog_ui_cfg", 2}}; }
  void LoadCallBack(int, int) override { N("labMissing").SetText(1); }
};
VIEW("tour/broken", BrokenWindow);

struct EmptyWindow : BaseView {};
VIEW("tour/empty", EmptyWindow);

TEST(Tour, TellsWhatIsWrong) {
  Tour tour;
  Feature::AddRequire("tour/broken", "Vip");
  tour.Visit(ViewKey("Vip"));
  Feature::AddRequire("tour/empty", "Bag");
  tour.Visit(ViewKey("Bag"));
  EXPECT_EQ(tour.Faults(), "Vip: [Error] Vip has no labMissing\nBag: it draws nothing\n");
}

}  // namespace
