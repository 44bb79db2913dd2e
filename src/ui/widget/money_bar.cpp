/*
 * Shows the player's purses in one bar that several windows can hold open at once. SetVisible
 * counts its holders, and while there are none Update does nothing, so the numbers are read again
 * when the bar appears. Role attribute changes and SetCorner lead to Update too, which writes the
 * texts, lays out the purses from the right by their measured widths and then scales the whole bar
 * into its room.
 */
#include "ui/widget/money_bar.h"

#include "core/config_manager.h"
#include "core/global_func.h"
#include "core/process.h"
#include "engine/text/text.h"
#include "game/bag/api.h"
#include "game/chongzhi/api.h"
#include "game/role/api.h"
#include "game/tip/api.h"

using namespace tagAwardType;

static constexpr float kMiddle = 13;  // y of the lower purses' middle, which doesn't move

static void StandAlone(const Ref<XNode>& bar) {
  RenderUnit::Instance->AddUi(bar, COMMON_CONSTS::SELECT_ITEM_TIPS, COMMON_CONSTS::SELECT_ITEM_TIPS);
}

void MoneyBar::Init() {
  BaseRender::Init();
  const Value layouts = ConfigManager::Instance->GetUiConfig("component_ui_cfg");
  SetUiConfig(layouts[ChongzhiUseToken ? 25 : 15], true);
  // The anchor is at the right edge, 13 above the bottom. Scaling in Update works around this
  // point, so the right edge and the lower purses keep their place.
  view->setAnchorPoint(1, kMiddle / view->getContentSize().height);
  Place();
  StandAlone(view);
  const std::pair<const char*, int> buttons[] = {
      {"btnAddZS", qatZS}, {"btnAddYB", qatGold}, {"btnAddCoin", qatCoin}, {"btnAddToken", qatToken}};
  for (auto [name, award_type] : buttons) {
    // The two layouts needn't have the same buttons, so a missing one is skipped.
    if (!Has(name)) continue;
    Click(name, [this, award_type] { OnClickAdd(award_type); });
    N(name).SetVisible(!IS_AUDIT_VERSION);
  }
  using Key = OBJ_ATTR::Key;
  OnRoleAttr({Key::ACTOR_DIAMOND, Key::ACTOR_BIND_DIAMOND, Key::ACTOR_GOLD, Key::ACTOR_BIND_GOLD,
              Key::ACTOR_COIN_L, Key::ACTOR_BIND_COIN_L, Key::ACTOR_TOKEN},
             ON(Update));
  view->setVisible(false);
}

// Once hidden, it leaves the window that it is a part of, as that may be deleted.
void MoneyBar::SetVisible(bool visible) {
  // Held at 0, so that a surplus call with false doesn't swallow the next call with true. After
  // true, true, false the count is 1 and the bar stays.
  barCount_ = std::max(barCount_ + (visible ? 1 : -1), 0);
  view->setVisible(barCount_ > 0);
  if (!barCount_ && HandleRenderUnit) StandAlone(view);
  Update();
}

void MoneyBar::SetCorner(Point upper_right, float room) {
  // Moves from the corner down to the anchor: a bar 100 high is put 87 below the corner, which
  // brings its top edge to the corner.
  view->setPosition(upper_right - Point{0, view->getContentSize().height - kMiddle});
  room_ = room;
  Update();
}

void MoneyBar::Update() {
  if (barCount_ == 0) return;
  auto have = [](int award_type) { return RoleApi::GetManMoneyByAwardType(award_type, false); };
  N("labCoin").SetText(GlobalFunc::ConverMoney(have(qatBindCoin), 1));
  N("labYB").SetText(GlobalFunc::ConverMoney(have(qatBindGold)));
  N("labZS").SetText(have(qatBindZS));
  // Each inner list is a column whose purses share the width of the widest one.
  std::vector<std::vector<std::string>> columns{{"ZS"}, {"YB"}, {"Coin"}};  // from the right
  if (Has("labToken")) {
    N("labToken").SetText(RoleApi::GetAttr(OBJ_ATTR::ACTOR_TOKEN));
    columns = {{"YB", "Token"}, {"Coin", "ZS"}};
  }

  // The purses are as wide as their numbers, to leave room for the title.
  constexpr float kIcon = 30, kButton = 24, kGap = 6;
  float right = view->getContentSize().width;
  for (const auto& purses : columns) {
    float width = 0;
    // Measures the text, so the labels must have been set before: a text 50 wide needs 30 + 50 +
    // 24 = 104.
    for (const std::string& purse : purses)
      width = std::max(width, kIcon + N("lab" + purse).As<XText>()->getTextBox().width + kButton);
    for (const std::string& purse : purses) {
      const Node group = N("grp" + purse), ground = N("img" + purse), button = N("btnAdd" + purse);
      group.SetContentWH(width, group.GetContentSize().height)
          .SetPosition(right - width / 2, group.GetPosition().y);
      ground.SetContentWH(width, ground.GetContentSize().height)
          .SetPosition(width / 2, ground.GetPosition().y);
      button.SetPosition(width - kButton / 2, button.GetPosition().y);
    }
    right -= width + kGap;
  }
  // `right` has gone one gap too far after the last column, hence the - kGap. Three columns of 104
  // take 3 * 110 - 6 = 324; a room of 162 halves the bar, and a larger room than needed never
  // enlarges it.
  view->setScale(std::min(1.f, room_ / (view->getContentSize().width - right - kGap)));
}

void MoneyBar::OnClickAdd(int award_type) {
  if (award_type == qatZS) return Chongzhi::GoToRechargeView(true, "", false);
  if (award_type == qatToken) return Chongzhi::GoToRechargeView(false, "", true);
  TipApi::OpenWayTipById(ItemApi::GetVirtualItemId(award_type));
}
