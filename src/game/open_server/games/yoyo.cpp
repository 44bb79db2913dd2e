// The lucky roll: six wheels of digits stop at the number of diamonds that the player has won.
#include "feature.h"
#include "game/open_server/games/commands.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"
#include "ui/rich_text/scroll_num_view.h"
#include "ui/wheel/lottery.h"
#include "ui/window/sub_act_view.h"

// Carries a roll from the button to the payment: Draw sends kRoll, the server answers with
// kRolled, the page turns its wheels, and once they arrive `stopped` sends kTakeRoll, upon which
// the diamonds are paid. yoyoTimes_ and number_ come from the server; the client does not count
// rolls itself.
class OSYoYoCC : public BaseProtocol {
  SINGLETON(OSYoYoCC)

  void Init() override {
    BaseProtocol::Init();
    rolls_ = New<Lottery>(
        Lottery::Config{.prizes =
                            [this] {
                              return Value::List({{{"type", tagAwardType::qatBindZS}, {"count", number_}}});
                            },
                        .draws = [this] { return yoyoTimes_; },
                        .refusal = [this] { return yoyoTimes_ > 0 ? "" : "次数不足"; },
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
      number_ = diamonds;
      yoyoTimes_ = left;
      // Must follow the two assignments, because the prize list is built from number_ when it is
      // asked for. There is a single prize, so its place is 1.
      rolls_->OnResult(1, number_);
    });
    RegisterProtocol(GamesCmd::kRolls, rolls_, [this](int left) { yoyoTimes_ = left; });
  }

  static Value GetCfg() { return Cfg("YoyoHappyCfg"); }
  static std::string GetDesc() {
    std::string text = L("OpenServer.Tip14", {GetCfg()["loginAddTimes"]});
    int step = 0;
    // Odd steps follow on the same line and even ones begin a new line. The login text thus shares
    // its line with step 1, then steps 2 and 3 share the next.
    for (const Value& row : GetCfg()["drawAddTimes"])
      text += (++step % 2 ? "；" : "\n") +
              L("OpenServer.Tip15", {GlobalFunc::GetRmbValue(row["drawZs"].Int()), row["addTimes"]});
    return text;
  }

  int yoyoTimes_ = 0;   // rolls left
  int64_t number_ = 0;  // diamonds of the last roll
  Own<Lottery> rolls_;
};
static const HandlerOf<class OpenServerCtrl, OSYoYoCC> yo_yo_handler;

class OSYoYoPage : public SubActView {
  void InitSkin() override { config_tab = {{"open_server_games_ui_cfg", 3}}; }
  void LoadCallBack(int, int) override {
    constexpr float kWidth = 85;
    constexpr int kDigits = 6;
    rolls_ = Lottery::OfView("OpenServer#YoYo");
    const Placeholder& at = Ph("phNum");
    wheels_ = New<ScrollNumView>(at.x, at.y, kWidth, at.h, kDigits, ResPath::GetCommonNum2("fb_num_101_"));
    at.parent.Add(wheels_->GetView(), 5);
    wheels_->SetNum(0);
    SetDesc(rolls_->GetConfig().desc());
    Click("btnDo", [this] { rolls_->Draw(); });
    Click("checkSkip", [this] { rolls_->skips = N("checkSkip").As<XCheckBox>()->isSelected(); });
  }
  void ShowIndexCallBack(int) override {
    // Shows the lottery with this page's Roll as the animation. The checkbox is then set from
    // `skips`, which is kept in the lottery and so outlasts the page.
    rolls_->Show(Tie(ON(Roll)));
    N("checkSkip").As<XCheckBox>()->setSelected(rolls_->skips);
    FlushPanel();
  }
  void CloseCallBack() override {
    // The pointer is empty if the page closes before it was loaded.
    if (rolls_) rolls_->Hide();
  }
  void FlushPanel() override {
    // The server's answer has already lowered the number of rolls while the wheels turn. The text
    // and the button wait until they have stopped.
    if (rolls_->IsRunning()) return;
    const int left = rolls_->GetConfig().draws();
    N("richLeft").ParseRichText(L("OpenServer.Tip11", {GlobalFunc::GetColorStr(left > 0), left}));
    SetBtn("btnDo", "摇一摇", true, left > 0);
  }
  double GetLastTime() const override { return rolls_ ? rolls_->GetConfig().ends() : 0; }
  std::string FormatTime(const std::string& time) const override { return L("OpenServer.Tip19") + time; }

  // Both ways must end in Arrive, since that finishes the roll and lets the diamonds be claimed.
  // With `skips` the number appears at once; otherwise Arrive waits for the end of the scrolling.
  void Roll(int, const Value& number) {
    if (!rolls_->skips) return wheels_->SetNum(number, true, [this] { rolls_->Arrive(); });
    wheels_->SetNum(number);
    rolls_->Arrive();
  }

  Weak<Lottery> rolls_;
  Own<ScrollNumView> wheels_;
};
VIEW("OpenServer#YoYo", OSYoYoPage);
