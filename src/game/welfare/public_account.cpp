// How to follow the public account of the channel, and to bind a phone. The awards for that are gift codes (cd_key.cpp).
#include "feature.h"

// Looks up the entry for the running channel by SPID and shows it either as numbered steps or as a
// picture of a code. The phone page has nothing but its skin, and the popup adds a title with an
// effect. None of these pages sends a message.
static Value GetChannel() { return Cfg("CLIENT_GAME_GLOBAL_CFG")["WeChatPublic"][SPID]; }

class WelfareWeChatPage : public SubView {
  void InitSkin() override { config_tab = {{"welfare_skin", 13}}; }
  void LoadCallBack(int, int) override {
    enum { Steps, Code };
    const Value channel = GetChannel();
    // A channel without a showType gets the steps. Just one of the two layouts is visible.
    const bool has_code = channel["showType"].Int(Steps) == Code;
    N("layoutS0").SetVisible(!has_code);
    N("layoutS1").SetVisible(has_code);
    if (has_code)
      N("imgCode").SetImage(ResPath::GetWeChatPublic(SPID)).SetScale(float(channel["scale"].Num(0.66)));
    // Steps count from 1 and end at the first one missing, so a gap in the config hides those
    // after it.
    for (int step = 1; channel["steps"][step]; ++step) N({"labStep", step}).SetText(channel["steps"][step]);
  }
};
VIEW("Welfare#WeChat", WelfareWeChatPage);

class WelfarePhonePage : public SubView {
  void InitSkin() override { config_tab = {{"welfare_skin", 14}}; }
};
VIEW("Welfare#Phone", WelfarePhonePage);

class WelfareWeChatView : public PopupView {
  void InitSkin() override { config_tab = {{"welfare_skin", 16}}; }
  void LoadCallBack(int, int) override {
    title_ = New<Title>();
    title_->SetTitleId(73);
    PutAt("ph_title", title_->GetView());
    Node(title_->GetView()).AddRemindEffect(true, {.id = 212});
    SetHasReminded("WeChatPublic");
  }
  Own<Title> title_;
};
VIEW("WeChatPublic", WelfareWeChatView);
