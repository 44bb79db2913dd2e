// Two awards for each day of the event: one for returning players, and one that can be had for each friend who has come back.
#include "game/back/back.h"
#include "ui/handlers.h"

using enum REWARD_STATE;

// Gives each day of the event a tab with two awards, of which only those of the present day can be
// claimed. The day comes from BackCallCC, and whether the role is a returning player from
// BackAnswerCallCC; both fire CHANGE, which refreshes the tabs. The numbers of claims and of
// signed friends come by messages of its own. A claim sends the award's number, and the state
// changes with the server's reply.
class BackSignInCC : public BaseProtocol {
  SINGLETON(BackSignInCC)
  void Init() override {
    BaseProtocol::Init();
    days_ = New<OfferTabs>(OfferTabs::Config{.most = 7,
                                             .offer = ON(GetOffer),
                                             .name = [](int day) { return L("CombineServer.Tip3", {day}); },
                                             .refusal = [](int day) -> std::optional<std::string> {
                                               // No value means that the day is open. Other days
                                               // are refused with an empty text.
                                               if (day == BackCallCC::Instance->day) return {};
                                               return "";
                                             },
                                             .start = [] { return BackCallCC::Instance->day; },
                                             .view = "Back#SignIn",
                                             .remind = "BackSignIn"});
    Bind(BackEventType::CHANGE, [this] { days_->OnChange(); });
  }

 private:
  void RegisterAllProtocols() override {
    // The order must match Award: flags_[Returning] is the role's own award, flags_[Friends] the
    // number had for friends.
    RegisterProtocol(BackCmd::kSigned, days_, [this](int own, int friends) { flags_ = {own, friends}; });
    RegisterProtocol(BackCmd::kFriendsSigned, days_, [this](int count) { signNum_ = count; });
  }

  enum Award { Returning = 1, Friends };

  static Value GetDayCfg(int day) {
    const Value cfg = Back::GetRow("signAwards")["allDay"][day];
    // The two rows stand in the order of Award, since the row's number is what the claim sends. A
    // day without a row gives an empty list.
    return cfg ? Value::List({{{"awards", cfg["backAwards"]}}, {{"awards", cfg["invitedLists"]}}})
               : Value::NewTable();
  }
  static int GetMost() { return int(Cfg("OldPlayerBackCfg")["maxNum"].Int()); }

  REWARD_STATE GetState(int day, int award) const {
    if (day != BackCallCC::Instance->day) return LATER;
    if (award == Returning)
      return !BackAnswerCallCC::Instance->oldPlayer ? LATER : flags_[Returning] ? GOT : ABLE;
    // With maxNum 5, two claimed and three signed in give ABLE, three and three give LATER until
    // another friend signs in, and five claimed give GOT.
    return flags_[Friends] >= GetMost() ? GOT : flags_[Friends] < signNum_ ? ABLE : LATER;
  }
  Offer::Config GetOffer(int day) {
    return {.rows = [day] { return GetDayCfg(day); },
            .state = [this, day](int award) { return GetState(day, award); },
            .claim = [this](int award) { SendProto(BackCmd::kSignIn, award); },
            .title =
                [this](int award) {
                  return award == Returning ? L("Back.SignIn") : L("Back.Tip8", {signNum_, GetMost()});
                },
            .button =
                [this, day](int award) {
                  // A role that is not a returning player sees the first award, too, but its
                  // button says so and its state stays LATER.
                  const bool is_for_others = award == Returning && !BackAnswerCallCC::Instance->oldPlayer;
                  return is_for_others ? L("Back.Tip7") : "";
                },
            .desc = [] { return Cfg("OldPlayerBackCfg")["signInDesc"].Str(); },
            .ends = &Back::GetLeftTime,
            .in_order = true};
  }

  int signNum_ = 0;  // friends who have signed in today
  List<int> flags_;  // times that each award was claimed today
  Own<OfferTabs> days_;
};
static const HandlerOf<class BackCtrl, BackSignInCC> back_sign_in_handler;
VIEW("Back#SignIn", OfferTabsPage);
