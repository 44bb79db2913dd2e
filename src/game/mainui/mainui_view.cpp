/*
 * Builds the main interface and keeps its parts at the edges of the screen, whatever its size.
 * LoadCallBack creates the parts, each in a corner node from At, and PlaceCorners moves these
 * nodes, so the parts keep the coordinates of the design. Loading is spread over steps: callers of
 * StartLoad wait in waiting_ until StepPool calls Step. The functions provided at the end let
 * other features find icons and steer the role; those that need a part check first that it has
 * been created.
 */
#include "game/mainui/mainui_view.h"

#include "core/config_manager.h"
#include "core/game_math.h"
#include "game/activity/api.h"
#include "game/guaji/api.h"
#include "game/mainui/api.h"
#include "game/mainui/mainui_ctrl.h"
#include "game/role/api.h"
#include "game/scene/api.h"
#include "ui/step_pool.h"

VIEW("MainUi", MainuiView);

namespace {

// The screen size for which the coordinates of the parts and icons are written.
constexpr Size kDesign{1382, 768};
// Shares of the width and height: PlaceCorners multiplies the additional room of the screen by
// them.
constexpr Point kTopLeft{0, 1}, kTopRight{1, 1}, kTop{0.5f, 1}, kBottomLeft{0, 0}, kBottomRight{1, 0},
    kBottom{0.5f, 0};

// Icons outside the top bar, a row for each area.
struct Area {
  const char* name;
  // The corner to which the row belongs, and the place of its first icon in coordinates of the
  // design.
  Point side, first;
  // From one icon to the next; a negative step fills the row from right to left. On the map row
  // the icons stand at 1330, 1246, 1162.
  float step;
};
constexpr Area kAreas[] = {{"bottom", kBottomRight, {1013, 65}, -80},
                           {"skill", kBottomRight, {1013, 155}, -80},
                           {"map", kTopRight, {1330, 560}, -84},
                           {"head", kTopLeft, {50, 626}, 80}};

}  // namespace

// The layout is the index of the part in the config, which also holds its position. The anchor at
// 0, 0 makes that position the lower left corner. The flush comes last, when the view has its
// parent and place.
void MainuiPart::Create(const Node& parent, int layout) {
  const Value part = ConfigManager::Instance->GetUiConfig("mainui_ui_cfg")[layout];
  SetUiConfig(part);
  SetAnchorPoint(0, 0);
  SetPosition(float(part["x"].Num()), float(part["y"].Num()));
  parent.Add(view);
  SetIsUseStepCalc(true);
  Flush();
}

void MainuiView::InitSkin() {
  can_penetrate = true;
  close_mode = CloseMode::CloseVisible;
  zorder = -1;  // below all windows
}

void MainuiView::CreateRootNode() {
  // A second call must not build another root.
  if (real_root_node) return;
  BaseView::CreateRootNode();
  root_node->setContentWH(GlobalData::screen_w, GlobalData::screen_h);
}

// Corner nodes are made on first use and shared: the chat and the skill bar hang on the same one.
// The sides are compared exactly, so pass one of the constants above.
Node MainuiView::At(Point side) {
  for (const Corner& corner : corners_)
    if (corner.side == side) return corner.node;
  corners_.push_back({side, XLayout::create()});
  root_node->addChild(corners_.back().node);
  PlaceCorners();
  return corners_.back().node;
}

// Moves the corners beside the device's status bar away from it.
void MainuiView::PlaceCorners() {
  // At a screen width of 1600 there are 218 more than in the design: the left corners stay, the
  // middle ones move by 109 and the right ones by 218.
  const Point more{GlobalData::screen_w - kDesign.width, GlobalData::screen_h - kDesign.height};
  for (const Corner& corner : corners_) {
    float room = 0;
    // Direction 0 pushes the left corners to the right, 1 the right ones to the left. The middle
    // ones, at 0.5, match neither.
    if (corner.side.x == float(STATUS_BAR_DIR))
      room = float(STATUS_BAR_DIR ? -STATUS_BAR_HEIGHT : STATUS_BAR_HEIGHT);
    corner.node->setPosition(more.x * corner.side.x + room, more.y * corner.side.y);
  }
}

