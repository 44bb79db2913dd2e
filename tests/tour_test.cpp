// Opens all windows and pages that are built, filled by the local server, and checks that each shows
// something and logs no error. `./run --tour DIR` also takes a picture of each, and lists the ports without a
// provider that it calls.
#include <cstdlib>
#include <set>

#include "boot/modules.h"
#include "engine/app/app.h"
#include "engine/art/art.h"
#include "engine/base/clock.h"
#include "engine/render/renderer.h"
#include "engine/scene/presses.h"
#include "engine/scene/touch.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/list_view.h"
#include "game/guaji/api.h"
#include "game/guild/commands.h"
#include "game/login/login_ctrl.h"
#include "game/mainui/api.h"
#include "game/scene/api.h"
#include "game/scene/map/map_loading.h"
#include "realm/world.h"
#include "tests/ask.h"
#include "tests/event_pages.h"
#include "tests/game.h"
#include "tests/painted.h"
#include "tests/top_role.h"
#include "ui/boss/boss_field.h"
#include "ui/notice/alert.h"
#include "ui/notice/sys_msg_ctrl.h"
#include "ui/runtime/game_cond_mgr.h"
#include "ui/runtime/remind_manager.h"
#include "ui/view_manager.h"
#include "ui/window/legible.h"
#include "ui/window/scene_opt_view.h"

namespace {

class Tour {
 public:
  explicit Tour(std::string folder = "")
      : folder_(std::move(folder)), g_(AllModules().game, !folder_.empty(), GetFrame()) {
    GameCondMgr::Instance->IgnoreCond = true;
    const char* level = std::getenv("TOUR_LEVEL");  // 1: a role that has just begun
    player_ = &g_.UseRealm(level ? std::atoi(level) : 100);
    g_.Until([] { return SceneApi::GetSceneId() && !MapLoading::Instance->IsOpen(); });
    g_.Advance(1);
    // The townsfolk's guild accepts everyone, and some windows are empty without a guild.
    Ask(*player_, GuildCmd::kApply, 1);
    // With less HP the role would recover, which closes the windows for a dead role.
    player_->SetAttr(OBJ_ATTR::CREATURE_HP_L, player_->attrs[OBJ_ATTR::CREATURE_MAX_HP_L]);
    Report("the start", Split(g_.Faults(), "\n"));
    PortBase::ForgetUnanswered();
    g_.Advance(5);
    at_rest_ = PortBase::GetUnanswered();
    if (!folder_.empty() && !at_rest_.empty())
      std::printf("The game asks all the time for %s\n", Join(at_rest_, ", ").c_str());
  }

  // `only`: a window, a page, or folders of features. Windows of the login come last, as their background hides the game.
  void VisitAll(const std::string& only = "") {
    std::vector<ViewDef*> roots = GetRoots(only);
    EXPECT_FALSE(roots.empty() && only.find('/') == std::string::npos) << "nobody has built " << only;
    std::stable_partition(roots.begin(), roots.end(), std::not_fn(&IsLogin));
    VisitAll(roots);
  }
  void VisitAll(const std::vector<ViewDef*>& roots) {
    const std::set<ViewDef*> at_rest = GetOpen();
    for (ViewDef* root : roots) {
      const bool stays = root->open;  // the main interface
      if (IsLogin(root)) LoginCtrl::Instance->ShowLogin(root->def_str.c_str());
      Visit(root);
      if (!stays) Feature::CloseViewByDef(root);
      CloseBut(at_rest);  // some open another one when they close
      Guaji::TurnOff();   // or the main quest would lead the role to another scene, where panels close
    }
  }

  // Windows of events; on a server that was never merged only those that are open there.
  void VisitEvents(bool is_merged) {
    std::vector<ViewDef*> roots;
    GameCondMgr::Instance->IgnoreCond = is_merged;
    for (const EventPage* page : EventPage::All())
      if (ViewDef* root = ViewKey(page->view)->GetRoot();
          ViewManager::CanOpen(root) && std::ranges::find(roots, root) == roots.end())
        roots.push_back(root);
    GameCondMgr::Instance->IgnoreCond = true;
    VisitAll(roots);
  }

