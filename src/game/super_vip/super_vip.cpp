// Contacts of the channel: personal service for players who have paid much, and the public account.
#include "core/agent_adapter.h"
#include "core/platform_adapter.h"
#include "game/chongzhi/api.h"
#include "ui/layout.h"
#include "ui/window/big_window.h"

class SuperVipCtrl : public BaseController {
  SINGLETON(SuperVipCtrl)
};
MODULE(SuperVipCtrl);

// The button and the panel both read the config row of the current SPID through GetRow. OR_SPID
// plays no part here, unlike in SuperVip2View.
class SuperVipView : public BigWindow {
  void InitSkin() override {
    config_tab = {{"super_vip_skin", 1}};
    SetRootNodeOffPos({});
  }
  void LoadCallBack(int, int) override {
    Click("btnDo", [] {
      const std::string link = GetRow()["super_vip_link"].Str();
      // Without a link the click does nothing and is not reported either.
      if (link.empty()) return;
      PlatformAdapter::OpenUrl(link);
      AgentAdapter::Instance->ReportClickSuperVIPLink();
    });
  }
  void FlushPanel() override {
    const Value row = GetRow();
    // A field that the row lacks leaves its widget as the layout made it.
    if (row["code"]) N("imgCode").SetImage(ResPath::GetSuperVip("code_" + row["code"].Str()));
    if (row["labQQ"]) N("labQQ").SetText(row["labQQ"]);
    if (row["labDesc"]) N("labDesc").SetText(row["labDesc"]);
  }
  static Value GetRow() { return Cfg("SuperVipCfg")[SPID]; }
};
VIEW("SuperVip", SuperVipView);

class SuperVip2View : public BigWindow {
  void InitSkin() override {
    config_tab = {{"super_vip_skin", 2}};
    SetRootNodeOffPos({});
  }
  void LoadCallBack(int, int) override { Click("btnDo", ON(OnClickDo)); }

  void FlushPanel() override {
    // OR_SPID goes before SPID when it is set, and "_2" marks the rows of this view, so SPID
    // "velmo" alone reads "velmo_2". A channel without such a row falls back to "ro7_2".
    const Value cfg = Cfg("SuperVipCfg"), own = cfg[(OR_SPID.empty() ? SPID : OR_SPID) + "_2"];
    const Value row = own ? own : cfg["ro7_2"], told = Chongzhi::GetAppkeyInfo();
    // The link comes from the "ro7_2" row even when the channel has a row of its own.
    link_ = cfg["ro7_2"]["super_vip_link"].Str();
    name_ = (told ? told[2] : row["name"]).Str();
    // An account named by the appkey info has no separate number, so its name is what gets copied.
    number_ = told ? name_ : row["number"].Str();
    // The code becomes part of a path, so only a plain name is accepted.
    const std::string code = told[1].Str();
    // A code with any other character, such as a dot or a slash, requests no texture and leaves
    // the image as it is. The cast to uint8_t is needed because isalnum is undefined for negative
    // char values.
    if (!told)
      N("imgCode").SetImage(ResPath::GetSuperVip(row["code"]));
    else if (std::ranges::all_of(code,
                                 [](char c) { return std::isalnum(uint8_t(c)) || c == '_' || c == '-'; }))
      XUI::AsyncLoadTexture(N("imgCode"), "res/appkey_code/appkey_code_" + code + ".png");
    N("labName").SetText("关注【" + name_ + "】");
    N("labCopy").SetText("微信搜索：【" + name_ + "】");
    N("btnDo").SetText(link_.empty() ? "复制" : "跳转");
  }
  void OnClickDo() {
    if (!link_.empty()) return PlatformAdapter::OpenUrl(link_);
    PlatformAdapter::CopyStrToClipboard(number_);
    FloatingTopRightText("复制成功");
  }

  // FlushPanel fills these and OnClickDo reads them, so a click acts on what the panel last
  // showed.
  std::string link_, name_, number_;
};
VIEW("SuperVip2", SuperVip2View);
