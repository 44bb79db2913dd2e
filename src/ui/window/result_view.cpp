/*
 * Shows the outcome of a fight with up to two buttons, one of which can press itself after a
 * countdown. Show stores its parameters in the shared view and opens it; the view then asks
 * GetBtnListData for its buttons and fills its lists in FlushPanel. A press by hand and the end of
 * the countdown both go through Press, which runs the callback and closes the window.
 */
#include "ui/window/result_view.h"

#include "core/language.h"
#include "engine/scene/on_screen.h"
#include "game/bag/api.h"
#include "game/dungeon/api.h"
#include "game/scene/api.h"
#include "ui/busy.h"
#include "ui/common/links.h"
#include "ui/item/item_cell_holders.h"
#include "ui/list/list_view.h"
#include "ui/widget/ui_instance_mgr.h"

// --- the base ---

void VictoryView::Init() {
  is_modal = true;
  BaseView::Init();
  // Filled in after the base has run, so a layout that is set by then is kept.
  if (config_tab.empty()) config_tab = {{"result_ui_cfg", 1}};
}

void VictoryView::OnLoaded(int index) {
  // Lists are made before BaseView::OnLoaded, so code that it calls can use them. A layout without
  // the placeholder leaves the pointer null.
  if (HasPh("phList")) {
    awardList = CreateItemRow("phList");
  }
  if (HasPh("phGrid")) awardGrid = CreateGridScroll("phGrid", {}, ClassOf<ItemCellWrap>(), 3, 90);
  for (int button : {1, 2})
    if (Has({"btn", button})) Click({"btn", button}, [this, button] { Press(button); });
  BaseView::OnLoaded(index);
}

void VictoryView::OnShown(int index, bool has_just_loaded) {
  // The old countdown must end before the buttons change, and the new buttons must exist before
  // BaseView::OnShown, as SetAutoClose writes its seconds on one of them.
  CancelQuest(timer_);  // of the last result
  CreateBtnList();
  BaseView::OnShown(index, has_just_loaded);
}

void VictoryView::SetVisible(bool visible) {
  BaseView::SetVisible(visible);
  // A hidden window must not press its own button.
  if (!visible) CancelQuest(timer_);
}

void VictoryView::CreateBtnList() {
  buttons_ = GetBtnListData();
  for (size_t i = 0; i < 2; ++i) {
    const int number = int(i) + 1;
    const NodeName group("grpBtn", number);
    if (!Has(group)) continue;
    const bool is_there = i < buttons_.size();
    N(group).SetVisible(is_there);
    if (!is_there) continue;
    N({"btn", number}).SetText(buttons_[i].text);
    if (Has({"rich", number})) N({"rich", number}).ParseRichText(buttons_[i].label);
    // In a parent 400 wide, a single button stands at 200, two at 100 and 300.
    const float width = N(group).GetParent().GetContentSize().width;  // a single button is centred
    N(group).SetPosition(buttons_.size() == 1 ? width / 2 : width * (i ? 0.75f : 0.25f),
                         N(group).GetPosition().y);
  }
}

void VictoryView::OnClickBtn(const ResultBtn& button) {
  button.call();
  CloseHelper();
}

void VictoryView::Press(int button) {
  // Stopping the timer first keeps one result from being answered twice. The button is passed as a
  // copy, since its callback may show a new result and so replace buttons_.
  CancelQuest(timer_);
  if (size_t(button) <= buttons_.size()) OnClickBtn(ResultBtn(buttons_[size_t(button) - 1]));
}

void VictoryView::SetAutoClose(int seconds, int button) {
  CancelQuest(timer_);
  auto_button_ = button;
  // One more than asked, because OnSecond runs at once and takes one off: 5 starts at 6, shows 5
  // immediately and presses five ticks later.
  left_ = seconds_ = seconds + 1;
  timer_ = AddRunQuest(ON(OnSecond), 1);
  OnSecond();
}

// While another window covers the result, its countdown starts again.
void VictoryView::OnSecond() {
  if (IsCovered(*real_root_node, OnScreen(*root_node))) left_ = seconds_;
  if (--left_ <= 0) return Press(auto_button_);
  if (size_t(auto_button_) <= buttons_.size())
    N({"btn", auto_button_})
        .SetText(buttons_[size_t(auto_button_) - 1].text + "（" + std::to_string(left_) + "）");
}

// --- common results ---

ResultBtn LeaveDungeon() {
  // The dungeon's id is read at the press, not when the button is made.
  return {L("Dungeon.Out"),
          UiInstanceMgr::Instance->Tie([] { FubenMulti::SendExitReq(SceneApi::GetFubenId()); })};
}

void CommonWinView1::Show(Param param) {
  auto& view = UiInstanceMgr::Instance->Get<CommonWinView1>();
  // The parameters must be in place before Open, as the buttons and the panel are built from them.
  view.param_ = std::move(param);
  view.Open();
}

std::vector<ResultBtn> CommonWinView1::GetBtnListData() {
  return param_.btn2.text.empty() ? std::vector{param_.btn1} : std::vector{param_.btn1, param_.btn2};
}

void CommonWinView1::FlushPanel() {
  awardList->SetData(param_.awards);
  N("richDesc").ParseRichText(param_.richDesc2);
  // Without a second button, timeDown is ignored and the window waits for the player.
  if (param_.timeDown && !param_.btn2.text.empty()) SetAutoClose(*param_.timeDown, 2);
}

// The experience among the awards flies to the experience bar.
void CommonWinView1::CloseCallBack() {
  if (!awardList) return;  // closed before it was built
  for (const auto& cell : awardList->GetAllItems())
    if (cell->GetData()["type"].Int() == tagAwardType::qatExp && Node(cell->GetView()).IsVisible()) {
      // The flight starts at the middle of the cell, in world coordinates; hidden cells are
      // skipped.
      const Point at = cell->GetView()->convertToWorldSpace({ItemCell::SIZE / 2, ItemCell::SIZE / 2});
      BagApi::TrainingRoomFlyExp(at.x, at.y);
    }
}

void CommonFailView1::Show(Param param) {
  auto& view = UiInstanceMgr::Instance->Get<CommonFailView1>();
  view.param_ = std::move(param);
  view.Open();
}

namespace {
struct WayCell : BaseRender {
  void CreateChildCallBack() override {
    Click("btnWay", [this] { GlobalFunc::FollowWay(data); });
  }
  void OnFlush() override { N("labWay").SetText(data["desc"]); }
  Node CreateSelectEffect() override { return {}; }
};
}  // namespace

void CommonFailView1::LoadCallBack(int, int) {
  ways_ = CreateListView("phWays", "phWayCell", ClassOf<WayCell>());
}

// The list is filled here rather than on loading, so a reused view shows the ways of its latest
// parameters.
void CommonFailView1::FlushPanel() { ways_->SetDataList(GlobalFunc::GetOpenWays(param_.ways)); }