  // Raises everything that these windows show.
  void RaiseAll(const std::string& only) {
    is_raised_ = true;
    const std::set<ViewDef*> at_rest = GetOpen();
    MakeTopRole(g_, *player_, GetRoots(only));
    g_.Advance(20);  // until all notices have gone
    if (g_.HasDialog()) g_.Dialog().Ok();  // a window may say that it is only for lower roles
    CloseBut(at_rest);
    Report("the top", Split(g_.Faults(), "\n"));
  }

  // Pictures of things without a window: a fight, a dialog and all kinds of notices.
  void TakeOthers() {
    Travel({2, {98, 24}});  // where monsters live
    Guaji::SetGuajiType(GuajiType::Auto);
    for (const char* picture : {"Fight1", "Fight2", "Fight3"}) {
      g_.Advance(3.1);
      g_.Shot(folder_, picture);
    }
    Guaji::SetGuajiType(GuajiType::None);
    Travel(kTown);

    struct Asker : Feature {
      Own<Alert> alert;
      using Feature::ShowCommon;
    };
    auto asker = New<Asker>();
    asker->ShowCommon(
        asker->alert, "重置需要花费{color;ffcb3a;500}钻石，是否继续？", [] {}, Alert::Escort);
    g_.Advance(0.5);
    g_.Shot(folder_, "Question");
    asker->alert->Close();
    SysMsgCtrl& notices = *SysMsgCtrl::Instance;
    notices.ErrorRemind("等级不足50级，无法进入");
    notices.FloatingTopRightText("获得{color;ff8a00;龙吟剑}×1");
    notices.FloatingLabel("获得经验 12,000");
    notices.RollingEffect("{color;ff8a00;听雨阁主}在落霞山谷击败了赤焰狼王，获得龙吟剑！", 1);
    notices.AboveChatWindowRollingEffect("帮会大战将于十分钟后开始，请各位少侠做好准备", 1);
    notices.ExploreAllServerBroadcast("恭喜{color;53a8ff;青衫客}在寻宝中获得{color;f000ff;传世之冠}！");
    notices.CenterNoticeEffect("世界首领{color;ff1e00;烛龙}已经降临，勇士们速去讨伐！");
    notices.ShowBarrage("快来组队打首领，来两位高手");
    g_.Advance(1);
    g_.Shot(folder_, "Notices");
    g_.Advance(15);  // until all have gone
  }

  // Number of objects once closed windows have released theirs.
  size_t CountLeft() {
    ViewManager::Instance->CloseAllView();  // auto-quest may have opened some
    g_.Advance(ViewCacheTime::NORMAL + 5);
    return Object::LiveCount();
  }

  // With all its pages. An exception is a fault, and the tour goes on.
  void Visit(ViewDef* def) {
    Guard([&] { LookAt(def); });
    Report(def->GetKeys(), Split(g_.Faults(), "\n"));
  }

  std::string Faults() { return std::exchange(faults_, ""); }

