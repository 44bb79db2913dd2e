// Two awards for each day with a login; the second one is for nobles.
#include "feature.h"
#include "game/combine_server/commands.h"
#include "game/nobility/api.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"
#include "ui/reward/offer_tabs.h"

using enum REWARD_STATE;

// One tab for each day, but the server reports just today's claims. The state of any other day
// therefore can't be told from `loginState_`, and `GetState` checks the day before it looks there.
class CSLoginCC : public BaseProtocol {
  SINGLETON(CSLoginCC)
  void Init() override {
    BaseProtocol::Init();
    days_ = New<OfferTabs>(OfferTabs::Config{
        .most = int(Cfg("CombineLoginGiftsCfg")["persistDay"].Int()),
        .offer = ON(GetDay),
        .name = [](int day) { return L("CombineServer.Tip3", {day}); },
        .refusal = [](int day) -> std::optional<std::string> {
          // No value means that the tab may be chosen, which holds for today alone.
          if (day == GetCombineDays()) return {};
          return L("CombineServer.Tip2");
        },
        .start =
            [] {
              // Starts at today's tab, or at none once the event is over: with 7 days, the eighth
              // gives 0.
              return GetCombineDays() <= Cfg("CombineLoginGiftsCfg")["persistDay"].Int() ? GetCombineDays()
                                                                                         : 0;
            },
        .view = "CombineServer#Login",
        .remind = "CombineServerLogin"});
    // The second award depends on the nobility level, which changes without a login message, so
    // the tabs must be told.
    OnRoleAttr({OBJ_ATTR::ACTOR_NOBILITY_LEVEL}, [this] { days_->OnChange(); });
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(CombineServerCmd::kLogin, days_, [this](int common, int noble) {
      loginState_ = {common, noble};
    });
  }

  // Starts at 1 to match both the rows of an offer and the places in `loginState_`.
  enum Award { Common = 1, Noble };

  static Value GetLoginCfg(int day) {
    const Value cfg = CombineRow(Cfg("CombineLoginGiftsCfg")["combineTimes"]);
    Value rows = Value::NewTable();
    // Must keep the order of `Award`, because the row number is used as one. A kind without an
    // entry for this day gets no row.
    for (const char* awards : {"commonReward", "weeksCardReward"})
      if (cfg[awards][day]) rows.Push({{"awards", cfg[awards][day]}});
    return rows;
  }
  // The order of the checks matters: a claimed award stays `GOT` even if the role is no noble any
  // more. `NOT` is left for the second award without nobility.
  REWARD_STATE GetState(int day, int award) const {
    if (day != GetCombineDays()) return LATER;
    if (loginState_[award]) return GOT;
    return award == Common || Nobility::GetLevel() > 0 ? ABLE : NOT;
  }

  // Also shows the player a notice when the answer is no, so call it in response to a press and
  // not while drawing the page.
  static bool IsGrown() {
    const int64_t circle = Cfg("CombineLoginGiftsCfg")["nCircle"].Int();
    if (RoleData::Instance->GetRoleCircle() >= circle) return true;
    FloatingTopRightText(L("CombineServer.Tip32", {circle}));
    return false;
  }

  Offer::Config GetDay(int day) {
    return {.rows = [day] { return GetLoginCfg(day); },
            .state = [this, day](int award) { return GetState(day, award); },
            .claim =
                [this](int award) {
                  if (IsGrown()) SendProto(CombineServerCmd::kClaimLogin, award);
                },
            .title =
                [](int award) {
                  const bool needs_hint = Nobility::GetLevel() < 2;
                  return L(award == Common ? "CombineServer.Daily"
                           : needs_hint    ? "CombineServer.NobleFrom"
                                           : "CombineServer.Noble");
                },
            .go =
                [](int) {
                  // The way to nobility is held to the same requirement as the claim.
                  if (IsGrown()) OpenViewByDef("Nobility#Baron");
                },
            .button = [this,
                       day](int award) { return GetState(day, award) == NOT ? L("CombineServer.Tip4") : ""; },
            .desc = [] { return L("CombineServer.Tip1"); },
            .ends = [] { return EventTime::Persists("CombineLoginGiftsCfg"); },
            .in_order = true};
  }

  List<int> loginState_;  // today's, by award; 0: not claimed yet
  Own<OfferTabs> days_;
};
static const HandlerOf<class CombineServerCtrl, CSLoginCC> login_handler;

VIEW("CombineServer#Login", OfferTabsPage);
