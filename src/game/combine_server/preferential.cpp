// Bargains of each day since the merge, which stay on sale.
#include "feature.h"
#include "game/combine_server/api.h"
#include "game/combine_server/commands.h"
#include "ui/handlers.h"
#include "ui/reward/bargain_day.h"
#include "ui/reward/event_pages.h"
#include "ui/reward/event_time.h"
#include "ui/runtime/line_reminds.h"

// Puts the merge bargains on sale with one tab per day and sends the player's purchases to the
// server. The server's message fills a map from day to a word of bits, and the closures that
// describe a day look their gifts up in that map. The goods come from the config row for the
// current number of merges, and the days passed since the merge decide which tabs are open.
class CSPreferentialCC : public BaseProtocol {
  SINGLETON(CSPreferentialCC)
  void Init() override {
    BaseProtocol::Init();
    // The number of tabs is computed once here, so it follows the longest row of the config.
    // IsShown then hides the days that are not reached yet or that the current row lacks.
    days_ = New<OfferTabs>(
        OfferTabs::Config{.most = CountDays(),
                          .offer = ON(GetDay),
                          .name = [](int day) { return GetPreferentialCfg(day)["giftName"].Str(); },
                          .shows = &IsShown,
                          .start = &GetLastDay,
                          .view = "CombineServer#Preferential",
                          .remind = "CombineServerPreferential"});
    // Until the player has opened the page.
    LineReminds::Add(
        this, "CombineServerPreferential", {}, [] { return true; }, "CombineServer#Preferential");
  }
  // Whether all days are sold out, including those to come.
  bool IsPreferentialDone() const {
    // Days that the current row lacks are asked too, so their offers have to count as done before
    // this can be true.
    for (int day = 1; day <= CountDays(); ++day)
      if (!days_->GetOffer(day)->IsDone()) return false;
    return true;
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(CombineServerCmd::kBargains, days_,
                     [this](const List<CombineServerCmd::DayBargains>& all) {
                       // Each word carries the full bits of its day, so it replaces the old one
                       // instead of being merged into it. Days that the message does not name keep
                       // what they had.
                       for (const auto& [day, had] : all) preferential_[day] = uint32_t(had);
                       CheckCondType("CombinePreferential");
                     });
  }

  static int CountDays() {  // the most of any number of merges
    size_t days = 0;
    for (const Value& row : Cfg("CombineLimitTimeDiscountPrice")["Reward"])
      days = std::max(days, size_t(row["dayCfg"].Count()));
    return int(days);
  }
  static Value GetPreferentialCfg(int day) {
    return CombineRow(Cfg("CombineLimitTimeDiscountPrice")["Reward"])["dayCfg"][day];
  }
  static bool IsShown(int day) { return day <= GetCombineDays() && GetPreferentialCfg(day); }
  static int GetLastDay() {
    // Starts from the present day, cut to the longest row, and steps back to one with goods: on
    // day 9 with 7 days configured it opens day 7. A result of 0 means that no day can be shown.
    int day = std::min(GetCombineDays(), CountDays());
    while (day > 0 && !IsShown(day)) --day;
    return day;
  }

  bool HasGift(int day, BargainDay::Kind kind, int gift) const {
    // A day that the server has not reported counts as not bought.
    const auto flags = preferential_.find(day);
    return flags != preferential_.end() &&
           flags->second >> CombineServerCmd::DayBargains::GetBit(kind, gift) & 1;
  }

  // The day is captured by copy, so that the closures of each tab stay tied to their own day.
  // Buying changes nothing here: the bits change only when a kBargains message arrives.
  Offer::Config GetDay(int day) {
    return BargainDay{
        .cfg = [day] { return GetPreferentialCfg(day); },
        .has = [this, day](BargainDay::Kind kind, int gift) { return HasGift(day, kind, gift); },
        .get = [this, day](BargainDay::Kind kind,
                           int gift) { SendProto(CombineServerCmd::kBuyBargain, kind, gift, day); },
        .ends = [] { return EventTime::Persists("CombineLimitTimeDiscountPrice"); }}
        .Describe();
  }

  std::map<int, uint32_t> preferential_;  // bits of the gifts that the role has, by day
  Own<OfferTabs> days_;
};
static const HandlerOf<class CombineServerCtrl, CSPreferentialCC> preferential_handler;
PROVIDE(CombineServer::IsPreferentialDone, CSPreferentialCC::IsPreferentialDone);

VIEW("CombineServer#Preferential", BargainPage);