 private:
  void LookAt(ViewDef* def) {
    const double start = XCommon::getHighPrecisionTime();
    const std::string keys = def->GetKeys();
    PortBase::ForgetUnanswered();
    const BossField* field = BossField::Find(keys);
    const bool is_panel = field && field->GetConfig().panel == keys;  // it shows the bosses there
    if (is_panel) Travel(GetEntry(BossLayers::GetScenes(field->GetLayer(1), field->GetBoss(1, 1)).at(0)));
    const auto news = Answers::GetSamples(keys);
    if (!news.empty() && !def->parent_def) VisitBare(def);
    for (const auto& [key, values] : news) Feature::OpenFlushByDef(def, 0, key, values);
    g_.Open(keys);
    g_.Advance(0.4);
    if (!def->open) g_.Open(keys), g_.Advance(0.4);  // a notice closes if it isn't due any more
    if (!folder_.empty()) TellSmallTexts(*def);
    GetPainted(g_);
    const size_t quads = CountQuads(def);
    if (!folder_.empty()) Shoot(keys, dynamic_cast<SceneOptBaseView*>(def->view_obj.get()));

    std::vector<std::string> faults = Split(g_.Faults(), "\n"), gaps = FindGaps(*def, quads);
    if (def->open)
      for (const Node& layout : def->view_obj->GetLayouts()) FindCovered(*layout.As(), *layout.As(), faults);
    for (const std::string& picture : Engine::Get<Art>().TakeGuesses())
      faults.push_back("no words.txt says what " + picture + " shows");
    if (!is_raised_ && !Answers::IsEmptyAllowed(keys))
      faults.insert(faults.end(), gaps.begin(), gaps.end());
    else if (!gaps.empty())
      empty_.insert(keys);
    else if (!is_raised_ && !empty_.contains(keys))
      std::printf("%s has something in it now: its realm.cpp need not say AllowEmpty any more\n",
                  keys.c_str());
    Report(keys, faults);
    if (!folder_.empty())
      std::printf("%-40s %5.0f ms %6zu quads  %s\n%s", keys.c_str(),
                  (XCommon::getHighPrecisionTime() - start) * 1000, quads, faults.empty() ? "ok" : "FAULTS",
                  WhatItWaitsFor().c_str());
    if (folder_.empty()) ChooseOthers(*def);
    for (auto& page : def->child_group)
      if (page->view_obj) Visit(page.get());
    if (is_panel) Travel(kTown);
  }
  static bool IsLogin(const ViewDef* root) { return root->mod_path.find("login") != std::string::npos; }
  void Travel(Spot to) {
    Transfer(*player_, to);
    g_.Until([&] { return SceneApi::GetSceneId() == to.scene_id && !MapLoading::Instance->IsOpen(); });
  }
  static std::vector<ViewDef*> GetRoots(const std::string& only) {
    const std::string window = only.substr(0, only.find('#'));
    std::vector<ViewDef*> roots = GetAllRoots();
    std::erase_if(roots, [&](const ViewDef* root) {
      return !ViewClass::Has(root->mod_path) ||
             !(only.empty() || root->def_str == window || IsOf(*root, only));
    });
    return roots;
  }
  static std::set<ViewDef*> GetOpen() {
    std::set<ViewDef*> open;
    for (ViewDef* root : GetUsedRoots())
      if (root->open) open.insert(root);
    return open;
  }
  static void CloseBut(const std::set<ViewDef*>& some) {
    for (ViewDef* root : GetOpen())
      if (!some.contains(root)) Feature::CloseViewByDef(root);
  }

  static bool IsOf(const ViewDef& def, const std::string& folders) {
    return std::ranges::any_of(Split(folders, " "),
                               [&](const std::string& folder) {
                                 return folder.find('/') != std::string::npos &&
                                        def.mod_path.starts_with(folder);
                               }) ||
           std::ranges::any_of(def.child_group, [&](const auto& page) { return IsOf(*page, folders); });
  }

  void Report(const std::string& where, const std::vector<std::string>& faults) {
    for (const std::string& fault : faults)
      if (!fault.empty()) faults_ += where + ": " + fault + "\n";
  }

  // Selects another entry in lists that keep a selection: the page must be right again after its nodes were released.
  void ChooseOthers(const ViewDef& def) {
    if (!def.open) return;
    std::vector<Ref<XNode>> nodes;
    for (const Node& layout : def.view_obj->GetLayouts()) nodes.emplace_back(layout.As());
    for (size_t i = 0; i < nodes.size(); ++i) {
      std::vector<BaseRender*> entries;
      for (const auto& child : nodes[i]->getChildren())
        if (BaseRender* entry = BaseRender::Of(child.get()); entry && child->isVisible())
          entries.push_back(entry);
        else
          nodes.push_back(child);
      if (std::ranges::none_of(entries, &BaseRender::IsSelect)) continue;
      for (size_t last = entries.size(); last-- > 0;)
        if (Press(*entries[last]->GetView())) break;
    }
    g_.Faults();  // the role may lack something for that entry
  }

  static bool IsIn(const XNode* node, const XNode* in) {
    while (node && node != in) node = node->getParent();
    return node;
  }
  // False: it isn't in view.
  bool Press(const XNode& entry) {
    auto& router = Engine::Get<TouchRouter>();
    const Size size = entry.getContentSize();
    const Point middle = entry.convertToWorldSpace({size.width / 2, size.height / 2});
    const XNode* found = router.Find(middle);
    if (!found || (!IsIn(found, &entry) && !IsIn(&entry, found))) return false;
    Engine::Get<Presses>().Wait();
    for (auto moment : {XuiTouchEventType::Began, XuiTouchEventType::Ended}) router.Handle(moment, 0, middle);
    g_.Advance(0.1);
    return true;
  }

