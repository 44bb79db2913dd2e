// Plays new roles as a beginner would: presses what the hand points at, what has a red dot and what the quest asks for. Fails where the role
// then stands still. It reaches level 12. NEWCOMER sets another one and prints each press. The release build is ten times as fast
// (./run --tour builds it):
//
//   NEWCOMER=80 REALM_DAY=1 REALM_MERGES=0 build/release/tour --gtest_filter='*Newcomer*'
#include "game/guaji/guaji_ctrl.h"
#include "game/quest/api.h"
#include "realm/outfit.h"
#include "realm/world.h"
#include "tests/boot/played_client.h"
#include "ui/busy.h"

namespace {

constexpr double kPause = 1.5;  // seconds between two presses
// With steps of 1.5 s the fourteenth idle one makes 21 and is reported. The other limit is four
// hours of the client's clock.
constexpr double kMostIdle = 20, kMost = 4 * 3600;

struct NewcomerTest : PlayedClient, testing::WithParamInterface<int> {
  struct Target {
    XNode* node;
    std::string text;
    bool has_dot = false, is_button = false;
  };
  std::vector<Target> targets;       // all that can be pressed now
  std::map<std::string, int> tried;  // presses by text since the last window was opened
  double begun = 0;

  // The first visible text, the node's own before those of its children, without spaces. It is
  // empty if there is none.
  static std::string TextOf(XNode* node) {
    std::string text;
    if (auto* words = dynamic_cast<XTextWidget*>(node); words && words->isVisible())
      text = words->getString();
    std::erase(text, ' ');
    for (auto& child : node->getChildren())
      if (text.empty()) text = TextOf(child.get());
    return text;
  }
  // A hidden node ends the search in its branch, so a dot inside a closed panel doesn't count.
  static bool HasDot(XNode* node) {
    auto& children = node->getChildren();
    return node->isVisible() &&
           (Node(node).HasRemindFlag() ||
            std::any_of(children.begin(), children.end(), [](auto& child) { return HasDot(child.get()); }));
  }
  static bool IsItem(XNode* node, int item_id) {
    auto* cell = dynamic_cast<ItemCell*>(BaseRender::Of(node));
    return cell && cell->GetItem() && cell->GetItem()->item_id == item_id;
  }
  // A widget under another one can't be pressed. The router is asked who would get a touch in its
  // middle, and that must be the widget itself. Null is allowed.
  static bool IsFree(XWidget* widget) {
    return widget && widget->isTouchEnabled() && Engine::Get<TouchRouter>().Find(Middle(widget)) == widget;
  }
  // Parents come before their children and siblings in their order. PressOne takes the first
  // match, so this order decides what is pressed.
  void Look(XNode* among) {
    if (!among->isVisible()) return;
    if (auto* widget = dynamic_cast<XWidget*>(among); IsFree(widget))
      targets.push_back({widget, TextOf(among), HasDot(among), bool(dynamic_cast<XButton*>(among))});
    for (auto& child : among->getChildren()) Look(child.get());
  }

  // Prints only if NEWCOMER is set. The flush shows each press at once, also if the client hangs
  // right after it.
  void Say(const std::string& text) {
    if (!std::getenv("NEWCOMER")) return;
    const auto quest = Quest::GetFirstMainQuest().As<TaskInfo>();
    std::printf("%5.0f s  level %2d  quest %2d  %s  %s |%.60s\n", Status::NowTime - begun,
                int(RoleData::Instance->GetRoleLevel()), quest ? int(quest->task_id) : 0, Place().c_str(),
                text.c_str(), GetOpenWindows().c_str());
    std::fflush(stdout);
  }
  // Hides the Press functions of PlayedClient, which is why the login below calls them with the
  // class name.
  void Press(const Target& target) {
    Say((target.has_dot ? "red dot: " : "press: ") + target.text);
    Touch(Middle(target.node));
  }
  // The first that fits, but none too often in one window.
  template <class F>
  bool PressOne(int most, F fits) {
    // Presses are counted by text, so equal buttons share one count; nodes without text are told
    // apart by their address. The count rises only for targets that fit, because fits is asked
    // first.
    for (const Target& target : targets)
      if (fits(target) &&
          tried[target.text + std::to_string(target.text.empty() ? uintptr_t(target.node) : 0)]++ < most)
        return Press(target), true;
    return false;
  }