void MainuiView::OnResize() {
  BaseView::OnResize();
  root_node->setContentWH(GlobalData::screen_w, GlobalData::screen_h);
  // The corners move before the parts compute their own layout.
  PlaceCorners();
  for (MainuiPart* part : parts_) part->OnResize();
}

// Creates a part in its corner and registers it. parts_ holds plain pointers, through which
// resizing, flushing and the search for nodes reach each part.
template <class Part>
Part* MainuiView::Add(Point side, int layout) {
  Part* part = New<Part>().Release();
  part->Create(At(side), layout);
  parts_.push_back(part);
  return part;
}

void MainuiView::LoadCallBack(int, int) {
  joystick_ = New<AnyJoystick>();
  joystick_->Create(ResPath::GetMainui("joystick_bg"), ResPath::GetMainui("joystick_ball"), 155, 153);
  joystick_->SetCallback(ON(OnJoystick));
  At(kBottomLeft).Add(joystick_->GetView());
  // Other code tests these pointers to learn whether the interface is there, so the order of
  // creation matters: see OnUiMode.
  keys_ = New<MainuiKeys>();

  Add<MainuiHeadBar>(kTopLeft, 1);
  Add<MainuiMap>(kTopRight, 2);
  task_panel_ = Add<MainuiTaskPanel>(kTopLeft, 3);
  Add<MainuiChat>(kBottomRight, 4);
  skill_bar_ = Add<MainuiSkillBar>(kBottomRight, 5);
  Add<MainuiExpBar>(kBottom, 6);
  time_bar_ = Add<MainuiTimeBar>(kBottom, 7);
  target_ = Add<MainuiTarget>(kTop, 11);
  icon_bar_ = New<MainUiIconbar>();
  icon_bar_->Create(At(kTopRight));
  // The callback keeps a reference to its area, which is possible only because kAreas lives as
  // long as the program. It places the shown icons without gaps.
  for (const Area& area : kAreas)
    small_icons_.emplace_back(New<MainuiIcons>())->Create(At(area.side), area.name, [&area](auto& shown) {
      for (size_t i = 0; i < shown.size(); ++i)
        shown[i]->SetPosition(area.first.x + float(i) * area.step, area.first.y);
    });
  // A point without size in the middle of the lower edge.
  bottom_center_ = XUI::CreateLayout(kDesign.width / 2, 0, 0, 0);
  At(kBottom).Add(bottom_center_);
  tips_ = At(kBottomRight).Add(XLayout::create());
  // Needs tips_, and shows tips that came in before the interface existed.
  FlushTips();
  // Added after the parts have been created; Step then reports the interface as built.
  StepPool::Instance->AddStep(this);

  using namespace OtherEventType;
  // Both events fill the same bar.
  for (const auto& event : {MAINUI_SHOW_CD, MAINUI_SHOW_MINING})
    Bind(event, [this](double seconds, MainuiTimeBar::Done done) { time_bar_->ShowTime(seconds, done); });
  Bind(MAINUI_SHOW_COUNTDOWN, ON(ShowCountDown));
  Bind(MAINUI_SHOW_SPECIAL_ITEM_GET, ON(ShowItem));
  Bind(MAINUI_FUNCMENU_SWITCH,
       [](bool open) { open ? void(OpenViewByDef("MainUiBottom")) : CloseViewByDef("MainUiBottom"); });
  Bind(CHANGE_TOP_ICON_STATE, [this](bool open) { icon_bar_->SetOpen(open); });
}

void MainuiView::ShowIndexCallBack(int) {
  for (MainuiPart* part : parts_) part->Flush();  // another role may be playing
}

// Three cases: once built, the callback runs at the next step; while loading, it just joins the
// queue; otherwise loading starts here, with the root hidden. The callback doesn't run inside this
// call in the first two cases.
void MainuiView::StartLoad(Fn<void()> loaded) {
  waiting_.push_back(std::move(loaded));
  if (is_built_) return StepPool::Instance->AddStep(this);
  if (IsOpen()) return;
  BaseLoad();
  real_root_node->setVisible(false);
  ShowIndex(0);
}

void MainuiView::Step() {
  is_built_ = true;
  // The list is emptied before the callbacks run. One that calls StartLoad again joins the new
  // list and gets a step of its own, without changing the list in this loop.
  for (auto& loaded : std::exchange(waiting_, {})) loaded();
}

