/*
 * Turns rows of the icon table into buttons and keeps their visibility and red dots current.
 * MainuiIcons picks the rows of its area and sorts them; Refresh then asks each icon whether it is
 * wanted and passes the visible ones to the callback that places them. Changed conditions and a
 * resized screen lead to a delayed Refresh, whereas changed reminders go straight to the icons and
 * move nothing.
 */
#include "game/mainui/mainui_icon.h"

#include "ui/common/main_btn.h"

void WindowReminds::Add(const ViewDef& def) {
  // Only a root window has a group named after itself, such as "RoleView" for "Role". Pages add
  // just their explicit group, if any, and are walked down to the deepest level.
  if (!def.parent_def) groups_.push_back(def.def_str + "View");
  if (!def.remind_group_name.empty()) groups_.push_back(def.remind_group_name);
  for (const auto& page : def.child_group) Add(*page);
}

bool WindowReminds::IsOn() const {
  return std::any_of(groups_.begin(), groups_.end(),
                     [](Name group) { return RemindManager::Instance->GetRemindGroup(group) > 0; });
}

MainuiIcon::MainuiIcon(ViewDef* def, const Value& row)
    : def_(def),
      window_(def->GetKeys()),
      path_(GlobalFunc::GetMainBtnPath(def)),
      text_(row["name"].Str(def->name)) {
  data = row;
  reminds_.Add(*def);
  view->setContentWH(SIZE, SIZE);
  SetIsUseStepCalc(true);
}

void MainuiIcon::CreateChildCallBack() {
  constexpr float kMiddle = SIZE / 2, kLabelY = -3, kLabelSize = 18;
  button_ = Node(view).Add(XUI::CreateButton(kMiddle, kMiddle, 0, 0, path_));
  label_ =
      Node(view).Add(XUI::CreateText(kMiddle, kLabelY, 0, 0, HA_CENTER, text_, kLabelSize, COLOR3B::WHITE_4));
  label_.EnableOutline();
  label_.SetTouchEnabled(true);  // a tap on the label counts, too
  for (const Node& pressed : {button_, label_})
    pressed.AddClickEventListener(Tie([this] {
      OpenViewByDef(def_);
      OnClick();
    }));
  FlushRemind();
}

bool MainuiIcon::IsWanted() const {
  GameCondMgr& conditions = *GameCondMgr::Instance;
  // `unless` is evaluated only if the row has one, so that a missing entry can't hide the icon.
  return ViewClass::Has(def_->GetRoot()->mod_path) && ViewManager::CanOpen(def_) &&
         conditions.Holds(data["cond"]) && !(data["unless"] && conditions.Holds(data["unless"]));
}

// Has to name the conditions that IsWanted depends on. One that is left out here would not refresh
// the icons when it changes.
bool MainuiIcon::DependsOn(Name cond) const {
  return cond == Name(def_->v_open_cond) || cond == Name(data["cond"].Str()) ||
         cond == Name(data["unless"].Str());
}

void MainuiIcon::SetAlert(bool on) {
  has_alert_ = on;
  FlushRemind();
}

void MainuiIcon::OnRemindGroup(Name group) {
  if (reminds_.Has(group)) FlushRemind();
}

void MainuiIcon::FlushRemind() {
  constexpr float kOut = -4;
  button_.SetRemindFlag(HasRemind(), kOut, kOut);
}

// --- the buttons of an area ---

void MainuiIcons::Create(Node parent, std::string_view area, Arrange arrange) {
  // Set before Refresh below, which already calls it.
  arrange_ = std::move(arrange);
  for (const auto& [window, row] : Cfg("MainuiIcons").Pairs()) {
    if (row["area"].View() != area) continue;
    ViewDef* def = ViewKey(window.Str());
    if (!def) continue;
    icons_.push_back(New<MainuiIcon>(def, row));
    parent.Add(icons_.back()->GetView());
  }
  // The sort is stable, so icons with equal `row` keep the order of the table. Those without a
  // number count as 99.
  std::stable_sort(icons_.begin(), icons_.end(), [](auto& a, auto& b) { return a->GetRow() < b->GetRow(); });
  Refresh();
  Bind(OtherEventType::REMINDGROUP_CAHANGE, [this](Name group) {
    for (auto& icon : icons_) icon->OnRemindGroup(group);
  });
  Bind(OtherEventType::GAME_COND_CHANGE, [this](Name cond) {
    auto depends = [&](auto& icon) { return icon->DependsOn(cond); };
    if (std::any_of(icons_.begin(), icons_.end(), depends)) RefreshSoon();
  });
  Bind(OtherEventType::GAME_COND_REFRESH, ON(RefreshSoon));
  Bind(RenderUnit::EventResize, ON(RefreshSoon));
}

// Refreshes once for all conditions that change in a frame.
void MainuiIcons::RefreshSoon() {
  // A timer id other than zero means that a refresh is already pending, and further changes are
  // covered by it.
  if (!refresh_timer_) refresh_timer_ = AddDelayTimer(ON(Refresh), 0);
}

void MainuiIcons::Refresh() {
  // Cleared first, so that a change during the arrangement can ask for another refresh.
  refresh_timer_ = 0;
  std::vector<MainuiIcon*> shown;
  for (auto& icon : icons_) {
    // Also brings back icons that the callback hid for lack of room; it decides about them anew on
    // each pass.
    icon->SetVisible(icon->IsWanted());
    if (!icon->GetView()->isVisible()) continue;
    // An icon's widgets are built only when it is first shown.
    if (!icon->IsUiCreated()) icon->Flush();
    shown.push_back(icon);
  }
  arrange_(shown);
}

MainuiIcon* MainuiIcons::Find(const std::string& window) const {
  for (MainuiIcon* icon : icons_)
    if (icon->GetWindow() == window) return icon;
  return nullptr;
}

// Null both for an icon whose conditions fail and for one that the arrangement has hidden. Find
// returns either.
MainuiIcon* MainuiIcons::GetIcon(const std::string& window) const {
  MainuiIcon* icon = Find(window);
  return icon && icon->GetView()->isVisible() ? icon : nullptr;
}
