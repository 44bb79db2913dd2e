#include "core/json.h"
#include "engine/io/files.h"
#include "game/chongzhi/api.h"
#include "game/login/api.h"
#include "game/role/api.h"
#include "tests/game.h"
#include "ui/reward/offer.h"

using enum OBJ_ATTR::Key;

namespace {

struct Recharge : testing::Test {
  Game g{{"ChongzhiCtrl", "TokenCtrl", "Misc2CC", "VipCtrl", "PrivilegeCtrl"}};
  // The type that marks a purchase of tokens, which is paid with money even where tokens are in
  // use.
  const int tokens = int(Cfg("TokenCfg")["draw_type"].Int());

  // Two packs, which cost 30 and 68.
  Own<Offer> packs =
      New<Offer>(Offer::Config{.rows =
                                   [] {
                                     return Value::List({Value::NewTable(), Value::NewTable()});
                                   },
                               .state = [](int) { return REWARD_STATE::NOT; },
                               .claim = [](int) {},
                               .price =
                                   [](int row) {
                                     // Prices are given in hundredths of the amount paid: 3000
                                     // leads to a payment of 30, and 6800 to one of 68, both of
                                     // type 21.
                                     return Offer::Price{row == 1 ? 3000 : 6800, 21};
                                   }});

  void SetUp() override {
    LoginApi::State login;
    login.now_role_id = 42;
    login.now_serverID = 7;
    login.account_name = "a&b";
    g.Stub(LoginApi::GetState, login);
    GLOBAL_CONFIG = {{"param_list", {{"pay_url", "http://pay"}}}};
  }
  // `seen` moves past every request, so each payment is reported once. Requests to other
  // addresses, such as the question to the channel, are passed over.
  std::string Paid() {  // new payments at the channel: role, amount, type
    std::string paid;
    for (; seen < g.http.asked.size(); ++seen)
      if (const auto& request = g.http.asked[seen]; request.url == "http://pay") {
        const Value payment = ReadJson(request.body);
        paid += Format("%d/%d/%d ", {payment["role_id"], payment["amount"], payment["type"]});
      }
    return paid;
  }
  // The default wait is longer than both delays of the controller, 1 and 3 seconds, so one call
  // doesn't block the next.
  std::string Pay(int amount, int type = 0, double wait = 5) {
    Chongzhi::Recharge(amount, type, {});
    g.Advance(wait);
    return Paid();
  }
  size_t seen = 0;  // requests read so far
};

TEST_F(Recharge, PaysOnceForSeveralPresses) {
  // The presses come at 0, 0.5 and 1.1 seconds. The second falls within the first second and is
  // dropped; type 5 shows that the third one was paid.
  EXPECT_EQ(Pay(30, 0, 0.5) + Pay(30, 0, 0.6) + Pay(30, 5), "42/30/0 42/30/5 ");
  IS_ON_CROSSSERVER = true;
  EXPECT_EQ(Pay(30, 0, 0.1), "");
}

TEST_F(Recharge, AsksTheChannelThatWantsToDecide) {
  GLOBAL_CONFIG["param_list"].Set("consume", "http://pay/consume");
  SETTINGS = Value{{"consume_key", "secret"}};
  // A reference to the page, so each assignment below changes the next answer.
  std::string& answer = g.http.pages["http://pay/consume"];
  answer = "2";
  EXPECT_EQ(Pay(68, 3), "42/68/3 ");
  const std::string url = g.http.asked[0].url;
  // The time comes from the clock, so it is cut out of the address to work out the expected
  // signature; 6 is the length of "&time=".
  const std::string time = url.substr(url.find("&time=") + 6, url.find("&sign=") - url.find("&time=") - 6);
  EXPECT_NE(url.find("?user_id=a%26b&app_role_id=42&"), url.npos) << url;
  EXPECT_TRUE(url.ends_with("&sign=" + UtilEx::md5Data("42" + time + "secret"))) << url;
  // None of these may pay: other numbers, no answer, a page that isn't a number, and "22", which
  // only begins with a 2.
  for (const char* refusal : {"1", "0", "", "<html>", "22"}) {
    answer = refusal;
    EXPECT_EQ(Pay(68), "") << refusal;
  }
  answer = "3";
  EXPECT_EQ(Pay(68), "");
  EXPECT_EQ(g.Dialog().Text(), "关注微信公众号参与灵符优惠活动");
}

TEST_F(Recharge, WaitsOnlyAfterAPayment) {
  auto press = [this](int pack) {
    packs->Press(pack);
    g.Advance(0.1);
    return Paid() + g.Notices();
  };
  EXPECT_EQ(press(1), "42/30/21 ");
  EXPECT_EQ(press(2), "") << "within a second nothing else is paid";
  g.Advance(1);
  EXPECT_EQ(press(2), "42/68/21 ");
  // The second is over, so this notice comes from the pack, which waits because it was paid for
  // already.
  EXPECT_EQ(press(1), L("Common.PayWaits"));

  g.Advance(10);
  g.Time(GetServerTime() + 86400);
  GLOBAL_CONFIG["param_list"].Set("consume", "http://pay/consume");
  // A refusal has to free the pack again: if it went on waiting, the next press would bring the
  // notice. The 3 seconds let the controller's own delay pass.
  for (const char* refusal : {"0", ""}) {
    g.http.pages["http://pay/consume"] = refusal;
    EXPECT_EQ(press(1), "") << refusal;
    g.Advance(3);
  }
  g.http.pages["http://pay/consume"] = "2";
  EXPECT_EQ(press(1), "42/30/21 ");
}

TEST_F(Recharge, PaysWithTokensOnlyWhatTheyCover) {
  // Kept and put back around UseRealm, so that payments still go to the address that Paid looks
  // for.
  const Value channel = GLOBAL_CONFIG;
  Player& player = g.UseRealm();
  GLOBAL_CONFIG = channel;
  player.SetAttr(ACTOR_TOKEN, 0);
  ChongzhiUseToken = true;
  EXPECT_EQ(Pay(98, tokens), "42/98/" + std::to_string(tokens) + " ");  // tokens are bought with money
  // The fake channel delivers nothing, so the test reports the payment to the server itself; this
  // brings 98 tokens.
  player.Pay(98, tokens);
  g.Advance(0.5);
  const double diamonds = player.attrs[ACTOR_DIAMOND];
  // 98 - 68 leaves 30, so the second purchase fails only after the player agreed, and the alert
  // about missing tokens follows.
  for (int amount : {68, 68}) {  // the second time there are 30 left
    Pay(amount);
    EXPECT_EQ(g.Dialog().Text(), Format("是否确定使用%d灵符？", {amount}));
    g.Dialog().Ok();
    g.Advance(0.5);
  }
  EXPECT_EQ(player.attrs[ACTOR_TOKEN], 30);
  EXPECT_GE(player.attrs[ACTOR_DIAMOND], diamonds + 6800);
  EXPECT_EQ(g.Dialog().Text(), L("Common.ChargeAlert1"));
  g.Dialog().Ok();
  g.Advance(1);
  EXPECT_TRUE(Feature::IsOpenByDef("Token"));
  EXPECT_EQ(g.Text("labHave"), "当前拥有灵符：30");
  g.Press(g.Row("phGrid", 2)["btnDo"]);
  EXPECT_EQ(Paid(), "42/30/" + std::to_string(tokens) + " ");
}

TEST_F(Recharge, OpensTheRightWindow) {
  struct Case {
    bool tokens, first, skip_token;
    const char* view;
    bool offers;
    const char* opens;
  };
  // The cases show the order of the rules: tokens come before offers, skip_token lifts that, the
  // first recharge counts only if offers are wanted, and a named view beats them.
  const Case cases[] = {{false, false, false, "", true, "Vip#Charge"},
                        {true, false, false, "", true, "Token"},
                        {true, false, true, "", false, "Vip#Charge"},
                        {false, true, false, "", false, "Vip#Charge"},
                        {false, true, false, "Vip#Vip", true, "Vip#Vip"}};
  for (const Case& at : cases) {
    ChongzhiUseToken = at.tokens;
    g.Cond("CondId132", at.first);
    g.Cond("CondId588", false);
    Chongzhi::GoToRechargeView(at.skip_token, at.view, at.offers);
    g.Advance(1);
    EXPECT_TRUE(Feature::IsOpenByDef(at.opens)) << at.opens;
    // Closes the window by its root, so that the next case can't pass because of one left open.
    Feature::CloseViewByDef(ViewKey(at.opens)->GetRoot());
  }
}

}  // namespace