void MainuiView::AdapterStatusBar(int side) {
  STATUS_BAR_DIR = side;
  PlaceCorners();
}

// --- icons ---

static XNode* NodeOf(const MainuiIcon* icon) { return icon ? icon->GetView() : nullptr; }

// Looks only at the rows outside the top bar, and gives null before they are built. Find also asks
// the top bar.
MainuiIcon* MainuiView::FindPart(const std::string& window) const {
  for (auto& icons : small_icons_)
    if (MainuiIcon* icon = icons->GetIcon(window)) return icon;
  return nullptr;
}

MainuiIcon* MainuiView::Find(const std::string& window) const {
  for (auto& icons : small_icons_)
    if (MainuiIcon* icon = icons->Find(window)) return icon;
  return icon_bar_ ? icon_bar_->Find(window) : nullptr;
}

XNode* MainuiView::GetPartIcon(const std::string& window) const { return NodeOf(FindPart(window)); }
// Like the next functions, gives null until the top bar exists.
XNode* MainuiView::GetVisibleIcon(const std::string& window) const {
  return icon_bar_ ? NodeOf(icon_bar_->GetIcon(window)) : nullptr;
}
XNode* MainuiView::GetMoreIcon(const std::string& window) const {
  return icon_bar_ ? icon_bar_->GetMoreIcon(window) : nullptr;
}
XNode* MainuiView::GetIcon(const std::string& window, int row) const {
  return icon_bar_ ? NodeOf(icon_bar_->GetIcon(window, row)) : nullptr;
}
XNode* MainuiView::GetSkillIconById(int skill) const {
  return skill_bar_ ? skill_bar_->GetSkillIconById(skill) : nullptr;
}

// An icon is named by its window.
Node MainuiView::OnGetUiNode(const std::string& name) {
  // Icons come before the nodes of the parts, so a node named like a window with an icon is not
  // reached here.
  for (XNode* icon : {GetPartIcon(name), GetVisibleIcon(name)})
    if (icon) return icon;
  for (MainuiPart* part : parts_)
    if (Node node = part->OnGetUiNode(name)) return node;
  return {};
}

// Without such an icon the text is dropped, not kept for later.
void MainuiView::SetIconLab(const std::string& window, const std::string& text) {
  if (MainuiIcon* icon = Find(window)) icon->SetLab(text);
}
void MainuiView::SetIconPath(const std::string& window, const std::string& path) {
  if (MainuiIcon* icon = Find(window)) icon->SetIconPath(path);
}

// --- events ---

// Icons above the chat, from right to left.
void MainuiView::FlushTips() {
  constexpr float kFirst = 781, kY = 152, kStep = 64;
  if (!tips_) return;
  // The buttons are built anew each time, at x 781, 717, 653 and so on, in the order of GetTips.
  tips_.RemoveAllChildren();
  float x = kFirst;
  for (const auto& [kind, tip] : MainuiCtrl::Instance->GetTips()) {
    tips_.Add(XUI::CreateButton(x, kY, 0, 0, ResPath::GetMainTipBtn(kind)))
        .AddClickEventListener(tip.click)
        .SetRemindNum(tip.count);
    x -= kStep;
  }
}

// A combo isn't interrupted by keys: a held key steers again after it, as the joystick repeats its event.
void MainuiView::OnJoystick(JoystickEvent event, Point way) {
  if (event != JoystickEvent::Ended && joystick_->IsHeldByKey() && Guaji::isPlayConnectAtk()) return;
  // Set before the returns below, so that a tap also ends the steering state. For the same reason
  // the check above lets Ended through.
  Guaji::SetPlayerOptState(event != JoystickEvent::Ended);
  if (event == JoystickEvent::Ended && joystick_->MayBeTap()) return;  // handled by the scene as a tap
  if (event == JoystickEvent::Ended) return SceneApi::StandStill();
  // In its middle position the stick has no direction, so the role gets no order.
  if (way != Point()) SceneApi::DoMoveByDir(GameMath::GetDirectionNumber(way.x, way.y));
}

// False without a joystick, within its range, and while it steers. A touch of the stick that may
// still become a tap doesn't count as steering.
bool MainuiView::IsSceneTap(float x, float y) const {
  const bool steers = joystick_ && joystick_->IsMoving() && !joystick_->MayBeTap();
  return joystick_ && !steers && !joystick_->GetRang().Contains({x, y});
}

