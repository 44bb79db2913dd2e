// Guide to become stronger: pages of advice, and lists of activities with links, all from StrategyCfg.
#include "feature.h"
#include "ui/window/habits.h"

class StrategyCtrl : public BaseController {
  SINGLETON(StrategyCtrl)
};
MODULE(StrategyCtrl);

// A page is either text or a list of activities. Choosing a tab runs ShowPage, which shows one of
// the two groups, hides the other and fills its list. The tabs are built anew each time the window
// is shown, with only the pages whose condition holds at that moment.
class StrategyView : public ClosesWithScene<BigWindow> {
  struct TabCell : BaseRender {
    void OnFlush() override {
      N("labName").SetText(data["name"]);
      const Value group = data["remind_group_name"];
      // The group is tested first, so a page that names none has no flag and is not looked up.
      Node(view).SetRemindFlag(group && RemindManager::Instance->GetRemindGroup(Name(group.View())) > 0);
    }
  };
  struct TextCell : BaseRender {
    // As high as its text.
    void OnFlush() override {
      N("richText").ParseRichText(data["text"], 20, COLOR3B::WHITE);
      auto& text = *N("richText").As<XRichText>();
      // The height is known only after the layout, so it is forced here instead of waiting for the
      // next frame. The cell then takes that height, and the text moves to its upper edge, since y
      // grows upwards.
      text.layoutNow();
      const float height = text.getLayoutSize().height;
      SetContentSize(view->getContentSize().width, height);
      N("richText").SetPosition(0, height);
    }
    Node CreateSelectEffect() override { return {}; }
  };
  struct WayCell : BaseRender {
    void CreateChildCallBack() override {
      Click("btnDo", [this] { GlobalFunc::HandleLink(data["Link"], N("btnDo")); });
    }
    void OnFlush() override {
      N("labTitle").SetText(data["title"]);
      const double stars = data["star"].Num();
      // With 3.5 stars, 1 to 3 are full, the fourth is half because 3.5 >= 4 - 0.5, and the fifth
      // is empty.
      for (int i = 1; i <= 5; ++i)
        N({"imgStar", i})
            .SetImage(ResPath::GetCommon1(stars >= i         ? "ty_star"
                                          : stars >= i - 0.5 ? "ty_star_half"
                                                             : "ty_star_empty"));
      // An activity without a link has no button, so HandleLink is not reached from it.
      N("btnDo").SetVisible(bool(data["Link"]));
    }
    Node CreateSelectEffect() override { return {}; }
  };

  void InitSkin() override {
    config_tab = {{"strategy_skin", 1}};
    root_node_off_pos = {};
  }
  void LoadCallBack(int, int) override {
    tabs_ = CreateListView("phTab", "phTabCell", ClassOf<TabCell>(), ON(ShowPage));
    texts_ = CreateListView("phList", "phTextCell", ClassOf<TextCell>());
    texts_->SetItemsInterval(24);
    ways_ = CreateListView("phList1", "phWayCell", ClassOf<WayCell>());
    // The flags depend on reminder groups that can change while the window is open; the pages
    // themselves stay as they are.
    Bind(OtherEventType::REMINDGROUP_CAHANGE, [this] { tabs_->RefreshCurItems(); });
  }
  void ShowIndexCallBack(int) override {
    Value open = Value::NewTable();
    for (const Value& page : Cfg("StrategyCfg")["Tip"])
      if (GameCondMgr::Instance->Holds(page["v_open_cond"])) open.Push(page);
    tabs_->SetDataList(open);
    tabs_->SelectIndex(1);
  }

  void ShowPage(int, const Value& page) {
    // The list may have no row at all if no page's condition holds.
    if (!page) return;
    const bool is_text = bool(page["isTxt"]);
    N("grpTxt").SetVisible(is_text);
    N("grpList").SetVisible(!is_text);
    Value rows = Value::NewTable();
    if (is_text) {
      N("labTitle").SetText(page["top"].Str());
      N("labTail").SetText(page["tail"].Str());
      // Each text is wrapped in a table because TextCell reads it under "text".
      for (const Value& text : page["main"]) rows.Push({{"text", text}});
      texts_->SetDataList(rows);
      // Back to the top, since the page before may have been scrolled down.
      return texts_->JumpToTop();
    }
    const int64_t day = GetOpenServerDays();
    for (const Value& entry : page["main"]) {
      // openDay is the first day; the range is optional, includes both ends and must hold as well.
      // With openDay 3 and a range from 5 to 7, day 4 fails, days 5 to 7 pass and day 8 fails.
      // Without a range, every day from 3 on passes.
      const Value range = entry["openDayRange"];
      const bool is_its_day =
          day >= entry["openDay"].Int() && (!range || (day >= range[1].Int() && day <= range[2].Int()));
      // The entry's own condition must hold too. Entries that fail are left out of the list, not
      // shown as locked.
      if (is_its_day && GameCondMgr::Instance->Holds(entry["v_open_cond"])) rows.Push(entry);
    }
    N("labBanner").SetText(page["name"].Str());
    N("imgBanner").SetImage(ResPath::GetOtherJpgKind(page["banner"].Str()));
    ways_->SetDataList(rows);
    ways_->JumpToTop();
  }

  Own<ListView> tabs_, texts_, ways_;
};
VIEW("Strategy", StrategyView);
