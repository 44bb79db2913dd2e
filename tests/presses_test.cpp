// Presses every button of every window twice in a row. The second press may only send the same request as the first one, or none: what has
// just appeared under the finger must not get it. Also presses each button right after loot has arrived, when pages make their content
// anew: these presses must count.
#include "engine/scene/presses.h"

#include <set>

#include "boot/modules.h"
#include "engine/widgets/check_box.h"
#include "game/scene/api.h"
#include "game/scene/map/map_loading.h"
#include "net/messages/system_1.h"
#include "net/messages/system_26.h"
#include "realm/bag.h"
#include "tests/game.h"
#include "ui/runtime/game_cond_mgr.h"
#include "ui/view_manager.h"

namespace {

constexpr int kShares = 8;

// Buttons that may send another request: switches, groups that fold and unfold, upgrades, awards, and praise, which is limited to one a
// second for all teams together.
const std::set<std::string> kGoesOn = {
    "Boss#WildBoss #2",           "Boss#WildBoss#Wild #1",   "Pet#Pet btnFollow#1",
    "Pet#Pet btnFight#1",         "Totem#Totem btnDo#1",     "Ring#Palsy btnDo#1",
    "CrossMatchTeamApply opt#1",  "Cross5V5TeamApply opt#1", "Cross3V3RankZan btnZan#2",
    "Standard#Level btnDo#2",     "Standard#Dragon btnDo#2", "Standard#Tiger btnDo#2",
    "CombineTarget#Goals btnDo#2"};

struct Button {
  std::string name;
  Point at;
};

class ImpatientPlayer {
 public:
  ImpatientPlayer() {
    GameCondMgr::Instance->IgnoreCond = true;
    player_ = &g_.UseRealm();
    g_.Until([] { return SceneApi::GetSceneId() && !MapLoading::Instance->IsOpen(); });
    g_.Advance(1);
    for (ViewDef* root : GetUsedRoots())
      if (root->open) at_rest_.insert(root);
  }

  // And of its pages.
  void PressAllOf(ViewDef* view) {
    std::set<std::string> done;
    auto press_next = [&] {
      if (!IsClean(*view)) OpenAnew(*view);
      const std::vector<Button> buttons = FindButtons(*view);
      const auto next = std::ranges::find_if(
          buttons, [&](const Button& button) { return done.insert(button.name).second; });
      if (next == buttons.end()) return false;
      PressTwice(view->GetKeys(), *next);
      g_.Faults();  // the tour reports them
      return true;
    };
    while (press_next()) {
    }
    g_.Faults();
    for (const auto& page : view->child_group)
      if (ViewClass::Has(page->mod_path)) PressAllOf(page.get());
  }

  void PressAllWhileLootComesIn(ViewDef* view) {
    constexpr int kFinger = 9;
    if (!IsClean(*view)) OpenAnew(*view);
    g_.Advance(2);
    const std::vector<Button> buttons = FindButtons(*view);
    Give(*player_, {{"type", 0}, {"id", 8902}, {"count", 1}});
    g_.Advance(0.2);
    for (const auto& [name, at] : buttons)
      EXPECT_TRUE(Engine::Get<Presses>().Begin(kFinger, at).counts) << view->GetKeys() << " " << name;
    g_.Faults();
    for (const auto& page : view->child_group)
      if (ViewClass::Has(page->mod_path)) PressAllWhileLootComesIn(page.get());
  }

  int presses = 0;

 private:
  void PressTwice(const std::string& view, const Button& button) {
    g_.Advance(0.1);  // for the answer to the last request
    Engine::Get<Presses>().Wait();
    const auto first = Press(button.at);
    ++presses;
    g_.Advance(0.35);
    for (const auto& request : Press(button.at))
      if (std::ranges::find(first, request) == first.end() && !kGoesOn.contains(view + " " + button.name))
        ADD_FAILURE() << view << " " << button.name << ": the second press asks for " << request.first % 256
                      << ", " << request.first / 256;
  }