void MainuiView::SimulateJoystickMove(int dir) {
  // A negative direction lets go of the stick.
  if (joystick_) dir < 0 ? joystick_->SimulateEnd() : joystick_->SimulateBegan(dir);
}

void MainuiView::OnUiMode() {
  // The top bar is created after the quest panel, so this check covers task_panel_ too.
  if (!icon_bar_) return;
  // The top bar is folded in PK mode and open in the others.
  icon_bar_->SetOpen(Mainui::GetUiMode() != Mainui::UIMode::PK);
  task_panel_->Flush();
}

// Shows one number per second and calls itself for the next: 3 gives 3, 2, 1 and ends at 0. Each
// number shrinks from double size in 0.3 seconds and stands for the other 0.7 before it is
// removed.
void MainuiView::ShowCountDown(int seconds) {
  constexpr float kSize = 96, kBig = 2, kPop = 0.3f;
  if (seconds <= 0) return;
  const Point at{GlobalData::screen_w / 2, GlobalData::screen_h * 0.7f};
  Node number =
      Node(root_node).Add(XUI::CreateText(at.x, at.y, 0, 0, HA_CENTER, seconds, kSize, COLOR3B::TITLE));
  number.SetFontName("title")
      .EnableOutline(COLOR4B::BLACK, 2)
      .SetScale(kBig)
      .RunAction(Sequence({ScaleTo(kPop, 1), Wait(1 - kPop), Call(Tie([=, this] {
                             number.Remove();
                             ShowCountDown(seconds - 1);
                           }))}));
}

// The item flies into the bag.
void MainuiView::ShowItem(const Value& item) { RenderUnit::flyAndExplore(FindPart("Bag"), item); }

// Moves the quest panel down while a left notice is shown above it.
void MainuiView::UpdateForNotice() {
  // The position is absolute, 348 or 271, so repeated calls don't add up.
  constexpr float kX = 14, kY = 348, kRoom = 77;
  if (task_panel_) task_panel_->SetPosition(kX, Activity::HasLeftNotice() ? kY - kRoom : kY);
}

// Marks the icon of activities while the strip that announces them is open. The strip is hidden while the top
// bar is folded, as it would cover enemies.
void MainuiView::UpdateForActRemind() {
  // Also called with false, which takes the mark off once the strip is closed.
  if (MainuiIcon* icon = FindPart("Activity")) icon->SetAlert(IsOpenByDef("ActOpenRemind"));
  const BaseView* strip = ViewManager::GetView("ActOpenRemind");
  if (strip && icon_bar_) Node(strip->GetRootNode()).SetVisible(!icon_bar_->IsFolded());
}

PROVIDE(Mainui::AdapterStatusBar, MainuiView::AdapterStatusBar);
PROVIDE(Mainui::GetPartIcon, MainuiView::GetPartIcon);
PROVIDE(Mainui::GetVisibleIcon, MainuiView::GetVisibleIcon);
PROVIDE(Mainui::GetMoreIcon, MainuiView::GetMoreIcon);
PROVIDE(Mainui::GetIcon, MainuiView::GetIcon);
PROVIDE(Mainui::GetSkillIconById, MainuiView::GetSkillIconById);
PROVIDE(Mainui::GetAreaSkillId, MainuiView::GetAreaSkillId);
PROVIDE(Mainui::SetIconLab, MainuiView::SetIconLab);
PROVIDE(Mainui::SetIconPath, MainuiView::SetIconPath);
PROVIDE(Mainui::UseTop, MainuiView::UseTop);
PROVIDE(Mainui::UpdateForNotice, MainuiView::UpdateForNotice);
PROVIDE(Mainui::UpdateForActRemind, MainuiView::UpdateForActRemind);
PROVIDE(Mainui::GetBottomCenter, MainuiView::GetBottomCenter);
PROVIDE(Mainui::GetChatHeight, MainuiChat::GetHeight);
PROVIDE(Mainui::IsSceneTap, MainuiView::IsSceneTap);
PROVIDE(Mainui::SimulateJoystickMove, MainuiView::SimulateJoystickMove);
