/*
 * Creates the data and the protocol part of activities, and shows a strip of buttons for those
 * that are open. actList_ holds one record for each type: ActOpenRemindViewShowState changes it,
 * and ShowStrip sends the whole list to the view, which lays out its cells again. Closing the view
 * empties actList_ through ClearActIng. A click on a cell opens the window that belongs to its
 * type.
 */
#include "game/activity/activity_ctrl.h"

#include "game/activity/activity_cc.h"
#include "game/activity/activity_data.h"
#include "game/mainui/api.h"

MODULE(ActivityCtrl);

void ActivityCtrl::Init() {
  BaseController::Init();
  // Comes first because ActivityCC looks up its records in ActivityData.
  data_ = New<ActivityData>();
  cc_ = New<ActivityCC>();
}

// Does two jobs: a record puts its activity on the strip, while an empty one takes closed_type
// off.
void ActivityCtrl::ActOpenRemindViewShowState(const Value& record, int closed_type) {
  if (record && !IS_ON_CROSSSERVER && !IS_AUDIT_VERSION) {
    if (!ViewManager::CanOpen("ActOpenRemind")) return;
    // Keyed by type, so an activity that is announced again replaces its record and doesn't appear
    // twice.
    actList_[int(record["type"].Int())] = record;
    return ShowStrip();
  }
  actList_.erase(closed_type);
  // The list is already corrected here; a strip that isn't open must not be opened by the end of
  // an activity.
  if (!IsOpenByDef("ActOpenRemind")) return;
  if (actList_.empty())
    CloseViewByDef("ActOpenRemind");
  else
    ShowStrip();
}

void ActivityCtrl::ShowStrip() {
  Value list = Value::NewTable();
  for (const auto& [type, record] : actList_) list.Push(record);
  OpenFlushByDef("ActOpenRemind", 0, "param", {{"flushTime", 0.01}, {"list", list}});
}

// Runs when the strip closes. Without it, the next activity to open would bring back the ones that
// were dismissed.
void ActivityCtrl::ClearActIng() {
  actList_.clear();
  Mainui::UpdateForActRemind();
}

// --- the strip ---

class ActivityOpenRemindView : public BaseView {
  struct Cell : BaseRender {
    void OnFlush() override {
      const Value row = ActivityData::GetOneTypeActivityCfg(int(data["type"].Int()));
      N("imgIcon").SetImage(ResPath::GetMainActivityBtn(int(row["id"].Int())));
      N("labName").SetText(row["name"]);
      // A description of the time in the config goes before the time in the record.
      N("labTime").SetText(row["timeDesc"] ? row["timeDesc"] : data["time_str"]);
    }
    Node CreateSelectEffect() override { return {}; }
  };

  void InitSkin() override {
    config_tab = {{"activity_ui_cfg", 2}};
    zorder = -1;
    can_penetrate = needs_data = true;
    SetRootNodeOffPos({-270, -329}, false, {1, 1});
  }
  void ShowIndexCallBack(int) override {}
  void OnFlush(const Value& t, int) override {
    constexpr Node::Effect kGlow{.y = 6, .id = 75, .z = -1};  // low, so that the hours stay legible
    if (const Value list = t["param"]["list"]) {
      constexpr int kInTwoRows = 5;
      // The second row starts one column further on, so it has one place fewer: rows of 3 hold 3 +
      // 2 = 5 cells, and rows of 4 hold 4 + 3 = 7.
      const int in_row = int(list.Count()) > kInTwoRows ? 4 : 3;
      for (int i = 1; i <= int(list.Count()); ++i) {
        Cell& cell = GetCell(i);
        Place(cell, i - 1, in_row);
        cell.SetData(list[i]);
        Node(cell.GetView()).AddRemindEffect(true, kGlow);
      }
      // Cells beyond the list are hidden and kept for a longer one. With 2 records and 4 cells,
      // those at 2 and 3 lose their glow.
      for (size_t i = list.Count(); i < cells_.size(); ++i) {
        cells_[i]->SetVisible(false);
        Node(cells_[i]->GetView()).AddRemindEffect(false);
      }
    }
    Mainui::UpdateForActRemind();
  }
  void CloseCallBack() override { ActivityCtrl::Instance->ClearActIng(); }
  void ReleaseCallBack() override { cells_.clear(); }

  // From right to left, which keeps the middle of the screen free. The second row begins beside the offers of new items (game/popup).
  void Place(Cell& cell, int place, int in_row) {
    const Placeholder& first = Ph("phCell");
    const bool is_below = place >= in_row;
    // With 3 in a row, place 2 is column 2 of the first row, while places 3 and 4 are columns 1
    // and 2 of the second.
    const int column = is_below ? place - in_row + 1 : place;
    cell.SetPosition(first.x - first.w * float(column), first.y - (is_below ? first.h : 0));
  }
  Cell& GetCell(int index) {
    // Adds at most one cell, so indexes must be asked for in order from 1, as OnFlush does.
    if (size_t(index) > cells_.size()) {
      auto cell = CreateCell<Cell>("phCell", "phIcon", index);
      // The handler reads the cell's data at the click, since a later flush may have given the
      // cell another activity.
      cell->AddClickEventListener([this, index] { OnClickCell(cells_[size_t(index) - 1]->GetData()); }, true);
      cells_.push_back(std::move(cell));
    }
    cells_[size_t(index) - 1]->SetVisible(true);
    return *cells_[size_t(index) - 1];
  }

  static void OnClickCell(const Value& record) {
    // Types with a window of their own are listed; the rest lead to the page of timed activities.
    switch (DAILY_ACTIVITY_TYPE(record["type"].Int())) {
      case DAILY_ACTIVITY_TYPE::CROSS_1V1: OpenViewByDef("CrossMatch#Match1V1"); return;
      case DAILY_ACTIVITY_TYPE::ESCORT_CAMP:
        return OpenFlushByDef("CrossServer#Func", 0, "viewLink", {{"isEscort", true}});
      case DAILY_ACTIVITY_TYPE::BING_XUE: OpenViewByDef("CrossServer#Boss#BingXue"); return;
      case DAILY_ACTIVITY_TYPE::CROSS_TOP: OpenViewByDef("CrossTop"); return;
      default: OpenViewByDef("Activity#LimitTime");
    }
  }

  std::vector<Own<Cell>> cells_;
};
VIEW("ActOpenRemind", ActivityOpenRemindView);