  std::vector<std::pair<int, std::string>> Press(Point at) {
    const size_t before = g_.net.sent.size();
    auto& router = Engine::Get<TouchRouter>();
    router.Handle(XuiTouchEventType::Began, 0, at);
    router.Handle(XuiTouchEventType::Ended, 0, at);
    std::vector asked(g_.net.sent.begin() + std::ptrdiff_t(before), g_.net.sent.end());
    // Steps of a role on its way don't count, nor do switches of the settings.
    std::erase_if(asked, [](const auto& request) {
      return request.first == CSMoveReq().msg_type || request.first == CSGameOptionsSaveReq().msg_type;
    });
    return asked;
  }

  bool IsClean(ViewDef& view) {
    return !g_.HasDialog() && view.open && std::ranges::all_of(GetUsedRoots(), [&](ViewDef* root) {
      return root->open == (at_rest_.contains(root) || root == view.GetRoot());
    });
  }

  void OpenAnew(ViewDef& view) {
    GameCondMgr::Instance->IgnoreCond = true;  // a developers' button switches that off
    while (g_.HasDialog()) g_.Dialog().root.Remove();
    for (ViewDef* root : GetUsedRoots())
      if (root->open && !at_rest_.contains(root)) Feature::CloseViewByDef(root);
    for (ViewDef* root : at_rest_)
      if (!root->open) Feature::OpenViewByDef(root);
    for (const auto& [key, values] : Answers::GetSamples(view.GetKeys()))
      Feature::OpenFlushByDef(&view, 0, key, values);
    g_.Open(view.GetKeys());
    g_.Advance(0.3);
  }

  // The first two of each name, such as in a list.
  static std::vector<Button> FindButtons(const ViewDef& def) {
    std::vector<Button> buttons;
    std::map<std::string, int> likes;
    std::function<void(XNode&)> look = [&](XNode& node) {
      if (!node.isVisible()) return;
      auto* widget = dynamic_cast<XWidget*>(&node);
      const Size size = node.getContentSize();
      const Point middle = node.convertToWorldSpace({size.width / 2, size.height / 2});
      const bool is_switch = dynamic_cast<XCheckBox*>(&node);  // a second press switches it back
      if (widget && widget->isTouchEnabled() && !dynamic_cast<XScrollView*>(widget) && !is_switch &&
          Engine::Get<TouchRouter>().Find(middle) == widget)
        if (const int number = ++likes[node.getName()]; number <= 2)
          buttons.push_back({node.getName() + "#" + std::to_string(number), middle});
      for (const auto& child : std::vector(node.getChildren())) look(*child);
    };
    if (def.open && def.view_obj)
      for (const Node& layout : def.view_obj->GetLayouts()) look(*layout.As());
    return buttons;
  }

  Game g_{AllModules().game};
  Player* player_ = nullptr;
  std::set<ViewDef*> at_rest_;
};

struct AllWindows : testing::TestWithParam<int> {
  std::vector<std::string> windows;
  AllWindows() {
    Game g{AllModules().game};
    int number = 0;
    for (ViewDef* root : GetAllRoots())
      if (ViewClass::Has(root->mod_path) && root->mod_path.find("login") == std::string::npos &&
          number++ % kShares == GetParam())
        windows.push_back(root->def_str);
  }
};

struct DoublePresses : AllWindows {};
TEST_P(DoublePresses, AskForNothingElse) {
  std::optional<ImpatientPlayer> player;
  for (size_t i = 0; i < windows.size(); ++i) {
    const bool is_new = !player;
    if (is_new) player.emplace();
    player->presses = 0;
    player->PressAllOf(ViewKey(windows[i]));
    if (player->presses) continue;
    player.reset();  // the role may be where windows don't open
    if (!is_new) --i;
  }
}
INSTANTIATE_TEST_SUITE_P(All, DoublePresses, testing::Range(0, kShares));

struct PressesInAFight : AllWindows {};
TEST_P(PressesInAFight, CountWhileLootComesIn) {
  ImpatientPlayer player;
  for (const std::string& window : windows) player.PressAllWhileLootComesIn(ViewKey(window));
}
INSTANTIATE_TEST_SUITE_P(All, PressesInAFight, testing::Range(0, kShares));

}  // namespace