  // Opens the window without its data, as links and rows of tables may do.
  void VisitBare(ViewDef* def) {
    Feature::OpenViewByDef(def);
    g_.Advance(0.3);
    if (def->open) g_.Open(def->GetKeys());  // it may still be loading
    GetPainted(g_);
    if (def->open && !FindGaps(*def, CountQuads(def)).empty())
      Report(def->GetKeys(), {"it stays open without its data, and shows nothing: see needs_data"});
    Feature::CloseViewByDef(def);
  }

  std::string WhatItWaitsFor() const {
    std::vector<std::string> ports = PortBase::GetUnanswered();
    std::erase_if(
        ports, [&](const std::string& port) { return std::ranges::find(at_rest_, port) != at_rest_.end(); });
    return ports.empty() ? "" : "    waits for " + Join(ports, ", ") + "\n";
  }

  // Size of the pictures: "2400x1080".
  static Size GetFrame() {
    const char* size = std::getenv("TOUR_SIZE");
    int width = 0, height = 0;
    if (size) std::sscanf(size, "%dx%d", &width, &height);
    return {float(width), float(height)};
  }

  // For people to judge, as a size may have its reason.
  static void TellSmallTexts(const ViewDef& def) {
    if (!def.open || !def.view_obj) return;
    for (const Node& layout : def.view_obj->GetLayouts())
      for (const std::string& text : FindSmallTexts(*layout.As())) std::printf("    %s\n", text.c_str());
  }

  // Panels of dungeons replace the quest panel, which is hidden there.
  void Shoot(const std::string& picture, bool in_dungeon) {
    auto enter = [](std::function<SceneType()> type) {
      SceneApi::GetSceneType.Stub(std::move(type));
      Object::Fire(MainUIEventType::UPDATE_LEFT_STATE);
    };
    if (in_dungeon) enter([] { return SceneType::GodDomain; });
    g_.Advance(0.1);
    Engine::Get<Presses>().Wait();  // buttons of a new window are grey for a moment
    g_.Shot(folder_, picture);
    if (in_dungeon) enter(nullptr);
  }

  static size_t CountQuads(ViewDef* def) {
    Renderer renderer;
    renderer.Begin(Engine::Get<App>().GetViewSize(), 1);
    if (def->open && def->view_obj)
      for (const Node& layout : def->view_obj->GetLayouts())
        layout.As()->Visit(renderer, {}, {}, DrawMode::Normal);
    return renderer.GetVertices().size() / 4;
  }

  // Missing content. A page with inner pages need not show anything itself.
  static std::vector<std::string> FindGaps(const ViewDef& def, size_t quads) {
    constexpr size_t kFrame = 9;
    const auto& pages = def.child_group;
    const auto built =
        std::count_if(pages.begin(), pages.end(), [](auto& page) { return bool(page->view_obj); });
    std::vector<std::string> gaps;
    if (!built && quads <= kFrame) gaps.push_back(quads ? "it shows only a frame" : "it draws nothing");
    // Pages that aren't built yet may have its reminders.
    if (const std::string group = def.row["remind_group_name"].Str();
        !group.empty() && built == std::ssize(pages) && !RemindManager::Instance->HasRemindGroup(group))
      gaps.push_back("no reminder lights its red dot " + group);
    for (const Node& layout : def.view_obj->GetLayouts()) FindGaps(*layout.As(), gaps);
    return gaps;
  }

  // Buttons that are covered by another part of the same layout, or of the same row of a list, even if that is transparent.
  static void FindCovered(XNode& within, XNode& node, std::vector<std::string>& faults) {
    if (!node.isVisible()) return;
    if (auto* button = dynamic_cast<XButton*>(&node);
        button && button->isEnabled() && button->isTouchEnabled())
      for (const float place : {0.15f, 0.5f, 0.85f}) {
        const Size size = button->getContentSize();
        const Point at = button->convertToWorldSpace({size.width * place, size.height / 2});
        const XNode* over = TouchRouter::FindIn(within, at);
        if (!over || over == button) continue;
        faults.push_back(NameOf(*over) + " lies on " + NameOf(*button));
        break;
      }
    const bool holds_rows = dynamic_cast<XScrollView*>(node.getParent());
    for (const auto& child : node.getChildren()) FindCovered(holds_rows ? *child : within, *child, faults);
  }
  static std::string NameOf(const XNode& node) {  // or that of the nearest named node around it
    const XNode* named = &node;
    while (named->getName().empty() && named->getParent()) named = named->getParent();
    return named->getName();
  }

