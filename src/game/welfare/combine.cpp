// Notices of the server before and after a merge, and awards of the channel.
#include "feature.h"
#include "game/quest/api.h"
#include "game/welfare/api.h"
#include "game/welfare/commands.h"
#include "ui/handlers.h"
#include "ui/reward/offer.h"

// Tracks announced and finished server mergers and the awards of the channel. Three server
// messages set the flags, and the handlers then re-evaluate the conditions and reminders that read
// them, so flags must be written before CheckCondType or DoRemind is called. Other modules read
// the same state through the ports provided below the class. The WeChat award flag is not stored
// here but asked from Quest each time.
class WelfareCombineCC : public BaseProtocol {
  SINGLETON(WelfareCombineCC)

  void Init() override {
    BaseProtocol::Init();
    // The whole config is wrapped as a single row. Its state is ABLE only after kMerger has
    // arrived with an unclaimed award; before that message it is GOT, so nothing can be claimed
    // early.
    award_ = New<Offer>(Offer::Config{
        .rows = [] { return Value::List({Cfg("CombineServerPredCfg")}); },
        .state = [this](int) { return HasRemindCombineNotice() ? REWARD_STATE::ABLE : REWARD_STATE::GOT; },
        .claim = [](int) { SendProto(WelfareCmd::kClaimMerger); },
        .desc = [] { return Join(Cfg("CombineServerPredCfg")["publicNotice"], "\n"); },
        .views = {"Welfare#CombineNotice"},
        .remind = "CombineNotice"});
    // Reminds until the popup has been opened once. The seen flag lives in memory and OnPreview
    // does not reset it, so a changed start time does not remind again.
    RegistRemind("CombinePreview", "CombinePreview",
                 [this] { return showCombinePreview_ && !isOpenCombinePreview_; });
    // Only flag 0 reminds, whereas IsShowWeChat accepts each flag but 2. With flag 1 the entry
    // therefore stays visible without a reminder.
    RegistRemind("WeChatPublic", "WeChatPublic",
                 [] { return IsShowWeChat() && Quest::weChatAwardFlag() == 0; });
    // The WeChat flag belongs to the quests, so the channel conditions have to be checked again
    // when quest flags change or the main role's data arrives.
    Bind({Quest::EventFlagChange, LoginEventType::RECV_MAIN_ROLE_INFO}, ON(OnChannel));
  }

  bool IsShowCombineNotice() const { return showCombineNotice_; }
  bool IsShowCombinePreview() const { return showCombinePreview_; }
  bool HasRemindCombineNotice() const { return showCombineNotice_ && !isGetCombineNotice_; }
  bool IsShowPhone() const { return IsShowWeChat() && !isGetPhone_; }
  static bool IsShowWeChat() {
    constexpr int kGot = 2;
    return Cfg("CLIENT_GAME_GLOBAL_CFG")["WeChatPublic"][SPID] && Quest::weChatAwardFlag() != kGot;
  }
  static bool IsShowBugLink() {
    // OR_SPID takes precedence when it is set; otherwise the link is looked up by SPID.
    return bool(Cfg("CLIENT_GAME_GLOBAL_CFG")["PlatformBugLink"][OR_SPID.empty() ? SPID : OR_SPID]);
  }

  const std::string& GetPreviewStart() const { return previewStart_; }
  void OnSeenPreview() {
    isOpenCombinePreview_ = true;
    DoRemind("CombinePreview");
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(WelfareCmd::kMergerAhead, ON(OnPreview));
    // The arrival of this message is itself what turns the notice on; its value tells only whether
    // the award was claimed.
    RegisterProtocol(WelfareCmd::kMerger, award_, [this](bool is_claimed) {
      showCombineNotice_ = true;
      isGetCombineNotice_ = is_claimed;
      CheckCondType("CombineNotice");
      CheckCondType("CombineNoticeBtn");
    });
    // The first value is left unused because IsShowWeChat reads that flag from Quest; only the
    // phone award is stored.
    RegisterProtocol(WelfareCmd::kChannel, [this](int, bool has_phone) {
      isGetPhone_ = has_phone;
      OnChannel();
    });
  }

  void OnPreview(const std::string& start, const std::string&) {
    previewStart_ = start;
    // An empty start means that no merger is ahead. The popup is then closed, since it would have
    // no time to show, and the condition and the reminder go off with it.
    showCombinePreview_ = !previewStart_.empty();
    if (!showCombinePreview_) CloseViewByDef("CombinePreview");
    CheckCondType("CombinePreview");
    DoRemind("CombinePreview");
  }
  void OnChannel() {
    for (Name type : {"WeChatPublicOpen", "WeChatPublicOpenPage", "PhonePublicOpenPage"}) CheckCondType(type);
    DoRemind("WeChatPublic");
  }

  bool showCombineNotice_ = false, isGetCombineNotice_ = false;
  bool showCombinePreview_ = false, isOpenCombinePreview_ = false, isGetPhone_ = false;
  std::string previewStart_;
  Own<Offer> award_;
};
static const HandlerOf<class WelfareCtrl, WelfareCombineCC> welfare_combine_handler;
PROVIDE(WelfareCombine::IsShowCombineNotice, WelfareCombineCC::IsShowCombineNotice);
PROVIDE(WelfareCombine::IsShowCombinePreview, WelfareCombineCC::IsShowCombinePreview);
PROVIDE(WelfareCombine::HasRemindCombineNotice, WelfareCombineCC::HasRemindCombineNotice);
PROVIDE(WelfareCombine::IsShowPhone, WelfareCombineCC::IsShowPhone);
PROVIDE(WelfareCombine::IsShowWeChat, WelfareCombineCC::IsShowWeChat);
// The button and the page share one method, so they appear and disappear together.
PROVIDE(WelfareCombine::IsShowWeChatBtn, WelfareCombineCC::IsShowWeChat);
PROVIDE(WelfareCombine::IsShowBugLink, WelfareCombineCC::IsShowBugLink);

class WelfareCombinePreview : public PopupView {
  void InitSkin() override { config_tab = {{"welfare_skin", 11}}; }
  void LoadCallBack(int, int) override {
    Click("btn", ON(CloseHelper));
    // Loading the popup counts as having seen the preview and puts out its reminder.
    WelfareCombineCC::Instance->OnSeenPreview();
  }
  void FlushPanel() override {
    N("rich").ParseRichText(L("Welfare.Tip4", {WelfareCombineCC::Instance->GetPreviewStart()}), 20);
  }
};
VIEW("CombinePreview", WelfareCombinePreview);