  void PressInWindow() {
    static const std::vector<std::string> kVerbs = {"领取", "使用", "回收", "熔炼", "强化", "镶嵌", "转生",
                                                    "提升", "升级", "激活", "穿戴", "挑战", "前往", "进入",
                                                    "学习", "进阶", "合成", "确定", "完成", "复活"};
    targets.clear();
    // The whole scene is searched anew before each press, since the last one may have removed
    // nodes.
    Look(&Engine::Get<GameScene>());
    const std::string open = GetOpenWindows();
    const bool chooses = open.find("Select") != open.npos || open.find("Choose") != open.npos;
    const auto quest = Quest::GetFirstMainQuest().As<TaskInfo>();
    // 0 if the quest has no target, and then no item is looked for.
    const int wanted = quest && !quest->targets.empty() ? int(quest->targets[0].id) : 0;
    // The rules are tried in order, and the first that presses something ends the step: known
    // verbs, red dots, choices in a selection window, the item that the quest wants. Each has its
    // own limit, so that a button without effect doesn't hold the role forever.
    const bool has_pressed =
        PressOne(3,
                 [](const Target& target) {
                   // Sizes are in bytes. Twelve more leave room for four Chinese characters after
                   // the verb and keep out longer sentences.
                   return target.is_button && std::ranges::any_of(kVerbs, [&](const std::string& verb) {
                            return target.text.starts_with(verb) && target.text.size() <= verb.size() + 12;
                          });
                 }) ||
        PressOne(2, [](const Target& target) { return target.has_dot; }) ||
        PressOne(1, [&](const Target& target) { return chooses && !target.is_button; }) ||
        PressOne(2, [&](const Target& target) { return wanted && IsItem(target.node, wanted); });
    if (has_pressed) return;
    // Nothing is left to try. Without a close button that can be touched, a corner of the screen
    // is pressed.
    const Node close = BaseView::FindClose();
    Say("close");
    Touch(close && Touched(close) ? Middle(close) : Point{5, 5});
  }

  void PressSomething() {
    // A hand that still points at the same thing after five presses is ignored until no window is
    // open, so the other rules get their turn.
    if (auto* hand = const_cast<XNode*>(GetGuideTarget()); hand && IsSeen(hand) && IsFree(Touched(hand)))
      if (tried["hand"]++ < 5) return Press({Touched(hand), "hand at " + TextOf(hand)});
    if (const Node ok = Shown("btn_OK"); ok && IsFree(Touched(ok))) return Press({Touched(ok), "OK"});
    if (IsInWindow(nullptr)) return PressInWindow();
    // No window is open any more, so all counts start again for the next one.
    tried.clear();
    // While the role is walking or fighting by itself it is left alone; a quest is pressed only
    // after it has stood for 4 s.
    if (!GuajiCtrl::Instance || !GuajiCtrl::Instance->HasStood(4)) return;
    // The row changes with the clock: at 100 s it is 1 + 100 % 3 = 2. If the quest window has no
    // such row, the main quest on the main screen is pressed.
    const Node way = Entry("QuestWay", "phList", 1 + int(Status::NowTime) % 3);  // not all of them lead on
    const Node next = way ? way : ViewManager::Instance->GetUiNode("MainUi", "MainQuest");
    if (next) Press({next.As(), "quest " + TextOf(next.As())});
  }
};

TEST_P(NewcomerTest, IsNeverStuck) {
  const char* wanted = std::getenv("NEWCOMER");
  const int level = wanted ? std::atoi(wanted) : 12;
  realm.game.GetMemory().Get<NewRoles>().level = 1;
  realm.game.GetMemory().Get<Outfit>().is_worn = true;
  Type("AgentLogin", "edit_idinput_1", "li");
  PlayedClient::Press("AgentLogin", "btnLogin");
  PlayedClient::Press("ServerList", "btnEnter");
  PressRow("RoleCreate", "phProf", GetParam());
  PlayedClient::Press("RoleCreate", "btnCreate");
  ASSERT_TRUE(IsInScene());
  step = 0.04;
  begun = Status::NowTime;
  // The press is the last part of each round, so its effect has a whole pause before the role is
  // judged.
  for (double idle = 0; RoleData::Instance->GetRoleLevel() < level; PressSomething()) {
    ASSERT_LT(Status::NowTime, begun + kMost);
    Wait(kPause);
    // Standing with an open window isn't idle, because presses in the window may still lead on.
    const bool is_idle = GuajiCtrl::Instance && GuajiCtrl::Instance->HasStood(kPause) && !IsInWindow(nullptr);
    idle = is_idle ? idle + kPause : 0;
    // The failure is noted and the count starts again, so one run can report several places where
    // the role stands still.
    if (idle > kMostIdle)
      Say("stuck"), idle = 0, ADD_FAILURE() << "stuck at level " << RoleData::Instance->GetRoleLevel();
  }
  Say("done");
}
// The number is the row of the class in the role creation.
INSTANTIATE_TEST_SUITE_P(EachClass, NewcomerTest, testing::Values(1, 2, 3));

}  // namespace
