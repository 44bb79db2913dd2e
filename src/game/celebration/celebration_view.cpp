// The window of all celebrations, with two pages: awards and offerings.
#include "game/celebration/celebration_cc.h"
#include "game/tip/api.h"
#include "ui/handlers.h"
#include "ui/reward/reward_row.h"
#include "ui/widget/model_animate.h"
#include "ui/widget/progress_bar.h"
#include "ui/window/act_window.h"

class CelebrationCtrl : public HandlersCtrl<CelebrationCtrl, CelebrationCC, CelebrationWingCC,
                                            CelebrationMount2CC, CelebrationWing2CC> {
  SINGLETON(CelebrationCtrl)
};
MODULE(CelebrationCtrl);

// One class serves all four windows. The keys of the view tell which celebration it shows, and it
// opens at the first page with something to do.
class CelebrationView : public ActWindow5 {
  int GetDefaultSelect() override { return GetFirstToDo(); }
  void LoadCallBack(int index, int loaded_times) override {
    ActWindow5::LoadCallBack(index, loaded_times);
    // Init registers this reminder with a constant 1, so loading the window is what puts it out.
    SetHasReminded(CelebrationBaseCC::OfView(view_def->GetKeys())->Named("NotOpenWin"));
  }
};
VIEW("Celebration CelebrationWing CelebrationWing2 CelebrationMount2", CelebrationView);

// --- both pages ---

class CelebrationPage : public SubActView {
 protected:
  void LoadCallBack(int, int) override {
    const auto prize = cc->GetPrize();
    // The prize is either a wing or a mount, and each kind has its own path for animations.
    model_ = prize.is_wing ? CreateModel("phModel", ResPath::GetChibangBigAnimPath)
                           : CreateModel("phModel", ResPath::GetHorseUiAnimPath);
    model_->Show(prize.model);
    // An item of 0 means that the prize has no tip, so the click is not bound at all. The lambda
    // keeps a copy of the prize, which is local to this call.
    if (prize.item)
      Click("layerClick", [prize] { TipApi::OpenItem(ItemData::ToItem(prize.item), EquipTip::FROM_NORMAL); });
  }
  double GetLastTime() const override { return cc->GetLeftTime(); }
  std::string GetTimeStr() const override {  // without seconds, except in the last minute
    const double left = GetLastTime();
    // At 60 seconds left the seconds are still hidden; below that they appear.
    return FormatTime(TimeUtil::FormatSecond2Str(left, left < 60));
  }
  // The popup is shared by tiers and days. The kind tells it which offer is meant, and row which
  // award of that offer.
  void OpenGift(Name kind, int row) { OpenFlushByDef(cc->Named("GiftView"), 0, kind, {{"row", row}}); }

  // Set while the page is constructed, so the methods of both pages can rely on it. The part of
  // the key after the window's name does not disturb the search.
  CelebrationBaseCC* cc = CelebrationBaseCC::OfView(view_def->GetKeys());

 private:
  Own<ModelAnimate> model_;
};

// An award that opens its popup, whether it can be claimed yet or not.
struct CelebrationTotalSignCell : BaseRender {
  void OnFlush() override {
    // The cell gets only the boxed offer and a row number, and asks the offer for everything else,
    // so one cell type can show tiers and days alike.
    auto* offer = dynamic_cast<Offer*>(detail::UnboxObject(data["offer"]));
    const int row = int(data["row"].Int());
    const REWARD_STATE state = offer->State(row);
    const Offer::Progress points = offer->GetConfig().progress(row);
    N("imgIcon").SetImage(ResPath::GetCelebration("gift_" + std::to_string(GetIcon(row, offer->GetCount()))));
    N("imgIcon")
        .SetRemindFlag(state == REWARD_STATE::ABLE)
        .AddRemindEffect(state == REWARD_STATE::ABLE, {.id = 132});
    N("labName").SetText(offer->GetTitle(row));
    N("labCount").SetText(Format("%d/%d", {points.have, points.need}));
    N("imgGet").SetVisible(state == REWARD_STATE::GOT);
  }
  bool CanSelect() const override { return false; }
  // There are five pictures, the last one for the best awards.
  static int GetIcon(int row, int rows) {
    // Up to five awards use their own number. With nine, rows 3 and 4 share picture 3 and rows 7
    // to 9 show picture 5, as does any later row. Rows count from 1, since a row of 0 would read
    // before the table.
    constexpr int kIcons = 5, kOfMany[] = {1, 2, 3, 3, 4, 4, 5, 5, 5};
    return rows <= kIcons ? row : kOfMany[std::min<size_t>(size_t(row), std::size(kOfMany)) - 1];
  }
};

