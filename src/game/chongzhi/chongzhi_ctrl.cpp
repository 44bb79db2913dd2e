// Recharging: handles all payments with money, and opens the windows for them.
#include "core/agent_adapter.h"
#include "core/http_client.h"
#include "engine/io/codec.h"
#include "engine/io/files.h"
#include "game/chongzhi/api.h"
#include "game/first_charge_gift/api.h"
#include "game/login/api.h"
#include "game/misc/api.h"
#include "ui/api.h"

// Each purchase enters through Recharge and takes one of three ways: a question about tokens, a
// payment at once, or a payment after the channel agreed.
class ChongzhiCtrl : public BaseController {
  SINGLETON(ChongzhiCtrl)

  void Recharge(int amount, int type, const Fn<void()>& refused) {
    // Tokens replace money for everything but the tokens themselves, which would otherwise be paid
    // with tokens. `refused` is called before the question, since no money will flow whatever the
    // player answers.
    if (ChongzhiUseToken && type != Cfg("TokenCfg")["draw_type"].Int())
      return refused(), AskForTokens(amount, type);
    if (IS_ON_CROSSSERVER) return refused();
    Misc2::SendRechargeType();
    const std::string url = GLOBAL_CONFIG["param_list"]["consume"].Str();
    // A reference, so the line below moves the clock that was checked. Direct payments block for 1
    // second and asked ones for 3: after a press at 100, the next asked one passes from 103 on.
    double& next_time = url.empty() ? normal_next_time_ : url_next_time_;
    if (next_time > NOW_TIME) return refused();
    next_time = NOW_TIME + (url.empty() ? 1 : 3);
    // Only the way through the channel takes `refused` along, because its decision comes later.
    url.empty() ? Pay(amount, type) : SendPhpForRecharge(url, amount, type, refused);
  }
  void TokenRecharge(int amount, int type) { Misc2::SendTokenBuyRecharge(amount, type); }

  void GoToRechargeView(bool skip_token, const std::string& view, bool offers) {
    // Comes first, so it overrides a named view and the offers too.
    if (ChongzhiUseToken && !skip_token) return void(OpenViewByDef("Token"));
    // A named view is never replaced by an offer.
    if (view.empty() && offers) {
      auto& conds = *GameCondMgr::Instance;
      if (conds.GetValue("CondId132")) return void(OpenViewByDef("FirstChargeGift"));
      // Once today's gift was claimed, its window has no way to recharge.
      if (conds.GetValue("CondId588") && FirstChargeGift::CanUseSecond())
        return void(OpenViewByDef("FirstChargeGift2"));
    }
    OpenViewByDef(view.empty() ? "Vip#Charge" : view);
  }

  void SetAppkeyInfo(const Value& list) { appkeyInfo_ = list; }
  Value GetAppkeyInfo() const { return appkeyInfo_; }
  static int64_t GetTodayCharge() { return OtherData::Instance->GetDayChargeGoldNum(); }

 private:
  // The balance is compared when the player agrees and not when the question opens, as it may
  // change in between. Having exactly the amount is enough.
  void AskForTokens(int amount, int type) {
    ShowCommon(use_alert_, Format("是否确定使用%d灵符？", {amount}), [this, amount, type] {
      if (RoleData::Instance->GetAllToken() < amount)
        ShowTokenCharge(lack_alert_);
      else
        TokenRecharge(amount, type);
    });
  }

  void Pay(int amount, int type) {
    // Read at the moment of payment, which can be well after the press if the channel was asked.
    const LoginApi::State login = LoginApi::GetState();
    AgentAdapter::Instance->Pay(login.now_role_id, amount, login.now_serverID, type,
                                RoleData::Instance->GetVipLevel(), login.now_real_serverID);
  }

  // Some channels decide on each payment. The signature proves that the request comes from this client, so it isn't shown or logged.
  void SendPhpForRecharge(const std::string& url, int amount, int type, const Fn<void()>& refused) {
    const LoginApi::State login = LoginApi::GetState();
    // Rounded up to whole seconds and kept as one string, because the address and the signature
    // have to contain the same time.
    const std::string role = std::to_string(login.now_role_id),
                      time = std::to_string(int64_t(std::ceil(GetServerTime())));
    // The account and role names are encoded, since a & in them would start a new parameter.
    const std::string asked = url + "?user_id=" + UrlEncode(login.account_name) + "&app_role_id=" + role +
                              "&app_role_name=" + UrlEncode(RoleData::Instance->GetRoleName()) +
                              "&money=" + std::to_string(amount) +
                              "&server_id=" + std::to_string(login.now_serverID) +
                              "&drawtype=" + std::to_string(type) + "&time=" + time;
    if (ALERT_ERROR) RuleDescTipApi::Show("SendPhpForRecharge : " + asked);
    const std::string sign = UtilEx::md5Data(role + time + SETTINGS["consume_key"].Str());
    HttpClient::Request(asked + "&sign=" + sign, "",
                        Tie([this, amount, type, refused](const std::string& body, int64_t size) {
                          constexpr int kPay = 2;
                          // The whole answer is read as a number, so "22" isn't taken for 2. A
                          // failed or empty request counts as a refusal.
                          if (size > 0 && Value(body).Int() == kPay) return Pay(amount, type);
                          refused();
                          if (size > 0) OnRefused(body);
                        }));
  }

  // Only answer 3 has something to show to the player; the others are just logged.
  void OnRefused(const std::string& answer) {
    constexpr int kOffer = 3;
    if (Value(answer).Int() == kOffer)
      ShowCommon(
          offer_alert_, "关注微信公众号参与灵符优惠活动", [] { OpenViewByDef("SuperVip2"); }, {}, "查看详情");
    else
      Log("ChongzhiCtrl result:  " + answer);
  }

  double normal_next_time_ = 0, url_next_time_ = 0;  // earlier presses pay nothing
  Value appkeyInfo_;
  Own<Alert> use_alert_, lack_alert_, offer_alert_;
};
MODULE(ChongzhiCtrl);

PROVIDE(Chongzhi::Recharge, ChongzhiCtrl::Recharge);
PROVIDE(Chongzhi::TokenRecharge, ChongzhiCtrl::TokenRecharge);
PROVIDE(Chongzhi::GoToRechargeView, ChongzhiCtrl::GoToRechargeView);
PROVIDE(Chongzhi::SetAppkeyInfo, ChongzhiCtrl::SetAppkeyInfo);
PROVIDE(Chongzhi::GetAppkeyInfo, ChongzhiCtrl::GetAppkeyInfo);
PROVIDE(Chongzhi::GetTodayCharge, ChongzhiCtrl::GetTodayCharge);
