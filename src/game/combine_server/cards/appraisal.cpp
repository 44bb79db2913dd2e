// Recharging gives appraisals of treasures. Each gives an award, and luck, which leads to big gifts.
#include "feature.h"
#include "game/combine_server/cards/commands.h"
#include "game/combine_server/cards/types.h"
#include "net/sys_activity_type.h"
#include "ui/grid/grid_scroll.h"
#include "ui/handlers.h"
#include "ui/reward/draw_log.h"
#include "ui/reward/event_time.h"
#include "ui/widget/progress_bar.h"
#include "ui/widget/stage_place.h"
#include "ui/window/sub_act_view.h"

// Three messages from the server fill the luck, the draws left, the day and the log; each ends by
// refreshing the page and the reminder. The page reads this state when it is flushed and keeps no
// copy.
class DailyChargeAppraisalCC : public BaseProtocol {
  SINGLETON(DailyChargeAppraisalCC)
  void Init() override {
    BaseProtocol::Init();
    // The reminder needs both a draw left and luck below the limit, the same two conditions that
    // Draw checks and that the page's button uses. Change them together.
    RegistRemind("DailyChargeAppraisal", "CombineServer#Appraisal",
                 [this] { return remindCount > 0 && !IsFull(); });
  }

  int luckPoint = 0, remindCount = 0;  // luck; draws left
  DrawLog logList{20, DrawLog::NewestLast};

  bool IsFull() const { return luckPoint >= Cfg("XinYunJianBaoConfig")["everyOpenLimit"].Int(); }
  // Full luck is checked first, so a player who has both full luck and no draws is told about the
  // luck. Nothing is counted down here: remindCount changes when the server answers with
  // kAppraisals.
  void Draw() {
    if (IsFull()) return FloatingTopRightText(L("Charge.Tip9"));
    if (!remindCount) return FloatingTopRightText(L("Charge.Tip8"));
    SendProto(CombineCardsCmd::kAppraise);
  }
  AppraisalDay GetShowCfg() const { return GetAppraisalDay(GetCombindCount(), curDay_); }
  // The next big gift to reach: the first whose needTimes is above the luck, which needs the gifts
  // sorted by rising needTimes. With gifts at 50 and 100, luck 49 gives the first and luck 50
  // already the second.
  Value GetBigGift() const {
    const Value gifts = GetShowCfg().day["bigGifts"];
    for (const Value& gift : gifts)
      if (gift["needTimes"].Int() > luckPoint) return gift["award"];
    // Past the last threshold the last gift stays on show. Rows count from 1, so Count() is the
    // index of the last one.
    return gifts[int64_t(gifts.Count())]["award"];
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(CombineCardsCmd::kAppraisals, [this](int luck, int left) {
      luckPoint = luck;
      remindCount = left;
      OnChange();
    });
    RegisterProtocol(CombineCardsCmd::kAppraisalLog,
                     [this](int mode, const List<CombineCardsCmd::Appraised>& all) {
                       // The message has its own record type; DrawLog takes Win, so each entry is
                       // converted before the whole batch is added under its mode.
                       std::vector<Win> wins;
                       for (const auto& [player, item, count] : all)
                         wins.push_back({.player = player, .id = item, .count = count});
                       logList.Add(mode, wins);
                       OnChange();
                     });
    RegisterProtocol(CombineCardsCmd::kAppraisalDay, [this](int day) {
      curDay_ = day;
      OnChange();
    });
  }

  void OnChange() {
    FlushOpenByDef("CombineServer#Appraisal");
    DoRemindDelayTime("DailyChargeAppraisal");
  }
  // Day 1 applies until the server has sent kAppraisalDay.
  int curDay_ = 1;
};
static const HandlerOf<class CombineServerCtrl, DailyChargeAppraisalCC> daily_charge_appraisal_handler;

class DailyChargeAppraisalPage : public SubActView {
  void InitSkin() override { config_tab = {{"combine_server_cards_ui_cfg", 7}}; }
  void LoadCallBack(int, int) override {
    pool_ = CreateGridScroll("phPool", {}, ClassOf<ItemCell>(), 2, 90);
    gift_ = CreateItemCell("phItem");
    StagePlace(gift_->GetView()).Light({-60, -60, 120, 120});
    bar_ = CreateProgressBar("barLuck", 1);
    log_ = CreateListView("phLog", "phLogCell", ClassOf<DrawLogRow>());
    SetDesc(Cfg("XinYunJianBaoConfig")["desc1"].Str());
    N("richRules").ParseRichText(Cfg("XinYunJianBaoConfig")["desc2"].Str(), 18);
    Click("btnDo", [] { DailyChargeAppraisalCC::Instance->Draw(); });
  }
  void FlushPanel() override {
    constexpr int kGift = 50, kAll = 100;  // luck
    const auto& cc = *DailyChargeAppraisalCC::Instance;
    pool_->SetDataList(cc.GetShowCfg().merges["showAwards"]);
    gift_->SetData(cc.GetBigGift());
    // The bar starts again at each 50 luck: 70 shows 20/50, or 40 percent, and exactly 50 shows
    // 0/50. From 100 on it stays empty, where the remainder alone would let 120 show 20.
    const int luck = cc.luckPoint >= kAll ? 0 : cc.luckPoint % kGift;
    bar_->SetPercent(100.f * float(luck) / kGift, true, true);
    N("labLuck").SetText(Format("%d/%d", {luck, kGift}));
    const int left = cc.remindCount;
    N("richCount")
        .ParseRichText(L("CombineServer.Appraisals", {GlobalFunc::GetColorStr(left > 0), left}), 20);
    // The button is disabled under the same conditions in which Draw would answer with a refusal.
    SetBtn("btnDo", L("CombineServer.Appraise"), true, left > 0 && !cc.IsFull());
    log_->SetDataList(cc.logList.GetTexts(L("Charge.Tip7"), COLORSTR::BLUE));
  }
  double GetLastTime() const override { return EventTime::Of(SysActivityType::DailyChargeAppraisal); }

  Own<GridScroll> pool_;
  Own<ItemCell> gift_;
  Own<ProgressBar> bar_;
  Own<ListView> log_;
};
VIEW("CombineServer#Appraisal", DailyChargeAppraisalPage);
