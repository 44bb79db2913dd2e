// The wheel for those who hunt for treasures: so many hunts bring a key, and each prize is won once.
#include "core/bit.h"
#include "feature.h"
#include "net/messages/general_cmd.h"
#include "net/sys_activity_type.h"
#include "ui/reward/event_time.h"
#include "ui/wheel/lottery_box.h"

class AnniversaryRefundCC : public BaseProtocol {
  SINGLETON(AnniversaryRefundCC)

  void Init() override {
    BaseProtocol::Init();
    wheel = New<Lottery>(
        Lottery::Config{.prizes = [] { return CombineRow(GetCfg()["combineTimesCfg"])["Pool"]; },
                        .won = [this](int prize) { return HasBit(stateSign, prize); },
                        .draws = [this] { return keys; },
                        .room = 11,
                        .draw = [this] { SendProto(GeneralCmd::FestivalRefund); },
                        .stopped = [this](int, const Value&) { SendProto(GeneralCmd::FestivalRefundLog); },
                        .desc = [this] { return GetDesc(); },
                        .go_name = "去寻宝",
                        .go = [] { OpenViewByDef("Dream"); },
                        .log = [this] { return logList.GetTexts(L("AnniversaryDraw.Won"), COLORSTR::GOLD); },
                        .ends = [] { return EventTime::Of(SysActivityType::Anniversary); },
                        .views = {"Anniversary#Refund"},
                        .remind = "AnniversaryRefund"});
  }

 protected:
  void RegisterAllProtocols() override {
    sys_id = ProtocolIDConst::General;
    RegisterProtocol(GeneralCmd::FestivalKeys, [this](MsgReader& in) {
      keys = in.UChar();
      stateSign = uint32_t(in.UInt());
      dreamCount = in.UInt();
      wheel->OnChange();
    });
    RegisterProtocol(GeneralCmd::FestivalRefund, [this](MsgReader& in) { wheel->OnResult(in.UChar()); });
    RegisterProtocol(GeneralCmd::FestivalRefundLog, ON(OnLog));
  }

 private:
  static Value GetCfg() { return Cfg("AnniversaryTreasureHuntCfg"); }
  void OnLog(MsgReader& in) {
    const int mode = in.UChar();
    std::vector<Win> wins(size_t(in.UChar()));
    for (Win& win : wins) {
      win.player = in.Str();
      win.id = in.UShort();
      win.type = in.UShort();
      win.count = in.UShort();
    }
    logList.Add(mode, wins);
    wheel->OnChange();
  }

  // Hunts that the next key needs; the last one's when there are no more.
  int64_t GetDreamCount() const {
    int64_t need = 0;
    for (const Value& count : GetCfg()["perDrawlist"])
      if ((need = count.Int()) > dreamCount) break;
    return need;
  }
  std::string GetDesc() const {
    const int64_t left = GetDreamCount() - dreamCount;
    return L("AnniversaryDraw.Keys", {GlobalFunc::GetColorStr(keys > 0), keys}) + "\n" +
           (left > 0 ? L("AnniversaryDraw.NextKey", {left}) : L("AnniversaryDraw.AllKeys"));
  }

  int keys = 0;
  uint32_t stateSign = 0;  // prize i is bit i - 1
  int64_t dreamCount = 0;
  DrawLog logList{size_t(GetCfg()["maxLogNum"].Int())};
  Own<Lottery> wheel;
};
VIEW("Anniversary#Refund", LotteryPage);
