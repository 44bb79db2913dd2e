// What the server tells of a merge, before and after it, and which awards the channel has for its players.
#include "feature.h"
#include "game/quest/api.h"
#include "game/welfare/api.h"
#include "game/welfare/commands.h"
#include "ui/handlers.h"
#include "ui/reward/offer.h"

class WelfareCombineCC : public BaseProtocol {
  SINGLETON(WelfareCombineCC)

  void Init() override {
    BaseProtocol::Init();
    award = New<Offer>(Offer::Config{
        .rows = [] { return Value::List({Cfg("CombineServerPredCfg")}); },
        .state = [this](int) { return HasRemindCombineNotice() ? REWARD_STATE::ABLE : REWARD_STATE::GOT; },
        .claim = [](int) { SendProto(WelfareCmd::kClaimMerger); },
        .desc = [] { return Join(Cfg("CombineServerPredCfg")["publicNotice"], "\n"); },
        .views = {"Welfare#CombineNotice"},
        .remind = "CombineNotice"});
    RegistRemind("CombinePreview", "CombinePreview",
                 [this] { return showCombinePreview && !isOpenCombinePreview; });
    RegistRemind("WeChatPublic", "WeChatPublic",
                 [] { return IsShowWeChat() && Quest::weChatAwardFlag() == 0; });
    Bind({Quest::EventFlagChange, LoginEventType::RECV_MAIN_ROLE_INFO}, ON(OnChannel));
  }

  bool IsShowCombineNotice() const { return showCombineNotice; }
  bool IsShowCombinePreview() const { return showCombinePreview; }
  bool HasRemindCombineNotice() const { return showCombineNotice && !isGetCombineNotice; }
  bool IsShowPhone() const { return IsShowWeChat() && !isGetPhone; }
  static bool IsShowWeChat() {
    constexpr int kGot = 2;
    return Cfg("CLIENT_GAME_GLOBAL_CFG")["WeChatPublic"][SPID] && Quest::weChatAwardFlag() != kGot;
  }
  static bool IsShowBugLink() {
    return bool(Cfg("CLIENT_GAME_GLOBAL_CFG")["PlatformBugLink"][OR_SPID.empty() ? SPID : OR_SPID]);
  }

  const std::string& GetPreviewStart() const { return previewStart; }
  void OnSeenPreview() {
    isOpenCombinePreview = true;
    DoRemind("CombinePreview");
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(WelfareCmd::kMergerAhead, ON(OnPreview));
    RegisterProtocol(WelfareCmd::kMerger, award, [this](bool is_claimed) {
      showCombineNotice = true;
      isGetCombineNotice = is_claimed;
      CheckCondType("CombineNotice");
      CheckCondType("CombineNoticeBtn");
    });
    RegisterProtocol(WelfareCmd::kChannel, [this](int, bool has_phone) {
      isGetPhone = has_phone;
      OnChannel();
    });
  }

  void OnPreview(const std::string& start, const std::string&) {
    previewStart = start;
    showCombinePreview = !previewStart.empty();
    if (!showCombinePreview) CloseViewByDef("CombinePreview");
    CheckCondType("CombinePreview");
    DoRemind("CombinePreview");
  }
  void OnChannel() {
    for (Name type : {"WeChatPublicOpen", "WeChatPublicOpenPage", "PhonePublicOpenPage"}) CheckCondType(type);
    DoRemind("WeChatPublic");
  }

  bool showCombineNotice = false, isGetCombineNotice = false;
  bool showCombinePreview = false, isOpenCombinePreview = false, isGetPhone = false;
  std::string previewStart;
  Own<Offer> award;
};
static const HandlerOf<class WelfareCtrl, WelfareCombineCC> welfare_combine_handler;
PROVIDE(WelfareCombine::IsShowCombineNotice, WelfareCombineCC::IsShowCombineNotice);
PROVIDE(WelfareCombine::IsShowCombinePreview, WelfareCombineCC::IsShowCombinePreview);
PROVIDE(WelfareCombine::HasRemindCombineNotice, WelfareCombineCC::HasRemindCombineNotice);
PROVIDE(WelfareCombine::IsShowPhone, WelfareCombineCC::IsShowPhone);
PROVIDE(WelfareCombine::IsShowWeChat, WelfareCombineCC::IsShowWeChat);
PROVIDE(WelfareCombine::IsShowWeChatBtn, WelfareCombineCC::IsShowWeChat);
PROVIDE(WelfareCombine::IsShowBugLink, WelfareCombineCC::IsShowBugLink);

class WelfareCombinePreview : public PopupView {
  void InitSkin() override { config_tab = {{"welfare_skin", 11}}; }
  void LoadCallBack(int, int) override {
    Click("btn", ON(CloseHelper));
    WelfareCombineCC::Instance->OnSeenPreview();
  }
  void FlushPanel() override {
    N("rich").ParseRichText(L("Welfare.Tip4", {WelfareCombineCC::Instance->GetPreviewStart()}), 20);
  }
};
VIEW("CombinePreview", WelfareCombinePreview);