  static void FindGaps(const XNode& node, std::vector<std::string>& gaps) {
    if (!node.isVisible()) return;
    const std::string& name = node.getName();
    if (dynamic_cast<const XScrollView*>(&node)) {
      auto holds_something = [](const auto& inner) {
        return std::ranges::any_of(inner->getChildren(),
                                   [](const auto& child) { return child->isVisible(); });
      };
      if (std::ranges::none_of(node.getChildren(), holds_something))
        gaps.push_back("the list " + name + " is empty");
    }
    auto* text = dynamic_cast<const XTextWidget*>(&node);
    if (text && !name.empty() && text->getString().empty() && !text->isWritten())
      gaps.push_back("nobody writes the text " + name);
    for (const auto& child : node.getChildren()) FindGaps(*child, gaps);
  }

  const std::string folder_;
  Game g_;
  Player* player_ = nullptr;
  std::string faults_;
  std::vector<std::string> at_rest_;  // ports that are called while nothing happens
  bool is_raised_ = false;            // by RaiseAll: some windows have nothing left to offer
  std::set<std::string> empty_;       // windows that were empty once: townsfolk may fill them later
};

TEST(Tour, FindsEveryWindowInOrder) {
  const char *folder = std::getenv("TOUR"), *only = std::getenv("TOUR_ONLY");
  const bool is_top = std::getenv("TOUR_TOP");
  // In a game of its own: after a fight no new skills are announced, and the role may fight again.
  if (folder && !(only && *only)) {
    Tour others(folder);
    if (is_top) others.RaiseAll("");
    others.TakeOthers();
  }
  Tour tour(folder ? folder : "");
  if (is_top) tour.RaiseAll(only ? only : "");

  auto visit_all = [&] {
    tour.VisitAll(only ? only : "");
    if (const std::string faults = tour.Faults(); !faults.empty()) ADD_FAILURE() << faults;
  };
  visit_all();
  if (folder) return;
  // Townsfolk may have sent requests since: these add objects once, a leak does each time.
  size_t left = tour.CountLeft();
  for (int visit = 0; visit < 4; ++visit) {
    visit_all();  // opens new windows
    const size_t now = tour.CountLeft();
    if (now <= left) return;
    left = now;
  }
  ADD_FAILURE() << left << " objects, more each time";
}

// Their tables have other rows for other numbers of merges.
TEST(Tour, FindsEventsInOrderHoweverOftenTheServerWasMerged) {
  if (EventPage::All().empty()) return;
  for (const char* merges : {"0", "1", "3", "5", "8", "1000"}) {
    setenv("REALM_MERGES", merges, 1);
    Tour tour;
    tour.VisitEvents(merges != std::string("0"));
    EXPECT_EQ(tour.Faults(), "") << merges << " merges";
  }
  unsetenv("REALM_MERGES");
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

struct ThrowingNode : XNode {
  void Draw(Canvas&) override { throw std::runtime_error("out of paint"); }
};
struct ThrowingWindow : BaseView {
  void LoadCallBack(int, int) override { root_node->addChild(Make<ThrowingNode>()); }
};
VIEW("tour/throwing", ThrowingWindow);

TEST(Tour, ReportsFaults) {
  Tour tour;
  Feature::AddRequire("tour/broken", "Vip");
  tour.Visit(ViewKey("Vip"));
  Feature::AddRequire("tour/empty", "Bag");
  tour.Visit(ViewKey("Bag"));
  Feature::AddRequire("tour/unfilled", "Mail");
  tour.Visit(ViewKey("Mail"));
  Feature::AddRequire("tour/throwing", "Rank");
  tour.Visit(ViewKey("Rank"));
  EXPECT_EQ(tour.Faults(),
            "Vip: [Error] Vip has no labMissing\nVip: nobody writes the text rich_dialog\n"
            "Vip: nobody writes the text label_no_longer\nBag: it draws nothing\n"
            "Mail: it shows only a frame\nMail: the list phMail is empty\n"
            "Rank: error: out of paint\n");
}

}  // namespace
