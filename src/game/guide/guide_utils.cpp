#include "engine/engine.h"
#include "engine/scene/on_screen.h"
#include "engine/scene/presses.h"
#include "feature.h"
#include "game/activity/api.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/guide/api.h"
#include "game/quest/api.h"
#include "game/scene/api.h"
#include "ui/busy.h"
#include "ui/view_manager.h"

class GuideUtils : public Feature {
  SINGLETON(GuideUtils)

  void Init() override {
    Feature::Init();
    Engine::Get<Presses>().on_press = Tie(ON(OnPress));
    AddRunQuest(ON(Follow), 0.3);
  }

  void start(int id) {
    if (std::exchange(id_, id) != id) step_ = 1, scene_id_ = 0;
  }
  void stop(int id) {
    if (id_ == id) step_ = 0;
  }
  bool HasHintIn(const Rect& area) const {
    return text_.As() && text_.As()->isShown() && GetPlace().Overlaps(area);
  }

 private:
  // The hint for an idle role: the main quest, or in scenes without the quest panel a button of the activity, or the fight.
  Value GetUsual() const {
    if (!GuajiCtrl::Instance || !GuajiCtrl::Instance->HasStood(GuajiCtrl::kPoints) || IsBusy()) return {};
    if (GuajiCtrl::Instance->IsOnErrand() || Feature::IsOpenByDef("QuestWay")) return {};
    const Node quests = ViewManager::Instance->GetUiNode("MainUi", "MainQuest");
    const bool has_quests = quests && quests.As()->getParent()->isShown(),
               is_wanted = has_quests ? Quest::GetFirstMainQuest() && !Activity::curAct()  // such as worship
                                      : !SceneApi::IsSafe() && (GlobalFunc::HasMonsterNow() ||
                                                                GuajiCtrl::Instance->SelectAtkTarget());
    if (!has_quests)
      for (const Value& step : Cfg("GuideCfg")["panels"])
        if (Find(step)) return step;
    return is_wanted ? Cfg("GuideCfg")[has_quests ? "goOn" : "fight"][1] : Value();
  }

  // The main quest needs no hint while the role is working on it.
  static bool IsDone(const Value& step) {
    const auto quest = Quest::GetFirstMainQuest().As<TaskInfo>();
    return step["node"] == "MainQuest" && quest && GuajiCtrl::Instance &&
           GuajiCtrl::Instance->GetQuest() == quest->task_id && !GuajiCtrl::Instance->HasStood(1);
  }
  Node Find(const Value& step) const {
    if (!step || IsDone(step)) return {};
    const Node node = ViewManager::Instance->GetUiNode(ViewKey(step["window"].Str()), step["node"].Str());
    return node && node.As()->isShown() && !PointsElsewhere(node) ? node : Node();
  }

  // Looks for the node each time: its window may open later, or make it anew. A change of the scene ends the guide, and a hint of a window
  // has priority.
  void Follow() {
    if (scene_id_ && SceneApi::GetSceneId() != scene_id_) step_ = 0;
    Value step = Cfg("GuideCfg")[id_][step_];
    Node node = Find(step);
    const bool had_step = std::exchange(is_step_, bool(node));
    if (!node) node = Find(step = GetUsual());
    if (!(node == node_) || is_step_ != had_step) {
      node_.AddClickGuide(false);
      text_.Remove();
      node_ = node;
      if (node) Show(step["text"].Str());
    }
    if (node) ShowWhileFree();
  }

  bool PointsElsewhere(const Node& node) const {
    return GetGuideTarget() && !(node == GetGuideTarget()) && !(node_ == GetGuideTarget());
  }

  // If something covers the place of the hand and the text, only the ring is shown.
  void ShowWhileFree() {
    const bool is_free = !IsCovered(*node_.As(), GetPlace());
    node_.As()->Field<Node>("click_guide1").SetVisible(is_free);
    node_.As()
        ->Field<Node>("click_guide2")
        .SetVisible(is_free || !IsCovered(*node_.As(), OnScreen(*node_.As())));
    text_.SetVisible(is_free);
    if (is_free && is_step_) scene_id_ = SceneApi::GetSceneId();
  }

  // The place of the hand and the text.
  Rect GetPlace() const {
    const Rect node = OnScreen(*node_.As()), words = text_ ? OnScreen(*text_.As()) : node;
    const float left = std::min(words.x, node.x + node.width),
                right = std::max(words.x + words.width, node.x);
    return {left, words.y, right - left, words.height};
  }

  // The hand comes from the side with the text behind it, as there may be something to read below.
  void Show(const std::string& text) {
    constexpr float kHand = 80, kGap = kHand + 12, kEdges = 32, kHeight = 40;
    if (text.empty()) return void(node_.AddClickGuide(true));
    auto label = XText::create(text, COMMON_CONSTS::FONT, 20);
    const Size size = node_.GetContentSize();
    const float width = label->getContentSize().width + kEdges;
    const bool has_room =
        node_.As()->convertToWorldSpace({size.width + kGap + width, 0}).x < GlobalData::screen_w;
    const float x = has_room ? size.width + kGap + width / 2 : -kGap - width / 2;
    node_.AddClickGuide(true, has_room ? Node::From::Right : Node::From::Left);
    text_ = node_.Add(XUI::CreateImageViewScale9(x, size.height / 2, width, kHeight,
                                                 ResPath::GetCommonPanel2("ty_di_tips")),
                      99);
    text_.As()->setName("guide");
    text_.Add(label).SetPosition(width / 2, kHeight / 2);
  }

  void OnPress(Point at) {
    const bool is_meant = node_ && node_.As()->HitTest(at) && Engine::Get<Presses>().IsReady(*node_.As());
    if (!is_meant) return;
    if (is_step_) ++step_;
    AddDelayTimer(ON(Follow), 0);
  }

  bool is_step_ = false;   // the node is a step of a guide
  int id_ = 0, step_ = 0;  // step 0: no guide
  int scene_id_ = 0;       // where the step was shown; 0: not yet
  Node node_, text_;
};
MODULE(GuideUtils);
PROVIDE(Guide::Start, GuideUtils::start);
PROVIDE(Guide::Stop, GuideUtils::stop);
PROVIDE(Guide::HasHintIn, GuideUtils::HasHintIn);
