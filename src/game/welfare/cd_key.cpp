// Exchanges gift codes. The server reports the result by itself.
#include "core/platform_adapter.h"
#include "feature.h"
#include "game/welfare/commands.h"
#include "ui/handlers.h"
#include "ui/input/code_box.h"

// Sends gift codes typed by the player to the server. The page in the welfare window and the popup
// of the public account each read their own code box, refuse an empty text and pass the rest
// unchanged to SendGetCDKeyReq. That method does no check of its own, so a new caller has to
// filter empty codes itself.
class CDKeyCC : public BaseProtocol {
  SINGLETON(CDKeyCC)
  void SendGetCDKeyReq(const std::string& code) { SendProto(WelfareCmd::kUseCode, code); }

  // The rules, with the public codes.
  static std::string GetDesc() {
    // Rows run from 1 to 3, and a row that MediaCardCfg lacks is skipped without renumbering: with
    // row 2 absent, the lines carry the circle numbers of 1 and 3.
    constexpr int kCards = 3;
    const Value cfg = Cfg("CdKeyCfg");
    std::string text = Join(cfg["desc"], "\n");
    for (int row = 1; row <= kCards; ++row)
      if (const Value card = Cfg("MediaCardCfg")[row])
        text += "\n" + Format(cfg["keyStr"].Str(), {Language("Welfare")["CircleNum"][row], card["card"]});
    return text;
  }
};
static const HandlerOf<class WelfareCtrl, CDKeyCC> cdkey_handler;

class WelfareCDKeyPage : public SubView {
  void InitSkin() override { config_tab = {{"welfare_skin", 5}}; }
  void LoadCallBack(int, int) override {
    N("richDesc").ParseRichText(CDKeyCC::GetDesc(), 20);
    SetUpCodeBox(N("editKey"), L("Welfare.InputStr"));
    Click("btnDo", [this] {
      const std::string code = N("editKey").GetText();
      // An empty box is ignored silently here, while the popup below answers it with an error
      // text.
      if (!code.empty()) CDKeyCC::Instance->SendGetCDKeyReq(code);
    });
  }
};
VIEW("Welfare#CDKey", WelfareCDKeyPage);

// Exchanges codes from the public account of the channel.
class WelfareWeChat2View : public PopupView {
  void InitSkin() override { config_tab = {{"welfare_skin", 17}}; }
  void LoadCallBack(int, int) override {
    title_ = New<Title>();
    title_->SetTitleId(73);
    title_->SetScale(1.5f);
    PutAt("ph_title1", title_->GetView());
    Node(title_->GetView()).AddRemindEffect(true, {.scale_x = 0.8f, .scale_y = 0.6f, .id = 212});
    SetUpCodeBox(N("editKey"), "点击输入专属礼包码");
    Click("btnCopy", [] {
      PlatformAdapter::CopyStrToClipboard(
          Cfg("CLIENT_GAME_GLOBAL_CFG")["WeChatPublic"][SPID]["account"].Str());
      FloatingTopRightText(L("Welfare.Copied"));
    });
    Click("btnExchange", ON(OnClickExchange));
  }
  // Clears the box at each showing, so a code from an earlier visit is not sent again by mistake.
  void ShowIndexCallBack(int) override { N("editKey").SetText(""); }
  void OnClickExchange() {
    const std::string code = N("editKey").GetText();
    if (code.empty()) return ErrorRemind("礼包码有误，无法领取");
    CDKeyCC::Instance->SendGetCDKeyReq(code);
  }

  Own<Title> title_;
};
VIEW("WeChatPublic2", WelfareWeChat2View);
