#include "game/mainui/mainui_iconbar.h"

namespace {
constexpr Point kFirst{1121, 725};
constexpr float kStep = 84, kLineStep = 90;
constexpr int kLines = 3;
}  // namespace

void MainUiIconbar::Create(Node parent) {
  bar_ = parent.Add(XUI::CreateLayout(0, 0, 0, 0));
  more_ = bar_.Add(XUI::CreateButton(0, 0, 0, 0, ResPath::GetMainui("a_more_1")));
  more_.AddClickEventListener(Tie([] { Feature::OpenViewByDef("MainUiSubIconView"); }));
  icons_ = New<MainuiIcons>();
  icons_->Create(bar_, "top_right", ON(Arrange));
  Bind(OtherEventType::REMINDGROUP_CAHANGE, ON(FlushMore));
}

void MainUiIconbar::Arrange(const std::vector<MainuiIcon*>& shown) {
  constexpr float kHeadBar = 330;
  const float room = bar_.As()->convertToWorldSpace(kFirst).x + kStep / 2 - kHeadBar;
  const int most = int(room / kStep) - 1;
  auto at = [](int line, int place) { return kFirst - Point{float(place) * kStep, float(line) * kLineStep}; };
  for (int i = 0; i < int(shown.size()); ++i) {
    shown[size_t(i)]->SetVisible(i < most * kLines);
    shown[size_t(i)]->GetView()->setPosition(at(i / most, i % most));
  }
  rest_.assign(shown.begin() + std::min(most * kLines, int(shown.size())), shown.end());
  more_.SetVisible(!rest_.empty()).SetPosition(at(kLines - 1, most));
  FlushMore();
}

void MainUiIconbar::FlushMore() {
  if (!rest_.empty())
    more_.SetRemindFlag(std::any_of(rest_.begin(), rest_.end(), [](auto* icon) { return icon->HasRemind(); }),
                        -4, -4);
}

MainuiIcon* MainUiIconbar::GetIcon(const std::string& window) const {
  return bar_.IsVisible() ? icons_->GetIcon(window) : nullptr;
}

MainuiIcon* MainUiIconbar::GetIcon(const std::string& window, int row) const {
  MainuiIcon* icon = GetIcon(window);
  return icon && icon->GetRow() == row ? icon : nullptr;
}
