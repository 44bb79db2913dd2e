// The lucky roll: six wheels of digits stop at the number of diamonds that the player has won.
#include "feature.h"
#include "game/open_server/games/commands.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"
#include "ui/rich_text/scroll_num_view.h"
#include "ui/wheel/lottery.h"
#include "ui/window/sub_act_view.h"

class OSYoYoCC : public BaseProtocol {
  SINGLETON(OSYoYoCC)

  void Init() override {
    BaseProtocol::Init();
    rolls = New<Lottery>(
        Lottery::Config{.prizes =
                            [this] {
                              return Value::List({{{"type", tagAwardType::qatBindZS}, {"count", number}}});
                            },
                        .draws = [this] { return yoyoTimes; },
                        .refusal = [this] { return yoyoTimes > 0 ? "" : "次数不足"; },
                        .draw = [] { SendProto(GamesCmd::kRoll); },
                        .stopped = [](int, const Value&) { SendProto(GamesCmd::kTakeRoll); },
                        .desc = [] { return GetDesc(); },
                        .ends = [] { return EventTime::OpenDay(int(GetCfg()["openDay"].Int())); },
                        .views = {"OpenServer#YoYo"},
                        .remind = "OpenServerYoYo"});
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(GamesCmd::kRolled, [this](int64_t diamonds, int left) {
      number = diamonds;
      yoyoTimes = left;
      rolls->OnResult(1, number);
    });
    RegisterProtocol(GamesCmd::kRolls, rolls, [this](int left) { yoyoTimes = left; });
  }

  static Value GetCfg() { return Cfg("YoyoHappyCfg"); }
  static std::string GetDesc() {
    std::string text = L("OpenServer.Tip14", {GetCfg()["loginAddTimes"]});
    int step = 0;
    for (const Value& row : GetCfg()["drawAddTimes"])
      text += (++step % 2 ? "；" : "\n") +
              L("OpenServer.Tip15", {GlobalFunc::GetRmbValue(row["drawZs"].Int()), row["addTimes"]});
    return text;
  }

  int yoyoTimes = 0;   // that are left
  int64_t number = 0;  // that was drawn last
  Own<Lottery> rolls;
};
static const HandlerOf<class OpenServerCtrl, OSYoYoCC> yo_yo_handler;

class OSYoYoPage : public SubActView {
  void InitSkin() override { config_tab = {{"open_server_games_ui_cfg", 3}}; }
  void LoadCallBack(int, int) override {
    constexpr float kWidth = 85;
    constexpr int kDigits = 6;
    rolls = Lottery::OfView("OpenServer#YoYo");
    const Placeholder& at = Ph("phNum");
    wheels = New<ScrollNumView>(at.x, at.y, kWidth, at.h, kDigits, ResPath::GetCommonNum2("fb_num_101_"));
    at.parent.Add(wheels->GetView(), 5);
    wheels->SetNum(0);
    SetDesc(rolls->GetConfig().desc());
    Click("btnDo", [this] { rolls->Draw(); });
    Click("checkSkip", [this] { rolls->skips = N("checkSkip").As<XCheckBox>()->isSelected(); });
  }
  void ShowIndexCallBack(int) override {
    rolls->Show(Tie(ON(Roll)));
    N("checkSkip").As<XCheckBox>()->setSelected(rolls->skips);
    FlushPanel();
  }
  void CloseCallBack() override {
    if (rolls) rolls->Hide();
  }
  void FlushPanel() override {
    if (rolls->IsRunning()) return;
    const int left = rolls->GetConfig().draws();
    N("richLeft").ParseRichText(L("OpenServer.Tip11", {GlobalFunc::GetColorStr(left > 0), left}));
    SetBtn("btnDo", "摇一摇", true, left > 0);
  }
  double GetLastTime() const override { return rolls ? rolls->GetConfig().ends() : 0; }
  std::string FormatTime(const std::string& time) const override { return L("OpenServer.Tip19") + time; }

  void Roll(int, const Value& number) {
    if (!rolls->skips) return wheels->SetNum(number, true, [this] { rolls->Arrive(); });
    wheels->SetNum(number);
    rolls->Arrive();
  }

  Weak<Lottery> rolls;
  Own<ScrollNumView> wheels;
};
VIEW("OpenServer#YoYo", OSYoYoPage);
