#include "game/mainui/mainui_parts.h"

#include "core/config_manager.h"
#include "engine/engine.h"
#include "engine/scene/on_screen.h"
#include "engine/scene/presses.h"
#include "engine/text/utf8.h"
#include "game/activity/api.h"
#include "game/chat/api.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/mainui/api.h"
#include "game/quest/api.h"
#include "game/scene/api.h"
#include "ui/rich_text/rich_text_util.h"

// --- map ---

namespace {
constexpr Size kMap{700, 480};
}

void MainuiMap::CreateChildCallBack() {
  KeepTaps();
  if (auto* window = N("layerMap").As<XLayout>()) window->setClippingEnabled(true);
  map_ = XUI::CreateImageViewScale9(0, 0, kMap.width, kMap.height, "");
  map_->setAnchorPoint(0, 0);
  role_ = XUI::CreateImageView(0, 0, ResPath::GetMainui("spot_role"));
  N("layerMap").Add(map_);
  N("layerMap").Add(role_);
  Bind(ObjectEventType::MAIN_ROLE_POS_CHANGE, ON(OnMove));
  Bind(SceneEventType::SCENE_LOADING_STATE_ENTER, ON(LoadMap));  // paints the map during the loading screen
  Bind(SceneEventType::SCENE_LOADING_STATE_QUIT, ON(OnFlush));
}

void MainuiMap::LoadMap(int scene_id) {
  map_->loadTexture(ResPath::GetSceneSmallMapPath(scene_id));
  ShowMap();
}

void MainuiMap::OnFlush() {
  const int scene_id = SceneApi::GetSceneId();
  if (!scene_id) return;
  LoadMap(scene_id);
  const MainRoleVo& role = RoleData::Instance->GetVo();
  OnMove(role.pos_x, role.pos_y);
}

// Hides the map until it is painted.
void MainuiMap::ShowMap() {
  map_->setVisible(map_->Prepare());
  if (!map_->isVisible()) AddDelayTimer(ON(ShowMap), 0.1);
}

// Shrinks the text to one line, as a second one would cover the map.
void MainuiMap::ShowPlace(const std::string& place) {
  constexpr float kUsual = 18, kSmallest = 12;
  const Node label = N("labPlace").SetText(place);
  for (float size = kUsual; size >= kSmallest; --size)
    if (label.SetFontSize(size); label.As<XText>()->getTextBox().height < 2 * size) return;
}

// The picture is as high as the scene and shows the middle of its width.
void MainuiMap::OnMove(int x, int y) {
  ShowPlace(SceneApi::GetSceneName() + " · " + std::to_string(x) + "," + std::to_string(y));
  const Value scene = ConfigManager::Instance->GetSceneConfig(SceneApi::GetSceneId());
  const float scale = kMap.height / float(scene["height"].Num(1));
  const Point at = RenderUnit::LogicToWorld({float(x), float(y)}) * scale +
                   Point{(kMap.width - float(scene["width"].Num()) * scale) / 2, 0};
  const Size window = N("layerMap").GetContentSize();
  const Point corner{std::clamp(at.x - window.width / 2, 0.f, kMap.width - window.width),
                     std::clamp(at.y - window.height / 2, 0.f, kMap.height - window.height)};
  map_->setPosition(Point() - corner);
  role_->setPosition(at - corner);
}

// --- quests ---

class MainuiTaskPanel::Cell : public BaseRender {
  void CreateChildCallBack() override {
    constexpr double kCheckInterval = 0.3;
    AddRunQuest(ON(Mark), kCheckInterval);
  }
  void OnFlush() override {
    Write("richTitle", Quest::FormatQuestTitle(data), 20, COLOR3B::GOLD);
    Write("richTarget", Quest::FormatQuestTarget(data), 18, COLOR3B::OLIVE);
    Node(view).SetRemindFlag(Quest::IsClaimable(data));
    const auto quest = data.As<TaskInfo>();
    is_free = quest && quest->task_type == int(QuestType::Main);  // the next one comes at once
    Mark();
  }

  // Shrinks the text to one line, or cuts it after the first.
  void Write(const char* line, const std::string& text, float size, Color3B color) {
    constexpr float kSmallest = 13;
    const Node label = N(line);
    auto* rich = label.As<XRichText>();
    do {
      label.ParseRichText(text, size, color);
      rich->layoutNow();
    } while (rich->getLayoutSize().height >= 2 * size && --size >= kSmallest);
    rich->cutLines(1);
  }

  // The frame marks the quest that the role follows, not the row that was tapped last.
  Node CreateSelectEffect() override { return {}; }
  void Mark() {
    const auto quest = data.As<TaskInfo>();
    const bool is_followed =
        quest && GuajiCtrl::Instance && GuajiCtrl::Instance->GetQuest() == quest->task_id;
    if (is_followed && !frame_) frame_ = BaseRender::CreateSelectEffect();
    frame_.SetVisible(is_followed);
  }
  Node frame_;
};

void MainuiTaskPanel::CreateChildCallBack() {
  KeepTaps();
  list_ = CreateListView("phList", "phCell", ClassOf<Cell>(),
                         [](int, const Value& quest) { Quest::DoQuest(quest, true); });
  // Guides point at "MainQuest", so it is hidden unless the first row is at that place.
  list_->AddScrollEvent([this] {
    constexpr float kSlip = 20;
    if (list_->GetCount() == 0) return;
    const float way = OnScreen(*list_->GetAllItems()[0]->GetView()).y - OnScreen(*N("MainQuest").As()).y;
    N("MainQuest").SetVisible(std::abs(way) < kSlip);
  });
  Bind({Quest::EventUpdate, Quest::EventUpdateFinishCount, Quest::EventFlagChange,
        MainUIEventType::UPDATE_LEFT_STATE, SceneEventType::SCENE_LOADING_STATE_QUIT},
       ON(Flush));
  // Scrolls back to the main quest when the role is idle.
  AddRunQuest(
      [this] {
        constexpr double kIdleTime = GuajiCtrl::kShowsQuest;
        const bool is_lost = GuajiCtrl::Instance && GuajiCtrl::Instance->HasStood(kIdleTime) &&
                             Engine::Get<Presses>().IsIdle(kIdleTime);
        if (is_lost && !N("MainQuest").IsVisible()) list_->JumpToTop();
      },
      1);
}

