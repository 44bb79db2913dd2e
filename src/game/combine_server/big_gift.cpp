// A big gift for recharging enough since the merge.
#include "feature.h"
#include "game/combine_server/api.h"
#include "game/combine_server/commands.h"
#include "ui/handlers.h"
#include "ui/reward/event_pages.h"
#include "ui/reward/event_time.h"

using enum REWARD_STATE;

// The server's message fills charge_ and got_, and the callbacks of the offer read them anew at
// each call. Claiming just sends a request: the gift turns to GOT when the server reports it as
// claimed, not at the click.
class CSBigGiftCC : public BaseProtocol {
  SINGLETON(CSBigGiftCC)
  void Init() override {
    BaseProtocol::Init();
    // In `state`, got_ is tested first, because a claimed gift still has enough recharge and would
    // otherwise be ABLE again.
    gift_ = New<Offer>(
        Offer::Config{.rows =
                          [] {
                            // The offer has this single row, so the callbacks below ignore the row
                            // they are given.
                            return Value::List({{{"awards", Cfg("CombineServerBigGiftCfg")["reward"]}}});
                          },
                      .state = [this](int) { return got_                   ? GOT
                                                    : charge_ >= GetNeed() ? ABLE
                                                                           : NOT; },
                      .claim = [this](int) { SendProto(CombineServerCmd::kClaimBigGift); },
                      .progress =
                          [this](int) {
                            // Capped at the goal before conversion: with 250 paid of 100 needed,
                            // both numbers are those of 100, and the page shows neither more than
                            // the goal nor a bar beyond its end.
                            return Offer::Progress{GlobalFunc::GetRmbValue(std::min(charge_, GetNeed())),
                                                   GlobalFunc::GetRmbValue(GetNeed())};
                          },
                      .desc = [] { return L("CombineServer.Tip5"); },
                      .ends = [] { return EventTime::Persists("CombineServerBigGiftCfg"); },
                      .views = {"CombineServer#BigGift"},
                      .remind = "CombineServerBigGift",
                      .done = "CombineServer_BigGift"});
  }
  bool IsBigGiftDone() const { return got_; }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(CombineServerCmd::kBigGift, gift_, [this](int64_t paid, int claimed) {
      charge_ = paid;
      got_ = claimed != 0;
    });
  }

  static int64_t GetNeed() { return Cfg("CombineServerBigGiftCfg")["needRecharge"].Int(); }

  int64_t charge_ = 0;
  bool got_ = false;
  Own<Offer> gift_;
};
static const HandlerOf<class CombineServerCtrl, CSBigGiftCC> big_gift_handler;
PROVIDE(CombineServer::IsBigGiftDone, CSBigGiftCC::IsBigGiftDone);

class CSBigGiftPage : public BoxPage {
  void InitSkin() override { config_tab = {{"combine_server_ui_cfg", 5}}; }
  void LoadCallBack(int index, int loaded_times) override {
    BoxPage::LoadCallBack(index, loaded_times);
    bar_ = CreateProgressBar("barCharge", 1);
  }
  void FlushPanel() override {
    BoxPage::FlushPanel();
    // Row 1 is the only one. Both numbers come converted and capped from the offer.
    const Offer::Progress charged = offer->GetConfig().progress(1);
    // 50 of 200 gives 25 percent. The lower bound of 1 keeps a missing or zero goal from dividing
    // by zero.
    bar_->SetPercent(100.f * float(charged.have) / float(std::max<int64_t>(charged.need, 1)));
    N("richCharge")
        .ParseRichText(L("CombineServer.Tip6",
                         {GlobalFunc::GetColorStr(charged.have >= charged.need), charged.have, charged.need}),
                       18);
  }
  Own<ProgressBar> bar_;
};
VIEW("CombineServer#BigGift", CSBigGiftPage);
