/*
 * Draws the preview window, a one-page window for cross-server activities, and the two notices
 * that lead to them. The preview takes its rows from FuncPreviewCtrl, and a selected tab fills the
 * rest of the window through ShowRow. The notices are opened and closed by the controller, which
 * also tells the second one where to stand. Following a notice reports back to the controller,
 * which then closes it.
 */
#include "game/bag/api.h"
#include "game/func_preview/func_preview_ctrl.h"
#include "ui/widget/role_display.h"

static std::string GetTitlePicture(const Value& row) {
  return ResPath::GetFuncPreview("g_title2_" + row["title"].Str());
}
static std::string GetToday() {
  return L("FuncPreview.CurrDay", {GlobalFunc::GetChinese(OtherData::Instance->GetOpenServerDays())});
}

class FuncPreviewView : public BigWindow {
  struct TabCell : BaseRender {
    void OnFlush() override {
      // A row with a count of merges gets a text with that count and the day after it; other rows
      // get their opening day in Chinese numerals.
      const Value count = data["openCombineCount"], day = data["openDay"];
      N("imgName").SetImage(GetTitlePicture(data));
      N("labDay").SetText(count ? L("FuncPreview.CombineDay", {count, day})
                                : L("FuncPreview.Day", {GlobalFunc::GetChinese(int(day.Int()))}));
    }
  };

  void InitSkin() override {
    config_tab = {{"func_preview_skin", 1}};
    root_node_off_pos = {};
  }
  // Opening the window by any way counts as having seen it, and the controller closes the notice
  // at once.
  void OpenCallBack() override { FuncPreviewCtrl::Instance->SetIsOpen(); }
  void LoadCallBack(int, int) override {
    tabs_ = CreateListView("phTab", "phTabCell", ClassOf<TabCell>(), ON(ShowRow));
    awards_ = CreateItemListView("phAward");
    awards_->SetItemsInterval(18);
    role_ = New<RoleDisplay>(this, "phModel");
  }
  void ShowIndexCallBack(int) override {
    tabs_->SetDataList(FuncPreviewCtrl::Instance->GetShowList());
    tabs_->SelectIndex(1);
  }
  // On a new day: the player's choice stays as long as the list does.
  void FlushPanel() override {
    const Value first = FuncPreviewCtrl::Instance->GetShowList()[1];
    // If the first row now has another opening day, the list has moved on and the window starts
    // again at its first tab. Otherwise, and also when the list has become empty, the selected row
    // is just drawn again.
    if (first && !(first["openDay"] == tabs_->GetDataList()[1]["openDay"])) return ShowIndexCallBack(0);
    ShowRow(0, tabs_->GetSelectData());
  }

  void ShowRow(int, const Value& row) {
    // With an empty list nothing is selected and the row is nil.
    if (!row) return;
    const bool is_merge = row["openCombineCount"].Int() != 0;
    N("imgTitle").SetImage(GetTitlePicture(row));
    N("imgBanner").SetImage(ResPath::GetFuncPreview("g_wz1_" + row["banner"].Str()));
    // A row without a background of its own uses the one named after its title.
    N("imgBg").SetImage(ResPath::GetOtherJpgKind("g_bg1_" + row["bg"].Str(row["title"].Str())));
    N("richDesc").ParseRichText(row["desc"].Str(), 20, COLOR3B::OLIVE);
    // A row's own text wins over the current day. For merges the current day of the server would
    // say nothing useful, so without an own text the line is hidden.
    N("richDay")
        .SetVisible(!is_merge || row["dayStr"])
        .ParseRichText(row["dayStr"].Str(GetToday()), 18, COLOR3B::GREEN);
    awards_->SetData(ItemApi::GetMyAwards(row["awards"]));
    const Value model = row["model"];
    role_->Show({.wings = int(model["wing"].Int()),
                 .body = int(model["clothes"].Int()),
                 .weapon = int(model["weapon"].Int())});
  }

  Own<ListView> tabs_;
  Own<ItemListView> awards_;
  Own<RoleDisplay> role_;
};
VIEW("FuncPreview", FuncPreviewView);

class CrossActPreviewView : public BigWindow {
  void InitSkin() override {
    config_tab = {{"func_preview_skin", 2}};
    root_node_off_pos = {};
  }
  void FlushPanel() override { N("labDay").SetText(GetToday()); }
};
VIEW("CrossActPreview", CrossActPreviewView);

// --- notices ---

class PreviewNoticeBase : public BaseView {
 protected:
  // The second place is 88 further left at the same height, which leaves room for a notice at the
  // edge.
  static constexpr Point kAtEdge{-52, -298}, kBeside{-140, -298};
  void InitSkin() override {
    config_tab = {{"func_preview_skin", 4}};
    zorder = -1;
  }
  void LoadCallBack(int, int) override {
    SetRootNodeOffPos(kAtEdge, true, {1, 1});
    // The whole notice reacts to a click, not a button in it.
    Node(GetRootNode()).AddClickEventListener(Tie([this] { OnClick(); }));
  }
  // The label is the name from the view's own registration, so both notices can share this code.
  void FlushPanel() override { N("labName").SetText(GetViewDef()->name); }
  virtual void OnClick() = 0;
};

class FuncPreviewNotice : public PreviewNoticeBase {
  // Needs no call to the controller, as the window reports itself in OpenCallBack.
  void OnClick() override { OpenViewByDef("FuncPreview"); }
};
VIEW("PreviewNotice", FuncPreviewNotice);

class CrossActPreviewNotice : public PreviewNoticeBase {
  void LoadCallBack(int index, int loaded_times) override {
    PreviewNoticeBase::LoadCallBack(index, loaded_times);
    N("imgIcon").SetImage(ResPath::GetMainActivityBtn(2));
  }
  void OnFlush(const Value& t, int) override {
    // Flushes without "locate" leave the notice where it is.
    if (t["locate"]) SetRootNodeOffPos(t["locate"]["sth"] ? kBeside : kAtEdge, true, {1, 1});
    FlushPanel();
  }
  void OnClick() override {
    // CrossActPreviewView doesn't report that it was opened, so the notice has to do it here.
    FuncPreviewCtrl::Instance->SetCrossOpen();
    OpenViewByDef("CrossActPreview");
  }
};
VIEW("CrossActNotice", CrossActPreviewNotice);