// Dungeons and activities have their own panels at this place. Only worship has none, and quests continue during it.
void MainuiTaskPanel::OnFlush() {
  const bool is_free =
      GlobalFunc::CheckInNormalPlay() || Activity::curAct() == int(DAILY_ACTIVITY_TYPE::WORSHOP);
  SetVisible(is_free && Mainui::GetUiMode() != Mainui::UIMode::PK);
  const Value quests = Quest::GetShowQuest();
  list_->SetDataList(quests ? quests : Value::NewTable());
  const auto quest = Quest::GetFirstMainQuest().As<TaskInfo>();
  const int id = quest ? int(quest->task_id) : 0;
  if (std::exchange(main_quest_, id) != id) list_->JumpToTop();  // the main quest is the first row
}

// --- the chat ---

void MainuiChat::CreateChildCallBack() {
  const Point corner = view->getPosition();
  place_ = {corner.x, corner.y, view->getContentSize().width, view->getContentSize().height};
  OnResize();
  Bind(MainUIEventType::CHAT_CHANGE, ON(FlushSoon));
  Bind(MainUIEventType::CHAT_REMIND_CHANGE, [this](int channel, bool on) {
    on ? void(unread_.insert(channel)) : void(unread_.erase(channel));
    Node(view).SetRemindFlag(!unread_.empty());
  });
  AddClickEventListener([] { OpenViewByDef("Chat"); });
}

// On narrow screens the chat begins right of the joystick.
void MainuiChat::OnResize() {
  constexpr float kJoystick = 270, kEdges = 24;
  if (!IsUiCreated()) return;
  const float left = view->getParent()->convertToWorldSpace({place_.x, 0}).x;
  const float cut = std::max(kJoystick - left, 0.f), width = place_.width - cut;
  SetContentSize(width, place_.height);
  SetPosition(place_.x + cut, place_.y);
  N("imgBg").SetContentWH(width, place_.height).SetPosition(width / 2, place_.height / 2);
  for (int i = 1; i <= kLines; ++i)
    N({"richLine", i}).SetContentWH(width - kEdges, N({"richLine", i}).GetContentSize().height);
  FlushSoon();
}

// Flushes once for all messages of kDelay seconds, as a busy server sends many.
void MainuiChat::FlushSoon() {
  constexpr double kDelay = 0.2;
  if (flush_timer_) return;
  flush_timer_ = AddDelayTimer(
      [this] {
        flush_timer_ = 0;
        Flush();
      },
      kDelay);
}

// Links are off, so that every tap opens the chat. If there are fewer messages than lines, long ones may wrap, the latest first.
void MainuiChat::OnFlush() {
  constexpr float kStep = 30, kBetween = 4;
  const std::vector<std::string> lines = Chat::GetLastLines(kLines);
  int free = kLines - int(lines.size());
  for (int i = kLines; i > 0; --i) {
    auto* line = N({"richLine", i}).As<XRichText>();
    const std::string text = size_t(i) <= lines.size() ? lines[size_t(i) - 1] : "";
    RichTextUtil::ParseRichText(*line, text,
                                {.size = 18, .color = COLOR3B::OLIVE, .links = false, .line = 22});
    line->cutLines(size_t(1 + free));
    const int rows = std::clamp(int(std::ceil(line->getLayoutSize().height / kStep)), 1, 1 + free);
    line->setContentWH(line->getContentSize().width, kStep * float(rows) - kBetween);
    free -= rows - 1;
  }
  float top = N({"richLine", 1}).GetPosition().y;
  for (int i = 1; i <= kLines; ++i) {
    const Node line = N({"richLine", i});
    line.SetPosition(line.GetPosition().x, top);
    top -= line.GetContentSize().height + kBetween;
  }
}

// --- bars ---

void MainuiExpBar::OnResize() {
  constexpr float kBeyond = 8;  // its round ends, outside the screen
  if (!IsUiCreated()) return;
  for (const char* image : {"imgBg", "progExp"})
    N(image).SetContentWH(GlobalData::screen_w + kBeyond, N(image).GetContentSize().height);
}

void MainuiExpBar::CreateChildCallBack() {
  OnResize();
  bar_ = CreateProgressBar("progExp", 1);
  OnRoleAttr({OBJ_ATTR::ACTOR_EXP_L, OBJ_ATTR::ACTOR_MAX_EXP_L}, ON(OnFlush));
}

void MainuiExpBar::OnFlush() {
  const double most = double(RoleData::Instance->GetMaxExp());
  bar_->SetPercent(most > 0 ? float(100 * double(RoleData::Instance->GetExp()) / most) : 0);
}

void MainuiTimeBar::CreateChildCallBack() {
  bar_ = CreateProgressBar("progTime");
  SetVisible(false);
}

void MainuiTimeBar::ShowTime(double seconds, Done done) {
  if (!bar_) return;
  SetVisible(seconds > 0);
  bar_->SetPercent(0, false);
  if (seconds <= 0) return;
  bar_->SetTotalTime(seconds);
  bar_->SetCompleteCallback([this, done] {
    SetVisible(false);
    if (done) (*done)();
  });
  bar_->SetPercent(100);
}
