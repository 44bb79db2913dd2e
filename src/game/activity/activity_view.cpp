// The list of activities: hours, awards, and a button that leads there.
#include "game/activity/activity_data.h"
#include "game/activity/api.h"
#include "game/cross_match/api.h"
#include "game/cross_server/api.h"

VIEW("Activity", BigWindow);

// ShowList fills the list and selects a row. The list reports the choice to OnChoose, which fills
// the right side and remembers the row and its hours. OnJoin and FindChosen work from these two.
class ActivityLimitTimePage : public SubView {
  struct Cell : BaseRender {
    void OnFlush() override {
      const Value row = ActivityData::GetOneTypeActivityCfg(int(data["type"].Int()));
      const std::string needs = GlobalFunc::GetCircleLvStr(int(row["circle"].Int()), int(row["level"].Int()));
      N("labName").SetText(row["name"]);
      N("labLevel").SetText(needs.empty() ? "-" : needs);
      // A text in the config takes precedence over the one made from the opening hours.
      N("labTime").SetText(row["timeDesc"] ? row["timeDesc"] : data["time_str"]);
      ShowState(row);
    }
    void ShowState(const Value& row) {
      // The record's is_open ignores the weekday. At a fitting hour on a wrong day it is 1, and
      // the cell must still say that the activity doesn't open today.
      const bool is_today = data["is_open_today"].Int() > 0, is_over = data["is_over"].Int() > 0,
                 is_open = is_today && !is_over && data["is_open"].Int() > 0;
      const Color3B usual = is_today && !is_over ? COLOR3B::COMMON : COLOR3B::GRAY;
      for (const char* text : {"labName", "labLevel"}) N(text).SetColor(usual);
      N("labTime").SetColor(is_open ? COLOR3B::GREEN : usual);
      // closeDesc serves both before and after the hours; just the default text differs between
      // the two.
      N("labState")
          .SetText(!is_today ? "今日不开启"
                   : is_open ? row["openDesc"].Str("正在进行")
                             : row["closeDesc"].Str(is_over ? "已结束" : "未开启"))
          .SetColor(!is_today || is_over ? COLOR3B::GRAY
                    : is_open            ? COLOR3B::GREEN
                                         : COLOR3B::RED);
    }
  };

