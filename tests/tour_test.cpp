// Opens every window and page that somebody has built, one after the other, filled by the local server, and
// looks whether each shows something and keeps quiet. `./run --tour DIR` also takes a picture of each.
#include <cstdlib>

#include "boot/modules.h"
#include "engine/app/app.h"
#include "engine/base/clock.h"
#include "engine/render/renderer.h"
#include "engine/widgets/list_view.h"
#include "game/login/login_ctrl.h"
#include "game/scene/api.h"
#include "game/scene/map/map_loading.h"
#include "tests/game.h"
#include "ui/runtime/game_cond_mgr.h"
#include "ui/view_manager.h"
#include "ui/window/legible.h"

namespace {

class Tour {
 public:
  explicit Tour(std::string folder = "")
      : folder_(std::move(folder)), g_(AllModules().game, !folder_.empty(), GetFrame()) {
    GameCondMgr::Instance->IgnoreCond = true;
    g_.UseRealm();
    g_.Until([] { return SceneApi::GetSceneId() && !MapLoading::Instance->IsOpen(); });
    g_.Advance(1);
    faults_ += g_.Faults();  // of the start
  }

  // Those of the login come last, for their ground hides the game.
  void VisitAll(std::string_view only = "") {
    auto is_login = [](const ViewDef* root) { return root->mod_path.find("login") != std::string::npos; };
    std::vector<ViewDef*> roots = GetAllRoots();
    std::erase_if(roots, [&](const ViewDef* root) {
      return !ViewClass::Has(root->mod_path) || !(only.empty() || root->def_str == only);
    });
    EXPECT_FALSE(roots.empty()) << "nobody has built " << only;
    std::stable_partition(roots.begin(), roots.end(), std::not_fn(is_login));
    for (ViewDef* root : roots) {
      const bool stays = root->open;  // the main interface
      if (is_login(root)) LoginCtrl::Instance->ShowLogin(root->def_str.c_str());
      Visit(root);
      if (!stays) Feature::CloseViewByDef(root);
    }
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
    if (!folder_.empty()) TellSmallTexts(*def);
    const size_t quads = CountQuads(def);
    if (!folder_.empty()) g_.Shot(folder_, keys);
    const std::string faults = g_.Faults() + WhatIsEmpty(def, quads);
    if (!folder_.empty())
      std::printf("%-40s %5.0f ms %6zu quads  %s\n", keys.c_str(),
                  (XCommon::getHighPrecisionTime() - start) * 1000, quads, faults.empty() ? "ok" : "FAULTS");
    if (!faults.empty()) faults_ += keys + ": " + faults;
    for (auto& page : def->child_group)
      if (page->view_obj) Visit(page.get());
  }

  std::string Faults() { return std::exchange(faults_, ""); }

 private:
  // Of the pictures: "2400x1080".
  static Size GetFrame() {
    const char* size = std::getenv("TOUR_SIZE");
    int width = 0, height = 0;
    if (size) std::sscanf(size, "%dx%d", &width, &height);
    return {float(width), float(height)};
  }

  // For people to judge: a size may have its reason.
  static void TellSmallTexts(const ViewDef& def) {
    if (!def.open || !def.view_obj) return;
    for (const Node& layout : def.view_obj->GetLayouts())
      for (const std::string& text : FindSmallTexts(*layout.As())) std::printf("    %s\n", text.c_str());
  }

  static size_t CountQuads(ViewDef* def) {
    Renderer renderer;
    renderer.Begin(Engine::Get<App>().GetViewSize(), 1);
    if (def->open && def->view_obj)
      for (const Node& layout : def->view_obj->GetLayouts())
        layout.As()->Visit(renderer, {}, {}, DrawMode::Normal);
    return renderer.GetVertices().size() / 4;
  }

  static std::string WhatIsEmpty(ViewDef* def, size_t quads) {
    constexpr size_t kFrame = 9;
    if (!quads) return "it draws nothing\n";
    std::string empty = quads <= kFrame ? "it shows only a frame\n" : "";
    std::function<void(XNode&)> look = [&](XNode& node) {
      if (!node.isVisible()) return;
      auto* list = dynamic_cast<XListView*>(&node);
      if (list && !list->getItemCount()) empty += "the list " + list->getName() + " is empty\n";
      for (const auto& child : node.getChildren()) look(*child);
    };
    for (const Node& layout : def->view_obj->GetLayouts()) look(*layout.As());
    if (!Answers::IsEmpty(def->GetKeys())) return empty;
    return empty.empty() ? "there is something in it, so its realm.cpp need not say Empty any more\n" : "";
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

struct UnfilledWindow : BaseView {
  void LoadCallBack(int, int) override {
    auto list = XListView::create();
    list->setName("phMail");
    root_node->addChild(XUI::CreateImageViewScale9(300, 300, 500, 500, "res/xui/common_panel2/panel.png"));
    root_node->addChild(list);
  }
};
VIEW("tour/unfilled", UnfilledWindow);

TEST(Tour, TellsWhatIsWrong) {
  Tour tour;
  Feature::AddRequire("tour/broken", "Vip");
  tour.Visit(ViewKey("Vip"));
  Feature::AddRequire("tour/empty", "Bag");
  tour.Visit(ViewKey("Bag"));
  Feature::AddRequire("tour/unfilled", "Mail");
  tour.Visit(ViewKey("Mail"));
  EXPECT_EQ(tour.Faults(),
            "Vip: [Error] Vip has no labMissing\nBag: it draws nothing\n"
            "Mail: it shows only a frame\nthe list phMail is empty\n");
}

}  // namespace
