// The tab for calling friends back, and the tab for answering a call.
#include <charconv>

#include "core/platform_adapter.h"
#include "core/util.h"
#include "game/back/api.h"
#include "game/back/back.h"
#include "ui/api.h"
#include "ui/handlers.h"
#include "ui/input/code_box.h"

// Keeps what the server says about calls between friends and shows it on two tabs: one with the
// player's code and the awards for friends who answered, one with a box for a friend's code.
// Messages from the server write the fields of the two controllers, then tell the offer, the open
// tab or the listeners of CHANGE. A press only sends a request, so the fields change when the
// reply arrives.
static const HandlerOf<class BackCtrl, BackCallCC> call_handler;

static const HandlerOf<class BackCtrl, BackAnswerCallCC> answer_call_handler;

using enum REWARD_STATE;

void BackCallCC::Init() {
  BaseProtocol::Init();
  // The callbacks below run after Init has returned, so they hold this function by value. It reads
  // inviteNum_ anew at each call.
  const auto get_progress = [this](int tier) {
    return Offer::Progress{inviteNum_, GetCfg()[tier]["needNum"].Int()};
  };
  tiers_ = New<Offer>(
      Offer::Config{.rows = &GetCfg,
                    .state =
                        [this, get_progress](int tier) {
                          const Offer::Progress called = get_progress(tier);
                          // The claimed flag goes before the count. With needNum 3, two friends
                          // give LATER, three give ABLE, and GOT follows once the flag is set.
                          return flags_[tier] ? GOT : called.have >= called.need ? ABLE : LATER;
                        },
                    .claim = [this](int tier) { SendProto(BackCmd::kClaimTier, tier); },
                    .title = [get_progress](int tier) { return L("Back.Called", {get_progress(tier).need}); },
                    .progress = get_progress,
                    .desc = [] { return Join(Cfg("OldPlayerBackCfg")["callDesc"], "\n"); },
                    .ends = &Back::GetLeftTime,
                    .in_order = true,
                    .views = {"Back#Call"},
                    .remind = "BackCall"});
}

void BackCallCC::RegisterAllProtocols() {
  // The whole state at once. All fields are stored before anyone is told, so that listeners don't
  // see a new day with old flags.
  RegisterProtocol(BackCmd::kCalls, [this](int64_t code, int now, int friends, const List<int>& claimed) {
    codeStr = code;
    day = now;
    inviteNum_ = friends;
    flags_ = claimed;
    tiers_->OnChange();
    Fire(BackEventType::CHANGE);
  });
  RegisterProtocol(BackCmd::kTierClaimed, tiers_, [this](int tier) { flags_.Set(tier, 1); });
  RegisterProtocol(BackCmd::kFriends, tiers_, [this](int count) { inviteNum_ = count; });
  // The sign-in tabs take their day from here and refresh on CHANGE.
  RegisterProtocol(BackCmd::kDay, [this](int now) {
    day = now;
    Fire(BackEventType::CHANGE);
  });
}

class BackCallPage : public RewardPage {
  void InitSkin() override { config_tab = {{"back_ui_cfg", 1}}; }
  ScrollDir GetDirection() const override { return ScrollDir::Horizontal; }
  void LoadCallBack(int index, int loaded_times) override {
    RewardPage::LoadCallBack(index, loaded_times);
    Click("btnDo", [] {
      const int64_t code = BackCallCC::Instance->codeStr;
      if (code) PlatformAdapter::CopyStrToClipboard(std::to_string(code));
    });
    Click("btnRules", [] { RuleDescTipApi::Show({Cfg("OldPlayerBackCfg")["callRule"], "", 600}); });
  }
  void FlushPanel() override {
    RewardPage::FlushPanel();
    N("labCode").SetText(BackCallCC::Instance->codeStr);
  }
};
VIEW("Back#Call", BackCallPage);

// --- answering a call ---

void BackAnswerCallCC::RegisterAllProtocols() {
  RegisterProtocol(BackCmd::kReturns, [this](bool is_old, bool has_answered) {
    // Both fields must be set before the conditions are checked and CHANGE is fired, because what
    // runs then may read them.
    oldPlayer = is_old;
    flag = has_answered;
    CheckCondType("OldPlayerBack");
    Fire(BackEventType::CHANGE);
  });
  RegisterProtocol(BackCmd::kAnswered, [this](bool is_valid) {
    flag = is_valid;
    // A refused code leaves the button enabled, so the player can type another one.
    if (flag) FlushOpenByDef("Back#AnswerCall");
  });
}
PROVIDE(BackAnswerCall::IsOldPlayer, BackAnswerCallCC::IsOldPlayer);

class BackAnswerCallPage : public SubActView {
  void InitSkin() override { config_tab = {{"back_ui_cfg", 2}}; }
  void LoadCallBack(int, int) override {
    SetDesc(Join(Cfg("OldPlayerBackCfg")["answerCallDesc"], "\n"));
    awards_ = CreateItemRow("phAward");
    awards_->SetData(Back::GetRow("BeInvitedAwards")["awards"]);
    SetUpCodeBox(N("editCode"), L("Back.TypeCode"));
    Click("btnDo", ON(OnClickDo));
  }
  void ShowIndexCallBack(int) override {
    N("editCode").SetText("");
    FlushPanel();
  }
  void FlushPanel() override {
    const bool has_answered = BackAnswerCallCC::Instance->flag;
    SetBtn("btnDo", L(has_answered ? "Back.Answered" : "Back.Answer"), !has_answered);
  }
  double GetLastTime() const override { return Back::GetLeftTime(); }

  void OnClickDo() {
    const std::string text = N("editCode").GetText();
    uint32_t code = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), code);
    // The whole text must be a number that fits the 32 bits of the message. "600012x" stops before
    // its end, and 4294967296 is out of range; both are refused here and not sent.
    if (text.empty() || error != std::errc() || end != text.data() + text.size())
      return ErrorRemind(L("Back.Tip9"));
    // The local server refuses the role's own code as well; the check here gives it a message of
    // its own.
    if (code == BackCallCC::Instance->codeStr) return ErrorRemind(L("Back.Tip10"));
    BackAnswerCallCC::Instance->SendGetAward(code);
  }

  Own<ItemListView> awards_;
};
VIEW("Back#AnswerCall", BackAnswerCallPage);
