// A tower with prizes on four floors. Draws give luck, and logs show the wins of the player and of everybody.
#include "feature.h"
#include "game/combine_server/draw/commands.h"
#include "net/sys_activity_type.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"
#include "ui/wheel/lottery_box.h"

// Runs a lottery with a luck value and two logs of wins. The server sends luck and draws left, the
// drawn prize, and the log entries, which are turned into one form for both logs. The prize is
// claimed when the animation stops. The page chooses a log by writing it into the handler, because
// the text is fetched by a callback of tower_ that knows nothing of the tabs.
class CS_QZBT_CC : public BaseProtocol {
  SINGLETON(CS_QZBT_CC)
  void Init() override {
    BaseProtocol::Init();
    tower_ = New<Lottery>(
        Lottery::Config{.prizes = [] { return CombineRow(Cfg("QiZhenBaoTaCfg")["combineTimesCfg"])["Pool"]; },
                        .draws = [this] { return turnTimes_; },
                        .refusal = [this] { return turnTimes_ > 0 ? "" : "当前次数不足"; },
                        .draw = [this] { SendProto(CombineDrawCmd::kDrawTower); },
                        .stopped = [this](int, const Value&) { SendProto(CombineDrawCmd::kClaimTower); },
                        .lamp = HorseLamp::Random,
                        .steps = 20,
                        .desc = ON(GetDesc),
                        .log = ON(GetRecord),
                        .ends = [] { return EventTime::Of(SysActivityType::QZBT); },
                        .views = {"CombineServer#QZBT"},
                        .remind = "CombineServerQZBT"});
  }

  // The values are the positions of the page's tabs, so they must stay in step with the order of
  // the tab titles.
  enum Log { Mine = 1, Everybodys };
  int log = Mine;  // shown on the page
  int luckValue = 0;

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(CombineDrawCmd::kTower, tower_, [this](int luck, int draws) {
      luckValue = luck;
      turnTimes_ = draws;
    });
    RegisterProtocol(CombineDrawCmd::kTowerLog, tower_,
                     [this](int mode, const List<CombineDrawCmd::TowerWin>& all) {
                       std::vector<Win> wins;
                       for (const auto& [player, item] : all) wins.push_back({.player = player, .id = item});
                       allRecords_.Add(mode, wins);
                     });
    RegisterProtocol(CombineDrawCmd::kOwnTowerLog, tower_, [this](int mode, const List<int>& items) {
      std::vector<Win> wins;
      // Own wins carry no player name, and the text made for them in GetRecord has no name part
      // either.
      for (const int item : items) wins.push_back({.id = item});
      myRecords_.Add(mode, wins);
    });
    // Luck and draws left are not touched here. They change with the next kTower message.
    RegisterProtocol(CombineDrawCmd::kTowerDrawn, [this](int prize) { tower_->OnResult(prize); });
  }

  static constexpr size_t kLogged = 100;

  Value GetRecord() const {
    // The log of everybody puts the player's name before the same prize text. An empty log gives
    // one line saying so instead of an empty list.
    const Value texts =
        log == Mine ? myRecords_.GetTexts(L("CombineServer.Tip115"))
                    : allRecords_.GetTexts("{rolename;%s;%s}" + L("CombineServer.Tip115"), COLORSTR::BLUE2);
    return texts.Count() ? texts : Value::List({L("CombineServer.NoRecord")});
  }
  std::string GetDesc() const {
    return Cfg("QiZhenBaoTaCfg")["desc"].Str() + "\n" +
           Format("抽奖次数：{wordcolor;%s;%d}", {GlobalFunc::GetColorStr(turnTimes_ > 0), turnTimes_});
  }

  int turnTimes_ = 0;  // draws left
  DrawLog myRecords_{kLogged}, allRecords_{kLogged};
  Own<Lottery> tower_;
};
static const HandlerOf<class CombineServerCtrl, CS_QZBT_CC> qzbt_handler;

class CSQZBTPage : public LotteryPage {
  void InitSkin() override {
    LotteryPage::InitSkin();
    config_tab = {{"combine_server_draw_ui_cfg", 4}};
  }
  void LoadCallBack(int index, int loaded_times) override {
    LotteryPage::LoadCallBack(index, loaded_times);
    bar_ = CreateProgressBar("barLuck");
    const Placeholder& at = Ph("phTab");
    tabs_ = New<Tabbar>();
    tabs_->SetTabbtnInterH(6);
    tabs_->CreateAt(at, ON(ChooseLog), {"我的奖励", "全服传闻"}, "", 22);
    // Toggle 2 is the last of the two tabs. Its right edge gives the width of the whole strip
    // before scaling.
    const Node last = tabs_->GetToggle(2);
    // Fits the strip to the placeholder: if the tabs end at 400 and the place is 300 wide, the
    // scale is 0.75. A narrower strip is enlarged in the same way.
    tabs_->SetScale(at.w / (last.GetPosition().x + last.GetContentSize().width));
  }
  void ShowIndexCallBack(int) override {
    tabs_->ChangeToIndex(CS_QZBT_CC::Mine);
    // The choice is kept in the handler and outlives a visit to the page, so it is reset along
    // with the tab.
    ChooseLog(CS_QZBT_CC::Mine);
  }
  void ChooseLog(int log) {
    // The log must be set before the flush, during which GetRecord may read it.
    cc_->log = log;
    FlushPanel();
  }
  void FlushPanel() override {
    LotteryPage::FlushPanel();
    // The maximum is at least 1, so an empty config can't cause a division by zero below. Luck of
    // 30 out of 120 fills the bar to 25 percent.
    const int64_t luck = cc_->luckValue,
                  most = std::max<int64_t>(Cfg("QiZhenBaoTaCfg")["maxLuckyValue"].Int(), 1);
    bar_->SetPercent(100.f * float(luck) / float(most), false);
    N("labLuck").SetText(Format("%d/%d", {luck, most}));
    N("barLuck").AddRemindEffect(luck >= most);
  }
  CS_QZBT_CC* cc_ = CS_QZBT_CC::Instance;
  Own<ProgressBar> bar_;
  Own<Tabbar> tabs_;
};
VIEW("CombineServer#QZBT", CSQZBTPage);
