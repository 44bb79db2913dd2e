/*
 * Places the icons of the top bar and folds it away for panels. The icon list calls Arrange with
 * all wanted icons; Arrange shows those with room and leaves the others in `rest_`, behind the
 * "more" button. UseTop records panels and starts a fade and a timer, after which Fold changes the
 * state and arranges the same icons again. `wanted_` and `rest_` only point to icons that `icons_`
 * owns.
 */
#include "game/mainui/mainui_iconbar.h"

#include "game/mainui/api.h"

namespace {
constexpr Point kFirst{1121, 725};
constexpr float kStep = 92, kLineStep = 90, kFade = 0.25f;
constexpr double kFoldAfter = 0.8,  // seconds, as the player may be about to tap an icon
    kUnfoldAfter = 3;               // the next fight may begin soon
}  // namespace

void MainUiIconbar::Create(Node parent) {
  // The layout and the button must exist before `icons_` is created, as that already calls
  // Arrange.
  bar_ = parent.Add(XUI::CreateLayout(0, 0, 0, 0));
  more_ = bar_.Add(XUI::CreateButton(0, 0, 0, 0, ResPath::GetMainui("a_more_1")));
  more_.AddClickEventListener(Tie([] { Feature::OpenViewByDef("MainUiSubIconView"); }));
  icons_ = New<MainuiIcons>();
  icons_->Create(bar_, "top_right", ON(Arrange));
  Bind(OtherEventType::REMINDGROUP_CAHANGE, ON(FlushMore));
}

void MainUiIconbar::Arrange(const std::vector<MainuiIcon*>& wanted) {
  constexpr float kHeadBar = 330;
  constexpr int kFirstLine = 7, kSecondLine = 4;
  wanted_ = wanted;
  // The width between the head bar and the right edge of the first icon limits the line. A room of
  // 500 holds int(500 / 92) = 5 icons, and 837 would hold 9 but is capped at 7.
  const float room = bar_.As()->convertToWorldSpace(kFirst).x + kStep / 2 - kHeadBar;
  const int line = std::min(kFirstLine, int(room / kStep)), first = is_folded_ ? 1 : line,
            count = int(wanted.size());
  const auto count_shown = [&](int first) {
    // With 7 in the first line there are 7 + 4 = 11 places. Eleven icons fill them; of twelve only
    // 10 are shown, as the button takes a place. Folded, there are 1 + 1 places: one icon and the
    // button.
    const int places = first + std::min(first, kSecondLine);
    return count > places ? places - 1 : count;
  };
  const int shown = count_shown(first);
  const bool has_more = count > shown;
  // Counted for the unfolded line even while folded, since HasRoomFor asks about that state.
  room_ = size_t(count_shown(line));
  // Places run from right to left, then down. With 7 in a line, place 8 is the second of the lower
  // line: (1121 - 92, 725 - 90) = (1029, 635).
  auto at = [&](int place) {
    const int line = place / first;
    return kFirst - Point{float(place - line * first) * kStep, float(line) * kLineStep};
  };
  for (int i = 0; i < count; ++i) {
    XNode& icon = *wanted[size_t(i)]->GetView();
    // The button stands at place `first`, the start of the second line, so icons from there on
    // move by one.
    const Point to = at(has_more && i >= first ? i + 1 : i);
    wanted[size_t(i)]->SetVisible(i < shown);
    icon.setPosition(to);
    // Ends a fade begun by UseTop, which could otherwise leave an icon transparent.
    Node(&icon).StopAllActions().SetOpacity(255);
  }
  rest_.assign(wanted.begin() + shown, wanted.end());
  more_.SetVisible(has_more).SetPosition(at(first));  // also while folded: it leads to the hidden icons
  FlushMore();
}

void MainUiIconbar::FlushMore() {
  if (!rest_.empty())
    more_.SetRemindFlag(std::any_of(rest_.begin(), rest_.end(), [](auto* icon) { return icon->HasRemind(); }),
                        -4, -4);
}

void MainUiIconbar::UseTop(const std::string& panel, bool on) {
  on ? void(panels_.insert(panel)) : void(panels_.erase(panel));
  const bool folds = !panels_.empty();
  // Only the first panel to appear and the last to go matter; others in between don't restart the
  // timer.
  if (std::exchange(folds_, folds) == folds) return;
  CancelQuest(fold_timer_);
  // The first icon is left out because it remains in the folded bar. If the panel goes before the
  // fold happens, the same loop fades the others back in.
  for (size_t i = 1; i < wanted_.size() && !is_folded_; ++i)
    Node(wanted_[i]->GetView()).StopAllActions().RunAction(FadeTo(kFade, folds ? 0 : 255));
  fold_timer_ = AddDelayTimer([this] { Fold(folds_); }, folds ? kFoldAfter : kUnfoldAfter);
}

// Waits while the submenu is open, so that no icon moves under the finger.
void MainUiIconbar::Fold(bool fold) {
  // The retry reads `folds_` when it fires, so it follows the latest wish even if panels came or
  // went meanwhile.
  if (Feature::IsOpenByDef("MainUiSubIconView"))
    return void(fold_timer_ = AddDelayTimer([this] { Fold(folds_); }, kUnfoldAfter));
  if (std::exchange(is_folded_, fold) == fold) return;
  Arrange(std::vector(wanted_));
  Mainui::UpdateForActRemind();
}

MainuiIcon* MainUiIconbar::GetIcon(const std::string& window) const {
  return bar_.IsVisible() ? icons_->GetIcon(window) : nullptr;
}

bool MainUiIconbar::HasRoomFor(const std::string& window) const {
  // `room_` never exceeds the size of `wanted_`, as Arrange sets both together and counts no more
  // icons than there are.
  const auto end = wanted_.begin() + std::ptrdiff_t(room_);
  return std::any_of(wanted_.begin(), end, [&](auto* icon) { return icon->GetWindow() == window; });
}

// For an icon in the submenu, this gives the button that leads to it.
XNode* MainUiIconbar::GetMoreIcon(const std::string& window) const {
  auto is_it = [&](const MainuiIcon* icon) { return icon->GetWindow() == window; };
  return bar_.IsVisible() && std::ranges::any_of(rest_, is_it) ? more_.As() : nullptr;
}

MainuiIcon* MainUiIconbar::GetIcon(const std::string& window, int row) const {
  MainuiIcon* icon = GetIcon(window);
  return icon && icon->GetRow() == row ? icon : nullptr;
}