class CelebrationMainPage : public CelebrationPage {
  void InitSkin() override { config_tab = {{"celebration_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    CelebrationPage::LoadCallBack(index, loaded_times);
    total_list_ = CreateListView("phList", "phCell", ClassOf<CelebrationTotalSignCell>(),
                                 ON(OnClickTotalCell), ScrollDir::Horizontal);
    total_list_->SetItemsInterval(8);
    progress_ = CreateProgressBar("barTotal");
    N("labDesc").SetText(cc->GetConfig().desc);
    Click("btnGo", [this] { OpenViewByDef(cc->Named("#Sacrifice")); });
  }
  void FlushPanel() override {
    // The need of the last tier is the full length of the bar: 50 points of 200 give 25 percent.
    // Without tiers the bar is left as it is, and a need of 0 is raised to 1 to avoid dividing by
    // zero.
    const int last = cc->tiers->GetCount();
    total_list_->SetDataList(cc->tiers->GetInOrder());
    if (last) {
      const Offer::Progress points = cc->tiers->GetConfig().progress(last);
      progress_->SetPercent(100.f * float(points.have) / float(std::max<int64_t>(points.need, 1)));
    }
    N("richMy").ParseRichText(Format("我的献祭值：{color;f8f1df;%d}", {cc->mySacrificeTotal}), 18,
                              COLOR3B::BLUE);
  }
  void OnClickTotalCell(int tier) {
    // A tier that is not reached yet opens its popup too; only a claimed one does nothing.
    if (cc->tiers->State(tier) != REWARD_STATE::GOT) OpenGift("all", tier);
  }
  Own<ListView> total_list_;
  Own<ProgressBar> progress_;
};
VIEW("Celebration#Main CelebrationWing#Main CelebrationWing2#Main CelebrationMount2#Main",
     CelebrationMainPage);

class CelebrationSacrificePage : public CelebrationPage {
  struct DayCell : CelebrationTotalSignCell {
    void OnFlush() override {
      CelebrationTotalSignCell::OnFlush();
      const auto* offer = dynamic_cast<const Offer*>(detail::UnboxObject(data["offer"]));
      // A cell has no link to its page, so it finds the controller through the first view of its
      // offer.
      const auto* cc = CelebrationBaseCC::OfView(offer->GetConfig().views[0]);
      N("labPoints").SetText(cc->GetDay(int(data["row"].Int())).points);
    }
  };
  struct Cell : RewardRow {
    void OnFlush() override {
      RewardRow::OnFlush();
      is_free = false;  // it may take items
      const Value quest = GetCfg();
      const auto* cc = CelebrationBaseCC::OfView(GetOffer()->GetConfig().views[0]);
      // A quest without an icon of its own uses its type: type 3 shows offering_3.
      N("imgIcon").SetImage(
          ResPath::GetCelebration("offering_" + quest[quest["icon"] ? "icon" : "type"].Str()));
      // The same two numbers go into both texts; whether the quest has a desc decides which text
      // is used.
      N("richGet").ParseRichText(L(quest["desc"] ? "Celebration.GetMerit" : "Celebration.GetFunds",
                                   {quest["addValue"], quest["guildCoin"]}));
      N("richCount").ParseRichText(cc->GetCountText(GetRow()), 18);
    }
  };

  void InitSkin() override { config_tab = {{"celebration_ui_cfg", 2}}; }
  void LoadCallBack(int index, int loaded_times) override {
    CelebrationPage::LoadCallBack(index, loaded_times);
    list_ = CreateListView("phList", "phCell", ClassOf<Cell>());
    list_->SetItemsInterval(4);
    days_ = CreateListView("phDays", "phDayCell", ClassOf<DayCell>(), ON(OnClickDay), ScrollDir::Horizontal);
    days_->SetItemsInterval(10);
    // An empty name means that this celebration has no ranking, and the button is hidden.
    N("btnRank").SetText(cc->GetRankName()).SetVisible(!cc->GetRankName().empty());
    Click("btnRank", [this] { cc->OnClickRank(); });
  }
  void ShowIndexCallBack(int) override {
    // Shows what is known at once and then asks the server, so the page is not empty while the
    // answer is on its way.
    FlushPanel();
    cc->SendQuerySacrifice();
  }
  void FlushPanel() override {
    list_->SetDataList(cc->quests->GetInOrder());
    days_->SetDataList(cc->today->GetInOrder());
  }
  void OnClickDay(int day) {
    // Day 1 opens the popup of the player's own award and day 2 that of the guild, unless it was
    // claimed already.
    if (cc->today->State(day) != REWARD_STATE::GOT)
      OpenGift(day == CelebrationBaseCC::Mine ? "my" : "guild", day);
  }
  Own<ListView> list_, days_;
};
VIEW("Celebration#Sacrifice CelebrationWing#Sacrifice CelebrationWing2#Sacrifice CelebrationMount2#Sacrifice",
     CelebrationSacrificePage);
