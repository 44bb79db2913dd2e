// Bargains of each day, and a free gift for buying certain ones. After openDay other sets are sold, and the server counts the days from 1
// again.
#include "feature.h"
#include "game/open_server/shop/commands.h"
#include "game/open_server/shop/types.h"
#include "ui/handlers.h"
#include "ui/reward/bargain_day.h"
#include "ui/reward/event_pages.h"
#include "ui/reward/event_time.h"
#include "ui/runtime/line_reminds.h"

// Tabs, configs and offers use the day of the server, but messages and `list_` use the day within
// the current sets. GetDataDay converts wherever the two meet.
class OSPreferentialCC : public BaseProtocol {
  SINGLETON(OSPreferentialCC)
  void Init() override {
    BaseProtocol::Init();
    days_ = New<OfferTabs>(
        OfferTabs::Config{.most = int(Cfg("PreferentialGiftCfg")["endDay"].Int()),
                          .offer = ON(GetDay),
                          .name = [](int day) { return GetDayCfg(day)["name"].Str(); },
                          .shows = &IsShown,
                          .refusal = [](int day) -> std::optional<std::string> {
                            // Tomorrow's tab can be seen but is refused; today and earlier days
                            // give no refusal.
                            if (day <= GetOpenServerDays()) return {};
                            return L("OpenServer.Tip72");
                          },
                          .start = [] { return IsShown(GetOpenServerDays()) ? GetOpenServerDays() : 0; },
                          .view = "OpenServer#Preferential",
                          .remind = "OpenServerPreferential"});
    // A red dot until the page was seen, even if the player can't pay.
    LineReminds::Add(
        this, "OpenServerPreferential", "", [] { return true; }, "OpenServer#Preferential");
    // A change of the day can switch to the other sets, which renumbers the days in `list_`, so
    // the whole list is asked for again.
    Bind({LoginEventType::RECV_MAIN_ROLE_INFO, OtherEventType::OPEN_DAY_CHANGE},
         [this] { SendProto(OpenServerShopCmd::kAskBargains); });
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(OpenServerShopCmd::kBargains, days_,
                     [this](const List<OpenServerShopCmd::DayBargains>& all) {
                       // The message holds all days of the current sets. Without the clearing, its
                       // days would be added behind the old ones and land under wrong numbers.
                       list_.Clear();
                       for (const auto& [sold, free] : all) list_.Push({sold, free});
                     });
    RegisterProtocol(OpenServerShopCmd::kBargainBought, days_, [this](int day, int kind, int gift) {
      // `day` is already a position in `list_`, so it isn't converted. A day outside the list is
      // ignored, and a valid purchase just marks its gift with 1.
      if (day >= 1 && day <= int(list_.Count()))
        (kind == BargainDay::Bought ? list_.At(day).buyList : list_.At(day).freeList).Set(gift, 1);
    });
  }

  struct Vo {  // purchases of a day; 1: bought
    List<int> buyList, freeList;
  };

  // With openDay 5, day 3 stays 3, while day 6 becomes 6 - 6 + 1 = 1.
  static int GetDataDay(int day) { return day - BargainSets::GetFirst(day) + 1; }
  static Value GetDayCfg(int day) { return BargainSets::GetSet(day); }
  // Days up to tomorrow. Those up to openDay and those after it are never shown together.
  static bool IsShown(int day) {
    const int today = GetOpenServerDays();
    // With openDay 5, day 2 shows 1 to 3, but day 5 hides day 6 although it is tomorrow, because
    // that belongs to the later sets. A day without a set isn't shown either.
    return day <= today + 1 && BargainSets::IsEarly(day) == BargainSets::IsEarly(today) && GetDayCfg(day);
  }

  Offer::Config GetDay(int day) {
    // The callbacks keep `day` by value because they run after this method has returned.
    return BargainDay{.cfg = [day] { return GetDayCfg(day); },
                      .has =
                          [this, day](BargainDay::Kind kind, int gift) {
                            const Vo vo = list_[GetDataDay(day)];
                            return (kind == BargainDay::Bought ? vo.buyList : vo.freeList)[gift] > 0;
                          },
                      .get =
                          [this, day](BargainDay::Kind kind, int gift) {
                            SendProto(OpenServerShopCmd::kBuyBargain, GetDataDay(day), kind, gift);
                          },
                      .ends =
                          [] {
                            // The early sets end together with openDay, the later ones with
                            // endDay, so the end depends on today and not on the tab.
                            const bool is_early = BargainSets::IsEarly(GetOpenServerDays());
                            return EventTime::OpenDay(
                                int(Cfg("PreferentialGiftCfg")[is_early ? "openDay" : "endDay"].Int()));
                          },
                      .later = [day] { return day > GetOpenServerDays(); }}
        .Describe();
  }

  List<Vo> list_;  // by GetDataDay
  Own<OfferTabs> days_;
};
static const HandlerOf<class OpenServerCtrl, OSPreferentialCC> preferential_handler;

VIEW("OpenServer#Preferential", BargainPage);
