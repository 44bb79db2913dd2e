// A tower of prizes on four floors. Draws bring luck, and logs tell what the player has won, and all others.
#include "feature.h"
#include "net/sys_activity_type.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"
#include "ui/wheel/lottery_box.h"

class CS_QZBT_CC : public BaseProtocol {
  SINGLETON(CS_QZBT_CC)
  void Init() override {
    BaseProtocol::Init();
    tower = New<Lottery>(
        Lottery::Config{.prizes = [] { return CombineRow(Cfg("QiZhenBaoTaCfg")["combineTimesCfg"])["Pool"]; },
                        .draws = [this] { return turnTimes; },
                        .refusal = [this] { return turnTimes > 0 ? "" : "当前次数不足"; },
                        .draw = [this] { SendProto(180); },
                        .stopped = [this](int, const Value&) { SendProto(181); },
                        .lamp = HorseLamp::Random,
                        .steps = 20,
                        .desc = ON(GetDesc),
                        .log = ON(GetRecord),
                        .ends = [] { return EventTime::Of(SysActivityType::QZBT); },
                        .views = {"CombineServer#QZBT"},
                        .remind = "CombineServerQZBT"});
  }

  enum Log { Mine = 1, Everybodys };
  int log = Mine;  // that the page shows
  int luckValue = 0;

 private:
  void RegisterAllProtocols() override {
    sys_id = ProtocolIDConst::Misc2;
    RegisterProtocol(224, tower, [this](MsgReader& in) {
      luckValue = in.UChar();
      turnTimes = in.UShort();
    });
    RegisterProtocol(225, [this](MsgReader& in) { ReadRecord(in, Everybodys); });
    RegisterProtocol(226, [this](MsgReader& in) { ReadRecord(in, Mine); });
    RegisterProtocol(227, [this](MsgReader& in) { tower->OnResult(in.UChar()); });
  }

  static constexpr size_t kLogged = 100;

  void ReadRecord(MsgReader& in, Log of) {
    const int mode = in.UChar();
    std::vector<Win> wins(size_t(in.UChar()));
    for (Win& win : wins) {
      if (of == Everybodys) win.player = in.Str();
      win.id = in.UShort();
    }
    (of == Mine ? myRecords : allRecords).Add(mode, wins);
    tower->OnChange();
  }
  Value GetRecord() const {
    const Value texts = log == Mine ? myRecords.GetTexts(L("CombineServer.Tip115"))
                                    : allRecords.GetTexts(L("Lottery.LogOf"), COLORSTR::GOLD);
    return texts.Count() ? texts : Value::List({L("CombineServer.NoRecord")});
  }
  std::string GetDesc() const {
    return Cfg("QiZhenBaoTaCfg")["desc"].Str() + "\n" +
           Format("抽奖次数：{wordcolor;%s;%d}", {GlobalFunc::GetColorStr(turnTimes > 0), turnTimes});
  }

  int turnTimes = 0;  // that are left
  DrawLog myRecords{kLogged}, allRecords{kLogged};
  Own<Lottery> tower;
};
static const HandlerOf<class CombineServerCtrl, CS_QZBT_CC> qzbt_handler;

class CSQZBTPage : public LotteryPage {
  void InitSkin() override {
    LotteryPage::InitSkin();
    config_tab = {{"combine_server_draw_ui_cfg", 4}};
  }
  void LoadCallBack(int index, int loaded_times) override {
    LotteryPage::LoadCallBack(index, loaded_times);
    bar = CreateProgressBar("barLuck");
    const Placeholder& at = Ph("phTab");
    tabs = New<Tabbar>();
    tabs->SetTabbtnInterH(6);
    tabs->CreateAt(at, ON(ChooseLog), {"我的奖励", "全服传闻"}, "", 22);
    const Node last = tabs->GetToggle(2);
    tabs->SetScale(at.w / (last.GetPosition().x + last.GetContentSize().width));
  }
  void ShowIndexCallBack(int) override {
    tabs->ChangeToIndex(CS_QZBT_CC::Mine);
    ChooseLog(CS_QZBT_CC::Mine);
  }
  void ChooseLog(int log) {
    cc->log = log;
    FlushPanel();
  }
  void FlushPanel() override {
    LotteryPage::FlushPanel();
    const int64_t luck = cc->luckValue,
                  most = std::max<int64_t>(Cfg("QiZhenBaoTaCfg")["maxLuckyValue"].Int(), 1);
    bar->SetPercent(100.f * float(luck) / float(most), false);
    N("labLuck").SetText(Format("%d/%d", {luck, most}));
    N("barLuck").AddRemindEffect(luck >= most);
  }
  CS_QZBT_CC* cc = CS_QZBT_CC::Instance;
  Own<ProgressBar> bar;
  Own<Tabbar> tabs;
};
VIEW("CombineServer#QZBT", CSQZBTPage);