  void InitSkin() override { config_tab = {{"activity_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    constexpr double kFresh = 300;  // seconds between updates
    list_ = CreateListView("phList", "phCell", ClassOf<Cell>(), ON(OnChoose));
    awards_ = CreateGridScroll("phAward", {}, ClassOf<ItemCell>(), 0, 0, {}, ScrollDir::Horizontal);
    awards_->SetItemsInterval(7);
    awards_->SetMargin(6);  // the corners and the glow of rare items are larger than their cells
    Click("btnDo", ON(OnJoin));
    // The flags change with the clock and no message announces it, so the page has to ask for them
    // again from time to time.
    AddRunQuest(ON(Redraw), kFresh);
  }

  // Selects the earlier choice again, without the scrolling that LeadTo adds.
  void FlushPanel() override { ShowList(FindChosen()); }
  void ShowIndexCallBack(int) override { LeadTo(1); }
  void OnFlush(const Value& t, int) override {
    // Whoever opens the page can name a type to start with. If it isn't shown, the first row is
    // chosen.
    const Value wanted = t["all"]["select_type"];
    int index = 0;
    // The index grows for every record, before the comparison, so it is the position in the shown
    // list, counted from 1.
    for (const Value& record : GetShown())
      if (++index; wanted && record["type"] == wanted) return LeadTo(index);
    LeadTo(1);
  }
  void LeadTo(int index) {
    ShowList(index);
    list_->SetSelectItemToTop(index);
  }
  void ShowList(int index) {
    // The data must be set first, as the index counts in the new list.
    list_->SetDataList(GetShown());
    list_->SelectIndex(index);
  }

  // The hours may have moved it.
  int FindChosen() const {
    // The type alone isn't enough, because an activity with several opening times has a record for
    // each.
    int index = 0;
    for (const Value& record : GetShown())
      if (++index; record["type"] == chosen_["id"] && record["time_str"] == hours_) return index;
    // The choice is no longer shown: stay at the same position, or take the first row if nothing
    // was selected.
    return std::max(list_->GetSelectIndex(), 1);
  }

  static Value GetShown() {
    Value shown = Value::NewTable();
    for (const Value& record : Activity::AllActivitiesOpenTimeCfg())
      if (CanShow(record)) shown.Push(record);
    return shown;
  }
  static bool CanShow(const Value& record) {
    // These are lower limits: with an openDay of 3 the record is hidden on day 2 and appears on
    // day 3.
    if (record["combineDay"].Int() > GetCombineDays() || record["openDay"].Int() > GetOpenServerDays() ||
        record["combineCount"].Int() > GetCombindCount())
      return false;
    auto holds = [](const Value& cond) { return GameCondMgr::Instance->GetValue(cond.Str()); };
    const Value cond = record["cond"];
    // The two cross-server activities ask their own features and ignore `cond`. BING_XUE stays
    // hidden without a `cond`, whereas elsewhere a missing one means no restriction.
    switch (DAILY_ACTIVITY_TYPE(record["type"].Int())) {
      case DAILY_ACTIVITY_TYPE::CROSS_1V1: return CrossMatch::GetIsOpen1V1();
      case DAILY_ACTIVITY_TYPE::CROSS_MJ: return CrossServer::GetMjIsOpen() && holds("CondId75");
      case DAILY_ACTIVITY_TYPE::BING_XUE: return cond && holds(cond) && holds("CondId75");
      default: return !cond || holds(cond);
    }
  }

  void OnChoose(int, const Value& record) {
    if (!record) return;  // the list has become shorter: the text stays
    const int type = int(record["type"].Int());
    const Value row = chosen_ = ActivityData::GetOneTypeActivityCfg(type);
    // Kept together with the row, so that FindChosen can recognise this record after the order has
    // changed.
    hours_ = record["time_str"];
    awards_->SetDataList(ActivityData::GetOneTypeActivityAwardCfg(type));
    awards_->JumpToLeft();
    N("richEntry").ParseRichText(row["entrance"], 20);
    N("richDesc")
        .ParseRichText(IsWorshipElsewhere(type) ? L("DayActivity.desc00051") : row["desc"].Str(), 20);
    // btnOpen in the row keeps the button usable outside the hours.
    N("btnDo").SetEnabled(record["is_open"].Int() > 0 || row["btnOpen"]);
  }
  static bool IsWorshipElsewhere(int type) {
    // The day is 0 for all other types, which makes the result false. It also stays false if the
    // replacing text doesn't exist, so the row's own description is shown then.
    const int64_t day =
        type == int(DAILY_ACTIVITY_TYPE::WORSHOP) ? GlobalTable("WorshipCfg")["nDay"].Int() : 0;
    return day && GetOpenServerDays() >= day && Language("DayActivity")["desc00051"];
  }

  // Tries the ways in this order: the cross server, if both of its day limits are reached, then a
  // transfer, then a window. Before those days it falls back to Delivery.
  void OnJoin() {
    constexpr std::string_view kMove = "moveto,";
    const Value cross = chosen_["cross_info"];
    const std::string way = chosen_["Delivery"].Str();
    if (cross && OtherData::Instance->GetCrossDay() >= cross["crossDay"].Int() &&
        GetOpenServerDays() >= cross["openDay"].Int())
      return CrossServer::SendEnter(int(cross["moveType"].Int()));
    if (way.empty()) return;
    if (way.starts_with(kMove)) {
      // "moveto,12" gives the fields "moveto" and "12" and transfers to 12. Without a number
      // nothing is transferred and the window just closes.
      const auto fields = Split(way, ",");
      if (fields.size() > 1 && !fields[1].empty())
        return GlobalFunc::TransferTo(int(Value(fields[1]).Int()), true);
    } else {
      OpenViewByDef(way);
      // Sent after opening, so that the new window is there to receive it.
      if (chosen_["DeliveryData"]) FlushViewByDef(way, 0, "viewLink", chosen_["DeliveryData"]);
    }
    CloseViewByDef("Activity");
  }

  Own<ListView> list_;
  Own<GridScroll> awards_;
  Value chosen_;  // its row in StdActivityCfg
  Value hours_;
};
VIEW("Activity#LimitTime", ActivityLimitTimePage);
